/*
 * Passes what happens in the game on to the device's analytics service. GAInit builds Reports if
 * the host offers services; its constructor listens to the report and game events, and each
 * handler turns one into an operation with named texts, sent through Host::Call. Things that count
 * once leave a mark in the preferences, so a new start of the game does not report them again.
 * Level changes wait until an account has been sent.
 */
#include "features/analytics/report_manager.h"

#include "features/channel/sdk_manager.h"
#include "features/login/server_data.h"
#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "framework/core/game_events.h"
#include "framework/core/report_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/user_data.h"
#include "platform/device/host.h"
#include "platform/device/preferences.h"
#include "units/unit_records.h"

namespace {
using Entries = HostServices::Arguments;

// What beginners are led to wear and to learn; nothing else of that kind is counted.
constexpr int32_t kForAll = 4020921;
// One row for each career from 1 to 3. A row names 17 pieces, and the language fills the other
// three places with 0.
constexpr int32_t kPieces[][20] = {{1010521, 1010111, 1010101, 1010421, 1010321, 1010221, 4010921, 1020521, 1011021,
                                    4020021, 1020111, 1020101, 1021021, 1020421, 1020321, 1020221, 1030521},
                                   {2010521, 2010101, 2010111, 2010421, 2010321, 2010221, 4010921, 2020521, 2011021,
                                    4020021, 2020101, 2020111, 2021021, 2020421, 2020321, 2020221, 2030521},
                                   {3010521, 3010111, 3010101, 3010421, 3010321, 3010221, 4010921, 3020521, 3011021,
                                    4020021, 3020101, 3020111, 3021021, 3020421, 3020321, 3020221, 3030521}};
constexpr int32_t kSkills[][2] = {{110101, 110201}, {120201, 120601}, {130401, 130301}};

template <class List>
bool IsListed(const List& lists, int32_t career, int32_t id) {
    // The career is checked before it becomes an index: 2 reads lists[1], while 0 or 4 would read
    // outside the table.
    return career >= 1 && career <= 3 && std::ranges::count(lists[career - 1], id) > 0;
}

void Send(const std::string& operation, const Entries& entries) { Host::Call("analytics", operation, entries); }
void SendEvent(const std::string& name, Entries entries) {
    // The name goes in front of the event's own entries, under the key "event".
    entries.insert(entries.begin(), {"event", name});
    Send("Event", entries);
}
// Remembered on the device: each key is counted once, whatever run it is.
bool IsFirst(const std::string& key) {
    // Asking also leaves the mark, so this has to be the last condition before sending: asked too
    // early, it would use up the key for something that is then not sent.
    if (Preferences::GetInt(key) != 0) return false;
    Preferences::Set(key, 1);
    return true;
}
}  // namespace

// Lives from GAInit on; without it no report event is heard here and nothing is sent.
class ReportManager::Reports : public Tracked {
public:
    Reports() {
        using namespace ReportEventEnum;
        Listen(GoldPurchurse, this, &Reports::Gold);
        Listen(BindGoldPurchurse, this, &Reports::BindGold);
        Listen(SpecialPurchurse, this, &Reports::Special);
        Listen(TaskBegin, this, &Reports::Begin);
        Listen(TaskComplete, this, &Reports::Complete);
        Listen(TaskFailed, this, &Reports::Fail);
        Listen(LevelChange, this, &Reports::Level);
        Listen(GetFreeGold, this, &Reports::Gift);
        Listen(UseItem, this, &Reports::Use);
        // The events carry their values in different orders: here the id comes first, in the next
        // one the player. Several are plain strings, so a handler with two of them swapped would
        // still compile and report the wrong thing.
        Listen(GACustomEvent1, this, &Reports::Custom);
        Listen(GACustomEvent2, this, &Reports::CustomOnce);
        Listen(QuickEquip, this, &Reports::Equip);
        Listen(QuickSkill, this, &Reports::Skill);
        Listen(EquipTitle, this, &Reports::Title);
        Listen(OnClickGuide, this, &Reports::Guide);
        Listen(FirstPay, this, &Reports::Pay);
        Listen(DailyPay, this, &Reports::PayToday);
        Listen(GameEventEnum::Enter_Game, this, &Reports::SetAccount);
        // A pause ends the session and a return starts a new one, with the same application and
        // channel.
        Listen(GameEventEnum::Game_Pause, this, &Reports::Stop);
        Listen(GameEventEnum::Game_Resume, this, &Reports::Start);
    }
    // Ends the session with the service when the manager goes, or when a second GAInit puts new
    // reports in place of these.
    ~Reports() override { Stop(); }

    // Reads both members, so they must be filled before the first call; this is why GAInit calls
    // it and not the constructor.
    void Start() { Send("Start", {{"application", application}, {"channel", channel}}); }
    void Stop() { Send("Stop", {}); }

    std::string application, channel;

private:
    static void Buy(const std::string& name, int32_t count, double price) {
        Send("Purchase", {{"item", name}, {"count", ToText(count)}, {"price", ToText(price)}});
    }
    // The currency is written into the item's name, which keeps purchases of the same item with
    // gold and with bound gold apart.
    void Gold(std::string item, int32_t count, double price) { Buy(item + "(元宝)", count, price); }
    void BindGold(std::string item, int32_t count, double price) { Buy(item + "(绑元)", count, price); }
    void Special(std::string item, std::string shop, int32_t count, double price) {
        Buy(Format("{0}({1})", item, shop), count, price);
    }
    void Begin(std::string task) { Send("MissionBegin", {{"mission", task}}); }
    void Complete(std::string task) { Send("MissionComplete", {{"mission", task}}); }
    // The event brings no reason along, so every failure is reported as a task given up.
    void Fail(std::string task) { Send("MissionFail", {{"mission", task}, {"reason", "放弃任务"}}); }
    void Gift(double amount, std::string reason) { Send("Reward", {{"amount", ToText(amount)}, {"reason", reason}}); }
    void Use(std::string item, int32_t count) { Send("UseItem", {{"item", item}, {"count", ToText(count)}}); }

    // Names the player to the service once he is in the game. The account joins the user's id and
    // the role's name, as in "42_Li", so two roles of one user count apart. A sex of 0 goes out as
    // "2", any other as "1". Without the SDK no account is sent, and so no level changes either.
    void SetAccount() {
        if (!XSDKManager::UseSdk()) return;
        const GamePlayerInfo& role = Helpers::playerInfo();
        const auto& server = ServerDataManager::instance().choiceServer();
        m_hasAccount = true;
        const int64_t account = GameGlobalData::instance().userData().userId();
        Send("Account", {{"account", Format("{0}_{1}", account, role.m_name)},
                         {"level", ToText(role.m_level)},
                         {"server", server ? server->name : ""},
                         {"gender", role.m_sex == 0 ? "2" : "1"}});
    }
    void Level(int32_t level) {
        // A change before the account is sent may be dropped, since the account carries the level
        // of its own moment.
        if (m_hasAccount) Send("Level", {{"level", ToText(level)}});
    }

    // The event's name serves as a key as well, with the id as its value: event "gift", id "7" and
    // player 42 give gift=7 and playerid=42.
    static Entries Of(const std::string& event, const std::string& id, int64_t player) {
        return {{event, id}, {"playerid", ToText(player)}};
    }
    void Custom(std::string id, std::string event, int64_t player) { SendEvent(event, Of(event, id, player)); }
    void CustomOnce(int64_t player, std::string id, std::string event) {
        // The key holds the player too, so a second role on the same device is counted for itself.
        if (IsFirst(ToText(player) + event + id)) SendEvent(event, Of(event, id, player));
    }
    // Counts a piece or a skill once for each player, career and event. Callers check first that
    // the thing is listed, so nothing unlisted leaves a mark.
    static void Count(int64_t player, int32_t career, int32_t thing, const std::string& event) {
        if (IsFirst(Format("{0}{1}{2}{3}", player, career, thing, event)))
            SendEvent(event, Of(event, ToText(thing), player));
    }
    void Equip(int64_t player, int32_t career, int32_t item, std::string event) {
        // The piece for all is let through before the career is looked at; every other must stand
        // in the row of the player's own career.
        if (item == kForAll || IsListed(kPieces, career, item)) Count(player, career, item, event);
    }
    void Skill(int64_t player, int32_t career, int32_t skill, std::string event) {
        if (IsListed(kSkills, career, skill)) Count(player, career, skill, event);
    }
    void Title(int64_t player, std::string event, std::string id, int32_t title) {
        // Only title 1 counts, and the check stands before IsFirst so that other titles leave no
        // mark. Unlike the other events, the entry is keyed by the id and holds the title: id=1.
        if (title == 1 && IsFirst(ToText(player) + event + id)) SendEvent(event, Of(id, ToText(title), player));
    }
    void Guide(std::string step) { SendEvent("OnClickGuide", {{"guideId", step}}); }
    void Pay(std::string event, std::string id, int64_t player) {
        // Once for a player, event and id, as in CustomOnce, though the event hands its values
        // over in another order.
        if (IsFirst(ToText(player) + event + id)) SendEvent(event, Of(event, id, player));
    }
    // Counts each level of the daily payment once a day. The day is part of the key, so the same
    // level counts again tomorrow; it is the server's day, which a changed clock on the device
    // does not move.
    void PayToday(std::string event, std::string id, int64_t player, int32_t level) {
        const DateTime now = Helpers::DTServerTime();
        const std::string today = Format("{0}/{1}/{2}", now.Year(), now.Month(), now.Day());
        if (!IsFirst(ToText(player) + event + id + today + ToText(level))) return;
        Entries entries = Of(event, id, player);
        // These two are added at the end, after the id and the player.
        entries.insert(entries.end(), {{"time", today}, {"dailypay level", ToText(level)}});
        SendEvent(event, entries);
    }

    bool m_hasAccount = false;
};

ReportManager::ReportManager() = default;
// Defined here, below Reports, because destroying the reports needs the whole class and not just
// its name.
ReportManager::~ReportManager() = default;

void ReportManager::GAInit(const std::string& application, const std::string& channel) {
    // Without services no reports are built, so the events of the game simply find no listener
    // here.
    if (!Host::HasServices()) return;
    // When called again, the new reports are built first, then the old ones go and send their
    // Stop; the Start below follows it, so the two sessions do not overlap.
    m_reports = std::make_unique<Reports>();
    m_reports->application = application;
    m_reports->channel = channel;
    m_reports->Start();
}
