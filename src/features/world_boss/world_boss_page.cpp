/*
 * Fills the boss page for field bosses: one row for each group in the list, and below it the
 * levels of the chosen group. Bosses and Preferred supply the list, and ShowChosen fills the
 * details and remembers in m_first which level the go button means. A touch on a level or on that
 * button ends in OnClickLevel, which flies to a living boss and asks first about one who is away.
 * A report from the server refreshes the page, and with it the text of a question still on screen.
 */
#include "features/world_boss/world_boss_page.h"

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
#include "platform/widgets/sprite.h"
#include "platform/widgets/touch.h"
#include "player/player_data.h"
#include "ui/choice_list.h"
#include "ui/prop.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(UIWolrdBossButtomCell, (m_level, m_place, m_time, m_bg), (OnClick))
SCRIPT(UIWorldBossControl, (m_levels, m_drops, m_fresh, m_needsLevel, m_needsFight, m_legend, m_go, m_onlyAlive),
       (Go, SetWorldBossInfos, OnOnlyAlive))

namespace {
WorldBossManager& All() { return WorldBossManager::instance(); }

int32_t LevelOf(int32_t id) {
    const auto* monster = MonsterPropertyDefManager::instance().GetDataByID(id);
    // Without a monster row the last two digits of the id serve as the level: 2132 gives 32.
    return monster ? monster->m_level : id % 100;
}
std::string NameOf(const WorldBossDef& def) {
    std::string name = Helpers::Language(def.m_name);
    constexpr std::string_view kTitle = "(首领)";
    // Searches again from the start after each cut, so every occurrence of the title goes, not
    // just the first.
    for (std::size_t at; (at = name.find(kTitle)) != std::string::npos;) name.erase(at, kTitle.size());
    return name;
}
std::string StateOf(const WorldBossInfo& boss) {
    return boss.m_bAlive ? "[#better]可挑战[-]" : boss.TimeLeft(Helpers::DTServerTime());
}

// His levels; where only those who live are wanted and none does, all of them.
std::vector<const WorldBossInfo*> LevelsOf(int32_t group, bool onlyAlive) {
    std::vector<const WorldBossInfo*> levels;
    for (const auto& [id, boss] : All().GetList()) {
        if (boss.m_def->m_groupid == group) levels.push_back(&boss);
    }
    // The filter applies only if somebody is left after it, so a group that has bosses never
    // yields an empty list. FirstOfEach and ShowChosen call front() on the strength of that.
    if (onlyAlive && std::ranges::any_of(levels, &WorldBossInfo::m_bAlive))
        std::erase_if(levels, [](const WorldBossInfo* boss) { return !boss->m_bAlive; });
    return levels;
}

// The first of each boss's levels. The chosen one stays when he falls.
std::vector<const WorldBossInfo*> FirstOfEach(bool onlyAlive, int32_t chosen) {
    std::vector<const WorldBossInfo*> list;
    for (const auto& [id, boss] : All().GetList()) {
        const int32_t group = boss.m_def->m_groupid;
        // The group comes from an entry of the same list, so there is at least one level. If level
        // 1 is away and level 2 lives, the filter makes level 2 the first.
        const WorldBossInfo* first = LevelsOf(group, onlyAlive).front();
        const bool isWanted = !onlyAlive || first->m_bAlive || group == chosen;
        // Each level of a group leads to the same first entry, so a boss with three levels would
        // be listed three times without this search.
        if (isWanted && std::ranges::find(list, first) == list.end()) list.push_back(first);
    }
    return list;
}
}  // namespace

// ---- The levels of one boss

void UIWolrdBossButtomCell::SetInfo(const WorldBossInfo& boss, Callback<void(int32_t)> goToBoss) {
    m_id = boss.m_def->m_id;
    m_goToBossCb = std::move(goToBoss);
    m_level->SetText(Format("{0}级", LevelOf(m_id)));
    m_place->SetText(Helpers::Language(boss.m_def->m_place));
    m_bg->SetGray(!boss.m_bAlive);
    m_time->SetText(StateOf(boss));
}

// ---- The page

void UIWorldBossControl::Created() {
    BossPage::Created();
    Listen(UIEventEnum::Ref_WorldRef, this, &UIWorldBossControl::Refresh);
}

void UIWorldBossControl::Show() {
    // The boss asked for may be away, and the filter would then leave him out of the list. It has
    // to be off before the base class shows the page.
    if (All().AskedFor()) m_onlyAlive->SetQuietly(false);
    BossPage::Show();
}
void UIWorldBossControl::OnOnlyAlive() {
    m_list->Forget();
    Refresh();
}

std::vector<BossFacts> UIWorldBossControl::Bosses() const {
    std::vector<BossFacts> bosses;
    for (const WorldBossInfo* boss : FirstOfEach(m_onlyAlive->Value(), Chosen())) {
        const WorldBossDef& def = *boss->m_def;
        const auto* monster = MonsterPropertyDefManager::instance().GetDataByID(def.m_id);
        // The id of a row is the group, not the monster: ShowChosen gets it back as its argument,
        // and Preferred compares it with the group of the boss asked for.
        bosses.push_back({.id = def.m_groupid,
                          .name = NameOf(def),
                          .level = Format("{0}级", LevelOf(def.m_id)),
                          .state = StateOf(*boss),
                          .icon = def.m_icon,
                          .model = monster ? monster->m_body_id : def.m_icon,
                          .picture = PictureOf(def.m_tranmapID),
                          .about = def.m_info ? Helpers::Language(def.m_info) : "",
                          .from = def.m_bosslevelshow});
    }
    return bosses;
}

std::vector<BossFacts> UIWorldBossControl::Preferred() const {
    std::vector<BossFacts> bosses = Bosses();
    // With nobody asked for, the whole list stays; otherwise only the row of his group does.
    if (const WorldBossInfo* asked = All().AskedFor())
        std::erase_if(bosses, [&](const BossFacts& boss) { return boss.id != asked->m_def->m_groupid; });
    return bosses;
}

void UIWorldBossControl::ShowChosen(int32_t group) {
    // The group must exist in the table, since levels.front() below needs an entry.
    const std::vector<const WorldBossInfo*> levels = LevelsOf(group, m_onlyAlive->Value());
    Helpers::ShowRows(
        m_levels, levels, [](const WorldBossInfo* boss) { return boss->m_def->m_id; },
        [this](UIWolrdBossButtomCell& cell, const WorldBossInfo* boss) {
            cell.SetInfo(*boss, {this, &UIWorldBossControl::OnClickLevel});
        });
    const WorldBossInfo* asked = All().AskedFor();
    const auto alive = std::ranges::find_if(levels, &WorldBossInfo::m_bAlive);
    const WorldBossInfo* first = alive == levels.end() ? levels.front() : *alive;
    // The boss asked for wins if he belongs to this group, even when he is away. Next comes the
    // first living level, and then simply the first. Drops, legend, demands and the go button all
    // follow this choice.
    const WorldBossDef& def = *(asked && asked->m_def->m_groupid == group ? asked : first)->m_def;
    m_first = def.m_id;
    Meaning::Set(*m_go, m_first);
    m_legend->SetActive(def.m_legend != 0);
    Prop::ShowAll(m_drops, BossDrops(def.m_dropshow));

    const MapDef* map = MapDefManager::instance().GetDataByID(def.m_mapID);
    // Without a map row, level 1 is enough.
    const int32_t level = map ? map->m_minLevel : 1, fight = Helpers::playerInfo().m_fightingCapacity;
    m_needsLevel->Set(Format("等级 {0}", level), ToText(Helpers::level()), Helpers::level() >= level);
    m_needsFight->Set("推荐战力 " + TableHelper::GetNumberString(def.m_power), TableHelper::GetNumberString(fight),
                      fight >= def.m_power);
    std::string times = def.m_freshtime;
    // The table separates the times with semicolons: "10:00;14:00" is shown as "10:00 14:00".
    std::ranges::replace(times, ';', ' ');
    m_fresh->SetText(times.empty() ? "" : "刷新时间：" + times);
    // The question names the time left, which a new report may have changed, so its text is built
    // again while it is on screen.
    if (UICommonHint::IsSaid(m_hint)) UICommonHint::SetText(m_hint, WhenBack());
}

void UIWorldBossControl::SetWorldBossInfos() {
    // m_first is set by ShowChosen, so a boss has to be chosen before his legend can open.
    const WorldBossDef& def = *Need(All().GetData(m_first)).m_def;
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(def.m_legend), NameOf(def));
}

// ---- Going there

void UIWorldBossControl::OnClickLevel(int32_t id) {
    constexpr int32_t kLater = 300401001, kGo = 300401002;
    const WorldBossInfo* boss = All().GetData(id);
    if (!boss) return;
    // Set before either way on, because WhenBack and JumpToWorldBossPlace both read the target
    // from here and take no argument.
    m_boss = id;
    if (boss->m_bAlive) return JumpToWorldBossPlace();
    CommonHint::m_autoCloseLeft = true;
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(
        HintType::DeathQuestion, WhenBack(), Helpers::Language(kLater), &UICommonHint::Close, Helpers::Language(kGo),
        {this, &UIWorldBossControl::JumpToWorldBossPlace});
    // Kept so that a refresh changes this question alone, and the jump can take it back.
    m_hint = UICommonHint::Number();
}

std::string UIWorldBossControl::WhenBack() const {
    constexpr int32_t kQuestion = 300402005;
    const WorldBossInfo& boss = Need(All().GetData(m_boss));
    const std::string left = boss.TimeLeft(Helpers::DTServerTime());
    // TimeLeft is empty in the last second and without a known moment; a word for "a moment" then
    // fills the gap in the sentence.
    return Helpers::Language(kQuestion, NameOf(*boss.m_def), left.empty() ? "片刻" : left,
                             Helpers::Language(boss.m_def->m_place));
}

void UIWorldBossControl::JumpToWorldBossPlace() {
    // Reached straight from a touch on a living boss or from the question's go button, so a
    // question may still be open here.
    UICommonHint::TakeBack(m_hint);
    if (!Flight::MayLeave() || !Flight::HasRing()) return;
    const WorldBossInfo& boss = Need(All().GetData(m_boss));
    const WorldBossDef& def = *boss.m_def;
    const int32_t level = Helpers::level(), rebirth = Helpers::playerData().m_zsLevel;
    // The player lands on m_tranmapID, which may differ from the boss's own map. Only then is the
    // right to enter that other map tested here.
    if (def.m_mapID != def.m_tranmapID && !Helpers::CanTransferToMap(def.m_mapID, level, rebirth)) return;
    // The table's Y is the ground coordinate z; the height is left at 0.
    const AutoTarget place{def.m_tranmapID, {static_cast<float>(def.m_posX), 0, static_cast<float>(def.m_posY)}};
    // The line is where he was last seen alive. If the flight is refused, the windows stay open.
    if (!Flight::To({.place = place, .use = ShoesUse_Type::GoBoss, .useId = def.m_id, .line = boss.m_line})) return;
    UIManager::instance().CloseAllUI();
}
