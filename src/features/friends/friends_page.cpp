/*
 * Shows one of the four social lists at a time, with a row for each player, a larger view of the
 * chosen one and a menu of what can be done with him. Choosing a tab stores it both in the page
 * and in FriendManager, then fills the rows from FriendManager::Of. Buttons send requests and
 * leave the lists untouched; the rows follow when the server's answer changes a list and its event
 * reaches the page. Questions and menus outlive the click that opened them, so their callbacks
 * carry copies of ids and names.
 */
#include "features/friends/friends_page.h"

#include "features/character/player_requests.h"
#include "features/chat/sms_manager.h"
#include "features/friends/friend_requests.h"
#include "features/friends/player_face.h"
#include "features/function_bar/flight.h"
#include "features/prompts/new_tips.h"
#include "features/team/team_manager.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/shown_rows.h"
#include "game/red_dots.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/markup.h"
#include "ui/ui_button_list.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

SCRIPT(FriendItem, (m_face, m_online, m_chat, m_agree, m_refuse, m_revenge, m_select),
       (SeeOnClick, PrivateChatOnClick, AgreeOnClick, RefuseOnClick, OnRevengeClick))
SCRIPT(AddFriend, (m_input), (Open, CancelOnClick, NameChange, SureOnClick))
SCRIPT(Friend,
       (m_options, m_items, m_countCaption, m_count, m_none, m_person, m_addFriend, m_newFriend, m_agreeAll,
        m_refuseAll, m_refresh),
       (OptionOnClick, ItemOnClick, AgreeOnClick, RefuseOnClick, RefreshOnClick))

namespace {
constexpr int32_t kRevengeOrder = 40000013;

FriendManager& Lists() { return FriendManager::instance(); }

// Takes the id out of data, because the answer may come after the entry has moved or vanished from
// the list.
void AskToDelete(const FriendData& data) {
    constexpr int32_t kQuestion = 80025;
    UIHelper::Ask(Helpers::Language(kQuestion, Literal(data.m_name)),
                  [id = data.m_friendId] { FriendRequests::Delete(id); });
}
void AskToForget(int64_t enemy) {
    constexpr int32_t kQuestion = 10063;
    UIHelper::Ask(Helpers::Language(kQuestion), [enemy] { FriendRequests::DeleteEnemy(enemy); });
}

void OfferRevengeOrders() {
    constexpr int32_t kQuestion = 900248;
    UIHelper::Ask(Helpers::Language(kQuestion), [] { UIManager::instance().OpenInstead("UIMall"); });
}
// Runs after the player has said yes, so the enemy is looked up anew and teleporting is tested a
// second time. The checks go from what he can mend himself, buying an order, to whether the enemy
// can be reached at all. The request, the report and the closing of the windows come last, once
// nothing stands in the way.
void Avenge(int64_t enemy) {
    constexpr int32_t kAway = 10062;
    const FriendData* data = FriendManager::Get(Lists().enemydata(), enemy);
    if (!data || Helpers::RestrictTeleport()) return;  // he may be elsewhere by now
    if (Helpers::GetPileNumber(kRevengeOrder) == 0) return OfferRevengeOrders();
    if (!data->IsOnline()) return Helpers::Say(kAway);
    if (!Flight::HasRing()) return;  // the order would be lost
    FriendRequests::Revenge(enemy);
    Raise(ReportEventEnum::UseItem, "复仇令", 1);
    UIManager::instance().CloseAllUI();
}
}  // namespace

// ---- A row

void FriendItem::Init(Friend_Option_Type tab, const FriendData& data) {
    constexpr int32_t kOnline = 10054, kOffline = 10055;
    m_id = data.m_friendId;
    m_player = data.m_name;
    // The tab decides which buttons a row has: chat for friends and people nearby, both answers
    // for applications, revenge for enemies.
    m_chat->SetActive(tab == Friend_Option_Type::Friend || tab == Friend_Option_Type::Nearby);
    m_agree->SetActive(tab == Friend_Option_Type::Validate);
    m_refuse->SetActive(tab == Friend_Option_Type::Validate);
    m_revenge->SetActive(tab == Friend_Option_Type::Enemy);
    m_face->Show(data);
    m_online->SetText(data.IsOnline() ? "[#better]" + Helpers::Language(kOnline) : Helpers::Language(kOffline));
}

void FriendItem::SeeOnClick() { PlayerRequests::Look(m_id); }
void FriendItem::PrivateChatOnClick() { SMSManager::TalkTo(m_player); }
// The row stays until the server's reply takes the application out of the list.
void FriendItem::AgreeOnClick() { FriendRequests::Respond(m_id, Friend_Apply_Respond_Type::Agree); }
void FriendItem::RefuseOnClick() { FriendRequests::Respond(m_id, Friend_Apply_Respond_Type::Refuse); }
void FriendItem::OnRevengeClick() {
    constexpr int32_t kQuestion = 10059;
    if (Helpers::RestrictTeleport()) return;
    // The text marks its line breaks with a slash and an n, which are turned into real ones. The
    // name is put in afterwards, so that a "/n" inside it stays as it is.
    const std::string question = Replace(Helpers::Language(kQuestion), "/n", "\n");
    // Copies the id instead of reading it from the row later, since Init may give this row to
    // another player while the question is open.
    UIHelper::Ask(Format(question, Literal(m_player)), [id = m_id] { Avenge(id); });
}

// ---- A new friend

void AddFriend::Open() { Object().SetActive(true); }
void AddFriend::CancelOnClick() { Object().SetActive(false); }
void AddFriend::NameChange() { UIHelper::KeepNameShort(*m_input); }
// Closes without waiting for the answer; whether the name was found is told when the reply
// arrives.
void AddFriend::SureOnClick() {
    FriendRequests::AddByName(m_input->Value());
    CancelOnClick();
}

// ---- The page

void Friend::Created() {
    Listen(UIEventEnum::FriendInit, this, &Friend::Later);
    Listen(UIEventEnum::FriendAdd, this, &Friend::ListChanged);
    Listen(UIEventEnum::FriendDelete, this, &Friend::ListChanged);
    Listen(UIEventEnum::FriendUpdate, this, &Friend::UpdateFriend);
    // The countdown is made once and stopped at once. It rests until RefreshOnClick sets it to
    // work.
    m_refreshCount = TimeTaskManager::instance().AddTask({this, &Friend::UpdateRefreshBtn}, 0, 1);
    m_refreshCount->Stop();
}
// The task calls a method of this page, so it must not outlive it.
void Friend::Destroyed() { TimeTaskManager::instance().RemoveTask(m_refreshCount); }

void Friend::Show() {
    PanelBase::Show();
    // The tab opens with whatever is known so far; if the lists still have to come, FriendInit
    // brings the page up to date.
    Lists().FirstRequestInit();
    FriendOptionOnClick(Lists().m_FriendOption);
}

void Friend::Hide() {
    PanelBase::Hide();
    // Closes the box for a new friend too, so that it isn't open when the page is shown again.
    m_newFriend->CancelOnClick();
}

void Friend::OptionOnClick(SceneObject* tab) {
    // The place of the toggle is the value of the enum, so m_options must stand in the order
    // Friend, Validate, Nearby, Enemy, and tab must be one of them. The third toggle has index 2,
    // which is Nearby.
    const auto chosen = std::ranges::find(m_options, tab, [](const Ref<Toggle>& each) { return &each->Object(); });
    FriendOptionOnClick(static_cast<Friend_Option_Type>(chosen - m_options.begin()));
}

void Friend::FriendOptionOnClick(Friend_Option_Type option) {
    using enum Friend_Option_Type;
    // The manager's copy lets the page open on the same tab next time, and tells the handler of
    // new applications whether they are being read.
    m_option = Lists().m_FriendOption = option;
    for (std::size_t i = 0; i < m_options.size(); ++i) m_options[i]->SetQuietly(i == static_cast<std::size_t>(option));
    m_addFriend->SetActive(option == Friend);
    m_agreeAll->Object().SetActive(option == Validate);
    m_refuseAll->Object().SetActive(option == Validate);
    m_refresh->Object().SetActive(option == Nearby);
    if (option == Nearby) {
        FriendManager::NearbyRefresh();
        Lists().updateSocialNearby();
    }
    // No player has the id 0, so Refresh finds nobody by it and chooses the first of the new list.
    m_selected = 0;
    Refresh();
    Helpers::ShowFromStart(m_items[0]->Object());
    if (option == Validate) Raise(UIEventEnum::RemoveTipsData, NewTipsType::Tips_Friend);
}

void Friend::ListChanged(Friend_Option_Type option) {
    // The number of friends stands beside the applications, too.
    if (option == m_option || option == Friend_Option_Type::Friend) Later();
}

void Friend::Refresh() {
    constexpr int32_t kEnemies = 10056, kFriends = 80007, kOfMost = 80008, kMost = 20;
    // Indexed by the tab, so the order must match Friend_Option_Type.
    constexpr const char* kNone[] = {"还没有好友。点“添加好友”，或从附近玩家里找。", "没有新的好友申请。",
                                     "附近没有别的玩家。", "没有仇人，天下太平。"};
    const FriendManager::List& list = Lists().Of(m_option);
    Helpers::ShowRows(m_items, list, &FriendData::m_friendId,
                      [&](FriendItem& row, const FriendData& data) { row.Init(m_option, data); });
    m_none->SetText(list.empty() ? kNone[static_cast<std::size_t>(m_option)] : "");
    const bool isOfEnemies = m_option == Friend_Option_Type::Enemy;
    m_countCaption->SetText(Helpers::Language(isOfEnemies ? kEnemies : kFriends));
    // The enemies' tab counts enemies and the other three count friends, whatever they list: with
    // five friends and two applications, the applications' tab says 5 of 20.
    m_count->SetText(
        Helpers::Language(kOfMost, isOfEnemies ? Lists().enemydata().size() : Lists().friends().size(), kMost));
    m_agreeAll->SetEnabled(Lists().isExistNewValidate());
    m_refuseAll->SetEnabled(Lists().isExistNewValidate());
    // Comes after the rows are filled, because it marks them by the ids they show now.
    Select(m_selected);
}

// He may have another place now.
void Friend::UpdateFriend(Friend_Option_Type option, int64_t /*playerId*/) {
    if (option == m_option) Later();
}

// Nobody chosen, or he is gone: the first of the list is.
void Friend::Select(int64_t playerId) {
    // If 902 was chosen and the list is now 901, 905, the choice goes to 901. With an empty list
    // it becomes 0 and m_person gets null.
    const FriendManager::List& list = Lists().Of(m_option);
    const FriendData* data = FriendManager::Get(list, playerId);
    if (!data && !list.empty()) data = &list.front();
    m_selected = data ? data->m_friendId : 0;
    for (const auto& row : ShownRows(m_items)) row->m_select->SetQuietly(row->PlayerId() == m_selected);
    m_person->Show(data);
}

void Friend::ItemOnClick(SceneObject* item) {
    const int64_t id = item->Get<FriendItem>()->PlayerId();
    Select(id);
    // Looks him up by his own id, since Select turns to the first of the list when he is gone. In
    // that case no menu opens.
    if (const FriendData* data = FriendManager::Get(Lists().Of(m_option), id))
        FriendOperation(*data, item->Get<FriendItem>()->m_online->Object());
}

// Looking and inviting are offered on every tab; the switch adds what fits the list. Chat is in
// the menu for applications and enemies, whose rows have no chat button.
void Friend::FriendOperation(const FriendData& data, const SceneObject& beside) {
    constexpr int32_t kLook = 80021, kTeam = 80018, kDelete = 80020, kChat = 80017, kAdd = 80016, kForget = 10058;
    const int64_t id = data.m_friendId;
    std::vector<UIButtonList::Entry> entries{
        {Helpers::Language(kLook), [id] { PlayerRequests::Look(id); }},
        {Helpers::Language(kTeam), [id] { TeamManager::instance().InvitePlayer(id); }}};
    const UIButtonList::Entry chat{Helpers::Language(kChat), [name = data.m_name] { SMSManager::TalkTo(name); }};
    switch (m_option) {
        case Friend_Option_Type::Friend:
            entries.emplace_back(Helpers::Language(kDelete), [data] { AskToDelete(data); });
            break;
        case Friend_Option_Type::Validate: entries.push_back(chat); break;
        case Friend_Option_Type::Nearby:
            entries.emplace_back(Helpers::Language(kAdd), [id] { FriendRequests::Add(id); });
            break;
        case Friend_Option_Type::Enemy:
            entries.push_back(chat);
            entries.emplace_back(Helpers::Language(kForget), [id] { AskToForget(id); });
            break;
    }
    UIManager::instance().OpenUI<UIButtonList>()->SetButtons(std::move(entries), beside);
}

void Friend::AgreeOnClick() { RespondAll(true); }
void Friend::RefuseOnClick() { RespondAll(false); }
void Friend::RespondAll(bool agrees) {
    // The loop relies on the list staying as it is meanwhile: applications leave it when the
    // replies are handled, not when the answers are sent.
    for (const FriendData& each : Lists().validate()) {
        FriendRequests::Respond(each.m_friendId,
                                agrees ? Friend_Apply_Respond_Type::Agree : Friend_Apply_Respond_Type::Refuse);
    }
}

void Friend::RefreshOnClick() {
    constexpr int32_t kWaits = 10;
    // One more than the wait, because UpdateRefreshBtn takes one off right away. The button shows
    // 10 at once, then 9 down to 1, and the tenth run of the task brings 0 and frees it.
    m_leftSec = kWaits + 1;
    UpdateRefreshBtn();
    m_refreshCount->Work();
    FriendManager::NearbyRefresh();
    Lists().updateSocialNearby();
    Refresh();
    Helpers::ShowFromStart(m_items[0]->Object());
}
// Called once by hand and then by the task. Reaching 0 stops the task, so that the count doesn't
// run on below it.
void Friend::UpdateRefreshBtn() {
    constexpr int32_t kWait = 80015;
    const bool isOver = --m_leftSec < 1;
    if (isOver) m_refreshCount->Stop();
    m_refresh->m_label->SetText(isOver ? "刷新" : Helpers::Language(kWait, m_leftSec));
    m_refresh->SetEnabled(isOver);
}
