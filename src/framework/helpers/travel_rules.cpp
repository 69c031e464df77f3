/*
 * Decides whether the player may leave the current map, fly, or enter another one, and tells them
 * why not. Checks of the current map compare its type with fixed lists; checks of a target look up
 * its table row and compare level and rebirth limits. They give a verdict and move nobody, while
 * GotoNPC hands over to Flight. The two Restrict methods return true when the way is blocked, the
 * others when it is open.
 */
#include "config/boss_tables.h"
#include "config/map_tables.h"
#include "config/settings.h"
#include "config/task_tables.h"
#include "features/function_bar/flight.h"
#include "features/special_rings/special_ring_mgr.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/item_manager.h"
#include "player/player_data.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/ui_message.h"
#include "units/unit_records.h"

namespace {
constexpr int32_t kStayHere = 70347, kNoTeleport = 100101002, kNoTeleportItem = 100101003, kNoFlying = 10061,
                  kNoRing = 306200213, kLevel = 306200220, kRebirths = 306200219, kTooManyRebirths = 306200221;

bool IsOn(std::initializer_list<Map_Type> types) {
    return std::find(types.begin(), types.end(), SceneHelper::s_currentMapType()) != types.end();
}
// Returns true so that it can end an && chain: the popup is raised only after the map has matched,
// and the whole then reads as restricted.
bool Refuse(int32_t text) {
    Raise(UIEventEnum::NewPopup, Popup{.content = Helpers::Language(text), .bg = 2});
    return true;
}
}  // namespace

bool Helpers::GetMapTypeCanHandle(bool showLog) {
    const bool isHeld = IsOn({Map_Type::Tower, Map_Type::FightLand, Map_Type::GuildPurgatory});
    // showLog decides only about the message; the answer is the same without it.
    if (isHeld && showLog) Say(kStayHere);
    return !isHeld;
}

bool Helpers::RestrictTeleport() {
    using enum Map_Type;
    return IsOn({Feast, KungFu, ExorciseDemons, BraveTrials, FamTreasure, Demonstration, RuneStone, BloodBoss}) &&
           Refuse(kNoTeleport);
}

bool Helpers::RestrictTeleportItem() {
    using enum Map_Type;
    // Kept apart from the list in RestrictTeleport, as neither contains the other: Demonstration
    // stands only there, Tower and BossHome only here.
    return IsOn({Dreamland_Map, Tower, FightLand, Feast, KungFu, ExorciseDemons, BraveTrials, FamTreasure, BossHome,
                 NewBastion, Transmigration_Map, GuildPurgatory, RuneStone, BloodBoss, FaBaoTrial, Devilcave}) &&
           Refuse(kNoTeleportItem);
}

// Free from a VIP level or a character level on; else the shoes are needed.
bool Helpers::GetCanFly() {
    constexpr int32_t kShoes = 40000004;
    if (SpecialRingMgr::instance().HaveTransmit()) return true;
    const GlobalVariableDef* global = GlobalVariableDefManager::instance().GetDataByID(1);
    // The cell may use commas or semicolons. "3,60" asks for VIP level 3 or character level 60.
    const auto needed = Split(Replace(global ? global->m_flyshoe : "", ",", ";"), ';');
    // Unless there are exactly two pieces both needs are 0, which every level from 0 on meets.
    const auto need = [&](std::size_t at) { return needed.size() == 2 ? ReadInt(needed[at]).value_or(0) : 0; };
    const PlayerData& player = playerData();
    // The shoes only have to be in the package; nothing is used up here.
    if (player.m_items->GetPackageIDItemNum(kShoes) != 0 || player.m_vipLevel >= need(0) ||
        player.m_info->m_level >= need(1))
        return true;
    // The method returns false as soon as the hint is open. The last function runs later, when the
    // player chooses the shop, and so captures nothing from this call.
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(
        HintType::Question, Language(kNoFlying), UIHelper::GetCancalWord(), &UICommonHint::Close, "商城购买", [] {
            UICommonHint::Close();
            UIManager::instance().OpenUI("UIMall");
        });
    return false;
}

bool Helpers::CanTransferToMap(int32_t mapID, int32_t level, int32_t zsLevel) {
    if (SpecialRingMgr::instance().HaveTransmit()) return CanTransportToMap(mapID, level, zsLevel);
    const UnlockDef* ring = UnlockDefManager::instance().GetDataByID(29);
    // Without the ring the target is not looked at; the message names the level of unlock row 29,
    // or 0 when there is no such row.
    Say(kNoRing, ring ? ring->m_level : 0);
    return false;
}

bool Helpers::CanTransportToMap(int32_t mapID, int32_t level, int32_t zsLevel) {
    const MapDef* map = MapDefManager::instance().GetDataByID(mapID);
    // An unknown map is refused without a message.
    if (!map) return false;
    // Limits are inclusive and only the first one missed is told, level before rebirths. With a
    // minimum of 60, level 60 passes and 59 does not.
    if (level < map->m_minLevel)
        Say(kLevel, map->m_minLevel);
    else if (zsLevel < map->m_minZhuansheng)
        Say(kRebirths, map->m_minZhuansheng);
    else
        return true;
    return false;
}

bool Helpers::CanTransferToCopyMap(int32_t copyID, int32_t level, int32_t zsLevel, bool needEvent) {
    const Copy_infoDef* copy = Copy_infoDefManager::instance().GetDataByID(copyID);
    if (!copy) return false;
    // Gives false in every case, so each limit below can return it directly; needEvent decides
    // whether the limit is also told.
    const auto refuse = [&](int32_t text, int32_t limit) {
        if (needEvent) Say(text, limit);
        return false;
    };
    if (level < copy->m_enterLevel) return refuse(kLevel, copy->m_enterLevel);
    if (zsLevel < copy->m_enterZhuansheng) return refuse(kRebirths, copy->m_enterZhuansheng);
    // Rebirths have an upper end too: with limits 2 and 4, a player with 2, 3 or 4 passes.
    if (zsLevel > copy->m_maxenterZhuansheng) return refuse(kTooManyRebirths, copy->m_maxenterZhuansheng);
    const std::vector<std::string> cost = Split(copy->m_cost, ',');
    // The cost is an item id and an amount, and a cell without both means free entry. "501,3" asks
    // for three of item 501, which are counted here and not taken.
    if (cost.size() < 2) return true;
    const int32_t item = ReadInt(cost[0]).value_or(0);
    if (playerData().m_items->GetPackageIDItemNum(item) >= ReadInt(cost[1]).value_or(0)) return true;
    const ItemDef* def = ItemDefManager::instance().GetDataByID(item);
    Say(Format("[#worse]{0}不足！", def ? def->m_name : ToText(item)));
    return false;
}

void Helpers::GotoNPC(int32_t npcId) { Flight::ToNpc(npcId); }
