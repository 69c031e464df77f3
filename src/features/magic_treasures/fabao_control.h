#pragma once
#include "features/magic_treasures/fabao_manager.h"
#include "ui/fresh_page.h"
#include "ui/prop.h"

class Figure;
class ScrollView;
class Stars;
class Toggle;
enum class FaBaoPanelType : int32_t;

// The picture of a magic treasure; a touch shows its card.
class FaBaoCell : public Prop {
public:
    void SetFaBao(const FaBaoManager::Treasure& fabao, FaBaoPanelType page);
    void ButtonOnClick() override;

private:
    FaBaoManager::Treasure mFaBao;
    FaBaoPanelType m_page{};
};

// A magic treasure in the list.
class mFaBaoListItem : public Component {
public:
    void SetData(const FaBaoManager::Treasure& fabao, int32_t fight, FaBaoPanelType page);
    const FaBaoManager::Treasure& FaBao() const { return mFaBao; }
    void OnClick();

    Ref<FaBaoCell> m_cell;
    Ref<Label> m_name, m_level, m_growth;
    Ref<SceneObject> m_up, m_wear;  // stronger than the one that is worn; worn
    Ref<Toggle> m_select;

private:
    FaBaoManager::Treasure mFaBao;
    FaBaoPanelType m_page{};
};

// The treasures among which the player chooses. The choice is kept by id, however the list changes.
class FaBaoRightList : public Component {
public:
    // Those that are better than `fight` are marked; 0 marks none.
    void Show(const FaBaoList& treasures, FaBaoPanelType page, int32_t fight = 0);
    void Forget() { mselectFaBaoItemID = 0; }  // the next Show begins anew
    void SetSelect(int64_t id);                // as a touch does
    FaBaoManager::Treasure Chosen() const;     // null in an empty list

    // The better ones first, then those that grow faster.
    static FaBaoList InBag(FaBaoType type = FaBaoType::None);

    Callback<void()> onChosen;
    std::vector<Ref<mFaBaoListItem>> m_rows;
    Ref<SceneObject> m_none;
    Ref<ScrollView> m_scroll;

private:
    void Mark();

    int64_t mselectFaBaoItemID = 0;
};

// The chosen treasure in the middle of a page, live.
class FaBaoStage : public Component {
public:
    void Show(const FaBaoManager::Treasure& fabao, FaBaoPanelType page);  // null: nothing

    Ref<Label> m_name, m_growth;
    Ref<Sprite> m_rank;
    Ref<Stars> m_stars;
    Ref<Figure> m_model;
    Ref<FaBaoCell> m_cell;
};

// A page of the window: the list at the left, the chosen treasure in the middle, what can be done with it in
// `m_result`. It begins anew at every opening and follows by itself whatever changes.
class FaBaoControl : public FreshPage {
public:
    explicit FaBaoControl(FaBaoPanelType type = {}) : mPanelType(type) {}
    void Created() override;
    void Enabled() override;

    Ref<FaBaoRightList> m_list;
    Ref<FaBaoStage> m_piece;
    Ref<SceneObject> m_result;  // hidden while there is none

protected:
    virtual FaBaoList Treasures() const;  // what is worn, and what lies in the bag
    virtual void ShowFaBao(const FaBaoItem& /*fabao*/) {}
    void Refresh() override;
    FaBaoManager::Treasure FaBao() const;  // the chosen one as it is now; null when it has gone

    const FaBaoPanelType mPanelType;
};
