/*
 * Lets short notices appear, rise and fade without asking for an answer. Two panels listen for
 * events while shown and hand the text to a lane, which shows it at once or queues it. Each frame
 * the panel drains its lanes: the shown notices are placed again, aside if a window covers their
 * start, and the next waiting one may follow. Notices come from a pool and return to it when their
 * life is over.
 */
#include "ui/ui_message.h"

#include <ranges>

#include "framework/core/ui_events.h"
#include "platform/widgets/label.h"
#include "platform/widgets/touch.h"
#include "platform/widgets/tween.h"
#include "platform/world/camera.h"
#include "scene/scene_helper.h"
#include "ui/ui_root.h"

namespace {
// Beside them are the strips above and below a window: gains from its left corner, refusals near its main button.
constexpr FloatingStyle kCenter{"UIMessageNode", {100, -240, 0}, {780, -511, 0}, -1, 600,  false, 30,
                                0.05f,           0.5f,           3.5f,           4,  0.05f};
// The two rows share one strip without meeting: this one runs from -700 to the right for 870, up
// to 170, the centre one from 780 to the left for 600, down to 180.
constexpr FloatingStyle kLeft{"UIMessageNode", {-560, -240, 0}, {-700, -511, 0}, 1, 870, true, 30, 0.05f, 0.5f, 3.5f, 4,
                              0.05f,           {{30, -520, 0}}};
constexpr FloatingStyle kPopup{
    "UImessagePopup", {0, 150, 0}, {-700, 510, 0}, 1, 1480, false, 45, 0.1f, 0.3f, 2.7f, 3, 0.1f};
// The space belongs to the sign, so cutting the count off leaves no blank at the end of the text.
constexpr const char* kTimes = " ×";
constexpr float kFadeOut = 0.5f, kQuiet = 1;

// Between two maps they wait.
bool CanShow(const IUIPanel& panel) { return panel.IsLoaded() && !SceneHelper::IsChanging(); }
}  // namespace

// ---- One notice

void UIMessageNodeControl::SetLable(const std::string& text, bool startsLeft) {
    m_table->SetPivot(startsLeft ? Pivot::Left : Pivot::Center);
    m_table->SetText(text);
    constexpr int32_t kColumn = 240, kMargin = 20;  // gains stand below each other on one ground
    // Measured after SetText, as the width depends on it. A gain 100 wide gets 240, so its band is
    // 280 wide and sits at x 120; a centred text of 100 gets a band of 140 at 0.
    const int32_t width = std::max(m_table->Width(), startsLeft ? kColumn : 0);
    m_band->SetSize(width + 2 * kMargin, m_band->Height());
    m_band->Object().SetLocalPosition({startsLeft ? static_cast<float>(width) / 2 : 0, 0, 0});
}
SCRIPT(UIMessageNodeControl, (m_table, m_band), ())

void UIMessageNode::Begin(const FloatingStyle& style, const std::string& text, const Vector3& place) {
    // A pooled node still carries its last use, so text, place, scale and pending calls are all
    // set anew.
    m_style = &style;
    m_text = text;
    m_pos = place;
    Object().SetLocalScale({1, 1, 1});
    Object().SetLocalPosition(m_pos);
    StopAllCalls();
    CallLater(style.fadeOutAt, Callback(this, &UIMessageNode::FadeOut));
    // A new node has no layout yet; MeshSetOver then shows the text instead.
    if (m_setOver) ShowText();
}

void UIMessageNode::Started() { InitResource(m_resourceName); }

void UIMessageNode::MeshSetOver() {
    GameUnitBase::MeshSetOver();
    ShowText();
}

void UIMessageNode::ShowText() {
    MeshController()->SetLable(m_text, m_style->startsLeft);
    SceneObject& shown = MeshController()->Object();
    shown.Get<UiElement>()->SetAlpha(0);
    TweenAlpha::Begin(&shown, m_style->fadeIn, 1);
}

// Drain asks for this every frame, so the tween starts only when the target changes; otherwise it
// would begin again and again.
void UIMessageNode::MoveTo(const Vector3& place) {
    if (std::exchange(m_pos, place) != place) TweenPosition::Begin(&Object(), m_style->rise, place);
}
// Zero until the layout is there; the row spreads in a later frame, once the real width is known.
float UIMessageNode::Width() const { return m_setOver ? static_cast<float>(MeshController()->m_band->Width()) : 0; }

// Changes the look alone; the lane takes the node back by its own call.
void UIMessageNode::FadeOut() {
    if (m_setOver) TweenAlpha::Begin(&MeshController()->Object(), kFadeOut, 0);
}

// ---- A lane

void FloatingLane::Add(const std::string& text, UIPanelBase<>& panel) {
    // The empty queue is required so that a new notice can't overtake waiting ones.
    if (CanShow(panel) && m_list.empty() && m_count.GetPassTime() >= kQuiet) {
        m_count.ResetCounter();
        Show(text, panel.MeshController()->Object());
        return;
    }
    const Waiting added = Read(text);
    // Waiting "A ×2" and "A ×3" become "A ×5" in the place of the first. Counted and plain texts
    // stay apart.
    const auto equal = std::ranges::find_if(
        m_list, [&](const Waiting& each) { return each.text == added.text && each.isCounted == added.isCounted; });
    if (equal == m_list.end())
        m_list.push_back(added);
    else
        equal->count += added.count;
}

// Takes the last sign, and only if a number follows: "A ×2" gives A, 2, counted. Anything else
// stays whole with count 1, so two equal plain ones show as "×2".
FloatingLane::Waiting FloatingLane::Read(const std::string& text) {
    const std::size_t sign = text.rfind(kTimes);
    const auto count = sign == std::string::npos ? std::nullopt : ReadLong(text.substr(sign + std::strlen(kTimes)));
    return count ? Waiting{text.substr(0, sign), *count, true} : Waiting{text, 1, false};
}

void FloatingLane::Drain(UIPanelBase<>& panel) {
    constexpr float kReads = 0.7f;  // each before the next one takes its place
    // Comes first because it decides m_isFull, on which the pause depends, and because shown
    // notices must move even when nothing waits.
    Arrange();
    const float pause = m_isFull ? kReads : m_style.pause;
    if (!CanShow(panel) || m_list.empty() || m_count.GetPassTime() < pause) return;
    m_count.AddStartTime(pause);
    // A reference into the queue, so the entry may be popped only after Show.
    const Waiting& next = m_list.front();
    const bool tellsCount = next.isCounted || next.count > 1;
    Show(next.text + (tellsCount ? kTimes + ToText(next.count) : ""), panel.MeshController()->Object());
    m_list.pop_front();
}

void FloatingLane::Show(const std::string& text, SceneObject& parent) {
    if (!m_pool) m_pool = std::make_unique<GameUnitBasePool<UIMessageNode>>(m_style.layout, &parent);
    const Ref<UIMessageNode> node = m_pool->Spawn();
    // Without a node the notice is dropped; Drain removes it from the queue all the same.
    if (!node) return;
    node->Object().SetParent(&parent);
    node->Begin(m_style, text, Start().value_or(m_style.beside));
    // Must follow Begin, whose StopAllCalls would cancel it and leave the node on screen.
    node->CallLater(m_style.life, Callback<void()>(this, [this, node] { Return(node); }));
    m_shown.push_back(node);
    Arrange();
}

// A panel there takes touches; the main screen's joystick doesn't count, nor what stands at the foot, below the lines.
const IUIPanel* FloatingLane::Cover() const {
    const Camera* screen = UIRootInstrance::instance()->UICamera;
    const SceneObject* center = UIRootInstrance::instance()->AnchorOf(UIAnchorEnum::Center);
    if (!screen || !center) return nullptr;
    // The lane's start is given relative to the centre anchor, while the touch search wants screen
    // coordinates.
    const Vector3 place = screen->WorldToScreen(center->World().Point(m_style.start));
    const SceneObject* widget = Pointer::Find({place.x, place.y});
    const auto* panel = widget ? widget->GetAbove<IUIPanel>() : nullptr;
    return panel && panel->SetAnchor() != UIAnchorEnum::Bottom ? panel : nullptr;
}
// Three outcomes: the usual start if nothing covers it, the style's right place if the cover is
// anchored left, else none, which sends the lane to its strip.
std::optional<Vector3> FloatingLane::Start() const {
    const IUIPanel* cover = Cover();
    if (!cover) return m_style.start;
    return cover->SetAnchor() == UIAnchorEnum::Left ? m_style.right : std::nullopt;
}

// The newest first.
void FloatingLane::Arrange() {
    // Cleared here so the short pause returns as soon as the window is gone.
    m_isFull = false;
    if (m_shown.empty()) return;
    const std::optional<Vector3> start = Start();
    if (!start) return ArrangeBeside();
    Vector3 at = *start;
    for (const auto& each : std::views::reverse(m_shown)) {
        // Added before the move, so in the centre lane the newest goes from -240 to -210 and the
        // one before it to -180.
        at.y += m_style.step;
        each->MoveTo(at);
    }
}

// In a row that leaves room for the other lane's.
void FloatingLane::ArrangeBeside() {
    constexpr float kGap = 8, kUsual = 280;
    const Vector3& start = m_style.beside;
    float taken = 0;
    for (const auto& each : std::views::reverse(m_shown)) {
        const float width = each->Width();
        // The first fits however wide it is. In the centre lane with widths of 200, the second
        // ends at 408 and fits into 600, the third would end at 616 and goes to twice the height,
        // off the screen.
        const bool fits = taken == 0 || taken + width <= m_style.room;
        const float left = m_style.onwards > 0 ? start.x + taken : start.x - taken - width;
        each->MoveTo({m_style.startsLeft ? left : left + width / 2, fits ? start.y : start.y * 2, 0});
        taken += width + kGap;
    }
    // Keeps room for one more of usual width: 208 taken plus 280 is within 600, 416 plus 280 is
    // not.
    m_isFull = taken + kUsual > m_style.room;
}

void FloatingLane::Return(Ref<UIMessageNode> node) {
    // Out of the list before it is freed, so Arrange can't move a node that is back in the pool.
    std::erase(m_shown, node);
    m_pool->Free(node);
}

// ---- The panels

void FloatingPanel::SetListening(bool on) {
    // Showing a panel that is already shown must not register its handlers twice.
    if (std::exchange(m_isListening, on) != on) ListenNow(on);
}
void FloatingPanel::Show() {
    UIPanelBase::Show();
    SetListening(true);
}
void FloatingPanel::Hide() {
    UIPanelBase::Hide();
    SetListening(false);
}
// Hides the layout alone during a map change. The panel goes on listening, so notices raised
// meanwhile queue up.
void FloatingPanel::LateFrame() {
    if (IsLoaded()) MeshController()->Object().SetActive(!SceneHelper::IsChanging());
}

// The lanes keep references to these styles, which therefore have to live as long as the program.
UIMessage::UIMessage() : m_center(kCenter), m_left(kLeft) {}

void UIMessage::ListenNow(bool on) {
    if (on) {
        Listen(UIEventEnum::NewMessage, this, &UIMessage::AddString);
        Listen(UIEventEnum::NewMessageWithType, this, &UIMessage::AddTyped);
    } else {
        StopListening(UIEventEnum::NewMessage, this, &UIMessage::AddString);
        StopListening(UIEventEnum::NewMessageWithType, this, &UIMessage::AddTyped);
    }
}

// Any type but Left joins the untyped lines in the middle.
void UIMessage::AddTyped(std::string text, mMessageType type) {
    (type == mMessageType::Left ? m_left : m_center).Add(text, *this);
}

void UIMessage::Show() {
    FloatingPanel::Show();
    // Set after the base class has shown the panel, and again at each showing.
    Object().SetLocalPosition({0, 0, -500});
}
void UIMessage::LateFrame() {
    FloatingPanel::LateFrame();
    // Each lane has its own queue and pause, so a crowd in one doesn't hold up the other.
    m_center.Drain(*this);
    m_left.Drain(*this);
}
SCRIPT(UIMessage, (), ())

UIPopup::UIPopup() : m_lane(kPopup) {}

void UIPopup::ListenNow(bool on) {
    if (on)
        Listen(UIEventEnum::NewPopup, this, &UIPopup::AddPopup);
    else
        StopListening(UIEventEnum::NewPopup, this, &UIPopup::AddPopup);
}

void UIPopup::LateFrame() {
    FloatingPanel::LateFrame();
    // This lane has no right place, so a left-anchored cover also sends it to the strip at the
    // top.
    m_lane.Drain(*this);
}
SCRIPT(UIPopup, (), ())
