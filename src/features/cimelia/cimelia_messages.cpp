/*
 * Carries the treasures' state between the server and the manager. A request sends the id of the
 * row held now and changes nothing locally; the reply names the row that holds afterwards, and
 * only a reply of code 0 replaces the stored one. InitData takes in the full state, OnRaised and
 * OnPurified a single change. Ids under way are noted in s_raised and s_purified until their reply
 * comes.
 */
#include "config/settings.h"
#include "features/cimelia/cimelia_data_mgr.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_changes.h"
#include "proto/cimelia.pb.h"

using namespace ProtoNetWorkMessage;

static const Inquiry s_enter{EnterRole::UICimeliaDataMgr, &UICimeliaDataMgr::ReqMyCimeliaData};
static const Step s_leave{LeaveRole::UICimeliaDataMgr, &UICimeliaDataMgr::Renew};

namespace {
constexpr int32_t kTooFew = 302102023, kHighest = 302102010;

UICimeliaDataMgr& Treasures() { return UICimeliaDataMgr::instance(); }

// The level or the purity that was to be raised.
PendingRequests<int32_t> s_raised, s_purified;

void OnRaised(const gs2c_cimelia_level_up& reply) {
    constexpr int32_t kStar = 302101001, kStep = 302101002, kDone = 302102015, kFailed = 302102022;
    const auto& levels = CimeliaDefManager::instance();
    // Taken before any return, so that a refusal settles the request as well.
    const auto asked = s_raised.Answered();
    if (reply.ret_code() == 1) return Helpers::Say(kTooFew);
    if (reply.ret_code() == 2) return Helpers::Say(kHighest);
    const CimeliaDef* now = reply.ret_code() == 0 ? levels.GetDataByID(reply.id()) : nullptr;
    const auto type = static_cast<CimeliaType>(now ? now->m_type : 0);
    // A late answer has no request any more, but names the level.
    if (const CimeliaDef* before = asked ? levels.GetDataByID(*asked) : Treasures().Find(type)) {
        const bool isStep = before->m_level % UICimeliaDataMgr::m_StepsStar == 0;
        const std::string work = Helpers::Language(isStep ? kStep : kStar);
        if (reply.ret_code() != 0) return Helpers::Say(kFailed, work);
        Helpers::Say(kDone, Helpers::Language(before->m_name), work);
    }
    if (!now) return;
    // Stored only after the texts above, because for a late answer Find still has to give the
    // level before the raise.
    Treasures().SetCurCimeliaData(type, now);
    PlayerChanges::Note();
    // Comes after the new level is stored, since the window's Celebrate reads it from the manager
    // to pick the star.
    Raise(UIEventEnum::CimeliaLvUpRef, type, true);
}

void OnPurified(const gs2c_cimelia_purity_level_up& reply) {
    // Indexed by ret_code, so the order of the texts must follow the codes. A code outside 0 to 4
    // says nothing.
    constexpr int32_t kTexts[] = {302102029, kTooFew, kHighest, 302102030, 302102031};
    s_purified.Answered();
    if (reply.ret_code() >= 0 && reply.ret_code() < std::ssize(kTexts)) Helpers::Say(kTexts[reply.ret_code()]);
    const Cimelia_purityDef* now = Cimelia_purityDefManager::instance().GetDataByID(reply.purity_id());
    if (reply.ret_code() != 0 || !now) return;
    Treasures().SetPurity(*now);
    PlayerChanges::Note();
}

const Processers kCimelia{
    {GameCode::cmd_gs2c_cimelia_cur_status,
     [](const gs2c_cimelia_cur_status& message) { Treasures().InitData(message); }},
    {GameCode::cmd_gs2c_cimelia_level_up, OnRaised},
    {GameCode::cmd_gs2c_cimelia_purity_level_up, OnPurified},
};
}  // namespace

// Merges instead of replacing: a treasure that the message leaves out keeps its level and purity.
void UICimeliaDataMgr::InitData(const gs2c_cimelia_cur_status& message) {
    const auto unlocks = ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::CimeliaPureUnlock);
    const auto& purities = Cimelia_purityDefManager::instance();
    for (const cimelia_info& info : message.cimelia_infos()) {
        const auto type = static_cast<CimeliaType>(info.type());
        const CimeliaDef* def = CimeliaDefManager::instance().GetDataByID(info.id());
        if (!def) {
            DebugHelper::LogError(DebugTypeEnum::ResourseLog, Format("no treasure level {0}", info.id()));
            // Without a known level the purity of this entry is skipped too, while the other
            // entries still count.
            continue;
        }
        SetCurCimeliaData(type, def);
        Purity& purity = m_purity[type];
        // Cleared first, so a treasure without a row in the list needs no particular level. If
        // several rows name it, the last one wins.
        purity.unlockLevel = 0;
        for (const auto& row : unlocks) {
            if (row.size() >= 2 && row[0] == info.type()) purity.unlockLevel = row[1];
        }
        purity.def = purities.GetDataByID(info.purity_id());
        // An id of 0 means not purified yet and stands for the level 0 row of the type. An id that
        // is set but unknown leaves def null, which PurityOf reports as no purity.
        for (const Cimelia_purityDef& each : purities.data()) {
            if (info.purity_id() == 0 && !purity.def && each.m_level == 0 && each.m_type == info.type())
                purity.def = &each;
        }
    }
    PlayerChanges::Note();
}

// ---- Requests

void UICimeliaDataMgr::ReqMyCimeliaData() {
    c2gs_cimelia_cur_status request;
    request.set_type(static_cast<int32_t>(CimeliaType::Cimelia));
    MapServer::instance().Send(request);
}

void UICimeliaDataMgr::RequestLevelUp(CimeliaType type) {
    const CimeliaDef* def = Find(type);
    // Check comes last because it may open an offer, which would be out of place at the highest
    // level or during the pause.
    if (!def || def->m_next_id == 0 || !m_pause.IsOver() || !Check(type, CostOf(*def))) return;
    // Noted only when nothing else can stop the sending; an id noted earlier would wait for a
    // reply that never comes.
    if (!s_raised.AskOnce(def->m_id)) return;
    c2gs_cimelia_level_up request;
    request.set_id(def->m_id);
    MapServer::instance().Send(request);
    m_pause.Begin();
}

void UICimeliaDataMgr::RequestPureCimelia(CimeliaType type) {
    const Purity* purity = PurityOf(type);
    // The pause is shared with RequestLevelUp, so either request holds back both for a while.
    if (!purity || purity->def->m_next_id == 0 || !m_pause.IsOver()) return;
    if (!Check(type, StepCost::Read(purity->def->m_cost)) || !s_purified.AskOnce(purity->def->m_id)) return;
    c2gs_cimelia_purity_level_up request;
    request.set_id(purity->def->m_id);
    MapServer::instance().Send(request);
    m_pause.Begin();
}
