/*
 * Keeps the player's companions and the purchase plan, and answers what can be activated, sent
 * out, revived or claimed. The server's messages fill the lists and counters; the methods here
 * mostly derive their answers from them, the config tables and the clock at each call. Windows,
 * buttons and red dots therefore share one state and need only be told when to look again.
 * Companions are grouped by kind, and several rules rest on there being at most one of a kind in
 * combat.
 */
#include "features/heroes/hero_manager.h"

#include "config/monster_tables.h"
#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "game/unlock_functions.h"
#include "player/money.h"
#include "player/player_data.h"
#include "player/player_watch.h"
#include "ui/ui_helper.h"

namespace {
const Step s_leaveRole{LeaveRole::HeroManager, &HeroManager::Renew};
// The answer to this request in turn asks for the player's own progress in the plan.
const Inquiry s_enterRole{EnterRole::HeroManager, &HeroManager::RequestHeroPlanCfg};
// Only the Master kind lights this dot, whatever the others could do.
const RedDotRule s_heroes{XRedDotEnum::Hero, Function_Type::Hero_Fun, [] {
                              constexpr auto kKind = static_cast<int32_t>(Hero_Type::Master);
                              const HeroManager& heroes = HeroManager::instance();
                              return heroes.HasCanActivate(kKind) || heroes.HasCanCombat(kKind) ||
                                     heroes.HasCanRelive(kKind);
                          }};
const RedDotRule s_plan{XRedDotEnum::HeroPlan, [] { return HeroManager::instance().HeroPlanCanGetReward(); }};
// Both dots weigh the player's gold against a price, so they must be checked again when it
// changes.
const PlayerWatch s_gold{Currency_Type::Shoe_Type, [] {
                             XRedDotMgr::instance().UpdateRedDot({XRedDotEnum::Hero, XRedDotEnum::HeroPlan});
                         }};

std::string TextOf(const HeroDef* def, int32_t HeroDef::*id) { return def ? Helpers::Language(def->*id) : ""; }
}  // namespace

// ---- One of them

HeroData::HeroData(int32_t configId, HeroState current)
    : def(HeroDefManager::instance().GetDataByID(configId)), state(current) {
    constexpr int32_t kLoginDays = 1, kVip = 2;
    if (!def) return;
    needGold = def->m_cost;
    // A lone "0" sets no further condition; then the companion is free if it costs nothing, and
    // otherwise gold alone decides.
    if (def->m_unlock == "0") {
        freeUnlock = needGold == 0;
        return;
    }
    // The text is a row of pairs, condition and value: "1,7;2,3" asks for 7 login days or VIP
    // level 3. Empty pieces are removed because a doubled separator would shift the pairs, and a
    // last piece without a partner is ignored.
    std::vector<std::string> pieces = Split(Replace(def->m_unlock, ",", ";"), ';');
    std::erase(pieces, "");
    for (std::size_t i = 0; i + 1 < pieces.size(); i += 2) {
        const int32_t value = ReadInt(pieces[i + 1]).value_or(0);
        if (ReadInt(pieces[i]) == kLoginDays) needLoginDays = value;
        if (ReadInt(pieces[i]) == kVip) needVip = value;
    }
}

int32_t HeroData::ConfigId() const { return def ? def->m_id : 0; }
std::string HeroData::Name() const { return TextOf(def, &HeroDef::m_name); }
std::string HeroData::Intro() const { return TextOf(def, &HeroDef::m_introduce); }
std::string HeroData::UnlockCost() const { return TextOf(def, &HeroDef::m_unlock_des); }
std::string HeroData::NameSpr() const { return def ? def->m_icon : ""; }
std::string HeroData::BodyId() const { return def ? def->m_body_id : ""; }
int32_t HeroData::Power() const { return def ? def->m_power : 0; }
std::string HeroData::Hp() const { return ToText(def ? def->m_hp : 0); }
std::string HeroData::PhyDefense() const { return ToText(def ? def->m_phy_defence_bottom : 0); }
std::string HeroData::MagicDefense() const { return ToText(def ? def->m_magic_defence_bottom : 0); }
std::string HeroData::Attack() const {
    // Without a row the kind is 0, which matches no case, so the row is read only where it exists.
    switch (static_cast<Hero_Type>(def ? def->m_type : 0)) {
        case Hero_Type::Warrior: return Format("{0}-{1}", def->m_phy_attack_bottom, def->m_phy_attack_top);
        case Hero_Type::Master: return Format("{0}-{1}", def->m_magic_attack_bottom, def->m_magic_attack_top);
    }
    return "0";
}

bool HeroData::ConditionSatisfy() const {
    if (!def || state != HeroState::Inactive) return false;
    if (freeUnlock) return true;
    const PlayerData& player = Helpers::playerData();
    // Gold and VIP level are needed together, while login days suffice alone. With 500 gold, VIP 3
    // and 7 days required, a player on the seventh day needs neither of the others.
    if (player.m_gold >= needGold && player.m_vipLevel >= needVip) return true;
    // The check for more than 0 keeps a companion without a login condition from being open to
    // everybody.
    return needLoginDays > 0 && GameGlobalData::instance().m_loginDays >= needLoginDays;
}

// ---- All of them

const Heroes& HeroManager::GetHeroDataByType(int32_t kind) const {
    // A reference is returned, so the empty list must outlive the call; looking up an unknown kind
    // adds no entry.
    static const Heroes none;
    const auto found = heroTypeList.find(kind);
    return found == heroTypeList.end() ? none : found->second;
}
std::shared_ptr<HeroData> HeroManager::Find(int32_t configId) const {
    for (const auto& [kind, heroes] : heroTypeList) {
        const auto found = std::ranges::find(heroes, configId, &HeroData::ConfigId);
        if (found != heroes.end()) return *found;
    }
    return nullptr;
}
std::shared_ptr<HeroData> HeroManager::Last(int32_t kind, HeroState state) const {
    std::shared_ptr<HeroData> last;
    for (const auto& hero : GetHeroDataByType(kind)) {
        // Comparing the ids makes the result independent of the list's order. Nobody in that state
        // gives null.
        if (hero->state == state && (!last || hero->ConfigId() > last->ConfigId())) last = hero;
    }
    return last;
}

bool HeroManager::IsAllInactive(int32_t kind) const {
    // Also true for a kind that has no entries.
    return std::ranges::all_of(GetHeroDataByType(kind),
                               [](const auto& hero) { return hero->state == HeroState::Inactive; });
}
bool HeroManager::HasCanActivate(int32_t kind) const {
    return std::ranges::any_of(GetHeroDataByType(kind), [](const auto& hero) { return hero->ConditionSatisfy(); });
}
bool HeroManager::HasCanCombat(int32_t kind) const {
    // While one of the kind is in combat, no other can be sent out, so there is nothing to point
    // at.
    return !Last(kind, HeroState::Combat) && Last(kind, HeroState::OutOfCombat);
}
bool HeroManager::HasCanRelive(int32_t kind) const {
    return !Last(kind, HeroState::Combat) && Last(kind, HeroState::Dead);
}
bool HeroManager::IsInActiveWithID(int32_t configId) const {
    const auto hero = Find(configId);
    return hero && hero->state == HeroState::Inactive;
}
int32_t HeroManager::CurrentOpHero(int32_t kind) const {
    const auto found = currentOpHero.find(kind);
    return found == currentOpHero.end() ? 0 : found->second;
}

void HeroManager::RecordInCombatHero(int64_t unitId, int32_t configId) {
    currentHeroInCombat[configId] = unitId;
    // Whoever is seen in combat becomes the current one of his kind; the main screen's button
    // looks at him to offer a revival.
    if (const HeroDef* def = HeroDefManager::instance().GetDataByID(configId)) currentOpHero[def->m_type] = configId;
    Raise(UIEventEnum::UpdateHeroHPBar);
}

// ---- Revivals

int32_t HeroManager::ReviveTimes() const {
    return std::max(ConstDefineDefManager::instance().GetConstInt(ConstDefine::HeroFreeReviveTime) - alreadyReviveTimes,
                    0);
}
int32_t HeroManager::ReviveCost() const {
    constexpr int32_t kOtherwise = 200;
    const ConstDefineDefManager& constants = ConstDefineDefManager::instance();
    // With 3 free revivals and 3 used this is 0, the index of the first price; after 2 used it is
    // -1 and the revival is free.
    const int32_t paid = alreadyReviveTimes - constants.GetConstInt(ConstDefine::HeroFreeReviveTime);
    const auto prices = constants.GetConstListIntArray(ConstDefine::HeroReviveCost);
    // Must come before the conversion to an unsigned index, where -1 would end up at the last
    // price.
    if (paid < 0) return 0;
    if (prices.empty()) return kOtherwise;
    const std::vector<int32_t>& price = prices[std::min(static_cast<std::size_t>(paid), prices.size() - 1)];
    return price.size() >= 2 ? price[1] : kOtherwise;
}
void HeroManager::SendRevive(int32_t configId) {
    if (!Money::CanPay(Currency_Type::BindShoe_Type, instance().ReviveCost())) return;
    // The state passed is the one he is in now; the action sent for Dead is the revival.
    SendHeroActionMsg(configId, HeroState::Dead);
}

// ---- The plan

static constexpr int64_t kDay = 86400;

int32_t HeroManager::GetActivityTotalDays() {
    return ConstDefineDefManager::instance().GetConstInt(ConstDefine::HeroPlanActDay);
}
int32_t HeroManager::ShareOf(int32_t prop, int32_t price) {
    constexpr int64_t kWhole = 10000;
    // Adding one less than the divisor rounds up: 1250 of 999 is 124.875 and gives 125. The
    // product is formed in 64 bits, as 10000 times 300000 would not fit into 32.
    return static_cast<int32_t>((int64_t{prop} * price + kWhole - 1) / kWhole);
}
int64_t HeroManager::PlanEnds() {
    const int64_t opened = ActivityManager::instance().openServerTime();
    return opened == 0 ? 0 : opened + GetActivityTotalDays() * kDay;
}
// Days are full 24 hours from the purchase, not calendar days: 86399 seconds later it is still day
// 1, one second more makes it day 2.
int32_t HeroManager::PlanDay() const { return static_cast<int32_t>((Helpers::serverTime() - mBuytime) / kDay + 1); }
// As days pass, also while nobody asks the server.
HeroManager::HeroPlanState HeroManager::GetHeroPlanState() const {
    // An end of 0 means unknown and must not count as past.
    const bool isOver = PlanEnds() != 0 && PlanEnds() <= Helpers::serverTime();
    // Once everything is returned, mCurrentCfg still holds an old entry, so its day must not be
    // considered.
    const bool isDue = !mIsAllReturned && PlanDay() >= mCurrentCfg.day;
    // The end of the plan only stops the purchase; whoever has bought still gets the later
    // returns.
    if (mState == HeroPlanState::CanBuy && isOver) return HeroPlanState::TimeOut;
    return mState == HeroPlanState::AlreadyBuy && isDue ? HeroPlanState::CanGetReward : mState;
}
bool HeroManager::HeroPlanCanGetReward() const {
    const HeroPlanState state = GetHeroPlanState();
    // Before the purchase the dot means that the hero is affordable, afterwards only that a return
    // is due.
    if (state != HeroPlanState::CanBuy) return state == HeroPlanState::CanGetReward;
    const HeroDef* hero = HeroDefManager::instance().GetDataByID(mHeroPlanID);
    return hero && hero->m_cost > 0 && UIHelper::GetGold() >= hero->m_cost;
}
