/*
 * Turns the server's messages about the player and the units around him into stored values and UI
 * events. The kPlayer table at the end pairs message codes with handlers, and these reach the
 * record through Helpers::playerData() or a unit through CharacterManager. A full property message
 * refills the whole record, while the others change a part of it. Old values are compared or
 * copied before they are overwritten, because the hints about gains and losses and the retelling
 * after a lost link depend on the difference.
 */
#include "combat/buffs.h"
#include "combat/fighting_change.h"
#include "combat/main_character_skills.h"
#include "config/codes.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/game_global_data.h"
#include "game/local_save.h"
#include "game/red_dots.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "net/processers.h"
#include "player/player_changes.h"
#include "player/player_data.h"
#include "player/player_watch.h"
#include "proto/activity.pb.h"
#include "proto/bag.pb.h"
#include "proto/character.pb.h"
#include "proto/unit.pb.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/ui_message.h"
#include "units/character_manager.h"
#include "units/main_character.h"
#include "units/monster_base.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
// Of a gain; that of the loss follows it.
constexpr int32_t kGoldText = 100001001, kBindCoinText = 100001003, kBindGoldText = 100001005, kDevoteText = 100001007;
// A guild devotion change with this reason is stored like the rest but shows no hint.
constexpr int32_t kSilentReason = 1096;

bool IsGain(int64_t before, int64_t now) { return now > before; }

// The texts come in pairs, so the loss is text + 1. From 100 to 70 ingots the amount is 30 and the
// text 100001002; from 70 to 100 it is 30 with 100001001. An equal amount shows nothing. Call it
// before the new amount is stored, or both sides are the same.
void TellChange(int32_t text, int64_t before, int64_t now) {
    if (now == before) return;
    const bool isGain = IsGain(before, now);
    const std::string amount = TableHelper::GetNumberString(isGain ? now - before : before - now);
    Raise(UIEventEnum::NewMessageWithType, Helpers::Language(isGain ? text : text + 1, amount), mMessageType::Left);
}
}  // namespace

// The full property message and the fight message share these getter names, so one template serves
// Init and FightPropertyChange. A new attribute has to exist in both messages under one name. The
// template is defined in this source file, so it can be instantiated from here alone.
template <class Message>
void PlayerData::SetAttributes(const Message& message) {
    m_maxPhyAttack = message.phy_attack_top();
    m_minPhyAttack = message.phy_attack_bottom();
    m_maxMagAttack = message.magic_attack_top();
    m_minMagAttack = message.magic_attack_bottom();
    m_maxDowAttack = message.dow_attack_top();
    m_minDowAttack = message.dow_attack_bottom();
    m_phyDefence = message.phy_defence();
    m_magDefence = message.magic_defence();
    m_dodge = message.dodge();
    m_hit = message.hit();
    m_crit = message.crit();
    m_critDamage = message.crit_damage();
    m_resist = message.resist();
    m_ductility = message.ductility();
    m_suck = message.suck();
    m_attackSpeed = message.attack_speed();
    m_rebound = message.rebound();
    m_ignoreDef = message.ignore_def();
}

// Raises no event of its own but the fighting change. Whoever needs the other reactions has to
// copy m_info beforehand and compare afterwards, as OnProperty does with TellAnew.
void PlayerData::Init(const gs2c_player_property& message) {
    PlayerChanges::Note();
    m_info->SetInfo(message);
    m_equips->Init(message);
    m_info->SetPlayerModelName();
    std::vector<MainCharacterSkills::Learned> skills;
    for (const player_skill_info& skill : message.skills()) skills.push_back({skill.skill_id(), skill.place()});
    m_skill.InitSkill(message.career(), skills);
    m_items->CurGridNum = message.grid_num();
    m_items->CurBoxNum = message.warehouse_num();
    m_gold = message.gold();
    m_bindGold = message.bind_gold();
    m_coin = message.coin();
    m_bindCoin = message.bind_coin();
    m_league_devote() = message.league_devote();
    m_vipLevel = message.vip_level();
    m_totalGold = message.total_gold();
    m_leagueName = message.league_name();
    m_pkState = message.pk_state();
    m_pkValue = message.pk();
    SetAttributes(message);
    m_goldBook = m_honor = message.honor();
    m_normalEssence = message.normalessence();
    m_superiorEssence = message.superioressence();
    Raise(UIEventEnum::MainPlayerFightingChange, m_info->m_fightingCapacity);
    // The locally saved choice is put in force again with each full picture; it does not come from
    // the message.
    const int32_t shown = LocallySaveFile::instance().data().m_screenNumLevel;
    GameGlobalData::instance().SetShowPlayerType(static_cast<SettingTogType>(shown));
    m_bloodJade = message.blood_jade();
    m_aegis = message.aegis();
    m_office = message.office();
    m_dragonSpirit = message.dragon_spirit();
    m_credit = message.credit();
    m_zsLevel = message.zs_level();
    m_zsExp = message.zs_exp();
    m_WareHouseDevote = message.donate();
}

void PlayerData::FightPropertyChange(const gs2c_player_fight_property& message) {
    PlayerChanges::Note();
    // The old power is read here because the record is overwritten further down. A rise from 1000
    // to 1200 shows both numbers, while a fall or an equal value opens nothing. A display that is
    // still open is used again.
    if (const int32_t old = m_info->m_fightingCapacity; message.fight() > old) {
        UIFightingChange* display = UIManager::instance().GetUI<UIFightingChange>();
        if (!display) display = UIManager::instance().OpenUI<UIFightingChange>();
        display->ShowFighting(message.fight(), old);
    }
    SetAttributes(message);
    m_info->m_fightingCapacity = message.fight();
    // m_info keeps an attack speed of its own beside the one that SetAttributes has just written,
    // so both must be set. The refresh comes after the assignment to work with the new value.
    m_info->m_attackSpeed = message.attack_speed();
    m_info->RefreshAttackSpeed();
    // Listeners are told once all values are in place. shared_from_this() needs a record that a
    // shared_ptr already owns; otherwise it throws.
    Raise(UIEventEnum::MainPlayerPropertyChange, shared_from_this());
    Raise(UIEventEnum::MainPlayerFightingChange, m_info->m_fightingCapacity);
    PlayerWatch::Tell(Property_Type::FightPower, message.fight());
}

// The message carries the new total, not the difference. Each case that shows a hint must call
// TellChange before it stores the total.
void PlayerData::MoneyChange(const gs2c_money_changed& message) {
    PlayerChanges::Note();
    const int32_t value = message.money_value();
    switch (static_cast<Currency_Type>(message.money_type())) {
        // Mind the names: Gold_Type fills m_coin and Shoe_Type fills m_gold, and likewise
        // BindGold_Type goes to m_bindCoin and BindShoe_Type to m_bindGold.
        case Currency_Type::Gold_Type: m_coin = value; break;
        case Currency_Type::Shoe_Type:
            TellChange(kGoldText, m_gold, value);
            m_gold = value;
            break;
        case Currency_Type::BindGold_Type: {
            // Kept for the check further down: once m_bindCoin holds the new total, the comparison
            // would find no gain.
            const bool isGain = IsGain(m_bindCoin, value);
            TellChange(kBindCoinText, m_bindCoin, value);
            Raise(UIEventEnum::WingReminder);
            m_bindCoin = value;
            Raise(UIEventEnum::MedalLvUpRef);
            Raise(UIEventEnum::Refresh_Wing);
            Raise(UIEventEnum::UpdateConsumeLabel);
            Raise(UIEventEnum::EquipSmritiUI);
            // After a loss or an equal amount the red dots and the runestone selection are left as
            // they are.
            if (!isGain) break;
            XRedDotMgr::instance().UpdateRedDot({XRedDotEnum::EquipIntensify, XRedDotEnum::RuneStone});
            Raise(UIEventEnum::RunestoneSelect);
            break;
        }
        case Currency_Type::BindShoe_Type:
            TellChange(kBindGoldText, m_bindGold, value);
            m_bindGold = value;
            break;
        case Currency_Type::League_Devote:
            // The reason mutes just the hint; the new total is stored either way.
            // m_league_devote() writes through to the guild's data.
            if (message.change_reason() != kSilentReason) TellChange(kDevoteText, m_league_devote(), value);
            m_league_devote() = value;
            break;
        case Currency_Type::League_EquipDevote:
            m_WareHouseDevote = value;
            Raise(UIEventEnum::RefreshGuildWareHouseDevote);
            break;
        case Currency_Type::BloodJade: m_bloodJade = value; break;
        case Currency_Type::Aegis: m_aegis = value; break;
        case Currency_Type::Office: m_office = value; break;
        case Currency_Type::DragonSpirit: m_dragonSpirit = value; break;
        default: break;  // told as a property
    }
    // Reached by each kind of money, also by those the switch leaves alone, so watchers hear of
    // them too.
    PlayerWatch::Tell(static_cast<Currency_Type>(message.money_type()));
    Raise(UIEventEnum::MainPlayerMoneyChange, shared_from_this());
}

// The message holds the complete list, so cards that it no longer names disappear. A kind that
// comes twice is refused by emplace and logged; with 30 days and then 5 for the same kind, the 30
// stay.
void PlayerData::InitMonth(const gs2c_time_card_info& info) {
    monthCard.clear();
    for (const time_card& card : info.time_card_infos()) {
        if (!monthCard.emplace(card.type(), card.left_day()).second) {
            DebugHelper::LogError(DebugTypeEnum::MsgLog, Format("a second time card of kind {0}", card.type()));
        }
    }
}

namespace {
// In play, once a lost link is back: whoever shows the last picture looks again.
void TellAnew(PlayerData& player, const GamePlayerInfo& before) {
    using P = Property_Type;
    // Init has already filled this object, so it holds the new values, while before is a copy from
    // ahead of that call.
    const GamePlayerInfo& now = *player.m_info;
    const struct {
        P property;
        int64_t was, is;
    } values[] = {{P::Level, before.m_level, now.m_level},
                  {P::Exp, before.m_exp, now.m_exp},
                  {P::VipLevel, before.m_vipLevel, now.m_vipLevel},
                  {P::Pk, before.m_pkValue, now.m_pkValue},
                  {P::PkState, before.m_pkState, now.m_pkState},
                  {P::TitleId, before.m_titleID, now.m_titleID},
                  {P::FightPower, before.m_fightingCapacity, now.m_fightingCapacity}};
    // Just the differences are passed on: a level that went from 40 to 41 is told as 41, an
    // unchanged experience not at all. PropertyChanged is used rather than ChangeProperty because
    // the record has the new values already.
    for (const auto& each : values) {
        if (each.is != each.was) player.PropertyChanged(each.property, each.is, before);
    }
    // The two maximums are told without a comparison, even when they are the same as before.
    player.PropertyChanged(P::HpMax, now.m_maxHP, before);
    player.PropertyChanged(P::MpMax, now.m_maxMP, before);
    Raise(UIEventEnum::MainPlayerPropertyChange, player.shared_from_this());
}

// The buffs are cleared first, since the message lists all that are running and the old ones would
// otherwise stay beside them. Times come in milliseconds and are kept in seconds: 2500 becomes
// 2.5.
void OnProperty(const gs2c_player_property& message) {
    MainCharacterBuffs& buffs = MainCharacterBuffs::instance();
    buffs.Clear();
    std::vector<Buff> list;
    for (const player_buff_info& buff : message.buffs()) {
        list.emplace_back(buff.buff_id(), static_cast<float>(buff.duration()) / 1000,
                          static_cast<float>(buff.total_time()) / 1000);
    }
    buffs.Add(std::move(list));

    PlayerData& player = Helpers::playerData();
    // This must be a copy. Init writes into the same GamePlayerInfo, so through a reference the
    // old and new values would be equal and TellAnew would find no change.
    const GamePlayerInfo before = *player.m_info;
    player.Init(message);
    player.m_wingLevelValue = message.wing_value();
    GameGlobalData::instance().m_loginDays = message.login_days();
    // Without a controlled character, as on first entering, there is no earlier picture to correct
    // and nothing is retold.
    if (const MainCharacter* self = MainCharacter::instance(); self && self->m_control) TellAnew(player, before);
}

// With a character on the map the change goes through its control, and the flag true marks it as
// the player's own; OnChange passes false for other units. Without one the record is changed
// directly.
void OnOwnChange(const gs2c_player_single_property& message) {
    const MainCharacter* self = MainCharacter::instance();
    if (self && self->m_control) return self->m_control->ChangeStates(message.type(), message.value(), true);
    Helpers::playerData().ChangeProperty(static_cast<Property_Type>(message.type()), message.value());  // between maps
}

// A change for a unit that is not known here is dropped. ChangeStates runs first, so the health
// events below carry the new numbers.
void OnChange(const gs2c_player_single_property_sync& message) {
    const auto unit = CharacterManager::instance().GetCharacter(message.player_id());
    if (!unit) return;
    unit->ChangeStates(message.type(), message.value(), false);
    const GamePlayerInfo& info = *unit->Info();
    const bool isHealth = message.type() == static_cast<int32_t>(Property_Type::Hp);
    if (isHealth && info.m_objType == OBJECT_TYPE::NTYPE_PET) Raise(UIEventEnum::UpdateHeroHPBar);
    // The health event belongs to health changes alone, but a monster's buffs are set again after
    // a change of whichever property.
    if (auto* monster = dynamic_cast<MonsterBase*>(unit.Get())) {
        if (isHealth) Raise(UIEventEnum::BindMonsterHpInfoChang, info.m_HP, info.m_maxHP);
        monster->SetBuff();
    }
}

// Code 0 revives the character, 1 means that an item is lacking and 2 that ingots are lacking.
// Other codes do nothing.
void OnRecover(int32_t result) {
    if (result == 0) {
        const MainCharacter* self = MainCharacter::instance();
        Need(self ? self->m_control.Get() : nullptr).Alive();
    } else if (result == 1 || result == 2) {
        UIHelper::ShowHintOnlyOK(result == 1 ? "物品不足" : "元宝不足");
    }
}

// What a player in view has put on; the own things are the bag's.
void OnWorn(const gs2c_sync_equip_event& message) {
    PlayerData& player = Helpers::playerData();
    // The player's own equipment is left to EquipMents, and none of the mesh changes below are
    // made here for him.
    if (message.player_id() == player.m_info->m_ID) return player.m_equips->SetEquipMent(message);
    const auto found = CharacterManager::instance().GetCharacter(message.player_id());
    auto* unit = dynamic_cast<MessageCharacterController*>(found.Get());
    if (!unit) return;
    GamePlayerInfo& info = *unit->Info();
    if (message.part() == static_cast<int32_t>(EquipPart::Clothe)) {
        info.m_configID = message.equip_data_id();
        // The old name has to go first: an empty name after SetPlayerModelName is the sign that
        // the clothes gave no model, and then the default for career and sex is taken. Uncleared,
        // the model of the former clothes could pass for the new one.
        info.m_modelName.clear();
        info.SetPlayerModelName();
        if (info.m_modelName.empty()) info.m_modelName = Helpers::SelectModels(info.m_career, info.m_sex);
        unit->ChangeModelMesh();
    } else if (message.part() == static_cast<int32_t>(EquipPart::Weapon)) {
        // Both the weapon and its strengthening are stored before the mesh is changed. Parts other
        // than clothes and weapon alter nothing on the unit.
        info.m_weaponConfigID = message.equip_data_id();
        info.m_weaponStrong = message.strong_level();
        unit->ChangeWeaponMesh();
    }
}

// Code 1 tells of too little gold and 2 that it cannot be done; other results, success among them,
// are silent here.
void OnPkReduced(int32_t result) {
    constexpr int32_t kCannot = 306100011;
    if (result == 1) UIHelper::ShowNoGold();
    if (result == 2) Helpers::Say(kCannot);
}

// Built during static initialisation, before the player's record need exist. The handlers
// therefore capture nothing and fetch the record when a message arrives.
const Processers kPlayer{
    {GameCode::cmd_gs2c_player_property, OnProperty},
    {GameCode::cmd_gs2c_player_fight_property,
     [](const gs2c_player_fight_property& message) { Helpers::playerData().FightPropertyChange(message); }},
    {GameCode::cmd_gs2c_player_single_property, OnOwnChange},
    {GameCode::cmd_gs2c_player_single_property_sync, OnChange},
    {GameCode::cmd_gs2c_sync_equip_event, OnWorn},
    {GameCode::cmd_gs2c_recover_life, [](const gs2c_recover_life& message) { OnRecover(message.ret_code()); }},
    {GameCode::cmd_gs2c_reduce_pk_value, [](const gs2c_reduce_pk_value& message) { OnPkReduced(message.ret_code()); }},
    {GameCode::cmd_gs2c_time_card_info,
     [](const gs2c_time_card_info& message) { Helpers::playerData().InitMonth(message); }},
};
}  // namespace
