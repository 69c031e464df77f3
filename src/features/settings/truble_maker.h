#pragma once
#include "ui/ui_panel.h"

class InputField;
class Prop;
class SceneObject;
class Toggle;

// A report to the game's makers: a title, its kind, one to five stars and some lines.
class TrubleMaker : public UIPanelControl {
public:
    void Created() override;
    void OnClickSatisfaction(SceneObject* star);
    void OnClickSend();

    Ref<InputField> m_titleInput, m_contentInput;
    std::vector<Ref<Toggle>> m_kinds;
    std::vector<Ref<SceneObject>> m_stars;  // with a lit one below each
    std::vector<Ref<Prop>> m_rewards;
    Ref<SceneObject> m_thanks;

private:
    void ResetUI();
    void ShowStars(int32_t satisfaction);
    int32_t m_satisfaction = 5;
    std::string m_sent;
};
class UITrubleMaker : public UIWindowBase<TrubleMaker> {};
