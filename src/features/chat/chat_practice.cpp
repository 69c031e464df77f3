#include "config/settings.h"
#include "features/chat/sms_data.h"
#include "items/items_practice.h"
#include "proto/bag.pb.h"
#include "proto/chat.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// What is said in town. The player hears himself, and whoever he whispers to answers.
namespace {
constexpr int32_t kShownItem = 44000001;

gs2c_chat LineBy(const char* name, int64_t id, int32_t career, int32_t sex, ChatChannel_Type channel,
                 const char* text) {
    gs2c_chat line;
    line.set_channel_id(static_cast<int32_t>(channel));
    line.set_sender_id(id);
    line.set_sender_name(name);
    line.set_level(72);
    line.set_career(career);
    line.set_sex(sex);
    line.set_vip(career == 2 ? 3 : 0);
    line.set_msg(text);
    return line;
}

void Welcome(PracticeLink& link) {
    if (!link.role->isRich) return;
    gs2c_chat call = LineBy("云中客", 901, 2, 1, ChatChannel_Type::World, "[b845e3]赤枫岭首领来两位，速进[-]");
    call.set_team_id(55);
    link.Send(call);
    link.Send(LineBy("听雨眠", 902, 3, 0, ChatChannel_Type::World,
                     "刚从兽王身上摸到的 [[url=2,7][FF6200]焚天刃 +7[-][/url]]，谁家战士要？先到先得，晚了喂铁匠。"));
    link.Send(LineBy("听雨眠", 902, 3, 0, ChatChannel_Type::Current,
                     "我在 [url=32,10101,17,55][5FE0B8]赤枫岭(17,55)[-][/url]，带药"));
}

void Speak(PracticeLink& link, const c2gs_chat& request) {
    if (!link.role) return;
    const auto channel = static_cast<ChatChannel_Type>(request.channel_id());
    if (channel == ChatChannel_Type::World) {
        const GlobalVariableDef* settings = GlobalVariableDefManager::instance().GetDataByID(1);
        if (!settings || CountItems(*link.role, settings->m_hornId) == 0) return;
        TakeItems(link, settings->m_hornId, 1);
    }
    const PracticeRole& role = *link.role;
    gs2c_chat line = LineBy(role.name.c_str(), role.id, role.career, role.sex, channel, request.msg().c_str());
    line.set_level(role.level);
    line.set_vip(0);
    line.set_team_id(request.team_id());
    link.Send(line);
}

void Whisper(PracticeLink& link, const c2gs_chat_private_by_name& request) {
    if (!link.role) return;
    gs2c_chat_private_to_sender sent;
    sent.set_ret_code(0);
    sent.set_recver_id(901);
    sent.set_recver_name(request.recver_name());
    sent.set_level(72);
    sent.set_career(2);
    sent.set_sex(1);
    sent.set_vip(3);
    sent.set_msg(request.msg());
    link.Send(sent);
    gs2c_chat_private_to_recver answer;
    answer.set_sender_id(901);
    answer.set_sender_name(request.recver_name());
    answer.set_level(72);
    answer.set_career(2);
    answer.set_sex(1);
    answer.set_vip(3);
    answer.set_msg("好，一会儿见");
    link.Send(answer);
}

void ShowItem(PracticeLink& link, const c2gs_get_item_info&) {
    if (!link.role) return;
    gs2c_item_info reply;
    reply.set_ret_code(0);
    *reply.mutable_item() = NewPracticeItem(link, kShownItem);
    link.Send(reply);
}

const PracticeWelcome kWelcome{30, Welcome};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_chat, Speak},
    {GameCode::cmd_c2gs_chat_private_by_name, Whisper},
    {GameCode::cmd_c2gs_get_item_info, ShowItem},
};
}  // namespace
