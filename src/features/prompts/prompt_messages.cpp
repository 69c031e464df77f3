/*
 * Carries guild invitations both ways. A notice from the server becomes a tip raised as a UI
 * event, and the player's choice goes back to the map server with the guild's id. Joining a guild
 * withdraws the tip without an answer being sent.
 */
#include "features/prompts/new_tips.h"
#include "features/prompts/prompt_requests.h"
#include "framework/core/ui_events.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_watch.h"
#include "proto/guild.pb.h"

using namespace ProtoNetWorkMessage;

void PromptRequests::AnswerInvitation(int64_t guildId, bool joins) {
    constexpr int32_t kJoins = 1, kDeclines = 2;
    c2gs_op_league_invite answer;
    answer.set_type(joins ? kJoins : kDeclines);
    answer.set_league_id(guildId);
    MapServer::instance().Send(answer);
}

// A change to 0 means no guild, so it leaves the open invitations alone.
static const PlayerWatch s_joined{Property_Type::LeagueId, [](int64_t guild) {
                                      if (guild != 0) Raise(UIEventEnum::RemoveTipsData, NewTipsType::Tips_UnionAccept);
                                  }};
static const Processers s_invitations{
    {GameCode::cmd_gs2c_notice_league_invite, [](const gs2c_notice_league_invite& message) {
         const auto invitation = std::make_shared<GuildInvitation>(
             GuildInvitation{message.invite_name(), message.league_name(), message.league_id()});
         Raise(UIEventEnum::AddNewTips, std::make_shared<NewTipsData>(NewTipsType::Tips_UnionAccept, 1, invitation));
     }}};
