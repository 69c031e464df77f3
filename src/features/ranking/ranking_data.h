#pragma once
#include <optional>

#include "config/codes.h"
#include "framework/core/singletons.h"
#include "net/pending_requests.h"

// Who stands above whom. Behind each list of players follow those of the three classes.
enum class RankingList_Type : int32_t {
    None,
    Fighting,
    Faction = 5,
    Wing,
    Level = 10,
    Money = 14,
    Purgatory = 18,
    PK = 22,
    PKT = 25
};
enum class RankingTop_Type : int32_t { All, Warrior, Master, Taoist };
constexpr RankingList_Type ListOf(RankingList_Type type, RankingTop_Type top) {
    if (type == RankingList_Type::Faction) return type;
    return static_cast<RankingList_Type>(static_cast<int32_t>(type) + static_cast<int32_t>(top));
}

struct RankingListData {
    int32_t m_ranking = 0;  // from 1; 0 for none
    int64_t m_playerId = 0;
    std::string m_name;
    Career_Type m_career{};
    int32_t m_fighting = 0, m_level = 0, m_vip = 0;  // a guild has a level too
    std::string m_faction;
    int32_t m_number = 0, m_maxNumber = 0;  // members of a guild
    int32_t m_money = 0, m_purgary = 0;
    int32_t m_wingName = 0, m_wingLv = 0;  // the first is a text id
    int32_t m_pk = 0;
};

struct RankingData {
    std::vector<RankingListData> m_list;
    int32_t m_number = 0;   // how long it will be
    int32_t m_ranking = 0;  // the player's place, or his guild's; 0 for none
    bool m_active = false;  // the window offers it
    std::optional<PendingTime> m_asked;

    bool IsOnItsWay() const { return m_asked && !m_asked->IsOver(); }
    bool WasLost() const { return m_asked && m_asked->IsOver(); }
};

// The server's rankings, as far as the player has looked at them: their first three pages. Each answer raises
// RankingListBroadcast::Show once there is something to see.
class RankingListDataManager : public SingleInstance<RankingListDataManager> {
public:
    static constexpr int32_t MaxNumber = 60, PerPageNumber = 20;

    RankingListDataManager();

    RankingData* Find(RankingList_Type type);  // null for an unknown one
    void SetActive(RankingList_Type type, bool active);
    bool GetActive(RankingList_Type type);

    // Asks for the newest state of a list. False while that is on its way.
    bool Enabled(RankingList_Type type);

    // A page has come; its rows follow each other.
    void Update(RankingList_Type type, std::vector<RankingListData> rows, int32_t ranking, int32_t all);
    void Update(RankingList_Type type, std::vector<RankingListData> rows, int32_t page);

private:
    static void Put(RankingData& list, std::vector<RankingListData> rows, std::size_t first);
    void Finish(RankingData& list);

    std::vector<RankingData> m_data;
};
