#include "features/guild_boss/copy_page.h"

#include "config/guild_tables.h"
#include "features/guild/guild_info.h"
#include "features/guild/guild_window.h"
#include "features/guild_boss/copy_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "ui/figure.h"
#include "ui/prop.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

SCRIPT(MonsterItem, (m_icon, m_name, m_state, m_lock, m_choose), ())
SCRIPT(UICopyFace,
       (m_monsters, m_rewards, m_model, m_nameValue, m_levelValue, m_fightValue, m_coinValue, m_openLevel, m_kill,
        m_cost, m_beginBtn),
       (Choose, BeginCallBack, RuleCallBack))

namespace {
enum BossState : int32_t { NotOpened, Open, Defeated };
constexpr int32_t kNotOpened = 900250, kDefeated = 900251, kOpensAt = 900252, kEnter = 900228, kCall = 60103;

GuildInfo& Guild() { return GuildInfo::instance(); }
int32_t StateOf(int32_t boss) {
    const auto found = Guild().m_copyInfo.find(boss);
    return found == Guild().m_copyInfo.end() ? int32_t{NotOpened} : found->second;
}
}  // namespace

void MonsterItem::SetData(const LeagueDef& def, bool isChosen) {
    const bool isLocked = Guild().m_level < def.m_id;
    const int32_t state = StateOf(def.m_id);
    m_level = def.m_id;
    m_icon->SetSprite(def.m_copy_monster_icon);
    m_icon->SetGray(isLocked);
    m_lock->SetActive(isLocked);
    m_name->SetText(Helpers::Language(def.m_copy_monster_name));
    m_state->SetText(isLocked             ? Helpers::Language(kOpensAt, def.m_id)
                     : state == NotOpened ? Helpers::Language(kNotOpened)
                     : state == Open      ? "[7BE08A]" + Helpers::Language(kEnter) + "[-]"
                                          : Helpers::Language(kDefeated));
    m_choose->SetQuietly(isChosen);
}

void UICopyFace::Created() {
    Listen(UIEventEnum::Guild_CopyOpen, this, &UICopyFace::Refresh);
    Listen(UIEventEnum::Guild_CopyUpdateState, this, &UICopyFace::UpdateState);
    Listen(UIEventEnum::Guild_Ref_Info, this, &UICopyFace::Refresh);
}
void UICopyFace::Enabled() {
    GuildCopyRequests::List();
    m_currentbossid = 1;
    Refresh();
}

void UICopyFace::Refresh() {
    if (!IsActive()) return;
    Helpers::ShowRows(m_monsters, LeagueDefManager::instance().data(), [this](MonsterItem& row, const LeagueDef& def) {
        row.SetData(def, def.m_id == m_currentbossid);
    });
    if (const LeagueDef* def = LeagueDefManager::instance().GetDataByID(m_currentbossid)) SetData(*def);
}
void UICopyFace::Choose(SceneObject* row) {
    m_currentbossid = row->Get<MonsterItem>()->m_level;
    Refresh();
}

void UICopyFace::SetData(const LeagueDef& def) {
    const bool isLocked = Guild().m_level < def.m_id;
    const int32_t state = StateOf(def.m_id);
    m_nameValue->SetText(Helpers::Language(def.m_copy_monster_name));
    m_levelValue->SetText(Format("{0}级", def.m_copy_monster_level));
    m_fightValue->SetText(TableHelper::GetNumberString(def.m_copy_fight));
    m_cost->SetActive(!isLocked);
    m_coinValue->SetText(Money::Price(def.m_copy_needcoin, Guild().m_fund >= def.m_copy_needcoin));
    m_openLevel->SetText(isLocked ? Helpers::Language(kOpensAt, def.m_id) : "");
    m_kill->SetActive(state != NotOpened && state != Open);
    const int32_t verb = state == Open        ? kEnter
                         : state != NotOpened ? kDefeated
                                              : (Guild().checkLeagueLeader() ? kCall : kNotOpened);
    m_beginBtn->m_label->SetText(Helpers::Language(verb));
    m_beginBtn->SetEnabled(!isLocked);
    Prop::ShowAll(m_rewards, Helpers::BuildPropData(def.m_copy_reward));
    m_model->Show(def.m_copy_monster_modelname);
}

void UICopyFace::BeginCallBack() {
    constexpr int32_t kLeadersOnly = 900227, kIsDefeated = 900231, kPay = 900253;
    const int32_t id = m_currentbossid;
    const LeagueDef* def = LeagueDefManager::instance().GetDataByID(id);
    const int32_t state = StateOf(id);
    if (!def) return;
    if (state == Open) {
        UIManager::instance().CloseUI<UIGuild>(PanelShowStyle::CenterScaleBigNomal);
        return GuildCopyRequests::Enter(id);
    }
    if (state != NotOpened) return Helpers::Say(kIsDefeated);
    if (!Guild().checkLeagueLeader()) return Helpers::Say(kLeadersOnly);
    UIHelper::Ask(Helpers::Language(kPay, def->m_copy_needcoin), [id] { GuildCopyRequests::Call(id); });
}

void UICopyFace::RuleCallBack() {
    constexpr int32_t kRules = 900222;
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Replace(Helpers::Language(kRules), "/n", "\n"));
}
