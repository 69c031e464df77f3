#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "framework/core/singletons.h"

class CharacterBase;
class MessageCharacterController;

// What befalls one unit: each kind with its amount.
struct SkillOutcome {
    static constexpr std::size_t kKinds = 11;
    int64_t target = 0;
    std::array<std::optional<int32_t>, kKinds> effects;
};

// Joins what the server says of a blow with the moment in which one sees it land, whichever comes first. The dead stop
// acting at the server's word; numbers, wounds and falls wait for the blow, three seconds at the most.
class SkillUseCheckManager : public SingleInstance<SkillUseCheckManager> {
public:
    using Effects = std::vector<SkillOutcome>;

    void Use(int64_t casterID, int32_t skillID, int64_t time);  // a cast begins
    void Effect(int64_t casterID, int64_t time, const Effects& effects);
    void Show(int64_t casterID, int64_t time);        // it lands
    void ShowNow(const Effects& effects);             // nobody's: poison, a trap
    bool IsHeroStruck() const;                        // by somebody, again and again
    MessageCharacterController* HeroStriker() const;  // the last one, while he lives
    static void TellLife(const CharacterBase& unit);  // to the bars at the top, for the hero and his target
    void Clear() { m_dic.clear(); }

private:
    struct Cast {
        int32_t skillID = 0;
        bool lands = false;
        Effects effects;
    };
    void Apply(const Cast& cast, int64_t casterID);

    std::map<int64_t, std::map<int64_t, Cast>> m_dic;  // by caster and time
    std::optional<double> m_heroStruck;                // last
    int64_t m_heroStriker = 0;                         // by whom
};
