#pragma once
#include "features/team/team_records.h"
#include "framework/core/singletons.h"
#include "net/pending_requests.h"

enum class ChatChannel_Type : int32_t;
enum class Property_Type : int32_t;

// The page on which the team's window opens.
enum class TeamPage : int8_t { MyTeam, NearTeam, QuickTeam, NearPlayer, Friend, Guild };

// The player's team as the server tells it, the other teams, who wants to join, and what the player may do about it.
class TeamManager : public SingleInstance<TeamManager> {
public:
    using Members = OrderedMap<int64_t, std::shared_ptr<TeamMemberInfo>>;
    using Applicants = OrderedMap<int64_t, TeamApplicant>;
    using Teams = std::vector<TeamInfo>;
    static constexpr int32_t kMost = 5;

    bool HaveTeam() const { return m_teamID != 0; }
    bool IsTeamLeader() const;
    bool HaveID(int64_t id) const { return m_members.contains(id); }
    std::vector<int64_t> GetMemberList() const;
    const Members& GetMemberDic() const { return m_members; }
    std::shared_ptr<TeamMemberInfo> GetTeamMmeber(int64_t id) const;  // null when he is none
    int32_t Count() const { return static_cast<int32_t>(m_members.size()); }
    const Teams& GetNearTeamList() const { return m_nearTeams; }
    const Teams& GetAllTeamList() const { return m_allTeams; }  // the oldest first
    const Applicants& GetRequestList() const { return m_applicants; }

    int64_t m_teamID = 0, m_leaderID = 0;  // 0: none

    // What the server tells.
    void SetTeam(int64_t teamId, int64_t leaderId, const std::vector<TeamMemberInfo>& members);
    void Clear();  // the player is in no team
    void AddMember(const TeamMemberInfo& member);
    void RemoveMember(int64_t id);
    void ChangeInfo(int64_t id, Property_Type property, int64_t value);
    void SetNearTeamList(Teams teams);
    void SetAllTeamList(Teams teams);
    void SetRequestList(const std::vector<TeamApplicant>& applicants);  // those already known stay
    void AddRequestPlayer(const TeamApplicant& applicant);
    void Invited(int32_t question) { m_invitations.push_back(question); }  // it goes once he is in a team
    // Whom the player said yes to; he may be anywhere.
    void Agreed(int64_t id, const std::string& name) { m_agreed[id] = name; }
    std::string NameOfAgreed(int64_t id) const;
    void UpdateUI() const;  // tells the members and the leader
    void Refresh() const;   // the same, and the window shows the team

    // Requests; a refusal is told.
    void AskForNearTeams(bool joins = false);
    void CreateMyTeam() const;
    void LeaveTeam() const;
    void KickMember(int64_t id) const;  // asks first
    void InvitePlayer(int64_t id);
    bool WasJustInvited(int64_t id) const;
    void AgreePlayer(int64_t id, bool agrees);  // who wants to join
    void JoinAll(const Teams& teams) const;     // whichever takes the player first
    void ShouPlayer(ChatChannel_Type channel);  // looks for members there

    // The player's settings, bits of one word. The first makes him change teams with the map; the server follows the
    // others.
    enum class TeamSetType : int32_t { autoTeam = 1, autoTeamNeverTips, autoAllow, autoJoin };
    bool check2BinaryPosition(TeamSetType type) const { return (teamSet & Bit(type)) != 0; }
    void ChangeTeamSet(TeamSetType type, bool isOn);
    int32_t teamSet = Bit(TeamSetType::autoJoin);

    // What the team is formed for: a row of TeamTargetDef, or none. The leader's choice goes out when his list closes.
    int32_t GetTeamTarget() const { return m_target; }
    void SetTeamTarget(int32_t target) { m_target = target; }
    void TellTeamTarget();
    void TargetTold(int32_t target);  // what the leader has chosen meanwhile stays

    TeamPage selectedType = TeamPage::MyTeam;
    bool isRequestListAsked = false;  // the window opens with those who want to join

protected:
    void OnInit() override;

private:
    static constexpr int32_t Bit(TeamSetType type) { return 1 << (static_cast<int32_t>(type) - 1); }
    bool MayGo() const;
    void RequsetAutoJoinNearTeam();
    void LookForNearTeam();
    void AskForRequestList() { isRequestListAsked = true; }
    void RemoveRequestPlayer(int64_t id);

    Members m_members;
    Teams m_nearTeams, m_allTeams;
    Applicants m_applicants;
    std::map<int64_t, double> m_invitedAt;  // Clock::RealTime
    int32_t m_target = 0, m_toldTarget = 0;
    PendingRequests<bool> m_nearAsked;   // true: he joins whichever takes him
    std::vector<int32_t> m_invitations;  // questions that he may still have to answer
    std::map<int64_t, std::string> m_agreed;
    bool m_isRememberTip = false, m_isRememberTicked = false;  // the question whether to change teams
    int32_t m_question = 0;                                    // its dialog
};
