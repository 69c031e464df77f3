#pragma once
#include "features/magic_treasures/fabao_control.h"
#include "features/magic_treasures/fabao_panel.h"

class Change;
class Cost;
class ScaleButton;

// Raises a treasure's level.
class FaBaoUpGrade : public FaBaoControl {
public:
    FaBaoUpGrade() : FaBaoControl(FaBaoPanelType::UpGrade) {}
    void OnClickUpGrade() { Raise(1); }
    void OnClickOneKeyUpGrade() { Raise(2); }

    Ref<Label> m_fight, m_more;
    std::vector<Ref<Change>> mAttributeList;
    std::vector<Ref<Cost>> mUseItem;
    Ref<SceneObject> m_price, mMax, mUpGradeRed, mOneKeyUpGradeRed;
    Ref<ScaleButton> mBtnUpGrade, mBtnOneKeyUpGrade;

protected:
    void ShowFaBao(const FaBaoItem& fabao) override;

private:
    void Raise(int32_t type);
};

// A skill of a treasure, as one quality has it.
class FaBaoSkill : public Component {
public:
    void Show(const SkillDef& skill);

    Ref<Sprite> mSkillIcon;
    Ref<Label> mSkillName, mSkillLevel, mSkillDes;
};

// Raises its quality, which brings a better skill.
class FaBaoAdvanced : public FaBaoControl {
public:
    FaBaoAdvanced() : FaBaoControl(FaBaoPanelType::Advanced) {}
    void OnClickAdvanced();

    Ref<FaBaoSkill> m_now, m_next;
    std::vector<Ref<Cost>> mUseItem;
    Ref<SceneObject> m_price, mMax, mAdvancedReminder;
    Ref<ScaleButton> mBtnAdvanced;

protected:
    void ShowFaBao(const FaBaoItem& fabao) override;
};

// Gives one from the bag back for materials.
class FaBaoRecovery : public FaBaoControl {
public:
    FaBaoRecovery() : FaBaoControl(FaBaoPanelType::Recovery) {}
    void OnClickRecovery();

    std::vector<Ref<Prop>> mListProp, mRandomListProp;  // what surely comes, and what may come
    Ref<SceneObject> mRandomGetObj;

protected:
    FaBaoList Treasures() const override;
    void ShowFaBao(const FaBaoItem& fabao) override;
};
