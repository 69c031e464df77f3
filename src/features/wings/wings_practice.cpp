/*
 * Plays the server's side of the wings for practice and tests. A rich role gets its wing at its
 * first welcome, another from Grow at the unlocking level; after that the client's requests change
 * it. The state lies in the role's PracticeLooks and PracticeViews, from which WorthOf reckons
 * what wing and looks add. Ids are built from the career: career times 100, plus the step or the
 * look.
 */
#include <set>

#include "config/appearance_tables.h"
#include "config/task_tables.h"
#include "features/wings/wing_info.h"
#include "features/wings/wing_view_manager.h"
#include "game/unlock_functions.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/character.pb.h"
#include "proto/wing.pb.h"
#include "support/practice_server.h"
#include "units/looks_practice.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// The first wing comes with its level; training raises it. The rich role is on its way, with two looks for it.
namespace {
struct PracticeViews {
    std::set<int32_t> owned;
    bool isNew = true;
};
PracticeLooks& LooksOf(PracticeRole& role) { return role.Of<PracticeLooks>(); }
const WingDef* WingOf(PracticeRole& role) { return WingDefManager::instance().GetDataByID(LooksOf(role).wing); }

void Begin(PracticeLink& link) {
    constexpr int32_t kStep = 4, kProgress = 50;
    PracticeRole& role = *link.role;
    PracticeViews& views = role.Of<PracticeViews>();
    // The exchange comes first so that a role that isn't rich is marked as well. A later welcome
    // then leaves training and looks as they are.
    if (!std::exchange(views.isNew, false) || !role.isRich) return;
    const int32_t first = role.career * 100;
    // For career 1 that is looks 101 and 103 and wing 104 at progress 50, which the tests count
    // on.
    views.owned = {first + 1, first + 3};
    LooksOf(role).wing = first + kStep;
    LooksOf(role).wingProgress = kProgress;
}

void Tell(PracticeLink& link, Property_Type property, int32_t value) {
    gs2c_player_single_property change;
    change.set_type(static_cast<int32_t>(property));
    change.set_value(value);
    link.Send(change);
}

void Grow(PracticeLink& link, float) {
    PracticeRole& role = *link.role;
    const UnlockDef* unlock = UnlockDefManager::instance().GetDataByID(static_cast<int32_t>(Function_Type::Wing_Fun));
    // A wing of 0 means none yet, so the gift is made once; without an unlocking record it isn't
    // made.
    if (LooksOf(role).wing != 0 || !unlock || role.level < unlock->m_level) return;
    LooksOf(role).wing = role.career * 100 + 1;
    Tell(link, Property_Type::Wing, LooksOf(role).wing);
    TellFight(link);
}

bool TrainOnce(PracticeLink& link) {
    PracticeRole& role = *link.role;
    const WingDef* wing = WingOf(role);
    if (!wing || wing->m_next_id == 0) return false;
    // Paid before progress moves, so a training that can't be paid leaves wing and progress alone.
    if (!Pay(link, Wings::CostOf(*wing))) return false;
    int32_t& progress = LooksOf(role).wingProgress;
    // A gain of 25 takes 50 to 75 of 100 and the step stays; the next reaches 100, which is
    // enough. What goes beyond is dropped, as progress restarts at 0.
    if ((progress += wing->m_add_pray) < wing->m_level_pray) return true;
    progress = 0;
    LooksOf(role).wing = wing->m_next_id;
    return true;
}

void Train(PracticeLink& link, const c2gs_wing_train& request) {
    if (!link.role) return;
    const int32_t before = LooksOf(*link.role).wing;
    bool hasTrained = TrainOnce(link);
    // The wing is compared before paying again, or the new step would be trained too. The loop
    // also ends when TrainOnce fails, at the last step or for want of goods.
    while (request.type() == WingRequests::kUntilItRises && LooksOf(*link.role).wing == before && TrainOnce(link)) {
        hasTrained = true;
    }
    gs2c_wing_train reply;
    // One paid training counts as success, even if the goods ran out before the wing rose.
    reply.set_ret_code(hasTrained ? 0 : 1);
    reply.set_wing(LooksOf(*link.role).wing);
    reply.set_value(LooksOf(*link.role).wingProgress);
    link.Send(reply);
    if (LooksOf(*link.role).wing != before) TellFight(link);
}

void TellViews(PracticeLink& link, const c2gs_wing_view_info&) {
    if (!link.role) return;
    gs2c_wing_view_info reply;
    reply.set_wing_view_id(LooksOf(*link.role).wingView);
    for (const int32_t id : link.role->Of<PracticeViews>().owned) reply.add_wing_view_ids(id);
    link.Send(reply);
}

// Everybody sees it before its owner's window does.
void Change(PracticeLink& link, int32_t view, WingViewManager::Change change, int32_t about) {
    // view is what is worn from now on, about is the look that the message names: on taking off
    // 101 they are 0 and 101.
    LooksOf(*link.role).wingView = view;
    Tell(link, Property_Type::WingView, view);
    gs2c_sync_wing_view_id sync;
    sync.set_type(change);
    sync.set_wing_view_id(about);
    link.Send(sync);
}

void Wear(PracticeLink& link, const c2gs_add_wing_view& request) {
    enum : int32_t { kDone, kUnknown, kOtherCareer, kNotOwned, kWorn };
    if (!link.role) return;
    const int32_t id = request.wing_view_id();
    const Wing_viewDef* def = Wing_viewDefManager::instance().GetDataByID(id);
    gs2c_add_wing_view reply;
    // The codes follow the order of the client's texts, from 0 for done to 4 for already worn. The
    // record is tested first because the next check reads it.
    reply.set_ret_code(!def                                                 ? kUnknown
                       : def->m_career != link.role->career                 ? kOtherCareer
                       : !link.role->Of<PracticeViews>().owned.contains(id) ? kNotOwned
                       : LooksOf(*link.role).wingView == id                 ? kWorn
                                                                            : kDone);
    link.Send(reply);
    if (reply.ret_code() == kDone) Change(link, id, WingViewManager::kDressed, id);
}

void TakeOff(PracticeLink& link, const c2gs_remove_wing_view&) {
    if (!link.role) return;
    const int32_t worn = LooksOf(*link.role).wingView;
    gs2c_remove_wing_view reply;
    reply.set_ret_code(worn == 0 ? 1 : 0);
    link.Send(reply);
    if (worn != 0) Change(link, 0, WingViewManager::kTakenOff, worn);
}

AttributeValues WorthOf(PracticeRole& role) {
    AttributeValues sum;
    const auto add = [&](const AttributeValues& values) {
        for (const auto& [type, value] : values) sum[type] += value;
    };
    if (const WingDef* wing = WingOf(role)) add(AttributesOf(*wing));
    // Owned looks count whether worn or not, as in WingViewManager::Sum.
    for (const int32_t id : role.Of<PracticeViews>().owned) {
        if (const Wing_viewDef* view = Wing_viewDefManager::instance().GetDataByID(id)) add(AttributesOf(*view));
    }
    return sum;
}

const PracticeWorth kWorth{&WorthOf};
const PracticeTick kTick{&Grow};
const PracticeWelcome kBefore{-2, &Begin};  // its look shows them
const PracticeWelcome kAgain{2, [](PracticeLink& link) { Tell(link, Property_Type::Wing, LooksOf(*link.role).wing); },
                             true};
const PracticeGoods kFeathers{{41000021, 99}};
// These four check for a role themselves; Begin and Grow take it as given.
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_wing_train, Train},
    {GameCode::cmd_c2gs_wing_view_info, TellViews},
    {GameCode::cmd_c2gs_add_wing_view, Wear},
    {GameCode::cmd_c2gs_remove_wing_view, TakeOff},
};
}  // namespace
