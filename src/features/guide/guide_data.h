#pragma once
#include "framework/core/singletons.h"

struct GuideDef;

// What starts a step by itself.
enum class GuideTriggerType : int32_t {
    OtherGuide,  // only the step before it
    TaskAccept,
    TaskComplete,
    TaskRunning,
    TaskFail,
    AcceptTask = 6,
    FinishTask,  // it can be handed in
    FinishTaskReally,
    TaskEndPoint,  // the player has come to where it is done
    ReachLevel
};

// Shows new players around, step by step: each points at one control and waits for its touch. The server keeps what is
// done.
class UGuideData : public SingleInstance<UGuideData> {
public:
    static constexpr int32_t kBegin = 1, kUseItem = 2, kWalk = 3, kFight = 5, kSkillSlot = 13, kLearn = 14, kFly = 88;

    void TriggerGuide(GuideTriggerType type, int32_t task);
    void TriggerGuideByLevel(GuideTriggerType type, int32_t level);
    void TriggerFluGuide();  // the walking player learns to fly, once
    void TriggerGuide();     // the step that follows
    void OverGuide();        // this one is done
    void FirstGuideCheck();  // a new role begins
    void GoOn();             // in every frame

    void InitOverGuide(const std::string& done);  // "_1_2_5@0": finished steps, then how often flying was shown
    void SendMessage();                           // what the server doesn't know yet
    bool HavThisGuide(int32_t index) const { return std::ranges::find(m_done, index) == m_done.end(); }
    bool HavThisGuide(GuideTriggerType type, int32_t task) const { return Next(type, task) != nullptr; }

    const GuideDef* CurrentGuideGroup() const { return m_current; }  // on the screen, or the last one there

    bool IsGuideIng = false;  // a step is on the screen: nothing else asks for attention

private:
    const GuideDef* Next(GuideTriggerType type, int32_t task) const;
    void Begin(const GuideDef& step, bool isCalled = false);  // by the player's touch
    void Open(const GuideDef& step);
    std::string Done() const;
    void Send();

    std::vector<int32_t> m_done;  // in the order of their end
    const GuideDef* m_current = nullptr;
    std::vector<const GuideDef*> m_waiting;  // until the player has closed his window, and nobody strikes him
    int32_t FlyGuideNum = 0;
    bool m_isKnown = false;   // the server has told what is done
    bool m_isUnsent = false;  // it has not heard the latest
};
