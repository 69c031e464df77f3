#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "framework/helpers/vector3_sc_change.h"
#include "platform/base/math.h"

class PracticeLink;
namespace ProtoNetWorkMessage {
class gs2c_rank_look;
}

// Who stands on a role's map.
struct PracticeUnit {
    enum class Kind : int8_t { Npc, Monster, Player };
    int64_t id = 0;
    Kind kind{};
    int32_t row = 0;
    Vector3 home, place, target;
    float radius = 0, speed = 0, rests = 0;
    bool isSeen = false;

    int32_t hp = 0;
    bool isAngry = false;  // at the role
    float strikes = 0;     // seconds until its next blow
    float returns = 0;     // from the dead; 0 while it lives
    int32_t mostHp = 0;    // of a player; 0 as everybody has
    std::string guild{};   // whose flag or statue it is
    bool IsDead() const { return returns > 0; }
};

// What other practice answers need of the map around a role.
namespace PracticeTravel {
// On the ground, as messages tell places: where something is, and where a move begins.
template <class Message>
void SetPlace(Message& message, const Vector3& at) {
    int32_t x, y, z;
    Vector3SCChange::C2S({at.x, 0, at.z}, x, y, z);
    message.set_x(x);
    message.set_y(y);
    if constexpr (requires { message.set_z(z); }) message.set_z(z);
}
template <class Message>
void SetStart(Message& message, const Vector3& at) {
    int32_t x, y, z;
    Vector3SCChange::C2S({at.x, 0, at.z}, x, y, z);
    message.set_pos_x(x);
    message.set_pos_y(y);
    if constexpr (requires { message.set_pos_z(z); }) message.set_pos_z(z);
}

int32_t Map(PracticeLink& link);
void Prepare(PracticeLink& link, int32_t mapId, const Vector3& place);  // the client will go there once it has loaded
int64_t Visit(PracticeLink& link);  // another one: the client has forgotten whom it saw
int64_t Stay(PracticeLink& link);   // another one: the role came from elsewhere, not only on another link
std::vector<PracticeUnit>& Units(PracticeLink& link);
Vector3& Place(PracticeLink& link);                                        // the role's
PracticeUnit& Put(PracticeLink& link, int32_t row, const Vector3& at);     // a monster that stays there
void Walk(PracticeLink& link, PracticeUnit& unit, const Vector3& target);  // and tells it
void Stop(PracticeLink& link, PracticeUnit& unit);
void ComeBack(PracticeLink& link);              // to where the role reached the map
void Offer(PracticeLink& link, int32_t mapId);  // a scroll would lead there
// And does. `cast` may change who stands there before the role sees anybody. False for whoever was there already, and
// has missed the answer: nothing is paid or counted again.
bool Go(PracticeLink& link, void (*cast)(PracticeLink&) = nullptr);
void LeadOut(PracticeLink& link);                                    // of a dungeon, to where the role came from
void Call(PracticeLink& link, int32_t mapId);                        // another player calls the role there
void Head(PracticeLink& link, int32_t mapId, const Vector3& place);  // to go there next
// Who the other player is: his name, class, coat and weapon.
std::optional<ProtoNetWorkMessage::gs2c_rank_look> Look(int64_t id);
}  // namespace PracticeTravel
