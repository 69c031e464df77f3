/*
 * Steers the mirror from the client, frame by frame. Twice a second or so the next skill in turn
 * is tried: in range it is sent to the server, out of range it is remembered and the mirror walks
 * until it is near enough. Walking and stopping are done on the local unit and told to the server
 * alike. InitFightData must have run first, since without skills nothing is chosen.
 */
#include "features/arena/arena_robot.h"

#include "config/skill_tables.h"
#include "features/arena/arena_data.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/vector3_sc_change.h"
#include "framework/time/server_clock.h"
#include "game/game_global_data.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "proto/arena.pb.h"
#include "scene/map_data.h"
#include "units/main_character.h"
#include "units/player_base.h"

using namespace ProtoNetWorkMessage;

namespace {
// Null while there is no main character. The helpers below use the result unchecked, so Frame asks
// before anything else runs.
MainCharacterController* Target() {
    const MainCharacter* self = MainCharacter::instance();
    return self ? self->m_control.Get() : nullptr;
}

// Where the mirror is going, or stands.
template <class Message>
void SetPlace(Message& message, const Vector3& at, int64_t mirror) {
    int32_t x, y, z;
    Vector3SCChange::C2S({at.x, 0, at.z}, x, y, z);
    message.set_map_data_id(GameGlobalData::instance().mapData().m_mapID);
    message.set_pos_x(x);
    message.set_pos_y(y);
    message.set_pos_z(z);
    message.set_time(ServerClock::Milliseconds());
    message.set_mirror_id(mirror);
}

void SendTouchMoveMsg(const PlayerBase& mirror, const Vector3& target) {
    constexpr int64_t kAhead = 500;
    c2gs_mirror_move message;
    SetPlace(message, target, mirror.Info()->m_ID);
    const Vector3 from = mirror.Object().Position();
    // One speed's length towards the target: from x 0 to x 10 at speed 4 the predicted place is x
    // 4, stamped 500 ms after the message's own time.
    const Vector3 next = from + (target - from).Normalized() * mirror.Info()->m_speed;
    int32_t x, y, z;
    Vector3SCChange::C2S({next.x, 0, next.z}, x, y, z);
    pre_pos_info& predicted = *message.mutable_pos_infos();
    predicted.set_x(x);
    predicted.set_y(y);
    predicted.set_z(z);
    predicted.set_time(message.time() + kAhead);
    MapServer::instance().Send(message);
}
void SendStopMoveMsg(const PlayerBase& mirror) {
    c2gs_mirror_stop_move message;
    SetPlace(message, mirror.Object().Position(), mirror.Info()->m_ID);
    MapServer::instance().Send(message);
}
void SendUseSkillMsg(const PlayerBase& mirror, const Skill& skill) {
    c2gs_mirror_use_skill message;
    message.set_skill_id(skill.m_info->m_id);
    message.set_targetid(Target()->Info()->m_ID);
    message.set_time(ServerClock::Delayed());
    message.set_mirror_id(mirror.Info()->m_ID);
    MapServer::instance().Send(message);
}

float Between(const PlayerBase& mirror) { return Distance(mirror.Object().Position(), Target()->Object().Position()); }
}  // namespace

PlayerBase& ArenaRobot::Player() const { return Need(Object().Get<PlayerBase>()); }

void ArenaRobot::InitFightData() {
    // May run again on a robot in use. The turn has to go back to 0 with the new skills, as the
    // old index could lie beyond a shorter list.
    PlayerSkillDic.clear();
    for (const int32_t id : UArenaData::instance().RobotSkill) PlayerSkillDic[id] = std::make_shared<Skill>(id, true);
    outIndex = 0;
    bSkillMove = false;
    Object().SetLocalEuler({0, 180, 0});
}

void ArenaRobot::Frame() {
    constexpr float kChooses = 0.5f;
    // Both timers stand still too as long as the fight hasn't begun or the player is missing or
    // dead.
    if (!Helpers::instance().IsBeginFight || !Target() || MainCharacter::IsDead()) return;
    if (pooltime < 0) {
        pooltime = kChooses;
        AutoRobotAI();
    } else {
        pooltime -= Clock::Delta();
    }
    UpdateSkillMove();
}

void ArenaRobot::AutoRobotAI() {
    const PlayerBase& mirror = Player();
    // While it walks, no other skill is chosen, so the remembered one isn't replaced on the way.
    if (mirror.m_bDead || bSkillMove || PlayerSkillDic.empty()) return;
    if (mirror.Machine().Is(CharacterStateType::SKILL_STATE)) return;
    const std::shared_ptr<Skill> skill =
        std::next(PlayerSkillDic.begin(), static_cast<std::ptrdiff_t>(outIndex))->second;
    // The turn passes on before the skill is checked, so one that is cooling down doesn't hold up
    // the rest. With three skills the order is 0, 1, 2, 0.
    outIndex = (outIndex + 1) % PlayerSkillDic.size();
    if (skill->m_info && skill->GetCD() == 0) UseSkill(skill);
}

// Sends the skill or starts the walk towards the target. True only if it was sent: a walk just
// begun gives false, like a refusal.
bool ArenaRobot::UseSkill(const std::shared_ptr<Skill>& skill) {
    const PlayerBase& mirror = Player();
    const auto state = mirror.Machine().GetState();
    if (!state || state->KindOf(CharacterStateType::SKILL_STATE) || !state->IsCanSkill()) return false;
    const SkillDef& def = *skill->m_info;
    if (mirror.Info()->m_MP < def.m_mp || skill->GetCD() != 0) return false;
    // At least 1, so a skill with distance 0 can still be brought into range.
    SkillRange = std::max(def.m_distance, 1);
    if (Between(mirror) > static_cast<float>(SkillRange)) {
        bSkillMove = true;
        currentSkillId = def.m_id;
        return false;
    }
    bSkillMove = false;
    SendUseSkillMsg(mirror, *skill);
    return true;
}

void ArenaRobot::UpdateSkillMove() {
    constexpr float kLooks = 0.1f;
    if (!bSkillMove) return;
    if (skillMovejudge > 0) {
        skillMovejudge -= Clock::Delta();
        return;
    }
    skillMovejudge = kLooks;
    PlayerBase& mirror = Player();
    // Each look aims the walk at the player's present position, so the mirror follows one who
    // moves away.
    if (Between(mirror) > static_cast<float>(SkillRange)) return WalkTo(Target()->Object().Position());
    const Vector3 at = mirror.Object().Position();
    const int64_t now = ServerClock::Milliseconds();
    mirror.Stop(at, at, now, now);
    SendStopMoveMsg(mirror);
    // Cleared before UseSkill, which sets it again if the player has got out of range. If the
    // skill is refused for another reason, it is dropped and the next choice takes the following
    // one.
    bSkillMove = false;
    if (const std::shared_ptr<Skill> skill = GetPlayerSkill(currentSkillId)) UseSkill(skill);
}

void ArenaRobot::WalkTo(const Vector3& target) {
    PlayerBase& mirror = Player();
    const auto state = mirror.Machine().GetState();
    // Nothing is sent either, and bSkillMove stays set, so the walk is tried again at the next
    // look.
    if (!state || !state->IsCanMove() || state->KindOf(CharacterStateType::SKILL_STATE)) return;
    const int64_t now = ServerClock::Milliseconds();
    mirror.Move(mirror.Object().Position(), target, now, now);  // at its own speed
    SendTouchMoveMsg(mirror, target);
}

std::shared_ptr<Skill> ArenaRobot::GetPlayerSkill(int32_t id) const {
    // Searched with find, since the index operator would add an empty entry for an unknown id.
    const auto found = PlayerSkillDic.find(id);
    return found == PlayerSkillDic.end() ? nullptr : found->second;
}
