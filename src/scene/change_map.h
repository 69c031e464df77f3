#pragma once
#include "framework/core/state_machine.h"
#include "framework/time/time_task.h"
#include "scene/scene_helper.h"

class ChangeMap;
class UILoading;

// One step of a change of map. Each asks for the next one when it is done.
class SceneState : public IState<ChangeMap> {
public:
    void Enter(ChangeMap&) override {}
    void Update(ChangeMap&) override {}
    void Release(ChangeMap&) override {}
};

// A change of map, from the loading screen until the new map can be played. It survives the old scene. However it ends,
// the player goes on: on the map, or by a dialog back at the log-in.
class ChangeMap : public Component {
public:
    // In place of one that has not quite ended yet.
    static void Begin(ChangeMapTypeEnum type);
    static void Cancel();  // the role leaves
    static ChangeMap* Running();

    void Next(std::shared_ptr<SceneState> state) { m_fsm.NextState(std::move(state)); }
    void SetPer(float share);  // of the loading bar
    // 60 s from now; then the log names it and the player is told, but what is late still counts.
    void WaitFor(const char* what, const char* told);
    void StopWaiting();
    void Ask();       // tells the server that the map stands, and waits for its word
    void AskAgain();  // after a lost link, where that word may have been lost; once the server has told the rest
    void Arrived();
    bool IsConfirmed() const { return m_isConfirmed; }  // by the server

    void Frame() override;
    void Destroyed() override;

    ChangeMapTypeEnum m_changeMapType{};

private:
    std::function<bool()> Commit() const;  // sends what tells the server; false: it has done so already
    void TimeOut();
    void Close();

    FSMMachine<ChangeMap, SceneState> m_fsm;
    Ref<UILoading> m_loadingUI;
    TimeTaskManager::Task m_timeOut;
    const char *m_waitsFor = "", *m_told = "";
    int32_t m_asks = 0;              // the dialog that offers the way back
    std::function<bool()> m_commit;  // once it was sent
    bool m_isConfirmed = false;
    double m_back = -1000;  // when the link last was
};
