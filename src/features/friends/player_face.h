#pragma once
#include "platform/objects/component.h"

class Label;
class PlayerModel;
class Sprite;
struct FriendData;

// How lists show another player: his head, and beside it name, level and strength.
class PlayerFace : public Component {
public:
    void Show(const FriendData& player);

    Ref<Sprite> m_head;
    Ref<Label> m_name, m_level, m_fighting;
};

// The one who is chosen in such a list, in person.
class ChosenPlayer : public Component {
public:
    void Show(const FriendData* player);  // null: nobody

    Ref<SceneObject> m_person, m_nobody;
    Ref<PlayerModel> m_figure;
    Ref<Label> m_name, m_level;
};
