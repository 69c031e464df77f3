#pragma once
#include "platform/objects/component.h"

class GameCharacterInfo;
class Label;
class MessageCharacterController;
class Prop;
class SceneObject;
class Slider;
class Sprite;

// The selected unit: who it is, its health (of a boss one bar after the other), what it drops, what can be done with a
// player. It goes once the bar of a lost one is empty.
class OtherHeadInfo : public Component {
public:
    void Created() override;
    void Started() override;
    void Frame() override;

    void OpenMenu();
    void Deselect();

    Ref<Sprite> m_head, m_back;
    Ref<Slider> m_hp;
    Ref<Label> m_name, m_hpLabel, m_level, m_bars;
    Ref<SceneObject> m_next;  // the bar below, while there is one
    std::vector<Ref<Prop>> m_drops;

private:
    void SeleteCharacter(Ref<MessageCharacterController> unit);
    void Show(const MessageCharacterController& unit);
    void ShowLevel(int32_t level, const std::shared_ptr<GameCharacterInfo>& unit);
    void ShowHp(int32_t hp, int32_t maxHp);
    void ShowDrops(const MessageCharacterController& unit);
    void ShowRing(MessageCharacterController* unit);

    Ref<SceneObject> m_ring;
    int32_t m_barCount = 1, m_maxHp = 0;
    Ref<MessageCharacterController> m_unit;  // who is shown
    float m_fades = 0;                       // seconds until it hides
};
