#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/assets/assets.h"
#include "platform/base/math.h"

struct Joint {
    std::string name;
    int32_t parent = -1;  // stands before it
    Vector3 position;     // at rest, as seen from the parent
    Quaternion rotation;
    Vector3 scale{1, 1, 1};
};

// Something that a clip tells on its way. The game's rules wait for these texts: "SkillCast", "Hit", "HitOver" …
struct ClipEvent {
    float time = 0;
    std::string text;
};

struct ClipTrack {
    enum class What : uint8_t { Position, Rotation, Scale };
    int32_t joint = 0;
    What what = What::Position;
    uint32_t times = 0;         // which of the clip's lists
    std::vector<Vector4> keys;  // one for each time
};

struct Clip {
    std::string name;
    float length = 0;
    bool loops = false;
    std::vector<ClipEvent> events;          // by time
    std::vector<std::vector<float>> times;  // tracks share them
    std::vector<ClipTrack> tracks;
};

// The joints of a figure and the clips that move them; shared by all its copies.
class Rig : public Asset {
public:
    struct Place {
        Vector3 position;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
    };

    std::vector<Joint> joints;
    std::vector<Clip> clips;
    std::vector<int32_t> skin;  // the joints that the mesh hangs on, in its order

    const Clip* Find(std::string_view clip) const;
    int32_t FindJoint(std::string_view name) const;  // -1 = none
    // Each joint as seen from its parent at a moment of the clip; joints without a track stand at rest.
    void Sample(const Clip* clip, float time, std::vector<Place>& places) const;

    // The game waits for events of these clips: gives a figure that lacks one of them, or its event, a still one.
    void Complete();
};
