/*
 * Shows a ranking of those who charged or spent most: the player's own rank and total, a countdown
 * to the time the prizes can be taken, and a row for each prize. Init ties the countdown to
 * Refresh, so the rows change by themselves when that time comes. Frame keeps asking the server
 * for news, and a click on a row ends in Touch, which checks again before it claims.
 */
#include "features/gold_ranking/gold_ranking_page.h"

#include "features/activities/activity_requests.h"
#include "features/gold_ranking/gold_ranking_activity.h"
#include "framework/helpers/helpers.h"
#include "platform/objects/clock.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/button_parts.h"
#include "ui/goal_row.h"
#include "ui/value_parts.h"

SCRIPT(GoldRankingActivityPanel, (m_rank, m_own, m_claim, m_over, m_prizes), ())
static const ActivityPage s_page{"GoldRankingPage",
                                 {Activity_Type::TotalPayRanking, Activity_Type::TotalExpendRanking}};

void GoldRankingActivityPanel::Init(const std::shared_ptr<ActivityDataBase>& shown) {
    ActivityPanelBase::Init(shown);
    m_sinceNews = 0;
    m_claim->Until(data<GoldRankingActivityData>().ClaimTime(), {this, &GoldRankingActivityPanel::Refresh});
}

// The standings change until they count: then the server has enough to do.
void GoldRankingActivityPanel::Frame() {
    constexpr float kEvery = 15;
    constexpr int64_t kQuiet = 300;
    // The counter is reset even when nothing is sent, so after the quiet stretch the first request
    // can come up to 15 seconds past the claim time.
    if ((m_sinceNews += Clock::Delta()) < kEvery) return;
    m_sinceNews = 0;
    const auto& ranking = data<GoldRankingActivityData>();
    const int64_t left = ranking.ClaimTime() - Helpers::serverTime();
    // With 301 seconds left it still asks, with 300 to 1 left it does not, and from 0 on it asks
    // again.
    if (left <= 0 || left > kQuiet) ranking.RequestGetActivityRankInfo();
}

void GoldRankingActivityPanel::Refresh() {
    constexpr int32_t kUnranked = 306300021;
    ActivityPanelBase::Refresh();
    const auto& ranking = data<GoldRankingActivityData>();
    m_rank->SetText(ranking.rank() < 1 ? Helpers::Language(kUnranked) : ToText(ranking.rank()));
    m_own->SetText(Helpers::Language(ranking.IsForCharging() ? 306300011 : 306300012, ranking.count()));
    const bool isOver = ranking.IsDecided();
    m_claim->Object().SetActive(!isOver);
    m_over->SetActive(isOver);
    Helpers::ShowRows(m_prizes, ranking.prize(), &PrizeData::id,
                      [this](GoalRow& row, const PrizeData& prize) { Fill(row, prize); });
}

void GoldRankingActivityPanel::Fill(GoalRow& row, const PrizeData& prize) {
    constexpr int32_t kPlace = 306300001, kPlaces = 306300002, kForAll = 306300007, kNotYet = 306300013;
    const auto& ranking = data<GoldRankingActivityData>();
    // The place alone is not enough: until the claim time even his own row stays Open.
    const bool mayClaim = ranking.IsHis(prize) && ranking.IsDecided();
    // Bounds 4 and 10 give a range, 3 and 3 a single place, and 0 and 0 the prize for everybody.
    const std::string place = prize.param1() != prize.param2()
                                  ? Helpers::Language(kPlaces, prize.param1(), prize.param2())
                              : prize.param1() == 0 ? Helpers::Language(kForAll)
                                                    : Helpers::Language(kPlace, prize.param1());
    row.Show(place, 0, 0, prize.props(),
             !mayClaim           ? GoalRow::State::Open
             : ranking.IsTaken() ? GoalRow::State::Taken
                                 : GoalRow::State::Reached);
    row.SetNote(ranking.Note(prize));
    row.m_take->SetEnabled(!ranking.IsAsked(prize));
    row.m_go->m_label->SetText(Helpers::Language(kNotYet));
    Need(row.m_go->Object().Get<ScaleButton>()).Show(false);  // it still says why
    // The index is captured and not the prize, because the click comes later and Touch then looks
    // the prize up anew.
    row.onClick = {this, [this, index = prize.prizeIndex()] { Touch(index); }};
}
void GoldRankingActivityPanel::Touch(int32_t prizeIndex) {
    constexpr int32_t kTooEarly = 306300016, kUnranked = 306300021;
    const auto& ranking = data<GoldRankingActivityData>();
    // Time is checked before place, as the standings can still move until then; nothing is sent
    // unless both hold.
    if (!ranking.IsDecided()) return Helpers::Say(kTooEarly);
    const auto prize = ranking.GetActivityPrizeData(prizeIndex);
    if (!prize || !ranking.IsHis(*prize)) return Helpers::Say(kUnranked);
    ActivityRequests::Claim(activityId(), prizeIndex);
}
