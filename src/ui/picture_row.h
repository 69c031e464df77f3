#pragma once
#include "platform/objects/component.h"

class Item;
class Label;
class Prop;

// What most lists show of an entry: <ListRow name="Rows" template="true" script="PictureRow"/>
class PictureRow : public Component {
public:
    void Set(const std::string& icon, const std::string& name, const std::string& note, bool hasDot = false);
    void Set(const std::shared_ptr<Item>& item, const std::string& note, bool hasDot = false);  // with their number
    void SetOff(bool isOff);  // grey: not to be had yet

    Ref<Prop> m_cell;
    Ref<Label> m_name, m_note;
    Ref<SceneObject> m_dot;
};
