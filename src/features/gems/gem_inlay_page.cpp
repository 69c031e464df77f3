/*
 * Draws the holes of the chosen piece and turns touches into requests. ShowPiece picks a hole when
 * another piece comes up, draws the holes and hands over to ShowHole, which fills m_fitting with
 * gems or tools. The rows of m_things show m_fitting in its order, so OnThing finds the touched
 * item by the position of its row. The piece itself isn't changed here; that is left to
 * GemRequests.
 */
#include "features/gems/gem_inlay_page.h"

#include "config/gem_tables.h"
#include "config/settings.h"
#include "features/gems/gem_requests.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "framework/resources/audio_play_helper.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "player/player_data.h"
#include "ui/picture_row.h"
#include "ui/ui_helper.h"
#include "units/unit_records.h"

SCRIPT(GemHole, (m_number, m_frame, m_icon, m_level, m_text, m_select), ())
SCRIPT(GemInlayPage, (m_holes, m_things, m_title, m_hint, m_takeOut), (OnHole, OnThing, TakeOut))

namespace {
// ShowHole lists the stacks in this order, 40000010 first.
constexpr int32_t kTools[] = {40000010, 40000009, 40000008, 40000007, 40000006};

const ItemManager& Bag() { return *Helpers::playerData().m_items; }
int32_t HolesOf(const Item& piece) {
    const EquipmentDef* def = EquipmentDefManager::instance().GetDataByID(piece.ItemID());
    return def ? def->m_max_hole : 0;
}
// Searches by hole_id, not by position. Null means that the piece has no record of this hole,
// which the page takes for closed.
const Stone_Item_Info* Find(const Item& piece, int32_t hole) {
    const auto& holes = piece.GetStone_Item_Info();
    const auto found = std::ranges::find(holes, hole, &Stone_Item_Info::hole_id);
    return found == holes.end() ? nullptr : &*found;
}
// They open in their order. 0 when all are open.
int32_t NextClosed(const Item& piece) {
    // With records for holes 1 and 2 of four, this gives 3.
    for (int32_t hole = 1; hole <= HolesOf(piece); ++hole) {
        if (!Find(piece, hole)) return hole;
    }
    return 0;
}
// m_hole_coin holds pairs of hole and price. Shorter entries are skipped, the last pair for a hole
// wins, and a hole without one costs 0.
int32_t CostOf(const Item& piece, int32_t hole) {
    const EquipmentDef* def = EquipmentDefManager::instance().GetDataByID(piece.ItemID());
    int32_t cost = 0;
    for (const std::vector<int32_t>& pair : TableHelper::GetListIntArray(def ? def->m_hole_coin : "")) {
        if (pair.size() >= 2 && pair[0] == hole) cost = pair[1];
    }
    return cost;
}
// Without settings the limit is 0, and gems of a higher level drop out of the list.
int32_t HighestLevel() {
    const GlobalVariableDef* settings = Helpers::globalVariable();
    return settings ? settings->m_gemInlayLevel : 0;
}
}  // namespace

void GemHole::Show(const Stone_Item_Info* hole) {
    constexpr int32_t kClosed = 0;
    const int32_t type = hole ? hole->type : kClosed;
    // A record with gem id 0 is a hole that is open but empty, so there are three states to draw:
    // closed, empty and filled.
    const bool isFilled = hole && hole->strone_data_id != 0;
    m_frame->SetSprite(Helpers::GetStoneBackNameByType(type));
    m_icon->SetSprite(isFilled ? hole->icon : hole ? "" : "padlock#8A7B72");
    m_level->SetText(isFilled ? "Lv." + hole->lv : "");
    m_text->SetText(isFilled ? hole->desc : Helpers::GetStoneAttributeByType(type));
    m_text->SetColor(Look::Named(isFilled ? "better" : hole ? "dim" : "mute"));
}

bool GemInlayPage::Lists(const Item& piece, bool isWorn) const {
    // White pieces are left out, worn or not. A worn piece needs a hole, a carried one only has to
    // fit the career, so carried pieces without holes can be listed.
    return piece.Quality() != static_cast<int32_t>(Item_Quality::White) &&
           (isWorn ? HolesOf(piece) > 0 : piece.FitsCareer(Helpers::playerInfo().m_career));
}

void GemInlayPage::ShowPiece(const std::shared_ptr<Item>& piece) {
    if (!piece) return;
    // Such a piece returns before m_shown and m_hole are touched.
    if (HolesOf(*piece) == 0) return m_result->SetActive(false);
    // The exchange stores the new id and gives back the old one. A default hole is therefore
    // picked only when another piece comes up; a refresh of the same piece keeps the player's
    // choice.
    if (std::exchange(m_shown, piece->ID()) != piece->ID()) {
        const int32_t closed = NextClosed(*piece);
        m_hole = closed == 0 ? 1 : closed;
        // Counting down lets the lowest empty hole win: with 2 and 4 empty, m_hole becomes 4 and
        // then 2. If none is empty, the next closed one stays chosen, or hole 1 when all are
        // filled.
        for (int32_t hole = HolesOf(*piece); hole > 0; --hole) {  // an empty one first
            const Stone_Item_Info* open = Find(*piece, hole);
            if (open && open->strone_data_id == 0) m_hole = hole;
        }
    }
    for (const Ref<GemHole>& hole : m_holes) {
        hole->Object().SetActive(hole->m_number <= HolesOf(*piece));
        hole->Show(Find(*piece, hole->m_number));
        hole->m_select->SetQuietly(hole->m_number == m_hole);
    }
    ShowHole(*piece);
}

void GemInlayPage::ShowHole(const Item& piece) {
    constexpr int32_t kNoTools = 404005, kPrice = 404006, kTool = 404007, kNoGems = 404008, kLimit = 404009,
                      kGem = 404010;
    const Stone_Item_Info* hole = Find(piece, m_hole);
    m_fitting.clear();
    if (hole) {
        m_fitting = Bag().GetPackageTypeItem(ITEM_TYPE::GEM_ITEM);
        // A gem has to match the type of the hole and must not exceed the level limit.
        std::erase_if(m_fitting, [&](const auto& gem) {
            return gem->detailtype() != hole->type || gem->UseLevel() > HighestLevel();
        });
        // The best gems come first; stable, so that those of equal level keep the order of the
        // bag.
        std::ranges::stable_sort(m_fitting, std::greater<>(), [](const auto& gem) { return gem->UseLevel(); });
    } else {
        for (const int32_t tool : kTools)
            std::ranges::copy(Bag().GetPackageIDItem(tool), std::back_inserter(m_fitting));
    }
    m_title->SetText(Helpers::Language(m_fitting.empty() ? (hole ? kNoGems : kNoTools) : hole ? kGem : kTool));
    m_hint->SetText(hole ? Helpers::Language(kLimit, HighestLevel(), Helpers::GetStoneTypeName(hole->type, false))
                         : Helpers::Language(kPrice, CostOf(piece, m_hole)));
    m_takeOut->SetActive(hole && hole->strone_data_id != 0);
    Helpers::ShowRows(m_things, m_fitting, &Item::ID, [](PictureRow& row, const std::shared_ptr<Item>& thing) {
        const StoneDef* gem = StoneDefManager::instance().GetDataByID(thing->ItemID());
        row.Set(thing, gem ? gem->m_desc : "");
    });
}

// Closed ones open in their order, whichever was touched.
void GemInlayPage::OnHole(SceneObject* hole) {
    const std::shared_ptr<Item> piece = m_list->Chosen();
    if (!piece) return;
    const int32_t number = hole->Get<GemHole>()->m_number;
    // With holes 1 and 2 open, a touch on the fifth chooses the third.
    m_hole = Find(*piece, number) ? number : NextClosed(*piece);
    Now();
}

void GemInlayPage::OnThing(SceneObject* row) {
    constexpr int32_t kBinds = 900234, kSound = 4005;
    // The place of the row among m_things is the index into m_fitting.
    const auto found = std::ranges::find_if(m_things, [&](const auto& each) { return &each->Object() == row; });
    const std::shared_ptr<Item> piece = PieceToWorkOn();
    if (!piece || found == m_things.end()) return;
    const std::shared_ptr<Item> thing = At(m_fitting, static_cast<std::size_t>(found - m_things.begin()));
    // For a closed hole m_fitting holds tools, so the touch ends here and never reaches the inlay
    // below.
    if (!Find(*piece, m_hole)) {
        if (Money::CanPay(Currency_Type::Gold_Type, CostOf(*piece, m_hole)))
            GemRequests::OpenHole(*piece, m_hole, *thing);
        return;
    }
    // The hole is captured by value, so choosing another one while the question stands doesn't
    // redirect the gem.
    const auto inlay = [piece, hole = m_hole, thing] {
        GemRequests::Inlay(*piece, hole, *thing);
        AudioPlayHelper::PlaySFX(kSound);
    };
    // Only a bound gem for an unbound piece needs a question, because the piece may become bound
    // by it. Other pairs go ahead at once.
    if (piece->Bind() != 0 || thing->Bind() != 1) return inlay();
    UIHelper::Ask(Replace(Helpers::Language(kBinds), "/n", "\n"), inlay);
}

void GemInlayPage::TakeOut() {
    constexpr int32_t kQuestion = 404011;
    const std::shared_ptr<Item> piece = PieceToWorkOn();
    const Stone_Item_Info* hole = piece ? Find(*piece, m_hole) : nullptr;
    const StoneDef* gem = hole ? StoneDefManager::instance().GetDataByID(hole->strone_data_id) : nullptr;
    if (!gem) return;
    // The record and the price are copied for the answer, so what is confirmed is what the
    // question named. Whether the player can pay is checked on confirming, as his coins may have
    // changed by then.
    UIHelper::Ask(Helpers::Language(kQuestion, gem->m_unload_coin, Item(gem->m_id).Name()),
                  [piece, taken = *hole, price = gem->m_unload_coin] {
                      if (Money::CanPay(Currency_Type::Gold_Type, price)) GemRequests::TakeOut(*piece, taken);
                  });
}
