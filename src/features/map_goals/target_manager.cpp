/*
 * Puts the panel for the current map in the tracker's place and takes it away again. OpenTarget
 * looks the panel up by map type, and Show closes the previous one before it opens the next. Maps
 * registered through MapGoal get a panel made from a layout on first use; for others a panel
 * already lying below this object is searched.
 */
#include "features/map_goals/target_manager.h"

#include "features/tracker/mission_party.h"
#include "framework/core/ui_events.h"
#include "platform/assets/assets.h"
#include "platform/objects/scene_object.h"
#include "scene/scene_helper.h"

SCRIPT(TargetManager, (), ())

namespace {
std::map<Map_Type, const char*>& Own() {
    // Local to the function, so it exists at the first call, even from a MapGoal built during
    // static initialisation in another file.
    static std::map<Map_Type, const char*> layouts;
    return layouts;
}
}  // namespace

MapGoal::MapGoal(const char* layout, std::initializer_list<Map_Type> maps) {
    // Keeps the pointer, not the text, so the layout's name must live on, as a literal does. A
    // later entry for the same map replaces the earlier one.
    for (const Map_Type map : maps) Own()[map] = layout;
}

void TargetBase::Open() {
    Object().SetActive(true);
    Tell(true);
}
void TargetBase::Close() {
    Object().SetActive(false);
    Tell(false);
}
void TargetBase::Tell(bool isOpen) const {
    if (m_isNeedLeaveButton) {
        Raise(isOpen ? UIEventEnum::OpenActivityMapCloseBtn : UIEventEnum::CloseActivityMapCloseBtn);
        // These notices take the opposite: opening sends false, closing true.
        Raise(UIEventEnum::ActivityOpenNotice, !isOpen);
    }
    Raise(UIEventEnum::ArenaTopRightTimeOut, !isOpen, SceneHelper::s_currentMapType() == Map_Type::FightLand);
}

bool TargetManager::HasGoal(Map_Type map) {
    using enum Map_Type;
    constexpr Map_Type kWithGoal[] = {
        Tower, Feast, Fam, KungFu, SandCityWar, ExorciseDemons, FamTreasure, Transmigration_Map, RuneStone};
    return Own().contains(map) || std::ranges::find(kWithGoal, map) != std::end(kWithGoal);
}

void TargetManager::Created() {
    Listen(UIEventEnum::OpenTarget, this, &TargetManager::OpenTarget);
    Listen(UIEventEnum::CloseTarget, this, &TargetManager::CloseTarget);
}

void TargetManager::OpenTarget() { Show(Find(SceneHelper::s_currentMapType())); }
TargetBase* TargetManager::Find(Map_Type map) {
    if (const auto own = Own().find(map); own != Own().end()) {
        Ref<TargetBase>& panel = m_own[map];
        // Made once and kept in m_own, so going back to the map reuses the same panel.
        if (!panel) {
            SceneObject* made = Need(AssetStore::Get().Load<Template>(own->second)).Instantiate(&Object());
            panel = made->Get<TargetBase>();
        }
        return panel;
    }
    const auto panels = Object().AllBelow<TargetBase>();
    const auto found = std::ranges::find(panels, map, &TargetBase::mapType);
    return found == panels.end() ? nullptr : *found;
}
void TargetManager::CloseTarget() {
    Raise(UIEventEnum::Transmigrate_Stop);
    Show(nullptr);
}
void TargetManager::Show(TargetBase* panel) {
    // Closing first also holds when the same panel is shown again: its closing notices go out
    // before the opening ones and don't undo them.
    if (m_current) m_current->Close();
    m_current = panel;
    auto* tracker = Object().GetAbove<MinMissionParty>();
    if (panel) {
        if (tracker) tracker->Target();
        panel->Open();
    } else if (tracker) {
        tracker->CloseTarget();
    }
}
