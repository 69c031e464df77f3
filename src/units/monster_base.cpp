/*
 * Dresses a monster by its table row, walks it by the server's messages and tells whether the
 * player may strike it. Started has to find m_def before the model arrives, because SetClothesOver
 * takes the monster's type and the boss rules from it. Move and Stop share m_moveState and the
 * action queue: one move state serves a whole walk, and Stop takes it away.
 */
#include "units/monster_base.h"

#include "config/codes.h"
#include "config/monster_tables.h"
#include "config/skill_tables.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "framework/time/server_clock.h"
#include "platform/world/mesh.h"
#include "units/character_states.h"
#include "units/head_binders.h"

namespace {
constexpr const char* kUnknownModel = "Monster_003_DaoCaoRen";
constexpr const char* kReflects = "31";  // in the kinds of a buff: strikes back
}  // namespace

void MonsterBase::Started() {
    m_def = MonsterPropertyDefManager::instance().GetDataByID(m_info->m_configID);
    // Comes before the test for a row, so that a monster without one still gets a model.
    SetClothes(m_info->m_modelName.empty() ? kUnknownModel : m_info->m_modelName);
    if (!m_def) return;
    IsShowDropItem = Helpers::instance().GetIsMapOrDropItmeShowBoss(*m_def);
    if (IsShowDropItem) DropItemList = Helpers::NormalDecodeToInt(m_def->m_dropitem_list);
    IsBossMonster = Helpers::GetIsBossMonster(m_def->m_monster_type);
    BloodIdx = m_def->m_hp_idx;
}

void MonsterBase::SetClothesOver(bool complete, SceneObject* model) {
    const auto type = static_cast<Monster_Type>(m_def ? m_def->m_monster_type : 0);
    MessageCharacterController::SetClothesOver(complete, model);
    if (!complete || !model) return;
    if (type == Monster_Type::BroadSwordGuardian) Object().SetLocalEuler({0, 90 - GameDefaultSet::s_cameraAngle, 0});
    // A dead one has been turned the right way by now, but gets no head display and no boss buff.
    if (m_bDead) return;
    if (type == Monster_Type::Player)
        CreateBind<UIOtherPlayerBind>("MonsterPlayerBind");
    else
        CreateBind<UIMonsterBind>("MonsterBind");
    ReadBossBuff();
}

// "rule,…,percent,buff": only rules with a 1 in front belong to the boss's last stand. The threshold is the third.
void MonsterBase::ReadBossBuff() {
    if (!m_def) return;
    for (const std::vector<int32_t>& rule : TableHelper::GetListIntArray(m_def->m_boss_ai)) {
        // Rules that are too short are passed over, and the first that fits ends the search. A
        // rule {1, 0, 30, 501} gives a threshold of 30 and the buff of row 501.
        if (rule.size() < 4 || rule[0] != 1) continue;
        bloodLowThanPercent = rule[2];
        bloodLowThanPercentGetBuff = BuffDefManager::instance().GetDataByID(rule[3]);
        return SetBuff();
    }
}

void MonsterBase::SetBuff() {
    const BuffDef* buff = bloodLowThanPercentGetBuff;
    // Buffs already in the list are not handled twice, so this may be called again at will.
    if (!buff || std::find(mBuffList.begin(), mBuffList.end(), buff) != mBuffList.end()) return;
    // Multiplying both sides in 64 bits avoids the rounding of a division and an overflow. With 30
    // percent of 1000, a life of 299 goes on (29900 < 30000), while 300 returns.
    if (int64_t{m_info->m_HP} * 100 >= int64_t{m_info->m_maxHP} * bloodLowThanPercent) return;
    mBuffList.push_back(buff);
    if (buff->m_type.find(kReflects) == std::string::npos) return;
    ShowRage();
}

// Spares statues, the player's towers and whom he guards, and his guild's flags.
bool MonsterBase::CanBeStruck() const {
    using enum Monster_Type;
    if (m_bDead) return false;
    const auto* def = MonsterPropertyDefManager::instance().GetDataByID(m_info->m_configID);
    const std::string& guild = Helpers::playerInfo().m_leagueName;
    switch (static_cast<Monster_Type>(def ? def->m_monster_type : 0)) {
        case BroadSwordGuardian:
        case TransmigrateFlage:
        case TowerMonster:
        case TowerDefense: return false;
        case Flag:
        case NewBastionInnerFlag:
        // Without a guild the player may strike any of these flags; otherwise only those that bear
        // another guild's name.
        case NewBastionOuterFlag: return guild.empty() || m_info->m_leagueName != guild;
        default: return true;
    }
}

void MonsterBase::Move(const Vector3& start, const Vector3& end, int64_t startTime, int64_t endTime) {
    if (!m_moveState) m_moveState = std::make_shared<OtherMoveState>();
    const bool waits = std::any_of(m_actionQueue.begin(), m_actionQueue.end(),
                                   [&](const ActionNode& each) { return each.m_state == m_moveState; });
    // Later steps of the same walk only add a node below. The state is queued again only when it
    // is no longer waiting there.
    if (!waits) AddAction(m_moveState, startTime);
    m_moveState->PosNode(start, end, startTime, endTime, false);
}

void MonsterBase::Stop(const Vector3& start, const Vector3& /*end*/, int64_t startTime, int64_t endTime) {
    // Emptied first, so that the next Move begins a fresh state and a second Stop does nothing.
    const auto move = std::exchange(m_moveState, nullptr);
    if (!move) return;
    // Less than 1 from the stopping point it halts where it stands. Farther off it is given a last
    // node at that point, and idling is queued instead of set at once.
    if (Distance(m_info->m_pos, start) < 1) {
        move->PosNode(m_info->m_pos, m_info->m_pos, startTime, endTime, false);
        move->Stop();
        std::erase_if(m_actionQueue, [&](const ActionNode& each) { return each.m_state == move; });
        m_hasCurAction = false;
        if (!m_machine.Is(CharacterStateType::SKILL_STATE)) Idle();  // the blow goes on to its end
    } else {
        move->PosNode(start, start, startTime, endTime, false);
        AddAction(std::make_shared<OtherIdleState>(), ServerClock::Milliseconds());
    }
}
