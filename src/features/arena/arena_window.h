#pragma once
#include "features/arena/arena_data.h"
#include "ui/ui_panel.h"

class Button;
class Label;
class PlayerModel;
class Prop;

// One of those whom the player may challenge, in person.
class ArenaOpponent : public Component {
public:
    void Set(const Challenge_Player& player);
    int32_t Rank() const { return m_place; }
    const std::string& Name() const { return m_who; }

    Ref<Label> m_name, m_level, m_rank, m_fight;
    Ref<PlayerModel> m_model;

private:
    int32_t m_place = 0;
    std::string m_who;
};

// What a place on the ladder brings every day.
class MyArenaRewards : public Component {
public:
    void InitReward(const PropList& rewards);

    Ref<Label> m_mineRank;
    std::vector<Ref<Prop>> m_awards;
};
class ArenaTier : public Component {
public:
    Ref<Label> m_rank;
    std::vector<Ref<Prop>> m_awards;
};

// The arena: three opponents to choose from, the challenges that are left, past fights, and what each rank brings.
class ArenaCurrent : public UIPanelControl {
public:
    void Created() override;
    void Show() override;

    void ChallengeBtnCallBack(SceneObject* button);
    void BuyBtnCallBack();
    void ChangeBtnCallBack();
    void RecordBtnCallBack();
    void RecordCloseBtnCallBack();
    void ViewRewardBtnCallBack();
    void ViewRewardClose();

    std::vector<Ref<ArenaOpponent>> m_opponents;
    Ref<Label> m_degreeValue, m_changeValue;
    Ref<Button> m_changeBtn;
    Ref<MyArenaRewards> m_cuRewards;
    Ref<SceneObject> m_recordPanel, m_viewRewardBoard, m_noRecord;
    std::vector<Ref<Label>> m_recordItems;
    std::vector<Ref<ArenaTier>> m_rewardItems;

private:
    void ArenaOpen();
    void ChangePlayerHandler();
    void ChangeNum();
    void InitMsg();
    void ChangeTime();

    int32_t time = 0;  // seconds for which no others are asked for
};

class UIArena : public UIWindowBase<ArenaCurrent> {};
