/*
 * Shows the ancient bosses with their drops, their place and the progress towards their coming,
 * and flies the player to one who is there. WorldBossManager holds the data, and the methods look
 * a boss up by id when they need him. Bosses and Preferred supply the lists, ShowChosen fills in
 * the details of one boss, and Ref_OldBoss leads to Refresh.
 */
#include "features/bosses/ancient_boss_page.h"

#include "config/boss_tables.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "features/bosses/boss_drops.h"
#include "features/function_bar/flight.h"
#include "features/world_boss/world_boss_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "ui/prop.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(UIAncientBossUI, (m_listRewards, m_fight, m_show, m_process, m_processName, m_place, m_goPKButton),
       (GoOnClick, SetWorldBossInfos))

namespace {
const OldWorldBossInfo* Find(int32_t id) { return WorldBossManager::instance().GetOldData(id); }
// A boss without a place and a map without a row both read as not yet there.
std::string PlaceOf(const OldWorldBossInfo& boss) {
    const MapDef* map = boss.isPlaced ? MapDefManager::instance().GetDataByID(boss.place.targetUUID) : nullptr;
    return map ? Format("场景:{0}", Helpers::Language(map->m_mapName)) : "未刷新";
}
// Works the count back from the percentage, rounded up: 50 kills at 33 percent give (1650 + 99) /
// 100 = 17. Even 1 percent thus shows at least one kill.
int32_t KillsOf(const OldWorldBossInfo& boss) { return (boss.m_def->m_boss_fresh_count * boss.percent + 99) / 100; }
}  // namespace

void UIAncientBossUI::Created() {
    BossPage::Created();
    Listen(UIEventEnum::Ref_OldBoss, this, &UIAncientBossUI::Refresh);
}

std::vector<BossFacts> UIAncientBossUI::Bosses() const {
    std::vector<BossFacts> bosses;
    for (const auto& [id, boss] : WorldBossManager::instance().GetOldList()) {
        const WorldBossoldDef& def = *boss.m_def;
        // Monster and boss share the id. Without a monster row the icon's number serves as the
        // model too.
        const auto* monster = MonsterPropertyDefManager::instance().GetDataByID(id);
        bosses.push_back(
            {.id = id,
             .name = Helpers::Language(def.m_name),
             .level = Format("{0}级", def.m_bosslevelshow),
             .state = boss.m_bAlive ? InGreen("可挑战") : Format("{0}/{1}", KillsOf(boss), def.m_boss_fresh_count),
             .icon = def.m_icon,
             .model = monster ? monster->m_body_id : def.m_icon,
             .picture = PictureOf(boss.place.targetUUID),
             .about = Helpers::Language(def.m_info),
             .from = def.m_bosslevelshow});
    }
    return bosses;
}
// Those who are there, if any are.
std::vector<BossFacts> UIAncientBossUI::Preferred() const {
    std::vector<BossFacts> all = Bosses(), there = all;
    // Find's result is used unchecked here, so each id from the manager's list must also be known
    // to GetOldData.
    std::erase_if(there, [](const BossFacts& boss) { return !Find(static_cast<int32_t>(boss.id))->m_bAlive; });
    return there.empty() ? all : there;
}

// Works on a reference, so the id must belong to a known boss; the click handlers below return
// quietly when there is none.
void UIAncientBossUI::ShowChosen(int32_t id) {
    const OldWorldBossInfo& boss = Need(Find(id));
    const int32_t fight = Helpers::playerInfo().m_fightingCapacity, needs = boss.m_def->m_fight;
    Prop::ShowAll(m_listRewards, BossDrops(boss.m_def->m_dropshow));
    m_fight->Set("推荐战力 " + TableHelper::GetNumberString(needs), TableHelper::GetNumberString(fight),
                 fight >= needs);
    m_show->SetActive(boss.m_bAlive);
    // Hides the slider's parent, so whatever else sits under it goes too. The progress and m_show
    // are never active together.
    m_process->Object().Parent()->SetActive(!boss.m_bAlive);
    // The slider takes a fraction: 33 percent becomes 0.33.
    m_process->SetValue(static_cast<float>(boss.percent) / 100);
    m_process->Object().Find("Label")->Get<Label>()->SetText(
        Format("{0}/{1}", KillsOf(boss), boss.m_def->m_boss_fresh_count));
    m_processName->SetText(Format("击杀{0}", boss.m_worldBossname));
    m_place->SetText(PlaceOf(boss));
    // Only the look changes. A touch still reaches GoOnClick, which then says that he hasn't come.
    m_goPKButton->SetNormalSprite(boss.m_bAlive ? "btn_main" : "btn_off");
    m_goPKButton->m_label->SetColor(Look::Named(boss.m_bAlive ? "jadeInk" : "mute"));
}

void UIAncientBossUI::SetWorldBossInfos() {
    constexpr int32_t kLegend = 21121000, kAbout = 21122000;
    const OldWorldBossInfo* boss = Find(Chosen());
    if (!boss) return;
    const std::string name = Helpers::Language(boss->m_def->m_name);
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(
        Format("{0}\n{1}\n\n{2}", Helpers::Language(kAbout, name), Helpers::Language(boss->m_def->m_info),
               Helpers::Language(boss->m_def->m_legend)),
        Helpers::Language(kLegend, name));
}

// The order of the tests decides what the player hears: first that the boss is absent, then
// whatever MayLeave and HasRing object to, then that the place is unknown. The windows close only
// if Flight::To returns true, so the page stays open after a refusal.
void UIAncientBossUI::GoOnClick() {
    const OldWorldBossInfo* boss = Find(Chosen());
    if (!boss) return;
    if (!boss->m_bAlive) return Helpers::Say("boss未刷新");
    if (!Flight::MayLeave() || !Flight::HasRing()) return;
    if (!boss->isPlaced) return Helpers::Say("没有boss坐标信息");
    if (Flight::To({boss->place, {}, ShoesUse_Type::OldBoss, boss->m_def->m_id, boss->m_line}))
        UIManager::instance().CloseAllUI();
}
