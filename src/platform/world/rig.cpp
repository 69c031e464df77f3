/*
 * Finds clips and joints by name, works out how the joints stand at a moment of a clip, and adds
 * the clips and events that a figure lacks. A pose begins as the rest pose, and the clip's tracks
 * then overwrite what they move. Adding clips can move the others in memory, so pointers from Find
 * don't outlast Complete.
 */
#include "platform/world/rig.h"

// The first clip of that name wins, null when there is none. The pointer leads into clips and
// holds until that list changes.
const Clip* Rig::Find(std::string_view name) const {
    const auto found = std::find_if(clips.begin(), clips.end(), [&](const Clip& clip) { return clip.name == name; });
    return found == clips.end() ? nullptr : &*found;
}

int32_t Rig::FindJoint(std::string_view name) const {
    const auto found = std::find_if(joints.begin(), joints.end(), [&](const Joint& j) { return j.name == name; });
    return found == joints.end() ? -1 : static_cast<int32_t>(found - joints.begin());
}

// The time is taken as it is: before the first key the first one holds, after the last key the
// last one, so looping is up to the caller.
void Rig::Sample(const Clip* clip, float time, std::vector<Place>& places) const {
    places.resize(joints.size());
    // Written anew each time, so nothing of an earlier pose in the same list shines through, and a
    // null clip gives the rest pose.
    for (std::size_t i = 0; i < joints.size(); ++i)
        places[i] = {joints[i].position, joints[i].rotation, joints[i].scale};
    if (!clip) return;

    struct Between {
        std::size_t key = 0, next = 0;
        float part = 0;
    };
    // Kept between calls to save allocating it for each pose, so calls must not overlap.
    static std::vector<Between> found;  // for each list of times
    found.assign(clip->times.size(), {});
    for (std::size_t i = 0; i < clip->times.size(); ++i) {
        const auto& times = clip->times[i];
        // The first key later than the time. With keys at 0, 0.5 and 1 and the time 0.6 it is
        // number 2, so the pose lies between keys 1 and 2, a fifth of the way. The key before it
        // is never later than the time, so the division below can't be by zero, even with doubled
        // keys.
        const auto after = static_cast<std::size_t>(std::upper_bound(times.begin(), times.end(), time) - times.begin());
        if (after == 0) continue;
        found[i].key = found[i].next = after - 1;
        if (after == times.size()) continue;
        found[i].next = after;
        found[i].part = (time - times[after - 1]) / (times[after] - times[after - 1]);
    }
    for (const ClipTrack& track : clip->tracks) {
        const Between& at = found[track.times];
        const Vector4 &a = track.keys[at.key], &b = track.keys[at.next];
        const float t = at.part;
        const Vector4 value{a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, a.z + (b.z - a.z) * t, a.w + (b.w - a.w) * t};
        Place& place = places[static_cast<std::size_t>(track.joint)];
        switch (track.what) {
            case ClipTrack::What::Position: place.position = {value.x, value.y, value.z}; break;
            // Neighbouring keys lie close together and on one side: the straight way does.
            case ClipTrack::What::Rotation:
                // The straight way cuts the corner and shortens the quaternion: halfway between
                // two rotations 90 degrees apart its length is about 0.92.
                place.rotation = Quaternion{value.x, value.y, value.z, value.w}.Normalized();
                break;
            case ClipTrack::What::Scale: place.scale = {value.x, value.y, value.z}; break;
        }
    }
}

// Goes by names and texts alone, so a second call adds nothing.
void Rig::Complete() {
    struct Needed {
        const char* clip;
        float length;
        std::vector<std::pair<float, const char*>> events;  // the first one as a share of the length
    };
    static const std::vector<Needed> kNeeded = [] {
        std::vector<Needed> all{{"idle", 2, {}},
                                {"move", 0.7f, {}},
                                {"fightidle", 1, {}},
                                {"hit", 0.35f, {{0.95f, "HitOver"}}},
                                {"dead", 1, {{0.98f, "DeadOver"}}},
                                {"deadOver", 1, {}}};
        for (const char* skill : {"skill1", "skill2", "skill3", "skill4", "skill5"}) {
            // In a clip of 0.8 seconds these come at 0.24, 0.36 and 0.776.
            all.push_back({skill, 0.8f, {{0.3f, "SkillCast"}, {0.45f, "Hit"}, {0.97f, "EnterFightIdle"}}});
        }
        return all;
    }();
    for (const Needed& needed : kNeeded) {
        auto clip = std::find_if(clips.begin(), clips.end(), [&](const Clip& c) { return c.name == needed.clip; });
        if (clip == clips.end()) {
            const std::string_view name = needed.clip;
            // Without tracks, so Sample leaves the figure at rest for as long as it plays.
            clips.push_back({needed.clip, needed.length, name == "idle" || name == "move" || name == "fightidle"});
            // The push may have moved the whole list, which makes the old iterator useless.
            clip = clips.end() - 1;
        }
        for (const auto& [share, text] : needed.events) {
            const auto is = [&, text = text](const ClipEvent& event) { return event.text == text; };
            if (std::any_of(clip->events.begin(), clip->events.end(), is)) continue;
            // A share of the clip's own length, not of the needed one: "Hit" falls at 0.9 in a
            // skill of 2 seconds.
            clip->events.push_back({share * clip->length, text});
        }
        // New events were put at the end, but the list has to run by time. Those at the same time
        // keep their order.
        std::stable_sort(clip->events.begin(), clip->events.end(),
                         [](const ClipEvent& a, const ClipEvent& b) { return a.time < b.time; });
    }
}
