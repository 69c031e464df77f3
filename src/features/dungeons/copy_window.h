#pragma once
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class ChoiceList;
class CopyMap;
class DungeonTip;
class Figure;
class Label;
class TextureWidget;
class Toggle;

// The dungeons that the player can enter, on three pages; many have a hard mode. Every refusal says why, and where
// entries are for sale offers one.
class UICopyControl : public FreshWindow {
public:
    void Created() override;
    void Show() override;
    void SetCommand(const std::string& command) override;  // the page, from 1

    void OnPage(SceneObject* tab);
    void NormalButtonOnClick();
    void HardButtonOnClick();
    void Enter();
    void Buy();

    std::vector<Ref<Toggle>> m_pages;
    Ref<ChoiceList> m_list;
    Ref<DungeonTip> m_tip;
    Ref<Label> m_bossName, m_level, m_info;
    Ref<TextureWidget> m_bossBgTex;
    Ref<Figure> m_bossTex;
    Ref<SceneObject> m_modes;
    Ref<Toggle> m_normal, m_hard;
    Ref<Button> m_enter, m_buy;

private:
    void OpenPage(int32_t page);
    void SetInfo();  // of the chosen one, with its mode
    void Refresh() override;

    int32_t m_page = 1;
    std::shared_ptr<CopyMap> m_map;  // the chosen one, as it would be entered
};

class UICopy : public UIWindowBase<UICopyControl> {};
