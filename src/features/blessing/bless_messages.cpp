/*
 * Sends the request to bless a weapon and takes in the answer, while s_asked holds back a repeated
 * request. A success updates the item and raises BlessChoose, to which the page listens; a refusal
 * ends in a message.
 */
#include "features/blessing/bless_page.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_data.h"
#include "proto/forging.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
PendingRequests<int64_t> s_asked;  // weapons

// Without an item the value is the reason.
void OnLucky(const gs2c_item_lucky& message) {
    constexpr int32_t kReasons = 304402007, kLast = 5;
    // Comes before the branches, so that a refusal also clears the way for another try.
    s_asked.Answered();
    const int32_t value = message.lucky();
    if (message.item_id() <= 0) {
        // Reason 4 reads text 304402011; a value outside 1 to 5 is shown as a bare number.
        if (value >= 1 && value <= kLast) return Helpers::Say(kReasons + value);
        return Helpers::Say(Format("error == {0}", value));
    }
    const std::shared_ptr<Item> weapon = ForgeList::Find(message.item_id());
    // The weapon may be gone by the time the answer comes.
    if (!weapon) return;
    weapon->UpdateLuckyValue(value);
    Raise(UIEventEnum::BlessChoose, weapon);
}

const Processers kBlessing{{GameCode::cmd_gs2c_item_lucky, OnLucky}};
}  // namespace

void BlessRequests::Bless(const Item& weapon) {
    enum : int32_t { kInBag = 1, kWorn = 2 };
    if (!s_asked.AskOnce(weapon.ID())) return;
    c2gs_item_lucky request;
    request.set_id(weapon.ID());
    request.set_index(Helpers::playerData().m_equips->WearEquipContains(weapon.ID()) ? kWorn : kInBag);
    MapServer::instance().Send(request);
}
