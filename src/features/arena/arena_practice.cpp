/*
 * Plays the server's part of the arena. Each role has its own PracticeArena with ladder, offered
 * opponents and today's challenges. A challenge picks one of the offered and prepares the journey,
 * Begin completes it and sets up the mirror, and Tick watches the fight until End settles rank and
 * rewards. The mirror is moved by the client: its messages set the unit's place and let its skills
 * strike the role.
 */
#include "combat/fight_practice.h"
#include "config/guild_tables.h"
#include "config/map_tables.h"
#include "config/settings.h"
#include "config/skill_tables.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/arena.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// The ladder: the other players on its first places, the role below them. Who wins takes the place of whom he beat.
namespace {
constexpr int32_t kArena = 1107, kTicket = 20000201, kCoins = 80000004, kExperience = 80000005;
constexpr int32_t kFree = 5, kOffered = 3;

struct PracticeArena {
    int32_t rank = 0;                        // 0: not yet on the ladder
    int32_t challenges = kFree, bought = 0;  // today
    int64_t day = 0;
    // The order stays as it was first sorted. A win changes only the role's rank, and RankOf works
    // out everybody else's place from both.
    std::vector<int64_t> ladder;  // the others, from the first place on, without the role
    std::vector<int64_t> offered;
    std::vector<challenge_msg> fights;
    int64_t mirror = 0;  // of whom was challenged
    bool isFighting = false;
    float left = 0;  // seconds of the fight
};
// Told again to whoever comes back on another link before he has left.
struct PracticeArenaEnd {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    // Stay and visit are those in which the fight ended; Tick compares them with the present ones.
    int64_t stay = -1, visit = 0;
    gs2c_end_arena message;
};

PracticeArena& ArenaOf(PracticeRole& role) {
    auto& arena = role.Of<PracticeArena>();
    // The day is stored on each call and compared with the one before, so the first call on a new
    // day sets the counts back. Bought challenges that are left over lapse with it.
    if (std::exchange(arena.day, PracticeRole::Today()) != PracticeRole::Today()) {
        arena.challenges = kFree;
        arena.bought = 0;
    }
    // The ladder is filled only once. With 10 others the role starts on place 11, below them all.
    if (arena.rank != 0) return arena;
    for (const PracticePlayer& player : PracticePlayers()) arena.ladder.push_back(player.id);
    // The strongest comes first; those of equal strength keep the order of PracticePlayers.
    std::ranges::stable_sort(arena.ladder, std::greater(), [](int64_t id) { return FindPracticePlayer(id)->fight; });
    arena.rank = static_cast<int32_t>(arena.ladder.size()) + 1;
    return arena;
}
// Everybody below the role stands one place lower than in the list.
int32_t RankOf(const PracticeArena& arena, int64_t id) {
    const auto place = static_cast<int32_t>(std::ranges::find(arena.ladder, id) - arena.ladder.begin()) + 1;
    // With the role on place 4, the first three of the list stand on 1 to 3 and the fourth on 5.
    return place >= arena.rank ? place + 1 : place;
}

void Offer(PracticeArena& arena) {
    const std::vector<int64_t> before = std::exchange(arena.offered, {});
    std::vector<int64_t> others = arena.ladder;
    const auto distance = [&](int64_t id) { return std::abs(RankOf(arena, id) - arena.rank); };
    const auto wasOffered = [&](int64_t id) { return std::ranges::count(before, id) > 0; };
    // False sorts before true, so those not offered last time come first, and among them the
    // nearest. From place 11 with 10 others, the first offer is places 8 to 10, the next 5 to 7,
    // and then 8 to 10 again.
    std::ranges::stable_sort(others, {}, [&](int64_t id) { return std::pair(wasOffered(id), distance(id)); });
    // With fewer than three others, all of them are offered, even if they were before.
    others.resize(std::min<std::size_t>(others.size(), kOffered));
    std::ranges::sort(others, {}, [&](int64_t id) { return RankOf(arena, id); });
    arena.offered = others;
}
template <class Message>
void List(const PracticeArena& arena, Message& message) {
    for (const int64_t id : arena.offered) {
        // The ids were taken from PracticePlayers, so the player is found.
        const PracticePlayer& player = *FindPracticePlayer(id);
        challenge_player& each = *message.add_players();
        each.set_rank(RankOf(arena, id));
        each.set_player_id(id);
        each.set_name(player.name);
        each.set_level(player.level);
        each.set_fight(player.fight);
        each.set_career(player.career);
        each.set_sex(player.sex);
        each.set_weapon(player.weapon);
        each.set_coat(player.coat);
        each.set_wing(player.wings);
    }
}

void Open(PracticeLink& link, const c2gs_open_arena&) {
    if (!link.role) return;
    PracticeArena& arena = ArenaOf(*link.role);
    // Opening again shows the same opponents. New ones are drawn only the first time and after the
    // role has risen.
    if (arena.offered.empty()) Offer(arena);
    gs2c_open_arena reply;
    reply.set_challenges(arena.challenges);
    reply.set_my_rank(arena.rank);
    reply.set_buy_challenges(arena.bought);
    List(arena, reply);
    // Oldest first, as the client takes the last one for the latest.
    for (const challenge_msg& fight : arena.fights) *reply.add_msg() = fight;
    link.Send(reply);
}
void Change(PracticeLink& link, const c2gs_change_arena&) {
    if (!link.role) return;
    PracticeArena& arena = ArenaOf(*link.role);
    Offer(arena);
    gs2c_change_arena reply;
    List(arena, reply);
    link.Send(reply);
}
void Buy(PracticeLink& link, const c2gs_buy_challenge_arena&) {
    if (!link.role) return;
    PracticeArena& arena = ArenaOf(*link.role);
    // A ticket is taken before any money. It adds a challenge without raising the bought count, so
    // the next price stays the same.
    if (!PayItems(link, kTicket, 1)) {
        const auto prices =
            TableHelper::GetIntArray(GlobalVariableDefManager::instance().GetDataByID(1)->m_arena_buyprice);
        // Each purchase moves on to the next price, and after the last one nothing more is sold. A
        // refusal sends no answer; the client asks for the ladder again when its wait is over.
        if (arena.bought >= std::ssize(prices)) return;
        if (!Pay(link, Currency_Type::Shoe_Type, prices[static_cast<std::size_t>(arena.bought)])) return;
        ++arena.bought;
    }
    ++arena.challenges;
    gs2c_buy_challenge_arena reply;
    reply.set_buy_challenges(arena.bought);
    link.Send(reply);
}

// ---- The fight

void Challenge(PracticeLink& link, const c2gs_begin_start_arena& request) {
    if (!link.role) return;
    PracticeArena& arena = ArenaOf(*link.role);
    // The request names a place, which is looked up among the offered alone: any other place on
    // the ladder is refused.
    const auto opponent =
        std::ranges::find(arena.offered, request.rank(), [&](int64_t id) { return RankOf(arena, id); });
    const MapDef* map = MapDefManager::instance().GetDataByID(kArena);
    if (opponent == arena.offered.end() || arena.challenges < 1 || !map) return;
    // Paid on acceptance, after all checks, and not given back if the fight is never begun or is
    // left.
    --arena.challenges;
    arena.mirror = *opponent;
    const Vector3 place{static_cast<float>(map->m_bornX), 0, static_cast<float>(map->m_bornY)};
    PracticeTravel::Prepare(link, kArena, place);
    gs2c_begin_start_arena reply;
    reply.set_map_data_id(kArena);
    PracticeTravel::SetPlace(reply, place);
    link.Send(reply);
}

void Begin(PracticeLink& link, const c2gs_start_arena&) {
    constexpr Vector3 kStands{38.5f, 0, 30};
    constexpr int32_t kStrengthens = 2, kSummons = 4, kLights = 29;  // kinds of skills that aim at nobody
    const PracticePlayer* opponent = link.role ? FindPracticePlayer(ArenaOf(*link.role).mirror) : nullptr;
    if (!opponent) return;  // nobody was challenged
    PracticeArena& arena = ArenaOf(*link.role);
    const PracticePlayer& player = *opponent;
    // Only if the journey takes place now is the fight set up. Otherwise just the start message is
    // sent, and the time left and the mirror's health stay as they are.
    if (PracticeTravel::Go(link)) {
        arena.isFighting = true;
        arena.left = static_cast<float>(GlobalVariableDefManager::instance().GetDataByID(1)->m_arenatime);
        PracticeUnit mirror{.id = player.id, .kind = PracticeUnit::Kind::Player, .speed = 4};
        mirror.home = mirror.place = mirror.target = kStands;
        // Measured by the role's own attack and not by the opponent: with a top attack of 100 the
        // mirror has 1400 health.
        mirror.hp = mirror.mostHp = FighterOf(*link.role).attackTop * 14;
        mirror.isAngry = true;
        PracticeTravel::Units(link).push_back(mirror);
    }
    gs2c_start_arena message;
    message.set_challenges(arena.challenges);
    message.set_mirror_id(player.id);
    for (const DefaultSkillDefActively& each :
         Need(DefaultSkillDefManager::instance().GetExDataByID(player.career)).DefaultSkillExList) {
        const SkillDef* skill = SkillDefManager::instance().GetDataByID(each.skillID);
        if (!skill || each.selfType == 1) continue;
        // The client's robot aims each skill at the player, so kinds without a target are left
        // out.
        if (skill->m_type == kStrengthens || skill->m_type == kSummons || skill->m_type == kLights) continue;
        message.add_mirror_skills(skill->m_id);
    }
    link.Send(message);
}

void End(PracticeLink& link, bool isWon) {
    PracticeArena& arena = ArenaOf(*link.role);
    const int64_t opponent = arena.mirror;
    // Cleared first, so that the next Tick doesn't end the same fight again.
    arena.isFighting = false;
    // Both places are taken before the role's rank changes, because RankOf depends on it.
    const int32_t before = arena.rank, rank = RankOf(arena, opponent);
    // Beating somebody further down changes nothing. From place 11, a win over place 8 puts the
    // role on 8, and the beaten one is then counted as 9.
    if (isWon && rank < before) {
        arena.rank = rank;  // and he, with all between them, one place further down
        arena.offered.clear();
    }
    gs2c_end_arena message;
    challenge_msg& fight = *message.mutable_msg();
    fight.set_name("");
    fight.set_mirror_name(FindPracticePlayer(opponent)->name);
    fight.set_win(isWon);
    // In that case 11 - 8 = 3; after a loss it is 0.
    fight.set_rank(before - arena.rank);
    arena.fights.push_back(fight);
    message.set_coin_id(kCoins);
    message.set_coin(isWon ? 20'000 : 5'000);
    message.set_exp_id(kExperience);
    message.set_exp(isWon ? 3'000 : 0);
    // Pairs of item and count, parted by semicolons. After a loss the experience pair has a count
    // of 0.
    GiveRewards(link, Format("{0},{1};{2},{3}", kCoins, message.coin(), kExperience, message.exp()));
    link.Send(message);
    message.clear_msg();  // stands among his fights
    link.role->Of<PracticeArenaEnd>() = {PracticeTravel::Stay(link), PracticeTravel::Visit(link), message};
}

void Tick(PracticeLink& link, float seconds) {
    // Read directly and not through ArenaOf, so that mere ticking neither fills a ladder nor
    // starts a new day.
    PracticeArena& arena = link.role->Of<PracticeArena>();
    auto& end = link.role->Of<PracticeArenaEnd>();
    const int64_t visit = PracticeTravel::Visit(link);
    // The new visit is stored as it is compared, so the end is told once for each return within
    // the same stay.
    if (end.stay == PracticeTravel::Stay(link) && std::exchange(end.visit, visit) != visit) {
        // The ladder must go first: the end message carries no fight record, and the client judges
        // the outcome by the last fight in this list.
        Open(link, {});
        link.Send(end.message);
    }
    if (!arena.isFighting) return;
    // Whoever leaves the map ends the fight without result or reward, and the challenge stays
    // spent.
    if (PracticeTravel::Map(link) != kArena) return void(arena.isFighting = false);
    const auto& units = PracticeTravel::Units(link);
    const auto mirror = std::ranges::find(units, arena.mirror, &PracticeUnit::id);
    arena.left -= seconds;
    // Looked at before the role's health and the clock, so a mirror that falls in the last moment
    // still counts as a win.
    if (mirror != units.end() && mirror->IsDead()) return End(link, true);
    if (FighterOf(*link.role).hp == 0 || arena.left <= 0) End(link, false);
}

// Finds the living mirror that a message speaks of. Null means that the message is to be ignored:
// there is no role, no fight, or no such unit alive.
template <class Message>
PracticeUnit* Mirror(PracticeLink& link, const Message& message) {
    if (!link.role || !link.role->Of<PracticeArena>().isFighting) return nullptr;
    auto& units = PracticeTravel::Units(link);
    const auto mirror = std::ranges::find(units, message.mirror_id(), &PracticeUnit::id);
    return mirror == units.end() || mirror->IsDead() ? nullptr : &*mirror;
}
template <class Message>
void Follow(PracticeLink& link, const Message& message) {
    PracticeUnit* mirror = Mirror(link, message);
    // Place and target become the same, so the unit has no way left to go by itself. A move
    // message carries the goal of the walk, and the unit is put there at once.
    if (mirror) mirror->place = mirror->target = Vector3SCChange::S2C(message.pos_x(), message.pos_y(), 0);
}

const PracticeTick kTick{&Tick};
const PracticeGoods kGoods{{kTicket, 1}};
const PracticeAnswers kArenaAnswers{
    {GameCode::cmd_c2gs_open_arena, Open},
    {GameCode::cmd_c2gs_change_arena, Change},
    {GameCode::cmd_c2gs_buy_challenge_arena, Buy},
    {GameCode::cmd_c2gs_begin_start_arena, Challenge},
    {GameCode::cmd_c2gs_start_arena, Begin},
    {GameCode::cmd_c2gs_mirror_move, Follow<c2gs_mirror_move>},
    {GameCode::cmd_c2gs_mirror_stop_move, Follow<c2gs_mirror_stop_move>},
    {GameCode::cmd_c2gs_mirror_use_skill,
     [](PracticeLink& link, const c2gs_mirror_use_skill& request) {
         PracticeUnit* mirror = Mirror(link, request);
         const SkillDef* skill = SkillDefManager::instance().GetDataByID(request.skill_id());
         if (!mirror || !skill) return;
         // So many blows fell somebody who is as strong.
         constexpr int32_t kBlows = 24;
         const PracticeFighter& role = FighterOf(*link.role);
         const int64_t fight = FindPracticePlayer(mirror->id)->fight;
         // A role with 2400 health and strength 1000 against a mirror of 1500: 2400 / 24 = 100,
         // times 150 percent gives 150. The ratio is kept between 20 and 400 percent, and a
         // strength of 0 counts as 1 to avoid dividing by zero.
         const auto power = static_cast<int32_t>(
             role.mostHp / kBlows * std::clamp<int64_t>(fight * 100 / std::max(role.fight, 1), 20, 400) / 100);
         // A power of 150 strikes for 120 to 180, with the role's defence added to both bounds.
         StrikeRole(link, *mirror, skill->m_id, power * 8 / 10 + role.defence, power * 12 / 10 + role.defence);
     }},
};
}  // namespace
