/*
 * Keeps the player's costumes by kind and works out what can be raised, taken apart or added up.
 * RequestData lists what the tables offer for his class and sex and asks the server; InitData lays
 * the owned ones over that list, one entry to a suit. An answer to RequestData begins the lists
 * anew, while a state that comes without it is merged into them. The essence total arrives
 * separately, through ReceiveJingHua. Both receivers end with PlayerChanges::Note, and the red
 * dots, costs and sums are worked out from the stored state when asked for.
 */
#include "features/fashion/shi_zhuang_manager.h"

#include "config/appearance_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "items/item_manager.h"
#include "player/player_changes.h"
#include "player/player_data.h"
#include "units/unit_records.h"

static const Step s_leaveRole{LeaveRole::ShiZhuangManager, &ShiZhuangManager::Renew};
static const Inquiry s_enterRole{EnterRole::ShiZhuangManager, [] { ShiZhuangManager::instance().RequestData(); }};

namespace {
using enum ShiZhuang_Type;
bool CanRise(ShiZhuang_Type type) { return ShiZhuangManager::instance().GetCanStarUp(type); }
constexpr Function_Type kFeature = Function_Type::ShiZhuang_Fun;
const RedDotRule s_clothes{XRedDotEnum::ShiZhuangEquip, kFeature, [] { return CanRise(Equip); }},
    s_weapons{XRedDotEnum::ShiZhuangWeapon, kFeature, [] { return CanRise(Weapon); }},
    s_rings{XRedDotEnum::ShiZhuangRing, kFeature, [] { return CanRise(Ring); }},
    s_all{XRedDotEnum::ShiZhuang,
          kFeature,
          {XRedDotEnum::ShiZhuangEquip, XRedDotEnum::ShiZhuangWeapon, XRedDotEnum::ShiZhuangRing}};
}  // namespace

// An owned entry carries no activation row, as InitData leaves it null, so its own row gives the
// cost of the next star. An unowned one without an activation row falls back to its own row, too.
StepCost ShiZhuangInfo::NextCost() const {
    return !isOwned && mActiveDef ? StepCost::Of(mActiveDef->m_consumeID, mActiveDef->m_consumeNum)
                                  : StepCost::Of(mDef->m_consumeID, mDef->m_consumeNum);
}
bool ShiZhuangInfo::IsFull() const { return mDef->m_next_id == 0; }

// ---- What there is

// After a lost link he still sees what is his.
void ShiZhuangManager::RequestData() {
    if (m_costumes.empty()) ListOffered();
    // Tells the next InitData to start from the bare offer; without it, entries that the server no
    // longer names would stay as they were.
    m_isAsking = true;
    AskServer();
}

void ShiZhuangManager::ListOffered() {
    m_costumes.clear();
    const GamePlayerInfo& player = Helpers::playerInfo();
    for (const Fashionable_sortDef& row : Fashionable_sortDefManager::instance().data()) {
        const bool isForSex = row.m_usesex == static_cast<int32_t>(Sex_Type::NoneSex) || row.m_usesex == player.m_sex;
        if (row.m_usecareer != player.m_career || !isForSex) continue;
        const auto type = static_cast<ShiZhuang_Type>(row.m_type);
        if (std::ranges::find(m_kinds, type) == m_kinds.end()) m_kinds.push_back(type);
        for (const int32_t id : TableHelper::GetIntArray(row.m_sort)) {
            if (const FashionableDef* def = FashionableDefManager::instance().GetDataByID(id))
                AddInfoCheck(type, {def, Fashion_activeateDefManager::instance().GetDataByID(id)});
        }
    }
}

// One entry for each costume, in its place.
void ShiZhuangManager::AddInfoCheck(ShiZhuang_Type type, const ShiZhuangInfo& info) {
    Costumes& costumes = m_costumes[type];
    // The suit is compared and not the row id, since each star has a row of its own: owned row 12
    // replaces offered row 11 if both are of suit 1.
    const auto old = std::ranges::find_if(
        costumes, [&](const ShiZhuangInfo& each) { return each.mDef->m_suit_id == info.mDef->m_suit_id; });
    // Both branches have to be void, as push_back returns nothing; hence the cast around the
    // assignment.
    old == costumes.end() ? costumes.push_back(info) : void(*old = info);
}

void ShiZhuangManager::InitData(std::vector<std::pair<int32_t, bool>> owned,
                                std::vector<std::pair<int32_t, int32_t>> levels) {
    if (std::exchange(m_isAsking, false)) ListOffered();
    // Levels are replaced on every call, but costumes only after a request, so a caller has to
    // pass all the levels each time.
    m_levels.clear();
    for (const auto& [id, exp] : levels) {
        const Fashion_levelDef* def = Fashion_levelDefManager::instance().GetDataByID(id);
        if (def) m_levels.emplace(def->m_type, Level{def, exp});
    }
    for (const auto& [id, isWorn] : owned) {
        if (const FashionableDef* def = FashionableDefManager::instance().GetDataByID(id))
            AddInfoCheck(static_cast<ShiZhuang_Type>(def->m_type), {def, nullptr, true, isWorn});
        else
            DebugHelper::LogError(DebugTypeEnum::GameLogicLog, Format("fashionable id:{0}找不到配置！", id));
    }
    // Noted last, so that whoever redraws on it finds the lists complete.
    PlayerChanges::Note();
}

const ShiZhuangManager::Costumes& ShiZhuangManager::GetShowEquipListWithType(ShiZhuang_Type type) const {
    // Static, because a reference to it is handed out.
    static const Costumes kNone;
    const auto found = m_costumes.find(type);
    return found == m_costumes.end() ? kNone : found->second;
}
ShiZhuangManager::Level ShiZhuangManager::GetFashionLevelInfoWithType(ShiZhuang_Type type) const {
    const auto found = m_levels.find(static_cast<int32_t>(type));
    return found == m_levels.end() ? Level() : found->second;
}

bool ShiZhuangManager::GetCanStarUp(ShiZhuang_Type type) const {
    if (std::ranges::any_of(GetShowEquipListWithType(type), &ShiZhuangInfo::IsReady)) return true;
    const Fashion_levelDef* level = GetFashionLevelInfoWithType(type).def;
    return m_prime > 0 && level && level->m_next_id != 0;
}

void ShiZhuangManager::ReceiveJingHua(int32_t prime) {
    const int32_t more = prime - std::exchange(m_prime, prime);
    // The flag stands first in the condition so that even a first total of 0 clears it; otherwise
    // the gain after that would go untold. From 100 to 90, more is -10 and the text says 10.
    if (!std::exchange(m_isFirst, false) && more != 0)
        Helpers::Say(Format(more > 0 ? "获得：精华x{0}" : "消耗：精华x{0}", std::abs(more)));
    PlayerChanges::Note();
}

// Each stack once, whoever else could have used it.
ItemList ShiZhuangManager::GetCanResloveItemList() const {
    ItemList items;
    for (const ShiZhuang_Type type : {Equip, Weapon, Ring}) {
        for (const ShiZhuangInfo& costume : GetShowEquipListWithType(type)) {
            if (!costume.isOwned || !costume.IsFull()) continue;
            // The row of the last star still names a material although no star follows; stacks of
            // it are what is left over.
            for (const auto& stack : Helpers::playerData().m_items->GetPackageIDItem(costume.mDef->m_consumeID)) {
                if (std::ranges::find(items, stack) == items.end()) items.push_back(stack);
            }
        }
    }
    return items;
}

// ---- What it adds

AttributeValues ShiZhuangManager::ValuesOf(const FashionableDef& def) {
    using enum Attribute_Type;
    constexpr Attribute_Type kAttacks[][2] = {
        {Min_PhyAttack, Max_PhyAttack}, {Min_MagAttack, Max_MagAttack}, {Min_TasAttack, Max_TasAttack}};
    AttributeValues values = AttributesOf(def);
    for (int32_t career = 1; career <= std::ssize(kAttacks); ++career) {
        // For class 2 the physical and Tas pairs go and the magic pair stays. A class outside 1 to
        // 3 would lose all three.
        if (career == Helpers::playerInfo().m_career) continue;
        for (const Attribute_Type each : kAttacks[career - 1]) values.erase(each);
    }
    return values;
}

// Also what is 0, so that the rows keep their places.
AttributeLines::List ShiZhuangManager::GetAllAttribute(ShiZhuang_Type type) const {
    using enum Attribute_Type;
    AttributeValues sum;
    for (const ShiZhuangInfo& costume : GetShowEquipListWithType(type)) {
        if (!costume.isOwned) continue;
        for (const auto& [attribute, value] : ValuesOf(*costume.mDef)) sum[attribute] += value;
    }
    const Fashion_levelDef* level = GetFashionLevelInfoWithType(type).def;
    // m_attribute_add counts in ten-thousandths: 500 gives 0.05, so a sum of 200 becomes 210.
    // Without a level record nothing is added.
    const float more = static_cast<float>(level ? level->m_attribute_add : 0) * 0.0001f;
    const auto text = [&](Attribute_Type attribute) {
        const auto value = static_cast<float>(sum[attribute]);
        return ToText(value + more * value);
    };
    const int32_t career = std::clamp(Helpers::playerInfo().m_career, 1, 3);
    // Relies on the enum holding Min and Max side by side, class by class: class 2 gives
    // Min_PhyAttack + 3, which has to be Max_MagAttack. The clamp keeps this within the three
    // pairs, and the minimum is read from one below.
    const auto top = static_cast<Attribute_Type>(static_cast<int32_t>(Min_PhyAttack) + 2 * career - 1);
    AttributeLines::List lines;
    for (const Attribute_Type attribute : {Max_HP, top, Phy_Defen, Mag_Defen, Hit_Rate, Lose_Rata, CRI, Resist}) {
        const std::string low =
            attribute == top ? text(static_cast<Attribute_Type>(static_cast<int32_t>(top) - 1)) + "-" : "";
        lines.push_back({attribute, Helpers::GetAttributeStringByType(attribute), low + text(attribute)});
    }
    return lines;
}
