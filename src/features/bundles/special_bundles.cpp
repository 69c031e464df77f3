/*
 * Holds the list of bundles the server offers and carries out purchases. GetBundlesList asks for
 * it, InitList replaces it whole, and Purchase notes the id before it sends, because the reply
 * names only a result. UpdateData pairs that result with the noted id, marks the bundle as bought
 * or asks for the list again. An event tells the page after each change.
 */
#include "features/bundles/special_bundles.h"

#include "config/activity_tables.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/open_server.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
SpecialBundlesManager& Manager() { return SpecialBundlesManager::instance(); }
// The ids still waiting for an answer, shared by Purchase and UpdateData.
PendingRequests<int32_t> s_bought;

const Step s_leaveRole{LeaveRole::SpecialBundlesManager, &SpecialBundlesManager::Empty};
const Processers kMessages{
    {GameCode::cmd_gs2c_require_bundle_data,
     [](const gs2c_require_bundle_data& message) { Manager().InitList(message); }},
    {GameCode::cmd_gs2c_purchase_bundle,
     [](const gs2c_purchase_bundle& reply) { Manager().UpdateData(reply.ret_code()); }},
};

// "item,count,bound;…"
PropList ContentsOf(const std::string& cell) {
    PropList contents;
    for (const std::vector<int32_t>& each : TableHelper::GetListIntArray(cell)) {
        // A row needs all three numbers to count, though the third isn't passed on. Other rows are
        // dropped without a word.
        if (each.size() == 3) contents.push_back(std::make_shared<PropData>(each[0], each[1]));
    }
    return contents;
}
}  // namespace

void SpecialBundlesManager::GetBundlesList() { MapServer::instance().Send(c2gs_require_bundle_data()); }

void SpecialBundlesManager::InitList(const gs2c_require_bundle_data& message) {
    constexpr int32_t kBought = 1;
    // Pointers that Find gave out are invalid from here on, so callers should keep the id instead.
    m_bundles.clear();
    for (const special_bundle_data& each : message.data()) {
        // The definition may be null for an id the table lacks; the bundle is listed all the same,
        // and whoever uses it has to test for that.
        m_bundles.push_back({each.id(), Special_bundleDefManager::instance().GetDataByID(each.id()), each.price(),
                             each.initial_price(), each.isfinish() == kBought, ContentsOf(each.rewards())});
    }
    std::ranges::stable_sort(m_bundles, {}, &SpecialBundle::id);
    Raise(UIEventEnum::BundleUpdateDone);
}

const SpecialBundle* SpecialBundlesManager::Find(int32_t id) const {
    const auto found = std::ranges::find(m_bundles, id, &SpecialBundle::id);
    return found == m_bundles.end() ? nullptr : &*found;
}

void SpecialBundlesManager::Purchase(int32_t id) {
    constexpr int32_t kCells = 6;
    // The bag is checked first, so a full one leaves no id noted that would never be answered.
    // AskOnce then stops a second request for the same id.
    if (Helpers::BagIsFull(kCells, true) || !s_bought.AskOnce(id)) return;
    c2gs_purchase_bundle request;
    request.set_id(id);
    MapServer::instance().Send(request);
}

void SpecialBundlesManager::UpdateData(int32_t result) {
    enum : int32_t { kDone, kNoGold };
    // The noted id is taken whatever the result; if a failure left it there, the next reply would
    // be matched to the wrong bundle. With nothing noted, 0 is searched for.
    const auto bundle = std::ranges::find(m_bundles, s_bought.Answered().value_or(0), &SpecialBundle::id);
    if (result == kNoGold) Helpers::Say("元宝不足，领取失败");
    if (result == kDone) Helpers::Say("领取成功");
    // Both a refusal and a success for an unlisted bundle mean that this list may be out of date,
    // so it is fetched again.
    if (result != kDone || bundle == m_bundles.end()) return GetBundlesList();  // it may have been bought before
    bundle->isBought = true;
    Raise(UIEventEnum::BundleUpdateDone);
    // The report takes the table's cost, and the server's price only for a bundle without a
    // definition.
    Raise(ReportEventEnum::GoldPurchurse, Format("特惠礼包ID:{0}", bundle->id), 1,
          bundle->def ? bundle->def->m_cost : bundle->price);
}
