#pragma once
#include "framework/core/singletons.h"
#include "ui/prop_data.h"

namespace ProtoNetWorkMessage {
class gs2c_people_boss;
}

// Some bosses that are hunted together, and what that brings.
struct PeopleBossGroup {
    enum State : int32_t { Hunting, Earned, Claimed };
    struct Boss {
        int32_t id = 0;  // MonsterPropertyDef
        bool isKilled = false;
    };
    int32_t id = 0, nameId = 0, state = Hunting;
    std::vector<Boss> bosses;
    PropList rewards;
};

// The boss hunt of a server's first days. The server counts who has fallen.
class PeopleBossPkMgr : public SingleInstance<PeopleBossPkMgr> {
public:
    void InitData(const ProtoNetWorkMessage::gs2c_people_boss& message);
    bool GetPeopleBossIsOpen() const;
    bool GetPeopleBossPkState() const;             // while it runs: something can be claimed
    int64_t StartTime() const { return m_start; }  // Unix seconds
    int64_t EndTime() const { return m_end; }

    const std::vector<PeopleBossGroup>& TeamDataList() const { return m_groups; }  // by their ids
    std::size_t FirstUnclaimed(std::size_t otherwise) const;                       // its place in the list

    static void Claim(int32_t groupId);
    void HasClaimed(bool isDone);                             // by the oldest claim
    static void GoToPKBoss(int32_t bossId, int32_t groupId);  // his window, or the person who opens his dungeon

private:
    std::vector<PeopleBossGroup> m_groups;
    int32_t m_start = 0, m_end = 0;
};
