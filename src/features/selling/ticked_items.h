#pragma once
#include <set>

#include "features/bag/item_cell.h"

class BagLot;
class Toggle;

// A thing of the bag that a touch ticks.
class SellItemPrefab : public characterWHouseItem {
public:
    void ButtonOnClick() override { onTouch(); }

    Callback<void()> onTouch;
    Ref<SceneObject> m_toggle;
};

// The part TickedItems. Ticks belong to the things themselves, wherever these lie in the bag.
class TickedItems : public Component {
public:
    void SetList(const ItemList& items);  // ticks of what isn't listed are gone
    void Clear() { m_ticked.clear(); }
    ItemList Ticked() const;  // as the bag has them now, in the list's order
    template <class Test>
    void Tick(bool isOn, const Test& test) {
        for (const auto& item : m_items) {
            if (!test(*item)) continue;
            isOn ? void(m_ticked.insert(item->ID())) : void(m_ticked.erase(item->ID()));
        }
        Refresh();
    }

    Callback<void(std::shared_ptr<Item>)> onTouch;  // its tick has changed

    std::vector<Ref<SellItemPrefab>> m_cells;
    Ref<SceneObject> m_none;

private:
    void Refresh();

    ItemList m_items;
    std::set<int64_t> m_ticked;  // ids
};

class QualityTick : public Component {
public:
    int32_t m_quality = 0;
    Ref<Toggle> m_select;
    Ref<Label> m_label;
};

// The part QualityChoice: asks of which qualities all equipment shall go, and once more before it does.
class QualityChoice : public Component {
public:
    // "出售" or "分解", the question behind it, which pieces may go, and what happens then to those of each quality.
    void Ask(const std::string& verb, const std::string& question, bool (*mayGo)(const Item&),
             void (*lose)(const BagLot&));
    void Close() { Object().SetActive(false); }
    void OnAgree();

    // Whether all of them shall really go, by the best that is among them.
    static std::string QuestionFor(const ItemList& items);
    // To look out for what is precious or was worked on; empty where nothing is.
    static std::string Warning(const ItemList& items);

    std::vector<Ref<QualityTick>> m_qualities;
    Ref<Label> m_title;
    Ref<Button> m_agree;

private:
    std::string m_question;
    bool (*m_mayGo)(const Item&) = nullptr;
    void (*m_lose)(const BagLot&) = nullptr;
};
