#pragma once
#include "platform/objects/component.h"

class Button;
class Figure;
class InputField;
class Label;
class Slider;
class Sprite;

// The guild at a glance: its level, its fund, what it says of itself, and the player's part in it.
class UIGuildInfoFace : public Component {
public:
    void Created() override;
    void Enabled() override;
    void UpBtnCallBack();
    void HelpBtnCallBack();
    void OnClick();  // begins to write the announcement, and then saves it

    Ref<Label> m_guildName, m_leaderName, m_member, m_fight, m_ranking, m_post, m_contribution, m_totalContribution;
    Ref<Label> m_announcement;
    Ref<Sprite> m_level;
    Ref<Slider> m_fund;
    Ref<Button> m_upBtn, m_noticeBtn;
    Ref<InputField> m_input;

private:
    void RefInfo();
    void ShowFund();
    void Edit(bool isEditing);

    bool m_isEditing = false;
};

// The guild's flag, and what it adds to everybody who follows it.
class GuildFlag : public Component {
public:
    void Created() override;
    void Enabled() override { Refresh(); }

    Ref<Figure> m_model;
    Ref<Label> m_flagLab, m_attributes, m_values;

private:
    void Refresh();
};
