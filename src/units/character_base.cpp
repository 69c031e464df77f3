/*
 * Builds up what the units of the world have in common around a model that arrives later.
 * SetClothes asks for the model, and SetClothesOver then scales and colours it and hangs up plate
 * and wings. The state word may come before the model: SwitchState keeps it as flags, and
 * ShowColor applies them once there is something to colour. The record in m_info is shared by all
 * of this, so it has to be filled before the model is asked for.
 */
#include "units/character_base.h"

#include "config/appearance_tables.h"
#include "config/item_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/local_save.h"
#include "platform/objects/smooth_move.h"
#include "platform/world/mesh.h"
#include "platform/world/navigation.h"
#include "units/character_halo.h"
#include "units/head_binders.h"
#include "units/player_model.h"
#include "units/weapon.h"

namespace {
constexpr Color kPoison{0, 200 / 255.0f, 0, 1};
constexpr float kHardlySeen = 0.2f;

std::string WingMesh(const GamePlayerInfo& info) {
    // A chosen view goes before the wings themselves. If the tables don't know it, the result is
    // empty; the wings' own mesh doesn't step in.
    if (info.m_wingview != 0) {
        const auto* view = Wing_viewDefManager::instance().GetDataByID(info.m_wingview);
        return view ? view->m_meshName : "";
    }
    const auto* wing = WingDefManager::instance().GetDataByID(info.m_wings);
    return wing ? wing->m_meshName : "";
}
}  // namespace

void CharacterBase::Created() {
    GameUnitBase::Created();
    Object().SetLayer(LayerDefault::CharacterLayer);
    Object().Add<SmoothMove>();
}

void CharacterBase::SetClothes(const std::string& name) {
    // Whoever has no figure here still stands there, with body and plate.
    const bool isKnown = ResourcePathHelper::GetPath(name).has_value();
    InitResource(isKnown ? name : "Placeholder", Callback(this, &CharacterBase::SetClothesOver));
}

void CharacterBase::SetClothesOver(bool complete, SceneObject* /*model*/) {
    // A load that was not completed leaves plate, wings and colour as they are.
    if (!complete) return;
    m_meshController->AddEventListener(Callback(this, &CharacterBase::OnEvent));
    m_meshController->Object().SetLocalScale({m_info->m_scale, m_info->m_scale, m_info->m_scale});
    // Poison or invisibility may have been set while there was no model, when ShowColor could do
    // nothing.
    ShowColor();
    if (m_info->m_objType == OBJECT_TYPE::NTYPE_PLAYER) {
        // The own character gets a plate of its own kind, other players the common one. Units that
        // aren't players get none here.
        if (m_info->m_ID == Helpers::playerInfo().m_ID)
            CreateBindHead();
        else
            CreateOtherPlayerHead();
    }
    CreateWing();
}

void CharacterBase::MeshSetOver() {
    GameUnitBase::MeshSetOver();
    m_meshSetOver();
    // The agent sits on the unit, not on the model, so a change of clothes keeps it.
    if (!m_agent) m_agent = Object().Add<NavigationAgent>();
}

void CharacterBase::Destroy() {
    // The plate hangs under the unit's object, so it is taken off before the base class goes on.
    if (m_bind) m_bind->Remove();
    m_bind = nullptr;
    GameUnitBase::Destroy();
}

void CharacterBase::SetAnimator(const std::string& name, bool value) {
    if (m_meshController) m_meshController->SetBool(name, value);
}
void CharacterBase::SetAnimator(const std::string& name, int32_t value) {
    if (m_meshController) m_meshController->SetInt(name, value);
}
void CharacterBase::SetSpeed(float speed) {
    if (m_meshController) m_meshController->SetSpeed(speed);
}
void CharacterBase::Play(const std::string& name, int32_t layer, float time) {
    if (m_meshController) m_meshController->Play(name, layer, time);
}
// False also while there is no model, so it can't tell a missing clip from a missing model.
bool CharacterBase::HasAnimator(const std::string& name) const {
    return m_meshController && m_meshController->Has(name);
}

SceneObject* CharacterBase::Model() const { return m_meshController ? &m_meshController->Object() : nullptr; }
SceneObject* CharacterBase::HitPlace() const { return m_meshController ? m_meshController->m_hitBone.Get() : nullptr; }

// The state word.

void CharacterBase::StateClick(int32_t state, int32_t bit, bool& flag, void (CharacterBase::*call)(bool)) {
    // A flag of several bits counts as on only when all of them are set.
    const bool on = (state & bit) == bit;
    // The flag is stored before the call, since handlers such as Posion read it through ShowColor.
    // The same word sent twice causes no second call.
    if (std::exchange(flag, on) != on) (this->*call)(on);
}

void CharacterBase::SwitchState(int32_t state) {
    using Default = GameDefaultSet;
    // The record has the whole word before the first handler runs.
    m_info->m_state = state;
    StateClick(state, Default::PARALYSIS_STATE, m_isParalysis, &CharacterBase::Paralysis);
    StateClick(state, Default::SHIELD_STATE, m_isShield, &CharacterBase::Shield);
    StateClick(state, Default::VIP_STATE, m_isVIP, &CharacterBase::VIP);
    StateClick(state, Default::PK_STATE, m_isPK, &CharacterBase::PK);
    StateClick(state, Default::POISON_STATE, m_isPosion, &CharacterBase::Posion);
    StateClick(state, Default::TEAMLEADER_STATE, m_isTeamLeader, &CharacterBase::TeamLeader);
    StateClick(state, Default::INVISIBLE_STATE, m_isInvisible, &CharacterBase::Invisible);
    StateClick(state, Default::ATTACK_COLORCHANGE_STATE, m_isAttackChange, &CharacterBase::AttackColorChange);
    StateClick(state, Default::SKILL_CRAZY, m_isCrazy, &CharacterBase::SkillCrazy);
}

// The flags go too: a shield that is kept over death appears again.
void CharacterBase::CloseAllStateEffect() {
    // The flags fall before the calls, or ShowColor, called by Posion, would paint the model green
    // once more. The calls are made even for a state that wasn't on.
    m_isPosion = m_isShield = m_isCrazy = false;
    Posion(false);
    Shield(false);
    SkillCrazy(false);
    // The record must agree with the flags, or whoever reads the word later would still find
    // poison and shield in it.
    m_info->m_state &= ~(GameDefaultSet::POISON_STATE | GameDefaultSet::SHIELD_STATE);
}

void CharacterBase::Posion(bool /*on*/) { ShowColor(); }
void CharacterBase::AttackColorChange(bool on) {
    if (m_bind) m_bind->ChangeNameColorByAttack(on);
}

void CharacterBase::ShowColor() {
    if (!Model()) return;
    Color color = m_isPosion ? kPoison : Color{};
    // Only the own character is drawn faintly here. If it is poisoned too, it is green with an
    // alpha of 0.2.
    if (m_isInvisible && mMainCharacter) color.a = kHardlySeen;
    for (MeshRenderer* renderer : Model()->AllBelow<MeshRenderer>()) {
        const auto& materials = renderer->materials;
        // A renderer without a material of its own still shares it with others.
        const bool isPlain = materials.empty() || !materials[0] || !materials[0]->isOwn;
        // Giving it one just to write the default colour would end the shared drawing. A renderer
        // that already has its own goes on, because an earlier tint may have to be wiped off.
        if (isPlain && color == Color{}) continue;  // those are drawn together
        for (std::size_t part = 0; part < Need(renderer->mesh).parts.size(); ++part) {
            renderer->OwnMaterial(part)->values["_Color"] = color;
        }
    }
}

// Places.

void CharacterBase::SetAgentState(bool enable) {
    if (m_agent) m_agent->SetEnabled(enable);
}
void CharacterBase::PlaceAt(const Vector3& position) {
    // The record moves with the object, so that both tell the same place.
    m_info->m_pos = position;
    Object().SetPosition(position);
}
void CharacterBase::FaceTo(const Vector3& point) {
    const Vector3 way = point - Object().Position();
    // The height is left out, so the unit stays upright. A point straight above, below or at the
    // unit gives no direction, and the rotation stays as it is.
    if (way.x != 0 || way.z != 0) Object().SetRotation(Quaternion::Look({way.x, 0, way.z}));
}

// What hangs on the unit.

void CharacterBase::SetBind(UIObjectBind* bind) {
    // The old plate goes in any case; with nullptr the unit is left without one.
    if (m_bind) m_bind->Remove();
    m_bind = bind;
    if (!bind) return;
    bind->Object().SetParent(&Object());
    // The plate gets its record before Init is called.
    bind->SetHead(m_info);
    bind->Init();
}
void CharacterBase::CreateBindHead() { CreateBind<UIMainCharacterBind>("MainCharacterBind"); }
void CharacterBase::CreateOtherPlayerHead() { CreateBind<UIOtherPlayerBind>("OtherPlayerBind"); }

void CharacterBase::CreateWing() {
    if (!m_meshController) {
        return DebugHelper::LogError(DebugTypeEnum::ResourseLog, Format("{0} has no model for its wings: {1}",
                                                                        Object().Name(), m_info->m_modelName));
    }
    // The old wings go before the checks below, so a record that no longer has wings, or a unit
    // told to hide them, really loses them.
    if (m_wing) m_wing->Destroy();
    // Without wings in the record, a view in m_wingview shows nothing either.
    if (!m_showWing || m_info->m_wings == 0) return;
    const std::string mesh = WingMesh(*m_info);
    if (mesh.empty()) return;
    Wing* wing = GameUnitCreater::CreateGameUnit<Wing>();
    wing->m_resourceName = mesh;
    wing->IsMainPlayer = mMainCharacter;
    // Whether new wings can be seen is up to the player's local setting; m_showWing has only
    // decided that they are made.
    wing->Object().SetActive(LocallySaveFile::instance().data().m_bShowWing);
    m_wing = wing;
    HangWing();
    if (mMainCharacter) Raise(UIEventEnum::MainPlayerPanelModelChange);
}

void CharacterBase::HangWing() {
    if (!m_wing) return;
    // A model without a bone for wings carries them at the unit's own origin.
    SceneObject* back = m_meshController ? m_meshController->m_wingBone.Get() : nullptr;
    m_wing->Object().SetParent(back ? back : &Object());
    m_wing->Object().SetLocalPosition({});
    m_wing->Object().SetLocalEuler({90, 0, 0});
}

void CharacterBase::ShowHideWing(bool show) {
    // Kept even when there is nothing to switch yet: with no model, SetClothesOver comes to
    // CreateWing later and reads it there.
    m_showWing = show;
    if (m_wing) return m_wing->Object().SetActive(show);
    // Wings left out while they were hidden are made now.
    if (show && m_meshController) CreateWing();
}

CharacterBase::WeaponLook CharacterBase::GetWeaponLook() const {
    // A fashion weapon goes before the real one and carries no shine, as strong and start stay 0.
    // If the tables don't know it or it has no mesh, the real weapon is shown.
    if (m_info->m_FashionWeaponID != 0) {
        const auto* fashion = FashionableDefManager::instance().GetDataByID(m_info->m_FashionWeaponID);
        if (fashion && !fashion->m_fashionableMesh.empty()) return {fashion->m_fashionableMesh};
    }
    const ItemDef* item = ItemDefManager::instance().GetDataByID(m_info->m_weaponConfigID);
    const PlayerLook look = PlayerLook::Of(*m_info);
    return {item ? item->m_equipMesh : "", look.m_strongLevel, look.m_weaponStart};
}

// The old ring is destroyed even when no new one follows, so the caller must replace his reference
// with the result, which is nullptr without a ring in the record. The new ring is inactive until
// the caller switches it on.
CharacterHalo* CreateHalo(CharacterBase& player, const Ref<CharacterHalo>& old) {
    if (old) old->Destroy();
    const GamePlayerInfo& info = *player.Info();
    if (info.m_FashionRingID == 0) return nullptr;
    auto* halo = GameUnitCreater::CreateGameUnit<CharacterHalo>();
    halo->SetFashionMesh(info.m_FashionRingID);
    halo->m_type = static_cast<Career_Type>(info.m_career);
    halo->Object().SetParent(&player.Object());
    halo->Object().SetLocalPosition({});
    halo->Object().SetActive(false);
    return halo;
}
