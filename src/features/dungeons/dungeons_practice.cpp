#include "config/boss_tables.h"
#include "config/settings.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "proto/dungeon.pb.h"
#include "proto/transmigrate.pb.h"
#include "support/practice_server.h"
#include "units/player_practice.h"

using namespace ProtoNetWorkMessage;

// Entries to dungeons, finishing them at once, and the experience that the guarded goddess keeps.
namespace {
struct PracticeEntries {
    std::map<int32_t, int32_t> made;
    int64_t kept = -1;
};

void TellEntries(PracticeLink& link, const Copy_infoDef& dungeon, player_copy_cd_info& info) {
    const int32_t made = link.role->Of<PracticeEntries>().made[dungeon.m_id];
    info.set_copy_id(dungeon.m_id);
    info.set_enter_cnt(made);
    info.set_remain_cnt(dungeon.m_free_cd - made);
    info.set_bought_cd_cnt(0);
}
void TellKept(PracticeLink& link) {
    gs2c_guard_exp kept;
    kept.set_exp(link.role->Of<PracticeEntries>().kept);
    link.Send(kept);
}

void Welcome(PracticeLink& link) {
    constexpr int64_t kOfRich = 36000;
    auto& entries = link.role->Of<PracticeEntries>();
    if (entries.kept < 0) entries.kept = link.role->isRich ? kOfRich : 0;
    gs2c_all_copy_cd_info all;
    for (const Copy_infoDef& dungeon : Copy_infoDefManager::instance().data()) {
        TellEntries(link, dungeon, *all.add_copy_cd_infos());
    }
    link.Send(all);
    TellKept(link);
}

void FinishAtOnce(PracticeLink& link, const c2gs_onekey_finish_single_copy& request) {
    enum : int32_t { kDone = 1, kRefused, kNoCharm };
    constexpr int32_t kTwice = 2;
    if (!link.role) return;
    const Copy_infoDef* dungeon = Copy_infoDefManager::instance().GetDataByID(request.copy_id());
    const std::vector<int32_t> charm = TableHelper::GetIntArray(dungeon ? dungeon->m_fuzi : "", ",");
    gs2c_onekey_finish_single_copy reply;
    reply.set_code(kRefused);
    if (charm.size() == 2 && link.role->Of<PracticeEntries>().made[dungeon->m_id] < dungeon->m_free_cd) {
        const bool isPaid = CountItems(*link.role, charm[0]) >= charm[1];
        reply.set_code(isPaid ? kDone : kNoCharm);
        if (isPaid) {
            TakeItems(link, charm[0], charm[1]);
            ++link.role->Of<PracticeEntries>().made[dungeon->m_id];
            for (const auto& reward : TableHelper::GetListIntArray(dungeon->m_items)) {
                if (reward.size() == 2) GiveItem(link, reward[0], reward[1] * (request.type() == kTwice ? 2 : 1), 1);
            }
            gs2c_updat_player_copy_cd_info entries;
            TellEntries(link, *dungeon, *entries.mutable_copy_cd_info());
            link.Send(entries);
        }
    }
    link.Send(reply);
}

void ClaimKept(PracticeLink& link, const c2gs_receive_guard_exp& request) {
    if (!link.role) return;
    auto& entries = link.role->Of<PracticeEntries>();
    const auto ways = ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::GuardExpCost);
    const auto way = static_cast<std::size_t>(std::max(request.type(), 1)) - 1;
    if (way > ways.size()) return;
    GiveExperience(link, std::exchange(entries.kept, 0) * (way == 0 ? 1 : ways[way - 1][0]));
    TellKept(link);
}

const PracticeWelcome kWelcome{4, Welcome};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_onekey_finish_single_copy, FinishAtOnce},
    {GameCode::cmd_c2gs_receive_guard_exp, ClaimKept},
};
}  // namespace
