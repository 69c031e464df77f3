/*
 * Fills three pages for the chosen treasure: raising its level, raising its quality, and giving it
 * back for materials. The ShowFaBao methods draw from the values of a FaBaoItem. The clicks test
 * the choice first, then the limit and the materials, or ask the player, and only then send a
 * request through FaBaoManager; the treasure itself is not changed here. FaBaoSkill is the block
 * that the quality page shows twice, for the present skill and the coming one.
 */
#include "features/magic_treasures/fabao_growth.h"

#include "config/fabao_tables.h"
#include "config/skill_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "items/step_cost.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/button_parts.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(FaBaoUpGrade,
       (m_fight, m_more, mAttributeList, mUseItem, m_price, mMax, mUpGradeRed, mOneKeyUpGradeRed, mBtnUpGrade,
        mBtnOneKeyUpGrade),
       (OnClickUpGrade, OnClickOneKeyUpGrade))
SCRIPT(FaBaoSkill, (mSkillIcon, mSkillName, mSkillLevel, mSkillDes), ())
SCRIPT(FaBaoAdvanced, (m_now, m_next, mUseItem, m_price, mMax, mAdvancedReminder, mBtnAdvanced), (OnClickAdvanced))
SCRIPT(FaBaoRecovery, (mListProp, mRandomListProp, mRandomGetObj), (OnClickRecovery))

namespace {
constexpr int32_t kHighestLevel = 606800012, kHighestQuality = 606800013;
}  // namespace

// ---- Levels

void FaBaoUpGrade::ShowFaBao(const FaBaoItem& fabao) {
    // At the highest level there is nothing to compare with or to pay, so the gain, the next
    // values, the price, the red dots and the buttons are off and mMax stands instead.
    const bool isMax = fabao.GetIsMaxLevel();
    const AttributeLines::List now = FaBaoItem::LinesOf(fabao.GetFaBaoAttributeDic());
    const AttributeLines::List next = FaBaoItem::LinesOf(fabao.GetNextLevelAttribute());
    m_fight->SetText(ToText(fabao.Fight()));
    m_more->SetText(isMax ? "" : Format("+{0}", fabao.GetNextLevelFight() - fabao.Fight()));
    Helpers::ShowRows(mAttributeList, now, [&](Change& row, const AttributeLine& line, int32_t index) {
        row.SetCaption(line.name);
        // Which values a treasure has depends on its start values and the career, not on its
        // level. So both lists have the same rows in the same order, and the index of one fits the
        // other.
        row.Set(line.value, isMax ? "" : next[static_cast<std::size_t>(index)].value);
    });
    m_price->SetActive(!isMax);
    mMax->SetActive(isMax);
    if (!isMax) fabao.GetUpGradeConsumeList().Show(mUseItem);
    const bool canRise = !isMax && fabao.GetUpGradeConsumeList().IsCovered();
    mUpGradeRed->SetActive(canRise);
    mOneKeyUpGradeRed->SetActive(canRise);
    mBtnUpGrade->Show(!isMax);
    mBtnOneKeyUpGrade->Show(!isMax);
}

// The type goes into the request as it is, 1 or 2. Both kinds pass the same tests: not at the
// limit, and the cost of the present level's row.
void FaBaoUpGrade::Raise(int32_t type) {
    const FaBaoManager::Treasure fabao = TreasureToWorkOn();
    if (!fabao) return;
    if (fabao->GetIsMaxLevel()) return Helpers::Say(kHighestLevel);
    if (fabao->GetUpGradeConsumeList().Check()) FaBaoManager::RequestFaBaoUpGrade(type, *fabao);
}

// ---- Qualities

void FaBaoSkill::Show(const SkillDef& skill) {
    mSkillIcon->SetSprite(skill.m_icon);
    mSkillName->SetText(skill.m_name);
    mSkillLevel->SetText(Helpers::Language(skill.m_language_id));
    mSkillDes->SetText(skill.m_explain);
}

void FaBaoAdvanced::ShowFaBao(const FaBaoItem& fabao) {
    const FaBao_qualityDef* next = fabao.NextQuality();
    const SkillDef* now = fabao.GetSkillDef();
    // This can be null although there is a next quality, when the career has no skill row for it.
    // Then only the skill block is hidden; price and button follow next.
    const SkillDef* then = next ? FaBaoItem::SkillOf(*next, Helpers::playerInfo().m_career) : nullptr;
    m_now->Object().SetActive(now != nullptr);
    if (now) m_now->Show(*now);
    m_next->Object().SetActive(then != nullptr);
    if (then) m_next->Show(*then);
    m_price->SetActive(next != nullptr);
    mMax->SetActive(!next);
    if (next) fabao.GetAdvancedConsumeList().Show(mUseItem);
    mAdvancedReminder->SetActive(next && fabao.GetAdvancedConsumeList().IsCovered());
    mBtnAdvanced->Show(next != nullptr);
}

void FaBaoAdvanced::OnClickAdvanced() {
    const FaBaoManager::Treasure fabao = TreasureToWorkOn();
    if (!fabao) return;
    if (!fabao->NextQuality()) return Helpers::Say(kHighestQuality);
    if (fabao->GetAdvancedConsumeList().Check()) FaBaoManager::RequestFaBaoAdvanced(*fabao);
}

// ---- Back to materials

FaBaoList FaBaoRecovery::Treasures() const { return InBag(); }

void FaBaoRecovery::ShowFaBao(const FaBaoItem& fabao) {
    // Row ids join level and quality: level 23 with quality value 4 gives 234. Ids stay distinct
    // only while the quality is a single digit.
    const int32_t id = fabao.Level() * 10 + static_cast<int32_t>(fabao.Quality());
    const FaBao_recoverDef* def = FaBao_recoverDefManager::instance().GetDataByID(id);
    if (!def) DebugHelper::LogError(DebugTypeEnum::ResourseLog, "fabao recover can't find  id:" + ToText(id));
    // Fills one list and returns whether it got any prop, which decides below if mRandomGetObj is
    // seen.
    const auto show = [](std::vector<Ref<Prop>>& cells, const std::string& cell) {
        PropList props;
        for (const StepCost::Line& line : StepCost::Read(cell).Lines())
            props.push_back(std::make_shared<PropData>(line.item, static_cast<int32_t>(line.number)));
        Prop::ShowAll(cells, props);
        return !props.empty();
    };
    // Both lists are filled even without a row, as the cells would otherwise keep the props of the
    // treasure shown before.
    show(mListProp, def ? def->m_item : "");
    mRandomGetObj->SetActive(show(mRandomListProp, def ? def->m_randItems : ""));
}

// What stands first is the best one: the question names it.
void FaBaoRecovery::OnClickRecovery() {
    constexpr int32_t kGone = 606800011;
    const FaBaoManager::Treasure fabao = FaBao();
    if (!fabao) return Helpers::Say("请先选择要回收的法宝");
    UIHelper::Ask(Format("确定回收{0}（{1}）吗？\n回收后不能取回。", fabao->Name(), fabao->LevelText()),
                  [id = fabao->ID(), level = fabao->Level()] {
                      // The player may take his time to answer, so only id and level were kept and
                      // the treasure is looked up anew. If it is gone, worn by now or of another
                      // level, it is no longer what the question named, and no request is sent.
                      const FaBaoManager::Treasure now = FaBaoManager::instance().Find(id);
                      if (!now || now->Wear() || now->Level() != level) return Helpers::Say(kGone);
                      FaBaoManager::RequestFaBaoRecovery(*now);
                  });
}
