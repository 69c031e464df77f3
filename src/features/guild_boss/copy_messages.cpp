/*
 * Keeps what GuildInfo knows of the guild's bosses in step with the server, and sends the player's
 * requests about them. The list message replaces all states, the message for one boss updates its
 * entry and perhaps the fund, and both then raise events on which pages draw again. The requests
 * leave the states alone; those change when the server answers.
 */
#include "config/guild_tables.h"
#include "features/guild/guild_info.h"
#include "features/guild_boss/copy_requests.h"
#include "framework/core/ui_events.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/guild_activity.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
void OnBosses(const gs2c_open_copy_league& message) {
    auto& states = GuildInfo::instance().m_copyInfo;
    // A boss that the message leaves out has no entry afterwards, which the page reads as not
    // opened.
    states.clear();
    for (const league_copy_info& each : message.copys()) states[each.id()] = each.state();
    Raise(UIEventEnum::Guild_CopyOpen);
}

void OnBoss(const gs2c_copy_league& message) {
    constexpr int32_t kNoChange = -1;
    GuildInfo& guild = GuildInfo::instance();
    guild.m_copyInfo[message.copy().id()] = message.copy().state();
    // With -1 the old amount stays; 0 is a real amount and is taken over.
    if (message.fund() != kNoChange) guild.m_fund = message.fund();
    Raise(UIEventEnum::Guild_Ref_Info);
    const bool isHere = guild.m_currentDef && guild.m_currentDef->m_id == message.copy().id();
    if (isHere && message.end_time() > 0) {
        guild.m_isKill = true;
        guild.m_endtime = message.end_time();
        Raise(UIEventEnum::CopyMap_RefreshNumber);
    }
    Raise(UIEventEnum::Guild_CopyUpdateState, message.copy().id());
}

const Processers kBosses{
    {GameCode::cmd_gs2c_open_copy_league, OnBosses},
    {GameCode::cmd_gs2c_copy_league, OnBoss},
    {GameCode::cmd_gs2c_enter_league,
     [](const gs2c_enter_league& message) { GuildInfo::instance().m_currentDamage = message.damage(); }},
};
}  // namespace

void GuildCopyRequests::List() { MapServer::instance().Send(c2gs_open_copy_league()); }
void GuildCopyRequests::Call(int32_t boss) {
    c2gs_copy_league request;
    request.set_id(boss);
    SendOnce(request, {GameCode::cmd_gs2c_copy_league});
}
void GuildCopyRequests::Enter(int32_t boss) {
    // The cast limits the assignment to the GuildBossFight part, so the rest of GuildInfo stays.
    static_cast<GuildBossFight&>(GuildInfo::instance()) = {LeagueDefManager::instance().GetDataByID(boss)};
    c2gs_pre_enter_league request;
    request.set_id(boss);
    SendOnce(request, {GameCode::cmd_gs2c_pre_enter_league});
}
