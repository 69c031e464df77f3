/*
 * Shows one wave of the guild's purgatory at a time and sends the player's wish for more strength
 * or for the start of a run. What is on show lives in GuildPurgatoryManager, not in the page: the
 * arrows change m_showWave there and then redraw. Refresh draws from that state on opening and
 * whenever Guild_Purgatory_Reflush comes, while the tips and the special rewards are set on
 * opening only.
 */
#include "features/guild_boss/purgatory_page.h"

#include "config/boss_tables.h"
#include "config/monster_tables.h"
#include "features/guild_boss/purgatory.h"
#include "features/team/team_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/touch.h"
#include "player/money.h"
#include "ui/figure.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(UIGuildPurgatory,
       (m_monster, m_monsterLayer, m_bossName, m_needFight, m_fightUp, m_cost, m_surplus, m_tips, m_specialTime,
        m_leftBtn, m_rightBtn, m_promote, m_price, m_baseReward, m_specialRewards),
       (Left, Right, FightUp, Begin))

namespace {
GuildPurgatoryManager& Manager() { return GuildPurgatoryManager::instance(); }

// The first of a wave's monsters leads it.
const MonsterPropertyDef* BossOf(const Guild_purgatoryDef& wave) {
    const auto monsters = TableHelper::GetListIntArray(wave.m_monster);
    // Each group starts with a monster's id, so [0][0] is the first group's monster. An empty list
    // gives null, which Refresh shows as no name and no figure.
    return monsters.empty() ? nullptr : MonsterPropertyDefManager::instance().GetDataByID(monsters[0][0]);
}
}  // namespace

void UIGuildPurgatory::Created() { Listen(UIEventEnum::Guild_Purgatory_Reflush, this, &UIGuildPurgatory::Refresh); }
void UIGuildPurgatory::Enabled() {
    constexpr int32_t kRules = 400004004, kWithin = 800001741;
    GuildPurgatoryManager::RequestGuildPurgatoryInfo();  // a new day brings new tries
    m_tips->SetText(Replace(Helpers::Language(kRules, GuildPurgatoryManager::maxWave()), "/n", "\n"));
    // The argument is a running time in seconds, as the practice Tick also passes it: this asks
    // what a run of one second would earn.
    const auto* special = GuildPurgatoryManager::GetSpecialAwardWithEndTime(1);
    m_specialTime->SetText(special ? Helpers::Language(kWithin, special->m_time) : "");
    Prop::ShowAll(m_specialRewards, Helpers::BuildPropData(special ? special->m_specialReward : ""));
    Refresh();
}

void UIGuildPurgatory::Refresh() {
    constexpr int32_t kStronger = 10029, kWave = 400004006;
    const int32_t wave = Manager().m_showWave, bought = Manager().m_spendPromote;
    const bool isStrongest = Manager().isMaxPlus();
    // Price and bonus belong to the purchase still to come: with 2 bought, GetSpend(3) is shown.
    // At the top there is no next one, so the strength already reached stays on show and the price
    // is hidden.
    const GuildPurgatoryManager::Spend next = GuildPurgatoryManager::GetSpend(isStrongest ? bought : bought + 1);
    m_fightUp->SetText(Helpers::Language(kStronger, next.plus));
    m_price->SetActive(!isStrongest);
    Meaning::Set(*m_promote, next.cost);
    m_cost->SetText(Money::Price(Currency_Type::Shoe_Type, next.cost));
    m_surplus->SetText(ToText(std::max(Manager().m_surplus, 0)));
    m_monsterLayer->SetText(Helpers::Language(kWave, wave));
    m_leftBtn->SetActive(wave > 1);
    m_rightBtn->SetActive(wave < GuildPurgatoryManager::maxWave());
    const Guild_purgatoryDef* def = GuildPurgatoryManager::Get(wave);
    // The texts and arrows above need no table row. The boss, his strength and the rewards do, and
    // keep what they showed if the wave has none.
    if (!def) return;
    const MonsterPropertyDef* boss = BossOf(*def);
    m_needFight->SetText(TableHelper::GetNumberString(def->m_fighting));
    m_bossName->SetText(boss ? boss->m_name : "");
    m_monster->Show(boss ? boss->m_body_id : "");
    Prop::ShowAll(m_baseReward, Helpers::BuildPropData(def->m_items));
}

void UIGuildPurgatory::ShowWave(int32_t step) {
    // std::clamp needs an upper bound no lower than the lower one, so a maxWave of 0 counts as 1.
    // On wave 1 a step of -1 stays at 1.
    Manager().m_showWave = std::clamp(Manager().m_showWave + step, 1, std::max(GuildPurgatoryManager::maxWave(), 1));
    Refresh();
}

void UIGuildPurgatory::FightUp() {
    constexpr int32_t kStrongest = 10042;
    if (!Manager().m_isInit) return;
    if (Manager().isMaxPlus()) return Helpers::Say(kStrongest);
    GuildPurgatoryManager::RequestFightUp();
}

void UIGuildPurgatory::Begin() {
    constexpr int32_t kNeedsTeam = 400004007, kLeaderLeads = 400004013, kTooFew = 400004011, kReady = 400004019;
    const TeamManager& team = TeamManager::instance();
    if (!Manager().m_isInit) return;
    if (team.m_teamID < 1) return Helpers::Say(kNeedsTeam);
    // A team's leader alone may begin, and the next check wants at least two members, himself
    // included if the list holds him.
    if (team.m_leaderID != Helpers::playerInfo().m_ID) return Helpers::Say(kLeaderLeads);
    if (team.GetMemberList().size() < 2) return Helpers::Say(kTooFew);
    UIHelper::Ask(Helpers::Language(kReady), [] {
        // The lambda captures nothing, so it does not depend on the page that is closed here
        // before the request goes out.
        UIManager::instance().CloseAllUI();
        GuildPurgatoryManager::RequestBeginGuildPrugatory();
    });
}
