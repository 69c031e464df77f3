#pragma once
#include "features/ranking/ranking_data.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class DropDown;
class Label;
class PlayerModel;
class Sprite;
class Toggle;

// Chooses a list.
class RankingButton : public Component {
public:
    int32_t m_type = 0;  // a RankingList_Type
    Ref<Toggle> m_button;
};

// A line of any list; the columns behind the name are the list's own.
class RankingListItem : public Component {
public:
    void Init(const RankingListData& data, RankingList_Type type);
    const RankingListData& data() const { return m_data; }

    Ref<Sprite> m_medal;   // of the first three
    Ref<Sprite> m_emblem;  // of a guild
    Ref<Label> m_place, m_name, m_vip;
    std::vector<Ref<Label>> m_values;
    Ref<Toggle> m_select;

private:
    RankingListData m_data;
};

class RankingList : public FreshWindow {
public:
    void Created() override;
    void Show() override;

    void RankingListOnClick(SceneObject* button);
    void TopListOnClick();
    void ItemOnClick(SceneObject* row);
    void NameOnClick(SceneObject* name);
    void SeeOnClick();

    std::vector<Ref<RankingButton>> m_rankings;
    Ref<DropDown> m_topList;
    std::vector<Ref<Label>> m_titles;
    std::vector<Ref<RankingListItem>> m_items;
    Ref<RankingListItem> m_myRank;
    Ref<Label> m_none, m_personName, m_personNote;
    Ref<SceneObject> m_person, m_see;
    Ref<Sprite> m_guild;  // the chosen one's flag
    Ref<PlayerModel> m_figure;

private:
    void Ask();
    void AskForList();
    void Refresh() override;
    void SetMyRank(const RankingData& list);
    void Select(const RankingListItem& row);

    int64_t m_selected = 0;  // the player in person
    RankingList_Type m_type = RankingList_Type::Fighting;
    RankingTop_Type m_toptype{};
};
class UIRankingList : public UIWindowBase<RankingList> {};
