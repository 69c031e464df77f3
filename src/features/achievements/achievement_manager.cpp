/*
 * Joins the chapter and target tables with the server's report into chapters grouped by big
 * chapter. ReceiveAchievementInfo rebuilds the whole map and derives each state, while Finish
 * moves one chapter on to claimed without a new report. Both call PlayerChanges::Note once the
 * data is complete. The red dot rule and FirstOpen work from the stored states alone.
 */
#include "features/achievements/achievement_manager.h"

#include "config/appearance_tables.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "player/player_changes.h"

static const Step s_leaveRole{LeaveRole::AchievementManager, &AchievementManager::Renew};
static const RedDotRule s_rewards{XRedDotEnum::Achievement, Function_Type::Achievement_Fun,
                                  [] { return AchievementManager::instance().HasReward(); }};

int32_t mAchievementChapterInfo::Met() const {
    return static_cast<int32_t>(std::ranges::count_if(mTargets, &Target::isMet));
}
std::shared_ptr<PropData> mAchievementChapterInfo::Reward() const {
    const PropList rewards = Helpers::BuildPropData(mChapter->m_awardItems, mChapter->m_zhanShiAwardItems,
                                                    mChapter->m_faShiAwardItems, mChapter->m_daoShiAwardItems);
    return rewards.empty() ? nullptr : rewards.front();
}

void AchievementManager::ReceiveAchievementInfo(const std::set<int32_t>& claimed, const std::set<int32_t>& titles) {
    m_info.clear();
    for (const AchievementChapterDef& def : AchievementChapterDefManager::instance().data()) {
        const bool isClaimed = claimed.contains(def.m_chapterId);
        mAchievementChapterInfo chapter{&def};
        for (const AchievementTargetDef& target : AchievementTargetDefManager::instance().data()) {
            if (target.m_chapterID == def.m_chapterId)
                chapter.mTargets.push_back({&target, isClaimed || titles.contains(target.m_titleid)});
        }
        // Claimed is tested first: such a chapter has all its targets marked as met and would
        // otherwise come out as reached again. With 3 targets and 2 titles held, Met() is 2 and
        // the chapter stays open; with no targets, 0 equals 0 and it is reached.
        chapter.IsFinish = isClaimed                                       ? mAchievementChapterInfo::kClaimed
                           : chapter.Met() == std::ssize(chapter.mTargets) ? mAchievementChapterInfo::kReached
                                                                           : mAchievementChapterInfo::kOpen;
        m_info[def.m_bigchapterID].push_back(std::move(chapter));
    }
    PlayerChanges::Note();
}

void AchievementManager::Finish(int32_t id) {
    const AchievementChapterDef* def = AchievementChapterDefManager::instance().GetDataByID(id);
    if (!def) return;
    for (mAchievementChapterInfo& chapter : m_info[def->m_bigchapterID]) {
        // Compares addresses, so it relies on GetDataByID returning the very row that data() gave
        // when the chapter was built.
        if (chapter.mChapter != def) continue;
        chapter.IsFinish = mAchievementChapterInfo::kClaimed;
        for (auto& target : chapter.mTargets) target.isMet = true;
    }
    PlayerChanges::Note();
}

int32_t AchievementManager::FirstOpen() const {
    for (const auto& [big, chapters] : m_info) {
        const auto isOpen = [](const auto& chapter) { return chapter.IsFinish != mAchievementChapterInfo::kClaimed; };
        if (std::ranges::any_of(chapters, isOpen)) return big;
    }
    // Also the answer before the first report, while the map is empty.
    return 1;
}
bool AchievementManager::HasReward() const {
    return std::ranges::any_of(m_info, [](const auto& big) {
        return std::ranges::any_of(
            big.second, [](const auto& chapter) { return chapter.IsFinish == mAchievementChapterInfo::kReached; });
    });
}
