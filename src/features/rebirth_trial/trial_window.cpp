/*
 * Presents the rebirth trial: its rounds with their monsters, the rewards, the level it needs and
 * the entries left today. Show puts this together from the round table, the player's level record
 * and the dungeon's record, and manages without the latter two. Both buttons close the window and
 * can lead to Speak, which clicks the priestess if she is found.
 */
#include "features/rebirth_trial/trial_window.h"

#include "config/boss_tables.h"
#include "config/codes.h"
#include "config/monster_tables.h"
#include "config/skill_tables.h"
#include "features/dungeons/copy_map_manager.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/label.h"
#include "ui/figure.h"
#include "ui/prop.h"
#include "ui/value_parts.h"
#include "units/npc_manager.h"

SCRIPT(TrialRound, (m_name, m_monsters), ())
SCRIPT(Transmigrate, (m_rounds, m_rewards, m_goddess, m_needsLevel, m_chance), (CloseBtn, Go))
SCRIPT(UITransmigration, (), ())

namespace {
constexpr int32_t kRounds = 5;

std::shared_ptr<CopyMap> Trial() {
    for (const auto& dungeon : CopyMapManager::instance().GetList(static_cast<int16_t>(Map_Type::Transmigration_Map))) {
        if (static_cast<Map_Type>(dungeon->m_info->m_mapType) == Map_Type::Transmigration_Map) return dungeon;
    }
    return nullptr;
}

// "山魈 ×3、竹下骨卒 ×2"
std::string MonstersOf(const std::string& cell) {
    // The first number of an entry is the monster's id, and the others are ignored. Entries
    // beginning with 7, 7 and 9 give two of 7 and one of 9.
    OrderedMap<int32_t, int32_t> counts;
    for (const auto& entry : TableHelper::GetListIntArray(cell)) {
        if (!entry.empty()) ++counts[entry[0]];
    }
    std::string text;
    for (const auto& [id, count] : counts) {
        const auto* def = MonsterPropertyDefManager::instance().GetDataByID(id);
        if (def) text += Format("{0}{1} ×{2}", text.empty() ? "" : "、", def->m_name, count);
    }
    return text;
}
}  // namespace

void Transmigrate::Show() {
    UIPanelControl::Show();
    const PlayerExpDef* level = PlayerExpDefManager::instance().GetDataByID(Helpers::level());
    std::vector<const TransmigrateDef*> rounds;
    for (int32_t round = 1; round <= kRounds; ++round) {
        // Each stage has five consecutive ids: stage 0 uses 1 to 5, stage 2 uses 11 to 15. Without
        // a level record stage 0 is taken.
        const int32_t id = round + kRounds * (level ? level->m_trans_stage : 0);
        if (const auto* def = TransmigrateDefManager::instance().GetDataByID(id)) rounds.push_back(def);
    }
    Helpers::ShowRows(m_rounds, rounds, [](TrialRound& row, const TransmigrateDef& def, int32_t index) {
        row.m_name->SetText(Format("第{0}轮", Helpers::GetNumChinese(index + 1)));
        row.m_monsters->SetText(MonstersOf(def.m_monster_info));
    });
    m_goddess->Show("ShouHu_NvShen");
    const auto trial = Trial();
    Prop::ShowAll(m_rewards, trial ? trial->m_reward : PropList{});
    // Without a dungeon the required level 0 counts as met, but no entries are left.
    const int32_t from = trial ? trial->m_info->m_enterLevel : 0, left = trial ? trial->m_remainCount : 0;
    m_needsLevel->Set(Format("等级 {0}", from), ToText(Helpers::level()), Helpers::level() >= from);
    m_chance->Set("今日次数", ToText(left), left > 0);
}

void Transmigrate::CloseBtn() {
    Close();
    // The flag is set by the first close and not reset here, so later closes of this window object
    // stay silent.
    if (!std::exchange(isOpenNPCTalk, true)) Speak();
}
void Transmigrate::Go() {
    Close();
    if (!Speak()) Helpers::GotoNPC(Helpers::instance().ReliveWangCopyNpcID());
}
bool Transmigrate::Speak() {
    const Ref<NPCBase> priestess = NpcManager::instance().Find(Helpers::instance().ReliveWangCopyNpcID());
    if (priestess) priestess->OnClick();
    return priestess != nullptr;
}
