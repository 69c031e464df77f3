#pragma once
#include "features/auction/auction_data.h"
#include "platform/objects/component.h"

class Button;
class ChoiceList;
class DropDown;
class InputField;
class Label;
class Prop;
class Sprite;
class Toggle;
class UIMallInfo;
struct MallData;

// What a listing shows, here and on the shelf.
class AuctionRow : public Component {
public:
    void Show(const Auction_Info& listing, int64_t price);

    Ref<Prop> m_item;
    Ref<Label> m_name, m_level, m_time, m_price;
    Ref<Sprite> m_icon;
};

class AuctionCategory : public Component {
public:
    Ref<Label> m_name;
};

class BrowseGoodItem : public Component {
public:
    void OnClick() { onClick(); }

    Callback<void()> onClick;
    Ref<AuctionRow> m_row;
    Ref<Toggle> m_select;
};

// Six of the goods on a page. The server finds a kind and a quality; class, level and name narrow that here.
class BrowsePanel : public Component {
public:
    // 0 or empty: any.
    struct Filter {
        int32_t quality = 0, career = 0, level = 0;
        std::string name;
        bool Passes(const Item& item, const std::vector<int32_t>& rebirths) const;
    };

    void Created() override;
    void Enabled() override;
    void Search();       // for another kind or quality
    void SearchAgain();  // for the same, as after a purchase: the page stays
    void Narrow();       // by another filter
    void OnClickNextPage();
    void OnClickPrePage();
    void OnOrderByPriceClick();

    Ref<ChoiceList> m_categories;
    Ref<DropDown> m_rarityPop, m_careerPop, m_levelPop;
    Ref<InputField> m_name;
    std::vector<Ref<BrowseGoodItem>> m_goods;
    Ref<Label> m_goodNum, m_none, m_hint;
    Ref<Sprite> m_order;
    Ref<UIMallInfo> m_info;

private:
    New_Auction_Type Type() const;
    Filter Narrowed() const;
    void ShowCategories();
    void ShowGoods();
    void Choose(const Auction_Info* listing);
    void Buy(const MallData& data, int32_t number);

    int32_t m_page = 0;
    bool m_isCheapestFirst = true;
    int64_t m_chosen = 0;  // a listing that the player has touched
};
