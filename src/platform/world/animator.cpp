/*
 * Runs clips on a figure's joints, with game time kept apart from drawing. Flags, Play and the
 * fallbacks all go through Start, which resets the clock and the event index. Once per AdvanceAll,
 * active animators move their time on and tell the events they passed; this only marks the pose
 * stale. Pose does the costly joint work later, either from PlaceAll when something hangs on a
 * figure's places, or from JointMatrices when matrices are asked for. A listener may start another
 * clip in the middle of an advance, so Advance checks for that after each event.
 */
#include "platform/world/animator.h"

#include "platform/objects/clock.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "platform/world/camera.h"
#include "platform/world/mesh.h"

SCRIPT(Animator, (rig, placeJoints, places), ())

namespace {
constexpr float kBlend = 0.12f;     // seconds from the last pose into the next clip
constexpr float kForgotten = 0.4f;  // nobody remembers an older pose

// Made on first use and never deleted, so it can be used at any point of static set-up or
// shutdown.
std::vector<Animator*>& Running() {
    static auto* running = new std::vector<Animator*>;
    return *running;
}
const FrameHook kAdvance(FrameMoment::Clips, &Animator::AdvanceAll);
const FrameHook kPlace(FrameMoment::Animation, &Animator::PlaceAll);
}  // namespace

// ---- Parameters

std::vector<std::string> Animator::Parameters() const {
    std::vector<std::string> names;
    for (const Clip& clip : rig ? rig->clips : std::vector<Clip>{}) names.push_back(clip.name);
    if (ClipOf("skill")) names.insert(names.end(), {"skill", "skillType"});
    return names;
}

bool Animator::Has(std::string_view name) const { return ClipOf(name == "skillType" ? "skill" : name) != nullptr; }

const Clip* Animator::ClipOf(std::string_view name) const {
    if (!rig) return nullptr;
    if (name != "skill") return rig->Find(name);
    // Zero and negative types ask for "skill1"; a type whose clip the rig lacks ends there too.
    const Clip* chosen = rig->Find("skill" + ToText(std::max(m_skillType, 1)));
    return chosen ? chosen : rig->Find("skill1");
}

void Animator::SetBool(std::string_view name, bool value) {
    const Clip* clip = ClipOf(name);
    // A name without a clip is not stored, so GetBool stays false for it.
    if (!clip) return;
    // Erasing first keeps each name in the list once and moves a flag that is set again to the
    // end, where FallBack looks first.
    std::erase(m_flags, name);
    if (value) {
        m_flags.emplace_back(name);
        // Setting the flag of a loop that is already running leaves it undisturbed; a clip that
        // does not loop starts over.
        if (clip != m_clip || !clip->loops) Start(clip, name, 0);
    } else if (m_parameter == name) {
        FallBack(name == "skill");
    }
}

bool Animator::GetBool(std::string_view name) const {
    return std::find(m_flags.begin(), m_flags.end(), name) != m_flags.end();
}

void Animator::SetInt(std::string_view name, int32_t value) {
    if (name != "skillType" || value == m_skillType) return;
    m_skillType = value;
    // The flag is often set before the number: the running skill changes with it.
    if (value > 0 && m_parameter == "skill" && ClipOf("skill") != m_clip) Start(ClipOf("skill"), "skill", 0);
}

int32_t Animator::GetInt(std::string_view name) const { return name == "skillType" ? m_skillType : 0; }

void Animator::FallBack(bool fromSkill) {
    if (!m_flags.empty()) {
        // A copy, because Start receives it as a view while m_flags may still change later.
        const std::string flag = m_flags.back();
        Start(ClipOf(flag), flag, 0);
        return;
    }
    const char* rest = fromSkill && ClipOf("fightidle") ? "fightidle" : "idle";
    Start(ClipOf(rest), rest, 0);
}

// ---- The running clip

void Animator::Start(const Clip* clip, std::string_view parameter, float time) {
    if (!m_seen.empty() && m_sinceSeen < kForgotten) m_from = m_seen;
    m_age = 0;
    // Lets Advance notice a start made by a listener, even one of the same clip.
    ++m_starts;
    m_clip = clip;
    m_parameter = parameter;
    m_time = time;
    m_rounds = 0;
    // Events before the start time are skipped, but one exactly on it is still told: starting a 2
    // s clip at 1.0 s drops an event at 0.8 and keeps one at 1.0.
    m_nextEvent = 0;
    m_isPosed = false;
    while (clip && m_nextEvent < clip->events.size() && clip->events[m_nextEvent].time < time) ++m_nextEvent;
}

void Animator::Play(std::string_view name, int32_t /*layer*/, float normalizedTime) {
    // Copied because the name may be a view of m_parameter, which Start overwrites.
    const std::string parameter(name.empty() ? std::string_view(m_parameter) : name);
    if (const Clip* clip = ClipOf(parameter)) Start(clip, parameter, Clamp01(normalizedTime) * clip->length);
}

const std::string& Animator::ClipName() const {
    static const std::string kNone;
    return m_clip ? m_clip->name : kNone;
}

float Animator::ClipLength() const { return m_clip ? m_clip->length : 0; }

float Animator::NormalizedTime() const {
    // No clip, or one without length, counts as played through, so waiting for 1 ends at once.
    if (!m_clip || m_clip->length <= 0) return 1;
    // A 2 s loop in its third round at 0.5 s gives 2.25. A clip that does not loop grows past 1 as
    // well, since m_time is not capped.
    return static_cast<float>(m_rounds) + m_time / m_clip->length;
}

void Animator::Rebind() {
    m_isInitialized = true;
    m_flags.clear();
    m_skillType = 0;
    // Both poses must go before Start, which would otherwise take m_seen as the pose to blend
    // from.
    m_seen.clear();  // at once, without a blend
    m_from.clear();
    Start(ClipOf("idle"), "idle", 0);
}

void Animator::Created() {
    if (!m_clip) Start(ClipOf("idle"), "idle", 0);
}

void Animator::Enabled() {
    Running().push_back(this);
    if (m_isInitialized) {
        // Shown again, perhaps as another unit's body: what was asked for before no longer counts, but a clip that was
        // cut short plays on, since somebody may wait for its end.
        m_flags.clear();
        if (!m_clip || (!m_clip->loops && m_time >= m_clip->length)) Start(ClipOf("idle"), "idle", 0);
    }
    m_isInitialized = true;
}

void Animator::Disabled() { std::erase(Running(), this); }

// A living listener takes the text alone; otherwise the first component with an operation of that
// name gets it. The list is copied, so that operation may change the object's components.
void Animator::Tell(const std::string& text) {
    if (m_listener.IsAlive()) {
        Guard("clip event", [&] { m_listener(text); });
        return;
    }
    for (Component* component : std::vector(Object().Components())) {
        const ScriptOperation* operation = FindOperation(*component, text);
        if (!operation) continue;
        Guard("clip event", [&] { operation->Call(*component, &Object(), text); });
        return;
    }
}

void Animator::Advance(float seconds) {
    if (!m_clip) return;
    m_age += seconds;
    m_sinceSeen += seconds;
    // The pose stays valid only if nothing moved. At speed 0 a running blend still changes it,
    // because m_age grows by unscaled seconds.
    m_isPosed = m_isPosed && (seconds == 0 || (m_speed == 0 && m_from.empty()));
    seconds *= m_speed;
    m_time += seconds;
    const uint32_t starts = m_starts;
    while (true) {
        while (m_nextEvent < m_clip->events.size() && m_clip->events[m_nextEvent].time <= m_time) {
            // The index moves on before the call: if the listener starts a clip, Start's own index
            // must stand.
            Tell(m_clip->events[m_nextEvent++].text);
            if (starts != m_starts || !IsActive() || IsOver()) return;  // the listener chose another clip
        }
        // A long step may cross the end: at 0.9 s of a 1 s loop, a step of 0.3 tells the events up
        // to the end, wraps to 0.2 and tells those up to there. Without the length check a loop of
        // length 0 would never leave here.
        if (!m_clip->loops || m_clip->length <= 0 || m_time < m_clip->length) return;
        m_time -= m_clip->length;
        m_nextEvent = 0;
        ++m_rounds;
    }
}

void Animator::AdvanceAll() {
    static std::vector<Animator*> all;
    all = Running();  // listeners show, hide and destroy figures
    const float seconds = Clock::Delta();
    for (Animator* animator : all) {
        if (animator->IsActive()) animator->Advance(seconds);
    }
}

void Animator::PlaceAll() {
    // Weapons and wings hang on places, which must stand right before anything is drawn.
    std::vector<std::pair<Frustum, const Camera*>> views;
    for (const Camera* camera : Camera::InDrawingOrder()) views.emplace_back(*camera, camera);
    for (Animator* animator : Running()) {
        if (animator->m_isPosed) continue;
        const bool bears = std::any_of(animator->places.begin(), animator->places.end(),
                                       [](const auto& place) { return place && place->ChildCount() > 0; });
        // Figures with nothing on their places wait for JointMatrices to pose them.
        if (!bears) continue;
        const auto* renderer = animator->Object().Get<MeshRenderer>();
        // Without a renderer there are no bounds to test, so the figure counts as seen.
        const bool isSeen = !renderer || std::any_of(views.begin(), views.end(), [&](const auto& view) {
            return view.second->Sees(animator->Object().Layer()) && view.first.Touches(renderer->WorldBounds());
        });
        if (isSeen) animator->Pose();
    }
}

// ---- Joints

void Animator::AddPlace(int32_t joint, SceneObject& place) {
    placeJoints.push_back(joint);
    places.push_back(&place);
    // At rest, until the first pose.
    Rig::Place at;
    // Climbs from the joint to the root, wrapping the result in each parent: (0,1,0) under an
    // unturned, unscaled parent at (0,2,0) becomes (0,3,0).
    for (int32_t i = joint; i >= 0; i = rig->joints[static_cast<std::size_t>(i)].parent) {
        const Joint& own = rig->joints[static_cast<std::size_t>(i)];
        at.position = own.position + own.rotation * Scale(own.scale, at.position);
        at.rotation = own.rotation * at.rotation;
    }
    place.SetLocalPosition(at.position);
    place.SetLocalRotation(at.rotation);
}

void Animator::Pose() {
    m_isPosed = true;
    // The time of a finished clip runs on past its length, so its last moment is held here.
    const float time = m_clip ? std::min(m_time, m_clip->length) : 0;
    rig->Sample(m_clip, time, m_joints);
    // At 0.03 s the part is 0.25, a quarter of the way to the new clip. Scale is not blended and
    // comes from the new clip at once.
    if (m_age < kBlend && m_from.size() == m_joints.size()) {
        const float part = m_age / kBlend;
        for (std::size_t i = 0; i < m_joints.size(); ++i) {
            m_joints[i].position = Lerp(m_from[i].position, m_joints[i].position, part);
            m_joints[i].rotation = Quaternion::Slerp(m_from[i].rotation, m_joints[i].rotation, part);
        }
    } else {
        m_from.clear();
    }
    // Saved before the parents are applied below, since the next blend mixes joints as seen from
    // their parents.
    m_seen = m_joints;
    m_sinceSeen = 0;
    // Parents must come before their children in the rig, as each joint builds on a parent already
    // in the object's space.
    for (std::size_t i = 0; i < m_joints.size(); ++i) {
        const int32_t parent = rig->joints[i].parent;
        if (parent < 0) continue;
        const Rig::Place& above = m_joints[static_cast<std::size_t>(parent)];
        Rig::Place& own = m_joints[i];
        own.position = above.position + above.rotation * Scale(above.scale, own.position);
        own.rotation = above.rotation * own.rotation;
        own.scale = Scale(above.scale, own.scale);
    }
    // Empty means stale: JointMatrices rebuilds them on the next request.
    m_matrices.clear();
    for (std::size_t i = 0; i < places.size() && i < placeJoints.size(); ++i) {
        SceneObject* place = places[i];
        if (!place) continue;
        const Rig::Place& joint = m_joints[static_cast<std::size_t>(placeJoints[i])];
        place->SetLocalPosition(joint.position);
        place->SetLocalRotation(joint.rotation);
    }
}

const std::vector<Matrix4>& Animator::JointMatrices(const Mesh& mesh) {
    if (!rig) return m_matrices;
    if (!m_isPosed) Pose();
    if (!m_matrices.empty()) return m_matrices;
    m_matrices.resize(std::min(rig->skin.size(), mesh.inverseBind.size()));
    for (std::size_t i = 0; i < m_matrices.size(); ++i) {
        const Rig::Place& joint = m_joints[static_cast<std::size_t>(rig->skin[i])];
        // Read from the right: the inverse bind takes a vertex into the joint's own space, then
        // the joint's present place carries it into the object's.
        m_matrices[i] = Matrix4::Place(joint.position, joint.rotation, joint.scale) * mesh.inverseBind[i];
    }
    return m_matrices;
}
