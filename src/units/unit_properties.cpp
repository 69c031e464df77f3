#include "config/item_tables.h"
#include "features/achievements/cheng_jiu_manager.h"
#include "features/camps/camp_manager.h"
#include "features/cimelia/cimelia_data_mgr.h"
#include "features/guild/guild_info.h"
#include "features/guild/guild_requests.h"
#include "features/item_card/equipment_tips.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/game_global_data.h"
#include "items/item_manager.h"
#include "player/player_changes.h"
#include "player/player_data.h"
#include "player/player_watch.h"
#include "ui/ui_manager.h"
#include "ui/ui_message.h"
#include "units/head_binders.h"
#include "units/message_character_controller.h"

// What one property that the server tells changes: in the unit, and, of the own one, for everybody who cares.
namespace {
constexpr int32_t kHonourRises = 906204, kHonour = 27030, kGuildFunds = 800033, kDevote = 800034,
                  kTreasureRises = 302102024, kTreasureFalls = 302102025, kNormalRises = 302002014,
                  kSuperiorRises = 302002012, kRebirthRises = 4300029, kCreditWon = 100001010;

template <class... A>
void TellAside(int32_t text, const A&... arguments) {
    Raise(UIEventEnum::NewMessageWithType, Helpers::Language(text, arguments...), mMessageType::Left);
}
std::string Amount(int64_t amount) { return TableHelper::GetNumberString(amount); }

void SetTreasure(int64_t& owned, int64_t now, CimeliaType kind) {
    if (now != owned) {
        const ItemDef* item = ItemDefManager::instance().GetDataByID(UICimeliaDataMgr::CimeliaId(kind));
        TellAside(now > owned ? kTreasureRises : kTreasureFalls, item ? item->m_name : "",
                  Amount(std::abs(now - owned)));
    }
    owned = now;
}
// The text of the loss follows that of the gain.
void SetEssence(int64_t& owned, int64_t now, int32_t text) {
    if (now != owned) TellAside(now > owned ? text : text + 1, Amount(std::abs(now - owned)));
    owned = now;
}

void SetHonour(int32_t before, int64_t now) {
    PlayerData& player = Helpers::playerData();
    if (now > before) TellAside(kHonourRises, Helpers::Language(kHonour), now - before);
    CampManager::instance().m_honor = player.m_honor = static_cast<int32_t>(now);
    player.m_goldBook = now;
    if (now > before) Raise(UIEventEnum::MedalLvUpRef);
}

void SetCredit(int64_t now) {
    PlayerData& player = Helpers::playerData();
    const int64_t before = std::exchange(player.m_credit, now);
    TellAside(now > before ? kCreditWon : kCreditWon + 1, Amount(std::abs(now - before)));
    Raise(UIEventEnum::UpdateCreditInfo);
    Raise(UIEventEnum::MainPlayerMoneyChange, player.shared_from_this());
}

// Things in the bag may fit now.
void OfferGoods(int32_t level) {
    const ItemManager& bag = *Helpers::playerData().m_items;
    const int32_t career = Helpers::playerInfo().m_career;
    for (const auto& item : bag.GetPackageCareerItem(career)) ItemManager::CheckItemCanEquip(item);
    for (const auto& book : bag.GetPackageCareerSkillItem(career)) {
        if (book->UseLevel() <= level) UIManager::instance().OpenUI<UIEquipmentTips>()->SetSkillLearn(book);
    }
}

// Of the own unit alone; its record has the value already.
void ChangeOwn(Property_Type property, int64_t value, const GamePlayerInfo& before) {
    PlayerChanges::Note();
    using P = Property_Type;
    PlayerData& player = Helpers::playerData();
    GamePlayerInfo& info = *player.m_info;
    const auto number = static_cast<int32_t>(value);
    switch (property) {
        case P::Level:
            Raise(ReportEventEnum::LevelChange, number);
            if (before.m_level != 0 && before.m_level != number) Raise(UIEventEnum::UnLock_FunctionLevel, number);
            Raise(UIEventEnum::ShowHeroButtons);
            OfferGoods(number);
            Raise(UIEventEnum::MainHeadLevelInfoChange, number);
            Raise(UIEventEnum::OnForceRefreshForecastSys);
            break;
        case P::Exp:
            info.m_exp = value;
            Raise(UIEventEnum::MainPlayerExpChange, value);
            break;
        case P::Hp:
            if (info.m_HP < before.m_HP) break;  // a loss shows with the blow
            [[fallthrough]];
        case P::HpMax: Raise(UIEventEnum::MainHeadHpInfoChange, info.m_HP, info.m_maxHP); break;
        case P::Mp:
        case P::MpMax: Raise(UIEventEnum::MainHeadMpInfoChange, info.m_MP, info.m_maxMP); break;
        case P::Pk:
            player.m_pkValue = number;
            Raise(UIEventEnum::MainPlayerPkValueChange, number);
            break;
        case P::PkState:
            player.m_pkState = number;
            GameGlobalData::instance().CheckSelectChar = true;
            Raise(UIEventEnum::MainPlayerPKStateChange, number);
            break;
        case P::VipLevel:
            player.SetVip(number);
            Raise(UIEventEnum::MainHeadVipLvChange, number);
            Raise(UIEventEnum::UpdateMoneyInfo);
            break;
        case P::TotalTreasure: player.m_totalGold = number; break;
        case P::Speed:
            info.m_speed = static_cast<float>(value) * 0.01f;
            Raise(UIEventEnum::MainPlayerPropertyChange, player.shared_from_this());
            break;
        case P::TitleId: Raise(UIEventEnum::UpdateMineTitle); break;
        case P::LeagueId:
            player.SetLeague(info.m_leagueName);
            GuildInfo::instance().SetLeagueid(value);  // first: only members may ask
            GuildRequests::Info();
            break;
        case P::CampID: CampManager::instance().m_campID = number; break;
        case P::Honor: SetHonour(before.m_honor, value); break;
        case P::Feats: CampManager::instance().m_feats = number; break;
        case P::CopyMapDamage:
            GuildInfo::instance().m_currentDamage = number;
            Raise(UIEventEnum::CopyMap_RefreshNumber);
            break;
        case P::Credit: SetCredit(value); break;
        case P::MedalPoint: ChengJiuManager::instance().SetChengJiuPoint(number); break;
        case P::MilitaryRank: CampManager::instance().SetMilitary(number); break;
        case P::LeagueFound: TellAside(kGuildFunds, Amount(value)); break;
        case P::LeagueDevote: TellAside(kDevote, Amount(value)); break;
        case P::BloodJade: SetTreasure(player.m_bloodJade, value, CimeliaType::BloodJade); break;
        case P::Aegis: SetTreasure(player.m_aegis, value, CimeliaType::Aegis); break;
        case P::Office: SetTreasure(player.m_office, value, CimeliaType::Office); break;
        case P::DragonSpirit: SetTreasure(player.m_dragonSpirit, value, CimeliaType::DragonSpirit); break;
        case P::NormalEssence: SetEssence(player.m_normalEssence, value, kNormalRises); break;
        case P::SuperiorEssence: SetEssence(player.m_superiorEssence, value, kSuperiorRises); break;
        case P::ZSLevel:
            player.m_zsLevel = number;
            Raise(UIEventEnum::MainPlayerZSLevelExpChange);
            Raise(UIEventEnum::MainHeadLevelInfoChange, Helpers::level());
            break;
        case P::ZSExp:
            if (value > player.m_zsExp) TellAside(kRebirthRises, value - player.m_zsExp);
            player.m_zsExp = value;
            Raise(UIEventEnum::MainPlayerZSLevelExpChange);
            break;
        default: break;
    }
    PlayerWatch::Tell(property);
}

// Of another one, while it is the target.
void ChangeSelected(Property_Type property, const std::shared_ptr<GamePlayerInfo>& info, const GamePlayerInfo& before) {
    using P = Property_Type;
    if (property == P::Level)
        Raise(UIEventEnum::OtherHeadLevelInfoChange, info->m_level, std::shared_ptr<GameCharacterInfo>(info));
    const bool isHealed = property == P::Hp && info->m_HP > before.m_HP;  // a wound shows with the blow
    if (isHealed || property == P::HpMax) Raise(UIEventEnum::OtherHeadHpInfoChange, info->m_HP, info->m_maxHP);
    if (property == P::Mp || property == P::MpMax) Raise(UIEventEnum::OtherHeadMpInfoChange, info->m_MP, info->m_maxMP);
    if (property == P::VipLevel) Raise(UIEventEnum::OtherHeadVipLvChange, info->m_vipLevel);
}
}  // namespace

namespace {
void Store(GamePlayerInfo& info, Property_Type property, int64_t data) {
    using P = Property_Type;
    const auto number = static_cast<int32_t>(data);
    switch (property) {
        case P::Level:
            info.m_level = number;
            if (info.m_objType == OBJECT_TYPE::NTYPE_PLAYER) info.RefreshAttackSpeed();
            break;
        case P::Hp: info.m_HP = number; break;
        case P::HpMax: info.m_maxHP = number; break;
        case P::Mp: info.m_MP = number; break;
        case P::MpMax: info.m_maxMP = number; break;
        case P::StateFlag: info.m_state = number; break;
        case P::Pk: info.m_pkValue = number; break;
        case P::PkState: info.m_pkState = number; break;
        case P::VipLevel: info.m_vipLevel = number; break;
        case P::TitleId: info.m_titleID = number; break;
        case P::LeagueId: info.m_leagueName = GuildInfo::instance().GetLeagueName(data); break;
        case P::CampID: info.m_camp = number; break;
        case P::Honor: info.m_honor = number; break;
        case P::Wing: info.m_wings = number; break;
        case P::WingView: info.m_wingview = number; break;
        case P::EquipStart: info.m_weaponStart = number; break;
        case P::Sublimation: info.mSublimation = number; break;
        default: break;
    }
}
}  // namespace

void CharacterBase::ChangeOwnRecord(int32_t type, int64_t data) {
    GamePlayerInfo& info = Helpers::playerInfo();
    const GamePlayerInfo before = info;
    Store(info, static_cast<Property_Type>(type), data);
    ChangeOwn(static_cast<Property_Type>(type), data, before);
}

void CharacterBase::ChangeStates(int32_t type, int64_t data, bool /*isMainCharacter*/) {
    using P = Property_Type;
    const auto property = static_cast<P>(type);
    const auto number = static_cast<int32_t>(data);
    const bool isOwn = m_info->m_ID == Helpers::playerInfo().m_ID;  // also when the message speaks of any unit
    const GamePlayerInfo before = *m_info;
    Store(*m_info, property, data);
    if (property == P::StateFlag) SwitchState(number);
    if (property == P::Wing || property == P::WingView) CreateWing();
    if (property == P::EquipStart && m_meshController) m_meshController->ChangeWeaponTexture();
    if (m_bind) ShowOnPlate(property, number);
    if (isOwn) {
        ChangeOwn(property, data, before);
    } else if (const auto& selected = GameGlobalData::instance().m_seleteChatacter;
               selected && selected->Info() == m_info) {
        ChangeSelected(property, m_info, before);
    }
    OnChangeState(type, data);
}

void CharacterBase::ShowOnPlate(Property_Type property, int32_t number) {
    switch (property) {
        case Property_Type::Pk: return m_bind->ChangeNameColorByPkValue(m_info);
        case Property_Type::VipLevel: return m_bind->ChangeVipLV(number);
        case Property_Type::TitleId: return m_bind->SetTitle(number);
        case Property_Type::LeagueId: return m_bind->ChangeLeague(m_info->m_leagueName);
        case Property_Type::CampID: return m_bind->SetCamp(number);
        case Property_Type::Sublimation: return m_bind->ChangeNameColorByPkValue(m_info);  // its title leads the name
        default: return;
    }
}
