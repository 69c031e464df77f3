#include "features/world_boss/world_boss_page.h"

#include "config/boss_tables.h"
#include "config/map_config.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "features/bosses/boss_drops.h"
#include "features/function_bar/flight.h"
#include "features/world_boss/world_boss_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/shown_rows.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "ui/figure.h"
#include "ui/prop.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(UIWorldBossNode, (m_name, m_level, m_state, m_icon, m_toggle), ())
SCRIPT(UIWolrdBossButtomCell, (m_level, m_place, m_time, m_bg), (OnClick))
SCRIPT(UIWorldBossControl,
       (m_bosses, m_levels, m_drops, m_detail, m_bossBgTex, m_bossTex, m_bossName, m_info, m_fresh, m_needsLevel,
        m_needsFight, m_legend, m_onlyAlive, m_noBossTip),
       (OnBoss, Go, SetWorldBossInfos, OnOnlyAlive))

namespace {
WorldBossManager& Bosses() { return WorldBossManager::instance(); }

int32_t LevelOf(int32_t id) {
    const auto* monster = MonsterPropertyDefManager::instance().GetDataByID(id);
    return monster ? monster->m_level : id % 100;
}
std::string NameOf(const WorldBossDef& def) {
    std::string name = Helpers::Language(def.m_name);
    constexpr std::string_view kTitle = "(首领)";
    for (std::size_t at; (at = name.find(kTitle)) != std::string::npos;) name.erase(at, kTitle.size());
    return name;
}
std::string StateOf(const WorldBossInfo& boss) {
    return boss.m_bAlive ? "[7BE08A]可挑战[-]" : boss.TimeLeft(Helpers::DTServerTime());
}

// The first level of each boss; of those who live the first that does.
std::vector<const WorldBossInfo*> FirstOfEach(bool onlyAlive) {
    std::vector<const WorldBossInfo*> list;
    for (const auto& [id, boss] : Bosses().GetList()) {
        if (onlyAlive && !boss.m_bAlive) continue;
        const bool isKnown = std::ranges::any_of(
            list, [&](const auto* each) { return each->m_def->m_groupid == boss.m_def->m_groupid; });
        if (!isKnown) list.push_back(&boss);
    }
    return list;
}

const WorldBossInfo* AskedFor() {
    if (Bosses().m_OpenByBossGroupId == 0) return Bosses().GetData(Bosses().m_OpenByBossId);
    for (const auto& [id, boss] : Bosses().GetList()) {
        if (boss.m_def->m_groupid == Bosses().m_OpenByBossGroupId) return &boss;
    }
    return nullptr;
}

// The last one whose level the player has, else the first that awaits him.
const WorldBossInfo* Fitting(const std::vector<const WorldBossInfo*>& list) {
    const WorldBossInfo* best = nullptr;
    for (const WorldBossInfo* boss : list) {
        const int32_t level = boss->m_def->m_bosslevelshow, least = best ? best->m_def->m_bosslevelshow : 0;
        const bool isReached = level <= Helpers::level(), isBestReached = best && least <= Helpers::level();
        if (!best || (isReached ? !isBestReached || level > least : !isBestReached && level < least)) best = boss;
    }
    return best;
}
}  // namespace

// ---- The list, and the levels of one boss

void UIWorldBossNode::SetInfo(const WorldBossInfo& boss) {
    m_id = boss.m_def->m_id;
    m_name->SetText(NameOf(*boss.m_def));
    m_level->SetText(Format("{0}级", LevelOf(m_id)));
    m_icon->SetSprite(boss.m_def->m_icon);
    TickTime();
}
void UIWorldBossNode::TickTime() {
    if (const WorldBossInfo* boss = Bosses().GetData(m_id)) m_state->SetText(StateOf(*boss));
}

void UIWolrdBossButtomCell::SetInfo(const WorldBossInfo& boss, Callback<void(int32_t)> goToBoss) {
    m_id = boss.m_def->m_id;
    m_goToBossCb = std::move(goToBoss);
    m_level->SetText(Format("{0}级", LevelOf(m_id)));
    m_place->SetText(Helpers::Language(boss.m_def->m_place));
    m_bg->SetGray(!boss.m_bAlive);
    TickTime();
}
void UIWolrdBossButtomCell::TickTime() {
    if (const WorldBossInfo* boss = Bosses().GetData(m_id)) m_time->SetText(StateOf(*boss));
}

// ---- The page

void UIWorldBossControl::Created() { Listen(UIEventEnum::Ref_WorldRef, this, &UIWorldBossControl::Refresh); }

void UIWorldBossControl::Show() {
    BossCollection::Show();
    if (AskedFor()) m_onlyAlive->SetQuietly(false);
    ShowBosses();
    const WorldBossInfo* boss = AskedFor();
    if (!boss) boss = Fitting(FirstOfEach(m_onlyAlive->Value()));
    if (boss) Select(boss->m_def->m_id);
}

void UIWorldBossControl::ShowBosses() {
    const auto list = FirstOfEach(m_onlyAlive->Value());
    m_detail->SetActive(!list.empty());
    m_noBossTip->SetActive(list.empty());
    Helpers::ShowRows(m_bosses, list, [](UIWorldBossNode& row, const WorldBossInfo* boss) { row.SetInfo(*boss); });
}

void UIWorldBossControl::OnOnlyAlive() {
    ShowBosses();
    if (const WorldBossInfo* boss = Fitting(FirstOfEach(m_onlyAlive->Value()))) Select(boss->m_def->m_id);
}

// Whoever has fallen leaves the list of those who live, and the choice goes on to another.
void UIWorldBossControl::Refresh() {
    if (!IsActive()) return;
    ShowBosses();
    const WorldBossInfo* chosen = Bosses().GetData(m_boss);
    const auto list = FirstOfEach(m_onlyAlive->Value());
    const bool isThere = chosen && std::ranges::any_of(list, [&](const WorldBossInfo* each) {
                             return each->m_def->m_groupid == chosen->m_def->m_groupid;
                         });
    if (const WorldBossInfo* boss = isThere ? chosen : Fitting(list)) Select(boss->m_def->m_id);
}

void UIWorldBossControl::OnBoss(SceneObject* row) { Select(row->Get<UIWorldBossNode>()->Id()); }

void UIWorldBossControl::Select(int32_t id) {
    m_boss = id;
    const WorldBossDef& def = *Need(Bosses().GetData(id)).m_def;
    for (const auto& row : ShownRows(m_bosses)) {
        const WorldBossInfo* boss = Bosses().GetData(row->Id());
        row->m_toggle->SetQuietly(boss && boss->m_def->m_groupid == def.m_groupid);
    }
    std::vector<const WorldBossInfo*> levels;
    for (const auto& [each, boss] : Bosses().GetList()) {
        const bool isShown = !m_onlyAlive->Value() || boss.m_bAlive;
        if (boss.m_def->m_groupid == def.m_groupid && isShown) levels.push_back(&boss);
    }
    Helpers::ShowRows(m_levels, levels, [this](UIWolrdBossButtomCell& cell, const WorldBossInfo* boss) {
        cell.SetInfo(*boss, {this, &UIWorldBossControl::OnClickLevel});
    });

    const auto* monster = MonsterPropertyDefManager::instance().GetDataByID(id);
    const std::string scene = SceneGroup::instance().Get(def.m_tranmapID);
    m_bossBgTex->SetPicture("Texture/boss_" + scene.substr(scene.rfind('_') + 1));
    m_bossTex->Show(monster ? monster->m_body_id : def.m_icon);
    m_bossName->SetText(NameOf(def));
    m_info->SetText(def.m_info ? Helpers::Language(def.m_info) : "");
    m_legend->SetActive(def.m_legend != 0);

    Prop::ShowAll(m_drops, BossDrops(def.m_dropshow));

    const MapDef* map = MapDefManager::instance().GetDataByID(def.m_mapID);
    const int32_t level = map ? map->m_minLevel : 1, fight = Helpers::playerInfo().m_fightingCapacity;
    m_needsLevel->Set(Format("等级 {0}", level), ToText(Helpers::level()), Helpers::level() >= level);
    m_needsFight->Set("推荐战力 " + TableHelper::GetNumberString(def.m_power), TableHelper::GetNumberString(fight),
                      fight >= def.m_power);
    std::string times = def.m_freshtime;
    std::ranges::replace(times, ';', ' ');
    m_fresh->SetText(times.empty() ? "" : "刷新时间：" + times);
}

void UIWorldBossControl::SetWorldBossInfos() {
    const WorldBossDef& def = *Need(Bosses().GetData(m_boss)).m_def;
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(def.m_legend), NameOf(def));
}

// ---- Going there

void UIWorldBossControl::OnClickLevel(int32_t id) {
    constexpr int32_t kLater = 300401001, kGo = 300401002;
    const WorldBossInfo* boss = Bosses().GetData(id);
    if (!boss) return;
    m_boss = id;
    if (boss->m_bAlive) return JumpToWorldBossPlace();
    CommonHint::m_autoCloseLeft = true;
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(
        HintType::DeathQuestion, WhenBack(), Helpers::Language(kLater), &UICommonHint::Close, Helpers::Language(kGo),
        {this, &UIWorldBossControl::JumpToWorldBossPlace});
    m_hint = UICommonHint::Number();
}

std::string UIWorldBossControl::WhenBack() const {
    constexpr int32_t kQuestion = 300402005;
    const WorldBossInfo& boss = Need(Bosses().GetData(m_boss));
    const std::string left = boss.TimeLeft(Helpers::DTServerTime());
    return Helpers::Language(kQuestion, NameOf(*boss.m_def), left.empty() ? "片刻" : left,
                             Helpers::Language(boss.m_def->m_place));
}

void UIWorldBossControl::JumpToWorldBossPlace() {
    if (m_hint != 0 && m_hint == UICommonHint::Number()) UICommonHint::Close();
    m_hint = 0;
    const WorldBossInfo& boss = Need(Bosses().GetData(m_boss));
    const WorldBossDef& def = *boss.m_def;
    const int32_t level = Helpers::level(), rebirth = Helpers::playerData().m_zsLevel;
    if (def.m_mapID != def.m_tranmapID && !Helpers::CanTransferToMap(def.m_mapID, level, rebirth)) return;
    const AutoTarget place{def.m_tranmapID, {static_cast<float>(def.m_posX), 0, static_cast<float>(def.m_posY)}};
    if (!Flight::To(place, ShoesUse_Type::GoBoss, def.m_id, boss.m_line)) return;
    UIManager::instance().CloseAllUI();
}

void UIWorldBossControl::Frame() {
    if (const int64_t now = Helpers::serverTime(); std::exchange(m_second, now) != now) TickTime();
}
void UIWorldBossControl::TickTime() {
    for (const auto& row : ShownRows(m_bosses)) row->TickTime();
    for (const auto& cell : ShownRows(m_levels)) cell->TickTime();
    const Ref<UICommonHint> hint = UIManager::instance().GetUI<UICommonHint>();
    if (m_hint != 0 && m_hint == UICommonHint::Number() && hint && hint->IsActive()) hint->SetHint(WhenBack());
}
