/*
 * Carries a control's edges through world space into the space of the frame's parent, then sizes
 * the frame and puts it in their middle, so the two may hang in different panels with different
 * scales.
 */
#include "ui/frame_around.h"

#include "platform/widgets/sprite.h"

bool FrameAround(Sprite& frame, const SceneObject* control, int32_t wider, int32_t higher, const Vector3& aside) {
    const Widget* widget = control && control->IsActive() ? control->GetBelow<Widget>() : nullptr;
    if (!widget) return false;
    const Vector4 edges = widget->Edges();
    const Matrix4 toFrame = Need(frame.Object().Parent()).World().Inverse() * widget->Object().World();
    const Vector3 low = toFrame.Point({edges.x, edges.y, 0}), high = toFrame.Point({edges.z, edges.w, 0});
    frame.SetSize(ToInt(high.x - low.x) + wider, ToInt(high.y - low.y) + higher);
    frame.Object().SetLocalPosition((low + high) * 0.5f + aside);
    return true;
}
