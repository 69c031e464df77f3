/*
 * Raises a control over a veil by changing its panel's depth, host and layers, and keeps the old
 * depth and layers in a component on that control, whose Destroyed puts them back.
 */
#include "platform/widgets/lifted.h"

#include "platform/widgets/panel_drawing.h"

void Lifted::Above(DrawPanel& veil, SceneObject* control) {
    SceneObject& object = Need(control);
    // An earlier lift ends first; otherwise INT32_MIN would be saved below as the control's own
    // depth.
    End(&object);
    auto* lifted = object.Add<Lifted>();
    auto* panel = object.Get<DrawPanel>();
    lifted->m_hadPanel = panel != nullptr;
    if (!panel) panel = object.Add<DrawPanel>();
    lifted->m_depth = panel->Depth();
    panel->SetDepth(INT32_MIN);  // what lies in panels on the veil, a pointing hand say, stays above the control
    panel->SetHost(&veil);
    // The veil's camera may see another layer.
    const int32_t layer = UiLayer(veil.Object());
    object.Visit(true, [&](SceneObject& each) {
        if (each.Layer() != layer) lifted->m_layers.emplace_back(&each, each.Layer());
        each.SetLayer(layer);
        return true;
    });
}

void Lifted::End(SceneObject* control) {
    if (auto* lifted = control ? control->Get<Lifted>() : nullptr) lifted->Remove();
}

void Lifted::Destroyed() {
    for (const auto& [object, layer] : m_layers) {
        // The object may have been destroyed while it was lifted.
        if (object) object->SetLayer(layer);
    }
    auto* panel = Object().Get<DrawPanel>();
    if (!panel) return;
    if (!m_hadPanel) return panel->Remove();
    panel->SetHost(nullptr);
    panel->SetDepth(m_depth);
}
