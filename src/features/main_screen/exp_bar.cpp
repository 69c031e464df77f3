/*
 * Fills the experience bar and tells the player what he gained or lost. A new level takes two
 * events: SetMax puts aside what was held and what lacked, and the next SetExp reckons the whole
 * gain from that. Without a new level the gain is the plain difference.
 */
#include "features/main_screen/exp_bar.h"

#include "config/skill_tables.h"
#include "features/main_screen/main_panel.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "scene/scene_helper.h"
#include "ui/ui_message.h"
#include "units/head_binders.h"
#include "units/main_character.h"
#include "units/unit_records.h"

SCRIPT(MinExp, (m_exp, m_value), ())
static const MainScreenPart s_part{"Exp", UIAnchorEnum::Bottom};

namespace {
constexpr int32_t kGained = 800016, kLost = 80000083;

int64_t Needed(int32_t level) {
    const PlayerExpDef* def = PlayerExpDefManager::instance().GetDataByID(level);
    // A level without a row needs 0, which Show turns into an empty bar.
    return def ? def->m_exp : 0;
}
void Tell(int64_t gain) {
    if (gain == 0) return;
    const std::string amount = TableHelper::GetNumberString(std::abs(gain));
    Raise(UIEventEnum::NewMessageWithType, Helpers::Language(gain > 0 ? kGained : kLost, amount), mMessageType::Left);
}
}  // namespace

void MinExp::Started() {
    const GamePlayerInfo& player = Helpers::playerInfo();
    m_MaxExpValue = Needed(player.m_level);
    m_CurrentExpValue = player.m_exp;
    Show();
    Listen(UIEventEnum::MainPlayerExpChange, this, &MinExp::SetExp);
    Listen(UIEventEnum::MainPlayerMaxExpChange, this, &MinExp::SetMax);
}

void MinExp::SetMax(int64_t most) {
    // Both are saved before the fields are overwritten: 1600 of 5000 leaves 1600 in lastExp and
    // 3400 in m_totalExpValue.
    lastExp = m_CurrentExpValue;
    m_totalExpValue = m_MaxExpValue - m_CurrentExpValue;
    // From 0, the first value at the new level counts as a rise even if it is smaller than the old
    // one.
    m_CurrentExpValue = 0;
    m_MaxExpValue = most;
    m_hasChangedLevel = true;
    Show();
}

void MinExp::SetExp(int64_t value) {
    const bool isTold = SceneHelper::s_currentMapType() == Map_Type::Feast;  // its panel does
    if (value > m_CurrentExpValue && !isTold) {
        const int64_t gain = m_hasChangedLevel ? LevelChange(value) : value - m_CurrentExpValue;
        const MainCharacter* self = MainCharacter::instance();
        if (!m_hasChangedLevel && self && self->m_control && self->m_control->m_bind) {
            // AddExp gets 32 bits, so a larger gain is capped for it; the message has the full
            // amount.
            self->m_control->m_bind->AddExp(static_cast<int32_t>(std::min<int64_t>(gain, INT32_MAX)));
        }
        Tell(gain);
    }
    m_CurrentExpValue = value;
    m_hasChangedLevel = false;
    Show();
}

int64_t MinExp::LevelChange(int64_t value) const {
    const GamePlayerInfo& player = Helpers::playerInfo();
    int64_t between = 0;
    const auto [low, high] = std::minmax(player.m_level, player.m_lastLevel);
    for (const PlayerExpDef& level : PlayerExpDefManager::instance().data()) {
        // Both end levels are left out, as the return lines count them on their own.
        if (low < level.m_id && level.m_id < high) between += level.m_exp;
    }
    // Say level 80 needs 5000 and 81 needs 6000. From 1600 at 80 to 150 at 82 the gain is 3400 +
    // 6000 + 150 = 9550.
    if (player.m_level > player.m_lastLevel) return m_totalExpValue + between + value;
    // By now m_MaxExpValue belongs to the new, lower level. The same way back gives 1600 - 150 -
    // 6000 - 5000 = -9550.
    return value - lastExp - between - m_MaxExpValue;
}

void MinExp::Show() {
    m_exp->SetQuietly(m_MaxExpValue > 0 ? static_cast<float>(static_cast<double>(m_CurrentExpValue) /
                                                             static_cast<double>(m_MaxExpValue))
                                        : 0);
    m_value->SetText(Format("经验  {0}/{1}", m_CurrentExpValue, m_MaxExpValue));
}
