#pragma once
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Label;

// So many times what the feast pays, for a price.
class FeastBtnInfos : public Component {
public:
    Ref<Label> m_times, m_consumeNum;
    int32_t times = 0, cost = 0;
};

class UIFeastRewardChooseWnd : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Frame() override {
        if (m_seen.IsOld()) Refresh();
    }
    void BtnOnClick(SceneObject* button);

    std::vector<Ref<FeastBtnInfos>> m_infos;

private:
    void Refresh();
    void EventIsOver(int32_t event);

    SeenChanges m_seen;
};
class UIFeastRewardChoose : public UIWindowBase<UIFeastRewardChooseWnd> {};
