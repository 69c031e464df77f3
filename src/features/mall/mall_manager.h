#pragma once
#include "features/mall/mall_data.h"
#include "framework/core/singletons.h"

// The mall's pages as the server told them.
class MallManager : public SingleInstance<MallManager> {
public:
    std::vector<std::shared_ptr<MallData>> GetMallItem(MallType type) const {
        const auto found = m_pages.find(type);
        return found == m_pages.end() ? std::vector<std::shared_ptr<MallData>>() : found->second;
    }

private:
    OrderedMap<MallType, std::vector<std::shared_ptr<MallData>>> m_pages;
};
