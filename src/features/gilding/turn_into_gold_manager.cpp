/*
 * Works out what a gilded part is worth, costs and looks like from its table row and its level,
 * and holds the results for the player. InitData builds the whole list from the server's levels;
 * UpdateData later rewrites one entry in place, so a Part handed out by Find follows along.
 * TurnIntoGold looks at the material first and either offers to buy it or passes the part to
 * GildingRequests. No level rises at that point: that waits for the server's answer.
 */
#include "features/gilding/turn_into_gold_manager.h"

#include "config/cells.h"
#include "config/forging_tables.h"
#include "features/gilding/gilding_requests.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/unlock_functions.h"
#include "ui/ui_helper.h"
#include "units/unit_records.h"

namespace {
constexpr int32_t kAttack = 100;  // that of the player's career

std::string AttributeName(int32_t kind) {
    static const std::map<int32_t, int32_t> names{{14, 30007}, {15, 30008}, {16, 30011}, {17, 30006}, {22, 50006},
                                                  {26, 30009}, {27, 50007}, {28, 30010}, {29, 30012}};
    constexpr int32_t kAttacks[] = {30001, 30002, 30005};
    const int32_t career = Helpers::playerInfo().m_career;
    // Careers count from 1, so career 2 takes kAttacks[1], which is 30002. Outside 1 to 3 the name
    // is empty, and the index stays in range.
    if (kind == kAttack) return career >= 1 && career <= 3 ? Helpers::Language(kAttacks[career - 1]) : "";
    const auto found = names.find(kind);
    return found == names.end() ? "" : Helpers::Language(found->second);
}

const RedDotRule s_gilding{XRedDotEnum::TurnIntoGold, Function_Type::Turnintogold_Fun,
                           [] { return TurnIntoGoldManager::instance().SetRedDotReminder(); }};
}  // namespace

TURN_INTO_GOLD::TURN_INTO_GOLD(const TurnintogoldDef& row, int32_t atLevel) : def(&row), level(atLevel) {
    const std::vector<std::string> values = Split(row.m_attribValue, ';');
    // A level outside the table keeps the defaults: empty text, no fighting, quality 1 and not
    // isMax. The page relies on this when it asks for the level after the last.
    if (level < 0 || level > std::ssize(values)) return;
    const bool isAttack = row.m_addAttribute == kAttack;
    if (level > 0) {
        // Values begin with level 1, which reads values[0]; level 0 has none and skips this block.
        const std::string& value = values[static_cast<std::size_t>(level) - 1];
        addattribute1 = Cells::Place(value, 0);
        if (isAttack) addattribute2 = Cells::Place(value, 1);
        // An attack of 10,20 gives (10 + 20) * 3 * 10 = 900, a plain 50 gives 50 * 10 * 10 = 5000.
        fighting = static_cast<float>(isAttack ? (addattribute1 + addattribute2) * 3 : addattribute1 * 10) * 10;
        const std::vector<int32_t> qualities = Cells::Places(row.m_quality, ';', 1);
        // With fewer qualities than levels the last one holds: level 3 and two qualities give
        // index min(3, 2) - 1 = 1.
        quality = qualities[std::min(static_cast<std::size_t>(level), qualities.size()) - 1];
    }
    Attributestr =
        Format(isAttack ? "{0}:{1}-{2}" : "{0}:{1}", AttributeName(row.m_addAttribute), addattribute1, addattribute2);
    isMax = level == std::ssize(values);
}

int32_t TURN_INTO_GOLD::CostOf(const std::vector<int32_t>& costs) const {
    // Levels 0 and 1 both give index 0 and level 2 gives 1. Beyond the end the last price holds,
    // so a finished part still has one.
    const auto index = static_cast<std::size_t>(std::max(level - 1, 0));
    return costs.empty() ? 0 : costs[std::min(index, costs.size() - 1)];
}
int32_t TURN_INTO_GOLD::CostItem() const { return CostOf(def->mCostItemID); }
int32_t TURN_INTO_GOLD::CostNumber() const { return CostOf(def->mCostItemNum); }

void TurnIntoGoldManager::InitData(const std::map<int32_t, int32_t>& levels) {
    mTurnIntoGoldList.clear();
    for (const TurnintogoldDef& def : TurnintogoldDefManager::instance().data()) {
        // The table decides which parts exist: a level for a part without a row is dropped.
        const auto found = levels.find(def.m_part);
        mTurnIntoGoldList.push_back(std::make_shared<TURN_INTO_GOLD>(def, found == levels.end() ? 0 : found->second));
    }
}

TurnIntoGoldManager::Part TurnIntoGoldManager::Find(int32_t part) const {
    const auto found =
        std::ranges::find_if(mTurnIntoGoldList, [&](const Part& each) { return each->def->m_part == part; });
    return found == mTurnIntoGoldList.end() ? nullptr : *found;
}

TurnIntoGoldManager::Part TurnIntoGoldManager::UpdateData(int32_t part, int32_t level) {
    Part found = Find(part);
    // The whole entry is worked out again, so value, quality and isMax can't lag behind the level.
    if (found) *found = TURN_INTO_GOLD(*found->def, level);
    return found;
}

void TurnIntoGoldManager::TurnIntoGold(int32_t part) {
    const Part found = Find(part);
    // Spares a request that can't be paid. OnGilded makes the same offer if the server finds too
    // few after all.
    if (found && UIHelper::GetItemNumber(found->CostItem()) < found->CostNumber()) return OfferMaterial(*found);
    GildingRequests::Gild(part);
}

void TurnIntoGoldManager::OfferMaterial(const TURN_INTO_GOLD& part) {
    UIHelper::QuickToBuy(part.CostItem(), part.CostNumber(), UIHelper::GetItemNumber(part.CostItem()));
}

int32_t TurnIntoGoldManager::GetFighting() const {
    float sum = 0;
    for (const Part& part : mTurnIntoGoldList) sum += part->fighting;
    return ToInt(sum);
}

std::string TurnIntoGoldManager::GetQualitySprite(int32_t quality) {
    constexpr const char* kSprites[] = {"Level_Lv", "Level_Lan", "Level_Zi", "Level_Jin", "Level_Hong"};
    // Qualities 2 to 6 become indices 0 to 4; quality 1, that of a part at level 0, has no
    // picture.
    return quality >= 2 && quality <= 6 ? kSprites[quality - 2] : "";
}

bool TurnIntoGoldManager::SetRedDotReminder() const {
    return std::ranges::any_of(mTurnIntoGoldList, [](const Part& part) {
        // isMax has to be asked first, because a finished part still names its last price and
        // would keep the dot lit.
        return !part->isMax && UIHelper::GetItemNumber(part->CostItem()) >= part->CostNumber();
    });
}
