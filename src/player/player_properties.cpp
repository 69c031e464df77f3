/*
 * Carries one changed property of the own player into the record and on to the interface.
 * ChangeProperty copies the record, sets the value and hands both to PropertyChanged, which picks
 * by property which further fields to write and which events to raise. The small helpers above it
 * compare the old amount with the new one before they overwrite it, so that the message can name
 * the difference. Once the fields stand, PlayerWatch::Tell runs what other features have entered
 * for that property.
 */
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/game_global_data.h"
#include "player/money.h"
#include "player/player_changes.h"
#include "player/player_data.h"
#include "player/player_watch.h"
#include "ui/ui_message.h"
#include "units/unit_records.h"

// What one of the own properties changes: in the record, and for everybody who cares.
namespace {
constexpr int32_t kHonourRises = 906204, kHonour = 27030, kGuildFunds = 800033, kDevote = 800034,
                  kTreasureRises = 302102024, kTreasureFalls = 302102025, kNormalRises = 302002014,
                  kSuperiorRises = 302002012, kRebirthRises = 4300029, kCreditWon = 100001010;

template <class... A>
void TellAside(int32_t text, const A&... arguments) {
    Raise(UIEventEnum::NewMessageWithType, Helpers::Language(text, arguments...), mMessageType::Left);
}
std::string Amount(int64_t amount) { return TableHelper::GetNumberString(amount); }

// The field comes in by reference, so the comparison has to precede the assignment. From 100 to 70
// tells a fall of 30, since the sign is carried by the choice of text; an equal value tells
// nothing.
void SetTreasure(int64_t& owned, int64_t now, Currency_Type kind) {
    if (now != owned) {
        TellAside(now > owned ? kTreasureRises : kTreasureFalls, Money::Name(kind), Amount(std::abs(now - owned)));
    }
    owned = now;
}
// The text of the loss follows that of the gain.
void SetEssence(int64_t& owned, int64_t now, int32_t text) {
    // A loss of normal essence therefore uses 302002014 + 1 = 302002015. Any further text passed
    // in here needs its loss at the next number too.
    if (now != owned) TellAside(now > owned ? text : text + 1, Amount(std::abs(now - owned)));
    owned = now;
}

// A rise alone is told; a fall is stored silently. The old amount comes from the caller's copy of
// the record. MedalLvUpRef is raised last, so whoever hears it reads the new amount.
void SetHonour(int32_t before, int64_t now) {
    PlayerData& player = Helpers::playerData();
    if (now > before) TellAside(kHonourRises, Helpers::Language(kHonour), now - before);
    player.m_honor = static_cast<int32_t>(now);
    player.m_goldBook = now;
    if (now > before) Raise(UIEventEnum::MedalLvUpRef);
}

// The new credit stands before anything is told. The message needs a difference, but both events
// go out even when the value is the same as before.
void SetCredit(int64_t now) {
    PlayerData& player = Helpers::playerData();
    const int64_t before = std::exchange(player.m_credit, now);
    if (now != before) TellAside(now > before ? kCreditWon : kCreditWon + 1, Amount(std::abs(now - before)));
    Raise(UIEventEnum::UpdateCreditInfo);
    Raise(UIEventEnum::MainPlayerMoneyChange, player.shared_from_this());
}

}  // namespace

void PlayerData::ChangeProperty(Property_Type property, int64_t value) {
    // A copy by value, taken before Set: afterwards the old level, life and honour could no longer
    // be compared with the new ones.
    const GamePlayerInfo before = *m_info;
    m_info->Set(property, value);
    PropertyChanged(property, value, before);
}

// Expects the record to hold the new value already, since the cases for life, mana and league read
// it from there, and before to hold the state ahead of it.
void PlayerData::PropertyChanged(Property_Type property, int64_t value, const GamePlayerInfo& before) {
    PlayerChanges::Note();
    using P = Property_Type;
    GamePlayerInfo& info = *m_info;
    // Cut to 32 bits for levels, states and the like. Amounts that may grow beyond that, such as
    // experience and credit, use value instead.
    const auto number = static_cast<int32_t>(value);
    switch (property) {
        case P::Level:
            Raise(ReportEventEnum::LevelChange, number);
            // From 29 to 30 this unlocks; from 0 to 30 it does not, as 0 means that no level was
            // known yet.
            if (before.m_level != 0 && before.m_level != number) Raise(UIEventEnum::UnLock_FunctionLevel, number);
            Raise(UIEventEnum::ShowHeroButtons);
            Raise(UIEventEnum::MainHeadLevelInfoChange, number);
            Raise(UIEventEnum::OnForceRefreshForecastSys);
            break;
        case P::Exp:
            info.m_exp = value;
            Raise(UIEventEnum::MainPlayerExpChange, value);
            break;
        // With a maximum of 100, a fall from 80 to 60 raises nothing here, while one from 120 to
        // 100 goes on to the event under HpMax. The break leaves the switch alone, so the watchers
        // hear of both.
        case P::Hp:
            // A loss shows with its blow, but for what he had beyond a new maximum.
            if (info.m_HP < before.m_HP && before.m_HP <= info.m_maxHP) break;
            [[fallthrough]];
        case P::HpMax: Raise(UIEventEnum::MainHeadHpInfoChange, info.m_HP, info.m_maxHP); break;
        case P::Mp:
        case P::MpMax: Raise(UIEventEnum::MainHeadMpInfoChange, info.m_MP, info.m_maxMP); break;
        case P::Pk:
            m_pkValue = number;
            Raise(UIEventEnum::MainPlayerPkValueChange, number);
            break;
        case P::PkState:
            m_pkState = number;
            GameGlobalData::instance().CheckSelectChar = true;
            Raise(UIEventEnum::MainPlayerPKStateChange, number);
            break;
        case P::VipLevel:
            SetVip(number);
            Raise(UIEventEnum::MainHeadVipLvChange, number);
            Raise(UIEventEnum::UpdateMoneyInfo);
            break;
        case P::TotalTreasure: m_totalGold = number; break;
        case P::Speed:
            // The value comes in hundredths: 450 becomes a speed of 4.5.
            info.m_speed = static_cast<float>(value) * 0.01f;
            Raise(UIEventEnum::MainPlayerPropertyChange, shared_from_this());
            break;
        case P::TitleId: Raise(UIEventEnum::UpdateMineTitle); break;
        case P::LeagueId: SetLeague(info.m_leagueName); break;
        case P::Honor: SetHonour(before.m_honor, value); break;
        case P::Credit: SetCredit(value); break;
        // Here the value itself is the amount told. This case and the next store nothing and
        // compare nothing.
        case P::LeagueFound: TellAside(kGuildFunds, Amount(value)); break;
        case P::LeagueDevote: TellAside(kDevote, Amount(value)); break;
        case P::BloodJade: SetTreasure(m_bloodJade, value, Currency_Type::BloodJade); break;
        case P::Aegis: SetTreasure(m_aegis, value, Currency_Type::Aegis); break;
        case P::Office: SetTreasure(m_office, value, Currency_Type::Office); break;
        case P::DragonSpirit: SetTreasure(m_dragonSpirit, value, Currency_Type::DragonSpirit); break;
        case P::NormalEssence: SetEssence(m_normalEssence, value, kNormalRises); break;
        case P::SuperiorEssence: SetEssence(m_superiorEssence, value, kSuperiorRises); break;
        case P::ZSLevel:
            m_zsLevel = number;
            Raise(UIEventEnum::MainPlayerZSLevelExpChange);
            Raise(UIEventEnum::MainHeadLevelInfoChange, Helpers::level());
            break;
        case P::ZSExp:
            // Has to come before m_zsExp is overwritten. A fall, as after a rise in level, is
            // stored without a message.
            if (value > m_zsExp) TellAside(kRebirthRises, value - m_zsExp);
            m_zsExp = value;
            Raise(UIEventEnum::MainPlayerZSLevelExpChange);
            break;
        default: break;
    }
    // Stays behind the switch, so that watchers find the fields written. Properties without a case
    // of their own get here as well.
    PlayerWatch::Tell(property, value);
}
