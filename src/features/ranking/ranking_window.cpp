/*
 * Fills the ranking window: the buttons that choose a list, its rows, the player's own line, and a
 * panel about whoever is selected. Choosing a list or a class goes through Ask, which drops the
 * selection, requests the list from RankingListDataManager and draws what the store holds. The
 * store's Show broadcast comes in through Later, and Refresh draws from the store again. Headings
 * and rows take their columns from the same ColumnsOf, so they stay in step. The selection is kept
 * as a player id and not as a row, so it can outlast a redraw.
 */
#include "features/ranking/ranking_window.h"

#include "config/appearance_tables.h"
#include "features/character/player_requests.h"
#include "features/chat/sms_manager.h"
#include "features/friends/friend_requests.h"
#include "features/guild/guild_info.h"
#include "features/team/team_manager.h"
#include "framework/core/broadcast_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/shown_rows.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/drop_down.h"
#include "platform/widgets/markup.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "ui/ui_button_list.h"
#include "ui/ui_manager.h"
#include "units/player_model.h"
#include "units/unit_records.h"

SCRIPT(RankingButton, (m_type, m_button), ())
SCRIPT(RankingListItem, (m_medal, m_emblem, m_place, m_name, m_vip, m_values, m_select), ())
SCRIPT(RankingList,
       (m_rankings, m_topList, m_titles, m_items, m_myRank, m_none, m_personName, m_personNote, m_person, m_guild,
        m_see, m_figure),
       (RankingListOnClick, TopListOnClick, ItemOnClick, NameOnClick, SeeOnClick))
SCRIPT(UIRankingList, (), ())

namespace {
using Row = RankingListData;

// The value is a plain function pointer, so the lambdas below can't capture anything and have to
// take all they show from the row or from global helpers.
struct Column {
    const char* title;
    std::string (*value)(const Row& row);
};
constexpr Column kCareer{"职业", [](const Row& row) { return Helpers::GetCareer(row.m_career); }};
// What is not known stays empty.
std::string Number(int32_t value) { return value == 0 ? "" : ToText(value); }

constexpr Column kLevel{"等级", [](const Row& row) { return Helpers::GetTransmigrationLevel(row.m_level, true); }};
constexpr Column kFighting{"战力", [](const Row& row) { return Number(row.m_fighting); }};
constexpr Column kGuild{"帮会", [](const Row& row) { return row.m_faction.empty() ? "无" : Literal(row.m_faction); }};

// Behind place and name; what the list goes by stands last.
std::array<Column, 4> ColumnsOf(RankingList_Type type) {
    // Each case gives four columns. Refresh writes their titles to m_titles and Init their values
    // to m_values, both by index, so the two need at least four labels in the same order.
    switch (type) {
        case RankingList_Type::Faction:
            // Guilds have only three values to show. The third column stays without title and
            // text, which keeps the fighting power in the last place.
            return {{{"等级", [](const Row& row) { return Number(row.m_level); }},
                     {"成员",
                      [](const Row& row) {
                          // 12 members of at most 30 read "12/30". A maximum of 0 counts as
                          // unknown and leaves the cell empty.
                          return row.m_maxNumber == 0 ? "" : Format("{0}/{1}", row.m_number, row.m_maxNumber);
                      }},
                     {"", [](const Row&) { return std::string(); }},
                     kFighting}};
        case RankingList_Type::Wing:
            return {
                {kCareer,
                 {"翅膀", [](const Row& row) { return row.m_wingName == 0 ? "" : Helpers::Language(row.m_wingName); }},
                 kFighting,
                 {"翅膀等级", [](const Row& row) { return Number(row.m_wingLv); }}}};
        case RankingList_Type::Money:
            return {{kCareer, kLevel, kFighting, {"财富", [](const Row& row) {
                                                      return TableHelper::GetNumberString(row.m_money);
                                                  }}}};
        case RankingList_Type::Purgatory:
            return {{kCareer, kLevel, kFighting, {"层数", [](const Row& row) { return Number(row.m_purgary); }}}};
        case RankingList_Type::PK:
            return {{kCareer, kLevel, kFighting, {"罪恶值", [](const Row& row) {
                                                      return Format("[#worse]{0}[-]", row.m_pk);
                                                  }}}};
        case RankingList_Type::Level: return {{kCareer, kGuild, kFighting, kLevel}};
        default: return {{kCareer, kGuild, kLevel, kFighting}};
    }
}

// Stands in for the player's row when the list doesn't contain him, built from his local records.
// Fields not named here keep their defaults, and the rank is added by SetMyRank.
RankingListData OwnLine() {
    const PlayerData& player = Helpers::playerData();
    const GamePlayerInfo& self = *player.m_info;
    // An id without a definition gives null. Name and level then become 0, which the wing columns
    // show as empty.
    const WingDef* wing = WingDefManager::instance().GetDataByID(self.m_wings);
    return {.m_playerId = self.m_ID,
            .m_name = self.m_name,
            .m_career = static_cast<Career_Type>(self.m_career),
            .m_fighting = self.m_fightingCapacity,
            .m_level = self.m_level,
            .m_vip = player.m_vipLevel,
            .m_faction = player.m_leagueName,
            .m_money = player.m_bindCoin,
            .m_wingName = wing ? wing->m_name : 0,
            .m_wingLv = wing ? wing->m_level : 0,
            .m_pk = player.m_pkValue};
}
// Without a guild the name field carries a sentence instead. No player id is set, as a guild isn't
// somebody to look at.
RankingListData OwnGuild() {
    const std::string& guild = Helpers::playerData().m_leagueName;
    return {.m_name = guild.empty() ? "没有加入帮会" : guild, .m_level = GuildInfo::instance().m_level};
}
}  // namespace

// Serves the list's rows and the own line alike. The data is copied because the click handlers
// read it later through data(), when the list it came from may have changed.
void RankingListItem::Init(const RankingListData& data, RankingList_Type type) {
    constexpr int32_t kMedals = 3, kVip = 760017;
    m_data = data;
    // Rank 0 means unranked and must not get a medal. Rank 2 takes the sprite RankList_2, and rank
    // 4 takes none.
    const bool hasMedal = data.m_ranking >= 1 && data.m_ranking <= kMedals;
    m_medal->Object().SetActive(hasMedal);
    if (hasMedal) m_medal->SetSprite(Format("RankList_{0}", data.m_ranking));
    m_place->SetText(ToText(data.m_ranking));
    const bool isGuild = type == RankingList_Type::Faction && data.m_level > 0;
    m_emblem->Object().SetActive(isGuild);
    if (isGuild) m_emblem->SetSprite(GuildInfo::EmblemOf(data.m_level));
    m_name->SetText(Literal(data.m_name));
    m_vip->SetText(data.m_vip > 0 ? Helpers::Language(kVip, data.m_vip) : "");
    const auto columns = ColumnsOf(type);
    for (std::size_t i = 0; i < columns.size(); ++i) m_values[i]->SetText(columns[i].value(data));
}

void RankingList::Created() {
    UIPanelControl::Created();
    Listen(RankingListBroadcast::Show, this, &RankingList::Later);
}

void RankingList::Show() {
    UIPanelControl::Show();
    // Buttons of lists that aren't active are hidden. The type and class chosen before are kept,
    // so a window shown again returns to the same list, but Ask clears the selected player.
    for (const Ref<RankingButton>& each : m_rankings) {
        const auto type = static_cast<RankingList_Type>(each->m_type);
        each->Object().SetActive(RankingListDataManager::instance().GetActive(type));
    }
    Ask();
}

// Another list starts with all classes.
void RankingList::RankingListOnClick(SceneObject* button) {
    m_type = static_cast<RankingList_Type>(button->Get<RankingButton>()->m_type);
    m_toptype = RankingTop_Type::All;
    Ask();
}
void RankingList::TopListOnClick() {
    // A negative index, with nothing chosen, counts as the first entry. Refresh uses the value as
    // an index into the entries, so it must not go below 0.
    m_toptype = static_cast<RankingTop_Type>(std::max(m_topList->Index(), 0));
    Ask();
}

void RankingList::Ask() {
    // Cleared before AskForList, because the Refresh in there would look for the old player in the
    // new list. Scrolling to the start comes last, when the rows have been filled.
    m_selected = 0;
    AskForList();
    Helpers::ShowFromStart(m_items[0]->Object());
}
void RankingList::AskForList() {
    // The result doesn't matter here: whether a request went out or not, Refresh draws the state
    // the store is in now.
    RankingListDataManager::instance().Enabled(ListOf(m_type, m_toptype));
    Refresh();
}

// While the list is on its way nothing old is shown in its place.
void RankingList::Refresh() {
    const RankingData& list = *RankingListDataManager::instance().Find(ListOf(m_type, m_toptype));
    // A lost answer is asked for again on the next redraw. This stands before IsOnItsWay is read,
    // so that the drawing below goes by the state after the new request.
    if (list.WasLost()) RankingListDataManager::instance().Enabled(ListOf(m_type, m_toptype));
    for (const Ref<RankingButton>& each : m_rankings) {
        each->m_button->SetQuietly(each->m_type == static_cast<int32_t>(m_type));
    }
    const bool isOfGuilds = m_type == RankingList_Type::Faction;
    m_topList->Object().SetActive(!isOfGuilds);
    // The class number is also the entry's position, so the drop-down's entries must keep the
    // order of RankingTop_Type. The quiet setter matters: a change reported to TopListOnClick
    // would run Ask and end up here again.
    m_topList->SetQuietly(m_topList->Entries()[static_cast<std::size_t>(m_toptype)]);
    const auto columns = ColumnsOf(m_type);
    for (std::size_t i = 0; i < columns.size(); ++i) m_titles[i]->SetText(columns[i].title);
    const bool isOnItsWay = list.IsOnItsWay();
    // While the list is on its way the span is empty and the old rows disappear, though the store
    // still holds them.
    const std::span rows(list.m_list.data(), isOnItsWay ? 0 : list.m_list.size());
    Helpers::ShowRows(m_items, rows, [&](RankingListItem& row, const Row& data) { row.Init(data, m_type); });
    // The empty notice needs an answer that really had no rows; waiting alone doesn't show it.
    m_none->Object().SetActive(rows.empty() && !isOnItsWay);
    SetMyRank(list);
    m_person->SetActive(!isOfGuilds && !isOnItsWay);
    m_guild->Object().SetActive(false);
    m_personName->Object().SetActive(!isOnItsWay);
    m_personNote->Object().SetActive(!isOnItsWay);
    m_see->SetActive(false);
    // Returning here leaves m_selected as it is, so the same player can be found again when the
    // rows arrive.
    if (isOnItsWay) return;
    // The selected player is looked up by id, since his place may have changed: found in the third
    // row, he gives place 2. With nobody selected, or if he has dropped out, the first row is
    // taken. An empty list selects the own line instead.
    const auto chosen = m_selected == 0 ? rows.end() : std::ranges::find(rows, m_selected, &Row::m_playerId);
    const auto place = static_cast<std::size_t>(chosen == rows.end() ? 0 : chosen - rows.begin());
    Select(rows.empty() ? *m_myRank : *m_items[place]);
}

void RankingList::SetMyRank(const RankingData& list) {
    constexpr int32_t kNoGuild = 760019, kUnranked = 760020;
    const bool isOfGuilds = m_type == RankingList_Type::Faction;
    const std::string& guild = Helpers::playerData().m_leagueName;
    // Guilds are matched by name, players by id. A player without a guild must not match, or a row
    // with an empty name would pass for his own.
    const auto own = std::ranges::find_if(list.m_list, [&](const Row& row) {
        return isOfGuilds ? !guild.empty() && row.m_name == guild : row.m_playerId == Helpers::playerInfo().m_ID;
    });
    // The line is a copy, so setting its rank below leaves the stored row untouched.
    RankingListData line = own != list.m_list.end() ? *own : isOfGuilds ? OwnGuild() : OwnLine();
    line.m_ranking = list.m_ranking;
    m_myRank->Init(line, m_type);
    // Init has just written the rank as "0", so this has to come after it to put words in its
    // place.
    if (list.m_ranking == 0) {
        m_myRank->m_place->SetText(Helpers::Language(isOfGuilds && guild.empty() ? kNoGuild : kUnranked));
    }
}

// Rows are compared by address. When the own line is passed, no row of the list matches and all
// their toggles go off.
void RankingList::Select(const RankingListItem& row) {
    for (const auto& each : ShownRows(m_items)) each->m_select->SetQuietly(each.Get() == &row);
    const RankingListData& data = row.data();
    m_selected = data.m_playerId;
    // The button is hidden for the player himself and for rows without a player id, which is what
    // keeps SeeOnClick from asking for id 0.
    m_see->SetActive(m_selected != 0 && m_selected != Helpers::playerInfo().m_ID);
    m_personName->SetText(Literal(data.m_name));
    const bool isOfGuilds = m_type == RankingList_Type::Faction;
    m_personNote->SetText(isOfGuilds ? "" : Literal(data.m_faction));
    m_guild->Object().SetActive(isOfGuilds && data.m_level > 0);
    if (isOfGuilds) m_guild->SetSprite(GuildInfo::FlagOf(data.m_level));
    if (!isOfGuilds) m_figure->SetEquipment(PlayerLook::Of(data.m_playerId, data.m_career, Sex_Type::Male));
}
void RankingList::SeeOnClick() { PlayerRequests::Look(m_selected); }
void RankingList::ItemOnClick(SceneObject* row) { Select(*row->Get<RankingListItem>()); }

void RankingList::NameOnClick(SceneObject* name) {
    constexpr int32_t kWhisper = 10124, kLook = 10125, kFriend = 10126, kTeam = 10127;
    const RankingListItem& row = *name->GetAbove<RankingListItem>();
    // The row is selected in any case; the menu follows only for other players, not for guilds or
    // oneself.
    Select(row);
    const int64_t id = row.data().m_playerId;
    if (m_type == RankingList_Type::Faction || id == Helpers::playerInfo().m_ID) return;
    // The entries hold their own copies of name and id, because the row can be filled with
    // somebody else while the menu is open.
    UIManager::instance().OpenUI<UIButtonList>()->SetButtons(
        {{Helpers::Language(kWhisper), [player = row.data().m_name] { SMSManager::TalkTo(player); }},
         {Helpers::Language(kLook), [id] { PlayerRequests::Look(id); }},
         {Helpers::Language(kFriend), [id] { FriendRequests::Add(id); }},
         {Helpers::Language(kTeam), [id] { TeamManager::instance().InvitePlayer(id); }}},
        row.m_name->Object());
}
