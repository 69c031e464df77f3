/*
 * The arithmetic behind placing, turning and projecting things, with colours, bounds and random
 * numbers beside it. Matrices are stored column by column, as m[column * 4 + row], and in products
 * of matrices or quaternions the right one acts first. Angles come in and go out in degrees and
 * are radians only in between. Input without a usable answer, such as a vector of no length or a
 * matrix without an inverse, gets a fixed result instead of a division by zero.
 */
#include "platform/base/math.h"

#include <charconv>
#include <random>

#include "platform/base/text.h"

// Rounding can push the quotient slightly past 1, where acos gives NaN; hence the clamp. Vectors
// of nearly no length count as 0 degrees apart.
float Angle(const Vector3& a, const Vector3& b) {
    const float lengths = std::sqrt(a.SquareLength() * b.SquareLength());
    if (lengths < 1e-15f) return 0;
    return std::acos(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * kToDegrees;
}

Quaternion operator*(const Quaternion& a, const Quaternion& b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

// Same result as q * p * inverse of q, with fewer multiplications, but only for a q of length 1. A
// quarter turn about y takes {0, 0, 1} to {1, 0, 0}.
Vector3 operator*(const Quaternion& q, const Vector3& p) {
    const Vector3 axis{q.x, q.y, q.z};
    const Vector3 twice = Cross(axis, p) * 2.0f;
    return p + twice * q.w + Cross(axis, twice);
}

// Half the angle, because a quaternion acts on a vector from both sides.
Quaternion Quaternion::AngleAxis(float degrees, const Vector3& axis) {
    const Vector3 unit = axis.Normalized();
    const float half = degrees * kToRadians * 0.5f;
    const float s = std::sin(half);
    return {unit.x * s, unit.y * s, unit.z * s, std::cos(half)};
}

// Turns about z first, then x, then y. ToEuler takes the angles apart in this same order, so the
// two must change together.
Quaternion Quaternion::FromEuler(const Vector3& degrees) {
    return AngleAxis(degrees.y, {0, 1, 0}) * AngleAxis(degrees.x, {1, 0, 0}) * AngleAxis(degrees.z, {0, 0, 1});
}

Quaternion Quaternion::Normalized() const {
    const float length = std::sqrt(x * x + y * y + z * z + w * w);
    return length > 1e-12f ? Quaternion{x / length, y / length, z / length, w / length} : Quaternion{};
}

Quaternion Quaternion::Look(const Vector3& forward, const Vector3& up) {
    const Vector3 f = forward.Normalized();
    if (f.SquareLength() == 0) return {};
    Vector3 r = Cross(up, f).Normalized();
    if (r.SquareLength() == 0) r = Cross({0, 0, f.y > 0 ? -1.0f : 1.0f}, f).Normalized();
    const Vector3 u = Cross(f, r);
    // From the rotation matrix whose columns are right, up and forward.
    const float trace = r.x + u.y + f.z;
    Quaternion q;
    // Each branch first works out a component that is surely not small and divides by it; a fixed
    // choice would divide by nearly 0 for some rotations. Looking along {0, 0, -1} with y up has
    // trace -1 and u.y = 1 as the largest, so s is 4 and the result {0, 1, 0, 0}, a half turn
    // about y.
    if (trace > 0) {
        const float s = std::sqrt(trace + 1.0f) * 2.0f;
        q = {(u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, 0.25f * s};
    } else if (r.x > u.y && r.x > f.z) {
        const float s = std::sqrt(1.0f + r.x - u.y - f.z) * 2.0f;
        q = {0.25f * s, (u.x + r.y) / s, (f.x + r.z) / s, (u.z - f.y) / s};
    } else if (u.y > f.z) {
        const float s = std::sqrt(1.0f + u.y - r.x - f.z) * 2.0f;
        q = {(u.x + r.y) / s, 0.25f * s, (f.y + u.z) / s, (f.x - r.z) / s};
    } else {
        const float s = std::sqrt(1.0f + f.z - r.x - u.y) * 2.0f;
        q = {(f.x + r.z) / s, (f.y + u.z) / s, 0.25f * s, (r.y - u.x) / s};
    }
    return q.Normalized();
}

Quaternion Quaternion::Slerp(const Quaternion& a, const Quaternion& to, float t) {
    t = Clamp01(t);
    Quaternion b = to;
    float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    // A quaternion and its negative are the same rotation; flipping one makes the way between them
    // the short one.
    if (cosine < 0) {
        b = {-b.x, -b.y, -b.z, -b.w};
        cosine = -cosine;
    }
    float from = 1 - t, into = t;
    // Close together, the sine nears 0 and would spoil the division, so the plain weights stay;
    // normalizing at the end makes up for the length.
    if (cosine < 0.9995f) {
        const float angle = std::acos(cosine), sine = std::sin(angle);
        from = std::sin(from * angle) / sine;
        into = std::sin(into * angle) / sine;
    }
    return Quaternion{a.x * from + b.x * into, a.y * from + b.y * into, a.z * from + b.z * into,
                      a.w * from + b.w * into}
        .Normalized();
}

Vector3 Quaternion::ToEuler() const {
    const float sine = std::clamp(2 * (w * x - y * z), -1.0f, 1.0f);
    Vector3 angles{std::asin(sine), 0, 0};
    // With x at 90 degrees up or down, y and z turn about the same line and can't be told apart: y
    // takes the whole turn and z stays 0.
    if (std::fabs(sine) > 0.99999f) {
        angles.y = 2 * std::atan2(y, w);
    } else {
        angles.y = std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y));
        angles.z = std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z));
    }
    // Into 0 up to but not including 360: -30 becomes 330. A tiny negative angle plus 360 rounds
    // to 360 itself, which the last line turns into 0.
    const auto turn = [](float radians) {
        float degrees = std::fmod(radians * kToDegrees, 360.0f);
        if (degrees < 0) degrees += 360.0f;
        return degrees >= 360.0f ? 0.0f : degrees;
    };
    return {turn(angles.x), turn(angles.y), turn(angles.z)};
}

// The columns are the scaled and turned axes, then the position: a point is scaled, turned and
// moved, in that order.
Matrix4 Matrix4::Place(const Vector3& p, const Quaternion& q, const Vector3& s) {
    const Vector3 r = q * Vector3{s.x, 0, 0}, u = q * Vector3{0, s.y, 0}, f = q * Vector3{0, 0, s.z};
    return {{r.x, r.y, r.z, 0, u.x, u.y, u.z, 0, f.x, f.y, f.z, 0, p.x, p.y, p.z, 1}};
}

// The whole vertical angle, in degrees. The view runs along +z, and w receives z for the later
// division. With near 1 and far 3, z = 1 gives -1 / 1 = -1 and z = 3 gives 3 / 3 = 1.
Matrix4 Matrix4::Perspective(float upward, float aspect, float near, float far) {
    const float scale = 1.0f / std::tan(upward * kToRadians * 0.5f);
    Matrix4 result{{scale / aspect, 0, 0, 0, 0, scale, 0, 0, 0, 0, (far + near) / (far - near), 1, 0, 0,
                    -2 * far * near / (far - near), 0}};
    return result;
}

// Half is half the visible height. Depth runs from -1 to 1 here too, but w stays 1, so distance
// changes no sizes.
Matrix4 Matrix4::Orthographic(float half, float aspect, float near, float far) {
    return {{1 / (half * aspect), 0, 0, 0, 0, 1 / half, 0, 0, 0, 0, 2 / (far - near), 0, 0, 0,
             -(far + near) / (far - near), 1}};
}

Matrix4 operator*(const Matrix4& a, const Matrix4& b) {
    Matrix4 result;
    for (int column = 0; column < 4; ++column) {
        for (int row = 0; row < 4; ++row) {
            float sum = 0;
            for (int i = 0; i < 4; ++i) sum += a.m[i * 4 + row] * b.m[column * 4 + i];
            result.m[column * 4 + row] = sum;
        }
    }
    return result;
}

Vector4 Matrix4::Project(const Vector3& p) const {
    return {m[0] * p.x + m[4] * p.y + m[8] * p.z + m[12], m[1] * p.x + m[5] * p.y + m[9] * p.z + m[13],
            m[2] * p.x + m[6] * p.y + m[10] * p.z + m[14], m[3] * p.x + m[7] * p.y + m[11] * p.z + m[15]};
}

// Drops w without dividing by it, so it suits matrices such as Place makes, not a perspective;
// Project keeps w for those.
Vector3 Matrix4::Point(const Vector3& p) const {
    const Vector4 v = Project(p);
    return {v.x, v.y, v.z};
}

// Leaves out the fourth column, as moving doesn't change a direction.
Vector3 Matrix4::Direction(const Vector3& d) const {
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
            m[2] * d.x + m[6] * d.y + m[10] * d.z};
}

Matrix4 Matrix4::Inverse() const {
    // Gauss-Jordan with pivoting; a matrix that has no inverse gives the identity.
    float a[4][8];
    // The matrix on the left, the identity on the right: the steps that turn the left half into
    // the identity turn the right half into the inverse.
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 4; ++column) {
            a[row][column] = m[column * 4 + row];
            a[row][column + 4] = row == column ? 1.0f : 0.0f;
        }
    }
    for (int column = 0; column < 4; ++column) {
        int pivot = column;
        for (int row = column + 1; row < 4; ++row) {
            if (std::fabs(a[row][column]) > std::fabs(a[pivot][column])) pivot = row;
        }
        if (a[pivot][column] == 0) return {};
        std::swap_ranges(a[pivot], a[pivot] + 8, a[column]);
        const float by = a[column][column];
        for (float& cell : a[column]) cell /= by;
        for (int row = 0; row < 4; ++row) {
            if (row == column) continue;
            // Copied first, because the loop overwrites this very cell on its way.
            const float times = a[row][column];
            for (int i = 0; i < 8; ++i) a[row][i] -= times * a[column][i];
        }
    }
    Matrix4 result;
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 4; ++column) result.m[column * 4 + row] = a[row][column + 4];
    }
    return result;
}

Color Color::Hex(uint32_t rrggbb, float alpha) {
    return {static_cast<float>(rrggbb >> 16 & 255) / 255.0f, static_cast<float>(rrggbb >> 8 & 255) / 255.0f,
            static_cast<float>(rrggbb & 255) / 255.0f, alpha};
}

// Six hex digits, or eight with alpha last, and nothing before or after them, not even "#".
// "FF620080" gives the colour FF6200 with alpha 128 / 255, about 0.5.
std::optional<Color> Color::Read(std::string_view digits) {
    uint32_t value = 0;
    const char* end = digits.data() + digits.size();
    const auto [stop, error] = std::from_chars(digits.data(), end, value, 16);
    if (stop != end || error != std::errc()) return std::nullopt;
    if (digits.size() == 6) return Hex(value);
    if (digits.size() == 8) return Hex(value >> 8, static_cast<float>(value & 255) / 255);
    return std::nullopt;
}

// Adding 0.5 rounds to the nearest step: 0.5 becomes 128.
Color32 Color::To32() const {
    const auto part = [](float value) { return static_cast<uint8_t>(ToInt(Clamp01(value) * 255.0f + 0.5f)); };
    return {part(r), part(g), part(b), part(a)};
}

void Bounds::Add(const Vector3& p) {
    if (empty) {
        min = max = p;
        empty = false;
        return;
    }
    min = {std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)};
    max = {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)};
}

// An empty box is skipped, since its corners stand for no point; of others, the two corners are
// enough.
void Bounds::Add(const Bounds& other) {
    if (other.empty) return;
    Add(other.min);
    Add(other.max);
}

namespace Random {
namespace {
std::mt19937& Source() {
    static std::mt19937 source{std::random_device{}()};
    return source;
}
}  // namespace
void Seed(uint32_t seed) { Source().seed(seed); }
// The upper end is left out: Range(1, 4) gives 1, 2 or 3. An empty or reversed range gives from
// and draws nothing, so a seeded sequence doesn't move on.
int32_t Range(int32_t from, int32_t below) {
    return below > from ? std::uniform_int_distribution<int32_t>(from, below - 1)(Source()) : from;
}
float Range(float from, float to) {
    return to > from ? std::uniform_real_distribution<float>(from, to)(Source()) : from;
}
}  // namespace Random
