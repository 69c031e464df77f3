/*
 * Fills an item from its table row and keeps its attributes in separate stores by source, such as
 * base, gems or strengthening. The row is read first, because the type and quality in it decide
 * which further steps apply. A change to one source rebuilds that store and leaves the others
 * alone. GetAttributeValue adds the sources up when asked and GetFightValue weighs the sums, so
 * neither result is cached. m_EquipStartID serves several kinds of items: as a star row, as the
 * grade of hot equipment or as the quality of a FABAO_ITEM.
 */
#include "items/item.h"

#include "config/cells.h"
#include "config/forging_tables.h"
#include "config/gem_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "units/unit_records.h"

namespace {
using A = Attribute_Type;

int32_t OwnCareer() { return Helpers::playerInfo().m_career; }

// Cells of equipment hold a list; its first number counts.
int32_t GetDefAttributeValue(const std::string& cell) { return ReadInt(Split(cell, ',').front()).value_or(0); }

// The end of an attack that stands before this one; the same for any other attribute.
A BottomOf(A type) {
    const bool isTop = type == A::Max_PhyAttack || type == A::Max_MagAttack || type == A::Max_TasAttack;
    return isTop ? static_cast<A>(static_cast<int32_t>(type) - 1) : type;
}

int32_t ValueIn(const AttributeValues& values, A type) {
    const auto found = values.find(type);
    return found == values.end() ? 0 : found->second;
}
}  // namespace

Stone_Item_Info::Stone_Item_Info(int32_t hole, int32_t kind, int32_t gem, int32_t isBound)
    : hole_id(hole), type(kind), strone_data_id(gem), bind(isBound) {
    if (const ItemDef* item = ItemDefManager::instance().GetDataByID(gem)) icon = item->m_bagicon;
    if (const StoneDef* stone = StoneDefManager::instance().GetDataByID(gem)) {
        desc = stone->m_desc;
        lv = ToText(stone->m_level);
    }
}

Item::Item(int32_t id, int32_t number) : m_ItemID(id), m_count(number) {
    AnalysisItemInfo(id);
    if (m_ItemType == ITEM_TYPE::EQUIP_ITEM) AnalysisItemAttribute();
}

Item::Item(const std::string& cell) : m_ItemID(0) {
    const std::vector<std::string> parts = Split(cell, ',');
    // Both early returns leave ItemID 0 and no row. The cell 5,0,1 ends this way, since its count
    // is below 1, and so does one with fewer than three parts.
    if (parts.size() < 3) return;
    const int32_t id = ReadInt(parts[0]).value_or(0), number = ReadInt(parts[1]).value_or(0);
    if (id == 0 || number < 1) return;
    m_ItemID = id;
    m_count = number;
    m_bind = ReadInt(parts[2]).value_or(0);
    AnalysisItemInfo(id);
    if (m_ItemType == ITEM_TYPE::EQUIP_ITEM) AnalysisItemAttribute();
}

const ItemDef& Item::Row() const {
    // Lives as long as the program, so the accessors can hand out references to its fields even
    // when there is no row.
    static const ItemDef none;
    return m_itemInfo ? *m_itemInfo : none;
}

// An id without a row leaves what was there.
void Item::AnalysisItemInfo(int32_t itemID) {
    if (const ItemDef* def = ItemDefManager::instance().GetDataByID(itemID)) {
        m_itemInfo = def;
        m_ItemType = static_cast<ITEM_TYPE>(def->m_type);
        m_quality = def->m_quality;
    } else {
        DebugHelper::LogError(DebugTypeEnum::RunningLog, Format("物品配置表错误:{0}", itemID));
    }
    if (m_ItemType == ITEM_TYPE::EQUIP_ITEM) {
        if (ZsLevel() > 0 && !Equip_rand_propDefManager::instance().GetDataByID(itemID)) {
            DebugHelper::LogError(DebugTypeEnum::RunningLog, Format("随机属性配置表错误:{0}", itemID));
        }
        // The grade of hot equipment starts at 2; a higher one that is there already stays.
        if (m_quality == Item_Quality::Hot) m_EquipStartID = std::max<int64_t>(m_EquipStartID, 2);
    } else if (m_ItemType == ITEM_TYPE::FABAO_ITEM) {
        // For this type the quality just read from the row gives way to the start id, so that both
        // fields agree.
        SetFaBaoQuality(static_cast<int32_t>(m_EquipStartID));
    }
}

std::string Item::ColoredName() const {
    return Helpers::GetStringByQuality(Name(), m_quality, static_cast<int32_t>(m_EquipStartID));
}

bool Item::IsForSkills() const {
    return detailtype() == ITEM_DETAIL_TYPE::SKILL_BOOK || UseType() == ITEM_USE_TYPE::SkillExpPill;
}

std::string Item::GetItemTypeToString() const {
    const ITEM_TYPE type = m_ItemType == ITEM_TYPE::OPTIONAL_ITEM ? ITEM_TYPE::CHEST_ITEM : m_ItemType;
    if (type < ITEM_TYPE::NORMAL_ITEM || type > ITEM_TYPE::FASHION_ITEM) return {};
    // The texts follow the order of the types: type 1 has text 210200000, type 2 the next one.
    return Helpers::Language(210199999 + static_cast<int32_t>(type));
}

std::string Item::GetEquipmentTypeToString() const {
    if (m_ItemType != ITEM_TYPE::EQUIP_ITEM) return {};
    switch (static_cast<EquipSlot>(Equipment())) {
        case EquipSlot::Head: return Helpers::Language(30020);
        case EquipSlot::Clothe: return Helpers::Language(30021);
        case EquipSlot::Belt: return Helpers::Language(30022);
        case EquipSlot::Bracelet: return Helpers::Language(30023);
        case EquipSlot::Ring: return Helpers::Language(30024);
        case EquipSlot::Medal: return Helpers::Language(30025);
        case EquipSlot::NeckLace: return Helpers::Language(30026);
        case EquipSlot::Boot: return Helpers::Language(30027);
        case EquipSlot::Weapon: return Helpers::Language(30028);
        default: return {};
    }
}

void Item::AnalysisItemAttribute() {
    m_baseAttribute.clear();
    const EquipmentDef* def = EquipmentDefManager::instance().GetDataByID(m_ItemID);
    if (!def) return;
    // Values of 0 or less get no entry. PreviewBaseStrongAttribute and ChangeBaseStrongAttribute
    // rely on that when they ask what the piece has.
    const auto add = [this](A type, const std::string& cell) {
        if (const int32_t value = GetDefAttributeValue(cell); value > 0) m_baseAttribute[type] = value;
    };
    // An attack counts when both of its ends are above 0: with a bottom of 0 and a top of 12
    // neither is entered.
    const auto addPair = [&](A top, const std::string& bottomCell, const std::string& topCell) {
        if (GetDefAttributeValue(bottomCell) <= 0 || GetDefAttributeValue(topCell) <= 0) return;
        add(BottomOf(top), bottomCell);
        add(top, topCell);
    };
    add(A::Max_HP, def->m_hp);
    addPair(A::Max_PhyAttack, def->m_phy_attack_bottom, def->m_phy_attack_top);
    addPair(A::Max_MagAttack, def->m_magic_attack_bottom, def->m_magic_attack_top);
    addPair(A::Max_TasAttack, def->m_dow_attack_bottom, def->m_dow_attack_top);
    add(A::Phy_Defen, def->m_phy_defence);
    add(A::Mag_Defen, def->m_magic_defence);
}

// A medal's first two kinds of values are its base, the others count as extra ones. An attack is one kind.
void Item::AssemblyMedalAttribute(int32_t itemID) {
    m_baseAttribute.clear();
    m_RandomAttribute.clear();
    const MedalDef* def = MedalDefManager::instance().GetDataByID(itemID);
    if (!def) return;
    const AttributeValues values = AttributesOf(*def);
    int32_t kinds = 0;
    for (const auto& [type, value] : values) {
        const A bottom = BottomOf(type);
        // A top end without its bottom is left out.
        if (!values.contains(bottom)) continue;
        // The top end doesn't raise the count, so it goes where its bottom went. If life, both
        // ends of an attack and a defence come in this order, the count runs 1, 2, 2, 3 and the
        // defence becomes an extra value.
        if (type == bottom) ++kinds;
        if (kinds <= 2) {
            m_baseAttribute[type] = value;
        } else {
            m_RandomAttribute.push_back({static_cast<int32_t>(type), value});
        }
    }
}

void Item::AssemblyStoneAttribute() {
    // The sum over the gems is built anew, since several of them may add to the same type.
    m_baseStoneAttribute.clear();
    for (const Stone_Item_Info& stone : m_stones) {
        const StoneDef* def = StoneDefManager::instance().GetDataByID(stone.strone_data_id);
        if (!def) continue;
        for (const auto& [type, value] : AttributesOf(*def)) m_baseStoneAttribute[type] += value;
    }
}

void Item::AnalysisItemStone(const Stone_Item_Info& stone) {
    const auto found = std::find_if(m_stones.begin(), m_stones.end(),
                                    [&](const Stone_Item_Info& each) { return each.hole_id == stone.hole_id; });
    if (found == m_stones.end()) {
        m_stones.push_back(stone);
    } else {
        // The type must be saved before erase ends the life of the element. A known hole keeps
        // this type, whatever the new data says.
        const int32_t type = found->type;
        m_stones.erase(found);
        m_stones.emplace_back(stone.hole_id, type, stone.strone_data_id, stone.bind);
    }
    AssemblyStoneAttribute();
}

void Item::RecastItemStone(int32_t id, int32_t type) {
    for (Stone_Item_Info& stone : m_stones) {
        // Gem 0 and bind 0 empty the hole, and the constructor starts the texts afresh. The hole
        // keeps its place in the list, unlike in AnalysisItemStone.
        if (stone.hole_id == id) stone = Stone_Item_Info(id, type, 0, 0);
    }
    AssemblyStoneAttribute();
}

void Item::AnalysisItemConsolidateAttribute() {
    if (m_ItemType != ITEM_TYPE::EQUIP_ITEM) return;
    // The row depends on use level, rebirths and consolidate level, so it has to be looked up
    // again whenever the last one changes.
    const int32_t key = JoinedKey({{UseLevel(), 2}, {ZsLevel(), 2}, {mConsolidate, 2}});
    mconsolidateDef = ConsolidateDefManager::instance().GetDataByID(key);
    // Below level 60 a missing row passes without a report. The pointer is null then and
    // GetAttributeValue adds nothing for it.
    if (!mconsolidateDef && UseLevel() >= 60) {
        DebugHelper::LogError(DebugTypeEnum::ResourseLog, "ConsolidateDef找不到配置ID:" + ToText(key));
    }
}

void Item::ItemConsolidateChange(int32_t consolidateLevel) {
    mConsolidate = consolidateLevel;
    AnalysisItemConsolidateAttribute();
}

void Item::AnalysisHotItemQualityAttribute() {
    if (m_ItemType != ITEM_TYPE::EQUIP_ITEM || m_quality != Item_Quality::Hot) return;
    // The grade stands in the thousands: grade 3 with a Param1 of 7 reads row 3007.
    const int32_t id = static_cast<int32_t>(m_EquipStartID) * 1000 + Param1();
    if (const HotEquip_qualityDef* def = HotEquip_qualityDefManager::instance().GetDataByID(id)) {
        mHotEquipAttribute = AttributesOf(*def, OwnCareer());
    } else {
        DebugHelper::LogError(DebugTypeEnum::ResourseLog, Format("HotEquip_qualityDef找不到ID{0}", id));
    }
}

void Item::HotEquipQualityChange(int64_t startID) {
    if (startID >= 2) m_EquipStartID = startID;
    AnalysisHotItemQualityAttribute();
}

void Item::SetFaBaoQuality(int32_t quality) { m_EquipStartID = m_quality = quality; }

void Item::AnalysisStar() {
    const Equip_starDef* def = Equip_starDefManager::instance().GetDataByID(m_EquipStartID);
    m_starAttribute = def ? AttributesOf(*def) : AttributeValues();
    m_equipQuality = def ? def->m_quality : 0;
    m_equipStart = def ? def->m_star : 0;
}

void Item::SetEquipStart(int64_t equipStartID, int32_t bind) {
    m_EquipStartID = equipStartID;
    // Has to run before the test below, which reads the quality and the number of stars it sets.
    AnalysisStar();
    if (Equipment() == EquipSlot::Weapon && (m_equipQuality > 0 || m_equipStart > 9)) {
        Raise(UIEventEnum::WeaponChangeTexture);
    }
    m_bind = bind;
}

void Item::RevertEquipment() {
    m_currentStarsLimit = Row().m_starLimit;
    m_strongLevel = 0;
}

// Only what the piece has anyway is strengthened.
void Item::PreviewBaseStrongAttribute(int32_t id, int32_t strongLevel) {
    m_baseStrongAttribute.clear();
    if (!Strength_costDefManager::instance().GetDataByID(id)) return;
    if (const StrengthCostDefEx* cost = Strength_costDefManager::instance().GetExtDataByID(id)) {
        for (const auto& [type, value] : m_baseAttribute) {
            if (cost->Values.contains(type)) m_baseStrongAttribute[type] = ValueIn(cost->Values, type);
        }
    }
    m_strongLevel = strongLevel;
}

void Item::ChangeBaseStrongAttribute(const std::vector<Properity>& list, int32_t strongLevel) {
    m_baseStrongAttribute.clear();
    for (const Properity& each : list) {
        const auto type = static_cast<A>(each.id);
        if (m_baseAttribute.contains(type)) m_baseStrongAttribute[type] = each.value;
    }
    m_strongLevel = strongLevel;
}

void Item::ChangeMedalAttribute(int32_t newItemID) {
    m_ItemID = newItemID;
    GetMedalAttribute(newItemID);
}

void Item::GetMedalAttribute(int32_t newItemID) {
    AnalysisItemInfo(newItemID);
    AssemblyMedalAttribute(newItemID);
}

// Stars and what a baptism offers don't count.
int32_t Item::GetAttributeValue(A type) const {
    int32_t value = ValueIn(m_baseAttribute, type);
    for (const Properity& each : m_RandomAttribute) {
        if (each.id == type) value += each.value;
    }
    value += ValueIn(m_baseStrongAttribute, type) + ValueIn(m_baseStoneAttribute, type);
    if (mconsolidateDef) value += ValueIn(mconsolidateDef->mDicAttributeValueDic, type);
    return value + ValueIn(mHotEquipAttribute, type);
}

float Item::GetCareerFightRatioValue(int32_t career) {
    constexpr float kRatio[] = {4.0f, 2.0f, 2.8f};
    return career >= 1 && career <= 3 ? kRatio[career - 1] : 0;
}

// The server computes the same: the order of the sums matters.
int32_t Item::GetFightValue() const {
    const auto v = [this](A type) { return GetAttributeValue(type); };
    // Life is weighed by the player's career, the attack further down by the career that the item
    // is made for. For a player of career 1 and a Warrior item, 400 life gives 100, a physical
    // attack of 10 to 20 gives 90, defences of 5 and 5 give 60 and a CRI of 2 gives 20; the sum of
    // 270 is returned as 2700.
    const float ratio = GetCareerFightRatioValue(OwnCareer());
    // A ratio of 0 stands for an unknown career; life then counts nothing instead of being divided
    // by 0.
    float sum = ratio > 0 ? static_cast<float>(v(A::Max_HP)) / ratio : 0;
    const int32_t physical = v(A::Min_PhyAttack) + v(A::Max_PhyAttack);
    const int32_t magic = v(A::Min_MagAttack) + v(A::Max_MagAttack);
    const int32_t taoist = v(A::Min_TasAttack) + v(A::Max_TasAttack);
    switch (static_cast<Career_Type>(UseCareer())) {
        case Career_Type::Warrior: sum += static_cast<float>(physical) * 3; break;
        case Career_Type::Master: sum += static_cast<float>(magic) * 3; break;
        case Career_Type::Taoist: sum += static_cast<float>(taoist) * 3; break;
        // An item for all careers counts the three attacks together, but at a third of the weight.
        default: sum += static_cast<float>(physical + magic + taoist); break;
    }
    sum += static_cast<float>(v(A::Phy_Defen) + v(A::Mag_Defen)) * 6;
    // These are summed apart and weighed once. Adding them to sum one by one could round
    // differently in float.
    float others = 0;
    for (const A type : {A::Hit_Rate, A::Lose_Rata, A::CRI, A::Resist, A::Tenacity, A::CriticalHit, A::SuckBlood,
                         A::Refelect, A::Attack_Speed, A::MoveSpeed, A::DefenOverLook}) {
        others += static_cast<float>(v(type));
    }
    sum += others * 10;
    return ToInt(sum * 10);
}

void Item::GetAtkBottomAndTopByCareerType(std::string& attributeName, int32_t& atkBottom, int32_t& atkTop) const {
    attributeName.clear();
    // The results are reset first, so an item without a single career yields an empty name and
    // zeros.
    atkBottom = atkTop = 0;
    if (UseCareer() < 1 || UseCareer() > 3) return;
    // Turns careers 1, 2 and 3 into the types 7, 9 and 11. The enum has to keep the tops of the
    // attacks at these numbers, with each bottom one below.
    const A top = static_cast<A>(5 + 2 * UseCareer());
    attributeName = Helpers::GetAttributeStringByType(top);
    atkBottom = GetAttributeValue(BottomOf(top));
    atkTop = GetAttributeValue(top);
}
