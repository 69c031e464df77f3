#pragma once
#include "platform/objects/component.h"
#include "ui/prop_data.h"

class Button;
class Label;
class Prop;
struct SandcastleDef;

// What one side of the last war may claim.
class SandcastleItem : public Component {
public:
    void SetData(const SandcastleDef& def);
    void DrawBtnCallBack();

    Ref<Label> m_name;
    std::vector<Ref<Prop>> m_rewards;
    Ref<Button> m_drawBtn;
    Ref<SceneObject> m_getOver;

private:
    int32_t m_award = 0;
    PropList m_gifts;
};

class SandcastleApplicant : public Component {
public:
    Ref<Label> m_guildname, m_guildlevel, m_guildnum, m_guildfight;
};

// Who holds the sand city, and what the war for it brings the guild.
class UISandcastle : public Component {
public:
    void Created() override;
    void Enabled() override;
    void Frame() override;
    void ApplyJoinCallBack();
    void ShowGuildCallBack();
    void CloseShowGuild();

    Ref<Label> m_now, m_nowguild, m_round, m_labLeftTime, m_rule;
    std::vector<Ref<SandcastleItem>> m_items;
    std::vector<Ref<SandcastleApplicant>> m_applicants;
    Ref<SceneObject> m_showGuildPanel, m_nobody, m_appluJoinBtn;

private:
    void SetData();
    void ShowTimeLeft();
    void ShowApplicants();

    int64_t m_second = 0;
};
