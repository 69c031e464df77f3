/*
 * Draws the gallery: the list of entries, and for the chosen one either an outfit on a figure or
 * wings with their values. The menus write what was chosen into FashionManager and then call Show,
 * which draws the page anew from there. Medals and wings are remembered by quality, so a choice
 * carries over when the career changes. Entries are numbered from 1 in the list but from 0 in the
 * manager, and the code converts at each crossing.
 */
#include "features/gallery/fashion_page.h"

#include "config/appearance_tables.h"
#include "config/item_tables.h"
#include "features/forge/intensify_effect.h"
#include "features/wings/wing_info.h"
#include "framework/helpers/helpers.h"
#include "items/stats.h"
#include "platform/widgets/drop_down.h"
#include "platform/widgets/label.h"
#include "ui/choice_list.h"
#include "ui/coming_back.h"
#include "ui/prop.h"
#include "units/player_model.h"
#include "units/unit_records.h"

SCRIPT(FashionNode, (m_name), ())
SCRIPT(FashionList,
       (m_items, m_career, m_strengthen, m_medal, m_wing, m_outfit, m_wings, m_player, m_equipment, m_wingInfo,
        m_values, m_name, m_outfitTips, m_wingTips),
       (OnCareer, OnStrengthen, OnMedal, OnWing))

namespace {
FashionManager& Data() { return FashionManager::instance(); }
// Null for an id that the table lacks; the callers below check for it or use Need.
const ItemDef* ItemOf(int32_t id) { return ItemDefManager::instance().GetDataByID(id); }
const WingDef* WingOf(int32_t id) { return WingDefManager::instance().GetDataByID(id); }

// The menu holds a name for each; the one of this quality is chosen.
template <class NameOf, class QualityOf>
void Fill(DropDown& menu, const std::vector<int32_t>& ids, int32_t quality, NameOf nameOf, QualityOf qualityOf) {
    std::vector<std::string> names;
    std::string chosen;
    for (const int32_t id : ids) {
        names.push_back(nameOf(id));
        // The first of that quality wins, as with the find in ShowOutfit and ShowWing, so the menu
        // names the same thing that is drawn. Without a match the choice stays empty.
        if (chosen.empty() && qualityOf(id) == quality) chosen = names.back();
    }
    menu.SetEntries(std::move(names));
    menu.SetQuietly(chosen);
}
}  // namespace

// A choice in the list takes the same way as one in the menus.
void FashionList::Created() { m_items->onChosen = Callback(this, &FashionList::Show); }

// It begins with the player's own career, and with what is for his level.
void FashionList::Enabled() {
    constexpr int32_t kWarrior = 20011, kStrength = 901111;
    // Whoever comes back finds the career and the entry he left.
    if (!IsComingBack()) {
        // The career less one serves as an index below, so it has to lie between 1 and 3.
        Data().m_career = static_cast<Career_Type>(std::clamp(Helpers::playerInfo().m_career, 1, 3));
        m_items->Forget();
    }
    std::vector<std::string> careers, strengths;
    // The names of the three careers have consecutive text ids.
    for (int32_t i = 0; i < 3; ++i) careers.push_back(Helpers::Language(kWarrior + i));
    for (const int32_t level : Data().StrongLevels()) strengths.push_back(Helpers::Language(kStrength, level));
    m_career->SetEntries(careers);
    m_career->SetQuietly(careers[static_cast<std::size_t>(Data().m_career) - 1]);
    m_strengthen->SetEntries(strengths);
    // The choice is given as text, so it is built just as the entries above are.
    m_strengthen->SetQuietly(Helpers::Language(kStrength, Data().m_selectStrongLevel));
    Show();
}

void FashionList::Show() {
    std::vector<int32_t> places;
    for (std::size_t i = 0; i < Data().Fashion().size(); ++i) places.push_back(static_cast<int32_t>(i));
    // Rows go by place + 1, which leaves 0 for none: a Proposed of -1 becomes 0, and the entry at
    // place 0 becomes 1.
    m_items->Show<FashionNode>(
        places, [](const int32_t& place) { return place + 1; },
        [](FashionNode& row, const int32_t& place) {
            row.m_name->SetText(Data().Fashion()[static_cast<std::size_t>(place)].Name(Data().m_career));
        },
        Data().Proposed() + 1);
    // With nothing chosen, 0 - 1 becomes a huge unsigned number. It fails the check of the range
    // below, and both panes are hidden.
    const auto chosen = static_cast<std::size_t>(m_items->Chosen() - 1);
    const FashionInfo* info = chosen < Data().Fashion().size() ? &Data().Fashion()[chosen] : nullptr;
    m_outfit->SetActive(info && !info->isWing);
    m_wings->SetActive(info && info->isWing);
    if (info) info->isWing ? ShowWing(*info) : ShowOutfit(*info);
}

void FashionList::ShowOutfit(const FashionInfo& info) {
    const std::vector<int32_t>& pieces = info.Of(Data().m_career);
    std::vector<std::shared_ptr<PropData>> shown;
    for (const int32_t id : pieces) {
        const auto piece = std::make_shared<Item>(id);
        // The pieces are shown as strong as the menu says, whatever the player himself wears.
        piece->SetStrongLevel(Data().m_selectStrongLevel);
        shown.push_back(std::make_shared<PropData>(piece));
    }
    const auto& medals = Data().Medals(Data().m_career);
    // A medal without an ItemDef counts as quality 0 and has an empty name in the menu.
    const auto quality = [](int32_t id) { return ItemOf(id) ? ItemOf(id)->m_quality : 0; };
    Fill(
        *m_medal, medals, Data().m_selectMedal, [](int32_t id) { return ItemOf(id) ? ItemOf(id)->m_name : ""; },
        quality);
    const auto medal = std::ranges::find(medals, Data().m_selectMedal, quality);
    // The medal goes in after the pieces, so the cell at index i still holds piece i, which the
    // glow below relies on. If no medal has the chosen quality, only the pieces are shown.
    if (medal != medals.end()) shown.push_back(std::make_shared<PropData>(*medal, 1));
    Prop::ShowAll(m_equipment, shown);
    for (const auto& cell : m_equipment) cell->HideNumber();
    EquipIntensifyEffect& glow = EquipIntensifyEffect::instance();
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const auto place = static_cast<int64_t>(i);
        // Each drawing uses the same places again, so the glow of the former level goes before the
        // new one is added.
        glow.RemoveEffect(place);
        glow.CheakAndAddEffect(Data().m_selectStrongLevel, &m_equipment[i]->Object(), place);
    }

    // Places within the outfit's cell, counted from 0: the clothes are its second id and the
    // weapon its sixth.
    constexpr std::size_t kClothes = 1, kWeapon = 5;
    PlayerLook look;
    look.m_career = Data().m_career;
    // The career is free to choose, but the sex stays the player's, as only outfits for it were
    // read.
    look.m_sex = static_cast<Sex_Type>(Helpers::playerInfo().m_sex);
    look.m_clothesId = At(pieces, kClothes);
    look.m_weaponId = At(pieces, kWeapon);
    look.m_strongLevel = Data().m_selectStrongLevel;
    m_player->SetEquipment(look);
    m_name->SetText(info.Name(Data().m_career));
    // The texts write a line break as "/n".
    m_outfitTips->SetText(Replace(Helpers::Language(info.def->m_des), "/n", "\n"));
}

void FashionList::ShowWing(const FashionInfo& info) {
    const std::vector<int32_t>& wings = info.Of(Data().m_career);
    // Need holds here because FashionManager::Read dropped the ids without a WingDef.
    const auto quality = [](int32_t id) { return Need(WingOf(id)).m_quality; };
    Fill(
        *m_wing, wings, Data().m_selectWing, [](int32_t id) { return Helpers::Language(Need(WingOf(id)).m_name); },
        quality);
    const auto chosen = std::ranges::find(wings, Data().m_selectWing, quality);
    m_wingInfo->Object().SetActive(chosen != wings.end());
    m_wingTips->SetText(Replace(Helpers::Language(info.def->m_des), "/n", "\n"));
    // This career may have no wing of the chosen quality. The values are emptied, and the return
    // keeps the end iterator from being read below.
    if (chosen == wings.end()) return m_values->Show({});
    m_wingInfo->SetWing(*WingOf(*chosen));
    m_values->Show(Wings::LinesOf(*WingOf(*chosen)));
}

// ---- The menus

void FashionList::OnCareer() {
    // The menu counts from 0 and careers from 1, so its second entry is career 2.
    Data().m_career = static_cast<Career_Type>(m_career->Index() + 1);
    Show();
}
void FashionList::OnStrengthen() {
    // Enabled filled the menu in the order of StrongLevels, so the index fits both.
    Data().m_selectStrongLevel = At(Data().StrongLevels(), static_cast<std::size_t>(m_strengthen->Index()));
    Show();
}
void FashionList::OnMedal() {
    // Fill kept the order of the ids, so the index in the menu is also the place in the list.
    const int32_t medal = At(Data().Medals(Data().m_career), static_cast<std::size_t>(m_medal->Index()));
    Data().m_selectMedal = Need(ItemOf(medal)).m_quality;
    Show();
}
void FashionList::OnWing() {
    // The wings belong to the entry that is chosen in the list, whose number is one more than its
    // place.
    const FashionInfo& info = At(Data().Fashion(), static_cast<std::size_t>(m_items->Chosen() - 1));
    Data().m_selectWing =
        Need(WingOf(At(info.Of(Data().m_career), static_cast<std::size_t>(m_wing->Index())))).m_quality;
    Show();
}
