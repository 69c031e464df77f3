/*
 * Flips an on/off value on a click or from code and shows it through objects and a label. Each
 * change runs through Change, which stores the value, calls Show, switches off the others of a
 * nonzero group and lastly tells onChange. Groups are matched by number and by the object
 * AroundGroup finds.
 */
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/scroll_view.h"
#include "platform/widgets/ui_root.h"
#include "platform/world/camera.h"

SCRIPT(Toggle, (m_value, m_group, m_canBeNone, m_on, m_off, m_label, m_onColor, m_offColor), ())

namespace {
// Groups hold within one list, or outside of lists within one window: what hangs below an anchor or a camera, or stands
// by itself.
SceneObject* AroundGroup(SceneObject& object) {
    SceneObject* at = &object;
    for (; at->Parent(); at = at->Parent()) {
        if (at->Get<ScrollView>()) break;
        if (at->Parent()->Get<Anchor>() || at->Parent()->Get<Camera>()) break;
    }
    return at;
}
}  // namespace

void Toggle::OnClick() {
    // Keeps a click from emptying the group; SetValue(false) still can.
    if (m_value && m_group != 0 && !m_canBeNone) return;
    SetValue(!m_value);
}

void Toggle::SetValue(bool value) { Change(value, true); }
void Toggle::SetQuietly(bool value) { Change(value, false); }

void Toggle::Change(bool value, bool tells) {
    if (m_value == value) return;
    // Handlers of the others run before this one's and may destroy it, hence the check before
    // Tell.
    const Ref<Toggle> self(this);
    m_value = value;
    Show();
    if (value && m_group != 0) {
        // Gathered in full before a handler runs, as handlers may alter the tree.
        for (const Ref<Toggle>& other : [&] {
                 std::vector<Ref<Toggle>> others;
                 SceneObject* around = AroundGroup(Object());
                 for (Toggle* toggle : around->AllBelow<Toggle>()) {
                     if (toggle != this && toggle->m_group == m_group && toggle->m_value &&
                         AroundGroup(toggle->Object()) == around)
                         others.push_back(toggle);
                 }
                 return others;
             }()) {
            // Passing false skips the group step there, so this goes one level deep.
            if (other) other->Change(false, tells);
        }
    }
    if (tells && self) onChange.Tell(this);
}

void Toggle::Show() {
    for (const auto& object : m_on) {
        if (object) object->SetActive(m_value);
    }
    for (const auto& object : m_off) {
        if (object) object->SetActive(!m_value);
    }
    // Equal colours leave the label's own.
    if (m_label && m_onColor != m_offColor) m_label->SetColor(m_value ? m_onColor : m_offColor);
}

Toggle* Toggle::Active(int32_t group) {
    for (SceneObject* root : Scene::Roots()) {
        for (Toggle* toggle : root->AllBelow<Toggle>(false)) {
            if (toggle->m_group == group && toggle->m_value) return toggle;
        }
    }
    return nullptr;
}
