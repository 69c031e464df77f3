#pragma once
#include "ui/ui_panel.h"

class Label;

// Rolls the fighting power from its old to its new value, with the difference beside it, and hides.
class FightingChange : public UIPanelControl {
public:
    void ShowFight(int32_t fight, int32_t old);

    Ref<Label> mFight, mAdd;
    Ref<SceneObject> mFightTitle;

private:
    void Roll();

    int32_t m_old = 0, m_new = 0;
    int32_t m_step = 0;
};

class UIFightingChange : public UIPanelBase<FightingChange> {
public:
    void ShowFighting(int32_t fight, int32_t old);
    bool misJoinDepthManage() const override { return true; }
    bool IsIgnoreClose() const override { return true; }
    void Loaded(bool success, SceneObject* layout) override;

private:
    int32_t mCurrent = 0, mOld = 0;
};
