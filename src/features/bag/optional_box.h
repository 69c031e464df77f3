#pragma once
#include "items/item.h"
#include "ui/prop.h"

class Toggle;

// One of the things that a box offers.
class OptionalBoxItem : public Component {
public:
    void SetData(const std::shared_ptr<Item>& item);

    Ref<Prop> m_prop;
    Ref<Label> m_name;
    Ref<Toggle> m_toggle;
    std::shared_ptr<Item> m_Item;
};

class OptionalBox : public UIPanelControl {
public:
    void SetCommand(const std::string& boxId) override;
    void Chose();

    std::vector<Ref<OptionalBoxItem>> m_boxItem;
    Ref<SceneObject> m_none;

private:
    int64_t m_box = 0;
};

// The player takes one thing out of a box. The command is the box's own id.
class UIOptionalBox : public UIPanelBase<OptionalBox> {
public:
    bool misJoinDepthManage() const override { return true; }
};
