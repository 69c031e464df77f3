#pragma once
#include "framework/core/singletons.h"

// The titles that the player has earned.
class UTitleData : public SingleInstance<UTitleData> {
public:
    struct Earned {
        int32_t value = 0, state = 0;
    };
    using Titles = OrderedMap<int32_t, Earned>;  // by TitleDef
    const Titles& HaveTitleList() const { return m_titles; }
    void SetTitles(Titles titles) { m_titles = std::move(titles); }

private:
    Titles m_titles;
};
