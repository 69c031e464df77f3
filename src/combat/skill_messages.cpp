/*
 * Sends the skill requests and turns the server's messages into changes of MainCharacterSkills and
 * MainCharacterBuffs, red dots, panel events and lines of text. Sending a request changes nothing
 * here by itself: a level-up takes effect in OnLearned, when the reply names the new id, and
 * proficiencies are filled in by OnProficiencies after SendOpenSkill has asked for them. The table
 * at the end ties the message codes to their handlers.
 */
#include "combat/buffs.h"
#include "combat/main_character_skills.h"
#include "config/skill_tables.h"
#include "features/item_card/equipment_tips.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/skill.pb.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

static const Inquiry s_enterRole{EnterRole::OpenSkill, MainCharacterSkills::SendOpenSkill};
// The two checks treat costs and passive skills differently, so either one is enough for the dot.
static const RedDotRule s_canLearn{XRedDotEnum::Skill, Function_Type::Skill_Fun, [] {
                                       const MainCharacterSkills& skills = MainCharacterSkills::instance();
                                       return skills.CanUseSkillBook() || skills.CanSkillOperation();
                                   }};

// Whoever asks may still name a level that the skill has outgrown.
void MainCharacterSkills::SendSetSkill(int32_t id, int32_t position) {
    const auto skill = instance().Find(id);
    c2gs_set_skill request;
    // Find goes by key, so an old 300101 finds the skill that is now at 300103, and the request
    // carries 300103. Without such a skill the id goes out as given.
    request.set_skill_id(skill && skill->m_info ? skill->m_info->m_id : id);
    request.set_position(position);
    MapServer::instance().Send(request);
}
void MainCharacterSkills::SendOpenSkill() { MapServer::instance().Send(c2gs_open_skill()); }
void MainCharacterSkills::SendLevelUpSkill(int32_t id) {
    c2gs_level_up_skill request;
    request.set_skill_id(id);
    SendOnce(request, {GameCode::cmd_gs2c_level_up_skill});
}

namespace {
void OnLearned(const gs2c_level_up_skill& reply) {
    const auto former = MainCharacterSkills::instance().Find(reply.new_skill_id());
    // Has to be read before LearnSkill: former shares the object that LearnSkill marks as learned,
    // so afterwards a skill known but not yet learned would look raised.
    const bool isRaised = former && former->m_isLearn;
    MainCharacterSkills::instance().LearnSkill(reply.new_skill_id());  // the server names it whatever the code says
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::Skill);
    const SkillDef* def = SkillDefManager::instance().GetDataByID(reply.new_skill_id());
    if (reply.ret_code() != 1 || !def) return;
    Helpers::Say(isRaised ? Format("{0}升到{1}级", def->m_name, def->m_level)
                          : Helpers::Language(302302001, def->m_name));
    // Beginners put their first skills on a button themselves.
    const bool isBeginner =
        MainCharacterSkills::instance().isFirstLearnSkill(2) && !MainCharacterSkills::HaveMoreSkillBook(0);
    const auto skill = MainCharacterSkills::instance().Find(reply.new_skill_id());
    const bool hasButton = skill && skill->m_slotIndex != -1;
    // isBeginner counts the new skill too: at most two learned, and no career skill book in the
    // bag. A raised skill that already has its button needs no tip.
    if (def->m_passitive == 0 && !isBeginner && !hasButton) {
        UIManager::instance().OpenUI<UIEquipmentTips>()->SetSkillIdx(reply.new_skill_id());
    }
}

void OnProficiencies(const gs2c_open_skill& reply) {
    for (const open_skill_info& skill : reply.skill_info()) {
        // Ids without a skill here are passed over. SetInfo sets exp to 0, so these figures last
        // only until the skill gets its next row.
        MainCharacterSkills::instance().SetSkillExp(skill.skill_id(), skill.proficiency());
    }
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::Skill);
    Raise(UIEventEnum::Refresh_SkillInfo);
}

void OnGained(const gs2c_add_skill_proficiency& reply) {
    if (reply.ret_code() == 2) Helpers::Say("使用失败");
    if (reply.ret_code() != 1) return;
    MainCharacterSkills::instance().RefreshSkillList(reply.skill_id(), reply.proficiency());
}

const Processers kSkills{
    {GameCode::cmd_gs2c_level_up_skill, OnLearned},
    {GameCode::cmd_gs2c_open_skill, OnProficiencies},
    {GameCode::cmd_gs2c_add_skill_proficiency, OnGained},
    {GameCode::cmd_gs2c_buffer_attach,
     [](const gs2c_buffer_attach& message) {
         // The message counts in milliseconds, the buffs in seconds: 2500 becomes 2.5.
         MainCharacterBuffs::instance().Add(message.buff_id(), static_cast<float>(message.duration()) / 1000,
                                            static_cast<float>(message.total_time()) / 1000);
     }},
    {GameCode::cmd_gs2c_buffer_remove,
     [](const gs2c_buffer_remove& message) { MainCharacterBuffs::instance().Remove(message.buff_id()); }},
};
// What ended while the link was lost was told to nobody: it would paralyse him for ever.
const Step kResumed{Resume::MainCharacterBuffs, [] { MainCharacterBuffs::instance().RemoveEnded(); }};
}  // namespace
