/*
 * Asks the server for one item of the hunt's store, named by its slot number.
 */
#include "features/treasure_hunt/lottery_requests.h"

#include "net/pending_requests.h"
#include "net/servers.h"
#include "proto/lottery.pb.h"

void LotteryRequests::TakeOut(int32_t slot) {
    ProtoNetWorkMessage::c2gs_get_lottery_item request;
    request.set_temp_index(slot);
    SendOnce(request, {GameCode::cmd_gs2c_bag_delete_items, GameCode::cmd_gs2c_item_change});
}
