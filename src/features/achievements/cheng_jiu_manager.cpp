/*
 * Keeps the client's view of achievements, points and medal, and decides from it what can be
 * claimed. The constructor sorts the table rows into groups; after that the setters change counts,
 * states, points and medal, and call PlayerChanges::Note. The red dot rules ask HasReward and
 * CanGainMedal, which work out their answer from the current state at each call.
 */
#include "features/achievements/cheng_jiu_manager.h"

#include "config/appearance_tables.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "player/player_changes.h"
#include "units/unit_records.h"

static const Step s_leaveRole{LeaveRole::ChengJiuManager, &ChengJiuManager::Renew};
static const Inquiry s_enterRole{EnterRole::ChengJiuManager, &ChengJiuManager::RequestAchieveInfo};
static const RedDotRule s_rewards{XRedDotEnum::ChengJiu, [] { return ChengJiuManager::instance().HasReward(); }};
static const RedDotRule s_medal{XRedDotEnum::Medal, [] { return ChengJiuManager::instance().CanGainMedal(); }};
// Has no test of its own but is made up of three other dots.
static const RedDotRule s_handbook{XRedDotEnum::ChengJiuAndMedalAndHandBook,
                                   {XRedDotEnum::EquipHandbookFun, XRedDotEnum::ChengJiu, XRedDotEnum::Medal}};

bool mAchieveInfo::IsReached() const { return count >= mDef->mTypedata1; }

ChengJiuManager::ChengJiuManager() {
    for (const AchievementDef& def : AchievementDefManager::instance().data())
        m_groups[def.m_achievegroupID].push_back({&def});
}

// Compares addresses, so GetDataByID must hand out the same row objects that the constructor took
// from data(). Null for an unknown id.
mAchieveInfo* ChengJiuManager::Find(int32_t id) {
    const AchievementDef* def = AchievementDefManager::instance().GetDataByID(id);
    if (!def) return nullptr;
    Group& group = m_groups[def->m_achievegroupID];
    const auto found = std::ranges::find(group, def, &mAchieveInfo::mDef);
    return found == group.end() ? nullptr : &*found;
}

// What is reached can be claimed, also before the server says so.
void ChengJiuManager::RefrshChengJiu(int32_t id, int32_t count, mAchieveInfoState state) {
    mAchieveInfo* achievement = Find(id);
    if (!achievement) return;
    achievement->count = count;
    achievement->state =
        state == mAchieveInfoState::None && achievement->IsReached() ? mAchieveInfoState::CanGet : state;
    PlayerChanges::Note();
}
void ChengJiuManager::SetAchieveInfoHadGet(int32_t id) {
    if (mAchieveInfo* achievement = Find(id)) achievement->state = mAchieveInfoState::HadGet;
    PlayerChanges::Note();
}

// One claimable achievement decides for the whole group, then one still open; HadGet is left when
// neither exists. An unknown group counts as done, so it doesn't hold back a medal that asks for
// it.
mAchieveInfoState ChengJiuManager::CheckGroupBtnState(int32_t id) const {
    using enum mAchieveInfoState;
    const auto group = m_groups.find(id);
    if (group == m_groups.end()) return HadGet;
    const auto has = [&](mAchieveInfoState state) {
        return std::ranges::find(group->second, state, &mAchieveInfo::state) != group->second.end();
    };
    return has(CanGet) ? CanGet : has(None) ? None : HadGet;
}
bool ChengJiuManager::HasReward() const {
    return std::ranges::any_of(
        m_groups, [this](const auto& group) { return CheckGroupBtnState(group.first) == mAchieveInfoState::CanGet; });
}

// ---- Medals

void ChengJiuManager::SetChengJiuPoint(int32_t point) {
    m_point = point;
    PlayerChanges::Note();
}
void ChengJiuManager::SetMedal(int32_t id) {
    m_medal = id;
    PlayerChanges::Note();
}

const HonourDef* ChengJiuManager::CurrentMedal() const { return HonourDefManager::instance().GetDataByID(m_medal); }
const HonourDef* ChengJiuManager::NextMedal() const {
    const HonourDef* current = CurrentMedal();
    const int32_t first = 1000 + 100 * Helpers::playerInfo().m_career;
    // Only id 0 means no medal yet and leads to the first, 1200 for career 2. An id without a row
    // looks up 0 instead of starting over.
    return HonourDefManager::instance().GetDataByID(current ? current->m_next_id : m_medal == 0 ? first : 0);
}
bool ChengJiuManager::CanGainMedal() const {
    const HonourDef* next = NextMedal();
    return next && m_point >= next->m_costitemNum &&
           CheckGroupBtnState(next->m_needachievegroup) == mAchieveInfoState::HadGet;
}
