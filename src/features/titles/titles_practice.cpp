/*
 * Plays the server's side of titles in a practice world: it keeps which titles a role holds and
 * for how long, answers requests to list or wear them, and lets timed ones run out. TitlesOf fills
 * a role's record on first use, so whatever reads or changes the held titles goes through it. The
 * worn id lives apart in PracticeTitle, which Wear changes and WorthOf turns into attributes. The
 * constants at the end hand these functions to the practice server.
 */
#include "features/titles/titles_practice.h"

#include "config/appearance_tables.h"
#include "features/titles/title_data.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/character.pb.h"
#include "proto/title.pb.h"
#include "support/practice_server.h"
#include "units/title_practice.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// Levels earn titles. The rich one has more of them, one only for a while.
namespace {
struct PracticeTitles {
    std::map<int32_t, float> left;  // seconds, 0 for good
    bool isNew = true;
};

bool IsEarned(const PracticeRole& role, const TitleDef& def) {
    constexpr int32_t kByLevel = 1;
    return def.m_finish_type == kByLevel && role.level >= def.m_finish_value;
}

PracticeTitles& TitlesOf(PracticeRole& role) {
    constexpr int32_t kArena = 12, kBlade = 13, kBell = 14, kCity = 15;
    PracticeTitles& titles = role.Of<PracticeTitles>();
    // The flag falls before the filling, so the starting set is laid down once per role and a
    // timed title that ran out is not brought back by a later call.
    if (!std::exchange(titles.isNew, false)) return titles;
    for (const TitleDef& def : TitleDefManager::instance().data()) {
        if (IsEarned(role, def)) titles.left[def.m_id] = 0;
    }
    if (!role.isRich) return titles;
    for (const int32_t id : {kArena, kBlade, kBell}) titles.left[id] = 0;
    titles.left[kCity] = 7200;
    role.Of<PracticeTitle>().worn = kArena;
    return titles;
}

void TellTitles(PracticeLink& link) {
    gs2c_open_title reply;
    for (const auto& [id, left] : TitlesOf(*link.role).left) {
        title_infos& title = *reply.add_title_list();
        title.set_id(id);
        // A held title goes out with -1 in place of a progress count.
        title.set_value(-1);
    }
    link.Send(reply);
}

void Wear(PracticeLink& link, int32_t id) {
    link.role->Of<PracticeTitle>().worn = id;
    gs2c_player_single_property change;
    change.set_type(static_cast<int32_t>(Property_Type::TitleId));
    change.set_value(id);
    link.Send(change);
    TellFight(link);
}

// "12-20" adds to the lower end and to the upper one, which is the next attribute.
AttributeValues WorthOf(PracticeRole& role) {
    AttributeValues sum;
    const TitleDef* def = TitleDefManager::instance().GetDataByID(role.Of<PracticeTitle>().worn);
    if (!def) return sum;
    // With type 6, "1-4" adds 1 to attribute 6 and 4 to attribute 7. An end that is no number adds
    // 0.
    for (const auto& [type, value] : UTitleData::AttributesOf(*def, role.career)) {
        int32_t each = type;
        for (const std::string& end : Split(value, '-'))
            sum[static_cast<Attribute_Type>(each++)] += ReadInt(end).value_or(0);
    }
    return sum;
}

void Tick(PracticeLink& link, float seconds) {
    PracticeRole& role = *link.role;
    std::map<int32_t, float>& titles = TitlesOf(role).left;
    for (const TitleDef& def : TitleDefManager::instance().data()) {
        if (!titles.contains(def.m_id) && IsEarned(role, def)) GiveTitle(link, def.m_id);
    }
    std::vector<int32_t> expired;
    for (auto& [id, left] : titles) {
        // The first test spares titles with 0, which are held for good: their time is not even
        // reduced.
        if (left > 0 && (left -= seconds) <= 0) expired.push_back(id);
    }
    // Erasing waits until the loop above is over, since erasing there would invalidate its
    // iterator. An expired title that is worn comes off before the client hears that it has
    // expired.
    for (const int32_t id : expired) {
        titles.erase(id);
        if (role.Of<PracticeTitle>().worn == id) Wear(link, 0);
        gs2c_title_expired message;
        message.set_title_id(id);
        link.Send(message);
    }
}

const PracticeWorth kWorth{&WorthOf};
const PracticeTick kTick{&Tick};
const PracticeWelcome kBefore{-2, [](PracticeLink& link) { TitlesOf(*link.role); }};  // its look shows the worn one
const PracticeWelcome kWelcome{6, &TellTitles};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_open_title,
     [](PracticeLink& link, const c2gs_open_title&) {
         if (link.role) TellTitles(link);
     }},
    {GameCode::cmd_c2gs_change_title,
     [](PracticeLink& link, const c2gs_change_title& request) {
         if (!link.role) return;
         const int32_t id = request.title_id();
         // 0 takes the title off; an id the role does not hold gets no answer.
         if (id == 0 || TitlesOf(*link.role).left.contains(id)) Wear(link, id);
     }},
};
}  // namespace

std::vector<int32_t> TitlesHeld(PracticeRole& role) {
    std::vector<int32_t> ids;
    for (const auto& [id, left] : TitlesOf(role).left) ids.push_back(id);
    return ids;
}

// Giving a held title again replaces its remaining time, so a call without seconds turns a timed
// one into one for good.
void GiveTitle(PracticeLink& link, int32_t id, float seconds) {
    TitlesOf(*link.role).left[id] = seconds;
    gs2c_get_title message;
    message.set_title_id(id);
    link.Send(message);
}
