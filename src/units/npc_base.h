#pragma once
#include "units/message_character_controller.h"

struct NpcDef;

// One of the people who offer services.
class NPCBase : public MessageCharacterController {
public:
    void OnClick() override;  // walks there, then talks
    void _OnClick();          // what they offer
    void AutoOpenNpcUI();     // when the player stands near
    void SetState();          // the mark above the head
    bool CanBeStruck() const override { return false; }

    void Started() override;
    void SetClothesOver(bool complete, SceneObject* model) override;

    const NpcDef* m_def = nullptr;
    int32_t npcfunc = 0;  // the main service
    NPC_State_Type m_state{};

private:
    void TasksChanged(int32_t) { SetState(); }
    void Gather();
    void OfferDailyTask() const;
};
