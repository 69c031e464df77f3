/*
 * Holds the skills in a map by key and the buttons as a row of full ids, and keeps the two in
 * step: a slot's id and its skill's m_slotIndex change together, above all in Put. InitSkill
 * rebuilds everything for a career, CreateSkill adds or raises single skills, and the magic
 * treasure's skill has an id of its own beside the row. Button presses and clicks in the window
 * arrive as UI events, to which the constructor listens, and changes go out to the panels as
 * events too.
 */
#include "combat/main_character_skills.h"

#include "config/skill_tables.h"
#include "features/magic_treasures/fabao_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/unlock_functions.h"
#include "player/player_data.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

MainCharacterSkills::MainCharacterSkills() : m_slot(GameDefaultSet::s_skillSlotNumber) {
    Listen(UIEventEnum::SkillButton, this, &MainCharacterSkills::UseSkill);
    Listen(UIEventEnum::SkillType_Click, this, &MainCharacterSkills::SendSkillInfos);
    Listen(UIEventEnum::Skill_Clean_Button, this, &MainCharacterSkills::Clean);
}

// The slots are emptied before the learned skills come; CreateSkill then marks each as learned,
// and only after that can Put give it its place. A place outside the slots, such as -1, leaves the
// skill learned but on no button.
void MainCharacterSkills::InitSkill(int32_t career, const std::vector<Learned>& learned) {
    RemoveFaBaoSkill(mfabaoSlotId);
    m_slot.assign(m_slot.size(), 0);
    const auto former = std::exchange(m_skillDic, {});
    if (const DefaultSkillDefEx* defaults = DefaultSkillDefManager::instance().GetExDataByID(career)) {
        for (const DefaultSkillDefActively& each : defaults->DefaultSkillExList) {
            if (!SkillDefManager::instance().GetDataByID(each.skillID)) continue;
            // Panels hold on to the skills, so each stays the same object.
            const auto same = former.find(each.skillType);
            const auto skill = same == former.end() ? std::make_shared<Skill>() : same->second;
            // Reset stops a running cool-down and takes the old slot index away. It also clears
            // m_info, so SetInfo has to follow it.
            skill->Reset();
            skill->SetInfo(each.skillID, false);
            m_skillDic[each.skillType] = skill;
        }
    }
    for (const Learned& each : learned) {
        CreateSkill(each.id);
        const auto skill = Find(each.id);
        if (skill && each.place >= 0 && each.place < std::ssize(m_slot)) Put(each.place, *skill);
    }
    // What the player wears is not told again.
    if (const auto treasure = FaBaoManager::instance().GetWearFaBaoByType(FaBaoType::Attack)) treasure->SetWear(false);
    SendSlotData();
    // The selected skill may have dropped out with the former career; an empty one then replaces
    // it, so that the window does not go on showing it.
    const auto isSelected = [this](const auto& each) { return each.second == m_currentSelect; };
    if (std::ranges::none_of(m_skillDic, isSelected)) m_currentSelect = std::make_shared<Skill>();
}

void MainCharacterSkills::CreateSkill(int32_t id) {
    // Key 0 is refused because empty slots have it too: the loop below would otherwise write this
    // id into each of them.
    if (Skill::KeyOf(id) == 0 || !SkillDefManager::instance().GetDataByID(id)) return;
    auto& skill = m_skillDic[Skill::KeyOf(id)];
    if (!skill) skill = std::make_shared<Skill>();
    skill->SetInfo(id, true);
    // The slots follow a skill to its next level.
    for (int32_t& slot : m_slot) {
        // KeyOf drops the last two digits: for id 300102 a slot holding 300101 matches on 3001 and
        // takes the new id.
        if (Skill::KeyOf(slot) == Skill::KeyOf(id)) slot = id;
    }
    if (Skill::KeyOf(mfabaoSlotId) == Skill::KeyOf(id)) mfabaoSlotId = id;
}

void MainCharacterSkills::LearnSkill(int32_t id) {
    if (!SkillDefManager::instance().GetDataByID(id)) return;
    CreateSkill(id);
    Raise(UIEventEnum::Refresh_Skill, Find(id));
}

void MainCharacterSkills::SetSkillExp(int32_t id, int32_t exp) {
    if (const auto skill = Find(id)) skill->exp = exp;
}

// Relies on a slot within m_slot and a skill with a row. Clearing comes before writing, so a skill
// put where it already sits is not wiped out.
void MainCharacterSkills::Put(int32_t slot, Skill& skill) {
    if (const auto holder = GetSlotSkill(slot)) holder->m_slotIndex = -1;
    for (int32_t& each : m_slot) {
        if (Skill::KeyOf(each) == Skill::KeyOf(skill.m_info->m_id)) each = 0;
    }
    m_slot[slot] = skill.m_info->m_id;
    skill.m_slotIndex = slot;
}

void MainCharacterSkills::SetSlot(int32_t slot, int32_t id) {
    if (slot >= 0 && slot < std::ssize(m_slot)) {
        const auto holder = GetSlotSkill(slot);
        if (id == -1) {
            if (holder) holder->m_slotIndex = -1;
            m_slot[slot] = 0;
        } else if (const auto skill = Find(id); skill && skill->m_info) {
            // The old place is read before Put overwrites it. With A in slot 0 and B in slot 2,
            // putting B on 0 empties slot 2, and the second Put moves A there. If B sat on no
            // ordinary slot, A just loses its button.
            const int32_t former = skill->m_slotIndex;
            Put(slot, *skill);
            if (holder && holder != skill && former >= 0 && former < std::ssize(m_slot)) Put(former, *holder);
        }
    }
    SendSlotData();
}

void MainCharacterSkills::SendSlotData() const { Raise(UIEventEnum::SkillSlotData, m_slot, mfabaoSlotId); }

void MainCharacterSkills::Clean() {
    for (int32_t& slot : m_slot) {
        if (slot == 0) continue;
        if (const auto skill = Find(slot)) skill->m_slotIndex = -1;
        SendSetSkill(std::exchange(slot, 0), -1);
    }
    // Set before the event, since SendSkillInfos answers it and passes m_currentPage on.
    m_currentPage = SkillType::Set;
    Raise(UIEventEnum::SkillType_Click, SkillType::Set);
}

// Any index outside the ordinary slots, -1 included, means the magic treasure's button.
int32_t MainCharacterSkills::IdInSlot(int32_t slot) const {
    return slot >= 0 && slot < std::ssize(m_slot) ? m_slot[slot] : mfabaoSlotId;
}

std::shared_ptr<Skill> MainCharacterSkills::GetSlotSkill(int32_t slot) const {
    const int32_t id = IdInSlot(slot);
    return id == 0 ? nullptr : Find(id);
}

std::shared_ptr<Skill> MainCharacterSkills::Find(int32_t id) const {
    const auto found = m_skillDic.find(Skill::KeyOf(id));
    return found == m_skillDic.end() ? nullptr : found->second;
}

std::shared_ptr<Skill> MainCharacterSkills::GetSkillWithType(int32_t type, int32_t& idx) const {
    idx = -1;
    for (const auto& [key, skill] : m_skillDic) {
        if (!skill->m_info || skill->m_info->m_type != type) continue;
        // An index at or past the slot count is no ordinary slot, so idx stays -1 for it.
        if (skill->m_slotIndex < std::ssize(m_slot)) idx = skill->m_slotIndex;
        return skill;
    }
    return nullptr;
}

void MainCharacterSkills::InitFaBaoSkill(int32_t skillid, bool beginCD) {
    CreateSkill(skillid);
    const auto skill = Find(skillid);
    if (!skill || !skill->m_info) return;
    mfabaoSlotId = skillid;
    skill->m_slotIndex = GameDefaultSet::s_fabaoSlot;
    SendSlotData();
    if (!beginCD) return;
    const float speed = Helpers::playerData().m_info->m_attackSpeedPer;
    // The timer runs in seconds, while the event carries m_cd in milliseconds, both scaled by
    // speed: 8000 at 0.5 gives 4 s and 4000.
    skill->UseSucceed(speed);
    Raise(UIEventEnum::SkillUse, GameDefaultSet::s_fabaoSlot, static_cast<float>(skill->m_info->m_cd) * speed, true);
}

void MainCharacterSkills::RemoveFaBaoSkill(int32_t skillid) {
    mfabaoSlotId = 0;
    m_skillDic.erase(Skill::KeyOf(skillid));
    SendSlotData();
}

void MainCharacterSkills::UseSkill(int32_t slot) {
    if (IdInSlot(slot) != 0) {
        if (const auto skill = GetSlotSkill(slot)) skill->Use(slot);
        return;
    }
    // Only an empty slot leads here. A filled one whose skill still cools down does nothing, as
    // Skill::Use refuses it.
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Skill_Fun, true)) return;
    m_currentPage = SkillType::Set;
    if (IUIPanel* window = UIManager::instance().OpenUI("UISkill")) window->SetCommand("2");
}

void MainCharacterSkills::SetAllCDToOver() const {
    for (const auto& [key, skill] : m_skillDic) skill->SetCDToOver();
}
