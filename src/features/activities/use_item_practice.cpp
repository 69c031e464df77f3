/*
 * Plays the server's side of the activity for using up an item. Uses are counted through kUses, by
 * item, and kept with the role; kAnswers replies with the progress or settles a claim. Tell and
 * Claim read the same claimed bits, numbered by a prize's place in the activity's row, so both
 * must count the places alike.
 */
#include "config/activity_tables.h"
#include "features/activities/activities_practice.h"
#include "features/activities/activity_types.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/activity.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Whoever uses up so many of the item that the activity's row names is rewarded. The rich one has used some.
namespace {
struct PracticeUses {
    std::map<int32_t, int32_t> counts;  // by item
};
int32_t& UsesOf(PracticeRole& role, int32_t item) {
    auto& counts = role.Of<PracticeUses>().counts;
    // The first look at an item sets its start, 25 for a rich role, and later ones leave it alone.
    // As a reference is returned, using 3 more makes it 28.
    return counts.try_emplace(item, role.isRich ? 25 : 0).first->second;
}
const ActivityDef* Find(int32_t id) {
    const ActivityDef* def = ActivityDefManager::instance().GetDataByID(id);
    return def && def->m_detailType == Activity_Type::TotalUseItem ? def : nullptr;
}
std::vector<int32_t> PrizesOf(const ActivityDef& def) {
    std::vector<int32_t> prizes;
    // An unreadable id stays in the list as 0, so that the prizes after it keep their places.
    for (const std::string& id : Split(def.m_reward, ';')) prizes.push_back(ReadInt(id).value_or(0));
    return prizes;
}

void Tell(PracticeLink& link, int32_t activity) {
    const ActivityDef* def = Find(activity);
    if (!link.role || !def) return;
    gs2c_use_item_progress reply;
    reply.set_act_id(activity);
    reply.set_progress(UsesOf(*link.role, ReadInt(def->m_args).value_or(0)));
    int32_t index = 0;
    for (const int32_t prize : PrizesOf(*def)) {
        // Places count from 1, so bit 0 is skipped: a value of 10, which is bits 1 and 3, reports
        // the first and the third prize.
        if ((ClaimedPrizes(*link.role, activity) >> ++index & 1) != 0) reply.add_get_list(prize);
    }
    link.Send(reply);
}

void Claim(PracticeLink& link, const c2gs_use_item_get_reward& request) {
    enum : int32_t { kDone, kNotReached, kTaken, kOver };
    const ActivityDef* def = Find(request.act_id());
    const ActivityPrizeDef* prize = ActivityPrizeDefManager::instance().GetDataByID(request.id());
    if (!link.role) return;
    gs2c_use_item_get_reward reply;
    // Stands if the activity or the prize is unknown.
    reply.set_retcode(kOver);
    if (def && prize) {
        const std::vector<int32_t> all = PrizesOf(*def);
        const auto index = std::ranges::find(all, request.id()) - all.begin() + 1;
        int32_t& claimed = ClaimedPrizes(*link.role, def->m_iD);
        // Taken is tested before reached, so a claimed prize answers kTaken whatever the count.
        reply.set_retcode((claimed >> index & 1) != 0                                                 ? kTaken
                          : UsesOf(*link.role, ReadInt(def->m_args).value_or(0)) < prize->m_condition ? kNotReached
                                                                                                      : kDone);
        if (reply.retcode() == kDone) {
            // claimed refers to the role's own value; for the third prize 8 is added to it.
            claimed |= 1 << index;
            GiveRewards(link, prize->m_awardItems);
        }
    }
    link.Send(reply);
}

// Uses are counted for whatever item is used, whether or not an activity names it. Nothing is sent
// here, since the page asks for the progress.
const PracticeDeed kUses{PracticeDeed::Use,
                         [](PracticeLink& link, int32_t item, int32_t count) { UsesOf(*link.role, item) += count; }};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_use_item_progress,
     [](PracticeLink& link, const c2gs_use_item_progress& request) { Tell(link, request.act_id()); }},
    {GameCode::cmd_c2gs_use_item_get_reward, Claim}};
}  // namespace
