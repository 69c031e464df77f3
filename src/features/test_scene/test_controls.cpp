#include "combat/fight_resources.h"
#include "config/codes.h"
#include "config/skill_tables.h"
#include "framework/core/test_events.h"
#include "framework/helpers/helpers.h"
#include "platform/device/input.h"
#include "units/unit_records.h"

// The test scene's keys, beside those that walk: 1 to 5 cast what the class begins with, H lets the figure be hit by
// what it cast last, M gives it the next model, of each class a woman's and a man's.
class TestControls : public Component {
public:
    void Started() override { TakeSkills(); }
    void Frame() override {
        for (std::size_t i = 0; i < m_skills.size(); ++i) {
            if (Input::WentDown(static_cast<Key>(static_cast<std::size_t>(Key::Digit1) + i))) Cast(*m_skills[i]);
        }
        if (Input::WentDown(Key::H)) Raise(UIEventEnum::ControlKey_HitSkill, std::vector{m_last});
        if (Input::WentDown(Key::M)) ChangeModel();
    }

private:
    void TakeSkills() {
        const int32_t career = Helpers::playerInfo().m_career;
        m_skills.clear();
        for (const auto& each : Need(DefaultSkillDefManager::instance().GetExDataByID(career)).DefaultSkillExList) {
            const SkillDef* skill = SkillDefManager::instance().GetDataByID(each.skillID);
            if (each.selfType != 0 || !skill) continue;
            m_skills.push_back(skill);
            LoadSkillResources(*skill);
        }
        m_last = Need(At(m_skills, 0)).m_id;
    }
    void Cast(const SkillDef& skill) {
        m_last = skill.m_id;
        Raise(UIEventEnum::ControlKey_Skill, std::vector{skill.m_id, skill.m_animationID, 0});
    }
    void ChangeModel() {
        GamePlayerInfo& player = Helpers::playerInfo();
        if (player.m_sex == static_cast<int32_t>(Sex_Type::Male)) player.m_career = player.m_career % 3 + 1;
        player.m_sex = 1 - player.m_sex;
        Raise(UIEventEnum::TestChangeModel, Helpers::SelectModels(player.m_career, player.m_sex));
        TakeSkills();
    }

    std::vector<const SkillDef*> m_skills;
    int32_t m_last = 0;
};
SCRIPT(TestControls, (), ())
