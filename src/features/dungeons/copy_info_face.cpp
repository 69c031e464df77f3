/*
 * Fills the side panel that tells the player his goals, rewards and remaining time in dungeons,
 * the arena and guild fights. Refresh picks a Show method by the map type, and each of these
 * gathers its data from its own manager and hands it to Fill, which writes the shared labels and
 * cells. Frame keeps the clock, whose end EndTime takes from a different source per map. When the
 * fight is over, CopyMapOver refreshes once more and then opens the result panel, except in the
 * guild purgatory.
 */
#include "features/dungeons/copy_info_face.h"

#include "config/boss_tables.h"
#include "config/guild_tables.h"
#include "config/map_tables.h"
#include "config/settings.h"
#include "features/arena/arena_data.h"
#include "features/dungeons/copy_finish_face.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/guild/guild_info.h"
#include "features/guild_boss/purgatory.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/time/server_clock.h"
#include "framework/time/time_utility.h"
#include "game/game_global_data.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "player/money.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/character_manager.h"

SCRIPT(UICopyInfoInterFace,
       (m_map, m_isNeedLeaveButton, m_titleLabel, m_endtimeLabel, m_cost, m_numberLabel, m_props, m_list, m_claims,
        m_doublebutton),
       (oneBtnClick, doubleBtnClick))

using enum Map_Type;
static const MapGoal s_goal{"UICopyInfoFace",
                            {Copy_Map, EX_Copy_Map, Guild_Copy_Map, FightLand, PersonBoss, GuildPurgatory}};

namespace {
CopyMapManager& Dungeons() { return CopyMapManager::instance(); }
Map_Type Here() { return SceneHelper::s_currentMapType(); }
// Where the reward waits until the player has chosen how to take it.
bool IsClaimed() { return Here() == Copy_Map || Here() == PersonBoss; }

std::string MapName() {
    const MapDef* map = MapDefManager::instance().GetDataByID(GameGlobalData::instance().mapData().m_mapID);
    return map ? Helpers::Language(map->m_mapName) : "";
}
// One kill is asked for, so the count is 0 or 1. The closing [-] ends the colour that the number's
// tag began.
std::string Kill(const std::string& name, bool isDone) {
    return Format("击杀 {0} {1}[-]/1", name, isDone ? "[#better]1" : "[#worse]0");
}
}  // namespace

void UICopyInfoInterFace::Created() {
    Listen(UIEventEnum::CopyMap_RefreshNumber, this, &UICopyInfoInterFace::Refresh);
    Listen(UIEventEnum::CopyMap_Over, this, &UICopyInfoInterFace::CopyMapOver);
}

void UICopyInfoInterFace::Open() {
    TargetBase::Open();
    const GlobalVariableDef* global = Helpers::globalVariable();
    const Guild_purgatory_infoDef* purgatory = Guild_purgatory_infoDefManager::instance().GetDataByID(1);
    int64_t seconds = 0;
    if (Here() == FightLand && global) seconds = global->m_arenatime;
    if (Here() == GuildPurgatory && purgatory) seconds = purgatory->m_all_time;
    // These two maps count from the opening of the panel, in milliseconds: 180 configured seconds
    // end 180000 after now. A missing row or another map leaves 0, which means no end here.
    m_closes = seconds > 0 ? ServerClock::Milliseconds() + seconds * 1000 : 0;
    Refresh();
}

void UICopyInfoInterFace::Close() {
    TargetBase::Close();
    UICommonHint::TakeBack(m_question);
}

void UICopyInfoInterFace::Refresh() {
    // The events keep arriving while the panel is hidden, and then there is nothing to draw.
    if (!Object().IsActiveSelf()) return;
    // Frame computes -2 or a value from 0 up, so -1 matches neither and forces the clock to be
    // written again.
    m_shown = -1;
    // The claim buttons need a map that holds the reward back, a finished fight and a known
    // dungeon; the last also guards the read of the cost in the next step.
    const bool isWon = IsClaimed() && Dungeons().m_isOver && Dungeons().m_curItem;
    const int32_t cost = isWon ? Dungeons().m_curItem->m_info->m_double_reward_cost : 0;
    m_claims->SetActive(isWon);
    m_doublebutton->SetActive(cost > 0);
    m_cost->SetText(ToText(cost));
    switch (Here()) {
        case FightLand: return ShowArena();
        case Guild_Copy_Map: return ShowGuildBoss();
        case GuildPurgatory: return ShowGuildPurgatoryinfo();
        default: return ShowDungeon();
    }
}

// Goals keep their places: an empty string hides its row and the others don't move up. Goals or
// rewards beyond the labels or cells that exist are dropped, and spare cells are reset so that
// they don't show the previous map's reward.
void UICopyInfoInterFace::Fill(const std::string& title, const std::vector<std::string>& goals,
                               const PropList& rewards) {
    m_titleLabel->SetText(title);
    for (std::size_t i = 0; i < m_numberLabel.size(); ++i) {
        // The index is checked first, as there may be fewer goals than labels.
        const bool isThere = i < goals.size() && !goals[i].empty();
        m_numberLabel[i]->Object().Parent()->SetActive(isThere);
        if (isThere) m_numberLabel[i]->SetText(goals[i]);
    }
    m_list->SetActive(!rewards.empty());
    for (std::size_t i = 0; i < m_props.size(); ++i) {
        if (i < rewards.size())
            m_props[i]->Set(rewards[i]);
        else
            m_props[i]->Reset();
    }
}

void UICopyInfoInterFace::ShowDungeon() {
    const CopyMapManager& dungeon = Dungeons();
    // A copy, because the list may be cut below and the manager's own must stay whole for the
    // result panel.
    PropList rewards = dungeon.m_luckyRewards;
    std::vector<std::string> goals;
    if (IsClaimed()) {
        constexpr std::size_t kMost = 2;
        if (rewards.size() > kMost) rewards.resize(kMost);
        // Claimed dungeons show one line, made by the manager from the first target, where other
        // dungeons list each named target.
        if (!dungeon.m_targets.empty() && !dungeon.m_targets[0].name.empty()) goals.push_back(dungeon.getCurKillStr());
    } else {
        for (const TargetMonster& target : dungeon.m_targets) {
            if (target.name.empty()) continue;
            // Green needs the exact number: 3 of 5 is red, 5 of 5 is green.
            const bool isDone = target.currentNumber == target.targetNumber;
            goals.push_back(Format("{0} {1}{2}/{3}[-]", target.name, isDone ? Helpers::ColorGreen : Helpers::ColorRed,
                                   target.currentNumber, target.targetNumber));
        }
    }
    Fill(dungeon.m_copyMapName, goals, rewards);
}

void UICopyInfoInterFace::ShowArena() {
    UArenaData& arena = UArenaData::instance();
    const auto opponent = CharacterManager::instance().GetCharacter(arena.m_curPlayerId);
    // The name is stored while the opponent's character can be found. Afterwards the last known
    // name serves here and in the result panel.
    if (opponent) arena.m_currentplayername = opponent->Info()->m_name;
    Fill(MapName(), {Kill(Literal(arena.m_currentplayername), arena.m_currentValue)}, arena.Rewards());
    for (const Ref<Prop>& prop : m_props) prop->SetNumber("");  // its rows name no amounts
}

void UICopyInfoInterFace::ShowGuildBoss() {
    constexpr int32_t kDamage = 900229;
    const GuildInfo& guild = GuildInfo::instance();
    const LeagueDef* def = guild.m_currentDef;
    // Without a league row the kill line is empty and so hidden, while the damage line remains in
    // the second place. The reward disappears once the boss is killed.
    Fill(MapName(),
         {def ? Kill(Helpers::Language(def->m_copy_monster_name), guild.m_isKill) : "",
          Format("{0}: [c91f37]{1}[-]", Helpers::Language(kDamage), guild.m_currentDamage)},
         def && !guild.m_isKill ? Helpers::BuildPropData(def->m_copy_reward) : PropList{});
}

void UICopyInfoInterFace::ShowGuildPurgatoryinfo() {
    constexpr int32_t kWaves = 400004020, kWave = 400004006, kNow = 10001, kTask = 301900028, kReward = 27023;
    const GuildPurgatoryManager& purgatory = GuildPurgatoryManager::instance();
    const Guild_purgatoryDef* wave = purgatory.current();
    // No current wave gives an empty list, which blanks the award line and keeps awards[0] from
    // being read.
    const PropList awards = wave ? Helpers::BuildPropData(wave->m_award) : PropList{};
    Fill(MapName(),
         {Helpers::Language(kWaves, GuildPurgatoryManager::maxWave()),
          awards.empty() ? ""
                         : Format("{0}{1}{2}:[3CF42D]{3}[-]", Helpers::Language(kNow), Helpers::Language(kTask),
                                  Helpers::Language(kReward), awards[0]->number()),
          Helpers::Language(kWave, purgatory.m_currentWave)},
         {});
}

// ---- Time

int64_t UICopyInfoInterFace::EndTime() const {
    const GuildInfo& guild = GuildInfo::instance();
    switch (Here()) {
        case FightLand: return UArenaData::instance().m_currentValue ? 0 : m_closes;
        case GuildPurgatory: return m_closes;
        case Guild_Copy_Map: return guild.m_isKill ? guild.m_endtime * 1000 : 0;
        default: return Dungeons().m_endTime;
    }
}

void UICopyInfoInterFace::Frame() {
    constexpr int32_t kLeft = 30052, kMinutes = 30053, kSeconds = 303503002;
    const int64_t end = EndTime();
    // Rounded down to whole seconds, and 0 once the end has passed. With no end it is -2, which
    // leaves the text empty and so clears the label.
    const int64_t left = end > 0 ? std::max<int64_t>((end - ServerClock::Milliseconds()) / 1000, 0) : -2;
    if (std::exchange(m_shown, left) == left) return;
    const auto seconds = static_cast<int32_t>(left);
    std::string text;
    if (seconds >= 0) text = Helpers::Language(kLeft);
    if (seconds == 0) text += "0";
    if (seconds > 0) {
        // With 125 seconds left, the second form gives 2 minutes and 5 seconds.
        text += IsClaimed() ? TimeUtility::TimeToString(seconds, false, true, true, ':')
                            : Helpers::Language(kMinutes, seconds / 60) + Helpers::Language(kSeconds, seconds % 60);
    }
    m_endtimeLabel->SetText(text);
}

// ---- The end

void UICopyInfoInterFace::CopyMapOver() {
    constexpr float kSeen = 1.8f;
    if (!Object().IsActiveSelf() || Here() == GuildPurgatory) return;
    // Comes before the delay, so the claim buttons can appear at once and the result panel
    // follows.
    Refresh();
    if (IsClaimed()) Raise(UIEventEnum::CloseActivityMapCloseBtn);
    // The arena's result needs no wait; elsewhere 1.8 seconds leave the end of the fight in view.
    CallLater(Here() == FightLand ? 0 : kSeen, {this, &UICopyInfoInterFace::ShowResult}, 0, "result");
}
void UICopyInfoInterFace::ShowResult() {
    // He may have left at once.
    if (Object().IsActiveSelf() && !SceneHelper::IsChanging()) UIManager::instance().OpenUI<UICopyMapFinishFace>();
}

void UICopyInfoInterFace::oneBtnClick() { DungeonRequests::Leave(); }
void UICopyInfoInterFace::doubleBtnClick() {
    constexpr int32_t kSure = 305000000;
    if (!Dungeons().m_curItem) return;
    const Copy_infoDef& dungeon = *Dungeons().m_curItem->m_info;
    // Checked before the question, so he isn't asked to confirm a price he can't pay.
    if (!Money::CanPay(Currency_Type::Shoe_Type, dungeon.m_double_reward_cost)) return;
    UIHelper::Ask(Helpers::Language(kSure, Helpers::ColorGreen, dungeon.m_double_reward_cost),
                  [&dungeon] { DungeonRequests::ClaimTwice(dungeon); });
    // Kept so that Close can withdraw the question if the panel goes before he answers.
    m_question = UICommonHint::Number();
}
