/*
 * Offers the shortcuts named in the row of the task in Task::g_data. The cell holds entries of
 * "way,blinks,npc" parted by semicolons; Show drops unusable ones, then either follows a lone way
 * through TakeOnly or fills the buttons. A press goes from Go to Take, which opens a panel or
 * sends the player to the NPC. The list closes on a click outside it or when the finish event
 * comes.
 */
#include "features/tasks/task_shortcuts.h"

#include "config/task_tables.h"
#include "features/tasks/task_manager.h"
#include "framework/core/broadcast_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/unlock_functions.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/tween.h"
#include "scene/scene_helper.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

SCRIPT(TaskEquipBtnItem, (m_btn, m_tweenalpha), (Go))
SCRIPT(TaskEquipButtonList, (m_backGround, m_buttonList), ())
SCRIPT(UITaskEquipButtonList, (), ())

namespace {
// As the tasks' rows number them. The others lead to somebody.
enum Way : int32_t {
    kBosses = 1,
    kGifts,
    kCompose,
    kUnknownPlace,
    kLottery,
    kTrain,
    kExperienceBalls,
    kDaily,
    kOffline,
    kAttributes,
    kMall,
    kDailyNpc,
    // The highest number allowed, not a way's name. 13 and 14 have no name and go to the NPC in
    // Take, as do kCompose, kUnknownPlace and kDailyNpc.
    kWays = 14
};
// Indexed by way, with slot 0 as filler. A new way needs a text here and a higher kWays, or Show
// drops it.
constexpr int32_t kTexts[] = {0,         300400001, 304505049, 304505050, 70214, 10093,    902821, 20000106,
                              300800032, 76000005,  11102028,  11102029,  70211, 80001005, 1022011};

bool HasExperienceBalls() {
    constexpr int32_t kBalls[] = {47100006, 47100007, 47100008};
    return std::any_of(std::begin(kBalls), std::end(kBalls),
                       [](int32_t id) { return UIHelper::GetItemNumber(id) > 0; });
}

void OpenAttributes() {
    constexpr int32_t kNotHere = 800015;
    if (SceneHelper::s_currentMapType() == Map_Type::FightLand) return Helpers::Say(kNotHere);
    UIManager::instance().OpenAlone("UIMainCharacter", "1");
}

void Take(int32_t way, int32_t npc) {
    UIManager& panels = UIManager::instance();
    switch (way) {
        case kBosses: panels.OpenUI("UIWorldBoss"); return;
        case kGifts: panels.OpenUI("UIOpenServerActivity"); return;
        case kLottery: panels.OpenUI("UINewLottery"); return;
        case kTrain: panels.OpenAlone("UIMainCharacter"); return;
        // One ball of any of the three sorts is enough to open the character panel; without one
        // the mall opens.
        case kExperienceBalls: panels.OpenAlone(HasExperienceBalls() ? "UIMainCharacter" : "UIMall"); return;
        case kDaily: panels.OpenUI("UILobbyActivity"); return;
        case kOffline:
            if (UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::OnhookExp_Fun, true))
                panels.OpenUI("UIOnhookReward");
            return;
        case kAttributes: return OpenAttributes();
        case kMall: panels.OpenUI("UIMall"); return;
        default: return Helpers::GotoNPC(npc);
    }
}

// Alone, some ways mean something else than in a list.
void TakeOnly(int32_t way, int32_t npc) {
    const TaskManager& tasks = TaskManager::instance();
    if (way == kCompose) return Take(kBosses, npc);
    if (way == kExperienceBalls) return Take(kTrain, npc);
    // With 5 dailies a day, bought ones included, an index of 5 means that the NPC has nothing
    // more to give, so nobody is sent.
    if (way == kDailyNpc && tasks.m_dailyIdx >= TaskManager::DailiesADay()) return;
    if (way >= kBosses && way <= kWays) Take(way, npc);
}
}  // namespace

void TaskEquipBtnItem::Init(int32_t kind, bool blinks, int32_t npc) {
    m_kind = kind;
    m_npc = npc;
    // The kind is used as an index unchecked; the filter in Show keeps it from 1 to 14.
    m_btn->m_label->SetText(Helpers::Language(kTexts[kind]));
    if (blinks) {
        m_tweenalpha->PlayForward();
    } else {
        // A button that blinked for an earlier task must not keep its half-faded look.
        m_tweenalpha->ResetToStart();
        m_tweenalpha->Stop();
    }
}
void TaskEquipBtnItem::Go() { Take(m_kind, m_npc); }

void TaskEquipButtonList::Created() {
    UIPanelControl::Created();
    Listen(TaskBroadcast::EquipTaskFinishClose, this, &TaskEquipButtonList::Finish);
}

void TaskEquipButtonList::Finish() {
    // The event can come while the list is hidden.
    if (IsActive()) Close();
}

void TaskEquipButtonList::Hide() {
    UIPanelControl::Hide();
    // Without this, clicks would still reach the list after it has closed.
    Pointer::RemoveClickHook({this, &TaskEquipButtonList::OnClickAnywhere});
}
void TaskEquipButtonList::OnClickAnywhere(SceneObject* clicked) {
    // A click that hits no object counts as outside.
    const bool isOwn = clicked && clicked->GetAbove<TaskEquipButtonList>() == this;
    if (!isOwn) Close();
}

void TaskEquipButtonList::Show() {
    constexpr int32_t kRow = 84, kEdge = 32;
    UIPanelControl::Show();
    const std::shared_ptr<Task> task = Task::g_data();
    const std::string ways = task ? task->m_td->m_equipBtnType : "";
    std::vector<std::vector<int32_t>> list = TableHelper::GetListIntArray(ways);
    // Must come before any use of way[0], both as a field and as an index into the texts.
    std::erase_if(list, [](const auto& way) { return way.empty() || way[0] < kBosses || way[0] > kWays; });
    const auto npc = [](const std::vector<int32_t>& way) { return way.size() > 2 ? way[2] : 0; };
    // The semicolon counts too: "7" is followed at once, while "7;99" loses 99 and still shows a
    // list with one button.
    if (list.size() <= 1 && ways.find(';') == std::string::npos) {
        // Closed first, so the list is out of the way when the shortcut opens its own panel.
        Close();
        if (!list.empty()) TakeOnly(list[0][0], npc(list[0]));
        return;
    }
    Helpers::ShowRows(m_buttonList, list, [&](TaskEquipBtnItem& button, const std::vector<int32_t>& way) {
        // Missing fields mean no blinking and NPC 0.
        button.Init(way[0], way.size() > 1 && way[1] == 1, npc(way));
    });
    // Three ways give a height of 3 * 84 + 32 = 284.
    m_backGround->SetSize(m_backGround->Width(), static_cast<int32_t>(list.size()) * kRow + kEdge);
    // Taking the hook off first leaves just one when Show runs twice without a Hide.
    Pointer::RemoveClickHook({this, &TaskEquipButtonList::OnClickAnywhere});
    Pointer::AddClickHook({this, &TaskEquipButtonList::OnClickAnywhere});
}
