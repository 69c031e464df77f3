#pragma once
#include <string>
#include <variant>

#include "platform/base/ordered_map.h"

// What waits for the player's answer: new mails, applications, whispers, calls and invitations.
enum class NewTipsType : int32_t {
    Tips_Mall,
    Tips_Team,
    Tips_Friend,
    Tips_PrivateChat,
    Tips_Union,
    Tips_AccrossCloudArrow,
    Tips_UnionAccept
};

struct GuildInvitation {
    std::string invitor, guild;
    int64_t guildId = 0;
};

// A tip of one kind, with how often each sender asked. A kind without senders counts for 0.
//     Raise(UIEventEnum::AddNewTips, std::make_shared<NewTipsData>(NewTipsType::Tips_Friend, 1, playerId));
class NewTipsData {
public:
    using Sender = std::variant<int64_t, std::string, std::shared_ptr<GuildInvitation>>;

    NewTipsData(NewTipsType type, int32_t count, Sender sender) : TipsType(type) {
        TipsCount[std::move(sender)] = count;
    }

    NewTipsType TipsType;
    OrderedMap<Sender, int32_t> TipsCount;
};
