#pragma once
#include "framework/core/singletons.h"

// What the player tells the game's makers. The pause between two reports begins when the server has taken one.
class TrubleMakerMgr : public SingleInstance<TrubleMakerMgr> {
public:
    enum TrubleType : int32_t { GameBug = 1, QuestBack, Advance, Other };
    static constexpr int32_t mLessTextLength = 20;

    void Send(const std::string& title, const std::string& content, TrubleType type, int32_t star);
    void SendSuccess();
    bool HasToWait() const;

private:
    std::optional<double> mLastSendTime;
};
