/*
 * Keeps the recipes that the player can see and answers which tabs, lists and recipes the
 * composing window shows; it also holds helpers for pieces that are raised or given back. The
 * recipes are asked for on entering and whenever level or rebirths change, and ReceiveComposeData
 * rebuilds everything from the answer. GetShowListData then reads the current tab and sets the
 * current list, so the tab has to be set before it is called. The remaining functions are static
 * and work on the piece or table row they are given.
 */
#include "features/compose/equip_compose_manager.h"

#include "config/cells.h"
#include "config/forging_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "items/item_manager.h"
#include "player/player_data.h"
#include "player/player_watch.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

namespace {
using Composer = EquipComposeManager;

// Each band is a lower and an upper end, with a rebirth level before the level.
bool IsVisible(const Equip_composeDef& def, int32_t rebirths, int32_t level) {
    const auto& band = def.mvisibleList;
    // A recipe with an incomplete band is never visible; the check also guards the indexing below.
    if (band.size() < 2 || band[0].size() < 2 || band[1].size() < 2) return false;
    // Both ends belong to the band, and level and rebirths are tested separately: with {0, 50} and
    // {2, 80} a player of level 60 with 3 rebirths is outside.
    return band[0][1] <= level && level <= band[1][1] && band[0][0] <= rebirths && rebirths <= band[1][0];
}

const Step kLeave{LeaveRole::EquipComposeManager, [] {
                      Composer::Renew();
                      // The current tab is a static member, not part of the instance, so renewing
                      // the instance does not reset it.
                      Composer::m_CurrentComposeType = ComposeType::None;
                  }};
const Inquiry kEnter{EnterRole::EquipComposeManager, &Composer::RequestEquipComposeData};
const PlayerWatch kLevel{Property_Type::Level, &Composer::RequestEquipComposeData};
const PlayerWatch kRebirths{Property_Type::ZSLevel, &Composer::RequestEquipComposeData};
}  // namespace

void EquipComposeManager::OpenEquipCompose() {
    // Without tabs the window would have nothing to show, so the recipes are requested again and
    // the player gets a message; he has to open it once more after the answer.
    if (instance().Tabs().empty()) {
        RequestEquipComposeData();  // a lost link may have swallowed the answer
        return Helpers::Say(606806004);
    }
    UIManager::instance().OpenInstead("UIEquipCompose");
}

void EquipComposeManager::ReceiveComposeData(const std::vector<int32_t>& usable) {
    m_EcomposedefList.clear();
    m_ComposeSList.clear();
    m_CurrentComposeType = ComposeType::None;
    const auto& recipes = Equip_composeDefManager::instance().data();
    const auto isVisible = [this](const Equip_composeDef& def) {
        return IsVisible(def, Helpers::playerData().m_zsLevel, m_openLevel);
    };
    constexpr int32_t kFarthest = 100;
    const int32_t level = Helpers::level();
    // isVisible reads m_openLevel, so it starts at the player's own level before the search. The
    // search raises it until a recipe is visible: at level 40 with the first band from 60 it stops
    // at 60. After 100 levels it gives up, and the lists may stay empty. Rebirths stay the
    // player's own throughout.
    m_openLevel = level;
    while (std::ranges::none_of(recipes, isVisible) && m_openLevel < level + kFarthest) ++m_openLevel;
    for (const Equip_composeDef& def : recipes) {
        if (!isVisible(def)) continue;
        // Recipes borrowed from a later level are not usable, whatever the server's list says.
        const bool isUsable = m_openLevel == level && std::ranges::find(usable, def.m_id) != usable.end();
        m_ComposeSList.push_back({&def, isUsable});
        const EcomposeDef* tab = EcomposeDefManager::instance().GetDataByID(def.m_tab_type);
        // Tabs come in the order in which recipes first mention them, each once. The recipe itself
        // was stored before this check.
        if (!tab || std::ranges::find(m_EcomposedefList, tab) != m_EcomposedefList.end()) continue;
        // The first tab found becomes the current one, so each answer from the server also moves
        // the window's choice back to it.
        if (m_CurrentComposeType == ComposeType::None) m_CurrentComposeType = static_cast<ComposeType>(tab->m_type);
        m_EcomposedefList.push_back(tab);
    }
}

std::vector<mEquipComposeData> EquipComposeManager::GetShowListData() {
    std::vector<mEquipComposeData> lists;
    mCurrentShowType = 0;
    for (const mEquipComposeData& row : m_ComposeSList) {
        const int32_t showType = row.mdef->m_showtype;
        const bool isKnown =
            std::ranges::any_of(lists, [&](const auto& each) { return each.mdef->m_showtype == showType; });
        // Just the first row of each list gets through; rows without a show type belong to no
        // list.
        if (!(row.mdef->m_tab_type == m_CurrentComposeType) || showType == 0 || isKnown) continue;
        lists.push_back(row);
        // Looks at the head of each list alone. With lists 11 and 12, of which just the head of 12
        // is usable, 12 becomes current; if no head is usable, the first list does.
        if (mCurrentShowType == 0 && row.show) mCurrentShowType = showType;
    }
    if (mCurrentShowType == 0 && !lists.empty()) mCurrentShowType = lists.front().mdef->m_showtype;
    return lists;
}

std::vector<mEquipComposeData> EquipComposeManager::GetEquipComposeDataByShowType(int32_t showType) const {
    std::vector<mEquipComposeData> rows;
    std::ranges::copy_if(m_ComposeSList, std::back_inserter(rows),
                         [&](const mEquipComposeData& row) { return row.mdef->m_showtype == showType; });
    return rows;
}

void EquipComposeManager::AskToGiveBack(const Item& piece, void (*request)(const Item&)) {
    const int32_t level = piece.iStrongLevel();
    UIHelper::Ask(
        Format("是否回收{0}{1}？\n回收后无法找回", piece.ColoredName(), level > 0 ? Format(" +{0}", level) : ""),
        [id = piece.ID(), request] {
            const std::shared_ptr<Item> found = Helpers::playerData().m_items->GetPackageItemByID(id);
            if (found) request(*found);
        });
}

// Builds a preview: a new item of the given id, onto which the work on the old piece is copied.
// The old piece is not changed.
std::shared_ptr<Item> EquipComposeManager::Grown(const Item& piece, int32_t itemId) {
    auto next = std::make_shared<Item>(itemId);
    const int32_t strength = piece.iStrongLevel();
    next->UpdateLuckyValue(piece.LuckValue());
    next->PreviewBaseStrongAttribute(JoinedKey({piece.Quality(), piece.UseLevel(), strength}), strength);
    // Asks the quality of the new item, not of the old one: what becomes hot takes over the grade
    // of the old piece.
    if (next->Quality() == Item_Quality::Hot) next->HotEquipQualityChange(piece.EquipStartID());
    next->ItemConsolidateChange(piece.Consolidate());
    next->ChangeBaptizeRandAttribute(piece.RandomAttribute());
    for (const Stone_Item_Info& hole : piece.GetStone_Item_Info()) next->AnalysisItemStone(hole);
    return next;
}

// ---- Hot pieces

const HotEquip_qualityDef* EquipComposeManager::QualityOf(const Item& hotPiece) {
    // The key puts the grade before a three-digit step: grade 3 with step 5 gives 3005. The result
    // is null where the table has no such row.
    const auto id = static_cast<int32_t>(hotPiece.EquipStartID()) * 1000 + hotPiece.Param1();
    return HotEquip_qualityDefManager::instance().GetDataByID(id);
}

const HotEquip_recoverDef* EquipComposeManager::RecoveryOf(const Item& hotPiece) {
    const auto grade = static_cast<int32_t>(hotPiece.EquipStartID());
    const int32_t id = JoinedKey({{hotPiece.Equipment(), 2}, {grade, 2}, {hotPiece.ZsLevel(), 3}});
    const HotEquip_recoverDef* def = HotEquip_recoverDefManager::instance().GetDataByID(id);
    if (!def) DebugHelper::LogError(DebugTypeEnum::ResourseLog, "hotequip_recoveryDef找不到ID" + ToText(id));
    return def;
}

std::vector<std::string> EquipComposeManager::GetHotEquipAttByDef(const HotEquip_qualityDef& def,
                                                                  std::string_view nameColor,
                                                                  std::string_view valueColor) {
    using A = Attribute_Type;
    struct Line {
        A type, top;
        const char* name;
    };
    // Marks a line with a single value. Lines with a second attribute are written as a range.
    constexpr A kNone{};
    static constexpr Line kLines[] = {{A::Max_HP, kNone, "生    命"},
                                      {A::Min_PhyAttack, A::Max_PhyAttack, "物理攻击"},
                                      {A::Min_MagAttack, A::Max_MagAttack, "魔法攻击"},
                                      {A::Min_TasAttack, A::Max_TasAttack, "道术攻击"},
                                      {A::Phy_Defen, kNone, "物理防御"},
                                      {A::Mag_Defen, kNone, "魔法防御"},
                                      {A::Hit_Rate, kNone, "命    中"},
                                      {A::Lose_Rata, kNone, "闪    避"},
                                      {A::CRI, kNone, "暴    击"},
                                      {A::Resist, kNone, "抗    暴"},
                                      {A::CriticalHit, kNone, "暴    伤"},
                                      {A::DefenOverLook, kNone, "忽视防御"},
                                      {A::Refelect, kNone, "反    伤"},
                                      {A::SuckBlood, kNone, "吸    血"}};
    const int32_t career = Helpers::playerInfo().m_career;
    const AttributeValues values = AttributesOf(def, career);
    const auto valueOf = [&](A type) {
        const auto found = values.find(type);
        return found == values.end() ? 0 : found->second;
    };
    std::vector<std::string> lines;
    for (const Line& line : kLines) {
        const int32_t value = valueOf(line.type), top = line.top == kNone ? 0 : valueOf(line.top);
        // A range is left out when neither end is above 0; a range from 0 to 5 still appears, as
        // "0-5".
        if (value <= 0 && top <= 0) continue;
        const bool isTaoistLife = line.type == A::Max_HP && career == static_cast<int32_t>(Career_Type::Taoist);
        const std::string text = line.top == kNone ? ToText(value) : Format("{0}-{1}", value, top);
        // The colours are put into brackets here, which is why callers pass them bare. A life of
        // 120 ends in "+120", an attack of 5 and 9 in "+5-9".
        lines.push_back(
            Format("[{0}]{1}:[{2}]+{3}", nameColor, isTaoistLife ? "生    值" : line.name, valueColor, text));
    }
    return lines;
}
