#pragma once
#include <array>

#include "features/siege/castellan.h"
#include "framework/core/singletons.h"
#include "framework/time/timers.h"
#include "ui/prop_data.h"

namespace ProtoNetWorkMessage {
class gs2c_bastion_end;
class gs2c_get_bastion_end_time;
class gs2c_newcitadel_info;
}  // namespace ProtoNetWorkMessage
struct ActivityDef;

// A guild that signed up.
struct NewCitadelApplyRank {
    int32_t isdefense;  // 0 first
    std::string league_name, leader_name;
    int32_t num, time;
};
struct NewCitadelHistory {
    int32_t time;  // Unix seconds
    std::string league_name;
};

// The siege of the royal city, guild against guild: who holds it, who signed up, and who has the flag. The windows hear
// of every change by UIEventEnum::NewBastionUI.
class NewBastionManager : public SingleInstance<NewBastionManager> {
public:
    enum Outcome : std::size_t { WinnersLeader, Winners, LosersLeader, Losers, kOutcomes };
    static std::array<PropList, kOutcomes> RewardDic();

    void SetData(const ActivityDef& def) { data = &def; }
    int32_t GetEnterBastionLevel() const;
    enum class Entry : int32_t { Asked, TooSoon, NotYet };
    Entry EnterMap();

    static void SendOpenMsg();
    static void Apply();
    static void RequestBastionInfo();

    // The server's words.
    void Refresh(const ProtoNetWorkMessage::gs2c_newcitadel_info& message);
    void SetHistory(std::vector<NewCitadelHistory> history);
    void ReceiveBastionInfo(const ProtoNetWorkMessage::gs2c_get_bastion_end_time& message);
    void ReceiveBastionWinLeague(const ProtoNetWorkMessage::gs2c_bastion_end& message);

    std::vector<HostInfo> CurrentHost;  // a place without a name is vacant
    std::string HostName;               // the guild that holds the city
    std::vector<NewCitadelApplyRank> ApplyLeagueList;
    std::vector<NewCitadelHistory> HistoryList;  // the oldest first
    std::string mNowLeagueName;                  // who has the flag, or has won
    int64_t mWinLeagueEndTime = 0;               // then he wins, in Unix seconds
    bool IsWin = false;                          // the player's own guild has won

private:
    const ActivityDef* data = nullptr;
    std::optional<TimeCounter> m_lastEnterReq;
};
