/*
 * Opens a list of texts as scene objects of its own and turns a click on one into the new value.
 * Show builds one entry per text and names it by its index; EntryClicked reads that name back to
 * find the text, so list and entries have to stay in step. Both setters go through Change, which
 * updates the label before the listeners hear of it. The handle to the open list doubles as the
 * open state.
 */
#include "platform/widgets/drop_down.h"

#include "platform/widgets/draw_panel.h"
#include "platform/widgets/reach.h"
#include "platform/widgets/ui_root.h"

SCRIPT(DropDown, (m_entries, m_value, m_closeOnUse, m_label, m_template, m_back, m_mark, m_pitch), ())

void DropDown::SetEntries(std::vector<std::string> entries) {
    // Open entries are named by index, so a list left open would show old texts under numbers that
    // now mean others.
    Close();
    m_entries = std::move(entries);
}
void DropDown::AddEntry(std::string text) {
    Close();
    m_entries.push_back(std::move(text));
}

int32_t DropDown::Index() const {
    // The first match counts: value "b" among "a", "b", "b" gives 1.
    const auto found = std::find(m_entries.begin(), m_entries.end(), m_value);
    return found == m_entries.end() ? -1 : static_cast<int32_t>(found - m_entries.begin());
}

void DropDown::SetValue(std::string_view value) { Change(value, true); }
void DropDown::SetQuietly(std::string_view value) { Change(value, false); }

void DropDown::Change(std::string_view value, bool tells) {
    // Choosing the current value again tells nobody, though EntryClicked still goes on to
    // OnItemClick.
    if (m_value == value) return;
    m_value = value;
    ShowValue();
    if (tells) onChange.Tell(this);
}

void DropDown::ShowValue() {
    if (m_label) m_label->SetText(m_value);
}

void DropDown::OnClick() {
    if (IsOpen())
        Close();
    else
        Show();
}

// Upwards where there is more room than below.
bool DropDown::OpensUpwards(int32_t height) const {
    const BoxCollider* collider = Object().Get<BoxCollider>();
    const std::optional<Vector2> middle = collider ? Reach::PixelOf(*collider) : std::nullopt;
    if (!middle) return false;
    const float below = middle->y * UiRoot::UnitsPerPixel(), above = UiRoot::Size().y - below;
    // With five entries (height 296) and a header 40 high on a screen of 720, a middle at 200
    // leaves 200 < 316 below and 520 above, so the list opens upwards; a middle at 400 has room
    // enough below.
    return below < static_cast<float>(height) + collider->Size().y / 2 && below < above;
}

void DropDown::Show() {
    if (IsOpen() || m_entries.empty()) return;
    SceneObject* list = SceneObject::Create("List", &Object());
    list->SetLayer(Object().Layer());
    const Widget* header = Object().Get<Widget>();
    constexpr int32_t kEdge = 8;
    // The edge counts at the top and the bottom: five entries at a pitch of 56 make 280 + 16 =
    // 296.
    const int32_t height = m_pitch * static_cast<int32_t>(m_entries.size()) + 2 * kEdge;
    const Vector4 edges = header ? header->Edges() : Vector4{};
    // Entries run down from the list's origin, so opening upwards lifts the origin by the whole
    // height above the header's top edge.
    list->SetLocalPosition({0, OpensUpwards(height) ? edges.w + static_cast<float>(height) : edges.y, 0});
    // Above everything else in its window, and cut by none of its lists.
    DrawPanel* window = nullptr;
    // The walk doesn't stop at the first panel, so the outermost one below the nearest anchor
    // becomes the host.
    for (SceneObject* at = &Object(); at && !at->Get<Anchor>(); at = at->Parent()) {
        if (auto* panel = at->Get<DrawPanel>()) window = panel;
    }
    auto* panel = list->Add<DrawPanel>();
    panel->SetDepth(INT32_MAX);
    panel->SetHost(window);
    m_list = list;
    m_labels.clear();
    if (m_back) {
        SceneObject* back = m_back->Clone(list);
        back->SetName("Back");
        back->SetActive(true);
        if (Widget* widget = back->Get<Widget>()) {
            widget->SetPivot(Pivot::Top);
            widget->SetSize(header ? header->Width() : widget->Width(), height);
        }
        back->SetLocalPosition({});
    }
    // Cloned before the entries, because the loop below already moves it to the entry that holds
    // the value.
    m_shownMark = m_mark ? m_mark->Clone(list) : nullptr;
    for (std::size_t i = 0; i < m_entries.size(); ++i) {
        SceneObject* entry = m_template ? m_template->Clone(list) : SceneObject::Create("", list);
        entry->SetName(ToText(i));
        entry->SetActive(true);
        // The middle of the row: -36 for entry 0 and -92 for entry 1 at a pitch of 56.
        entry->SetLocalPosition({0, -kEdge - static_cast<float>(m_pitch) * (static_cast<float>(i) + 0.5f), 0});
        Label* label = entry->GetBelow<Label>();
        if (!label) label = entry->Add<Label>();
        label->SetText(m_entries[i]);
        m_labels.emplace_back(label);
        BoxCollider* collider = entry->GetOrAdd<BoxCollider>();
        if (!m_template)
            collider->SetBox({}, {static_cast<float>(header ? header->Width() : 200), static_cast<float>(m_pitch), 0});
        Listener* listener = Listener::Of(entry);
        listener->onPress = Callback(this, &DropDown::EntryPressed);
        listener->onHover = Callback(this, &DropDown::EntryHovered);
        listener->onClick = Callback(this, &DropDown::EntryClicked);
        if (m_entries[i] == m_value) Mark(*entry);
    }
}

// One mark serves the whole list and moves to whichever entry was last chosen, pressed or hovered.
void DropDown::Mark(const SceneObject& entry) {
    if (!m_shownMark) return;
    m_shownMark->SetActive(true);
    m_shownMark->SetLocalPosition(entry.LocalPosition());
}
void DropDown::EntryPressed(SceneObject* item, bool pressed) {
    Mark(*item);
    OnItemPress(item, pressed);
}
void DropDown::EntryHovered(SceneObject* item, bool /*over*/) { Mark(*item); }

void DropDown::Close() {
    if (m_list) m_list->Destroy();
    m_list = nullptr;
    m_labels.clear();
}

void DropDown::OnItemPress(SceneObject* /*item*/, bool /*pressed*/) {}
void DropDown::OnItemClick(SceneObject* /*item*/) {}

void DropDown::EntryClicked(SceneObject* item) {
    const auto index = ReadInt(item->Name());
    if (!index || *index < 0 || *index >= static_cast<int32_t>(m_entries.size())) return;
    // A listener of onChange may destroy this drop-down; the handle tells whether members may
    // still be touched after SetValue.
    const Ref<DropDown> self(this);
    SetValue(m_entries[static_cast<std::size_t>(*index)]);
    if (self) OnItemClick(item);
    if (self && m_closeOnUse) Close();
}

void DropDown::OnSelect(bool selected) {
    if (selected || !m_closeOnUse || !m_list) return;
    // Pressing an entry takes the selection away from the header before the click arrives. Closing
    // then would destroy the entry before EntryClicked could read it.
    for (SceneObject* at = Pointer::Selected(); at; at = at->Parent()) {
        if (m_list == at) return;  // an entry is being pressed
    }
    Close();
}
