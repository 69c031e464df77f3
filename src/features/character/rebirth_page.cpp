/*
 * Shows the page where experience is exchanged for rebirth experience, and that is spent on
 * rebirth levels. Enabled asks the server for the exchange counts and draws at once; the reply
 * comes back through updateCostTime, which draws again. Everything on the page is drawn by
 * updateLevel from the player's data and the tables, so the events only need to call it. The rules
 * for the red dots also work while the page is closed.
 */
#include "features/character/rebirth_page.h"

#include "config/item_tables.h"
#include "config/settings.h"
#include "config/skill_tables.h"
#include "features/mall/mall_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "player/player_watch.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(characterReBirth, (m_CurRLevelLabel, m_CostLabel, m_ExchangeLabel, m_bonus, m_level, m_item, m_offer),
       (LevelUp, Exchange, BuyFirst, BuySecond))

namespace {
constexpr int32_t kLevel = 304504001, kCost = 304504002, kGain = 304504003;

// What a rise costs stands in the row of the level it leads to, so level 2 reads row 3. Null means
// there is no higher level.
const ZhuanshengAttDef* StepAfter(int32_t level) { return ZhuanshengAttDefManager::instance().GetDataByID(level + 1); }
bool CanRise() {
    const PlayerData& player = Helpers::playerData();
    const ZhuanshengAttDef* next = StepAfter(player.m_zsLevel);
    return next && player.m_zsExp >= next->m_useZSExp;
}
const RedDotRule s_rebirth{XRedDotEnum::Rebirth, Function_Type::ZhuanSheng_Lv_Fun, &CanRise};
const RedDotRule s_role{XRedDotEnum::RoleRebirth, {XRedDotEnum::Rebirth}};
// The dot depends on the rebirth level and its experience, so a change of either has to check it
// again.
void LookAgain() { XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::Rebirth); }
const PlayerWatch s_level{Property_Type::ZSLevel, &LookAgain}, s_exp{Property_Type::ZSExp, &LookAgain};

// Green if there is enough, red if not. It only opens the colour; the closing mark has to be in
// the text the result is put into.
std::string Marked(bool isEnough) { return isEnough ? "[53E818FF]" : "[B30405FF]"; }

// "1", the level with three digits, the number of the exchange with two.
const ZhuanshengExpDef* ExchangeRow(int32_t level, int32_t time) {
    // Level 81 and the first exchange give "1", "081" and "01", so row 108101. A number that is
    // already long enough is left as it is, never cut.
    const auto padded = [](int32_t number, std::size_t digits) {
        const std::string text = ToText(number);
        return std::string(digits > text.size() ? digits - text.size() : 0, '0') + text;
    };
    const auto id = ReadInt("1" + padded(level, 3) + padded(time, 2));
    return id ? ZhuanshengExpDefManager::instance().GetDataByID(*id) : nullptr;
}

// Attack, defence, life, dodge and hit, as the player's class fights.
std::vector<std::string> BonusOf(const ZhuanshengAttDef* def) {
    using enum Attribute_Type;
    // The text lists pairs such as "3,20;4,35", a type and its value. A pair without a comma is
    // skipped, and of two with the same type the later one counts.
    std::map<int32_t, int32_t> values;
    for (const std::string& pair : Split(def ? def->m_prop : "", ';')) {
        const std::vector<std::string> parts = Split(pair, ',');
        if (parts.size() > 1) values[ReadInt(parts[0]).value_or(0)] = ReadInt(parts[1]).value_or(0);
    }
    // A type that isn't listed is added as 0 by the map, so without a row every value reads "0"
    // instead of failing.
    const auto text = [&](Attribute_Type type) { return ToText(values[static_cast<int32_t>(type)]); };
    // Class 1 shows physical attack and defence, class 2 magical ones. Any other class has its own
    // attack but shares the magical defence.
    const int32_t career = Helpers::playerInfo().m_career;
    const std::string attack = career == 1   ? text(Min_PhyAttack) + "-" + text(Max_PhyAttack)
                               : career == 2 ? text(Min_MagAttack) + "-" + text(Max_MagAttack)
                                             : text(Min_TasAttack) + "-" + text(Max_TasAttack);
    // The order is that of the lines in m_bonus, which updateLevel fills by index.
    return {attack, text(career == 1 ? Phy_Defen : Mag_Defen), text(Max_HP), text(Lose_Rata), text(Hit_Rate)};
}
}  // namespace

void characterReBirth::Created() {
    Listen(UIEventEnum::MainPlayerZSLevelExpChange, this, &characterReBirth::updateLevel);
    Listen(UIEventEnum::UpdateZSLevelUp, this, &characterReBirth::updateLevel);
    Listen(UIEventEnum::MainHeadLevelInfoChange, this, &characterReBirth::LevelChange);
    Listen(UIEventEnum::UpdateCostTime, this, &characterReBirth::updateCostTime);
}

void characterReBirth::Enabled() {
    // The answer comes later, so the page is first drawn with the counts known until now.
    RebirthRequests::Info();
    ShowOffers();
    updateLevel();
}

void characterReBirth::LevelChange(int32_t) {
    // A hidden page needn't ask, since Enabled does so when it is opened again.
    if (Object().IsActive()) RebirthRequests::Info();
}

void characterReBirth::updateCostTime(std::vector<int32_t> times) {
    // The row wanted is that of the next exchange: after 3 at this level it is the fourth.
    m_costtime = At(times, 0) + 1;
    // With a limit of 10 and 8 used in all, 2 are left.
    m_lefttimes = ConstDefineDefManager::instance().GetConstInt(ConstDefine::ZhuanshengMaxCount) - At(times, 1);
    updateLevel();
}

void characterReBirth::updateLevel() {
    constexpr int32_t kLowest = 80;
    const PlayerData& player = Helpers::playerData();
    const int32_t level = Helpers::level();
    m_CurRLevelLabel->SetText(Helpers::Language(kLevel) + ToText(player.m_zsLevel));
    m_level->Set(ToText(level), "");
    const ZhuanshengExpDef* exchange = ExchangeRow(level, m_costtime);
    // Cleared first, so no old gain stays when there is no row for this level and exchange.
    m_ExchangeLabel->SetText("");
    if (exchange) {
        // An exchange that costs more experience than the player has takes a level. At 81 with 500
        // of 800 needed he falls to 80, but from 80 he can't fall further.
        const bool falls = level != kLowest && player.m_info->m_exp < exchange->m_useExp;
        // falls counts as 1 when true, so the second number is the level after the exchange.
        m_level->Set(int64_t{level}, int64_t{level} - falls);
        m_ExchangeLabel->SetText(
            Helpers::Language(kGain, exchange->m_getXiuwei, Marked(m_lefttimes >= 1) + ToText(m_lefttimes)));
    }

    const ZhuanshengAttDef* next = StepAfter(player.m_zsLevel);
    const auto now = BonusOf(ZhuanshengAttDefManager::instance().GetDataByID(player.m_zsLevel));
    // At the highest level there is nothing to compare with, so as many empty texts are used and
    // the loop stays in range.
    const auto then = next ? BonusOf(next) : std::vector<std::string>(now.size());
    for (std::size_t i = 0; i < now.size(); ++i) At(m_bonus, i)->Set(now[i], then[i]);
    m_CostLabel->SetText(next ? Helpers::Language(kCost,
                                                  Marked(player.m_zsExp >= next->m_useZSExp) + ToText(player.m_zsExp),
                                                  next->m_useZSExp)
                              : "已达最高转生等级");
    Raise(UIEventEnum::GiftShopItemRefresh, GiftShopItemType::ReLive);
}

void characterReBirth::LevelUp() { RebirthRequests::LevelUp(); }
void characterReBirth::Exchange() { RebirthRequests::Exchange(); }

// ---- What the mall offers for it

void characterReBirth::ShowOffers() {
    // m_itemdef, m_item and m_offer share one index, which Buy relies on: offer 0 is the one in
    // the first cell.
    m_itemdef.clear();
    for (const auto& offer : MallManager::instance().GetMallItem(MallType::Gold)) {
        // No more offers are taken than there are cells, and those without an item row are passed
        // over.
        if (m_itemdef.size() < m_item.size() && offer->m_def && offer->m_def->m_usetype == ITEM_USE_TYPE::ZSExp)
            m_itemdef.push_back(offer);
    }
    for (std::size_t i = 0; i < m_item.size(); ++i) {
        // Cells beyond the last offer are hidden, not left with an old one.
        m_offer[i]->SetActive(i < m_itemdef.size());
        if (i >= m_itemdef.size()) continue;
        m_item[i]->Set(std::make_shared<PropData>(m_itemdef[i]->m_itemID, 1, false));
        m_item[i]->SetSellNum(ToText(m_itemdef[i]->m_sellPrice));
    }
}

void characterReBirth::Buy(std::size_t index) {
    // An index without an offer does nothing, as when the mall has only one to show.
    if (index < m_itemdef.size()) MallManager::Buy(*m_itemdef[index]);
}
