/*
 * Works out a magic treasure's values, power, costs and skill from its Item and the config tables.
 * AnalysisFaBaoInfo does this at construction and again after a change of level or quality, and
 * the getters read its results. The two changes write to the Item first and analyse afterwards,
 * because the analysis reads level and quality back from there. Wearing and putting down also tell
 * MainCharacterSkills which skill comes or goes.
 */
#include "features/magic_treasures/fabao_item.h"

#include "combat/main_character_skills.h"
#include "config/fabao_tables.h"
#include "config/skill_tables.h"
#include "features/magic_treasures/fabao_manager.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "items/step_cost.h"
#include "units/unit_records.h"

namespace {
using A = Attribute_Type;

// One attribute as two table columns, reached by member pointers: its start value and what each
// level adds.
struct Column {
    A type;
    int32_t FaBao_attributeDef::*value, FaBao_attributeDef::*growth;
};
// Pastes _growth to the column's name, so a value and its growth must be named alike in the table
// struct.
#define GROWS(type, name) \
    { A::type, &FaBao_attributeDef::name, &FaBao_attributeDef::name##_growth }
// The ends of each career's attack, and its life; then what is the same for all.
constexpr Column kAttacks[][2] = {
    {GROWS(Min_PhyAttack, m_phy_attack_bottom), GROWS(Max_PhyAttack, m_phy_attack_top)},
    {GROWS(Min_MagAttack, m_magic_attack_bottom), GROWS(Max_MagAttack, m_magic_attack_top)},
    {GROWS(Min_TasAttack, m_dow_attack_bottom), GROWS(Max_TasAttack, m_dow_attack_top)}};
// Indexed by career - 1, like kAttacks, so both must keep the same order of careers.
constexpr Column kLife[] = {GROWS(Max_HP, m_hp_warrior), GROWS(Max_HP, m_hp_master), GROWS(Max_HP, m_hp_taoist)};
constexpr Column kCommon[] = {GROWS(Max_MP, m_mp),
                              GROWS(Phy_Defen, m_phy_defence),
                              GROWS(Mag_Defen, m_magic_defence),
                              GROWS(Hit_Rate, m_hit),
                              GROWS(Lose_Rata, m_dodge),
                              GROWS(CRI, m_critrate),
                              GROWS(Resist, m_critdodge),
                              GROWS(CriticalHit, m_critdamage),
                              GROWS(DefenOverLook, m_ignoredef),
                              GROWS(Refelect, m_rebounddamage),
                              GROWS(SuckBlood, m_suckblood)};
#undef GROWS

// Tables hold hundredths. A coming level is shown rounded up.
int32_t BuildValue(int32_t sum) { return ToInt(std::floor(static_cast<float>(sum) * 0.01f)); }
int32_t BuildNextLevelValue(int32_t sum) { return ToInt(std::ceil(static_cast<float>(sum) * 0.01f)); }

// Only what the treasure has from the start grows.
AttributeValues ValuesOf(const FaBao_attributeDef& def, int32_t level, int32_t career, int32_t (*build)(int32_t)) {
    AttributeValues values;
    // The start value alone decides: a column with start 0 and growth 50 gives no entry at any
    // level. Hence a treasure has the same set of entries at every level, on which comparisons of
    // two levels rely.
    const auto has = [&](const Column& column) { return def.*column.value >= 1; };
    const auto add = [&](const Column& column) {
        // A start of 250 and a growth of 30 make 340 at level 3, which is 3 when rounded down and
        // 4 when rounded up.
        if (has(column)) values[column.type] = build(def.*column.value + def.*column.growth * level);
    };
    // Another career would index past the tables; it gets the common values only.
    if (career >= 1 && career <= 3) {
        const auto& [bottom, top] = kAttacks[career - 1];
        // An attack is a range, so it counts only if both ends have a start value.
        if (has(bottom) && has(top)) {
            add(bottom);
            add(top);
        }
        add(kLife[career - 1]);
    }
    for (const Column& column : kCommon) add(column);
    return values;
}

int32_t ValueIn(const AttributeValues& values, A type) {
    const auto found = values.find(type);
    return found == values.end() ? 0 : found->second;
}

int32_t OwnCareer() { return Helpers::playerInfo().m_career; }
void LogMissing(const char* text, int32_t id) { DebugHelper::LogError(DebugTypeEnum::ResourseLog, text + ToText(id)); }
}  // namespace

AttributeValues FaBaoItem::AttributesAt(int32_t itemId, int32_t level, int32_t career) {
    const FaBao_attributeDef* def = FaBao_attributeDefManager::instance().GetDataByID(itemId);
    return def ? ValuesOf(*def, level, career, &BuildValue) : AttributeValues();
}

const SkillDef* FaBaoItem::SkillOf(const FaBao_qualityDef& quality, int32_t career) {
    // The 0 in front lets the career be the index itself. A career outside 1 to 3 leads to id 0.
    const int32_t skills[] = {0, quality.m_skill_warrior, quality.m_skill_master, quality.m_skill_taoist};
    const int32_t id = career >= 1 && career <= 3 ? skills[career] : 0;
    const SkillDef* skill = SkillDefManager::instance().GetDataByID(id);
    if (!skill) LogMissing("skilldef can't find ID:", id);
    return skill;
}

FaBaoItem::FaBaoItem(const ProtoNetWorkMessage::item_info& info) : FaBaoItem(std::make_shared<Item>(info)) {}
FaBaoItem::FaBaoItem(std::shared_ptr<Item> item) : mItem(std::move(item)) { AnalysisFaBaoInfo(); }

// What misses its row keeps what it had.
void FaBaoItem::AnalysisFaBaoInfo() {
    mtype = static_cast<FaBaoType>(mItem->detailtype());
    mlevel = mItem->iStrongLevel();
    if (const auto* level = FaBao_levelDefManager::instance().GetDataByID(mlevel)) {
        mIsMaxLevel = level->m_next_level == 0;
        mUpGradeConsumeList = StepCost::Read(level->m_consume);
    } else {
        LogMissing("fabao_leveldef can't find, Level:  ", mlevel);
    }
    mquality = static_cast<Item_Quality>(static_cast<int32_t>(mItem->EquipStartID()));
    mattributeDef = FaBao_attributeDefManager::instance().GetDataByID(mItem->ItemID());
    // Values and power are reset before the lookup, so without an attribute row none of the former
    // level's remain.
    m_baseAttribute.clear();
    mfight = 0;
    if (mattributeDef) {
        mGrothRate = mattributeDef->m_growth_rate;
        mGrothRateQuality = mattributeDef->m_quality;
        m_baseAttribute = ValuesOf(*mattributeDef, mlevel, OwnCareer(), &BuildValue);
        mfight = AttributeLines::PowerOf(m_baseAttribute, OwnCareer());
    } else {
        LogMissing("FaBao_attributeDef 表找不到ID: ", mItem->ItemID());
    }
    // Quality and Param1 pick the row together: quality value 3 with Param1 12 gives 3012.
    const int32_t quality = static_cast<int32_t>(mquality) * 1000 + mItem->Param1();
    mqualityDef = FaBao_qualityDefManager::instance().GetDataByID(quality);
    if (!mqualityDef) return LogMissing("FaBao_qualityDef 表找不到ID: ", quality);
    mAdvancedConsumeList = StepCost::Read(mqualityDef->m_consume);
    mskillDef = SkillOf(*mqualityDef, OwnCareer());
    // Adds to the power of the values, so it has to come after mfight was set from them.
    if (mskillDef) mfight += mskillDef->m_fight;
}

// Rank and step count from 1: level 20 is rank 2, step 10, and level 21 is rank 3, step 1. Level 0
// gives rank 0 and step 10.
int32_t FaBaoItem::Step() const { return mlevel > 0 ? (mlevel - 1) % 10 + 1 : 10; }
std::string FaBaoItem::LevelText() const { return Helpers::Language(606800019, Rank(), Step()); }
std::string FaBaoItem::GrowthText() const {
    return Helpers::Language(606800018, FaBaoManager::GetColorFormatByQuality(mGrothRateQuality), mGrothRate);
}
std::string FaBaoItem::Name() const { return FaBaoManager::GetFaBaoName(mItem->Name(), mquality); }
int32_t FaBaoItem::GetAttributeValue(A type) const { return ValueIn(m_baseAttribute, type); }

AttributeLines::List FaBaoItem::LinesOf(const AttributeValues& values) {
    // Relies on the attack types standing side by side in the enum. They are skipped below because
    // the own career's two ends already form the first line.
    const auto isAttack = [](A type) { return type >= A::Min_PhyAttack && type <= A::Max_TasAttack; };
    AttributeLines::List lines;
    if (const int32_t career = OwnCareer(); career >= 1 && career <= 3) {
        const auto& [bottom, top] = kAttacks[career - 1];
        // Both ends share one line, such as 12-20, under the name of the upper one. An end that is
        // not in values reads as 0, so the line exists in any case and the lists of two levels
        // stay equally long.
        lines.push_back({top.type, Helpers::GetAttributeStringByType(top.type),
                         Format("{0}-{1}", ValueIn(values, bottom.type), ValueIn(values, top.type))});
    }
    for (const auto& [type, value] : values) {
        if (!isAttack(type)) lines.push_back({type, Helpers::GetAttributeStringByType(type), ToText(value)});
    }
    return lines;
}

AttributeValues FaBaoItem::GetNextLevelAttribute() const {
    return mattributeDef ? ValuesOf(*mattributeDef, mlevel + 1, OwnCareer(), &BuildNextLevelValue) : AttributeValues();
}
int32_t FaBaoItem::GetNextLevelFight() const {
    const int32_t ofSkill = mskillDef ? mskillDef->m_fight : 0;
    // Rounds down, unlike GetNextLevelAttribute, because the analysis will do so after the raise;
    // subtracting Fight() therefore gives the real gain. The skill's power is added unchanged,
    // since a level does not alter the skill.
    return AttributeLines::PowerOf(AttributesAt(mItem->ItemID(), mlevel + 1, OwnCareer()), OwnCareer()) + ofSkill;
}
// Null for an unknown quality as well as for one whose row names no next id.
const FaBao_qualityDef* FaBaoItem::NextQuality() const {
    return mqualityDef && mqualityDef->m_next_id != 0
               ? FaBao_qualityDefManager::instance().GetDataByID(mqualityDef->m_next_id)
               : nullptr;
}

// ---- What the server did

void FaBaoItem::UpgradeSetLevel(int32_t level) {
    if (level == mlevel) return;
    mItem->SetStrongLevel(level);
    AnalysisFaBaoInfo();
}

// The skill of a worn one changes on its button, too.
void FaBaoItem::AdvancedSetQuality() {
    // Has to be read before the analysis replaces mskillDef. It stays null unless the treasure is
    // worn and its skill is one that the player casts.
    const SkillDef* former = iswear && GivesSkill() ? mskillDef : nullptr;
    // mquality is still the old one here; the analysis then takes the new one from the item.
    mItem->SetFaBaoQuality(static_cast<int32_t>(mquality) + 1);
    AnalysisFaBaoInfo();
    // Skill rows are compared by address. If the quality brings the same row, the button is left
    // alone.
    if (!former || former == mskillDef) return;
    MainCharacterSkills::instance().RemoveFaBaoSkill(former->m_id);
    // The treasure is worn already; this call is for putting the new skill where the former was
    // removed.
    SetWear(false);
}

void FaBaoItem::SetWear(bool beginCD) {
    iswear = true;
    if (GivesSkill()) MainCharacterSkills::instance().InitFaBaoSkill(mskillDef->m_id, beginCD);
}
void FaBaoItem::PutDown(int32_t packagePos) {
    mItem->SetPackagePos(packagePos);
    iswear = false;
    // Mirrors SetWear: the same test decides, so just a skill that could have been set up is taken
    // away.
    if (GivesSkill()) MainCharacterSkills::instance().RemoveFaBaoSkill(mskillDef->m_id);
}
