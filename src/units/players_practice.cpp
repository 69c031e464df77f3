/*
 * Supplies practice play with other players: a fixed table, guildsmen made up on demand, their
 * online state and answers that come after a delay. Table and guildsmen are shared by all roles,
 * while online changes and promises are kept with each role. Later queues a call, and Keep, run by
 * the tick, carries it out when its time is up.
 */
#include "units/players_practice.h"

#include "features/guild/guild_practice.h"
#include "support/practice_server.h"

namespace {
// The values follow the field order of PracticePlayer. Empty braces leave walksAt zero, which
// means not in town, and a number after it is the costume. GuildsmanOf needs at least ten rows.
constexpr PracticePlayer kPlayers[] = {
    {901, "云中客", "半山堂", 72, 2, 1, 12031301, 12012660, 208, 3, 241000, 1, true, {39, 0, 31}},
    {902, "听雨眠", "听雪楼", 64, 3, 0, 13030301, 13012301, 0, 0, 195750, 1, true, {29, 0, 32}, 13013},
    {903, "燕归", "", 30, 1, 0, 11030301, 11012301, 104, 1, 62000, 1, true, {35, 0, 37}},
    {904, "陆小满", "听雪楼", 12, 1, 1, 11031201, 11012201, 0, 0, 11900, 1, true, {36, 0, 26}, 11121},
    {905, "长安故人来", "听雪楼", 80, 1, 1, 11031301, 11012780, 109, 8, 522000, 1, true, {}},
    {906, "青衣", "半山堂", 45, 2, 0, 12030301, 12012410, 0, 0, 102800, 2, true, {}},
    {907, "南山有鹿", "", 58, 3, 1, 13031301, 13012660, 306, 2, 165400, 2, true, {}},
    {908, "一剑霜寒十四州", "听雪楼", 76, 1, 1, 11031301, 11012660, 107, 5, 337100, 2, false, {}},
    {909, "小七", "", 9, 2, 0, 12030101, 12012101, 0, 0, 4700, 1, false, {}},
    {910, "白鹭", "半山堂", 67, 3, 0, 13030301, 13012780, 308, 4, 229500, 3, true, {}},
};

// Number 15 of guild 2 has the id 7000 + 2 * 100 + 15 = 7215, so numbers must stay below 100.
constexpr int64_t kGuildsmen = 7000, kPerGuild = 100;  // their ids

struct WhoIsOnline {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    // Holds only what SetOnline has set; for the others startsOnline applies.
    std::map<int64_t, bool> changed;
};

struct Promises {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    struct Promise {
        float left;
        std::function<void(PracticeLink&)> what;
    };
    std::vector<Promise> all;
};

void Keep(PracticeLink& link, float seconds) {
    std::vector<Promises::Promise>& all = link.role->Of<Promises>().all;
    std::vector<Promises::Promise> due;
    std::erase_if(all, [&](Promises::Promise& each) {
        // With ticks of 0.4 seconds a promise of 1 second falls to 0.6, 0.2 and then below 0, so
        // it is due on the third.
        if ((each.left -= seconds) > 0) return false;
        due.push_back(std::move(each));
        return true;
    });
    // Run only after the queue has been sorted out: a promise may call Later, which appends to
    // that same vector. What it adds waits for a later tick.
    for (const Promises::Promise& each : due) each.what(link);
}
const PracticeTick kTick{&Keep};
const PracticeWelcome kForget{-1, [](PracticeLink& link) { link.role->Of<Promises>().all.clear(); }};

template <class Test>
const PracticePlayer* FindWhere(Test test) {
    const auto found = std::ranges::find_if(kPlayers, test);
    return found == std::end(kPlayers) ? nullptr : &*found;
}
}  // namespace

std::span<const PracticePlayer> PracticePlayers() { return kPlayers; }
const PracticePlayer* FindPracticePlayer(int64_t id) {
    // Undoes the id layout: 7215 gives guild 2 and number 15. An id like 905 gives a negative
    // guild and is looked up in the table.
    const int64_t guild = (id - kGuildsmen) / kPerGuild;
    if (guild > 0 && guild <= std::ssize(OtherGuilds()))
        return &GuildsmanOf(guild, static_cast<int32_t>(id % kPerGuild));
    return FindWhere([&](const PracticePlayer& each) { return each.id == id; });
}
const PracticePlayer* FindPracticePlayer(std::string_view name) {
    return FindWhere([&](const PracticePlayer& each) { return each.name == name; });
}

// They look like the ten.
const PracticePlayer& GuildsmanOf(int64_t guild, int32_t number) {
    constexpr const char *kFirst[] = {"青", "白", "墨", "小", "老", "阿", "沈", "顾", "江", "陆"},
                         *kLast[] = {"鱼", "山", "舟", "九", "禾", "雁", "石", "桥", "酒", "砚"};
    // A std::map doesn't move its entries, so returned references stay valid, as does the name
    // pointer into the string stored beside the player.
    static std::map<int64_t, std::pair<std::string, PracticePlayer>> known;
    const OtherGuild& own = OtherGuilds()[static_cast<std::size_t>(guild - 1)];
    const int64_t id = kGuildsmen + guild * kPerGuild + number;
    const auto [found, isNew] = known.try_emplace(id);
    auto& [name, player] = found->second;
    if (!isNew) return player;
    // Number 23 of guild 2 takes first part 3 and last part (2 + 2) % 10 = 4. Adding the guild
    // gives the same number another name elsewhere.
    name = number == 0 ? own.leader : std::string(kFirst[number % 10]) + kLast[(number / 10 + guild) % 10];
    player = kPlayers[number % 10];
    player.id = id;
    player.name = name.c_str();
    player.guild = own.name;
    // The copied row may have a place in town, which the guildsman must not share.
    player.walksAt = {};
    return player;
}

bool IsOnline(PracticeRole& role, const PracticePlayer& player) {
    const auto& changed = role.Of<WhoIsOnline>().changed;
    const auto found = changed.find(player.id);
    return found == changed.end() ? player.startsOnline : found->second;
}
void SetOnline(PracticeRole& role, const PracticePlayer& player, bool isOnline) {
    role.Of<WhoIsOnline>().changed[player.id] = isOnline;
}

void Later(PracticeLink& link, float seconds, std::function<void(PracticeLink&)> what) {
    // Without a role there is no queue, and the call is dropped.
    if (link.role) link.role->Of<Promises>().all.push_back({seconds, std::move(what)});
}
