#pragma once
#include "framework/resources/creater_base.h"

// A 3D model inside a window: an item's piece, a hero, a treasure. A new one takes the place of the last.
class UIModel : public Tracked {
public:
    using Action = Callback<void(bool, SceneObject*)>;

    // Tells the action once the model is there. Asking for the one that is shown does nothing.
    void Create(const std::string& modelName, SceneObject* parent, Action CreateOver = {});
    SceneObject* Model() const { return m_model; }

private:
    void LoadOver(bool complete, SceneObject* obj);

    std::shared_ptr<CreaterBase> creater;
    Ref<SceneObject> m_model;
    Action Over;
    std::string mModelName;
};
