#pragma once
#include "platform/base/math.h"

class RedVillageHelper {
public:
    // Whether the place lies in the village of those with a high player-killing value on the current map. Nobody leaves
    // it by a shortcut while his own value is high.
    static bool IsInRedVillage(const Vector3& position);
};
