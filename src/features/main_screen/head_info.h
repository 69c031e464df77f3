/*
 * Declares the part of the main screen that stands for the player himself. The public handlers
 * answer its buttons; the private methods answer events and write to the widgets.
 */
#pragma once
#include "platform/objects/component.h"

class Button;
class Label;
class Slider;
class Sprite;
class Widget;

// The player himself: portrait, life and mana, whom he attacks.
class MainHeadInfo : public Component {
public:
    void Created() override;
    void Started() override;

    void OpenCharacter();
    void OpenStrong();
    void VipBtnCallBack();
    void OpenState();
    void ChooseState(SceneObject* button);

    Ref<Sprite> m_head;
    Ref<Label> m_name, m_level, m_vip, m_fightValue, m_stateLab, HpLabel;
    Ref<SceneObject> m_stateChose, m_vipReminder;
    // Index 0 is mode 1; ShowState and ChooseState both count on this order.
    std::vector<Ref<Button>> m_stateModel;  // one for each mode
    Ref<Slider> HPSlider, MPSlider;

private:
    void ShowHp(int32_t hp, int32_t maxHp);
    void ShowMp(int32_t mp, int32_t maxMp);
    void ShowFighting(int32_t value);
    void ShowVip(int32_t vipLevel);
    void ShowVipReminder();
    void ShowState(int32_t mode);
    void CloseState();
    void LevelChange(int32_t level);
    bool IsPassed(int32_t level) const;
    void OfferRecharge();

    // The level shown last; LevelChange hands it on as m_lastLevel.
    int32_t m_currentLevel = 0;
};
