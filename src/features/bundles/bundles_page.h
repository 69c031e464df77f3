/*
 * Declares a page of bundles for sale and the row it repeats. Each row remembers the id of the
 * bundle it was last given, and the page reads that id when the row is clicked. The arrows go
 * through Turn, and Refresh draws the page anew from its number and the chosen id.
 */
#pragma once
#include "features/open_server/open_server_page.h"

class ActivityHead;
class Button;
class Label;
class Price;
class Prop;
class Sprite;
class Toggle;
struct SpecialBundle;

// One of the four in view.
class BundleItem : public Component {
public:
    void SetBundle(const SpecialBundle& bundle);

    int32_t m_id = 0;
    Ref<Label> m_name, m_cost;
    Ref<Prop> m_icon;
    Ref<Sprite> m_currency;
    Ref<Toggle> m_toggle;
    Ref<SceneObject> m_mark;  // bought
};

// The bundles, four at a time, and what is in the chosen one.
class SpecialBundles : public OpenServerActivity {
public:
    void Created() override;
    void OnBundle(SceneObject* bundle);
    void PurchaseOnClick();
    void AddPage() { Turn(1); }
    void LosePage() { Turn(-1); }

    Ref<ActivityHead> m_head;
    std::vector<Ref<BundleItem>> m_bundles;
    std::vector<Ref<Prop>> m_rewards;
    Ref<Label> m_tips, m_before;
    Ref<Price> m_price;
    Ref<Button> m_buy, m_leftArr, m_rightArr;
    Ref<SceneObject> m_bought, m_detail, m_none;

protected:
    void Refresh() override;

private:
    void Turn(int32_t pages);

    // The page counts from 0. The other is a bundle's id, not its place in the list, with 0 while
    // none is chosen.
    int32_t m_page = 0, m_selected = 0;
};
