/*
 * Holds the guilds that a player looks through, fetches them page by page, and sends his requests
 * to join or to found one. Search starts over under a new number, SendGuildFindInfo asks for the
 * page after the last one that came, and AddGuildInfo takes the answer in or drops it if a newer
 * search has begun. Guild_Find_Ref then tells the page to redraw. The table at the end leads the
 * server's answers to these methods.
 */
#include "features/guild_search/guild_find_info.h"

#include "config/settings.h"
#include "features/camps/camp_manager.h"
#include "features/guild/guild_info.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "net/network_helper.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/guild.pb.h"
#include "ui/ui_helper.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// The first is keyed by m_search; the second keeps the price at the time of asking, for the report
// once the guild exists.
static PendingRequests<int32_t> s_pages, s_created;  // searches, prices

void GuildFindInfoManager::Search(GuildButtonType type) {
    m_findType = type;
    if (type != GuildButtonType::Find) m_findName.clear();
    m_findInfo.clear();
    m_selete = 0;
    m_page = 0;
    ++m_search;
    Raise(UIEventEnum::Guild_Find_TypeChange, type);
    SendGuildFindInfo();
}

void GuildFindInfoManager::SendGuildFindInfo() {
    // One page at a time for each search. A new search has a new number, so it need not wait for
    // an old one's answer.
    if (s_pages.IsWaiting(m_search)) return;
    c2gs_get_league_list request;
    // m_page moves only when an answer is taken in, so after a lost request the same page is asked
    // for again.
    request.set_page(m_page + 1);
    request.set_type(static_cast<int32_t>(m_findType));
    request.set_camp(m_campShow);
    request.set_name(m_findName);
    s_pages.Ask(m_search);
    MapServer::instance().Send(request);
    NetworkHelper::OpenHoldOn();
}

bool GuildFindInfoManager::HasMore() const {
    // Whole division does the test: 20 guilds after 2 pages give 10, so there may be more; 17 give
    // 8, and the list has ended.
    return m_page > 0 && static_cast<int32_t>(m_findInfo.size()) / m_page == kPage;
}

void GuildFindInfoManager::AddGuildInfo(const gs2c_get_league_list& message) {
    // Even an answer that is dropped below has ended its wait, so it is counted off first.
    // Otherwise the hold-on sign might stay up.
    const std::optional<int32_t> search = s_pages.Answered();
    if (!s_pages.IsWaiting()) NetworkHelper::CloseHoldOn();
    if (search && *search != m_search) return;
    const auto isKnown = [this](const league& each) { return m_findInfo.contains(each.id()); };
    // all_of is true for an empty list, hence the first test. An empty page must count as an
    // answer, or HasAnswer() would stay false and the page would go on asking.
    const bool isRepeated = !message.league_list().empty() && std::ranges::all_of(message.league_list(), isKnown);
    if (!isRepeated) ++m_page;  // on a slow link it is asked for twice
    for (const league& each : message.league_list()) {
        m_findInfo[each.id()] = {.m_id = each.id(),
                                 .m_name = each.name(),
                                 .m_leaderName = each.leader(),
                                 .m_level = each.level(),
                                 .m_camp = each.camp(),
                                 .m_limit = each.limit(),
                                 .m_count = each.count(),
                                 .m_maxcount = each.max_count()};
    }
    Raise(UIEventEnum::Guild_Find_Ref);
}

void GuildFindInfoManager::SendJoin() {
    constexpr int32_t kOtherCamp = 70152;
    const auto chosen = m_findInfo.find(m_selete);
    // Nothing chosen (0), or a choice that has left the list, sends nothing.
    if (chosen == m_findInfo.end()) return;
    if (chosen->second.m_camp != CampManager::instance().m_campID)
        return UIHelper::ShowHintOnlyOK(Helpers::Language(kOtherCamp));
    c2gs_apply_league request;
    request.set_league_id(m_selete);
    SendOnce(request, {GameCode::cmd_gs2c_apply_league});
}

void GuildFindInfoManager::SetGuildJoinState(int64_t guildId, int32_t state) {
    constexpr int32_t kFromLevel = 600057;
    // The state is kApplied or the level that is wanted. For a player of level 12, 20 brings the
    // hint, while -1 lies below any level. Either goes into m_limit, which the row reads.
    if (state > Helpers::playerInfo().m_level) Helpers::Say(kFromLevel, state);
    if (m_findInfo.contains(guildId)) m_findInfo.at(guildId).m_limit = state;
    Raise(UIEventEnum::Guild_Find_Ref);
}

// ---- Founding one

int32_t GuildSearchRequests::CreationPrice() {
    const GlobalVariableDef* settings = Helpers::globalVariable();
    const std::vector<std::string> parts = Split(settings ? Replace(settings->m_guildItem, ";", ",") : "", ',');
    // The price is the third part once both separators count as one: "5;7,300" gives 300. Any
    // other number of parts, or one that is no number, gives 0.
    return parts.size() == 3 ? ReadInt(parts[2]).value_or(0) : 0;
}

void GuildSearchRequests::Create(const std::string& name) {
    c2gs_create_league request;
    request.set_name(name);
    if (s_created.AskOnce(CreationPrice())) MapServer::instance().Send(request);
}

static const Processers s_messages{
    {GameCode::cmd_gs2c_get_league_list,
     [](const gs2c_get_league_list& message) { GuildFindInfoManager::instance().AddGuildInfo(message); }},
    {GameCode::cmd_gs2c_apply_league,
     [](const gs2c_apply_league& message) {
         GuildFindInfoManager::instance().SetGuildJoinState(message.league_id(), message.state());
     }},
    {GameCode::cmd_gs2c_create_league,
     [](const gs2c_create_league& message) {
         // Taken before the check, so that a refusal ends the wait too and the player can ask
         // again.
         const std::optional<int32_t> price = s_created.Answered();
         if (!message.has_league()) return;
         GuildInfo::instance().InitInfo(message);
         if (price) Raise(ReportEventEnum::GoldPurchurse, "帮会-新建帮会", 1, *price);
         Raise(UIEventEnum::Guild_Create_Sus);
     }},
};
