#pragma once
#include "features/magic_treasures/fabao_manager.h"
#include "ui/fresh_page.h"

class Cost;
class Figure;
class Label;
class Toggle;

// A treasure of the catalogue, live; a touch shows its card.
class FaBaoPreviewItem : public Component {
public:
    void SetData(const FaBaoManager::Treasure& fabao);
    void ShowPlain();  // without the rank that it may reach
    void OnClick();

    Ref<Figure> m_model;
    Ref<Label> mName, m_kind;

private:
    FaBaoManager::Treasure mFaBao;
};

// Everything that there is, of all kinds or of one.
class FaBaoPreview : public Component {
public:
    void Enabled() override { Refresh(); }
    void PreivewBtnOnClick() { Refresh(); }

    std::vector<Ref<Toggle>> mPreviewBtnList;  // all, then kind by kind
    std::vector<Ref<FaBaoPreviewItem>> mPreivewList;

private:
    void Refresh();
};

// Makes a new treasure of one kind.
class FaBaoCompose : public FreshPage {
public:
    void Choose(FaBaoType type);
    void OnClickFaBaoBtn() { Refresh(); }
    void OnClickCompose();

    std::vector<Ref<Toggle>> m_kinds;
    std::vector<Ref<FaBaoPreviewItem>> m_results;  // one of them comes
    std::vector<Ref<Cost>> mUseItem;
    Ref<Label> m_name;
    Ref<SceneObject> m_reminder;

private:
    FaBaoType SelectType() const;
    void Refresh() override;
};
