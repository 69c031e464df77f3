#pragma once
#include "items/item.h"
#include "items/item_requests.h"
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Label;
class ScrollView;
class Sprite;

// One kind of thing that a quick-use button can hold.
class QuickItem : public Component {
public:
    void Init(const std::shared_ptr<Item>& item, bool isChosen);
    void Choose();

    Ref<Sprite> m_icon, m_quality;
    Ref<Label> m_medicineName, m_medicineDes, m_medicineNum;
    Ref<SceneObject> m_chosen;

private:
    int32_t m_item = 0;
};

class QuickItemPanel : public UIPanelControl {
public:
    void Init(QuickIndex_Type quickType);
    void Choose(int32_t itemId);
    void Show() override;
    void Frame() override {
        if (m_seen.IsOld()) Refresh();
    }

    Ref<SceneObject> m_tips;
    Ref<Label> m_title;
    Ref<ScrollView> m_view;
    std::vector<Ref<QuickItem>> m_list;

private:
    SceneObject* Refresh();  // the row of what is chosen now, if it is there

    SeenChanges m_seen;
    QuickIndex_Type m_quickType = QuickIndex_Type::QuickIndex1;
};

// Chooses what a quick-use button of the main screen holds, or which potion is drunk:
//     UIManager::instance().OpenUI<UIQuickItem>()->SetQuickType(QuickIndex_Type::QuickIndex1);
class UIQuickItem : public UIPanelBase<QuickItemPanel> {
public:
    void SetQuickType(QuickIndex_Type quickType) { Tell(&QuickItemPanel::Init, quickType); }
    bool misJoinDepthManage() const override { return true; }
};
