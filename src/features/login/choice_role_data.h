#pragma once
#include "framework/core/singletons.h"

// One of the account's roles on the chosen server.
struct RoleData {
    int64_t id = 0;
    std::string name;
    int32_t level = 0, career = 0, sex = 0;
    int32_t Key() const { return career + 10 * sex; }  // of its showcase figure
};

// The roles between the screens, the one played last first. The role in use and its key for coming back stand in
// NetworkHelper::Targets().
class ChoiceRoleData : public SingleInstance<ChoiceRoleData> {
public:
    void Init(std::vector<RoleData> list);
    const std::vector<RoleData>& Roles() const { return m_data; }
    const RoleData* Get(int32_t index) const;  // null behind the last
    void Add(const RoleData& role);            // one that was just created
    bool IsCreate() { return std::exchange(m_isCreate, false); }
    bool m_b = false;  // the role came back after a lost link: its next state word counts anew, also for the dead

    void PlayerIntoGame(int64_t playerId);  // chosen by the player
    void LoginPlayer(int64_t playerId);     // the request alone

private:
    std::vector<RoleData> m_data;
    bool m_isCreate = false;  // the next screen selects the last role
};
