/*
 * Holds two tables, from service to window and from single NPC to function, which NpcService
 * objects fill by being constructed and a click reads.
 */
#include "units/npc_service.h"

#include "game/unlock_functions.h"
#include "ui/ui_manager.h"

namespace {
struct Window {
    const char* panel;
    Function_Type feature;
};
// Built on first use, so static NpcService objects of other source files can register whatever the
// order of initialisation.
std::map<NpcServices_Type, Window>& Windows() {
    static auto* windows = new std::map<NpcServices_Type, Window>;
    return *windows;
}
std::map<int32_t, NpcService::Open>& People() {
    static auto* people = new std::map<int32_t, NpcService::Open>;
    return *people;
}
}  // namespace

NpcService::NpcService(NpcServices_Type service, const char* panel, Function_Type feature) {
    Windows()[service] = {panel, feature};
}
NpcService::NpcService(int32_t firstNpc, int32_t lastNpc, Open open) {
    // Both ends belong to the range, and a later entry replaces an earlier one.
    for (int32_t npc = firstNpc; npc <= lastNpc; ++npc) People()[npc] = open;
}

bool NpcService::OpenOwn(int32_t npcId) {
    const auto found = People().find(npcId);
    if (found == People().end()) return false;
    found->second(npcId);
    return true;
}
bool NpcService::OpenWindow(NpcServices_Type service) {
    const auto found = Windows().find(service);
    if (found == Windows().end()) return false;
    const auto& [panel, feature] = found->second;
    // A locked feature opens nothing but still counts as found, so the caller does not fall back
    // to the talk panel.
    if (UnlockFunctionManager::IsUnlockByFunctionType(feature, true)) UIManager::instance().OpenUI(panel);
    return true;
}
