/*
 * Plays the server's part in the chat for practice. Welcome fills the channels for a rich role;
 * after that Speak, Whisper and ShowItem answer the client's requests, and other players' replies
 * follow through Later. Pieces that the role links in a line are copied by Remember, and ShowItem
 * looks there first when a link is touched. A text may also be a practice word, which is carried
 * out instead of being said. What is sent must suit the client's handlers, above all the return
 * codes and the kinds of announcement.
 */
#include "features/chat/chat_practice.h"

#include "config/settings.h"
#include "features/chat/sms_data.h"
#include "features/guild/guild_practice.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/bag.pb.h"
#include "proto/chat.pb.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// What is said. The player hears himself, and soon somebody who heard it says the same; whoever he whispers to answers.
static std::map<std::string, PracticeWord::Obey, std::less<>>& Words() {
    // Kept inside a function so that it exists as soon as the first PracticeWord registers,
    // whichever source file is initialised first.
    static std::map<std::string, PracticeWord::Obey, std::less<>> words;
    return words;
}
// A word registered twice keeps the later action.
PracticeWord::PracticeWord(const char* word, Obey obey) { Words()[word] = obey; }

namespace {
// Must equal the item id in the sword's link in Welcome, or touching that link finds nothing.
constexpr int64_t kSwordOnSale = 7;
constexpr float kThinks = 2;  // seconds

// Pieces as they were when the role showed them.
struct PracticeShown {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    std::map<int64_t, item_info> pieces;
};

// Counts the role's world lines, so that the announcement after each one differs from the last.
struct PracticeAnnouncements {
    int32_t made = 0;
};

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

// A template because the two whisper messages share these setters but no common type that has
// them.
template <class Message>
void SetSpeaker(Message& message, const PracticePlayer& player, const std::string& text) {
    message.set_level(player.level);
    message.set_career(player.career);
    message.set_sex(player.sex);
    message.set_vip(player.vip);
    message.set_msg(text);
}

void WhisperToRole(PracticeLink& link, const PracticePlayer& player, const std::string& text) {
    gs2c_chat_private_to_recver whisper;
    whisper.set_sender_id(player.id);
    whisper.set_sender_name(player.name);
    SetSpeaker(whisper, player, text);
    link.Send(whisper);
}

// What the server announces: with other arguments and in another way each time.
void Announce(PracticeLink& link, int32_t number, int32_t display) {
    constexpr int32_t kAnnouncements = 4;
    gs2c_chat_system notice;
    notice.set_display_type(display);
    notice.set_channel_id(static_cast<int32_t>(ChatChannel_Type::System));
    // Codes run from 1 to 4 and start again: number 5 gives code 2. The two arguments serve
    // patterns that use up to "{1}".
    notice.set_code(1 + number % kAnnouncements);
    notice.add_args()->set_common_str(
        PracticePlayers()[static_cast<std::size_t>(number) % PracticePlayers().size()].name);
    notice.add_args()->set_language_id(800000002);
    link.Send(notice);
}

// As much as the chat keeps on each channel: a word, a short line, a long one, somebody who looks for others.
void FillChannels(PracticeLink& link) {
    // Fifty rounds of five channels, a whisper and an announcement make 350 messages. Kind 4 puts
    // an announcement in the chat alone, so the welcome brings no dialogs or marquees.
    constexpr int32_t kKept = 50, kToChat = 4;
    constexpr const char* kTexts[] = {
        "在",
        "有人去赤枫岭吗，缺一个道士",
        "收流金粉，价钱好说",
        "哈哈哈哈",
        "昨天夜里一个人在竹海迷了路，绕来绕去都是同一棵竹子，后来是一只灰鬃狼把我追出来的。要是有人捡到一把刻着“问”字的"
        "旧剑，"
        "请送到青岚镇药铺，白芷替我收着，必有重谢。剑不值钱，是师父留下的，丢了回去没法交代，拜托各位了。",
        "谁带我过一下第三层"};
    const auto players = PracticePlayers();
    for (int32_t i = 0; i < kKept; ++i) {
        const PracticePlayer& speaker = players[static_cast<std::size_t>(i) % players.size()];
        const std::string text = kTexts[static_cast<std::size_t>(i) % std::size(kTexts)];
        for (const ChatChannel_Type channel :
             {ChatChannel_Type::World, ChatChannel_Type::Faction, ChatChannel_Type::Team, ChatChannel_Type::Current,
              ChatChannel_Type::Recruit}) {
            gs2c_chat line = LineBy(speaker, channel, text);
            // A team id makes the client add its link for joining to the line.
            if (channel == ChatChannel_Type::Recruit) line.set_team_id(speaker.id);
            link.Send(line);
        }
        WhisperToRole(link, speaker, text);
        Announce(link, i, kToChat);
    }
}

void Welcome(PracticeLink& link) {
    if (!link.role->isRich) return;
    // Sent first, so that the three lines below come last and aren't buried under the filling.
    FillChannels(link);
    // Both names must stay among the practice players, as the results are used without a check.
    const PracticePlayer &cloud = *FindPracticePlayer("云中客"), &rain = *FindPracticePlayer("听雨眠");
    gs2c_chat call = LineBy(cloud, ChatChannel_Type::World, "[b845e3]赤枫岭首领来两位，速进[-]");
    call.set_team_id(cloud.id);
    link.Send(call);
    // The link holds channel 2 and item 7, the form that asks the server for the item; the next
    // line's four numbers are the form that walks to a place.
    link.Send(LineBy(rain, ChatChannel_Type::World,
                     "刚从兽王身上摸到的 [[url=2,7][FF6200]镇海龙刀 +7[-][/url]]，谁家战士要？先到先得，晚了喂铁匠。"));
    link.Send(LineBy(rain, ChatChannel_Type::Current, "我在 [url=32,10101,17,55][5FE0B8]赤枫岭(17,55)[-][/url]，带药"));
}

bool IsObeyed(PracticeLink& link, const std::string& text) {
    const std::vector<std::string> parts = Split(text, ' ');
    const auto word = Words().find(parts[0]);
    const std::optional<int32_t> number = parts.size() == 2 ? ReadInt(parts[1]) : std::nullopt;
    // Takes exactly a known word and a number of 1 or more. Anything else, such as a known word
    // with 0, returns false and is said aloud as usual text.
    if (word == Words().end() || !number || *number < 1) return false;
    word->second(link, *number);
    return true;
}

void Remember(PracticeLink& link, int64_t shown) {
    // A copy, so the link goes on showing the piece as it was even if the role changes or loses it
    // later. An id that the role doesn't hold leaves the records as they are.
    if (const item_info* piece = FindPiece(*link.role, shown)) link.role->Of<PracticeShown>().pieces[shown] = *piece;
}

// Nobody else is in the team's talk, nor in that of a guild without him.
bool Hears(PracticeLink& link, const PracticePlayer& player, ChatChannel_Type channel) {
    if (channel == ChatChannel_Type::Recruit || channel == ChatChannel_Type::Team) return false;
    const auto& members = GuildOf(*link.role).members;
    return channel != ChatChannel_Type::Faction ||
           std::ranges::find(members, player.id, &PracticeGuild::Member::id) != members.end();
}

void Speak(PracticeLink& link, const c2gs_chat& request) {
    // Words are tried before the channel is looked at, so they cost no horn and are not echoed.
    if (!link.role || IsObeyed(link, request.msg())) return;
    const auto channel = static_cast<ChatChannel_Type>(request.channel_id());
    // A world line costs one horn. Without a horn, or without the settings that name it, the line
    // is dropped and no answer is sent.
    if (channel == ChatChannel_Type::World) {
        const GlobalVariableDef* settings = GlobalVariableDefManager::instance().GetDataByID(1);
        if (!settings || CountItems(*link.role, settings->m_hornId) == 0) return;
        TakeItems(link, settings->m_hornId, 1);
    }
    Remember(link, request.item_id());
    const PracticeRole& role = *link.role;
    // Borrows the characters of the role's name, so it must not outlive this call; the message
    // made from it has its own copy.
    const PracticePlayer self{role.id, role.name.c_str(), "", role.level, role.career, role.sex};
    gs2c_chat line = LineBy(self, channel, request.msg());
    line.set_team_id(request.team_id());
    // This echo is what puts the line into the player's chat. The client knows it for his own by
    // the sender id.
    link.Send(line);
    PracticeDeed::Tell(PracticeDeed::Speak, link, request.channel_id(), 1);
    if (channel == ChatChannel_Type::World) {
        constexpr int32_t kWays = 5;
        const int32_t number = link.role->Of<PracticeAnnouncements>().made++;
        // Five ways against four codes give 20 different pairs before one repeats: the first line
        // gets kind 1 with code 1, the sixth kind 1 with code 2.
        Announce(link, number, 1 + number % kWays);
    }
    const PracticePlayer& rain = *FindPracticePlayer("听雨眠");
    if (!Hears(link, rain, channel)) return;
    // The text is copied because the request may be gone in two seconds. The player is held by
    // reference, so the record found above has to last until then.
    Later(link, kThinks,
          [&rain, channel, text = request.msg()](PracticeLink& later) { later.Send(LineBy(rain, channel, text)); });
}

void Whisper(PracticeLink& link, const c2gs_chat_private_by_name& request) {
    if (!link.role) return;
    Remember(link, request.item_id());
    const PracticePlayer* player = FindPracticePlayer(request.recver_name());
    gs2c_chat_private_to_sender sent;
    sent.set_recver_name(request.recver_name());
    // An unknown name is treated like somebody offline: both get -1, for which the client shows a
    // message instead of the whisper.
    const bool hears = player && IsOnline(*link.role, *player);
    sent.set_ret_code(hears ? 0 : -1);
    if (hears) {
        sent.set_recver_id(player->id);
        SetSpeaker(sent, *player, request.msg());
    }
    link.Send(sent);
    if (!hears) return;
    // Waits until the confirmation is sent, so the player's own whisper stands above the answer to
    // it.
    Later(link, kThinks, [player](PracticeLink& link) { WhisperToRole(link, *player, "好，一会儿见"); });
}

void ShowItem(PracticeLink& link, const c2gs_get_item_info& request) {
    constexpr int32_t kSword = 11012660;
    if (!link.role) return;
    gs2c_item_info reply;
    const auto& pieces = link.role->Of<PracticeShown>().pieces;
    // Pieces that were shown come first, so a shown piece with the same id would win over the
    // sword on sale.
    if (const auto shown = pieces.find(request.item_id()); shown != pieces.end()) {
        *reply.mutable_item() = shown->second;
    } else if (request.item_id() == kSwordOnSale) {
        *reply.mutable_item() = NewPracticeItem(link, kSword);
        // Matches the +7 in the text of the sword's link.
        reply.mutable_item()->set_strong_level(7);
    }
    // Gives 0 when an item was found and 1 when neither source knows the id; the reply is sent in
    // both cases.
    reply.set_ret_code(!reply.has_item());
    link.Send(reply);
}

const PracticeWelcome kWelcome{30, Welcome};
// A request that is to be answered in practice needs its entry here.
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_chat, Speak},
    {GameCode::cmd_c2gs_chat_private_by_name, Whisper},
    {GameCode::cmd_c2gs_get_item_info, ShowItem},
};
}  // namespace
