/*
 * Carries the traffic between HeroManager and the map server, for companions as well as for the
 * plan. Incoming messages are routed by their codes to the methods below, which store the data
 * first and then raise events and update red dots. The list changes only through UpdateData; the
 * answer to an action merely tells the player and notes whom he dealt with. For the plan, the
 * configuration must arrive before the progress, since the progress marks entries of the list that
 * the configuration builds.
 */
#include "config/monster_tables.h"
#include "features/heroes/hero_manager.h"
#include "features/heroes/summon_progress.h"
#include "framework/core/debug_helper.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/hero.pb.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
// Each action is one above the state it starts from: Inactive 0 gives 1, OutOfCombat 1 gives 2,
// Combat 2 gives 3 and Dead 3 gives 4. Changing the order here or in HeroState breaks
// SendHeroActionMsg.
enum Action : int32_t { kActivate = 1, kSend, kCallBack, kRevive };

const Processers kHeroes{
    {GameCode::cmd_gs2c_hero_info, [](const gs2c_hero_info& message) { HeroManager::instance().UpdateData(message); }},
    {GameCode::cmd_gs2c_hero_action,
     [](const gs2c_hero_action& message) { HeroManager::instance().ProcessAction(message); }},
    {GameCode::cmd_gs2c_fashen_plan_cfg,
     [](const gs2c_fashen_plan_cfg& message) { HeroManager::instance().ReceiveHeroPlanCfg(message); }},
    {GameCode::cmd_gs2c_fashen_plan_info,
     [](const gs2c_fashen_plan_info& message) { HeroManager::instance().ReceiveHeroPlanInfo(message); }},
    {GameCode::cmd_gs2c_fashen_reward,
     [](const gs2c_fashen_reward& message) { HeroManager::ReceiveHeroPlanReward(message.errcode()); }},
};
// One may have fallen while the link was lost.
const WhenLinkIsBack kBack{&HeroManager::SendGetHeroInfoMsg};
}  // namespace

// ---- Companions

void HeroManager::SendGetHeroInfoMsg() { MapServer::instance().Send(c2gs_hero_info()); }
void HeroManager::SendHeroActionMsg(int32_t configId, HeroState from) {
    c2gs_hero_action request;
    request.set_hero_data_id(configId);
    request.set_code(static_cast<int32_t>(from) + 1);
    SendOnce(request, {GameCode::cmd_gs2c_hero_action});
}

void HeroManager::UpdateData(const gs2c_hero_info& message) {
    constexpr int32_t kAll = 1;
    // A full message replaces the list, any other is merged into it.
    if (message.type() == kAll) heroTypeList.clear();
    for (const hero_info& info : message.data()) {
        auto hero = std::make_shared<HeroData>(info.hero_data_id(), static_cast<HeroState>(info.state()));
        // The list is grouped by the server's kind while other code reads the kind from the row,
        // so the two must agree. A mismatch drops this entry alone.
        if (!hero->def || hero->def->m_type != info.type()) {
            DebugHelper::LogError(DebugTypeEnum::OtherLog,
                                  hero->def ? "客户端与服务器英雄type配置不一致" : "客户端配置表中不存在该id的英雄");
            continue;
        }
        // A known companion keeps his object and only changes state, so those who hold a pointer
        // to him see the new one.
        if (const auto known = Find(hero->ConfigId()))
            known->state = hero->state;
        else
            heroTypeList[info.type()].push_back(std::move(hero));
    }
    if (message.type() == kAll) {
        // Sorting puts the lowest id first, which is the one the main screen shows when nobody is
        // out. The map's values can be changed only through value().
        for (auto kind = heroTypeList.begin(); kind != heroTypeList.end(); ++kind)
            std::ranges::stable_sort(kind.value(), {}, &HeroData::ConfigId);
    }
    // The number is used as revivals already made: ReviveTimes subtracts it from the free ones and
    // ReviveCost picks the price by it.
    alreadyReviveTimes = message.free_times();
    // Raised after the list and the counter are set, because listeners read both from the manager.
    Raise(UIEventEnum::OpenHeroPanel);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::Hero);
    Raise(UIEventEnum::OnForceRefreshForecastSys);
}

void HeroManager::ProcessAction(const gs2c_hero_action& message) {
    enum : int32_t { kDone = 1, kVipTooLow, kNoGold };
    enum : int32_t { kNeedsVip = 303801001, kIsActive = 303801003, kIsSent, kIsRevived };
    if (message.ret_code() == kNoGold) return UIHelper::ShowNoGold();
    if (message.ret_code() == kVipTooLow) {
        return UIHelper::Ask(Helpers::Language(kNeedsVip), [] { UIHelper::OpenRechargeWnd(); });
    }
    if (message.ret_code() != kDone) return;
    // Built from the config table only for its name, kind and price; it does not enter the list,
    // and its state means nothing here.
    const HeroData hero(message.hero_data_id());
    const int32_t code = message.code();
    // Calling somebody back does not make him the current one. An id without a row is not noted
    // either.
    if (code != kCallBack && hero.def) currentOpHero[hero.def->m_type] = hero.ConfigId();
    if (code == kActivate) {
        // Owning the plan's hero changes the state of the plan, which only the server can tell.
        if (hero.ConfigId() == mHeroPlanID) RequestHeroPlanInfo();
        Helpers::Say(kIsActive, hero.Name());
        if (hero.needGold > 0)
            Raise(ReportEventEnum::GoldPurchurse, Format("购买天尊ID:{0}", hero.ConfigId()), 1, hero.needGold);
    }
    if (code == kSend) {
        Helpers::Say(kIsSent, hero.Name());
        UIManager::instance().OpenUI<UISummonProgress>();
    }
    if (code == kRevive) {
        // This is the price just paid only while alreadyReviveTimes still holds the count from
        // before this revival.
        const int32_t cost = ReviveCost();
        Helpers::Say(kIsRevived, hero.Name(), cost);
        if (cost > 0) Raise(ReportEventEnum::BindGoldPurchurse, "复活天尊", 1, cost);
    }
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::Hero);
    Raise(UIEventEnum::OnForceRefreshForecastSys);
}

// ---- The plan

void HeroManager::RequestHeroPlanCfg() { MapServer::instance().Send(c2gs_fashen_plan_cfg()); }
void HeroManager::RequestHeroPlanInfo() { MapServer::instance().Send(c2gs_fashen_plan_info()); }
void HeroManager::RequestGetReward(int32_t day) {
    c2gs_fashen_reward request;
    request.set_day(day);
    SendOnce(request, {GameCode::cmd_gs2c_fashen_reward});
}

void HeroManager::ReceiveHeroPlanCfg(const gs2c_fashen_plan_cfg& message) {
    mHeroPlanID = message.fashen_id();
    mHeroPlanReturnList.clear();
    for (const fashen_cfg& each : message.return_list()) {
        mHeroPlanReturnList.push_back({each.day(), each.prop()});
        mMaxBackDay = std::max(mMaxBackDay, each.day());
    }
    // ReceiveHeroPlanInfo takes the first unclaimed entry as the nearest, which holds only if they
    // are in order of days.
    std::ranges::stable_sort(mHeroPlanReturnList, {}, &Return::day);
    Need(HeroDefManager::instance().GetDataByID(mHeroPlanID));
    // Asked for only now, as the answer marks the claimed entries in the list just built.
    RequestHeroPlanInfo();
}

void HeroManager::ReceiveHeroPlanInfo(const gs2c_fashen_plan_info& message) {
    mState = static_cast<HeroPlanState>(message.state());
    mBuytime = message.time();
    for (Return& each : mHeroPlanReturnList)
        each.isTaken = std::ranges::find(message.got_reward(), each.day) != message.got_reward().end();
    // With returns on days 1, 3 and 7 and day 1 claimed, this finds day 3; finding none means that
    // all are claimed.
    const auto next = std::ranges::find(mHeroPlanReturnList, false, &Return::isTaken);
    mIsAllReturned = next == mHeroPlanReturnList.end();
    // There is no next entry once all are claimed, so the old one stays and mIsAllReturned must be
    // checked first.
    if (!mIsAllReturned) mCurrentCfg = *next;
    Raise(UIEventEnum::HeroPlanRefresh);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::HeroPlan);
}

void HeroManager::ReceiveHeroPlanReward(int32_t errcode) {
    enum : int32_t { kNotBought = 1, kClaimed, kTooEarly };
    if (errcode == kNotBought) Helpers::Say(305800001);
    if (errcode == kClaimed) Helpers::Say(305800002);
    if (errcode == kTooEarly) Helpers::Say("未到领取时间！");
    // Asked after success and failure alike, so that the claimed days and the red dot follow the
    // server.
    RequestHeroPlanInfo();
}
