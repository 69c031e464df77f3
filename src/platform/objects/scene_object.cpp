/*
 * Keeps the tree of objects with their components, from creation to freeing. Whatever decides if a
 * component runs leads to RefreshRunning, which enters it in the Loop or takes it out and tells it
 * so. World matrices are cached: Moved marks a subtree as stale and World computes again when
 * asked. Destruction goes in stages: EndAll takes the tree out and makes references read as
 * absent, RunDestroyed tells the components, and the Loop frees the memory at the end of the
 * frame.
 */
#include "platform/objects/scene_object.h"

#include <typeinfo>

#include "platform/objects/loop.h"

SceneObject* SceneObject::Create(std::string name, SceneObject* parent) {
    auto* object = new SceneObject;
    object->m_name = std::move(name);
    object->m_parent = parent;
    (parent ? parent->m_children : Scene::Top()).push_back(object);
    // Below a hidden parent the object begins hidden. Nobody needs telling, as it has no
    // components yet.
    object->m_active = !parent || parent->m_active;
    return object;
}

// ---- The tree

bool SceneObject::Visit(bool withHidden, const std::function<bool(SceneObject&)>& see) const {
    // Goes depth first, parents before children. A hidden object is skipped with all below it but
    // doesn't end the walk; a false from see ends it altogether.
    if (!withHidden && !m_active) return true;
    if (!see(const_cast<SceneObject&>(*this))) return false;
    // By index, because see may add children to this object, which are then visited too.
    for (std::size_t i = 0; i < m_children.size(); ++i) {
        if (!m_children[i]->Visit(withHidden, see)) return false;
    }
    return true;
}

SceneObject* SceneObject::Find(std::string_view path) const {
    const SceneObject* at = this;
    // Takes one name per round: "a/b" goes to the first child named a, then to its first child
    // named b. Hidden objects are found as well, an empty path gives this object, and a missing
    // name gives null.
    while (at && !path.empty()) {
        const auto end = path.find('/');
        const std::string_view name = path.substr(0, end);
        const auto found = std::find_if(at->m_children.begin(), at->m_children.end(),
                                        [&](const SceneObject* child) { return child->m_name == name; });
        at = found == at->m_children.end() ? nullptr : *found;
        path = end == std::string_view::npos ? std::string_view{} : path.substr(end + 1);
    }
    return const_cast<SceneObject*>(at);
}

SceneObject* SceneObject::FindBelow(std::string_view name) const {
    SceneObject* found = nullptr;
    Visit(true, [&](SceneObject& object) {
        if (&object != this && object.m_name == name) found = &object;
        // Returning false at the first match stops the walk, so the earliest one in depth-first
        // order wins, hidden or not.
        return !found;
    });
    return found;
}

std::size_t SceneObject::ChildIndex() const {
    const auto& siblings = m_parent ? m_parent->m_children : Scene::Top();
    // For an object that has left the tree this gives the number of siblings, as the search finds
    // nothing.
    return static_cast<std::size_t>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetChildIndex(std::size_t index) {
    auto& siblings = m_parent ? m_parent->m_children : Scene::Top();
    // Taken out first, so the index counts the others only: in a, b, c, moving a to 1 gives b, a,
    // c. A larger index than there are places means the end.
    std::erase(siblings, this);
    siblings.insert(siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size())), this);
    TellParentChanged();
}

void SceneObject::CountRanks() {
    uint32_t next = 0;
    // Numbers the tree as it is walked: this object 0, its first child 1, then all below that
    // child before the second child.
    const std::function<void(SceneObject&)> count = [&](SceneObject& object) {
        object.m_rank = next++;
        for (SceneObject* child : object.m_children) count(*child);
    };
    count(*this);
}

void SceneObject::TellParentChanged() {
    // Told all the way down, as a change above concerns those below too. The lists are walked
    // directly, so ParentChanged must not add or remove components or children of these objects.
    for (Component* component : m_components) component->ParentChanged();
    for (SceneObject* child : m_children) child->TellParentChanged();
}

std::string SceneObject::Path() const { return m_parent ? m_parent->Path() + "/" + m_name : m_name; }

void SceneObject::SetParent(SceneObject* parent, bool keepWorldPlace) {
    // Meeting this object on the way up from the new parent, or as the parent itself, would close
    // a ring on which Path and Visit never end.
    for (const SceneObject* above = parent; above; above = above->m_parent) {
        if (above != this) continue;
        PlatformLog(LogKind::Error, "an object can't stand below itself: " + Path());
        return;
    }
    // Read before the parent changes, since all three are computed through it.
    const Vector3 position = Position();
    const Quaternion rotation = Rotation();
    const Vector3 scale = WorldScale();
    if (parent != m_parent) {
        Leave();
        m_parent = parent;
        (parent ? parent->m_children : Scene::Top()).push_back(this);
    }
    // With the flag cleared, Moved goes down the tree instead of returning at an object that is
    // already stale.
    m_worldStale = false;
    Moved();
    if (keepWorldPlace) {
        const Vector3 above = parent ? parent->WorldScale() : Vector3{1, 1, 1};
        // World scale is the product along the parents: 6 below a parent of 2 needs a local 3.
        // Below a parent scaled to zero there is no such factor, so the value is kept as it is.
        const auto part = [](float a, float b) { return b != 0 ? a / b : a; };
        SetLocalScale({part(scale.x, above.x), part(scale.y, above.y), part(scale.z, above.z)});
        SetRotation(rotation);
        SetPosition(position);
    }
    TellParentChanged();
    // The new parent may be hidden where the old one was shown, or the other way round.
    RefreshActive();
}

void SceneObject::Leave() { std::erase(m_parent ? m_parent->m_children : Scene::Top(), this); }

// ---- The place

void SceneObject::Moved() {
    // This holds because World refreshes the parents first: an object is never fresh below a stale
    // one. Whoever sets the flag by hand must keep to that.
    if (m_worldStale) return;  // all below are stale already
    m_worldStale = true;
    for (SceneObject* child : m_children) child->Moved();
}

void SceneObject::SetLocalPosition(const Vector3& position) {
    if (m_position == position) return;
    m_position = position;
    Moved();
}
void SceneObject::SetLocalRotation(const Quaternion& rotation) {
    if (m_rotation == rotation) return;
    m_rotation = rotation;
    Moved();
}
void SceneObject::SetLocalScale(const Vector3& scale) {
    if (m_scale == scale) return;
    m_scale = scale;
    Moved();
}

const Matrix4& SceneObject::World() const {
    if (m_worldStale) {
        const Matrix4 own = Matrix4::Place(m_position, m_rotation, m_scale);
        // Asking the parent refreshes the whole chain above where needed.
        m_world = m_parent ? m_parent->World() * own : own;
        m_worldStale = false;
        ++m_worldVersion;
    }
    return m_world;
}

Vector3 SceneObject::Position() const { return m_parent ? m_parent->World().Point(m_position) : m_position; }
// Composed from the rotations themselves, as the matrix has the scale mixed in.
Quaternion SceneObject::Rotation() const { return m_parent ? m_parent->Rotation() * m_rotation : m_rotation; }
Vector3 SceneObject::WorldScale() const { return m_parent ? Scale(m_parent->WorldScale(), m_scale) : m_scale; }
void SceneObject::SetPosition(const Vector3& position) {
    // Turned into the parent's space: below an unturned, unscaled parent at (1, 2, 3), the world
    // place (3, 2, 3) becomes the local (2, 0, 0).
    SetLocalPosition(m_parent ? m_parent->World().Inverse().Point(position) : position);
}
void SceneObject::SetRotation(const Quaternion& rotation) {
    SetLocalRotation(m_parent ? m_parent->Rotation().Inverse() * rotation : rotation);
}

void SceneObject::SetLayer(int32_t layer, bool allBelow) {
    m_layer = layer;
    if (!allBelow) return;
    for (SceneObject* child : m_children) child->SetLayer(layer, true);
}

// ---- Components

namespace {
uint64_t g_serial = 0;
}

// Attaches a component without telling it anything. Clone needs this stage to fill in the fields
// before Created runs.
Component* SceneObject::AddAsleep(Component* component) {
    component->m_object = this;
    // Grows with every component attached; the Loop settles equal orders by it.
    component->m_serial = ++g_serial;
    m_components.push_back(component);
    return component;
}

Component* SceneObject::Adopt(Component* component) {
    AddAsleep(component);
    // Set before the call, so that a Wake from inside Created doesn't create it a second time.
    // Enabled comes only after Created has returned, through RefreshRunning.
    component->m_isCreated = true;
    Guard(typeid(*component).name(), [&] { component->Created(); });
    RefreshRunning(*component);
    return component;
}

Component* SceneObject::Add(std::string_view className) {
    const ScriptClass* known = ScriptClass::Find(className);
    if (!known) {
        PlatformLog(LogKind::Error, "no component class is named " + std::string(className));
        return nullptr;
    }
    return Adopt(known->make());
}

// Goes in two passes, so that Created has run for the whole tree before the first Enabled.
// Components of an object whose content is still deferred are left asleep until MakeDeferred.
void SceneObject::Wake() {
    std::vector<Ref<Component>> made;
    Visit(true, [&](SceneObject& object) {
        for (Component* component : object.m_components) {
            if (!component->m_isCreated && !object.m_deferred) made.push_back(component);
        }
        return true;
    });
    for (const auto& component : made) {
        // An earlier Created may have destroyed this component or already woken it.
        if (!component || component->m_isCreated) continue;
        component->m_isCreated = true;
        Guard(typeid(*component).name(), [&] { component->Created(); });
    }
    for (const auto& component : made) {
        if (component) component->Object().RefreshRunning(*component);
    }
}

void SceneObject::RefreshRunning(Component& component) {
    // The one place that decides whether a component runs. It compares with the last state, so
    // calling it too often does no harm and Enabled and Disabled take turns.
    const bool runs = component.m_isCreated && component.m_enabled && m_active && !component.IsOver();
    if (component.m_isRunning == runs) return;
    // Set before the notice, so that Enabled or Disabled may switch the component again and find
    // the state up to date.
    component.m_isRunning = runs;
    if (runs) {
        Loop::Get().Enlist(&component);
        Guard(typeid(component).name(), [&] { component.Enabled(); });
    } else {
        Loop::Get().Delist(&component);
        Guard(typeid(component).name(), [&] { component.Disabled(); });
    }
}

void SceneObject::RemoveComponent(Component& component) {
    if (component.IsOver()) return;
    // Ending its life first makes RefreshRunning see it as no longer running, so Disabled comes
    // before Destroyed.
    component.EndLife();
    RefreshRunning(component);
    if (component.m_isCreated) Guard(typeid(component).name(), [&] { component.Destroyed(); });
    std::erase(m_components, &component);
    // Not deleted here, since a component may remove itself in its own call; the Loop deletes it
    // when the frame is over.
    Loop::Get().m_deadComponents.push_back(&component);
}

// ---- Shown and hidden

void SceneObject::SetActive(bool active) {
    if (m_activeSelf == active) return;
    m_activeSelf = active;
    // Made while m_active is still false: the new components get Created now, and Enabled with the
    // rest in RefreshActive.
    if (active) MakeDeferred();
    RefreshActive();
}

void SceneObject::RefreshActive() {
    const bool active = m_activeSelf && (!m_parent || m_parent->m_active);
    if (m_active == active || IsOver()) return;
    // All flags first: the calls below may ask for any of them, and change them again.
    std::vector<Ref<Component>> changed;
    const std::function<void(SceneObject&, bool)> mark = [&](SceneObject& object, bool parentActive) {
        const bool now = object.m_activeSelf && parentActive;
        // An object whose state stays the same changes nothing for those below, so its subtree is
        // left out.
        if (object.m_active == now) return;
        object.m_active = now;
        for (Component* component : object.m_components) changed.push_back(component);
        for (SceneObject* child : object.m_children) mark(*child, now);
    };
    mark(*this, !m_parent || m_parent->m_active);
    for (const auto& component : changed) {
        if (!component) continue;
        // Works from the flags as they are now. If an earlier notice showed or hid the object
        // again, the component gets the final state and no outdated notice.
        component->Object().RefreshRunning(*component);
        // Checked again, as Disabled may have destroyed it. Routines end when the object is
        // hidden, not when just the component is switched off.
        if (component && !component->Object().m_active) component->StopAllRoutines();
    }
}

void SceneObject::MakeDeferred() {
    if (!m_deferred) return;
    // Emptied before the call, so the content is made once even if making it leads back here.
    const auto make = std::exchange(m_deferred, nullptr);
    make(*this);
    Wake();
}

// ---- Copies

SceneObject* SceneObject::CloneNode(SceneObject* parent, CloneMap& map) const {
    SceneObject* copy = Create(m_name, parent);
    map.Add(this, copy);
    copy->m_position = m_position;
    copy->m_rotation = m_rotation;
    copy->m_scale = m_scale;
    copy->m_layer = m_layer;
    copy->m_activeSelf = m_activeSelf;
    // Set directly, without notices, as the copied components are still asleep.
    copy->m_active = m_activeSelf && (!parent || parent->m_active);
    copy->m_deferred = m_deferred;
    for (Component* component : m_components) {
        // A new component of the same class. Its fields wait until the whole tree is in the map,
        // since they may point at something that is copied later.
        Component* twin = copy->AddAsleep(component->m_make());
        twin->m_enabled = component->m_enabled;
        map.Add(component, twin);
    }
    for (const SceneObject* child : m_children) child->CloneNode(copy, map);
    return copy;
}

SceneObject* SceneObject::Clone(SceneObject* parent) const {
    CloneMap map;
    SceneObject* copy = CloneNode(parent, map);
    copy->m_name += "(Clone)";
    copy->m_worldStale = false;
    copy->Moved();
    Visit(true, [&](SceneObject& original) {
        auto* twin = static_cast<SceneObject*>(map.Find(&original));
        if (!twin) return true;
        for (Component* component : original.m_components) {
            if (Tracked* to = map.Find(component)) CopyFields(*static_cast<Component*>(to), *component, map);
        }
        for (const Binding& binding : original.m_bindings) {
            // A binding whose target is gone isn't carried over.
            if (Component* target = binding.target) {
                twin->m_bindings.push_back({binding.notice, map.At(target), binding.operation});
            }
        }
        return true;
    });
    // Only the copy's own deferred content is made; objects below keep theirs. This comes before
    // Wake, which passes over the components of an object that is still deferred.
    if (const auto make = std::exchange(copy->m_deferred, nullptr)) make(*copy);
    copy->Wake();
    return copy;
}

// ---- The end

void SceneObject::EndAll() {
    // From here on no search meets the tree. Its children stay attached, as RunDestroyed and Free
    // still go through them.
    Leave();
    Visit(true, [](SceneObject& object) {
        for (Component* component : object.m_components) component->EndLife();
        object.EndLife();
        return true;
    });
}

void SceneObject::RunDestroyed(SceneObject& root) {
    // Plain pointers, because references already read as null here; the memory stays until Free.
    std::vector<Component*> all;
    root.Visit(true, [&](SceneObject& object) {
        all.insert(all.end(), object.m_components.begin(), object.m_components.end());
        return true;
    });
    // All are disabled before the first Destroyed. Components that were never created, such as
    // those of deferred objects, hear neither.
    for (Component* component : all) component->Object().RefreshRunning(*component);
    for (Component* component : all) {
        if (component->m_isCreated) Guard(typeid(*component).name(), [&] { component->Destroyed(); });
    }
    Loop::Get().m_dead.push_back(&root);
}

void SceneObject::Destroy() {
    if (IsOver()) return;
    // References read as absent at once, but Disabled and Destroyed wait for the end of the frame.
    // DestroyNow makes those calls before it returns; the memory stays until FreeDestroyed in both
    // cases.
    EndAll();
    Loop::Get().m_toDestroy.push_back(this);
}

void SceneObject::DestroyNow() {
    if (IsOver()) return;
    EndAll();
    RunDestroyed(*this);
}

void SceneObject::Free() {
    // A child destroyed on its own has left this list by then, so it isn't freed twice.
    for (SceneObject* child : m_children) child->Free();
    for (Component* component : m_components) delete component;
    delete this;
}

// ---- Notices that a layout bound

void SceneObject::Bind(WidgetNotice notice, Component* target, const ScriptOperation* operation) {
    m_bindings.push_back({notice, target, operation});
}

void SceneObject::Notify(WidgetNotice notice, const NoticeValue& value) {
    const Ref<SceneObject> self(this);
    // A copy, because an operation may bind more. It may also destroy targets or this object, so
    // each target is looked at just before its call, and self then reads as null.
    for (const Binding& binding : std::vector(m_bindings)) {
        if (binding.notice != notice || !binding.target) continue;
        Guard(binding.operation->name, [&] { binding.operation->Call(*binding.target, self, value); });
    }
}

// ---- The scene

std::vector<SceneObject*>& Scene::Top() {
    // Never deleted, so the list still works while other statics are being destroyed at exit.
    static auto* roots = new std::vector<SceneObject*>;
    return *roots;
}
const std::vector<SceneObject*>& Scene::Roots() { return Top(); }

SceneObject* Scene::Find(std::string_view name) {
    const auto slash = name.find('/');
    const std::string_view first = name.substr(0, slash);
    SceneObject* found = nullptr;
    for (SceneObject* root : Top()) {
        root->Visit(false, [&](SceneObject& object) {
            // The first name may stand anywhere among the shown objects; the rest is a path below
            // it, which may lead to hidden ones. If the path fails, the search goes on: of two
            // objects named Row, the one that has the child is taken.
            if (object.Name() == first) found = slash == name.npos ? &object : object.Find(name.substr(slash + 1));
            return !found;
        });
        if (found) break;
    }
    return found;
}

bool Scene::Send(std::string_view objectName, std::string_view operation, const std::string& text) {
    SceneObject* object = Find(objectName);
    for (Component* component : object ? std::vector(object->Components()) : std::vector<Component*>{}) {
        const ScriptOperation* found = FindOperation(*component, operation);
        if (!found) continue;
        // Only the first component that knows the operation gets it.
        return Guard(operation, [&] { found->Call(*component, nullptr, text); });
    }
    PlatformLog(LogKind::Warning, "nobody takes " + std::string(operation) + " for " + std::string(objectName));
    return false;
}

void Scene::Clear() {
    // A copy, as DestroyNow takes roots out of the list. A root that another's Destroyed has ended
    // meanwhile is still in memory, and DestroyNow returns at once for it.
    for (SceneObject* root : std::vector(Top())) {
        if (!root->SurvivesSceneChange()) root->DestroyNow();
    }
}
// Spares no object, unlike Clear. It looks at the list anew each time, so roots created by a
// Destroyed call go too.
void Scene::ClearAll() {
    while (!Top().empty()) Top().back()->DestroyNow();
}
