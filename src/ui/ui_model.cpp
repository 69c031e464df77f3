/*
 * Loads one model at a time for a window, dropping the previous one as soon as another name is
 * asked for, and puts the result on a drawing layer before telling the caller.
 */
#include "ui/ui_model.h"

#include "platform/widgets/draw_panel.h"

void UIModel::Create(const std::string& modelName, SceneObject* parent, Action CreateOver) {
    if (modelName == mModelName) return;
    mModelName = modelName;
    if (creater) creater->NoUsed();
    if (m_model) m_model->Destroy();
    // Stored before loading starts, so that LoadOver finds the new action whenever it runs.
    Over = std::move(CreateOver);
    creater = LoadResource<CreaterBase>(modelName, parent, Callback(this, &UIModel::LoadOver));
}

void UIModel::LoadOver(bool complete, SceneObject* obj) {
    if (!complete) return;
    m_model = obj;
    // Widgets take the layer of what lies above them, models don't.
    const SceneObject* above = obj->Parent();
    while (above && above->Layer() == 0) above = above->Parent();
    obj->SetLayer(above ? above->Layer() : 0, true);
    Over(true, obj);
}
