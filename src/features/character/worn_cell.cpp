/*
 * Fills the cells for worn pieces, medals and treasures, and lights their frames by level. Both
 * cell types hand a level to ShowGlow, which takes its steps from the settings under the given
 * key. A medal is shown by emptying the cell through SetData and then drawing over it, so an item
 * and a medal are not held together.
 */
#include "features/character/worn_cell.h"

#include "config/appearance_tables.h"
#include "config/gem_tables.h"
#include "config/settings.h"
#include "features/cimelia/cimelia_data_mgr.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/ui_common_method.h"
#include "items/item.h"
#include "platform/widgets/look.h"

SCRIPT(PlayerEquipment, (m_part, m_point, m_add, m_glow, m_Lv, mConsolidateLevel), ())
SCRIPT(TreasureCell, (m_sprite, m_quality, m_glow, m_lock), ())

void ShowGlow(Sprite& glow, int32_t level, ConstDefine key) {
    constexpr std::array kUsual{3, 5, 7};
    constexpr const char* kColors[] = {"", "bronze", "gold", "paper"};
    const auto given = ConstDefineDefManager::instance().GetConstIntList(key);
    // A list shorter than three gives way to the usual steps, because the count below reads
    // exactly three entries.
    const auto& steps = given && given->size() > 2 ? *given : std::vector<int32_t>(kUsual.begin(), kUsual.end());
    // Level 5 against 3, 5 and 7 has reached two steps and gives gold; level 2 has reached none
    // and hides the glow.
    const auto step = std::count_if(steps.begin(), steps.begin() + 3, [&](int32_t each) { return level >= each; });
    glow.Object().SetActive(step > 0);
    if (step > 0) glow.SetColor(Look::Named(kColors[step]));
}

void PlayerEquipment::SetData(const std::shared_ptr<Item>& item, bool hasChoice) {
    m_item = item;
    m_medal = nullptr;
    Prop::Set(item ? std::make_shared<PropData>(item) : nullptr);
    SetNumber("");
    m_point->SetActive(!item && !hasChoice);
    m_add->SetActive(!item && hasChoice);
    ShowGlow(*m_glow, item ? item->iStrongLevel() : 0, ConstDefine::EquipAndMedalEffectLevelList);
    m_Lv->SetText(item ? Helpers::GetTransmigrationEquipLevel(item->UseLevel(), item->ZsLevel()) : "");
    mConsolidateLevel->SetText(item && item->Consolidate() > 0 ? "+" + ToText(item->Consolidate()) : "");
}

void PlayerEquipment::SetMedal(const HonourDef* medal) {
    // Has to come before m_medal is set, since SetData clears it. For a null medal the cell simply
    // stays empty.
    SetData(nullptr);
    m_medal = medal;
    if (!medal) return;
    m_point->SetActive(false);
    UICommonMethod::SetSprite(m_sprite, medal->m_icon);
    // The last two digits of the id serve as the level.
    ShowGlow(*m_glow, medal->m_id % 100, ConstDefine::EquipAndMedalEffectLevelList);
}

void TreasureCell::Show(const CimeliaDef* treasure) {
    const bool isOwned = treasure && UICimeliaDataMgr::IsOwned(*treasure);
    m_sprite->SetSprite(isOwned ? treasure->m_picture : "");
    m_quality->SetSprite("");
    m_lock->SetActive(!isOwned);
    ShowGlow(*m_glow, treasure ? treasure->m_level : 0, ConstDefine::CiemlaEffectLevelList);
}
