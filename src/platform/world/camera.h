#pragma once
#include "platform/objects/component.h"

enum class ClearFlags : int32_t { Sky = 1, Color = 2, Depth = 3, Nothing = 4 };

// Looks along its object's +z. Drawn in the order of depth.
class Camera : public Component {
public:
    float depth = 0;
    int32_t layerMask = -1;  // bit n = layer n
    ClearFlags clearFlags = ClearFlags::Sky;
    Color background{0, 0, 0, 1};
    float nearPlane = 0.3f, farPlane = 1000;
    bool orthographic = false;
    float orthographicSize = 5;  // half the height
    float fieldOfView = 60;      // upright, degrees
    Rect viewport{0, 0, 1, 1};   // fractions of the screen, from the lower left
    float grey = 0;              // share of the picture's colour taken out
    float mask = 0;              // darkens the picture towards its corners, the less the higher; 0 = not at all
    // Sees only what stands below that object; nobody else sees anything on this layer.
    static constexpr int32_t kStageLayer = 26;
    Ref<SceneObject> stage;

    void Created() override;
    void Destroyed() override;

    static Camera* Main();                         // the enabled one of the object named "Main Camera", else the first
    static std::vector<Camera*> InDrawingOrder();  // active ones

    void CopyFrom(const Camera& other);
    Matrix4 View() const;
    Matrix4 Projection() const;
    // Screen points are pixels from the lower left, viewport points fractions; z is the depth, 0 or less = behind.
    Vector3 WorldToScreen(const Vector3& point) const;
    Vector3 ScreenToWorld(const Vector3& point) const;
    Vector3 WorldToViewport(const Vector3& point) const;
    Vector3 ViewportToWorld(const Vector3& point) const;
    Ray ScreenRay(Vector2 point) const;
    bool Sees(int32_t layer) const { return layerMask >> (layer & 31) & 1; }
};

// What a camera sees of the world, made once for many questions.
class Frustum {
public:
    explicit Frustum(const Camera& camera);
    bool Touches(const Bounds& bounds) const;

private:
    std::array<Vector4, 6> m_planes;  // a point is inside when x, y, z times it, plus w, is not below 0
};

// The picture's size in pixels. A window or a tool sets it.
namespace Screen {
int32_t Width();
int32_t Height();
void SetSize(int32_t width, int32_t height);
}  // namespace Screen
