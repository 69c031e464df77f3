/*
 * Lets the player tick equipment in the bag, shows what it would yield and asks for it to be taken
 * apart. The ticks live in m_items; a band ticks or unticks all plain pieces within its levels,
 * and SetPreviewUI reckons the yield anew from whatever is ticked. m_listed holds the ids of the
 * last list, so that Refresh can tell new pieces, while m_chosen keeps the bands to tick at the
 * next opening. Both ways of taking apart end in Decompose.
 */
#include "features/selling/resolve_page.h"

#include "config/forging_tables.h"
#include "config/settings.h"
#include "features/selling/ticked_items.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "framework/resources/audio_play_helper.h"
#include "items/bag_lot.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"

SCRIPT(ResolveBand, (m_select, m_label), ())
SCRIPT(ResolveShopController,
       (m_bands, m_items, m_nothing, m_yield, m_first, m_others, m_firstNumber, m_number, m_resolve, m_qualityChoice),
       (OnKeyChose, ResolveBtnCallBack, OneKeyCallBack))

namespace {
constexpr int32_t kRebirth = 10000;  // levels of a band that one rebirth counts for

const ItemManager& Bag() { return *Helpers::playerData().m_items; }
// Pieces that have been strengthened or consolidated are listed like the others, but no band takes
// them along.
bool IsPlain(const Item& item) { return item.iStrongLevel() < 1 && item.Consolidate() < 1; }

// From a certain rebirth on pieces are refined for the bones instead.
int32_t RebirthsOfBones() {
    const int32_t limit = ConstDefineDefManager::instance().GetConstInt(ConstDefine::QuenchingBoneResloveZSLevel);
    // Without a positive setting the limit is 10000 rebirths, so that the list isn't cut down to
    // nothing.
    return limit > 0 ? limit : kRebirth;
}
ItemList Candidates() {
    ItemList items = Bag().GetPackageTypeItemLowThanZSLevel(ITEM_TYPE::EQUIP_ITEM, RebirthsOfBones());
    // By level first and by rebirths among equals; the stable sort leaves the rest in the order of
    // the bag.
    std::ranges::stable_sort(items, {}, [](const auto& item) { return std::pair(item->UseLevel(), item->ZsLevel()); });
    return items;
}

// What comes for certain and what can come at most. Where the two differ the text is a range such
// as "2-5".
struct Yield {
    int32_t sure = 0, most = 0;

    std::string Text() const { return sure == most ? ToText(sure) : Format("{0}-{1}", sure, most); }
};
OrderedMap<int32_t, Yield> YieldOf(const ItemList& items) {
    constexpr int32_t kExperience = 80000005;
    OrderedMap<int32_t, Yield> yield;
    for (const auto& item : items) {
        // The row depends on quality, level and strengthening together. A piece without a row
        // stays ticked but adds nothing.
        const auto* def = Equip_recoverDefManager::instance().GetDataByID(
            JoinedKey({item->Quality(), item->UseLevel(), item->iStrongLevel()}));
        if (!def) continue;
        const auto add = [&](int32_t id, int32_t number, bool isSure) {
            if (id == 0 || number < 1) return;
            // A chance raises only the upper number: 2 for certain and 3 by chance give "2-5".
            // Adding 0 still makes the entry, so something that comes by chance alone shows as
            // "0-3".
            yield[id].sure += isSure ? number : 0;
            yield[id].most += number;
        };
        add(kExperience, def->m_exp, true);
        for (const std::string* cell : {&def->m_item, &def->m_randItems}) {
            for (const std::vector<int32_t>& pair : TableHelper::GetListIntArray(*cell)) {
                // Cells hold pairs of id and number; shorter ones are skipped, and only those of
                // m_item count as certain.
                if (pair.size() > 1) add(pair[0], pair[1], cell == &def->m_item);
            }
        }
    }
    return yield;
}

void Decompose(const BagLot& lot) {
    constexpr int32_t kSound = 4002;
    std::vector<int32_t> slots;
    // Goes by what the lot still has when the player has agreed. If that is nothing, there is
    // neither a request nor a sound.
    for (const auto& each : lot.Left()) slots.push_back(each.item->PackagePos());
    if (slots.empty()) return;
    ItemRequests::Decompose(slots);
    AudioPlayHelper::PlaySFX(kSound);
}

std::string NameOf(std::size_t index, const std::vector<int32_t>& band) {
    constexpr int32_t kFrom = 305200002, kUpTo = 305200003, kReborn = 305200004;
    // The first band is named from 0 up to its end, later ones by their end alone. From 10000 on
    // the end is told in rebirths: 20000 becomes 2.
    if (index == 0) return Helpers::Language(kFrom, 0, band[1]);
    if (band[1] < kRebirth) return Helpers::Language(kUpTo, band[1]);
    return Helpers::Language(kReborn, Helpers::GetNumChinese(band[1] / kRebirth));
}
}  // namespace

bool ResolveBand::Holds(const Item& item) const {
    // Rebirths weigh more than levels: level 80 after one rebirth is 10080. The lower end is left
    // out and the upper one belongs to the band, so with bands 0 to 60 and 60 to 80 a piece of
    // level 60 is only in the first.
    const int32_t level = item.UseLevel() + item.ZsLevel() * kRebirth;
    return IsPlain(item) && level > m_above && level <= m_upTo;
}

void ResolveShopController::Created() {
    m_items->onTouch = {this, [this](const std::shared_ptr<Item>&) { SetPreviewUI(); }};
    auto bands = ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::ResolveLvRange);
    // Must come before the rows are made, as they read both ends of each band.
    std::erase_if(bands, [](const auto& band) { return band.size() < 2; });
    Helpers::ShowRows(m_bands, bands, [](ResolveBand& row, const std::vector<int32_t>& band, int32_t index) {
        row.m_above = band[0];
        row.m_upTo = band[1];
        row.m_label->SetText(NameOf(static_cast<std::size_t>(index), band));
    });
}

void ResolveShopController::Enabled() {
    m_qualityChoice->Close();
    m_items->Clear();
    // The list has to be filled before bands can tick anything in it. Refresh also takes the mark
    // from bands with new pieces, so the marks are put back from m_chosen only afterwards.
    FreshPage::Enabled();
    for (std::size_t i = 0; i < m_bands.size(); ++i) {
        m_bands[i]->m_select->SetQuietly(m_chosen.contains(static_cast<int32_t>(i)));
        if (m_bands[i]->m_select->Value()) Apply(*m_bands[i]);
    }
    SetPreviewUI();
}

// What has arrived since nobody has chosen, so its band isn't chosen as a whole any more.
void ResolveShopController::Refresh() {
    const ItemList items = Candidates();
    for (const auto& band : m_bands) {
        // Compares with the ids of the previous list, so this must run before m_listed is
        // replaced. Only the band's mark goes; the ticks of single pieces and m_chosen stay.
        const auto isNew = [&](const auto& item) { return band->Holds(*item) && !m_listed.contains(item->ID()); };
        if (std::ranges::any_of(items, isNew)) band->m_select->SetQuietly(false);
    }
    m_listed.clear();
    for (const auto& item : items) m_listed.insert(item->ID());
    m_items->SetList(items);
    SetPreviewUI();
}

// ---- What is chosen

void ResolveShopController::OnKeyChose(SceneObject* band) {
    const ResolveBand& touched = *band->Get<ResolveBand>();
    // All marks are remembered, but only the touched band is applied. Applying the others too
    // would tick again what the player had taken out of them by hand.
    m_chosen.clear();
    for (std::size_t i = 0; i < m_bands.size(); ++i) {
        if (m_bands[i]->m_select->Value()) m_chosen.insert(static_cast<int32_t>(i));
    }
    Apply(touched);
    SetPreviewUI();
}

void ResolveShopController::Apply(const ResolveBand& band) {
    // The band's mark is passed on, so the same call ticks its pieces or unticks them.
    m_items->Tick(band.m_select->Value(), [&](const Item& item) { return band.Holds(item); });
}

void ResolveShopController::SetPreviewUI() {
    const ItemList ticked = m_items->Ticked();
    PropList yield;
    std::vector<std::string> numbers;
    for (const auto& [id, each] : YieldOf(ticked)) {
        yield.push_back(std::make_shared<PropData>(id, each.most));
        numbers.push_back(each.Text());
    }
    m_nothing->SetActive(ticked.empty());
    m_yield->SetActive(!yield.empty());
    m_number->SetText(Format("已选 {0} 件", ticked.size()));
    m_resolve->SetEnabled(!ticked.empty());
    // Pieces without a row can be ticked and still yield nothing, and the first entry is read
    // next.
    if (yield.empty()) return;
    m_first->Set(yield[0]);
    m_first->HideNumber();
    m_firstNumber->SetText("+" + numbers[0]);
    // The first yield has its own place, so it leaves the list while numbers keeps it. That is why
    // m_others[0] takes numbers[1].
    yield.erase(yield.begin());
    Prop::ShowAll(m_others, yield);
    for (std::size_t i = 0; i < yield.size(); ++i) m_others[i]->SetNumber(numbers[i + 1]);
}

// ---- Taking apart

void ResolveShopController::ResolveBtnCallBack() {
    const ItemList ticked = m_items->Ticked();
    // The lot is made when the question is asked, so ticks changed afterwards don't alter what is
    // taken apart.
    UIHelper::Ask(QualityChoice::QuestionFor(ticked),
                  {this, [this, lot = BagLot(ticked)] {
                       Decompose(lot);
                       m_items->Clear();  // what the player had kept out of a band stays out
                       // The marks go without m_chosen being touched, so the same bands are ticked
                       // again at the next opening.
                       for (const auto& band : m_bands) band->m_select->SetQuietly(false);
                       Refresh();
                   }});
}

void ResolveShopController::OneKeyCallBack() {
    constexpr int32_t kDecompose = 900354, kQuestion = 30083;
    // Keeps to the same limit of rebirths as the list.
    m_qualityChoice->Ask(
        Helpers::Language(kDecompose), Helpers::Language(kQuestion),
        [](const Item& item) { return item.ZsLevel() < RebirthsOfBones(); }, &Decompose);
}
