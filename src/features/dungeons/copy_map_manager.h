#pragma once
#include "framework/core/singletons.h"

struct Copy_infoDef;

// One dungeon, with the player's entries to it.
class CopyMap {
public:
    explicit CopyMap(const Copy_infoDef& def);

    const Copy_infoDef* m_info;
    int32_t m_mapID;        // the dungeon's own id, not its map's
    int32_t m_remainCount;  // entries left; the free ones until the server tells
};

// The dungeons that have entries of their own.
class CopyMapManager : public SingleInstance<CopyMapManager> {
public:
    std::shared_ptr<CopyMap> Get(int32_t id) const;

protected:
    void OnInit() override;

private:
    OrderedMap<int32_t, std::shared_ptr<CopyMap>> m_dic;
};
