#pragma once
#include <set>

#include "framework/core/singletons.h"
#include "ui/prop_data.h"

struct AchievementChapterDef;
struct AchievementTargetDef;

// A chapter: its targets are titles, and who holds all of them takes its reward once.
struct mAchievementChapterInfo {
    struct Target {
        const AchievementTargetDef* def;
        bool isMet;
    };
    enum Finish : int32_t { kOpen, kReached, kClaimed };

    const AchievementChapterDef* mChapter = nullptr;
    Finish IsFinish = kOpen;
    std::vector<Target> mTargets;

    int32_t Met() const;
    std::shared_ptr<PropData> Reward() const;  // for the player's class; null for none
};

class AchievementManager : public SingleInstance<AchievementManager> {
public:
    using Chapters = std::vector<mAchievementChapterInfo>;
    const OrderedMap<int32_t, Chapters>& mInfo() const { return m_info; }  // by big chapter
    int32_t FirstOpen() const;  // the big chapter with something left to do, else the first
    bool HasReward() const;

    // From the server: the claimed chapters, and the titles that the player holds.
    void ReceiveAchievementInfo(const std::set<int32_t>& claimed, const std::set<int32_t>& titles);
    void Finish(int32_t chapter);

    static void RequestAchievementInfo();
    static void RequestGetAchievementReward(int32_t chapter);

private:
    OrderedMap<int32_t, Chapters> m_info;
};
