/*
 * Shows the apertures with their gems, a page for composing gems, and a tab that wears a dot when
 * something can be inlaid. What is inlaid comes from GemStoneManager and what is owned from the
 * player's items; Refresh reads both anew, and the buttons pass requests to the manager instead of
 * changing anything here. The aperture page itself keeps the chosen slot and the list it last
 * drew, which must stay in step with its rows.
 */
#include "features/gems/aperture_window.h"

#include "config/gem_tables.h"
#include "config/item_tables.h"
#include "framework/helpers/helpers.h"
#include "items/attribute_lines.h"
#include "items/gain.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "ui/choice_list.h"
#include "ui/coming_back.h"
#include "ui/figure.h"
#include "ui/picture_row.h"
#include "ui/prop.h"
#include "units/unit_records.h"

SCRIPT(XianQiaoItem, (m_number, m_icon, m_name, m_lock, m_add, m_dot, m_select), ())
SCRIPT(AperturePage,
       (m_slots, m_gems, m_model, m_name, m_state, m_power, m_target, m_targetNext, m_gain, m_none, m_takeOff),
       (OnSlot, OnGem, TakeOff))
SCRIPT(ApertureComposePage, (m_gems, m_model, m_source, m_result, m_name, m_count, m_top, m_arrow),
       (Compose, ComposeKind, ComposeAll))
SCRIPT(ApertureTab, (m_dot), ())
SCRIPT(UIGemStone, (), ())

namespace {
GemStoneManager& Apertures() { return GemStoneManager::instance(); }
std::string LevelText(const Item& gem) { return Format("{0}级", GemStoneManager::LevelOf(gem)); }

// In the place of none the first that there is, faint.
void ShowGem(Figure& model, const Item* gem) {
    constexpr float kFaint = 0.3f;
    const auto all = ItemDefManager::instance().data();
    // The first gemstone in the item table lends its mesh; if the table has none, the mesh name is
    // empty.
    const auto first = std::ranges::find(all, static_cast<int32_t>(ITEM_TYPE::GEMSTONE_ITEM), &ItemDef::m_type);
    model.Show(gem ? gem->EquipMesh() : first == all.end() ? "" : first->m_equipMesh);
    model.SetAlpha(gem ? 1 : kFaint);
}
}  // namespace

void XianQiaoItem::SetData(const GemStoneManager::GemStoneInfo& info) {
    constexpr int32_t kUnlocks = 305900014, kFree = 305900013;
    const bool isOpen = info.IsOpen();
    m_icon->SetSprite(info.mItem ? info.mItem->Icon() : "");
    // Lock and plus sign exclude each other: locked shows the lock, open and empty the plus, and
    // an open slot with a gem neither.
    m_lock->SetActive(!isOpen);
    m_add->SetActive(isOpen && !info.mItem);
    m_dot->SetActive(Apertures().CanInlay(info));
    // An open, empty slot gets its hint just when the bag holds a gem to put in. A locked one
    // names the level that unlocks it, or 0 without a definition.
    m_name->SetText(info.mItem ? LevelText(*info.mItem)
                    : isOpen   ? (GemStoneManager::Gems().empty() ? "" : Helpers::Language(kFree))
                               : Helpers::Language(kUnlocks, info.mDef ? info.mDef->m_unlock : 0));
}

// ---- The apertures

void ApertureTab::Refresh() {
    m_dot->SetActive(
        std::ranges::any_of(Apertures().Slots(), [](const auto& each) { return Apertures().CanInlay(each); }));
}

void AperturePage::Enabled() {
    FreshPage::Enabled();
    GemStoneManager::instance().RequestGemStoneInfo();
}

void AperturePage::Refresh() {
    for (const Ref<XianQiaoItem>& slot : m_slots) {
        // Slots the manager knows nothing of are hidden, so the page may hold more of them than
        // there are apertures.
        const auto* info = Apertures().GetInfoByIndex(slot->m_number);
        slot->Object().SetActive(info != nullptr);
        if (info) slot->SetData(*info);
        slot->m_select->SetQuietly(slot->m_number == m_slot);
    }
    // Kept because OnGem turns a touched row back into a gem by its place; the rows below must be
    // filled from this very list.
    m_listed = GemStoneManager::Gems();
    const auto* chosen = Apertures().GetInfoByIndex(m_slot);
    // An empty slot counts as level 0, so a gem of level 1 is already better there. Over a gem of
    // level 2 a third-level one is marked, another second-level one is not, and a locked slot
    // marks none.
    const int32_t own = chosen && chosen->mItem ? GemStoneManager::LevelOf(*chosen->mItem) : 0;
    Helpers::ShowRows(m_gems, m_listed, &Item::ID, [&](PictureRow& row, const std::shared_ptr<Item>& gem) {
        const bool isBetter = chosen && chosen->IsOpen() && GemStoneManager::LevelOf(*gem) > own;
        row.Set(gem, LevelText(*gem) + (isBetter ? "  [#better]更好[-]" : ""));
    });
    m_none->SetActive(m_listed.empty());
    m_takeOff->Object().SetActive(chosen && chosen->mItem);
    if (chosen) ShowSlot(*chosen);
    ShowTargets();
}

void AperturePage::ShowSlot(const GemStoneManager::GemStoneInfo& info) {
    constexpr int32_t kLocked = 305900010, kNow = 305900007, kNone = 305900002;
    const std::string name = info.mDef ? Helpers::Language(info.mDef->m_name) : "";
    ShowGem(*m_model, info.mItem.get());
    m_name->SetText(info.mItem ? Helpers::Language(kNow, name, info.mDef->m_level) : name);
    m_state->SetText(info.mItem      ? ""
                     : info.IsOpen() ? Helpers::Language(kNone)
                                     : Helpers::Language(kLocked, info.mDef ? info.mDef->m_unlock : 0,
                                                         Helpers::playerData().m_zsLevel));
    // With a gem inlaid, its present values are shown beside those of the next definition. An
    // empty slot shows nothing as present and its own definition as what would come. Without a
    // next one, null is passed.
    const XianQiaoDef* next = info.mItem ? GemStoneManager::GetNextDef(info) : info.mDef;
    const AttributeValues then = next ? AttributesOf(*next) : AttributeValues();
    m_gain->Show(info.mItem && info.mDef ? AttributesOf(*info.mDef) : AttributeValues(), next ? &then : nullptr);
}

void AperturePage::ShowTargets() {
    constexpr int32_t kNow = 305900003, kNone = 305900002, kNext = 305900005;
    const GemStoneManager::Targets targets = Apertures().GetActivationXianQiaoTargetDef();
    const auto lines = [](const XiaoQiao_TargetDef& target) {
        // Starts with a line break, so the attributes stand below the sentence they are appended
        // to.
        std::string text = "\n";
        for (const AttributeLine& line : AttributeLines::Of(AttributesOf(target)))
            text += Format("{0}+{1}  ", line.name, line.value);
        return text;
    };
    m_power->SetText(ToText(targets.fight));
    m_target->SetText(targets.now
                          ? "[#better]" +
                                Helpers::Language(kNow, targets.now->mConditionCount, targets.now->mConditionMinLevel) +
                                "[-]" + lines(*targets.now)
                          : Helpers::Language(kNone));
    // Unlike the target already met, the next one also tells how far the player has come, through
    // reached.
    m_targetNext->SetText(targets.next ? Helpers::Language(kNext, targets.next->mConditionCount,
                                                           targets.next->mConditionMinLevel, targets.reached) +
                                             lines(*targets.next)
                                       : "已达成全部目标");
}

void AperturePage::OnSlot(SceneObject* slot) {
    // Must be set before Now is called, since Refresh draws whichever slot m_slot names.
    m_slot = slot->Get<XianQiaoItem>()->m_number;
    Now();
}
void AperturePage::OnGem(SceneObject* row) {
    constexpr int32_t kLocked = 305900016;
    // The row is found by the address of its object, and its place among the rows is the gem's
    // place in m_listed.
    const auto found = std::ranges::find_if(m_gems, [&](const auto& each) { return &each->Object() == row; });
    const auto* slot = Apertures().GetInfoByIndex(m_slot);
    if (found == m_gems.end() || !slot) return;
    // Refused here with a word to the player, so no request goes out for a locked slot.
    if (!slot->IsOpen()) return Helpers::Say(kLocked);
    Apertures().Inlay(m_slot, *At(m_listed, static_cast<std::size_t>(found - m_gems.begin())));
}
// Nothing is checked here; Refresh shows the button just while the chosen slot holds a gem.
void AperturePage::TakeOff() { Apertures().TakeOff(m_slot); }

// ---- Composing

void ApertureComposePage::Created() { m_gems->onChosen = Callback(this, &ApertureComposePage::Now); }
void ApertureComposePage::Enabled() {
    // A return keeps the choice, a fresh opening drops it. Dropping comes ahead of the base call,
    // so whatever that draws can't find the old choice.
    if (!IsComingBack()) m_gems->Forget();
    FreshPage::Enabled();
}

// The choice is kept as an ID and looked up again at each call, because the stack may have left
// the bag meanwhile. Callers have to expect null.
std::shared_ptr<Item> ApertureComposePage::Chosen() const {
    return Helpers::playerData().m_items->GetPackageItemByID(m_gems->Chosen());
}

void ApertureComposePage::Refresh() {
    ItemList gems = GemStoneManager::Gems();
    // False sorts before true, so gems that can be composed come first, then lower levels before
    // higher. A composable gem of level 3 thus stands above a lone one of level 1, and equals keep
    // their order.
    std::ranges::stable_sort(gems, {}, [](const auto& gem) {
        return std::pair(!GemStoneManager::CanCompose(*gem), GemStoneManager::LevelOf(*gem));
    });
    m_gems->Show<PictureRow>(gems, &Item::ID, [](PictureRow& row, const std::shared_ptr<Item>& gem) {
        row.Set(gem, LevelText(*gem), GemStoneManager::CanCompose(*gem));
    });
    const std::shared_ptr<Item> gem = Chosen();
    // A Param2 of 0 names no product: the gem is at the top, and result, arrow and count stay
    // away.
    const bool isTop = gem && gem->Param2() == 0;
    ShowGem(*m_model, gem.get());
    m_name->SetText(gem ? gem->ColoredName() : "");
    m_source->Object().SetActive(gem != nullptr);
    m_result->Object().SetActive(gem && !isTop);
    m_arrow->SetActive(gem && !isTop);
    m_top->SetActive(isTop);
    // Cleared before the early return, so that no count of an earlier gem remains when nothing is
    // chosen.
    m_count->SetText("");
    if (!gem) return;
    m_source->Set(std::make_shared<PropData>(gem->ItemID(), 1, gem->Bind() == 1));
    m_source->SetNumber("");
    if (!isTop) m_result->Set(std::make_shared<PropData>(gem->Param2(), 1));
    // Counts the chosen stack alone: 2 gems of 3 needed read "2 / 3", even if another stack of the
    // kind would make up the rest. ComposeKind is the one that adds stacks together.
    if (!isTop)
        m_count->SetText(Format("[{0}]{1}[-] / {2}", GemStoneManager::CanCompose(*gem) ? "#better" : "#worse",
                                gem->number(), gem->Param1()));
}

void ApertureComposePage::Refuse(const Item& gem) {
    constexpr int32_t kTop = 305900011, kTooFew = 305900012;
    // Called after composing was ruled out; a Param1 of 0 is told as the top level, anything else
    // as too few gems.
    Helpers::Say(gem.Param1() != 0 ? kTooFew : kTop);
}
std::shared_ptr<Item> ApertureComposePage::GemToWorkOn() const {
    constexpr int32_t kChoose = 305900018;
    // If the list has moved on from the choice, it counts as none and the player is asked to
    // choose again.
    const std::shared_ptr<Item> gem = m_gems->HasMovedOn() ? nullptr : Chosen();
    if (!gem) Helpers::Say(kChoose);
    return gem;
}
void ApertureComposePage::Compose() {
    const std::shared_ptr<Item> gem = GemToWorkOn();
    if (!gem) return;
    // Judged by this one stack, as its slot is the sole one sent.
    if (!GemStoneManager::CanCompose(*gem)) return Refuse(*gem);
    Apertures().RequestGemStoneCompose(GemStoneManager::Compose::Stack, {gem->PackagePos()});
}
// All stacks of the kind together.
void ApertureComposePage::ComposeKind() {
    const std::shared_ptr<Item> gem = GemToWorkOn();
    if (!gem) return;
    std::vector<int32_t> slots;
    int32_t count = 0;
    // Stacks add up here: one of 2 and one of 1 are enough for a Param1 of 3, though neither is
    // alone.
    for (const auto& stack : Helpers::playerData().m_items->GetPackageIDItem(gem->ItemID())) {
        slots.push_back(stack->PackagePos());
        count += stack->number();
    }
    // Zero must be asked for separately, since no count is below it and the request would go out
    // for a gem at the top.
    if (gem->Param1() == 0 || count < gem->Param1()) return Refuse(*gem);
    Apertures().RequestGemStoneCompose(GemStoneManager::Compose::Kind, slots);
}
void ApertureComposePage::ComposeAll() {
    constexpr int32_t kTooFew = 305900012;
    if (!GemStoneManager::HasComposable()) return Helpers::Say(kTooFew);
    // The list of slots stays empty because the whole bag is meant, not chosen stacks.
    Apertures().RequestGemStoneCompose(GemStoneManager::Compose::All, {});
}
