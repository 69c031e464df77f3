#pragma once
#include <memory>
#include <vector>

#include "platform/assets/assets.h"
#include "platform/world/mesh.h"

class Camera;

enum class ParticleShape : int32_t {
    Glow,  // a soft disc
    Dot,   // a disc with a clear edge
    Ring,
    Shard,   // a small cut stone
    Streak,  // along its way
    Beam,    // upright light
    Slash,   // a crescent that sweeps round
};

// How the particles of one kind are born, move and look, in data/effects/*.effect. Pairs are the least and the most.
// Lengths are in the object's units, angles in degrees, "up" is the object's own.
class ParticleLook : public Asset {
public:
    ParticleShape shape = ParticleShape::Glow;
    Vector3 at, turn;  // of the object that carries them

    int32_t count = 0;  // born at once, in each round when it loops; 1 when there is no rate either
    float rate = 0;     // born in each second
    float delay = 0, time = 1;
    bool loop = false;
    Vector2 life{1, 1};

    float radius = 0;    // born on a circle round the middle,
    bool fills = false;  // or anywhere inside it,
    bool ball = false;   // or on a ball
    float height = 0;    // and up to so much higher
    float spread = 0;    // fly up, leaning so far aside (180 = everywhere),
    float outward = 0;   // 1 = straight away from the middle
    Vector2 speed;
    float gravity = 0, drag = 0;
    float orbit = 0;     // round the middle, in a second
    bool stays = false;  // where it was born, when the object moves on

    Vector2 size{1, 1};
    Vector2 grow{1, 1};   // times its size at birth and at death
    float stretch = 1;    // times as long as wide: streaks and beams
    float spin = 0;       // in a second
    bool tumbles = true;  // begins at any angle
    float near = 0;       // drawn so much closer to the eye, out of a body that it stands in
    bool flat = false;    // lies on the ground instead of facing the camera
    float arc = 200;      // of a slash
    float width = 0.2f;   // of a ring's or slash's band

    Color color, end{0, 0, 0, 0};  // at birth and death; an end without alpha = the same
    float light = 0.4f;            // 1 adds light, 0 covers
    Vector2 fade{0.1f, 0.5f};      // shares of its life in which it comes and goes
};

// Triangles to be drawn as they stand, in one call: r = length(uv),
//     share = clamp((1 - r) / soft, 0, 1) * clamp((r - inner) / soft + 1, 0, 1),  pixel = color * share * share,
// blended as premultiplied: pixel + below * (1 - pixel.a). No light, no depth written.
struct ParticleVertex {
    Vector3 position;
    Color32 color;
    Vector2 uv;
    float inner = 0, soft = 1;
};

// Particles of one kind. Where each of them is follows from the time alone: what is not drawn costs nothing.
class ParticleSystem : public Renderer {
public:
    std::shared_ptr<ParticleLook> look;
    float duration = 1, startDelay = 0, startLifetime = 1, startSize = 1, startSpeed = 0, emissionRate = 0;
    bool loop = false;
    bool emits = true;
    bool playsAtOnce = true;  // whenever it is shown
    float playbackSpeed = 1;

    void SetLook(std::shared_ptr<ParticleLook> newLook);

    void Play(bool withChildren = true);  // goes on when paused, else from the start unless it is playing
    void Pause(bool withChildren = true);
    void Stop(bool withChildren = true);  // no new ones; those in the air live on
    // What is in the air fades where it is, though its object goes: the trail of a bolt that has hit.
    void LeaveTrail() const;
    float Time() const { return m_time; }
    bool IsPlaying() const { return m_state == State::Playing; }
    bool IsStopped() const { return m_state == State::Stopped; }
    bool IsAlive(bool withChildren = true) const;

    const Bounds& WorldBounds() const override;
    void AppendTo(const Camera& camera, std::vector<ParticleVertex>& triangles) const;

    void Enabled() override;
    void Disabled() override;

    static const std::vector<ParticleSystem*>& All();  // the enabled ones
    static void StepAll();                             // called by the loop only

private:
    enum class State : uint8_t { Stopped, Playing, Paused };
    struct Past {
        float time;
        Vector3 position;
    };

    void Each(bool withChildren, void (ParticleSystem::*call)());
    void PlayOne();
    void PauseOne();
    void StopOne();
    bool IsAliveOne() const;
    Vector3 PlaceAt(float time) const;

    State m_state = State::Stopped;
    float m_time = 0;
    float m_end = 0;         // no births from here on
    bool m_isTrail = false;  // ends with its last particle
    uint32_t m_seed = 1;
    std::vector<Past> m_past;
    mutable Bounds m_bounds;
};

// Turns its object for ever; degrees in a second.
class Spin : public Component {
public:
    Vector3 speed{0, 30, 0};
    void Frame() override;
};
