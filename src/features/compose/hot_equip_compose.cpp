/*
 * Runs the page for hot pieces, which has modes for composing, raising and giving back. Show sets
 * the mode and Refresh turns it into lines, where a line is a recipe, a piece or both; ShowLine
 * then draws the chosen line through ShowRecipe, ShowReturn or ShowUpgrade. mHotList and the rows
 * in mHotEquipItems run in parallel, and m_chosen is a copy of a line, found again by IsSame
 * whenever the list is rebuilt. The button sends a request that depends on what the chosen line
 * holds and on the mode.
 */
#include "features/compose/hot_equip_compose.h"

#include "config/cells.h"
#include "config/forging_tables.h"
#include "features/compose/equip_compose_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/reward_texts.h"
#include "framework/helpers/table_helper.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(HotEquipCompose,
       (m_modes, mHotEquipItems, m_newHotEquip, m_needEquip, m_result, m_composeObj, m_recoveryObj, m_upGrade, m_next,
        m_max, m_none, m_gain, m_needItem, m_useItem, mRecoveryItem, m_nowAttribute, m_nextAttribute, m_note,
        m_limitLabel, m_composeOrRecoveryBtn),
       (OnClickMode, OnClickComposeEquip, ShowRules))

namespace {
using Type = HotComposeType;
using Line = mHotEquipCompseData;
ItemManager& Bag() { return *Helpers::playerData().m_items; }
int32_t Career() { return Helpers::playerInfo().m_career; }

ItemList WornPieces() {
    ItemList pieces;
    for (int32_t part = 0; part < static_cast<int32_t>(EquipPart::Length); ++part) {
        // Slots may be empty or hold something other than equipment; both are passed over.
        const auto worn = Helpers::playerData().m_equips->GetEquipMentItem(static_cast<EquipPart>(part));
        if (worn && worn->GetItemType() == ITEM_TYPE::EQUIP_ITEM) pieces.push_back(worn);
    }
    return pieces;
}

// Gives what the recipe makes for the player's career, or nullptr if it makes nothing for him.
// From a piece the result carries over the work on that piece; without one it is a new item.
std::shared_ptr<Item> Made(const HotEquip_composeDef& recipe, const Item* from) {
    constexpr int32_t kFirstGrade = 2;
    const int32_t id = recipe.GetComposeItemIDByCareer(Career());
    if (id == 0) return nullptr;
    if (from) return EquipComposeManager::Grown(*from, id);
    auto item = std::make_shared<Item>(id);
    // A new piece has at least grade 2: a recipe quality of 0 gives 2, one of 4 stays 4.
    item->HotEquipQualityChange(std::max(recipe.m_quality, kFirstGrade));
    return item;
}

std::string Text(const HotEquip_qualityDef& grade) {
    std::string text;
    for (const std::string& line : EquipComposeManager::GetHotEquipAttByDef(grade, "FFFABC", "#better"))
        text += (text.empty() ? "" : "\n") + line;
    return text;
}
}  // namespace

bool mHotEquipCompseData::IsSame(const mHotEquipCompseData& other) const {
    // Pieces are compared by id, since a rebuilt list may hold other objects for the same piece; a
    // line without a piece counts as id 0.
    const auto id = [](const auto& data) { return data.mNeedEquip ? data.mNeedEquip->ID() : 0; };
    return mDef == other.mDef && id(*this) == id(other);
}

// ---- The page

void HotEquipCompose::OnClickCompose() { Show(Type::HotItemComposeEquip); }
void HotEquipCompose::OnClickMode(SceneObject* mode) {
    for (std::size_t i = 0; i < m_modes.size(); ++i) {
        // The buttons stand in the order of the modes, which are numbered from 1: the first button
        // gives mode 1. Show uses the same rule to mark the button.
        if (&m_modes[i]->Object() == mode) Show(static_cast<Type>(i + 1));
    }
}
void HotEquipCompose::Show(Type type) {
    mType = type;
    for (std::size_t i = 0; i < m_modes.size(); ++i) m_modes[i]->SetQuietly(type == static_cast<Type>(i + 1));
    // The choice of the former mode must not carry over. Clearing it first also keeps Refresh from
    // taking it for a piece that has vanished.
    m_chosen.reset();
    Refresh();
    Helpers::ShowFromStart(mHotEquipItems.front()->Object());
}

std::vector<Line> HotEquipCompose::Lines() const {
    std::vector<Line> lines;
    const ItemList carried = Bag().GetPackageQualityItem(Item_Quality::Hot);
    // Raising offers worn pieces before carried ones, giving back just the carried ones. These
    // lines have no recipe, which is how ShowLine and the button tell them apart.
    if (mType == Type::UpGrade) {
        for (const auto& worn : WornPieces()) {
            if (worn->Quality() == Item_Quality::Hot) lines.push_back({nullptr, worn});
        }
    }
    if (mType == Type::UpGrade || mType == Type::Recovery) {
        for (const auto& piece : carried) lines.push_back({nullptr, piece});
        return lines;
    }
    std::vector<const HotEquip_composeDef*> recipes;
    for (const HotEquip_composeDef& recipe : HotEquip_composeDefManager::instance().data()) {
        // Raising a piece by a recipe reads the product of the player's own career straight from
        // the table; the range check keeps that index between 1 and 3. Other modes leave the
        // choice to GetComposeItemIDByCareer.
        const bool isOwnOnly = mType == Type::HotItemAndHotEquipComposeEquip && Career() >= 1 && Career() <= 3;
        const bool isForOthers =
            (isOwnOnly ? recipe.mComposeItemID[Career()] : recipe.GetComposeItemIDByCareer(Career())) == 0;
        if (recipe.m_type == mType && !isForOthers) recipes.push_back(&recipe);
    }
    const auto addFor = [&lines](const HotEquip_composeDef* recipe, const ItemList& pieces) {
        // Adds a line for each matching piece, so two pieces of the same kind can be chosen
        // separately.
        for (const auto& piece : pieces) {
            if (piece->ItemID() == recipe->mNeedEquipID) lines.push_back({recipe, piece});
        }
    };
    for (const HotEquip_composeDef* recipe : recipes) {
        if (mType != Type::HotItemAndHotEquipComposeEquip) {
            // A recipe for equipment that isn't marked to be shown appears once the bag holds the
            // item it needs.
            const bool isKnown = mType == Type::HotItemComposeHotItem || recipe->m_show == 1 ||
                                 !Bag().GetPackageIDItem(recipe->mNeedItemID).empty();
            if (isKnown) lines.push_back({recipe, nullptr});
        } else if (recipe->m_show == 1) {
            // A recipe marked to be shown gets a sample of the needed piece, so it is listed even
            // if the player has none.
            lines.push_back({recipe, std::make_shared<Item>(recipe->mNeedEquipID)});
        } else {
            addFor(recipe, WornPieces());
        }
    }
    // A second pass puts carried pieces behind the samples and worn pieces of all recipes.
    if (mType == Type::HotItemAndHotEquipComposeEquip) {
        for (const HotEquip_composeDef* recipe : recipes) addFor(recipe, carried);
    }
    return lines;
}

void HotEquipCompose::Refresh() {
    mHotList = Lines();
    // In these two modes the lines hold a recipe and no piece, so the row shows what would be
    // made. Other rows show the piece itself.
    const bool showsResult = mType == Type::HotItemComposeEquip || mType == Type::HotItemComposeHotItem;
    const EquipMents& worn = *Helpers::playerData().m_equips;
    const auto idOf = [](const Line& line) {
        return (line.mDef ? line.mDef->m_id : 0) + (line.mNeedEquip ? line.mNeedEquip->ID() : 0);
    };
    Helpers::ShowRows(mHotEquipItems, mHotList, idOf, [&](GridItem& row, const Line& line) {
        const std::shared_ptr<Item> shown = showsResult ? Made(*line.mDef, nullptr) : line.mNeedEquip;
        row.SetData(shown, shown && worn.WearEquipContains(shown->ID()));
        row.SetCanUp(false);
        if (shown && shown->GetItemType() != ITEM_TYPE::EQUIP_ITEM) row.m_level->SetText("");
        // The line is captured by value, because mHotList is replaced by the next Refresh.
        row.onTouched = {this, [this, line] { HotEquipChange(line); }};
    });
    const auto chosen =
        std::ranges::find_if(mHotList, [this](const Line& line) { return m_chosen && line.IsSame(*m_chosen); });
    if (chosen == mHotList.end()) {
        // The chosen line has vanished, for example because its piece was used up, and the first
        // line takes its place. The flag makes the button wait until the player touches a line, so
        // that a repeated click does not use up a piece he did not pick. Giving back asks first
        // anyway and does without it.
        m_waitsForTouch = m_chosen.has_value() && mType != Type::Recovery;
        m_chosen = mHotList.empty() ? std::nullopt : std::optional(mHotList.front());
    } else {
        // Takes the new line, whose piece may be a newer object. The flag is left as it is:
        // finding an automatic choice again is not a touch.
        m_chosen = *chosen;
    }
    ShowLine();
}

void HotEquipCompose::HotEquipChange(const Line& line) {
    m_chosen = line;
    m_waitsForTouch = false;
    ShowLine();
}

void HotEquipCompose::ShowLine() {
    // Relies on row i showing line i, as Refresh has laid them out.
    for (std::size_t i = 0; i < mHotList.size(); ++i)
        mHotEquipItems[i]->Object().Get<Toggle>()->SetQuietly(m_chosen && mHotList[i].IsSame(*m_chosen));
    const bool isRecipe = m_chosen && m_chosen->mDef;
    m_result->SetActive(m_chosen.has_value());
    m_composeObj->SetActive(isRecipe);
    m_recoveryObj->SetActive(m_chosen && mType == Type::Recovery);
    m_upGrade->SetActive(m_chosen && mType == Type::UpGrade);
    m_needEquip->Object().SetActive(isRecipe && m_chosen->mNeedEquip);
    m_composeOrRecoveryBtn->Object().SetActive(m_chosen.has_value());
    // Common state comes first; the functions below may then set a limit text or hide the button
    // again. They must run after this.
    m_limitLabel->SetText("");
    if (!m_chosen) return m_newHotEquip->Show(nullptr);
    if (isRecipe) return ShowRecipe(*m_chosen->mDef);
    m_newHotEquip->Show(m_chosen->mNeedEquip);
    mType == Type::Recovery ? ShowReturn() : ShowUpgrade();
}

void HotEquipCompose::ShowRecipe(const HotEquip_composeDef& recipe) {
    constexpr int32_t kNeedsRebirths = 606807602, kRaise = 606807603, kCompose = 606806002;
    const std::shared_ptr<Item>& piece = m_chosen->mNeedEquip;
    const std::shared_ptr<Item> made = Made(recipe, piece.get());
    // Too few rebirths replace the button with the requirement, while the product and the
    // materials stay visible.
    const bool isTooEarly = Helpers::playerData().m_zsLevel < recipe.m_need_zhuansheng;
    m_composeOrRecoveryBtn->Object().SetActive(!isTooEarly);
    if (isTooEarly) m_limitLabel->SetText(Helpers::Language(kNeedsRebirths, recipe.m_need_zhuansheng));
    m_composeOrRecoveryBtn->m_label->SetText(Helpers::Language(piece ? kRaise : kCompose));
    m_newHotEquip->Show(made);
    if (piece) m_needEquip->SetData(piece, false);
    const bool isEquipment = made && made->GetItemType() == ITEM_TYPE::EQUIP_ITEM;
    if (!isEquipment) m_newHotEquip->m_detail->SetText("");
    m_gain->Object().SetActive(isEquipment);
    // With a piece the gain compares it to what it becomes; without one it shows the new piece
    // alone.
    if (isEquipment) m_gain->Show(piece ? *piece : *made, piece ? made.get() : nullptr);
    m_note->SetText(made && !isEquipment ? Replace(made->Description(), "/n", "\n") : "");
    m_needItem->Object().SetActive(recipe.mNeedItemID != 0);
    if (recipe.mNeedItemID != 0) m_needItem->Set(recipe.mNeedItemID, recipe.mNeedItemNum);
}

void HotEquipCompose::ShowReturn() {
    constexpr int32_t kGiveBack = 606806003;
    const HotEquip_recoverDef* def = EquipComposeManager::RecoveryOf(*m_chosen->mNeedEquip);
    // Without a row in the table nothing is listed; RecoveryOf has logged the missing id.
    Prop::ShowAll(mRecoveryItem, Rewards::OfPairs(def ? def->m_item : ""));
    m_composeOrRecoveryBtn->m_label->SetText(Helpers::Language(kGiveBack));
}

void HotEquipCompose::ShowUpgrade() {
    constexpr int32_t kRaise = 606807609;
    const HotEquip_qualityDef* grade = EquipComposeManager::QualityOf(*m_chosen->mNeedEquip);
    // The next grade is named by the present one, so a piece without a known grade has no next one
    // either.
    const HotEquip_qualityDef* next =
        grade ? HotEquip_qualityDefManager::instance().GetDataByID(grade->m_next_id) : nullptr;
    const std::string now = grade ? Text(*grade) : "";
    m_nowAttribute->SetText(now);
    m_none->SetActive(now.empty());
    m_next->SetActive(next != nullptr);
    // The highest grade is one that is known but has no successor. With an unknown grade neither
    // this nor the next grade is shown.
    m_max->SetActive(grade && !next);
    m_composeOrRecoveryBtn->Object().SetActive(next != nullptr);
    m_composeOrRecoveryBtn->m_label->SetText(Helpers::Language(kRaise));
    if (!next) return;
    Meaning::Set(m_composeOrRecoveryBtn->Object(), next->m_id);
    m_nextAttribute->SetText(Text(*next));
    int32_t item = 0, number = 0;
    // The price of the step stands in the row of the present grade, not of the next. grade can't
    // be null here, since next was found through it.
    Cells::Pair(grade->m_consume, item, number);
    m_useItem->Set(item, number);
}

void HotEquipCompose::OnClickComposeEquip() {
    constexpr int32_t kChooseFirst = 800006;
    if (!m_chosen) return;
    if (m_waitsForTouch) return Helpers::Say(kChooseFirst);
    const Item* piece = m_chosen->mNeedEquip.get();
    // A line with a recipe is composed, with its piece or with null when made from items alone.
    // Lines without a recipe hold a piece, so it can be dereferenced below.
    if (m_chosen->mDef) return EquipComposeManager::RequestHotEquipCompose(*m_chosen->mDef, piece);
    if (mType == Type::UpGrade) return EquipComposeManager::RequestHotEquipUpGrade(*piece);
    // Giving back can't be undone and is the one request here that goes through a question first.
    EquipComposeManager::AskToGiveBack(*piece, &EquipComposeManager::RequestHotEquipRecovery);
}

void HotEquipCompose::ShowRules() {
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(606807604));
}
