/*
 * Carries guild traffic in both directions. Requests go out through GuildRequests, and replies
 * arrive in the two processer tables, which write them into GuildInfo and then raise the events
 * that windows listen to. Membership itself follows the player's league id, from the property
 * messages, and a change of it triggers a new request for the guild. Where a reply says too little
 * to patch the local data, the handler asks for the list again.
 */
#include "config/codes.h"
#include "config/guild_tables.h"
#include "features/guild/guild_info.h"
#include "features/guild/guild_requests.h"
#include "features/guild/guild_window.h"
#include "features/guild_boss/copy_requests.h"
#include "features/guild_boss/purgatory.h"
#include "features/guild_warehouse/guild_ware_house_requests.h"
#include "features/prompts/new_tips.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "net/network_helper.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/widgets/markup.h"
#include "player/player_watch.h"
#include "proto/character.pb.h"
#include "proto/guild.pb.h"
#include "proto/siege.pb.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/window_inquiry.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
// These numbers travel as the type of the request and come back in the reply, so they must agree
// with the server.
enum RoleChange : int32_t { Appointed = 1, Removed, Left, Dissolved = 5 };
// Donate notes the kind here and OnDonated takes it out again, because the reply does not tell
// which gift was made.
PendingRequests<int32_t> s_gifts;  // kinds

GuildInfo& Guild() { return GuildInfo::instance(); }
bool IsOwn(int64_t playerId) { return playerId == Helpers::playerInfo().m_ID; }

// Sets the id alone. The guild's details are requested separately when the role enters.
const MessageWatch s_entered{{GameCode::cmd_gs2c_player_property,
                              [](const gs2c_player_property& message) { Guild().SetLeagueid(message.league_id()); }}};
// He may have been taken in while the link was lost.
const WhenLinkIsBack s_back{[] {
    // Sends directly because GuildRequests::Info keeps silent for a player without a guild, which
    // is the very case here. If he still has none, the reply carries no league and is ignored.
    if (!Guild().HaveGuild()) MapServer::instance().Send(c2gs_get_league_info());
}};
const WindowInquiry s_pages{"UIGuild", [] {
                                // The three requests concern members only, so the window asks
                                // nothing for a player without a guild.
                                if (!Guild().HaveGuild()) return;
                                GuildWareHouseRequests::List();
                                GuildCopyRequests::List();
                                GuildPurgatoryManager::RequestGuildPurgatoryInfo();
                            }};
// An id of 0 means that the guild is lost: SetLeagueid clears the data, and Info then sends
// nothing.
const PlayerWatch s_guild{Property_Type::LeagueId, [](int64_t id) {
                              Guild().SetLeagueid(id);  // first: only members may ask
                              GuildRequests::Info();
                          }};
const PlayerWatch s_damage{Property_Type::CopyMapDamage, [](int64_t damage) {
                               Guild().m_currentDamage = static_cast<int32_t>(damage);
                               Raise(UIEventEnum::CopyMap_RefreshNumber);
                           }};

void CloseWindow() { UIManager::instance().CloseUI<UIGuild>(PanelShowStyle::CenterScaleBigNomal); }

// Shared by the four changes of rank or membership, which differ in type and in which of the other
// two values they fill. All wait for the same reply code.
void ChangeRole(int32_t type, int32_t role, int64_t playerId) {
    c2gs_op_role_league request;
    request.set_type(type);
    request.set_role(role);
    request.set_role_id(playerId);
    SendOnce(request, {GameCode::cmd_gs2c_op_role_league});
}

// Sorts by type and by whether it concerns the player. When his membership ends, the guild is
// cleared; when another leaves, one row goes; an appointment or the removal of another asks for
// the member list anew. Dissolution and his own removal run on to the end, where the window closes
// too.
void OnRoleChanged(const gs2c_op_role_league& message) {
    constexpr int32_t kDissolved = 70163, kLeft = 70173;
    const bool isOwn = IsOwn(message.role_id());
    if (message.type() == Dissolved) {
        // The rank must be read before SetLeagueid(0) below, which resets it to the bottom one.
        // The leader gets a box to confirm, the others a passing text.
        if (Guild().m_role == League_Role::leader)
            UIHelper::ShowHintOnlyOK(Helpers::Language(kDissolved));
        else
            Helpers::Say(kDissolved);
    } else if (message.type() == Left && isOwn) {
        UIManager::instance().OpenUI<UICommonHint>()->SetHint(
            HintType::Notice, Helpers::Language(kLeft), UIHelper::GetOkWord(), [] {
                // Runs when the player confirms, which may be much later, so the window is looked
                // up anew and opened again only if it is still active.
                UICommonHint::Close();
                const Ref<UIGuild> window = UIManager::instance().GetUI<UIGuild>();
                if (window && window->IsActive())
                    UIManager::instance().OpenUI<UIGuild>(PanelShowStyle::CenterScaleBigNomal);
            });
        // The guild is cleared at once, without waiting for the confirmation, and the window is
        // left open for the callback above.
        return Guild().SetLeagueid(0);
    } else if (message.type() == Left) {
        // The id is all that is needed to drop one row, so no list is requested.
        return Guild().RemoveMember(message.role_id());
    } else if (message.type() != Removed || !isOwn) {
        // The reply is not used to patch the rank here; the fresh list brings it for everybody,
        // the player included.
        return GuildRequests::Members();
    } else {
        Helpers::Say("您被请离了帮会");
    }
    Guild().SetLeagueid(0);
    CloseWindow();
}

// The fund is updated for a gift from anyone. The rest applies to the player's own gift, which
// shows by a contribution other than 0.
void OnDonated(const gs2c_devote_league& message) {
    constexpr int32_t kThanks = 70160;
    Guild().m_fund = message.league_fund();
    if (message.devote() != 0) {  // else somebody else's gift
        const std::optional<int32_t> kind = s_gifts.Answered();
        Guild().m_roleDevote = message.devote();
        Guild().m_roleTotalDevote = message.total_devote();
        // Counts the gift before the red dot is updated, since its rule compares today's gifts
        // with the daily total. With a total of 3 and 2 made before, this one leaves 0 and the dot
        // goes out.
        Guild().HasDonated();
        XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::GuildDonation);
        Raise(UIEventEnum::Guild_Close_Give);
        Helpers::Say(kThanks);
        // The price for the spending report comes from the definition of the remembered kind.
        // Gifts paid in other currencies are not reported.
        const DonationDef* def = kind ? DonationDefManager::instance().GetDataByID(*kind) : nullptr;
        const auto paid = static_cast<Currency_Type>(def ? def->m_costtype : 0);
        if (paid == Currency_Type::Shoe_Type) Raise(ReportEventEnum::GoldPurchurse, "帮会-上香", 1, def->m_cost);
        if (paid == Currency_Type::BindShoe_Type)
            Raise(ReportEventEnum::BindGoldPurchurse, "帮会-上香", 1, def->m_cost);
    }
    Raise(UIEventEnum::Guild_Ref_Info);
}

void OnApplicants(const gs2c_open_apply_league& message) {
    Guild().SetApplyInfo(message);
    Raise(UIEventEnum::Guild_Ref_Apply);
    NetworkHelper::CloseHoldOn();
    // The flag falls with the first list, even an empty one or one that a plain member receives,
    // so later lists raise no tip.
    const bool isFirst = std::exchange(Guild().isFirstGetApply, false);
    if (isFirst && message.applys_size() > 0 && Guild().checkLeagueLeader())
        Raise(UIEventEnum::AddNewTips, std::make_shared<NewTipsData>(NewTipsType::Tips_Union, 0, int64_t{0}));
}
// Unlike the first list, each notice raises a tip for a leader or deputy, and it carries the
// applicant's id.
void OnNewApplicant(const gs2c_notice_apply_league& message) {
    Guild().AddApplicant(message.apply());
    Guild().isFirstGetApply = false;  // the list will be no news
    Raise(UIEventEnum::Guild_Ref_Apply);
    if (Guild().checkLeagueLeader())
        Raise(UIEventEnum::AddNewTips, std::make_shared<NewTipsData>(NewTipsType::Tips_Union, 1, message.apply().id()));
}

const Processers kGuild{
    {GameCode::cmd_gs2c_get_league_info,
     [](const gs2c_get_league_info& message) {
         // A reply without a league leaves the stored guild as it is.
         if (message.has_league()) Guild().InitInfo(message);
     }},
    {GameCode::cmd_gs2c_get_league_member,
     [](const gs2c_get_league_member& message) {
         Guild().SetMemberInfo(message);
         // The list is stored first, so that listeners of the event already find the new members.
         Raise(UIEventEnum::Refresh_LeagueList);
         NetworkHelper::CloseHoldOn();
     }},
    {GameCode::cmd_gs2c_open_apply_league, OnApplicants},
    {GameCode::cmd_gs2c_notice_apply_league, OnNewApplicant},
    {GameCode::cmd_gs2c_apply_op_league,
     [](const gs2c_apply_op_league& message) {
         // If the player is the applicant, the answer means that he was let in. Otherwise he is
         // handling applications, and the list is fetched again because one answer may have
         // settled several.
         if (IsOwn(message.player_id())) return Raise(UIEventEnum::Guild_Create_Sus);
         GuildRequests::Applicants();
     }},
    {GameCode::cmd_gs2c_auto_agree_apply,
     [](const gs2c_auto_agree_apply& message) {
         // On refusal the old setting stays, and code 1 has the same text as IsRefusedToMembers.
         if (Helpers::IsRefused(message.retcode(), {{1, 70153}})) return;
         Guild().mbIsAutoAgree = message.auto_agree_join();
         Raise(UIEventEnum::Guild_Auto_Apply);
     }},
    {GameCode::cmd_gs2c_op_role_league, OnRoleChanged},
    {GameCode::cmd_gs2c_change_leader_league,
     [](const gs2c_change_leader_league& message) { Guild().SetChangeLeader(message); }},
    {GameCode::cmd_gs2c_agree_join_league,
     [](const gs2c_agree_join_league& message) {
         constexpr int32_t kJoined = 300600002;
         // Records the name only. The membership itself arrives with the LeagueId property.
         Guild().JoinLeague(message.league_id(), message.league_name());
         Helpers::Say(kJoined, Literal(message.league_name()));
     }},
    {GameCode::cmd_gs2c_op_league_invite,
     [](const gs2c_op_league_invite& message) {
         constexpr int32_t kRefusals = 400005006;  // and a text for each code
         // Codes below 1 say nothing. Code 3, for instance, shows text 400005009.
         if (message.ret_code() < 1) return;
         Helpers::Say(kRefusals + message.ret_code());
         GuildRequests::Members();
     }},
    {GameCode::cmd_gs2c_devote_league, OnDonated},
    {GameCode::cmd_gs2c_level_up_league,
     [](const gs2c_level_up_league& message) {
         // Also enlarges the warehouse. As the level decides the number of daily gifts, the
         // donation dot has to be asked again after it.
         Guild().SetLeagueLevel(message.level());
         Guild().m_flag = message.level();  // rises with the guild
         Guild().m_maxCount = message.max_count();
         Guild().m_fund = message.fund();
         XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::GuildDonation);
         Raise(UIEventEnum::Guild_Ref_Info);
         GuildPurgatoryManager::RequestGuildPurgatoryInfo();  // more tries, perhaps
     }},
    {GameCode::cmd_gs2c_gold_complete_task,
     [](const gs2c_gold_complete_task& message) { Guild().GuildTaskGold = message.gold_num(); }},
};

const Processers kBastionWar{
    {GameCode::cmd_gs2c_bastion_war_host,
     [](const gs2c_bastion_war_host& message) { Guild().GetOpenBastionMsg(message); }},
    {GameCode::cmd_gs2c_bastion_war_apply_list,
     [](const gs2c_bastion_war_apply_list& message) {
         auto& applicants = Guild().m_bastion.m_BastionApplyList;
         // The list comes whole, so the old one is emptied first to avoid doubled guilds.
         applicants.clear();
         for (const bastion_war_league_info& each : message.apply_list())
             applicants.push_back({each.name(), each.level(), each.fight(), each.count(), each.max_count()});
         Raise(UIEventEnum::Guild_BastionOpen);
     }},
    {GameCode::cmd_gs2c_get_bastion_war_award,
     [](const gs2c_get_bastion_war_award& message) {
         // Only a success marks the award as taken locally.
         if (message.ret_code() == 0) return Guild().GetBastionAwardRecard(message.type());
         GuildRequests::BastionWar();  // it was taken before, and the answer was lost
     }},
    {GameCode::cmd_gs2c_bastion_state_change,
     [](const gs2c_bastion_state_change& message) {
         Guild().m_bastion.m_ActivityState = message.activity_state();
         // The dots depend on the state set just above; no window event is raised here.
         XRedDotMgr::instance().UpdateRedDot({XRedDotEnum::GuildBastion, XRedDotEnum::GuildBastionPaper});
     }},
};
}  // namespace

// ---- Requests

void GuildRequests::Info() {
    // Without a guild there is nothing to ask, so callers need not check for themselves. The next
    // two requests keep the same rule.
    if (Guild().HaveGuild()) MapServer::instance().Send(c2gs_get_league_info());
}
// Page 0 holds them all.
void GuildRequests::Members() {
    if (Guild().HaveGuild()) MapServer::instance().Send(c2gs_get_league_member());
}
void GuildRequests::Applicants() {
    if (Guild().HaveGuild()) MapServer::instance().Send(c2gs_open_apply_league());
}

void GuildRequests::Invite(int64_t playerId) {
    c2gs_league_invite request;
    request.set_player_id(playerId);
    MapServer::instance().Send(request);
}
// For answers that concern everybody at once the player id has no meaning, but it is sent all the
// same.
void GuildRequests::Answer(Application answer, int64_t playerId) {
    c2gs_apply_op_league request;
    request.set_type(static_cast<int32_t>(answer));
    request.set_player_id(playerId);
    SendOnce(request, {GameCode::cmd_gs2c_apply_op_league});
}
void GuildRequests::SetAutoAgree(bool isOn) {
    c2gs_auto_agree_apply request;
    request.set_auto_agree_join(isOn);
    MapServer::instance().Send(request);
}

void GuildRequests::Appoint(int64_t playerId, int32_t role) { ChangeRole(Appointed, role, playerId); }
// Role 0 is a filler here, as removal needs just the player. Leaving and dissolving need neither
// value, because the sender is meant.
void GuildRequests::Remove(int64_t playerId) { ChangeRole(Removed, 0, playerId); }
void GuildRequests::Leave() { ChangeRole(Left, 0, 0); }
void GuildRequests::Dissolve() { ChangeRole(Dissolved, 0, 0); }
void GuildRequests::HandOver(int64_t playerId) {
    c2gs_change_leader_league request;
    request.set_role_id(playerId);
    SendOnce(request, {GameCode::cmd_gs2c_change_leader_league});
}

void GuildRequests::Announce(const std::string& text) {
    c2gs_announcement_league request;
    request.set_announcement(text);
    MapServer::instance().Send(request);
}
// If AskOnce declines, nothing is sent, so a second tap does not pay for a second gift while the
// first is unanswered.
void GuildRequests::Donate(int32_t kind) {
    c2gs_devote_league request;
    request.set_type(kind);
    if (s_gifts.AskOnce(kind)) MapServer::instance().Send(request);
}
void GuildRequests::LevelUp() { SendOnce(c2gs_level_up_league(), {GameCode::cmd_gs2c_level_up_league}); }

void GuildRequests::BastionWar() { MapServer::instance().Send(c2gs_bastion_war_host()); }
void GuildRequests::BastionApplicants() { MapServer::instance().Send(c2gs_bastion_war_apply_list()); }
void GuildRequests::TakeBastionAward(int32_t type) {
    c2gs_get_bastion_war_award request;
    request.set_type(type);
    SendOnce(request, {GameCode::cmd_gs2c_get_bastion_war_award});
}
