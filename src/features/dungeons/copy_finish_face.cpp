/*
 * Shows the result of a dungeon or an arena fight and carries out what the player picks: leave,
 * stay, take the reward once or twice, or try again. Show sorts the map into one of three kinds,
 * sets the buttons to match and starts a countdown that Frame turns into LeaveMap. The handlers
 * that settle the matter set m_leaves to 0, which stops that countdown. Another try runs from
 * Leave through AgainOnClick, guided by the againType that SetTipsLabel worked out last.
 */
#include "features/dungeons/copy_finish_face.h"

#include "config/boss_tables.h"
#include "config/codes.h"
#include "config/settings.h"
#include "features/arena/arena_data.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/dungeons/dungeon_tip.h"
#include "features/dungeons/pve_boss_again_data.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/touch.h"
#include "player/money.h"
#include "scene/scene_helper.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/drop_item.h"
#include "units/fight_outcome.h"

SCRIPT(CopyMapFinishFace,
       (m_outcome, m_againInfos, m_sureBtn, m_againBtn, m_leaveBtn, m_onebutton, m_doublebutton, m_tips, m_countLabel,
        m_cost, m_yuanbaoObj),
       (Click, Leave, oneBtnClick, doubleBtnClick))
SCRIPT(UICopyMapFinishFace, (), ())

namespace {
CopyMapManager& Dungeons() { return CopyMapManager::instance(); }
bool IsOn(std::initializer_list<Map_Type> maps) {
    return std::ranges::find(maps, SceneHelper::s_currentMapType()) != maps.end();
}
}  // namespace

void CopyMapFinishFace::Created() {
    UIPanelControl::Created();
    // The numbers of entries can change while the panel is open, and with them the price and
    // againType.
    Listen(UIEventEnum::CopyMap_RefreshSelete, this, &CopyMapFinishFace::SetTipsLabel);
}

void CopyMapFinishFace::Show() {
    constexpr int32_t kChooses = 60;
    UIPanelControl::Show();
    const UArenaData& arena = UArenaData::instance();
    const std::shared_ptr<CopyMap>& dungeon = Dungeons().m_curItem;
    const GlobalVariableDef* global = Helpers::globalVariable();
    const bool isArena = IsOn({Map_Type::FightLand}), isClaimed = IsOn({Map_Type::Copy_Map, Map_Type::PersonBoss});
    // Three kinds of map: the arena can be lost, claimed dungeons offer the reward once or twice,
    // and the rest offer another try. Outside the arena the result counts as won.
    const bool isWon = !isArena || arena.m_currentValue, isAgain = !isArena && !isClaimed;
    const int32_t cost = isClaimed && dungeon ? dungeon->m_info->m_double_reward_cost : 0;

    m_leaveBtn->SetActive(isArena);
    m_sureBtn->SetActive(isAgain);
    m_againBtn->SetActive(isAgain && dungeon);
    m_againInfos->SetActive(isAgain && dungeon);
    m_onebutton->SetActive(isClaimed);
    m_doublebutton->SetActive(cost > 0);
    m_cost->SetText(ToText(cost));
    SetTipsLabel();
    if (isArena)
        m_outcome->Show({.isWon = isWon, .note = arena.m_currentplayername, .spoils = arena.MsgReward});
    else
        m_outcome->Show(
            {.note = Dungeons().m_copyMapName, .facts = Dungeons().Facts(), .spoils = Dungeons().m_luckyRewards});
    // Claimed dungeons give 60 seconds to choose, others the configured wait. Without the global
    // settings that wait is 0, and the next Frame leads the player out.
    m_leaves = Helpers::serverTime() + (isClaimed ? kChooses : global ? global->m_pVE_wait_time : 0);
    // The time left is never negative, so -1 makes the first Frame write the text.
    m_shown = -1;
}

void CopyMapFinishFace::Hide() {
    UIPanelControl::Hide();
    // The question's callbacks act on this panel, so it mustn't outlast it on the screen.
    UICommonHint::TakeBack(m_question);
}

// Whether there is another try, and what it costs: at midnight one is free again.
void CopyMapFinishFace::SetTipsLabel() {
    constexpr int32_t kFree = 301802001, kBuy = 301802002, kNone = 301802003, kBoundGold = 80000011;
    if (!Dungeons().m_curItem) return;
    const CopyMap& dungeon = *Dungeons().m_curItem;
    const int32_t free = dungeon.m_info->m_free_cd;
    const auto price = dungeon.NextPrice();
    m_yuanbaoObj->Object().SetActive(false);
    Meaning::Set(*m_againBtn, dungeon.m_enterCount < free || !price ? 0 : price->number);
    // With 2 free entries and 3 that can be bought, counts 0 and 1 are free, 2 to 4 are bought,
    // and from 5 on there is none.
    if (dungeon.m_enterCount < free) {
        againType = Again::Free;
        return m_countLabel->SetText(Helpers::Language(kFree, dungeon.m_enterCount, free));
    }
    // A missing price also means no further try, so below this point price may be dereferenced.
    if (dungeon.m_enterCount >= free + dungeon.m_canBuyCount || !price) {
        againType = Again::None;
        return m_countLabel->SetText(Helpers::Language(kNone, dungeon.m_buyCount, std::max(dungeon.m_canBuyCount, 0)));
    }
    againType = Again::Bought;
    m_yuanbaoObj->Object().SetActive(true);
    m_yuanbaoObj->SetSprite(price->item == kBoundGold ? "Bangyuan" : "Yuanbao");
    m_countLabel->SetText(Helpers::Language(kBuy, price->number, dungeon.m_buyCount, dungeon.m_canBuyCount));
}

void CopyMapFinishFace::Frame() {
    constexpr int32_t kLeaves = 30119;
    if (m_leaves == 0) return;
    // Server time may already be past the deadline; the clamp turns that into 0, which leads out.
    const int64_t left = std::max<int64_t>(m_leaves - Helpers::serverTime(), 0);
    // The text is rebuilt when the second changes, not on each frame.
    if (std::exchange(m_shown, left) != left) m_tips->SetText(Helpers::Language(kLeaves, left));
    if (left == 0) LeaveMap();
}

void CopyMapFinishFace::LeaveMap() {
    // Cleared before anything else, so that Frame can't send a second request to leave.
    m_leaves = 0;
    Close();
    DungeonRequests::Leave();
}
void CopyMapFinishFace::Click() {
    // The arena is left at once. Elsewhere the panel closes, the countdown ends and the player
    // stays on the map.
    if (IsOn({Map_Type::FightLand})) return LeaveMap();
    m_leaves = 0;
    Close();
}
void CopyMapFinishFace::oneBtnClick() { LeaveMap(); }
void CopyMapFinishFace::doubleBtnClick() {
    if (!Dungeons().m_curItem) return;
    const Copy_infoDef& dungeon = *Dungeons().m_curItem->m_info;
    // If he can't pay, the panel stays open and the countdown goes on, so the single reward
    // remains within reach.
    if (!Money::CanPay(Currency_Type::Shoe_Type, dungeon.m_double_reward_cost)) return;
    m_leaves = 0;
    Close();
    DungeonRequests::ClaimTwice(dungeon);
}

// ---- Once more

void CopyMapFinishFace::Leave() {
    constexpr int32_t kRareThere = 301802006;
    // He has chosen, so the countdown ends here, before the question about rare drops; he may take
    // his time over it. It doesn't resume if the next steps fail.
    m_leaves = 0;
    m_tips->SetText("");
    // With nothing rare on the ground the question is skipped. Otherwise yes goes on to the next
    // try, and no closes the panel so that he can pick things up.
    if (!DropItemManager::instance().IsRareThere()) return AgainOnClick();
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Question, Helpers::Language(kRareThere), "是",
                                                          {this,
                                                           [this] {
                                                               UICommonHint::Close();
                                                               AgainOnClick();
                                                           }},
                                                          "否", {this, [this] {
                                                                     UICommonHint::Close();
                                                                     Close();
                                                                 }});
    // Taken right after opening, while the number is still that of this question; Hide uses it to
    // withdraw this one and no other.
    m_question = UICommonHint::Number();
}

void CopyMapFinishFace::AgainOnClick() {
    constexpr int32_t kNoneLeft = 301802004, kLeave = 301802005, kDream = 5, kPlain = 1;
    // A copy of the shared pointer, so the dungeon lives on through Close and the calls after it
    // even if the manager moves to another.
    const std::shared_ptr<CopyMap> dungeon = Dungeons().m_curItem;
    if (!dungeon) return;
    if (againType == Again::None) {
        UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice, Helpers::Language(kNoneLeft),
                                                              Helpers::Language(kLeave), {this, [this] {
                                                                                              UICommonHint::Close();
                                                                                              LeaveMap();
                                                                                          }});
        m_question = UICommonHint::Number();
        return;
    }
    // A free try skips the purchase. If BuyEntry returns false, the panel stays open with its
    // countdown already stopped.
    if (againType == Again::Bought && !DungeonTip::BuyEntry(*dungeon)) return;
    const bool isDream = static_cast<Map_Type>(dungeon->m_info->m_mapType) == Map_Type::Dreamland_Map;
    Close();
    PveBossAgainData::instance().GoAgain(dungeon->m_mapID, isDream ? kDream : kPlain);
}
