/*
 * Spreads the language records over one id-to-text map per language and gives the layout code a
 * lookup into them. The lookup reads m_type on each call, so a changed language needs no second
 * Load.
 */
#include "config/language.h"

#include "platform/widgets/layout.h"

FIELDS(LanguageDef, m_languageID, m_chinese, m_english, m_japanese, m_korean)

namespace {
// In the order of LanguageType, because the conversions below cast between index and enum value.
const std::array<std::string, 4> kNames = {"中文", "English", "日本語", "한국어"};
}

void LanguageManager::Load() {
    const auto records = LanguageDefManager::instance().data();
    m_language.assign(kNames.size(), {});
    for (Texts& texts : m_language) texts.reserve(records.size());
    for (const LanguageDef& def : records) {
        const std::string* cells[] = {&def.m_chinese, &def.m_english, &def.m_japanese, &def.m_korean};
        // The cells stand in LanguageType order too; of two records with one id, emplace keeps the
        // first.
        for (std::size_t i = 0; i < m_language.size(); ++i) m_language[i].emplace(def.m_languageID, *cells[i]);
    }
    Layout::SetTexts([](int32_t id) { return LanguageManager::instance().GetValueById(id); });
}

const std::string* LanguageManager::GetValueById(int32_t id) const {
    static const std::string none;
    const auto type = static_cast<std::size_t>(m_type);
    // Before Load there are no maps, so every id gets the empty text, not null.
    if (type >= m_language.size()) return &none;
    const auto found = m_language[type].find(id);
    return found == m_language[type].end() ? nullptr : &found->second;
}

const std::string& LanguageManager::GetLanguageValue(LanguageType type) {
    return At(kNames, static_cast<std::ptrdiff_t>(type));
}

LanguageType LanguageManager::GetLanguageType(std::string_view name) {
    const auto found = std::find(kNames.begin(), kNames.end(), name);
    return found == kNames.end() ? LanguageType::Chinese : static_cast<LanguageType>(found - kNames.begin());
}
