#pragma once
#include "config/codes.h"
#include "framework/core/singletons.h"

struct FashionDef;
struct WingDef;

// An entry of the gallery: an outfit for each career, or the wings of each.
struct FashionInfo {
    const FashionDef* def = nullptr;
    bool isWing = false;
    std::array<std::vector<int32_t>, 3> things;  // items or WingDefs, by career

    std::string Name(Career_Type career) const;
    const std::vector<int32_t>& Of(Career_Type career) const { return things[static_cast<std::size_t>(career) - 1]; }
};

// What there is to look forward to: outfits for the player's sex, the strengthenings and medals that go with them, and
// wings. Medals and wings are told apart by their quality.
class FashionManager : public SingleInstance<FashionManager> {
public:
    const std::vector<FashionInfo>& Fashion() const { return m_fashion; }
    const std::vector<int32_t>& StrongLevels() const { return m_strongLevels; }
    const std::vector<int32_t>& Medals(Career_Type career) const {
        return m_medals[static_cast<std::size_t>(career) - 1];
    }
    int32_t Proposed() const;  // the entry for the player's level, -1 for none

    void InitFashion();
    void UpdateFashionInfo();  // the medals for the player's level

    Career_Type m_career = Career_Type::Warrior;
    int32_t m_selectStrongLevel = 0, m_selectMedal = 0, m_selectWing = 0;

private:
    void Read(const FashionDef& def);
    void ReadMedals(const FashionDef& def);

    std::vector<FashionInfo> m_fashion;
    std::vector<int32_t> m_strongLevels;
    std::array<std::vector<int32_t>, 3> m_medals;
};
