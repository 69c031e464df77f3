/*
 * Asks the server about another player and turns its reply into a profile for the window. Look
 * notes whether a window was open when the request went out, and OnLook uses that note to drop a
 * reply that comes too late.
 */
#include "features/character/player_info.h"
#include "features/character/player_requests.h"
#include "items/equip_ments.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "proto/ranking.pb.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
PendingRequests<bool> s_looks;  // whether a window lists whom the player looks at

PlayerProfile::Person PersonOf(const role_attr& a) {
    PlayerProfile::Person person;
    person.values = {.phyAttack = {a.phy_attack_bottom(), a.phy_attack_top()},
                     .phyDefence = a.phy_defence(),
                     .magAttack = {a.magic_attack_bottom(), a.magic_attack_top()},
                     .magDefence = a.magic_defence(),
                     .dowAttack = {a.dow_attack_bottom(), a.dow_attack_top()},
                     .hit = a.hit(),
                     .dodge = a.dodge(),
                     .crit = a.crit(),
                     .critDamage = a.crit_damage(),
                     .resist = a.resist(),
                     .ductility = a.ductility(),
                     .suck = a.suck(),
                     .rebound = a.rebound(),
                     .attackSpeed = a.attack_speed(),
                     .speed = static_cast<float>(a.speed()) * 0.01f};
    // The attributes tell nothing of clothes or weapon; OnLook adds those from the pieces worn.
    person.look.m_career = static_cast<Career_Type>(a.career());
    person.look.m_sex = static_cast<Sex_Type>(a.sex());
    person.look.m_wingId = a.wing_id();
    person.look.m_wingViewId = a.wing_view_id();
    return person;
}

void OnLook(const gs2c_rank_look& message) {
    // A reply that nobody is noted as asking for counts as not asked from a window, and so is
    // shown.
    const bool wasInWindow = s_looks.AnsweredAtLast().value_or(false);
    if (wasInWindow && !UIManager::instance().HasWindow()) return;  // he has closed it
    PlayerProfile profile;
    profile.name = message.name();
    profile.guild = message.league_name();
    profile.level = message.level();
    profile.pk = message.pk();
    profile.fight = message.fight();
    profile.medal = message.medal();
    // Without attributes the person stays empty, which tells the window to clear the sheet and the
    // figure.
    if (message.has_attr()) {
        profile.person = PersonOf(message.attr());
        profile.vip = message.attr().vip();
        profile.hp = message.attr().hp();
        profile.mp = message.attr().mp();
    }
    for (const cimelia_info& treasure : message.cimelia_list())
        profile.treasures.emplace(treasure.type(), treasure.id());
    // Every piece goes into the list for the cells. Clothes and weapon also shape the figure, but
    // only if there is a person to dress.
    for (const item_info& info : message.equips()) {
        profile.equips.emplace_back(info.index(), std::make_shared<Item>(info));
        if (!profile.person) continue;
        PlayerLook& look = profile.person->look;
        if (info.index() == static_cast<int32_t>(EquipPart::Clothe)) look.m_clothesId = info.item_id();
        if (info.index() != static_cast<int32_t>(EquipPart::Weapon)) continue;
        look.m_weaponId = info.item_id();
        // Only the weapon's strengthening reaches the look; that of other pieces is seen on their
        // cells' items alone.
        look.m_strongLevel = info.strong_level();
    }
    PlayerInfo::UpdatePlayerInfo(std::move(profile));
}

const Processers kLook{{GameCode::cmd_gs2c_rank_look, OnLook}};
}  // namespace

void PlayerRequests::Look(int64_t playerId) {
    c2gs_rank_look request;
    request.set_player_id(playerId);
    // Noted only if the request was really sent, so that notes and replies stay in step. The
    // window is looked for now, not when the reply comes.
    if (SendOnce(request, {GameCode::cmd_gs2c_rank_look})) s_looks.Ask(UIManager::instance().HasWindow());
}
