/*
 * Loads the ring under a player and the light of revival. The ring's mesh name must be set before
 * Started, which skips an empty one; the light is loaded at the start, hidden, and shown for 2 s
 * by Shine.
 */
#include "units/character_halo.h"

#include "config/appearance_tables.h"
#include "config/codes.h"

void CharacterHalo::SetFashionMesh(int32_t fanshionRingID) {
    // An unknown ring leaves an empty name, so Started loads nothing.
    const auto* def = FashionableDefManager::instance().GetDataByID(fanshionRingID);
    mResourcesName = def ? def->m_fashionableMesh : "";
}

std::string CharacterHalo::GetResName() const {
    switch (m_type) {
        case Career_Type::Warrior: return "guangquan_yellow";
        case Career_Type::Master: return "guangquan_blue";
        case Career_Type::Taoist: return "guangquan_green";
        case Career_Type::Career_None: break;
    }
    return "";
}

void CharacterHalo::Started() {
    if (!mResourcesName.empty()) InitResource(mResourcesName);
}

void CharacterRelive::Started() { InitResource("fuhuo", Callback(this, &CharacterRelive::LoadOver)); }
void CharacterRelive::LoadOver(bool complete, SceneObject* /*model*/) {
    if (complete) GoOut();
}
void CharacterRelive::Shine() {
    constexpr float kLasts = 2;
    GoOut();  // a light that still shines begins anew
    Object().SetActive(true);
    // Otherwise the older task would put the new light out early: shone at 0 s and again at 1.5 s,
    // it lasts until 3.5 s, not 2 s.
    TimeTaskManager::instance().RemoveTask(m_lasts);
    m_lasts = TimeTaskManager::instance().AddTask({this, &CharacterRelive::GoOut}, kLasts);
}
