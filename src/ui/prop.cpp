/*
 * Fills item cells from their records and runs the reward window that is made of such cells. Set
 * writes each widget anew, with empty values where the record has nothing, since a cell is used
 * again for the next list. It also keeps the record, from which a touch later opens the tip of the
 * item.
 */
#include "ui/prop.h"

#include "features/item_card/goods_tips.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "framework/helpers/ui_common_method.h"
#include "items/item.h"
#include "ui/ui_manager.h"

SCRIPT(Prop,
       (m_sprite, m_quality, m_StrengthLevelBg, m_number, m_StrengthLevel, m_name, m_sell, m_binding, m_pick,
        m_showType),
       ())
SCRIPT(CommonShowRewardControl, (mPropList, m_none), ())
SCRIPT(UICommonShowReward, (), ())

void Prop::Set(const std::shared_ptr<PropData>& data) {
    m_prop = data;
    const ItemDef* def = data ? data->def() : nullptr;
    const std::shared_ptr<Item> item = data ? data->prop() : nullptr;
    // Without an item the level is 0, which shows as no text at all; level 7 shows as "+7".
    const int32_t level = item ? item->iStrongLevel() : 0;
    const auto grade = static_cast<int32_t>(item ? item->EquipStartID() : 0);  // of hot equipment
    // That of a magic treasure grows; one that nobody owns shows its row's.
    const int32_t quality = item && item->Quality() > 0 ? item->Quality() : def ? def->m_quality : 0;
    UICommonMethod::SetSprite(m_sprite, def ? def->m_bagicon : "");
    UICommonMethod::SetSprite(m_quality, def ? Helpers::GetQualityIconName(quality, grade) : "");
    UICommonMethod::SetSprite(m_StrengthLevelBg, Helpers::GetStrengthBgSprite(item));
    UICommonMethod::SetLabel(m_StrengthLevel, level < 1 ? "" : "+" + ToText(level));
    UICommonMethod::SetLabel(m_name, def ? Format(Helpers::GetColorFormatByQuality(quality, grade), def->m_name) : "");
    // Reading data here needs no check of its own: def is only set when data is, so a null record
    // ends in the empty text.
    SetNumber(def ? TableHelper::GetNumberString(data->number()) : "");
    UICommonMethod::SetActive(m_binding, def && data->binding());
    // Undoes Reset, so a cell that was hidden shows again as soon as it is filled.
    Object().SetActive(true);
    UICommonMethod::SetUiEventListenerClick(this, {this, [this](SceneObject*) { ButtonOnClick(); }});
}

void Prop::SetNumber(const std::string& text) { UICommonMethod::SetLabel(m_number, text); }
void Prop::SetSellNum(const std::string& text) { UICommonMethod::SetLabel(m_sell, text); }
void Prop::HideNumber() { UICommonMethod::Hide(m_number); }
void Prop::SetPicked(bool isPicked) { UICommonMethod::SetActive(m_pick, isPicked); }
void Prop::Reset() { Object().SetActive(false); }

void Prop::ButtonOnClick() {
    // An empty cell stays visible and can be touched, but has no item to show a tip of.
    if (!m_prop || !m_prop->prop()) return;
    UIManager::instance().OpenUI<UIGoodsTips>()->ShowGoodsTips(m_showType, m_prop->prop(), true);
}

void Prop::ShowAll(std::vector<Ref<Prop>>& cells, const PropList& data) {
    Helpers::ShowRows(cells, data, [](Prop& cell, const std::shared_ptr<PropData>& prop) { cell.Set(prop); });
}

// ---- The window of rewards

void CommonShowRewardControl::Created() {
    UIPanelControl::Created();
    // Empties the cells that the layout brings, so none shows before the first list arrives.
    Set({});
}
void CommonShowRewardControl::Set(const PropList& data) {
    Prop::ShowAll(mPropList, data);
    m_none->SetActive(data.empty());
}
