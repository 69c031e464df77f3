/*
 * Answers the two bundle requests from the config table: one lists what is for sale, the other
 * sells. Both take the contents from ContentsFor, so a role is given just what it was shown. The
 * ids a role has bought are kept with it; Sell adds to them and Tell reports them.
 */
#include "config/activity_tables.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "proto/open_server.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

namespace {
// A type of its own, since a role's state is looked up by type and a bare set could be shared with
// other code.
struct BoughtBundles : std::set<int32_t> {};
BoughtBundles& BoughtBy(PracticeRole& role) { return role.Of<BoughtBundles>(); }

std::string ContentsFor(const PracticeRole& role, const Special_bundleDef& def) {
    const std::string* own[] = {nullptr, &def.m_zhanshi_rewards, &def.m_fashi_rewards, &def.m_daoshi_rewards};
    // The range is tested before the array is read, so the null at 0 is never followed and a
    // career above 3 stays within bounds.
    const bool hasOwn = role.career >= 1 && role.career <= 3 && !own[role.career]->empty();
    // The semicolon separates rows: "1,2,0" and "3,1,0" become two items.
    return hasOwn ? def.m_rewards + ";" + *own[role.career] : def.m_rewards;
}

void Tell(PracticeLink& link, const c2gs_require_bundle_data&) {
    if (!link.role) return;
    gs2c_require_bundle_data reply;
    for (const Special_bundleDef& def : Special_bundleDefManager::instance().data()) {
        special_bundle_data& bundle = *reply.add_data();
        bundle.set_id(def.m_id);
        bundle.set_isfinish(BoughtBy(*link.role).contains(def.m_id));
        bundle.set_price(def.m_cost);
        bundle.set_initial_price(def.m_initial_price);
        bundle.set_rewards(ContentsFor(*link.role, def));
    }
    link.Send(reply);
}

void Sell(PracticeLink& link, const c2gs_purchase_bundle& request) {
    enum : int32_t { kDone, kNoGold, kNotForSale };
    const Special_bundleDef* def = Special_bundleDefManager::instance().GetDataByID(request.id());
    if (!link.role) return;
    gs2c_purchase_bundle reply;
    // The order matters: Pay takes the gold, so it is reached only for a known bundle not bought
    // before. A refusal of that kind costs nothing.
    reply.set_ret_code(!def || BoughtBy(*link.role).contains(def->m_id) ? kNotForSale
                       : Pay(link, PriceType::Gold, def->m_cost)        ? kDone
                                                                        : kNoGold);
    if (reply.ret_code() == kDone) {
        BoughtBy(*link.role).insert(def->m_id);
        // Each row must have three numbers here, as they are read without a check.
        for (const std::vector<int32_t>& each : TableHelper::GetListIntArray(ContentsFor(*link.role, *def)))
            GiveItem(link, each[0], each[1], each[2]);
    }
    link.Send(reply);
}

const PracticeAnswers kAnswers{{GameCode::cmd_c2gs_require_bundle_data, Tell},
                               {GameCode::cmd_c2gs_purchase_bundle, Sell}};
}  // namespace
