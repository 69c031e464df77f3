/*
 * Shows the parts of the body with their levels, and for the chosen one its present value, the
 * next value and the price. A press on a cell and an answer from the server both end in Refresh,
 * which draws everything anew from TurnIntoGoldManager. The choice is kept in m_selectPart, where
 * 0 means that none has been made. The button only hands that part to the manager; the result
 * comes back later as TurnIntoGoldBack.
 */
#include "features/gilding/turn_into_gold_page.h"

#include "config/forging_tables.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "scene/effect_manager.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/player_model.h"
#include "units/unit_records.h"

SCRIPT(TurnGoldObj, (part, splock, good, m_level, m_select), ())
SCRIPT(characterTurnIntoGold,
       (mTurnGoldObjList, m_hero, m_good, m_name, m_level, m_attrib, m_nextAttrib, mFightAddLab, mUseItem, m_result,
        m_price, mObjMax, mTurnIntoGoldBtn),
       (OnClickTurnGold, Gild, ShowRules))
SCRIPT(UITurnIntoGold, (), ())

void TurnGoldObj::SetData(const TURN_INTO_GOLD& entry) {
    splock->SetSprite(TurnIntoGoldManager::GetQualitySprite(entry.quality));
    good->SetSprite(entry.def->m_icon);
    m_level->SetText(entry.level > 0 ? ToText(entry.level) : "");
}

void characterTurnIntoGold::Created() {
    Listen(UIEventEnum::TurnIntoGoldBack, this, &characterTurnIntoGold::TurnIntoGoldBack);
}
void characterTurnIntoGold::Enabled() {
    // Taken anew each time the page is enabled, so the hero wears what the player wears now.
    m_hero->SetEquipment(PlayerLook::Of(Helpers::playerInfo()));
    FreshPage::Enabled();
}

void characterTurnIntoGold::OnClickTurnGold(SceneObject* cell) {
    m_selectPart = cell->Get<TurnGoldObj>()->part;
    Refresh();
}

void characterTurnIntoGold::Refresh() {
    constexpr int32_t kLevel = 10035;
    const TurnIntoGoldManager& gilding = TurnIntoGoldManager::instance();
    if (m_selectPart == 0 && !gilding.Parts().empty()) {
        // The first choice is the first part in the table's order that can still rise, or the very
        // first if all are finished. After that the choice stays, even when its part reaches the
        // last level.
        const auto canRise = std::ranges::find_if(gilding.Parts(), [](const auto& each) { return !each->isMax; });
        m_selectPart = (canRise == gilding.Parts().end() ? gilding.Parts().front() : *canRise)->def->m_part;
    }
    for (const auto& cell : mTurnGoldObjList) {
        const auto entry = gilding.Find(cell->part);
        // A cell whose part has no entry is hidden and keeps its old content.
        cell->Object().SetActive(entry != nullptr);
        if (entry) cell->SetData(*entry);
        cell->m_select->SetQuietly(cell->part == m_selectPart);
    }
    mFightAddLab->SetText(Format("+{0}", gilding.GetFighting()));

    const auto entry = gilding.Find(m_selectPart);
    m_result->SetActive(entry != nullptr);
    mTurnIntoGoldBtn->Object().SetActive(entry && !entry->isMax);
    // The result and the button are already hidden here, so nothing stale stays in sight, and the
    // code below may use entry freely.
    if (!entry) return;
    const auto colored = [](const TURN_INTO_GOLD& at, const std::string& text) {
        return Format(Helpers::GetColorFormatByQuality(at.quality), text);
    };
    const int32_t part = entry->def->m_part;
    const bool isLeft = part == 7 || part == 9, isRight = part == 8 || part == 10;
    // Worked out on the side, without touching the manager's list. For a finished part this is one
    // level too many, and the constructor then gives an empty text, which clears m_nextAttrib.
    const TURN_INTO_GOLD next(*entry->def, entry->level + 1);
    m_good->SetSprite(entry->def->m_choseicon);
    m_name->SetText(Helpers::Language(entry->def->m_name) + (isLeft ? "(左)" : isRight ? "(右)" : ""));
    m_level->SetText(colored(*entry, Helpers::Language(kLevel, entry->level)));
    m_attrib->SetText(colored(*entry, entry->Attributestr));
    m_nextAttrib->SetText(colored(next, next.Attributestr));
    m_price->SetActive(!entry->isMax);
    mObjMax->SetActive(entry->isMax);
    Meaning::Set(mTurnIntoGoldBtn->Object(), entry->CostNumber());  // the next level may cost six times as much
    // A finished part would still report its last price, so the item is set only while there is a
    // next level.
    if (!entry->isMax) mUseItem->Set(entry->CostItem(), entry->CostNumber());
}

void characterTurnIntoGold::TurnIntoGoldBack(std::shared_ptr<TURN_INTO_GOLD> entry, bool showEffect) {
    // Comes before the tests, because a failure or an answer for another part may bring a new
    // level too. The effect needs a success, an active page and a part that is still the chosen
    // one.
    Refresh();
    if (!showEffect || !IsActive() || entry->def->m_part != m_selectPart) return;
    const Ref<ParticleSystemBase> effect = EffectManager::instance().Play("ui_dianjin");
    // Without an effect nothing is lost but the show; the new level is already drawn.
    if (!effect) return;
    // The parent comes first: the local position set next is measured from m_good.
    effect->Object().SetParent(&m_good->Object());
    effect->Object().SetLocalPosition({});
    effect->AutoRemoveActive();
}

void characterTurnIntoGold::Gild() {
    // Refresh chooses a part whenever the list has one, so 0 is left only while there is nothing
    // to gild.
    if (m_selectPart != 0) TurnIntoGoldManager::instance().TurnIntoGold(m_selectPart);
}
void characterTurnIntoGold::ShowRules() {
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(303601001));
}
