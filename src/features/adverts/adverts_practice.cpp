/*
 * Plays the server's part in the download gift. Each role has a mark for having taken it; Tell
 * reports the mark at the welcome and after each claim, and Take gives the items.
 */
#include "config/settings.h"
#include "items/items_practice.h"
#include "proto/notice.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The gift for the full resources, once a role.
namespace {
struct PracticeDownload {
    bool isTaken = false;
};

void Tell(PracticeLink& link) {
    gs2c_get_download reply;
    reply.set_state(link.role->Of<PracticeDownload>().isTaken);
    link.Send(reply);
}

void Take(PracticeLink& link, const c2gs_get_download_result&) {
    if (!link.role) return;
    // Sets the mark and reads the old one in one step: a second claim gives nothing, but is still
    // answered by Tell.
    if (!std::exchange(link.role->Of<PracticeDownload>().isTaken, true)) {
        const auto gift = ConstDefineDefManager::instance().GetPropListEx(ConstDefine::Download);
        for (const ItemStack& each : gift.value_or(std::vector<ItemStack>()))
            GiveItem(link, each.m_id, each.m_number, 1);
    }
    Tell(link);
}

const PracticeWelcome kWelcome{23, Tell};
const PracticeAnswers kGift{{GameCode::cmd_c2gs_get_download_result, Take}};
}  // namespace
