/*
 * Answers ranking requests in the practice world. Each request builds its list anew from the known
 * players, the role and invented strangers, or from the guilds; ListFor filters, sorts and numbers
 * it, and AddPage copies out one page. Strangers are computed from their number alone, so a list
 * and a later look at one of them agree without anything being stored.
 */
#include "features/ranking/ranking_practice.h"

#include "features/guild/guild_practice.h"
#include "player/player_practice.h"
#include "proto/ranking.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// Who stands above whom: the ten people everybody meets, the role itself, and many of whom one only hears.
namespace {
enum List : int32_t { kFighting = 1, kFaction = 5, kWing = 6, kLevel = 10, kMoney = 14, kPurgatory = 18, kPk = 22 };
constexpr int32_t kPerPage = 20;
constexpr int32_t kStrangers = 34, kFirstStranger = 2000;

int32_t BaseOf(int32_t type) {
    // Goes from the highest base down, so the first that fits is the nearest: 12 gives 10, and the
    // rest of 2 is the career.
    for (const List base : {kPk, kPurgatory, kMoney, kLevel, kWing, kFaction}) {
        if (type >= base) return base;
    }
    return kFighting;
}

rank_info Stranger(int32_t number) {
    constexpr const char* kFirst[] = {"白衣", "夜雨", "孤山", "北岸", "沧浪", "不二", "半盏"};
    constexpr const char* kLast[] = {"渡舟", "听风", "煮酒", "行人", "问剑"};
    const auto index = static_cast<std::size_t>(number);
    // Number 8 takes first part 1 and last part 3. As 7 and 5 share no divisor, names repeat only
    // after 35 numbers, more than the 34 in use.
    rank_info info;
    info.set_player_id(kFirstStranger + number);
    info.set_name(std::string(kFirst[index % std::size(kFirst)]) + kLast[index % std::size(kLast)]);
    info.set_career(1 + number % 3);
    info.set_level(79 - number);
    // The last stranger, number 33, still has level 46 and a strength of 39,000. Many more of them
    // would bring negative values.
    info.set_fight(600'000 - number * 17'000);
    return info;
}

std::vector<rank_info> People(PracticeRole& role) {
    constexpr int32_t kWings = 800000407;
    std::vector<rank_info> people;
    const auto add = [&](const auto& player) {
        // The reference and the returned pointer hold only until the next person is added, as the
        // vector may move; the callers finish each one first.
        rank_info& info = people.emplace_back();
        info.set_player_id(player.id);
        info.set_name(player.name);
        info.set_career(player.career);
        info.set_level(player.level);
        return &info;
    };
    for (const PracticePlayer& player : PracticePlayers()) {
        rank_info& info = *add(player);
        info.set_fight(player.fight);
        info.set_league_name(player.guild);
        info.set_vip(player.vip);
    }
    rank_info& self = *add(role);
    self.set_fight(FightingPowerOf(role));
    self.set_league_name(GuildOf(role).name);
    for (int32_t i = 0; i < kStrangers; ++i) people.push_back(Stranger(i));
    for (rank_info& info : people) {
        // Mixes the order, so that wealth doesn't follow strength: stranger 0 has 600,000 coins,
        // but the weaker stranger 1 has 871,000.
        info.set_coin(info.fight() * 37 % 900'000);
        info.set_wing_name_id(kWings);
        info.set_wing_level(info.level() / 10 + 1);
    }
    return people;
}

std::vector<rank_info> Guilds(PracticeRole& role) {
    constexpr int32_t kPlacesPerLevel = 10, kStrengthOfOne = 45'000;
    std::vector<rank_info> guilds;
    const auto add = [&](const std::string& name, int32_t level, std::size_t members, int32_t strength) {
        rank_info& guild = guilds.emplace_back();
        guild.set_name(name);
        guild.set_level(level);
        guild.set_num(static_cast<int32_t>(members));
        guild.set_max_num(level * kPlacesPerLevel);
        guild.set_fight(strength);
    };
    const PracticeGuild& own = GuildOf(role);
    for (const OtherGuild& guild : OtherGuilds()) {
        // The role's own guild is left out here and added below with its real members and
        // strength, so it isn't listed twice.
        if (guild.name != own.name)
            add(guild.name, guild.level, static_cast<std::size_t>(guild.count), guild.count * kStrengthOfOne);
    }
    // An id of 0 means that the role has no guild.
    if (own.id != 0) add(own.name, own.level, own.members.size() + 1, StrengthOfGuild(role));
    return guilds;
}

int32_t Measure(const rank_info& info, int32_t base) {
    if (base == kLevel) return info.level();
    if (base == kMoney) return info.coin();
    // Guilds are measured by strength as well, which Guilds stores in the fight field.
    return base == kWing ? info.wing_level() : info.fight();
}

std::vector<rank_info> ListFor(PracticeRole& role, int32_t type) {
    constexpr std::size_t kWinged = 20;
    const int32_t base = BaseOf(type), career = type - base;
    std::vector<rank_info> list = base == kFaction     ? Guilds(role)
                                  : base >= kPurgatory ? std::vector<rank_info>()
                                                       : People(role);
    // Type 12 is base 10 and career 2. Filtering comes before numbering, so each class list starts
    // at rank 1.
    if (career != 0) std::erase_if(list, [&](const rank_info& info) { return info.career() != career; });
    // The highest comes first. Equals keep the order of People: the known players, then the role,
    // then the strangers.
    std::ranges::stable_sort(list, std::greater(), [&](const rank_info& info) { return Measure(info, base); });
    // Cut after sorting and before numbering; whoever falls out has no rank on this list.
    if (base == kWing && list.size() > kWinged) list.resize(kWinged);
    for (std::size_t i = 0; i < list.size(); ++i) list[i].set_rank(static_cast<int32_t>(i) + 1);
    return list;
}

template <class Message>
void AddPage(Message& reply, const std::vector<rank_info>& list, int32_t page) {
    // Page 2 covers rows 20 to 39. A page beyond the end adds nothing, and pages count from 1.
    const auto begin = static_cast<std::size_t>((page - 1) * kPerPage);
    for (std::size_t i = begin; i < std::min(begin + kPerPage, list.size()); ++i) *reply.add_rank_list() = list[i];
}

void Open(PracticeLink& link, const c2gs_rank_open& request) {
    if (!link.role) return;
    const std::vector<rank_info> list = ListFor(*link.role, request.type());
    const std::string& guild = GuildOf(*link.role).name;
    const auto own = std::ranges::find_if(list, [&](const rank_info& info) {
        // Guild rows carry no player id, so they are recognised by the name of the role's guild.
        return info.player_id() == link.role->id || (info.player_id() == 0 && info.name() == guild);
    });
    gs2c_rank_open reply;
    reply.set_type(request.type());
    AddPage(reply, list, 1);
    // 0 tells the client that the role isn't on the list.
    reply.set_my_rank(own == list.end() ? 0 : own->rank());
    reply.set_all_rank_num(static_cast<int32_t>(list.size()));
    link.Send(reply);
}
void Flip(PracticeLink& link, const c2gs_rank_flip& request) {
    // Page 1 already went out with the opening.
    if (!link.role || request.page() < 2) return;
    gs2c_rank_flip reply;
    reply.set_type(request.type());
    AddPage(reply, ListFor(*link.role, request.type()), request.page());
    reply.set_page(request.page());
    link.Send(reply);
}

const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_rank_open, Open},
    {GameCode::cmd_c2gs_rank_flip, Flip},
};
}  // namespace

int32_t RankOfGuild(PracticeRole& role) {
    // Uses the same list as the window, so both name the same place; 0 if the guild isn't found.
    const std::vector<rank_info> list = ListFor(role, kFaction);
    const auto own = std::ranges::find(list, GuildOf(role).name, &rank_info::name);
    return own == list.end() ? 0 : own->rank();
}

// He looks like one of the ten.
std::optional<gs2c_rank_look> LookAtStranger(int64_t playerId) {
    // Ids 2000 to 2033 belong to strangers. The range is checked in 64 bits, before the number is
    // narrowed.
    const int64_t number = playerId - kFirstStranger;
    if (number < 0 || number >= kStrangers) return std::nullopt;
    const rank_info info = Stranger(static_cast<int32_t>(number));
    // Each career from 1 to 3 needs someone among PracticePlayers, since a twin is taken to exist.
    // What isn't overwritten below stays the twin's.
    const auto twin = std::ranges::find(PracticePlayers(), info.career(), &PracticePlayer::career);
    auto look = PracticeTravel::Look(twin->id);
    look->set_player_id(playerId);
    look->set_name(info.name());
    look->set_league_name("");
    look->set_level(info.level());
    look->set_fight(info.fight());
    return look;
}
