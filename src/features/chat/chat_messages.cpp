/*
 * Carries chat between the server and the client. Incoming messages reach their handlers through
 * the table kChat; lines and whispers become SMSData and go to SMSManager, while announcements are
 * worded from the tables and shown in the way the server asks for. The ChatRequests functions go
 * the other way: each fills one request and sends it to the map server. Nothing is added to the
 * chat when a request is sent, so the player sees his own words once the server returns them.
 */
#include "config/map_tables.h"
#include "config/task_tables.h"
#include "features/camps/camp_manager.h"
#include "features/chat/chat_requests.h"
#include "features/chat/marquee.h"
#include "features/chat/sms_manager.h"
#include "features/quenching_bone/quenching_bone_mgr.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/local_save.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "platform/widgets/markup.h"
#include "proto/bag.pb.h"
#include "proto/chat.pb.h"
#include "scene/map_data.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
// Takes what chat lines and received whispers have in common, under the same field names. Channel,
// sender and the rest are left to the caller.
template <class Message>
SMSData LineOf(const Message& message) {
    return {.text = message.msg(),
            .vip = message.vip(),
            .career = message.career(),
            .sex = message.sex(),
            .level = message.level(),
            .sublimation = message.sublimation()};
}

void OnChat(const gs2c_chat& message) {
    SMSData line = LineOf(message);
    line.channel = static_cast<ChatChannel_Type>(message.channel_id());
    line.id = message.sender_id();
    line.name = message.sender_name();
    line.teamId = message.team_id();
    line.self = line.id == Helpers::playerInfo().m_ID;
    // Notes when the player's own words came back, by their text. It has to happen before the line
    // is moved away below.
    if (line.self) SMSManager::instance().heard[line.text] = Clock::RealTime();
    SMSManager::instance().Add(std::move(line));
}

void OnWhisper(const gs2c_chat_private_to_recver& message) {
    SMSData line = LineOf(message);
    line.channel = ChatChannel_Type::Private;
    line.id = message.sender_id();
    line.name = message.sender_name();
    // The whisper names only its sender, so the receiver is filled in with the player's own name.
    line.recver = Helpers::playerInfo().m_name;
    SMSManager::instance().AddWhisper(std::move(line));
}

void OnWhispered(const gs2c_chat_private_to_sender& reply) {
    constexpr int32_t kAway = 301402003, kUnknown = 301402004;
    if (reply.ret_code() == -1) return Helpers::Say(kAway);
    if (reply.ret_code() == -2) return Helpers::Say(kUnknown);
    // Any other failure is dropped without a word, and the whisper doesn't appear in the chat.
    if (reply.ret_code() != 0) return;
    const GamePlayerInfo& self = Helpers::playerInfo();
    // The speaker here is the player himself, so his details come from his own record; the reply
    // gives the text, the receiver's name and the sublimation.
    SMSManager::instance().Add({.channel = ChatChannel_Type::Private,
                                .id = self.m_ID,
                                .name = self.m_name,
                                .text = reply.msg(),
                                .recver = reply.recver_name(),
                                .vip = self.m_vipLevel,
                                .career = self.m_career,
                                .sex = self.m_sex,
                                .level = self.m_level,
                                .self = true,
                                .sublimation = reply.sublimation()});
}

// What the server tells everybody, by the kind of its showing.
void OnSystem(const gs2c_chat_system& message) {
    constexpr int32_t kNoTravel = 13;
    std::vector<std::string> arguments;
    for (const chat_system& each : message.args()) {
        // An argument with a language id is looked up in the client's language; the plain string
        // counts only when that id is 0.
        arguments.push_back(each.language_id() != 0 ? Helpers::Language(each.language_id()) : each.common_str());
    }
    if (message.code() == 0 && arguments.empty()) return;
    // With code 0 there is no pattern: the first argument is the whole text and is shown once.
    std::string text = arguments.empty() ? "" : arguments[0];
    int32_t times = 1;
    // Stands before the checks that may return, so the map change is called off even if the notice
    // has no words to show.
    if (message.code() == kNoTravel) GameGlobalData::instance().mapData().SetChangingMap(false);
    if (message.code() != 0) {
        const System_stringDef* def = System_stringDefManager::instance().GetDataByID(message.code());
        const std::string pattern = def ? Helpers::Language(def->m_languageID) : "";
        // Arguments count from 0, so with two of them a "{2}" in the pattern means one is missing.
        // Such a notice is dropped rather than shown with a gap, as is one without a definition.
        const bool lacksWords = pattern.find("{" + ToText(arguments.size()) + "}") != std::string::npos;
        if (pattern.empty() || lacksWords) return;
        text = FormatList(pattern, arguments);
        times = def->m_times;
    }
    // A definition with 3 times gives kind 2 one line in the chat beside its marquee, but kind 3
    // three lines. Kinds 1, 4 and 5 show the text once whatever the count, and an unknown kind
    // shows nothing.
    switch (message.display_type()) {
        case 1: return Helpers::Say(text);
        case 2: MarqueeData::instance().Push(text, times); return Helpers::SendSystemMsg(text);
        case 3:
            MarqueeData::instance().PushOther(text, times);
            for (int32_t i = 0; i < times; ++i) Helpers::SendSystemMsg(text);
            return;
        case 4: return Helpers::SendSystemMsg(text);
        case 5: return UIHelper::ShowHintOnlyOK(text);
        default: return;
    }
}

// A new message needs its handler entered here. The horn's answer has an empty one, as the client
// does nothing on it.
const Processers kChat{
    {GameCode::cmd_gs2c_chat, OnChat},
    {GameCode::cmd_gs2c_chat_private_to_recver, OnWhisper},
    {GameCode::cmd_gs2c_chat_private_to_sender, OnWhispered},
    {GameCode::cmd_gs2c_chat_system, OnSystem},
    {GameCode::cmd_gs2c_voice_chat_consume_horn, [](const gs2c_voice_chat_consume_horn&) {}},
};
}  // namespace

void ChatRequests::Say(ChatChannel_Type channel, const std::string& text, int64_t itemId, int64_t teamId) {
    c2gs_chat request;
    request.set_channel_id(static_cast<int32_t>(channel));
    request.set_msg(text);
    request.set_item_id(itemId);
    request.set_team_id(teamId);
    // The sublimation goes along with the line because the receivers draw the speaker's name by
    // it.
    request.set_sublimation(Helpers::playerInfo().mSublimation);
    MapServer::instance().Send(request);
}
void ChatRequests::Whisper(const std::string& name, const std::string& text, int64_t itemId) {
    c2gs_chat_private_by_name request;
    request.set_recver_name(name);
    request.set_msg(text);
    request.set_item_id(itemId);
    MapServer::instance().Send(request);
}
// Both numbers come out of the touched link: the channel it was said on and the item's id.
void ChatRequests::LookAtItem(int32_t channel, int64_t itemId) {
    c2gs_get_item_info request;
    request.set_channel_id(channel);
    request.set_item_id(itemId);
    MapServer::instance().Send(request);
}
void ChatRequests::ConsumeHorn() { MapServer::instance().Send(c2gs_voice_chat_consume_horn()); }
