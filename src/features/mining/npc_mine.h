#pragma once
#include "units/npc_base.h"

struct Errand;

// A vein of ore. A touch leads there and begins to dig; once it is empty it is gone until it has grown again.
class NPCMine : public NPCBase {
public:
    void OnClick() override;
    Errand Digging();                        // once the player is there
    void OnDead(int64_t casterID) override;  // it is empty
    void OnRefresh();
    void HideSelf();

    int32_t Mine_hp = 0;
};

// Carries away whoever stands still beside it.
class NPCTransport : public NPCBase {
public:
    bool IsBeside() const;
    void FixedStep() override;
};
