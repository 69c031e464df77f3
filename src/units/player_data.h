#pragma once
#include "platform/base/ref.h"

// What the player is and owns, as the servers' messages tell it.
class PlayerData : public Tracked {
public:
};
