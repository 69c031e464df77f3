#pragma once
#include "platform/base/math.h"
#include "platform/base/text.h"

// Positions as the servers count them: whole numbers, 100000 to a unit of the scene, with z for the height.
namespace Vector3SCChange {
inline constexpr float kUnit = 100000.0f;

inline void C2S(const Vector3& v, int32_t& x, int32_t& y, int32_t& z) {
    x = ToInt(v.x * kUnit);
    y = ToInt(v.z * kUnit);
    z = ToInt(v.y * kUnit);
}
inline Vector3 S2C(int32_t x, int32_t y, int32_t z) {
    return {static_cast<float>(x) / kUnit, static_cast<float>(z) / kUnit, static_cast<float>(y) / kUnit};
}
// Places of models in panels, which exchange no axes.
inline Vector3 UIS2C(int32_t x, int32_t y, int32_t z, float unit) {
    return {static_cast<float>(x) / unit, static_cast<float>(y) / unit, static_cast<float>(z) / unit};
}
}  // namespace Vector3SCChange
