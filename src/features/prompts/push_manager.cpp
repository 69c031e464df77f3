/*
 * Turns notices into questions and asks them one by one in the common dialog. Add puts a push at
 * the back of the waiting ones, and Execute takes the newest that may be asked now. Refusing,
 * agreeing or running out of time clears the current one and calls Execute again. Begin and End
 * bind all this to the stay of a role in the game.
 */
#include "features/prompts/push_manager.h"

#include "config/guild_tables.h"
#include "features/activity_lobby/invitations.h"
#include "features/prompts/new_tips_manager.h"
#include "framework/core/debug_helper.h"
#include "framework/core/game_events.h"
#include "framework/helpers/helpers.h"
#include "game/local_save.h"
#include "game/session_order.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

static const Step s_enter{EnterRole::NewTipsManager, [] { PushManager::instance().Begin(); }};
static const Step s_leave{LeaveRole::PushManager, [] {
                              PushManager::instance().End();
                              NewTipsManager::instance().ClearData();
                          }};

namespace {
constexpr int32_t kGuildBoss = 300002010, kNotAgain = 21155000;

}  // namespace

void PushManager::OpenGuildCopy() { UIManager::instance().OpenAlone("UIGuild", "3"); }
void PushManager::OpenSettings() {
    UIManager::instance().OpenAlone("UISystem", "1");
    // The tick means "not again". Ticked stores false and keeps the offer marked as made; unticked
    // stores true and clears that mark, so the offer may return in the same run.
    LocallySaveFile::instance().Set(&AccountData::m_bRecShowSettingPush, !m_isTicked);
    m_hasOffered = m_isTicked;
}

void PushManager::Begin() {
    // Beginning twice must neither listen twice nor keep pushes of the role before.
    End();
    Listen(GameEventEnum::AddNewPush, this, &PushManager::Add);
    WaitForAnswer();
}
// Replaces the running task, so a new question gets its full 30 instead of the rest of an older
// period.
void PushManager::WaitForAnswer() {
    constexpr float kStays = 30;
    TimeTaskManager::instance().RemoveTask(m_timetask);
    m_timetask = TimeTaskManager::instance().AddTask({this, &PushManager::UpdatePush}, 0, kStays);
}
// What has been offered in this run is kept, so another role entering does not bring the offer
// back by itself.
void PushManager::End() {
    StopListening(GameEventEnum::AddNewPush, this, &PushManager::Add);
    TimeTaskManager::instance().RemoveTask(m_timetask);
    m_waiting.clear();
    m_current.reset();
}

// Gives nothing for an unknown type or for a guild without a row, and Add then drops the notice.
std::optional<PushManager::Push> PushManager::Create(const PushNotice& notice) {
    switch (static_cast<EPushType>(notice.type)) {
        case EPushType::GuildCopy: {
            const LeagueDef* guild = LeagueDefManager::instance().GetDataByID(notice.data);
            if (guild)
                return Push{Helpers::Language(kGuildBoss, Helpers::Language(guild->m_copy_monster_name)),
                            &PushManager::OpenGuildCopy};
            DebugHelper::LogError(DebugTypeEnum::RunningLog, "leagueDef not found, by id:" + ToText(notice.data));
            return std::nullopt;
        }
        case EPushType::SystemRec:
            return Push{"当前人数过多，可以设置显示模型数量，提升流畅性", &PushManager::OpenSettings, true};
        default: return std::nullopt;
    }
}

void PushManager::OfferFewerPlayers() {
    if (m_hasOffered || !LocallySaveFile::instance().data().m_bRecShowSettingPush) return;
    // Marked before it is asked, so a refusal or an expiry counts as offered too.
    m_hasOffered = true;
    Add({static_cast<int32_t>(EPushType::SystemRec), 0});
}
void PushManager::Add(PushNotice notice) {
    auto push = Create(notice);
    if (!push) return;
    m_waiting.push_back(std::move(*push));
    Execute();
}

void PushManager::Execute() {
    if (m_current) return;
    const bool isFree = Invitations::IsFree();  // to be called away; the offer with a tick leads nowhere
    // Searches from the back for the newest. While the player is not free, pushes without a tick
    // are passed over but stay in the list.
    const auto next = std::ranges::find_if(m_waiting.rbegin(), m_waiting.rend(),
                                           [&](const Push& push) { return isFree || push.hasTick; });
    if (next == m_waiting.rend()) return;
    m_current = std::move(*next);
    // The base of a reverse iterator lies one behind its element: for the last of three it is the
    // end, and the step back finds that third push.
    m_waiting.erase(std::prev(next.base()));
    m_isTicked = m_current->hasTick;
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(
        m_current->hasTick ? HintType::RememberQuestion : HintType::Question, m_current->text,
        UIHelper::GetCancalWord(), {this, &PushManager::Refuse}, UIHelper::GetOkWord(), {this, &PushManager::Sure},
        m_isTicked, Helpers::Language(kNotAgain), {this, &PushManager::Tick});
    // Remembered so that expiry takes back this dialog and not one that was opened later.
    m_dialog = UICommonHint::Number();
    WaitForAnswer();
}

void PushManager::Refuse() {
    UICommonHint::Close();
    m_current.reset();
    Execute();
}
void PushManager::Sure() {
    UICommonHint::Close();
    // The current push is cleared before its action runs, and the action runs before Execute,
    // which then sees whether the opened window keeps the player busy.
    if (const auto push = std::exchange(m_current, std::nullopt)) (this->*push->sure)();
    Execute();  // others wait for the end of what has opened
}

// Also runs with no question open; it then gives pushes that were held back another chance.
void PushManager::UpdatePush() {
    UICommonHint::TakeBack(m_dialog);
    m_current.reset();
    Execute();
}
