/*
 * Requests the table files at start-up and tracks how many are still under way. LoadConfigure
 * walks a fixed list of managers, and a SteamResourceCreater joins the shared counters when it is
 * built and leaves them on success, error or destruction. On success it passes the bytes to its
 * callback. Progress turns the counters into a position on the splash screen, and Tables lists the
 * requested managers followed by the others.
 */
#include "config/configure.h"

#include "config/activity_tables.h"
#include "config/appearance_tables.h"
#include "config/boss_tables.h"
#include "config/fabao_tables.h"
#include "config/forging_tables.h"
#include "config/gem_tables.h"
#include "config/guild_tables.h"
#include "config/item_tables.h"
#include "config/language.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "config/settings.h"
#include "config/shop_tables.h"
#include "config/skill_tables.h"
#include "config/task_tables.h"

namespace {

using TableOf = ResourceBinaryFile& (*)();
// ItemDef becomes a captureless lambda that returns ItemDefManager::instance(), with the comma
// that separates array elements. Because the arrays hold functions, no manager is touched until a
// loop calls its entry.
#define TABLE(Unused, Def) []() -> ResourceBinaryFile& { return Def##Manager::instance(); },

// Requested in this order; no table reads another while it loads.
constexpr TableOf kLoaded[] = {EACH(
    TABLE, , Arena_robotDef, ArenaDef, AuctionDef, BoxDef, BuffDef, CallBossDef, CampDef, Change_targetDef,
    Copy_infoDef, Daily_goalDef, DefaultSkillDef, Discount_shopDef, DonationDef, DreamlandDef, Equip_starDef,
    EquipattributeDef, EquipmentDef, Equip_boxDef, Equip_recoverDef, Equip_rand_prop_goldDef, Equip_rand_propDef,
    FashionDef, FirstPayPrizeDef, GiftDef, GlobalVariableDef, Gold_stoneDef, GuideDef, Honor_killDef,
    IllwealthactiveDef, IntegralturntableDef, ItemDef, ItemTransferDef, KeywordDef, Kilo_towerDef, LanguageDef,
    LeagueDef, Liveness_awardDef, LuckupgradeDef, MakeStrongDef, MapDef, MapconfigDef, MedalDef, Military_rankDef,
    MonsterPropertyDef, MonsterdropDef, MusicDef, NpcDef, OfflineExpDef, OnlineActivityDef, PetDef, PkDef, PlayerExpDef,
    PlayerPropertyDef, RecastDef, SandcastleDef, Score_shopDef, BastionDef, ShopDef, SignInActivityDef, SkillDef,
    SpriteDef, StoneDef, Strength_costDef, System_stringDef, TaskDef, TitleDef, TransdoorsDef, TrapDef, UnlockDef,
    VipDef, WingDef, WorldBossDef, XilianDef, GuildTaskRewardDef, ServerCompetitionDef, Daily_rechargeDef,
    Special_bundleDef, ConstDefineDef, DigDef, Convoy_rewardDef, CimeliaDef, Soul_bonusDef, Soul_infoDef,
    Soul_unlockDef, SupplementDef, DailyTask_QuickCompleteDef, DailyTask_RewardDef, AchievementChapterDef,
    AchievementTargetDef, SpecialRingDef, TransmigrateDef, TurnintogoldDef, HeroDef, WorshipDef, BossHomeShowDef,
    EquipCollectionDef, Wing_viewDef, LuckdrawshowDef, RoleCreateNameDef, ZhuanshengAttDef, ZhuanshengExpDef,
    Daily_taskDef, WorldBossoldDef, TeamTargetDef, StrengthStar_costDef, MapiconConfigureDef, EcomposeDef,
    Equip_composeDef, ForecastRewardDef, Guild_purgatoryDef, Guild_purgatory_special_awardDef, Guild_purgatory_infoDef,
    AchievementDef, HonourDef, GuidegoalDef, FashionableDef, Fashion_levelDef, Fashionable_sortDef, People_bossDef,
    XianQiaoDef, XiaoQiao_TargetDef, LegendLoadDef, LegendLoadChapterDef, Cimelia_purityDef, Round_taskDef,
    Back_rewardDef, PayDef, FaBao_attributeDef, FaBao_bookDef, FaBao_composeDef, FaBao_levelDef, FaBao_qualityDef,
    FaBao_recoverDef, FaBao_targetDef, Tower_defenseDef, Tower_defense_towerDef, Gift_shopDef, ConsolidateDef,
    Rmb_equip_composeDef, Fashion_activeateDef, Optional_boxDef, QuenchingboneDef, Quenchingbone_qualityDef,
    HotEquip_qualityDef, HotEquip_composeDef, HotEquip_recoverDef, Quenchingbone_recoverDef)};
// Filled by the server, or by nobody.
constexpr TableOf kOthers[] = {EACH(TABLE, , PlayerdropDef, ActivityDef, ActivityPrizeDef, HuanjingDef)};

}  // namespace

void Configure::LoadConfigure() {
    // Only the failures start anew. Requests of an earlier call may still be open and lower
    // m_workingNumber when they end, so zeroing that too could drive it below zero.
    SteamResourceCreater::m_failedNumber = 0;
    for (const TableOf table : kLoaded) table().LoadFile();
}

std::vector<ResourceBinaryFile*> Configure::Tables() {
    std::vector<ResourceBinaryFile*> tables;
    for (const TableOf table : kLoaded) tables.push_back(&table());
    for (const TableOf table : kOthers) tables.push_back(&table());
    return tables;
}

float Configure::Progress() {
    // At least 1, so that a call before the first request does not divide by zero; it then gives
    // 0.4.
    const auto all = static_cast<float>(std::max(SteamResourceCreater::m_allNumber, 1));
    // With 200 files asked for and 50 still open: 0.4 - 0.3 * 50 / 200 = 0.325.
    return 0.4f - 0.3f * static_cast<float>(SteamResourceCreater::m_workingNumber) / all;
}

SteamResourceCreater::SteamResourceCreater(std::string resourceName, Callback<void(std::string_view)> read)
    : CreaterBase(std::move(resourceName)), m_read(std::move(read)) {
    ++m_workingNumber;
    ++m_allNumber;
}

void SteamResourceCreater::ResourceLoadSuccess(ResourceCreater& creater) {
    Finish();
    // The view does not own the bytes, so the callback has to take what it needs before it
    // returns; the resource is deleted right after.
    m_read(creater.GetBytes());
    ResourceSystem::DelResource(m_resourceName);
}

void SteamResourceCreater::ResourceLoadError(ResourceCreater& creater) {
    Finish();
    // A creater destroyed without an answer lowers m_workingNumber but does not count as failed.
    ++m_failedNumber;
    CreaterBase::ResourceLoadError(creater);
}

// The exchange yields the old flag and clears it: the first call subtracts 1, later ones 0. The
// destructor can therefore call this again after a success or an error.
void SteamResourceCreater::Finish() { m_workingNumber -= std::exchange(m_isWorking, false); }
