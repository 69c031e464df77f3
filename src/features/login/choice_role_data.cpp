/*
 * Holds the account's roles and sends the chosen one into the game. Init orders them by the times
 * in the local save, and both Add and PlayerIntoGame write such a time, so a role just created or
 * played leads the list at the next Init.
 */
#include "features/login/choice_role_data.h"

#include "features/login/login_messages.h"
#include "framework/helpers/helpers.h"
#include "game/game_states.h"
#include "game/local_save.h"
#include "game/session_order.h"
#include "net/network_helper.h"

static const Step s_start{StartUp::ChoiceRoleData, [] { ChoiceRoleData::instance().Init(std::vector<RoleData>()); }};
static const Step s_resume{Resume::ChoiceRoleData, [] {
                               ChoiceRoleData::instance().m_b = true;
                               // The new role is there, only its way into the game was lost.
                               if (GSM::instance().IsIn(GameStateEnum::Create_Role)) GoTo(GameStateEnum::Choice_Role);
                           }};

void ChoiceRoleData::Init(std::vector<RoleData> list) {
    const LocallySaveFile& save = LocallySaveFile::instance();
    // The latest time comes first, and equal times keep the order they came in: A, B and C with 5,
    // 9 and 5 become B, A, C.
    std::stable_sort(list.begin(), list.end(),
                     [&](const RoleData& a, const RoleData& b) { return save.GetTime(a.id) > save.GetTime(b.id); });
    m_data = std::move(list);
    m_isCreate = false;
}

const RoleData* ChoiceRoleData::Get(int32_t index) const {
    return index >= 0 && index < static_cast<int32_t>(m_data.size()) ? &m_data[static_cast<std::size_t>(index)]
                                                                     : nullptr;
}

void ChoiceRoleData::Add(const RoleData& role) {
    // Appended without sorting, because the flag below speaks of the last place; the next Init
    // moves the role forward by its time.
    m_data.push_back(role);
    m_isCreate = true;
    LocallySaveFile::instance().SetTime(role.id, Helpers::DTServerTime());
}

void ChoiceRoleData::PlayerIntoGame(int64_t playerId) {
    LocallySaveFile::instance().SetTime(playerId, Helpers::DTServerTime());
    Helpers::instance().Init();
    LoginPlayer(playerId);
}

// Leaves the saved time and the helpers alone, unlike PlayerIntoGame.
void ChoiceRoleData::LoginPlayer(int64_t playerId) {
    NetworkHelper::Targets().playerId = playerId;
    LoginMessages::EnterGame(playerId);
    // EnterGame does not open the hold-on itself, so it is done here.
    NetworkHelper::OpenHoldOn();
}
