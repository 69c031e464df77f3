/*
 * Draws the tower window: a list of floors from the top down and, beside it, the keeper, the
 * fighting capacity and the reward for the chosen floor. Refresh does the drawing, on Show and on
 * a new choice in the list. Progress is read afresh from EndlessPurgatoryManager; the window keeps
 * no copy of it. The gift and challenge buttons go by m_currentLayer, not by the floor that is
 * looked at.
 */
#include "features/tower/tower_window.h"

#include "config/boss_tables.h"
#include "config/monster_tables.h"
#include "features/bosses/boss_drops.h"
#include "features/bosses/boss_page.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/function_bar/flight.h"
#include "features/tower/endless_purgatory_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/unlock_functions.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/touch.h"
#include "player/player_data.h"
#include "ui/choice_list.h"
#include "ui/figure.h"
#include "ui/prop.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(EndlessPurgatory,
       (m_list, m_bossBgTex, m_bossTex, m_bossName, m_floor, m_layerNumber, m_props, m_dailyProp, m_daily,
        m_dailyButton, m_challengeButton, m_none, m_fight),
       (dailyBtnClick, ChallengeOnClick, ShowRules))
SCRIPT(UIEndlessPurgatory, (), ())

namespace {
constexpr int32_t kFloor = 10027;
EndlessPurgatoryManager& Tower() { return EndlessPurgatoryManager::instance(); }
const Copy_infoDef* DungeonOf(const Kilo_towerDef& floor) {
    return Copy_infoDefManager::instance().GetDataByID(floor.m_copyId);
}
// Who is named first among those to be beaten there.
const MonsterPropertyDef* KeeperOf(const Kilo_towerDef& floor) {
    const Copy_infoDef* dungeon = DungeonOf(floor);
    const auto targets = TableHelper::GetListIntArray(dungeon ? dungeon->m_boss_id : "");
    // Only the first number of the first target counts. With no targets the lookup is made with id
    // 0, so callers have to be ready for null.
    return MonsterPropertyDefManager::instance().GetDataByID(targets.empty() ? 0 : At(targets[0], 0));
}

// From the top down, as the tower stands.
std::vector<const Kilo_towerDef*> FloorsInView() {
    constexpr int32_t kStorey = 5;
    // Rounds down to a multiple of five and adds five: m_maxLayer 12 gives 10 + 5 = 15, and so
    // does 10. The tower's height caps it, so with 13 layers the list starts at 13.
    const int32_t highest = std::min(Tower().layers(), Tower().m_maxLayer / kStorey * kStorey + kStorey);
    std::vector<const Kilo_towerDef*> floors;
    for (int32_t layer = highest; layer > 0; --layer) {
        if (const Kilo_towerDef* floor = Tower().Get(layer)) floors.push_back(floor);
    }
    return floors;
}

BossFacts FactsOf(const Kilo_towerDef& floor) {
    const MonsterPropertyDef* keeper = KeeperOf(floor);
    // With next at 8, floor 7 is marked as cleared, 8 as open to a challenge, and 9 is closed and
    // has no state text.
    const int32_t next = Tower().m_currentLayer;
    return {.name = keeper ? keeper->m_name : "",
            .level = Helpers::Language(kFloor, floor.m_layer),
            .state = floor.m_layer < next    ? "[#mute]已通关[-]"
                     : floor.m_layer == next ? "[#better]可挑战[-]"
                                             : "",
            .icon = keeper ? keeper->m_head : "",
            .isClosed = floor.m_layer > next};
}
}  // namespace

void EndlessPurgatory::Created() {
    UIPanelControl::Created();
    m_list->onChosen = Callback(this, &EndlessPurgatory::Refresh);
    Listen(UIEventEnum::PurgatoryInit, this, &EndlessPurgatory::Later);
}
void EndlessPurgatory::Show() {
    UIPanelControl::Show();
    m_list->Forget();
    Refresh();
}

void EndlessPurgatory::Refresh() {
    constexpr int32_t kLevel = 10035, kChallenge = 10039;
    // Held to the number of layers, so that the list is given a floor within the tower even when
    // m_currentLayer has gone past the top.
    const int32_t own = std::min(Tower().m_currentLayer, Tower().layers());
    m_list->Show<BossLine>(
        FloorsInView(), &Kilo_towerDef::m_layer,
        [](BossLine& row, const Kilo_towerDef* floor) { row.Set(FactsOf(*floor)); }, own);
    const auto layer = static_cast<int32_t>(m_list->Chosen());
    const Kilo_towerDef* floor = Tower().Get(layer);
    // Without a floor behind the choice, the details beside the list stay as they were.
    if (!floor) return;
    const MonsterPropertyDef* keeper = KeeperOf(*floor);
    m_bossBgTex->SetPicture("Texture/boss_tower");
    m_bossTex->Show(keeper ? keeper->m_body_id : "");
    m_bossName->SetText(keeper ? keeper->m_name : "");
    m_floor->SetText(
        Format("{0} · {1}", Helpers::Language(kFloor, layer), Helpers::Language(kLevel, keeper ? keeper->m_level : 0)));
    const int32_t fight = Helpers::playerInfo().m_fightingCapacity;
    // Equal capacity already meets the recommendation. It is advice here: ChallengeOnClick doesn't
    // compare the two itself.
    m_fight->Set("推荐战力 " + TableHelper::GetNumberString(floor->m_fighting), TableHelper::GetNumberString(fight),
                 fight >= floor->m_fighting);
    // Choosing floor 8 shows what floor 7 gives. Null is a valid argument and switches to the
    // notice in m_none.
    ShowRewards(Tower().Get(layer - 1));
    const int32_t next = Tower().m_currentLayer;  // which it leads to, whatever is looked at
    m_challengeButton->m_label->SetText(Helpers::Language(kChallenge) +
                                        (Tower().Get(next) ? Helpers::Language(kFloor, next) : ""));
    Meaning::Set(m_challengeButton->Object(), next);
    // At m_currentLayer 1 nothing has been cleared, so there is no gift to fetch yet.
    m_dailyButton->SetActive(!Tower().hasReceiveFlg && Tower().m_currentLayer > 1 && layer == own);
}

void EndlessPurgatory::ShowRewards(const Kilo_towerDef* floor) {
    constexpr int32_t kReward = 10036;
    const Copy_infoDef* dungeon = floor ? DungeonOf(*floor) : nullptr;
    m_none->SetActive(!floor);
    m_daily->SetActive(floor != nullptr);
    Prop::ShowAll(m_props, dungeon ? BossDrops(dungeon->m_items) : PropList{});
    m_layerNumber->SetText((floor ? Helpers::Language(kFloor, floor->m_layer) : "") + Helpers::Language(kReward));
    const PropList gift = floor ? BossDrops(floor->m_dailyReward) : PropList{};
    // One prop stands for the whole gift. The check is needed because front() must not be called
    // on an empty list.
    if (!gift.empty()) m_dailyProp->Set(gift.front());
}

void EndlessPurgatory::dailyBtnClick() {
    const Kilo_towerDef* cleared = Tower().Get(Tower().m_currentLayer - 1);
    // Asked before the request goes out, so a gift that finds no room is never requested.
    if (cleared && Helpers::BagIsFull(BossDrops(cleared->m_dailyReward), true)) return;
    EndlessPurgatoryManager::RequestGift();
}

void EndlessPurgatory::ShowRules() {
    constexpr int32_t kTitle = 10031, kRules = 10032;
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Replace(Helpers::Language(kRules), "/n", "\n"),
                                                                     Helpers::Language(kTitle));
}

void EndlessPurgatory::ChallengeOnClick() {
    constexpr int32_t kPlain = 1;
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Tower_Fun, true) || !Flight::MayLeave()) return;
    const int32_t dungeon = Tower().currentLayerMapId();
    if (dungeon == 0) return Helpers::Say("塔顶已经没有对手了");
    // The answer is taken before the windows close. They close either way; only the request to
    // enter depends on it.
    const bool mayGo = Helpers::CanTransferToCopyMap(dungeon, Helpers::level(), Helpers::playerData().m_zsLevel, true);
    UIManager::instance().CloseAllUI();
    if (mayGo) DungeonRequests::Enter(dungeon, kPlain);
}
