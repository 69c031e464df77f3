/*
 * Answers the transport messages on the practice server. A start is granted if the role stands
 * near the named unit, and a completion from there moves him to kWestGate in kTown; nothing is
 * remembered between the two messages.
 */
#include "proto/character.pb.h"
#include "proto/siege.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The bearer at the town's east wall, who carries people to the west gate.
namespace {
constexpr int32_t kTown = 1003;
constexpr Vector3 kWestGate{16, 0, 34};

bool IsBeside(PracticeLink& link, int64_t npc) {
    // Wider than the 2 within which the client asks, which leaves room for slightly differing
    // positions.
    constexpr float kReach = 4;
    return link.role && std::ranges::any_of(PracticeTravel::Units(link), [&](const PracticeUnit& unit) {
               return unit.id == npc && Distance(unit.place, PracticeTravel::Place(link)) < kReach;
           });
}

const PracticeAnswers kTransport{
    {GameCode::cmd_c2gs_newcitadel_start_trans,
     [](PracticeLink& link, const c2gs_newcitadel_start_trans& request) {
         gs2c_newcitadel_start_trans reply;
         // The bool turns into 1 or 0, and the client takes 1 as granted.
         reply.set_ret_code(IsBeside(link, request.npc_id()));
         link.Send(reply);
     }},
    {GameCode::cmd_c2gs_newcitadel_trans_complete,
     [](PracticeLink& link, const c2gs_newcitadel_trans_complete& request) {
         if (!IsBeside(link, request.npc_id())) return;
         PracticeTravel::Head(link, kTown, kWestGate);
         PracticeTravel::ComeBack(link);
     }},
};
}  // namespace
