/*
 * Declares the auction window's list of the player's own goods: each frame it asks whether what it
 * last saw of the player has gone old, and refills only then.
 */
#pragma once
#include "features/auction/browse_page.h"
#include "player/player_changes.h"

class ShelfGoodItem : public Component {
public:
    void UnderCarriageCallBack() { onTakeDown(); }

    Callback<void()> onTakeDown;
    Ref<AuctionRow> m_row;
};

// What the player has in the auction house.
class ShelfPanel : public Component {
public:
    void Created() override;
    void Enabled() override;
    void Frame() override {
        if (m_seen.IsOld()) Refresh();
    }
    void UpVipCallBack();

    std::vector<Ref<ShelfGoodItem>> m_goods;
    Ref<Label> m_goodNum;
    Ref<SceneObject> m_noItem;

private:
    void Refresh();

    SeenChanges m_seen;
};
