#pragma once
#include "config/codes.h"
#include "platform/objects/component.h"

class Label;
class MinMissionParty;
class SceneObject;

// What a map with a goal of its own shows in the tracker's place. Its layout says for which kind of map it is.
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

    Ref<TargetBase> m_current;
};
