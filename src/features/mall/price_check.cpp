/*
 * Raises a statistics event picked by the currency of a purchase; guild and credit purchases share
 * one event and differ by the shop name sent along.
 */
#include "features/mall/price_check.h"

#include "framework/core/report_events.h"

void PriceCheck::Report(PriceType type, const std::string& name, int32_t number, int32_t price) {
    switch (type) {
        case PriceType::Gold: return Raise(ReportEventEnum::GoldPurchurse, name, number, price);
        case PriceType::BindGold: return Raise(ReportEventEnum::BindGoldPurchurse, name, number, price);
        case PriceType::Guild: return Raise(ReportEventEnum::SpecialPurchurse, name, "帮派珍宝阁", number, price);
        case PriceType::Credit: return Raise(ReportEventEnum::SpecialPurchurse, name, "寻宝积分商城", number, price);
        // Purchases in other currencies pass without a report.
        default: break;
    }
}
