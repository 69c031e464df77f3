/*
 * Answers questions about the five treasures from the config tables and from two maps, which hold
 * the level and the purity that each treasure has now. Both maps keep pointers to table rows and
 * are filled from the server's messages, so before the first one Find and PurityOf give null and
 * nothing can rise. CanRise asks silently whether the next level can be paid for, while Check,
 * which the requests call, opens an offer for whatever lacks.
 */
#include "features/cimelia/cimelia_data_mgr.h"

#include "config/settings.h"
#include "features/item_card/goods_tips.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/unlock_functions.h"
#include "items/item.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

// HasReminder sits in a lambda, so each call works the answer out again from the current levels
// and goods.
static const RedDotRule s_reminder{XRedDotEnum::CimeliaFun, Function_Type::BloodJade_Fun,
                                   [] { return UICimeliaDataMgr::instance().HasReminder(); }};

namespace {
struct Treasure {
    CimeliaType type;
    int32_t name, rules, money;
    Function_Type feature;
};
// Of searches by type, so the rows may stand in any order. A new treasure needs a row here and an
// entry in kTypes, which the reminder and the window walk through.
constexpr Treasure kTreasures[] = {
    {CimeliaType::BloodJade, 302100003, 302102017, 80000017, Function_Type::BloodJade_Fun},
    {CimeliaType::Aegis, 302100004, 302102018, 80000018, Function_Type::Aegis_Fun},
    {CimeliaType::Office, 302100005, 302102019, 80000019, Function_Type::Office_Fun},
    {CimeliaType::DragonSpirit, 302100006, 302102020, 80000020, Function_Type::DragonSpirit_Fun},
    {CimeliaType::GoldBook, 400003002, 400003001, 80000012, Function_Type::GoldBook_Fun}};
const Treasure* Of(CimeliaType type) {
    const auto found = std::ranges::find(kTreasures, type, &Treasure::type);
    return found == std::end(kTreasures) ? nullptr : found;
}
}  // namespace

// A finished step shows ten stars and not none: level 10 gives 10, level 11 gives 1, level 0 gives
// 0.
int32_t UICimeliaDataMgr::StarsOf(int32_t level) {
    const int32_t stars = level % m_StepsStar;
    return stars == 0 && level > 0 ? m_StepsStar : stars;
}
std::string UICimeliaDataMgr::StepSprite(int32_t step) {
    constexpr int32_t kBadge = 302102021;
    return step > 0 ? Helpers::Language(kBadge, step) : "";
}
std::string UICimeliaDataMgr::GetName(CimeliaType type) {
    const Treasure* treasure = Of(type);
    return treasure ? Helpers::Language(treasure->name) : "";
}
int32_t UICimeliaDataMgr::RulesOf(CimeliaType type) { return Of(type) ? Of(type)->rules : 0; }
int32_t UICimeliaDataMgr::CimeliaId(CimeliaType type) { return Of(type) ? Of(type)->money : 0; }
bool UICimeliaDataMgr::IsUnlocked(CimeliaType type, bool show) {
    const Treasure* treasure = Of(type);
    return UnlockFunctionManager::IsUnlockByFunctionType(treasure ? treasure->feature : Function_Type::BloodJade_Fun,
                                                         show);
}

const CimeliaDef* UICimeliaDataMgr::Find(CimeliaType type) const {
    const auto found = curCimeliaData.find(type);
    return found == curCimeliaData.end() ? nullptr : found->second;
}
// The rows come in table order, and ChangePage in the window relies on that order rising by level
// when it turns a count into an index.
std::vector<const CimeliaDef*> UICimeliaDataMgr::StepsOf(const CimeliaDef& def) {
    std::vector<const CimeliaDef*> steps;
    for (const CimeliaDef& each : CimeliaDefManager::instance().data()) {
        if (each.m_type == def.m_type && each.m_career == def.m_career && each.m_level % m_StepsStar == 0)
            steps.push_back(&each);
    }
    return steps;
}

// ---- Purity

const UICimeliaDataMgr::Purity* UICimeliaDataMgr::PurityOf(CimeliaType type) const {
    // InitData can leave an entry without a def. That counts as no purity here, so callers may
    // read def from any result that isn't null.
    const auto found = m_purity.find(type);
    return found == m_purity.end() || !found->second.def ? nullptr : &found->second;
}
bool UICimeliaDataMgr::IsPure(CimeliaType type) const {
    const Purity* purity = PurityOf(type);
    const CimeliaDef* def = Find(type);
    return purity && def && def->m_level >= purity->unlockLevel;
}
void UICimeliaDataMgr::SetPurity(const Cimelia_purityDef& def) {
    // Only the row changes, and the unlockLevel set by InitData stays. The address is kept, so def
    // has to be a row of the table and not a passing copy.
    m_purity[static_cast<CimeliaType>(def.m_type)].def = &def;
}

AttributeValues UICimeliaDataMgr::Purified(AttributeValues values, int32_t tenThousandths) {
    constexpr int64_t kWhole = 10000;
    for (auto each = values.begin(); each != values.end(); ++each) {
        const int64_t value = each->second;
        // Rounds the added share up: 101 with 500 ten-thousandths gives (50500 + 9999) / 10000 =
        // 6, so 107. A share of 0 adds nothing, because 9999 / 10000 is 0. The product is taken in
        // 64 bits, as it can outgrow 32.
        each.value() += static_cast<int32_t>((value * tenThousandths + kWhole - 1) / kWhole);
    }
    return values;
}
// The level may be one that is not reached yet: the window passes later ones too, and they get the
// present purity of the same treasure.
AttributeValues UICimeliaDataMgr::ValuesOf(const CimeliaDef& def) const {
    const Purity* purity = PurityOf(static_cast<CimeliaType>(def.m_type));
    return Purified(AttributesOf(def, def.m_career), purity ? purity->def->m_increase_attribute : 0);
}

// ---- What a step takes

// Only the first pair counts.
StepCost UICimeliaDataMgr::CostOf(const CimeliaDef& def) {
    const std::vector<StepCost::Line> lines = StepCost::Read(def.m_cost).Lines();
    return lines.empty() ? StepCost() : StepCost::Of(lines.front().item, lines.front().number);
}
bool UICimeliaDataMgr::CanRise(CimeliaType type) const {
    const CimeliaDef* def = Find(type);
    // Uses IsCovered and not Check, because a reminder must not open an offer.
    return def && def->m_next_id != 0 && IsUnlocked(type, false) && CostOf(*def).IsCovered();
}
bool UICimeliaDataMgr::HasReminder() const {
    return std::ranges::any_of(kTypes, [this](CimeliaType type) { return CanRise(type); });
}

namespace {
// The pack of a treasure's money that is offered for what is missing: the first of which fewer than ten do.
std::optional<StepCost::Line> PackFor(CimeliaType type, int64_t missing) {
    constexpr int64_t kTooMany = 10;
    std::optional<StepCost::Line> pack;
    for (const auto& row : ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::CimeliaOneKeyBuy)) {
        if (row.size() < 4 || row[0] != static_cast<int32_t>(type) || row[2] < 1) continue;
        // Whole packs, rounded up. With 95 missing, packs of 10 take (95 + 9) / 10 = 10, which is
        // too many, so the next row is tried; packs of 50 take 144 / 50 = 2 and end the search. If
        // no row gets below ten, the last usable one stands.
        pack = StepCost::Line{row[1], (missing + row[2] - 1) / row[2]};
        if (pack->number < kTooMany) break;
    }
    return pack;
}

void OfferMoney(CimeliaType type, int64_t missing) {
    constexpr int32_t kTooFew = 900220, kNo = 70002, kWhere = 901091;
    if (const auto pack = PackFor(type, missing))
        return UIHelper::QuickToBuy(pack->item, Item(pack->item).Name(), static_cast<int32_t>(pack->number), 0, false);
    // The hint is answered later, so the lambda shares ownership of the item.
    const auto item = std::make_shared<Item>(UICimeliaDataMgr::CimeliaId(type));
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(
        HintType::Question, Helpers::Language(kTooFew, item->Name()), Helpers::Language(kNo), &UICommonHint::Close,
        Helpers::Language(kWhere), [item] {
            UICommonHint::Close();
            UIManager::instance().OpenUI<UIGoodsTips>()->ShowGoodsTips(ShowGoodTipsType::SHOW_COMPER, item, true);
        });
}
}  // namespace

bool UICimeliaDataMgr::Check(CimeliaType type, const StepCost& cost) const {
    const auto lack = cost.Lack();
    if (!lack) return true;
    const int64_t held = StepCost::Held(lack->item);
    // The lack names the full number needed, so what is held is taken off before packs are
    // counted. The other branch hands over both numbers instead.
    if (lack->item == CimeliaId(type))
        OfferMoney(type, lack->number - held);
    else
        UIHelper::QuickToBuy(lack->item, Item(lack->item).Name(), static_cast<int32_t>(lack->number),
                             static_cast<int32_t>(held), false);
    return false;
}
