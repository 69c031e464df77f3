/*
 * Reads clips from XML into a rig and plays them on scene objects. Loading collects a joint for
 * each object that a clip moves, and Created finds the object for each joint by name, so both
 * lists share their indices. CrossFade picks a clip and notes where the objects stand; Frame then
 * moves the time on, blends from those places into the clip and tells the events that have come
 * due. The current clip is a pointer into the rig, so the rig must stay while one is set.
 */
#include "platform/world/clip_player.h"

#include "platform/objects/clock.h"
#include "platform/objects/scene_object.h"
#include "platform/world/xml_reader.h"

SCRIPT(ClipPlayer, (rig, targets, defaultClip), ())

namespace {
constexpr std::pair<std::string_view, ClipTrack::What> kMoves[] = {{"Position", ClipTrack::What::Position},
                                                                   {"Rotation", ClipTrack::What::Rotation},
                                                                   {"Scale", ClipTrack::What::Scale}};

ClipTrack ReadMove(const XmlReader& file, const pugi::xml_node& node, Rig& rig, Clip& clip) {
    const std::string object = node.attribute("object").value(), what = node.attribute("what").value();
    const auto move =
        std::find_if(std::begin(kMoves), std::end(kMoves), [&](const auto& m) { return m.first == what; });
    // The lines below read through move, so they rely on Fail not returning.
    if (object.empty() || move == std::end(kMoves)) file.Fail(node, "needs an object, and Position, Rotation or Scale");
    // An object gets its joint at its first mention, and later clips of the same file find that
    // joint again.
    if (rig.FindJoint(object) < 0) rig.joints.push_back({object});
    // The track notes the index of its row of times, so this has to come before the row is added
    // below.
    ClipTrack track{rig.FindJoint(object), move->second, static_cast<uint32_t>(clip.times.size()), {}};
    std::vector<Vector4> keys;  // time, x, y, z
    file.Read(node, "keys", keys);
    std::vector<float>& times = clip.times.emplace_back();
    for (const Vector4& key : keys) {
        // Equal times are refused as well, so 0, 0.5, 0.5 fails and neighbouring keys have a gap
        // between them.
        if (!times.empty() && key.x <= times.back()) file.Fail(node, "the keys' times must grow");
        times.push_back(key.x);
        // The file gives angles, the track holds a quaternion. For the other two kinds the fourth
        // number stays 0.
        const Quaternion turn = Quaternion::FromEuler({key.y, key.z, key.w});
        track.keys.push_back(track.what == ClipTrack::What::Rotation ? Vector4{turn.x, turn.y, turn.z, turn.w}
                                                                     : Vector4{key.y, key.z, key.w, 0});
    }
    if (keys.empty()) file.Fail(node, "has no keys");
    return track;
}

std::shared_ptr<Asset> LoadClips(const std::string&, std::string text) {
    const XmlReader file(text, "Clips");
    auto rig = std::make_shared<Rig>();
    for (const pugi::xml_node& node : file.Root().children("Clip")) {
        Clip clip;
        file.Read(node, "name", clip.name);
        file.Read(node, "length", clip.length);
        file.Read(node, "loops", clip.loops);
        for (const pugi::xml_node& move : node.children("Move"))
            clip.tracks.push_back(ReadMove(file, move, *rig, clip));
        for (const pugi::xml_node& event : node.children("Event")) {
            file.Read(event, "time", clip.events.emplace_back().time);
            clip.events.back().text = event.attribute("text").value();
        }
        // Frame goes through the events with one rising index and needs them in order of time.
        // Those of the same time keep their order in the file.
        std::stable_sort(clip.events.begin(), clip.events.end(),
                         [](const ClipEvent& a, const ClipEvent& b) { return a.time < b.time; });
        if (clip.length <= 0) file.Fail(node, "needs a length");
        rig->clips.push_back(std::move(clip));
    }
    return rig;
}
const AssetKind kClips(".clips", &LoadClips);
}  // namespace

void ClipPlayer::Created() {
    // Targets that are already there are kept; adding to them would break the match with the
    // joints.
    if (!rig || !targets.empty()) return;
    for (const Joint& joint : rig->joints) {
        // A joint whose object is not found still gets its entry, or the later indices would
        // shift. Frame passes over it.
        targets.push_back(joint.name == Object().Name() ? &Object() : Object().FindBelow(joint.name));
    }
}

const Clip* ClipPlayer::Find(std::string_view clip) const {
    return rig ? rig->Find(clip.empty() ? std::string_view(defaultClip) : clip) : nullptr;
}

void ClipPlayer::CrossFade(std::string_view name, float seconds) {
    const Clip* clip = Find(name);
    // An unknown name leaves the current clip running.
    if (!clip) return;
    m_clip = clip;
    m_time = 0;
    m_fade = seconds;
    m_nextEvent = 0;
    // The fade starts from where the objects stand now, whatever put them there, so breaking off
    // another fade makes no jump.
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
    // A clip that has run out no longer touches its targets, so other code may move them.
    if (!m_clip || (!m_clip->loops && m_time >= m_clip->length)) return;
    m_time += Clock::Delta();
    if (m_clip->loops && m_clip->length > 0 && m_time >= m_clip->length) {
        // Keeps what ran over: 1.05 s in a clip of 1 s goes on at 0.05, so loops do not drift.
        m_time = std::fmod(m_time, m_clip->length);
        m_nextEvent = 0;
    }

    // Shared by all players to save memory; its contents count only until the blending below is
    // done.
    static std::vector<Rig::Place> places;
    rig->Sample(m_clip, std::min(m_time, m_clip->length), places);
    // 0.1 s into a fade of 0.4 s gives a quarter of the way. Without a fade the clip counts in
    // full at once.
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
    // An event may start another clip through CrossFade, and the rest of the old clip's events
    // must then stay untold. The index moves on before the calls, so that a reset by CrossFade is
    // not overwritten.
    while (m_clip == clip && m_nextEvent < clip->events.size() && clip->events[m_nextEvent].time <= m_time) {
        const std::string& text = clip->events[m_nextEvent++].text;
        Object().Notify(WidgetNotice::Event, text);
        // Goes through a copy, since the operation may change the object's components. The first
        // component that has an operation of this name gets the call.
        for (Component* component : std::vector(Object().Components())) {
            if (const ScriptOperation* operation = FindOperation(*component, text)) {
                Guard("clip event", [&] { operation->Call(*component, &Object(), text); });
                break;
            }
        }
    }
}
