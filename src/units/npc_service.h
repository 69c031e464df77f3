#pragma once
#include "units/npc_services.h"

enum class Function_Type : int32_t;

// What a touch on one of the people opens. Their service's window, where no task waits:
//     static const NpcService s_people{NpcServices_Type::Npc_Arena, "UIArena", Function_Type::Fight_Fun};
// or, whatever their service is, what single ones among them lead to:
//     static const NpcService s_statues{101513, 101515, [](int32_t npcId) { … }};
class NpcService {
public:
    using Open = void (*)(int32_t npcId);
    NpcService(NpcServices_Type service, const char* panel, Function_Type feature = {});
    NpcService(int32_t firstNpc, int32_t lastNpc, Open open);

    // False where nothing is entered.
    static bool OpenOwn(int32_t npcId);
    static bool OpenWindow(NpcServices_Type service);
};
