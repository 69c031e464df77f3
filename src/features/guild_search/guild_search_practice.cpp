/*
 * Plays the server's side of the guild search on a fixed table of guilds. List filters the table
 * and cuts it into pages by the fields that the client's search sends, Apply tells whether the
 * player's level will do and lets him in a little later, and Create takes the price and founds a
 * guild. A guild's id is its place in the table plus kFirstId; List hands it out and Apply turns
 * it back.
 */
#include "features/guild/guild_practice.h"
#include "features/guild_search/guild_find_info.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/guild.pb.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// Enough guilds for three pages. The first ones have room and take whoever asks.
namespace {
constexpr int64_t kFirstId = 1;
constexpr int32_t kPlacesPerLevel = 10;
// A row reads name, leader, level, camp, least level to join, members. The order fixes the ids, so
// a row put in between shifts all that follow. The 23 rows make pages of 10, 10 and 3.
constexpr OtherGuild kGuilds[] = {
    {"听雪楼", "长安故人来", 3, 1, 1, 21}, {"半山堂", "云中客", 5, 1, 60, 46},
    {"沧浪亭", "一壶浊酒", 2, 1, 1, 8},    {"青灯社", "青灯照夜", 1, 2, 1, 3},
    {"老茶馆", "掌柜的", 2, 1, 5, 17},     {"折柳渡", "折柳", 4, 2, 40, 33},
    {"猫会", "老孟家的猫", 1, 1, 1, 9},    {"白鹿书院", "白鹿不语", 5, 1, 70, 48},
    {"三更灯火", "五更鸡", 3, 1, 20, 12},  {"不醉不归", "再来一坛", 2, 2, 10, 16},
    {"铁匠铺", "叮当", 1, 1, 1, 5},        {"山门外", "扫地的", 1, 1, 1, 2},
    {"风雪夜归", "归人", 4, 1, 50, 29},    {"小桥流水", "摇橹的", 2, 2, 1, 11},
    {"一行白鹭", "白鹭", 3, 2, 30, 18},    {"十里长亭", "送君", 2, 1, 15, 14},
    {"月下追", "萧何", 3, 1, 25, 26},      {"早睡早起", "子时", 1, 1, 1, 1},
    {"江湖百晓", "百晓生", 4, 2, 45, 37},  {"剑在匣中", "匣", 5, 2, 75, 49},
    {"竹外桃花", "三两枝", 2, 1, 1, 7},    {"听蝉", "夏虫", 1, 2, 1, 4},
    {"归去来", "五柳", 3, 1, 35, 23},
};

bool IsListed(const OtherGuild& guild, const c2gs_get_league_list& request, int32_t camp) {
    if (request.camp() == 1 && guild.camp != camp) return false;
    switch (static_cast<GuildButtonType>(request.type())) {
        // Open to level 1 and not yet full: a guild of level 3 has 30 places, so one with 21
        // members is recommended.
        case GuildButtonType::Recommend: return guild.limit == 1 && guild.count < guild.level * kPlacesPerLevel;
        // Part of a name is enough.
        case GuildButtonType::Find: return std::string_view(guild.name).find(request.name()) != std::string_view::npos;
        default: return true;
    }
}

void List(PracticeLink& link, const c2gs_get_league_list& request) {
    if (!link.role) return;
    gs2c_get_league_list reply;
    reply.set_page(request.page());
    int32_t place = 0;
    for (const OtherGuild& guild : kGuilds) {
        if (!IsListed(guild, request, link.role->Of<PracticeStanding>().camp)) continue;
        // Only guilds that passed the filter are counted, and they are counted even when skipped.
        // The eleventh has place 10, and 10 / 10 = 1 puts it on page 2.
        if (place++ / GuildFindInfoManager::kPage != request.page() - 1) continue;
        league& each = *reply.add_league_list();
        each.set_id(kFirstId + (&guild - kGuilds));
        each.set_name(guild.name);
        each.set_level(guild.level);
        each.set_leader(guild.leader);
        each.set_camp(guild.camp);
        each.set_limit(guild.limit);
        each.set_count(guild.count);
        each.set_max_count(guild.level * kPlacesPerLevel);
    }
    link.Send(reply);
}

void Apply(PracticeLink& link, const c2gs_apply_league& request) {
    constexpr float kThinks = 2;
    const int64_t place = request.league_id() - kFirstId;
    // The id comes from the request, so it is checked before it serves as an index. Id 0 gives
    // place -1.
    if (!link.role || place < 0 || place >= std::ssize(kGuilds)) return;
    const OtherGuild& guild = kGuilds[place];
    const bool isFit = link.role->level >= guild.limit;
    gs2c_apply_league reply;
    reply.set_league_id(request.league_id());
    reply.set_state(isFit ? GuildFindInfo::kApplied : guild.limit);
    link.Send(reply);
    if (!isFit) return;
    // The id is copied, as the request may be gone by then. The guild is looked up again because
    // the player may have founded or joined another one in those two seconds.
    Later(link, kThinks, [id = request.league_id()](PracticeLink& applicant) {
        if (GuildOf(*applicant.role).id == 0) JoinGuild(applicant, id);
    });
}

void Create(PracticeLink& link, const c2gs_create_league& request) {
    if (!link.role || GuildOf(*link.role).id != 0) return;
    // Payment comes first, so whoever cannot pay founds nothing.
    if (Pay(link, PriceType::Gold, GuildSearchRequests::CreationPrice())) FoundGuild(link, request.name());
}

const PracticeAnswers kSearch{
    {GameCode::cmd_c2gs_get_league_list, List},
    {GameCode::cmd_c2gs_apply_league, Apply},
    {GameCode::cmd_c2gs_create_league, Create},
};
}  // namespace

std::span<const OtherGuild> OtherGuilds() { return kGuilds; }
