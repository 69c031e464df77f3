/*
 * Switches the pages of the boss window. Whether a kind comes from a tab, a command or the opening
 * of the window, SetSelect remembers it and shows its page. A plain close keeps that choice, while
 * Exit sets it back before closing.
 */
#include "features/bosses/boss_collection.h"

#include "features/world_boss/world_boss_manager.h"
#include "platform/widgets/button.h"

SCRIPT(BossCollectionTab, (m_kind, m_page, m_toggle), ())
SCRIPT(BossCollectionPanel, (m_kinds), (OnKind, Exit))
SCRIPT(UIWorldBoss, (), ())

void BossCollectionPanel::Show() {
    UIPanelControl::Show();
    SetSelect(WorldBossManager::instance().AskedFor() ? BossCollection_Type::worldBoss : m_selectedType);
}

void BossCollectionPanel::Disabled() {
    WorldBossManager& bosses = WorldBossManager::instance();
    bosses.m_OpenByBossId = bosses.m_OpenByBossGroupId = 0;
    UIPanelControl::Disabled();
}

void BossCollectionPanel::SetCommand(const std::string& command) {
    const auto kind = static_cast<BossCollection_Type>(ReadInt(command).value_or(0));
    // Text that is no number reads as 0, which no enumerator has; a kind without a tab leaves the
    // choice as it was.
    if (std::ranges::any_of(m_kinds, [&](const auto& tab) { return tab->m_kind == kind; })) SetSelect(kind);
}

void BossCollectionPanel::OnKind(SceneObject* tab) { SetSelect(tab->Get<BossCollectionTab>()->m_kind); }

void BossCollectionPanel::SetSelect(BossCollection_Type kind) {
    m_selectedType = kind;
    // Hiding has a loop of its own, or a later tab could hide a page it shares with the chosen
    // one.
    for (const Ref<BossCollectionTab>& tab : m_kinds) tab->m_page->Hide();
    for (const Ref<BossCollectionTab>& tab : m_kinds) {
        tab->m_toggle->SetQuietly(tab->m_kind == kind);
        if (tab->m_kind == kind) tab->m_page->Show();
    }
}

void BossCollectionPanel::Exit() {
    m_selectedType = BossCollection_Type::worldBoss;
    Close();
}
