#pragma once
#include "platform/objects/component.h"

class Button;
class Label;
class Toggle;
struct GuildMemberInfo;

// A line of the table: somebody of the guild, or who wants to be.
class UIMemberNode : public Component {
public:
    void SetNode(const GuildMemberInfo& info);
    void OperationButton();  // what can be done with him

    Ref<Label> m_name, m_post, m_level, m_caraa, m_fight, m_give, m_state;

private:
    int64_t m_id = 0;
};

class ApplyNode : public Component {
public:
    void SetNode(const GuildMemberInfo& info);
    void Look();
    void Agree();
    void Refuse();

    Ref<Label> m_name, m_level, m_caraa, m_fight, m_state;

private:
    int64_t m_id = 0;
};

// Who belongs to the guild; leaders also see who asks for it.
class UIMemberInterFace : public Component {
public:
    void Created() override;
    void Enabled() override;

    void ShowMember();
    void ShowApply();
    void Click();  // from one to the other

    void Dissolve();
    void Exit();
    void SetAutoAgree();
    void AllAgree();
    void AllRefuse();

    Ref<SceneObject> m_memberFace, m_applyFace, m_nobody;
    Ref<Label> m_onlineLbe;
    Ref<Button> m_applybutton, m_disbutton;
    Ref<Toggle> m_autoAgree;
    std::vector<Ref<UIMemberNode>> m_members;
    std::vector<Ref<ApplyNode>> m_applicants;

private:
    void RefMember();
    void RefApply();
    void ShowRights();
    void Choose(bool isApply);

    bool m_isApply = false;
};
