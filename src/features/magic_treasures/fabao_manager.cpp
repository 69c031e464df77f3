/*
 * Keeps the worn treasures by place and answers questions about them, the bag and the tables.
 * Treasures in the bag are not stored but built around their Items at each call. The red dot rules
 * use the same getters to find out whether something can be worn, made, raised or advanced.
 * Entering a role requests the data, and leaving it renews the manager. The later parts work out
 * the bonus for wearing several good ones and build the texts for names, ranks and colours.
 */
#include "features/magic_treasures/fabao_manager.h"

#include "config/fabao_tables.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "game/unlock_functions.h"
#include "items/item_manager.h"
#include "items/step_cost.h"
#include "player/player_data.h"
#include "units/unit_records.h"

static const Step s_leaveRole{LeaveRole::FaBaoManager, &FaBaoManager::Renew};
static const Inquiry s_enterRole{EnterRole::FaBaoManager, [] { FaBaoManager::instance().RequestGetFaBaoInfo(); }};

// ---- When there is something to do

namespace {
constexpr Function_Type kFeature = Function_Type::FaBao_Fun;
// The length of this list also bounds GetFaBaoTypeName, so a type added here needs its name text
// right after the others.
constexpr FaBaoType kTypes[] = {FaBaoType::Attack, FaBaoType::Assist, FaBaoType::Defense, FaBaoType::Recovery};

// For one of the worn ones; for the materials also where nothing is worn.
template <class Test>
bool IsSo(const Test& test) {
    return std::ranges::any_of(kTypes, test);
}
template <class Test>
bool IsSoForWorn(const Test& test) {
    // An empty place counts as a no, so the tests can take their treasure by reference.
    return IsSo([&](FaBaoType type) {
        const auto worn = FaBaoManager::instance().GetWearFaBaoByType(type);
        return worn && test(*worn);
    });
}

ItemList InBag() { return Helpers::playerData().m_items->GetPackageTypeItem(ITEM_TYPE::FABAO_ITEM); }

const RedDotRule s_wear{XRedDotEnum::FaBaoWear, kFeature,
                        [] {
                            // All three conditions must hold for the same type: its place is open,
                            // nothing is worn there, and the bag has one that fits.
                            return IsSo([](FaBaoType type) {
                                return FaBaoManager::IsPlaceOpen(type) &&
                                       !FaBaoManager::instance().GetWearFaBaoByType(type) &&
                                       std::ranges::any_of(InBag(), [type](const std::shared_ptr<Item>& item) {
                                           // FaBaoItem casts the same number to its type, so plain
                                           // Items can be tested without building treasures from
                                           // them.
                                           return item->detailtype() == static_cast<int32_t>(type);
                                       });
                            });
                        }},
    s_compose{XRedDotEnum::FaBaoCompose, kFeature,
              [] {
                  return IsSo([](FaBaoType type) {
                      // A type without a compose row has no cost and never lights the dot.
                      const StepCost* cost = FaBaoManager::instance().GetFaBaoComposeNeedItemWithType(type);
                      return cost && cost->IsCovered();
                  });
              }},
    s_upgrade{XRedDotEnum::FaBaoUpgrade, kFeature,
              [] {
                  // Looks at worn treasures only; one in the bag that could be raised does not
                  // count. The rule for advancing does the same.
                  return IsSoForWorn([](const FaBaoItem& worn) {
                      return !worn.GetIsMaxLevel() && worn.GetUpGradeConsumeList().IsCovered();
                  });
              }},
    s_advance{XRedDotEnum::FaBaoAdvanced, kFeature,
              [] {
                  return IsSoForWorn([](const FaBaoItem& worn) {
                      return worn.NextQuality() && worn.GetAdvancedConsumeList().IsCovered();
                  });
              }},
    s_all{XRedDotEnum::FaBao,
          kFeature,
          {XRedDotEnum::FaBaoWear, XRedDotEnum::FaBaoCompose, XRedDotEnum::FaBaoUpgrade, XRedDotEnum::FaBaoAdvanced}};
}  // namespace

bool FaBaoManager::IsPlaceOpen(FaBaoType type) {
    const auto isOpen = [](Function_Type feature) {
        return UnlockFunctionManager::IsUnlockByFunctionType(feature, false);
    };
    // Attack and Assist hang on no feature of their own and are always open.
    return type == FaBaoType::Defense    ? isOpen(Function_Type::FaBao_Defense)
           : type == FaBaoType::Recovery ? isOpen(Function_Type::FaBao_Recovery)
                                         : true;
}

void FaBaoManager::LookAtDots() {
    XRedDotMgr::instance().UpdateRedDot(
        {XRedDotEnum::FaBaoWear, XRedDotEnum::FaBaoCompose, XRedDotEnum::FaBaoUpgrade, XRedDotEnum::FaBaoAdvanced});
}

// ---- What there is

FaBaoManager::FaBaoManager() {
    // The costs are read once, here. If a type had two rows, the later one would stay.
    for (const FaBao_composeDef& def : FaBao_composeDefManager::instance().data())
        mComposeDic[static_cast<FaBaoType>(def.m_type)] = StepCost::Read(def.m_consume);
}

FaBaoManager::Treasure FaBaoManager::GetWearFaBaoByType(FaBaoType type) const {
    const auto found = mFaBaoWearDic.find(type);
    return found == mFaBaoWearDic.end() ? nullptr : found->second;
}
FaBaoList FaBaoManager::GetFaBaoBagList() const {
    FaBaoList treasures;
    // Each call makes new objects that share the bag's Items, so compare treasures by ID() and not
    // by pointer. Their Wear() is false, as a new FaBaoItem starts unworn.
    for (const std::shared_ptr<Item>& item : InBag()) treasures.push_back(std::make_shared<FaBaoItem>(item));
    return treasures;
}
FaBaoManager::Treasure FaBaoManager::GetBagPackagePosFaBao(int32_t packagePos) const {
    const auto& bag = Helpers::playerData().m_items->PackageItems();
    const auto found = bag.find(packagePos);
    // An empty position and an item of another kind both give null. The test for end() must come
    // first, as found is read after it.
    const bool isTreasure = found != bag.end() && found->second->GetItemType() == ITEM_TYPE::FABAO_ITEM;
    return isTreasure ? std::make_shared<FaBaoItem>(found->second) : nullptr;
}
FaBaoManager::Treasure FaBaoManager::Find(int64_t id) const {
    // A worn treasure is returned as the kept object, with Wear() set, whereas a hit in the bag is
    // a new one.
    for (const auto& [type, worn] : mFaBaoWearDic) {
        if (worn->ID() == id) return worn;
    }
    const auto item = Helpers::playerData().m_items->GetPackageItemByID(id);
    // Going by the position applies the test for the kind of item, so the id of something else
    // gives null.
    return item ? GetBagPackagePosFaBao(item->PackagePos()) : nullptr;
}
FaBaoManager::Treasure FaBaoManager::FirstOf(FaBaoType type) const {
    const auto found = std::ranges::find(mPreviewList, type, &FaBaoItem::Type);
    return found == mPreviewList.end() ? nullptr : *found;
}
const StepCost* FaBaoManager::GetFaBaoComposeNeedItemWithType(FaBaoType type) const {
    const auto found = mComposeDic.find(type);
    // Points into mComposeDic, so it is good only as long as that entry lives.
    return found == mComposeDic.end() ? nullptr : &found->second;
}

// ---- What wearing several adds

FaBaoManager::Target FaBaoManager::GetActivationFaBaoTargetDef() const {
    const auto& targets = FaBao_targetDefManager::instance();
    // Counts the worn treasures that reach the row's level. With levels 10, 20 and 30 worn, a row
    // that asks for level 20 gets 2.
    const auto good = [this](const FaBao_targetDef& def) {
        return static_cast<int32_t>(std::ranges::count_if(
            mFaBaoWearDic, [&](const auto& worn) { return worn.second->Level() >= def.mConditionMinLevel; }));
    };
    Target target;
    for (const auto& [type, worn] : mFaBaoWearDic) target.fight += worn->Fight();
    // Each row that is met replaces the one before, so the last in table order wins and the rows
    // should run from easy to hard. The first row is kept as next in case none is met.
    for (const FaBao_targetDef& def : targets.data()) {
        if (!target.next) target.next = &def;
        if (good(def) >= def.mConditionCount) target.reached = &def;
    }
    if (target.reached) {
        target.fight += target.reached->m_fight;
        // From here the reached row names its successor; an id of 0 means that there is none, and
        // next becomes null.
        target.next = target.reached->m_next_id == 0 ? nullptr : targets.GetDataByID(target.reached->m_next_id);
    }
    // Shows how far the player is: if the next row asks for three of level 30 and the worn ones
    // have 10, 20 and 30, this is 1.
    if (target.next) target.nextCount = good(*target.next);
    return target;
}

std::vector<std::string> FaBaoManager::GetFaBaoTargetAttByDef(const FaBao_targetDef& def, std::string_view color0,
                                                              std::string_view color1) {
    std::vector<std::string> lines;
    const auto add = [&](std::string_view name, int32_t value) {
        // Zero and negative values get no line. A value of 5 named N in the colours A and B
        // becomes [A]N:[B]+5.
        if (value > 0) lines.push_back(Format("[{0}]{1}:[{2}]+{3}", color0, name, color1, value));
    };
    const auto addAttack = [&](std::string_view name, int32_t bottom, int32_t top) {
        // One end above zero is enough, so a range such as 0-8 is still listed.
        if (bottom > 0 || top > 0) lines.push_back(Format("[{0}]{1}:[{2}]+{3}-{4}", color0, name, color1, bottom, top));
    };
    // Life and attack depend on the own career. Any other career value gets only the common lines
    // below.
    switch (static_cast<Career_Type>(Helpers::playerInfo().m_career)) {
        case Career_Type::Warrior:
            add("生    命", def.m_hp_warrior);
            addAttack("物理攻击", def.m_phy_attack_bottom, def.m_phy_attack_top);
            break;
        case Career_Type::Master:
            add("生    命", def.m_hp_master);
            addAttack("魔法攻击", def.m_magic_attack_bottom, def.m_magic_attack_top);
            break;
        case Career_Type::Taoist:
            add("生    值", def.m_hp_taoist);
            addAttack("道术攻击", def.m_dow_attack_bottom, def.m_dow_attack_top);
            break;
        default: break;
    }
    add("魔    法", def.m_mp);
    add("物理防御", def.m_phy_defence);
    add("魔法防御", def.m_magic_defence);
    add("命    中", def.m_hit);
    add("闪    避", def.m_dodge);
    add("暴    击", def.m_critrate);
    add("抗    暴", def.m_critdodge);
    add("暴    伤", def.m_critdamage);
    add("忽视防御", def.m_ignoredef);
    add("反    伤", def.m_rebounddamage);
    add("吸    血", def.m_suckblood);
    return lines;
}

// ---- Words

std::string FaBaoManager::GetFaBaoTypeName(FaBaoType type) {
    constexpr int32_t kFirst = 606800006;
    // Types count from 1 and their texts follow one another: type value 3 gives index 2 and text
    // 606800008. A value outside the list gives no name.
    const auto index = static_cast<int32_t>(type) - 1;
    return index >= 0 && index < std::ssize(kTypes) ? Helpers::Language(kFirst + index) : "";
}

std::string FaBaoManager::GetFaBaoName(const std::string& name, Item_Quality quality) {
    // The 0 only fills the place of quality 0, and qualities 1 and 2 share one text.
    static constexpr int32_t kRanks[] = {0, 606801001, 606801001, 606801002, 606801003, 606801004, 606801005};
    // A negative quality turns into a huge index, so the size test below stops it as well. Without
    // a rank the bare name is still passed on for its colour.
    const auto index = static_cast<std::size_t>(quality);
    const std::string rank = index > 0 && index < std::size(kRanks) ? Helpers::Language(kRanks[index]) : "";
    return Helpers::GetStringByQuality(rank + name, static_cast<int32_t>(quality));
}

std::string FaBaoManager::GetColorFormatByQuality(int32_t quality) {
    constexpr const char* kColors[] = {"[E2E2E2]", "[09E127]", "[0F89E8]", "[B845E3]",
                                       "[E8DB0F]", "[FF2828]", "[FF6200]"};
    // Quality 3 takes the third colour, [0F89E8]; anything outside 1 to 7 falls back to [F4A460].
    return quality >= 1 && quality <= std::ssize(kColors) ? kColors[quality - 1] : "[F4A460]";
}
