#pragma once
#include "framework/core/singletons.h"
#include "ui/prop_data.h"

namespace ProtoNetWorkMessage {
class challenge_msg;
class challenge_player;
class gs2c_change_arena;
class gs2c_end_arena;
class gs2c_open_arena;
}  // namespace ProtoNetWorkMessage

// Somebody on the ladder whom the player may challenge.
struct Challenge_Player {
    explicit Challenge_Player(const ProtoNetWorkMessage::challenge_player& message);

    int32_t m_rank;  // by which the server knows him
    int64_t m_id;
    std::string m_name;
    int32_t m_level, m_fight, m_career, m_sex;
    int32_t m_weapon, m_weapon_strong, m_coat, m_wing, m_wingView;
};

// A fight that is over, the player's own or one in which he was challenged.
struct Challenge_Msg {
    explicit Challenge_Msg(const ProtoNetWorkMessage::challenge_msg& message);

    std::string m_name;  // empty for the player's own challenge
    std::string m_mirrorname;
    int32_t m_win;
    int32_t m_rank;  // by how many places the player rose, or below 0 fell
};

// The player's place on the ladder, whom he may challenge, and the fight that he is in or had last.
class UArenaData : public SingleInstance<UArenaData> {
public:
    PropList Rewards() const;                   // what a fight may bring
    std::vector<int32_t> VipCanBuyNum() const;  // challenges that can be bought a day, by VIP level
    int32_t GetCoinNum() const;                 // price of the next one; -1 when there is none

    void AnalysisArenaOpen(const ProtoNetWorkMessage::gs2c_open_arena& message);
    void AnalysisArenaChange(const ProtoNetWorkMessage::gs2c_change_arena& message);
    void AnalysisArenaMsg(const ProtoNetWorkMessage::gs2c_end_arena& message);

    int32_t Degree = 0;  // challenges left today
    int32_t BuyNum = 0;  // bought today
    int32_t Rank = 0;
    std::vector<Challenge_Player> Challenge_Players;
    std::vector<Challenge_Msg> Challenge_Msgs;  // the latest fight last

    std::string m_currentplayername;  // who was challenged
    int64_t m_curPlayerId = 0;        // his mirror
    std::vector<int32_t> RobotSkill;  // what the mirror can do
    bool m_currentValue = false;      // the fight is won
    PropList MsgReward;               // what it brought
};

namespace ArenaRequests {
void Open();
void Challenge(int32_t rank);
bool Buy();
void Change();  // other opponents
}  // namespace ArenaRequests
