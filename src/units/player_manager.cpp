/*
 * Keeps the other players by id in m_dic and, beside it, in m_showingDic whether each is to be
 * drawn. Create and Del compare the number drawn with the limit from the global settings, and a
 * change of the setting deals the places out anew. The remaining queries read the same players for
 * names and combat: colour, who may be struck, who is near. Both maps have to change together,
 * because an id without an entry in m_showingDic counts as drawn.
 */
#include "units/player_manager.h"

#include "features/prompts/push_manager.h"
#include "features/team/team_manager.h"
#include "framework/core/scene_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/vector3_sc_change.h"
#include "game/game_global_data.h"
#include "game/local_save.h"
#include "proto/mine.pb.h"
#include "proto/unit.pb.h"
#include "scene/scene_helper.h"
#include "units/head_binders.h"
#include "units/main_character.h"
#include "units/pet_manager.h"

namespace {
bool IsInTeam(int64_t id) { return TeamManager::instance().HaveID(id); }
// Both bounds belong to the interval. A missing or too short row matches nothing, so the caller
// goes on to its next test.
bool IsInInterval(int32_t value, std::size_t number) {
    const auto& intervals = Helpers::instance().PkValueInterval();
    return number < intervals.size() && intervals[number].size() >= 2 && value >= intervals[number][0] &&
           value <= intervals[number][1];
}
// The number is cast unchecked. One without a case of its own ends like Peace_Model in the
// switches below: with nobody to strike.
PK_Model AttackMode() { return static_cast<PK_Model>(Helpers::playerInfo().m_pkState); }
bool IsOfOwnGuild(const GameCharacterInfo& info) {
    // The test for an empty name matters: without it, two players with no guild would count as
    // guildsmen.
    const std::string& own = Helpers::playerInfo().m_leagueName;
    return !own.empty() && info.m_leagueName == own;
}

// Appends the living players within range and doesn't clear the list first. A distance equal to
// the range still counts, and the filter is asked last, only about those near enough.
template <class F>
void AddNear(UnitDistances<MessageCharacterController>& list, const OrderedMap<int64_t, Ref<PlayerBase>>& players,
             const Vector3& v, float range, const F& applies) {
    for (const auto& [id, player] : players) {
        if (!player || player->m_bDead) continue;
        const float distance = Distance(player->Object().Position(), v);
        if (distance <= range && applies(*player->Info())) list.emplace_back(player, distance);
    }
}
}  // namespace

PlayerManager::PlayerManager() {
    Listen(SceneEventEnum::ShowPlayerTypeChange, this, &PlayerManager::ShowPlayerTypeChange);
}

CharacterBase* PlayerManager::Create(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_player& message) {
    if (m_dic.Has(id)) return nullptr;
    auto* player = GameUnitCreater::CreateGameUnit<PlayerBase>();
    player->Object().SetName("PlayerBase");
    // The info has to be filled first, since the position below and the id in ShowPlayer are read
    // from it.
    player->Info()->SetInfo(message);
    player->Object().SetPosition(player->Info()->m_pos);
    player->m_showWing = LocallySaveFile::instance().data().m_bShowWing;
    player->SwitchStateWhenStart(message.charstate());
    // A player can come into view in mid-walk. He is sent on from his own position to the first
    // point of the message; further points aren't used.
    if (message.posinfos_size() > 0) {
        const auto& next = message.posinfos(0);
        player->Move(player->Info()->m_pos, Vector3SCChange::S2C(next.x(), next.y(), 0), 0, 0);
    }
    // The new player has no entry yet and isn't counted. With a limit of 10, nine drawn ones make
    // him the tenth, while ten leave him hidden.
    const bool show = ShownCount() < static_cast<std::size_t>(GameGlobalData::instance().NeedShowNumber());
    m_dic.Add(id, player);
    ShowPlayer(*player, show);
    constexpr std::size_t kMany = 15;
    // Hidden players count here too. The offer is made with the sixteenth player and again with
    // each one created while there are more than 15.
    if (m_dic.All().size() > kMany) PushManager::instance().OfferFewerPlayers();
    return player;
}

// Counts the entries that are true. A player without an entry isn't among them, although GetIsShow
// calls him drawn.
std::size_t PlayerManager::ShownCount() const {
    return static_cast<std::size_t>(
        std::count_if(m_showingDic.begin(), m_showingDic.end(), [](const auto& each) { return each.second; }));
}

// Sets the record, the mesh and the pet in one go, so that they can't drift apart; change a
// player's visibility through here.
void PlayerManager::ShowPlayer(PlayerBase& player, bool show) {
    const int64_t id = player.Info()->m_ID;
    m_showingDic[id] = show;
    player.ShowMesh(show);
    PetManager::instance().SetPetShowHide(id, show);
}

// A drawn one that leaves makes room for a hidden one.
bool PlayerManager::Del(int64_t id) {
    // Has to be asked before the erase, because GetIsShow takes a missing entry for drawn. Has
    // keeps an unknown id from passing as a drawn player.
    const bool wasShown = m_dic.Has(id) && GetIsShow(id);
    m_showingDic.erase(id);
    if (!m_dic.Del(id)) return false;
    // A place is free only if the leaver held one and the count is now below the limit. With ten
    // drawn and a limit of 10, his leaving makes it nine and one hidden player moves up; if the
    // limit has since fallen to 4, nobody does.
    if (!wasShown || ShownCount() >= static_cast<std::size_t>(GameGlobalData::instance().NeedShowNumber())) return true;
    if (PlayerBase* next = m_dic.FindIf([&](const PlayerBase& each) { return !GetIsShow(each.Info()->m_ID); })) {
        ShowPlayer(*next, true);
    }
    return true;
}

void PlayerManager::Clear() {
    m_dic.Clear();
    m_showingDic.clear();
}

// Unknown ids count as drawn, also those of players not in view.
bool PlayerManager::GetIsShow(int64_t id) const {
    const auto found = m_showingDic.find(id);
    return found == m_showingDic.end() || found->second;
}

void PlayerManager::ShowPlayerTypeChange() {
    const GameGlobalData& global = GameGlobalData::instance();
    // With the global switch off the quota is 0, whatever the chosen type.
    if (!global.m_isShowPlayerMesh) return SwitchPlayerOnChangeShowType(0);
    switch (global.ShowPlayerType()) {
        case SettingTogType::Low: return SwitchPlayerOnChangeShowType(4);
        case SettingTogType::Mid: return SwitchPlayerOnChangeShowType(10);
        case SettingTogType::High: return SwitchPlayerOnChangeShowType(16);
        // These two deal out nothing and leave the entries as they are.
        case SettingTogType::Open:
        case SettingTogType::Close: return;
    }
}

// The team first; nobody counts twice.
void PlayerManager::SwitchPlayerOnChangeShowType(int32_t num) {
    std::vector<PlayerBase*> order;
    // Members who aren't in view have no figure here and use up no place.
    for (const int64_t id : TeamManager::instance().GetMemberList()) {
        if (PlayerBase* member = m_dic.Find(id)) order.push_back(member);
    }
    for (const auto& [id, player] : m_dic.All()) {
        if (player && std::find(order.begin(), order.end(), player.Get()) == order.end()) order.push_back(player);
    }
    m_showingDic.clear();
    // The comparison comes before the countdown. With num 4 and two team members in view, they
    // take the first two places, the next two players in the order of m_dic get the others, and
    // the rest are hidden.
    for (PlayerBase* player : order) ShowPlayer(*player, num-- > 0);
}

// Reaches the figures already there; Create gives later ones the saved setting, which isn't
// written here.
void PlayerManager::PlayerOnChangeWingShow(bool show) {
    const MainCharacter* self = MainCharacter::instance();
    if (self && self->m_control) self->m_control->ShowHideWing(show);
    for (const auto& [id, player] : m_dic.All()) {
        if (player) player->ShowHideWing(show);
    }
}

// The first match wins. A guildsman is blue whatever his PK value, and that value in turn outranks
// team membership. The own player skips the guild and team tests: with a value of 0 outside both
// intervals he is blue in a guild and white without one.
NameCOLOR PlayerManager::GetPlayerNameColor(const GameCharacterInfo& info) const {
    const bool isOther = info.m_ID != Helpers::playerInfo().m_ID;
    if (isOther && IsOfOwnGuild(info)) return NameCOLOR::BULE;
    if (IsInInterval(info.m_pkValue, 0)) return NameCOLOR::GRAY;
    if (IsInInterval(info.m_pkValue, 1)) return NameCOLOR::RED;
    if (isOther && IsInTeam(info.m_ID)) return NameCOLOR::GREEN;
    return info.m_pkValue == 0 && !isOther && !info.m_leagueName.empty() ? NameCOLOR::BULE : NameCOLOR::WHITE;
}

// The dead are refused first. Then the FightLand map admits everybody before the attack mode is
// asked, so Peace_Model spares nobody there.
bool PlayerManager::CanKill(const PlayerBase& player) const {
    if (player.m_bDead) return false;
    if (SceneHelper::s_currentMapType() == Map_Type::FightLand) return true;
    switch (AttackMode()) {
        case PK_Model::Troops_Model: return !IsInTeam(player.Info()->m_ID);
        case PK_Model::Faction_Model:
        case PK_Model::Activity_Model: return !IsOfOwnGuild(*player.Info());
        case PK_Model::All_Model: return true;
        case PK_Model::AttackEvil_Model: return player.Info()->m_pkValue > 0;
        case PK_Model::Peace_Model: break;
    }
    return false;
}

PlayerBase* PlayerManager::GetNear(const Vector3& v, float range) const {
    UnitDistances<MessageCharacterController> list;
    GetAllNearPlayers(list, v, range);
    const auto nearest =
        std::min_element(list.begin(), list.end(), [](const auto& a, const auto& b) { return a.second < b.second; });
    // The downcast holds because AddNear fills the list from PlayerBase entries alone. The attack
    // mode plays no part, so the nearest may be one whom CanKill refuses.
    return nearest == list.end() ? nullptr : static_cast<PlayerBase*>(nearest->first.Get());
}

void PlayerManager::GetAllNearPlayers(UnitDistances<MessageCharacterController>& list, const Vector3& v,
                                      float range) const {
    AddNear(list, players(), v, range, [](const GameCharacterInfo&) { return true; });
}

// Differs from CanKill in two points: the map isn't looked at, and AttackEvil_Model leaves out
// guildsmen as well.
void PlayerManager::GetNearList(UnitDistances<MessageCharacterController>& list, const Vector3& v, float range) const {
    const PK_Model mode = AttackMode();
    AddNear(list, players(), v, range, [=](const GameCharacterInfo& info) {
        switch (mode) {
            case PK_Model::Troops_Model: return !IsInTeam(info.m_ID);
            case PK_Model::Faction_Model:
            case PK_Model::Activity_Model: return !IsOfOwnGuild(info);
            case PK_Model::All_Model: return true;
            case PK_Model::AttackEvil_Model: return info.m_pkValue > 0 && !IsOfOwnGuild(info);
            case PK_Model::Peace_Model: break;
        }
        return false;
    });
}

void PlayerManager::ChangeSpecialMine(const ProtoNetWorkMessage::gs2c_mine_change& message) {
    const auto player = Find(message.player_id());
    if (!player) return;
    // A reference to the player's own list, so the changes below stay with him.
    std::vector<MineInfo>& mines = player->Info()->m_mineList;
    for (const auto& mine : message.mines()) {
        const auto known = std::find_if(mines.begin(), mines.end(),
                                        [&](const MineInfo& each) { return each.item_id == mine.item_id(); });
        // Type 1 adds and type 2 removes. Adding a known mine or removing an unknown one changes
        // nothing, so a repeated message does no harm to the list.
        if (message.op_type() == 1 && known == mines.end()) mines.push_back({mine.item_id(), mine.item_data_id()});
        if (message.op_type() == 2 && known != mines.end()) mines.erase(known);
    }
    if (player->m_bind) player->m_bind->SetMine(player->Info(), mines);
}
