/*
 * Practice answers for being carried to a person. The first request searches a few maps for that
 * person, sets the destination through PracticeTravel::Head and reports it; the second only calls
 * Go, so it relies on the first having come before.
 */
#include "config/map_config.h"
#include "framework/helpers/vector3_sc_change.h"
#include "proto/scene.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Some people carry the role to others, also on another map.
namespace {
constexpr int32_t kMaps[] = {1003, 1004, 1005};

template <class Reply>
void SetPlace(Reply& reply, int32_t map, const Vector3& place) {
    int32_t x, y, z;
    Vector3SCChange::C2S(place, x, y, z);
    reply.set_map_data_id(map);
    reply.set_x(x);
    reply.set_y(y);
    reply.set_z(z);
}

void Carry(PracticeLink& link, const c2gs_pre_transport_by_npc& request) {
    if (!link.role) return;
    gs2c_pre_transport_by_npc reply;
    // Stays 0, with no place filled in, when none of the maps has the person.
    reply.set_ret(0);
    for (const int32_t map : kMaps) {
        const XmlConfigMap* file = XmlConfigMapData::instance().GetMapXml(map);
        const auto* people = file ? file->Get<NpcXmlConfig>() : nullptr;
        if (!people) continue;
        const auto found = people->m_data.find(request.to_npc_data_id());
        if (found == people->m_data.end()) continue;
        // The search goes on after a hit, so of several maps with this person the last one counts.
        reply.set_ret(1);
        PracticeTravel::Head(link, map, found->second.position);
        SetPlace(reply, map, found->second.position);
    }
    link.Send(reply);
}

const PracticeAnswers kTravel{
    {GameCode::cmd_c2gs_pre_transport_by_npc, Carry},
    {GameCode::cmd_c2gs_transport_by_npc,
     [](PracticeLink& link, const c2gs_transport_by_npc&) {
         if (link.role) PracticeTravel::Go(link);
     }},
};
}  // namespace
