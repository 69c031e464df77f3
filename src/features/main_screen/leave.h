#pragma once
#include "platform/objects/component.h"

// Leads out of a dungeon or an event, after a question.
class Leave : public Component {
public:
    void Created() override;
    void ButtonOnClick();

private:
    void OnOpen();
    void OnClose();
    static bool CheckMap();  // nothing rare lies there; else the player is asked about that
    void Go();
};
