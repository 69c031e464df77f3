#pragma once
#include "ui/fresh_page.h"

class Item;
class StorePage;

namespace DepotRequests {
void Take(int32_t slot);  // into the bag
void TakeAll();
}  // namespace DepotRequests

// The wheel's store: a touch fetches a thing into the bag.
class Depot : public FreshPage {
public:
    void Created() override;
    void Enabled() override;

    void ExtractOnClick();  // all of it

    Ref<StorePage> m_store;

private:
    void Refresh() override;
    void Changed(int32_t /*slot*/) { Later(); }
    void Take(const std::shared_ptr<Item>& item);
};
