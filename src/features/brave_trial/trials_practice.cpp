/*
 * Plays the server's part for both trials. Tick finds out which trial's map the role is on, turns
 * the beasts' lost health into the role's damage, ends the visit when the event's hours are over,
 * and otherwise sends the standings at intervals. TellBrave answers a direct request with the
 * whole list. All of them work on the PracticeTrialVisit kept with the role, which starts afresh
 * with each new stay.
 */
#include "config/activity_tables.h"
#include "config/codes.h"
#include "config/map_tables.h"
#include "features/activities/activities_practice.h"
#include "features/mail/mail_practice.h"
#include "framework/helpers/table_helper.h"
#include "proto/activity_map.pb.h"
#include "proto/fabao.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// On the map of either trial five others strike along.
namespace {
constexpr std::size_t kOthers = 5;

struct PracticeTrialVisit {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    // A new stay clears everything here. A new visit within the same stay keeps the damage and the
    // beasts' health.
    int64_t stay = 0, visit = 0;
    float untilNews = 0;
    int32_t rounds = 0;             // of the others' blows
    std::map<int64_t, int32_t> hp;  // of the beasts, as last seen
    int32_t dealt = 0;              // by the role
    bool isOver = false;
    int64_t ledOut = 0;  // the visit
};

// A map without a definition gives 0.
Map_Type KindOf(PracticeLink& link) {
    const MapDef* def = MapDefManager::instance().GetDataByID(PracticeTravel::Map(link));
    return static_cast<Map_Type>(def ? def->m_type : 0);
}

// They recover when the role gives up, but what he has done still counts.
void CountBlows(PracticeLink& link, PracticeTrialVisit& trial) {
    for (const PracticeUnit& unit : PracticeTravel::Units(link)) {
        if (unit.kind != PracticeUnit::Kind::Monster) continue;
        // A beast seen for the first time is entered with its present health, so it adds no damage
        // yet.
        int32_t& seen = trial.hp.emplace(unit.id, unit.hp).first->second;
        // Only losses count. Health going 100, 70, 100, 80 adds 30, then 0 for the recovery, then
        // 20, so 50 in all.
        trial.dealt += std::max(std::exchange(seen, unit.hp) - unit.hp, 0);
    }
}

// Both trials' messages have entries with the same three setters, so one template builds either
// list. The result isn't sorted; the client does that.
template <class Entry>
std::vector<Entry> Standings(PracticeLink& link) {
    std::vector<Entry> all;
    const auto add = [&](int64_t id, const std::string& name, int32_t damage) {
        Entry& entry = all.emplace_back();
        entry.set_player_id(id);
        entry.set_player_name(name);
        entry.set_damage(damage);
    };
    const auto& trial = link.role->Of<PracticeTrialVisit>();
    for (const PracticePlayer& player : PracticePlayers().first(kOthers))
        add(player.id, player.name, player.fight / 350 * trial.rounds);
    // The role is left out until it has dealt damage, and till then its own line shows no rank.
    if (trial.dealt > 0) add(link.role->id, link.role->name, trial.dealt);
    return all;
}

void TellBrave(PracticeLink& link, const c2gs_brave_damage_infos&) {
    // The request is ignored on other maps, since the damage belongs to the brave trial's visit.
    if (!link.role || KindOf(link) != Map_Type::BraveTrials) return;
    gs2c_brave_damage_infos all;
    for (const brave_damage& entry : Standings<brave_damage>(link)) *all.add_brave_damage_infos() = entry;
    link.Send(all);
}

const ActivityDef* EventHere(PracticeLink& link) {
    for (const ActivityDef& def : ActivityDefManager::instance().data()) {
        // The first activity on this map wins. A map without one gives null, and IsOver then takes
        // it as not over.
        if (def.m_mapId == PracticeTravel::Map(link)) return &def;
    }
    return nullptr;
}

// Everybody is led out then. Who has struck along finds his prizes in the mail.
bool IsOver(PracticeLink& link, PracticeTrialVisit& trial) {
    const ActivityDef* event = EventHere(link);
    const PracticeHours* hours = event ? HoursOfEvent(link, event->m_iD) : nullptr;
    // Now counts milliseconds, so it is divided to match the end. The very second of the end
    // already counts as over.
    if (!hours || hours->end > PracticeServer::Now() / 1000) return false;
    // Once for each visit: a role that comes back after the end is led out again.
    if (std::exchange(trial.ledOut, trial.visit) != trial.visit) PracticeTravel::LeadOut(link);
    // From here on it runs once for each stay, so coming back within it brings no second mail.
    if (std::exchange(trial.isOver, true)) return true;
    PracticeMail mail{.title = event->m_des, .content = "多谢出手，这是你的一份。", .from = "试炼官"};
    const std::optional<ActivityPrizeDef> prize = PracticePrize(ReadInt(event->m_reward).value_or(0));
    for (const std::vector<int32_t>& item : TableHelper::GetListIntArray(prize ? prize->m_awardItems : ""))
        mail.items.emplace_back(item.at(0), item.at(1));
    if (trial.dealt > 0) SendPracticeMail(link, mail);
    return true;
}

void Tick(PracticeLink& link, float seconds) {
    constexpr float kEvery = 1.5f;
    const Map_Type kind = KindOf(link);
    auto& trial = link.role->Of<PracticeTrialVisit>();
    if (kind != Map_Type::BraveTrials && kind != Map_Type::FaBaoTrial) return;
    const int64_t stay = PracticeTravel::Stay(link), visit = PracticeTravel::Visit(link);
    // This also sets untilNews to 0, so the first news of a stay doesn't wait for the interval.
    if (trial.stay != stay) trial = {.stay = stay};
    const bool isNew = std::exchange(trial.visit, visit) != visit;
    // Done on every tick and not only with the news, or a loss and a recovery between two rounds
    // would cancel out. It comes before IsOver so that the last blows still count for the prize.
    CountBlows(link, trial);
    if (IsOver(link, trial)) return;
    if ((trial.untilNews -= seconds) > 0) return;
    trial.untilNews = kEvery;
    ++trial.rounds;
    if (kind == Map_Type::BraveTrials) {
        // One message for each entry. The client's list overwrites players it knows, so sending
        // unchanged totals again does no harm.
        for (const brave_damage& entry : Standings<brave_damage>(link)) {
            gs2c_brave_update_damage news;
            *news.mutable_brave_damage_info() = entry;
            link.Send(news);
        }
        return;
    }
    gs2c_fabao_trail_damage_infos all;
    for (const fabao_trail_damage& entry : Standings<fabao_trail_damage>(link)) {
        *all.add_fabao_trail_damage_infos() = entry;
        gs2c_fabao_trail_update_damage news;
        *news.mutable_fabao_trail_damage_info() = entry;
        // A round sends either single entries or, on the tick that starts a visit, the whole list
        // below, but not both.
        if (!isNew) link.Send(news);
    }
    if (isNew) link.Send(all);
}
const PracticeTick kTick{&Tick};
const PracticeAnswers kAnswers{{GameCode::cmd_c2gs_brave_damage_infos, TellBrave}};
}  // namespace
