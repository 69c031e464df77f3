#pragma once
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Toggle;

// The guild's pages, or for a player without one the guilds that take him in. Pages fill themselves when they show.
class UIGuildControl : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Hide() override;
    void Frame() override;
    // "1" the guild, "2" its members, "3" its boss, "4" the sand city, "5" applicants, "6" shop, "7" tasks,
    // "8" warehouse, "9" gifts, "10" purgatory.
    void SetCommand(const std::string& command) override;

    void ShowBulidFace();

    Ref<SceneObject> m_findOrCreateFace, m_joinFace;
    Ref<Toggle> m_infoButton, m_taskButton, m_buildButton, m_sandButton;
    Ref<Toggle> m_guildJuanxian, m_guildMembers, m_guildMall, m_guildWarehouse, m_guildFlag, m_copyFace,
        m_guildPurgatory;  // the buildings

private:
    void ChooseFace();

    SeenChanges m_seen;
    bool m_hasGuild = false;
};
class UIGuild : public UIWindowBase<UIGuildControl> {};
