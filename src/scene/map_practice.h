#pragma once
#include <cstdint>
#include <optional>

class PracticeLink;
namespace ProtoNetWorkMessage {
class gs2c_rank_look;
}

// What other practice answers need of the map around a role.
namespace PracticeTravel {
void Offer(PracticeLink& link, int32_t mapId);  // a scroll would lead there
void Go(PracticeLink& link);                    // and does
// Who the player in view is: his name, class, coat and weapon.
std::optional<ProtoNetWorkMessage::gs2c_rank_look> Look(PracticeLink& link, int64_t id);
}  // namespace PracticeTravel
