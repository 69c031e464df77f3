#pragma once
#include "framework/core/singletons.h"
#include "ui/prop_data.h"

namespace ProtoNetWorkMessage {
class gs2c_require_bundle_data;
}
struct Special_bundleDef;

struct SpecialBundle {
    int32_t id = 0;
    const Special_bundleDef* def = nullptr;  // null where no row names it
    int32_t price = 0, priceBefore = 0;      // in ingots
    bool isBought = false;
    PropList contents;
};

// Packs of things that a new server sells to each player once.
class SpecialBundlesManager : public SingleInstance<SpecialBundlesManager> {
public:
    static void GetBundlesList();
    void InitList(const ProtoNetWorkMessage::gs2c_require_bundle_data& message);

    const std::vector<SpecialBundle>& BundlesList() const { return m_bundles; }  // by their ids
    const SpecialBundle* Find(int32_t id) const;

    static void Purchase(int32_t id);  // only with room in the bag
    void UpdateData(int32_t result);   // of the oldest purchase

private:
    std::vector<SpecialBundle> m_bundles;
};
