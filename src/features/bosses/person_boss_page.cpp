/*
 * Shows the bosses that are fought in dungeons of their own, and sends the player in. The lines
 * come from CopyMapManager, with the map as id, so Boss can look the chosen one up again. Two
 * events refresh the page when its data changes. GoOnClick checks the boss first, then cost and
 * travel, and asks for entry last.
 */
#include "features/bosses/person_boss_page.h"

#include "combat/auto_realize.h"
#include "config/boss_tables.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/dungeons/dungeon_tip.h"
#include "features/function_bar/flight.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "player/player_data.h"
#include "ui/ui_manager.h"

SCRIPT(UIPersonBoss, (m_tip, m_buy, m_goPKButton), (GoOnClick, Buy))

namespace {
std::string StateOf(const CopyMap& boss) {
    constexpr int32_t kLeft = 400006;
    const int64_t comesBack = boss.SecondsUntilBack();
    // The order decides what is seen: a level too low hides the waiting time, and a waiting time
    // hides the entries left.
    if (Helpers::level() < boss.m_info->m_enterLevel) return "[#mute]未开启[-]";
    if (comesBack > 0) return Helpers::ShowNormalTimeDes(static_cast<int32_t>(comesBack), true);
    return Format("[{0}]{1}{2}[-]", boss.m_remainCount < 1 ? "#mute" : "#better", Helpers::Language(kLeft),
                  boss.m_remainCount);
}
}  // namespace

void UIPersonBoss::Created() {
    BossPage::Created();
    Listen(UIEventEnum::CopyMap_PersonBoss, this, &UIPersonBoss::Refresh);
    Listen(UIEventEnum::CopyMap_RefreshSelete, this, &UIPersonBoss::Refresh);
}
void UIPersonBoss::Show() {
    BossPage::Show();
    // The page first shows what is already known; the times asked for here can't be part of that
    // first view.
    DungeonRequests::AskBossTimes();
}

std::vector<BossFacts> UIPersonBoss::Bosses() const {
    std::vector<BossFacts> bosses;
    for (const auto& boss : CopyMapManager::instance().GetPersonBossList()) {
        const Copy_infoDef& def = *boss->m_info;
        bosses.push_back({.id = boss->m_mapID,
                          .name = Helpers::Language(def.m_bossName != 0 ? def.m_bossName : def.m_name),
                          .level = Format("{0}级", def.m_monster_level),
                          .state = StateOf(*boss),
                          .icon = def.m_showmonster,
                          .model = def.m_showmonster,
                          .picture = def.m_showpicture,
                          .about = Helpers::Language(def.m_info),
                          .from = def.m_enterLevel});
    }
    return bosses;
}

std::shared_ptr<CopyMap> UIPersonBoss::Boss() const { return CopyMapManager::instance().Get(Chosen()); }

void UIPersonBoss::ShowChosen(int32_t) {
    // Refresh calls this only for an id it found among Bosses, and those ids are the maps that
    // Boss looks up.
    const CopyMap& boss = Need(Boss().get());
    m_tip->Show(boss);
    m_buy->Object().SetActive(!boss.m_info->m_buy_price.empty());
    // The same three conditions as in IsThere, but without a message, since this runs at every
    // refresh. The button merely looks off and can still be clicked to learn the reason.
    const bool canGo =
        Helpers::level() >= boss.m_info->m_enterLevel && boss.m_remainCount > 0 && boss.SecondsUntilBack() <= 0;
    m_goPKButton->SetNormalSprite(canGo ? "btn_main" : "btn_off");
    m_goPKButton->m_label->SetColor(Look::Named(canGo ? "jadeInk" : "mute"));
}

void UIPersonBoss::Buy() {
    if (const auto boss = Boss()) DungeonTip::OfferEntry(*boss);
}

// He can be fought just now.
bool UIPersonBoss::IsThere(const CopyMap& boss) {
    constexpr int32_t kLevelTooLow = 70062, kNoEntries = 70355;
    if (Helpers::level() < boss.m_info->m_enterLevel) return Helpers::Say(kLevelTooLow), false;
    // Entries come before the waiting time here, unlike in StateOf: who has none left is told so
    // even while the boss is away. The comma operator speaks first and then yields false.
    if (boss.m_remainCount < 1) return Helpers::Say(kNoEntries), false;
    if (boss.SecondsUntilBack() > 0) return Helpers::Say("首领尚未归来"), false;
    return true;
}

void UIPersonBoss::GoOnClick() {
    constexpr int32_t kGoes = 4032, kNotFromHere = 70814, kDream = 5, kPlain = 1;
    const auto boss = Boss();
    if (!boss || Helpers::RestrictTeleportItem()) return;
    AutoRealize::instance().StopFindWay();
    const bool isThere = IsThere(*boss);
    // Cost and leaving matter only if the boss can be fought. Otherwise IsThere has already given
    // its reason, and a second message would follow.
    if (isThere && (!boss->checkCurItemCost() || !Flight::MayLeave(kNotFromHere))) return;
    AudioPlayHelper::PlaySFX(kGoes);  // also where he stays
    if (!isThere ||
        !Helpers::CanTransferToCopyMap(boss->m_mapID, Helpers::level(), Helpers::playerData().m_zsLevel, true))
        return;
    // Type 5 is passed on as it is; any other map type enters as 1.
    DungeonRequests::Enter(boss->m_mapID, boss->m_info->m_mapType == kDream ? kDream : kPlain);
    UIManager::instance().CloseAllUI();
}
