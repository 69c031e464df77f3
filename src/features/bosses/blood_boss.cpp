/*
 * Keeps what the server tells about the blood boss, works out whether the player may enter, and
 * shows this on a page. The two Receive methods store hours, scores and the open flag and then
 * raise BloodBossRefreshUI, which the page answers by drawing itself later. The state is worked
 * out anew at each question, since it also depends on the time. Entering goes through
 * RequestEnterBloodBoss, both from the page and from the invitation.
 */
#include "features/bosses/blood_boss.h"

#include "config/boss_tables.h"
#include "config/codes.h"
#include "config/item_tables.h"
#include "config/settings.h"
#include "features/activity_lobby/invitations.h"
#include "features/dungeons/dungeon_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/session_order.h"
#include "platform/objects/clock.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "player/player_data.h"
#include "ui/figure.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

SCRIPT(UIBloodBoss, (m_figure, m_des, m_timeLabel, m_sliderValue, m_expend, m_state, m_slider, m_enter),
       (EnterOnClick, HelpOnClick))

static const Step s_leaveRole{LeaveRole::BloodBossMgr, &BloodBossMgr::Renew};
// The lambda looks the manager up when it is called, not while this static object is being built.
static const Inquiry s_enterRole{EnterRole::BloodBossInfo, [] { BloodBossMgr::instance().RequestBloodBossInfo(); },
                                 Inquiry::Daily};
static const Inquiry s_askOpen{EnterRole::BloodBossOpen, [] { BloodBossMgr::instance().AskBloodBossOpen(); },
                               Inquiry::Daily};

namespace {
BloodBossMgr& Boss() { return BloodBossMgr::instance(); }

// His dungeons, for players of different strength.
std::vector<const Copy_infoDef*> Copies() {
    // Keeps the order of the constant and drops ids without a row. The order matters: CopyOfPlayer
    // takes the first dungeon that fits, and the page shows the monster of the first one.
    std::vector<const Copy_infoDef*> copies;
    const std::string ids = ConstDefineDefManager::instance().GetConstString(ConstDefine::BloodBossCopyIDList);
    for (const int32_t id : TableHelper::GetIntArray(ids)) {
        if (const auto* def = Copy_infoDefManager::instance().GetDataByID(id)) copies.push_back(def);
    }
    return copies;
}

struct Words {
    int32_t caption, refusal;
};
// The state's number is added to both bases, so number 2 reads texts 606600005 and 606600010.
// Reordering mBloodBossState would therefore mix up the texts.
Words WordsOf(mBloodBossState state) {
    constexpr int32_t kCaptions = 606600003, kRefusals = 606600008;
    const auto number = static_cast<int32_t>(state);
    return {kCaptions + number, kRefusals + number};
}
}  // namespace

// ---- What the server tells

void BloodBossMgr::ReceiveBloodBossInfo(const std::string& hours, int32_t total) {
    // Each time is a list of hour and minute, turned into seconds after midnight: 20 and 30 give
    // 72000 + 1800 = 73800. If either time is incomplete the old hours stay, but the total is
    // still taken over.
    const auto times = TableHelper::GetListIntArray(hours);
    const auto at = [](const std::vector<int32_t>& time) { return time[0] * 3600 + time[1] * 60; };
    if (times.size() > 1 && times[0].size() > 1 && times[1].size() > 1) {
        m_from = at(times[0]);
        m_until = at(times[1]);
    }
    m_scoreTotal = total;
    Raise(UIEventEnum::BloodBossRefreshUI);
}

// When he comes the player is asked once whether he wants to go there.
void BloodBossMgr::ReceiveBloodBossOpenInfo(int32_t score, bool isOpen) {
    constexpr int32_t kHasCome = 606600013;
    m_scoreNow = score;
    // True only when closed turns to open, so repeated news of an open dungeon doesn't invite
    // again. The exchange has to stand on the left of &&, or a closing would never be stored.
    const bool hasCome = !std::exchange(m_isOpen, isOpen) && isOpen;
    // Uses the same text as the invitation below.
    if (!isOpen) Raise(UIEventEnum::Judge_Close_Hint, Helpers::Language(kHasCome));
    Raise(UIEventEnum::BloodBossRefreshUI);
    const Ref<UIWorldBoss> window = UIManager::instance().GetUI<UIWorldBoss>();
    // No invitation goes to a player who has no fitting dungeon, lacks the ticket or has the boss
    // window open already.
    if (!hasCome || !CopyOfPlayer() || !HasTicket() || (window && window->IsActive())) return;
    Invitations::Call("BloodBoss", Helpers::Language(kHasCome), {this, &BloodBossMgr::RequestEnterBloodBoss});
}

DateTime BloodBossMgr::GetStartTime() const { return Helpers::DTServerTime().Date().AddSeconds(m_from); }
DateTime BloodBossMgr::GetEndTime() const { return Helpers::DTServerTime().Date().AddSeconds(m_until); }

// The order decides: the server's open flag outweighs score and hours, and a missing score is
// named before the time. With 300 of 500 points the answer is ActiveNotEnough even before the
// start. CanNotEnter is left for a full score within the hours while the server hasn't opened yet.
mBloodBossState BloodBossMgr::BloodBossState() const {
    const DateTime now = Helpers::DTServerTime();
    if (m_isOpen) return mBloodBossState::CanEnter;
    if (m_scoreNow < m_scoreTotal) return mBloodBossState::ActiveNotEnough;
    if (now < GetStartTime()) return mBloodBossState::TimeNotReach;
    return now > GetEndTime() ? mBloodBossState::ActivityEnd : mBloodBossState::CanNotEnter;
}

// ---- Entering

const Copy_infoDef* BloodBossMgr::CopyOfPlayer() const {
    // Level has only a lower bound, while rebirth has an upper one too, so a player can outgrow a
    // dungeon. The result is null if none fits.
    const int32_t level = Helpers::level(), rebirth = Helpers::playerData().m_zsLevel;
    for (const Copy_infoDef* def : Copies()) {
        if (level >= def->m_enterLevel && rebirth >= def->m_enterZhuansheng && rebirth <= def->m_maxenterZhuansheng)
            return def;
    }
    return nullptr;
}

// The cost holds the item's id and then the number needed. Without a fitting dungeon, or with
// fewer than two numbers, there is no ticket to ask for, and HasTicket then returns true.
std::optional<std::pair<int32_t, int32_t>> BloodBossMgr::GetUseItem() const {
    const Copy_infoDef* copy = CopyOfPlayer();
    const std::vector<int32_t> cost = TableHelper::GetIntArray(copy ? copy->m_cost : "", ",");
    return cost.size() < 2 ? std::nullopt : std::optional(std::pair(cost[0], cost[1]));
}

bool BloodBossMgr::HasTicket() const {
    const auto ticket = GetUseItem();
    return !ticket || UIHelper::GetItemNumber(ticket->first) >= ticket->second;
}

void BloodBossMgr::RequestEnterBloodBoss() {
    constexpr int32_t kNoTicket = 606600015, kLevel = 606600016, kRebirth = 606600017;
    if (!HasTicket()) {
        // HasTicket fails only if there is a ticket, so GetUseItem has a value here.
        const ItemDef* item = ItemDefManager::instance().GetDataByID(GetUseItem()->first);
        return Helpers::Say(kNoTicket, item ? item->m_name : "");
    }
    // A player without a dungeon gets past the ticket test, since no cost is known for him, and
    // learns the real reason here.
    const Copy_infoDef* copy = CopyOfPlayer();
    if (!copy) {
        const auto copies = Copies();  // the first one that he hasn't outgrown
        const auto next = std::ranges::find_if(
            copies, [](const auto* def) { return Helpers::playerData().m_zsLevel <= def->m_maxenterZhuansheng; });
        if (next == copies.end()) return Helpers::Say(WordsOf(mBloodBossState::CanNotEnter).refusal);
        // This dungeon isn't outgrown and yet didn't fit, so level or rebirth must be too low. If
        // the level suffices, it is the rebirth: level 80 where 100 is needed names the 100.
        return Helpers::level() < (*next)->m_enterLevel ? Helpers::Say(kLevel, (*next)->m_enterLevel)
                                                        : Helpers::Say(kRebirth, (*next)->m_enterZhuansheng);
    }
    DungeonRequests::Enter(copy->m_id, static_cast<int32_t>(Map_Type::BloodBoss));
    UIManager::instance().CloseAllUI();
}

// ---- The page

void UIBloodBoss::Created() {
    constexpr int32_t kAbout = 606600001;
    Listen(UIEventEnum::BloodBossRefreshUI, this, &UIBloodBoss::Later);
    m_des->SetText(Helpers::Language(kAbout));
    if (const auto copies = Copies(); !copies.empty()) m_figure->Show(copies.front()->m_showmonster);
}

// Draws what is known already before asking the server, so the page isn't blank while the answer
// is on its way.
void UIBloodBoss::Show() {
    BossCollection::Show();
    Refresh();
    Boss().RequestBloodBossOpen();
}

void UIBloodBoss::Refresh() {
    constexpr int32_t kHours = 606600002, kCost = 606600008;
    const int32_t now = Boss().GetScoreNow(), total = Boss().GetScoreTotal();
    // The total is 0 until the server has told it, and the test avoids dividing by it. After that
    // 300 of 1200 gives 0.25.
    m_slider->SetValue(total > 0 ? static_cast<float>(now) / static_cast<float>(total) : 0);
    m_sliderValue->SetText(Format("{0}/{1}", now, total));
    const DateTime from = Boss().GetStartTime(), to = Boss().GetEndTime();
    m_timeLabel->SetText(Helpers::Language(kHours, from.Hour(), from.Minute(), to.Hour(), to.Minute()));

    const mBloodBossState state = Boss().BloodBossState();
    const bool canEnter = state == mBloodBossState::CanEnter;
    // The button only looks switched off; EnterOnClick still answers a touch with the refusal.
    m_enter->SetNormalSprite(canEnter ? "btn_main" : "btn_off");
    m_enter->m_label->SetText(Helpers::Language(WordsOf(state).caption));
    m_enter->m_label->SetColor(Look::Named(canEnter ? "jadeInk" : "mute"));
    m_state->SetText(canEnter ? "" : Helpers::Language(WordsOf(state).refusal));

    const auto ticket = Boss().GetUseItem();
    const int32_t owned = ticket ? UIHelper::GetItemNumber(ticket->first) : 0;
    // The colour turns to #worse when fewer are owned than needed; the number needed comes before
    // the number owned. Without a ticket the line is empty.
    m_expend->SetText(
        ticket ? Helpers::Language(kCost, owned < ticket->second ? "#worse" : "#better", ticket->second, owned) : "");
}

// Asks for the state again, as time may have passed since the page was drawn. Ticket and level are
// tested later, in RequestEnterBloodBoss.
void UIBloodBoss::EnterOnClick() {
    const mBloodBossState state = Boss().BloodBossState();
    if (state == mBloodBossState::CanEnter) return Boss().RequestEnterBloodBoss();
    Helpers::Say(WordsOf(state).refusal);
}
void UIBloodBoss::HelpOnClick() {
    constexpr int32_t kRules = 606600014;
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(kRules));
}
