/*
 * Asks the server for one item's offer and opens the quick-buy window with the answer. The wanted
 * number waits in s_asked, since the request doesn't carry it.
 */
#include "features/mall/quick_buy.h"
#include "framework/core/debug_helper.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/shop.pb.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

static PendingRequests<std::pair<int32_t, int32_t>> s_asked;  // the thing, and how many the player needs

void QuickBuyController::Request(int32_t itemId, int32_t number) {
    s_asked.Ask({itemId, number});
    c2gs_get_single_shop_item request;
    request.set_item_id(itemId);
    MapServer::instance().Send(request);
}

static void OnOffer(const gs2c_get_single_shop_item& message) {
    const auto offer = std::make_shared<MallData>();
    offer->Init(message.single_item());
    int32_t needNum = 1;
    for (auto asked = s_asked.AnsweredAtLast(); asked; asked = s_asked.Answered()) {  // what isn't sold gets no answer
        // Requests for other items are passed over: if 5 and then 1 were asked for, an offer of 1
        // skips 5. Without a match the number stays 1.
        if (asked->first != offer->m_itemID) continue;
        needNum = asked->second;
        break;
    }
    // Checked after the loop, so an unknown item still uses up its request.
    if (!offer->m_def)
        return DebugHelper::LogError(DebugTypeEnum::GameLogicLog,
                                     "the mall offers an unknown item: " + ToText(offer->m_itemID));
    UIManager::instance().OpenUI<UIQuickBuy>()->Tell(&QuickBuyController::Offer, offer, needNum, nullptr);
}
static const Processers kShops{{GameCode::cmd_gs2c_get_single_shop_item, OnOffer}};
