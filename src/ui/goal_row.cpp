/*
 * Fills the row of a goal with its text, progress and rewards, and shows one of taking, going or
 * taken by the state. SetNote must come after Show, which clears the note and brings count and bar
 * back.
 */
#include "ui/goal_row.h"

#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/prop.h"

SCRIPT(GoalRow, (m_text, m_count, m_note, m_progress, m_awards, m_take, m_go, m_taken), (OnClick))

void GoalRow::Show(const std::string& text, int64_t count, int64_t most, const PropList& awards, State state) {
    m_text->SetText(text);
    const std::string reached = TableHelper::GetNumberString(count);
    // Below the goal the count is plain; from 5 of 5 on the first number is green, and [-] ends
    // the colour.
    m_count->SetText(Format("{0}/{1}", count < most ? reached : Format("{0}{1}[-]", Helpers::ColorGreen, reached),
                            TableHelper::GetNumberString(most)));
    m_progress->SetValue(most > 0 ? static_cast<float>(count) / static_cast<float>(most) : 0);
    SetNote("");
    Prop::ShowAll(m_awards, awards);
    for (std::size_t i = 0; i < awards.size(); ++i) {
        // A reward without a count shows no "0".
        if (awards[i]->number() == 0) m_awards[i]->HideNumber();
    }
    m_take->Object().SetActive(state == State::Reached);
    m_go->Object().SetActive(state == State::Open);
    m_taken->SetActive(state == State::Taken);
}

void GoalRow::SetNote(const std::string& note) {
    m_note->SetText(note);
    m_count->Object().SetActive(note.empty());
    m_progress->Object().SetActive(note.empty());
}
