#pragma once
#include "framework/core/singletons.h"
#include "net/pending_requests.h"
#include "ui/prop_data.h"

struct LegendLoadChapterDef;
struct LegendLoadDef;

// The road to fame: chapters of goals, each with a reward, and a greater one for a whole chapter. The server keeps
// the progress.
class LegendLoadManager : public SingleInstance<LegendLoadManager> {
public:
    enum class LegendLoadState : int8_t { None, Can, Have };  // Can: its reward waits

    struct LegendLoadInfo {
        const LegendLoadDef* mDef = nullptr;
        PropList rewards;
        int32_t mCount = 0;
        LegendLoadState mState = LegendLoadState::None;
    };
    struct LegendLoadChapterInfo {
        const LegendLoadChapterDef* mDef = nullptr;
        LegendLoadState mState = LegendLoadState::None;
        std::vector<LegendLoadInfo> targets;  // in the table's order

        bool ShowReminder() const;
    };
    struct Progress {
        int32_t id = 0, count = 0;
        bool isTaken = false;
    };

    void ReceiveLegendLoadInfo(const std::vector<int32_t>& takenChapters, const std::vector<Progress>& progress);
    void SetTargetInfo(const std::vector<Progress>& progress);
    void RequestGetLegendLoadReward(int32_t id, bool isChapter);
    void ReceiveReward(int32_t result);

    const std::vector<LegendLoadChapterInfo>& GetChapterInfos() const { return mChapterInfo; }
    bool SetRedDotReminder() const;  // something waits

private:
    std::vector<LegendLoadChapterInfo> mChapterInfo;  // of the player's career
    PendingRequests<int32_t> m_asked;                 // chapters; below 0 goals
};
