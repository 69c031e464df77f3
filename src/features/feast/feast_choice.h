/*
 * A window with a row for each multiple on sale; a row holds the numbers it shows, so that a click
 * needs no second look at the settings.
 */
#pragma once
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Label;

// So many times what the feast pays, for a price.
class FeastBtnInfos : public Component {
public:
    Ref<Label> m_times, m_consumeNum;
    int32_t times = 0, cost = 0;
};

class UIFeastRewardChooseWnd : public FreshWindow {
public:
    void Created() override;
    void Show() override;
    void BtnOnClick(SceneObject* button);

    std::vector<Ref<FeastBtnInfos>> m_infos;

private:
    void Refresh() override;
    void EventIsOver(int32_t event);
};
class UIFeastRewardChoose : public UIWindowBase<UIFeastRewardChooseWnd> {};
