#pragma once
#include "items/item_requests.h"
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Item;
class Label;
class Slider;
class Sprite;
class Toggle;

// Turns one of the account's settings on and off: <Option text="…" setting="wings"/>
class SettingSwitch : public Component {
public:
    void Enabled() override;
    void OnClick();

    std::string m_setting, m_caption;
    Ref<Label> m_text;
    Ref<Toggle> m_toggle;

private:
    bool Value() const;
};

// A potion that is drunk by itself, and the share of life or mana below which it is.
class DrinkSetting : public Component {
public:
    void Created() override;
    void Enabled() override { Show(); }
    void Disabled() override { Keep(); }
    void Frame() override {
        if (m_seen.IsOld()) ShowHeld();
    }
    void Choose();
    void OnSlide();

    int32_t m_kind = 1;
    Ref<Sprite> m_icon;
    Ref<Label> m_text, m_number;
    Ref<Slider> m_line;

private:
    void Keep();
    void Show();
    void ShowPotion();
    void ShowHeld();
    void Tell();
    int32_t Percent() const;

    SeenChanges m_seen;
};

// What a quick-use button of the main screen holds.
class QuickSetting : public Component {
public:
    void Created() override;
    void Enabled() override { Show(); }
    void Frame() override {
        if (m_seen.IsOld()) Show();
    }
    void Choose();

    int32_t m_index = 0;  // a QuickIndex_Type
    Ref<Sprite> m_icon;
    Ref<Label> m_name, m_number;

private:
    void Show();
    void Changed(QuickIndex_Type, std::shared_ptr<Item>) { Show(); }

    SeenChanges m_seen;
};

class SystemPanel : public UIPanelControl {
public:
    void Show() override;
    void SetCommand(const std::string& command) override;  // "1" to "4": a page

    void ScreenClick(SceneObject* choice);  // how many other players are drawn
    void ImgClick(SceneObject* choice);     // how well everything is
    void ChangeRole();
    void ChangeServer();
    void GameNotice();

    std::vector<Ref<Toggle>> m_pages, m_screen, m_img;
    Ref<Label> m_iDValue;
};
class UISystem : public UIWindowBase<SystemPanel> {
public:
    void Hide() override;
};
