/*
 * Moves an object in two stages, one fixed step at a time. Reset sets the middle point of a
 * quadratic Bezier curve; FixedStep follows the curve until m_time passes 1, then halves the gap
 * to the target.
 */
#include "scene/helper_curve.h"

#include <random>

#include "platform/objects/clock.h"
#include "platform/objects/scene_object.h"

SCRIPT(HelperCurve, (StartPoint, EndPoint, MidOffset, axis, offsetDir, Speed, tragetTran, AddV3), ())

void HelperCurve::Reset() {
    static std::minstd_rand s_chance(std::random_device{}());
    constexpr Vector3 kAxes[] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
    const bool isLeft = offsetDir == OffsetDir::Left || (offsetDir == OffsetDir::Left_Right && s_chance() % 2 == 0);
    const Vector3 way = EndPoint - StartPoint;
    // From (0, 0, 0) to (0, 0, 10) with axis X and both shares 0.5, Right puts m_middle at (0, 5,
    // 5) and Left at (0, -5, 5).
    const Vector3 side = Cross(way, kAxes[static_cast<std::size_t>(axis)]) * (isLeft ? -1.0f : 1.0f);
    m_middle = StartPoint + way * MidOffset.x + side.Normalized() * way.Length() * MidOffset.y;
    m_time = 0;
    Object().SetLocalPosition(StartPoint);
}

void HelperCurve::FixedStep() {
    constexpr float kHome = 0.2f;
    if (m_time <= 1) {
        m_time += Clock::Delta() * Speed;
        const float left = 1 - m_time;
        const Vector3 place =
            StartPoint * (left * left) + m_middle * (2 * m_time * left) + EndPoint * (m_time * m_time);
        // The step that overshoots 1 would leave the curve, so it lands on EndPoint.
        return Object().SetLocalPosition(m_time > 1 ? EndPoint : place);
    }
    const Vector3 at = Object().LocalPosition();
    if (!tragetTran || Distance(at, tragetTran->LocalPosition() + AddV3) <= kHome) return Object().Destroy();
    Object().SetLocalPosition((at + tragetTran->LocalPosition() + Vector3{0, 0.8f, 0}) * 0.5f);
}
