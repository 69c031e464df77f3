/*
 * Translates between the server's ranking messages and RankingListDataManager. Answers are turned
 * into plain rows and passed to one of the two Update overloads: an opening carries the player's
 * place and the total, a flip only its page number. The requests go the other way through
 * MapServer.
 */
#include "features/ranking/ranking_data.h"
#include "features/ranking/ranking_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/ranking.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
// A template because both answers carry the same rank_list. Rows keep the order of the message,
// which the manager relies on when it places them.
template <class Message>
std::vector<RankingListData> RowsOf(const Message& message) {
    std::vector<RankingListData> rows;
    for (const rank_info& info : message.rank_list()) {
        // The named fields must follow the order of their declaration in RankingListData, or this
        // no longer compiles.
        rows.push_back({.m_ranking = info.rank(),
                        .m_playerId = info.player_id(),
                        .m_name = info.name(),
                        .m_career = static_cast<Career_Type>(info.career()),
                        .m_fighting = info.fight(),
                        .m_level = info.level(),
                        .m_vip = info.vip(),
                        .m_faction = info.league_name(),
                        .m_number = info.num(),
                        .m_maxNumber = info.max_num(),
                        .m_money = info.coin(),
                        .m_purgary = info.lianyu_level(),
                        .m_wingName = info.wing_name_id(),
                        .m_wingLv = info.wing_level(),
                        .m_pk = info.pk()});
    }
    return rows;
}
template <class Message>
RankingList_Type TypeOf(const Message& message) {
    // The number is cast as it came; the manager's Find turns unknown types away.
    return static_cast<RankingList_Type>(message.type());
}

const Processers kRankings{
    {GameCode::cmd_gs2c_rank_open,
     [](const gs2c_rank_open& m) {
         RankingListDataManager::instance().Update(TypeOf(m), RowsOf(m), m.my_rank(), m.all_rank_num());
     }},
    {GameCode::cmd_gs2c_rank_flip,
     [](const gs2c_rank_flip& m) { RankingListDataManager::instance().Update(TypeOf(m), RowsOf(m), m.page()); }},
};
}  // namespace

void RankingRequests::Open(RankingList_Type type) {
    c2gs_rank_open request;
    request.set_type(static_cast<int32_t>(type));
    MapServer::instance().Send(request);
}
void RankingRequests::Flip(RankingList_Type type, int32_t page) {
    c2gs_rank_flip request;
    request.set_type(static_cast<int32_t>(type));
    request.set_page(page);
    MapServer::instance().Send(request);
}
