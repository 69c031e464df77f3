#pragma once
#include <cstdint>
#include <type_traits>

// The codes that tables and messages share.

// What a character is measured by.
enum class Attribute_Type : int32_t {
    Max_HP = 2,
    Max_MP = 3,
    Lucky_Value = 4,
    Zu_Zhou = 5,
    Min_PhyAttack = 6,
    Max_PhyAttack = 7,
    Min_MagAttack = 8,
    Max_MagAttack = 9,
    Min_TasAttack = 10,
    Max_TasAttack = 11,
    Phy_Defen = 12,
    Mag_Defen = 13,
    Hit_Rate = 14,
    Lose_Rata = 15,
    Attack_Speed = 16,
    Tenacity = 17,
    AddShangHai = 18,
    AddExp = 19,
    DefenOverLook = 20,
    Refelect = 21,
    SuckBlood = 22,
    AddPhyShangHai = 23,
    AddMagShangHai = 24,
    AddTasShangHai = 25,
    CRI = 26,
    CriticalHit = 27,
    Resist = 28,
    MoveSpeed = 29,
    AddHpHuifu = 30,
    AddMpHuifu = 31,
    AddGoldDiaoluo = 32,
    PhyAtkMin = 33,
    PhyAtkMax = 34,
    MagicAtkMin = 35,
    MagicAtkMax = 36,
    TasAtkMin = 37,
    TasAtkMax = 38
};

// In column names also zhanShi, faShi and daoShi; zhuansheng there is the rebirth.
enum class Career_Type : int32_t { Career_None, Warrior, Master, Taoist };

enum class Sex_Type : int32_t { Female, Male, NoneSex };

enum class Camp_Type : int32_t { None, Feng, Bai };

// What the server tells of a unit one by one.
enum class Property_Type : int32_t {
    Name = 1,
    Level,
    Career,
    Sex,
    Exp,
    Hp,
    Mp,
    BagGridNum,
    StateFlag,
    Pk,
    Coin,
    BindCoin,
    Treasure,
    BindTreasure,
    PkState,
    HpMax,
    MpMax,
    VipLevel,
    TotalTreasure,
    Speed,
    TitleId,
    LeagueId,
    FightPower,
    CampID,
    Honor,
    Feats,
    MilitaryRank,
    Wing,
    CopyMapDamage,
    EquipStart,
    LeagueFound,
    LeagueDevote,
    BloodJade,
    Aegis,
    Office,
    DragonSpirit,
    NormalEssence,
    SuperiorEssence,
    Credit,
    WingView,
    ZSLevel,
    ZSExp,
    MedalPoint,
    Sublimation
};

// Coin, gold ingots, the same two bound, guild contribution, points of the treasure hunt, warehouse points, then what
// relics are raised with. The servers and shops number them so; what has no number there is named by its item alone,
// and counted here from 100 on. How much of each the player has, `Money` in player/money.h tells.
enum class Currency_Type : int32_t {
    None = 0,
    Gold_Type = 1,
    Shoe_Type = 2,
    BindGold_Type = 3,
    BindShoe_Type = 4,
    League_Devote = 7,
    Credit = 8,
    League_EquipDevote = 9,
    BloodJade = 11,
    Aegis = 12,
    Office = 13,
    DragonSpirit = 14,
    Honour = 100,
    NormalEssence,
    SuperiorEssence
};

// Currencies as shops number them.
enum class PriceType : int32_t { Coin = 1, Gold, BindCoin, BindGold, Guild = 7, Credit };

enum class Item_Quality : int32_t { White = 1, Green, Blue, Violet, Golden, Red, God, Hot };

enum class ITEM_TYPE : int32_t {
    NONE = 0,
    NORMAL_ITEM = 1,
    GEM_ITEM = 2,
    EQUIP_ITEM = 3,
    EXPEND_ITEM = 4,
    DRUG_ITEM = 5,
    TASK_ITEM = 6,
    CHEST_ITEM = 7,
    COIN_ITEM = 8,
    HONOR_ITEM = 9,
    VALUE_ITEM = 10,
    SUMMON_ITEM = 11,
    GEMSTONE_ITEM = 12,
    FASHION_ITEM = 13,
    FABAO_ITEM = 14,
    OPTIONAL_ITEM = 15,
    ALL_ITEM = 16
};

enum class ITEM_DETAIL_TYPE : int32_t {
    SKILL_BOOK = 1,
    TransferReel = 2,
    DoubleReel = 3,
    AnyDoubleReel = 4,
    Bless = 5,
    Mp = 6,
    Buff = 7,
    Horn = 10,
    FaBaoComposeItem = 11,
    FaBaoUpgradeItem = 12,
    FaBaoAdvancedItem = 13,
    HotEquipItem = 14,
    QuenchingBoneItem = 15,
    FaBaoComposePiece = 16,
    FaBaoOpenHavenBoxItem = 17,
    DiJingTie = 18,
    RMBEqupLevelUpItem = 19,
    FashionEquip = 20,
    FashionCloth = 21,
    FashionRing = 22,
    Baptize = 23,
    CimeliaPure = 24,
    WingFeather = 25,
    Consolidate = 26,
    HotEquipLevelUp = 27
};

enum class ITEM_USE_TYPE : int32_t {
    None = 0,
    Buff = 1,
    SkillBook = 2,
    TransferReel = 3,
    AcrossCloudArrow = 15,
    TurnIntoGold = 20,
    CarriageOrder = 28,
    GuildExchange = 29,
    SkillExpPill = 30,
    VipExp = 32,
    ExpBall = 33,
    ZSExp = 34,
    LotterKey = 35,
    Fashion = 36,
    CimeliaPure = 37
};

enum class EquipSlot : int32_t {
    None = 0,
    Weapon = 1,
    Assistant = 2,
    Clothe = 3,
    Head = 4,
    Belt = 5,
    Boot = 6,
    NeckLace = 7,
    Bracelet = 8,
    Ring = 9,
    Medal = 10,
    HeartCareMirror = 12,
    JadePlate = 13,
    Cloak = 14,
    Shield = 15
};

// Gems.
enum class Item_Stone_Type : int32_t {
    NONE = 0,
    Item_Stone_Type_HP = 1,
    Item_Stone_Type_Atk = 2,
    Item_Stone_Type_Magic_Atk = 3,
    Item_Stone_Type_Dow_Atk = 4,
    Item_Stone_Type_Def = 5,
    Item_Stone_Type_Magic_Def = 6,
    Item_Stone_Type_Hit = 7,
    Item_Stone_Type_Miss = 8,
    Item_Stone_Type_Crit = 9,
    Item_Stone_Type_Crit_Dodge = 10,
    Item_Stone_Type_Exp = 11
};

enum class Map_Type : int32_t {
    Map_Type_None = 0,
    World_Map = 1,
    Copy_Map = 2,
    EX_Copy_Map = 3,
    Guild_Copy_Map = 4,
    Dreamland_Map = 5,
    Tower = 6,
    FightLand = 7,
    Feast = 8,
    Fam = 9,
    KungFu = 10,
    SandCityWar = 11,
    ExorciseDemons = 12,
    BraveTrials = 13,
    FamTreasure = 14,
    BossHome = 15,
    NewBastion = 16,
    Transmigration_Map = 17,
    Demonstration = 18,
    Activity = 19,
    PersonBoss = 20,
    GuildPurgatory = 21,
    RuneStone = 22,
    BloodBoss = 23,
    FaBaoTrial = 24,
    Devilcave = 25
};

enum class Monster_Type : int32_t {
    NormalMonster = 1,
    RareMonster = 2,
    EliteMonster = 3,
    CopyBoss = 4,
    WorldBoss = 6,
    BroadSwordGuardian = 9,
    GuildBoss = 11,
    Flag = 12,
    Carriage = 17,
    NewBastionInnerFlag = 20,
    NewBastionOuterFlag = 21,
    TransmigrateFlage = 22,
    Player = 23,
    OldBoss = 24,
    BTMonster = 25,
    TowerMonster = 26,
    TowerDefense = 27
};

// Tabs of the compose window, then what a recipe asks of the player.
enum class ComposeType : int32_t {
    None,
    EquipCompose,
    ItemCompose,
    EquipExchange,
    FaBaoItemExchange,
    RMBEquip,
    HotEquip
};

enum class ComposeConditionType : int32_t { Level = 1, ZSLevel, CareerAndSex };

enum class HotComposeType : int32_t {
    None,
    HotItemComposeEquip,
    HotItemAndHotEquipComposeEquip,
    HotItemComposeHotItem,
    Recovery,
    UpGrade
};

// Magic treasures and the slot they are worn in.
enum class FaBaoType : int32_t { None, Attack, Assist, Defense, Recovery };

// Treasures; 0 stands for all of them.
enum class CimeliaType : int32_t { Cimelia, BloodJade, Aegis, Office, DragonSpirit, GoldBook };

enum class rune_slot_type : int32_t { slot_Weapon = 1, slot_NeckLace, slot_Ring, slot_Bracelet };

// Columns and messages hold codes as plain numbers: def->m_type == ITEM_TYPE::EQUIP_ITEM.
template <class Code>
requires(std::is_enum_v<Code> && !std::is_convertible_v<Code, int32_t>) constexpr bool operator==(int32_t number,
                                                                                                  Code code) {
    return number == static_cast<int32_t>(code);
}
