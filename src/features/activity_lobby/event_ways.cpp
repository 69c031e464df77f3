/*
 * Decides how a player gets to an event and whether he may. GoTo leads to the person listed in
 * kHosts, or to a map or window for kinds without one. Enter asks for the event's map straight
 * away and passes the kinds it has no case for to GoTo. Both give false for a refusal, and the
 * event page closes its windows only on true.
 */
#include "combat/auto_realize.h"
#include "config/activity_tables.h"
#include "config/map_tables.h"
#include "features/activities/activity_manager.h"
#include "features/activity_lobby/lobby_activity_manager.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/function_bar/flight.h"
#include "features/guild/guild_info.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/unlock_functions.h"
#include "player/player_data.h"
#include "scene/map_data.h"
#include "scene/scene_requests.h"
#include "ui/ui_manager.h"
#include "units/npc_services.h"

// How one gets into each kind of event: through the person who leads it, or right from its page.
namespace {
using enum Activity_Type;
using S = NpcServices_Type;
constexpr int32_t kLevelTooLow = 30116;

struct Host {
    Activity_Type event;
    S service;
    // Rows that leave this out pass its zero value to the unlock check in GoTo.
    Function_Type feature{};
};
// GoTo searches this table before its switch, so a row here wins over a case there. HostOf uses
// the same rows to find the person.
constexpr Host kHosts[] = {
    {Feast, S::Npc_PalaceSpring},
    {Dreamland, S::Npc_DreamLand, Function_Type::DreamLand_Fun},
    {KungFu, S::Npc_WarOfGlory},
    {ExorciseDemons, S::Npc_BountyHunter},
    {BraveTrials, S::Npc_BraveTrails},
    {FamTreasure, S::Npc_DragonFam},
    {BossHome, S::Npc_BossHome, Function_Type::BossHome_Fun},
    {RuneStoneActivity, S::Npc_RuneStone},
    {FaBaoTrial, S::Npc_FaBaoTrail},
};

bool IsThere(const DailyActivityDataBase& event) {
    return GameGlobalData::instance().mapData().m_mapID == event.def()->m_mapId;
}
void AskForMap(const DailyActivityDataBase& event) {
    constexpr float kFightRange = 15;
    // The fight is begun right after the request, without waiting here for an answer.
    ActivityManager::ReqPreEnterActivityMap(event.id());
    AutoRealize::instance().BeginAutoFight(false, kFightRange);
}

bool FlyThere(const DailyActivityDataBase& event) {
    constexpr int32_t kThere = 900402;
    const int32_t map = event.def()->m_mapId;
    // The comma says the text first and then returns false; refusals further down are written the
    // same way.
    if (IsThere(event)) return Helpers::Say(kThere), false;
    if (GameGlobalData::instance().mapData().m_isChangingMap()) return false;
    if (!Helpers::CanTransferToMap(map, Helpers::level(), Helpers::playerData().m_zsLevel)) return false;
    // Set before the request goes out, so that a second tap is stopped by the test of
    // m_isChangingMap above.
    GameGlobalData::instance().mapData().SetChangingMap(true);
    SceneRequests::TransferShoes(map, {}, ShoesUse_Type::WorldMap, 0);
    return true;
}
bool OpenGuildsWar(const DailyActivityDataBase& event) {
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Guild_Fun, false))
        return Helpers::Say(kLevelTooLow, event.level()), false;
    // The command is passed on only if the window did open.
    if (const Ref<IUIPanel> guild = UIManager::instance().OpenUI("UIGuild", PanelShowStyle::CenterScaleBigNomal))
        guild->SetCommand("4");
    return true;
}
}  // namespace

int32_t LobbyActivityManager::HostOf(const ActivityDataBase& event) {
    const auto host = std::ranges::find(kHosts, event.type(), &Host::event);
    // Kinds outside the table, such as CarriageDoubleReward, name the person in their own row; an
    // unreadable entry gives 0.
    return host == std::end(kHosts) ? ReadInt(event.def()->m_args).value_or(0)
                                    : NpcDefManager::instance().getNpcByFunc(static_cast<int32_t>(host->service));
}

bool LobbyActivityManager::GoTo(const DailyActivityDataBase& event) {
    // The level is tested first for whatever kind comes, before the unlock check and before
    // anything is opened or sent.
    if (Helpers::level() < event.level()) return Helpers::Say(kLevelTooLow, event.level()), false;
    if (const auto host = std::ranges::find(kHosts, event.type(), &Host::event); host != std::end(kHosts)) {
        if (!UnlockFunctionManager::IsUnlockByFunctionType(host->feature, true)) return false;
        return Flight::ToNpc(HostOf(event));
    }
    constexpr int32_t kThere = 900243;
    // Only kinds without a host get here. One without a case of its own gives true with nothing
    // done.
    switch (event.type()) {
        case MonsterSiege:
            if (IsThere(event)) return Helpers::Say(kThere), false;
            AskForMap(event);
            return true;
        case SandCityWar: return OpenGuildsWar(event);
        case NewBastion: return UIManager::instance().OpenUI("UINewBastion") != nullptr;
        case CarriageDoubleReward: return Flight::ToNpc(HostOf(event));
        case EatChicken: return FlyThere(event);
        case HeavenChest:  // its page says all there is
            ActivityManager::SkipToDailyActivity(ActivityManager::instance().GetActivity(event.id()));
            return true;
        default: return true;
    }
}

bool LobbyActivityManager::Enter(const DailyActivityDataBase& event) {
    constexpr int64_t kLeast = 181;  // seconds
    constexpr int32_t kTooLate = 901069, kThere = 900243, kOfDreamland = 5;
    // Picks the text for an event that isn't open. Kinds without one of their own, such as
    // FamTreasure, share 70352.
    const auto notOpen = [&] {
        switch (event.type()) {
            case Feast: return 900203;
            case MonsterSiege: return 900242;
            case KungFu: return 30115;
            default: return 70352;
        }
    };
    switch (event.type()) {
        // These seven have hosts in the table, but from here one goes to the map without visiting
        // them. They share the tests after the switch.
        case Feast:
        case KungFu:
        case ExorciseDemons:
        case BraveTrials:
        case FaBaoTrial:
        case FamTreasure:
        case RuneStoneActivity:
            if (Helpers::level() < event.level()) return Helpers::Say(kLevelTooLow, event.level()), false;
            break;
        case MonsterSiege: break;
        // Returns before the tests of state and time below. Unlocking and the dungeon's own
        // conditions decide instead, and m_mapId is used as the dungeon's id.
        case Dreamland: {
            const int32_t dungeon = event.def()->m_mapId;
            if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::DreamLand_Fun, true) ||
                !Helpers::CanTransferToCopyMap(dungeon, Helpers::level(), Helpers::playerData().m_zsLevel, true))
                return false;
            DungeonRequests::Enter(dungeon, kOfDreamland);
            return true;
        }
        // BossHome, EatChicken and other kinds without a case take GoTo's way, and the tests below
        // don't apply to them.
        default: return GoTo(event);
    }
    // Comes before the test of the time left: an event that is over has too little time as well,
    // and would otherwise get the text for coming too late.
    if (event.state() != ActivityState_Type::Open) return Helpers::Say(notOpen()), false;
    if (event.type() == MonsterSiege && IsThere(event)) return Helpers::Say(kThere), false;
    // With 180 seconds left one is refused, with 181 one still gets in.
    if (event.endTime() - Helpers::serverTime() < kLeast) return Helpers::Say(kTooLate), false;
    AskForMap(event);
    return true;
}
