/*
 * Answers what the player has reached with his bones, what comes next and whether he can afford
 * it. The level and the sublimation are ids into two tables whose rows are chained by their next
 * id, and the cost of a step stands in the row being left, not in the one being reached. The
 * checks take a flag that decides whether the player is told the reason, so red dots and requests
 * share the same rules.
 */
#include "features/quenching_bone/quenching_bone_mgr.h"

#include "config/fabao_tables.h"
#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "player/player_data.h"
#include "ui/ui_helper.h"
#include "units/unit_records.h"

namespace {
const QuenchingBoneMgr& Bones() { return QuenchingBoneMgr::instance(); }

// The dots ask silently, as they must not bring up messages. The third rule is built from the
// other two.
const RedDotRule s_levelUp{XRedDotEnum::QuenchingBoneLevelUp, Function_Type::QuenchingBone_Fun,
                           [] { return Bones().GetQuenchingBoneCanLevelUp(false); }},
    s_sublimation{XRedDotEnum::QuenchingBoneSublimationUp, Function_Type::QuenchingBone_Fun,
                  [] { return Bones().GetQuenchingBoneCanSublimationUp(false); }},
    s_reminder{XRedDotEnum::QuenchingBone,
               {XRedDotEnum::QuenchingBoneLevelUp, XRedDotEnum::QuenchingBoneSublimationUp}};

constexpr int32_t kPointsOfPicture = 1000;  // ids of one picture share what comes before

const Quenchingbone_qualityDef* RankOf(int32_t id) {
    return Quenchingbone_qualityDefManager::instance().GetDataByID(id);
}

// Bound coins pay.
bool IsCovered(const StepCost& cost, bool show) {
    constexpr int32_t kMissing = 70142;
    const auto lack = cost.Lack();
    // Nothing lacking gives true; a shortage gives false, and without `show` it ends here in
    // silence.
    if (!lack || !show) return !lack;
    // The coin line is known by its item, found by building a cost of one bound coin. A lack of
    // coins gets its own message, other items are named.
    if (lack->item == StepCost::Of(Currency_Type::BindGold_Type, 1).Lines().front().item)
        UIHelper::ShowNoCoin();
    else
        Helpers::Say(kMissing, Item(lack->item).ColoredName());
    return false;
}
}  // namespace

bool QuenchingBoneMgr::GetIsUnLock(bool show) const {
    const int32_t days = ConstDefineDefManager::instance().GetConstInt(ConstDefine::QuenchingBoneUnLock);
    const int64_t opened = ActivityManager::instance().openServerTime();
    if (opened == 0) return false;  // not told yet
    const DateTime start = Helpers::GetDateTime(opened).AddDays(days);
    // Strictly later, so the very moment of opening still counts as closed. With 3 days and a
    // server opened on the 1st at 10:00, it opens just after 10:00 on the 4th.
    const bool isOpen = start < Helpers::DTServerTime();
    if (!isOpen && show) {
        Helpers::Say(606807401, start.Month(), start.Day());
    }
    return isOpen;
}

// ---- Bones

const QuenchingboneDef* QuenchingBoneMgr::Now() const {
    return QuenchingboneDefManager::instance().GetDataByID(mQuenchingBoneLevel);
}
// Null at the end of the chain as well as when the present level has no row.
const QuenchingboneDef* QuenchingBoneMgr::Next() const {
    const QuenchingboneDef* now = Now();
    return now ? QuenchingboneDefManager::instance().GetDataByID(now->m_next_id) : nullptr;
}
std::string QuenchingBoneMgr::NameOf(const QuenchingboneDef& def) {
    return Helpers::Language(def.m_picture_name) + (def.m_hole != 0 ? "·" + Helpers::Language(def.m_hole_name) : "");
}
// After a breakthrough those of the new picture.
std::vector<const QuenchingboneDef*> QuenchingBoneMgr::Points() const {
    const QuenchingboneDef* now = Now();
    // A state with hole 0 ends a picture and has no point of its own, so the next id chooses the
    // picture. Point 1011 gives 1011 / 1000 = 1 and lists the points from 1000 to 1999; a
    // breakthrough followed by, say, 2001 lists those from 2000. Without a level the list stays
    // empty.
    const int32_t any = !now ? 0 : now->m_hole != 0 ? now->m_id : now->m_next_id;
    std::vector<const QuenchingboneDef*> points;
    for (const QuenchingboneDef& def : QuenchingboneDefManager::instance().data()) {
        if (any != 0 && def.m_hole != 0 && def.m_id / kPointsOfPicture == any / kPointsOfPicture)
            points.push_back(&def);
    }
    return points;
}
StepCost QuenchingBoneMgr::CostOf(const QuenchingboneDef& def) {
    return StepCost::Read(def.m_consume) + StepCost::Of(Currency_Type::BindGold_Type, def.m_cost_coin);
}
// Next is null whenever Now is, so the first test also guards the use of Now.
bool QuenchingBoneMgr::GetQuenchingBoneCanLevelUp(bool show) const { return Next() && IsCovered(CostOf(*Now()), show); }

// ---- Sublimations

const Quenchingbone_qualityDef* QuenchingBoneMgr::Rank() const { return RankOf(Helpers::playerInfo().mSublimation); }
const Quenchingbone_qualityDef* QuenchingBoneMgr::NextRank() const {
    const Quenchingbone_qualityDef* rank = Rank();
    // Zero ends the chain and is tested before the lookup, since 0 can also be the id of the
    // starting rank.
    return rank && rank->m_next_id != 0 ? RankOf(rank->m_next_id) : nullptr;
}
StepCost QuenchingBoneMgr::CostOf(const Quenchingbone_qualityDef& rank) {
    return StepCost::Read(rank.m_consume) + StepCost::Of(Currency_Type::BindGold_Type, rank.m_cost_coin);
}
const QuenchingboneDef* QuenchingBoneMgr::NeededForNext() const {
    const Quenchingbone_qualityDef* rank = Rank();
    const QuenchingboneDef* needed =
        rank ? QuenchingboneDefManager::instance().GetDataByID(rank->m_need_quenchingbone) : nullptr;
    // Compares ids, which therefore have to rise with progress through the bones.
    return needed && mQuenchingBoneLevel < needed->m_id ? needed : nullptr;
}
bool QuenchingBoneMgr::GetSIsUnlock(bool show) const {
    constexpr int32_t kNotYet = 606807416;
    const Quenchingbone_qualityDef* rank = Rank();
    const QuenchingboneDef* needed = NeededForNext();
    // The needed bones hold back just the starting rank 0. Once past it the sublimations stay
    // open, even while the next rank waits for more bones.
    const bool isOpen = rank && Now() && (rank->m_id != 0 || !needed);
    if (!isOpen && show) Helpers::Say(kNotYet, needed ? Helpers::Language(needed->m_picture_name) : "");
    return isOpen;
}
bool QuenchingBoneMgr::GetQuenchingBoneCanSublimationUp(bool show) const {
    constexpr int32_t kNotYet = 606807416, kUpTo = 606807404;
    // GetSIsUnlock may already have told the reason; returning here avoids a second message.
    if (!NextRank() || !GetSIsUnlock(show)) return false;
    const QuenchingboneDef* needed = NeededForNext();
    // Reached with something needed only above rank 0, since rank 0 would have been stopped by the
    // check before.
    if (needed && show) Helpers::Say(kNotYet, Helpers::Language(kUpTo, Helpers::Language(needed->m_picture_name)));
    return !needed && IsCovered(CostOf(*Rank()), show);
}

// The first rank has the second colour.
std::string QuenchingBoneMgr::TitleOf(int32_t sublimation) {
    const Quenchingbone_qualityDef* rank = sublimation > 0 ? RankOf(sublimation) : nullptr;
    return !rank || rank->m_name.empty() ? "" : Helpers::GetStringByQuality("[" + rank->m_name + "]", sublimation + 1);
}
std::string QuenchingBoneMgr::GetSublimationName(int32_t sublimation, const std::string& name,
                                                 const std::string& color) {
    // The closing mark ends the colour begun by `color`, so text added behind the name is not
    // tinted.
    return TitleOf(sublimation) + color + name + "[-]";
}

int32_t QuenchingBoneMgr::GetSkillAddLv() const {
    const Quenchingbone_qualityDef* rank = Rank();
    return rank ? rank->m_skill_max : 0;
}
int32_t QuenchingBoneMgr::GetSkillMaxLevel() const {
    int32_t highest = 0;
    // Looks through all ranks instead of trusting the last row to be the highest; an empty table
    // gives 0.
    for (const auto& def : Quenchingbone_qualityDefManager::instance().data()) {
        highest = std::max(highest, def.m_skill_max);
    }
    return highest;
}
