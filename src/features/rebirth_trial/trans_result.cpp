#include "features/rebirth_trial/trans_result.h"

#include "features/dungeons/dungeon_requests.h"
#include "features/dungeons/trans_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/objects/clock.h"
#include "platform/widgets/label.h"
#include "platform/world/animator.h"
#include "units/player_model.h"
#include "units/unit_records.h"

SCRIPT(TransResult, (m_resultBanner, m_resultloseBanner, m_countdown, m_hero), (Leave))
SCRIPT(UITransResult, (), ())

void TransResult::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::Transmigrate_Show_Result, this, &TransResult::ShowResult);
}
void TransResult::Show() {
    UIPanelControl::Show();
    m_hero->SetEquipment(PlayerLook::Of(Helpers::playerInfo()));
    ShowResult(TransManager::instance().IsSuccess);
}

void TransResult::ShowResult(bool isWin) {
    constexpr float kStays = 5.999f;  // it reads 5 first and 0 last
    m_left = kStays;
    m_shown = -1;
    m_resultBanner->SetActive(isWin);
    m_resultloseBanner->SetActive(!isWin);
    if (Animator* figure = m_hero->Stage().GetBelow<Animator>()) figure->Play(isWin ? "show" : "deadOver");
}

void TransResult::Frame() {
    constexpr int32_t kLeaves = 303503000;
    m_left -= Clock::Delta();
    if (m_left < 0) return Leave();
    const auto seconds = static_cast<int32_t>(m_left);
    if (std::exchange(m_shown, seconds) != seconds) m_countdown->SetText(Helpers::Language(kLeaves, seconds));
}

void TransResult::Leave() {
    Close();
    DungeonRequests::Leave();
}
