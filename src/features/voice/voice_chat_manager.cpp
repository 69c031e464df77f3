/*
 * Runs the voice chat between the game and VoiceIMManager. Logging in opens the way to the rooms,
 * and Refresh then keeps the joined room of each channel in step with guild, team and map.
 * Recording passes from StartRecording to either StopRecording or CancelRecording, while arriving
 * messages are downloaded, listed and then played. Recording and playing share the game's volume,
 * which SetMusicSound mutes and gives back.
 */
#include "features/voice/voice_chat_manager.h"

#include "config/settings.h"
#include "features/chat/chat_requests.h"
#include "features/chat/sms_manager.h"
#include "features/guild/guild_info.h"
#include "features/login/server_data.h"
#include "features/team/team_manager.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/scene_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "platform/device/files.h"
#include "platform/objects/clock.h"
#include "scene/map_data.h"
#include "units/unit_records.h"

// Registers the login as a step of entering with a role, as OwnId needs the player's data.
static const Step s_enterRole{EnterRole::VoiceChatManager, [] { VoiceChatManager::instance().LoginVoiceChatServer(); }};

namespace {
// The channels that have a room. OnLogin joins them in this order.
constexpr ChatChannel_Type kRooms[] = {ChatChannel_Type::World, ChatChannel_Type::Faction, ChatChannel_Type::Team,
                                       ChatChannel_Type::Current};

std::string OwnSpeaker() {
    constexpr int32_t kSpeaker = 301402006;
    const GamePlayerInfo& self = Helpers::playerInfo();
    return Helpers::Language(kSpeaker, self.m_level, self.m_vipLevel, self.m_sex, self.m_career, self.m_name);
}
std::string OwnId() { return ToText(Helpers::playerInfo().m_ID); }
}  // namespace

VoiceChatManager::VoiceChatManager() {
    Listen(ChatBroadcast::VoiceRoomIDRefesh, this, &VoiceChatManager::Refresh);
    Listen(ChatBroadcast::LogoutVoiceChat, this, &VoiceChatManager::VoiceChatLogout);
    Listen(SceneEventEnum::LoadMapOver, this, &VoiceChatManager::MapChanged);
}

// ---- The player speaks

std::optional<int32_t> VoiceChatManager::StartRecording(ChatChannel_Type channel) {
    constexpr int32_t kWait = 70033, kNoHorn = 760012;
    const auto refuse = [](const auto&... text) {
        Helpers::Say(text...);
        return std::nullopt;
    };
    // All checks come before any state changes, so a refused player keeps his sound and his horns.
    // The wait is rounded up: 2.3 seconds are told as 3.
    const double wait = SMSManager::instance().Wait(channel);
    if (wait > 0) return refuse(kWait, ToText(std::ceil(wait)));
    if (const int32_t missing = SMSManager::WhatIsMissing(channel)) return refuse(missing);
    const GlobalVariableDef* settings = Helpers::globalVariable();
    const bool takesHorn = channel == ChatChannel_Type::World && settings;
    if (takesHorn && Helpers::GetPileNumber(settings->m_hornId) == 0) return refuse(kNoHorn);

    m_channel = channel;
    // Stays set even if the service answers with an error. Lifting the finger then still runs
    // StopRecording, which brings the sound back.
    m_isRecording = true;
    SetMusicSound(true);
    uint64_t requestId = 0;
    const int32_t code = VoiceIMManager::instance().SendAudioMessage(false, RoomOf(channel), requestId, true);
    // A horn is spent only when the service has really begun to record.
    if (code == 0 && takesHorn) ChatRequests::ConsumeHorn();
    return code;
}

// The pause begins even where nobody heard it.
void VoiceChatManager::StopRecording() {
    // The flag must fall before SetMusicSound(false), which keeps the game mute while it is set.
    // It also makes a second call, or one after a cancel, do nothing.
    if (!std::exchange(m_isRecording, false)) return;
    VoiceIMManager::instance().StopAudioMessage(OwnSpeaker());
    SetMusicSound(false);
    SMSManager::instance().saidAt[m_channel] = Clock::RealTime();
}
void VoiceChatManager::CancelRecording() {
    // Unlike StopRecording this leaves saidAt alone, so the player may speak again at once.
    if (!std::exchange(m_isRecording, false)) return;
    VoiceIMManager::instance().CancleAudioMessage();
    SetMusicSound(false);
}

void VoiceChatManager::OnSendAudioMessageStatus(int32_t code, VoiceMessage message) {
    if (code != 0) return;
    // The player's own message gets its room and speaker here, so that it can enter the chat in
    // the same form as one from others.
    message.room = RoomOf(m_channel);
    message.sender = OwnId();
    message.speaker = OwnSpeaker();
    SMSManager::instance().AddVoiceMsg(message);
}

// ---- Others speak

void VoiceChatManager::OnRecvMessage(VoiceMessage message) {
    // The path is set before the message is listed, so its line already knows where the sound will
    // lie.
    message.path = Format("{0}/VoiceIMRecord/{1}.wav", Files::TemporaryFolder(), message.requestId);
    VoiceIMManager::instance().DownloadAudioFile(message.requestId, message.path);
    if (m_isEnterRoom) SMSManager::instance().AddVoiceMsg(message);
}

// What was said on a channel that the player wants to hear plays by itself.
void VoiceChatManager::OnDownload(uint64_t requestId, int32_t code, const std::string& path) {
    const SMSManager& chat = SMSManager::instance();
    if (code != 0) return;
    for (const ChatChannel_Type channel : kRooms) {
        const SMSManager::Lines& lines = chat.data(channel);
        // The download only brings a request id, so the lines of each channel are searched for it.
        // A message that was never listed does not play.
        const bool isThere = std::any_of(lines.begin(), lines.end(), [&](const auto& line) {
            return line->smsType == SMS_Type::voice && line->voiceRequestID == requestId;
        });
        if (isThere && !chat.silentVoices.contains(channel)) Play(path);
    }
}

void VoiceChatManager::Play(const std::string& path) {
    SetMusicSound(true);
    // If playing fails the sound returns at once; otherwise it waits for OnPlayCompletion.
    if (VoiceIMManager::instance().StartPlayAudioMessage(path) != 0) SetMusicSound(false);
}

// What the player has set counts again, unless he speaks just then.
void VoiceChatManager::SetMusicSound(bool isSilent) const {
    // A message that ends while the player is recording must not bring the music back into his
    // microphone.
    if (!isSilent && !m_isRecording) return Helpers::SetVol();
    AudioPlayHelper::SetMusicVol(0);
    AudioPlayHelper::SetSFXVol(0);
}

// ---- Rooms

std::string VoiceChatManager::RoomOf(ChatChannel_Type channel) {
    constexpr int32_t kRoom = 301402005;
    const GuildInfo& guild = GuildInfo::instance();
    const TeamManager& team = TeamManager::instance();
    const ServerDataManager::Server& server = ServerDataManager::instance().choiceServer();
    // The key begins with the server, or 0 without one, so that players of different servers do
    // not meet. On server 3, map 25 gives "325" for Current, while World uses "3" alone.
    std::string key = ToText(server ? server->id : 0);
    switch (channel) {
        case ChatChannel_Type::World: break;
        case ChatChannel_Type::Current: key += ToText(GameGlobalData::instance().mapData().m_mapID); break;
        case ChatChannel_Type::Faction:
            // The empty name is no error: Refresh takes it as a room to leave.
            if (!guild.HaveGuild()) return {};
            key += ToText(guild.Leagueid());
            break;
        case ChatChannel_Type::Team:
            if (!team.HaveTeam()) return {};
            key += ToText(team.m_teamID);
            break;
        default: return {};
    }
    return Helpers::Language(kRoom, static_cast<int32_t>(channel), key);
}

void VoiceChatManager::LoginVoiceChatServer() { VoiceIMManager::instance().Login(OwnId()); }
void VoiceChatManager::OnLogin(int32_t code) {
    // After a failed login m_isEnterRoom stays false, and Refresh ignores all changes.
    if (code != 0) return;
    m_isEnterRoom = true;
    for (const ChatChannel_Type channel : kRooms) Refresh(channel);
}

void VoiceChatManager::Refresh(ChatChannel_Type channel) {
    if (!m_isEnterRoom) return;
    const std::string room = RoomOf(channel);
    // A channel not yet in the map gets an empty entry, which means that no room is joined.
    // Entering a team therefore only joins, changing it leaves the old room first, and quitting
    // only leaves.
    std::string& joined = m_joined[channel];
    if (joined == room) return;
    if (!joined.empty()) VoiceIMManager::instance().LeaveChatRoom(joined);
    if (!room.empty()) VoiceIMManager::instance().JoinChatRoom(room);
    joined = room;
}
void VoiceChatManager::MapChanged() {
    // The recording was begun for the room of the old map, so it is dropped before the room
    // changes.
    CancelRecording();
    Refresh(ChatChannel_Type::Current);
}

void VoiceChatManager::VoiceChatLogout() {
    CancelRecording();
    // Without this the next login would take the old rooms for joined and skip them.
    m_joined.clear();
    if (std::exchange(m_isEnterRoom, false)) VoiceIMManager::instance().Logout();
}
