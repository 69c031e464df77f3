/*
 * Fills and updates the plates over players, monsters, pets and carriages. SetName is the main
 * entry: it reads the bound m_info and the saved settings, so m_info must be set before it runs.
 * Later changes come through the setters and through events heard since Created, which may arrive
 * while no character is bound. A plate's colours, marks and visibility are worked out from m_info
 * again each time, and Reset empties it and unbinds the character.
 */
#include "units/unit_heads.h"

#include "config/appearance_tables.h"
#include "config/codes.h"
#include "config/item_tables.h"
#include "config/monster_tables.h"
#include "features/friends/friend_manager.h"
#include "features/quenching_bone/quenching_bone_mgr.h"
#include "features/team/team_manager.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/game_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/local_save.h"
#include "platform/objects/clock.h"
#include "platform/widgets/arrange.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "scene/scene_helper.h"
#include "units/pet_manager.h"

SCRIPT(OtherPlayerHead, (m_name, m_names, m_honours, m_vip, m_facName, m_table, m_Enemy, m_title, m_ore, m_Behit), ())
SCRIPT(MainCharacterHead, (), ())
SCRIPT(MonsterHead, (m_name, m_names, m_hp, m_hpbed, m_Behit), ())

namespace {
// On some maps everybody must be seen, whatever the settings.
bool SettingsCount() {
    const Map_Type map = SceneHelper::s_currentMapType();
    return map != Map_Type::Tower && map != Map_Type::FightLand && map != Map_Type::GuildPurgatory;
}
bool IsOwn(int64_t id) { return id == Helpers::playerInfo().m_ID; }
// Both ends count: with an interval of 10 to 20, 10 and 20 are inside. A missing interval, or one
// with fewer than two numbers, contains nothing.
bool IsInInterval(int32_t value, std::size_t number) {
    const auto& intervals = Helpers::instance().PkValueInterval();
    return number < intervals.size() && intervals[number].size() >= 2 && value >= intervals[number][0] &&
           value <= intervals[number][1];
}
}  // namespace

// Reset does not end these subscriptions, so the handlers have to cope with a null m_info.
void OtherPlayerHead::Created() {
    Listen(SettingBroadcast::BindShowHide, this, &OtherPlayerHead::SetBindShow);
    Listen(SettingBroadcast::SetHeadBindTitle, this, &OtherPlayerHead::SetIsShowTitle);
    Listen(GameEventEnum::Team_Info, this, &OtherPlayerHead::OnSetTeamName);
    Listen(GameEventEnum::Team_Dismiss, this, &OtherPlayerHead::ColorName);
    Listen(UIEventEnum::MainPlayerLeagueChange, this, &OtherPlayerHead::OnOwnGuild);
    Listen(UIEventEnum::MainPlayerPKStateChange, this, &OtherPlayerHead::OnOwnPkState);
    Listen(UIEventEnum::BindEnemy, this, &OtherPlayerHead::UpdateEnemy);
    Listen(UIEventEnum::RefreshPlayerName, this, &OtherPlayerHead::ColorName);
}

void OtherPlayerHead::SetBindShow(bool show) {
    // The setting may hide only other players, and only on maps where settings count. In the
    // remaining cases the plate is wanted whatever show says.
    const bool isMeant = m_info && !IsOwn(m_info->m_ID) && SettingsCount();
    SetWanted(!isMeant || show);
}

// The name passed in is not used, as ColorName takes it from m_info. The visibility setting is
// applied last, when the plate is filled.
void OtherPlayerHead::SetName(const std::string& /*name*/) {
    SetFactionName(m_info->m_leagueName);
    SetVIPValue(m_info->m_vipLevel);
    SetTitle(m_info->m_titleID);
    SetMine(m_info->m_mineList);
    UpdateEnemy(0);
    ColorName();
    SetBindShow(LocallySaveFile::instance().data().m_bShowBind);
}

void OtherPlayerHead::UpdateEnemy(int64_t id) {
    // An id of 0 concerns every plate, another id only the plate of that player.
    if (!m_info || (id != 0 && id != m_info->m_ID)) return;
    m_Enemy->SetActive(FriendManager::instance().IsEnemy(m_info->m_ID));
    m_table->Request();
}

// The title stands above it.
void OtherPlayerHead::SetFactionName(const std::string& name) {
    constexpr float kAboveName = 24, kAboveGuild = 60;
    m_facName->Object().SetActive(!name.empty());
    m_facName->SetText(name.empty() ? "" : Format("<{0}>", Literal(name)));
    // The title drops to 24 when there is no guild line to clear and rises to 60 when there is
    // one.
    m_title->Object().SetLocalPosition({0, name.empty() ? kAboveName : kAboveGuild, 0});
    ColorName();
}

void OtherPlayerHead::SetTitle(int32_t id) {
    const TitleDef* def = TitleDefManager::instance().GetDataByID(id);
    // Emptied first, so an unknown id leaves no sprite name and SetIsShowTitle then hides the
    // title.
    m_title->SetSprite("");
    if (def) Helpers::SetTitleSprite(*def, *m_title, m_title->Object().Get<SpriteAnimation>(), true);
    SetIsShowTitle(LocallySaveFile::instance().data().m_bShowTitle);
}
void OtherPlayerHead::SetIsShowTitle(bool show) {
    const bool isMeant = m_info && !IsOwn(m_info->m_ID) && SettingsCount();
    // An empty title stays hidden even where settings do not count.
    m_title->Object().SetActive(!m_title->SpriteName().empty() && (show || !isMeant));
}

// The ores that he carries, as far as there is room.
void OtherPlayerHead::SetMine(const std::vector<MineInfo>& mines) {
    constexpr std::size_t kMost = 12;
    // The first 12 are shown: of 15 ores the last three are left out, and with 5 the span is 5
    // long.
    Helpers::ShowRows(m_ore, std::span(mines).first(std::min(mines.size(), kMost)),
                      [](Sprite& ore, const MineInfo& mine) {
                          const ItemDef* def = ItemDefManager::instance().GetDataByID(mine.item_data_id);
                          ore.SetSprite(def ? def->m_bagicon : "");
                      });
}

void OtherPlayerHead::SetVIPValue(int32_t vipValue) {
    // Zero and below mean no badge, which is why Reset passes -1. The table is asked to arrange
    // itself again because the badge may have come or gone.
    m_vip->Object().SetActive(vipValue > 0);
    if (vipValue > 0) m_vip->SetSprite(Format("icon_VIP{0}", vipValue));
    m_table->Request();
}

void OtherPlayerHead::ChangeNameColorByPkValue(const std::shared_ptr<GameCharacterInfo>& info) {
    // An unbound plate stays unbound, so a late change cannot fill it again after Reset.
    if (!m_info) return;
    m_info = info;
    ColorName();
}

void OtherPlayerHead::ColorName() {
    const char* color = m_info ? NameColor() : nullptr;
    // On null the text keeps its earlier colour, but the table is still arranged anew.
    if (color)
        m_name->SetText(QuenchingBoneMgr::GetSublimationName(m_info->mSublimation, Literal(m_info->m_name), color));
    m_table->Request();
}

// The first rule that fits decides, so the order is the ranking: rival guild, own guild, PK value,
// team, then the rest. Call it only with m_info set.
const char* OtherPlayerHead::NameColor() const {
    if (m_info->m_objType == OBJECT_TYPE::NTYPE_MONSTER) return "[u][FF0000]";  // one that looks like a player
    const GameCharacterInfo& own = Helpers::playerInfo();
    const bool isOther = !IsOwn(m_info->m_ID), isSameGuild = m_info->m_leagueName == own.m_leagueName;
    const bool haveGuilds = !m_info->m_leagueName.empty() && !own.m_leagueName.empty();
    // Both must have a guild, or two players without one would count as guild mates by their equal
    // empty names.
    if (isOther && haveGuilds && !isSameGuild && own.m_pkState == static_cast<int32_t>(PK_Model::Activity_Model)) {
        return orange;
    }
    if (isOther && haveGuilds && isSameGuild) return blue;
    // These come before the team, so a team mate whose value lies in either interval is gray or
    // red and not green. A guild mate has already left with blue above.
    if (IsInInterval(m_info->m_pkValue, 0)) return gray;
    if (IsInInterval(m_info->m_pkValue, 1)) return red;
    if (isOther && TeamManager::instance().HaveID(m_info->m_ID)) return green;
    // A value outside both intervals keeps the colour already shown. If the label is still empty
    // there is none to keep, so it goes on to the last line and the name gets written.
    if (m_info->m_pkValue != 0 && !m_name->Text().empty()) return nullptr;
    return !isOther && !m_info->m_leagueName.empty() ? blue : white;
}

void OtherPlayerHead::Reset() {
    AttackableObjHead::Reset();
    SetVIPValue(-1);
    SetMine({});
    m_title->SetSprite("");
    ClearName();
    // From here on ColorName and UpdateEnemy leave name and enemy mark alone until a new character
    // is bound.
    m_info = nullptr;
}

void MainCharacterHead::AddExp(int32_t num) {
    constexpr int32_t kGained = 300002001, kWorthTelling = 1000;
    // Exactly 1000 is still passed over in silence, 1001 is told.
    if (num > kWorthTelling) m_Behit->Add(Helpers::Language(kGained, num), FloatStyle::Exp, ShowHUDType::TOP);
}

void MonsterHead::Created() { Listen(SettingBroadcast::PetBindShowHide, this, &MonsterHead::PetBindShowHide); }

namespace {
// Gives the colour mark that SetName puts before the name. An empty one adds no colour, as for a
// pet that PetManager does not find.
const char* ColorOf(const GameCharacterInfo& info) {
    switch (info.m_objType) {
        case OBJECT_TYPE::NTYPE_CARRIAGE: return info.m_ismine ? ObjectHead::green : ObjectHead::yellow;
        case OBJECT_TYPE::NTYPE_PET: {
            const auto pet = PetManager::instance().Find(info.m_ID);
            return !pet ? "" : pet->petType() == 2 ? ObjectHead::lightblue : ObjectHead::blue;
        }
        case OBJECT_TYPE::NTYPE_MONSTER: {
            const auto* def = MonsterPropertyDefManager::instance().GetDataByID(info.m_configID);
            // A monster without a definition is treated as type 1.
            switch (static_cast<Monster_Type>(def ? def->m_monster_type : 1)) {
                case Monster_Type::NormalMonster: return "";
                case Monster_Type::RareMonster: return ObjectHead::lightgreen;
                case Monster_Type::EliteMonster: return ObjectHead::yellow;
                case Monster_Type::BTMonster: return ObjectHead::violet;
                default: return ObjectHead::red;
            }
        }
        default: return "";
    }
}
}  // namespace

void MonsterHead::SetName(const std::string& name) {
    UpdateHp();
    ObjectHead::SetName(ColorOf(*m_info) + Literal(name));
    PetBindShowHide(LocallySaveFile::instance().data().m_bShowPetBind);
}

// Shows the bar only for a hurt unit that is not a pet: 30 of 120 fills it to 0.25, 120 of 120
// hides it. The check for a positive maximum also guards the division. It sets the bed level with
// the bar, so whoever wants the bed to lag must put its old fill back afterwards.
void MonsterHead::UpdateHp() {
    const bool hasBar = m_info->m_objType != OBJECT_TYPE::NTYPE_PET;
    const bool isHurt = hasBar && m_info->m_maxHP > 0 && m_info->m_HP != m_info->m_maxHP;
    m_hp->Object().SetActive(isHurt);
    m_hpbed->Object().SetActive(isHurt);
    if (isHurt) m_hp->SetFillAmount(static_cast<float>(m_info->m_HP) / static_cast<float>(m_info->m_maxHP));
    m_hpbed->SetFillAmount(m_hp->FillAmount());
}

void MonsterHead::ShowHurt(int32_t effectType, int32_t num, int64_t casterID) {
    AttackableObjHead::ShowHurt(effectType, num, casterID);
    ShrinkBed();
}
void MonsterHead::ShowHurt(int32_t num, bool /*isMainCharacter*/, int64_t casterID) {
    AttackableObjHead::ShowHurt(num, false, casterID);
    ShrinkBed();
}

void MonsterHead::ShrinkBed() {
    constexpr float kTakes = 0.5f;
    if (!m_info || m_info->m_maxHP <= 0) return;
    // A hidden bar stands for full life, so the bed starts from 1. If the first blow leaves 60 of
    // 100, the bar jumps to 0.6 and the bed closes the gap of 0.4 at 0.8 a second, in half a
    // second.
    const float before = m_hp->Object().IsActiveSelf() ? m_hpbed->FillAmount() : 1;
    UpdateHp();
    m_hpbed->SetFillAmount(before);
    m_shrinks = (before - m_hp->FillAmount()) / kTakes;
}
void MonsterHead::FixedStep() {
    if (!m_info) return;
    // The maximum is raised to at least 1 so that a unit without one causes no division by zero.
    const float life = static_cast<float>(m_info->m_HP) / static_cast<float>(std::max(m_info->m_maxHP, 1));
    if (m_hp->Object().IsActiveSelf() && life > m_hp->FillAmount()) UpdateHp();  // a loss shows with its blow
    if (m_shrinks <= 0) return;
    // Held at the bar's fill, so a long step cannot carry the bed past it.
    m_hpbed->SetFillAmount(std::max(m_hpbed->FillAmount() - m_shrinks * Clock::Delta(), m_hp->FillAmount()));
    if (m_hpbed->FillAmount() > m_hp->FillAmount()) return;
    m_shrinks = 0;
    // A dead unit keeps its bar until the bed has caught up, so the last blow is still seen
    // running out.
    if (m_info->m_HP > 0) return;
    m_hp->Object().SetActive(false);
    m_hpbed->Object().SetActive(false);
}

// The setting is about other players' pets.
void MonsterHead::PetBindShowHide(bool show) {
    // A pet without a master, or the player's own, is shown whatever the setting.
    const bool isMeant = m_info && m_info->m_MasterID != 0 && !IsOwn(m_info->m_MasterID) && SettingsCount();
    SetWanted(!isMeant || show);
}

void MonsterHead::Reset() {
    AttackableObjHead::Reset();
    // A shrink left over would otherwise go on moving the bed of the next unit bound to this
    // plate.
    m_shrinks = 0;
    m_hp->Object().SetActive(false);
    m_hpbed->Object().SetActive(false);
    m_info = nullptr;
}
