/*
 * Plays the server's side of a guild invitation in practice: a delayed check after the welcome
 * sends it, and an accepting answer puts the role into the guild.
 */
#include "features/guild/guild_practice.h"
#include "proto/guild.pb.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// Who has no guild is invited into one after a while.
namespace {
constexpr int64_t kGuildId = 1;
constexpr const char* kGuild = "听雪楼";

void Tell(PracticeLink& link) {
    constexpr int32_t kFromLevel = 10;
    // Read when the delay is over, so levels gained or a guild joined in the meantime count.
    if (GuildOf(*link.role).id != 0 || link.role->level < kFromLevel) return;
    gs2c_notice_league_invite invitation;
    invitation.set_league_id(kGuildId);
    invitation.set_invite_name("听雨眠");
    invitation.set_league_name(kGuild);
    link.Send(invitation);
}

void Answer(PracticeLink& link, const c2gs_op_league_invite& answer) {
    constexpr int32_t kAccepts = 1;
    // A refusal changes nothing. The guild is looked at again because the role may have joined one
    // since the invitation.
    if (!link.role || answer.type() != kAccepts || GuildOf(*link.role).id != 0) return;
    JoinGuild(link, kGuildId);
}

const PracticeWelcome kWelcome{40, [](PracticeLink& link) {
                                   constexpr float kAfter = 180;
                                   Later(link, kAfter, Tell);
                               }};
const PracticeAnswers kInvitations{{GameCode::cmd_c2gs_op_league_invite, Answer}};
}  // namespace
