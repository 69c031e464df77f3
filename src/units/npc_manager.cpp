/*
 * Makes NPCs from the server's look messages, choosing their class by the service in their table
 * row, and finds them by unit id, by table row or by nearness to the player. Clear remembers the
 * id of CurrentNpc, and Create uses it to put the new figure of the same NPC in its place.
 */
#include "units/npc_manager.h"

#include "config/map_tables.h"
#include "features/mining/mine_manager.h"
#include "features/mining/npc_mine.h"
#include "framework/helpers/helpers.h"
#include "proto/unit.pb.h"
#include "units/unit_records.h"

CharacterBase* NpcManager::Create(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_npc& message) {
    if (m_dic.Has(id)) return nullptr;
    const NpcDef& def = Need(NpcDefManager::instance().GetDataByID(message.npc_data_id()));
    // Only the first of the listed services chooses the class: "3,7" gives 3, and text that is no
    // number gives 0.
    const auto service = static_cast<NpcServices_Type>(ReadInt(Split(def.m_function, ',').front()).value_or(0));
    NPCMine* mine = service == NpcServices_Type::NPC_Mine ? GameUnitCreater::CreateGameUnit<NPCMine>() : nullptr;
    NPCBase* npc = mine                                         ? mine
                   : service == NpcServices_Type::Npc_Transport ? GameUnitCreater::CreateGameUnit<NPCTransport>()
                                                                : GameUnitCreater::CreateGameUnit<NPCBase>();
    npc->Object().SetName("NPCBase");
    GamePlayerInfo& info = *npc->Info();
    info.SetInfo(message);
    npc->Object().SetPosition(info.m_pos);
    // The name is replaced only when city and guild are both given.
    if (!message.city_name().empty() && !message.league_name().empty()) {
        info.m_name = message.city_name();
        info.m_leagueName = message.league_name();
    }
    m_dic.Add(id, npc);
    if (!CurrentNpc && id == m_lastSpoken) CurrentNpc = npc;
    if (mine) {
        mine->Mine_hp = message.hp();
        MineManager::instance().AddMine(*mine);
    }
    return npc;
}

void NpcManager::Clear() {
    // Has to be read before the table is cleared, since the id comes from the figure itself.
    // Without a current NPC the earlier id stays.
    if (CurrentNpc) m_lastSpoken = CurrentNpc->Info()->m_ID;
    m_dic.Clear();
}

// The width of the argument picks the overload: an int32_t means a table row, an int64_t a unit's
// id. Several figures may share a row.
Ref<NPCBase> NpcManager::Find(int32_t configID) const {
    Ref<NPCBase> last;
    for (const auto& [id, npc] : m_dic.All()) {
        if (npc && npc->Info()->m_configID == configID) last = npc;
    }
    return last;
}

void NpcManager::SetState(int32_t startNpc, int32_t endNpc) {
    for (const int32_t npc : {startNpc, endNpc}) {
        if (const auto found = Find(npc)) found->SetState();
    }
}

void NpcManager::TalkTo(int32_t configID) {
    if (const auto found = instance().Find(configID)) found->AutoOpenNpcUI();
}

Ref<NPCBase> NpcManager::Nearest(NpcServices_Type service, float within) const {
    const Vector3 place = Helpers::playerInfo().m_pos;
    Ref<NPCBase> nearest;
    for (const auto& [id, npc] : dic()) {
        if (!npc || npc->npcfunc != static_cast<int32_t>(service)) continue;
        const Vector3 way = npc->Object().Position() - place;
        const float distance = std::hypot(way.x, way.z);
        // The limit shrinks to the best distance so far: from 30, a hit at 12 makes it 12, and a
        // later one at 20 or again at 12 is refused. Height does not count.
        if (distance >= within) continue;
        within = distance;
        nearest = npc;
    }
    return nearest;
}
