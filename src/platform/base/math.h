/*
 * Small value types for vectors, rotations, matrices, colours, boxes and rays, with the short
 * arithmetic inline and the longer functions only declared. A position, a Quaternion and a scale
 * go into a Matrix4 through Place, and points and directions then pass through that matrix. Where
 * a type has ==, it compares the fields exactly, without tolerance, so two results reached by
 * different sums may differ in the last bit.
 */
#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <optional>
#include <string_view>

// Axes: x right, y up, z forward; a positive yaw turns +z to +x. Single precision throughout.
inline constexpr float kPi = 3.14159265358979f;
// Angles are in degrees at the interfaces here; multiply by this before std::sin and its like,
// which take radians.
inline constexpr float kToRadians = kPi / 180.0f;
inline constexpr float kToDegrees = 180.0f / kPi;

struct Vector2 {
    float x = 0, y = 0;
    friend Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend Vector2 operator*(Vector2 a, float f) { return {a.x * f, a.y * f}; }
    friend bool operator==(const Vector2&, const Vector2&) = default;
    float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vector3 {
    float x = 0, y = 0, z = 0;
    friend Vector3 operator+(const Vector3& a, const Vector3& b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Vector3 operator-(const Vector3& a, const Vector3& b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Vector3 operator*(const Vector3& a, float f) { return {a.x * f, a.y * f, a.z * f}; }
    friend Vector3 operator*(float f, const Vector3& a) { return a * f; }
    // A zero divisor gives infinities or NaN, so Normalized tests the length before it divides.
    friend Vector3 operator/(const Vector3& a, float f) { return {a.x / f, a.y / f, a.z / f}; }
    Vector3 operator-() const { return {-x, -y, -z}; }
    Vector3& operator+=(const Vector3& b) { return *this = *this + b; }
    Vector3& operator-=(const Vector3& b) { return *this = *this - b; }
    friend bool operator==(const Vector3&, const Vector3&) = default;
    // Enough to compare distances when the limit is squared too: {3, 0, 4} gives 25, and only
    // Length pays for the root, 5.
    float SquareLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SquareLength()); }
    // A vector of length 1e-5 or less, or with a NaN in it, comes back as zero, so the result is
    // not always of length 1. {3, 0, 4} gives {0.6, 0, 0.8}.
    Vector3 Normalized() const {
        const float length = Length();
        return length > 1e-5f ? *this / length : Vector3{};
    }
};
inline float Dot(const Vector3& a, const Vector3& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
// The order matters, as swapping the two turns the sign. With these axes up times forward gives
// right: {0, 1, 0} and {0, 0, 1} make {1, 0, 0}.
inline Vector3 Cross(const Vector3& a, const Vector3& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(const Vector3& a, const Vector3& b) { return (a - b).Length(); }
inline Vector3 Scale(const Vector3& a, const Vector3& b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
// In degrees, 0 to 180.
float Angle(const Vector3& a, const Vector3& b);

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;
    friend bool operator==(const Vector4&, const Vector4&) = default;
};

struct Quaternion {
    // The default is no rotation. A quaternion and its negative turn alike, yet == tells them
    // apart.
    float x = 0, y = 0, z = 0, w = 1;
    friend bool operator==(const Quaternion&, const Quaternion&) = default;
    // Turns by z, then x, then y; degrees.
    static Quaternion FromEuler(const Vector3& degrees);
    static Quaternion AngleAxis(float degrees, const Vector3& axis);
    static Quaternion Look(const Vector3& forward, const Vector3& up = {0, 1, 0});
    static Quaternion Slerp(const Quaternion& from, const Quaternion& to, float t);
    Vector3 ToEuler() const;  // each 0 <= a < 360
    // Flips the axis and keeps w, which undoes the turn only for a quaternion of length 1;
    // normalize first when products have drifted.
    Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion Normalized() const;
};
Quaternion operator*(const Quaternion& a, const Quaternion& b);
Vector3 operator*(const Quaternion& rotation, const Vector3& point);

// Column major, as the graphics interface takes it: m[column * 4 + row].
struct Matrix4 {
    // The identity: the ones stand at 0, 5, 10 and 15, where column and row are equal.
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    static Matrix4 Place(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
    static Matrix4 Perspective(float upwardDegrees, float aspect, float near, float far);  // looks along +z
    static Matrix4 Orthographic(float halfHeight, float aspect, float near, float far);
    Matrix4 Inverse() const;
    Vector3 Point(const Vector3& p) const;      // with translation
    Vector3 Direction(const Vector3& d) const;  // without
    Vector4 Project(const Vector3& p) const;    // all four parts
};
Matrix4 operator*(const Matrix4& a, const Matrix4& b);

struct Color32 {
    uint8_t r = 255, g = 255, b = 255, a = 255;
    friend bool operator==(const Color32&, const Color32&) = default;
};

// Each part 0 to 1.
struct Color {
    // Opaque white by default, which leaves the other factor of a product as it is.
    float r = 1, g = 1, b = 1, a = 1;
    friend bool operator==(const Color&, const Color&) = default;
    friend Color operator*(const Color& x, const Color& y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
    static Color Hex(uint32_t rrggbb, float alpha = 1.0f);
    static std::optional<Color> Read(std::string_view digits);  // RRGGBB or RRGGBBAA
    Color32 To32() const;
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    friend bool operator==(const Rect&, const Rect&) = default;
    // The near edges belong to the rectangle and the far ones don't, so neighbours never both
    // claim a point: x = 0 with width 10 takes 0 but not 10. A width or height of zero holds
    // nothing.
    bool Contains(Vector2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
};

struct Bounds {
    Vector3 min, max;
    // Tells a box that holds nothing from one around the origin alone, since min and max are zero
    // in both. Center and Size don't look at it.
    bool empty = true;
    Vector3 Center() const { return (min + max) * 0.5f; }
    Vector3 Size() const { return max - min; }
    void Add(const Vector3& point);
    void Add(const Bounds& other);
    friend bool operator==(const Bounds&, const Bounds&) = default;
};

struct Ray {
    Vector3 origin, direction;
};

inline float Clamp01(float value) { return std::clamp(value, 0.0f, 1.0f); }
// t is held to 0 to 1, so this never runs past the ends: from 10 to 20 with t = 1.5 gives 20.
inline float Lerp(float a, float b, float t) { return a + (b - a) * Clamp01(t); }
inline Vector3 Lerp(const Vector3& a, const Vector3& b, float t) { return a + (b - a) * Clamp01(t); }
inline Color Lerp(const Color& a, const Color& b, float t) {
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

namespace Random {
// The argument types pick the overload: two ints come here, two floats go to the next one, and a
// mix such as Range(0, 1.5f) is ambiguous and doesn't compile.
int32_t Range(int32_t from, int32_t below);  // the upper bound is never given
float Range(float from, float to);
void Seed(uint32_t seed);
}  // namespace Random
