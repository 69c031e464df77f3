/*
 * Plays the server's side of the forecasts for practice: the welcome sends the ids that the role
 * has taken, and a request for an award is checked, recorded, paid and answered. Both share the
 * role's PracticeForecasts, so what a request records is in the list that a later welcome sends.
 */
#include "config/task_tables.h"
#include "items/items_practice.h"
#include "proto/guide.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

namespace {
struct PracticeForecasts {
    std::vector<int32_t> taken;
};

const PracticeWelcome kWelcome{42,
                               [](PracticeLink& link) {
                                   gs2c_get_foreshow_info info;
                                   for (const int32_t id : link.role->Of<PracticeForecasts>().taken)
                                       info.add_foreshow_ids(id);
                                   link.Send(info);
                               },
                               true};
const PracticeAnswers kForecasts{
    {GameCode::cmd_c2gs_get_foreshow_award,
     [](PracticeLink& link, const c2gs_get_foreshow_award& request) {
         const auto* row = ForecastRewardDefManager::instance().GetDataByID(request.foreshow_id());
         // Without a role, or for an id that the table lacks, no reply goes out.
         if (!link.role || !row) return;
         std::vector<int32_t>& taken = link.role->Of<PracticeForecasts>().taken;
         const bool isNew = std::ranges::find(taken, row->m_id) == taken.end();
         // A repeated request skips recording and paying alike and is answered with ret_code 0.
         if (isNew) {
             taken.push_back(row->m_id);
             const std::string* own[] = {&row->m_zhanShiRandAwardItems, &row->m_faShiRandAwardItems,
                                         &row->m_daoShiRandAwardItems};
             // Careers 1 to 3 pick entries 0 to 2; the clamp turns 0 into 1 and 5 into 3, so the
             // index stays inside the array.
             GiveRewards(link, *own[std::clamp(link.role->career, 1, 3) - 1]);
             GiveRewards(link, row->m_awardItems);
         }
         gs2c_get_foreshow_award reply;
         reply.set_ret_code(isNew);
         reply.set_foreshow_id(row->m_id);
         link.Send(reply);
     }},
};
}  // namespace
