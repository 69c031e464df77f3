/*
 * Checks a new account's name and password as they change and sends the registration once both
 * hold. Each check stores its verdict in a flag and shows it as ticks, and Register reads just
 * these flags. Opening the window raises an event that empties the form.
 */
#include "features/login/register_panel.h"

#include "features/login/login_messages.h"
#include "features/login/login_mgr.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/local_save.h"
#include "platform/widgets/input_field.h"
#include "ui/ui_helper.h"

namespace {
constexpr std::size_t kShortest = 6;
}

void UIRegisterControl::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::Register_UIOpen, this, &UIRegisterControl::Clear);
}
void UIRegisterControl::NameChange() {
    const std::string& name = m_name->Value();
    const bool isPlain = std::all_of(name.begin(), name.end(), [](char c) {
        return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
    });
    // all_of holds for an empty name, so the length has to refuse it. Plain characters take one
    // byte each, which makes size() the character count.
    m_bNameIsOK = isPlain && name.size() >= kShortest;
    m_nameGou->SetActive(m_bNameIsOK);
}

void UIRegisterControl::PasswordChange() {
    const std::string& password = m_password->Value();
    // Counted in UTF-16 units, not bytes: three two-byte letters make 3, short of 6.
    m_bPassword = Utf16Length(password) >= kShortest && password == m_checkPassword->Value();
    m_passwordGou->SetActive(m_bPassword);
    m_checkGou->SetActive(m_bPassword);
}

void UIRegisterControl::Register() {
    if (!m_bNameIsOK || !m_bPassword) {
        // The name is judged first, so 902392 appears only when the password alone fails.
        UIHelper::ShowHintOnlyOK(Helpers::Language(m_bNameIsOK ? 902392 : 902391));
        return Clear();
    }
    LoginData& form = LoginData::instance();
    form.m_registerAccount = m_name->Value();
    form.m_registerPassword = m_password->Value();
    LoginMessages::Register(form.m_registerAccount, LocallySaveFile::PasswordSign(form.m_registerPassword), false);
}

void UIRegisterControl::Clear() {
    for (const Ref<InputField>& field : {m_name, m_password, m_checkPassword}) field->SetQuietly("");
    // Run again so that flags and ticks follow the emptied fields.
    NameChange();
    PasswordChange();
}

void UIRegister::Show() {
    UIWindowBase::Show();
    Raise(UIEventEnum::Register_UIOpen);
}
void UIRegister::Loaded(bool, SceneObject*) { Raise(UIEventEnum::Register_UIOpen); }

SCRIPT(UIRegisterControl, (m_name, m_password, m_checkPassword, m_nameGou, m_passwordGou, m_checkGou),
       (NameChange, PasswordChange, Register))
SCRIPT(UIRegister, (), ())
