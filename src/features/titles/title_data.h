#pragma once
#include "framework/core/singletons.h"

struct TitleDef;

// The titles that the player owns, as the server listed them last, and those that he can still earn.
class UTitleData : public SingleInstance<UTitleData> {
public:
    struct title_info {
        int32_t value = 0, state = 0;  // how far he is
        bool CanBeWorn() const { return value == -1 || state == 1; }
    };
    using Titles = OrderedMap<int32_t, title_info>;  // by TitleDef
    const Titles& HaveTitleList() const;
    void InitHaveTitle(Titles titles);
    std::vector<int32_t> NoTitleList() const;
    int32_t TotalFight() const;  // of those that he owns

    static std::string GainText(const TitleDef& def);  // how it is earned, and how far he is
    struct Attribute {
        int32_t type = 0;   // Attribute_Type
        std::string value;  // "12" or "12-20"
    };
    static std::vector<Attribute> AttributesOf(const TitleDef& def, int32_t career);

    static void RequestTitles();
    static void Wear(int32_t id);  // 0 takes it off
    static void ShowExpiredTips(int32_t id);

    std::vector<int32_t> newTitles;  // that he has not been told of yet

private:
    Titles m_titles;
    int64_t m_owner = 0;  // another role has others
};
