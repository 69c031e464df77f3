/*
 * Keeps a damage list for each trial and raises a UI event after each change. For the brave trial
 * the server's messages arrive here: a full list replaces the old one through Init, a single entry
 * goes through Update. Readers take a sorted copy from Sorted, while the stored list stays in
 * order of arrival.
 */
#include "features/brave_trial/trial_ranking.h"

#include "features/activities/activity_types.h"
#include "framework/core/singletons.h"
#include "framework/core/ui_events.h"
#include "net/processers.h"
#include "proto/activity_map.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
struct Rankings : SingleInstance<Rankings> {
    std::map<Activity_Type, TrialRanking> byTrial;
};

TrialRanking::Damage Read(const brave_damage& entry) {
    return {entry.player_id(), entry.player_name(), entry.damage()};
}
const Processers kBraveTrial{
    {GameCode::cmd_gs2c_brave_damage_infos,
     [](const gs2c_brave_damage_infos& message) {
         std::vector<TrialRanking::Damage> all;
         for (const brave_damage& entry : message.brave_damage_infos()) all.push_back(Read(entry));
         TrialRanking::Of(Activity_Type::BraveTrials).Init(std::move(all));
     }},
    {GameCode::cmd_gs2c_brave_update_damage,
     [](const gs2c_brave_update_damage& message) {
         TrialRanking::Of(Activity_Type::BraveTrials).Update(Read(message.brave_damage_info()));
     }},
};
}  // namespace

// The first request for a trial creates its empty ranking. A map doesn't move its elements, so a
// reference stays valid when another trial is added.
TrialRanking& TrialRanking::Of(Activity_Type trial) { return Rankings::instance().byTrial[trial]; }

std::vector<TrialRanking::Damage> TrialRanking::Sorted() const {
    std::vector<Damage> sorted = m_all;
    std::ranges::stable_sort(sorted, std::greater<>(), &Damage::damage);
    return sorted;
}
void TrialRanking::Init(std::vector<Damage> all) {
    m_all = std::move(all);
    Raise(UIEventEnum::UpdateBraveTrailRanking);
}
// The damage is a total, not an addition: 300 after 200 leaves 300. A known player is overwritten
// in place, so he keeps the position that decides between equals; an unknown one goes to the end.
void TrialRanking::Update(const Damage& entry) {
    const auto known = std::ranges::find(m_all, entry.player, &Damage::player);
    if (known == m_all.end())
        m_all.push_back(entry);
    else
        *known = entry;
    Raise(UIEventEnum::UpdateBraveTrailRanking);
}
