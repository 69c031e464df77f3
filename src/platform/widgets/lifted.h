#pragma once
#include "platform/widgets/draw_panel.h"

// Shows a control directly above a veil, and lets it be touched there, without taking it from its place:
//     Lifted::Above(veil, button);  …  Lifted::End(button);
class Lifted : public Component {
public:
    static void Above(DrawPanel& veil, SceneObject* control);
    static void End(SceneObject* control);

    void Destroyed() override;

private:
    bool m_hadPanel = false;
    int32_t m_depth = 0;
    std::vector<std::pair<Ref<SceneObject>, int32_t>> m_layers;
};
