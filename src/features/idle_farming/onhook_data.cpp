/*
 * Keeps the client's own count of a rest in the town and works out what it should have earned. The
 * server's word arrives through Init, HasBegun and HasPaid, which set the count and raise
 * OnhookRef when it has changed; between messages OnhookTime goes on counting by the server's
 * clock. Earnings builds on that time, the VIP level and the book in use, and the last methods
 * find such books.
 */
#include "features/idle_farming/onhook_data.h"

#include "combat/main_character_skills.h"
#include "config/settings.h"
#include "config/shop_tables.h"
#include "config/skill_tables.h"
#include "features/vip/vip_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "game/unlock_functions.h"
#include "items/item_manager.h"
#include "player/player_data.h"
#include "ui/ui_manager.h"

namespace {
const Step s_leaveRole{LeaveRole::UIOnhookRewardDataMgr, &UIOnhookRewardDataMgr::Renew};
// On entering, the window comes up by itself only if the function is unlocked and the rest has
// something to collect.
const Step s_enterRole{EnterRole::OnhookRewardWindow, [] {
                           const bool isOpen =
                               UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::OnhookExp_Fun, false);
                           if (isOpen && UIOnhookRewardDataMgr::instance().IsWorthCollecting())
                               UIManager::instance().OpenUI("UIOnhookReward");
                       }};

bool IsBook(const ItemDef& def) {
    return def.m_type == static_cast<int32_t>(ITEM_TYPE::EXPEND_ITEM) && def.m_detailtype == ITEM_DETAIL_TYPE::Buff &&
           def.m_usetype == static_cast<int32_t>(ITEM_USE_TYPE::Buff);
}

// Blows that everybody has from the start can't be practised.
bool IsPractised(const Skill& skill) {
    constexpr int32_t kPlain[] = {100101, 120001, 110000, 120000, 130000};
    return skill.m_isLearn && skill.m_info && !skill.IsPassivitySkill() && !skill.IsFaBaoSkill() &&
           std::ranges::find(kPlain, skill.m_info->m_id) == std::end(kPlain);
}
}  // namespace

// ---- Time

int32_t UIOnhookRewardDataMgr::EarningsInterval() {
    // At least 1, as Earnings divides by it.
    return std::max(ConstDefineDefManager::instance().GetConstInt(ConstDefine::OnhookEarningsRate), 1);
}
int32_t UIOnhookRewardDataMgr::LimitHours() {
    return ConstDefineDefManager::instance().GetConstInt(ConstDefine::OnhookLimitTime);
}
// What the server last told plus what has passed since. A clock that is behind m_countedAt adds
// nothing instead of taking time away. The sum is made in 64 bits and then cut at the limit: with
// 12 hours, 43190 + 60 gives 43200.
int32_t UIOnhookRewardDataMgr::OnhookTime() const {
    const int64_t since = m_IsOnhook ? std::max<int64_t>(Helpers::serverTime() - m_countedAt, 0) : 0;
    return static_cast<int32_t>(std::min<int64_t>(m_counted + since, int64_t{LimitHours()} * 3600));
}

// An answer that was asked for decides either way, and 1 s is enough for it. Unasked news may
// start a rest after a full interval but never ends one. With an interval of 60, level 2 and 30 s:
// asked, it rests; unasked, it stays as it was.
void UIOnhookRewardDataMgr::Init(int32_t time, int32_t level, bool wasAsked) {
    m_isUnsure = false;
    m_counted = time;
    m_countedAt = Helpers::serverTime();
    m_OnhookLevel = level;
    const bool rests = level >= 1 && time >= (wasAsked ? 1 : EarningsInterval());
    if (rests || wasAsked) m_IsOnhook = rests;
    Raise(UIEventEnum::OnhookRef);
}
// Counting starts from 0 at the server's present time. A refusal ends the rest but leaves the
// count alone and raises no event.
void UIOnhookRewardDataMgr::HasBegun(bool isAllowed) {
    m_isUnsure = false;
    m_IsOnhook = isAllowed;
    if (!isAllowed) return;
    m_counted = 0;
    m_countedAt = Helpers::serverTime();
    Raise(UIEventEnum::OnhookRef);
}
// Both are needed: with the rest over, OnhookTime adds nothing more, and with the count at 0
// nothing is left to show.
void UIOnhookRewardDataMgr::HasPaid() {
    m_isUnsure = m_IsOnhook = false;
    m_counted = 0;
    Raise(UIEventEnum::OnhookRef);
}

// ---- Earnings

double UIOnhookRewardDataMgr::VipTimes() {
    const VipDef* vip = VIPHelper::instance().GetDef(Helpers::playerData().m_vipLevel);
    return vip ? vip->m_offline_exp * 0.01 + 1 : 1;
}

// Empty without a row for the level or before there is enough to collect. Otherwise experience
// comes first, then coins, then one entry for each practised skill; a kind that the level doesn't
// pay is left out.
std::vector<UIOnhookRewardDataMgr::Gain> UIOnhookRewardDataMgr::Earnings() const {
    constexpr int32_t kExperience = 80000005, kCoins = 80000001;
    constexpr double kPerSecond = 0.03;  // of the level's experience
    const OfflineExpDef* level = OfflineExpDefManager::instance().GetDataByID(m_OnhookLevel);
    if (!level || !IsWorthCollecting()) return {};
    // The intervals are a fraction here: 90 s at 60 are 1.5, so coins and practice grow between
    // full intervals too. Each number is cut to a whole one only at the end.
    const double seconds = OnhookTime(), intervals = seconds / EarningsInterval(), times = VipTimes();
    std::vector<Gain> gains;
    const auto add = [&](int32_t item, double number) {
        const ItemDef* def = ItemDefManager::instance().GetDataByID(item);
        gains.push_back({def ? def->m_bagicon : "", static_cast<int64_t>(number)});
    };
    if (level->m_expreward > 0) {
        const std::optional<Buff> book = CurBuff();
        // Only full hundreds count: 100 doubles the experience, 99 adds nothing, and neither does
        // a text that can't be read.
        const int32_t more = book ? ReadInt(book->GetBuffDef().m_powerPercent).value_or(0) / 100 : 0;
        add(kExperience, times * (seconds * kPerSecond * level->m_expreward) * (1 + more));
    }
    if (level->m_coinreward > 0) add(kCoins, times * (level->m_coinreward * intervals));
    for (const auto& [key, skill] : MainCharacterSkills::instance().Myskills()) {
        if (!IsPractised(*skill)) continue;
        const auto practice = static_cast<int64_t>(times * (level->m_skillreward * intervals));
        // A skill takes no more than it lacks: with 40 earned and 25 missing, 25 are shown. One
        // that is full isn't listed.
        const int64_t missing = std::max(skill->m_info->m_proficiency - skill->exp, 0);
        if (practice > 0 && missing > 0) gains.push_back({skill->m_info->m_icon, std::min(practice, missing)});
    }
    return gains;
}

// ---- Books

std::optional<Buff> UIOnhookRewardDataMgr::CurBuff() {
    std::optional<Buff> last;
    for (const Buff& buff : MainCharacterBuffs::instance().GetBuffList()) {
        if (buff.GetBuffDef().m_type == "30") last = buff;
    }
    return last;
}
// The book whose buff is running now, or null if none runs or no book gives it. The pointer leads
// into the table, so the caller doesn't own it.
const ItemDef* UIOnhookRewardDataMgr::GetBuffItem() {
    const std::optional<Buff> buff = CurBuff();
    for (const ItemDef& def : ItemDefManager::instance().data()) {
        if (buff && IsBook(def) && def.m_param1 == buff->GetID()) return &def;
    }
    return nullptr;
}
ItemList UIOnhookRewardDataMgr::Books() {
    ItemList books = Helpers::playerData().m_items->GetPackageTypeItem(ITEM_TYPE::EXPEND_ITEM, ITEM_DETAIL_TYPE::Buff,
                                                                       ITEM_USE_TYPE::Buff);
    // The player's own books stay in front. Each kind he lacks is added as a new Item made from
    // its id alone, which is not in his bag.
    for (const ItemDef& def : ItemDefManager::instance().data()) {
        if (IsBook(def) && std::ranges::find(books, def.m_id, &Item::ItemID) == books.end())
            books.push_back(std::make_shared<Item>(def.m_id));
    }
    return books;
}
