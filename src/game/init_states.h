#pragma once
#include "framework/core/state_machine.h"

class UISplash;

// Runs the steps of the start, one after another: resources, tables and maps, the local save, managers, network, and
// last the background of the log-in. The splash shows how far it is.
class InitSteps {
public:
    InitSteps();
    ~InitSteps();
    void Begin();
    void Update();

private:
    std::shared_ptr<class InitStatesData> m_data;
};
