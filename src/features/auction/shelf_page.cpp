/*
 * Lists what the player himself has for sale, each with its total price and a way to take it down.
 * Enabled calls UAuctionData::Open and at once draws what is already known; Auction_ShelfGoodShow
 * runs Refresh again.
 */
#include "features/auction/shelf_page.h"

#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/ui_helper.h"

SCRIPT(ShelfGoodItem, (m_row), (UnderCarriageCallBack))
SCRIPT(ShelfPanel, (m_goods, m_goodNum, m_noItem), (UpVipCallBack))

void ShelfPanel::Created() { Listen(UIEventEnum::Auction_ShelfGoodShow, this, &ShelfPanel::Refresh); }
void ShelfPanel::Enabled() {
    UAuctionData::Open();  // an answer may have been lost
    Refresh();
}

void ShelfPanel::Refresh() {
    if (!IsActive()) return;
    m_seen.Renew();
    const AuctionList& listings = UAuctionData::instance().RoleAuctionInfoList;
    Helpers::ShowRows(m_goods, listings, &Auction_Info::ID, [](ShelfGoodItem& row, const Auction_Info& listing) {
        row.m_row->Show(listing, listing.TotalPrice());
        // Holds a copy of the listing, since the shared list may change before the button is
        // pressed.
        row.onTakeDown = [listing] { UAuctionData::TakeDown(listing); };
    });
    m_goodNum->SetText(Format("{0}/{1}", listings.size(), UAuctionData::MostListings()));
    m_noItem->SetActive(listings.empty());
}

void ShelfPanel::UpVipCallBack() { UIHelper::OpenRechargeWnd(); }
