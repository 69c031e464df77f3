/*
 * Plays the server's part in achievements, medals and chapters for a practice role. Its state
 * hangs on the role as PracticeAchievements and is reached through DeedsOf, which fills it on the
 * first call. Progress isn't stored: CountOf works it out from level, kills, wing or titles
 * whenever it is needed. The handlers in kAnswers check what is asked, change the state and reply,
 * while Look sends changed counts in between. Claimed achievements bring points, and points
 * together with a fully claimed group open the next medal. Chapters depend on the titles held
 * instead.
 */
#include <set>

#include "config/appearance_tables.h"
#include "features/achievements/cheng_jiu_manager.h"
#include "features/titles/titles_practice.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/achievement.pb.h"
#include "proto/character.pb.h"
#include "support/practice_server.h"
#include "units/deeds_practice.h"
#include "units/looks_practice.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// Deeds are counted, and bring points; these lead to medals. Titles complete chapters. The rich role is in the middle
// of all.
namespace {
constexpr int32_t kPoints = 80000031;  // among the rewards

struct PracticeAchievements {
    std::set<int32_t> claimed, chapters;
    std::map<int32_t, int32_t> told;  // counts by achievement
    int32_t points = 0;
    float sinceLook = 0;
    bool isNew = true;
};
// The first call switches isNew off, for a poor role too, and gives a rich one its past; later
// calls return at once. The points are summed from the same reward lists that Claim pays out, so
// they match the claimed set.
PracticeAchievements& DeedsOf(PracticeRole& role) {
    constexpr int32_t kKills = 170, kClaimedGroups = 3, kLeftOpen = 303, kGrade = 1;
    PracticeAchievements& deeds = role.Of<PracticeAchievements>();
    if (!std::exchange(deeds.isNew, false) || !role.isRich) return deeds;
    role.Of<PracticeDeeds>().kills = kKills;
    deeds.chapters = {1, 2};
    for (const AchievementDef& def : AchievementDefManager::instance().data()) {
        // Achievement 303 stays unclaimed although its group is among the first three, so that
        // group isn't complete at the start.
        if (def.m_achievegroupID > kClaimedGroups || def.m_achieveID == kLeftOpen) continue;
        deeds.claimed.insert(def.m_achieveID);
        for (const auto& reward : TableHelper::GetListIntArray(def.m_rewards))
            deeds.points += reward.at(0) == kPoints ? reward.at(1) : 0;
    }
    // Career 2 gives 1000 + 200 + 1 = 1201, one above the 1200 that GainMedal expects from a role
    // without a medal.
    role.Of<PracticeLooks>().medal = 1000 + role.career * 100 + kGrade;
    return deeds;
}

int32_t CountOf(PracticeRole& role, int32_t kind) {
    enum : int32_t { kLevel = 1, kKills, kWing, kTitles };
    switch (kind) {
        case kLevel: return role.level;
        case kKills: return role.Of<PracticeDeeds>().kills;
        // Only the last two digits count: wing 305 counts as 5.
        case kWing: return role.Of<PracticeLooks>().wing % 100;
        case kTitles: return static_cast<int32_t>(TitlesHeld(role).size());
        default: return 0;
    }
}

// Claimed goes before reached, so a claimed achievement isn't offered again. The count is cut at
// the target: 5 kills for a target of 3 are told as 3. That cut count is what told remembers.
void Fill(PracticeRole& role, const AchievementDef& def, achieve_infos& info) {
    const int32_t count = CountOf(role, def.m_achievetype);
    const auto state = DeedsOf(role).claimed.contains(def.m_achieveID) ? mAchieveInfoState::HadGet
                       : count >= def.mTypedata1                       ? mAchieveInfoState::CanGet
                                                                       : mAchieveInfoState::None;
    info.set_id(def.m_achieveID);
    info.set_count(std::min(count, def.mTypedata1));
    info.set_state(static_cast<int32_t>(state));
    DeedsOf(role).told[def.m_achieveID] = info.count();
}

void TellPoints(PracticeLink& link) {
    gs2c_player_single_property change;
    change.set_type(static_cast<int32_t>(Property_Type::MedalPoint));
    change.set_value(DeedsOf(*link.role).points);
    link.Send(change);
}

// Compares about once a second and sends only what differs from told. Both sides are cut at the
// target, so going from 3 to 4 of 3 sends nothing. An achievement not told yet starts at 0 in the
// map and stays unsent until it counts something.
void Look(PracticeLink& link, float seconds) {
    constexpr float kEvery = 1;
    PracticeAchievements& deeds = DeedsOf(*link.role);
    if ((deeds.sinceLook += seconds) < kEvery) return;
    deeds.sinceLook = 0;
    gs2c_get_achieve_info_change message;
    for (const AchievementDef& def : AchievementDefManager::instance().data()) {
        const int32_t count = std::min(CountOf(*link.role, def.m_achievetype), def.mTypedata1);
        if (deeds.told[def.m_achieveID] != count) Fill(*link.role, def, *message.add_achieve_info());
    }
    if (message.achieve_info_size() > 0) link.Send(message);
}

// Filling the reply also renews told, so the next Look sends only what has changed since.
void TellAll(PracticeLink& link, const c2gs_get_achieve_info&) {
    if (!link.role) return;
    gs2c_get_achieve_info reply;
    reply.set_achieve_point(DeedsOf(*link.role).points);
    for (const AchievementDef& def : AchievementDefManager::instance().data())
        Fill(*link.role, def, *reply.add_achieve_info());
    link.Send(reply);
}

void Claim(PracticeLink& link, const c2gs_get_achieve_award& request) {
    const AchievementDef* def = AchievementDefManager::instance().GetDataByID(request.id());
    if (!link.role || !def) return;
    PracticeAchievements& deeds = DeedsOf(*link.role);
    // The order matters: insert runs only once the count suffices, otherwise a claim made too
    // early would mark the achievement as claimed. A second claim finds the id in the set and gets
    // retcode 0 and no reward.
    const bool isDue =
        CountOf(*link.role, def->m_achievetype) >= def->mTypedata1 && deeds.claimed.insert(def->m_achieveID).second;
    if (isDue) {
        for (const auto& reward : TableHelper::GetListIntArray(def->m_rewards)) {
            if (reward.at(0) == kPoints)
                deeds.points += reward.at(1);
            else
                GiveItem(link, reward[0], reward.at(1), 1);
        }
        TellPoints(link);
    }
    gs2c_get_achieve_award reply;
    reply.set_id(request.id());
    reply.set_retcode(isDue ? 1 : 0);
    link.Send(reply);
}

// Medals are gained one step at a time. The points are a threshold and aren't spent. The reply
// names the medal held afterwards, which is the old one after a refusal.
void GainMedal(PracticeLink& link, const c2gs_get_medal& request) {
    if (!link.role) return;
    const HonourDef* next = HonourDefManager::instance().GetDataByID(request.id());
    int32_t& medal = link.role->Of<PracticeLooks>().medal;
    const HonourDef* current = HonourDefManager::instance().GetDataByID(medal);
    // Without a medal the first one depends on the career: 1200 for career 2.
    const int32_t expected = current ? current->m_next_id : 1000 + link.role->career * 100;
    const auto isOpen = [&](const AchievementDef& def) {
        return def.m_achievegroupID == next->m_needachievegroup &&
               !DeedsOf(*link.role).claimed.contains(def.m_achieveID);
    };
    // next is tested first because the other conditions, isOpen among them, read through it.
    const bool isDue = next && next->m_id == expected && DeedsOf(*link.role).points >= next->m_costitemNum &&
                       std::ranges::none_of(AchievementDefManager::instance().data(), isOpen);
    if (isDue) medal = next->m_id;
    gs2c_get_medal_result reply;
    reply.set_id(medal);
    reply.set_retcode(isDue ? 1 : 0);
    link.Send(reply);
    if (isDue) TellFight(link);
}

// ---- Chapters

void TellChapters(PracticeLink& link) {
    gs2c_get_achievement_info reply;
    for (const int32_t id : DeedsOf(*link.role).chapters) reply.add_info()->set_id(id);
    for (const int32_t title : TitlesHeld(*link.role)) reply.add_title_id_list(title);
    link.Send(reply);
}

// A chapter is complete when the title of each of its targets is held; one without targets is
// complete at once. Here result 0 means granted, unlike the retcode of Claim and GainMedal, where
// 1 does.
void ClaimChapter(PracticeLink& link, const c2gs_request_achievement& request) {
    const AchievementChapterDef* def = AchievementChapterDefManager::instance().GetDataByID(request.id());
    if (!link.role || !def) return;
    const std::vector<int32_t> held = TitlesHeld(*link.role);
    const auto isOpen = [&](const AchievementTargetDef& target) {
        return target.m_chapterID == def->m_chapterId && std::ranges::find(held, target.m_titleid) == held.end();
    };
    // The chapter is inserted only after the titles are checked, and a repeated claim fails on the
    // insert, so the rewards are given once.
    const bool isDue = std::ranges::none_of(AchievementTargetDefManager::instance().data(), isOpen) &&
                       DeedsOf(*link.role).chapters.insert(def->m_chapterId).second;
    if (isDue) GiveRewards(link, def->m_awardItems);
    gs2c_request_achievement reply;
    reply.set_result(isDue ? 0 : 1);
    link.Send(reply);
}

AttributeValues WorthOf(PracticeRole& role) {
    const HonourDef* medal = HonourDefManager::instance().GetDataByID(role.Of<PracticeLooks>().medal);
    return medal ? AttributesOf(*medal) : AttributeValues();
}

const PracticeWorth kWorth{&WorthOf};
const PracticeTick kTick{&Look};
const PracticeWelcome kBefore{-2, [](PracticeLink& link) { DeedsOf(*link.role); }};  // its look shows the medal
const PracticeWelcome kWelcome{7, &TellChapters};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_get_achieve_info, TellAll},
    {GameCode::cmd_c2gs_get_achieve_award, Claim},
    {GameCode::cmd_c2gs_get_medal, GainMedal},
    {GameCode::cmd_c2gs_get_achievement_info,
     [](PracticeLink& link, const c2gs_get_achievement_info&) {
         // TellChapters reads the role unchecked, so a request without one is stopped here.
         if (link.role) TellChapters(link);
     }},
    {GameCode::cmd_c2gs_request_achievement, ClaimChapter},
};
}  // namespace
