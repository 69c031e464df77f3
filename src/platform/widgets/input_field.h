#pragma once
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"

// A line of text to type. The label shows the new text before the change is told.
class InputField : public Touchable {
public:
    ChangeListeners<InputField> onChange;
    Listeners<InputField> onSubmit, onDeselect;

    const std::string& Value() const { return m_value; }
    void SetValue(std::string_view value);
    void SetQuietly(std::string_view value);
    void Propose(std::string_view value);  // quietly; the first key replaces all of it

    static InputField* Selected();  // the one that is being typed into, or null
    void Type(std::string_view text);
    void Compose(std::string_view text);  // what the input method has so far: shown at the caret, no part of the value
    void Erase(bool isBefore);            // the character before or behind the caret
    void MoveCaret(int32_t characters);   // to the right
    void Submit();
    void SelectNext();  // of the fields in its panel, round and round

    void OnPress(bool pressed) override;  // puts the caret there
    void OnSelect(bool selected) override;
    void Created() override { Show(); }
    void Disabled() override;

    Ref<Label> m_label;
    Ref<SceneObject> m_placeholder;  // shown while there is no text
    Ref<Sprite> m_picture;
    Ref<SceneObject> m_caret;  // stands where the next character goes
    std::string m_value;
    int32_t m_limit = 0;  // UTF-16 units; 0 = none
    int32_t m_room = 0;   // a longer line shows its part around the caret; 0 = all of it
    bool m_masked = false;
    bool m_onlyDigits = false;

private:
    void Change(std::string_view value, bool tells);
    void Show();
    void ShowLine(std::string line, std::size_t caret);
    std::size_t CharactersBeforeCaret() const;
    std::size_t CaretAt() const;    // in the value
    std::size_t m_behindCaret = 0;  // bytes of the value
    std::size_t m_firstShown = 0;   // of the line's characters
    bool m_isProposal = false;
};

// A number with plus, minus, maximum and typing. Buttons of a layout call the operations.
class CountPicker : public Component {
public:
    ChangeListeners<CountPicker> onChange;

    int32_t Value() const { return m_value; }
    void SetValue(int32_t value);  // held within the bounds
    void SetQuietly(int32_t value);
    void SetBounds(int32_t least, int32_t most);

    // Of the buttons; held, they count on, faster and faster.
    void Plus(SceneObject*, bool pressed) { Hold(pressed ? 1 : 0); }
    void Minus(SceneObject*, bool pressed) { Hold(pressed ? -1 : 0); }
    void Maximum() { SetValue(m_most); }
    void Created() override;

    int32_t m_value = 1, m_least = 1, m_most = 99;
    Ref<Label> m_label;
    Ref<InputField> m_input;

private:
    void Change(int32_t value, bool tells);
    void Show();
    void Hold(int32_t direction);
    void CountOn();
    void OnTyped();
    void OnLeft();

    int32_t m_direction = 0;
    double m_heldSince = 0;
};
