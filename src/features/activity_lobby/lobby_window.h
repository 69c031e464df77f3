#pragma once
#include "features/activity_lobby/lobby_activity_manager.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class ChoiceList;
class Condition;
class Figure;
class Label;
class Prop;
class ScaleButton;
class Sprite;
class TextureWidget;

// An event in the list: when it is, and how it stands.
class LobbyItemCell : public Component {
public:
    void Set(const LobbyActivityManager::DailyActInfo& event);

    Ref<Sprite> m_icon;
    Ref<Label> m_name, m_level, m_state;
};

// The day's events; the chosen one with who leads it, what it gives, and the way there.
class LobbyActivity : public FreshWindow {
public:
    void Created() override;
    void Show() override;
    void ButtonOnClick();

    Ref<ChoiceList> m_events;
    Ref<SceneObject> m_detail, m_none, m_dot;
    Ref<TextureWidget> m_bossBgTex;
    Ref<Figure> m_bossTex;
    Ref<Label> m_bossName, m_hours, m_info;
    std::vector<Ref<Prop>> m_awards;
    Ref<Condition> m_needsLevel, m_runs;
    Ref<ScaleButton> m_go;

private:
    void HasChanged(int32_t) { Later(); }
    void Refresh() override;
    void ShowChosen();
    const LobbyActivityManager::DailyActInfo* Chosen() const;

    std::vector<LobbyActivityManager::DailyActInfo> m_list;
};
class UILobbyActivity : public UIWindowBase<LobbyActivity> {};
