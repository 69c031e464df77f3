#pragma once

class PracticeLink;
namespace ProtoNetWorkMessage {
class gs2c_player_property;
}

void ListWorn(PracticeLink& link, ProtoNetWorkMessage::gs2c_player_property& property);
