/*
 * Shows another player from a profile that the server's reply was turned into. UpdatePlayerInfo
 * stores the profile and then opens the window, whose Show reads it and fills the cells. The
 * profile is shared by the whole file and outlives Hide, but ExitOnClick clears it. Without one,
 * Show closes the window again.
 */
#include "features/character/player_info.h"

#include "config/appearance_tables.h"
#include "config/gem_tables.h"
#include "features/cimelia/cimelia_data_mgr.h"
#include "features/item_card/cimelia_des.h"
#include "features/item_card/goods_tips.h"
#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "platform/widgets/touch.h"
#include "ui/ui_manager.h"

SCRIPT(PlayerInfo,
       (m_NameValue, m_detail, m_vip, m_pk, m_fighting, m_hpLabel, m_mpLabel, m_honor, m_sheet, m_hero, m_Goods,
        m_BaoWu, _cimeliades),
       (ExitOnClick))
SCRIPT(UIPlayerInfo, (), ())

namespace {
// The one who was asked for last; gone when his window is closed.
std::optional<PlayerProfile>& Profile() {
    // Made on first use and never freed, so it can still be reached while other statics are
    // destroyed at exit.
    static auto* profile = new std::optional<PlayerProfile>;
    return *profile;
}
}  // namespace

void PlayerInfo::UpdatePlayerInfo(PlayerProfile profile) {
    // Must be stored before the window opens, because Show reads it at once.
    Profile() = std::move(profile);
    UIManager::instance().OpenInstead("UIPlayerInfo", PanelShowStyle::CenterScaleBigNomal);
}

void PlayerInfo::Created() {
    UIPanelControl::Created();
    // The cells stay the same for the window's life, so their handlers are set once here and not
    // at each Show.
    for (const Ref<PlayerEquipment>& cell : m_Goods) cell->m_touched = Callback(this, &PlayerInfo::Touched);
    for (const Ref<TreasureCell>& cell : m_BaoWu) {
        Listener::Of(&cell->Object())->onClick = Callback(this, &PlayerInfo::BaoWuCallBack);
    }
}

const CimeliaDef* PlayerInfo::Treasure(std::size_t slot) {
    // Cells count from zero and treasure types from one: slot 1 looks for type 2. Null means no
    // profile or no treasure of that type.
    if (!Profile()) return nullptr;
    const auto found = Profile()->treasures.find(static_cast<int32_t>(slot) + 1);
    return found == Profile()->treasures.end() ? nullptr : CimeliaDefManager::instance().GetDataByID(found->second);
}

void PlayerInfo::Show() {
    UIPanelControl::Show();
    if (!Profile()) return ExitOnClick();
    const PlayerProfile& player = *Profile();
    // Cells without a treasure are passed null too, so that nothing of the player before stays.
    for (std::size_t slot = 0; slot < m_BaoWu.size(); ++slot) {
        m_BaoWu[slot]->Show(Treasure(slot));
    }
    m_honor->SetText(Literal(player.guild));
    m_NameValue->SetText(Literal(player.name));
    m_detail->SetText(Helpers::GetTransmigrationLevel(player.level, true) +
                      (player.person ? " " + Helpers::GetOccupationString(player.person->look.m_career) : ""));
    m_vip->SetText(player.vip > 0 ? VipText(player.vip) : "");
    m_pk->SetText(ToText(player.pk));
    m_fighting->SetText(ToText(player.fight));

    // All cells are emptied first, since the list holds only the parts that are worn.
    for (const Ref<PlayerEquipment>& cell : m_Goods) cell->SetData(nullptr);
    for (const auto& [part, item] : player.equips) {
        // The part comes from the server; one without a cell is skipped instead of reaching past
        // the end.
        if (part >= 0 && part < std::ssize(m_Goods)) m_Goods[static_cast<std::size_t>(part)]->SetData(item);
    }
    // The medal isn't among the equips but a row number of its own, so it is set after the
    // emptying. 0 means none.
    if (player.medal != 0) {
        At(m_Goods, static_cast<std::size_t>(EquipPart::Medal))
            ->SetMedal(HonourDefManager::instance().GetDataByID(player.medal));
    }

    // Only one number is known, so it stands on both sides: 500 becomes "500/500". Without a
    // person the text is empty.
    const auto both = [&](int32_t value) { return player.person ? Format("{0}/{0}", value) : ""; };
    m_hpLabel->SetText(both(player.hp));
    m_mpLabel->SetText(both(player.mp));
    if (!player.person) {
        m_sheet->Clear();
        // Without a person there is no look to dress the figure in, so it is reset and not left as
        // the last player.
        return m_hero->Reset();
    }
    m_sheet->Show(player.person->values);
    m_hero->SetEquipment(player.person->look);
}

void PlayerInfo::Hide() {
    UIPanelControl::Hide();
    // Only the figure goes. The profile stays, so the window can be shown again with the same
    // player.
    m_hero->Reset();
}

void PlayerInfo::ExitOnClick() {
    Profile().reset();
    Close();
}

void PlayerInfo::Touched(PlayerEquipment* touched) {
    const PlayerEquipment& cell = *touched;
    // Asked first, because a medal has no item and is shown on the window's own card.
    if (cell.Medal()) {
        _cimeliades->SetHonour(*cell.Medal());
        return _cimeliades->HideButton();
    }
    if (!cell.CurrentItem()) return;
    UIManager::instance().OpenUI<UIGoodsTips>()->ShowGoodsTips(ShowGoodTipsType::SHOW_COMPER, cell.CurrentItem(), true);
}

void PlayerInfo::BaoWuCallBack(SceneObject* cell) {
    // The object clicked is matched by address; its position gives the slot, and one more gives
    // the treasure type.
    const auto found = std::find_if(m_BaoWu.begin(), m_BaoWu.end(),
                                    [&](const Ref<TreasureCell>& each) { return &each->Object() == cell; });
    const auto slot = static_cast<std::size_t>(found - m_BaoWu.begin());
    const CimeliaDef* treasure = Treasure(slot);
    if (!treasure || !UICimeliaDataMgr::IsOwned(*treasure)) return;
    _cimeliades->SetData(*treasure, static_cast<CimeliaType>(slot + 1));
    // The profile can be read without a check, since Treasure gives null when there is none.
    if (Profile()->person) _cimeliades->SetCareerLabel(static_cast<int32_t>(Profile()->person->look.m_career));
    _cimeliades->HideButton();
}
