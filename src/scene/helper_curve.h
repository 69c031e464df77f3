#pragma once
#include "platform/objects/script.h"

// Carries its object along a bent way, then home to its target, and ends with it. All places are local.
class HelperCurve : public Component {
public:
    enum class AXIS : int32_t { X, Y, Z };
    enum class OffsetDir : int32_t { Left, Right, Left_Right };  // the last is either, by chance

    void Started() override { Reset(); }
    void FixedStep() override;
    void Reset();  // back to the start

    Vector3 StartPoint, EndPoint;
    Vector3 MidOffset{0.5f, 0.5f, 0};  // how far along and how far beside the straight way it bends, as shares of it
    AXIS axis = AXIS::X;
    OffsetDir offsetDir = OffsetDir::Left_Right;
    float Speed = 2;  // ways in a second
    Ref<SceneObject> tragetTran;
    Vector3 AddV3{0, 0.8f, 0};

private:
    Vector3 m_middle;
    float m_time = 0;
};
template <>
struct EnumNames<HelperCurve::AXIS> {
    using T = HelperCurve::AXIS;
    static constexpr std::pair<const char*, T> names[] = {{"X", T::X}, {"Y", T::Y}, {"Z", T::Z}};
};
template <>
struct EnumNames<HelperCurve::OffsetDir> {
    using T = HelperCurve::OffsetDir;
    static constexpr std::pair<const char*, T> names[] = {
        {"Left", T::Left}, {"Right", T::Right}, {"Left_Right", T::Left_Right}};
};
