#include "features/mall/guild_mall.h"

#include "config/item_tables.h"
#include "features/mall/mall_manager.h"
#include "features/mall/price_check.h"
#include "features/shop/shop_requests.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/label.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "units/unit_records.h"

SCRIPT(UIGuildMallNode, (m_item, m_name, m_price, m_left, m_sellOver, m_selete), ())
SCRIPT(UIGuildMallFace,
       (m_goods, m_none, m_buyPanel, m_league_devote, m_nameR, m_info, m_num, m_total, m_chosen, m_count, m_buy),
       (OnSelete, ShowNumber, MaxBtnCallBack, Buy))

namespace {
constexpr int32_t kMost = 99;  // at once

bool IsSoldOut(const MallData& data) { return data.m_limit != 0 && data.mLeftBuyTimes < 1; }

bool IsForPlayer(const MallData& data) {
    constexpr int32_t kEveryClass = 4, kBoth = 2;
    const GamePlayerInfo& player = Helpers::playerInfo();
    return data.m_def && (data.m_career == kEveryClass || data.m_career == player.m_career) &&
           (data.m_sex == kBoth || data.m_sex == player.m_sex);
}
}  // namespace

void UIGuildMallNode::SetMallData(const std::shared_ptr<MallData>& data) {
    m_data = data;
    m_item->Set(std::make_shared<PropData>(data->m_itemID));
    m_item->HideNumber();
    m_name->SetText(data->m_def->m_name);
    m_price->SetText(ToText(data->m_sellPrice));
    m_left->SetText(data->m_limit == 0 ? "" : Format("限{0}", data->mLeftBuyTimes));
    m_sellOver->SetActive(IsSoldOut(*data));
}

void UIGuildMallFace::Created() {
    Listen(UIEventEnum::Guild_Mall, this, &UIGuildMallFace::OnMall);
    Listen(UIEventEnum::MainPlayerMoneyChange, this, &UIGuildMallFace::MoneyChange);
}
void UIGuildMallFace::Enabled() {
    MallManager::instance().CheckMallByType(MallType::Guild);
    OnMall(MallType::Guild);
}

// What was chosen stays so while it is on offer.
void UIGuildMallFace::OnMall(MallType type) {
    if (type != MallType::Guild || !IsActive()) return;
    std::vector<std::shared_ptr<MallData>> goods = MallManager::instance().GetMallItem(type);
    std::erase_if(goods, [](const auto& data) { return !IsForPlayer(*data); });
    Helpers::ShowRows(m_goods, goods, [](UIGuildMallNode& node, const auto& data) { node.SetMallData(data); });
    m_none->SetActive(goods.empty());
    const auto isChosen = [&](const auto& data) { return m_data && data->m_id == m_data->m_id; };
    const auto chosen = std::ranges::find_if(goods, isChosen);
    Choose(goods.empty() ? nullptr : chosen == goods.end() ? goods.front() : *chosen);
}

void UIGuildMallFace::OnSelete(SceneObject* node) { Choose(node->Get<UIGuildMallNode>()->Data()); }

void UIGuildMallFace::Choose(std::shared_ptr<MallData> data) {
    constexpr int32_t kLeft = 800001721;
    m_data = std::move(data);
    m_buyPanel->SetActive(m_data != nullptr);
    for (const auto& node : m_goods) node->m_selete->SetQuietly(node->Data() == m_data);
    if (!m_data) return ShowNumber();
    m_nameR->SetText(Helpers::GetStringByQuality(m_data->m_def->m_name, m_data->m_def->m_quality));
    m_info->SetText(Replace(m_data->m_def->m_description, "/n", "\n"));
    m_chosen->Set(std::make_shared<PropData>(m_data->m_itemID));
    m_chosen->HideNumber();
    m_num->SetText(m_data->m_limit == 0 ? "" : Helpers::Language(kLeft, m_data->mLeftBuyTimes));
    const int32_t most = m_data->m_limit == 0 ? kMost : std::min(m_data->mLeftBuyTimes, kMost);
    m_count->SetBounds(std::min(most, 1), most);
    m_count->SetQuietly(1);
    m_buy->SetEnabled(most > 0);
    ShowNumber();
}

void UIGuildMallFace::ShowNumber() {
    m_league_devote->SetText(UIHelper::GetLeagueDevote(false));
    const int64_t total = m_data ? int64_t{m_count->Value()} * m_data->m_sellPrice : 0;
    const bool isEnough = !m_data || PriceCheck::Held(m_data->m_priceType) >= total;
    m_total->SetText(isEnough ? ToText(total) : "[FF6A5A]" + ToText(total) + "[-]");
}

void UIGuildMallFace::MaxBtnCallBack() {
    if (!m_data || !PriceCheck::CanPay(m_data->m_priceType, m_data->m_sellPrice)) return;
    const int64_t payable = PriceCheck::Held(m_data->m_priceType) / std::max(m_data->m_sellPrice, 1);
    m_count->SetValue(static_cast<int32_t>(std::min<int64_t>(payable, m_count->m_most)));
}

// The page comes again with what is left.
void UIGuildMallFace::Buy() {
    const int32_t number = m_count->Value();
    if (!m_data || number < 1 || !PriceCheck::CanPay(m_data->m_priceType, int64_t{number} * m_data->m_sellPrice))
        return;
    ShopRequests::Buy(m_data->m_id, number);
    MallManager::SendGetShop(MallType::Guild);
    Raise(ReportEventEnum::SpecialPurchurse, m_data->m_def->m_name, "帮派珍宝阁", number, m_data->m_sellPrice);
}
