#pragma once
#include "platform/widgets/widget.h"

class Camera;
class Renderer;

// A window onto a small stage. What stands there is drawn as one picture, in the widget's turn among the others: so it
// is covered, cut and faded like them. No other camera sees it.
class ModelView : public Widget {
public:
    // Things stand on it in metres, their feet at its origin, and look at the viewer.
    SceneObject& Stage();
    void Turn(float degrees);  // about the upright axis

    // For the drawing room: brings the stage up to date. Null while there is nothing to see.
    Camera* Prepare();
    static const std::vector<ModelView*>& Shown();
    std::shared_ptr<Texture> MainTexture() const override { return m_picture; }

    void Enabled() override;
    void Disabled() override;

    float m_metres = 2.4f;  // that its height shows
    float m_across = 0;     // that its width shall show; what stands there gets a quarter smaller for it at most
    float m_foot = 0;       // so many units above its lower edge the feet stand
    float m_turned = 0;     // 180 shows the back
    bool m_fits = false;    // things of any size fill it: its middle, or from where the feet stand

protected:
    void OnFill(Geometry& geometry) override;

private:
    bool IsCentred() const { return m_fits && m_foot == 0; }
    void Place();
    void Fit(const std::vector<Renderer*>& renderers);

    Ref<SceneObject> m_stage;
    Ref<Camera> m_camera;
    std::shared_ptr<Texture> m_picture;  // drawn by the graphics interface, without pixels here
    std::size_t m_fitted = 0;            // things that it was made to fit,
    Ref<Renderer> m_firstFitted;         // and the first of them
};

// Beside it, TurnFigure lets a finger turn what is shown.
