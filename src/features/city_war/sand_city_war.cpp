/*
 * Shows the running war in the tracker: the time left, the statues with their holders, and the
 * guilds' scores. It keeps no state of the war; on opening and at each of the two events it reads
 * SandCityManager and the activity's data afresh. A statue's index in that data ties everything
 * together: it picks the row and the text to show, and on a touch it leads back to the statue's
 * place.
 */
#include "features/city_war/sand_city_war.h"

#include "combat/auto_realize.h"
#include "features/city_war/sand_city_manager.h"
#include "features/guild/guild_info.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/markup.h"
#include "ui/value_parts.h"

SCRIPT(SandStatueRow, (m_name, m_index), ())
SCRIPT(SandScoreRow, (m_rank, m_guild, m_score), ())
SCRIPT(SandCityWar, (m_countdown, m_honour, m_scores, m_nowScore, m_nowRank), (FindHonourPath))
static const MapGoal s_goal{"SandCityWar", {Map_Type::SandCityWar}};

namespace {
constexpr int32_t kUnranked = 100501009;
}

void SandCityWar::Created() {
    Listen(UIEventEnum::SandCityWarUpdateInfo, this, &SandCityWar::SandCityWarUpdateInfo);
    Listen(UIEventEnum::SandCityWar, this, &SandCityWar::UpdateScoreInfo);
}
void SandCityWar::Open() {
    TargetBase::Open();
    const auto data = SandCityManager::m_Data();
    if (!data) return;
    m_countdown->Until(data->endTime());
    // Events tell just of changes, so what was known before the opening is drawn here.
    for (const SandStatue& statue : data->statues) SandCityWarUpdateInfo(statue.id);
    UpdateScoreInfo();
}

void SandCityWar::SandCityWarUpdateInfo(int32_t id) {
    constexpr int32_t kStatues = 901300, kNobody = 901303;
    const auto data = SandCityManager::m_Data();
    if (!data) return;
    const auto statue = std::ranges::find(data->statues, id, &SandStatue::id);
    const auto index = static_cast<std::size_t>(statue - data->statues.begin());
    // Covers an unknown id as well as a layout with fewer rows than statues.
    if (statue == data->statues.end() || index >= m_honour.size()) return;
    const std::string holder = statue->league_name.empty() ? Helpers::Language(kNobody) : Literal(statue->league_name);
    // Each statue has a text of its own: index 0 uses 901300 and index 2 uses 901302, right before
    // the one for nobody.
    m_honour[index]->m_name->SetText(Helpers::Language(kStatues + static_cast<int32_t>(index), index, holder));
}

void SandCityWar::UpdateScoreInfo() {
    const int64_t own = GuildInfo::instance().Leagueid();
    const auto& scores = SandCityManager::instance().ScoreInfo;
    Helpers::ShowRows(m_scores, scores, [own](SandScoreRow& row, const BastionScore& guild) {
        // Both colours are set, since a row may show another guild after the next update.
        for (const Ref<Label>& label : {row.m_rank, row.m_guild, row.m_score})
            label->SetColor(Look::Named(guild.league_id == own ? "jade" : "paper"));
        row.m_rank->SetText(ToText(guild.rank));
        row.m_guild->SetText(Literal(guild.rankname));
        row.m_score->SetText(ToText(guild.score));
    });
    const auto mine = std::ranges::find(scores, own, &BastionScore::league_id);
    const bool isThere = mine != scores.end();
    // Without an entry for his guild there is a bare 0, with one the score against the goal, such
    // as 120/2000.
    m_nowScore->SetText(isThere ? Format("{0}/{1}", mine->score, SandCityManager::WonScore()) : "0");
    m_nowRank->SetText(isThere && mine->rank != 0 ? ToText(mine->rank) : Helpers::Language(kUnranked));
}

void SandCityWar::FindHonourPath(SceneObject* row) {
    const auto data = SandCityManager::m_Data();
    const auto index = static_cast<std::size_t>(row->Get<SandStatueRow>()->m_index);
    if (!data || index >= data->statues.size()) return;
    const auto& statue = data->statues[index];
    // Carries the statue's id along with its place.
    AutoRealize::instance().Send({{0, statue.pos}, {}, ShoesUse_Type::Monster, statue.id});
}
