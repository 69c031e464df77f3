#pragma once
#include "framework/time/time_task.h"
#include "platform/objects/component.h"

class Label;
class SceneObject;
class Skill;
class Sprite;
enum class SkillType : int32_t;

// A button that casts: its skill's icon, and a dark cover while that rests.
class SkillItem : public Component {
public:
    void Created() override;
    void FixedStep() override;

    void Refresh();
    void BeginPublicCoolDown(float seconds);  // another skill was cast; a longer one goes on

    void Cast();

    int32_t m_slot = 0;
    Ref<Sprite> m_icon, m_cd;
    Ref<Label> m_seconds;
    Ref<SceneObject> m_plus;   // an empty slot can be filled
    Ref<SceneObject> m_ready;  // glows around the treasure's

private:
    void Press(SceneObject*, bool isPressed);
    void OpenSkill();

    std::shared_ptr<Skill> m_skill;
    TimeTaskManager::Task m_hold;
    float m_publicLeft = 0, m_publicLength = 1;
};

// The dial in the lower right corner. Its other half comes with a turn; it gives way to the function buttons.
class SkillDial : public Component {
public:
    void Created() override;
    void OnClickChange();

    std::vector<Ref<SkillItem>> m_skills;
    Ref<SceneObject> m_rota;

private:
    void Refresh();
    void SlotsChanged(std::vector<int32_t>, int32_t) { Refresh(); }
    void SkillUse(int32_t index, float milliseconds, bool isPublic);
    void ShowFront(SkillType page);

    bool m_isTurned = false;
};
