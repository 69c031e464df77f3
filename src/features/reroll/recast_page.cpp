/*
 * Shows the gem holes of a chosen piece and has the server give the unlocked ones new kinds. A row
 * hands its lock click up to the page, which keeps locks by hole id and redraws their price in
 * ShowLocks. SureBtnCallBack refuses while an unlocked hole has a gem or something can't be paid,
 * then sends the request. RefreshNewAttribute writes the answer into the piece and remembers the
 * changed holes in m_new, so that ShowPiece can colour them.
 */
#include "features/reroll/recast_page.h"

#include "config/cells.h"
#include "config/forging_tables.h"
#include "config/gem_tables.h"
#include "features/gems/gem_requests.h"
#include "features/reroll/reroll_requests.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"

SCRIPT(RecostGemHole, (m_hole, m_gem, m_lock, m_des), (ToggleLock))
SCRIPT(EquipRecostLeft, (old_attribute, m_item, m_lockCost, m_lockGold, m_price, m_plain, m_recastBtn),
       (GemDownCallBack, LockHoleCallBack, SureBtnCallBack))

namespace {
const RecastDef* CostOf(const Item& piece) { return RecastDefManager::instance().GetDataByID(piece.ItemID()); }
}  // namespace

void RecostGemHole::SetData(const Stone_Item_Info& hole, bool isNew) {
    constexpr Color kGem{0.035f, 0.882f, 0.153f, 1}, kEmpty{0.886f, 0.886f, 0.886f, 1}, kNew{0.722f, 0.271f, 0.890f, 1};
    m_info = hole;
    // A data id of 0 means an empty hole, which then shows what its type stands for instead of a
    // gem.
    const bool hasGem = hole.strone_data_id != 0;
    m_hole->SetSprite(Helpers::GetStoneBackNameByType(hole.type));
    m_gem->SetSprite(hasGem ? hole.icon : "");
    m_des->SetText(hasGem ? hole.desc : Helpers::GetStoneAttributeByType(hole.type));
    // The colour for new goes before the other two, so a hole that was just recast stands out
    // whether or not it has a gem.
    m_des->SetColor(isNew ? kNew : hasGem ? kGem : kEmpty);
}
void RecostGemHole::SetLock(bool isLocked) {
    m_lock->SetSprite(isLocked ? "XL_Lock" : "XL_UnLock");
    m_des->SetAlpha(isLocked ? 0.6f : 1);
}
// The row knows just its hole, while the limit on locks needs the whole piece, so the page
// decides.
void RecostGemHole::ToggleLock() { Object().GetAbove<EquipRecostLeft>()->ToggleLock(m_info.hole_id); }

void EquipRecostLeft::Created() {
    ForgePage::Created();
    Listen(UIEventEnum::EquipRecostResult, this, &EquipRecostLeft::RefreshNewAttribute);
    Listen(UIEventEnum::EquipRecostRefInlay_Op, this, &EquipRecostLeft::GemIsOut);
}

bool EquipRecostLeft::Lists(const Item& piece, bool /*isWorn*/) const { return !piece.GetStone_Item_Info().empty(); }

void EquipRecostLeft::ShowPiece(const std::shared_ptr<Item>& piece) {
    const int64_t id = piece ? piece->ID() : 0;
    // Another piece starts without locks, without marks for new holes and with the toggle off. A
    // redraw of the same piece keeps all three, which lets the new colours show after a result.
    if (std::exchange(m_shown, id) != id) {
        m_locked.clear();
        m_new.clear();
        m_lockGold->SetQuietly(false);
    }
    if (!piece) return;
    Meaning::Set(*m_recastBtn, m_results);  // each is looked at before the next takes its place
    std::vector<Stone_Item_Info> holes = piece->GetStone_Item_Info();
    // The sort works on a copy, so the rows follow the hole ids while the piece keeps its own
    // order.
    std::ranges::sort(holes, {}, &Stone_Item_Info::hole_id);
    Helpers::ShowRows(old_attribute, holes, [this](RecostGemHole& row, const Stone_Item_Info& hole) {
        row.SetData(hole, m_new.contains(hole.hole_id));
    });
    const RecastDef* cost = CostOf(*piece);
    m_price->SetActive(cost != nullptr);
    m_plain->SetActive(cost == nullptr);
    if (cost) {
        int32_t item = 0, number = 0;
        Cells::Pair(cost->m_item, item, number);
        m_item->Set(item, number);
    } else {
        DebugHelper::Log(DebugTypeEnum::RunningLog,
                         Format("recast.xls 没有id为{0}的装备，详情问策划", piece->ItemID()));
    }
    ShowLocks();
}

// ShowLocks and the request both take the currency from here, so the price shown and the money
// named to the server can't differ.
Currency_Type EquipRecostLeft::MoneyType() const {
    return m_lockGold->Value() ? Currency_Type::Shoe_Type : Currency_Type::BindShoe_Type;
}

// The costs stand in the order of the locks; beyond the last one it stays.
void EquipRecostLeft::ShowLocks() {
    for (const auto& row : old_attribute) row->SetLock(m_locked.contains(row->m_info.hole_id));
    const std::shared_ptr<Item> piece = m_list->Chosen();
    const RecastDef* def = piece ? CostOf(*piece) : nullptr;
    // The mixed types make this a new string, which the reference keeps alive to the end of the
    // method; it is a copy of the cell, not a view into the table.
    const std::string& cell = !def ? "" : m_lockGold->Value() ? def->m_cost : def->m_cost2;
    const auto costs = Split(cell, ';');
    // Both parts are needed before costs is indexed: with no locks, min(0, n) - 1 would wrap round
    // to a huge index. With three costs, two locks read index 1 and four read index 2.
    const bool hasCost = !cell.empty() && !m_locked.empty();
    m_lockCost->Set(MoneyType(), hasCost ? Cells::Place(costs[std::min(m_locked.size(), costs.size()) - 1], 1) : 0);
}

void EquipRecostLeft::LockHoleCallBack() { ShowLocks(); }

// All but one.
void EquipRecostLeft::ToggleLock(int32_t hole) {
    const std::shared_ptr<Item> piece = m_list->Chosen();
    if (!piece) return;
    if (m_locked.erase(hole) == 0) {
        // One hole must stay open, or there would be nothing to recast. With 3 holes and 1 locked,
        // 2 >= 3 is false and a second lock goes in; a third fails on 3 >= 3.
        if (std::ssize(m_locked) + 1 >= std::ssize(piece->GetStone_Item_Info()))
            return Helpers::Say(std::string("已达到最大锁定条数"));
        m_locked.insert(hole);
    }
    ShowLocks();
}

void EquipRecostLeft::GemDownCallBack(SceneObject* hole) {
    constexpr int32_t kTakeOut = 404011;
    // The gem is copied, because the row may be showing another hole by the time the question is
    // answered. An empty hole has no stone entry and ends at the check below.
    const Stone_Item_Info gem = hole->Get<RecostGemHole>()->m_info;
    const StoneDef* def = StoneDefManager::instance().GetDataByID(gem.strone_data_id);
    if (!def) return;
    const int64_t id = m_shown;
    UIHelper::Ask(Helpers::Language(kTakeOut, def->m_unload_coin, Item(gem.strone_data_id).Name()),
                  {this, [id, gem, price = def->m_unload_coin] {
                       // The question carries the id and not the piece, which may be gone by now.
                       // The money is checked here too, since it can change while the question is
                       // open.
                       const std::shared_ptr<Item> piece = ForgeList::Find(id);
                       if (piece && Money::CanPay(Currency_Type::Gold_Type, price)) GemRequests::TakeOut(*piece, gem);
                   }});
}

void EquipRecostLeft::SureBtnCallBack() {
    constexpr int32_t kSound = 4013, kGemInside = 70402, kNoGold = 70399, kNoBoundGold = 70400, kNoMaterial = 320400,
                      kNo = 70002, kWhere = 901091;
    const std::shared_ptr<Item> piece = PieceToWorkOn();
    if (!piece || !CostOf(*piece)) return;
    AudioPlayHelper::PlaySFX(kSound);
    for (const Stone_Item_Info& hole : piece->GetStone_Item_Info()) {
        // A gem may stay in a locked hole, since that hole is not recast. In an open one it stops
        // the whole request.
        if (hole.strone_data_id != 0 && !m_locked.contains(hole.hole_id)) return Helpers::Say(kGemInside);
    }
    if (!m_lockCost->IsEnough()) return Helpers::Say(m_lockGold->Value() ? kNoGold : kNoBoundGold);
    if (!m_item->IsEnough()) {
        // Missing material offers a way out instead of a plain message: one button closes the
        // hint, the other also opens the UIStrong window.
        UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Question, Helpers::Language(kNoMaterial),
                                                              Helpers::Language(kNo), &UICommonHint::Close,
                                                              Helpers::Language(kWhere), [] {
                                                                  UICommonHint::Close();
                                                                  UIManager::instance().OpenAlone("UIStrong", "5");
                                                              });
        return;
    }
    // AskOnce stands behind all the refusals, so a refused click doesn't block the next one. Until
    // an answer comes, a second request for this piece isn't sent.
    if (m_asked.AskOnce(piece->ID())) RerollRequests::Recast(*piece, {m_locked.begin(), m_locked.end()}, MoneyType());
}

void EquipRecostLeft::RefreshNewAttribute(std::vector<RecastProp> holes, int64_t id, int32_t /*pos*/) {
    m_asked.Answered();
    ++m_results;
    const std::shared_ptr<Item> piece = ForgeList::Find(id);
    if (!piece) return;
    // The answer may be for a piece that is no longer shown. Its holes are still updated, but the
    // marks on the page belong to the shown piece and stay as they are.
    if (id == m_shown) m_new.clear();
    for (const RecastProp& hole : holes) {
        piece->RecastItemStone(hole.id, hole.value);
        if (id == m_shown) m_new.insert(hole.id);
    }
    Later();
}

void EquipRecostLeft::GemIsOut() {
    // The event names no piece, so the locks go whatever is shown, and the toggle goes back to
    // bound money.
    m_locked.clear();
    m_lockGold->SetQuietly(false);
    Later();
}
