#pragma once
#include "features/magic_treasures/fabao_control.h"

struct FaBao_targetDef;

// One of the four places for treasures.
class FaBaoSlot : public Component {
public:
    void Refresh();
    bool IsUnlock() const;

    FaBaoType mType{};
    Ref<Sprite> mIcon, mQua;
    Ref<Label> mName, mLevel;
    Ref<SceneObject> mReminder;  // the bag has something better for it
    Ref<Toggle> m_select;
};

// What is worn, and what that is worth together.
class FaBaoWear : public FaBaoControl {
public:
    FaBaoWear();
    void OnClickFaBaoTypeItem(SceneObject* slot);

    std::vector<Ref<FaBaoSlot>> m_slots;
    Ref<Label> mLabelFight, mTargetTitleNow, mTargetNameNow, mTargetNowAttribute, mTargetTitleNext, mTargetNameNext,
        mTargetNextAttribute;
    Ref<SceneObject> mTargetMax;  // nothing is left to reach

protected:
    void Refresh() override;

private:
    void ShowTarget();

    FaBaoType mSelect = FaBaoType::Attack;
};
