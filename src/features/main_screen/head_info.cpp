/*
 * Shows the player's portrait, name, level, life, mana, fighting value and attack mode. Started
 * fills all of it once from his record; later the events joined in Created bring new values to the
 * same Show methods. Choosing a mode only sends a request, and the display waits for the event
 * that follows the server's answer. A new level also starts an effect and a sound, gives the
 * experience bar its new maximum and may lead to an offer to recharge.
 */
#include "features/main_screen/head_info.h"

#include "config/map_tables.h"
#include "config/settings.h"
#include "config/skill_tables.h"
#include "features/activity_lobby/invitations.h"
#include "features/guild/guild_info.h"
#include "features/main_screen/low_health.h"
#include "features/main_screen/main_panel.h"
#include "features/main_screen/main_screen_requests.h"
#include "features/recharge/first_pay_manager.h"
#include "features/vip/vip_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/game.h"
#include "game/game_global_data.h"
#include "game/red_dots.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "scene/effect_manager.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/unit_records.h"

SCRIPT(MainHeadInfo,
       (m_head, m_name, m_level, m_vip, m_fightValue, m_stateLab, HpLabel, m_stateChose, m_vipReminder, m_stateModel,
        HPSlider, MPSlider),
       (OpenCharacter, OpenStrong, VipBtnCallBack, OpenState, ChooseState))
static const MainScreenPart s_part{"HeadInfo", UIAnchorEnum::TopLeft};

namespace {
constexpr int32_t kProtected = 901071, kModeIsFixed = 70441, kNotInArena = 800015;

// 30 of 120 gives 0.25. A maximum of 0 gives an empty bar instead of a division by zero.
float Share(int32_t now, int32_t most) { return most > 0 ? static_cast<float>(now) / static_cast<float>(most) : 0; }
}  // namespace

void MainHeadInfo::Created() {
    Listen(UIEventEnum::MainHeadHpInfoChange, this, &MainHeadInfo::ShowHp);
    Listen(UIEventEnum::MainHeadMpInfoChange, this, &MainHeadInfo::ShowMp);
    Listen(UIEventEnum::MainHeadLevelInfoChange, this, &MainHeadInfo::LevelChange);
    Listen(UIEventEnum::MainPlayerFightingChange, this, &MainHeadInfo::ShowFighting);
    Listen(UIEventEnum::MainHeadVipLvChange, this, &MainHeadInfo::ShowVip);
    Listen(UIEventEnum::VipReminder, this, &MainHeadInfo::ShowVipReminder);
    Listen(UIEventEnum::MainPlayerPKStateChange, this, &MainHeadInfo::ShowState);
    Listen(UIEventEnum::MainPlayerCloseStateChoice, this, &MainHeadInfo::CloseState);
}

void MainHeadInfo::Started() {
    const GamePlayerInfo& player = Helpers::playerInfo();
    // LevelChange compares with this value, so the level he starts with isn't celebrated as a new
    // one.
    m_currentLevel = player.m_level;
    m_head->SetSprite(Helpers::GetCareer(player.m_career, player.m_sex));
    m_name->SetText(Literal(player.m_name));
    m_level->SetText(Helpers::GetTransmigrationLevel(m_currentLevel, 0));
    ShowHp(player.m_HP, player.m_maxHP);
    ShowMp(player.m_MP, player.m_maxMP);
    ShowFighting(player.m_fightingCapacity);
    ShowVip(player.m_vipLevel);
    ShowState(player.m_pkState);
    CloseState();
}

void MainHeadInfo::ShowHp(int32_t hp, int32_t maxHp) {
    // Each life value shown passes through here, the first one too, so the warning at the screen's
    // edges always goes by the same numbers as the bar.
    UILowHealthBlinker::Follow(hp, maxHp);
    HPSlider->SetQuietly(Share(hp, maxHp));
    HpLabel->SetText(Format("{0}/{1}", hp, maxHp));
}
void MainHeadInfo::ShowMp(int32_t mp, int32_t maxMp) { MPSlider->SetQuietly(Share(mp, maxMp)); }
void MainHeadInfo::ShowFighting(int32_t value) { m_fightValue->SetText(ToText(value)); }

void MainHeadInfo::ShowVip(int32_t vipLevel) {
    // In the REVIEW type the level stays hidden, and ShowVipReminder hides its mark by the same
    // test.
    m_vip->Object().SetActive(Game::GSRuntimeType != EGSRuntimeType::REVIEW);
    m_vip->SetText(Format("VIP{0}", vipLevel));
    ShowVipReminder();
}
void MainHeadInfo::ShowVipReminder() {
    const bool waits = VIPHelper::instance().PerVipGet();
    m_vipReminder->SetActive(waits && Game::GSRuntimeType != EGSRuntimeType::REVIEW);
}

// ---- Whom the player attacks

void MainHeadInfo::ShowState(int32_t mode) {
    // Modes count from 1 and buttons from 0, so mode 3 belongs to m_stateModel[2]. A mode without
    // a button leaves the label and the buttons as they were.
    if (mode < 1 || mode > static_cast<int32_t>(m_stateModel.size())) return;
    m_stateLab->SetText(Helpers::GetPkStatetext(mode));
    for (std::size_t i = 0; i < m_stateModel.size(); ++i) {
        const bool isCurrent = static_cast<int32_t>(i) + 1 == mode;
        m_stateModel[i]->SetNormalSprite(isCurrent ? "row_on" : "btn_plain");
        m_stateModel[i]->m_label->SetColor(Look::Named(isCurrent ? "jadeL" : "paper"));
    }
}
void MainHeadInfo::CloseState() { m_stateChose->SetActive(false); }

void MainHeadInfo::OpenState() {
    const GlobalVariableDef* global = GlobalVariableDefManager::instance().GetDataByID(1);
    // Below m_newProtectLevel the choice doesn't open. If the table has no row 1, this test is
    // passed over.
    if (global && Helpers::level() < global->m_newProtectLevel) return Helpers::Say(kProtected);
    const MapDef* map = MapDefManager::instance().GetDataByID(GameGlobalData::instance().mapData().m_mapID);
    // A map that isn't in the table is treated like one that prescribes the mode.
    if (!map || map->m_mandatory_PK_Pattern != 0) return Helpers::Say(kModeIsFixed);
    m_stateChose->SetActive(!m_stateChose->IsActiveSelf());
}

// The server's word changes what is shown.
void MainHeadInfo::ChooseState(SceneObject* button) {
    // All the mode buttons share this handler, so the place of the touched one in m_stateModel
    // gives the mode: the first is 1. The button must be one of that list.
    const auto found = std::ranges::find(m_stateModel, button, [](const Ref<Button>& each) { return &each->Object(); });
    const auto mode = static_cast<PK_Model>(found - m_stateModel.begin() + 1);
    // A refused mode is answered here and nothing is sent; the choice stays open for another.
    if (mode == PK_Model::Faction_Model && !GuildInfo::instance().HaveGuild())
        return Helpers::Say("你没有帮派，不可开启帮派模式");
    if (mode == PK_Model::Activity_Model) return Helpers::Say("非特殊活动时间，不可主动开启此模式");
    MainScreenRequests::ChangePkState(mode);
    CloseState();
}

// ---- Levels

void MainHeadInfo::LevelChange(int32_t level) {
    // The same level may be reported again; effect, sound and offer belong to a real change only.
    if (level == m_currentLevel) return;
    // IsPassed compares with m_currentLevel, so it has to come before the exchange below.
    if (IsPassed(level)) OfferRecharge();
    if (const MainCharacter* player = MainCharacter::instance(); player && player->m_control) {
        if (const Ref<ParticleSystemBase> effect = EffectManager::instance().Play("shenji_buff")) {
            // As a child of the player's object the effect moves along with him.
            effect->Object().SetParent(&player->m_control->Object());
            effect->Object().SetLocalPosition({});
            effect->AutoRemoveByTime(2);
        }
    }
    constexpr int32_t kLevelUp = 2000;
    AudioPlayHelper::PlaySFX(kLevelUp);
    if (const PlayerExpDef* def = PlayerExpDefManager::instance().GetDataByID(level)) {
        // MinExp puts the old level's numbers aside on this event, so it must come before the new
        // experience value. A level without a row raises nothing.
        Raise(UIEventEnum::MainPlayerMaxExpChange, int64_t{def->m_exp});
    }
    // The exchange hands back the old level: from 80 to 82, m_lastLevel becomes 80 and
    // m_currentLevel 82. MinExp::LevelChange needs m_lastLevel to find the levels in between.
    Helpers::playerInfo().m_lastLevel = std::exchange(m_currentLevel, level);
    m_level->SetText(Helpers::GetTransmigrationLevel(level, 0));
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::OpenServerActivityReminder);
}

// At some levels the player is shown what recharging gives, once he has neither a fight nor a window.
bool MainHeadInfo::IsPassed(int32_t level) const {
    const auto levels = ConstDefineDefManager::instance().GetConstIntList(ConstDefine::ChongZhiPop);
    // A level that was jumped over counts too: with 82 in the list, going from 80 to 85 passes it,
    // while 82 to 83 doesn't. A falling level passes none.
    return levels && std::ranges::any_of(*levels, [&](int32_t each) { return m_currentLevel < each && each <= level; });
}
void MainHeadInfo::OfferRecharge() {
    constexpr float kLooksAgain = 2;
    constexpr const char* kOffer = "recharge";
    // Drops a call that still waits under this name, so two new levels in quick succession don't
    // lead to two offers.
    StopCall(kOffer);
    // Tries again every 2 seconds until the player is free, however long that takes.
    if (!Invitations::IsFree()) return CallLater(kLooksAgain, {this, &MainHeadInfo::OfferRecharge}, 0, kOffer);
    UIManager::instance().OpenUI(FirstPayManager::WindowToOffer(true));
}

// ---- Windows

void MainHeadInfo::OpenCharacter() {
    if (SceneHelper::s_currentMapType() == Map_Type::FightLand) return Helpers::Say(kNotInArena);
    // The command goes only to a window that did open.
    if (const Ref<IUIPanel> window = UIManager::instance().OpenUI("UIMainCharacter")) window->SetCommand("1");
}
void MainHeadInfo::OpenStrong() {
    if (const Ref<IUIPanel> window = UIManager::instance().OpenUI("UIStrong")) window->SetCommand("9");
}
void MainHeadInfo::VipBtnCallBack() { UIHelper::OpenRechargeWnd(); }
