/*
 * Takes the server's reply with an item's details and opens the window that fits it, or a notice
 * when the code is 1. kLink ties OnInfo to the message when the program starts, so nothing here
 * calls it by name.
 */
#include "features/item_card/goods_tips.h"
#include "features/magic_treasures/fabao_tips.h"
#include "framework/helpers/helpers.h"
#include "net/processers.h"
#include "proto/bag.pb.h"
#include "proto/character.pb.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
// What a link in the chat leads to.
void OnInfo(const gs2c_item_info& message) {
    // A 0 without an item does nothing, and neither does a code other than 0 and 1.
    if (message.ret_code() == 0 && message.has_item()) {
        const auto item = std::make_shared<Item>(message.item());
        // These have a window of their own, which takes a FaBaoItem built from the item.
        if (item->GetItemType() == ITEM_TYPE::FABAO_ITEM) return UIFaBaoTips::Open(std::make_shared<FaBaoItem>(item));
        UIManager::instance().OpenUI<UIGoodsTips>()->ShowGoodsTips(ShowGoodTipsType::SHOW_COMPER, item, false);
    } else if (message.ret_code() == 1) {
        UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice, Helpers::Language(760033),
                                                              Helpers::Language(70002), &UICommonHint::Close);
    }
}

const Processers kLink{{GameCode::cmd_gs2c_item_info, OnInfo}};
}  // namespace
