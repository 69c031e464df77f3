/*
 * Fills the page with the player's own values. Enabled writes every part once, and after that each
 * UI event rewrites its own part through the same methods. The bars and the fighting values have
 * no event here: Frame calls ShowStats again whenever m_seen says that what was shown is old.
 * AttributeSheet knows nothing of the player and writes whatever Values it is handed.
 */
#include "features/character/attribute_page.h"

#include "config/appearance_tables.h"
#include "features/guild/guild_info.h"
#include "features/vip/vip_pay_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/ui_common_method.h"
#include "game/game.h"
#include "platform/widgets/markup.h"
#include "player/player_data.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"

SCRIPT(AttributeSheet, (m_stat), ())
SCRIPT(characterAttributePanel,
       (m_sheet, m_hp, m_mp, m_hpvalue, m_mpvalue, m_LevelValue, m_zsLevel, m_CareerValue, m_vipLvValue, m_LeagueLab,
        m_PKValue, m_TitleValue, m_TitleSprite, m_titleAnimation, mBtnReducePKValue, m_vipDes),
       (TitleBtnCallBack, ReducePKValue))

namespace {
constexpr int32_t kRebirths = 304504001;
constexpr const char* kNoTitle = "无称号";

// A maximum of 0 shows a full bar and avoids a division by zero. The bar is clamped but the label
// is not: 150 of 200 gives 0.75 and "150/200", while 250 of 200 gives a full bar and "250/200".
void ShowBar(Slider& bar, Label& label, int32_t now, int32_t most) {
    bar.SetQuietly(most == 0 ? 1 : Clamp01(static_cast<float>(now) / static_cast<float>(most)));
    label.SetText(ToText(now) + "/" + ToText(most));
}
}  // namespace

std::string VipText(int32_t level) { return ToText(level > VipPayManager::GetMaxVipLv() ? 0 : level); }

void AttributeSheet::Show(const Values& v) {
    const auto range = [](const int32_t(&ends)[2]) { return ToText(ends[0]) + "-" + ToText(ends[1]); };
    // A text's position decides which label it lands in, so this order must match m_stat, which
    // needs a label for each of the 15 texts. Positions 0, 2 and 4 are ranges, where {12, 30}
    // reads "12-30".
    const std::string texts[] = {range(v.phyAttack),   ToText(v.phyDefence),  range(v.magAttack),  ToText(v.magDefence),
                                 range(v.dowAttack),   ToText(v.hit),         ToText(v.dodge),     ToText(v.crit),
                                 ToText(v.critDamage), ToText(v.resist),      ToText(v.ductility), ToText(v.suck),
                                 ToText(v.rebound),    ToText(v.attackSpeed), ToText(v.speed)};
    for (std::size_t i = 0; i < std::size(texts); ++i) At(m_stat, i)->SetText(texts[i]);
}
void AttributeSheet::Clear() {
    for (const Ref<Label>& stat : m_stat) stat->SetText("");
}

// The events for level, PK value, league and VIP bring the new value along. The title event brings
// none, so SetMineTitleData reads the id from the player's record.
void characterAttributePanel::Created() {
    Listen(UIEventEnum::MainHeadLevelInfoChange, this, &characterAttributePanel::ChangeLevelInfo);
    Listen(UIEventEnum::UpdateMineTitle, this, &characterAttributePanel::SetMineTitleData);
    Listen(UIEventEnum::MainPlayerPkValueChange, this, &characterAttributePanel::ChangePkValueInfo);
    Listen(UIEventEnum::MainPlayerLeagueChange, this, &characterAttributePanel::ChangeLeagueInfo);
    Listen(UIEventEnum::MainHeadVipLvChange, this, &characterAttributePanel::MainPlayerVipChange);
}

void characterAttributePanel::Enabled() {
    const GamePlayerInfo& player = Helpers::playerInfo();
    ShowStats();
    ChangeLevelInfo(player.m_level);
    // The name comes from GuildInfo here, not from the player's record; later changes bring it
    // with the event.
    ChangeLeagueInfo(GuildInfo::instance().m_name);
    ChangePkValueInfo(player.m_pkValue);
    MainPlayerVipChange(player.m_vipLevel);
    SetMineTitleData();
    m_CareerValue->SetText(Helpers::GetOccupationString(player.m_career));
}

void characterAttributePanel::ShowStats() {
    const PlayerData& p = Helpers::playerData();
    ShowBar(*m_hp, *m_hpvalue, p.m_info->m_HP, p.m_info->m_maxHP);
    ShowBar(*m_mp, *m_mpvalue, p.m_info->m_MP, p.m_info->m_maxMP);
    // Designated initializers must keep the order in which Values declares its members. A new
    // value therefore needs a place in the struct, here, in the texts of AttributeSheet::Show and
    // among the labels. Speed comes from m_info, the others from PlayerData itself.
    m_sheet->Show({.phyAttack = {p.m_minPhyAttack, p.m_maxPhyAttack},
                   .phyDefence = p.m_phyDefence,
                   .magAttack = {p.m_minMagAttack, p.m_maxMagAttack},
                   .magDefence = p.m_magDefence,
                   .dowAttack = {p.m_minDowAttack, p.m_maxDowAttack},
                   .hit = p.m_hit,
                   .dodge = p.m_dodge,
                   .crit = p.m_crit,
                   .critDamage = p.m_critDamage,
                   .resist = p.m_resist,
                   .ductility = p.m_ductility,
                   .suck = p.m_suck,
                   .rebound = p.m_rebound,
                   .attackSpeed = p.m_attackSpeed,
                   .speed = p.m_info->m_speed});
}

void characterAttributePanel::ChangeLevelInfo(int32_t level) {
    m_LevelValue->SetText(Helpers::GetTransmigrationLevel(level, true));
    // The rebirth count is not part of the event. It is read again here, so it is refreshed only
    // together with the level.
    m_zsLevel->SetText(Helpers::Language(kRebirths) + ToText(Helpers::playerData().m_zsLevel));
}
void characterAttributePanel::ChangePkValueInfo(int32_t value) {
    m_PKValue->SetText(ToText(value));
    // With a value of 0 there is nothing to reduce, so the button goes away.
    mBtnReducePKValue->SetActive(value > 0);
}
void characterAttributePanel::ChangeLeagueInfo(std::string name) { m_LeagueLab->SetText(Literal(name)); }

void characterAttributePanel::MainPlayerVipChange(int32_t level) {
    const bool isReview = Game::GSRuntimeType == EGSRuntimeType::REVIEW;
    // Level 0 hides the value, and a review build hides it at any level.
    m_vipLvValue->Object().SetActive(!isReview && level > 0);
    m_vipLvValue->SetText(VipText(level));
    // Nothing here switches m_vipDes on again, so once hidden it stays hidden as far as this page
    // is concerned.
    if (isReview) m_vipDes->SetActive(false);
}

void characterAttributePanel::SetMineTitleData() {
    const int32_t id = Helpers::playerInfo().m_titleID;
    m_TitleSprite->Object().SetActive(id != 0);
    // Id 0 means that no title is worn: the picture is hidden above and the fixed text stands in
    // for a name.
    if (id == 0) return m_TitleValue->SetText(kNoTitle);
    const TitleDef* title = TitleDefManager::instance().GetDataByID(id);
    if (!title) return;
    m_TitleValue->SetText(Helpers::Language(title->m_name));
    Helpers::SetTitleSprite(*title, *m_TitleSprite, m_titleAnimation, true);
}

void characterAttributePanel::TitleBtnCallBack() {
    // OpenInstead can give back null, and then no command is sent.
    if (const Ref<IUIPanel> titles = UIManager::instance().OpenInstead("UITitle")) titles->SetCommand("1");
}

void characterAttributePanel::ReducePKValue() {
    // This only sends the request. The number and the button change when MainPlayerPkValueChange
    // arrives.
    if (MainCharacter* self = MainCharacter::instance()) self->RequestReducePKValue();
}
