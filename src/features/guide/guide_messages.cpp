/*
 * Carries the text of finished steps both ways: the server's message goes into UGuideData, and
 * Report sends the client's text to the map server.
 */
#include "features/guide/guide_data.h"
#include "features/guide/guide_requests.h"
#include "net/message_processer.h"
#include "net/servers.h"
#include "proto/guide.pb.h"

using namespace ProtoNetWorkMessage;

static const Processers s_guide{
    {GameCode::cmd_gs2c_new_handler_guide,
     [](const gs2c_new_handler_guide& message) { UGuideData::instance().InitOverGuide(message.guide()); }},
};

void GuideRequests::Report(const std::string& done) {
    c2gs_new_handler_guide request;
    request.set_guide(done);
    MapServer::instance().Send(request);
}
