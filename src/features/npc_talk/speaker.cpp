/*
 * Fills the speaker's portrait and name and the rows of answers in a talk. Set stores an answer's
 * action in the row, and Choose runs it when the row is chosen.
 */
#include "features/npc_talk/speaker.h"

#include "config/map_tables.h"
#include "features/npc_talk/talk_choice.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/figure.h"

SCRIPT(Speaker, (m_portrait, m_name), ())
SCRIPT(TalkChoice, (m_icon, m_text, m_note, m_button, m_chosen), (Choose))

void Speaker::Show(const NpcDef* npc) {
    Object().SetActive(npc != nullptr);
    if (!npc) return;
    m_name->SetText(npc->m_name);
    m_portrait->Show(npc->m_body_id);
}

void TalkChoice::Set(const TalkAnswer& answer) {
    m_icon->SetSprite(answer.icon);
    m_text->SetText(answer.text);
    m_note->SetText(answer.note);
    m_chosen->SetActive(answer.isChosen);
    m_button->SetEnabled(!answer.isClosed);
    m_action = answer.action;
}
void TalkChoice::Choose() {
    // Running m_action directly could let Set replace the callback while it is still executing.
    const Callback<void()> chosen = m_action;  // the rows may be filled anew
    chosen();
}
