/*
 * Works out for each VIP level whether its one-time award and its daily award can be taken. Three
 * things feed this: the claimed bits in variant 17, the daily mark in variant 42 and the player's
 * VIP level. Whichever of them arrives, Reckon goes through the levels again, raises VipReminder
 * and updates the red dot, so their order doesn't matter.
 */
#include "features/vip/vip_helper.h"

#include "config/settings.h"
#include "config/shop_tables.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "net/variants.h"
#include "player/player_data.h"
#include "player/player_watch.h"

static const Step s_startUp{StartUp::VIPHelper, [] { VIPHelper::instance().Init(); }};
static const Step s_newSession{NewSession::VIPHelper, [] { VIPHelper::instance().Init(); }};
static const Variants s_awards{Variants::OfRole,
                               {{17, [](int32_t state) { VIPHelper::instance().InitGetAward(state); }},
                                {42, [](int32_t state) { VIPHelper::instance().InitGetDailyAward(state); }}}};
static const PlayerWatch s_level{Property_Type::VipLevel, [] { VIPHelper::instance().VipChange(); }};
static const RedDotRule s_waits{XRedDotEnum::RechargeVipReward, [] { return VIPHelper::instance().PerVipGet(); }};

namespace {
using State = VipAwardState_Type;

// "item,count,…;…"
PropList ReadAwards(std::string_view cell) {
    PropList awards;
    for (const std::string& entry : Split(cell, ';')) {
        const auto parts = Split(entry, ',');
        // An entry needs exactly three parts, of which the third isn't read. "50000000,5,1;7,2"
        // gives one award, five of item 50000000, and "7,2" is dropped.
        if (parts.size() != 3) continue;
        awards.push_back(std::make_shared<PropData>(ReadInt(parts[0]).value_or(0), ReadInt(parts[1]).value_or(0)));
    }
    return awards;
}

State Reached(bool isReached) { return isReached ? State::CanGet : State::CantGet; }
}  // namespace

PropList VIP::vipReward() const { return ReadAwards(m_info ? m_info->m_awardItems : ""); }
PropList VIP::DailyReward() const { return ReadAwards(m_info ? m_info->m_awardItems_everyday : ""); }
bool VIP::IsFree() const { return m_info && m_info->m_buygold == 0; }

void VIPHelper::OnInit() {
    m_datas = {};
    m_claimed = {};
    // Counts as taken until the server tells otherwise, so that no daily award is offered too
    // early.
    m_dailyGet = true;
    const GlobalVariableDef* settings = Helpers::globalVariable();
    // Pairs of level and row key: "0,0;1,60;2,300" leads level 2 to row 300. It must be read
    // before the loop, as GetDef looks the levels up in it.
    m_moneyValueInterval = Helpers::DecodeToNpcServices(settings ? settings->m_money : "");
    for (int32_t level = 0; level < kLevels; ++level) {
        m_datas[static_cast<std::size_t>(level)].m_info = GetDef(level);
    }
}

int32_t VIPHelper::GetID(int32_t vipLv) const {
    const VipDef* def = GetDef(vipLv);
    return def ? def->m_money : 0;
}
const VipDef* VIPHelper::GetDef(int32_t vipLv) const {
    const auto found = m_moneyValueInterval.find(static_cast<uint8_t>(vipLv));
    // The key above is cut to eight bits, so 256 would find level 0; the range test on the full
    // number prevents that.
    const bool isLevel = vipLv >= 0 && vipLv < kLevels && found != m_moneyValueInterval.end();
    return isLevel ? VipDefManager::instance().GetDataByID(found->second) : nullptr;
}
int32_t VIPHelper::BuyMoney(int32_t level) const { return Need(GetDef(level)).m_buygold; }

void VIPHelper::InitGetAward(int32_t state) {
    m_claimed = state;
    Reckon();
}
void VIPHelper::InitGetDailyAward(int32_t state) {
    // Only 1 means that today's award is still there; 0 or another value means taken.
    m_dailyGet = state != 1;
    Reckon();
}
void VIPHelper::VipChange() { Reckon(); }

void VIPHelper::Reckon() {
    const int32_t reached = Helpers::playerData().m_vipLevel;
    // Level 0 is left out, as it gives no awards; its states stay CantGet.
    for (int32_t level = 1; level < kLevels; ++level) {
        VIP& vip = m_datas[static_cast<std::size_t>(level)];
        // Bit 0 belongs to level 1. A value of 2 marks level 2 alone as claimed.
        const bool isClaimed = m_claimed && (*m_claimed >> (level - 1) & 1) != 0;
        // A claimed mark outweighs the level. Without any marks from the server nothing can be
        // taken, even if the level is reached.
        vip.state = isClaimed ? State::IsGet : Reached(m_claimed && vip.m_info && reached >= vip.m_info->m_viplevel);
        // One mark serves all levels: while it is open, each level up to the player's own shows
        // CanGet.
        vip.dailyState = m_dailyGet ? State::IsGet : Reached(reached >= level);
    }
    Raise(UIEventEnum::VipReminder);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::RechargeVipReward);
}

bool VIPHelper::PerVipGet() const {
    // Awards that cost gold don't count, so they light no red dot.
    return std::any_of(m_datas.begin() + 1, m_datas.end(),
                       [](const VIP& vip) { return vip.state == State::CanGet && vip.IsFree(); });
}
bool VIPHelper::DailyWaits() const { return !m_dailyGet && Helpers::playerData().m_vipLevel > 0; }

std::vector<const VIP*> VIPHelper::GetVipListByLevel(int32_t vipLevel) const {
    std::vector<const VIP*> list;
    // Level 2 lists 1 to 5, and level 14 stops at 15, the last one. The pointers lead into
    // m_datas, so what they show changes with the next Reckon.
    for (int32_t level = 1; level <= std::min(vipLevel + 3, kLevels - 1); ++level) {
        list.push_back(&m_datas[static_cast<std::size_t>(level)]);
    }
    return list;
}
