#pragma once
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Button;
class Item;
class Label;
class Prop;
class SceneObject;
class Sprite;
class Toggle;

// What the server said last of the ball that fills now.
class ExpBallData : public SingleInstance<ExpBallData> {
public:
    int64_t m_id = 0;
    int32_t m_currentExp = 0, m_limitExp = 0;
    int32_t m_currentVipCount = 0;  // receipts with the VIP's share today
};

// Shows on the main screen while a ball is full.
class ExpBallBtn : public Component {
public:
    void Created() override;
    void Frame() override {
        if (m_seen.IsOld()) UpdateBtn();
    }
    void OnClick();

    Ref<SceneObject> m_button;
    Ref<Sprite> m_expBtn;

private:
    void UpdateBtn();

    SeenChanges m_seen;
};

// Gives a ball's experience: once, or with the VIP's share.
class ExpBallPanel : public UIPanelControl {
public:
    void Show() override;
    void Frame() override;
    void SetCommand(const std::string& ballId) override;
    void SelectVip();
    void ReceiveExp();

    Ref<Toggle> m_normalSelect, m_vipSelect;
    Ref<Label> m_normalLable, m_vipLabel, m_vipCount, m_name;
    Ref<Prop> m_showItem;
    Ref<Button> m_receive;

private:
    void SetPanel(const Item& ball);
    void ShowBall(const Item& ball);

    SeenChanges m_seen;
    int64_t m_ball = 0;
};

// The command is the ball's own id; without one it is the smallest full ball.
class UIExpBallPanel : public UIWindowBase<ExpBallPanel> {};
