#include "platform/widgets/input_field.h"

#include "platform/widgets/draw_panel.h"

SCRIPT(InputField, (m_label, m_placeholder, m_picture, m_caret, m_value, m_limit, m_masked, m_onlyDigits), ())
SCRIPT(CountPicker, (m_value, m_least, m_most, m_label, m_input), (Plus, Minus, Maximum))

namespace {
Ref<InputField>& TheSelected() {
    static auto* selected = new Ref<InputField>;
    return *selected;
}

std::size_t CountCharacters(std::string_view text) {
    std::size_t count = 0;
    for (std::size_t at = 0; at < text.size(); ++count) NextCodePoint(text, at);
    return count;
}
}  // namespace

InputField* InputField::Selected() { return TheSelected(); }

void InputField::SetValue(std::string_view value) { Change(value, true); }
void InputField::SetQuietly(std::string_view value) { Change(value, false); }

void InputField::Change(std::string_view value, bool tells) {
    std::string text(value);
    if (m_onlyDigits) std::erase_if(text, [](char c) { return c < '0' || c > '9'; });
    if (m_limit > 0) text = CutUtf16(text, static_cast<std::size_t>(m_limit));
    if (text == m_value) return;
    if (!text.ends_with(std::string_view(m_value).substr(CaretAt()))) m_behindCaret = 0;
    m_value = std::move(text);
    Show();
    if (tells) onChange.Tell(this);
}

void InputField::Show() {
    const bool isSelected = Selected() == this;
    if (m_placeholder) m_placeholder->SetActive(m_value.empty() && !isSelected);
    if (m_picture) m_picture->SetSprite(isSelected ? "field_on" : "field");
    if (!m_label) return;
    std::string shown = m_value;
    if (m_masked) {
        shown.clear();
        for (std::size_t at = 0; at < m_value.size(); shown += "●") NextCodePoint(m_value, at);
    }
    m_label->SetMarkup(false);  // what a player types is no mark-up
    m_label->SetText(std::move(shown));
    PlaceCaret();
}

std::size_t InputField::CaretAt() const {
    std::size_t at = m_value.size() - std::min(m_behindCaret, m_value.size());
    while (at < m_value.size() && (m_value[at] & 0xC0) == 0x80) ++at;  // not inside a character
    return at;
}

void InputField::PlaceCaret(std::string_view composed) {
    if (!m_caret) return;
    m_caret->SetActive(Selected() == this);
    const std::size_t before = CountCharacters(m_value.substr(0, CaretAt())) + CountCharacters(composed);
    const Vector3 place = m_label->Object().LocalPosition();
    m_caret->SetLocalPosition({place.x + m_label->CharacterX(before) + 2, place.y, place.z});
}

void InputField::Type(std::string_view text) {
    std::string line;
    for (const char c : text) {
        if (static_cast<unsigned char>(c) >= ' ' && c != 0x7F) line += c;
    }
    if (m_limit > 0) {
        const auto limit = static_cast<std::size_t>(m_limit);
        line = CutUtf16(line, limit - std::min(limit, Utf16Length(m_value)));
    }
    SetValue(std::string(m_value).insert(CaretAt(), line));
}

void InputField::Compose(std::string_view text) {
    Show();
    if (!m_label || m_masked || text.empty()) return;
    m_label->SetText(std::string(m_value).insert(CaretAt(), text));
    PlaceCaret(text);
}

void InputField::MoveCaret(int32_t characters) {
    std::size_t at = CaretAt();
    for (; characters > 0 && at < m_value.size(); --characters) NextCodePoint(m_value, at);
    for (; characters < 0 && at > 0; ++characters) {
        do --at;
        while (at > 0 && (m_value[at] & 0xC0) == 0x80);
    }
    m_behindCaret = m_value.size() - at;
    Show();
}

void InputField::Erase(bool isBefore) {
    const std::size_t caret = CaretAt();
    MoveCaret(isBefore ? -1 : 1);
    const std::size_t other = CaretAt();
    m_behindCaret = m_value.size() - std::max(caret, other);
    SetValue(std::string(m_value).erase(std::min(caret, other), std::max(caret, other) - std::min(caret, other)));
}

void InputField::OnPress(bool pressed) {
    if (!pressed || !m_label) return;
    const float x = m_label->Object().World().Inverse().Point(Pointer::LastHit()).x;
    const std::size_t count = CountCharacters(m_value);
    std::size_t nearest = 0;
    for (std::size_t i = 1; i <= count; ++i) {
        if (std::fabs(m_label->CharacterX(i) - x) < std::fabs(m_label->CharacterX(nearest) - x)) nearest = i;
    }
    m_behindCaret = m_value.size();
    MoveCaret(static_cast<int32_t>(nearest));
}

void InputField::Submit() {
    const Ref<InputField> self(this);
    onSubmit.Run(this);
    if (self) Object().Notify(WidgetNotice::Submit, m_value);
}

void InputField::SelectNext() {
    const DrawPanel* panel = Object().GetAbove<DrawPanel>();
    if (!panel) return;
    const std::vector<InputField*> fields = panel->Object().AllBelow<InputField>(false);
    const auto self = std::find(fields.begin(), fields.end(), this);
    if (self != fields.end()) Pointer::Select(&(self + 1 == fields.end() ? fields[0] : self[1])->Object());
}

void InputField::OnSelect(bool selected) {
    if (selected == (Selected() == this)) return;
    TheSelected() = selected ? this : nullptr;
    m_behindCaret = 0;
    Show();
    if (!selected) onDeselect.Run(this);
}

void InputField::Disabled() {
    if (Selected() == this) OnSelect(false);
}

// ---- The count picker

void CountPicker::Created() {
    if (m_input) {
        m_input->m_onlyDigits = true;
        m_input->onChange.Add(Callback(this, &CountPicker::OnTyped));
        m_input->onDeselect.Add(Callback(this, &CountPicker::OnLeft));
    }
    Show();
}

void CountPicker::SetValue(int32_t value) { Change(value, true); }
void CountPicker::SetQuietly(int32_t value) { Change(value, false); }
void CountPicker::SetBounds(int32_t least, int32_t most) {
    m_least = least;
    m_most = std::max(least, most);
    SetValue(m_value);
}

void CountPicker::Change(int32_t value, bool tells) {
    value = std::clamp(value, m_least, std::max(m_least, m_most));
    if (value == m_value) return Show();
    m_value = value;
    Show();
    if (tells) onChange.Tell(this);
}

void CountPicker::Show() {
    if (m_label) m_label->SetText(ToText(m_value));
    if (m_input && InputField::Selected() != m_input.Get()) m_input->SetQuietly(ToText(m_value));
}

// While somebody types, the field may be empty or below the least; the count itself never is.
void CountPicker::OnTyped() {
    if (InputField::Selected() != m_input.Get()) return;
    const auto typed = ReadLong(m_input->Value());
    if (!typed) return;
    SetValue(static_cast<int32_t>(std::clamp<int64_t>(*typed, m_least, m_most)));
    if (*typed > m_most) m_input->SetQuietly(ToText(m_value));
}
void CountPicker::OnLeft() { Show(); }
