/*
 * Sends the typed code to the map server and shows the activity's details, with an activity record
 * that counts as open from its announcement.
 */
#include "features/gift_codes/gift_codes.h"

#include "net/servers.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/label.h"
#include "proto/activity.pb.h"

SCRIPT(CDKeyActivityPanel, (m_details, m_input), (ButtonOnClick))
static const ActivityPage s_page{"GiftCodePage", {Activity_Type::CDKey}};

namespace {
// In sight as soon as it is announced; nobody has to hear that it opens.
class CDKeyActivityData : public RewardActivityDataBase {
public:
    using RewardActivityDataBase::RewardActivityDataBase;
    void WillOpen(int32_t startTime, int32_t endTime) override {
        // The base goes first, so that the two values below stand whatever it sets.
        RewardActivityDataBase::WillOpen(startTime, endTime);
        m_isShow = true;
        m_state = ActivityState_Type::Open;
    }
};
const ActivityRecord<CDKeyActivityData> kRecord{Activity_Type::CDKey};
}  // namespace

void CDKeyActivityPanel::Refresh() {
    ActivityPanelBase::Refresh();
    m_details->SetText(data().details());
}
void CDKeyActivityPanel::ButtonOnClick() {
    ProtoNetWorkMessage::c2gs_cdk_code request;
    request.set_id(m_input->Value());
    MapServer::instance().Send(request);
    // Cleared without waiting for an answer, so a refused code has to be typed again.
    m_input->SetValue("");
}
