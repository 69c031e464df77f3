#pragma once
#include "ui/ui_panel.h"

class InputField;

// A new account: each field shows a tick once what it holds will do.
class UIRegisterControl : public UIPanelControl {
public:
    Ref<InputField> m_name, m_password, m_checkPassword;
    Ref<SceneObject> m_nameGou, m_passwordGou, m_checkGou;

    void Created() override;

    void NameChange();
    void PasswordChange();
    void Register();

private:
    void Clear();
    bool m_bNameIsOK = false, m_bPassword = false;
};

class UIRegister : public UIWindowBase<UIRegisterControl> {
public:
    void Show() override;
    void Loaded(bool success, SceneObject* layout) override;
};
