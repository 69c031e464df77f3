/*
 * Shows one tower floor from CurrentPurgatoryData: a name and a count for each target, the rewards
 * and the time left. Open fills it all, afterwards PurgatoryProgressUpdate rewrites a single count
 * when its event comes, and Frame renews the clock. The key of a target in the floor's map is also
 * the index of its labels.
 */
#include "features/map_goals/purgatory.h"

#include "features/tower/current_purgatory_data.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/objects/clock.h"
#include "platform/widgets/label.h"
#include "ui/prop.h"

SCRIPT(Purgatory,
       (m_map, m_isNeedLeaveButton, m_monsterName, m_monsterNumber, m_prop, m_endTime, m_unComplete, m_complete), ())

void Purgatory::Created() { Listen(UIEventEnum::PurgatoryProgressUpdate, this, &Purgatory::PurgatoryProgressUpdate); }

void Purgatory::Open() {
    constexpr int32_t kDefeat = 400019;
    TargetBase::Open();
    CurrentPurgatoryData& floor = CurrentPurgatoryData::instance();
    // Has to come before endtime, monster and prop are read below.
    floor.Enter();
    // endtime is a length; adding the clock makes it a fixed moment that Frame can count towards.
    m_ends = Clock::RealTime() + floor.endtime;
    // Both label lists must be equally long, as one index serves them. Slots without a target are
    // hidden, which also clears those left from another floor.
    for (std::size_t i = 0; i < m_monsterName.size(); ++i) {
        const auto target = floor.monster.find(static_cast<int32_t>(i));
        const bool isThere = target != floor.monster.end();
        m_monsterName[i]->Object().SetActive(isThere);
        m_monsterNumber[i]->Object().SetActive(isThere);
        if (!isThere) continue;
        m_monsterName[i]->SetText(Helpers::Language(kDefeat, target->second.name));
        PurgatoryProgressUpdate(target->first);
    }
    for (std::size_t i = 0; i < m_prop.size(); ++i) {
        if (i < floor.prop.size())
            m_prop[i]->Set(floor.prop[i]);
        else
            m_prop[i]->Reset();
    }
}

void Purgatory::PurgatoryProgressUpdate(int32_t index) {
    constexpr int32_t kProgress = 70127;
    const auto& targets = CurrentPurgatoryData::instance().monster;
    const auto found = targets.find(index);
    // The event may name an index without a target or without a label; either is ignored before
    // the subscript.
    if (found == targets.end() || index < 0 || index >= std::ssize(m_monsterNumber)) return;
    const TargetMonster& target = found->second;
    Label& label = *m_monsterNumber[static_cast<std::size_t>(index)];
    label.SetText(Helpers::Language(kProgress, target.currentNumber, target.targetNumber));
    label.SetColor(target.currentNumber < target.targetNumber ? m_unComplete : m_complete);
}

void Purgatory::Frame() {
    constexpr int32_t kLeft = 30052, kMinutes = 30053, kSeconds = 303503002;
    // Whole seconds, cut and not rounded, and held at 0 after the end: 125.9 left becomes 125,
    // shown as 2 minutes and 5 seconds.
    const int32_t seconds = std::max(static_cast<int32_t>(m_ends - Clock::RealTime()), 0);
    m_endTime->SetText(Helpers::Language(kLeft) + Helpers::Language(kMinutes, seconds / 60) +
                       Helpers::Language(kSeconds, seconds % 60));
}
