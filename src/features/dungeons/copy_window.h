#pragma once
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Button;
class CopyMap;
class DungeonTip;
class Figure;
class Label;
class Sprite;
class TextureWidget;
class Toggle;

// A dungeon in the list, and whether the player can go there now.
class UISeleteButton : public Component {
public:
    void SetInfo(const std::shared_ptr<CopyMap>& dungeon);
    void ShowState();
    const std::shared_ptr<CopyMap>& Dungeon() const { return m_info; }

    Ref<Label> m_name, m_level, m_state;
    Ref<Sprite> m_icon;
    Ref<Toggle> m_select;

private:
    std::shared_ptr<CopyMap> m_info;
};

// The dungeons that the player can enter, on three pages; many have a hard mode. Every refusal says why, and where
// entries are for sale offers one.
class UICopyControl : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Frame() override;
    void SetCommand(const std::string& command) override;  // the page, from 1

    void OnPage(SceneObject* tab);
    void OnSelete(SceneObject* row);
    void NormalButtonOnClick();
    void HardButtonOnClick();
    void Enter();
    void Buy();

    std::vector<Ref<Toggle>> m_pages;
    std::vector<Ref<UISeleteButton>> m_buttons;
    Ref<DungeonTip> m_tip;
    Ref<Label> m_bossName, m_level, m_info;
    Ref<TextureWidget> m_bossBgTex;
    Ref<Figure> m_bossTex;
    Ref<SceneObject> m_modes;
    Ref<Toggle> m_normal, m_hard;
    Ref<Button> m_enter, m_buy;

private:
    void OpenPage(int32_t page);
    void Select(const std::shared_ptr<CopyMap>& dungeon);
    void SetInfo();  // of the chosen one, with its mode
    void RefreshSelete();
    std::shared_ptr<CopyMap> HardOne() const;  // null where there is none

    std::shared_ptr<CopyMap> m_chosen;  // in its plain mode
    std::shared_ptr<CopyMap> m_map;     // as it would be entered
    SeenChanges m_seen;
};

class UICopy : public UIWindowBase<UICopyControl> {};
