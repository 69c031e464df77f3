#pragma once
#include "features/mall/mall_data.h"
#include "framework/core/singletons.h"

namespace ProtoNetWorkMessage {
class gs2c_get_shop_items;
}

// The mall's pages as the server told them.
class MallManager : public SingleInstance<MallManager> {
public:
    static void SendGetShop(MallType type);
    void CheckMallByType(MallType type) const {  // asks for a page that has not come yet
        if (!m_pages.contains(type)) SendGetShop(type);
    }
    void Init(const ProtoNetWorkMessage::gs2c_get_shop_items& message);

    std::vector<std::shared_ptr<MallData>> GetMallItem(MallType type) const {
        const auto found = m_pages.find(type);
        return found == m_pages.end() ? std::vector<std::shared_ptr<MallData>>() : found->second;
    }

private:
    OrderedMap<MallType, std::vector<std::shared_ptr<MallData>>> m_pages;
};
