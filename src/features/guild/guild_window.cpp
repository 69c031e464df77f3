/*
 * Shows one of two faces, depending on whether GuildInfo says the player has a guild, and turns
 * page numbers into toggles. Created, Show and Frame lead to ChooseFace, which keeps the last
 * answer in m_hasGuild. SetCommand picks a page by setting its toggle, and does nothing for a
 * player without a guild.
 */
#include "features/guild/guild_window.h"

#include "features/guild/guild_info.h"
#include "features/guild/guild_requests.h"
#include "features/guild/members_page.h"
#include "features/guild_search/find_page.h"
#include "features/item_card/goods_tips.h"
#include "features/tasks/task_manager.h"
#include "framework/core/ui_events.h"
#include "platform/widgets/button.h"
#include "ui/ui_button_list.h"
#include "ui/ui_manager.h"

SCRIPT(UIGuildControl,
       (m_findOrCreateFace, m_joinFace, m_infoButton, m_taskButton, m_buildButton, m_sandButton, m_guildJuanxian,
        m_guildMembers, m_guildMall, m_guildWarehouse, m_guildFlag, m_copyFace, m_guildPurgatory),
       (ShowBulidFace))
SCRIPT(UIGuild, (), ())

void UIGuildControl::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::Guild_Create_Sus, this, &UIGuildControl::ChooseFace);
}

void UIGuildControl::Show() {
    UIPanelControl::Show();
    GuildRequests::Info();
    ChooseFace();
    // The flag is read and cleared in one step, so it opens the tasks once. This comes after
    // ChooseFace, which would set the info toggle again.
    if (std::exchange(TaskManager::instance().IsFinishGuildTask, false)) SetCommand("7");
}
// The player may be put out, or his guild be dissolved, while he looks at it.
void UIGuildControl::Frame() {
    // Comparing with m_hasGuild keeps other changes from throwing the player back to the first
    // page.
    if (m_seen.IsOld() && m_hasGuild != GuildInfo::instance().HaveGuild()) ChooseFace();
}
void UIGuildControl::Hide() {
    UIPanelControl::Hide();
    UIManager::instance().CloseUI<UIButtonList>();  // of a member
    m_infoButton->SetValue(true);
}

void UIGuildControl::ChooseFace() {
    const bool haveGuild = GuildInfo::instance().HaveGuild();
    // The exchange stores the new state and gives the old one, so the lists close only when a
    // guild was just lost.
    if (std::exchange(m_hasGuild, haveGuild) && !haveGuild) {
        UIManager::instance().CloseUI<UIGoodsTips>();
        UIManager::instance().CloseUI<UIButtonList>();
    }
    m_infoButton->SetValue(true);
    m_joinFace->SetActive(haveGuild);
    m_findOrCreateFace->SetActive(!haveGuild);
}

void UIGuildControl::SetCommand(const std::string& command) {
    const std::pair<const char*, Toggle*> pages[] = {
        {"1", m_infoButton},    {"2", m_guildMembers},    {"3", m_copyFace},   {"4", m_sandButton},
        {"5", m_guildMembers},  {"6", m_guildMall},       {"7", m_taskButton}, {"8", m_guildWarehouse},
        {"9", m_guildJuanxian}, {"10", m_guildPurgatory},
    };
    const auto page = std::ranges::find(pages, command, [](const auto& each) { return std::string(each.first); });
    if (page == std::end(pages) || !GuildInfo::instance().HaveGuild()) return;
    Toggle* const sides[] = {m_infoButton, m_taskButton, m_sandButton};
    // Pages outside the three sides lie behind m_buildButton. It is set first so that the page's
    // own toggle has the last word: "6" sets m_buildButton, then m_guildMall, while "7" sets only
    // m_taskButton.
    if (std::ranges::find(sides, page->second) == std::end(sides)) m_buildButton->SetValue(true);
    page->second->SetValue(true);
    // Must follow the toggle, because the members' page chooses a list itself when it is enabled.
    if (command == "5") Object().GetBelow<UIMemberInterFace>()->ShowApply();
}

// Starts with the gifts.
void UIGuildControl::ShowBulidFace() { m_guildJuanxian->SetValue(true); }
