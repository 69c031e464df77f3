/*
 * Shows the next star of the chosen piece with its price, and sends the request for it after
 * checking materials and coins. The rows of the star table form a chain through m_next_id, and
 * both the display and the button follow it from the row that the piece is on. MaterialsOf serves
 * both, so what is checked is what is shown. A reported star is celebrated only if its piece is
 * still the chosen one.
 */
#include "features/forge/star_page.h"

#include "config/attributes.h"
#include "config/cells.h"
#include "features/forge/forge_events.h"
#include "features/forge/forge_requests.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"

SCRIPT(StarPage, (m_gain, m_material, m_coins, m_price, m_top, m_upStartButton), (UpStartCallBack))

namespace {
const Equip_starDef* StarOf(const Item& piece) {
    return Equip_starDefManager::instance().GetDataByID(piece.EquipStartID());
}

// As many as the page shows.
std::vector<ItemStack> MaterialsOf(const Equip_starDef& star) {
    constexpr std::size_t kMost = 3;
    std::vector<ItemStack> materials;
    for (const std::string& part : Split(star.m_cost_item, ';')) {
        const std::vector<int32_t> numbers = TableHelper::GetIntArray(part, ",");
        // A text like "101,5;102,3" gives two stacks, 5 of 101 and 3 of 102. A part without two
        // numbers is skipped, and is logged only if a further star exists, since the last row
        // needs no price.
        if (numbers.size() < 2) {
            if (star.m_next_id != 0) DebugHelper::LogError(DebugTypeEnum::UILog, "升星需要道具配置出错:" + part);
        } else if (materials.size() < kMost) {
            materials.push_back({numbers[0], numbers[1]});
        }
    }
    return materials;
}

// The highest star that the piece reaches before its quality rises.
int32_t MostStars(const Equip_starDef* star) {
    constexpr int32_t kShown = 24;
    int32_t most = star ? star->m_star : 0;
    // Follows the chain until the quality changes or no row is left: from star 3, with 4 and 5 of
    // the same quality behind it, the result is 5. The bound on the steps also ends the walk if
    // the rows lead in a circle. Without a row the result is 0.
    for (int32_t i = 0; star && i < kShown; ++i) {
        const Equip_starDef* next = Equip_starDefManager::instance().GetDataByID(star->m_next_id);
        if (!next || next->m_quality != star->m_quality) break;
        most = std::max(most, next->m_star);
        star = next;
    }
    return most;
}

// Something is missing: the player may look up where to get it.
void OfferSources(const std::string& what, const char* category) {
    constexpr int32_t kMissing = 70811, kSources = 901091;
    // The answer comes later and the callback keeps only the pointer to the category, so callers
    // must pass text that lives on, such as a literal.
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(
        HintType::Question, Helpers::Language(kMissing, what), UIHelper::GetCancalWord(), &UICommonHint::Close,
        Helpers::Language(kSources), [category] {
            // This must come before the new window is opened, or it would be closed with the rest.
            UIManager::instance().CloseAllUI();
            UICommonHint::Close();
            if (const Ref<IUIPanel> sources = UIManager::instance().OpenUI("UIStrong")) sources->SetCommand(category);
        });
}
}  // namespace

void StarPage::Created() {
    ForgePage::Created();
    Listen(ForgeEvents::Starred, this, &StarPage::EquipUpStartRef);
}

bool StarPage::Lists(const Item& piece, bool) const {
    constexpr int32_t kLeastLevel = 50;
    return piece.UseLevel() >= kLeastLevel && piece.Quality() > static_cast<int32_t>(Item_Quality::Green);
}
bool StarPage::CanRise(const EquipMent& worn) const { return worn.IsCanStartUp(); }

void StarPage::ShowPiece(const std::shared_ptr<Item>& piece) {
    if (!piece) return;
    const Equip_starDef* star = StarOf(*piece);
    // Three cases follow: a next row shows the price and the button, a row without a next one
    // shows m_top, and no row at all shows neither and is logged.
    const Equip_starDef* next = star ? Equip_starDefManager::instance().GetDataByID(star->m_next_id) : nullptr;
    if (!star) {
        DebugHelper::LogError(DebugTypeEnum::UILog,
                              Format("升星配置出错:{0},equipStartID:{1}", piece->ItemID(), piece->EquipStartID()));
    }
    m_piece->m_name->SetText(
        Format("{0} {1}品{2}星", piece->ColoredName(), piece->EquipQuality(), piece->EquipStart()));
    m_piece->ShowStars(piece->EquipStart(), MostStars(star));
    const AttributeValues after = next ? AttributesOf(*next) : AttributeValues();
    m_gain->Show(*piece, piece->StarAttribute(), next ? &after : nullptr);
    m_price->SetActive(next != nullptr);
    m_top->SetActive(star && !next);
    m_upStartButton->Object().SetActive(next != nullptr);
    // From here on star is not null either, because next can only be found through it.
    if (!next) return;
    const std::vector<ItemStack> materials = MaterialsOf(*star);
    for (std::size_t i = 0; i < m_material.size(); ++i) {
        // Cells beyond the number of materials are hidden, so none keeps showing what an earlier
        // piece needed.
        m_material[i]->Object().SetActive(i < materials.size());
        if (i < materials.size()) m_material[i]->Set(materials[i].m_id, materials[i].m_number);
    }
    // Either kind of coins pays for all of it.
    const bool hasBound = Helpers::playerData().m_bindCoin >= star->m_coin;
    const bool hasPlain = Helpers::playerData().m_coin >= star->m_coin;
    // At a price of 1000, with 400 bound and 1500 plain coins, the plain kind is shown. If both
    // suffice or neither does, it is the bound kind. The two are not added up: 600 of each would
    // not pay.
    m_coins->Set(hasPlain && !hasBound ? Currency_Type::Gold_Type : Currency_Type::BindGold_Type, star->m_coin);
}

void StarPage::UpStartCallBack() {
    const std::shared_ptr<Item> piece = PieceToWorkOn();
    const Equip_starDef* star = piece ? StarOf(*piece) : nullptr;
    if (!star || star->m_next_id == 0) return;
    const PlayerData& player = Helpers::playerData();
    bool usesBound = false;
    // Stops at the first material that is short, before coins are looked at.
    for (const auto& [item, number, isBound] : MaterialsOf(*star)) {
        if (player.m_items->GetPackageIDItemNum(item) < number) {
            const ItemDef* def = ItemDefManager::instance().GetDataByID(item);
            OfferSources(def ? def->m_name : "", "5");
            return Helpers::Say("升星材料不足");
        }
        // The count with 0 leaves out bound ones. If 5 are needed and 3 unbound and 4 bound are
        // there, the 7 are enough, but 3 is less than 5, so bound ones are used.
        usesBound = usesBound || player.m_items->GetPackageIDItemNum(item, 0) < number;
    }
    if (player.m_bindCoin < star->m_coin && player.m_coin < star->m_coin) return OfferSources("金币", "1");
    // The question is needed only where the answer changes something: bound material on a piece
    // that is not bound yet.
    if (!usesBound || piece->Bind() != 0) return ForgeRequests::AddStar(*piece, usesBound);
    UIHelper::Ask("使用绑定材料升星,装备也将被绑定", [id = piece->ID(), star] {
        // Takes the id instead of the piece, which may be gone by the time the player answers. If
        // it is on another row by then, nothing is sent.
        const std::shared_ptr<Item> found = ForgeList::Find(id);
        if (found && StarOf(*found) == star) ForgeRequests::AddStar(*found, true);  // the next one costs more
    });
}

void StarPage::EquipUpStartRef(int64_t id) {
    const std::shared_ptr<Item> piece = m_list->Chosen();
    if (IsActive() && piece && piece->ID() == id) m_piece->Celebrate(piece->EquipStart());
}
