/*
 * Fills the guild's summary and its flag from the shared GuildInfo. The summary is redrawn when it
 * is enabled and on three guild events, and the flag when it is enabled and on one of them. One
 * button both opens the announcement for writing and saves it, with m_isEditing telling which
 * comes next. A saved text goes into GuildInfo first and then to the server, so the page can show
 * it at once.
 */
#include "features/guild/info_page.h"

#include "config/guild_tables.h"
#include "config/settings.h"
#include "config/skill_tables.h"
#include "features/guild/guild_info.h"
#include "features/guild/guild_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/markup.h"
#include "ui/figure.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"

SCRIPT(UIGuildInfoFace,
       (m_guildName, m_leaderName, m_member, m_fight, m_ranking, m_post, m_contribution, m_totalContribution,
        m_announcement, m_level, m_fund, m_upBtn, m_noticeBtn, m_input),
       (UpBtnCallBack, HelpBtnCallBack, OnClick))
SCRIPT(GuildFlag, (m_model, m_flagLab, m_attributes, m_values), ())

namespace {
GuildInfo& Guild() { return GuildInfo::instance(); }
}  // namespace

void UIGuildInfoFace::Created() {
    Listen(UIEventEnum::Guild_Ref_Info, this, &UIGuildInfoFace::RefInfo);
    Listen(UIEventEnum::Guild_TaskInfo, this, &UIGuildInfoFace::RefInfo);
    Listen(UIEventEnum::Guild_Ref_Member, this, &UIGuildInfoFace::RefInfo);
}
void UIGuildInfoFace::Enabled() {
    // A page that opens again starts out of editing, whatever it was doing when it was left.
    Edit(false);
    RefInfo();
}

void UIGuildInfoFace::RefInfo() {
    const GuildInfo& guild = Guild();
    m_guildName->SetText(Literal(guild.m_name));
    m_leaderName->SetText(Literal(guild.m_leaderName));
    m_member->SetText(Format("{0}/{1}", guild.m_count, guild.m_maxCount));
    m_fight->SetText(ToText(guild.m_fight));
    // Ranks start at 1; anything lower is shown as not ranked.
    m_ranking->SetText(guild.m_rank < 1 ? "未上榜" : ToText(guild.m_rank));
    m_post->SetText(GuildInfo::RoleName(guild.m_role));
    m_contribution->SetText(ToText(guild.m_roleDevote));
    m_totalContribution->SetText(ToText(guild.m_roleTotalDevote));
    m_level->SetSprite(GuildInfo::FlagOf(guild.m_level));
    m_noticeBtn->Object().SetActive(guild.checkLeagueLeader());
    // Whoever loses the right while writing is put back to the plain announcement, since his
    // button has just gone.
    if (!guild.checkLeagueLeader()) Edit(false);
    m_announcement->SetText(Literal(guild.m_announcement));
    ShowFund();
}

void UIGuildInfoFace::ShowFund() {
    const GuildInfo& guild = Guild();
    const LeagueDef* level = LeagueDefManager::instance().GetDataByID(guild.m_level);
    // The highest level is the one with no row after it in the table.
    const bool isHighest = !LeagueDefManager::instance().GetDataByID(guild.m_level + 1);
    const int32_t need = level && !isHighest ? level->m_level_up_fund : 0;
    // An unknown level gives an empty bar, and one with nothing more to pay for gives a full one.
    // Otherwise it is the share of the price: 300 of 400 gives 0.75, and 500 of 400 is held at 1.
    // The casts keep the division from dropping the fraction.
    m_fund->SetQuietly(!level     ? 0.0f
                       : need > 0 ? std::min(static_cast<float>(guild.m_fund) / static_cast<float>(need), 1.0f)
                                  : 1.0f);
    m_fund->Object().Find("Label")->Get<Label>()->SetText(!level     ? "0"
                                                          : need > 0 ? Format("{0}/{1}", guild.m_fund, need)
                                                                     : ToText(guild.m_fund));
    Meaning::Set(m_upBtn->Object(), guild.m_level);  // the next one has another price
    // The test for a price above zero also hides the button at the highest level and for an
    // unknown one.
    m_upBtn->Object().SetActive(guild.checkLeagueLeader() && need > 0 && guild.m_fund >= need);
}

void UIGuildInfoFace::UpBtnCallBack() { GuildRequests::LevelUp(); }
void UIGuildInfoFace::HelpBtnCallBack() {
    constexpr int32_t kRules = 302400001;
    // The text holds a slash and an n where a line ends, which become real line breaks here.
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Replace(Helpers::Language(kRules), "/n", "\n"));
}

// ---- The announcement

void UIGuildInfoFace::Edit(bool isEditing) {
    constexpr int32_t kEdit = 302400004, kSave = 302400005;
    m_isEditing = isEditing;
    m_announcement->Object().SetActive(!isEditing);
    m_input->Object().SetActive(isEditing);
    // The label names what the next click does: save while editing, edit otherwise.
    m_noticeBtn->m_label->SetText(Helpers::Language(isEditing ? kSave : kEdit));
}

void UIGuildInfoFace::OnClick() {
    // The right is checked on each click, as it may be gone since the button was drawn. A refused
    // click also ends the editing, and nothing is sent.
    if (Guild().IsRefusedToMembers()) return Edit(false);
    // An unchanged text sends no request and just closes the field.
    if (m_isEditing && m_input->Value() != Guild().m_announcement) {
        Guild().m_announcement = m_input->Value();  // no answer comes
        GuildRequests::Announce(Guild().m_announcement);
        RefInfo();
    }
    // The field takes the stored text before the faces change places, so writing begins with the
    // current announcement.
    m_input->SetQuietly(Guild().m_announcement);
    Edit(!m_isEditing);
}

// ---- The flag

void GuildFlag::Created() { Listen(UIEventEnum::Guild_Ref_Info, this, &GuildFlag::Refresh); }

// The setting holds a model for each level, and a buff as the second number of each entry.
void GuildFlag::Refresh() {
    constexpr int32_t kLevel = 303701010;
    const ConstDefineDefManager& settings = ConstDefineDefManager::instance();
    // Flags count from 1 and the lists from 0: flag 3 reads index 2. Zero or less is taken as flag
    // 1, which also keeps the unsigned index from wrapping round.
    const auto place = static_cast<std::size_t>(std::max(Guild().m_flag, 1) - 1);
    const std::vector<std::string> models = Split(settings.GetConstString(ConstDefine::GuildFlag), ';');
    const std::vector<std::vector<int32_t>> buffs = settings.GetConstListIntArray(ConstDefine::GuildFlag);
    m_flagLab->SetText(Helpers::Language(kLevel, Helpers::GetNumChinese(static_cast<int32_t>(place) + 1)));
    m_model->Show(place < models.size() ? models[place] : "");
    std::string names, values;
    // The two lists may differ in length, so the buff has its own range check, and its entry needs
    // a second number to read.
    const bool isKnown = place < buffs.size() && buffs[place].size() > 1;
    if (const BuffDef* buff = isKnown ? BuffDefManager::instance().GetDataByID(buffs[place][1]) : nullptr) {
        // Names and values go into two separate labels. They match only by order, the first type
        // beside the first power, so the two fields of a buff must list them alike.
        for (const int32_t type : Helpers::NormalDecodeToInt(buff->m_type))
            names += Helpers::GetBuffTypeStr(type) + "\n";
        for (const std::string& power : Split(buff->m_power, ';')) values += "+" + power + "\n";
    }
    m_attributes->SetText(names);
    m_values->SetText(values);
}
