#pragma once
#include "platform/objects/component.h"

class Label;
class MessageCharacterController;

class TargetRow : public Component {
public:
    Ref<Label> m_name;
    Ref<MessageCharacterController> unit;
};

// Who stands nearby and is worth to turn to: a touch on a name selects him.
class TargetList : public Component {
public:
    void Frame() override;
    void Turn();
    void OnTargetClick(SceneObject* row);

    Ref<SceneObject> m_list, m_none;
    std::vector<Ref<TargetRow>> m_targets;

private:
    void Refresh();
    float m_left = 0;  // seconds until it looks again
};
