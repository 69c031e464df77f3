#pragma once
#include "features/prayer/pray_data_mgr.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class Label;
class Prop;
class Sprite;

// One kind of prayer: what it brings, what it costs, and when it brings a multiple.
class PrayItem : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void PrayOnClick();

    int32_t m_kind = 1;  // a PrayType
    Ref<Label> m_titleName, m_hint, m_prayGetNum, m_prayCount, m_consumeNum, m_crit;
    Ref<SceneObject> m_effect, m_cost, m_icon;
    Ref<Sprite> m_reward;
    Ref<Button> m_prayBtn;

private:
    void Refresh() override;
    void PlayEffect(const PrayData& data);
    void ResetEffectState();
    int32_t MaxCount() const;
};

class UIPrayWindow : public UIPanelControl {
public:
    void Show() override;
};
class UIQifu : public UIWindowBase<UIPrayWindow> {};
