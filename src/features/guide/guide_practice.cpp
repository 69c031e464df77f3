/*
 * Plays the server's part for the guide in practice. It keeps one text for a role, sends it as a
 * welcome and replaces it whole with what the client reports.
 */
#include "features/guide/guide_practice.h"

#include "config/task_tables.h"
#include "proto/guide.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

namespace {
struct PracticeGuide {
    std::string done;
};

const PracticeWelcome kWelcome{40,
                               [](PracticeLink& link) {
                                   gs2c_new_handler_guide guide;
                                   guide.set_guide(GuideStepsOf(*link.role));
                                   link.Send(guide);
                               },
                               true};
const PracticeAnswers kGuide{
    {GameCode::cmd_c2gs_new_handler_guide,
     [](PracticeLink& link, const c2gs_new_handler_guide& request) {
         // A report that comes without a role is dropped.
         if (link.role) GuideStepsOf(*link.role) = request.guide();
     }},
};
}  // namespace

std::string& GuideStepsOf(PracticeRole& role) { return role.Of<PracticeGuide>().done; }

void ShowAround(PracticeRole& role) {
    std::string& done = GuideStepsOf(role);
    // With steps 1, 2 and 3 in the table, an empty text becomes "_1_2_3@1"; the 1 counts flying as
    // shown once.
    for (const GuideDef& step : GuideDefManager::instance().data()) done += "_" + ToText(step.m_index);
    done += "@1";
}
