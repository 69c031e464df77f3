/*
 * Holds the player's social lists and tells the rest of the client when they change. Init replaces
 * friends, applications and enemies in one go; later changes touch a single entry, sort again
 * where the order may have shifted, and then raise an event. Listeners read the lists during that
 * event, so the data has to be in its final order before Raise. The red dot depends on the
 * applications alone, so each method that changes them also has it worked out anew.
 */
#include "features/friends/friend_manager.h"

#include "features/friends/friend_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "units/player_manager.h"

// Renew comes before the event, so that listeners look at the manager as it is once the role has
// gone. The 0 names no single enemy, as in Init, where the whole list changes.
static const Step s_leaveRole{LeaveRole::FriendManager, [] {
                                  FriendManager::Renew();
                                  Raise(UIEventEnum::BindEnemy, 0);
                              }};
static const RedDotRule s_friend{XRedDotEnum::Friend, [] { return FriendManager::instance().isExistNewValidate(); }};
static const RedDotRule s_main{XRedDotEnum::MainFriend, {XRedDotEnum::Friend}};

namespace {
using List = FriendManager::List;

// The key sorts upwards, so what should come first is made small: online gives false, and the
// level is negated. Online at level 30, online at level 10 and offline at level 90 end up in just
// that order. Equal keys keep their places.
void SortFriends(List& list) {
    std::ranges::stable_sort(
        list, {}, [](const FriendData& each) { return std::tuple(!each.IsOnline(), -each.m_level, each.m_career); });
}
void SortEnemies(List& list) {
    std::ranges::stable_sort(list, {}, [](const FriendData& each) { return !each.IsOnline(); });
}

// The pointer leads into the vector, so it must be used before the list is sorted, grows or
// shrinks.
FriendData* Find(List& list, int64_t playerId) {
    const auto found = std::ranges::find(list, playerId, &FriendData::m_friendId);
    return found == list.end() ? nullptr : &*found;
}
void Put(List& list, FriendData data) {
    if (FriendData* known = Find(list, data.m_friendId)) {
        *known = std::move(data);
    } else {
        list.push_back(std::move(data));
    }
}
void Remove(List& list, int64_t playerId) {
    std::erase_if(list, [&](const FriendData& each) { return each.m_friendId == playerId; });
}

// A player who isn't in the list arrives as null and is passed over. Each field is written unless
// its value is -1: with level 31, online 0 and the rest -1, he becomes level 31 and offline, and
// keeps fighting, camp and team.
void Apply(const FriendChange& change, FriendData* data) {
    if (!data) return;
    const auto set = [](auto& field, auto value) {
        if (value != -1) field = static_cast<std::remove_reference_t<decltype(field)>>(value);
    };
    set(data->m_level, change.level);
    set(data->m_fighting, change.fighting);
    set(data->m_camp, change.camp);
    set(data->m_online, change.online);
    set(data->m_teamID, change.team);
}

void LookForApplications() { XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::Friend); }
}  // namespace

// Nearby means the players in view here, not m_nearby, which holds the server's proposals for a
// team. Friend leaves the switch and shares the last return.
const List& FriendManager::Of(Friend_Option_Type type) const {
    switch (type) {
        case Friend_Option_Type::Friend: break;
        case Friend_Option_Type::Validate: return m_validate;
        case Friend_Option_Type::Nearby: return m_socialNearby;
        case Friend_Option_Type::Enemy: return m_enemydata;
    }
    return m_friend;
}

const FriendData* FriendManager::Get(const List& list, int64_t playerId) {
    const auto found = std::ranges::find(list, playerId, &FriendData::m_friendId);
    return found == list.end() ? nullptr : &*found;
}

void FriendManager::FirstRequestInit() const {
    if (!m_init) FriendRequests::List();
}
void FriendManager::NearbyRefresh() { FriendRequests::Nearby(); }

// Builds the list from nothing each time, out of the players known to PlayerManager; camp and team
// keep their defaults. The player himself is left out.
void FriendManager::updateSocialNearby() {
    m_socialNearby.clear();
    for (const auto& [id, player] : PlayerManager::instance().players()) {
        if (!player || id == Helpers::playerInfo().m_ID) continue;  // some went with the map that was left
        const GameCharacterInfo& info = *player->Info();
        m_socialNearby.push_back({.m_friendId = id,
                                  .m_name = info.m_name,
                                  .m_level = info.m_level,
                                  .m_career = static_cast<Career_Type>(info.m_career),
                                  .m_sex = static_cast<Sex_Type>(info.m_sex),
                                  .m_fighting = info.m_fightingCapacity,
                                  .m_online = Online_State_Type::Online});
    }
    SortFriends(m_socialNearby);
}

void FriendManager::Init(List friends, List applications, List enemies) {
    m_friend = std::move(friends);
    SortFriends(m_friend);
    m_validate = std::move(applications);
    // The red dot's rule reads m_validate, so this has to follow the assignment.
    LookForApplications();
    NearbyRefresh();
    updateSocialNearby();
    m_enemydata = std::move(enemies);
    SortEnemies(m_enemydata);
    Raise(UIEventEnum::BindEnemy, 0);
    // Set before FriendInit goes out, so that a listener calling FirstRequestInit doesn't ask for
    // the lists again.
    m_init = true;
    Raise(UIEventEnum::FriendInit);
}

void FriendManager::AddFriend(FriendData data) {
    Put(m_friend, std::move(data));
    SortFriends(m_friend);
    Raise(UIEventEnum::FriendAdd, Friend_Option_Type::Friend);
}
void FriendManager::FriendRefresh(const FriendChange& change) {
    // For an unknown player nothing is changed or added, yet the event is still raised.
    Apply(change, Find(m_friend, change.player));
    SortFriends(m_friend);
    Raise(UIEventEnum::FriendUpdate, Friend_Option_Type::Friend, change.player);
}
void FriendManager::FriendDelete(int64_t playerId) {
    Remove(m_friend, playerId);
    Raise(UIEventEnum::FriendDelete, Friend_Option_Type::Friend);
}

// Who asks again keeps his place.
void FriendManager::ValidateRefresh(const FriendData& data) {
    if (FriendData* known = Find(m_validate, data.m_friendId)) {
        *known = data;
    } else {
        m_validate.insert(m_validate.begin(), data);
    }
    Raise(UIEventEnum::FriendAdd, Friend_Option_Type::Validate);
    LookForApplications();
}
void FriendManager::ValidateDelete(int64_t playerId) {
    Remove(m_validate, playerId);
    Raise(UIEventEnum::FriendDelete, Friend_Option_Type::Validate);
    LookForApplications();
}

void FriendManager::AddEnemyData(FriendData data) {
    // The id is taken first, because data is moved from in the next line and both the list and
    // BindEnemy need it.
    const int64_t id = data.m_friendId;
    Put(m_enemydata, std::move(data));
    SortEnemies(m_enemydata);
    Raise(UIEventEnum::BindEnemy, id);
    Raise(UIEventEnum::FriendAdd, Friend_Option_Type::Enemy);
}
void FriendManager::UpdateEnemyData(const FriendChange& change) {
    Apply(change, Find(m_enemydata, change.player));
    SortEnemies(m_enemydata);
    Raise(UIEventEnum::FriendUpdate, Friend_Option_Type::Enemy, change.player);
}
void FriendManager::DeleteEnemyData(int64_t playerId) {
    Remove(m_enemydata, playerId);
    Raise(UIEventEnum::BindEnemy, playerId);
    Raise(UIEventEnum::FriendDelete, Friend_Option_Type::Enemy);
}
