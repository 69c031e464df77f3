#pragma once
#include "features/dungeons/target_monster.h"
#include "framework/core/singletons.h"
#include "items/step_cost.h"
#include "ui/prop_data.h"

namespace ProtoNetWorkMessage {
class gs2c_all_copy_cd_info;
class gs2c_get_privateboss_cd;
class player_copy_cd_info;
}  // namespace ProtoNetWorkMessage
struct Copy_infoDef;

// One dungeon, with the player's entries to it.
class CopyMap {
public:
    explicit CopyMap(const Copy_infoDef& def);

    bool IsOpenToday() const;          // some are closed on some days
    int64_t SecondsUntilBack() const;  // of a boss of one\'s own who has fallen; 0 when he is there
    bool checkCurItemCost() const;     // false, and told, when the bag lacks what an entry costs
    int32_t GetVipData() const;        // how many entries the player's VIP level may buy a day; -1 where the row ends
    int32_t BuysLeft() const { return m_canBuyCount - m_buyCount; }
    std::optional<StepCost::Line> NextPrice() const;  // of one more entry; the item is a kind of money

    const Copy_infoDef* m_info;
    int32_t m_mapID;        // the dungeon's own id, not its map's
    int32_t m_cdID;         // dungeons that share their entries have the same
    int32_t m_remainCount;  // entries left; the free ones until the server tells
    int32_t m_enterCount = 0, m_buyCount = 0;
    int32_t m_canBuyCount = 0;
    std::vector<int32_t> m_dayList;      // 1 is Monday; empty: every day
    PropList m_reward;                   // what it may give
    std::vector<StepCost::Line> m_cost;  // of one entry

private:
    std::vector<int32_t> m_vipData;  // by VIP level
};

// The dungeons that have entries of their own, and what the one that the player is in asks for.
class CopyMapManager : public SingleInstance<CopyMapManager> {
public:
    using List = std::vector<std::shared_ptr<CopyMap>>;
    std::shared_ptr<CopyMap> Get(int32_t id) const;
    List GetList(int16_t type) const;  // by the row's m_mapType; those of 1 where there are none
    List GetPersonBossList() const;

    void Init(const ProtoNetWorkMessage::gs2c_all_copy_cd_info& message);
    void Ref(const ProtoNetWorkMessage::player_copy_cd_info& info);
    void SetOpenTime(const ProtoNetWorkMessage::gs2c_get_privateboss_cd& message);
    void VipLevelUp(int32_t vipLevel);

    // The map has loaded: of the dungeon that was entered, or the last one that takes place there.
    void InitCurCopyMap(int32_t mapID);
    void SetKills(int32_t target, int32_t count);
    std::string getCurKillStr() const;
    bool Complete();                                                 // it is won; false when that was known
    std::vector<std::pair<std::string, std::string>> Facts() const;  // for its result

    std::shared_ptr<CopyMap> m_curItem;  // the one that the player is in, or was last
    std::string m_copyMapName;
    std::vector<TargetMonster> m_targets;
    PropList m_luckyRewards;
    int64_t m_endTime = 0;  // by the server's clock, in milliseconds; 0 without an end
    bool m_isOver = false;  // the dungeon is won; its reward waits

    int32_t infoId = 0;                           // chosen in the window, in its plain mode
    int32_t difficulty = 0;                       // and 1 for the hard one, whose id is the next
    OrderedMap<int32_t, int64_t> m_BossOpenTime;  // by map: when a boss of one's own fell, in Unix seconds

protected:
    void OnInit() override;

private:
    bool IsHere() const;  // in m_curItem

    OrderedMap<int32_t, std::shared_ptr<CopyMap>> m_dic;
    int64_t m_began = 0;  // by the server's clock, in milliseconds
    int32_t m_taken = 0;  // seconds until it was won
};
