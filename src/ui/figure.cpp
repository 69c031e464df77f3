/*
 * Loads a model by name and puts it on the window's stage; the former one stays until the load
 * ends, fails or the name is empty.
 */
#include "ui/figure.h"

#include "platform/world/animator.h"
#include "platform/world/camera.h"

SCRIPT(Figure, (m_clip), ())

void Figure::Show(const std::string& model, Action shown) {
    // The new callback is dropped as well.
    if (model == m_name) return;
    m_name = model;
    m_shown = std::move(shown);
    if (m_creater) m_creater->NoUsed();
    m_creater = nullptr;
    if (model.empty()) return Take(nullptr);
    m_creater = LoadResource<CreaterBase>(model, &Stage(), Callback(this, &Figure::LoadOver));
    // No model will come for an unknown name, so the old one leaves now.
    if (!m_creater->IsKnown()) Take(nullptr);
}

void Figure::LoadOver(bool complete, SceneObject* model) {
    Take(complete ? model : nullptr);
    if (complete) m_shown(model);
}

void Figure::Take(SceneObject* model) {
    if (m_model) m_model->Destroy();
    m_model = model;
    if (!model) return;
    model->SetLayer(Camera::kStageLayer, true);
    for (Animator* animator : model->AllBelow<Animator>()) {
        // Animators without this clip are left alone.
        if (animator->Has(m_clip)) animator->SetBool(m_clip, true);
    }
}
