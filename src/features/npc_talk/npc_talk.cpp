/*
 * Runs the window in which the player talks with an NPC: it picks what the NPC says, lists what
 * can be chosen and carries out the choice. Show takes the NPC from NpcManager::CurrentNpc and
 * goes either to one task through ShowTask or to the general list through Greet; both fill the
 * same rows through ShowChoices. m_data holds the task being talked about and is null in the
 * general list, and the countdown in FixedStep goes by it. Agree sends the request, and GoOn,
 * called on a task event, decides whether the talk continues or closes.
 */
#include "features/npc_talk/npc_talk.h"

#include "config/map_tables.h"
#include "config/settings.h"
#include "config/task_tables.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/dungeons/trans_manager.h"
#include "features/escort/carriage_manager.h"
#include "features/guide/guide_data.h"
#include "features/npc_talk/speaker.h"
#include "features/shop/shop_window.h"
#include "features/siege/citadel_worship_data_mgr.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/task_npc.h"
#include "features/tasks/task_requests.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/define.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "game/unlock_functions.h"
#include "platform/objects/clock.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/money.h"
#include "player/player_data.h"
#include "scene/scene_requests.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/npc_manager.h"
#include "units/unit_records.h"

SCRIPT(NpcTalk, (m_speaker, m_talk, m_time, m_agree, m_task, m_award, m_choices), (Agree, Leave))
SCRIPT(UINpcTalk, (), ())
static const Step s_talk{LeaveRole::TaskNpc, [] { TaskNpc::g_data() = nullptr; }};

// The task that the next talk should open with. Show takes it out and leaves null, and the step
// registered above clears it too, so one talk's task does not linger for the next. Being a local
// static, it is built on first use, whatever order the statics of other files start in.
std::shared_ptr<Task>& TaskNpc::g_data() {
    static std::shared_ptr<Task> task;
    return task;
}

namespace {
using S = NpcServices_Type;
constexpr int32_t kComposeLevel = 20, kNeedsLevel = 70200, kCounts = 305200005, kEscortReward = 730009,
                  kEscort = 301900023;
constexpr int32_t kTrialRounds = 5;

const char* IconOf(S service) {
    switch (service) {
        case S::Npc_Transfer: return "horse-head";
        case S::Npc_Weapon: return "broadsword";
        case S::Npc_Equip: return "breastplate";
        case S::Npc_Drug: return "health-potion";
        case S::Npc_Book: return "spell-book";
        default: return "discussion";
    }
}
// They have something to offer only at their time.
bool IsSpecial(S service) {
    // AddServices passes these over, so they reach the rows only through AddSpecial and its
    // conditions.
    return service == S::Npc_Carriage || service == S::Npc_Transmigration || service == S::Npc_CitadelWorship;
}
bool OnlyCarries(const NpcDef& npc) {
    // The size is checked first, because begin() of an empty list must not be read.
    const auto services = Helpers::DecodeToNpcServices(npc.m_function);
    return services.size() == 1 && static_cast<S>(services.begin()->first) == S::Npc_Transfer;
}
// To the place of a task that he has given.
bool LeadsTo(const NpcDef& npc, const Task& task) {
    // All three must hold, so the way there is no longer offered once the task can be completed.
    return task.taskType() == Task_Detai_Type::MultiKillTask && task.startNpc() == npc.m_id &&
           task.taskState() == TaskState::TaskGoing;
}
const char* KindOf(Task_Type type) {
    // The index is the enum's number, held within 0 to 8: a type of 12 would read entry 8, and a
    // negative one the empty entry 0. A new type needs its name here and a higher upper bound.
    constexpr const char* kNames[] = {"", "主线", "支线", "日常", "帮会", "悬赏", "转生", "押镖", "日常"};
    return kNames[std::clamp(static_cast<int32_t>(type), 0, 8)];
}
}  // namespace

void NpcTalk::Created() {
    UIPanelControl::Created();
    // These events may come while the talk is hidden. GoOn therefore asks whether the window is
    // active, and TaskListChange stops because Hide has cleared m_data.
    Listen(TaskBroadcast::AllowGetOrComplete, this, &NpcTalk::GoOn);
    Listen(TaskBroadcast::TaskListChange, this, &NpcTalk::TaskListChange);
    Listen(TaskBroadcast::MainReceivePhoney, this, &NpcTalk::TaskBegan);
}

void NpcTalk::Show() {
    UIPanelControl::Show();
    const Ref<NPCBase>& npc = NpcManager::instance().CurrentNpc;
    m_npc = npc ? npc->m_def : nullptr;
    if (!m_npc) return Close();
    m_speaker->Show(m_npc);
    const Tasks tasks = TaskManager::instance().GetTaskListByNpc(m_npc->m_id);
    // The exchange empties g_data whether or not the task is found. A task that this NPC does not
    // have in his list is dropped, and the talk starts with the greeting.
    const auto meant = std::find(tasks.begin(), tasks.end(), std::exchange(TaskNpc::g_data(), nullptr));
    if (meant != tasks.end()) return ShowTask(*meant);
    Greet();
}
void NpcTalk::Hide() {
    UIPanelControl::Hide();
    // With m_data null, FixedStep no longer counts, so a closed talk cannot agree to anything by
    // itself. m_npc stays set.
    m_data = nullptr;
    GameGlobalData::instance().Select(nullptr);
}
void NpcTalk::Leave() {
    Close();
    // The guide goes to the first task in the player's own list, whichever NPC it belongs to; with
    // an empty list nothing is triggered.
    const Tasks mine = TaskManager::instance().getList();
    if (!mine.empty()) UGuideData::instance().TriggerGuide(GuideTriggerType::AcceptTask, mine[0]->taskId());
}

// ---- What there is to say

void NpcTalk::Greet() {
    // Without a task at hand the countdown rests, and a late answer leads back here instead of
    // closing the talk.
    m_data = nullptr;
    m_task->SetActive(false);
    const Tasks tasks = TaskManager::instance().GetTaskListByNpc(m_npc->m_id);
    // A task lends the NPC its words if it is his only one or the hunt he leads to. With several
    // tasks and no such hunt, or with an empty StartTalk, his own m_talk is used.
    const auto subject =
        std::ranges::find_if(tasks, [&](const auto& task) { return tasks.size() == 1 || LeadsTo(*m_npc, *task); });
    const std::string talk = subject == tasks.end() ? "" : (*subject)->StartTalk();
    m_talk->SetText(talk.empty() ? m_npc->m_talk : talk);
    std::vector<TalkAnswer> choices;
    AddSpecial(choices);
    // A special offer stands alone: tasks and ordinary services are left out while there is one.
    if (!choices.empty()) return ShowChoices(std::move(choices));
    for (const auto& task : tasks) {
        // Daily tasks get no row here, but Show can still open on one that was left in g_data.
        if (task->taskMainType() == Task_Type::Daily) continue;
        const bool isDone = task->taskState() == TaskState::TaskCanComplete;
        choices.push_back({isDone ? "check-mark#5FE0B8" : "tied-scroll#DCC08A",
                           task->m_taskName,
                           KindOf(task->taskMainType()),
                           {this, [this, task] { ShowTask(task); }}});
    }
    // Services come up only for an NPC without tasks. If carrying people is all he does, the list
    // with that single service is skipped and the destinations are shown at once.
    if (tasks.empty() && OnlyCarries(*m_npc)) return ShowDestinations();
    if (tasks.empty()) AddServices(choices);
    ShowChoices(std::move(choices));
}

void NpcTalk::ShowChoices(std::vector<TalkAnswer> choices) {
    Helpers::ShowRows(m_choices, choices, [](TalkChoice& row, const TalkAnswer& choice) { row.Set(choice); });
}

// Some people lead to what has a rule of its own, told by the last of their services.
void NpcTalk::AddSpecial(std::vector<TalkAnswer>& choices) {
    S service = S::NONE;
    // Each turn overwrites the one before, so the last entry stays: "9,80054;31,80055" leaves 31.
    // Without services it remains NONE, and none of the cases below applies.
    for (const auto& each : Helpers::DecodeToNpcServices(m_npc->m_function)) service = static_cast<S>(each.first);
    const Tasks mine = TaskManager::instance().getList();
    const bool isTried = std::any_of(mine.begin(), mine.end(),
                                     [](const auto& task) { return task->taskType() == Task_Detai_Type::OrdealTask; });
    const CarriageState escort = CarriageManager::instance().m_CarriageState;
    if (service == S::Npc_Carriage && escort >= CarriageState::EscortCarriageEnd) {
        choices.push_back({"open-treasure-chest#DCC08A",
                           Helpers::Language(kEscortReward),
                           "",
                           {this, [this] {
                                Close();
                                CarriageManager::OpenEndCarriage();
                            }}});
    }
    // A new escort is offered by one particular NPC and only while none is under way; the reward
    // above is offered by whoever has the carriage service.
    if (service == S::Npc_Carriage && escort == CarriageState::None && m_npc->m_id == CONST::CARRIAGE_START_NPC_ID) {
        choices.push_back({"cartwheel#DCC08A", Helpers::Language(kEscort), "", {this, [this] {
                                                                                    Close();
                                                                                    UIManager::instance().OpenUI(
                                                                                        "UICarriage");
                                                                                }}});
    }
    if (service == S::Npc_CitadelWorship) {
        choices.push_back({"prayer#DCC08A", "膜拜", "", {this, [this] {
                                                             Close();
                                                             CitadelWorshipDataMgr::instance().CurCitadelType =
                                                                 CitadelType::Citadel;
                                                             CitadelWorshipDataMgr::instance().ReqCitadelOpen();
                                                         }}});
    }
    const int32_t round = TransManager::instance().CurrentRound;
    // Rounds 1 to 5 mean that the trial is running. At 0 or 6 the challenge may be offered,
    // provided that the player's list holds an OrdealTask.
    const bool isUnderWay = round >= 1 && round <= kTrialRounds;
    if (service == S::Npc_Transmigration && isTried && !isUnderWay) {
        choices.push_back({"swords-emblem", "开始挑战", "", {this, [this] {
                                                                 Close();
                                                                 DungeonRequests::StartTransmigration();
                                                             }}});
    }
    const bool isFighting = std::ranges::any_of(mine, [&](const auto& task) { return LeadsTo(*m_npc, *task); });
    // m_sell is read here as dungeon ids, while ShowDestinations reads the same field as NPC ids;
    // the service decides which is meant. The row leads to one place, so a list with none or
    // several gives no row.
    const std::vector<int32_t> dungeons = Helpers::NormalDecodeToInt(m_npc->m_sell);
    if (service != S::Npc_TaskTransfer || !isFighting || dungeons.size() != 1) return;
    // The id is copied into the callback, because the list it comes from is gone by the time the
    // row is pressed.
    choices.push_back(
        {"magic-portal", "传送", "", {this, [this, id = dungeons[0]] {
                                          Close();
                                          // Level and m_zsLevel are checked when the row is
                                          // pressed, not when it is made, so the values of that
                                          // moment count.
                                          if (!Helpers::CanTransferToCopyMap(id, Helpers::level(),
                                                                             Helpers::playerData().m_zsLevel, true))
                                              return;
                                          DungeonRequests::Enter(id, 1);
                                      }}});
}

void NpcTalk::AddServices(std::vector<TalkAnswer>& choices) {
    const auto services = Helpers::DecodeToNpcServices(m_npc->m_function);
    for (const auto& [number, text] : services) {
        const auto service = static_cast<S>(number);
        // This relies on the order of the enum: Npc_TaskTransfer and whatever is numbered above it
        // gets no ordinary row. A new service placed after it would not appear.
        if (service == S::NONE || service >= S::Npc_TaskTransfer || IsSpecial(service)) continue;
        choices.push_back({IconOf(service), Helpers::Language(text), "", {this, [this, service] { Serve(service); }}});
    }
}

// ---- Tasks

void NpcTalk::ShowTask(std::shared_ptr<Task> task) {
    // Read before the move below, which leaves the parameter null.
    const bool isDone = task->taskState() == TaskState::TaskCanComplete;
    m_data = std::move(task);
    m_talk->SetText(isDone ? m_data->EndTalk() : m_data->StartTalk());
    // Only a task that can be accepted or handed in shows this part. FixedStep looks at the same
    // flag, so a task still under way is shown without a countdown.
    m_task->SetActive(isDone || m_data->taskState() == TaskState::TaskCanGet);
    m_agree->m_label->SetText(isDone ? "完成任务" : "接受任务");
    Prop::ShowAll(m_award, m_data->m_taskReward);
    CountDown();
    std::vector<TalkAnswer> choices;
    AddSpecial(choices);
    // The way back to the greeting is worth a row only if this NPC has another task to talk about.
    if (TaskManager::instance().GetTaskListByNpc(m_npc->m_id).size() > 1)
        choices.push_back({"discussion", "先说别的", "", {this, &NpcTalk::Greet}});
    ShowChoices(std::move(choices));
}

void NpcTalk::CountDown() {
    // The extra second makes up for the fraction cut off in FixedStep. Were the constant 10, it
    // would start at 11, show 10 after the first small step, and agree after the second in which
    // it shows 0.
    m_left = static_cast<float>(ConstDefineDefManager::instance().GetConstInt(ConstDefine::AutoReceiveTask)) + 1;
}
// Where nobody answered, it begins anew; where the bag was full, once there is room.
void NpcTalk::FixedStep() {
    // While a question is on the screen the clock stands still, so the task is not agreed to
    // behind it.
    if (!m_data || !m_task->IsActiveSelf() || UICommonHint::IsAsking()) return;
    if (m_left <= 0) {
        // Passing false asks without telling the player, as this runs on each step for as long as
        // the bag stays full. The count starts over only when the reward fits.
        if (Helpers::BagIsFull(m_data->m_taskReward, false)) return;
        CountDown();
    }
    m_left -= Clock::Delta();
    m_time->SetText(m_left > 0 ? Helpers::Language(kCounts, static_cast<int32_t>(m_left)) : "");
    if (m_left <= 0) Agree();
}

void NpcTalk::Agree() {
    // An own copy is needed: Close leads to Hide, which clears m_data, and the task is still read
    // after that.
    const std::shared_ptr<Task> task = m_data;
    const Ref<NPCBase> npc = m_npc ? NpcManager::instance().Find(m_npc->m_id) : nullptr;
    // If the NPC cannot be found just now, nothing is sent and the talk stays open; the countdown
    // then starts over and tries again.
    if (!task || !npc) return;
    NpcManager::instance().CurrentNpc = npc;  // a lost link brings another one of him
    const int64_t uid = npc->Info()->m_ID;
    if (task->taskState() == TaskState::TaskCanGet) {
        if (task->taskMainType() == Task_Type::Daily)
            TaskMsg::SendGetDailyTaskMsg(0);
        else
            TaskMsg::SendAcceptTaskMsg(task->taskId(), uid, m_npc->m_id, false);
        // Only a main task closes the talk without waiting. For others it stays open until GoOn or
        // TaskListChange learns that the task has begun, and until then the countdown may send the
        // request again.
        if (task->taskMainType() != Task_Type::Main) return;
    } else if (Helpers::BagIsFull(task->m_taskReward, true)) {
        // The player may have pressed the button in the middle of the count. Zero puts FixedStep
        // into its silent wait for room, so the message about the full bag is not repeated.
        m_left = 0;  // he knows, and makes room
        m_time->SetText("");
        return;
    } else {
        TaskMsg::SendCompleteTaskMsg(task->taskId(), uid, m_npc->m_id, 0);
    }
    Close();
    if (task->taskMainType() == Task_Type::Main)
        UGuideData::instance().TriggerGuide(GuideTriggerType::AcceptTask, task->taskId());
}

void NpcTalk::TaskBegan(std::shared_ptr<Task> task) {
    if (m_npc && !TaskManager::instance().GetTaskListByNpc(m_npc->m_id).empty()) Close();
    UGuideData::instance().TriggerGuide(GuideTriggerType::AcceptTask, task->taskId());
}

// A task began or ended: is there more to talk about? The answer may also come late, into another talk.
void NpcTalk::GoOn() {
    if (!m_npc || !Object().IsActive()) return;
    // The talk closes only if it was about a task and this NPC has none left. In a talk with
    // somebody else m_data is usually null, so a late answer merely fills the greeting anew.
    if (m_data && TaskManager::instance().GetTaskListByNpc(m_npc->m_id).empty()) return Close();
    Greet();
}

// After a lost link the list alone tells that what is offered here has begun.
void NpcTalk::TaskListChange(int32_t) {
    if (!m_data || m_data->taskState() != TaskState::TaskCanGet) return;
    const Tasks mine = TaskManager::instance().getList();
    // Task ids are compared, not pointers, since the list may hold another object for the same
    // task.
    if (std::ranges::count(mine, m_data->taskId(), &Task::taskId) > 0) GoOn();
}

// ---- Services

void NpcTalk::Serve(S service) {
    // The destinations appear in this same window, so this case has to come before the Close
    // below.
    if (service == S::Npc_Transfer) return ShowDestinations();
    const NpcDef& npc = *m_npc;
    UIManager& panels = UIManager::instance();
    const auto forge = [&](const char* page) { panels.OpenAlone("UIForge", page); };
    const auto isOpen = [](Function_Type feature) {
        return UnlockFunctionManager::IsUnlockByFunctionType(feature, true);
    };
    Close();
    switch (service) {
        case S::Npc_Accessories:
        case S::Npc_Weapon:
        case S::Npc_Equip:
        case S::Npc_Drug:
        case S::Npc_Book: UIShop::Visit(npc.m_id, service); return;
        case S::Npc_JoinCopy: panels.OpenUI("UICopy"); return;
        case S::Npc_Intensify:
            if (isOpen(Function_Type::Strong_Fun)) forge("1");
            return;
        case S::Npc_Baptize:
            if (isOpen(Function_Type::Refine_Fun)) forge("2");
            return;
        case S::Npc_Compound:
        case S::Npc_Inlay:
            // At level 19 the player only gets the message; from 20 on the forge opens, on page 4
            // for compounding or page 3 for inlaying.
            if (Helpers::level() < kComposeLevel) return Helpers::Say(kNeedsLevel);
            return forge(service == S::Npc_Compound ? "4" : "3");
        case S::Npc_RankingList:
            if (isOpen(Function_Type::Ranking_Fun)) panels.OpenUI("UIRankingList");
            return;
        case S::Npc_Auction: panels.OpenUI("UIActionHouse"); return;
        default: return Helpers::Say("功能暂未开放,敬请期待...");
    }
}

void NpcTalk::ShowDestinations() {
    std::vector<TalkAnswer> choices;
    for (const int32_t id : Helpers::NormalDecodeToInt(m_npc->m_sell)) {
        const NpcDef* there = NpcDefManager::instance().GetDataByID(id);
        // Ids that are not in the NPC table are left out, so GoTo is called only with ids that
        // were found here.
        if (there)
            choices.push_back({IconOf(S::Npc_Transfer),
                               there->m_uiname.empty() ? there->m_name : there->m_uiname,
                               "",
                               {this, [this, id] { GoTo(id); }}});
    }
    ShowChoices(std::move(choices));
}

void NpcTalk::GoTo(int32_t npcId) {
    constexpr int32_t kCosts = 901053;
    const NpcDef& there = Need(NpcDefManager::instance().GetDataByID(npcId));
    const Ref<NPCBase>& npc = NpcManager::instance().CurrentNpc;
    const PlayerData& player = Helpers::playerData();
    // Everything is captured by value, because after a question about the price this runs long
    // after GoTo has returned. An NPC who is no longer there gives the uid 0.
    const auto go = [from = m_npc->m_id, uid = npc ? npc->Info()->m_ID : 0, npcId] {
        SceneRequests::TransportByNpc(from, uid, npcId);
    };
    Close();
    const DreamlandDef* land = DreamlandDefManager::instance().GetDataByID(there.m_map);
    // A player below the VIP level of the land is asked to pay instead: with m_vip 3 and a player
    // at 2 the question appears, at 3 it does not. A map without an entry in this table takes the
    // ordinary check at the end.
    if (land && player.m_vipLevel < land->m_vip) {
        return UIHelper::Ask(Helpers::Language(kCosts, land->m_gold, land->m_name, Format("VIP{0}", land->m_vip)),
                             [go, price = land->m_gold] {
                                 // The money is checked at the moment he agrees, as it may have
                                 // changed while the question was open.
                                 if (!Money::CanPay(Currency_Type::Shoe_Type, price)) return;
                                 go();
                             });
    }
    if (Helpers::CanTransferToMap(there.m_map, Helpers::level(), player.m_zsLevel)) go();
}
