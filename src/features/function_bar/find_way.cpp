/*
 * Shows the sign that the player is being led somewhere, with a button to fly there instead. The
 * FindWayShow event slides it in and out. Whether the button appears depends on the current errand
 * in AutoRealize, and Flight takes that same errand when it is pressed.
 */
#include "features/function_bar/find_way.h"

#include "combat/auto_realize.h"
#include "config/map_tables.h"
#include "config/task_tables.h"
#include "features/function_bar/flight.h"
#include "features/guide/guide_data.h"
#include "features/main_screen/main_panel.h"
#include "features/special_rings/special_ring_mgr.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/unlock_functions.h"
#include "platform/widgets/tween.h"
#include "scene/red_village.h"
#include "units/unit_records.h"

SCRIPT(UIFlyModule, (m_find, m_fly), (Fly))
static const MainScreenPart s_part{"FindWay", UIAnchorEnum::Bottom};

// Not every walk has an aim worth a flight.
static bool CanBeFlown() {
    const auto& errand = AutoRealize::instance().CurrentErrand();
    // There must be an errand, with a useId other than 0, on a map where flights are offered.
    return errand && errand->useId != 0 && Flight::IsOffered();
}

void UIFlyModule::Created() { Listen(UIEventEnum::FindWayShow, this, &UIFlyModule::OnFindWayShowRef); }
// The errand may have changed while the object was disabled, so the button is judged afresh.
void UIFlyModule::Enabled() { m_fly->SetActive(CanBeFlown()); }

void UIFlyModule::OnFindWayShowRef(bool bShow) {
    m_fly->SetActive(CanBeFlown());
    if (bShow) {
        m_find->Return();
        CallLater(0.3f, {this, &UIFlyModule::Teach});
    } else {
        m_find->Leave();
        const GuideDef* step = UGuideData::instance().CurrentGuideGroup();
        // The guide to flying has no aim once the walk is over, so it ends with it. IsGuideIng is
        // tested first because step is only read while a guide runs.
        if (UGuideData::instance().IsGuideIng && step->m_index == UGuideData::kFly) Raise(UIEventEnum::OverGuide);
    }
}
// Whoever sent the player off has said by now what for.
void UIFlyModule::Teach() {
    m_fly->SetActive(CanBeFlown());
    // The walk may have ended during the delay, and then there is nothing to teach.
    if (m_fly->IsActive() && AutoRealize::instance().AutoMoveState()) UGuideData::instance().TriggerFluGuide();
}

void UIFlyModule::Fly() {
    Raise(ReportEventEnum::GACustomEvent2, Helpers::playerInfo().m_ID, "Onclick", "FlyButtonClick");
    Flight::ToWhereHeWalks();
}
