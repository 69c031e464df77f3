#pragma once
#include "features/login/notice_data.h"
#include "ui/ui_panel.h"

class Label;
class ScrollView;
class Toggle;

// The servers' announcements: titles at the left, the text of the chosen one beside them.
class Notice : public UIPanelControl {
public:
    std::vector<Ref<Toggle>> m_items;
    Ref<Label> m_title, m_content;
    Ref<ScrollView> m_panel;
    Ref<SceneObject> m_none;

    void Created() override;
    void NotickClick(SceneObject* entry);

private:
    void Flush();
    void ShowNotice(std::size_t index);
    std::vector<NoticeData> m_listed;  // newer ones may have come meanwhile
};

class UINotice : public UIPanelBase<Notice> {
public:
    bool misJoinDepthManage() const override { return true; }
    void Show() override;
    void Loaded(bool success, SceneObject* layout) override;
};
