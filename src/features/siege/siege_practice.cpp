#include "features/guild/guild_practice.h"
#include "items/items_practice.h"
#include "proto/siege.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The sand city after its last war, which the rich role's guild has lost.
namespace {
constexpr int32_t kLosers = 3;
struct PracticeSiege {
    int32_t award = 1;  // 1 can be had, 2 was taken
};

void TellCity(PracticeLink& link, const c2gs_bastion_war_host&) {
    if (!link.role) return;
    gs2c_bastion_war_host reply;
    reply.set_host_player_name("云中客");
    reply.set_host_league_name("半山堂");
    if (link.role->isRich && GuildOf(*link.role).id != 0) {
        reply.set_self_position(2);
        reply.set_loser_award(link.role->Of<PracticeSiege>().award);
    }
    link.Send(reply);
}

void TellApplicants(PracticeLink& link, const c2gs_bastion_war_apply_list&) {
    gs2c_bastion_war_apply_list reply;
    const auto add = [&](const char* name, int32_t level, int32_t fight, int32_t count) {
        bastion_war_league_info& guild = *reply.add_apply_list();
        guild.set_name(name);
        guild.set_level(level);
        guild.set_fight(fight);
        guild.set_count(count);
        guild.set_max_count(level * 10);
    };
    add("半山堂", 5, 6'432'000, 50);
    add("白鹿书院", 5, 5'520'000, 48);
    add("剑在匣中", 5, 4'938'250, 49);
    link.Send(reply);
}

void GiveAward(PracticeLink& link, const c2gs_get_bastion_war_award& request) {
    constexpr int32_t kCanBeHad = 1, kTaken = 2;
    if (!link.role) return;
    int32_t& award = link.role->Of<PracticeSiege>().award;
    gs2c_get_bastion_war_award reply;
    reply.set_type(request.type());
    reply.set_ret_code(request.type() != kLosers || award != kCanBeHad);
    if (reply.ret_code() == 0) {
        award = kTaken;
        GiveRewards(link, "70000021,1,1");
    }
    link.Send(reply);
}

const PracticeAnswers kSiege{
    {GameCode::cmd_c2gs_bastion_war_host, TellCity},
    {GameCode::cmd_c2gs_bastion_war_apply_list, TellApplicants},
    {GameCode::cmd_c2gs_get_bastion_war_award, GiveAward},
};
}  // namespace
