/*
 * Fills one card with either a treasure or a medal. SetData and SetHonour call Open for the size,
 * write the fields and leave m_shown behind, from which Upgrade picks the window to open. The
 * empty m_shown means a medal, so the card relies on no treasure type having the value 0. Both
 * switch the upgrade button on, so HideButton has to come after them.
 */
#include "features/item_card/cimelia_des.h"

#include "config/appearance_tables.h"
#include "features/cimelia/cimelia_data_mgr.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"

SCRIPT(CimeliaDes,
       (m_window, m_icon, m_name, m_type, m_career, m_level, m_des, m_names, m_values, m_stars, m_upgradeBtn),
       (Upgrade, Hide))

void CimeliaDes::ShowLines(const AttributeLines::List& lines) {
    // Names and values go into two labels with one line for each attribute, so the lines of both
    // stay level. An empty list clears both.
    std::vector<std::string> names, values;
    for (const AttributeLine& line : lines) {
        names.push_back(line.name);
        values.push_back(line.value);
    }
    m_names->SetText(Join(names, "\n"));
    m_values->SetText(Join(values, "\n"));
}

// The position follows from the height: at 720 the window moves to 360 and the button to 72 - 720
// = -648; at 340 they are at 170 and -268.
void CimeliaDes::Open(int32_t height) {
    constexpr float kButton = 72;  // above the lower edge
    Object().SetActive(true);
    m_window->SetSize(m_window->Width(), height);
    m_window->Object().SetLocalPosition({0, static_cast<float>(height) / 2, 0});
    m_upgradeBtn->SetLocalPosition({0, kButton - static_cast<float>(height), 0});
}

void CimeliaDes::SetData(const CimeliaDef& def, CimeliaType type) {
    using enum CimeliaType;
    constexpr std::pair<CimeliaType, int32_t> kRules[] = {{BloodJade, 302102017},
                                                          {Aegis, 302102018},
                                                          {Office, 302102019},
                                                          {DragonSpirit, 302102020},
                                                          {GoldBook, 400003001}};
    Open(720);
    m_shown = type;
    // A type without a row in the table gets an empty description.
    const auto rule =
        std::find_if(std::begin(kRules), std::end(kRules), [&](const auto& r) { return r.first == type; });
    // The text holds a slash and an n where a line should break.
    m_des->SetText(rule == std::end(kRules) ? "" : Replace(Helpers::Language(rule->second), "/n", "\n"));
    m_icon->SetSprite(def.m_picture);
    m_name->SetText(Helpers::Language(def.m_name));
    m_type->SetText("宝物");
    SetCareerLabel(def.m_career);
    m_level->SetText(ToText(UICimeliaDataMgr::StepOf(def.m_level)) + "阶");
    // Set back here, because the same card may have shown a medal, which hides the stars.
    m_stars->Object().SetActive(true);
    m_stars->Set(UICimeliaDataMgr::StarsOf(def.m_level));
    m_upgradeBtn->SetActive(true);
    ShowLines(UICimeliaDataMgr::GetListBaseAttribute(def));
}

void CimeliaDes::SetHonour(const HonourDef& def) {
    Open(340);
    // Marks a medal for Upgrade.
    m_shown = {};
    m_des->SetText("");
    m_icon->SetSprite(def.m_icon);
    m_name->SetText(Helpers::Language(def.m_name));
    m_type->SetText("勋章");
    m_level->SetText("");
    m_stars->Object().SetActive(false);
    m_upgradeBtn->SetActive(true);
    SetCareerLabel(def.m_career);
    const struct {
        int32_t name, low, high;
    } attacks[] = {{302000017, def.m_phy_attack_bottom, def.m_phy_attack_top},
                   {302000018, def.m_magic_attack_bottom, def.m_magic_attack_top},
                   {302000019, def.m_dow_attack_bottom, def.m_dow_attack_top}};
    // Careers count from 1 and the table from 0, so career 2 reads the second row. Another number
    // has no row, and the lines of the item shown before are cleared.
    if (def.m_career < 1 || def.m_career > std::ssize(attacks)) return ShowLines({});
    const auto& attack = attacks[def.m_career - 1];
    // A low of 10 and a high of 25 read "10-25".
    ShowLines({{{}, Helpers::Language(attack.name), ToText(attack.low) + "-" + ToText(attack.high)}});
}

void CimeliaDes::SetCareerLabel(int32_t career) {
    if (career >= 1 && career <= 3) m_career->SetText(Helpers::GetCareer(career));
}
void CimeliaDes::HideButton() {
    constexpr int32_t kFoot = 100;  // the button's
    // A second call would otherwise take another 100 off the height.
    if (!m_upgradeBtn->IsActiveSelf()) return;
    // A card of 720 shrinks to 620, and Open centres it anew.
    Open(m_window->Height() - kFoot);
    m_upgradeBtn->SetActive(false);
}
void CimeliaDes::Hide() { Object().SetActive(false); }

void CimeliaDes::Upgrade() {
    AudioPlayHelper::PlaySFX("SFX_OpenUI");
    Hide();
    constexpr const char* kMedals = "2";
    // m_shown outlives Hide, so it still tells what the card was about.
    const bool isMedal = m_shown == CimeliaType{};
    // If the window doesn't open, there is nobody to give the command to.
    if (const Ref<IUIPanel> window = UIManager::instance().OpenInstead(isMedal ? "UIEquipHandbook" : "UICimelia"))
        window->SetCommand(isMedal ? kMedals : ToText(static_cast<int32_t>(m_shown)));
}
