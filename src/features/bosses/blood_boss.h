#pragma once
#include "features/bosses/boss_collection.h"
#include "framework/core/singletons.h"
#include "framework/time/date_time.h"
#include "ui/fresh_page.h"

class Button;
class Figure;
class Label;
class Slider;
struct Copy_infoDef;

enum class mBloodBossState : int32_t { CanEnter, ActiveNotEnough, TimeNotReach, ActivityEnd, CanNotEnter };

// A boss that comes for a while each day, once all players together have been active enough. He waits in a dungeon.
class BloodBossMgr : public SingleInstance<BloodBossMgr> {
public:
    void RequestBloodBossInfo();
    void AskBloodBossOpen();
    void RequestBloodBossOpen();   // the same, at most every 15 seconds
    void RequestEnterBloodBoss();  // or tells what is missing

    void ReceiveBloodBossInfo(const std::string& hours, int32_t total);  // "20,0;20,30"
    void ReceiveBloodBossOpenInfo(int32_t score, bool isOpen);

    int32_t GetScoreTotal() const { return m_scoreTotal; }
    int32_t GetScoreNow() const { return m_scoreNow; }
    DateTime GetStartTime() const;  // today
    DateTime GetEndTime() const;
    mBloodBossState BloodBossState() const;
    std::optional<std::pair<int32_t, int32_t>> GetUseItem() const;  // what entering costs the player, and how many

private:
    bool HasTicket() const;
    const Copy_infoDef* CopyOfPlayer() const;  // null where none is for his level and rebirth

    int32_t m_scoreTotal = 0, m_scoreNow = 0;
    bool m_isOpen = false;
    int32_t m_from = 0, m_until = 0;  // seconds after midnight
    std::optional<float> m_lastReqTime;
};

class UIBloodBoss : public Fresh<BossCollection> {
public:
    void Created() override;
    void Show() override;
    void EnterOnClick();
    void HelpOnClick();

    Ref<Figure> m_figure;
    Ref<Label> m_des, m_timeLabel, m_sliderValue, m_expend, m_state;
    Ref<Slider> m_slider;
    Ref<Button> m_enter;

private:
    void Refresh() override;
};
