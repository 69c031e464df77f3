/*
 * Keeps the goals of the competitions as the server last sent them, tells which run now and claims
 * their prizes. InitData replaces the whole set and raises GetOpenServerData, upon which the
 * window asks Buttons, GetDataList and Text again. Claim remembers the entry's id before it sends,
 * because the reply names none; HasAnswered pairs each reply with the oldest claim. A success is
 * entered here at once, whereas a refusal or an unknown entry leads to a new request for
 * everything.
 */
#include "features/open_server/server_competition.h"

#include "config/appearance_tables.h"
#include "features/cimelia/cimelia_data_mgr.h"
#include "features/tower/endless_purgatory_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "items/equip_ments.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_data.h"
#include "proto/open_server.pb.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
using Type = OpenServerActivity_Type;
// The kinds that get a button and a red dot. An entry of another kind is stored but gets neither.
constexpr Type kAll[] = {Type::Type_Level,   Type::Type_Battle, Type::Type_Wing,   Type::Type_Medal,
                         Type::Type_EndLess, Type::Type_Office, Type::Type_Dragon, Type::Type_Strength};

ServerCompletitionManager& Manager() { return ServerCompletitionManager::instance(); }
PendingRequests<int32_t> s_claimed;  // entries

const Step s_leaveRole{LeaveRole::ServerCompletitionManager, &ServerCompletitionManager::Empty};
const Inquiry s_enterRole{EnterRole::ServerCompletitionManager, &ServerCompletitionManager::RequestOpenServerData,
                          Inquiry::Daily};
const Processers kMessages{
    {GameCode::cmd_gs2c_openserver_activity,
     [](const gs2c_openserver_activity& message) { Manager().InitData(message); }},
    {GameCode::cmd_gs2c_complete_server_competition,
     [](const gs2c_complete_server_competition& reply) { Manager().HasAnswered(reply.ret_code() == 0); }},
};

// Relies on the eight reminders standing in XRedDotEnum in the same order as the kinds, without
// gaps. Type_Level, which is 1, gives the first of them and Type_Wing, which is 3, the one two
// places later.
constexpr XRedDotEnum DotOf(Type type) {
    constexpr int32_t kFirst = static_cast<int32_t>(XRedDotEnum::ServerCompletitionReminderLevel) - 1;
    return static_cast<XRedDotEnum>(kFirst + static_cast<int32_t>(type));
}
// A rule's question takes no argument, so the kind is built into it as a template argument, one
// lambda for each.
template <Type... kType>
auto Rules() {
    return std::array{RedDotRule{DotOf(kType), [] { return Manager().CanClaim(kType); }}...};
}
// Must name the same kinds as kAll: InitData updates a dot for each of those, and the rule that
// answers is made here.
const auto kRules = Rules<Type::Type_Level, Type::Type_Battle, Type::Type_Wing, Type::Type_Medal, Type::Type_EndLess,
                          Type::Type_Office, Type::Type_Dragon, Type::Type_Strength>();

// The player's wings of that step.
const WingDef* WingOf(int32_t step) {
    const auto& all = WingDefManager::instance().data();
    // The last two digits of a wing's id are its step, so 203 and 3 both match step 3; the career
    // then decides. Without a match the callers get nullptr and show an empty name and level 0.
    const auto found = std::ranges::find_if(all, [=](const WingDef& def) {
        return def.m_id % 100 == step && def.m_career == Helpers::playerInfo().m_career;
    });
    return found == all.end() ? nullptr : &*found;
}
std::string NameOf(const WingDef* wings) { return wings ? Helpers::Language(wings->m_name) : ""; }

// A treasure's level in steps of ten stars.
std::pair<int32_t, int32_t> StepAndStars(int32_t level) {
    constexpr int32_t kStars = UICimeliaDataMgr::m_StepsStar;
    // Stars count from 1 to 10 and the step rises after the tenth: level 10 gives step 0 with 10
    // stars, level 11 step 1 with 1 star. Level 0 or less gives 0 and 0.
    return level < 1 ? std::pair(0, 0) : std::pair((level - 1) / kStars, (level - 1) % kStars + 1);
}
std::string TreasureText(int32_t textId, CimeliaType type) {
    const auto& all = UICimeliaDataMgr::instance().CurCimeliaData();
    const auto found = all.find(type);
    // A treasure that the player doesn't have counts as level 0 and is shown with step 0 and 0
    // stars.
    const auto [step, stars] = StepAndStars(found == all.end() || !found->second ? 0 : found->second->m_level);
    return Helpers::Language(textId, step, stars);
}

// Adds up the levels of all equipment places; an empty place adds nothing.
int32_t Strengthened() {
    int32_t sum = 0;
    for (int32_t part = 0; part < static_cast<int32_t>(EquipPart::Length); ++part) {
        const auto piece = Helpers::playerData().m_equips->GetEquipMentItem(static_cast<EquipPart>(part));
        if (piece) sum += piece->iStrongLevel();
    }
    return sum;
}
}  // namespace

// ---- One entry

bool ServerCompetition::IsRunning() const {
    const int64_t now = Helpers::serverTime();
    // Both ends belong to the time, so an entry can still be claimed in its last second.
    return start <= now && now <= end;
}

std::string ServerCompetition::Text() const {
    const std::vector<std::string> parts = Split(condition, ';');
    // A part that is missing or no number counts as 0. For Type_Level, "80;2" passes 80 and 2 on,
    // while "80" alone passes 80 and 0.
    const auto value = [&](std::size_t i) { return i < parts.size() ? ReadInt(parts[i]).value_or(0) : 0; };
    switch (type) {
        case Type::Type_ServerCompetition_None: return "";
        case Type::Type_Level: return Format(pattern, number, Helpers::GetTransmigrationLevel(value(0), value(1)));
        case Type::Type_Wing: {
            const WingDef* wings = WingOf(value(0));
            return Format(pattern, number, NameOf(wings), wings ? wings->m_level : 0);
        }
        case Type::Type_Office:
        case Type::Type_Dragon: {
            const auto [step, stars] = StepAndStars(value(0));
            return Format(pattern, number, step, stars);
        }
        // The remaining kinds show the first part just as the server wrote it, without reading it
        // as a number.
        default: return Format(pattern, number, parts.empty() ? "" : parts[0]);
    }
}

// ---- All of them

void ServerCompletitionManager::RequestOpenServerData() {
    OpenServerPage::RequestAll();
    MapServer::instance().Send(c2gs_people_boss());
    MapServer::instance().Send(c2gs_openserver_activity());  // last: with its answer the window's list is made
}

// Frees the old entries, so pointers from an earlier GetDataList must not be kept beyond this
// call.
void ServerCompletitionManager::InitData(const gs2c_openserver_activity& message) {
    m_entries.clear();
    for (const server_competition_data& each : message.data()) {
        // Filled by position: num becomes prizesLeft, isfinish the state and conf_num the number
        // in the text. Reordering the fields of ServerCompetition would mix them up silently, as
        // several have the same type.
        m_entries.push_back({each.id(), each.num(), each.isfinish(), each.conf_num(), static_cast<Type>(each.type()),
                             each.start_time(), each.end_time(), each.condition(), each.des(), each.reward()});
    }
    // Puts entries in the order of their start; those that start together keep the server's order.
    // Lists and buttons take their order from this.
    std::ranges::stable_sort(m_entries, {}, &ServerCompetition::start);
    // Set before the event is raised, because Buttons gives nothing outside this time.
    m_start = message.open_time();
    m_end = message.open_time() + message.dur_time();
    Raise(UIEventEnum::GetOpenServerData);
    for (const Type type : kAll) XRedDotMgr::instance().UpdateRedDot(DotOf(type));
}

bool ServerCompletitionManager::GetActivityIsOpen() const {
    const int64_t now = Helpers::serverTime();
    // Here both ends are excluded. Before the first answer both are 0, so nothing is open.
    return m_start < now && now < m_end;
}
ServerCompletitionManager::Entries ServerCompletitionManager::GetDataList(Type type) const {
    Entries list;
    for (const ServerCompetition& entry : m_entries) {
        if (entry.type == type && entry.IsRunning()) list.push_back(&entry);
    }
    return list;
}
bool ServerCompletitionManager::CanClaim(Type type) const {
    return std::ranges::any_of(GetDataList(type),
                               [](const auto* entry) { return entry->state == ServerCompetition::Can; });
}

std::vector<OpenServerButton> ServerCompletitionManager::Buttons() const {
    constexpr int32_t kNames = 301200005;  // and the kind
    std::vector<OpenServerButton> buttons;
    if (!GetActivityIsOpen()) return buttons;
    // One button for each kind, placed by its earliest entry that runs now. Unknown kinds are left
    // out, since DotOf and the names are laid out for the kinds of kAll alone.
    for (const ServerCompetition& entry : m_entries) {
        const bool isKnown = std::ranges::find(kAll, entry.type) != std::end(kAll);
        const bool isListed = std::ranges::find(buttons, entry.type, &OpenServerButton::type) != buttons.end();
        if (!isKnown || isListed || !entry.IsRunning()) continue;
        buttons.push_back(
            {entry.type, Helpers::Language(kNames + static_cast<int32_t>(entry.type)), DotOf(entry.type)});
    }
    return buttons;
}

std::string ServerCompletitionManager::Progress(Type type) {
    const PlayerData& player = Helpers::playerData();
    switch (type) {
        case Type::Type_Level:
            return Helpers::Language(301200014, Helpers::GetTransmigrationLevel(Helpers::level(), player.m_zsLevel));
        case Type::Type_Battle: return Helpers::Language(301200015, Helpers::playerInfo().m_fightingCapacity);
        case Type::Type_Wing: {
            // Holds a wing's id, of which the last two digits are the step; 0 means that the
            // player has no wings and gets a text of its own.
            const int32_t own = Helpers::playerInfo().m_wings;
            const WingDef* wings = WingOf(own % 100);
            return own == 0 ? Helpers::Language(301200025)
                            : Helpers::Language(301200016, NameOf(wings), wings ? wings->m_level : 0);
        }
        case Type::Type_EndLess:
            return Helpers::Language(301200018, EndlessPurgatoryManager::instance().m_currentLayer);
        case Type::Type_Office: return TreasureText(301200019, CimeliaType::Office);
        case Type::Type_Dragon: return TreasureText(301200020, CimeliaType::DragonSpirit);
        case Type::Type_Strength: return Helpers::Language(301200021, Strengthened());
        default: return "";
    }
}

// ---- Claims

void ServerCompletitionManager::Claim(int32_t id) {
    // Nothing is sent unless the id was newly noted. Sending without noting would shift the
    // pairing, and later replies would count for the wrong entries.
    if (!s_claimed.AskOnce(id)) return;
    c2gs_complete_server_competition request;
    request.set_id(id);
    MapServer::instance().Send(request);
}

void ServerCompletitionManager::HasAnswered(bool isDone) {
    // Taken from the queue before the result is looked at, since a refusal answers a claim too.
    // With claims 3 and 1 waiting, the first reply is for 3 and the next for 1. If nothing waits,
    // 0 is looked up, normally without a find.
    const auto entry = std::ranges::find(m_entries, s_claimed.Answered().value_or(0), &ServerCompetition::id);
    if (!isDone) Helpers::Say("无法领取");
    if (!isDone || entry == m_entries.end()) return RequestOpenServerData();  // the server knows more than the page
    entry->state = ServerCompetition::Taken;
    // Counted down here so that the page is right without asking again; the next InitData
    // overwrites it.
    --entry->prizesLeft;
    // The entry is used once more after this, so a listener must not replace m_entries while the
    // event is being handled.
    Raise(UIEventEnum::GetOpenServerData);
    XRedDotMgr::instance().UpdateRedDot(DotOf(entry->type));
}
