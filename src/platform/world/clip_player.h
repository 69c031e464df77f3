#pragma once
#include "platform/objects/component.h"
#include "platform/world/rig.h"

// Moves scene objects by clips: cameras, doors, boxes. It has one clip by default and fades from one into another.
// Texts in a clip call the operations of that name on its object. A layout's clips stand in a file beside it:
//     <Clips> <Clip name="kaibaoxiang" length="0.9">
//         <Move object="Box" what="Scale" keys="0,1,1,1;0.2,1.2,0.8,1;0.4,1,1,1"/>   time, x, y, z; Rotation in degrees
//         <Event time="0.4" text="ShowEffectOpen"/>
//     </Clip> </Clips>
class ClipPlayer : public Component {
public:
    static constexpr int32_t kOrder = 1000;  // after the game's own frame calls

    std::shared_ptr<Rig> rig;
    std::vector<Ref<SceneObject>>
        targets;  // one for each joint, absent ones are left alone; none given = found by name
    std::string defaultClip;

    // An unknown clip changes nothing.
    void Play(std::string_view clip = {}) { CrossFade(clip, 0); }
    void CrossFade(std::string_view clip, float seconds = 0.4f);
    void Stop() { m_clip = nullptr; }  // things stay where they are
    bool IsPlaying(std::string_view clip = {}) const;
    float Length(std::string_view clip = {}) const;

    void Created() override;
    void Frame() override;

private:
    const Clip* Find(std::string_view clip) const;

    const Clip* m_clip = nullptr;
    float m_time = 0;
    float m_fade = 0;
    std::size_t m_nextEvent = 0;
    std::vector<Rig::Place> m_from;  // where things stood when the clip began
};
