/*
 * Shows the rolled values of a chosen piece and asks the server to roll them anew, except for
 * locked lines. ShowPiece fills the rows, ToggleLock edits m_locked and ShowLocks draws the locks
 * with their price. A press of the button goes through UseCoinBtnCallBack, which may ask first, to
 * Baptize, which sends the request; EquipBaptizeResult then writes the new values into the piece.
 * m_shown and m_results tell whether a question still belongs to what is on the page.
 */
#include "features/reroll/baptize_page.h"

#include "config/cells.h"
#include "config/forging_tables.h"
#include "features/forge/forge_data_mgr.h"
#include "features/forge/forge_events.h"
#include "features/reroll/reroll_requests.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/shown_rows.h"
#include "items/attribute_lines.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"

SCRIPT(BaptizeAttribute, (mAttribute, mAttributeValue, mLock), ())
SCRIPT(EquipBaptizeLeft, (mOldAttribute, mUseItem, mLockNum, m_price, m_plain, m_rollBtn),
       (ToggleLock, UseCoinBtnCallBack, ShowRules))

namespace {
// Null for a piece that can't be rolled, and while nobody hears what comes of it.
const XilianDef* CostOf(const Item& piece) {
    // Null has three effects: ShowPiece shows m_plain in place of the price and the button,
    // ToggleLock accepts no new lock, and UseCoinBtnCallBack returns at once.
    return ForgeDataMgr::EquipBaptizeIsOpen() ? XilianDefManager::instance().GetDataByID(piece.ItemID()) : nullptr;
}
}  // namespace

void BaptizeAttribute::SetData(const std::string& attribute, const std::string& value) {
    mAttribute->SetText(attribute + ":");
    mAttributeValue->SetText(value);
}
void BaptizeAttribute::SetLock(bool isLocked) { mLock->SetSprite(isLocked ? "XL_Lock" : "XL_UnLock"); }
// This reads the shown text, so SetData must have run before, and the mark must stay the same as
// in the value lines that are passed in.
bool BaptizeAttribute::Max() const { return mAttributeValue->Text().find("(已满)") != std::string::npos; }

void EquipBaptizeLeft::Created() {
    ForgePage::Created();
    Listen(ForgeEvents::Baptized, this, &EquipBaptizeLeft::EquipBaptizeResult);
}

bool EquipBaptizeLeft::Lists(const Item& piece, bool isWorn) const {
    // A worn piece is refused just for the value 1, one that isn't worn for anything but 0. A
    // value of 2 is thus listed while worn and not otherwise.
    return isWorn ? piece.Param5() != 1 : piece.Param5() == 0;
}

void EquipBaptizeLeft::ShowPiece(const std::shared_ptr<Item>& piece) {
    const int64_t id = piece ? piece->ID() : 0;
    // Drawing the same piece again keeps its locks. Another piece, or none (id 0), drops them, as
    // line numbers mean nothing on other values.
    if (std::exchange(m_shown, id) != id) m_locked.clear();
    if (!piece) return;
    Meaning::Set(*m_rollBtn, m_results);  // each is looked at before the next takes its place
    Helpers::ShowRows(mOldAttribute, AttributeLines::OfRolled(*piece, piece->RandomAttribute()),
                      [](BaptizeAttribute& row, const AttributeLine& line) { row.SetData(line.name, line.value); });
    const XilianDef* cost = CostOf(*piece);
    m_price->SetActive(cost != nullptr);
    m_plain->SetActive(cost == nullptr);
    m_rollBtn->SetActive(cost != nullptr);
    if (cost) {
        int32_t item = 0, number = 0;
        Cells::Pair(cost->m_coin, item, number);
        mUseItem->Set(item, number);
    }
    ShowLocks();
}

// The costs stand in the order of the locks; beyond the last one it stays.
void EquipBaptizeLeft::ShowLocks() {
    int32_t index = 0;
    // Here the index counts shown rows, while ToggleLock counts in the whole vector; the two agree
    // as long as hidden rows come after the shown ones.
    for (const auto& row : ShownRows(mOldAttribute)) row->SetLock(m_locked.contains(index++));
    const std::shared_ptr<Item> piece = m_list->Chosen();
    const XilianDef* def = piece ? CostOf(*piece) : nullptr;
    int32_t cost = 0;
    if (def && !def->m_fix_cost.empty() && !m_locked.empty()) {
        const auto costs = Split(def->m_fix_cost, ';');
        // With three costs, one lock reads index 0, two read index 1, and five read min(5, 3) - 1
        // = 2, the last. The check for an empty set keeps the index from going below 0.
        cost = Cells::Place(costs[std::min(m_locked.size(), costs.size()) - 1], 1);
    }
    mLockNum->Set(Currency_Type::Shoe_Type, cost);
}

void EquipBaptizeLeft::ToggleLock(SceneObject* line) {
    const auto row = std::ranges::find_if(mOldAttribute, [&](const auto& each) { return &each->Object() == line; });
    const std::shared_ptr<Item> piece = m_list->Chosen();
    if (row == mOldAttribute.end() || !piece) return;
    const auto index = static_cast<int32_t>(row - mOldAttribute.begin());
    const XilianDef* def = CostOf(*piece);
    // Unlocking comes first and has no limit. A new lock is refused once m_fix_num is reached:
    // with 2 allowed and 2 set, 2 >= 2 says no.
    if (m_locked.erase(index) == 0) {
        if (std::ssize(m_locked) >= (def ? def->m_fix_num : 0)) return Helpers::Say(std::string("已达到最大锁定条数"));
        m_locked.insert(index);
    }
    ShowLocks();
}

void EquipBaptizeLeft::UseCoinBtnCallBack() {
    constexpr int32_t kMayBeLost = 90019;
    const std::shared_ptr<Item> piece = PieceToWorkOn();
    if (!piece || !CostOf(*piece) || m_asked.IsWaiting(piece->ID())) return;
    for (std::size_t i = 0; i < mOldAttribute.size(); ++i) {
        const BaptizeAttribute& row = *mOldAttribute[i];
        // A hidden row may still carry old text, so it doesn't count. One full value without a
        // lock is enough to ask before it can be lost.
        if (row.IsActive() && row.Max() && !m_locked.contains(static_cast<int32_t>(i)))
            return UIHelper::Ask(Helpers::Language(kMayBeLost), {this, [this, id = piece->ID(), results = m_results] {
                                                                     // The page lives on while the question is open.
                                                                     // Another piece or a new result makes the yes void,
                                                                     // since it was given for other values.
                                                                     if (m_shown == id && m_results == results)
                                                                         Baptize();
                                                                 }});
    }
    Baptize();
}

void EquipBaptizeLeft::Baptize() {
    const std::shared_ptr<Item> piece = PieceToWorkOn();
    // The piece is fetched again, as time may have passed over the question. AskOnce comes last,
    // so that a missing piece leaves no request marked as waiting.
    if (!piece || !m_asked.AskOnce(piece->ID())) return;
    std::vector<int32_t> lines;
    // The page counts lines from 0 and the request from 1: locks {0, 2} go out as 1 and 3.
    for (const int32_t index : m_locked) lines.push_back(index + 1);
    RerollRequests::Baptize(*piece, lines);
}

void EquipBaptizeLeft::EquipBaptizeResult(std::vector<Properity> lines, int64_t id, int32_t bind) {
    // The wait ends before the piece is looked up; otherwise a piece that is gone would leave the
    // page waiting for an answer it already had.
    m_asked.Answered();
    ++m_results;
    const std::shared_ptr<Item> piece = ForgeList::Find(id);
    if (!piece) {
        return DebugHelper::LogError(DebugTypeEnum::RunningLog,
                                     "error is baptize: item is null; package notfind, equipment notfind");
    }
    piece->ChangeBaptizeRandAttribute(std::move(lines));
    piece->SetBind(bind);
    Later();
}

void EquipBaptizeLeft::ShowRules() {
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(606806010));
}
