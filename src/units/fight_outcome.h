#pragma once
#include "platform/objects/component.h"

class Label;
class PlayerModel;

// The part FightOutcome, the left side of every result: the hero cheers or lies there, and a word says how it went.
// What there is to tell of it stands at the right, from (960, 352).
//     <FightOutcome name="Outcome" won="大捷" lost="惜败"/>      m_outcome->Show(isWon, "断碑旧道");
class FightOutcome : public Component {
public:
    void Show(bool isWon, const std::string& note);

    Ref<SceneObject> m_won, m_lost, m_rays;
    Ref<Label> m_note;
    Ref<PlayerModel> m_hero;
};
