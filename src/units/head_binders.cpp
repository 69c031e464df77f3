/*
 * Connects a unit with the plate that floats over it. The binder stands under the unit, while the
 * plate it has loaded is moved into the HUD panel and follows the binder from there. A record can
 * be given before or after loading, and SetData brings both together as soon as they are present.
 * Remove undoes this and returns the binder, with its loaded layout, to the pool.
 */
#include "units/head_binders.h"

#include "framework/resources/pool.h"
#include "platform/world/mesh.h"
#include "ui/ui_root.h"
#include "units/head_plates.h"

void UIObjectBind::Started() {
    Object().SetName(m_name);
    InitResource(m_name, Callback(this, &UIObjectBind::InitmeshOver));
}

void UIObjectBind::InitmeshOver(bool isok, SceneObject* obj) {
    // After a failed load m_clone and m_head stay empty, so Init and the calls meant for the plate
    // do nothing.
    if (!isok) return;
    m_clone = obj;
    m_up = obj->Find("Up");
    m_head = obj->GetBelow<ObjectHead>();
    SetData();
}

void UIObjectBind::Init() {
    // A binder reused from the pool is loaded already and is filled here; for a new one
    // InitmeshOver does it later.
    if (m_clone) SetData();
}

void UIObjectBind::SetData() {
    if (!m_info || !m_head) return;
    SceneObject& plate = m_head->Object();
    UIRootInstrance::instance()->JoinPanel(plate, UIAnchorEnum::HUDPanel, true, false);
    plate.SetLayer(UIRootInstrance::kLayer, true);
    plate.SetLocalEuler({});
    plate.SetActive(true);
    m_head->m_bind = &Object();
    // ObjectHead::Move takes the plate's height from this local y. A name offset of 0.5 gives 0.5
    // + 2.5 = 3.
    Object().SetLocalPosition({0, m_info->m_nameoffset + START_HIGHT, 0});
    // The record goes in before the name, since NPCHead::SetName reads the camp from it to choose
    // size and colour.
    m_head->SetHead(m_info);
    m_head->SetName(m_info->m_name);
    m_head->SetState(m_state);  // told before the plate had loaded
    SetEnable(m_isEnabled);
    m_action();
}

void UIObjectBind::Remove() {
    if (m_head) {
        // Back under its own layout before the binder is freed, so that the two stay together in
        // the pool.
        m_head->Object().SetParent(m_up);
        m_head->Reset();
        m_head->m_bind = nullptr;
    }
    m_info = nullptr;
    // State, visibility and action return to their defaults; otherwise the next unit to get this
    // binder would inherit them.
    m_state = {};
    m_isEnabled = true;
    m_action = {};
    GiveBack();
}

// The plate lies elsewhere while it is shown.
void UIObjectBind::Destroyed() {
    // While it is shown the plate is no child of this object, so it would outlive the binder if it
    // were not destroyed here.
    if (m_head) m_head->Object().Destroy();
    GameUnitBase::Destroyed();
}

void UIObjectBind::Clear() {
    if (m_head) m_head->ClearName();
    ShowShadow(false);
}
void UIObjectBind::SetEnable(bool b) {
    // Remembered even without a plate: SetData applies it once loading is done.
    m_isEnabled = b;
    ShowShadow(b);
    if (m_head) m_head->SetVisible(b);
}

// The disc on the ground is drawn with the figure.
void UIObjectBind::ShowShadow(bool show) {
    const SceneObject* unit = Object().Parent();
    if (!unit) return;
    for (MeshRenderer* renderer : unit->AllBelow<MeshRenderer>()) {
        // Changes just the renderers tied to an animator; other meshes under the unit keep their
        // setting.
        if (renderer->animator) renderer->castsShadow = show;
    }
}

void UIObjectBind::ShowHitNum(int32_t type, int32_t num, int64_t casterID) {
    // As in the calls that follow, what arrives before the plate has loaded is dropped. SetState
    // is the exception and keeps its value for SetData.
    if (m_head) m_head->ShowHurt(type, num, casterID);
}
void UIObjectBind::ShowHitNum(int32_t num, bool IsMainCharacter, int64_t casterID) {
    if (m_head) m_head->ShowHurt(num, IsMainCharacter, casterID);
}
void UIObjectBind::ChangeNameColorByPkValue(const Info& info) {
    if (m_head) m_head->ChangeNameColorByPkValue(info);
}
void UIObjectBind::AddExp(int32_t num) {
    if (m_head) m_head->AddExp(num);
}
void UIObjectBind::ChangeLeague(const std::string& n) {
    if (m_head) m_head->SetFactionName(n);
}
void UIObjectBind::ChangeVipLV(int32_t value) {
    if (m_head) m_head->SetVIPValue(value);
}
void UIObjectBind::SetCamp(int32_t campId) {
    if (m_head) m_head->SetCampState(campId);
}
void UIObjectBind::SetTitle(int32_t id) {
    if (m_head) m_head->SetTitle(id);
}
void UIObjectBind::SetMine(const Info& /*info*/, const std::vector<MineInfo>& mineList) {
    if (m_head) m_head->SetMine(mineList);
}
void UIObjectBind::ChangeNameColorByAttack(bool b) {
    if (m_head) m_head->ChangeNameColorByAttack(b);
}
void UIObjectBind::SetState(NPC_State_Type state) {
    m_state = state;
    if (m_head) m_head->SetState(state);
}

void UIMonsterBind::SetData() {
    UIObjectBind::SetData();
    // Runs after the base, and can only take the shadow away: SetEnable does nothing for this
    // class, so the base step has not touched it.
    if (m_info && !m_info->IsShowShadow) ShowShadow(false);
}

// Repeated in each class so that the pool receives the pointer with its concrete type.
void UIMainCharacterBind::GiveBack() { PoolManager::instance().Free(m_name, this); }
void UIOtherPlayerBind::GiveBack() { PoolManager::instance().Free(m_name, this); }
void UIMonsterBind::GiveBack() { PoolManager::instance().Free(m_name, this); }
void UIDropBind::GiveBack() { PoolManager::instance().Free(m_name, this); }
void UINPCBind::GiveBack() { PoolManager::instance().Free(m_name, this); }
