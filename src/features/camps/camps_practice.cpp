/*
 * Plays the server's part for the camps: it welcomes the client with leaders and counters, answers
 * the choice, and calls for help on a timer. Camp, rank and feats live in the role's
 * PracticeStanding, which kBefore fills for the rich role and Choose changes for one without a
 * camp.
 */
#include "config/codes.h"
#include "features/activities/activities_practice.h"
#include "player/player_practice.h"
#include "proto/camp.pb.h"
#include "proto/character.pb.h"
#include "proto/chat.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Two camps; the rich role has served in the first one for a while. Now and then a comrade calls for help.
namespace {
struct PracticeCamp {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    // Seconds left: the first call comes after 300, the later ones 600 apart.
    float untilCall = 300;
};

void Choose(PracticeLink& link, const c2gs_choose_camp& request) {
    if (!link.role) return;
    int32_t& camp = link.role->Of<PracticeStanding>().camp;
    // A role that has a camp keeps it, and the answer still goes out, which ends the client's
    // pending choice. A request for 0 draws a camp: a rand() of 7 gives 1 + 7 % 2 = 2.
    if (camp == 0) camp = request.camp_id() == 0 ? 1 + std::rand() % 2 : request.camp_id();
    gs2c_player_single_property change;
    change.set_type(static_cast<int32_t>(Property_Type::CampID));
    change.set_value(camp);
    link.Send(change);
}

void Welcome(PracticeLink& link) {
    gs2c_camp_leader leaders;
    leaders.set_leader_name_1("长安故人来");
    leaders.set_leader_name_2("云中客");
    leaders.set_leader_name_3("听雨眠");
    leaders.set_leader_name_4("燕归");
    leaders.set_leader_name_5("陆小满");
    leaders.set_leader_name_6("");
    link.Send(leaders);
    if (!link.role->isRich) return;
    // The first of each pair is the number under which the client's s_counters listens: 15 with
    // 286 becomes m_totalKill.
    TellOfRole(link, {{13, 4}, {14, 17}, {15, 286}, {16, 340}, {55, 3}, {56, 21}, {57, 420}, {58, 12}});
}

void Tick(PracticeLink& link, float seconds) {
    constexpr float kEvery = 600;
    constexpr int32_t kBamboo = 1005;
    auto& camp = link.role->Of<PracticeCamp>();
    // The test for the rich role comes first, so the countdown doesn't run for others.
    if (!link.role->isRich || (camp.untilCall -= seconds) > 0) return;
    camp.untilCall = kEvery;
    gs2c_chat_rescue call;
    call.set_name("燕归");
    call.set_kill_name("白鹭");
    call.set_map_data_id(kBamboo);
    call.set_line_id(1);
    call.set_triangle_index(0);
    PracticeTravel::SetPlace(call, {38.5f, 0, 20.25f});
    link.Send(call);
}

const PracticeWelcome kBefore{-2, [](PracticeLink& link) {
                                  PracticeStanding& standing = link.role->Of<PracticeStanding>();
                                  if (!link.role->isRich) return;
                                  // A camp that is already there is kept, while rank and feats are
                                  // set afresh.
                                  if (standing.camp == 0) standing.camp = 1;
                                  standing.rank = 5;
                                  standing.feats = 2600;
                              }};
const PracticeWelcome kWelcome{34, Welcome};
const PracticeTick kTick{&Tick};
const PracticeAnswers kCamps{{GameCode::cmd_c2gs_choose_camp, Choose}};
}  // namespace
