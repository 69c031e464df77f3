#pragma once
#include "combat/skill.h"
#include "platform/objects/component.h"

class PlayerBase;

// Fights for the mirror of another player, which the server creates but doesn't move: it tries one skill after the
// other, walks into range, and tells the server of all that. It always aims at the player.
class ArenaRobot : public Component {
public:
    void InitFightData();  // with the skills that the server has told
    void Frame() override;

private:
    void AutoRobotAI();
    bool UseSkill(const std::shared_ptr<Skill>& skill);
    void UpdateSkillMove();
    void WalkTo(const Vector3& target);
    PlayerBase& Player() const;
    std::shared_ptr<Skill> GetPlayerSkill(int32_t id) const;

    OrderedMap<int32_t, std::shared_ptr<Skill>> PlayerSkillDic;
    std::size_t outIndex = 0;  // whose turn it is
    float pooltime = 0.1f;     // seconds to the next choice
    bool bSkillMove = false;   // it walks into range of the chosen one
    int32_t currentSkillId = 0, SkillRange = 1;
    float skillMovejudge = 0.1f;  // seconds to the next look at the distance
};
