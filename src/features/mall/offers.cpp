/*
 * Shows a shop's goods as cards and one of them in detail. SetList filters the offers, fills the
 * cards and looks for the earlier choice, and Choose then marks its card and passes the offer to
 * UIMallInfo. There the picked count drives the total, the saving and the purchase. Buying goes to
 * onBuy if a feature has set it, otherwise to MallManager.
 */
#include "features/mall/offers.h"

#include "config/item_tables.h"
#include "features/mall/mall_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "player/player_data.h"
#include "ui/coming_back.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "units/unit_records.h"

SCRIPT(UIMallNode, (m_item, m_name, m_price, m_listPrice, m_discount, m_note, m_icon, m_tag, m_sellOver, m_selete), ())
SCRIPT(UIMallInfo, (m_item, m_nameR, m_level, m_info, m_left, m_total, m_saved, m_icon, m_amount, m_count, m_buy),
       (ShowNumber, MaxBtnCallBack, Buy))
SCRIPT(UIGoldNode, (m_goods, m_none, m_info), (OnSelete))

namespace {
std::string Marked(const std::string& text, bool isGood) { return isGood ? text : "[#worse]" + text + "[-]"; }

// For whom it is, in red where that is somebody else.
std::string WearerOf(const ItemDef& def) {
    constexpr const char* kSexes[] = {"女", "男"};
    const GamePlayerInfo& player = Helpers::playerInfo();
    // Guards the index into kSexes: only 0 and 1 name a sex, and with other values the career
    // stands alone and suits both.
    const bool isForOne = def.m_usecareer != 0 && def.m_usesex >= 0 && def.m_usesex < 2;
    return def.m_usecareer == 0
               ? ""
               : Marked(Helpers::GetCareer(def.m_usecareer) + (isForOne ? kSexes[def.m_usesex] : ""),
                        def.m_usecareer == player.m_career && (!isForOne || def.m_usesex == player.m_sex));
}

// "战士 · 10级 · 已有 3", in red what keeps the player from using it.
std::string FactsOf(const ItemDef& def) {
    std::vector<std::string> facts{WearerOf(def)};
    // A requirement in m_zhuanshengLv hides the one in m_uselevel: with 2 and 80 only "2转" is
    // listed.
    if (def.m_zhuanshengLv > 0)
        facts.push_back(
            Marked(Format("{0}转", def.m_zhuanshengLv), Helpers::playerData().m_zsLevel >= def.m_zhuanshengLv));
    else if (def.m_uselevel > 0)
        facts.push_back(Marked(Format("{0}级", def.m_uselevel), Helpers::level() >= def.m_uselevel));
    if (const int32_t held = UIHelper::GetItemNumber(def.m_id)) facts.push_back(Format("已有 {0}", held));
    std::string text;
    // WearerOf gives an empty text for things without a career, so the separator is put only
    // between texts that aren't empty: "", "10级" and "已有 3" become "10级 · 已有 3".
    for (const std::string& fact : facts) text += (text.empty() || fact.empty() ? "" : " · ") + fact;
    return text;
}
}  // namespace

// ---- A card

void UIMallNode::SetMallData(const std::shared_ptr<MallData>& data) {
    // The offer and its m_def must not be null, as both are read below; SetList has dropped offers
    // without a definition by then.
    m_data = data;
    m_item->Set(std::make_shared<PropData>(data->m_itemID));
    m_item->SetNumber(data->m_pieces > 1 ? ToText(data->m_pieces) : "");
    m_name->SetText(data->m_def->m_name);
    m_icon->SetSprite(Money::Icon(data->m_priceType));
    m_price->SetText(ToText(data->m_sellPrice));
    m_listPrice->SetText(data->IsDiscounted() ? ToText(data->m_price) : "");
    m_discount->SetText(data->DiscountText());
    m_tag->SetActive(data->IsDiscounted());
    // One label serves three notes: sold out leaves it to m_sellOver, a limit shows the purchases
    // left, and otherwise it tells who can wear the thing.
    m_note->SetText(data->IsSoldOut()   ? ""
                    : data->m_limit > 0 ? Format("限{0}", data->mLeftBuyTimes)
                                        : WearerOf(*data->m_def));
    m_sellOver->SetActive(data->IsSoldOut());
}

// ---- The chosen one

void UIMallInfo::Enabled() {
    if (!IsComingBack()) m_count->SetQuietly(1);
    ShowNumber();
}
void UIMallInfo::Frame() {
    // The player's level, things and money can change while the offer stays, so the texts that
    // depend on them are written again.
    if (!m_seen.IsOld() || !m_data) return;
    m_level->SetText(FactsOf(*m_data->m_def));
    ShowNumber();
}

void UIMallInfo::Show(std::shared_ptr<MallData> data, bool isChosen) {
    constexpr int32_t kLeft = 800001721;
    // Compared before m_data is replaced. The same offer keeps the count that the player picked,
    // another one starts at 1.
    const bool isSame = data && m_data && data->m_id == m_data->m_id && data->m_itemID == m_data->m_itemID &&
                        data->m_ItemlongId == m_data->m_ItemlongId;
    // Also needs the old m_data. Other terms that come without a touch raise the number that the
    // buy button gets below; a touched card leaves it as it is.
    if (!isChosen && data && m_data && data->Terms() != m_data->Terms()) ++m_turns;
    // An offer without a definition is treated like null and hides the part, because everything
    // below reads the definition.
    m_data = data && data->m_def ? std::move(data) : nullptr;
    Object().SetActive(m_data != nullptr);
    if (!m_data) return;
    Meaning::Set(m_buy->Object(), m_turns);
    const ItemDef& def = *m_data->m_def;
    m_item->Set(m_data->m_piece ? std::make_shared<PropData>(m_data->m_piece) : std::make_shared<PropData>(def.m_id));
    m_item->SetNumber(m_data->m_pieces > 1 ? ToText(m_data->m_pieces) : "");
    m_nameR->SetText(Helpers::GetStringByQuality(def.m_name, def.m_quality));
    m_level->SetText(FactsOf(def));
    m_info->SetText(Replace(def.m_description, "/n", "\n"));
    m_left->SetText(m_data->m_limit == 0 ? "" : Helpers::Language(kLeft, std::max(m_data->mLeftBuyTimes, 0)));
    m_icon->SetSprite(Money::Icon(m_data->m_priceType));
    const int32_t most = m_data->GetCanBuyCount();
    // If 5 can be bought the range is 1 to 5; if none can, it is 0 to 0.
    m_count->SetBounds(std::min(most, 1), most);
    if (!isSame) m_count->SetQuietly(1);
    m_amount->SetActive(most > 1);
    m_buy->SetEnabled(most > 0);
    ShowNumber();
}

void UIMallInfo::ShowNumber() {
    if (!m_data) return;
    // The count is widened first, so the product is formed in 64 bits: 100000 pieces at 30000 make
    // 3000000000, too much for 32.
    const int64_t number = m_count->Value(), total = number * m_data->m_sellPrice;
    m_total->SetText(Marked(ToText(total), Money::Held(m_data->m_priceType) >= total));
    // Three pieces with a list price of 25 that sell for 20 cost 60 and save 15. Without a
    // discount the difference is 0 and the label stays empty.
    const int64_t saved = number * m_data->m_price - total;
    m_saved->SetText(saved > 0 ? Format("已省 [#better]{0}[-]", saved) : "");
}

void UIMallInfo::MaxBtnCallBack() {
    if (!m_data || m_count->m_most < 1 || !Money::CanPay(m_data->m_priceType, m_data->m_sellPrice)) return;
    // Holding 50 at a price of 20 gives 2. The divisor is at least 1 so that a price of 0 can't
    // divide by zero, and the smaller value is taken in 64 bits before it is narrowed.
    const int64_t payable = Money::Held(m_data->m_priceType) / std::max(m_data->m_sellPrice, 1);
    m_count->SetValue(static_cast<int32_t>(std::min<int64_t>(payable, m_count->m_most)));
}

void UIMallInfo::Buy() {
    // The copy keeps the offer alive through the purchase, even if that leads to a Show which
    // replaces m_data.
    const std::shared_ptr<MallData> data = m_data;
    if (!data) return;
    if (onBuy)
        onBuy(*data, m_count->Value());
    else
        MallManager::Buy(*data, m_count->Value());
}

// ---- Both

void UIGoldNode::SetList(const MallList& offers) {
    MallList known;
    std::ranges::copy_if(offers, std::back_inserter(known),
                         [](const auto& data) { return data->m_def && data->IsForPlayer(); });
    Helpers::ShowRows(m_goods, known, &MallData::Terms,
                      [](UIMallNode& node, const std::shared_ptr<MallData>& data) { node.SetMallData(data); });
    m_none->SetActive(known.empty());
    const std::shared_ptr<MallData> last = m_info->Data();
    // Matched by ids and not by pointer, so the choice survives a list made of new objects. If
    // nothing was chosen or it is gone, the first offer takes its place.
    const auto chosen = std::ranges::find_if(
        known, [&](const auto& data) { return last && data->m_id == last->m_id && data->m_itemID == last->m_itemID; });
    Choose(known.empty() ? nullptr : chosen == known.end() ? known.front() : *chosen, false);
}

void UIGoldNode::OnSelete(SceneObject* node) { Choose(node->Get<UIMallNode>()->Data(), true); }

void UIGoldNode::Choose(const std::shared_ptr<MallData>& data, bool isTouched) {
    for (const auto& node : m_goods) {
        // Here pointers suffice, since the cards were filled from the same list that the chosen
        // offer comes from. Cards without data are passed over.
        if (node->Data()) node->m_selete->SetQuietly(node->Data() == data);
    }
    m_info->Show(data, isTouched);
}
