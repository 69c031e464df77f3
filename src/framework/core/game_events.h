#pragma once
#include "framework/core/event_bus.h"
#include "framework/core/singletons.h"

// The flow of the game: log-in, teams, clicked NPCs, and what the channel's services want to know.
class CharacterBase;
class Skill;
class TeamMemberInfo;
struct PushNotice;
struct SDKLoginInfo;
struct TeamInfo;

class GameEventManager : public EventControler<GameEventManager> {};
using GEM = SingleInstance<GameEventManager>;

namespace GameEventEnum {
template <class... Forms>
using Key = EventKey<GameEventManager, Forms...>;

inline constexpr Key<void(std::shared_ptr<Skill>, int32_t)> Use_Skill{0, "Use_Skill"};
inline constexpr Key<void()> Npc_Guard{3, "Npc_Guard"};
inline constexpr Key<void()> Team_Create{5, "Team_Create"};
inline constexpr Key<void()> Team_Dismiss{6, "Team_Dismiss"};
inline constexpr Key<void(OrderedMap<int64_t, std::shared_ptr<TeamMemberInfo>>, int64_t)> Team_Info{7, "Team_Info"};
inline constexpr Key<void(std::vector<TeamInfo>)> Team_GetNearTeam{8, "Team_GetNearTeam"};
inline constexpr Key<void(std::vector<TeamInfo>)> Team_GetAllTeam{9, "Team_GetAllTeam"};
inline constexpr Key<void(Callback<void()>)> InitLoginServer{11, "InitLoginServer"};
inline constexpr Key<void()> Game_Pause{12, "Game_Pause"};
inline constexpr Key<void()> Game_Resume{13, "Game_Resume"};
inline constexpr Key<void()> Return_Login{14, "Return_Login"};
inline constexpr Key<void()> Enter_Game{15, "Enter_Game"};
inline constexpr Key<void()> Create_Role{16, "Create_Role"};
inline constexpr Key<void(Ref<CharacterBase>)> Level_Up{17, "Level_Up"};
inline constexpr Key<void()> Game_Logout{19, "Game_Logout"};
inline constexpr Key<void(SDKLoginInfo, int32_t, int32_t)> VerifyLogin{20, "VerifyLogin"};
inline constexpr Key<void(int32_t)> Login_GameServer{21, "Login_GameServer"};
inline constexpr Key<void(PushNotice)> AddNewPush{22, "AddNewPush"};
}  // namespace GameEventEnum
