#pragma once
#include "features/activities/prize_rows.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class LuckyTurntableActivityData;
class Toggle;
class Wheel;
class Winners;
enum class TurntableRecordType : int32_t;

// The wheel itself: a turn, ten or a hundred at once, for as many tickets.
class LuckyTurntable : public FreshPage {
public:
    void Created() override;
    void Enabled() override;

    void TurntableOneTimeOnClick() { Turn(1); }
    void TurntableTenTimeOnClick() { Turn(10); }
    void TurntableHundredTimeOnClick() { Turn(100); }
    void BuyOnClick();

    Ref<Wheel> m_wheel;
    Ref<Label> m_surplus, m_expend, m_ranking, m_rule;
    Ref<Countdown> m_rest;
    Ref<Winners> m_personal, m_anybody;

private:
    void Refresh() override;
    void ShowWheel();
    void ShowRecords();
    void RecordsChanged(TurntableRecordType /*type*/, std::vector<std::string> /*lines*/) { ShowRecords(); }
    void Turn(int32_t times);
    void BuyTickets(int32_t number);
    void StartTurntable(int32_t itemId, int32_t number, bool isSuccess);
    void TurnIsOver();
};

// The prizes for many turns, and those for the places of who turned most.
class TurntableReward : public FreshPage {
public:
    void Created() override;

    Ref<Label> m_tips;
    Ref<SceneObject> m_none;
    std::vector<Ref<ActivityPrizeItem>> m_prizes;
    int32_t m_kind = 0;  // an Activity_Type

private:
    void Refresh() override;
    void HasChanged(int32_t /*activityId*/) { Later(); }
};

class SuperLuckyBigTurntable : public UIPanelControl {
public:
    void Created() override;
    void Show() override;

    Ref<Toggle> m_lucky;

private:
    void IsOver(std::shared_ptr<LuckyTurntableActivityData> activity);
};
class UISuperLuckyBigTurntable : public UIWindowBase<SuperLuckyBigTurntable> {};
