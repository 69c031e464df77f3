/*
 * Drives the window of an NPC who leads to dungeons, activities or other maps, or pays out
 * experience. Show reads the service and the offers from the current NPC's definition and picks a
 * layout; the rows of dungeons set m_chooseIdx and m_enterMap when chosen, and Enter acts on these
 * according to the same service. Refresh events go through Recount, which draws the current choice
 * again. In the material view a null m_enterMap also means that nothing has been chosen yet.
 */
#include "features/npc_talk/npc_func.h"

#include "config/boss_tables.h"
#include "config/codes.h"
#include "config/item_tables.h"
#include "config/map_tables.h"
#include "features/activities/activity_manager.h"
#include "features/bosses/boss_home.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/dungeons/dungeon_tip.h"
#include "features/dungeons/trans_manager.h"
#include "features/npc_talk/speaker.h"
#include "framework/core/debug_helper.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/game_global_data.h"
#include "game/unlock_functions.h"
#include "platform/widgets/arrange.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/money.h"
#include "player/player_data.h"
#include "scene/scene_requests.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/npc_manager.h"
#include "units/npc_service.h"

SCRIPT(NpcFunc, (m_speaker, m_title, m_talk, m_cost, m_rewards, m_choices, m_table, m_enterBtn, m_oneKeyBtn),
       (Enter, OneKeyCopy))
SCRIPT(UINpcFunc, (), ())

namespace {
using S = NpcServices_Type;
// The services that share UINpcFunc are told apart inside the window, by the service that Show
// reads from the NPC's definition.
const NpcService s_places[] = {
    {S::Npc_BossHome, "UINpcFunc"},
    {S::Npc_UnknownPlace, "UINpcFunc"},
    {S::Npc_DreamLand, "UINpcFunc"},
    {S::Npc_Maya, "UINpcFunc"},
    {S::Npc_BirthHome, "UINpcFunc"},
    {S::Npc_Mat, "UINpcFunc"},
    {S::Npc_NewTransport, "UINpcFunc"},
    {S::Npc_Guard, "UINpcFunc"},
    {S::Npc_BountyHunter, "UINpcFunc"},
    {S::Npc_WarOfGlory, "UINpcFunc"},
    {S::Npc_MonsterSiege, "UINpcFunc"},
    {S::Npc_DragonFam, "UINpcFunc"},
    {S::Npc_PalaceSpring, "UINpcFunc"},
    {S::Npc_RuneStone, "UINpcFunc"},
    {S::Npc_EndLessPurgatory, "UIEndlessPurgatory", Function_Type::Tower_Fun},
    {S::Npc_Devilcave, "UIDevilcaveNpc"},
};
constexpr int32_t kLevelTooLow = 70062, kLeft = 304505032;
constexpr const char* kDungeonIcon = "dungeon-gate#DCC08A";

int32_t TitleOf(S service) {
    constexpr int32_t kActivities = 5500004;
    switch (service) {
        case S::Npc_BossHome: return 304505006;
        case S::Npc_UnknownPlace: return 304505001;
        case S::Npc_DreamLand: return 304505004;
        case S::Npc_Maya: return 304505003;
        case S::Npc_BirthHome: return 304505002;
        case S::Npc_Guard: return 304505005;
        // The titles of activities follow the order of the enum: Npc_BountyHunter gets 5500004,
        // the service numbered one higher gets 5500005. A change in the enum's order therefore
        // shifts the titles.
        default: return kActivities + static_cast<int32_t>(service) - static_cast<int32_t>(S::Npc_BountyHunter);
    }
}
bool LeadsToActivity(S service) {
    // This is a range over the enum's values, so a service inserted between these two would count
    // as an activity as well. Npc_RuneStone is tested on its own.
    return (service >= S::Npc_BountyHunter && service <= S::Npc_PalaceSpring) || service == S::Npc_RuneStone;
}
// The lists pass false for tells, since they merely ask about each row; EnterDungeon passes true,
// when the player really wants to go in.
bool IsOpen(const Copy_infoDef& dungeon, bool tells) {
    return Helpers::CanTransferToCopyMap(dungeon.m_id, Helpers::level(), Helpers::playerData().m_zsLevel, tells);
}
std::string Count(int32_t count, const std::string& suffix = "") {
    // Below 1 the number is red and never shown under 0, so -1 reads as a red 0. The suffix stands
    // before the closing [-] and takes the same colour: 3 with "/5" becomes a green 3/5.
    return Format("{0}{1}{2}[-]", count < 1 ? Helpers::ColorRed : Helpers::ColorGreen, std::max(count, 0), suffix);
}
std::string ItemName(int32_t id) {
    const ItemDef* item = ItemDefManager::instance().GetDataByID(id);
    // An id without an item in the table is shown as the bare number.
    return item ? item->m_name : ToText(id);
}
}  // namespace

void NpcFunc::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::CopyMaterialsOneKeyRefresh, this, &NpcFunc::Recount);
    Listen(UIEventEnum::CopyMap_RefreshSelete, this, &NpcFunc::Recount);  // with a new day, too
}
// Draws the view again from m_service, m_enterMap and m_chooseIdx, keeping the choice. Maps,
// activities and kept experience leave m_enterMap null and so stay as they are. It also serves as
// the way back from the rows of OneKeyCopy, whose place the dungeons take again.
void NpcFunc::Recount() {
    if (!IsActive()) return;
    if (m_service == S::Npc_Mat) return m_enterMap ? ShowMaterial(m_chooseIdx) : ShowMaterials();
    if (m_enterMap) ChooseDungeon(m_chooseIdx);
}

void NpcFunc::Show() {
    UIPanelControl::Show();
    const Ref<NPCBase>& npc = NpcManager::instance().CurrentNpc;
    m_npc = npc ? npc->m_def : nullptr;
    if (!m_npc) return Close();
    m_service = static_cast<S>(m_npc->m_customProp);
    m_offers = TableHelper::GetListIntArray(m_npc->m_sell);
    // The code below reads offer[0] without a check, so empty rows must go first. What counts as
    // an offer's index from here on is its place among the rows that are left.
    std::erase_if(m_offers, [](const auto& offer) { return offer.empty(); });
    // A dungeon chosen at an earlier visit must not remain: ShowMaterials would mark its row as
    // chosen and return before it writes the greeting.
    m_enterMap = nullptr;
    m_speaker->Show(m_npc);
    // Rows, rewards, cost and buttons are first put into a common state, because the branches
    // below change only what differs for their service.
    ShowChoices({});
    Prop::ShowAll(m_rewards, {});
    m_cost->SetText("");
    m_oneKeyBtn->Object().SetActive(false);
    m_enterBtn->Object().SetActive(true);
    m_enterBtn->m_label->SetText("进入");
    if (m_service == S::Npc_Mat) return ShowMaterials();
    if (m_service == S::Npc_NewTransport) return ShowMaps();
    // She has two faces: with experience kept she pays it out, otherwise she leads to a dungeon.
    // Enter tests the same condition, and the two must agree or the button would do something
    // other than the view says.
    if (m_service == S::Npc_Guard && TransManager::instance().guardexp != 0) return ShowGuard();
    ShowText(m_service == S::Npc_RuneStone ? m_npc->m_name : Helpers::Language(TitleOf(m_service)), Greeting());
    // For activities m_enterMap stays null; Enter takes the activity's id straight from the first
    // offer.
    if (!LeadsToActivity(m_service)) ShowDungeons();
}

void NpcFunc::Hide() {
    UIPanelControl::Hide();
    GameGlobalData::instance().Select(nullptr);
}

std::string NpcFunc::Greeting() const {
    return m_npc->m_talk1.empty() ? m_npc->m_description : m_npc->m_talk1 + "\n" + m_npc->m_description;
}
void NpcFunc::ShowText(const std::string& title, const std::string& text) {
    m_title->SetText(title);
    m_talk->SetText(text);
}
void NpcFunc::ShowChoices(const std::vector<TalkAnswer>& choices) {
    constexpr std::size_t kInOneColumn = 6;
    // Six choices still stand in one column, seven are split into two.
    m_table->columns = choices.size() > kInOneColumn ? 2 : 1;
    Helpers::ShowRows(m_choices, choices, [](TalkChoice& row, const TalkAnswer& choice) { row.Set(choice); });
}

void NpcFunc::Enter() {
    if (LeadsToActivity(m_service)) {
        constexpr int32_t kNotOpen = 70352;
        // With no offers the id is 0, which avoids reading from an empty list.
        const int32_t activity = m_offers.empty() ? 0 : m_offers[0][0];
        if (!ActivityManager::instance().IsOpenActivity(activity)) return Helpers::Say(kNotOpen);
        ActivityManager::ReqPreEnterActivityMap(activity);
        return Close();
    }
    if (m_service == S::Npc_Guard && TransManager::instance().guardexp != 0) return Claim();
    if (m_service == S::Npc_BossHome)
        return BossHomeData::instance().Go({this, &NpcFunc::Close});  // a stay is paid for
    if (m_service != S::Npc_Mat) return EnterDungeon();
    // CanEnterMaterial has to come first, since it rules out a null m_enterMap before the cost is
    // checked. It also tells the player why he is refused.
    if (!CanEnterMaterial() || !m_enterMap->checkCurItemCost()) return;
    DungeonRequests::Enter(m_enterMap->m_info->m_id, m_enterMap->m_info->m_mapType);
    Close();
}

// ---- Dungeons

// Several ways lead on where the player's level decides; the last that is open to him is chosen.
void NpcFunc::ShowDungeons() {
    const bool isChoice =
        m_service == S::Npc_UnknownPlace || m_service == S::Npc_DreamLand || m_service == S::Npc_BirthHome;
    // With rows 0 and 1 open and row 2 closed, best ends as 1. If none is open, or the service
    // offers no choice, it stays 0. Ids missing from the table are passed over.
    std::size_t best = 0;
    for (std::size_t i = 0; isChoice && i < m_offers.size(); ++i) {
        const Copy_infoDef* dungeon = Copy_infoDefManager::instance().GetDataByID(m_offers[i][0]);
        if (dungeon && IsOpen(*dungeon, false)) best = i;
    }
    ChooseDungeon(best);
}

void NpcFunc::ChooseDungeon(std::size_t index) {
    m_chooseIdx = index;
    // An NPC without offers arrives here with index 0, which lies outside the list, so m_enterMap
    // becomes null and EnterDungeon says kLevelTooLow.
    m_enterMap = index < m_offers.size() ? CopyMapManager::instance().Get(m_offers[index][0]) : nullptr;
    const bool isChoice =
        m_service == S::Npc_UnknownPlace || m_service == S::Npc_DreamLand || m_service == S::Npc_BirthHome;
    std::vector<TalkAnswer> choices;
    for (std::size_t i = 0; isChoice && i < m_offers.size(); ++i) {
        const Copy_infoDef* dungeon = Copy_infoDefManager::instance().GetDataByID(m_offers[i][0]);
        // A dungeon missing from the table counts as closed, but gets no level note, as there is
        // none to read. One that is too high shows its entry level, for example 80级.
        const bool isOpen = dungeon && IsOpen(*dungeon, false);
        // A row is marked as chosen only if it is open, so the fallback to row 0 does not mark a
        // closed one. The action copies i, because the loop's own variable is gone by the time of
        // the click.
        choices.push_back({.icon = kDungeonIcon,
                           .text = m_offers[i].size() > 1 ? Helpers::Language(m_offers[i][1]) : "",
                           .note = dungeon && !isOpen ? Format("{0}级", dungeon->m_enterLevel) : "",
                           .action = {this, [this, i] { ChooseDungeon(i); }},
                           .isChosen = isOpen && i == index,
                           .isClosed = !isOpen});
    }
    ShowChoices(choices);
    const bool showsCost = m_service == S::Npc_DreamLand || m_service == S::Npc_Maya || m_service == S::Npc_BirthHome;
    // Cost and rewards are written even when there is nothing to show, so that those of the
    // dungeon chosen before do not linger.
    m_cost->SetText(m_enterMap && showsCost ? CostOf(*m_enterMap) : "");
    Prop::ShowAll(m_rewards, m_enterMap && m_service == S::Npc_UnknownPlace ? m_enterMap->m_reward : PropList{});
    // Reached for the guard only when no experience is kept. The text replaces the greeting that
    // Show wrote just before, and repeats on every Recount with the new count.
    if (m_service != S::Npc_Guard || !m_enterMap) return;
    constexpr int32_t kFrom = 304502021;
    ShowText(Helpers::Language(TitleOf(m_service)),
             Format("{0}\n{1}{2}\n{3}", m_npc->m_description, Helpers::Language(kLeft),
                    Count(m_enterMap->m_remainCount), Helpers::Language(kFrom, m_enterMap->m_info->m_enterLevel)));
}

std::string NpcFunc::CostOf(const CopyMap& dungeon) const {
    constexpr int32_t kCosts = 304505007;
    // Only the first entry of the cost is shown, with the number needed and the number owned; a
    // dungeon without cost gives an empty text.
    if (dungeon.m_cost.empty()) return {};
    const auto& [item, count] = dungeon.m_cost[0];
    return Helpers::Language(kCosts, ItemName(item), count, UIHelper::GetItemNumber(item));
}

// The checks run in a fixed order and the first that fails decides what the player sees: no
// dungeon, closed today, no entries left, then VIP level.
void NpcFunc::EnterDungeon() {
    constexpr int32_t kNeedsVip = 303801001, kVipOrPay = 400002001, kClosedToday = 901119;
    constexpr int32_t kDarkHalls[] = {5100, 5110}, kHallCosts = 200;
    if (!m_enterMap) return Helpers::Say(kLevelTooLow);
    const Copy_infoDef& dungeon = *m_enterMap->m_info;
    if (!m_enterMap->IsOpenToday()) return UIHelper::ShowHintOnlyOK(Helpers::Language(kClosedToday));
    // Entries are counted only where m_free_cd is above 0. With 2 a day and none left the tip
    // takes over; with m_free_cd at 0 a count of 0 stops nobody.
    if (dungeon.m_free_cd > 0 && m_enterMap->m_remainCount <= 0) return DungeonTip::OfferEntry(*m_enterMap);
    const bool isHall = std::ranges::find(kDarkHalls, dungeon.m_mapID) != std::end(kDarkHalls);
    // Id and map type are copied, since the question below may be answered later, when another
    // dungeon might be chosen; the one asked about is entered.
    const auto enter = [this, id = dungeon.m_id, type = dungeon.m_mapType, isHall] {
        DungeonRequests::Enter(id, type);
        if (isHall) Raise(ReportEventEnum::BindGoldPurchurse, "未知暗殿", 1, kHallCosts);
        Close();
    };
    // With a limit of 3, a player of VIP level 3 goes on to the level check. At VIP level 2 he may
    // pay if the dungeon has a cost, and is otherwise pointed to the recharge window.
    if (Helpers::playerData().m_vipLevel >= dungeon.m_vIPLimit) {
        if (IsOpen(dungeon, true)) enter();
    } else if (m_enterMap->m_cost.empty()) {
        UIHelper::Ask(Helpers::Language(kNeedsVip), [] {
            UIManager::instance().CloseAllUI();
            UIHelper::OpenRechargeWnd();
        });
    } else {
        UIHelper::Ask(Helpers::Language(kVipOrPay, m_enterMap->m_cost[0].number), {this, enter});
    }
}

// ---- Dungeons for what one grows by

void NpcFunc::ShowMaterials() {
    // Both texts are found by the offer's place: the first row uses 304505054 and 304505026, the
    // third 304505056 and 304505028. The order of offers in the NPC's table has to match that of
    // the texts.
    constexpr int32_t kCounts = 304505026, kNames = 304505054;
    std::vector<TalkAnswer> choices;
    for (std::size_t i = 0; i < m_offers.size(); ++i) {
        const auto dungeon = CopyMapManager::instance().Get(m_offers[i][0]);
        const auto number = static_cast<int32_t>(i);
        const int32_t level = dungeon ? dungeon->m_info->m_enterLevel : 0;
        // The level stands before the count only while the player is below it. An unknown dungeon
        // has level 0 and count 0, so it shows just a red 0.
        choices.push_back({.icon = kDungeonIcon,
                           .text = Helpers::Language(kNames + number),
                           .note = (Helpers::level() < level ? Format("{0}级  ", level) : "") +
                                   Helpers::Language(kCounts + number, Count(dungeon ? dungeon->m_remainCount : 0)),
                           .action = {this, [this, i] { ShowMaterial(i); }},
                           .isChosen = m_enterMap && i == m_chooseIdx});
    }
    ShowChoices(choices);
    // With a dungeon chosen, ShowMaterial writes the text and sets the buttons itself. Greeting
    // and hidden button belong to the list before the first choice.
    if (m_enterMap) return;
    ShowText(m_npc->m_name, Greeting());
    m_enterBtn->Object().SetActive(false);
}

void NpcFunc::ShowMaterial(std::size_t index) {
    constexpr int32_t kLasts = 304505033, kCosts = 304505034, kNames = 304505054;
    m_chooseIdx = index;
    m_enterMap = CopyMapManager::instance().Get(m_offers[index][0]);
    // The index and m_enterMap must be set before this call, which reads them to mark the row. The
    // buttons follow after it, because it hides the enter button when m_enterMap is null.
    ShowMaterials();
    m_enterBtn->Object().SetActive(true);
    m_oneKeyBtn->Object().SetActive(true);
    Prop::ShowAll(m_rewards, m_enterMap ? m_enterMap->m_reward : PropList{});
    if (!m_enterMap) return ShowText(Helpers::Language(kNames + static_cast<int32_t>(index)), "");
    const Copy_infoDef& dungeon = *m_enterMap->m_info;
    std::string cost;
    if (!m_enterMap->m_cost.empty()) {
        const auto& [item, count] = m_enterMap->m_cost[0];
        cost = Helpers::Language(kCosts, ItemName(item) + UIHelper::GetCost(UIHelper::GetItemNumber(item), count));
    }
    // This only colours the recommended strength; it does not keep a weaker player out.
    const bool isStrong = Helpers::playerInfo().m_fightingCapacity >= dungeon.m_entering_fight;
    // The duration is divided by 1000 before it is formatted, so 600000 is handed on as 600. The
    // count is shown against m_free_cd, for example 1/2.
    ShowText(
        Helpers::Language(kNames + static_cast<int32_t>(index)),
        Format("{0}{1}      {2}{3}      推荐战力：{4}{5}[-]\n{6}", Helpers::Language(kLeft),
               Count(m_enterMap->m_remainCount, Format("/{0}", dungeon.m_free_cd)), Helpers::Language(kLasts),
               Helpers::DurationTimeShow(dungeon.m_duration / 1000), isStrong ? Helpers::ColorGreen : Helpers::ColorRed,
               TableHelper::GetNumberString(dungeon.m_entering_fight), cost));
}

// Tells the player the reason itself, so that callers can simply return on false. A missing
// dungeon is reported like a level that is too low; a level equal to the entry level passes.
bool NpcFunc::CanEnterMaterial() const {
    constexpr int32_t kNoneLeft = 304504007;
    if (!m_enterMap || Helpers::level() < m_enterMap->m_info->m_enterLevel) return Helpers::Say(kLevelTooLow), false;
    if (m_enterMap->m_remainCount <= 0) return Helpers::Say(kNoneLeft), false;
    return true;
}

// The two ways to do so take the place of the dungeons until one is taken.
void NpcFunc::OneKeyCopy() {
    constexpr int32_t kNeeds = 304801001;
    if (!CanEnterMaterial()) return;
    const Copy_infoDef& dungeon = *m_enterMap->m_info;
    // m_fuzi holds the charm's item id and the number needed, so "501,2" means two of item 501.
    // With fewer than two values an error is logged and the view stays as it was.
    const std::vector<int32_t> charm = TableHelper::GetIntArray(dungeon.m_fuzi, ",");
    if (charm.size() < 2) {
        return DebugHelper::LogError(DebugTypeEnum::OtherLog, Format("CopyID: {0} fuzi配置cuole", dungeon.m_id));
    }
    const int32_t owned = UIHelper::GetItemNumber(charm[0]);
    m_talk->SetText(Helpers::Language(kNeeds, ItemName(charm[0]),
                                      owned < charm[1] ? Helpers::ColorRed : Helpers::ColorGreen, owned, charm[1]));
    const std::string price = Format("{0} × {1}", ItemName(charm[0]), charm[1]);
    // These rows leave m_enterMap and m_chooseIdx untouched, so FinishMaterial still knows the
    // dungeon, and Recount can restore its view from the last row or after a refresh event.
    ShowChoices({{.icon = "card-pickup#DCC08A",
                  .text = "普通领取",
                  .note = price,
                  .action = {this, [this] { FinishMaterial(1); }}},
                 {.icon = "card-exchange#DCC08A",
                  .text = "双倍领取",
                  .note = Format("另加 {0} 元宝", dungeon.m_double_reward_cost),
                  .action = {this, [this] { FinishMaterial(2); }}},
                 {.icon = "bull-horns#DCC08A",
                  .text = "何处可得" + ItemName(charm[0]),
                  .action = {this,
                             [this] {
                                 Close();
                                 UIManager::instance().OpenAlone("UIWorldBoss", "5");
                             }}},
                 {.icon = "discussion", .text = "再想想", .action = {this, &NpcFunc::Recount}}});
    // Both buttons would act on the dungeon behind these rows; ShowMaterial brings them back.
    m_enterBtn->Object().SetActive(false);
    m_oneKeyBtn->Object().SetActive(false);
}

void NpcFunc::FinishMaterial(int32_t type) {
    constexpr int32_t kTwice = 2, kSure = 304801003;
    if (!m_enterMap) return;
    const Copy_infoDef& dungeon = *m_enterMap->m_info;
    // The entries 0 and 1 are read below without a check of their own. This relies on OneKeyCopy,
    // which offers these rows only after it has found both.
    const std::vector<int32_t> charm = TableHelper::GetIntArray(dungeon.m_fuzi, ",");
    const auto finish = [id = dungeon.m_id, type] { DungeonRequests::FinishAtOnce(id, type); };
    // Type 1 is sent at once. Type 2 must first pass the check of the extra price and, until the
    // player has agreed once, a question.
    if (type != kTwice) return finish();
    if (!Money::CanPay(Currency_Type::Shoe_Type, dungeon.m_double_reward_cost)) return;
    // Set only when he agrees, so a refusal brings the question again next time. Show does not
    // reset it, so it outlasts a single visit.
    if (m_isTold) return finish();
    const char* color = UIHelper::GetItemNumber(charm[0]) < charm[1] ? Helpers::ColorRed : Helpers::ColorGreen;
    UIHelper::Ask(Helpers::Language(kSure, color, charm[1], ItemName(charm[0]), dungeon.m_double_reward_cost),
                  {this, [this, finish] {
                       m_isTold = true;
                       finish();
                   }});
}

// ---- Other maps

void NpcFunc::ShowMaps() {
    ShowText(m_npc->m_name, Greeting());
    // Each row travels by itself, which leaves nothing for the enter button to do.
    m_enterBtn->Object().SetActive(false);
    std::vector<TalkAnswer> choices;
    for (const auto& offer : m_offers) {
        const MapDef* map = MapDefManager::instance().GetDataByID(offer[0]);
        // Ids without a map in the table get no row.
        if (!map) continue;
        std::string from;
        if (map->m_minLevel > 1) from = Format("{0}级", map->m_minLevel);
        // A demand for 转 replaces the level note: with m_minLevel 80 and m_minZhuansheng 2 the row
        // says 2转 only. A minimum level of 1 or less is not mentioned.
        if (map->m_minZhuansheng != 0) from = Format("{0}转", map->m_minZhuansheng);
        choices.push_back({.icon = "magic-portal#5FE0B8",
                           .text = Helpers::Language(map->m_mapName),
                           .note = from,
                           .action = {this, [this, id = map->m_id] {
                                          SceneRequests::TransferShoes(id, {}, ShoesUse_Type::NewTrans, 0);
                                          Close();
                                      }}});
    }
    ShowChoices(choices);
}
