#include "config/settings.h"
#include "features/chat/sms_data.h"
#include "items/items_practice.h"
#include "proto/bag.pb.h"
#include "proto/chat.pb.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// What is said. The player hears himself, and soon somebody who heard it says the same; whoever he whispers to answers.
namespace {
constexpr int32_t kShownItem = 44000001;
constexpr float kThinks = 2;  // seconds

gs2c_chat LineBy(const PracticePlayer& player, ChatChannel_Type channel, const std::string& text) {
    gs2c_chat line;
    line.set_channel_id(static_cast<int32_t>(channel));
    line.set_sender_id(player.id);
    line.set_sender_name(player.name);
    line.set_level(player.level);
    line.set_career(player.career);
    line.set_sex(player.sex);
    line.set_vip(player.vip);
    line.set_msg(text);
    return line;
}

void Welcome(PracticeLink& link) {
    if (!link.role->isRich) return;
    const PracticePlayer &cloud = *FindPracticePlayer("云中客"), &rain = *FindPracticePlayer("听雨眠");
    gs2c_chat call = LineBy(cloud, ChatChannel_Type::World, "[b845e3]赤枫岭首领来两位，速进[-]");
    call.set_team_id(cloud.id);
    link.Send(call);
    link.Send(LineBy(rain, ChatChannel_Type::World,
                     "刚从兽王身上摸到的 [[url=2,7][FF6200]焚天刃 +7[-][/url]]，谁家战士要？先到先得，晚了喂铁匠。"));
    link.Send(LineBy(rain, ChatChannel_Type::Current, "我在 [url=32,10101,17,55][5FE0B8]赤枫岭(17,55)[-][/url]，带药"));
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
    const PracticePlayer self{role.id, role.name.c_str(), "", role.level, role.career, role.sex};
    gs2c_chat line = LineBy(self, channel, request.msg());
    line.set_team_id(request.team_id());
    link.Send(line);
    if (channel == ChatChannel_Type::Recruit) return;
    Later(link, kThinks, [channel, text = request.msg()](PracticeLink& link) {
        link.Send(LineBy(*FindPracticePlayer("听雨眠"), channel, text));
    });
}

template <class Message>
void SetSpeaker(Message& message, const PracticePlayer& player, const std::string& text) {
    message.set_level(player.level);
    message.set_career(player.career);
    message.set_sex(player.sex);
    message.set_vip(player.vip);
    message.set_msg(text);
}

void Whisper(PracticeLink& link, const c2gs_chat_private_by_name& request) {
    if (!link.role) return;
    const PracticePlayer* player = FindPracticePlayer(request.recver_name());
    gs2c_chat_private_to_sender sent;
    sent.set_recver_name(request.recver_name());
    const bool hears = player && IsOnline(*link.role, *player);
    sent.set_ret_code(hears ? 0 : -1);
    if (hears) {
        sent.set_recver_id(player->id);
        SetSpeaker(sent, *player, request.msg());
    }
    link.Send(sent);
    if (!hears) return;
    Later(link, kThinks, [player](PracticeLink& link) {
        gs2c_chat_private_to_recver answer;
        answer.set_sender_id(player->id);
        answer.set_sender_name(player->name);
        SetSpeaker(answer, *player, "好，一会儿见");
        link.Send(answer);
    });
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
