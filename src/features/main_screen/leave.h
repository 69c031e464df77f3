#pragma once
#include "platform/objects/component.h"
#include "ui/ui_common_hint.h"

// Leads out of a dungeon or an event, after a question.
class Leave : public Component {
public:
    void Created() override;
    void ButtonOnClick();

private:
    void OnOpen();
    void OnClose();
    void OnSceneChange() { UICommonHint::TakeBack(m_question); }  // he is out already
    bool CheckMap();  // nothing rare lies there; else the player is asked about that
    void Go();

    int32_t m_question = 0;
};
