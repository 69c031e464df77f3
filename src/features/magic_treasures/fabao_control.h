#pragma once
#include "features/magic_treasures/fabao_manager.h"
#include "ui/choice_list.h"
#include "ui/fresh_page.h"
#include "ui/prop.h"

class Figure;
class NextStep;
class Stars;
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
    void OnClick();

    Ref<FaBaoCell> m_cell;
    Ref<Label> m_name, m_level, m_growth;
    Ref<SceneObject> m_up, m_wear;  // stronger than the one that is worn; worn

private:
    FaBaoManager::Treasure mFaBao;
    FaBaoPanelType m_page{};
};

// The chosen treasure in the middle of a page, live.
class FaBaoStage : public Component {
public:
    void Show(const FaBaoManager::Treasure& fabao, FaBaoPanelType page);  // null: nothing
    // In the place of none: one that could float there, faint, and the way to it.
    void Offer(const FaBaoManager::Treasure& fabao);
    void OnOffer();

    Ref<Label> m_name, m_growth;
    Ref<Sprite> m_rank;
    Ref<Stars> m_stars;
    Ref<Figure> m_model;
    Ref<FaBaoCell> m_cell;
    Ref<Button> m_offer;

private:
    FaBaoManager::Treasure m_offered;
};

// A page of the window: the list at the left, the chosen treasure in the middle, what can be done with it in
// `m_result`. It begins anew at every opening and follows by itself whatever changes.
class FaBaoControl : public FreshPage {
public:
    explicit FaBaoControl(FaBaoPanelType type = {}) : mPanelType(type) {}
    void Created() override;
    void Enabled() override;
    // The better ones first, then those that grow faster.
    static FaBaoList InBag(FaBaoType type = FaBaoType::None);

    Ref<ChoiceList> m_list;
    Ref<FaBaoStage> m_piece;
    Ref<SceneObject> m_result;  // hidden while there is none
    Ref<NextStep> m_sample;     // then in its place: what one can become, and what the first takes

protected:
    virtual FaBaoList Treasures() const;  // what is worn, and what lies in the bag
    virtual void ShowFaBao(const FaBaoItem& /*fabao*/) {}
    void Refresh() override;
    // Those that are better than `fight` are marked; 0 marks none.
    void ShowList(const FaBaoList& treasures, int32_t fight = 0);
    FaBaoManager::Treasure FaBao() const;  // the chosen one as it is now; null when it has gone
    // That a button shall raise; when it has given way to another one the player is told to choose.
    FaBaoManager::Treasure TreasureToWorkOn() const;

    const FaBaoPanelType mPanelType;

private:
    void ShowSample();
};
