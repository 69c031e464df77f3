/*
 * Lets the player choose a giver and a receiver, shows what the receiver would become, and sends
 * the request to pass the strength on. The choices are kept as ids; Refresh turns them into pieces
 * again, drops a receiver that does not fit, and redraws everything from the result. The two
 * pickers, the button and a return to the page all rely on it, so the rules for a valid pair are
 * decided there. Cost, the preview and the request use the pieces that Refresh found last.
 */
#include "features/forge/smriti_page.h"

#include "config/cells.h"
#include "config/forging_tables.h"
#include "config/settings.h"
#include "features/forge/equip_picker.h"
#include "features/forge/forge_events.h"
#include "features/forge/forge_page.h"
#include "features/forge/forge_requests.h"
#include "features/item_card/goods_tips.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/ui_common_method.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "scene/effect_manager.h"
#include "ui/coming_back.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(SmritiPlace, (m_cell, m_name, m_add), ())
SCRIPT(EquipSmritiUI, (m_before, m_after, m_picker, m_preview, m_gain, m_price, m_result, m_hint, m_light, m_smritiBtn),
       (SmritiBtnOnClick, ShowRules))

namespace {
constexpr int32_t kBoundCoin = 80000001;

// Of what the player wears; a shield takes no part.
ItemList WornWhere(const std::function<bool(const Item&)>& fits) {
    const EquipMents& worn = *Helpers::playerData().m_equips;
    ItemList pieces;
    // Counts up to the value of Shield, so that any part with a higher value would be left out
    // too.
    for (int32_t part = 0; part < static_cast<int32_t>(EquipPart::Shield); ++part) {
        const std::shared_ptr<Item> piece = worn.GetEquipMentItem(static_cast<EquipPart>(part));
        if (piece && piece->GetItemType() == ITEM_TYPE::EQUIP_ITEM && fits(*piece)) pieces.push_back(piece);
    }
    return pieces;
}
ItemList CarriedFor(int32_t leastLevel) {
    const GamePlayerInfo& player = Helpers::playerInfo();
    return Helpers::playerData().m_items->GetPackageTypeEquip(ITEM_TYPE::EQUIP_ITEM,
                                                              static_cast<Career_Type>(player.m_career),
                                                              static_cast<Sex_Type>(player.m_sex), leastLevel);
}
ItemList Joined(ItemList first, const ItemList& second, int64_t without) {
    first.insert(first.end(), second.begin(), second.end());
    // Works on the joined list, so the piece already chosen is not offered again, whether it is
    // worn or carried. The first list is taken by value and can be changed freely.
    std::erase_if(first, [&](const auto& piece) { return piece->ID() == without; });
    return first;
}

void Notice(HintType type, int32_t text) {
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(type, Helpers::Language(text), UIHelper::GetOkWord(),
                                                          &UICommonHint::Close);
}
}  // namespace

void SmritiPlace::Show(const std::shared_ptr<Item>& piece) {
    m_cell->SetData(piece, false);
    m_name->SetText(piece ? piece->ColoredName() : "");
    m_add->SetActive(!piece);
}

void EquipSmritiUI::Created() {
    m_before->m_cell->onTouched = {this, &EquipSmritiUI::BeforeSmritiPackageOpen};
    m_after->m_cell->onTouched = {this, &EquipSmritiUI::AfterSmritiPackageOpen};
    m_preview->onTouched = {this, &EquipSmritiUI::ItemPreviewOnClick};
    Listen(UIEventEnum::EquipSmritiEffect, this, &EquipSmritiUI::SetEffect);
}

void EquipSmritiUI::Enabled() {
    // Coming back to the page keeps both choices; any other opening starts with two empty places.
    if (!IsComingBack()) m_from = m_to = 0;
    m_picker->Close();
    FreshPage::Enabled();
}

// By the giver's quality, level and strength.
const Strength_costDef* EquipSmritiUI::Cost() const {
    if (!m_giver) return nullptr;
    const int32_t key = JoinedKey({m_giver->Quality(), m_giver->UseLevel(), m_giver->iStrongLevel()});
    return Strength_costDefManager::instance().GetDataByID(key);
}

void EquipSmritiUI::Refresh() {
    // Looked up anew each time, because a piece may have left the player since it was chosen.
    // Without a giver the receiver is not even looked for.
    m_giver = ForgeList::Find(m_from);
    m_receiver = m_giver ? ForgeList::Find(m_to) : nullptr;
    // A giver of level 60 with strength 5 can pass it to an unstrengthened piece of level 70, but
    // not to one of level 50, nor to one that has any strength already.
    const bool canPass = m_receiver && m_giver->iStrongLevel() > 0 && m_receiver->iStrongLevel() == 0 &&
                         m_receiver->UseLevel() >= m_giver->UseLevel();
    // Right after it was done both stay to be looked at.
    const bool wasDone = m_receiver && m_giver->iStrongLevel() == 0 && m_receiver->iStrongLevel() > 0;
    // Clearing the id as well keeps an unfit receiver from returning by itself at a later refresh.
    // This happens, for example, when the player changes to a giver of a higher use level than the
    // receiver has.
    if (!canPass && !wasDone) {
        m_receiver = nullptr;
        m_to = 0;
    }
    m_before->Show(m_giver);
    m_after->Show(m_receiver);
    // After the work is done the pair stays visible, but canPass is false, so the button is off
    // and the price hidden.
    m_smritiBtn->SetEnabled(canPass);
    m_result->SetActive(m_receiver != nullptr);
    m_hint->SetActive(!m_receiver);
    const Strength_costDef* cost = Cost();
    m_price->Object().SetActive(canPass && cost);
    if (canPass && cost) m_price->Set(Currency_Type::BindGold_Type, cost->m_gold_coin);
    if (!m_receiver) return;
    // A copy, so that the changes for the preview do not touch the piece that the player owns.
    m_previewItem = std::make_shared<Item>(*m_receiver);
    m_previewItem->SetBind(0);
    if (canPass) {
        const int32_t level = m_giver->iStrongLevel();
        // The key joins the receiver's own quality and use level with the giver's strength. For a
        // receiver of quality 4 and level 70 and a giver at strength 5 it is made from 4, 70 and
        // 5. After the work the copy already carries the strength, so this step is left out.
        m_previewItem->PreviewBaseStrongAttribute(JoinedKey({m_receiver->Quality(), m_receiver->UseLevel(), level}),
                                                  level);
    }
    m_preview->SetData(m_previewItem, false);
    // Null as the second piece means that there is nothing to compare with, as is the case once
    // the strength has been passed on.
    m_gain->Show(*m_receiver, canPass ? m_previewItem.get() : nullptr);
}

void EquipSmritiUI::SetEffect(bool show) {
    // The event can arrive while the page is not active, and then nothing is played.
    if (!show || !IsActive()) return;
    const Ref<ParticleSystemBase> effect = EffectManager::instance().Play("ui_inherit");
    if (!effect) return;
    effect->Object().SetParent(m_light.Get());
    effect->Object().SetLocalPosition({});
    effect->AutoRemoveActive();
}

// ---- Choosing

void EquipSmritiUI::BeforeSmritiPackageOpen() {
    constexpr int32_t kNone = 304502005;
    const ItemList pieces =
        Joined(CarriedFor(0), WornWhere([](const Item& piece) { return piece.iStrongLevel() > 0; }), m_from);
    if (pieces.empty()) return Notice(HintType::ExitNotice, kNone);
    m_picker->Open(pieces, Callback(this, &EquipSmritiUI::HasGiver));
}

void EquipSmritiUI::AfterSmritiPackageOpen() {
    constexpr int32_t kGiverFirst = 304502006, kNone = 304502007;
    // The filter below reads m_giver, so a giver must be there before the receivers are gathered.
    if (!m_giver || m_giver->iStrongLevel() == 0) return Helpers::Say(kGiverFirst);
    const ItemList worn = WornWhere([this](const Item& piece) {
        return piece.iStrongLevel() == 0 && piece.UseLevel() >= m_giver->UseLevel() &&
               piece.Quality() >= m_giver->Quality();
    });
    // What is worn comes first here, while the list of givers starts with what is carried. The
    // carried pieces are asked for by level alone; Refresh still turns away one that has strength
    // of its own.
    const ItemList pieces = Joined(worn, CarriedFor(m_giver->UseLevel()), m_to);
    if (pieces.empty()) return Notice(HintType::Notice, kNone);
    m_picker->Open(pieces, Callback(this, &EquipSmritiUI::HasReceiver));
}

void EquipSmritiUI::HasGiver(std::shared_ptr<Item> piece) {
    // The receiver's id is left alone: Refresh keeps it if it suits the new giver and clears it
    // otherwise.
    m_from = piece->ID();
    Refresh();
}
void EquipSmritiUI::HasReceiver(std::shared_ptr<Item> piece) {
    m_to = piece->ID();
    Refresh();
}

void EquipSmritiUI::ItemPreviewOnClick() {
    UIManager::instance().OpenUI<UIGoodsTips>()->ShowGoodsTips(ShowGoodTipsType::SHOW_SMRITIPREVIEW, m_previewItem,
                                                               true);
}

// ---- The work

void EquipSmritiUI::SmritiBtnOnClick() {
    constexpr int32_t kBuyQuestion = 300001008;
    Refresh();  // one of them may have gone
    if (!m_receiver) return;
    const Strength_costDef* cost = Cost();
    const int32_t have = UIHelper::GetBindCoin();
    // With a price of 5000 and 3000 bound coins the player is asked to buy, and no request is
    // sent. Plain coins are not counted here.
    if (cost && have < cost->m_gold_coin) {
        return UIHelper::QuickToBuy(ConstDefineDefManager::instance().GetConstInt(ConstDefine::CoinSupplement),
                                    Helpers::Language(kBuyQuestion, Helpers::Language(kBoundCoin)), cost->m_gold_coin,
                                    have, false);
    }
    ForgeRequests::PassOn(*m_giver, *m_receiver);
}

void EquipSmritiUI::ShowRules() {
    constexpr int32_t kRules = 304502004, kTitle = 304500002;
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(kRules),
                                                                     Helpers::Language(kTitle));
}
