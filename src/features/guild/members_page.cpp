/*
 * Shows the guild's members and its applicants as two lists on one page, and offers what the
 * player may do with each person. Lists are drawn from the maps in GuildInfo, and guild events
 * redraw them when these change. ShowMember and ShowApply switch the face first and then ask the
 * server for fresh data. Rows keep just an id, so a click looks up or sends that id instead of
 * relying on an old record. Rights are checked again when a button is used, not only when it is
 * shown.
 */
#include "features/guild/members_page.h"

#include "features/character/player_requests.h"
#include "features/chat/sms_manager.h"
#include "features/friends/friend_requests.h"
#include "features/guild/guild_info.h"
#include "features/guild/guild_requests.h"
#include "features/guild/guild_window.h"
#include "features/prompts/new_tips.h"
#include "features/team/team_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "net/network_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "ui/coming_back.h"
#include "ui/ui_button_list.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(UIMemberNode, (m_name, m_post, m_level, m_caraa, m_fight, m_give, m_state), (OperationButton))
SCRIPT(ApplyNode, (m_name, m_level, m_caraa, m_fight, m_state), (Look, Agree, Refuse))
SCRIPT(UIMemberInterFace,
       (m_memberFace, m_applyFace, m_nobody, m_onlineLbe, m_applybutton, m_disbutton, m_autoAgree, m_members,
        m_applicants),
       (Click, Dissolve, Exit, SetAutoAgree, AllAgree, AllRefuse))

namespace {
GuildInfo& Guild() { return GuildInfo::instance(); }

std::string LastSeen(int32_t online) {
    constexpr int32_t kOnline = 600059, kDays = 600075, kHours = 600076, kMinutes = 600077, kSeconds = 600078;
    // The mark for being online shares the field with the seconds of absence, so it has to be
    // tested before they are compared.
    if (online == GuildMemberInfo::kOnline) return "[#better]" + Helpers::Language(kOnline) + "[-]";
    // The largest unit that fits is used, rounded down: 90000 seconds give 1 day, 7200 give 2
    // hours, and 59 stay seconds.
    if (online >= 86400) return Helpers::Language(kDays, online / 86400);
    if (online >= 3600) return Helpers::Language(kHours, online / 3600);
    if (online >= 60) return Helpers::Language(kMinutes, online / 60);
    return Helpers::Language(kSeconds, online);
}

// The leader, who is online, who is not; each by rank. Two ranks are out of use.
std::vector<const GuildMemberInfo*> Ordered(const GuildData::People& members) {
    // The pointers lead into the map that was passed in, so the list must be used up before that
    // map changes.
    std::vector<const GuildMemberInfo*> list;
    for (const auto& [id, member] : members) {
        if (member.m_role != League_Role::role3 && member.m_role != League_Role::role4) list.push_back(&member);
    }
    // False sorts before true. The leader gets false twice and comes first even when he is
    // offline; the others are split by being online, then go by rising role number. Equal keys
    // keep the order of the map.
    std::ranges::stable_sort(list, {}, [](const GuildMemberInfo* member) {
        const bool isLeader = member->m_role == League_Role::leader;
        return std::tuple(!isLeader, !isLeader && member->m_online != GuildMemberInfo::kOnline, member->m_role);
    });
    return list;
}

UIButtonList::Entry Entry(int32_t text, Callback<void()> action) {
    return {Helpers::Language(text), std::move(action)};
}
// Asks before it does.
UIButtonList::Entry Question(int32_t text, int32_t question, const std::string& name, Callback<void()> action) {
    // The question is put together when the list is built, with the name of that moment. The
    // action is kept aside and handed on when the entry is pressed.
    return Entry(text, [question = Helpers::Language(question, Literal(name)), action = std::move(action)] {
        UIHelper::Ask(question, action);
    });
}

// A full guild takes nobody in, and the server doesn't say so.
void Accept(GuildRequests::Application who, int64_t id = 0) {
    constexpr int32_t kFull = 400005008;
    if (Guild().IsRefusedToMembers()) return;
    // The message doesn't end the call: the request still goes out afterwards. For a guild of 50
    // out of 50 the player sees the message and the answer is sent as well.
    if (Guild().m_count >= Guild().m_maxCount) Helpers::Say(kFull);
    GuildRequests::Answer(who, id);
}
}  // namespace

// ---- A member

void UIMemberNode::SetNode(const GuildMemberInfo& info) {
    // OperationButton finds the member again by this id.
    m_id = info.m_id;
    m_name->SetText(Literal(info.m_name));
    m_post->SetText(GuildInfo::RoleName(info.m_role));
    m_level->SetText(Helpers::GetTransmigrationLevel(info.m_level, true));
    m_caraa->SetText(Helpers::GetOccupationString(info.m_career));
    m_fight->SetText(ToText(info.m_fight));
    m_give->SetText(ToText(info.m_totalDevote));
    m_state->SetText(LastSeen(info.m_online));
}

void UIMemberNode::OperationButton() {
    constexpr int32_t kLook = 600070, kTalk = 600069, kFriend = 600068, kTeam = 600067, kInvited = 300500001,
                      kRemove = 600064, kRemoveHim = 70170, kHandOver = 600065, kHandOverToHim = 70162,
                      kRelieve = 600071, kRelieveHim = 70166, kDeputy = 600066, kMakeDeputy = 70165, kElite = 4200006,
                      kMakeElite = 4200009;
    const auto found = Guild().m_memberInfo.find(m_id);
    // A member may have left since the row was drawn, and the player has no actions for himself.
    // In both cases a list still open for somebody else is closed.
    if (found == Guild().m_memberInfo.end() || m_id == Helpers::playerInfo().m_ID)
        return UIManager::instance().CloseUI<UIButtonList>();
    // The entries outlive this call, so they hold copies of the id and name and no reference into
    // the member map.
    const int64_t id = m_id;
    const std::string name = found->second.m_name;
    const int32_t role = found->second.m_role, own = Guild().m_role;
    std::vector<UIButtonList::Entry> entries{Entry(kLook, [id] { PlayerRequests::Look(id); }),
                                             Entry(kTalk, [name] { SMSManager::TalkTo(name); }),
                                             Entry(kFriend, [id] { FriendRequests::Add(id); }), Entry(kTeam, [id] {
                                                 TeamRequests::Invite(id);
                                                 Helpers::Say(kInvited);
                                             })};
    // Those who pass the leader check may remove others, but get no such entry for the leader
    // himself.
    if (Guild().checkLeagueLeader() && role != League_Role::leader)
        entries.push_back(Question(kRemove, kRemoveHim, name, [id] { GuildRequests::Remove(id); }));
    if (own == League_Role::leader) {
        const auto appoint = [&](int32_t to, int32_t text, int32_t question) {
            // The rank he already has is left out: a member with role2 can be relieved or made
            // role5, but isn't offered role2 again. The inner action copies id and rank, because
            // both are gone by the time it runs.
            if (role != to) entries.push_back(Question(text, question, name, [=] { GuildRequests::Appoint(id, to); }));
        };
        entries.push_back(Question(kHandOver, kHandOverToHim, name, [id] { GuildRequests::HandOver(id); }));
        appoint(League_Role::bottom, kRelieve, kRelieveHim);
        appoint(League_Role::role2, kDeputy, kMakeDeputy);
        appoint(League_Role::role5, kElite, kMakeElite);
    }
    // The contribution label is handed over together with the entries as the object the list
    // belongs to.
    UIManager::instance().OpenUI<UIButtonList>()->SetButtons(std::move(entries), m_give->Object());
}

// ---- An applicant

void ApplyNode::SetNode(const GuildMemberInfo& info) {
    m_id = info.m_id;
    m_name->SetText(Literal(info.m_name));
    m_level->SetText(Helpers::GetTransmigrationLevel(info.m_level, true));
    m_caraa->SetText(Helpers::GetOccupationString(info.m_career));
    m_fight->SetText(ToText(info.m_fight));
    m_state->SetText(LastSeen(info.m_online));
}

void ApplyNode::Look() { PlayerRequests::Look(m_id); }
void ApplyNode::Agree() { Accept(GuildRequests::Application::Accept, m_id); }
void ApplyNode::Refuse() {
    // A refusal needs the right but no look at the room left, so it doesn't go through Accept.
    if (!Guild().IsRefusedToMembers()) GuildRequests::Answer(GuildRequests::Application::Refuse, m_id);
}

// ---- The page

void UIMemberInterFace::Created() {
    Listen(UIEventEnum::Guild_Ref_Member, this, &UIMemberInterFace::RefMember);
    Listen(UIEventEnum::Guild_Ref_Apply, this, &UIMemberInterFace::RefApply);
    // A change of the automatic acceptance touches just the buttons, so no list is redrawn for it.
    Listen(UIEventEnum::Guild_Auto_Apply, this, &UIMemberInterFace::ShowRights);
}

void UIMemberInterFace::Enabled() {
    // Both lists are first drawn from what is already stored; the request for newer data follows
    // below.
    RefMember();
    RefApply();
    // The applicants stay chosen only for a player who is coming back. Otherwise the page opens
    // with the members.
    if (m_isApply && IsComingBack()) return ShowApply();
    ShowMember();
}

void UIMemberInterFace::Choose(bool isApply) {
    constexpr int32_t kApplicants = 600019, kMembers = 600060;
    m_isApply = isApply;
    m_memberFace->SetActive(!isApply);
    m_applyFace->SetActive(isApply);
    // The button names the list it leads to, not the one that is shown.
    m_applybutton->m_label->SetText(Helpers::Language(isApply ? kMembers : kApplicants));
    // Must follow the change of m_isApply, which decides whether the switching button is visible.
    ShowRights();
    if (GuildInfo::instance().HaveGuild()) NetworkHelper::OpenHoldOn();  // else nothing is asked
}
void UIMemberInterFace::ShowMember() {
    Choose(false);
    GuildRequests::Members();
}
void UIMemberInterFace::ShowApply() {
    Choose(true);
    GuildRequests::Applicants();
}
void UIMemberInterFace::Click() {
    if (m_isApply) return ShowMember();
    ShowApply();
    // The hint about applicants is taken away when the player turns to them with this button.
    // ShowApply alone, as called from the window, leaves it.
    Raise(UIEventEnum::RemoveTipsData, NewTipsType::Tips_Union);
}

void UIMemberInterFace::RefMember() {
    const GuildData::People& members = Guild().m_memberInfo;
    // The count runs over the whole map: 3 online among 20 stored members gives "3/20".
    const auto online = std::ranges::count(members, GuildMemberInfo::kOnline,
                                           [](const auto& member) { return member.second.m_online; });
    m_onlineLbe->SetText(Format("{0}/{1}", online, members.size()));
    // A new member list may come with a new rank for the player, so the buttons are checked too.
    ShowRights();
    Helpers::ShowRows(m_members, Ordered(members), &GuildMemberInfo::m_id,
                      [](UIMemberNode& row, const GuildMemberInfo& info) { row.SetNode(info); });
}
void UIMemberInterFace::RefApply() {
    // The notice for an empty list depends on the stored applicants and is set again with each
    // redraw.
    m_nobody->SetActive(Guild().m_applyInfo.empty());
    Helpers::ShowRows(
        m_applicants, Guild().m_applyInfo, [](const auto& applicant) { return applicant.first; },
        [](ApplyNode& row, const auto& applicant) { row.SetNode(applicant.second); });
}

// ---- Its buttons

void UIMemberInterFace::Dissolve() {
    constexpr int32_t kMayNot = 70153, kReally = 70164;
    // The button is hidden from others, but the role may have changed since, so it is read again
    // before asking.
    if (Guild().m_role != League_Role::leader) return Helpers::Say(kMayNot);
    UIHelper::Ask(Helpers::Language(kReally), &GuildRequests::Dissolve);
}
void UIMemberInterFace::Exit() {
    constexpr int32_t kLeaderStays = 70154, kReally = 70177;
    // A leader gets a message with nothing to confirm; the request to leave can't be reached from
    // here while he holds that role.
    if (Guild().m_role == League_Role::leader) return UIHelper::ShowHintOnlyOK(Helpers::Language(kLeaderStays));
    UIHelper::Ask(Helpers::Language(kReally), &GuildRequests::Leave);
}

void UIMemberInterFace::ShowRights() {
    const bool isLeader = Guild().m_role == League_Role::leader;
    // Dissolving and automatic acceptance belong to the leader alone, while the applicants are
    // open to whoever passes checkLeagueLeader.
    m_disbutton->Object().SetActive(isLeader);
    m_applybutton->Object().SetActive(m_isApply || Guild().checkLeagueLeader());  // whoever is there finds back
    m_autoAgree->Object().SetActive(isLeader);
    m_autoAgree->SetQuietly(Guild().mbIsAutoAgree == 1);
}
void UIMemberInterFace::SetAutoAgree() {
    // The click has already moved the toggle, so it is put back to the stored value.
    ShowRights();  // changes with the answer
    // Asks for the opposite of what is stored: 0 sends true, anything else sends false.
    GuildRequests::SetAutoAgree(Guild().mbIsAutoAgree == 0);
}
void UIMemberInterFace::AllAgree() { Accept(GuildRequests::Application::AcceptAll); }
void UIMemberInterFace::AllRefuse() {
    if (!Guild().IsRefusedToMembers()) GuildRequests::Answer(GuildRequests::Application::RefuseAll);
}
