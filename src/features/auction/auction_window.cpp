#include "features/auction/auction_window.h"

#include "features/auction/auction_data.h"
#include "framework/core/ui_events.h"
#include "platform/widgets/button.h"

SCRIPT(AuctionHouse, (m_browseBtn), (CloseBtnCallBack))
SCRIPT(UIActionHouse, (), ())

void AuctionHouse::Show() {
    UIPanelControl::Show();
    m_browseBtn->SetValue(true);
    UAuctionData::Open();
}

void AuctionHouse::CloseBtnCallBack() {
    Close();
    Raise(UIEventEnum::BottomBtns, true, {});
}
