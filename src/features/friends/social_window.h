#pragma once
#include "ui/ui_panel.h"

class Label;
class Toggle;
enum class Social_Type : int32_t;

// A page of the social window.
class PanelBase : public Component {
public:
    virtual void Show() { Object().SetActive(true); }
    virtual void Hide() { Object().SetActive(false); }
};

class SocialPanel : public UIPanelControl {
public:
    void Show() override;
    void Hide() override;
    // Of the buttons that open the window: "1" the friends, "2" the mails; "Validate" and "Enemy" a tab among the
    // friends.
    void SetCommand(const std::string& command) override;

    void TabOnClick(SceneObject* tab);
    void ExitOnClick();

    std::vector<Ref<Toggle>> m_items;
    Ref<PanelBase> m_friends, m_mails;
    Ref<Label> m_title;

private:
    void Select();  // the page that MailManager::m_SocialType says
};

// Friends and mails. Whoever opens it may choose the page first: MailManager::m_SocialType and, among the friends,
// FriendManager::m_FriendOption.
class UISocial : public UIWindowBase<SocialPanel> {
public:
    static bool IsReading(Social_Type page);  // who looks at it needn't be told what is new there
};
