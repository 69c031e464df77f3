#pragma once
#include "features/activities/daily_activity_data.h"
#include "framework/core/singletons.h"
#include "platform/base/math.h"

namespace ProtoNetWorkMessage {
class gs2c_bastion_info;
class gs2c_update_bastion_info;
class gs2c_update_bastion_score;
}  // namespace ProtoNetWorkMessage

// One of the three statues that the guilds fight for.
struct SandStatue {
    int32_t id = 0;
    Vector3 pos;
    std::string league_name;  // who holds it; "" for nobody
};

// The war for the sand city, as the activities know it.
class SandCityWarActivityData : public DailyUsualActivityDataBase {
public:
    explicit SandCityWarActivityData(const ActivityDef& def);
    void Open() override;  // its members are invited
    void Close() override;

    std::vector<SandStatue> statues;
};

// A guild in the running war.
struct BastionScore {
    int64_t league_id;
    int32_t rank;  // 0: unranked
    std::string rankname;
    int32_t score;
};

// The war on the client: who leads, who holds what, and the ways there. Who shows the scores hears of them by
// UIEventEnum::SandCityWar, of a statue by SandCityWarUpdateInfo.
class SandCityManager : public SingleInstance<SandCityManager> {
public:
    static std::shared_ptr<SandCityWarActivityData> m_Data();  // null where no such war is planned
    static bool IsRunning();

    void InitMsg(const ProtoNetWorkMessage::gs2c_bastion_info& message);
    void UpdateMsg(const ProtoNetWorkMessage::gs2c_update_bastion_info& message);
    void UpdateScore(const ProtoNetWorkMessage::gs2c_update_bastion_score& message);
    bool isWinner(int64_t leagueId) const;
    static int32_t WonScore();

    static bool IsOpenToHim();    // he may go there now
    static void OnClickMainUI();  // the button of the running activity
    static void OpenGuildSand();
    static void RequestEnterSandCity();

    std::vector<BastionScore> ScoreInfo;
};
