/*
 * Decides which worn piece an item is measured against and which verbs stand beside its card.
 * VerbsOf depends on m_CurrentStyle, which the panel sets beforehand: it asks InStore first and
 * falls back to the codes in the item's own ShowType. Verbs work on the item handed to them at the
 * press, not on the one they were built for. The comparison treats bracelets and rings apart,
 * since two of them can be worn at once.
 */
#include "features/item_card/goods_tips_manager.h"

#include "features/guild/guild_info.h"
#include "features/guild_warehouse/guild_ware_house_requests.h"
#include "features/item_card/goods_tips.h"
#include "features/treasure_hunt/lottery_requests.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "items/equip_ments.h"
#include "items/item_requests.h"
#include "player/player_data.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

static const Step s_leaveRole{LeaveRole::GoodsTipsManager, &GoodsTipsManager::Renew};

namespace {
// Text ids for Helpers::Language; the two verbs written out further down have none here.
constexpr int32_t kWear = 800011, kTakeOff = 800012, kUse = 800023, kUseSeveral = 800024, kQuickSlot = 800025,
                  kShow = 800026, kShare = 800027, kDecompose = 800028, kSell = 800029, kStore = 800031,
                  kTakeOut = 800032, kDestroy = 30042, kDestroyQuestion = 800001742, kUpgrade = 50016,
                  kStrengthen = 90006;

struct Pair {
    std::shared_ptr<Item> right, left;
};
// No value means that the slot is not a paired one. That differs from a Pair whose sides are both
// null, where the player wears neither piece.
std::optional<Pair> WornPair(const Item& item) {
    const EquipMents& worn = *Helpers::playerData().m_equips;
    switch (static_cast<EquipSlot>(item.Equipment())) {
        case EquipSlot::Bracelet:
            return Pair{worn.GetEquipMentItem(EquipPart::RightBracelet),
                        worn.GetEquipMentItem(EquipPart::LeftBracelet)};
        case EquipSlot::Ring:
            return Pair{worn.GetEquipMentItem(EquipPart::RightRing), worn.GetEquipMentItem(EquipPart::LeftRing)};
        default: return std::nullopt;
    }
}
}  // namespace

std::shared_ptr<Item> GoodsTipsManager::CheckCompareItem(const Item& item) {
    const std::optional<Pair> pair = WornPair(item);
    if (!pair) return Helpers::playerData().m_equips->GetEquipMentItem(item.Equipment());
    // With one side worn, that piece is the answer; with none, left is null and so is the result.
    if (!pair->right || !pair->left) return pair->right ? pair->right : pair->left;
    return CompareRightLeftItem(pair->right, pair->left, item);
}

std::shared_ptr<Item> GoodsTipsManager::NewItemCheckCompare(const Item& item) {
    const std::optional<Pair> pair = WornPair(item);
    // While one side of a pair is free, a new piece pushes nothing out, so there is nothing to
    // compare. Other slots give the same answer as CheckCompareItem.
    return pair && (!pair->right || !pair->left) ? nullptr : CheckCompareItem(item);
}

const std::shared_ptr<Item>& GoodsTipsManager::CompareRightLeftItem(const std::shared_ptr<Item>& right,
                                                                    const std::shared_ptr<Item>& left,
                                                                    const Item& item) {
    // Gives the weaker piece if the item beats it, otherwise the stronger. With right 100 and left
    // 80, an item of 90 gets left, which it could replace, and one of 70 gets right. The result
    // refers to one of the arguments, so a caller must copy it before they go, as CheckCompareItem
    // does by returning a value.
    const int32_t ofRight = right->Fighting(), ofLeft = left->Fighting();
    if (ofRight == ofLeft) return left;
    const bool beatsWeaker = item.Fighting() > std::min(ofRight, ofLeft);
    return (ofRight < ofLeft) == beatsWeaker ? right : left;
}

// ---- The verbs

GoodsTipsManager::Verbs GoodsTipsManager::GetIetmBtnState(const Item& item) const {
    using Tips = GoodsTipsManager;
    const bool isWorn = m_CurrentStyle == ShowGoodTipsType::SHOW_EQUIP;
    const bool isCarried = m_CurrentStyle == ShowGoodTipsType::SHOW_PACKAGE;
    const auto equip = [](const std::shared_ptr<Item>& piece) { instance().EquipBtnCallBack(piece); };
    Verbs verbs;
    const auto add = [&](std::string name, decltype(GoodsTipsBtn::OnClick) action) {
        verbs.push_back({std::move(name), std::move(action)});
    };
    // Verbs keep the order of the codes, which VerbsOf later rearranges. A code that is not a
    // number reads as 0 and, like an unknown one, adds nothing.
    for (const std::string& code : item.ShowType()) {
        switch (ReadInt(code).value_or(0)) {
            case 1:
                // Putting on and taking off share one action; only the name differs. In other
                // styles the code adds no verb.
                if (isWorn || isCarried) add(Helpers::Language(isWorn ? kTakeOff : kWear), equip);
                break;
            case 2: add(Helpers::Language(kUse), &Tips::UseCallBack); break;
            case 3: add(Helpers::Language(kUseSeveral), &Tips::UseTenBtnCallBack); break;
            case 4: add(Helpers::Language(kQuickSlot), &Tips::JoinOneCallBack); break;
            case 5: add(Helpers::Language(kShow), &Tips::ShowBtnCallBack); break;
            case 6: add(Helpers::Language(kShare), &Tips::ShowBtnCallBack); break;
            case 7:
                if (!isWorn) add(Helpers::Language(kDecompose), &Tips::RecaverBtnCallBack);
                break;
            case 8:
                if (!isWorn) add(Helpers::Language(kSell), &Tips::SellBtnCallBack);
                break;
            case 9:
                if (isWorn) break;
                // Until the ball is full the verb has no action, which the panel shows as a
                // disabled button.
                if (item.LuckValue() >= item.Param2())
                    add("领取", &Tips::GoToExpBall);
                else
                    add("领取", nullptr);
                break;
            case 10: add("开启", &Tips::GoToOpen); break;
            default: break;
        }
    }
    return verbs;
}

GoodsTipsManager::Verbs GoodsTipsManager::InStore(ShowGoodTipsType style) {
    // Wraps an action so that the card closes right after it.
    const auto verb = [](int32_t name, decltype(GoodsTipsBtn::OnClick) action) {
        return GoodsTipsBtn{Helpers::Language(name), [action](const std::shared_ptr<Item>& item) {
                                action(item);
                                UIManager::instance().CloseUI<UIGoodsTips>();
                            }};
    };
    switch (style) {
        case ShowGoodTipsType::SHOW_WHPUT:
            return {verb(kStore, [](const auto& item) { ItemRequests::ToWarehouse(item->PackagePos()); })};
        case ShowGoodTipsType::SHOW_WHGET:
            return {verb(kTakeOut, [](const auto& item) { ItemRequests::ToBag(item->PackagePos()); })};
        case ShowGoodTipsType::SHOW_LOTTERYWHGET:
            return {verb(kTakeOut, [](const auto& item) { LotteryRequests::TakeOut(*item); })};
        case ShowGoodTipsType::SHOW_GUILDWHPUT:
            return {verb(kStore, [](const auto& item) { GuildWareHouseRequests::Store(item->PackagePos()); })};
        case ShowGoodTipsType::SHOW_GUILDWHGET: {
            Verbs verbs{{Helpers::Language(kTakeOut), [](const std::shared_ptr<Item>& item) {
                             // Not built with the helper above, because the card has to stay open
                             // when the bag has no room for one more item.
                             if (Helpers::BagIsFull(1, true)) return;
                             GuildWareHouseRequests::TakeOut(item->ID());
                             UIManager::instance().CloseUI<UIGoodsTips>();
                         }}};
            if (GuildInfo::instance().checkLeagueLeader()) {
                // The card closes as soon as the question is asked, so the answer keeps a copy of
                // the id instead of relying on the item.
                verbs.push_back(verb(kDestroy, [](const auto& item) {
                    UIHelper::Ask(Helpers::Language(kDestroyQuestion, item->ColoredName()),
                                  [id = item->ID()] { GuildWareHouseRequests::Remove({id}); });
                }));
            }
            return verbs;
        }
        // An empty list tells VerbsOf that the style is not a store.
        default: return {};
    }
}

GoodsTipsManager::Verbs GoodsTipsManager::VerbsOf(const Item& item) const {
    using enum ShowGoodTipsType;
    const bool isEquipment = item.GetItemType() == ITEM_TYPE::EQUIP_ITEM;
    if (m_CurrentStyle == SHOW_COMPER) return {};
    // Other kinds of item go on in these two styles and get the verbs of their own codes.
    if (isEquipment && (m_CurrentStyle == SHOW_NOTHING || m_CurrentStyle == SHOW_SMRITIPREVIEW)) return {};
    if (Verbs inStore = InStore(m_CurrentStyle); !inStore.empty()) return inStore;
    Verbs verbs = GetIetmBtnState(item);
    if (m_CurrentStyle == SHOW_EQUIP) {
        const bool isMedal = item.Equipment() == EquipSlot::Medal;
        // Goes in front, because the first verb lands on the panel's main button. Medals are
        // upgraded where other worn pieces are strengthened, but both use the same action.
        verbs.insert(verbs.begin(), {Helpers::Language(isMedal ? kUpgrade : kStrengthen),
                                     [](const std::shared_ptr<Item>& piece) { instance().OnClickGoToForge(piece); }});
    }
    // The first verb keeps its place and the others turn round: A, B, C, D becomes A, D, C, B.
    // With two there is nothing to turn.
    if (verbs.size() > 2) std::reverse(verbs.begin() + 1, verbs.end());
    return verbs;
}
