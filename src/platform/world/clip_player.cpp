#include "platform/world/clip_player.h"

#include "platform/objects/clock.h"
#include "platform/objects/scene_object.h"

SCRIPT(ClipPlayer, (rig, targets, defaultClip), ())

const Clip* ClipPlayer::Find(std::string_view clip) const {
    return rig ? rig->Find(clip.empty() ? std::string_view(defaultClip) : clip) : nullptr;
}

void ClipPlayer::CrossFade(std::string_view name, float seconds) {
    const Clip* clip = Find(name);
    if (!clip) return;
    m_clip = clip;
    m_time = 0;
    m_fade = seconds;
    m_nextEvent = 0;
    m_from.assign(targets.size(), {});
    for (std::size_t i = 0; i < targets.size(); ++i) {
        if (const SceneObject* target = targets[i]) {
            m_from[i] = {target->LocalPosition(), target->LocalRotation(), target->LocalScale()};
        }
    }
}

bool ClipPlayer::IsPlaying(std::string_view clip) const {
    return m_clip && (clip.empty() || m_clip->name == clip) && (m_clip->loops || m_time < m_clip->length);
}

float ClipPlayer::Length(std::string_view name) const {
    const Clip* clip = Find(name);
    return clip ? clip->length : 0;
}

void ClipPlayer::Frame() {
    if (!m_clip || (!m_clip->loops && m_time >= m_clip->length)) return;
    m_time += Clock::Delta();
    if (m_clip->loops && m_clip->length > 0 && m_time >= m_clip->length) {
        m_time = std::fmod(m_time, m_clip->length);
        m_nextEvent = 0;
    }

    static std::vector<Rig::Place> places;
    rig->Sample(m_clip, std::min(m_time, m_clip->length), places);
    const float part = m_fade > 0 ? Clamp01(m_time / m_fade) : 1;
    for (const ClipTrack& track : m_clip->tracks) {
        const auto i = static_cast<std::size_t>(track.joint);
        SceneObject* target = i < targets.size() ? targets[i].Get() : nullptr;
        if (!target) continue;
        const Rig::Place &from = m_from[i], &to = places[i];
        switch (track.what) {
            case ClipTrack::What::Position: target->SetLocalPosition(Lerp(from.position, to.position, part)); break;
            case ClipTrack::What::Rotation:
                target->SetLocalRotation(Quaternion::Slerp(from.rotation, to.rotation, part));
                break;
            case ClipTrack::What::Scale: target->SetLocalScale(Lerp(from.scale, to.scale, part)); break;
        }
    }

    const Clip* clip = m_clip;
    while (m_clip == clip && m_nextEvent < clip->events.size() && clip->events[m_nextEvent].time <= m_time) {
        const std::string& text = clip->events[m_nextEvent++].text;
        Object().Notify(Notice::Event, text);
        for (Component* component : std::vector(Object().Components())) {
            if (const ScriptOperation* operation = FindOperation(*component, text)) {
                Guard("clip event", [&] { operation->Call(*component, &Object(), text); });
                break;
            }
        }
    }
}
