#pragma once
#include "framework/core/singletons.h"
#include "ui/prop_data.h"

namespace ProtoNetWorkMessage {
class gs2c_all_copy_cd_info;
class player_copy_cd_info;
}  // namespace ProtoNetWorkMessage
struct Copy_infoDef;

// One dungeon, with the player's entries to it.
class CopyMap {
public:
    explicit CopyMap(const Copy_infoDef& def);

    const Copy_infoDef* m_info;
    int32_t m_mapID;        // the dungeon's own id, not its map's
    int32_t m_remainCount;  // entries left; the free ones until the server tells
    int32_t m_enterCount = 0, m_buyCount = 0;
    PropList m_reward;  // what it may give
    struct Cost {
        int32_t item = 0, count = 0;
    };
    std::vector<Cost> m_cost;  // of one entry
};

// The dungeons that have entries of their own.
class CopyMapManager : public SingleInstance<CopyMapManager> {
public:
    std::shared_ptr<CopyMap> Get(int32_t id) const;
    void Init(const ProtoNetWorkMessage::gs2c_all_copy_cd_info& message);
    void Ref(const ProtoNetWorkMessage::player_copy_cd_info& info);

    std::shared_ptr<CopyMap> m_curItem;  // being entered

protected:
    void OnInit() override;

private:
    OrderedMap<int32_t, std::shared_ptr<CopyMap>> m_dic;
};
