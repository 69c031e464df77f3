/*
 * Show runs the base panel first, turns the browse toggle on and calls UAuctionData::Open.
 */
#include "features/auction/auction_window.h"

#include "features/auction/auction_data.h"
#include "platform/widgets/button.h"

SCRIPT(AuctionHouse, (m_browseBtn), ())
SCRIPT(UIActionHouse, (), ())

void AuctionHouse::Show() {
    UIPanelControl::Show();
    m_browseBtn->SetValue(true);
    UAuctionData::Open();
}
