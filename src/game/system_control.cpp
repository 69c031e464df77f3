/*
 * Holds an on/off state for a fixed set of ids, which the server's message changes through Set and
 * IsOpen reads.
 */
#include "game/system_control.h"

#include "framework/core/debug_helper.h"
#include "net/processers.h"
#include "proto/main_screen.pb.h"

namespace {
std::map<int32_t, bool>& States() {
    // Built at first use, so a caller during static initialisation finds it filled.
    static std::map<int32_t, bool> states = [] {
        std::map<int32_t, bool> all;
        for (int32_t id = 101; id <= 110; ++id) all[id] = id != static_cast<int32_t>(SystemSwitch::Ads);
        for (int32_t id = 1041; id <= 1046; ++id) all[id] = true;
        for (int32_t id = 1051; id <= 1056; ++id) all[id] = true;
        return all;
    }();
    return states;
}

const Processers kSwitches{{GameCode::cmd_gs2c_icon_state, [](const ProtoNetWorkMessage::gs2c_icon_state& message) {
                                for (const auto& entry : message.icon_state_list()) {
                                    SystemControlManager::Set(entry.id(), entry.state());
                                }
                            }}};
}  // namespace

// at() throws for an id without an entry, so a new enumerator must fall within the ranges that
// States fills.
bool SystemControlManager::IsOpen(SystemSwitch entry) { return States().at(static_cast<int32_t>(entry)); }

void SystemControlManager::Set(int32_t id, int32_t state) {
    const auto found = States().find(id);
    if (found == States().end()) {
        return DebugHelper::LogError(DebugTypeEnum::RunningLog, "错误的功能ID = " + ToText(id));
    }
    // Any state but 0 is on, 2 as well as 1.
    found->second = state != 0;
}
