#pragma once
#include "platform/objects/component.h"
#include "ui/prop_data.h"

class Label;
class PlayerModel;
class Prop;

class OutcomeFact : public Component {
public:
    Ref<Label> m_name, m_value;
};

// The part FightOutcome, which every result is made of: the hero cheers or lies there, and beside him stands how it
// went, in three facts at most, and what it gave; after a defeat also what would help. The panel adds its buttons below,
// from (960, 806). It closes when the player leaves the map.
//     <FightOutcome name="Outcome" won="大捷" lost="惜败"/>
//     m_outcome->Show({.isWon = true, .note = "断碑旧道", .facts = {{"用时", "02:46"}}, .spoils = rewards});
class FightOutcome : public Component {
public:
    struct Told {
        bool isWon = true;
        std::string note;  // under the word: where it was
        std::string text;
        std::vector<std::pair<std::string, std::string>> facts;
        PropList spoils;
    };
    void Created() override;
    void Show(const Told& told);

    Ref<SceneObject> m_won, m_lost, m_rays, m_ways, m_spoils;
    Ref<Label> m_note, m_scoreLabel;
    std::vector<Ref<OutcomeFact>> m_facts;
    std::vector<Ref<Prop>> m_props;
    Ref<PlayerModel> m_hero;

private:
    void ShowHero(bool isWon);
    void End();
};
