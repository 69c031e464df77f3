/*
 * Shows one of three children according to the state; the text and enabling of m_go are set at
 * every call, even while it is hidden.
 */
#include "ui/claim_button.h"

#include "platform/widgets/button.h"
#include "platform/widgets/label.h"

SCRIPT(ClaimButton, (m_take, m_go, m_taken), (OnClick))

void ClaimButton::Show(State state, const std::string& whileOpen, bool leadsOn) {
    m_take->Object().SetActive(state == State::Reached);
    m_go->Object().SetActive(state == State::Open);
    m_go->SetEnabled(leadsOn);
    m_go->m_label->SetText(whileOpen);
    m_taken->SetActive(state == State::Taken);
}
