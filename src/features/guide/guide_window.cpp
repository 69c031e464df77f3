/*
 * Shows the current step of UGuideData and ends it. ShowGuide sets up the darkness and the words,
 * WaitTrans looks for the control, and Lift brings it above the dark and listens for its touch;
 * LateFrame then keeps frame, hand and words beside it. Frame sets the step aside while something
 * else comes first and starts it anew afterwards. Whatever ends a step calls PutBack before it
 * tells UGuideData, so the control is back in its place before another step can be shown.
 */
#include "features/guide/guide_window.h"

#include "combat/auto_realize.h"
#include "combat/main_character_skills.h"
#include "config/item_tables.h"
#include "config/task_tables.h"
#include "features/guide/guide_data.h"
#include "features/tasks/task_manager.h"
#include "framework/core/debug_helper.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "platform/objects/clock.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/lifted.h"
#include "platform/widgets/scroll_view.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "ui/frame_around.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"
#include "units/unit_records.h"

SCRIPT(GuideTouch, (), ())
SCRIPT(Guide,
       (m_blackBox, m_squareBox, m_roundBox, m_bubble, m_desc, m_goodsLabel, m_goodsName, m_goodsIcon, m_birth,
        m_newGoods, m_finger, m_overBtn),
       (OnBegin, UseBtnCallBack, OverGuide))
SCRIPT(UIGuide, (), ())

namespace {
constexpr int32_t kBundle = 70000013;
constexpr const char* kSkillButtons = "Anchor(Center)/UISkill/UISkill(Clone)/SlotPage";

UGuideData& Data() { return UGuideData::instance(); }
std::shared_ptr<Item> Bundle() {
    const ItemList stacks = Helpers::playerData().m_items->GetPackageIDItem(kBundle);
    return stacks.empty() ? nullptr : stacks.front();
}
// One active skill that is not learned yet but could be is enough.
bool CanLearn() {
    return std::ranges::any_of(MainCharacterSkills::instance().GetSkills(SkillType::Actively), [](const auto& skill) {
        return !skill->m_isLearn && MainCharacterSkills::CanSkillOperation(*skill);
    });
}
void Report(const char* what) { Raise(ReportEventEnum::GACustomEvent1, "Onclick", what, Helpers::playerInfo().m_ID); }
}  // namespace

void GuideTouch::OnClick() {
    // A mere click must not end the walking lesson, and a drag must not end another one.
    if (!m_waitsForDrag) touched();
}
void GuideTouch::OnDragEnd() {
    if (m_waitsForDrag) touched();
}

void Guide::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::TriggerNextGuide, this, &Guide::ShowGuide);
    Listen(UIEventEnum::OverGuide, this, &Guide::OverGuide);
    Listen(UIEventEnum::GuideSkillSlot, this, &Guide::OnPressTrue);
}
void Guide::Show() {
    UIPanelControl::Show();
    // Reaches ShowGuide through the listener set in Created, together with whoever else hears this
    // event.
    Raise(UIEventEnum::TriggerNextGuide);
}
void Guide::Hide() {
    UIPanelControl::Hide();
    // Otherwise the control would stay lifted, and its next touch would still count for the guide.
    // Without m_step, MustWait, LateFrame and OnPress have nothing to act on.
    PutBack();
    m_step = nullptr;
}

// ---- A step

void Guide::ShowGuide() {
    // This also runs when a step returns after it was set aside. The old search has to stop first,
    // or it could lift a control for a step that is no longer shown.
    PutBack();
    StopAllRoutines();
    m_isAside = false;
    m_blackBox->Object().SetActive(true);
    m_step = Data().IsGuideIng ? Data().CurrentGuideGroup() : nullptr;
    // 0 stands for no step and equals none of the named ones.
    const int32_t index = m_step ? m_step->m_index : 0;
    m_birth->SetActive(index == UGuideData::kBegin);
    m_newGoods->SetActive(false);
    m_overBtn->SetActive(index != UGuideData::kBegin);
    m_blackBox->SetAlpha(index == UGuideData::kBegin ? 0.82f : m_step && m_step->m_alpha == 1 ? 0.1f : 0.66f);
    m_desc->SetText(m_step && m_step->m_desc ? Helpers::Language(m_step->m_desc) : "");
    if (index == UGuideData::kUseItem) return ShowGoods();
    const bool isKnown = (index == UGuideData::kLearn && !CanLearn()) ||
                         (index == UGuideData::kSkillSlot && MainCharacterSkills::instance().Unplaced().empty()) ||
                         (index == UGuideData::kFight && AutoRealize::instance().AutoFightState());
    // PassOver asks for the next step, which can lead back into ShowGuide. Calling it later lets
    // this call finish first.
    if (isKnown) return CallLater(0, {this, &Guide::PassOver});
    if (m_step && !m_step->m_pos.empty()) StartRoutine(WaitTrans(m_step->m_pos));
}

void Guide::ShowGoods() {
    const std::shared_ptr<Item> item = Bundle();
    // UseBtnCallBack finds no item either, so it sends nothing and just ends the step.
    if (!item) return CallLater(0, {this, &Guide::UseBtnCallBack});  // used already
    m_newGoods->SetActive(true);
    m_goodsName->SetText(item->Name());
    m_goodsLabel->SetText(item->Description());
    m_goodsIcon->SetSprite(item->Icon());
}

// What asks the player something, or lies over the control, comes first. The step begins anew once that is gone.
bool Guide::MustWait() const {
    if (!m_step || m_step->m_index == UGuideData::kBegin) return false;
    const std::string& path = m_step->m_pos;
    for (const char* dialog : {"UICommonHint", "UITitle"}) {
        const Ref<IUIPanel> panel = UIManager::instance().GetUI(dialog);
        // A dialog doesn't hold up a step whose path leads into that very dialog.
        if (panel && panel->IsShow() && path.find(dialog) == std::string::npos) return true;
    }
    const SceneObject* edge = UIRootInstrance::instance()->AnchorOf(UIAnchorEnum::BottomRight);
    // A hidden bottom right corner is the sign that a window covers the main screen. Paths under
    // the centre lead into windows themselves, so they don't wait for it.
    return !path.empty() && !path.starts_with("Anchor(Center)") && edge && !edge->IsActive();
}
void Guide::Frame() {
    // Acts only when the answer changes. ShowGuide clears m_isAside, so a step is set aside once
    // and brought back once.
    if (MustWait() == m_isAside) return;
    if (m_isAside) return ShowGuide();
    // m_step stays as it is, because MustWait judges by it when the step may return.
    m_isAside = true;
    PutBack();
    StopAllRoutines();
    for (SceneObject* each : {&m_blackBox->Object(), m_newGoods.Get(), m_overBtn.Get()}) each->SetActive(false);
}

// The control may have to unfold, and its window to load. One that is off, or not shown at all, is needed no longer.
Routine Guide::WaitTrans(std::string path) {
    constexpr float kPatience = 8, kUnfolds = 2;
    SceneObject* found = nullptr;
    for (float waited = 0; waited < kPatience; waited += Clock::Delta()) {
        co_await NextFrame();
        found = UIRootInstrance::instance()->CheakPos(path);
        // The first round only sets things moving. The control is judged from the next frame on,
        // when it has had time to unfold.
        if (found && waited == 0) Unfold(path);
        if (!found || waited == 0) continue;
        const auto* button = found->Get<Button>();
        // An active button that is disabled ends the step at once. A hidden control has 2 seconds
        // to appear: still hidden at 2.1, it is passed over.
        if (found->IsActive() ? button && !button->IsEnabled() : waited > kUnfolds) {
            CallLater(0, {this, &Guide::PassOver});
            co_return;
        }
        if (found->IsActive()) {
            Lift(found);
            co_return;
        }
    }
    // A path not found in 8 seconds is only logged. The step stays open, and the player can leave
    // it with the skip button.
    DebugHelper::LogError(DebugTypeEnum::UILog, Format("找不到路径{0}", path));
}

void Guide::Unfold(const std::string& path) {
    if (path.find("TopRightButtons") != std::string::npos) Raise(UIEventEnum::TopRightOpen);
    const SceneObject* control = UIRootInstrance::instance()->CheakPos(path);
    // A control inside a list may be scrolled out of sight, so the list is moved until it shows.
    if (ScrollView* list = control ? control->GetAbove<ScrollView>() : nullptr) list->Reveal(*control);
}

void Guide::Lift(SceneObject* control) {
    // m_target is what the frame follows and m_lifted what stands above the dark. They differ for
    // placing a skill, where the whole page is lifted if it is found.
    m_target = control;
    m_lifted = {control};
    // A skill is dragged from anywhere on its page.
    const bool isSkill = m_step->m_index == UGuideData::kSkillSlot;
    SceneObject* page = isSkill ? UIRootInstrance::instance()->CheakPos(kSkillButtons) : nullptr;
    if (page) m_lifted = {page};
    for (const Ref<SceneObject>& each : m_lifted) Lifted::Above(*m_panel, each);
    // No touch ends this step. It waits for the GuideSkillSlot event, which comes to OnPressTrue
    // and counts only if the skill was placed.
    if (isSkill) return;
    auto* touch = control->Add<GuideTouch>();
    touch->m_waitsForDrag = m_step->m_index == UGuideData::kWalk;
    touch->touched = {this, &Guide::OnPress};
}

void Guide::PutBack() {
    // The list is emptied before the loop, so a second call finds nothing left to do. Several
    // paths call this one after another.
    for (const Ref<SceneObject>& each : std::exchange(m_lifted, {})) Lifted::End(each);
    if (auto* touch = m_target ? m_target->Get<GuideTouch>() : nullptr) touch->Remove();
    m_target = nullptr;
}

// Frame, hand and words keep to the control.
void Guide::LateFrame() {
    const bool isRound = m_step && m_step->m_boxType == 2;
    Sprite& frame = isRound ? *m_roundBox : *m_squareBox;
    // The result decides whether frame, hand and words are seen in this frame at all.
    const bool isShown = m_step && FrameAround(frame, m_target.Get(), m_step->m_boxSizeWidth, m_step->m_boxSizeHight,
                                               {m_step->m_offsetX, m_step->m_offsetY, 0});
    m_squareBox->Object().SetActive(isShown && !isRound);
    m_roundBox->Object().SetActive(isShown && isRound);
    m_finger->SetActive(isShown);
    m_bubble->Object().SetActive(isShown && !m_desc->Text().empty());
    if (!isShown) return;
    const Vector3 middle = frame.Object().LocalPosition();
    m_finger->SetLocalPosition(middle);

    // The words stand on the side that has room. The skills to be placed lie on the right.
    constexpr float kGap = 36;
    constexpr int32_t kEdge = 30;
    m_bubble->SetSize(m_desc->Width() + 2 * kEdge, m_desc->Height() + 2 * kEdge);
    // With the control's middle at -200, a frame 100 wide and words 240 wide, the bubble is 300
    // wide and half is 200. Its middle goes to -200 + 236 = 36, which leaves the gap of 36 between
    // the edges. Words 40 high make it 100 high, and most is 540 - 50 - 36 = 454.
    const float way = middle.x < 0 && m_step->m_index != UGuideData::kSkillSlot ? 1.0f : -1.0f;
    const auto half = static_cast<float>(m_bubble->Width() + frame.Width()) / 2;
    const float most = 540 - static_cast<float>(m_bubble->Height()) / 2 - kGap;
    m_bubble->Object().SetLocalPosition({middle.x + way * (half + kGap), std::clamp(middle.y, -most, most), 0});
}

// ---- What ends it

void Guide::PassOver() {
    // The player touched nothing, so no click is reported here as in OnPress.
    PutBack();
    Data().OverGuide();
    Data().TriggerGuide();
}

void Guide::OnPress() {
    if (!m_step) return;
    // Taken before the step ends, so that nothing below depends on m_step, which Hide clears.
    const int32_t index = m_step->m_index;
    if (index == UGuideData::kWalk) Report("JoystickOnDrag");
    Raise(ReportEventEnum::OnClickGuide, ToText(index));
    PutBack();
    Data().OverGuide();
    // After the beginning no step follows at once; OnBegin sets the first task going instead.
    if (index != UGuideData::kBegin) Data().TriggerGuide();
}

void Guide::OnPressTrue(bool isPlaced) {
    if (isPlaced && m_step && m_step->m_index == UGuideData::kSkillSlot) OnPress();
}

void Guide::OnBegin() {
    Report("StartGameBtnClick");
    OnPress();
    // The step is over by now, so the task can set the hero in motion. Without a running task
    // nothing more happens.
    Tasks tasks;
    TaskManager::instance().ParseTaskList(TaskState::TaskGoing, tasks);
    if (!tasks.empty()) tasks.front()->Process();
}

void Guide::UseBtnCallBack() {
    if (const std::shared_ptr<Item> item = Bundle()) Helpers::SendUseItemMsg(*item, 1);
    OnPress();
}

void Guide::OverGuide() {
    // Unlike OnPress this asks for no further step, so skipping one doesn't bring up the next.
    PutBack();
    Data().OverGuide();
}
