/*
 * Keeps the panels by name and opens, closes and destroys them, at once or with an animation.
 * Three further things follow these changes: the shield over the main screen, the list of panels
 * that wait for another to close, and the panel opened from the bar. CloseUI ends in HasClosed,
 * which leads the waiting ones back. Panels may be destroyed by their own Hide, so they are held
 * as Refs and tested again after calls that could end them.
 */
#include "ui/ui_manager.h"

#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "platform/assets/assets.h"
#include "platform/widgets/reach.h"
#include "platform/widgets/tween.h"
#include "platform/widgets/ui_root.h"
#include "scene/click_check.h"
#include "ui/coming_back.h"
#include "ui/ui_root.h"

namespace {
// These come back with the function buttons from which they were opened.
constexpr std::array kMainPanels{"UIMainCharacter", "UISkill",  "UIForge", "UITask",
                                 "UIWing",          "UISocial", "UIGuild", "UICamp"};

Vector3 SlideStart(PanelShowStyle style) {
    const Vector2 screen = UiRoot::Size();
    switch (style) {
        case PanelShowStyle::UpToSlide: return {0, screen.y, 0};
        case PanelShowStyle::DownToSlide: return {0, -screen.y, 0};
        case PanelShowStyle::LeftToSlide: return {-screen.x, 0, 0};
        default: return {screen.x, 0, 0};
    }
}

template <class T>
bool StopTween(SceneObject& object) {
    auto* tween = object.Get<T>();
    if (!tween) return false;
    const bool wasPlaying = tween->IsPlaying();
    // The callback goes first, so a stopped closing can't finish later. The result tells the
    // caller whether the object was caught on its way and needs its place back.
    tween->SetOnFinished({});
    tween->Stop();
    return wasPlaying;
}

// Nothing has a size at 0: lists that are filled meanwhile would lose their place.
constexpr Vector3 kTiny{0.01f, 0.01f, 0.01f};

// Prepares the animation but leaves the start to the caller, who may first set what happens at its
// end.
TweenScale& BeginScale(SceneObject& object, const Vector3& from, const Vector3& to) {
    auto* tween = object.GetOrAdd<TweenScale>();
    tween->from = from;
    tween->to = to;
    tween->duration = 0.3f;
    tween->ease = Ease::InOut;
    tween->ResetToStart();
    return *tween;
}
}  // namespace

// ---- Opening and closing

IUIPanel& UIManager::Keep(const std::string& name, IUIPanel& panel) {
    m_table[name] = &panel;
    return panel;
}

Ref<IUIPanel> UIManager::GetUI(const std::string& panelName) {
    const auto found = m_table.find(panelName);
    return found == m_table.end() ? nullptr : found->second;
}

Ref<IUIPanel> UIManager::OpenUI(const std::string& panelName, PanelShowStyle style) {
    if (panelName.empty()) {
        DebugHelper::LogError(DebugTypeEnum::UILog, "panleName name is Empty");
        return nullptr;
    }
    Ref<IUIPanel> panel = GetUI(panelName);
    // Empty for a name not opened before and also for a panel that has been destroyed, which is
    // then made anew.
    if (!panel) {
        if (!ScriptClass::Find(panelName)) {
            DebugHelper::LogError(DebugTypeEnum::UILog, "there is no panel \"" + panelName + "\"");
            return nullptr;
        }
        Component* made = GameUnitCreater::CreateGameUnit(panelName);
        panel = dynamic_cast<IUIPanel*>(made);
        if (!panel) {
            // The object was already created for a class that is no panel, so it is removed rather
            // than left in the scene.
            made->Object().DestroyNow();
            DebugHelper::LogError(DebugTypeEnum::UILog, panelName + " is no panel");
            return nullptr;
        }
        Keep(panelName, *panel);
    }
    OpenUI(*panel, style);
    return panel;
}
Ref<IUIPanel> UIManager::OpenInstead(const std::string& panelName, PanelShowStyle style) {
    const Ref<IUIPanel> panel = OpenUI(panelName, style);
    // The others step aside only after the panel has opened, so a wrong name leaves the screen as
    // it was.
    if (panel) StepAsideFor(*panel);
    return panel;
}

void UIManager::OpenUI(IUIPanel& panel, PanelShowStyle style, EUICameraType camera) {
    SceneObject& object = panel.Object();
    // Only a panel that wasn't visible counts as opened; calling this for one that is up just
    // refreshes it.
    if (!panel.IsLoaded() || !object.IsActive()) Reach::HasOpened(object);
    // Opened directly, it no longer waits for another to close.
    StopWaiting(panel);
    // An animation of the last closing would hide it again.
    StopTween<TweenScale>(object);
    if (StopTween<TweenPosition>(object)) object.SetLocalPosition({});
    UIRootInstrance::instance()->SetCamera(panel, camera);
    UIRootInstrance::instance()->JoinPanel(panel, panel.SetAnchor(), camera);
    object.SetActive(true);
    if (style == PanelShowStyle::Nomal) {
        panel.Show();
    } else if (style == PanelShowStyle::CenterScaleBigNomal) {
        panel.Show();
        BeginScale(object, kTiny, {1, 1, 1}).PlayForward();
    } else {
        Slide(panel, style, true);
    }
    // A sliding panel runs Show only at the end of its slide, so it is named here to count as up
    // from the start.
    RefreshShield(panel.IsShield(), &panel);
}

void UIManager::CloseUI(IUIPanel& panel, PanelShowStyle style) {
    const Ref<IUIPanel> closing = &panel;
    SceneObject& object = panel.Object();
    // Read beforehand, as Hide may destroy the panel. Passing it on makes RefreshShield set the
    // shield again even if nothing seems to have changed.
    const bool isShielding = panel.IsShield();
    Reach::HasGone(object);
    if (StopTween<TweenPosition>(object)) object.SetLocalPosition({});
    // An object that isn't active is closed at once, whatever the style.
    if (style == PanelShowStyle::Nomal || !object.IsActive()) {
        StopTween<TweenScale>(object);
        object.SetActive(false);
        panel.Hide();
        if (closing) HasClosed(panel);  // the loading screen ends itself
    } else if (style == PanelShowStyle::CenterScaleBigNomal) {
        // Hide runs before the panel shrinks; the object is switched off and HasClosed called only
        // at the end of the animation.
        panel.Hide();
        if (closing) CloseWithScale(panel);
    } else {
        Slide(panel, style, false);
    }
    RefreshShield(isShielding);
}

void UIManager::CloseWithScale(IUIPanel& panel) {
    TweenScale& tween = BeginScale(panel.Object(), {1, 1, 1}, kTiny);
    tween.SetOnFinished(Callback<void()>(&panel, [this, &panel] {
        panel.Object().SetActive(false);
        HasClosed(panel);
    }));
    tween.PlayForward();
}

void UIManager::Slide(IUIPanel& panel, PanelShowStyle style, bool isOpen) {
    auto* tween = panel.Object().GetOrAdd<TweenPosition>();
    // The start is the place beyond the edge for both directions: opening plays forwards to the
    // middle, closing plays the same way back.
    tween->from = SlideStart(style);
    tween->to = {};
    tween->duration = 0.5f;
    tween->ease = Ease::InOut;
    tween->SetOnFinished(Callback<void()>(&panel, [this, &panel, isOpen] {
        if (isOpen) {
            panel.Show();
            return RefreshShield();
        }
        // Back to the middle, since the next opening may not slide and would otherwise show the
        // panel off the screen. CloseUI then does the closing itself, which the slide had put off.
        panel.Object().SetLocalPosition({});
        CloseUI(panel);
    }));
    tween->Play(isOpen);
}

void UIManager::HasClosed(IUIPanel& panel) {
    UIRootInstrance::instance()->LeaveCamera2(panel);
    LeadBack(panel);
    if (!m_fromBar.Points(&panel)) return;
    // Cleared before the event, so that a handler may open the next panel from the bar without
    // losing it here.
    m_fromBar = nullptr;
    Raise(UIEventEnum::BottomBtns, true, {});
}

// The main screen's controls and touches on the world wait while a shielding panel is up. Asked anew at every change,
// since panels also end or are hidden without being closed.
void UIManager::RefreshShield(bool always, const IUIPanel* opening) {
    bool isShielding = false;
    for (const auto& panel : Panels()) {
        // IsActive alone isn't enough: a panel that has run Hide but is still shrinking no longer
        // shields.
        const bool isUp = panel->Object().IsActive() && (panel->IsShow() || panel.Get() == opening);
        isShielding = isShielding || (isUp && panel->IsShield());
    }
    if (isShielding == m_isShielding && !always) return;
    m_isShielding = isShielding;
    // Both calls take true for a free screen, hence the negation.
    UIRootInstrance::instance()->ShieldAllUI(!isShielding);
    ClickCheck::instance()->SetNeedCheck(!isShielding);
}

// Besides shielding panels this counts the shown ones that would step aside for another.
bool UIManager::HasWindow() const {
    return m_isShielding || std::ranges::any_of(Panels(), [](const auto& panel) {
               return panel->StepsAside() && panel->IsShow() && panel->Object().IsActive();
           });
}

// Returns a copy, so callers can loop while panels are opened, closed or removed from the table.
std::vector<Ref<IUIPanel>> UIManager::Panels() const {
    std::vector<Ref<IUIPanel>> panels;
    for (const auto& [name, panel] : m_table) {
        if (panel) panels.push_back(panel);
    }
    return panels;
}

static bool s_isComingBack = false;
bool IsComingBack() { return s_isComingBack; }
static void ComeBack(const IUIPanel& panel) {
    // True only while SetActive runs, so code started by the activation can tell a return from a
    // new opening through IsComingBack.
    s_isComingBack = true;
    panel.Object().SetActive(true);
    s_isComingBack = false;
}

// ---- All at once

void UIManager::CloseAllUI() {
    m_fromBar = nullptr;
    // The list is emptied before any Hide runs, so none of these can be led back meanwhile. Their
    // objects are inactive and the loop below would skip them, so they are hidden here; those that
    // ignore closing reappear instead.
    for (const auto& [panel, until] : std::exchange(m_waiting, {})) {
        if (panel) panel->IsIgnoreClose() ? ComeBack(*panel) : panel->Hide();
    }
    for (const auto& panel : Panels()) {
        if (!panel || panel->IsIgnoreClose() || !panel->Object().IsActiveSelf()) continue;
        panel->Hide();
        // Hide may have destroyed the panel, which leaves the Ref empty.
        if (!panel) continue;
        panel->Object().SetActive(false);
        UIRootInstrance::instance()->LeaveCamera2(*panel);
    }
    RefreshShield();
}

Ref<IUIPanel> UIManager::OpenAlone(const std::string& panelName, const std::string& command) {
    // Read before CloseAllUI clears it. If the old panel came from the bar, the new one takes over
    // its place, and closing it brings the buttons back.
    const bool isFromBar = static_cast<bool>(m_fromBar);
    CloseAllUI();
    Raise(UIEventEnum::BottomBtns, false, {});
    Ref<IUIPanel> panel = OpenUI(panelName);
    if (panel && !command.empty()) panel->SetCommand(command);
    if (isFromBar) m_fromBar = panel;
    return panel;
}
Ref<IUIPanel> UIManager::OpenFromBar(const std::string& panelName, const std::string& command) {
    return m_fromBar = OpenAlone(panelName, command);
}

void UIManager::ResetMainUI(bool coseall) {
    if (coseall) CloseAllUI();
    // As in RefreshShield, true means that the screen is free.
    UIRootInstrance::instance()->ShieldAllUI(true);
    Raise(UIEventEnum::BottomBtns, false, {});
}

void UIManager::DelUI(const std::string& panelName) {
    const auto found = m_table.find(panelName);
    if (found == m_table.end()) return;
    const Ref<IUIPanel> panel = found->second;
    // Leaves the table before it is destroyed, so a lookup made on the way can't find it. The copy
    // above keeps hold of it, as erasing ends the iterator.
    m_table.erase(found);
    if (panel) LeadBack(*panel);
    if (panel) panel->Destroy();
    AssetStore::Get().ReleaseUnused();
    RefreshShield();
}

void UIManager::DelAllUI() {
    const auto panels = Panels();
    m_table.clear();
    // Nobody is led back here, since those who wait are destroyed too.
    m_waiting.clear();
    for (const auto& panel : panels) {
        if (panel) panel->Destroy();
    }
    AssetStore::Get().ReleaseUnused();
    RefreshShield();
}

void UIManager::ClearDepth() {
    UIRootInstrance* root = UIRootInstrance::instance();
    if (root->bIsBottomFlag) {
        root->bIsBottomFlag = false;
        Raise(UIEventEnum::BottomBtns, false, {});
    }
    m_windows.Clear();
}

// ---- What comes back

// Those who wait stay shown in their own eyes, with their places among the windows.
void UIManager::StepAsideFor(IUIPanel& panel) {
    for (const auto& other : Panels()) {
        const bool isUp = other->IsShow() && other->Object().IsActiveSelf();
        // Panels that ignore closing stay where they are, unless they say that they step aside.
        if (!isUp || other.Points(&panel) || (other->IsIgnoreClose() && !other->StepsAside())) continue;
        // Only the object is switched off and Hide isn't called, so IsShow stays true and
        // returning needs no new Show.
        other->Object().SetActive(false);
        m_waiting.emplace_back(other, &panel);
    }
    RefreshShield();
}

// It closes or opens anew. What waits for it goes on waiting for the next one.
void UIManager::StopWaiting(const IUIPanel& panel) {
    const auto own = std::ranges::find_if(m_waiting, [&](const auto& each) { return each.first.Points(&panel); });
    if (own == m_waiting.end()) return;
    // If the bag waits for the shop and the shop for the recharge window, reopening or closing the
    // shop makes the bag wait for the recharge window.
    const Ref<IUIPanel> next = own->second;
    m_waiting.erase(own);
    for (auto& [other, until] : m_waiting) {
        if (until.Points(&panel)) until = next;
    }
}

void UIManager::LeadBack(const IUIPanel& closed) {
    // Goes first: if the closed panel was itself waiting, its followers are handed to the next one
    // and must not come back yet.
    StopWaiting(closed);
    std::vector<Ref<IUIPanel>> back;
    // Entries are taken out before any panel returns, because activating one runs its own code,
    // which may change the list.
    std::erase_if(m_waiting, [&](const auto& each) {
        if (each.second.Points(&closed)) back.push_back(each.first);
        return each.second.Points(&closed);
    });
    for (const auto& panel : back) {
        if (!panel) continue;
        ComeBack(*panel);
        // The main panels grow into view like the buttons they came from; the others are simply
        // there again.
        if (std::ranges::find(kMainPanels, PanelName(typeid(*panel))) == kMainPanels.end()) continue;
        BeginScale(panel->Object(), kTiny, {1, 1, 1}).PlayForward();
    }
    RefreshShield();
}
