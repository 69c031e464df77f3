/*
 * Decides what using an item means, and does it. UseCallBack sorts by item type: some types ask
 * first, some lead to a window, and what is left ends in UseNow, which sends the request and
 * closes the card. Expend sorts one of the types further, by use type, by detail and by the table
 * kDoors. UseTenBtnCallBack does the same for a whole pile, for fewer types. Where a question
 * comes in between, its answer finds the item in the bag again by id, because the bag, the map or
 * the day's count may have changed by then.
 */
#include "combat/main_character_skills.h"
#include "config/boss_tables.h"
#include "config/map_config.h"
#include "config/monster_tables.h"
#include "config/settings.h"
#include "config/shop_tables.h"
#include "features/chat/sms_manager.h"
#include "features/compose/equip_compose_manager.h"
#include "features/escort/carriage_manager.h"
#include "features/item_card/goods_tips.h"
#include "features/item_card/goods_tips_manager.h"
#include "features/tasks/task_manager.h"
#include "features/vip/vip_helper.h"
#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/unlock_functions.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "platform/objects/clock.h"
#include "player/player_data.h"
#include "scene/map_data.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"
#include "units/main_character.h"
#include "units/unit_records.h"

namespace {
constexpr int32_t kLevelTooLow = 800013, kTooLittle = 304505043, kGold = 27028, kCoin = 40007,
                  kNoGuildForArrow = 100201002, kNoGuild = 302400002, kArrowQuestion = 300002006, kNotInTower = 70344,
                  kAtHighestLevel = 902351, kExpQuestion = 30082, kSummonQuestion = 10155, kOtherMap = 10162,
                  kNotHere = 10163, kInSafeArea = 10165;

using Detail = ITEM_DETAIL_TYPE;
using Use = ITEM_USE_TYPE;

void CloseCard() { UIManager::instance().CloseUI<UIGoodsTips>(); }
void CloseBoth() {
    CloseCard();
    if (const Ref<IUIPanel> window = UIManager::instance().GetUI("UIMainCharacter"))
        UIManager::instance().CloseUI(*window);
}
// The card goes before the window comes. The window may fail to open, so the command is sent only
// to a panel that is there, and an empty command is not sent.
Ref<IUIPanel> Open(const char* window, const std::string& command = {}) {
    CloseCard();
    const Ref<IUIPanel> panel = UIManager::instance().OpenInstead(window);
    if (panel && !command.empty()) panel->SetCommand(command);
    return panel;
}

void UseNow(const Item& item, int32_t number) {
    Helpers::SendUseItemMsg(item, number);
    CloseCard();
}
// A player without a guild has an empty guild name.
bool HasGuild() { return !Helpers::playerInfo().m_leagueName.empty(); }

// What is used in another feature's window leads there.
struct Door {
    Detail detail;
    int32_t needs;  // a Function_Type, 0 for none
    const char* window;
    const char* command = "";
    // None leaves the compose type as it was last set.
    ComposeType compose = ComposeType::None;
};
constexpr int32_t Of(Function_Type type) { return static_cast<int32_t>(type); }
// Searched from the top by the item's detail; a detail that is missing here is used on the spot.
// Bless, for one, needs Blessing_Fun and opens UIForge with the command 11.
constexpr Door kDoors[] = {
    {Detail::Bless, Of(Function_Type::Blessing_Fun), "UIForge", "11"},
    {Detail::FaBaoComposeItem, Of(Function_Type::FaBao_Fun), "UIFaBao", "2"},
    {Detail::FaBaoUpgradeItem, Of(Function_Type::FaBao_Fun), "UIFaBao", "3"},
    {Detail::FaBaoAdvancedItem, Of(Function_Type::FaBao_Fun), "UIFaBao", "4"},
    {Detail::HotEquipItem, 0, "UIEquipCompose", "", ComposeType::HotEquip},
    {Detail::QuenchingBoneItem, Of(Function_Type::QuenchingBone_Fun), "UIQuenchingBone"},
    {Detail::FaBaoComposePiece, 0, "UIEquipCompose", "", ComposeType::FaBaoItemExchange},
    {Detail::FaBaoOpenHavenBoxItem, Of(Function_Type::FaBao_Fun), "UIFaBao", "7"},
    {Detail::DiJingTie, Of(Function_Type::Equip_Consolidate), "UIForge", "12"},
    {Detail::RMBEqupLevelUpItem, 0, "UIEquipCompose", "", ComposeType::RMBEquip},
    {Detail::FashionEquip, Of(Function_Type::ShiZhuang_Fun), "UIShiZhuang"},
    {Detail::FashionCloth, Of(Function_Type::ShiZhuang_Fun), "UIShiZhuang"},
    {Detail::FashionRing, Of(Function_Type::ShiZhuang_Fun), "UIShiZhuang"},
    {Detail::Baptize, Of(Function_Type::Refine_Fun), "UIForge", "2"},
    {Detail::CimeliaPure, Of(Function_Type::BloodJade_Fun), "UICimelia"},
    {Detail::WingFeather, Of(Function_Type::Wing_Fun), "UIWing"},
    {Detail::Consolidate, Of(Function_Type::Equip_Consolidate), "UIForge", "12"},
    {Detail::HotEquipLevelUp, 0, "UIEquipCompose", "", ComposeType::HotEquip},
};
bool IsUnlocked(int32_t function) {
    // 0 passes without a question to the manager; so do the doors that need nothing.
    return function == 0 || UnlockFunctionManager::IsUnlockByFunctionType(static_cast<Function_Type>(function), true);
}

// ---- Experience

// How often an experience item may still be used today, and was; no limit is known for others.
struct ExpLimit {
    int32_t most, used;
};
std::optional<ExpLimit> LimitOf(const Item& item) {
    constexpr int32_t kFirst = 47100006;
    const VIPHelper& vip = VIPHelper::instance();
    const VipDef* def = vip.GetDef(Helpers::playerData().m_vipLevel);
    // The VIP row holds one number per item, parted by commas, and the counters run in the same
    // order. Item 47100008 has index 2, so it takes the third number and the third counter.
    const std::vector<std::string> limits = Split(def ? def->m_add_exp_item : "", ',');
    const auto& used = GameGlobalData::instance().m_expballUseCount;
    const auto index = static_cast<std::size_t>(item.ItemID() - kFirst);
    // An id before the first, or past the end of either list, gets no limit, and the callers then
    // do not use the item.
    if (item.ItemID() < kFirst || index >= limits.size() || index >= used.size()) {
        DebugHelper::LogError(DebugTypeEnum::OtherLog, Format("no daily limit for item {0}", item.ItemID()));
        return std::nullopt;
    }
    // An entry that cannot be read as a number counts as 0, so nothing may be used.
    return ExpLimit{ReadInt(limits[index]).value_or(0), used[index]};
}

// The item type has to be part of the test: the same detail on an EXPEND_ITEM leads to Teleport.
// Items of use type ZSExp are kept out and have no daily limit here.
bool IsExperience(const Item& item) {
    return item.GetItemType() == ITEM_TYPE::NORMAL_ITEM && item.detailtype() == Detail::TransferReel &&
           item.UseType() != Use::ZSExp;
}

// The checks go from the player to the item: highest level, known limit, uses left today. Only
// then is the wanted number cut down and the price put to him.
void AskToGainExperience(const Item& item, int32_t wanted) {
    const GlobalVariableDef* global = GlobalVariableDefManager::instance().GetDataByID(1);
    if (global && Helpers::level() >= global->m_maxLevel)
        return UIHelper::ShowHintOnlyOK(Helpers::Language(kAtHighestLevel));
    const std::optional<ExpLimit> limit = LimitOf(item);
    if (!limit) return;
    if (limit->used >= limit->most) return UIHelper::ShowGoVip();
    // With 3 of 5 used today, a wish for 10 becomes 2. The check above makes sure that the
    // difference is at least 1.
    const int32_t number = std::min(wanted, limit->most - limit->used);
    const bool costsCoins = item.Param2() == 1 || item.Param2() == 3;
    // Multiplied in 64 bits, since number times price could leave the range of int32_t. Two uses
    // at 10 read as 20.
    const std::string cost = ToText(int64_t{number} * item.Param3()) + Helpers::Language(costsCoins ? kCoin : kGold);
    UIHelper::ShowHintOkCancal(
        Helpers::Language(kExpQuestion, cost, item.Name() + "*" + ToText(number), limit->used, limit->most),
        &UICommonHint::Close, [id = item.ID(), number] {
            UICommonHint::Close();
            const std::shared_ptr<Item> found = Helpers::playerData().m_items->GetPackageItemByID(id);
            // The pile may be gone and the counter may have moved on while the question was open,
            // so both are read anew.
            const std::optional<ExpLimit> now = found ? LimitOf(*found) : std::nullopt;
            if (!now) return;
            if (now->used >= now->most) return UIHelper::ShowGoVip();
            // The least of what he agreed to, what the pile still has and what the day still
            // allows. If he agreed to 2 and the count went from 3 to 4 of 5 meanwhile, only 1 is
            // used.
            UseNow(*found, std::min({number, found->number(), now->most - now->used}));
        });
}

// ---- Single kinds

// "window" or "window;command".
void OpenNamed(const Item& item) {
    const std::vector<std::string> parts = Split(item.info()->m_uiName, ';');
    // A name like "UIForge;2" opens UIForge and gives it the command 2; without the semicolon no
    // command is sent.
    if (parts.empty() || parts[0].empty()) return DebugHelper::LogError(DebugTypeEnum::OtherLog, "策划UI名字配置错误");
    const Ref<IUIPanel> panel = UIManager::instance().OpenUI(parts[0], PanelShowStyle::CenterScaleBigNomal);
    if (panel && parts.size() > 1) panel->SetCommand(parts[1]);
}

// Height plays no part: an area is a rectangle on the ground, tested with x and z. Without a map,
// its areas or a character the answer is no.
bool StandsInSafeArea() {
    const XmlConfigMap* map = GameGlobalData::instance().mapData().m_mapData;
    const SafeAreaXmlConfig* areas = map ? map->Get<SafeAreaXmlConfig>() : nullptr;
    const MainCharacter* player = MainCharacter::instance();
    if (!areas || !player) return false;
    const Vector3 place = player->Object().Position();
    return std::any_of(areas->m_data.begin(), areas->m_data.end(), [&](const SafeAreaInfo& area) {
        return area.m_rect.Contains({place.x, place.z});
    });
}

// Else the player is told.
bool CanSummonHere(const CallBossDef& def) {
    constexpr int32_t kNobodySummonsHere = 301;
    const int32_t map = GameGlobalData::instance().mapData().m_mapID;
    // A row that names a map holds on that map alone; a row with 0 holds everywhere but on map
    // 301.
    if (def.m_mapid != 0 ? def.m_mapid == map : map != kNobodySummonsHere) return true;
    UIHelper::ShowHintOnlyOK(Helpers::Language(def.m_mapid != 0 ? kOtherMap : kNotHere));
    CloseCard();
    return false;
}

// Both rows must be there before the player is asked, since the question names the monster. The
// answer keeps the item's id and not the item, which may be gone by then.
void Summon(const Item& item) {
    const CallBossDef* def = CallBossDefManager::instance().GetDataByID(item.ItemID());
    if (!def)
        return DebugHelper::LogError(DebugTypeEnum::OtherLog,
                                     "策划你少配置了,快去配上 callboss表，ID：" + ToText(item.ItemID()));
    if (!CanSummonHere(*def)) return;
    const MonsterPropertyDef* monster = MonsterPropertyDefManager::instance().GetDataByID(def->m_monsterid);
    if (!monster) {
        return DebugHelper::LogError(
            DebugTypeEnum::OtherLog,
            "靠,策划你又少配置了,快去配上 callboss表查找monster，怪物ID：" + ToText(def->m_monsterid));
    }
    UIHelper::ShowHintOkCancal(
        Helpers::Language(kSummonQuestion, item.Name(), monster->m_name),
        [] {
            UICommonHint::Close();
            CloseCard();
        },
        [id = item.ID(), def] {
            const PlayerData& player = Helpers::playerData();
            if (!CanSummonHere(*def)) return;  // he may have been taken to another map
            if (player.m_bindGold < def->m_bindgold && player.m_gold < def->m_gold) return UIHelper::ShowNoGold();
            // Tested only on the answer, because it depends on where he stands at that moment.
            if (StandsInSafeArea()) return UIHelper::ShowHintOnlyOK(Helpers::Language(kInSafeArea));
            UICommonHint::Close();
            if (const std::shared_ptr<Item> found = player.m_items->GetPackageItemByID(id)) UseNow(*found, 1);
        });
}

void Teleport(const std::shared_ptr<Item>& item) {
    if (Helpers::RestrictTeleport()) return;
    // The reading starts before the windows go. When this returns, the interface is still
    // shielded; nothing in here lifts that.
    Helpers::playerData().m_items->ReadScroll(*item);
    UIRootInstrance::instance()->ShieldAllUI(true);
    UIRootInstrance::instance()->bIsBottomFlag = false;
    Raise(UIEventEnum::BottomBtns, false, {});
    CloseCard();
    UIManager::instance().CloseAllUI();
}

// Else the player is told.
bool CanCallGuild() {
    // The restriction is tested before the guild, so where it holds the message about the guild
    // does not come.
    if (Helpers::RestrictTeleportItem()) return false;
    if (HasGuild()) return true;
    Helpers::Say(kNoGuildForArrow);
    return false;
}

void Expend(const std::shared_ptr<Item>& item) {
    // The first match wins: use type, then detail, then the table of doors. A case that returns
    // has settled the matter; one that breaks goes on to the detail below.
    switch (static_cast<Use>(item->UseType())) {
        case Use::AcrossCloudArrow:
            if (!CanCallGuild()) return;
            UIHelper::ShowHintOkCancal(Helpers::Language(kArrowQuestion), &UICommonHint::Close, [id = item->ID()] {
                UICommonHint::Close();
                const std::shared_ptr<Item> found = Helpers::playerData().m_items->GetPackageItemByID(id);
                // Tested a second time, because he may have left the guild or gone elsewhere
                // before he answered. The card was closed when the question came up, so the
                // request goes out without UseNow.
                if (found && CanCallGuild()) Helpers::SendUseItemMsg(*found, 1);
            });
            return CloseCard();
        case Use::CarriageOrder: {
            constexpr int32_t kForNoble = 9;
            if (Helpers::RestrictTeleportItem()) return;
            CloseCard();
            // Detail 9 hands over "1" and any other "0". No request to use the item is sent from
            // here.
            return CarriageManager::GoToNpcWithUICarriage(0, CONST::CARRIAGE_START_NPC_ID,
                                                          item->detailtype() == kForNoble ? "1" : "0");
        }
        case Use::GuildExchange:
            if (!HasGuild()) return Helpers::Say(kNoGuild);
            // With a guild it goes on below, and is used like other items unless its detail leads
            // elsewhere.
            break;
        case Use::SkillExpPill:
            if (!IsUnlocked(Of(Function_Type::Skill_Fun))) return;
            MainCharacterSkills::SendOpenSkill();
            // The page is set before the window opens, so that it is in place when the window
            // comes up.
            MainCharacterSkills::instance().m_currentPage = SkillType::Actively;
            Open("UISkill", "0");
            return;
        case Use::VipExp:
            ItemRequests::Use(item->PackagePos(), 1, static_cast<int32_t>(Use::VipExp));
            return CloseCard();
        case Use::LotterKey: Open("UINewLottery"); return;
        default: break;
    }
    if (item->detailtype() == Detail::TransferReel) return Teleport(item);
    if (item->detailtype() == Detail::Horn) {
        // Both are set before the chat opens, so that it finds the world channel chosen.
        SMSManager::instance().sendChannel = SMSManager::instance().ChatChangeType = ChatChannel_Type::World;
        Open("UIChat");
        return;
    }
    const auto door = std::find_if(std::begin(kDoors), std::end(kDoors),
                                   [&](const Door& each) { return item->detailtype() == each.detail; });
    if (door == std::end(kDoors)) return UseNow(*item, 1);
    if (!IsUnlocked(door->needs)) return;
    // UIEquipCompose serves several kinds and learns from this shared value which one is meant, so
    // it must be set before the window opens.
    if (door->compose != ComposeType::None) EquipComposeManager::m_CurrentComposeType = door->compose;
    Open(door->window, door->command);
}
}  // namespace

void GoodsTipsManager::UseCallBack(const std::shared_ptr<Item>& item) {
    // A case that returns has done everything. One that breaks, like a type without a case, goes
    // on to the use of a single piece at the end.
    switch (item->GetItemType()) {
        case ITEM_TYPE::NORMAL_ITEM:
            if (IsExperience(*item)) return AskToGainExperience(*item, 1);
            // Such an item is a shortcut to the window that its row names; no request is sent from
            // here.
            if (item->detailtype() == 6) return OpenNamed(*item);
            break;
        case ITEM_TYPE::EXPEND_ITEM: return Expend(item);
        case ITEM_TYPE::DRUG_ITEM: {
            const std::vector<int32_t>& limited = Helpers::SunDragIDList;
            // The drugs on this list share one waiting time, and others skip it. If one is taken
            // at 100 and the wait is 5, the next is refused at 104 and passes at 105, which starts
            // the wait anew.
            if (std::find(limited.begin(), limited.end(), item->ItemID()) == limited.end()) break;
            if (Clock::Time() - Helpers::SunDragUseTime < Helpers::AutoDrinkCD)
                return Helpers::Say(Helpers::SunDragTipStr);
            Helpers::SunDragUseTime = Clock::Time();
            break;
        }
        case ITEM_TYPE::TASK_ITEM:
            // Too low a level brings a message, else the task manager takes over; in both cases
            // the card and the character window close.
            if (Helpers::level() < item->UseLevel())
                Helpers::Say(kLevelTooLow);
            else
                TaskManager::instance().UseItemGetTask(*item);
            return CloseBoth();
        case ITEM_TYPE::CHEST_ITEM:
            // Exactly Param2 in gold is enough. With less nothing is sent and the card stays.
            if ((item->detailtype() == 2 || item->detailtype() == 3) && UIHelper::GetGold() < item->Param2()) {
                return Helpers::Say(kTooLittle, Helpers::Language(kGold));
            }
            break;
        case ITEM_TYPE::SUMMON_ITEM: return Summon(*item);
        case ITEM_TYPE::GEMSTONE_ITEM:
            // The item only leads to its window. While the function is locked, the card stays
            // open.
            if (IsUnlocked(Of(Function_Type::XianQiao_Fun))) Open("UIGemStone");
            return;
        case ITEM_TYPE::FASHION_ITEM:
            if (IsUnlocked(Of(Function_Type::ShiZhuang_Fun))) Open("UIShiZhuang");
            return;
        case ITEM_TYPE::OPTIONAL_ITEM:
            CloseCard();
            // The window gets the item's id and not its slot, so the box can be found again if it
            // moves while he chooses.
            if (const Ref<IUIPanel> box = UIManager::instance().OpenUI("UIOptionalBox"))
                box->SetCommand(ToText(item->ID()));
            return;
        default: break;
    }
    UseNow(*item, 1);
}

// Takes the whole pile, whatever its size. For a kind that no line below lets through, nothing is
// sent and the card stays.
void GoodsTipsManager::UseTenBtnCallBack(const std::shared_ptr<Item>& item) {
    const ITEM_TYPE type = item->GetItemType();
    // Must come first: these are of type NORMAL_ITEM too, and the next line would send the whole
    // pile past the question and the day's limit.
    if (IsExperience(*item)) return AskToGainExperience(*item, item->number());
    if (type == ITEM_TYPE::CHEST_ITEM || type == ITEM_TYPE::NORMAL_ITEM) return UseNow(*item, item->number());
    if (item->UseType() == Use::VipExp) {
        CloseBoth();
        // The use type goes along with the request, as it does for a single one in Expend.
        return ItemRequests::Use(item->PackagePos(), item->number(), static_cast<int32_t>(Use::VipExp));
    }
    if (type != ITEM_TYPE::EXPEND_ITEM || item->UseType() != Use::GuildExchange) return;
    // The same condition as for a single one: without a guild nothing is sent.
    if (!HasGuild()) return Helpers::Say(kNoGuild);
    UseNow(*item, item->number());
}
