#pragma once
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"

// A header that opens a list of texts. The open list is an object of its own, with one entry per text below it, named
// by its index; classes below may move it elsewhere and change each step.
class DropDown : public Touchable {
public:
    ChangeListeners<DropDown> onChange;

    const std::vector<std::string>& Entries() const { return m_entries; }
    void SetEntries(std::vector<std::string> entries);
    void AddEntry(std::string text);
    void ClearEntries() { SetEntries({}); }
    const std::string& Value() const { return m_value; }
    int32_t Index() const;  // of the value among the entries, or -1
    void SetValue(std::string_view value);
    void SetQuietly(std::string_view value);

    bool IsOpen() const { return m_list.Get() != nullptr; }
    SceneObject* List() const { return m_list; }                             // null while closed
    const std::vector<Ref<Label>>& EntryLabels() const { return m_labels; }  // of the open list
    void Close();

    void OnClick() override;  // opens or closes
    virtual void Show();      // opens the list
    virtual void OnItemPress(SceneObject* item, bool pressed);
    virtual void OnItemClick(SceneObject* item);  // the value is the entry's already
    void OnSelect(bool selected) override;        // closes when something else is touched
    void Created() override { ShowValue(); }
    void Disabled() override { Close(); }

    std::vector<std::string> m_entries;
    std::string m_value;
    bool m_closeOnUse = true;     // also when something else is touched
    Ref<Label> m_label;           // shows the value
    Ref<SceneObject> m_template;  // of an entry: a label on or below it, and a collider
    Ref<SceneObject> m_back;      // template of the list's ground; grows with the entries
    Ref<SceneObject> m_mark;      // template of what lies under the chosen entry, or the one under the finger
    int32_t m_pitch = 56;

private:
    bool OpensUpwards(int32_t height) const;
    void Change(std::string_view value, bool tells);
    void ShowValue();
    void Mark(const SceneObject& entry);
    void EntryPressed(SceneObject* item, bool pressed);
    void EntryHovered(SceneObject* item, bool over);
    void EntryClicked(SceneObject* item);
    Ref<SceneObject> m_list, m_shownMark;
    std::vector<Ref<Label>> m_labels;
};
