#pragma once
#include "config/table.h"

// One text in four languages.
struct LanguageDef {
    int32_t m_languageID = 0;
    std::string m_chinese, m_english, m_japanese, m_korean;

    static const RecordType kType;
};
class LanguageDefManager : public TableManager<LanguageDefManager, LanguageDef> {};

enum class LanguageType : uint8_t { Chinese, English, Japanese, Korean };

// The texts by their id, in the chosen language. Made from the records once these are loaded.
class LanguageManager : public SingleInstance<LanguageManager> {
public:
    using Texts = std::unordered_map<int32_t, std::string>;

    void Load();
    // Null for an id without a text; empty before Load and where the language lacks the text.
    const std::string* GetValueById(int32_t id) const;

    void SetLanguage(LanguageType type) { m_type = type; }
    static const std::string& GetLanguageValue(LanguageType type);  // "中文"
    static LanguageType GetLanguageType(std::string_view name);     // Chinese for an unknown name
    const std::vector<Texts>& data() const { return m_language; }   // by language

private:
    LanguageType m_type = LanguageType::Chinese;
    std::vector<Texts> m_language;
};
