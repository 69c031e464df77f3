#pragma once
#include "features/activities/activity_panel_base.h"
#include "features/treasure_hunt/lottery_manager.h"
#include "net/open_turn.h"
#include "ui/prop_data.h"

class Button;
class DrawButton;
class Wheel;

// What a request of the fair's wheel asks for.
enum class Turntable_Type : int32_t { None, Free, Once, TenTime };  // None: the result was shown

struct LuckyTurntableItem {
    int32_t id = 0, number = 0;
};

// The draws of the fair. Once the server has told a wheel's prizes, the wheel takes their place.
class TurntableActivityData : public RewardActivityDataBase {
public:
    explicit TurntableActivityData(const ActivityDef& def) : RewardActivityDataBase(def) { m_isHaveCountdown = true; }

    const PropList& props() const { return m_props; }  // on the wheel; none without one
    int32_t freeTime() const { return m_freeTime; }
    int32_t onceSpend() const { return m_onceSpend; }        // ingots
    int32_t tenTimeSpend() const { return m_tenTimeSpend; }  // likewise
    int32_t count() const { return m_count; }                // draws that the player made
    void SetCount(int32_t count);

    void Draw(Turntable_Type type);
    OpenTurn& Turn() { return m_turn; }

    void SetInfo(PropList props, int32_t freeTime, int32_t onceSpend, int32_t tenTimeSpend);  // -1 leaves a number
    void HasDrawn(const std::vector<LuckyTurntableItem>& items);

    void WillOpen(int32_t startTime, int32_t endTime) override;

protected:
    void LookAtPrizes() override;

private:
    static void TellEnd();

    PropList m_props;
    int32_t m_freeTime = 0, m_onceSpend = 0, m_tenTimeSpend = 0, m_count = 0;
    OpenTurn m_turn{&TurntableActivityData::TellEnd};
};

class TurntableActivityPanel : public ActivityPanelBase {
public:
    void Created() override;
    void Refresh() override;
    void OnceButtonOnClick();
    void TenTimeButtonOnClick();
    void OpenCreditShop();

    Ref<SceneObject> m_wheelPart, m_drawPart;
    Ref<Wheel> m_wheel;
    Ref<Label> m_freeTime, m_onceSpend, m_tenSpend, m_count;
    Ref<Button> m_once, m_ten;
    std::vector<Ref<DrawButton>> m_draws;

private:
    static void DrawOrAsk(LotteryManager::Draw draw);
    void TurntableSuccess(std::vector<LuckyTurntableItem> items);
    void Pay(Turntable_Type type, int32_t price);
};
