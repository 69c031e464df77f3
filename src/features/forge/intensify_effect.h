#pragma once
#include "framework/core/singletons.h"
#include "scene/effect_manager.h"

// The glow over the icon of a strengthened piece, by a number that its user chooses.
class EquipIntensifyEffect : public SingleInstance<EquipIntensifyEffect> {
public:
    // Null when nothing was added: for a weak piece, and where one glows already.
    SceneObject* CheakAndAddEffect(int32_t level, SceneObject* parent, int64_t key);
    void RemoveEffect(int64_t key);

private:
    std::unordered_map<int64_t, Ref<ParticleSystemBase>> m_EffectDic;
};
