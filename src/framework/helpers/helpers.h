#pragma once
#include "framework/core/singletons.h"
#include "framework/helpers/code.h"
#include "framework/helpers/widget_lists.h"
#include "framework/time/date_time.h"

class GamePlayerInfo;
class Item;
class PlayerData;
class PropData;
struct CoolLocal;
struct GlobalVariableDef;
struct ItemDef;
struct MonsterPropertyDef;
struct OfflineExpDef;
struct TitleDef;
class Sprite;
class SpriteAnimation;
enum class CharacterStateType : int32_t;

// What stands left of the bag.
enum class PackageLeftMenu : int32_t {
    Menu_Character,
    Menu_Chat,
    Menu_Auction,
    Menu_WHouse,
    Menu_Recost,
    Menu_GuildWhouse
};

// The game's shortcuts: texts, clocks, and the names, colours and sprites that every panel shows alike. A code without
// a name gives an empty text.
class Helpers : public SingleInstance<Helpers>, public WidgetLists {
public:
    // The text in the player's language, with its {0}, {1} filled in; the id itself where there is none.
    static std::string Language(int32_t languageId);
    template <class... A>
    requires(sizeof...(A) > 0) static std::string Language(int32_t languageId, const A&... arguments) {
        return Format(Language(languageId), arguments...);
    }
    static std::string GetLanguageString(int32_t languageId) { return Language(languageId); }
    // A notice in the middle of the screen, as text or by its id.
    static void Say(const std::string& text);
    template <class... A>
    static void Say(int32_t languageId, const A&... arguments) {
        Say(Language(languageId, arguments...));
    }

    // Of a result code that isn't 0: tells the player why, by these texts. One that they lack goes to the log.
    using Refusals = std::initializer_list<std::pair<int32_t, int32_t>>;
    static bool IsRefused(int32_t result, Refusals texts);
    static void SendSystemMsg(const std::string& str);   // a line of the chat's system channel
    static void SendFactionMsg(const std::string& str);  // and of the guild's

    // Player, tables and clocks.
    static PlayerData& playerData();
    static GamePlayerInfo& playerInfo();
    static int32_t level();
    static const GlobalVariableDef* globalVariable();  // null when the table lacks it
    static const OfflineExpDef* offlineExp();
    static double time();         // real seconds since the start
    static int64_t serverTime();  // Unix seconds
    static DateTime DTServerTime();
    static DateTime GetDateTime(int64_t seconds) { return DateTime::FromUnixSeconds(seconds); }

    // Qualities; 8 stands for hot equipment, which shows its second quality.
    static std::string GetStringByQuality(std::string_view text, int32_t quality, int32_t qualityhot = 0);
    static std::string GetColorFormatByQuality(int32_t quality, int32_t qualityhot = 0);  // "[09E127]{0}[-]"
    static std::string GetStringByQuality(int32_t quality, int32_t qualityhot = 0);       // "[09E127]绿色[-]"
    static std::string GetQualityIconName(int32_t quality, int32_t qualityHot = 0);
    // The frame of a strengthened item, by its three parts or by its id in the table of costs.
    static std::string GetStrengthBgSprite(int32_t iQuality, int32_t iUseLevel, int32_t iStrongLevel);
    static std::string GetStrengthBgSprite(int32_t iTid);
    static std::string GetStrengthBgSprite(const std::shared_ptr<Item>& item);  // none for a plain item

    // Room in the bag for so many slots, or for a reward or a list of them. With isTips the player is told when it is
    // full, and what to do.
    static bool BagIsFull(int32_t needSize, bool isTips);
    using Amounts = std::vector<std::pair<const ItemDef*, int32_t>>;
    static bool BagIsFull(const Amounts& items, bool isTips);
    template <class Reward>
    static bool BagIsFull(const std::vector<std::shared_ptr<Reward>>& rewards, bool isTips) {
        Amounts items;
        for (const auto& reward : rewards) items.emplace_back(reward->def(), reward->number());
        return BagIsFull(items, isTips);
    }
    template <class Reward>
    requires requires(const Reward& reward) { reward.def(), reward.number(); }
    static bool BagIsFull(const Reward& reward, bool isTips) {
        return reward.def() && BagIsFull(Amounts{{reward.def(), reward.number()}}, isTips);
    }
    // New slots for these amounts of stacking items.
    static int32_t GetPackageNeedSize(const OrderedMap<const ItemDef*, int32_t>& items);
    static void openEquipResloveHint();  // what to do with a full bag
    static bool CanItemPickUp(int32_t itemId);

    // Items.
    static int32_t GetPileNumber(int32_t itemId);  // how many the bag holds
    // Orders for std::stable_sort: of potions and quick items, and of equipment, what is worn first.
    static bool Compare(const std::shared_ptr<Item>& item1, const std::shared_ptr<Item>& item2);
    static bool ItemComparisonByWeight(const std::shared_ptr<Item>& t0, const std::shared_ptr<Item>& t1);
    // The bound coins for the sale would be too many; the player is told.
    static bool BindCoinOverflowCheck(int32_t sellprice, int32_t num);
    static std::shared_ptr<Item> GetCurrentEXPItem();  // the smallest full experience ball, a blank item without one
    static bool HasFullEXPItem();
    static void SendUseItemMsg(const Item& item, int32_t num, int32_t type = 0);
    static std::string SelectModels(Code career, Code sex, std::string_view level = "Init");  // or "Base", "Max"

    // Rewards as tables write them, "id,amount,bound,sex;…": those of the player's career, then the common ones.
    static std::vector<std::shared_ptr<PropData>> BuildPropData(std::string_view value, std::string_view warrior = "",
                                                                std::string_view master = "",
                                                                std::string_view taoist = "");

    // Monsters, by their Monster_Type.
    static bool GetIsBossMonster(Code type);
    bool GetIsMapOrDropItmeShowBoss(const MonsterPropertyDef& def) const;  // on the map, and with what it drops
    bool GetIsEliteMonster(int32_t id) const;

    static int32_t GetSkillSoundID(int32_t skillID, Code sex);           // 0 for none
    static int32_t GetStateSoundID(CharacterStateType state, Code sex);  // of people who are hit or fall; 0 for none

    // Names and sprites of codes.
    static std::string SpriteName(int32_t id);
    static int64_t GetNumWithCurrencyType(Code type);  // what the player has
    static std::string GetIconWithCurrencyType(Code type);
    static std::string GetNameWithCurrencyType(Code type);
    static std::string GetCareer(Code careerType, Code sexType);  // the portrait's sprite
    static std::string GetCareer(Code careerType);
    static std::string GetOccupationString(Code oc);  // the same, and "通用" for no career
    static std::string GetCamp(Code campType);
    static std::string GetTitleTypeString(Code type);
    // A title's picture, still or moving.
    static void SetTitleSprite(const TitleDef& def, Sprite& title, SpriteAnimation* animation, bool isNeedSnap);
    static std::string GetPkStateString(Code pk);  // the sprite
    static std::string GetPkStatetext(Code pk);
    static std::string GetStoneBackNameByType(Code type);
    static std::string GetStoneTypeName(Code type, bool isTypeName);
    static std::string GetStoneAttributeByType(Code type);
    static std::string GetAttributeStringByType(Code type);
    static std::string GetBuffTypeStr(Code type);
    static std::string GetNewAuctionTypeString(Code type);
    static std::string GetAuctionTypeString(Code type);
    static std::string GetNumChinese(int32_t number);  // 1 to 10

    // Levels; with rebirths the text leads with their number.
    static std::string GetLevel(int32_t level);
    static std::string GetLevelString(int32_t level);  // of the auction's filter
    static std::string GetTransmigrationLevel(int32_t Lv, bool showLv);
    static std::string TransmigrationLevel() { return GetTransmigrationLevel(level(), true); }  // the player's
    static std::string GetTransmigrationLevel(int32_t Lv, int32_t zsLv);
    static std::string GetTransmigrationEquipLevel(int32_t Lv, int32_t zsLv);

    // Numbers, durations in seconds, and dates.
    static std::string ShowNumWithUnit(int64_t originNum);              // "11.03万"
    static std::string ShowTimeDes(int32_t time);                       // "1小时2分钟3秒"
    static std::string ShowNormalTimeDes(int32_t time, bool isNormal);  // "01:02:03", or short: "1:2:3", "2:3", "3s"
    static std::string TimeShow(int32_t time);                          // "1小时2分"
    static std::string DurationTimeShow(int32_t time);                  // "1小时2分钟"
    static std::string ExpireTime(int64_t time);                        // how long until that Unix time
    static DateTime GetTimeFromSeconds(int32_t seconds) { return DateTime::FromUnixSeconds(seconds); }
    static DateTime GetWeekDay(const DateTime& time, int32_t weekDay);  // 1 to 7, Monday to Sunday of its week

    // Packed cells, digests and folders.
    static std::vector<std::string> NormalDecode(std::string_view str);
    // A number for each piece, 0 for one that is none; an empty last piece does not count.
    static std::vector<int32_t> NormalDecodeToInt(std::string_view str, char sa = ';');
    static OrderedMap<uint8_t, int32_t> DecodeToNpcServices(std::string_view func);  // "1,100;2,200"
    static std::string GetMD5(std::string_view myString);
    static std::vector<std::string> GetSubDirectorys(std::string_view path);
    static std::vector<std::string> GetSubFiles(std::string_view path);
    // Records name their fields by JSON_FIELDS, see json.h.
    template <class T>
    static T JsonToObject(std::string_view str);
    template <class T>
    static std::string ObjectToJson(const T& arg);

    // Reads what the tables say; again when a role enters.
    void InitHelpers();

    // Leaving the current map, and who may enter another one. A refusal is told.
    static bool GetMapTypeCanHandle(bool showLog);  // whether the player may walk off by himself
    static bool RestrictTeleport();                 // true where that is forbidden; so below
    static bool RestrictTeleportItem();
    static bool GetCanFly();
    static bool CanTransferToMap(int32_t mapID, int32_t level, int32_t zsLevel);  // only with the teleport ring
    static bool CanTransportToMap(int32_t mapID, int32_t level, int32_t zsLevel);
    static bool CanTransferToCopyMap(int32_t copyID, int32_t level, int32_t zsLevel, bool needEvent);
    static void GotoNPC(int32_t npcId);  // as Flight::ToNpc

    static void SetVol();  // as the current account has set music and sounds

    const std::vector<int32_t>& openBagGold() const { return m_openBagGold; }  // for each grid that opens
    const std::vector<int32_t>& openBagLv() const { return m_openBagLv; }
    const std::vector<std::vector<int32_t>>& PkValueInterval() const { return mPkValueInterval; }  // low and high
    const std::vector<std::string>& SocialID() const { return m_SocialID; }
    const std::vector<int32_t>& MonsterList() const { return m_MonsterList; }  // shown as elite
    int32_t CarriageTaskID() const { return carriagetaskid; }
    int32_t ReliveWangTaskID() const { return relivewangtaskid; }
    int32_t ReliveWangNpcID() const { return relivewangnpcid; }
    int32_t ReliveWangCopyNpcID() const { return relivewangcopynpcid; }

    static constexpr int32_t NotInPackageIdx = -1;
    static constexpr int32_t MAX_PACKAGE = 100;  // entries in the bag, and in the warehouse
    static constexpr int64_t MAX_BINGCOIN = 1'000'000'000;

    static constexpr Color RightBrightColor{1, 250 / 255.0f, 188 / 255.0f, 1};
    static constexpr Color RightDarkColor{185 / 255.0f, 185 / 255.0f, 185 / 255.0f, 1};
    static constexpr Color LeftBrightColor = RightBrightColor;
    static constexpr Color LeftDarkColor = RightDarkColor;
    static constexpr const char* ColorGreen = "[#better]";
    static constexpr const char* ColorRed = "[#worse]";

    static inline float AutoDrinkCD = 6;  // seconds
    static inline std::vector<int32_t> SunDragIDList;
    static inline std::string SunDragTipStr;
    static inline double SunDragUseTime = 0;
    static inline bool HasDownload = false;

    // Notes that panels leave each other.
    bool IsChangeWeapon = false;
    int32_t KeepShopIndex = 0;
    int32_t LinesMax = 0, CurrentLines = 0, NextLines = 0;
    OrderedMap<int32_t, int32_t> m_lineStates;
    int32_t NpcMapID = 0;
    PackageLeftMenu CURRENT_PACKAGELEFT = PackageLeftMenu::Menu_Character;
    std::vector<std::shared_ptr<CoolLocal>> coolLocal;
    int32_t CurRecostLockMax = 0, CurRecostLockNum = 0, CurrentLockMax = 0, CurrentLockNum = 0;
    bool See = false;
    int32_t GemInlayCurrentCoin = 0;
    std::shared_ptr<Item> GemInlayCurrentEquip;
    bool IsBeginFight = false;
    bool m_isJoykeyPress = false;

protected:
    void OnInit() override { InitHelpers(); }

private:
    std::vector<int32_t> m_openBagGold, m_openBagLv, m_MonsterList;
    std::vector<std::vector<int32_t>> mPkValueInterval;
    std::vector<std::string> m_SocialID;
    int32_t carriagetaskid = 0, relivewangtaskid = 0, relivewangnpcid = 0, relivewangcopynpcid = 0;
};
