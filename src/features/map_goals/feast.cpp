/*
 * Shows what a feast has earned and lets the figures grow by themselves between the server's
 * updates. FeastOpen takes the data and draws it; a task started in Enabled runs SetLabelRef,
 * which adds the gains to that data and draws again. FeastQuit ends the task, whether the panel
 * closes, the countdown runs out or the task finds the time over.
 */
#include "features/map_goals/feast.h"

#include "config/skill_tables.h"
#include "features/activities/activity_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/button_parts.h"
#include "ui/ui_manager.h"
#include "ui/ui_message.h"
#include "ui/value_parts.h"
#include "units/head_binders.h"
#include "units/main_character.h"

SCRIPT(Feast, (m_map, m_isNeedLeaveButton, m_expContent, m_goldContent, m_countdown, m_button, m_maxTime), (BuyOnClick))

void Feast::Created() {
    Listen(UIEventEnum::FeastOpen, this, &Feast::FeastOpen);
    Listen(UIEventEnum::FeastExpUpdate, this, &Feast::ShowExp);
    Listen(UIEventEnum::FeastGoldUpdate, this, &Feast::ShowGold);
    Listen(UIEventEnum::FeastBuy, this, &Feast::FeastBuy);
    Listen(UIEventEnum::FeastQuit, this, &Feast::StopTasks);
}

void Feast::Enabled() {
    // Without this, enabling the panel twice would leave two tasks, each adding gains.
    StopTasks();
    m_step = TimeTaskManager::instance().AddTask({this, &Feast::SetLabelRef}, 0, m_maxTime);
}
// The handle is cleared as it is handed over, so a second FeastQuit can't pass on a task that was
// already removed.
void Feast::StopTasks() { TimeTaskManager::instance().RemoveTask(std::exchange(m_step, nullptr)); }
// Whoever enters the game there was told of it before there was a main screen.
void Feast::Open() {
    TargetBase::Open();
    FeastOpen(ActivityManager::instance().Get<FeastActivityData>(Activity_Type::Feast));
}
void Feast::Close() {
    TargetBase::Close();
    Raise(UIEventEnum::FeastQuit);
}

void Feast::FeastOpen(std::shared_ptr<FeastActivityData> data) {
    m_data = std::move(data);
    // Null leaves the countdown alone; the calls below check m_data for themselves.
    if (m_data) m_countdown->Until(m_data->endTime(), [] { Raise(UIEventEnum::FeastQuit); });
    ShowExp();
    ShowGold();
    FeastBuy();
}
void Feast::ShowExp() {
    if (m_data) m_expContent->SetText(ToText(m_data->exp));
}
void Feast::ShowGold() {
    if (m_data) m_goldContent->SetText(ToText(m_data->gold));
}
void Feast::FeastBuy() {
    constexpr int32_t kBuy = 301802010, kBought = 301802012;
    if (!m_data) return;
    m_button->Show(m_data->DoubleTimes == 0);
    m_button->m_text->SetText(m_data->DoubleTimes == 0 ? Helpers::Language(kBuy)
                                                       : Helpers::Language(kBought, m_data->DoubleTimes));
}

// Reads m_data unchecked, so the caller has to make sure of it first.
int64_t Feast::SecondsLeft() const { return m_data->endTime() - Helpers::serverTime(); }

// What the player's level earns, until the server says it exactly.
void Feast::SetLabelRef() {
    constexpr int32_t kGains = 800016;
    if (!m_data) return;
    // Comes before the gains, so nothing is added once the end is reached.
    if (SecondsLeft() < 1) return Raise(UIEventEnum::FeastQuit);
    const PlayerExpDef* level = PlayerExpDefManager::instance().GetDataByID(Helpers::level());
    if (!level) return;
    // DoubleTimes is 0 until the player buys, and must still count once: a gain of 150 stays 150
    // at 0 and becomes 300 at 2.
    const int32_t times = std::max(m_data->DoubleTimes, 1);
    const float exp = static_cast<float>(level->m_easyExp) * static_cast<float>(times);
    const float gold = static_cast<float>(level->m_easycoin) * static_cast<float>(times);
    // Rounded once and used for both the total and the number over the character's head, so the
    // two agree.
    const auto gained = static_cast<int32_t>(std::nearbyint(exp));
    m_data->exp += gained;
    m_data->gold += static_cast<int32_t>(std::nearbyint(gold));
    ShowExp();
    ShowGold();
    MainCharacter* self = MainCharacter::instance();
    // The character or its head display may be missing; the totals and the message don't depend on
    // them.
    if (self && self->m_control && self->m_control->m_bind) self->m_control->m_bind->AddExp(gained);
    Raise(UIEventEnum::NewMessageWithType, Helpers::Language(kGains, TableHelper::GetNumberStringF0(exp)),
          mMessageType::Left);
}

void Feast::BuyOnClick() {
    constexpr int32_t kBoughtAlready = 70410, kIsOver = 900200;
    if (!m_data) return;
    // A feast that isn't open is refused first, even if the player has already bought.
    if (m_data->state() != ActivityState_Type::Open) return Helpers::Say(kIsOver);
    if (m_data->DoubleTimes != 0) return Helpers::Say(kBoughtAlready);
    UIManager::instance().OpenUI("UIFeastRewardChoose", PanelShowStyle::CenterScaleBigNomal);
}
