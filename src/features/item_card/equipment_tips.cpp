/*
 * Offers the player one thing at a time: a piece to put on, a stack to use or sell, a book to
 * learn from, or a skill to put in a slot. UIEquipmentTips keeps the queue and the current offer;
 * UIEquipmentTipsControl draws it and takes the touches. A new node goes through AddNode to Next,
 * which drops what IsWorthIt refuses and shows the first that passes. The handlers send their
 * request and then call Next, so they have to read what they need from the offer before that.
 */
#include "features/item_card/equipment_tips.h"

#include "combat/main_character_skills.h"
#include "config/skill_tables.h"
#include "features/item_card/goods_tips_manager.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/unlock_functions.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "net/pending_requests.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/world/bodies.h"
#include "platform/world/camera.h"
#include "player/player_data.h"
#include "player/player_watch.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"
#include "units/unit_records.h"

SCRIPT(UIEquipmentTips, (), ())
SCRIPT(UIEquipmentTipsControl,
       (m_go, m_FightUp, m_EquipButton, m_UseButton, m_SellButton, m_SkillLearnBtn, m_SkillAutoSetBtn, m_skill, m_name,
        m_sp, m_qua),
       (Equip, NormalUseBtnOnClick, SellOnClick, SkillLearnOnClick, SkillAutoOnClick, SetSkill, Close))

namespace {
using Node = QuickItemNode;

const ItemManager& Bag() { return *Helpers::playerData().m_items; }
UIEquipmentTips& Panel() { return Need(UIManager::instance().GetUI<UIEquipmentTips>()); }

// Things in the bag may fit now.
const PlayerWatch s_level{Property_Type::Level, [](int64_t level) {
                              const int32_t career = Helpers::playerInfo().m_career;
                              for (const auto& item : Bag().GetPackageCareerItem(career)) {
                                  ItemManager::CheckItemCanEquip(item);
                              }
                              for (const auto& book : Bag().GetPackageCareerSkillItem(career)) {
                                  // A book for exactly the new level passes.
                                  if (book->UseLevel() > level) continue;
                                  UIManager::instance().OpenUI<UIEquipmentTips>()->SetSkillLearn(book);
                              }
                          }};

// By hand, while the offer waited.
bool IsInSlot(int32_t skill) {
    // A slot index of -1 means that the skill is known but sits in no slot.
    const auto known = MainCharacterSkills::instance().Find(skill);
    return known && known->m_slotIndex != -1;
}

void Report(const EventKey<ReportEventManager, void(int64_t, int32_t, int32_t, std::string)>& key, int32_t id,
            const char* what) {
    const GamePlayerInfo& player = Helpers::playerInfo();
    Raise(key, player.m_ID, player.m_career, id, what);
}
}  // namespace

// ---- The queue

template <class Same>
bool UIEquipmentTips::IsKnown(Same same) const {
    // m_QuickItem keeps the last offer after it is over, so it counts only while something is
    // showing. When nothing shows, the queue is empty too, because Next stops at a good offer or
    // at the end.
    return m_isShowing && (same(m_QuickItem) || std::any_of(m_QuickItemList.begin(), m_QuickItemList.end(), same));
}

// Compares the kind and not the single item, so two equal swords make one offer. The old piece
// given here is provisional: IsWorthIt looks for it again when the offer's turn comes.
void UIEquipmentTips::SetEquip(const std::shared_ptr<Item>& old, const std::shared_ptr<Item>& newItem) {
    const auto isSame = [&](const Node& node) {
        return node.m_newItem && node.m_newItem->ItemID() == newItem->ItemID();
    };
    if (!IsKnown(isSame)) AddNode({Node::EQUIPITEM, newItem, old});
}

// A stack that grows is offered once, also when that offer was the last one and is over.
void UIEquipmentTips::SetItem(const std::shared_ptr<Item>& newItem) {
    const auto isSame = [&](const Node& node) { return node.m_newItem && node.m_newItem->ID() == newItem->ID(); };
    if (isSame(m_QuickItem)) {
        // The newer item carries the grown number, which Refresh then draws.
        m_QuickItem.m_newItem = newItem;
        Refresh();
    } else if (!IsKnown(isSame) && newItem->UseFunction() >= 1 && newItem->UseFunction() <= 2) {
        // Use function 1 is offered for use and 2 for sale; other values make no offer.
        AddNode({newItem->UseFunction() == 1 ? Node::USEITEM : Node::SELLITEM, newItem, nullptr});
    }
}

void UIEquipmentTips::SetSkillLearn(const std::shared_ptr<Item>& book) {
    // A book may teach several skills. With 11 and 12, the node for 11 waits in the queue and
    // already holds this book, so 12 adds no second offer.
    for (const auto& skill : MainCharacterSkills::instance().CanUseSkillBookList(book->ItemID())) {
        if (!skill->m_info) continue;
        const int32_t skillId = skill->m_info->m_id;
        const auto isSame = [&](const Node& node) {
            // A node without an item is one for a slot, so there the skill itself is compared.
            return node.m_newItem ? node.m_newItem->ItemID() == book->ItemID() : node.m_SkillId == skillId;
        };
        if (!IsKnown(isSame)) AddNode({Node::SKILLITEM, book, nullptr, skillId});
    }
}

// Doesn't look for duplicates. A second node for the same skill is dropped by IsWorthIt once the
// skill has its slot.
void UIEquipmentTips::SetSkillIdx(int32_t skillId) { AddNode({Node::SKILLIDX, nullptr, nullptr, skillId}); }

void UIEquipmentTips::AddNode(QuickItemNode node) {
    m_QuickItemList.push_back(std::move(node));
    // While an offer shows, the new node just waits for its turn.
    if (!m_isShowing) Next();
}

// Moves on to the next offer that still makes sense. The item that was just dealt with is
// remembered, as IsWorthIt needs it to judge the next piece.
void UIEquipmentTips::Next(const std::shared_ptr<Item>& done) {
    m_preItem = done;
    // Cleared first, or the loop below wouldn't start.
    m_isShowing = false;
    while (!m_isShowing && !m_QuickItemList.empty()) {
        m_QuickItem = std::move(m_QuickItemList.front());
        m_QuickItemList.pop_front();
        m_isShowing = IsWorthIt(m_QuickItem);
    }
    // With nothing left to compare, the item is let go.
    if (!m_isShowing) m_preItem = nullptr;
    Refresh();
}

// Also finds the worn piece that an offered one has to beat now.
bool UIEquipmentTips::IsWorthIt(QuickItemNode& node) const {
    // The item may have been sold, used or put on while its offer waited. Nodes for a slot have no
    // item and pass.
    if (node.m_newItem && !Bag().GetPackageItemByID(node.m_newItem->ID())) return false;
    if (node.m_SkillId && !SkillDefManager::instance().GetDataByID(node.m_SkillId)) return false;
    if (node.m_Type == Node::SKILLIDX) return !IsInSlot(node.m_SkillId);
    if (node.m_Type != Node::EQUIPITEM) return true;
    const Item& item = *node.m_newItem;
    node.m_old = GoodsTipsManager::NewItemCheckCompare(item);
    // An item that is put on leaves the bag, so one that is still there is waiting for the answer.
    const bool isJustPutOn = m_preItem && Bag().GetPackageItemByID(m_preItem->ID());  // the server hasn't answered yet
    if (isJustPutOn && m_preItem->Equipment() == item.Equipment()) {
        const bool isPaired = item.Equipment() == EquipSlot::Ring || item.Equipment() == EquipSlot::Bracelet;
        // Rings and bracelets have two places. If no worn piece was found to beat, the second ring
        // of a pair can still go on beside the first. In other slots the piece just put on is the
        // one to beat.
        if (node.m_old || !isPaired) node.m_old = m_preItem;
    }
    // With 100 worn and 150 just sent, a piece of 130 is refused, as it would push out the better
    // one. Equal strength isn't offered either, but an empty place takes whatever comes.
    return !node.m_old || item.Fighting() > node.m_old->Fighting();
}

void UIEquipmentTips::LookAgain() {
    // Even when the offer stays, IsWorthIt has brought its m_old up to date, and Equip relies on
    // that.
    if (m_isShowing && !IsWorthIt(m_QuickItem)) Next();
}

std::shared_ptr<Item> UIEquipmentTips::CheckShowingItem() {
    // Equip and Sell name the item by its position in the bag, which a sort may change. The offer
    // stays, so the player can touch again.
    if (ItemRequests::IsSorting()) return SayTooFast(), nullptr;
    const std::shared_ptr<Item> shown = m_isShowing ? m_QuickItem.m_newItem : nullptr;
    if (!shown) return nullptr;
    // Taken anew from the bag, because position and number may differ from those at the time of
    // the offer.
    std::shared_ptr<Item> item = Bag().GetPackageItemByID(shown->ID());
    // For use, another stack of the same kind does as well. A piece to put on or to sell has to be
    // the very one that was offered.
    if (!item && m_QuickItem.m_Type == Node::USEITEM) item = Bag().GetPackageItemByConID(shown->ItemID());
    if (!item) {
        Helpers::Say(303701003);
        // The offer is void, so the next one comes up. The caller gets null and has to stop there.
        Next();
    }
    return item;
}

void UIEquipmentTips::Refresh() {
    UIEquipmentTipsControl* control = MeshController();
    // No control exists before the layout is loaded; Loaded calls Refresh again for offers that
    // came earlier.
    if (!control) return;
    if (m_isShowing)
        control->Show(m_QuickItem);
    else
        control->HideBody();
}

void UIEquipmentTips::Loaded(bool success, SceneObject* layout) {
    UIPanelBase::Loaded(success, layout);
    Refresh();
}

void UIEquipmentTips::Hide() {
    UIPanelBase::Hide();
    // Waiting offers are lost with the panel, which keeps the rule that nothing waits while
    // nothing shows.
    m_QuickItemList.clear();
    m_isShowing = false;
    Refresh();
}

// ---- What is seen and touched

// A double touch on the last offer isn't meant for the next one, and nobody asks before a sale.
void UIEquipmentTipsControl::HideBody() {
    m_go->SetActive(false);
    // 0 means that nothing is offered; Show puts the id of the item or skill here.
    Meaning::Set(Object(), 0);
}

void UIEquipmentTipsControl::Show(const QuickItemNode& node) {
    m_EquipButton->SetActive(node.m_Type == Node::EQUIPITEM);
    m_UseButton->SetActive(node.m_Type == Node::USEITEM);
    m_SellButton->SetActive(node.m_Type == Node::SELLITEM);
    m_SkillLearnBtn->SetActive(node.m_Type == Node::SKILLITEM);
    m_SkillAutoSetBtn->SetActive(node.m_Type == Node::SKILLIDX);
    // The mark for a gain in strength needs a worn piece to compare with, so an empty place shows
    // none.
    m_FightUp->SetActive(node.m_Type == Node::EQUIPITEM && node.m_old);
    const Item* item = node.m_newItem.get();
    const SkillDef* skill = node.m_SkillId ? SkillDefManager::instance().GetDataByID(node.m_SkillId) : nullptr;
    // A node for a book has both item and skill: the picture comes from the book, the name below
    // from the skill.
    m_sp->SetSprite(item ? item->Icon() : skill ? skill->m_icon : "");
    m_qua->SetSprite(item ? Helpers::GetQualityIconName(item->Quality(), static_cast<int32_t>(item->EquipStartID()))
                          : "");
    std::string name = skill ? skill->m_name : item ? item->ColoredName() : "";
    // A stack of 5 gets "x5" behind its name. A book named after its skill gets no number.
    if (!skill && item && item->number() > 1) name = Format("{0}[ffffff]x{1}", name, item->number());
    m_name->SetText(name);
    m_skill->SetActive(skill != nullptr);
    m_go->SetActive(true);
    Meaning::Set(Object(), item ? item->ID() : node.m_SkillId);
}

// It came by itself, the dialogs and the chat at the player's wish.
bool UIEquipmentTipsControl::IsInTheWay() const {
    constexpr float kFar = 500;
    const Camera& screen = *UIRootInstrance::instance()->UICamera;
    const Vector4 edges = Need(m_go->Get<Widget>()).Edges();
    // Tries three points at half height: the left edge, the middle and the right edge. With edges
    // at -100 and 100 these are -100, 0 and 100.
    for (const float x : {edges.x, (edges.x + edges.z) / 2, edges.z}) {
        const Vector3 place = screen.WorldToScreen(m_go->World().Point({x, (edges.y + edges.w) / 2, 0}));
        for (const RayHit& hit :
             CastRayForAll(screen.ScreenRay({place.x, place.y}), kFar, 1 << UIRootInstrance::kLayer)) {
            const auto* panel = hit.object->GetAbove<IUIPanel>();
            // Panels that stay out of the depth order don't count, nor does this one itself.
            if (panel && panel->misJoinDepthManage() && panel != &Panel()) return true;
        }
    }
    return false;
}

void UIEquipmentTipsControl::Frame() {
    const QuickItemNode* offered = Panel().Offered();
    // The list of functions takes its place meanwhile.
    const bool isFree = offered && !UIRootInstrance::instance()->bIsBottomFlag && !IsInTheWay();
    // Just hides the body. The offer stays current, and the next line brings it back in a later
    // frame when the place is free.
    if (m_go->IsActiveSelf() && !isFree) HideBody();
    if (!m_go->IsActiveSelf() && isFree) Show(*offered);
    // Comes last, because LookAgain may move on to another offer, and the one read above would
    // then be outdated.
    if (m_seen.IsOld()) Panel().LookAgain();
}

void UIEquipmentTipsControl::Close() { Panel().Next(); }

void UIEquipmentTipsControl::Equip() {
    const std::shared_ptr<Item> item = Panel().CheckShowingItem();
    if (!item) return;
    const GamePlayerInfo& player = Helpers::playerInfo();
    // A refusal for career or sex leaves the offer where it is.
    if (!item->FitsCareer(player.m_career)) return Helpers::Say(70080);
    if (!item->FitsSex(player.m_sex)) return Helpers::Say(100101001);
    const std::shared_ptr<Item> old = Panel().Offered()->m_old;
    const EquipMents& worn = *Helpers::playerData().m_equips;
    // The piece to be replaced decides which of two paired places is meant; without one, 0 is
    // passed as its id.
    const EquipPart part = worn.GetEquipMent(item->Equipment(), old ? old->ID() : 0);
    if (!old && ItemRequests::IsPuttingOn(part)) return SayTooFast();  // once that is worn, it may be the better one
    ItemRequests::Equip(item->PackagePos(), part);
    Report(ReportEventEnum::QuickEquip, item->ItemID(), "QuickEquip");
    // Handing over the item lets IsWorthIt count it as worn before the server answers.
    Panel().Next(item);
}

void UIEquipmentTipsControl::NormalUseBtnOnClick() {
    const std::shared_ptr<Item> item = Panel().CheckShowingItem();
    if (!item) return;
    // Uses the whole stack at once.
    Helpers::SendUseItemMsg(*item, item->number());
    Panel().Next(item);
}

void UIEquipmentTipsControl::SellOnClick() {
    const std::shared_ptr<Item> item = Panel().CheckShowingItem();
    if (!item) return;
    // If the coins would overflow, nothing is sold, but the offer is over all the same.
    if (!Helpers::BindCoinOverflowCheck(item->SellValue(), item->number())) {
        ItemRequests::Sell(item->PackagePos(), item->number());
    }
    Panel().Next(item);
}

void UIEquipmentTipsControl::SkillLearnOnClick() {
    // A copy, so that the node stays whole whatever happens to the queue.
    const QuickItemNode node = Need(Panel().Offered());
    if (UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Skill_Fun, true)) {
        MainCharacterSkills::SendLevelUpSkill(node.m_SkillId);
        Report(ReportEventEnum::QuickSkill, node.m_SkillId, "QuickSkill");
    }
    // Also reached when the skill function is still locked; the offer isn't kept for later.
    Panel().Next(node.m_newItem);
}

void UIEquipmentTipsControl::SkillAutoOnClick() {
    const int32_t skillId = Need(Panel().Offered()).m_SkillId;
    MainCharacterSkills& skills = MainCharacterSkills::instance();
    // A 0 in the list is a free slot.
    const auto free = std::find(skills.Slots().begin(), skills.Slots().end(), 0);
    // With no free slot, or if the skill got one meanwhile, nothing is sent and the offer just
    // ends.
    if (free != skills.Slots().end() && !IsInSlot(skillId)) {
        const auto slot = static_cast<int32_t>(free - skills.Slots().begin());
        MainCharacterSkills::SendSetSkill(skillId, slot);
        Raise(UIEventEnum::GuideSkillSlot, true);
        // Entered here without waiting for the server, so the next skill finds another slot. With
        // slots 5, 0, 0, the first skill goes to index 1 and the next one to 2.
        skills.SetSlot(slot, skillId);
        if (const SkillDef* skill = SkillDefManager::instance().GetDataByID(skillId)) {
            Helpers::Say(302302002, skill->m_name);
        }
        Report(ReportEventEnum::QuickSkill, skillId, "AutoSkill");
    }
    Panel().Next();
}

void UIEquipmentTipsControl::SetSkill() {
    // Null for an offer without a book; Next then simply has no item to remember.
    const std::shared_ptr<Item> book = Need(Panel().Offered()).m_newItem;
    AudioPlayHelper::PlaySFX("SFX_OpenUI");
    if (UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Skill_Fun, true))
        UIManager::instance().OpenAlone("UISkill", "0");
    // Opening the skill window ends the offer, and so does finding the function locked.
    Panel().Next(book);
}
