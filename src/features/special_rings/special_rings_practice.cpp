#include "config/fabao_tables.h"
#include "proto/special_ring.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The rich role wears every ring, so it may fly.
static const PracticeAnswers kRings{
    {GameCode::cmd_c2gs_special_ring_infos,
     [](PracticeLink& link, const c2gs_special_ring_infos&) {
         gs2c_special_ring_infos reply;
         for (const SpecialRingDef& def : SpecialRingDefManager::instance().data()) {
             if (!link.role || !link.role->isRich) break;
             special_ring_info& ring = *reply.add_data();
             ring.set_id(def.m_id);
             ring.set_level(1);
         }
         link.Send(reply);
     }},
};
