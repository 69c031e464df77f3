#pragma once
#include "combat/auto_realize.h"
#include "framework/core/singletons.h"
#include "platform/objects/component.h"

class Countdown;

// A boss whom somebody has called: for a while everybody may fly to him.
class SummonManager : public SingleInstance<SummonManager> {
public:
    struct Summon {
        int32_t monster = 0, line = 0;
        int64_t ends = 0;  // Unix seconds
        AutoTarget place;
    };
    void OpenWorldBoss(const Summon& summon, bool isForAll);
    void CloseWorldBoss();
    bool IsOpen() const;

    Summon summon;

private:
    bool m_worldBoss = false;  // for all; others are only remembered
};

// The way to him, on the main screen.
class SummonButton : public Component {
public:
    void Created() override;
    void Frame() override;
    void Click();

    Ref<SceneObject> m_body;
    Ref<Countdown> m_lable;

private:
    void Open();
    static void FlyTo(const SummonManager::Summon& boss);

    int32_t m_question = 0;  // the number of that dialog; 0 for none
};
