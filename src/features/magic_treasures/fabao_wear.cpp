/*
 * Draws the page of worn treasures: the places, the list for the chosen place, the piece shown in
 * detail and the bonus that all worn ones reach together. Refresh rebuilds all of it from
 * FaBaoManager, and mSelect is the one thing the page itself remembers. A click on a place changes
 * mSelect and then goes through the same Refresh, so the marks, list and details agree.
 */
#include "features/magic_treasures/fabao_wear.h"

#include "config/fabao_tables.h"
#include "features/magic_treasures/fabao_panel.h"
#include "framework/helpers/helpers.h"
#include "game/unlock_functions.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"

SCRIPT(FaBaoSlot, (mType, mIcon, mQua, mName, mLevel, mReminder, m_select), ())
SCRIPT(FaBaoWear,
       (m_slots, mLabelFight, mTargetTitleNow, mTargetNameNow, mTargetNowAttribute, mTargetTitleNext, mTargetNameNext,
        mTargetNextAttribute, mTargetMax),
       (OnClickFaBaoTypeItem))

// ---- A place

bool FaBaoSlot::IsUnlock() const { return FaBaoManager::IsPlaceOpen(mType); }

void FaBaoSlot::Refresh() {
    const auto worn = FaBaoManager::instance().GetWearFaBaoByType(mType);
    const FaBaoList others = FaBaoControl::InBag(mType);
    const bool isUnlock = IsUnlock();
    // In an empty place whatever lies in the bag counts as better; with an empty bag nothing does.
    const bool isBetter =
        std::ranges::any_of(others, [&](const auto& each) { return !worn || each->Fight() > worn->Fight(); });
    // A place that holds a treasure can show the reminder even while it isn't unlocked.
    mReminder->SetActive((worn || isUnlock) && isBetter);
    mQua->SetSprite(worn ? Helpers::GetQualityIconName(static_cast<int32_t>(worn->Quality())) : "");
    mLevel->SetText(worn ? worn->LevelText() : "");
    // Its rank shows in the colour; with the words for it the name would be too small to read.
    mName->SetText(worn       ? Helpers::GetStringByQuality(worn->item()->Name(), static_cast<int32_t>(worn->Quality()))
                   : isUnlock ? FaBaoManager::GetFaBaoTypeName(mType)
                              : "");
    // The order decides: a worn treasure shows its icon even in a locked place, then comes the
    // lock, then the hint that the bag has something to put in.
    mIcon->SetSprite(worn              ? worn->item()->Icon()
                     : !isUnlock       ? "fra_gezisuo"
                     : !others.empty() ? "Zb_Point_AddSpr"
                                       : "");
}

// ---- The page

FaBaoWear::FaBaoWear() : FaBaoControl(FaBaoPanelType::Wear) {}

void FaBaoWear::OnClickFaBaoTypeItem(SceneObject* slot) {
    const auto& clicked = *slot->Get<FaBaoSlot>();
    if (clicked.IsUnlock()) {
        mSelect = clicked.mType;
        // The choice belonged to the list of the former place and has no meaning in the new one.
        m_list->Forget();
    } else {
        Helpers::Say("敬请期待！");
    }
    // Runs after a refusal too, so that the toggles are set from mSelect again and the locked
    // place doesn't stay marked.
    Refresh();
}

void FaBaoWear::Refresh() {
    for (const auto& slot : m_slots) {
        slot->Refresh();
        slot->m_select->SetQuietly(slot->mType == mSelect);
    }
    const auto worn = FaBaoManager::instance().GetWearFaBaoByType(mSelect);
    FaBaoList treasures = FaBaoControl::InBag(mSelect);
    // The worn one leads the list, ahead of what the bag holds. Its fight goes along as the value
    // to compare with, or 0 when the place is empty.
    if (worn) treasures.insert(treasures.begin(), worn);
    ShowList(treasures, worn ? worn->Fight() : 0);
    // Something is shown in each case: the worn treasure, else the first of the bag, else the one
    // that FirstOf names for this place.
    if (worn)
        m_piece->Show(worn, mPanelType);
    else
        m_piece->Offer(treasures.empty() ? FaBaoManager::instance().FirstOf(mSelect) : treasures.front());
    ShowTarget();
}

void FaBaoWear::ShowTarget() {
    constexpr int32_t kNow = 606800001, kNone = 606800002, kReached = 606800003, kNext = 606800004, kOpen = 606800005;
    // Either end may be null: without reached no target is met yet, and without next the last one
    // is met. Every use below has to check for that.
    const FaBaoManager::Target target = FaBaoManager::instance().GetActivationFaBaoTargetDef();
    // A missing target gives an empty text, which clears what the label showed before; otherwise
    // each attribute gets a line of its own.
    const auto lines = [](const FaBao_targetDef* def, const char* name, const char* value) {
        return def ? Join(FaBaoManager::GetFaBaoTargetAttByDef(*def, name, value), "\n") : "";
    };
    mLabelFight->SetText(ToText(target.fight));
    mTargetTitleNow->SetText(Helpers::Language(kNow));
    mTargetNameNow->SetText(target.reached ? Helpers::Language(kReached, target.reached->mConditionCount,
                                                               target.reached->mConditionMinLevel)
                                           : Helpers::Language(kNone));
    mTargetNowAttribute->SetText(lines(target.reached, "FFFABC", "#better"));
    mTargetMax->SetActive(!target.next);
    mTargetTitleNext->SetText(target.next ? Helpers::Language(kNext) : "");
    // The text takes three numbers in this order: how many treasures, their lowest level, and the
    // count that the manager gives for this target.
    mTargetNameNext->SetText(target.next ? Helpers::Language(kOpen, target.next->mConditionCount,
                                                             target.next->mConditionMinLevel, target.nextCount)
                                         : "");
    mTargetNextAttribute->SetText(lines(target.next, "C8C8C8", "C8C8C8"));
}
