/*
 * Keeps two lists of the player's buffs: a row of icons and a panel that also has room for names
 * and descriptions. Each Refresh_Buff event fetches the buffs anew and gives every row its own
 * copy. Between events the rows count down from that copy in FixedStep, without asking the list
 * again.
 */
#include "features/main_screen/buff_list.h"

#include "config/skill_tables.h"
#include "features/main_screen/main_panel.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"

SCRIPT(UIBuffNode, (m_icon, m_mask, m_timeLabel, m_BuffName, m_label), ())
SCRIPT(UIBuffList, (m_nodes, m_infos, m_UIBuffInfos), (TurnInfos))
static const MainScreenPart s_part{"BuffList", UIAnchorEnum::TopLeft};

namespace {
constexpr int32_t kEndsByItself = 36000;  // the server says nothing

std::string ShortTime(int32_t seconds) {
    if (seconds < 60) return Format("{0}s", seconds);
    // Whole units, rounded down: 119 seconds give 1m and 7199 give 1h.
    if (seconds < 3600) return Format("{0}m", seconds / 60);
    return seconds < 86400 ? Format("{0}h", seconds / 3600) : Format("{0}d", seconds / 86400);
}
}  // namespace

void UIBuffNode::Set(const Buff& buff) {
    m_data = buff;
    const BuffDef& def = buff.GetBuffDef();
    m_icon->SetSprite(def.m_icon);
    if (m_BuffName) m_BuffName->SetText(def.m_name);
    if (m_label) m_label->SetText(def.m_desc);
    ShowTime();
}

void UIBuffNode::ShowTime() {
    const auto left = static_cast<int32_t>(m_data->GetTime());
    // The mask covers what has gone: a GetPre of 0.25 fills 0.75 of it.
    if (m_mask) m_mask->SetFillAmount(1 - m_data->GetPre());
    // At zero the last text stays. A row with a name label gets the long form.
    if (left > 0) m_timeLabel->SetText(m_BuffName ? Helpers::ShowNormalTimeDes(left, true) : ShortTime(left));
}
void UIBuffNode::FixedStep() {
    if (!m_data) return;
    ShowTime();
    if (m_data->GetTime() <= 0 && m_data->GetID() == kEndsByItself)
        MainCharacterBuffs::instance().Remove(kEndsByItself);
}

void UIBuffList::Created() {
    Listen(UIEventEnum::Refresh_Buff, this, &UIBuffList::Refresh);
    m_UIBuffInfos->SetActive(false);
    Refresh();
}

void UIBuffList::Refresh() {
    constexpr std::size_t kMost = 12;
    const auto fill = [](UIBuffNode& node, const Buff& buff) { node.Set(buff); };
    std::vector<Buff> buffs = MainCharacterBuffs::instance().GetBuffList();
    Helpers::ShowRows(m_infos, buffs, fill);
    // TurnInfos opens no empty panel, so one that runs empty while open is closed here.
    if (buffs.empty()) m_UIBuffInfos->SetActive(false);
    // Cut only after m_infos is filled, so the limit concerns the icons alone.
    if (buffs.size() > kMost) buffs.erase(buffs.begin() + kMost, buffs.end());
    Helpers::ShowRows(m_nodes, buffs, fill);
}

void UIBuffList::TurnInfos() {
    m_UIBuffInfos->SetActive(!m_UIBuffInfos->IsActiveSelf() && MainCharacterBuffs::instance().GetBuffList().size() > 0);
}
