#pragma once
#include "framework/core/singletons.h"

struct Touch;

// Touches on the 3D world: a unit is chosen and asked what it does, on open ground the own character walks there.
class ClickCheck : public SceneSingleInstance<ClickCheck> {
public:
    static constexpr const char* kName = "ClickCheck";

    // Whether they count. The guide's own word holds over that of the windows.
    bool NeedCheck() const { return m_bNeedCheck; }
    void SetNeedCheck(bool on) { m_bNeedCheck = on && !IsGuideOpen; }
    void SetCheck(bool on) { m_bNeedCheck = on; }

    // The first place along the ray that can be walked on.
    static std::optional<Vector3> NavMeshRaycast(const Ray& ray, float start, int32_t tries, float radius);

    void Frame() override;

    bool IsGuideOpen = false;

private:
    static bool Touched(const Touch& touch);  // false when the interface takes this and the other fingers
    static void WalkTo(const Vector3& place);

    bool m_bNeedCheck = true;
};
