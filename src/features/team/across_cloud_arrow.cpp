/*
 * Queues calls from other players and asks about them one at a time, the oldest first. A new call
 * goes to the back, gets a 30-second timer and renews the reminder. The question is about the
 * front of the queue, and the answer takes that one off; a timer takes off its own call wherever
 * it stands. The queue and the number of the open dialog are the shared state.
 */
#include "features/team/across_cloud_arrow.h"

#include "config/map_tables.h"
#include "features/prompts/new_tips.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/time/time_task.h"
#include "game/session_order.h"
#include "platform/widgets/markup.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

static const Step s_enterRole{EnterRole::AcrossCloudArrowManager, &AcrossCloudArrowManager::Renew};

void AcrossCloudArrowManager::Add(Arrow arrow) {
    constexpr float kWaits = 30;
    const int32_t id = ++m_lastId;
    m_waiting.push_back({id, std::move(arrow)});
    // The timer carries an id, not a position, because positions shift as calls are answered. It
    // isn't stopped by an answer: Expire then finds no such id and returns.
    TimeTaskManager::instance().AddTask({this, [this, id] { Expire(id); }}, kWaits);
    Remind();
}

// Of those that the player was not asked about.
void AcrossCloudArrowManager::Remind() const {
    // Three waiting with the question open count as 2; a single one that is being asked about
    // counts as 0 and raises no tip.
    const auto count = static_cast<int32_t>(m_waiting.size()) - (IsAsking() ? 1 : 0);
    if (count <= 0) return;
    Raise(UIEventEnum::AddNewTips, std::make_shared<NewTipsData>(NewTipsType::Tips_AccrossCloudArrow, count, 0));
}

bool AcrossCloudArrowManager::IsAsking() const { return UICommonHint::IsSaid(m_dialog); }

void AcrossCloudArrowManager::Show() {
    constexpr int32_t kQuestion = 300002007;
    if (m_waiting.empty() || IsAsking()) return;
    const Arrow& arrow = m_waiting.front().arrow;
    const MapDef* map = MapDefManager::instance().GetDataByID(arrow.mapId);
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(
        HintType::Question,
        Helpers::Language(kQuestion, map ? Helpers::Language(map->m_mapName) : "远方", Literal(arrow.playerName)),
        UIHelper::GetCancalWord(), {this, [this] { Decide(false); }}, UIHelper::GetOkWord(),
        {this, [this] { Decide(true); }});
    m_dialog = UICommonHint::Number();
}

void AcrossCloudArrowManager::Decide(bool goes) {
    UICommonHint::Close();
    if (m_waiting.empty()) return;
    // A copy, since pop_front destroys the entry and the id is needed after it.
    const Arrow arrow = m_waiting.front().arrow;
    m_waiting.pop_front();
    Remind();
    if (!goes) return;
    Accept(arrow.playerId);
    Raise(UIEventEnum::BottomBtns, false, {});
}

void AcrossCloudArrowManager::Expire(int32_t id) {
    const auto found = std::find_if(m_waiting.begin(), m_waiting.end(), [&](const Waiting& w) { return w.id == id; });
    if (found == m_waiting.end()) return;
    // Must be settled before the erase, which makes the iterator invalid and may put another call
    // at the front.
    const bool isAskedAbout = found == m_waiting.begin() && IsAsking();
    m_waiting.erase(found);
    if (isAskedAbout) {
        UICommonHint::TakeBack(m_dialog);
    } else {
        Raise(UIEventEnum::RemoveTipsData, NewTipsType::Tips_AccrossCloudArrow);
    }
    Remind();
}
