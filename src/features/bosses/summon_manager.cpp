/*
 * Keeps the latest announced summons and shows a button for it while it lasts. A server message
 * sets or clears the summons in SummonManager, which raises an event; SummonButton then shows or
 * hides itself. A click asks first and flies only after a yes, with the conditions checked again.
 */
#include "features/bosses/summon_manager.h"

#include "config/monster_tables.h"
#include "features/function_bar/flight.h"
#include "features/main_screen/main_panel.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/vector3_sc_change.h"
#include "game/session_order.h"
#include "net/processers.h"
#include "proto/boss.pb.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"

using namespace ProtoNetWorkMessage;

SCRIPT(SummonButton, (m_body, m_lable), (Click))
static const MainScreenPart s_part{"SummonButton", UIAnchorEnum::TopRight};
// Ties Renew to the leaving of a role, so its summons isn't carried over to the next.
static const Step s_leaveRole{LeaveRole::SummonManager, &SummonManager::Renew};

namespace {
SummonManager& Summons() { return SummonManager::instance(); }
}  // namespace

void SummonManager::OpenWorldBoss(const Summon& announced, bool isForAll) {
    summon = announced;
    m_worldBoss = isForAll;
    Raise(UIEventEnum::Summon_Boss);
}
void SummonManager::CloseWorldBoss() {
    summon = {};
    m_worldBoss = false;
    Raise(UIEventEnum::Summon_Boss_Dead);
}
// At the very second it ends it is already closed.
bool SummonManager::IsOpen() const { return m_worldBoss && summon.ends > Helpers::serverTime(); }

void SummonButton::Created() {
    Listen(UIEventEnum::Summon_Boss, this, &SummonButton::Open);
    Listen(UIEventEnum::Summon_Boss_Dead, this, &SummonButton::Open);
    // A summons may have been announced before the button existed, and its event would have been
    // missed.
    Open();
}
void SummonButton::Open() {
    m_body->SetActive(Summons().IsOpen());
    if (Summons().IsOpen()) return m_lable->Until(Summons().summon.ends);
    UICommonHint::TakeBack(m_question);  // nobody flies to a boss who has fallen
}
void SummonButton::Frame() {
    // Time running out raises no event, so it is noticed here. Once the body is hidden the
    // condition no longer holds.
    if (m_body->IsActiveSelf() && !Summons().IsOpen()) Open();
}

void SummonButton::Click() {
    constexpr int32_t kNobody = 10164, kGo = 10150;
    const auto* boss = MonsterPropertyDefManager::instance().GetDataByID(Summons().summon.monster);
    if (!Summons().IsOpen() || !boss) return UIHelper::ShowHintOnlyOK(Helpers::Language(kNobody));
    // The question keeps its own copy, so a later announcement can't change where a yes leads.
    UIHelper::Ask(Helpers::Language(kGo, boss->m_name), [summon = Summons().summon] { FlyTo(summon); });
    // Read right after asking, so that Open can withdraw this very question.
    m_question = UICommonHint::Number();
}
void SummonButton::FlyTo(const SummonManager::Summon& boss) {
    if (boss.ends <= Helpers::serverTime() || !Flight::MayLeave() || !Flight::HasRing()) return;
    Flight::To({.place = boss.place, .use = ShoesUse_Type::AccrossCloudArrow, .line = boss.line});
}

static const Processers s_summons{{GameCode::cmd_gs2c_call_boss_info, [](const gs2c_call_boss_info& message) {
                                       // Both must be 0 to end a summons.
                                       if (message.type() == 0 && message.left_time() == 0)
                                           return Summons().CloseWorldBoss();
                                       // The remaining seconds become a fixed end: 60 received at
                                       // 1000 end at 1060. A type other than 1 is stored too, but
                                       // IsOpen stays false for it.
                                       Summons().OpenWorldBoss(
                                           {message.monster_id(),
                                            message.line_id(),
                                            Helpers::serverTime() + message.left_time(),
                                            {message.map_data_id(), Vector3SCChange::S2C(message.x(), message.y(), 0)}},
                                           message.type() == 1);
                                   }}};
