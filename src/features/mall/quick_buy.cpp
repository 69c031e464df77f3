#include "features/mall/quick_buy.h"

#include "config/item_tables.h"
#include "config/settings.h"
#include "features/mall/mall_manager.h"
#include "features/mall/price_check.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/prop.h"

SCRIPT(UIQuickBuy, (), ())
SCRIPT(QuickBuyController, (m_item, m_nameR, m_info, m_total, m_priceTypeSprite, m_count, m_buy),
       (MaxBtnCallBack, Buy, ShowNumber))

void QuickBuyController::Show() {
    UIPanelControl::Show();
    SetData(UIQuickBuy::data);
}

// An item that the client doesn't know can't be bought.
void QuickBuyController::SetData(const std::shared_ptr<MallData>& data) {
    m_data = data && data->m_def ? data : nullptr;
    const ItemDef* def = m_data ? m_data->m_def : nullptr;
    m_item->Set(def ? std::make_shared<PropData>(def->m_id) : nullptr);
    m_item->HideNumber();
    m_nameR->SetText(def ? Helpers::GetStringByQuality(def->m_name, def->m_quality) : "");
    m_info->SetText(def ? Replace(def->m_description, "/n", "\n") : "");
    const int32_t most = ConstDefineDefManager::instance().GetConstInt(ConstDefine::MaxNumInMall);
    m_count->SetBounds(1, most);
    m_count->SetQuietly(needNum);
    m_buy->SetEnabled(def && most > 0);
    ShowNumber();
}

void QuickBuyController::ShowNumber() {
    const int64_t total = m_data ? int64_t{m_count->Value()} * m_data->m_sellPrice : 0;
    const bool isEnough = !m_data || PriceCheck::Held(m_data->m_priceType) >= total;
    m_total->SetText(isEnough ? ToText(total) : "[FF0000]" + ToText(total) + "[-]");
    m_priceTypeSprite->SetSprite(m_data ? PriceCheck::Icon(m_data->m_priceType) : "");
}

void QuickBuyController::MaxBtnCallBack() {
    if (!m_data || !PriceCheck::CanPay(m_data->m_priceType, m_data->m_sellPrice)) return;
    const int64_t payable = PriceCheck::Held(m_data->m_priceType) / std::max(m_data->m_sellPrice, 1);
    m_count->SetValue(static_cast<int32_t>(std::min<int64_t>(payable, m_count->m_most)));
}

void QuickBuyController::Buy() {
    const int32_t number = m_count->Value();
    if (m_data && MallManager::Buy(*m_data, number) && number >= needNum) Close();
}
