/*
 * Shows how the trial ended and counts down: Show sets the text and the time, and Frame lets it
 * run until Leave closes the window and asks to leave the dungeon.
 */
#include "features/rebirth_trial/trans_result.h"

#include "features/dungeons/dungeon_requests.h"
#include "features/dungeons/trans_manager.h"
#include "framework/helpers/helpers.h"
#include "platform/objects/clock.h"
#include "platform/widgets/label.h"
#include "units/fight_outcome.h"

SCRIPT(TransResult, (m_outcome, m_countdown), (Leave))
SCRIPT(UITransResult, (), ())

void TransResult::Show() {
    UIPanelControl::Show();
    constexpr float kStays = 5.999f;  // it reads 5 first and 0 last
    m_left = kStays;
    m_shown = -1;
    const bool isWin = TransManager::instance().IsSuccess;
    m_outcome->Show({.isWon = isWin, .note = isWin ? "女神安然无恙，转生之路已开。" : "强化装备、带上同伴，再来一次。"});
}

void TransResult::Frame() {
    constexpr int32_t kLeaves = 303503000;
    m_left -= Clock::Delta();
    if (m_left < 0) return Leave();
    const auto seconds = static_cast<int32_t>(m_left);
    // The -1 from Show makes the first frame write. Later only a new whole second does: 4.9 and
    // 4.5 both read 4.
    if (std::exchange(m_shown, seconds) != seconds) m_countdown->SetText(Helpers::Language(kLeaves, seconds));
}

void TransResult::Leave() {
    Close();
    DungeonRequests::Leave();
}
