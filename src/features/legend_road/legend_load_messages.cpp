/*
 * Stands between the map server and the road's manager: two requests go out, and three kinds of
 * answers are unpacked and handed on. Nothing is kept here. The full list and the later changes
 * pass through the same reader, so a goal reaches the manager in one form either way.
 */
#include "features/legend_road/legend_load_manager.h"
#include "features/legend_road/legend_load_requests.h"
#include "net/message_processer.h"
#include "net/servers.h"
#include "proto/legendload.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
LegendLoadManager& Self() { return LegendLoadManager::instance(); }

template <class List>
std::vector<LegendLoadManager::Progress> Read(const List& list) {
    std::vector<LegendLoadManager::Progress> progress;
    // Just the number 1 means taken; with another value the goal is passed on as not taken.
    for (const legendload_info& each : list) progress.push_back({each.id(), each.count(), each.isfinish() == 1});
    return progress;
}

const Processers s_legendRoad{
    {GameCode::cmd_gs2c_get_legendload_info,
     [](const gs2c_get_legendload_info& message) {
         Self().ReceiveLegendLoadInfo({message.got_big_rewards().begin(), message.got_big_rewards().end()},
                                      Read(message.infos()));
     }},
    {GameCode::cmd_gs2c_legendload_change,
     [](const gs2c_legendload_change& message) { Self().SetTargetInfo(Read(message.info())); }},
    {GameCode::cmd_gs2c_request_legendload,
     [](const gs2c_request_legendload& message) { Self().ReceiveReward(message.result()); }},
};
}  // namespace

void LegendLoadRequests::Ask() { MapServer::instance().Send(c2gs_get_legendload_info()); }

void LegendLoadRequests::TakeReward(int32_t id, bool isChapter) {
    c2gs_request_legendload request;
    request.set_id(id);
    // The flag travels as 1 for a chapter and 0 for a goal, which tells what the id stands for.
    request.set_type(isChapter);
    MapServer::instance().Send(request);
}
