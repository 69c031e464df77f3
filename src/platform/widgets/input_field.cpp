/*
 * Edits a line of UTF-8 text with a caret, and builds a number picker on top of it. Typing,
 * erasing and setting all end in Change, which filters and cuts the text, settles the caret,
 * redraws and then tells the listeners. The caret is kept as the number of bytes behind it, so
 * text inserted before it needs no correction. One shared handle names the selected field, and
 * Show depends on it. The picker listens to its field and writes back quietly, so the two don't
 * call each other in circles.
 */
#include "platform/widgets/input_field.h"

#include "platform/objects/clock.h"
#include "platform/widgets/draw_panel.h"

SCRIPT(InputField, (m_label, m_placeholder, m_picture, m_caret, m_value, m_limit, m_room, m_masked, m_onlyDigits), ())
SCRIPT(CountPicker, (m_value, m_least, m_most, m_label, m_input), (Plus, Minus, Maximum))

namespace {
// Created on first use and never deleted, so the handle outlasts the static objects destroyed at
// exit.
Ref<InputField>& TheSelected() {
    static auto* selected = new Ref<InputField>;
    return *selected;
}

// Counts code points, not bytes: "é1" has three bytes and gives 2.
std::size_t CountCharacters(std::string_view text) {
    std::size_t count = 0;
    for (std::size_t at = 0; at < text.size(); ++count) NextCodePoint(text, at);
    return count;
}
std::string CutCharacters(std::string_view text, std::size_t from, std::size_t to) {
    std::size_t at = 0;
    for (std::size_t i = 0; i < from; ++i) NextCodePoint(text, at);
    const std::size_t start = at;
    for (std::size_t i = from; i < to; ++i) NextCodePoint(text, at);
    return std::string(text.substr(start, at - start));
}
}  // namespace

InputField* InputField::Selected() { return TheSelected(); }

void InputField::SetValue(std::string_view value) { Change(value, true); }
void InputField::SetQuietly(std::string_view value) { Change(value, false); }
void InputField::Propose(std::string_view value) {
    SetQuietly(value);
    // Set after the change, since Change clears the flag. An empty value is no proposal.
    m_isProposal = !m_value.empty();
}

void InputField::Change(std::string_view value, bool tells) {
    std::string text(value);
    if (m_onlyDigits) std::erase_if(text, [](char c) { return c < '0' || c > '9'; });
    // Cut after the digits are filtered: "12a34" with a limit of 3 becomes "123", while cutting
    // first would leave "12".
    if (m_limit > 0) text = CutUtf16(text, static_cast<std::size_t>(m_limit));
    if (text == m_value) return;
    // The caret keeps its place if the text behind it is still the ending: with "abcd" and the
    // caret before "cd", "abXcd" keeps it there and "xyz" sends it to the end. This has to be read
    // before m_value is replaced.
    if (!text.ends_with(std::string_view(m_value).substr(CaretAt()))) m_behindCaret = 0;
    m_value = std::move(text);
    m_isProposal = false;
    Show();
    if (tells) onChange.Tell(this);
}

void InputField::Show() {
    const bool isSelected = Selected() == this;
    if (m_placeholder) m_placeholder->SetActive(m_value.empty() && !isSelected);
    if (m_picture) m_picture->SetSprite(isSelected ? "field_on" : "field");
    if (!m_label) return;
    std::string shown = m_value;
    // One dot per code point, so character numbers in the shown line match those in the value.
    if (m_masked) {
        shown.clear();
        for (std::size_t at = 0; at < m_value.size(); shown += "●") NextCodePoint(m_value, at);
    }
    m_label->SetMarkup(false);  // what a player types is no mark-up
    // A caret of 0 scrolls an unselected field back to its beginning.
    ShowLine(std::move(shown), isSelected ? CharactersBeforeCaret() : 0);
}

void InputField::ShowLine(std::string line, std::size_t caret) {
    // The whole line goes in first, because fits measures on the label itself; a line too long is
    // cut down afterwards.
    m_label->SetText(line);
    const std::size_t count = CountCharacters(line);
    const auto fits = [&](std::size_t from, std::size_t to) {
        return m_label->CharacterX(to) - m_label->CharacterX(from) <= static_cast<float>(m_room);
    };
    m_firstShown = std::min(m_firstShown, caret);
    // The left end moves right until the caret fits, then back left while the whole rest still
    // fits, which closes the gap after erasing. With characters 10 wide, a room of 50 and the
    // caret behind the last of 8, it moves from 0 to 3 and the last five characters show.
    if (m_room > 0 && !fits(0, count)) {
        while (!fits(m_firstShown, caret)) ++m_firstShown;
        while (m_firstShown > 0 && fits(m_firstShown - 1, count)) --m_firstShown;
        std::size_t end = caret;
        while (end < count && fits(m_firstShown, end + 1)) ++end;
        m_label->SetText(CutCharacters(line, m_firstShown, end));
    } else {
        m_firstShown = 0;
    }
    if (!m_caret) return;
    m_caret->SetActive(Selected() == this);
    const Vector3 place = m_label->Object().LocalPosition();
    // The label may hold just the cut part by now, so its numbers start at m_firstShown.
    const std::size_t at = caret - m_firstShown;
    m_caret->SetLocalPosition({place.x + m_label->CharacterX(at) + 2, place.y + m_label->CharacterY(at), place.z});
}

std::size_t InputField::CaretAt() const {
    std::size_t at = m_value.size() - std::min(m_behindCaret, m_value.size());
    while (at < m_value.size() && (m_value[at] & 0xC0) == 0x80) ++at;  // not inside a character
    return at;
}

std::size_t InputField::CharactersBeforeCaret() const { return CountCharacters(m_value.substr(0, CaretAt())); }

void InputField::Type(std::string_view text) {
    // Cleared quietly, so listeners don't hear of an empty value in between.
    if (m_isProposal) Change("", false);
    std::string line;
    for (std::size_t at = 0; at < text.size();) {
        const char32_t character = NextCodePoint(text, at);
        // Drops control characters, line breaks among them, and the replacement character U+FFFD.
        if (character >= ' ' && character != 0x7F && character != 0xFFFD) AppendUtf8(line, character);
    }
    if (m_limit > 0) {
        const auto limit = static_cast<std::size_t>(m_limit);
        // The typed text is cut here because Change would cut the end of the value instead: with a
        // limit of 5, "xy" typed behind the "a" of "abcd" gives "axbcd", not "axybc". The inner
        // min keeps the subtraction from wrapping when the value is already over the limit.
        line = CutUtf16(line, limit - std::min(limit, Utf16Length(m_value)));
    }
    SetValue(std::string(m_value).insert(CaretAt(), line));
}

void InputField::Compose(std::string_view text) {
    // Redraws the bare value, which also removes an earlier composition when the new text is
    // empty.
    Show();
    if (!m_label || m_masked || text.empty()) return;
    ShowLine(std::string(m_value).insert(CaretAt(), text), CharactersBeforeCaret() + CountCharacters(text));
}

void InputField::MoveCaret(int32_t characters) {
    std::size_t at = CaretAt();
    for (; characters > 0 && at < m_value.size(); --characters) NextCodePoint(m_value, at);
    // Steps back over continuation bytes to the first byte of a character: in "aé" from 3 to 1.
    // Steps beyond either end are dropped.
    for (; characters < 0 && at > 0; ++characters) {
        do --at;
        while (at > 0 && (m_value[at] & 0xC0) == 0x80);
    }
    m_behindCaret = m_value.size() - at;
    // Moving the caret turns a readable proposal into ordinary text; a masked one is still
    // replaced whole by the next key.
    m_isProposal = m_isProposal && m_masked;  // nobody goes on with what he can't read
    Show();
}

void InputField::Erase(bool isBefore) {
    if (m_isProposal) return SetValue("");
    const std::size_t caret = CaretAt();
    MoveCaret(isBefore ? -1 : 1);
    const std::size_t other = CaretAt();
    // The caret is set behind the removed character, so the ending stays the same and Change keeps
    // it. In "abcd" with the caret at 2, erasing before it leaves "acd" with two bytes behind the
    // caret.
    m_behindCaret = m_value.size() - std::max(caret, other);
    SetValue(std::string(m_value).erase(std::min(caret, other), std::max(caret, other) - std::min(caret, other)));
}

void InputField::OnPress(bool pressed) {
    if (!pressed || !m_label) return;
    const Vector3 hit = m_label->Object().World().Inverse().Point(Pointer::LastHit());
    const std::size_t count = CountCharacters(m_value);
    std::size_t nearest = m_firstShown;
    const auto distance = [&](std::size_t i) {  // the line counts first
        const std::size_t shown = i - m_firstShown;
        return std::pair(std::fabs(m_label->CharacterY(shown) - hit.y), std::fabs(m_label->CharacterX(shown) - hit.x));
    };
    // Numbers past the shown part all give the place of its end, and the strict comparison keeps
    // the first of them, so hidden characters aren't picked.
    for (std::size_t i = m_firstShown + 1; i <= count; ++i) {
        if (distance(i) < distance(nearest)) nearest = i;
    }
    // MoveCaret may end a proposal, but a press alone shouldn't, so the flag is put back. The
    // caret first goes to the start, as nearest counts from there.
    const bool isProposal = m_isProposal;
    m_behindCaret = m_value.size();
    MoveCaret(static_cast<int32_t>(nearest));
    m_isProposal = isProposal;
}

void InputField::Submit() {
    // A listener of onSubmit may destroy the field, so its object is used only if the handle still
    // holds.
    const Ref<InputField> self(this);
    onSubmit.Run(this);
    if (self) Object().Notify(WidgetNotice::Submit, m_value);
}

void InputField::SelectNext() {
    const DrawPanel* panel = Object().GetAbove<DrawPanel>();
    if (!panel) return;
    const std::vector<InputField*> fields = panel->Object().AllBelow<InputField>(false);
    const auto self = std::find(fields.begin(), fields.end(), this);
    // The last field leads back to the first, and a lone field selects itself.
    if (self != fields.end()) Pointer::Select(&(self + 1 == fields.end() ? fields[0] : self[1])->Object());
}

void InputField::OnSelect(bool selected) {
    // Ignores repeated notices, and a late deselect can't clear the handle when another field
    // already holds it.
    if (selected == (Selected() == this)) return;
    TheSelected() = selected ? this : nullptr;
    m_behindCaret = 0;
    Show();
    // Runs after the handle is cleared, so CountPicker::OnLeft finds the field unselected and may
    // write the count into it.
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
    // Brings the count into the new bounds: 10 with bounds 1 to 5 becomes 5 and is told, while 3
    // stays and tells nobody.
    SetValue(m_value);
}

void CountPicker::Change(int32_t value, bool tells) {
    value = std::clamp(value, m_least, std::max(m_least, m_most));
    // An unchanged count is still shown, which replaces differing text in an unselected field.
    if (value == m_value) return Show();
    m_value = value;
    Show();
    if (tells) onChange.Tell(this);
}

void CountPicker::Show() {
    if (m_label) m_label->SetText(ToText(m_value));
    // A selected field is left alone, or the count would overwrite what is being typed.
    if (m_input && InputField::Selected() != m_input.Get()) m_input->SetQuietly(ToText(m_value));
}

void CountPicker::Hold(int32_t direction) {
    constexpr float kWait = 0.38f, kEvery = 0.02f;
    StopCall("count on");
    m_direction = direction;
    if (direction == 0) return;
    m_heldSince = Clock::RealTime();
    // The first step comes at once, so a short tap counts one; CountOn takes over after kWait.
    SetValue(m_value + direction);
    CallLater(kWait, {this, &CountPicker::CountOn}, kEvery, "count on");
}
void CountPicker::CountOn() {
    constexpr int32_t kMostSteps = 12;
    const auto held = static_cast<int32_t>(Clock::RealTime() - m_heldSince);
    if (!IsActive()) return StopCall("count on");
    // The step grows with the whole seconds held and levels off at kMostSteps: 1 in the first
    // second, 5 after one, 7 after two, 11 after ten.
    SetValue(m_value + m_direction * (held * kMostSteps / (held + 2) + 1));
}

// While somebody types, the field may be empty or below the least; the count itself never is.
void CountPicker::OnTyped() {
    if (InputField::Selected() != m_input.Get()) return;
    const auto typed = ReadLong(m_input->Value());
    if (!typed) return;
    SetValue(static_cast<int32_t>(std::clamp<int64_t>(*typed, m_least, m_most)));
    // Show skips the selected field, so a number above the most is replaced here. One below the
    // least stays, since more digits may follow: with bounds 10 to 50, "1" counts as 10 but
    // remains "1", then "15" counts as 15, and "150" turns into "50".
    if (*typed > m_most) m_input->SetQuietly(ToText(m_value));
}
// Puts the count back into a field left empty or out of bounds.
void CountPicker::OnLeft() { Show(); }
