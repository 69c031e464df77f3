/*
 * Plays the server's side of the treasures for practice. Each role keeps its rows in
 * PracticeRelics, which RelicsOf fills at first use; the handlers read or change them and reply
 * with the row that holds afterwards. WorthOf adds up what they give the role, using the same
 * Purified as the client so that both round alike.
 */
#include "config/gem_tables.h"
#include "features/cimelia/cimelia_data_mgr.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/cimelia.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The five treasures: a new role has none of them yet, the rich one has them at every stage.
namespace {
struct PracticeRelic {
    int32_t level = 0, purity = 0;  // rows
};
struct PracticeRelics {
    std::map<int32_t, PracticeRelic> byType;
    bool isNew = true;
};
PracticeRelics& RelicsOf(PracticeRole& role) {
    PracticeRelics& relics = role.Of<PracticeRelics>();
    // The exchange clears the flag while testing it, so the rows are filled once and later raises
    // aren't overwritten.
    if (!std::exchange(relics.isNew, false)) return relics;
    constexpr int32_t kLevels[] = {14, 10, 20, 7, 25};
    for (int32_t type = 1; type <= 5; ++type) {
        const int32_t level = role.isRich ? kLevels[type - 1] : 0;
        // Row ids are built from type, career and level: type 2, career 3 and level 10 give 2000 +
        // 200 + 10 = 2210. Purity stays 0, which stands for the level 0 row.
        relics.byType[type].level = type * 1000 + (role.career - 1) * 100 + level;
    }
    return relics;
}

void TellAll(PracticeLink& link, const c2gs_cimelia_cur_status&) {
    if (!link.role) return;
    gs2c_cimelia_cur_status reply;
    for (const auto& [type, relic] : RelicsOf(*link.role).byType) {
        cimelia_info& info = *reply.add_cimelia_infos();
        info.set_type(type);
        info.set_id(relic.level);
        info.set_purity_id(relic.purity);
    }
    link.Send(reply);
}

void LevelUp(PracticeLink& link, const c2gs_cimelia_level_up& request) {
    // The numbers have to match the codes that OnRaised tells apart.
    enum : int32_t { kDone, kTooFew, kHighest };
    const CimeliaDef* def = CimeliaDefManager::instance().GetDataByID(request.id());
    if (!link.role || !def) return;
    PracticeRelic& relic = RelicsOf(*link.role).byType[def->m_type];
    gs2c_cimelia_level_up reply;
    // Pay stands behind the other tests, so a refused request costs nothing. A request for a level
    // already passed, such as a repeated one, is refused as well.
    reply.set_ret_code(def->m_next_id == 0 || relic.level != def->m_id ? kHighest
                       : !Pay(link, UICimeliaDataMgr::CostOf(*def))    ? kTooFew
                                                                       : kDone);
    if (reply.ret_code() == kDone) relic.level = def->m_next_id;
    // Set for refusals too, when it names the unchanged row.
    reply.set_id(relic.level);
    link.Send(reply);
    TellFight(link);
}

const Cimelia_purityDef* PurityOf(int32_t type, int32_t id) {
    for (const Cimelia_purityDef& def : Cimelia_purityDefManager::instance().data()) {
        // The same rule as in InitData: 0 finds the level 0 row by type, any other id is looked up
        // as it is.
        if (id == 0 ? def.m_type == type && def.m_level == 0 : def.m_id == id) return &def;
    }
    return nullptr;
}

void Purify(PracticeLink& link, const c2gs_cimelia_purity_level_up& request) {
    enum : int32_t { kDone, kTooFew, kHighest };
    const Cimelia_purityDef* def = Cimelia_purityDefManager::instance().GetDataByID(request.id());
    if (!link.role || !def) return;
    gs2c_cimelia_purity_level_up reply;
    reply.set_ret_code(def->m_next_id == 0 ? kHighest : !Pay(link, StepCost::Read(def->m_cost)) ? kTooFew : kDone);
    int32_t& purity = RelicsOf(*link.role).byType[def->m_type].purity;
    if (reply.ret_code() == kDone) purity = def->m_next_id;
    reply.set_purity_id(purity);
    link.Send(reply);
    TellFight(link);
}

AttributeValues WorthOf(PracticeRole& role) {
    AttributeValues sum;
    for (const auto& [type, relic] : RelicsOf(role).byType) {
        const CimeliaDef* def = CimeliaDefManager::instance().GetDataByID(relic.level);
        const Cimelia_purityDef* purity = PurityOf(type, relic.purity);
        if (!def) continue;
        const AttributeValues values =
            UICimeliaDataMgr::Purified(AttributesOf(*def, role.career), purity ? purity->m_increase_attribute : 0);
        // Each treasure is rounded before it is added, and the order matters: two with 101 and 500
        // ten-thousandths give 107 + 107 = 214, while rounding their sum of 202 would give 213.
        for (const auto& [attribute, value] : values) sum[attribute] += value;
    }
    return sum;
}

const PracticeWorth kWorth{&WorthOf};
const PracticeGoods kJade{{59100001, 60}};
const PracticeAnswers kRelics{
    {GameCode::cmd_c2gs_cimelia_cur_status, TellAll},
    {GameCode::cmd_c2gs_cimelia_level_up, LevelUp},
    {GameCode::cmd_c2gs_cimelia_purity_level_up, Purify},
};
}  // namespace
