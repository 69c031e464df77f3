#pragma once
#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <vector>

class PracticeLink;
struct PracticeRole;
namespace ProtoNetWorkMessage {
class item_info;
}

// A role's guild as the server keeps it.
struct PracticeGuild {
    static constexpr int32_t kTaskPrice = 20;  // ingots that finish a task at once

    struct Member {
        int64_t id = 0;
        int32_t role = 6, devote = 0;
        int32_t away = 0;  // seconds, of who is not online
    };
    int64_t id = 0;  // 0 for none
    std::string name, announcement;
    int32_t level = 1, fund = 0, tasksDone = 0;
    int32_t role = 6, gifts = 0, totalDevote = 0;  // what he can spend is in his purse
    int32_t rebirth = 1;                           // from which on things may be taken out of the warehouse
    bool takesAnybody = false;
    std::vector<Member> members;  // the role is none of them
    std::vector<int64_t> applicants;
    std::map<int64_t, ProtoNetWorkMessage::item_info> stored;
};
PracticeGuild& GuildOf(PracticeRole& role);
const char* LeaderOf(const PracticeRole& role, const PracticeGuild& guild);
int32_t StrengthOfGuild(PracticeRole& role);

// The others. Their numbers are their places, from 1.
struct OtherGuild {
    const char *name, *leader;
    int32_t level, camp, limit, count;
};
std::span<const OtherGuild> OtherGuilds();

void JoinGuild(PracticeLink& link, int64_t id);                // one of the others, as an ordinary member
void FoundGuild(PracticeLink& link, const std::string& name);  // somebody applies soon
