#pragma once
#include "items/item_requests.h"
#include "platform/widgets/touch.h"

class Item;
class Label;
class Sprite;
struct ItemDef;

// One of the two things that a touch uses: a potion, a scroll.
class QuickUse : public Component {
public:
    void Created() override;
    void FixedStep() override;
    void Use();

    int32_t m_index = 0;  // a QuickIndex_Type
    Ref<Sprite> m_sprite, m_model;
    Ref<Label> m_number;

private:
    void SetItem(QuickIndex_Type index, std::shared_ptr<Item> item);
    void Count(int32_t itemId);
    void Show();

    int32_t m_item = 0;
    float m_left = 0, m_time = 3;  // of its cool-down, in seconds
};

// Held for a moment, it leads to what is drunk by itself.
class PressQuickButton : public Touchable {
public:
    void OnPress(bool pressed) override;

private:
    void Open();
};

// Fights by itself, or doesn't.
class RightButton : public Component {
public:
    void Created() override;
    void GJClickCallBack();

    Ref<Sprite> m_buttonGJSp;
    Ref<Label> m_state;

private:
    void AutoFightBtnState(bool isOn);
};
