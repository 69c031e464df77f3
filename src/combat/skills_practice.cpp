/*
 * Answers a client's skill requests for a practice role: listing skills, learning or raising them,
 * and putting them on buttons. What the role knows and how far it has practised are two maps kept
 * with the role, both looked up by skill id / 100, so that 101 and 102 share one entry. Practise
 * fills the counter up to what the level requires; RaiseSkill checks it, takes the price and sets
 * it back to 0. A book ends in RaiseSkill and a note in Practise, so prices and caps hold for them
 * as well.
 */
#include "combat/skills_practice.h"

#include "config/item_tables.h"
#include "config/skill_tables.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "items/step_cost.h"
#include "player/player_practice.h"
#include "proto/character.pb.h"
#include "proto/skill.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// A role begins with its first skill, on the first button.
namespace {
struct PracticeSkills {
    struct Known {
        // The last two digits of the id are the level. Place -1 means on no button.
        int32_t id = 0, place = -1;
    };
    std::map<int32_t, Known> byKey;
};

// What the skills have been practised since their last level, by key.
struct PracticeProficiency {
    std::map<int32_t, int32_t> byKey;
};

// The map is filled on first use, so read it through here and not through role.Of. Only the rich
// get the rest of the career's list, on buttons 1, 2 and so on; a skill with selfType 1 gets -1
// and uses up no number. Entries go in by skillType but are looked up by id / 100, so the table
// must keep the two equal.
PracticeSkills& SkillsOf(PracticeRole& role) {
    PracticeSkills& skills = role.Of<PracticeSkills>();
    const DefaultSkillDefEx* defaults = DefaultSkillDefManager::instance().GetExDataByID(role.career);
    if (skills.byKey.empty() && defaults && !defaults->DefaultSkillExList.empty()) {
        const DefaultSkillDefActively& first = defaults->DefaultSkillExList.front();
        skills.byKey[first.skillType] = {first.skillID, 0};
        int32_t place = 1;
        for (const DefaultSkillDefActively& each : defaults->DefaultSkillExList) {
            if (role.isRich && each.skillID != first.skillID)
                skills.byKey[each.skillType] = {each.skillID, each.selfType == 1 ? -1 : place++};
        }
    }
    return skills;
}

// The rich one has practised enough for the first time.
int32_t& ProficiencyOf(PracticeRole& role, const SkillDef& skill) {
    const int32_t atFirst = role.isRich ? skill.m_proficiency : 0;
    // The starting value is stored only if the key is missing: once RaiseSkill has set a counter
    // to 0 it stays 0, for the rich too.
    return role.Of<PracticeProficiency>().byKey.try_emplace(skill.m_id / 100, atFirst).first->second;
}

void TellProficiencies(PracticeLink& link) {
    gs2c_open_skill reply;
    for (const auto& [key, known] : SkillsOf(*link.role).byKey) {
        const SkillDef* def = SkillDefManager::instance().GetDataByID(known.id);
        open_skill_info& skill = *reply.add_skill_info();
        skill.set_skill_id(known.id);
        skill.set_proficiency(def ? ProficiencyOf(*link.role, *def) : 0);
    }
    link.Send(reply);
}
void Open(PracticeLink& link, const c2gs_open_skill&) {
    if (!link.role) return;
    TellProficiencies(link);
    EndSalve(link);  // the map stands
}

// Coins, and a book.
StepCost PriceOf(const std::string& cost) {
    constexpr int32_t kItem = 7;
    StepCost price;
    // "3,0,100" asks 100 of Code(3), its middle number unused; "7,71,1" asks one of item 71. Parts
    // with fewer than three numbers add nothing.
    for (const std::vector<int32_t>& part : TableHelper::GetListIntArray(cost)) {
        if (part.size() < 3) continue;
        price = price + (part[0] == kItem ? StepCost::Of(part[1], part[2]) : StepCost::Of(Code(part[0]), part[2]));
    }
    return price;
}

// For a known skill the level in the request is ignored: with 101 known, a request for 105 leads
// to 102. An unknown one is learnt as asked, at its study cost. The reply goes out even when
// refused, then with neither code nor skill set.
void RaiseSkill(PracticeLink& link, const c2gs_level_up_skill& request) {
    if (!link.role) return;
    auto& skills = SkillsOf(*link.role).byKey;
    const auto known = skills.find(request.skill_id() / 100);
    const bool isKnown = known != skills.end();
    const SkillDef* now = SkillDefManager::instance().GetDataByID(isKnown ? known->second.id : request.skill_id());
    const int32_t next = isKnown ? known->second.id + 1 : request.skill_id();
    gs2c_level_up_skill reply;
    const bool isReady = now && (!isKnown || ProficiencyOf(*link.role, *now) >= now->m_proficiency);
    // Pay stands last in the chain, so nothing is taken when the next level has no row or the
    // practice falls short.
    if (isReady && SkillDefManager::instance().GetDataByID(next) &&
        Pay(link, PriceOf(isKnown ? now->m_level_up : now->m_study_cost))) {
        // A newly learnt skill gets its entry here, with place -1 until PlaceSkill moves it.
        skills[next / 100].id = next;
        if (isKnown) ProficiencyOf(*link.role, *now) = 0;
        reply.set_ret_code(1);
        reply.set_new_skill_id(next);
    }
    link.Send(reply);
}

// On a taken button it changes places with its holder.
void PlaceSkill(PracticeLink& link, const c2gs_set_skill& request) {
    if (!link.role) return;
    auto& skills = SkillsOf(*link.role).byKey;
    const auto placed = skills.find(request.skill_id() / 100);
    if (placed == skills.end()) return;
    const int32_t place = request.position(), former = placed->second.place;
    // With one skill on 2 and another on 5, moving the first to 5 sends the second to 2. Many
    // skills may share -1, so taking one off its button must not move the others.
    for (auto& [key, known] : skills) {
        if (place != -1 && known.place == place) known.place = former;
    }
    placed->second.place = place;
}

// Who reads a book learns the first of its skills that he can.
const PracticeUse kBooks{
    [](const ItemDef& def) { return def.m_usetype == static_cast<int32_t>(ITEM_USE_TYPE::SkillBook); }, nullptr,
    [](PracticeLink& link, const PracticeUse::Used& used) {
        constexpr int32_t kOfCareer = 10000, kFirst = 200000;
        for (const SkillDef& skill : SkillDefManager::instance().data()) {
            // Id 210101 gives 10101 / 10000 = 1, a skill of career 1.
            const bool isOwn = (skill.m_id - kFirst) / kOfCareer == link.role->career;
            if (!isOwn || skill.m_level != 1 || skill.m_study_level > link.role->level) continue;
            if (SkillsOf(*link.role).byKey.contains(skill.m_id / 100)) continue;
            if (PriceOf(skill.m_study_cost).NumberOf(used.def.m_id) == 0) continue;
            c2gs_level_up_skill request;
            request.set_skill_id(skill.m_id);
            RaiseSkill(link, request);
            break;
        }
        return true;  // the lesson has taken the book
    }};

// Notes help the skill that lacks least.
const SkillDef* NextToRaise(PracticeRole& role) {
    const SkillDef* next = nullptr;
    const auto lack = [&](const SkillDef& skill) { return skill.m_proficiency - ProficiencyOf(role, skill); };
    for (const auto& [key, known] : SkillsOf(role).byKey) {
        const SkillDef* skill = SkillDefManager::instance().GetDataByID(known.id);
        // Skills already full are passed over, and of equals the first by key wins. Null means
        // that no note can help.
        if (skill && lack(*skill) > 0 && (!next || lack(*skill) < lack(*next))) next = skill;
    }
    return next;
}
void TellGain(PracticeLink& link, int32_t code, int32_t skill, int32_t proficiency) {
    gs2c_add_skill_proficiency gain;
    gain.set_ret_code(code);
    gain.set_skill_id(skill);
    gain.set_proficiency(proficiency);
    link.Send(gain);
}
void ReadNotes(PracticeLink& link, const PracticeUse::Used& used) {
    constexpr int32_t kDone = 1;
    TellProficiencies(link);  // the gain shows against them
    // The choice is made anew for each note, because the last one may have filled its skill. Once
    // nothing lacks practice, the unread notes are given back.
    for (int32_t left = used.count; left > 0; --left) {
        const SkillDef* skill = NextToRaise(*link.role);
        if (!skill) return GiveItem(link, used.def.m_id, left, 1);
        const int32_t practised = ProficiencyOf(*link.role, *skill) + used.def.m_param1;
        // The message carries the new total, capped: 40 of 50 and a note worth 25 give 50, and the
        // other 15 are lost. It goes before Practise, which sends all totals when a skill fills up
        // and would leave the client no difference to show.
        TellGain(link, kDone, skill->m_id, std::min(practised, skill->m_proficiency));
        Practise(link, skill->m_id, used.def.m_param1);
    }
}
const PracticeUse kNotes{[](const ItemDef& def) { return def.m_id == 41000011; }, ReadNotes,
                         [](PracticeLink& link, const PracticeUse::Used&) {
                             constexpr int32_t kFailed = 2;
                             const bool isUseless = !NextToRaise(*link.role);
                             if (isUseless) TellGain(link, kFailed, 0, 0);
                             return isUseless;
                         }};

// Each of these handlers does nothing, and answers nothing, while the link has no role.
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_open_skill, Open},
    {GameCode::cmd_c2gs_level_up_skill, RaiseSkill},
    {GameCode::cmd_c2gs_set_skill, PlaceSkill},
};
}  // namespace

void ListSkills(PracticeRole& role, gs2c_player_property& property) {
    for (const auto& [key, known] : SkillsOf(role).byKey) {
        player_skill_info& skill = *property.add_skills();
        skill.set_skill_id(known.id);
        skill.set_place(known.place);
    }
}

// The link must have a role. The deed is told with its full amount before the cap is looked at, so
// practice counts as a deed even when the skill is already full.
void Practise(PracticeLink& link, int32_t skill, int32_t proficiency) {
    const SkillDef* def = SkillDefManager::instance().GetDataByID(skill);
    if (!def || !SkillsOf(*link.role).byKey.contains(skill / 100)) return;
    PracticeDeed::Tell(PracticeDeed::Practise, link, skill, proficiency);
    int32_t& practised = ProficiencyOf(*link.role, *def);
    if (practised >= def->m_proficiency) return;
    practised = std::min(practised + proficiency, def->m_proficiency);
    if (practised == def->m_proficiency) TellProficiencies(link);  // it can be raised
}
