#pragma once
#include "config/codes.h"
#include "platform/objects/component.h"

class Label;
class MinMissionParty;
class SceneObject;

// What a map with a goal of its own shows in the tracker's place. Its layout says for which kind of map it is, or a
// MapGoal.
class TargetBase : public Component {
public:
    virtual void Open();
    virtual void Close();
    Map_Type mapType() const { return static_cast<Map_Type>(m_map); }

    int32_t m_map = 0;
    bool m_isNeedLeaveButton = true;

private:
    void Tell(bool isOpen) const;  // the parts of the main screen that give way to it
};

// Such a panel in a layout of its own: a node of 376 × 360 units with the layout's name, its script a TargetBase. It
// enters itself beside its code:
//     static const MapGoal s_goal{"UIDevilcave", {Map_Type::Devilcave}};
class MapGoal {
public:
    MapGoal(const char* layout, std::initializer_list<Map_Type> maps);
};

// Shows the panel that belongs to the map, if there is one, and the tracker's lists elsewhere.
class TargetManager : public Component {
public:
    void Created() override;
    void Started() override { OpenTarget(); }

    static bool HasGoal(Map_Type map);

private:
    void OpenTarget();
    void CloseTarget();
    void Show(TargetBase* panel);
    TargetBase* Find(Map_Type map);

    Ref<TargetBase> m_current;
    std::map<Map_Type, Ref<TargetBase>> m_own;  // made when they were first needed
};
