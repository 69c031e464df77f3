#pragma once
#include "config/codes.h"
#include "framework/core/singletons.h"

enum class Friend_Option_Type : int32_t { Friend, Validate, Nearby, Enemy };
enum class Online_State_Type : int32_t { Offline, Online };

// Another player as the social lists know him.
struct FriendData {
    int64_t m_friendId = 0;
    std::string m_name;
    int32_t m_level = 0;
    Career_Type m_career = Career_Type::Warrior;
    Sex_Type m_sex = Sex_Type::Male;
    int32_t m_fighting = 0;
    Camp_Type m_camp{};
    Online_State_Type m_online{};
    int64_t m_teamID = 0;  // 0 for none

    bool IsOnline() const { return m_online == Online_State_Type::Online; }
};

// What the server tells anew of somebody; -1 leaves things as they are.
struct FriendChange {
    int64_t player = 0;
    int32_t level = -1, fighting = -1, camp = -1, online = -1;
    int64_t team = -1;
};

// Whom the player knows: friends, those who want to become one, enemies, and who is around. The server keeps the lists;
// every change raises FriendAdd, FriendUpdate or FriendDelete with the list's type.
class FriendManager : public SingleInstance<FriendManager> {
public:
    using List = std::vector<FriendData>;

    const List& friends() const { return m_friend; }             // online ones first, then by level
    const List& validate() const { return m_validate; }          // applications, newest first
    const List& nearby() const { return m_nearby; }              // whom the server proposes for a team
    const List& socialNearby() const { return m_socialNearby; }  // who is in view
    const List& enemydata() const { return m_enemydata; }        // online ones first
    const List& Of(Friend_Option_Type type) const;               // the one that the friends page shows
    bool isExistNewValidate() const { return !m_validate.empty(); }
    bool IsEnemy(int64_t playerId) const { return Get(m_enemydata, playerId) != nullptr; }
    static const FriendData* Get(const List& list, int64_t playerId);  // null when he isn't there

    void FirstRequestInit() const;  // asks for the lists unless they are here
    static void NearbyRefresh();
    void updateSocialNearby();

    void Init(List friends, List applications, List enemies);
    void UpdateNearby(List players) { m_nearby = std::move(players); }
    void AddFriend(FriendData data);
    void FriendRefresh(const FriendChange& change);
    void FriendDelete(int64_t playerId);
    void ValidateRefresh(const FriendData& data);
    void ValidateDelete(int64_t playerId);
    void AddEnemyData(FriendData data);
    void UpdateEnemyData(const FriendChange& change);
    void DeleteEnemyData(int64_t playerId);

    Friend_Option_Type m_FriendOption{};  // the tab that the friends page opens on

private:
    List m_friend, m_validate, m_nearby, m_socialNearby, m_enemydata;
    bool m_init = false;
};
