#pragma once
#include "framework/resources/creater_base.h"
#include "platform/widgets/model_view.h"

// A live model in a window: an item's piece, a treasure, a boss.
//     <Figure name="Boss" w="568" h="692" fits="true" with="TurnFigure"/>
//     m_boss->Show("Monster_101_ChiJiao");
class Figure : public ModelView {
public:
    using Action = Callback<void(SceneObject*)>;

    // Takes the last one's place once it is there; an empty name leaves the stage empty. Asking for the one that is
    // shown does nothing.
    void Show(const std::string& model, Action shown = {});
    SceneObject* Model() const { return m_model; }

    std::string m_clip = "show";  // that it plays; without it, it stands idle

protected:
    void Take(SceneObject* model);

private:
    void LoadOver(bool complete, SceneObject* model);

    std::string m_name;
    std::shared_ptr<CreaterBase> m_creater;
    Ref<SceneObject> m_model;
    Action m_shown;
};
