#pragma once

struct PracticeRole;
namespace ProtoNetWorkMessage {
class gs2c_player_property;
}

void ListWorn(PracticeRole& role, ProtoNetWorkMessage::gs2c_player_property& property);
