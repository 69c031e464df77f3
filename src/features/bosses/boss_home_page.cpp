/*
 * Fills the page for the home of bosses: the list with each one's state, and for the chosen boss
 * his drops, the recommended strength and the player's stay. Show asks the server for times and
 * stay, and the event raised by the answers leads to Refresh. What may be bought and when he may
 * enter is decided in BossHomeData; the page shows its texts and hands it the click.
 */
#include "features/bosses/boss_home_page.h"

#include "config/boss_tables.h"
#include "config/monster_tables.h"
#include "features/bosses/boss_drops.h"
#include "features/bosses/boss_home.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/prop.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(EliteBossControl, (m_listRewards, m_fight, m_leftCount, m_leftTime, m_TimeUseoutLabel, m_goPKButton),
       (GoOnClick))

namespace {
BossHomeData& Home() { return BossHomeData::instance(); }
}  // namespace

void EliteBossControl::Created() {
    BossPage::Created();
    Listen(UIEventEnum::CopyMap_RefreshBossHomeTime, this, &EliteBossControl::Refresh);
}
void EliteBossControl::Show() {
    BossPage::Show();
    BossHomeData::RequestBossHomeInfo();
    BossHomeData::RequestMonsterState();
}

std::vector<BossFacts> EliteBossControl::Bosses() const {
    std::vector<BossFacts> bosses;
    for (const BossHomeShowDef& def : BossHomeShowDefManager::instance().data()) {
        const auto* monster = MonsterPropertyDefManager::instance().GetDataByID(def.m_monster);
        // Without a monster row the level is taken from the last two digits of the id: 1045 gives
        // 45.
        const int32_t level = monster ? monster->m_level : def.m_id % 100;
        const std::string back = Home().getRefreshTime(def.m_monster);
        // An empty time also means that no answer has come yet, so until then the bosses are shown
        // as at home.
        bosses.push_back({.id = def.m_id,
                          .name = Helpers::Language(def.m_name),
                          .level = Format("{0}级", level),
                          .state = back.empty() ? InGreen("在家") : back,
                          .icon = def.m_icon,
                          .model = monster ? monster->m_body_id : def.m_icon,
                          .picture = "boss_hall",
                          .about = Helpers::Language(def.m_info),
                          .from = level});
    }
    return bosses;
}

void EliteBossControl::ShowChosen(int32_t id) {
    // The same for each boss shown; a strength of exactly 1700 meets it.
    constexpr int32_t kNeeds = 1700;
    const BossHomeShowDef& def = Need(BossHomeShowDefManager::instance().GetDataByID(id));
    const int32_t fight = Helpers::playerInfo().m_fightingCapacity;
    Prop::ShowAll(m_listRewards, BossDrops(def.m_dropshow));
    m_fight->Set(Format("推荐战力 {0}", kNeeds), TableHelper::GetNumberString(fight), fight >= kNeeds);
    SetBossHomeCount();
}

void EliteBossControl::SetBossHomeCount() {
    m_leftCount->SetText(Home().CountText());
    m_leftTime->SetText(Home().TimeText());
    // The label and the button take turns. After the last purchase the button stays as long as
    // time is left, since he can still go in.
    m_TimeUseoutLabel->Object().SetActive(Home().IsTimeUseOut());
    m_goPKButton->Object().SetActive(!Home().IsTimeUseOut());
    m_goPKButton->m_label->SetText(Home().GoText());
}

// The window begins with the first of its pages again.
void EliteBossControl::GoOnClick() {
    // This may run much later, after an answer or a purchase, so the window is looked up at that
    // moment and may be gone.
    Home().Go({this, [] {
                   if (const Ref<UIWorldBoss> window = UIManager::instance().GetUI<UIWorldBoss>())
                       window->MeshController()->Exit();
               }});
}
