/*
 * Gives the shared trial entrance this activity's data and its own two refusals.
 */
#include "features/treasure_trial/fabao_trial_panels.h"

#include "features/activities/activity_manager.h"
#include "features/activities/daily_activity_data.h"
#include "framework/helpers/helpers.h"
#include "units/npc_service.h"

SCRIPT(FaBaoTrial, (), ())
SCRIPT(UIFaBaoTrialNPC, (), ())
static const NpcService s_people{NpcServices_Type::Npc_FaBaoTrail, "UIFaBaoTrialNPC"};

std::shared_ptr<BraveTrialsActivityData> FaBaoTrial::Trial() const {
    return ActivityManager::instance().Get<BraveTrialsActivityData>(Activity_Type::FaBaoTrial);
}
void FaBaoTrial::Refuse(bool isOpen) const {
    // Only the level can bar the way into an open trial, so isOpen true gives 606802025, false
    // 606802026.
    constexpr int32_t kLevelTooLow = 606802025, kNotOpen = 606802026;
    Helpers::Say(isOpen ? kLevelTooLow : kNotOpen);
}
