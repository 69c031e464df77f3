#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/objects/component.h"
#include "platform/world/rig.h"

class Mesh;

// Plays a figure's clips. Time, lengths and events run in every active copy, drawn or not: the game's rules hang on
// them. Joints are worked out only for what is drawn.
class Animator : public Component {
public:
    std::shared_ptr<Rig> rig;
    std::vector<int32_t> placeJoints;  // the joints that the places follow
    std::vector<Ref<SceneObject>> places;

    // Flags and numbers: the clips' names, "skill" and "skillType". Setting a flag true starts its clip at once;
    // "skill" picks its clip by "skillType". Setting the running clip's flag false falls back to a flag still true,
    // else idle (after a skill, the fighting stance).
    std::vector<std::string> Parameters() const;
    bool Has(std::string_view parameter) const;
    void SetBool(std::string_view name, bool value);
    bool GetBool(std::string_view name) const;
    void SetInt(std::string_view name, int32_t value);
    int32_t GetInt(std::string_view name) const;

    // Starts a clip at a share of its length; without a name the running one anew.
    void Play(std::string_view clip = {}, int32_t layer = 0, float normalizedTime = 0);
    void SetSpeed(float speed) { m_speed = std::max(speed, 0.0f); }
    float Speed() const { return m_speed; }
    const std::string& ClipName() const;
    float ClipLength() const;      // of the running clip, right after it was started too; seconds at speed 1
    float NormalizedTime() const;  // 1 and more = played through at least once
    bool IsInitialized() const { return m_isInitialized; }
    void Rebind();  // back to idle, without flags

    // The one listener of the clips' texts. Without one, a text that names an operation of the object calls that.
    void SetListener(Callback<void(std::string)> listener) { m_listener = std::move(listener); }

    void AddPlace(int32_t joint, SceneObject& place);
    const std::vector<Matrix4>& JointMatrices(const Mesh& mesh);

    void Created() override;
    void Enabled() override;
    void Disabled() override;

    static void AdvanceAll();  // called by the loop only
    static void PlaceAll();

private:
    const Clip* ClipOf(std::string_view parameter) const;
    void Start(const Clip* clip, std::string_view parameter, float time);
    void FallBack(bool fromSkill);
    void Advance(float seconds);
    void Tell(const std::string& text);
    void Pose();

    const Clip* m_clip = nullptr;
    std::string m_parameter;           // that started the clip
    std::vector<std::string> m_flags;  // the true ones, last set last
    int32_t m_skillType = 0;
    float m_speed = 1;
    float m_time = 0;
    int32_t m_rounds = 0;
    std::size_t m_nextEvent = 0;
    uint32_t m_starts = 0;
    std::vector<Rig::Place> m_seen;  // the last pose, each joint as seen from its parent
    std::vector<Rig::Place> m_from;  // the pose that blends out
    float m_sinceSeen = 0, m_age = 0;
    bool m_isInitialized = false;
    bool m_isPosed = false;
    Callback<void(std::string)> m_listener;
    std::vector<Rig::Place> m_joints;  // in the object's space
    std::vector<Matrix4> m_matrices;
};
