/*
 * Works out which skills the window shows, in what order, and whether the player can learn or
 * raise something now. Cost cells are read into lists of Cost and compared with his coins and bag;
 * SetNeed and SetLearn rest on this, and the sorting and the checks for hints and books rest on
 * them. Nothing is cached, so each call sees the skill map and the player's data as they are.
 * RefreshSkillList is the one that changes state: it stores a new proficiency and the last gain.
 */
#include <set>

#include "combat/main_character_skills.h"
#include "config/skill_tables.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "items/item_manager.h"
#include "player/player_data.h"
#include "ui/ui_message.h"
#include "units/unit_records.h"

namespace {
constexpr int32_t kBindCoin = 3, kItem = 7;  // kinds of costs
// Full ids, so only these exact levels are left out of ActiveSkills; GetSkills does not consult
// the list.
constexpr int32_t kUnlisted[] = {100101, 120001, 110000, 120000, 130000};

struct Cost {
    int32_t kind, item, count;
    bool IsMet() const {
        if (kind == kBindCoin) return Helpers::playerData().m_bindCoin >= count;
        if (kind == kItem) return Helpers::playerData().m_items->GetPackageIDItemNum(item) >= count;
        // Other kinds of cost are not checked here and count as met.
        return true;
    }
};

// None when an entry is incomplete.
std::optional<std::vector<Cost>> ReadCosts(std::string_view cell) {
    std::vector<Cost> costs;
    for (const auto& entry : TableHelper::GetListIntArray(cell)) {
        // One short entry voids the whole cell, so the cost counts as not met instead of being
        // judged by the other entries.
        if (entry.size() < 3) return std::nullopt;
        costs.push_back({entry[0], entry[1], entry[2]});
    }
    return costs;
}
bool AreMet(const std::vector<Cost>& costs) {
    return std::all_of(costs.begin(), costs.end(), std::mem_fn(&Cost::IsMet));
}

std::string_view CostOf(const Skill& skill) {
    return skill.m_isLearn ? skill.m_info->m_level_up : skill.m_info->m_study_cost;
}
bool IsRipe(const Skill& skill) { return skill.exp == skill.m_info->m_proficiency; }
int32_t LevelFor(const Skill& skill) {
    return skill.m_isLearn ? skill.m_info->m_limit_level : skill.m_info->m_study_level;
}
}  // namespace

// The test for an empty cell is needed because a list without costs would count as met.
bool MainCharacterSkills::SetNeed(std::string_view cost) {
    const auto costs = ReadCosts(cost);
    return !cost.empty() && costs && AreMet(*costs);
}

// The item has to be among the costs, and all costs have to be met. With the entries 3, 0, 500 and
// 7, 42, 1 the player needs 500 coins and one item 42; itemId 42 then gives true and 43 false.
bool MainCharacterSkills::SetLearn(std::string_view cost, int32_t itemId) {
    const auto costs = ReadCosts(cost);
    return costs && AreMet(*costs) && std::any_of(costs->begin(), costs->end(), [&](const Cost& each) {
               return each.kind == kItem && each.item == itemId;
           });
}

MainCharacterSkills::SkillList MainCharacterSkills::GetSkills(SkillType t) const {
    SkillList list;
    if (t != SkillType::Actively) return list;
    for (const auto& [key, skill] : m_skillDic) {
        if (!skill->IsPassivitySkill() || skill->IsFaBaoAttackSkill()) list.push_back(skill);
    }
    return list;
}

MainCharacterSkills::SkillList MainCharacterSkills::ActiveSkills() const {
    SkillList list;
    for (const auto& [key, skill] : m_skillDic) {
        // The row is checked here on behalf of what follows, SortSkillList included, which reads
        // it without asking.
        if (!skill->m_info || skill->IsPassivitySkill() || skill->IsFaBaoSkill()) continue;
        if (std::ranges::find(kUnlisted, skill->m_info->m_id) == std::end(kUnlisted)) list.push_back(skill);
    }
    SortSkillList(list);
    return list;
}

MainCharacterSkills::SkillList MainCharacterSkills::Unplaced() const {
    // Compares names, not keys: a skill is also left out when another one of the same name sits on
    // a button.
    const auto isInSlot = [this](const std::string& name) {
        return std::any_of(m_slot.begin(), m_slot.end(), [&](int32_t id) {
            const auto skill = id == 0 ? nullptr : Find(id);
            return skill && skill->m_info && skill->m_info->m_name == name;
        });
    };
    SkillList list;
    for (const auto& [key, skill] : m_skillDic) {
        if (!skill->m_isLearn || !skill->m_info || skill->m_slotIndex != -1) continue;
        if (skill->IsPassivitySkill() || skill->IsFaBaoSkill() || isInSlot(skill->m_info->m_name)) continue;
        list.push_back(skill);
    }
    return list;
}

void MainCharacterSkills::SendSkillInfos(SkillType type) {
    // Carries m_currentPage, not type, so whoever changes the page has to set that member
    // beforehand, as Clean does.
    Raise(UIEventEnum::OpenInterFace, m_currentPage);
    if (type == SkillType::Actively) {
        Raise(UIEventEnum::Refresh_SkillList, ActiveSkills(), type);
    } else if (type == SkillType::Passivity) {
        SkillList list;
        for (const auto& [key, skill] : m_skillDic) {
            if (skill->IsOnlyPassivitySkill()) list.push_back(skill);
        }
        Raise(UIEventEnum::Refresh_SkillList, list, type);
    } else if (type == SkillType::Set) {
        Raise(UIEventEnum::SetSkillButton, Unplaced());
        Raise(UIEventEnum::SetSkillSlot, m_slot);
    }
}

void MainCharacterSkills::SortSkillList(SkillList& list) {
    const auto isNew = [](const auto& skill) { return !skill->m_isLearn && SetNeed(CostOf(*skill)); };
    const auto canRise = [](const auto& skill) {
        return skill->m_isLearn && SetNeed(CostOf(*skill)) && IsRipe(*skill);
    };
    // The second pass touches only what the first left behind, and both keep the order within a
    // group. A (can be raised), B (cost not met), C (can be learned) becomes C, A, B.
    const auto rest = std::stable_partition(list.begin(), list.end(), isNew);
    std::stable_partition(rest, list.end(), canRise);
}

bool MainCharacterSkills::CanSkillOperation(const Skill& skill) {
    if (!skill.m_info || skill.IsSpecialAddSkill() || Helpers::level() < LevelFor(skill)) return false;
    // A learned skill is judged by its level limit and proficiency, without its cost. An unlearned
    // one is judged by its cost, unless it is purely passive, which needs the player's level
    // alone.
    if (skill.m_isLearn) return skill.CanLevelUp() && IsRipe(skill);
    return skill.IsOnlyPassivitySkill() || SetNeed(CostOf(skill));
}

bool MainCharacterSkills::CanSkillOperation() const {
    for (const auto& [key, skill] : m_skillDic) {
        if (skill->IsOnlyPassivitySkill() || skill->IsFaBaoSkill()) continue;
        if (skill->IsSpecialAddSkill()) return false;
        if (CanSkillOperation(*skill)) return true;
    }
    return false;
}

bool MainCharacterSkills::CanUseSkillBook() const {
    return std::any_of(m_skillDic.begin(), m_skillDic.end(), [](const auto& each) {
        const Skill& skill = *each.second;
        // Unlike CanSkillOperation, this asks for the cost of learned and of purely passive skills
        // as well.
        return skill.m_info && !skill.IsSpecialAddSkill() && SetNeed(CostOf(skill)) && skill.CanLevelUp() &&
               Helpers::level() >= LevelFor(skill) && (!skill.m_isLearn || IsRipe(skill));
    });
}

bool MainCharacterSkills::isFirstLearnSkill(int32_t iTimes) const {
    return iTimes >=
           std::count_if(m_skillDic.begin(), m_skillDic.end(), [](const auto& each) { return each.second->m_isLearn; });
}

bool MainCharacterSkills::HaveMoreSkillBook(int32_t iTimes) {
    std::set<int32_t> kinds;
    const PlayerData& player = Helpers::playerData();
    for (const auto& book : player.m_items->GetPackageCareerSkillItem(player.m_info->m_career)) {
        // Copies count once: three of one book and one of another make 2.
        kinds.insert(book->ItemID());
    }
    return std::ssize(kinds) > iTimes;
}

MainCharacterSkills::SkillList MainCharacterSkills::CanUseSkillBookList(int32_t bookId) const {
    SkillList list;
    // With at most one skill learned and at most one kind of book in the bag, nothing is offered.
    if (isFirstLearnSkill(1) && !HaveMoreSkillBook(1)) return list;
    for (const auto& [key, skill] : m_skillDic) {
        // CanLevelUp is false without a row, so it has to stand before the reads of m_info.
        if (skill->m_isLearn || !skill->CanLevelUp() || Helpers::level() < skill->m_info->m_study_level) continue;
        if (SetLearn(skill->m_info->m_study_cost, bookId)) list.push_back(skill);
    }
    return list;
}

void MainCharacterSkills::RefreshSkillList(int32_t id, int32_t proficiency) {
    const auto skill = Find(id);
    if (skill) {
        // The message brings the new total, so the gain has to be taken before exp is overwritten:
        // from 30 to 45 it is 15.
        lastProficiency = proficiency - skill->exp;
        skill->exp = proficiency;
    }
    Raise(UIEventEnum::NewMessageWithType, Helpers::Language(302300013, lastProficiency), mMessageType::Left);
    Raise(UIEventEnum::Refresh_SkillList, ActiveSkills(), SkillType::Actively);
}
