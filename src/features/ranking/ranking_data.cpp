/*
 * Keeps the ranking lists and gathers their pages. Enabled marks a list as asked for and sends the
 * request; the first answer sets the length and asks for the remaining pages, and each of those is
 * put in its place. Finish then clears the mark and raises the broadcast. Old rows stay readable
 * until new ones overwrite them.
 */
#include "features/ranking/ranking_data.h"

#include "features/ranking/ranking_requests.h"
#include "framework/core/broadcast_events.h"
#include "game/session_order.h"

// Leaving the role renews the manager, so one role's lists don't reach the next.
static const Step s_leaveRole{LeaveRole::RankingListDataManager, &RankingListDataManager::Renew};

// The enum value itself is the index, which leaves unused places between the lists.
RankingListDataManager::RankingListDataManager() : m_data(static_cast<std::size_t>(RankingList_Type::PKT) + 1) {
    using enum RankingList_Type;
    for (const RankingList_Type type : {Fighting, Level, Wing, Faction, Money, Purgatory}) SetActive(type, true);
}

RankingData* RankingListDataManager::Find(RankingList_Type type) {
    // A negative type turns into a huge index and is refused like any other unknown one.
    const auto index = static_cast<std::size_t>(type);
    return index == 0 || index >= m_data.size() ? nullptr : &m_data[index];
}
void RankingListDataManager::SetActive(RankingList_Type type, bool active) {
    if (RankingData* list = Find(type)) list->m_active = active;
}
bool RankingListDataManager::GetActive(RankingList_Type type) {
    const RankingData* list = Find(type);
    return list && list->m_active;
}

bool RankingListDataManager::Enabled(RankingList_Type type) {
    RankingData* list = Find(type);
    if (!list || list->IsOnItsWay()) return false;
    list->m_asked.emplace();
    RankingRequests::Open(type);
    return true;
}

void RankingListDataManager::Put(RankingData& list, std::vector<RankingListData> rows, std::size_t first) {
    for (std::size_t i = 0; i < rows.size(); ++i) {
        if (first + i < list.m_list.size()) {
            list.m_list[first + i] = std::move(rows[i]);
        } else {
            list.m_list.push_back(std::move(rows[i]));
        }
    }
}
void RankingListDataManager::Finish(RankingData& list) {
    list.m_asked.reset();
    Raise(RankingListBroadcast::Show);
}

void RankingListDataManager::Update(RankingList_Type type, std::vector<RankingListData> rows, int32_t ranking,
                                    int32_t all) {
    RankingData* list = Find(type);
    if (!list) return;
    list->m_number = std::clamp(all, 0, MaxNumber);
    list->m_ranking = ranking;
    // With 20 rows of 45, (45 + 19) / 20 gives 3 pages. With 75 the number is first cut to 60,
    // again 3 pages.
    const int32_t pages = std::ssize(rows) >= all ? 1 : (list->m_number + PerPageNumber - 1) / PerPageNumber;
    // Who is no longer on it goes.
    const std::size_t most = pages <= 1 ? rows.size() : static_cast<std::size_t>(list->m_number);
    if (list->m_list.size() > most) list->m_list.resize(most);
    Put(*list, std::move(rows), 0);
    if (pages <= 1) return Finish(*list);
    for (int32_t page = 2; page <= pages; ++page) RankingRequests::Flip(type, page);
}

void RankingListDataManager::Update(RankingList_Type type, std::vector<RankingListData> rows, int32_t page) {
    RankingData* list = Find(type);
    if (!list || page < 1 || page > MaxNumber / PerPageNumber) return;
    // Page 3 starts at row 40. Put appends what lies beyond the end, so a list that grows needs
    // its pages in order.
    Put(*list, std::move(rows), static_cast<std::size_t>((page - 1) * PerPageNumber));
    if (std::ssize(list->m_list) >= std::min(PerPageNumber, list->m_number)) Finish(*list);
}
