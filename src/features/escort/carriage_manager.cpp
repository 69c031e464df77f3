/*
 * Keeps the player's escort in step with the server and holds the carriages in view. Requests go
 * out, and the answers set the state, which in turn starts the walks: beside the carriage while it
 * is on the road, to the NPC at the end afterwards. The own carriage is known by m_CarriageId; its
 * last position is kept apart, so that it can be followed when it is out of view. The tables give
 * prices, daily times and the hours of higher reward.
 */
#include "features/escort/carriage_manager.h"

#include "combat/auto_realize.h"
#include "config/guild_tables.h"
#include "config/settings.h"
#include "config/shop_tables.h"
#include "features/escort/carriage_base.h"
#include "features/tasks/task.h"
#include "features/vip/vip_helper.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/define.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "framework/helpers/vector3_sc_change.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "player/money.h"
#include "player/player_data.h"
#include "proto/escort.pb.h"
#include "proto/unit.pb.h"
#include "scene/map_data.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/ui_message.h"
#include "ui/ui_root.h"
#include "ui/window_inquiry.h"
#include "units/npc_manager.h"
#include "units/npc_service.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
CarriageManager& Escort() { return CarriageManager::instance(); }
const ConstDefineDefManager& Constants() { return ConstDefineDefManager::instance(); }

const Step s_leaveRole{LeaveRole::CarriageManager, [] {
                           Escort().Clear();
                           CarriageManager::Renew();
                       }};
const NpcService s_guard{CONST::CARRIAGE_START_NPC_ID, CONST::CARRIAGE_START_NPC_ID,
                         [](int32_t) { UIManager::instance().OpenUI("UICarriage"); }};
const Processers kEscort{
    {GameCode::cmd_gs2c_yabiaoinfo_ret,
     [](const gs2c_yabiaoinfo_ret& message) { Escort().SetEscortCarriageTimes(message); }},
    {GameCode::cmd_gs2c_req_yabiao_ret,
     [](const gs2c_req_yabiao_ret& message) { Escort().ReceiveEscortCarriage(message); }},
    {GameCode::cmd_gs2c_req_yabiao_prize_ret,
     [](const gs2c_req_yabiao_prize_ret& message) { Escort().ReceiveCarriageRewardResult(message.result()); }},
};

void AskForState() { MapServer::instance().Send(c2gs_yabiaoinfo()); }
const WindowInquiry s_window{"UICarriage", &AskForState};

void CloseWindow(const char* name) {
    if (IUIPanel* panel = UIManager::instance().GetUI(name)) UIManager::instance().CloseUI(*panel);
}
}  // namespace

// ---- Requests and answers

void CarriageManager::RequestCarriageInfo(Callback<void(int32_t)> callback) {
    // One callback is held at a time. It stays after its call, so later reports that nobody asked
    // for reach it too, until another request replaces it.
    mCallback = std::move(callback);
    AskForState();
}

void CarriageManager::RequestCarriage(yabiao_Type type) {
    constexpr const char* kWhat = "押镖";
    const auto [money, cost] = PriceOf(type);
    if (!Money::CanPay(money, cost)) return;
    c2gs_req_yabiao request;
    request.set_type(static_cast<int32_t>(type));
    // Where SendOnce answers false, neither the choice nor the spending is recorded. The choice
    // matters later: ReceiveEscortCarriage picks its text for a lacking item by it.
    if (!SendOnce(request, {GameCode::cmd_gs2c_req_yabiao_ret})) return;
    chooseCarriageType = type;
    if (money == Currency_Type::BindShoe_Type) Raise(ReportEventEnum::BindGoldPurchurse, kWhat, 1, cost);
    if (money == Currency_Type::Shoe_Type) Raise(ReportEventEnum::GoldPurchurse, kWhat, 1, cost);
}
void CarriageManager::OpenEndCarriage() {
    SendOnce(c2gs_req_yabiao_prize(), {GameCode::cmd_gs2c_req_yabiao_prize_ret});
}

// Told at each new state, and again for whoever asks. Only what is new leads the player on.
void CarriageManager::SetEscortCarriageTimes(const gs2c_yabiaoinfo_ret& info) {
    constexpr int32_t kOver = 301900029;
    constexpr float kHeight = 5;
    TodayEscortCarriageTimes = info.finishnum();
    m_CarriageId = info.carid();
    // Create marks the own carriage by comparing ids. One that came into view before this id was
    // known gets its mark here.
    if (CarriageBase* own = m_dic.Find(m_CarriageId)) own->Info()->m_ismine = true;
    // The server's y is the z of the scene, and the height is fixed. FindMyCarriagePos falls back
    // on this place while the carriage is not in view.
    m_TempCarriagePos = {static_cast<float>(info.posx()), kHeight, static_cast<float>(info.posy())};
    if (mCallback) mCallback(TodayEscortCarriageTimes);
    const CarriageState before = m_CarriageState;
    // state() holds the kind of carriage, with 0 for no escort, and carstate() the stage. With
    // kind 0 the stage is ignored; kind 2 with stage 1 gives yabiao_Senior and EscortCarriage.
    const auto state = info.state() == 0 ? CarriageState::None : static_cast<CarriageState>(info.carstate());
    if (info.state() != 0) chooseCarriageType = static_cast<yabiao_Type>(info.state());
    // Has to be set before EscortCarriageOnClick, which chooses the walk by it. The comparison
    // with the former state keeps a repeated report from starting the walk again.
    m_CarriageState = state;
    if (state != before) EscortCarriageOnClick();
    if (state != before && state == CarriageState::End) {
        Raise(UIEventEnum::NewPopup, Popup{Helpers::Language(kOver)});
        Helpers::SendSystemMsg(Helpers::Language(kOver));
    }
    // Raised for unchanged states too, so the button and the task list also follow a report that
    // only brings a new count.
    ChangeState(state);
}
void CarriageManager::ChangeState(CarriageState state) {
    m_CarriageState = state;
    Raise(UIEventEnum::CarriageButtonStateChange, state);
    Raise(TaskBroadcast::TaskListChange, Task::kEscort);
}

void CarriageManager::ReceiveEscortCarriage(const gs2c_req_yabiao_ret& result) {
    enum : int32_t { kSuccess, kNoTimes, kNoProp, kMaxCount, kNoGuild, kUnderWay };
    constexpr int32_t kSetsOut = 301900022, kFailed = 301900015, kLacksNormal = 70158, kLacksSenior = 70159;
    CloseWindow("UICarriage");
    switch (result.result()) {
        case kSuccess: break;
        case kNoTimes: return Helpers::Say(301900011);
        case kNoProp:
            return Helpers::Say(chooseCarriageType == yabiao_Type::yabiao_Senior ? kLacksSenior : kLacksNormal);
        case kMaxCount: return Helpers::Say(301900018);
        case kNoGuild: return Helpers::Say(301900013);
        case kUnderWay: return Helpers::Say(301900014);
        default: return Helpers::Say(kFailed);
    }
    constexpr float kEvery = 2;
    // Ends a countdown from an earlier answer, so that two of them never run on the same
    // m_WaitNum.
    StopLine();
    m_WaitNum = result.waitnum();
    if (m_WaitNum < 1) return Helpers::Say(kSetsOut);
    // With 3 in line the player is told 3, 2 and 1, one message every kEvery; the fourth call
    // finds 0, stops the task and says that the carriage sets out.
    m_Task = TimeTaskManager::instance().AddTask({this, &CarriageManager::EscortCarriageInLine}, 0, kEvery);
}
void CarriageManager::EscortCarriageInLine() {
    constexpr int32_t kSetsOut = 301900022, kWaits = 301900021;
    if (m_WaitNum < 1) {
        StopLine();
        return Helpers::Say(kSetsOut);
    }
    Helpers::Say(kWaits, m_WaitNum--);
}
void CarriageManager::StopLine() { TimeTaskManager::instance().RemoveTask(std::exchange(m_Task, nullptr)); }

void CarriageManager::ReceiveCarriageRewardResult(int32_t result) {
    enum : int32_t { kDone, kNoEscort, kNotThere };
    constexpr int32_t kNone = 301900016, kOnTheRoad = 301900017, kOnceMore = 301900024;
    if (result == kNoEscort) {
        AskForState();  // he has had his reward, and the answer was lost
        return Helpers::Say(kNone);
    }
    if (result == kNotThere) return Helpers::Say(kOnTheRoad);
    if (result != kDone) return;
    // Set at once instead of waiting for a report. A later report without an escort then finds the
    // same state and starts nothing.
    ChangeState(CarriageState::None);
    CloseWindow("UINpcTalk");
    // Uses the count from the last report, so the offer of another escort depends on how fresh
    // that is.
    if (TimesLeft() < 1) return;
    UIHelper::Ask(Helpers::Language(kOnceMore, TimesLeft()), [] { GoToNpc(0, CONST::CARRIAGE_START_NPC_ID); });
}

// ---- Walks

namespace {
// Stays a few steps beside the own carriage.
class CarriageWalk : public Pursuit {
public:
    // Answering false gives the pursuit up, which happens as soon as the state is no longer
    // EscortCarriage. Otherwise it looks for the carriage only after more than kLooksEvery has
    // gathered, not in each frame.
    bool GoOn() override {
        constexpr float kLooksEvery = 1;
        if (Escort().m_CarriageState != CarriageState::EscortCarriage) return false;
        if ((m_sinceLook += Clock::Delta()) <= kLooksEvery) return true;
        m_sinceLook = 0;
        const auto place = [] { return Escort().FindMyCarriagePos(); };
        const int32_t map = CarriageManager::GetCarriageMapID();
        const Vector3 way = place() - Helpers::playerInfo().m_pos;
        // Two distances are used: up to DisCarriageMaxPlayer the player is left where he is, and
        // beyond it he is sent until DisCarriageMinPlayer is reached. With a single limit he would
        // start and stop all the time. Height does not count, and on another map he is sent in any
        // case.
        if (map == GameGlobalData::instance().mapData().m_mapID &&
            std::hypot(way.x, way.z) <= Define::DisCarriageMaxPlayer)
            return true;
        // The carriage moves on during the walk, so the lookup itself is handed over along with
        // the present place.
        AutoRealize::instance().Go({.place = {map, place()}, .reach = Define::DisCarriageMinPlayer, .now = place});
        return true;
    }
    bool Outlasts(Change change) const override { return change != Change::Battle; }
    void Ended() override { Raise(UIEventEnum::EscortCarriageBtnBlack, true); }

private:
    // Starts at the full interval, so the first frame that takes any time already looks for the
    // carriage.
    float m_sinceLook = 1;
};
}  // namespace

void CarriageManager::EscortCarriageOnClick() {
    if (m_CarriageState == CarriageState::None || Helpers::RestrictTeleportItem()) return;
    // Arrived and over both lead to the NPC at the end of the road, index 1 in the constant.
    if (m_CarriageState != CarriageState::EscortCarriage) return GoToNpc(1, CONST::CARRIAGE_END_NPC_ID);
    AutoRealize::instance().SetAutoFightState(false);
    AutoRealize::instance().Pursue(std::make_shared<CarriageWalk>());
    // Raised after Pursue: should that end an earlier CarriageWalk, whose Ended raises true, the
    // false for the new walk still comes last.
    Raise(UIEventEnum::EscortCarriageBtnBlack, false);
}
// Tells whether a CarriageWalk is being pursued, not how near the player is.
bool CarriageManager::IsBeside() { return AutoRealize::instance().Pursued<CarriageWalk>() != nullptr; }

namespace {
// What the player does there, once the person stands before him.
void WalkTo(int32_t idx, int32_t npcid, const char* panel, const std::string& command) {
    constexpr float kHeight = 5;
    const auto ends = Split(Constants().GetConstString(ConstDefine::CarriageStartEndPos), ';');
    Vector3 place;
    if (ends.size() >= 2) {
        const auto at = Split(ends[static_cast<std::size_t>(idx)], ',');
        if (at.size() >= 2) place = {ReadFloat(at[0]).value_or(0), kHeight, ReadFloat(at[1]).value_or(0)};
    }
    // Runs on arrival, long after WalkTo has returned, so everything is captured by value. For
    // panel that is only the pointer, and the callers pass literals, which last. The NPC is looked
    // up at that moment, and without it no window opens.
    const auto open = [npcid, panel, command] {
        const Ref<NPCBase> npc = NpcManager::instance().Find(npcid);
        if (!npc) return;
        NpcManager::instance().CurrentNpc = npc;
        // The flag is cleared as it is read, so BottomBtns is raised only if it was set.
        if (std::exchange(UIRootInstrance::instance()->bIsBottomFlag, false)) Raise(UIEventEnum::BottomBtns, false, {});
        IUIPanel* window = UIManager::instance().OpenUI(panel);
        if (window && !command.empty()) window->SetCommand(command);
    };
    AutoRealize::instance().Send({.place = {CarriageManager::GetCarriageMapID(), place},
                                  .then = open,
                                  .use = ShoesUse_Type::NPC,
                                  .useId = npcid,
                                  .isPatient = true});
}
}  // namespace

void CarriageManager::GoToNpc(int32_t idx, int32_t npcid) { WalkTo(idx, npcid, "UINpcTalk", ""); }
// Windows are closed before the walk; the command is handed to UICarriage once it has opened on
// arrival.
void CarriageManager::GoToNpcWithUICarriage(int32_t idx, int32_t npcid, const std::string& command) {
    UIManager::instance().CloseAllUI();
    WalkTo(idx, npcid, "UICarriage", command);
}

Vector3 CarriageManager::FindMyCarriagePos() const {
    const CarriageBase* own = m_dic.Find(m_CarriageId);
    return own ? own->Object().Position() : m_TempCarriagePos;
}
// The same constant carries two values: its number is the map, its string the two places that
// WalkTo reads.
int32_t CarriageManager::GetCarriageMapID() { return Constants().GetConstInt(ConstDefine::CarriageStartEndPos); }

// ---- What it costs and brings

int32_t CarriageManager::AllTimes() {
    const VipDef* vip = VIPHelper::instance().GetDef(Helpers::playerData().m_vipLevel);
    // A VIP level without a row adds nothing to the basic number.
    return Constants().GetConstInt(ConstDefine::CarriageTimes) + (vip ? vip->m_convoy : 0);
}

CarriagePrice CarriageManager::PriceOf(yabiao_Type type) {
    const auto* def = Convoy_rewardDefManager::instance().GetDataByID(static_cast<int32_t>(type));
    if (!def) return {};
    const std::vector<int32_t> first = Cells::Places(Split(def->m_needItem, ';').front(), ',');
    // Only the first item counts: "2,50;7,1" gives currency 2 and cost 50. A missing cost is 0, as
    // is that of a kind without a row.
    return {static_cast<Currency_Type>(At(first, 0)), first.size() > 1 ? first[1] : 0};
}

// "20,0,0;21,0,0": from and until, on the server's day.
int32_t CarriageManager::GetDoubleRatio() {
    const auto hours = TableHelper::GetListIntArray(Constants().GetConstString(ConstDefine::CrriageDoubleRewardTime));
    if (hours.size() < 2 || hours[0].size() < 3 || hours[1].size() < 3) return 1;
    const DateTime now = Helpers::DTServerTime();
    const auto at = [&](const std::vector<int32_t>& time) {
        // Both times are laid on the server's present date, so the first must be the earlier one;
        // a span over midnight can't be written this way.
        return now.Date().AddSeconds(time[0] * 3600 + time[1] * 60 + time[2]);
    };
    // The limits themselves are outside: with "20,0,0;21,0,0" the ratio holds from just after
    // 20:00:00 until just before 21:00:00.
    if (now <= at(hours[0]) || now >= at(hours[1])) return 1;
    const int32_t ratio = Constants().GetConstInt(ConstDefine::CrriageDoubleRewardTime);
    // A constant of 0 means that no ratio is set, and 2 is used.
    return ratio == 0 ? 2 : ratio;
}

// ---- The carriages in view

CharacterBase* CarriageManager::Create(int64_t id, const gs2c_look_info_monster& message,
                                       const MonsterPropertyDef& def) {
    // A carriage that is already in view stays as it is, and the caller gets null for the second
    // one.
    if (m_dic.Has(id)) return nullptr;
    auto* carriage = GameUnitCreater::CreateGameUnit<CarriageBase>();
    carriage->Object().SetName("CarriageBase");
    GamePlayerInfo& info = *carriage->Info();
    info.SetInfo(message, OBJECT_TYPE::NTYPE_CARRIAGE, id == m_CarriageId, def);
    carriage->Object().SetPosition(info.m_pos);
    // The starting state comes before the first Move, because Move refuses a carriage that is dead
    // or about to be.
    carriage->SwitchStateWhenStart(message.charstate());
    m_dic.Add(id, carriage);
    if (message.posinfos_size() > 0) {
        const auto& next = message.posinfos(0);
        // Only the first of the sent positions is used, as the goal of a move that starts where
        // the carriage was just put.
        carriage->Move(info.m_pos, Vector3SCChange::S2C(next.x(), next.y(), 0), 0, 0);
    }
    return carriage;
}
Ref<CharacterBase> CarriageManager::Find(int64_t id) const { return m_dic.Find(id); }
bool CarriageManager::Del(int64_t id) {
    // Must come before the removal, since FindMyCarriagePos reads the carriage from m_dic. The
    // test for 0 matters because m_CarriageId is 0 while there is no own carriage.
    if (id != 0 && id == m_CarriageId) m_TempCarriagePos = FindMyCarriagePos();
    return m_dic.Del(id);
}
void CarriageManager::Clear() { m_dic.Clear(); }

// Appends to the list without clearing or sorting it. The own carriage, dead ones and empty
// references are left out; one at exactly the range is included.
void CarriageManager::GetNearList(UnitDistances<MessageCharacterController>& list, const Vector3& v,
                                  float range) const {
    for (const auto& [id, carriage] : m_dic.All()) {
        if (!carriage || carriage->m_bDead || id == m_CarriageId) continue;
        const float distance = Distance(carriage->Object().Position(), v);
        if (distance <= range) list.emplace_back(carriage, distance);
    }
}
