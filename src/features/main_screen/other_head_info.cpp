/*
 * Shows the selected unit at the top of the screen and marks it with a ring in the scene.
 * Selection events enter at SeleteCharacter, which moves the ring, then fills the panel through
 * Show, hides it, or drains the bar and lets Frame hide it half a second later. Health and level
 * events update the labels in between, using the bar count that Show left in m_barCount. OpenMenu
 * and Deselect work on the global selection, not on m_unit.
 */
#include "features/main_screen/other_head_info.h"

#include "config/codes.h"
#include "config/monster_tables.h"
#include "features/character/player_requests.h"
#include "features/chat/sms_manager.h"
#include "features/friends/friend_requests.h"
#include "features/main_screen/main_panel.h"
#include "features/team/team_manager.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/pool.h"
#include "game/game_global_data.h"
#include "items/item.h"
#include "platform/objects/clock.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/prop.h"
#include "ui/ui_button_list.h"
#include "ui/ui_manager.h"
#include "units/message_character_controller.h"
#include "units/unit_records.h"

SCRIPT(OtherHeadInfo, (m_head, m_back, m_hp, m_name, m_hpLabel, m_level, m_bars, m_next, m_drops), (OpenMenu, Deselect))
static const MainScreenPart s_part{"OtherHeadInfo", UIAnchorEnum::Top};

namespace {
// Of a boss's bars, from the last one on.
constexpr Color kBars[] = {{1, 0.235f, 0.235f, 1}, {1, 0.922f, 0.016f, 1}, {0, 1, 0.2f, 1},
                           {0, 0.5f, 1, 1},        {1, 0.2f, 1, 1},        {0.5f, 0, 1, 1}};
// Bars count from 1, and the six colours repeat: bar 1 takes index 0, bar 7 takes it again. Zero
// and below are clamped to index 0, which ShowHp needs when no bar is left.
Color BarColor(int32_t bar) { return kBars[static_cast<std::size_t>(std::max(bar - 1, 0)) % std::size(kBars)]; }

// Players and pets are shown and NPCs are not. Anything else depends on the monster table, and a
// unit without a row there is shown.
bool IsShown(const GameCharacterInfo& info) {
    if (info.m_objType == OBJECT_TYPE::NTYPE_PLAYER || info.m_objType == OBJECT_TYPE::NTYPE_PET) return true;
    if (info.m_objType == OBJECT_TYPE::NTYPE_NPC) return false;
    const MonsterPropertyDef* def = MonsterPropertyDefManager::instance().GetDataByID(info.m_configID);
    return !def || static_cast<Monster_Type>(def->m_monster_type) != Monster_Type::NormalMonster;
}

// A career decides first, together with the sex; without one the monster table's head is used, and
// the unit's own m_head only when it has no row.
std::string Portrait(const GameCharacterInfo& info) {
    if (info.m_career != 0) return Helpers::GetCareer(info.m_career, info.m_sex);
    const MonsterPropertyDef* def = MonsterPropertyDefManager::instance().GetDataByID(info.m_configID);
    return def ? def->m_head : info.m_head;
}

bool IsAnotherPlayer(const GameCharacterInfo& info) {
    return info.m_objType == OBJECT_TYPE::NTYPE_PLAYER && info.m_ID != Helpers::playerInfo().m_ID;
}
}  // namespace

void OtherHeadInfo::Created() {
    Listen(SceneEventEnum::SeleteCharacterChange, this, &OtherHeadInfo::SeleteCharacter);
    Listen(UIEventEnum::OtherHeadHpInfoChange, this, &OtherHeadInfo::ShowHp);
    Listen(UIEventEnum::OtherHeadLevelInfoChange, this, &OtherHeadInfo::ShowLevel);
}
// Takes up a selection that was made before this component began to listen.
void OtherHeadInfo::Started() { SeleteCharacter(GameGlobalData::instance().m_seleteChatacter); }

void OtherHeadInfo::SeleteCharacter(Ref<MessageCharacterController> unit) {
    constexpr float kDrains = 0.5f;
    ShowRing(unit);
    m_unit = unit;
    // A new selection cancels a running countdown; otherwise the panel would hide under the unit
    // just chosen.
    m_fades = 0;
    if (unit && IsShown(*unit->Info())) return Show(*unit);
    // A unit that isn't shown here, or a panel already hidden, needs no farewell. Only a selection
    // lost while the panel is active goes on to the drained bar.
    if (unit || !Object().IsActiveSelf()) return Object().SetActive(false);
    // ShowHp keeps the last maximum in m_maxHp, so the empty bar can still be drawn when there is
    // no unit to ask.
    ShowHp(0, m_maxHp);
    m_fades = kDrains;
}

void OtherHeadInfo::Frame() {
    // During the countdown m_unit is empty too, so m_fades has to be tested along with it, or the
    // drained bar would vanish in the next frame.
    if (m_fades <= 0 && !m_unit) return Object().SetActive(false);  // gone with the map
    if (m_fades <= 0) return;
    m_fades -= Clock::Delta();
    if (m_fades <= 0) Object().SetActive(false);
}

void OtherHeadInfo::Show(const MessageCharacterController& unit) {
    const GamePlayerInfo& info = *unit.Info();
    Raise(UIEventEnum::TopRightButtonHideOrShowHandler, false);
    m_head->SetSprite(Portrait(info));
    m_name->SetText(Literal(info.m_name));
    // The id is attached only for another player; for oneself, pets and monsters it is 0.
    Meaning::Set(Object(), IsAnotherPlayer(info) ? info.m_ID : 0);
    ShowLevel(info.m_level, unit.Info());
    // Must be set before ShowHp, which divides by it; the lower limit of 1 keeps that division
    // valid.
    m_barCount = unit.IsBossMonster ? std::max(unit.BloodIdx, 1) : 1;
    ShowHp(info.m_HP, info.m_maxHP);
    ShowDrops(unit);
    Object().SetActive(true);
}

void OtherHeadInfo::ShowLevel(int32_t level, const std::shared_ptr<GameCharacterInfo>& unit) {
    m_level->SetText(unit->m_career != 0 ? Helpers::GetTransmigrationLevel(level, 0) : ToText(level));
}

void OtherHeadInfo::ShowHp(int32_t hp, int32_t maxHp) {
    m_maxHp = maxHp;
    // Rounded up so that m_barCount bars cover the whole maximum: 1000 health in 3 bars gives 334
    // each. At least 1, since a maximum of 0 would otherwise divide by zero below.
    const int32_t bar = std::max((maxHp + m_barCount - 1) / m_barCount, 1);  // health in each
    // Rounded up as well, so a bar just begun still counts: with bars of 334, 700 health leaves 3
    // bars and a rest of 32, while 668 leaves 2 and a rest of 334, a full bar. No health gives 0
    // and 0.
    const int32_t left = (std::max(hp, 0) + bar - 1) / bar;
    const int32_t rest = left > 0 ? hp - (left - 1) * bar : 0;
    m_hp->m_fill->SetColor(BarColor(left));
    m_hp->SetQuietly(static_cast<float>(rest) / static_cast<float>(bar));
    m_next->SetActive(left > 1);
    m_next->Get<Widget>()->SetColor(BarColor(left - 1));
    m_hpLabel->SetText(Format("{0}/{1}", rest, m_barCount > 1 ? bar : maxHp));
    m_bars->SetText(m_barCount > 1 ? Format("X{0}", left) : "");
}

void OtherHeadInfo::ShowDrops(const MessageCharacterController& unit) {
    PropList drops;
    // A unit that isn't meant to show its drops goes through with an empty list, so the icons of
    // the previous unit don't stay.
    for (const int32_t id : unit.IsShowDropItem ? unit.DropItemList : std::vector<int32_t>{}) {
        auto drop = std::make_shared<PropData>(id, false);
        if (!drop->prop()) continue;
        // Equipment bound to another career is left out; a UseCareer of 0 excludes nobody.
        const bool isForOthers = drop->def()->m_type == static_cast<int32_t>(ITEM_TYPE::EQUIP_ITEM) &&
                                 drop->prop()->UseCareer() != 0 &&
                                 drop->prop()->UseCareer() != Helpers::playerInfo().m_career;
        if (!isForOthers) drops.push_back(std::move(drop));
    }
    Prop::ShowAll(m_drops, drops);
    for (const Ref<Prop>& drop : m_drops) drop->HideNumber();
}

// Below whom the player has chosen; it leaves with him.
void OtherHeadInfo::ShowRing(MessageCharacterController* unit) {
    // Dead units and NPCs get no ring, even when the unit is still the selected one.
    const bool isRinged = unit && !unit->m_bDead && unit->Info()->m_objType != OBJECT_TYPE::NTYPE_NPC;
    if (!isRinged) {
        if (m_ring) m_ring->Destroy();
        return;
    }
    // One ring is moved from unit to unit. m_ring isn't cleared after Destroy, so this test relies
    // on a Ref reading as empty once its object is gone.
    if (!m_ring) {
        const auto model = AssetStore::Get().Load<Template>("xuanzhong_red");
        if (!model) return;
        m_ring = model->Instantiate();
    }
    m_ring->SetParent(&unit->Object());
    m_ring->SetLocalPosition({0, 0.1f, 0});
}

// He is meant also if a fight has selected somebody else meanwhile.
void OtherHeadInfo::OpenMenu() {
    const auto& unit = GameGlobalData::instance().m_seleteChatacter;
    if (!unit || !IsAnotherPlayer(*unit->Info())) return;
    // The id, like the name further down, is copied into the entries, because they run at a later
    // touch, when the selection may have changed.
    const int64_t id = unit->Info()->m_ID;
    UIManager::instance().OpenUI<UIButtonList>()->SetButtons(
        {{"查看", [id] { PlayerRequests::Look(id); }},
         {"组队", [id] { TeamManager::instance().InvitePlayer(id); }},
         {"加好友", [id] { FriendRequests::Add(id); }},
         {"私聊", [name = unit->Info()->m_name] { SMSManager::TalkTo(name); }}},
        {-157, 284, 0});
}

// Removes ring and panel directly, without the half second of the drained bar.
void OtherHeadInfo::Deselect() {
    GameGlobalData::instance().m_seleteChatacter = nullptr;
    ShowRing(nullptr);
    Object().SetActive(false);
}
