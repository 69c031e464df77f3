/*
 * Keeps at most one glow for each key and picks its look from the level. The map is shared by
 * everyone who uses the single instance, so two users must not choose the same key.
 */
#include "features/forge/intensify_effect.h"

#include "game/session_order.h"
#include "scene/material_motion.h"

static const Step s_leave{LeaveRole::EquipIntensifyEffect, &EquipIntensifyEffect::Renew};

namespace {
constexpr int32_t kOverIcons = 3015;
const char* NameOf(int32_t level) {
    // Tested from the top down: level 8 gives the third look, 5 and 6 the second, 4 the first, and
    // 2 none.
    return level >= 7 ? "ui_qianghua_3" : level >= 5 ? "ui_qianghua_2" : level >= 3 ? "ui_qianghua_1" : nullptr;
}
}  // namespace

SceneObject* EquipIntensifyEffect::CheakAndAddEffect(int32_t level, SceneObject* parent, int64_t key) {
    const char* name = NameOf(level);
    if (!parent || !name) return nullptr;
    Ref<ParticleSystemBase>& effect = m_EffectDic[key];  // ends with the map
    if (effect) return nullptr;
    effect = EffectManager::instance().Play(name);
    if (!effect) return nullptr;
    SceneObject& object = effect->Object();
    object.SetParent(parent);
    object.SetLocalPosition({});
    object.GetOrAdd<ParticleRenderQueue>()->renderQueue = kOverIcons;
    return &object;
}

void EquipIntensifyEffect::RemoveEffect(int64_t key) {
    const auto found = m_EffectDic.find(key);
    if (found == m_EffectDic.end()) return;
    // The entry may be empty, since a failed Play leaves one behind.
    if (found->second) EffectManager::instance().Remove(*found->second);
    m_EffectDic.erase(found);
}
