/*
 * Lists the guild's bosses with the details of the chosen one, and lets the player call or enter
 * it. Enabling the page asks the server for the states and draws at once what is already known;
 * the answers arrive as events that draw it again. The page holds no copy of the states but reads
 * GuildInfo on each drawing and on each touch of the button.
 */
#include "features/guild_boss/copy_page.h"

#include "config/guild_tables.h"
#include "features/bosses/boss_page.h"
#include "features/guild/guild_info.h"
#include "features/guild_boss/copy_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/touch.h"
#include "player/money.h"
#include "ui/choice_list.h"
#include "ui/figure.h"
#include "ui/prop.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

SCRIPT(UICopyFace,
       (m_list, m_rewards, m_model, m_nameValue, m_levelValue, m_fightValue, m_coinValue, m_openLevel, m_kill, m_cost,
        m_beginBtn),
       (BeginCallBack, RuleCallBack))

namespace {
// These numbers arrive in the server's messages, so their order must stay: 0, 1, 2.
enum BossState : int32_t { NotOpened, Open, Defeated };
constexpr int32_t kNotOpened = 900250, kDefeated = 900251, kOpensAt = 900252, kEnter = 900228, kCall = 60103;

GuildInfo& Guild() { return GuildInfo::instance(); }
int32_t StateOf(int32_t boss) {
    const auto found = Guild().m_copyInfo.find(boss);
    // Looking up with find adds no entry for a boss that the server has not named.
    return found == Guild().m_copyInfo.end() ? int32_t{NotOpened} : found->second;
}
// A row's id is also the guild level it needs: at level 3, bosses 1 to 3 are unlocked and 4 is
// locked.
bool IsLocked(const LeagueDef& def) { return Guild().m_level < def.m_id; }
std::string StateText(const LeagueDef& def) {
    const int32_t state = StateOf(def.m_id);
    // The lock goes before the state, so a boss above the guild's level shows when it opens,
    // whatever its state.
    if (IsLocked(def)) return Helpers::Language(kOpensAt, def.m_id);
    if (state == Open) return "[#better]" + Helpers::Language(kEnter) + "[-]";
    return Helpers::Language(state == NotOpened ? kNotOpened : kDefeated);
}
const LeagueDef* Chosen(const ChoiceList& list) {
    return LeagueDefManager::instance().GetDataByID(static_cast<int32_t>(list.Chosen()));
}
}  // namespace

void UICopyFace::Created() {
    m_list->onChosen = Callback(this, &UICopyFace::Refresh);
    Listen(UIEventEnum::Guild_CopyOpen, this, &UICopyFace::Begin);
    Listen(UIEventEnum::Guild_CopyUpdateState, this, &UICopyFace::UpdateState);
    Listen(UIEventEnum::Guild_Ref_Info, this, &UICopyFace::Refresh);
}
void UICopyFace::Enabled() {
    GuildCopyRequests::List();
    m_list->Forget();
    Refresh();
}
void UICopyFace::Begin() {
    // The list may arrive after the player has picked a row; his choice then stays and only the
    // drawing is renewed.
    if (m_list->WaitsForTouch()) m_list->Forget();
    Refresh();
}

void UICopyFace::Refresh() {
    // The listeners are set once in Created, so events can come while the page is inactive.
    // Enabled draws everything anew, so nothing is lost by skipping them.
    if (!IsActive()) return;
    const auto& bosses = LeagueDefManager::instance().data();
    // The first open boss in the table's order is handed to the list below, or 0 when none is
    // open.
    const auto called =
        std::ranges::find(bosses, int32_t{Open}, [](const LeagueDef& def) { return StateOf(def.m_id); });
    m_list->Show<BossLine>(
        bosses, &LeagueDef::m_id,
        [](BossLine& row, const LeagueDef& def) {
            row.Set({.name = Helpers::Language(def.m_copy_monster_name),
                     .level = Format("{0}级", def.m_copy_monster_level),
                     .state = StateText(def),
                     .icon = def.m_copy_monster_icon,
                     .isClosed = IsLocked(def)});
        },
        called == std::ranges::end(bosses) ? 0 : called->m_id);
    if (const LeagueDef* def = Chosen(*m_list)) SetData(*def);
}

void UICopyFace::SetData(const LeagueDef& def) {
    const bool isLocked = IsLocked(def);
    const int32_t state = StateOf(def.m_id);
    m_nameValue->SetText(Helpers::Language(def.m_copy_monster_name));
    m_levelValue->SetText(Format("{0}级", def.m_copy_monster_level));
    m_fightValue->SetText(TableHelper::GetNumberString(def.m_copy_fight));
    m_cost->SetActive(!isLocked);
    // The price is compared with the guild's fund, not with the player's own money.
    m_coinValue->SetText(Money::Price(def.m_copy_needcoin, Guild().m_fund >= def.m_copy_needcoin));
    m_openLevel->SetText(isLocked ? Helpers::Language(kOpensAt, def.m_id) : "");
    m_kill->SetActive(state != NotOpened && state != Open);
    // An open boss can be entered by everybody. One not yet opened offers the call to leaders
    // only, and others just read that it is not open.
    const int32_t verb = state == Open        ? kEnter
                         : state != NotOpened ? kDefeated
                                              : (Guild().checkLeagueLeader() ? kCall : kNotOpened);
    // The boss goes into the upper 32 bits and the text's id into the lower ones: boss 3 with
    // 60103 gives 3 * 2^32 + 60103 = 12884961991.
    Meaning::Set(m_beginBtn->Object(), int64_t{def.m_id} << 32 | verb);
    m_beginBtn->m_label->SetText(Helpers::Language(verb));
    m_beginBtn->SetEnabled(!isLocked);
    Prop::ShowAll(m_rewards, Helpers::BuildPropData(def.m_copy_reward));
    m_model->Show(def.m_copy_monster_modelname);
}

void UICopyFace::BeginCallBack() {
    constexpr int32_t kLeadersOnly = 900227, kIsDefeated = 900231, kPay = 900253;
    const LeagueDef* def = Chosen(*m_list);
    if (!def) return;
    const int32_t id = def->m_id, state = StateOf(id);
    if (state == Open) {
        UIManager::instance().CloseAllUI();
        return GuildCopyRequests::Enter(id);
    }
    if (state != NotOpened) return Helpers::Say(kIsDefeated);
    if (!Guild().checkLeagueLeader()) return Helpers::Say(kLeadersOnly);
    // The answer comes later, so the lambda keeps its own copy of the id and needs neither the
    // page nor the row.
    UIHelper::Ask(Helpers::Language(kPay, def->m_copy_needcoin, Helpers::Language(def->m_copy_monster_name)),
                  [id] { GuildCopyRequests::Call(id); });
}

void UICopyFace::RuleCallBack() {
    constexpr int32_t kRules = 900222;
    // The text has its line breaks written as "/n", which must become real ones.
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Replace(Helpers::Language(kRules), "/n", "\n"));
}
