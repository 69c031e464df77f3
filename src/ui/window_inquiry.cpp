#include "ui/window_inquiry.h"

#include "net/processers.h"
#include "proto/role.pb.h"
#include "proto/welfare.pb.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
std::vector<std::pair<const char*, WindowInquiry::Ask>>& All() {
    static std::vector<std::pair<const char*, WindowInquiry::Ask>> all;
    return all;
}
void AskAgain() {
    for (const auto& [window, ask] : All()) {
        const Ref<IUIPanel> panel = UIManager::instance().GetUI(window);
        if (panel && panel->IsShow()) ask();
    }
}
const MessageWatch s_back{{GameCode::cmd_gs2c_reconnect, [](const gs2c_reconnect& reply) {
                               if (reply.ret_code() == 0) AskAgain();
                           }}};
const MessageWatch s_newDay{
    {GameCode::cmd_gs2c_reset_sign_in_award, [](const gs2c_reset_sign_in_award&) { AskAgain(); }}};
}  // namespace

WindowInquiry::WindowInquiry(const char* window, Ask ask) { All().emplace_back(window, ask); }
