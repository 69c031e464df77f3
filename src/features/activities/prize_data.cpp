/*
 * A prize is built once from its table row. The row's condition text is split at ';' into entries,
 * and each names a language text and a mode that tells how the condition's number is put into it.
 * The first entry also fixes the unit in which progress is shown. With an unknown id the row stays
 * null, and the accessors answer 0.
 */
#include "features/activities/prize_data.h"

#include "config/activity_tables.h"
#include "framework/helpers/helpers.h"

namespace {
// These values stand in the table's texts, so their order is part of the data: kTenThousands is 1,
// kMinutes 2.
enum Mode : int32_t { kNone, kTenThousands, kMinutes, kOfParameter, kDescription };

// One entry of a row's texts, "text,mode".
std::string TextOf(const std::string& entry, const ActivityPrizeDef& def, bool isCondition) {
    constexpr int32_t kLevel = 30048;
    const std::vector<int32_t> cells = Helpers::NormalDecodeToInt(entry, ',');
    if (cells.empty()) return "";
    const std::string text = Helpers::Language(cells[0]);
    if (cells.size() > 2) return text;
    // This compares the looked-up words, so another id with the same wording is treated as the
    // level text too.
    if (cells.size() == 1 && isCondition && text == Helpers::Language(kLevel)) {
        return Format("等级达到:{0}级", Helpers::GetTransmigrationLevel(def.m_condition, def.m_param1));
    }
    switch (cells.size() == 1 ? kNone : cells[1]) {
        // A condition of 25000 is put in as 2.5.
        case kTenThousands: return Format(text, static_cast<float>(def.m_condition) / 10000);
        case kMinutes: return Format(text, static_cast<float>(def.m_condition) / 60);
        case kOfParameter: return Format(text, def.m_param1, def.m_condition);
        case kDescription: return isCondition ? text : Format(text, def.m_condition);
        default: return Format(text, def.m_condition);
    }
}
}  // namespace

PrizeData::PrizeData(int32_t id, int32_t prizeIndex)
    : m_def(ActivityPrizeDefManager::instance().GetDataByID(id)), m_id(id), m_prizeIndex(prizeIndex) {
    if (!m_def) return;
    const std::vector<std::string> texts = Split(m_def->m_conditionDes, ';');
    for (std::size_t i = 0; i < texts.size(); ++i) {
        if (texts[i].empty()) continue;
        (i == 0 ? m_conditionDes : m_des) = Replace(TextOf(texts[i], *m_def, i == 0), "/n", "\n");
    }
    const std::vector<int32_t> shown = Helpers::NormalDecodeToInt(texts.empty() ? "" : texts[0], ',');
    // Only an entry of exactly text and mode sets a unit. With mode 2 the unit is 60, so a
    // condition of 1800 is shown as 30.
    if (shown.size() == 2) m_unit = shown[1] == kTenThousands ? 10000 : shown[1] == kMinutes ? 60 : 1;
    m_props = Helpers::BuildPropData(m_def->m_awardItems, m_def->m_zhanShiAwardItems, m_def->m_faShiAwardItems,
                                     m_def->m_daoShiAwardItems);
}
int32_t PrizeData::condition() const { return m_def ? m_def->m_condition : 0; }
int32_t PrizeData::param1() const { return m_def ? m_def->m_param1 : 0; }
int32_t PrizeData::param2() const { return m_def ? m_def->m_param2 : 0; }
