/*
 * Shows a short menu of labelled actions next to something that was touched. The panel places the
 * menu and hands the entries to its control, which fills a fixed set of buttons and sizes the
 * background to them. A click looks up its entry by the button's index, closes the menu and then
 * runs the action.
 */
#include "ui/ui_button_list.h"

#include "framework/helpers/ui_common_method.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"

SCRIPT(UIButtonListControl, (m_back, m_buttons), ())
SCRIPT(UIButtonList, (), ())

void UIButtonListControl::Created() {
    UIPanelControl::Created();
    for (std::size_t i = 0; i < m_buttons.size(); ++i) {
        UICommonMethod::SetUiEventListenerClick(m_buttons[i].Get(), {this, [this, i](SceneObject*) {
                                                                         // Copied out before closing, because the action may
                                                                         // fill the menu anew and replace the entries.
                                                                         const Callback<void()> action =
                                                                             At(m_entries, i).second;
                                                                         Close();
                                                                         action();
                                                                     }});
    }
}

void UIButtonListControl::Frame() {
    if (m_origin && !m_origin->IsActive()) Close();
}

constexpr int32_t kRow = 84, kEdge = 32;

void UIButtonListControl::SetButtons(const std::vector<Entry>& entries, const Vector3& place) {
    m_entries = entries;
    m_origin = Pointer::Selected();
    // The panel above the touched object is watched where there is one; otherwise the object
    // itself is.
    if (const auto* panel = m_origin ? m_origin->GetAbove<IUIPanel>() : nullptr) m_origin = &panel->Object();
    for (std::size_t i = 0; i < m_buttons.size(); ++i) {
        m_buttons[i]->Object().SetActive(i < entries.size());
        if (i < entries.size()) m_buttons[i]->m_label->SetText(entries[i].first);
    }
    // Three entries give 3 * 84 + 32 = 284; entries beyond the buttons there are add no height.
    m_back->SetSize(m_back->Width(), static_cast<int32_t>(std::min(entries.size(), m_buttons.size())) * kRow + kEdge);
    m_back->Object().SetLocalPosition(place);
    m_back->Object().SetActive(true);
}

void UIButtonList::SetButtons(std::vector<Entry> entries, const Vector3& place) {
    Tell(&UIButtonListControl::SetButtons, std::move(entries), place);
}
// A little to the right, and wholly on the screen.
void UIButtonList::SetButtons(std::vector<Entry> entries, const SceneObject& beside) {
    constexpr float kAside = 40, kRight = 680, kTop = 520;
    const SceneObject* middle = UIRootInstrance::instance()->AnchorOf(UIAnchorEnum::Center);
    const Vector3 place = Need(middle).World().Inverse().Point(beside.World().Point({}));
    const auto height = static_cast<float>(static_cast<int32_t>(entries.size()) * kRow + kEdge);
    // The place is the upper left corner, so the lower bound leaves room for the height: with 284,
    // y stays between -236 and 520.
    SetButtons(std::move(entries),
               {std::min(place.x + kAside, kRight), std::clamp(place.y + kAside, height - kTop, kTop), 0});
}
