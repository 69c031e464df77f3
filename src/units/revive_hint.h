#pragma once
#include "ui/ui_panel.h"

class Label;
class Sprite;

// The ways back to life. Who chooses none revives at home after half a minute.
class ReviveHint : public UIPanelControl {
public:
    void Enabled() override;  // also when he has topped up for it
    void Frame() override;

    void ReviveHere();
    void GoHome();
    void ReviveStrong();
    void ReviveInContest();

    Ref<Label> m_text, m_tips, m_normal, m_strong;
    Ref<Sprite> m_normalIcon;
    Ref<SceneObject> m_ways, m_contest;

    static inline std::string g_killer;

private:
    static void AskForGold();
    int64_t m_until = 0;
};

class UIReviveHint : public UIPanelBase<ReviveHint> {
public:
    static void Ask(const std::string& killer);
    bool misJoinDepthManage() const override { return true; }
};
