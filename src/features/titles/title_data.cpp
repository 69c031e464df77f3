/*
 * Holds the role's titles and works out what the title pages show of them. The server's list comes
 * in through InitHaveTitle, and the other methods read it through HaveTitleList, which checks
 * whose it is. The rest joins that list with the title table: what is still missing, the sum of
 * fight, the text on how a title is gained, and its attributes.
 */
#include "features/titles/title_data.h"

#include "config/appearance_tables.h"
#include "features/activities/reward_records.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game.h"
#include "ui/ui_helper.h"
#include "units/unit_records.h"

const UTitleData::Titles& UTitleData::HaveTitleList() const {
    static const Titles kNone;
    // After a change of role the old list counts as empty until the new one has come.
    return m_owner == Helpers::playerInfo().m_ID ? m_titles : kNone;
}

void UTitleData::InitHaveTitle(Titles titles) {
    m_titles = std::move(titles);
    // Set before anyone is told, as those who listen read the list through HaveTitleList.
    m_owner = Helpers::playerInfo().m_ID;
    OwnGoalActivityData::Look(Activity_Type::Title);
    Raise(UIEventEnum::RefreshGetNewTitle);
}

std::vector<int32_t> UTitleData::NoTitleList() const {
    constexpr int32_t kPaidFor = 3;
    const bool isReview = Game::GSRuntimeType == EGSRuntimeType::REVIEW;
    std::vector<int32_t> ids;
    for (const TitleDef& def : TitleDefManager::instance().data()) {
        if (!HaveTitleList().contains(def.m_id) && !(isReview && def.m_finish_type == kPaidFor))
            ids.push_back(def.m_id);
    }
    return ids;
}

int32_t UTitleData::TotalFight() const {
    int32_t sum = 0;
    for (const auto& [id, title] : HaveTitleList()) {
        if (const TitleDef* def = TitleDefManager::instance().GetDataByID(id)) sum += def->m_fight;
    }
    return sum;
}

std::string UTitleData::GainText(const TitleDef& def) {
    const std::string text = Helpers::GetLanguageString(def.m_gain_text);
    // A text without {1} names only the goal. One with it gets the progress first: for a goal of
    // 10, "{0}/{1}" becomes "4/10" at a value of 4, and "10/10" at -1.
    if (text.find("{1}") == std::string::npos) return Format(text, def.m_finish_value);
    const Titles& owned = instance().HaveTitleList();
    const auto title = owned.find(def.m_id);
    const int32_t value = title == owned.end() ? 0 : title->second.value;
    return Format(text, value == -1 ? def.m_finish_value : value, def.m_finish_value);
}

std::vector<UTitleData::Attribute> UTitleData::AttributesOf(const TitleDef& def, int32_t career) {
    std::vector<Attribute> attributes;
    const std::vector<std::string> careers = Split(def.m_attribute, ':');
    // One part serves all careers, three are chosen by career: of "a:b:c" career 2 gets b, and a
    // career of 0 counts as 1. Any other number of parts gives no attributes.
    if (careers.size() != 1 && careers.size() != 3) return attributes;
    const std::size_t own = careers.size() == 1 ? 0 : static_cast<std::size_t>(std::clamp(career, 1, 3) - 1);
    for (const std::string& item : Split(careers[own], ';')) {
        const std::vector<std::string> parts = Split(item, ',');
        // "3,12-20" becomes type 3 with the value "12-20". An item without exactly two parts is
        // left out.
        if (parts.size() == 2) attributes.push_back({ReadInt(parts[0]).value_or(0), parts[1]});
    }
    return attributes;
}

void UTitleData::ShowExpiredTips(int32_t id) {
    constexpr int32_t kExpired = 300302001;
    const TitleDef* def = TitleDefManager::instance().GetDataByID(id);
    if (def) UIHelper::ShowHintOnlyOK(Helpers::Language(kExpired, Helpers::Language(def->m_name)));
}
