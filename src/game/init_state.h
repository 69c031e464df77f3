#pragma once
#include "framework/core/state_machine.h"
#include "ui/splash.h"

class InitState;
class InitStatesMachine : public FSMMachine<class InitStatesData, InitState> {};

// What the steps of the start share. A step leads to the next one:
//     void Update(InitStatesData& data) override { if (m_isDone) data.Next<CheckVersion>(); }
class InitStatesData {
public:
    InitStatesMachine m_machine;
    Ref<UISplash> m_splash;

    void Start();   // from the first step, also with new files
    void Finish();  // on to the log-in
    template <class T, class... A>
    void Next(A&&... arguments) {
        m_machine.NextState(std::make_shared<T>(std::forward<A>(arguments)...));
    }
};

class InitState : public IState<InitStatesData> {
public:
    void Enter(InitStatesData&) override {}
    void Update(InitStatesData&) override {}
    void Release(InitStatesData&) override {}
};
