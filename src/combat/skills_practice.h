#pragma once
#include <cstdint>

class PracticeLink;
struct PracticeRole;
namespace ProtoNetWorkMessage {
class gs2c_player_property;
}

// What a role has learnt, and where it lies.
void ListSkills(PracticeRole& role, ProtoNetWorkMessage::gs2c_player_property& property);
void Practise(PracticeLink& link, int32_t skill, int32_t proficiency);  // until it suffices for the next level
