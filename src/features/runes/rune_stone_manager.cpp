/*
 * Answers questions about the player's runes: which slots are open, what a step costs, what the
 * runes add up to and whether one can rise. The runes are held in m_runes as ids by slot and type,
 * and their data is looked up in the config tables at each call, so nothing worked out here can
 * grow stale. The red dot asks HasReminder, which goes through CanRise to the lowest rune of each
 * slot. An id without a table entry is passed over.
 */
#include "features/runes/rune_stone_manager.h"

#include "config/codes.h"
#include "config/gem_tables.h"
#include "config/settings.h"
#include "features/get_stronger/strong_window.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/red_dots.h"
#include "player/player_data.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

static const RedDotRule s_reminder{XRedDotEnum::RuneStone, Function_Type::SpiritStone_Fun,
                                   [] { return RuneStoneManager::instance().HasReminder(); }};

// Null for a slot or type the player doesn't have. It searches with find and not with [], which
// would add empty entries and can't be used in a const method.
const Soul_infoDef* RuneStoneManager::Find(rune_slot_type slot, int32_t type) const {
    const auto runes = m_runes.find(slot);
    if (runes == m_runes.end()) return nullptr;
    const auto found = runes->second.find(type);
    return found == runes->second.end() ? nullptr : Soul_infoDefManager::instance().GetDataByID(found->second);
}
const Soul_infoDef* RuneStoneManager::Lowest(rune_slot_type slot) const {
    const Soul_infoDef* lowest = nullptr;
    const auto runes = m_runes.find(slot);
    // Both branches yield a map by value, which lives as long as the loop. A slot without runes
    // walks an empty one and gives null.
    for (const auto& [type, id] : runes == m_runes.end() ? Runes() : runes->second) {
        const Soul_infoDef* rune = Soul_infoDefManager::instance().GetDataByID(id);
        // Strictly less, so among equals the first in the map's order stays: levels 3, 2, 2 give
        // the first of the two.
        if (rune && (!lowest || rune->m_level < lowest->m_level)) lowest = rune;
    }
    return lowest;
}

const Soul_unlockDef* RuneStoneManager::SlotOf(rune_slot_type slot) {
    return Soul_unlockDefManager::instance().GetDataByID(static_cast<int32_t>(slot));
}
std::string RuneStoneManager::WhenOpen(const Soul_unlockDef& slot) {
    constexpr int32_t kLevel = 302002006;
    return slot.m_zhuansheng < 1 ? Helpers::Language(kLevel, slot.m_level)
                                 : Format("{0}转{1}级时解锁", slot.m_zhuansheng, slot.m_level);
}
bool RuneStoneManager::GetIsUnLock(rune_slot_type slot, bool show) {
    const Soul_unlockDef* def = SlotOf(slot);
    // A slot without a table entry counts as locked, and nothing is said even with show set.
    if (!def) return false;
    // Both conditions have to hold: for a slot asking m_level 80 and m_zhuansheng 1, a player at
    // level 90 with m_zsLevel 0 is still kept out.
    const bool isOpen = Helpers::level() >= def->m_level && Helpers::playerData().m_zsLevel >= def->m_zhuansheng;
    if (!isOpen && show) Helpers::Say(WhenOpen(*def));
    return isOpen;
}

// From the level of the first slot on.
bool RuneStoneManager::IsOpen() {
    constexpr int32_t kLevel = 302002006;
    const auto slots = Soul_unlockDefManager::instance().data();
    const auto first = std::ranges::min_element(slots, {}, &Soul_unlockDef::m_level);
    // Looks at the level alone, not at m_zhuansheng. An empty table counts as open, so first is
    // valid wherever the message below reads its level.
    const bool isOpen = first == slots.end() || Helpers::level() >= first->m_level;
    if (!isOpen) Helpers::Say(kLevel, first->m_level);
    return isOpen;
}

// ---- What a rune is

StepCost RuneStoneManager::CostOf(const Soul_infoDef& rune) { return StepCost::Read(rune.m_consume); }

void RuneStoneManager::OfferEssence(int32_t item) {
    constexpr int32_t kNormal = 302002002, kSuperior = 302002003, kTooFew = 302002004, kRaise = 302001005, kNo = 70002,
                      kWhere = 901091;
    const std::string question = Helpers::Language(
        kTooFew, Helpers::Language(item == kSuperiorEssence ? kSuperior : kNormal), Helpers::Language(kRaise));
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(
        HintType::Question, Replace(question, "/n", "\n"), Helpers::Language(kNo), &UICommonHint::Close,
        Helpers::Language(kWhere), [] {
            // Everything is closed before UIStrong opens. The other way round, it would be closed
            // along with the rest.
            UIManager::instance().CloseAllUI();
            UICommonHint::Close();
            UIManager::instance().OpenUI<UIStrong>()->SetType(mStrongType::Stone);
        });
}

// The rarest first.
bool RuneStoneManager::Check(const StepCost& cost) {
    constexpr int32_t kBuyQuestion = 300001008, kCoins = 80000001;
    for (const int32_t essence : {kSuperiorEssence, kNormalEssence}) {
        // The comma makes the offer first and then returns false. The first shortage ends the
        // check, so the player sees one question at a time.
        if (StepCost::Held(essence) < cost.NumberOf(essence)) return OfferEssence(essence), false;
    }
    const auto coins = static_cast<int32_t>(cost.NumberOf(kCoins));
    // Coins are looked at only once both essences suffice.
    if (UIHelper::GetBindCoin() >= coins) return true;
    UIHelper::QuickToBuy(ConstDefineDefManager::instance().GetConstInt(ConstDefine::CoinSupplement),
                         Helpers::Language(kBuyQuestion, Helpers::Language(kCoins)), coins, UIHelper::GetBindCoin(),
                         false);
    return false;
}
std::string RuneStoneManager::NameOf(const Soul_infoDef& rune) { return Helpers::Language(rune.m_language); }

std::vector<RuneStoneManager::Bonus> RuneStoneManager::BonusesOf(const Soul_unlockDef& slot, int32_t career) {
    // Careers 1 and 2 have their own column, and any other value reads the third.
    const std::string& rewards = career == 1   ? slot.m_zhanshi_bonus_reward
                                 : career == 2 ? slot.m_fashi_bonus_reward
                                               : slot.m_daoshi_bonus_reward;
    const std::vector<int32_t> levels = TableHelper::GetIntArray(slot.m_bonus_conditions),
                               ids = TableHelper::GetIntArray(rewards);
    std::vector<Bonus> bonuses;
    // Levels and ids belong together by position, up to the shorter list: levels 10, 20, 30 with
    // ids 501, 502 give two bonuses. An id the table doesn't know is left out, without shifting
    // the others.
    for (std::size_t i = 0; i < std::min(levels.size(), ids.size()); ++i) {
        if (const Soul_bonusDef* bonus = Soul_bonusDefManager::instance().GetDataByID(ids[i]))
            bonuses.push_back({levels[i], AttributesOf(*bonus)});
    }
    return bonuses;
}

// Adds up the attributes of the runes in open slots. A locked slot adds nothing even if it holds
// runes, and false keeps the check from telling the player so. What BonusesOf lists isn't part of
// the sum.
AttributeValues RuneStoneManager::Sum() const {
    AttributeValues sum;
    for (const auto& [slot, runes] : m_runes) {
        if (!GetIsUnLock(slot, false)) continue;
        for (const auto& [type, id] : runes) {
            const Soul_infoDef* rune = Soul_infoDefManager::instance().GetDataByID(id);
            for (const auto& [attribute, value] : rune ? AttributesOf(*rune) : AttributeValues())
                sum[attribute] += value;
        }
    }
    return sum;
}
// Follows the same rules as Sum, so a change to which runes count belongs in both.
int32_t RuneStoneManager::Fight() const {
    int32_t sum = 0;
    for (const auto& [slot, runes] : m_runes) {
        if (!GetIsUnLock(slot, false)) continue;
        for (const auto& [type, id] : runes) {
            const Soul_infoDef* rune = Soul_infoDefManager::instance().GetDataByID(id);
            sum += rune ? rune->m_fight : 0;
        }
    }
    return sum;
}

bool RuneStoneManager::CanRise(rune_slot_type slot) const {
    // Only the lowest rune speaks for its slot: if its cost isn't covered, the slot gives no
    // reminder, even when a higher rune could be paid for. A rune with an empty m_consume doesn't
    // count as able to rise, and the cost is read last, after the cheaper tests.
    const Soul_infoDef* lowest = Lowest(slot);
    return lowest && lowest->m_next_id != 0 && !lowest->m_consume.empty() && GetIsUnLock(slot, false) &&
           CostOf(*lowest).IsCovered();
}
bool RuneStoneManager::HasReminder() const {
    // Stops at the first slot that can rise.
    return std::ranges::any_of(m_runes, [this](const auto& each) { return CanRise(each.first); });
}
