/*
 * Draws particles without keeping any of them. StepAll moves one clock for each enabled system,
 * and AppendTo works out each particle anew from the system's seed, its number and its time of
 * birth, then has Painter write its triangles. Play, Pause and Stop change only the state, the
 * clock and m_end, after which nothing is born. For looks that stay where they were born, StepAll
 * also records the object's past places, which PlaceAt reads. LeaveTrail hands what is still in
 * the air to an object of its own.
 */
#include "platform/world/particles.h"

#include "platform/objects/clock.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "platform/world/camera.h"
#include "platform/world/navigation.h"

SCRIPT(ParticleSystem,
       (look, materials, order, duration, startDelay, startLifetime, startSize, startSpeed, emissionRate, loop, emits,
        playsAtOnce, playbackSpeed),
       ())
SCRIPT(Spin, (speed), ())

namespace {
constexpr int kMost = 400;  // particles of one system in the air

std::vector<ParticleSystem*>& Systems() {
    static auto* systems = new std::vector<ParticleSystem*>;
    return *systems;
}
const FrameHook kStep(FrameMoment::Animation, &ParticleSystem::StepAll);

// The same numbers for the same particle in every frame.
class Dice {
public:
    // The multiplication spreads neighbouring numbers over all bits before they meet the seed. The
    // first throw is thrown away, so that the state is mixed once before it counts.
    Dice(uint32_t seed, uint32_t particle) : m_state(seed ^ particle * 0x9E3779B9u) { operator()(); }
    float operator()() {
        m_state = m_state * 747796405u + 2891336453u;
        const uint32_t word = ((m_state >> ((m_state >> 28) + 4)) ^ m_state) * 277803737u;
        // The 24 bits kept fit a float exactly, so the result runs from 0 to just below 1.
        return static_cast<float>((word >> 22 ^ word) >> 8) / 16777216.0f;
    }
    float operator()(const Vector2& range) { return range.x + (range.y - range.x) * operator()(); }

private:
    uint32_t m_state;
};

float Part(float value, float of) { return of != 0 ? value / of : 1; }
float Smooth(float t) {
    t = Clamp01(t);
    return t * t * (3 - 2 * t);
}
}  // namespace

const std::vector<ParticleSystem*>& ParticleSystem::All() { return Systems(); }

void ParticleSystem::SetLook(std::shared_ptr<ParticleLook> newLook) {
    // The fields take the upper ends of the look's ranges, and AppendTo divides by the same ends,
    // so an unchanged field scales by 1. The look must not be null, as it is read at once.
    look = std::move(newLook);
    duration = look->time;
    startDelay = look->delay;
    startLifetime = look->life.y;
    startSize = look->size.y;
    startSpeed = look->speed.y;
    emissionRate = look->rate;
    loop = look->loop;
}

// ---- Playing

void ParticleSystem::Enabled() {
    Systems().push_back(this);
    m_state = State::Stopped;
    m_time = m_end = 0;
    if (playsAtOnce) PlayOne();
}

void ParticleSystem::Disabled() { std::erase(Systems(), this); }

void ParticleSystem::Each(bool withChildren, void (ParticleSystem::*call)()) {
    (this->*call)();
    if (!withChildren) return;
    for (ParticleSystem* below : Object().AllBelow<ParticleSystem>()) {
        // The list may hold this system too, which has had its call already.
        if (below != this) (below->*call)();
    }
}
void ParticleSystem::Play(bool withChildren) { Each(withChildren, &ParticleSystem::PlayOne); }
void ParticleSystem::Pause(bool withChildren) { Each(withChildren, &ParticleSystem::PauseOne); }
void ParticleSystem::Stop(bool withChildren) { Each(withChildren, &ParticleSystem::StopOne); }

void ParticleSystem::PlayOne() {
    // Only a stopped or spent system starts afresh, with a new seed and its clock at 0; a paused
    // one goes on with the same particles. The past places must go with the old clock, since
    // PlaceAt needs their times in rising order.
    if (m_state == State::Stopped || !IsAliveOne()) {
        static uint32_t seed = 0;
        m_seed = ++seed * 2654435761u;
        m_time = 0;
        m_past.clear();
    }
    m_state = State::Playing;
    m_end = std::numeric_limits<float>::max();
}
void ParticleSystem::PauseOne() {
    // A stopped system must not become paused, or its last particles would hang in the air:
    // StepAll leaves out paused ones.
    if (m_state == State::Playing) m_state = State::Paused;
}
void ParticleSystem::StopOne() {
    // A second stop must not move m_end, or particles due since the first one would appear after
    // all.
    if (m_state == State::Stopped) return;
    m_state = State::Stopped;
    m_end = m_time;
}

void ParticleSystem::LeaveTrail() const {
    if (!look || !look->stays || m_past.empty() || !IsActive() || !IsAliveOne()) return;
    SceneObject* object = SceneObject::Create("Trail");
    object->SetLayer(Object().Layer());
    // The new object has no parent, so the world's place, rotation and scale go in as its local
    // ones.
    object->SetLocalPosition(Object().Position());
    object->SetLocalRotation(Object().Rotation());
    object->SetLocalScale(Object().WorldScale());
    auto* trail = object->Add<ParticleSystem>();
    CopyFields(*trail, const_cast<ParticleSystem&>(*this), {});
    trail->m_state = State::Stopped;
    trail->m_time = m_time;
    // Nothing new is born from here on, or from an earlier stop, while the particles in the air
    // live out their time.
    trail->m_end = std::min(m_end, m_time);
    trail->m_seed = m_seed;
    trail->m_past = m_past;
    trail->m_isTrail = true;
}

bool ParticleSystem::IsAliveOne() const {
    if (m_time >= m_end + startLifetime) return false;
    if (loop) return true;
    // The last birth plus the longest life. With a delay of 0.5, a duration of 2 and a lifetime of
    // 1 that is 3.5 with a steady rate, but 1.5 for a burst alone.
    return m_time < startDelay + (emissionRate > 0 ? duration : 0) + startLifetime;
}

bool ParticleSystem::IsAlive(bool withChildren) const {
    if (IsAliveOne()) return true;
    if (!withChildren) return false;
    const auto below = Object().AllBelow<ParticleSystem>(false);
    return std::any_of(below.begin(), below.end(), [](const ParticleSystem* one) { return one->IsAliveOne(); });
}

void ParticleSystem::StepAll() {
    const float seconds = Clock::Delta();
    for (ParticleSystem* system : Systems()) {
        if (system->m_state == State::Paused) continue;
        // Stopped systems go on too, so that their last particles can finish.
        system->m_time += seconds * system->playbackSpeed;
        if (system->m_isTrail) {
            if (!system->IsAliveOne()) system->Object().Destroy();
            continue;
        }
        if (!system->look || !system->look->stays) continue;
        auto& past = system->m_past;
        past.push_back({system->m_time, system->Object().Position()});
        // Drops 16 at a time, so the list goes from 65 to 49 and isn't shifted in every frame.
        if (past.size() > 64) past.erase(past.begin(), past.begin() + 16);
    }
}

// ---- Drawing

Vector3 ParticleSystem::PlaceAt(float time) const {
    const auto after =
        std::lower_bound(m_past.begin(), m_past.end(), time, [](const Past& past, float t) { return past.time < t; });
    // Times after the last record give the present place, times before the first the oldest one
    // known. Between two records the place is mixed: x 2 at 1.0 and x 4 at 1.1 give 3 at 1.05. The
    // earlier record lies strictly before time, so the division is never by 0.
    if (after == m_past.end()) return Object().Position();
    if (after == m_past.begin()) return after->position;
    const Past& before = *(after - 1);
    return Lerp(before.position, after->position, (time - before.time) / (after->time - before.time));
}

const Bounds& ParticleSystem::WorldBounds() const {
    m_bounds = {};
    if (!look || !IsAliveOne()) return m_bounds;
    // Drag bounds the flight at speed / drag however long it lasts: a speed of 6 with a drag of 3
    // gets no further than 2. The min below takes the plain speed times lifetime where that is
    // shorter.
    const float flown = std::fabs(startSpeed) * (look->drag > 0 ? 1 / look->drag : startLifetime);
    const float reach = look->radius + look->height + std::min(flown, std::fabs(startSpeed) * startLifetime) +
                        startSize * std::max({look->grow.x, look->grow.y, 0.1f}) * std::max(look->stretch, 1.0f) +
                        std::fabs(look->gravity) * startLifetime * startLifetime * 0.5f;
    const Vector3 half = Vector3{1, 1, 1} * (reach * std::fabs(Object().WorldScale().x));
    const Vector3 middle = Object().Position();
    m_bounds.Add(middle - half);
    m_bounds.Add(middle + half);
    for (const Past& past : m_past) {
        // Particles born longer ago are gone, so their places no longer widen the box.
        if (past.time < m_time - startLifetime) continue;
        m_bounds.Add(past.position - half);
        m_bounds.Add(past.position + half);
    }
    return m_bounds;
}

namespace {
// Where a particle is, how large and how bright, and the two directions in which it spreads.
struct Sprite {
    // x and y reach from the middle to the edges, so a quad is twice as wide as x is long.
    Vector3 middle, x, y;
    Color color;
    float alpha = 1;
    float inner = 0, soft = 1;
};

class Painter {
public:
    Painter(const ParticleLook& look, std::vector<ParticleVertex>& out) : m_look(look), m_out(out) {}

    void Quad(const Sprite& s) {
        Corner(s, -1, -1);
        Corner(s, 1, -1);
        Corner(s, 1, 1);
        Corner(s, 1, 1);
        Corner(s, -1, 1);
        Corner(s, -1, -1);
    }

    // Two faces, one of them in the shade.
    void Shard(const Sprite& s) {
        for (const float side : {-0.55f, 0.55f}) {
            const float shade = side < 0 ? 1.0f : 0.62f;
            for (const Vector2 at : {Vector2{0, 1}, Vector2{side, 0.1f}, Vector2{0, -1}}) {
                Plain(s.middle + s.x * at.x + s.y * at.y, s, shade, 1);
            }
        }
    }

    void Beam(const Sprite& s) {
        // A beam stands on its middle instead of lying around it: up runs from 0 to 1, and the
        // light fades to nothing at the top.
        const auto corner = [&](float side, float up) {
            m_out.push_back({s.middle + s.x * side + s.y * up, Paint(s, 1, 1 - up), {side, 0}, 0, 1});
        };
        for (const auto& [side, up] :
             {std::pair{-1.0f, 0.0f}, {1.0f, 0.0f}, {1.0f, 1.0f}, {1.0f, 1.0f}, {-1.0f, 1.0f}, {-1.0f, 0.0f}}) {
            corner(side, up);
        }
    }

    // Grows from its tail to its head, then the tail catches up. The outer edge is sharp and bright, the inner one
    // fades.
    void Slash(const Sprite& s, float t) {
        constexpr int kPieces = 24;
        // The head arrives at t 0.45 and the tail sets out at 0.25. At 0.25 the head has done 0.58
        // of the way, so an arc of 90 degrees spans from -45 to about 7.
        const float head = Smooth(t / 0.45f), tail = Smooth((t - 0.25f) / 0.75f);
        struct Rib {
            Vector3 outer, edge, inner;
            float alpha;
        };
        const auto rib = [&](int i) {
            const float share = static_cast<float>(i) / kPieces;
            const float angle = (tail + (head - tail) * share - 0.5f) * m_look.arc * kToRadians;
            const Vector3 way = s.x * std::sin(angle) + s.y * std::cos(angle);
            // 0 at both ends, so the slash runs out in points, and 1 at a share of 0.25, which is
            // rib 6 of 24 counted from the tail.
            const float body = std::sin(std::sqrt(share) * kPi);  // thickest near the tail's end of the head
            return Rib{s.middle + way, s.middle + way * (1 - 0.06f * body),
                       s.middle + way * (1 - (0.06f + m_look.width) * body), body};
        };
        Rib last = rib(0);
        for (int i = 1; i <= kPieces; ++i) {
            const Rib next = rib(i);
            const auto band = [&](const Vector3& a, const Vector3& b, const Vector3& c, const Vector3& d, float outer,
                                  float inner) {
                Plain(a, s, 1, last.alpha * outer);
                Plain(b, s, 1, next.alpha * outer);
                Plain(c, s, 1, next.alpha * inner);
                Plain(c, s, 1, next.alpha * inner);
                Plain(d, s, 1, last.alpha * inner);
                Plain(a, s, 1, last.alpha * outer);
            };
            band(last.outer, next.outer, next.edge, last.edge, 0.25f, 1);
            band(last.edge, next.edge, next.inner, last.inner, 1, 0);
            last = next;
        }
    }

private:
    Color32 Paint(const Sprite& s, float shade, float share) const {
        const float alpha = s.alpha * share;
        // The colour is multiplied by alpha here, for blending that expects it so. With light at 1
        // the alpha written is 0 and the particle only adds to what is behind it; with light at 0
        // it covers by its full alpha.
        return Color{s.color.r * shade * alpha, s.color.g * shade * alpha, s.color.b * shade * alpha,
                     alpha * (1 - m_look.light)}
            .To32();
    }
    void Corner(const Sprite& s, float u, float v) {
        m_out.push_back({s.middle + s.x * u + s.y * v, Paint(s, 1, 1), {u, v}, s.inner, s.soft});
    }
    void Plain(const Vector3& position, const Sprite& s, float shade, float share) {
        m_out.push_back({position, Paint(s, shade, share), {0, 0}, 0, 1});
    }

    const ParticleLook& m_look;
    std::vector<ParticleVertex>& m_out;
};
}  // namespace

void ParticleSystem::AppendTo(const Camera& camera, std::vector<ParticleVertex>& triangles) const {
    if (!look || !IsAliveOne()) return;
    const ParticleLook& l = *look;
    const Matrix4& world = Object().World();
    const float scale = std::fabs(Object().WorldScale().x);
    const SceneObject& eye = camera.Object();
    const Vector3 eyeX = eye.Right(), eyeY = eye.Up(), eyeZ = eye.Forward(), eyePlace = eye.Position();
    const Vector3 up = Object().Up();
    // Worked out once for the system, not for each particle, as it can take five height lookups.
    const Quaternion lean = l.flat && !camera.orthographic ? Navigation::Lean(Object().Position()) : Quaternion{};
    const float sizes = Part(startSize, l.size.y) * scale, speeds = Part(startSpeed, l.speed.y),
                lives = Part(startLifetime, l.life.y);
    Painter painter(l, triangles);

    const auto draw = [&](uint32_t index, float born) {
        if (!emits || born + startDelay > m_end) return;
        // Each throw must come in the same order in every frame, or the particle would jump. The
        // conditions that decide on a throw below therefore hang on the look alone, not on the age
        // or the camera.
        Dice dice(m_seed, index);
        const float life = dice(l.life) * lives, age = m_time - startDelay - born;
        if (age < 0 || age >= life) return;
        const float t = age / life;

        // Throwing the cosine instead of the angle spreads the directions evenly over the cone.
        // With a spread of 60 degrees a throw of 0.5 gives acos(0.75), about 41 degrees, and not
        // 30.
        const float angle = dice() * 2 * kPi, tilt = std::acos(1 - dice() * (1 - std::cos(l.spread * kToRadians))),
                    around = dice() * 2 * kPi;
        Vector3 out{std::sin(angle), 0, std::cos(angle)};
        if (l.ball) {
            const float y = dice() * 2 - 1, side = std::sqrt(1 - y * y);
            out = {out.x * side, y, out.z * side};
        }
        Vector3 way{std::sin(tilt) * std::sin(around), std::cos(tilt), std::sin(tilt) * std::cos(around)};
        way = Lerp(way, out, l.outward).Normalized();
        const float speed = dice(l.speed) * speeds;
        // The root fills a disc evenly: the inner half of the radius has a quarter of the area and
        // gets a quarter of the throws. The last term is the way flown by now, with a speed that
        // fades by exp(-drag * age).
        Vector3 place = out * (l.radius * (l.fills ? std::sqrt(dice()) : 1)) + Vector3{0, l.height * dice(), 0} +
                        way * (speed * (l.drag > 0 ? (1 - std::exp(-l.drag * age)) / l.drag : age));
        if (l.orbit != 0) {
            const Quaternion turned = Quaternion::AngleAxis(l.orbit * age, {0, 1, 0});
            place = turned * place;
            way = turned * way;
        }
        const float fall = l.gravity * scale;

        Sprite s;
        // With stays, the particle keeps to where the object was at its birth; otherwise it moves
        // along with the object.
        s.middle = l.stays ? PlaceAt(born + startDelay) + world.Direction(place) : world.Point(place);
        if (l.flat) s.middle = Object().Position() + lean * (s.middle - Object().Position());
        // Taken off after all turning, so that things fall straight down however the object or the
        // ground leans.
        s.middle.y -= fall * age * age * 0.5f;
        if (l.near > 0)
            s.middle += (camera.orthographic ? -eyeZ : (eyePlace - s.middle).Normalized()) * (l.near * scale);
        s.color = l.end.a > 0 ? Lerp(l.color, l.end, t) : l.color;
        s.alpha =
            s.color.a * (l.fade.x > 0 ? Clamp01(t / l.fade.x) : 1) * (l.fade.y > 0 ? Clamp01((1 - t) / l.fade.y) : 1);
        // Grows fast at first and then slower: halfway through its life a particle has done 0.75
        // of its growth.
        const float size = dice(l.size) * sizes * Lerp(l.grow.x, l.grow.y, 1 - (1 - t) * (1 - t));
        const float roll = ((l.tumbles ? dice() * 360 : 0) + l.spin * age) * kToRadians;
        const Vector3 x = l.flat ? lean * Object().Right() : eyeX, y = l.flat ? lean * Object().Forward() : eyeY;
        s.x = (x * std::cos(roll) + y * std::sin(roll)) * size;
        s.y = (y * std::cos(roll) - x * std::sin(roll)) * size;

        switch (l.shape) {
            case ParticleShape::Glow: painter.Quad(s); break;
            case ParticleShape::Dot:
                s.soft = 0.12f;
                painter.Quad(s);
                break;
            case ParticleShape::Ring:
                // A width of 0.2 gives inner 0.9 and soft 0.1; the lower limit keeps soft above 0
                // for the thinnest rings.
                s.soft = std::max(l.width * 0.5f, 0.01f);
                s.inner = 1 - l.width * 0.5f;
                painter.Quad(s);
                break;
            case ParticleShape::Shard: painter.Shard(s); break;
            case ParticleShape::Slash: painter.Slash(s, t); break;
            case ParticleShape::Streak:
            case ParticleShape::Beam: {
                const bool isBeam = l.shape == ParticleShape::Beam;
                const Vector3 toEye = camera.orthographic ? -eyeZ : eyePlace - s.middle;
                Vector3 along = up;
                // The speed at this moment, with drag and fall counted in, so a streak points
                // along its curve. The cross product below then turns its broad side to the
                // camera, in place of the roll set above.
                if (!isBeam) along = world.Direction(way * speed * std::exp(-l.drag * age)) - Vector3{0, fall * age, 0};
                along = along.Normalized();
                s.x = Cross(along, toEye).Normalized() * size;
                s.y = along * (size * l.stretch);
                isBeam ? painter.Beam(s) : painter.Quad(s);
                break;
            }
        }
    };

    const float now = m_time - startDelay;
    if (now < 0) return;
    if (l.count > 0) {
        // The lower limit keeps a looping system without a duration from dividing by 0.
        const float round = loop ? std::max(duration, 0.05f) : std::numeric_limits<float>::max();
        const int last = loop ? static_cast<int>(now / round) : 0;
        // Goes back only to rounds that may still have particles in the air: at 5, with a lifetime
        // of 3 and rounds of 2, these are 1 and 2, born at 2 and 4.
        const int first = loop ? std::max(0, static_cast<int>((now - startLifetime) / round)) : 0;
        for (int turn = first; turn <= last; ++turn) {
            for (int i = 0; i < std::min(l.count, kMost); ++i) {
                draw(static_cast<uint32_t>(turn * l.count + i), loop ? static_cast<float>(turn) * round : 0);
            }
        }
    }
    if (emissionRate > 0) {
        const float until = loop ? now : std::min(now, duration);
        const auto last = static_cast<int>(until * emissionRate);
        // At 2.04, with a rate of 10 and a lifetime of 1, this draws numbers 10 to 19, born from
        // 1.05 to 1.95. When more are due, the newest 400 are drawn. The numbers start at 0x10000
        // to keep their throws apart from those of the first bursts.
        const int first = std::max({0, static_cast<int>((now - startLifetime) * emissionRate), last - kMost});
        for (int i = first; i < last; ++i) {
            draw(static_cast<uint32_t>(i) + 0x10000u, (static_cast<float>(i) + 0.5f) / emissionRate);
        }
    }
}

void Spin::Frame() {
    // Multiplied on the right, so the object spins about its own axes, by speed for each second.
    Object().SetLocalRotation(Object().LocalRotation() * Quaternion::FromEuler(speed * Clock::Delta()));
}
