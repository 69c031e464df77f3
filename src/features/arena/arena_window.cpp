/*
 * Draws the arena window from UArenaData and turns its buttons into requests. Show draws what is
 * already known and then asks the server, and the events ArenaOpen, ArenaChangePlayer and ArenaMsg
 * redraw the parts they concern. The button handlers send through ArenaRequests and leave the
 * number of challenges to the data. Challenging with none left and pressing Buy both end in
 * OfferMore, which checks again after the player has agreed.
 */
#include "features/arena/arena_window.h"

#include "config/guild_tables.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/reward_texts.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/markup.h"
#include "player/money.h"
#include "player/player_data.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "units/player_model.h"

SCRIPT(ArenaOpponent, (m_name, m_level, m_rank, m_fight, m_model), ())
SCRIPT(MyArenaRewards, (m_mineRank, m_awards), ())
SCRIPT(ArenaTier, (m_rank, m_awards), ())
SCRIPT(ArenaCurrent,
       (m_opponents, m_degreeValue, m_changeValue, m_changeBtn, m_cuRewards, m_recordPanel, m_viewRewardBoard,
        m_noRecord, m_recordItems, m_rewardItems),
       (ChallengeBtnCallBack, BuyBtnCallBack, ChangeBtnCallBack, RecordBtnCallBack, RecordCloseBtnCallBack,
        ViewRewardBtnCallBack, ViewRewardClose))
SCRIPT(UIArena, (), ())

namespace {
UArenaData& Arena() { return UArenaData::instance(); }

// Here m_rank is a change of place, not a place: its sign picks the word and its size is the
// number shown. An empty m_name marks the player's own challenge. His own lost fight with m_rank
// -2 takes kOwn, filled with the opponent, kLost, kFell and 2. With m_rank 0 the sentence is
// another one, without a number.
std::string TextOf(const Challenge_Msg& fight) {
    constexpr int32_t kWon = 70334, kLost = 70335, kRose = 70336, kFell = 70337, kStayed = 70338;
    constexpr int32_t kOwn = 70701, kOwnStayed = 70702, kOthers = 70333, kOthersStayed = 70343;
    const bool isOwn = fight.m_name.empty();
    const std::string who = Literal(fight.m_mirrorname), result = Helpers::Language(fight.m_win >= 1 ? kWon : kLost);
    const std::string way = Helpers::Language(fight.m_rank > 0 ? kRose : fight.m_rank < 0 ? kFell : kStayed);
    return fight.m_rank == 0 ? Helpers::Language(isOwn ? kOwnStayed : kOthersStayed, who, result, way)
                             : Helpers::Language(isOwn ? kOwn : kOthers, who, result, way, std::abs(fight.m_rank));
}

// Both ends of a tier belong to it. A rank that lies in no tier gives an empty list, and tiers
// that overlap would add up.
PropList GetRankByRewardItem() {
    PropList rewards;
    for (const ArenaDef& tier : ArenaDefManager::instance().data()) {
        if (Arena().Rank < tier.m_min_rank || Arena().Rank > tier.m_max_rank) continue;
        for (const auto& each : Rewards::OfPairs(tier.m_items)) rewards.push_back(each);
    }
    return rewards;
}

// One more challenge: for a ticket, else for gold, as often as the VIP level allows.
void OfferMore() {
    constexpr int32_t kTicket = 20000201, kForTicket = 40046, kForGold = 10043, kNoneLeft = 100017;
    if (Arena().Degree > 0) return Helpers::Say("剩余次数不足时才能购买");
    const bool hasTicket = UIHelper::GetItemNumber(kTicket) > 0;
    const int32_t price = Arena().GetCoinNum(), vip = Helpers::playerData().m_vipLevel;
    // The server takes what there is by then: another price is another question.
    const auto buy = [hasTicket, price] {
        // Compares the moment of agreeing with the moment of asking. If the ticket was there when
        // the question came up and is gone now, true meets false, and the player is asked about
        // gold before he pays any.
        const bool isSame = (UIHelper::GetItemNumber(kTicket) > 0) == hasTicket && Arena().GetCoinNum() == price;
        // A challenge may have arrived while the question was open. OfferMore then says that
        // buying isn't possible yet, so both cases can go the same way.
        if (Arena().Degree > 0 || !isSame) return OfferMore();
        // The price isn't checked when a ticket pays.
        if (!hasTicket && !Money::CanPay(Currency_Type::Shoe_Type, price)) return;
        // Reported when the request really went out and gold was the means.
        if (ArenaRequests::Buy() && !hasTicket) Raise(ReportEventEnum::GoldPurchurse, "竞技场购买次数", 1, price);
    };
    // Comes before the limit and the price, so neither of them keeps a ticket from being offered.
    if (hasTicket) return UIHelper::Ask(Helpers::Language(kForTicket), buy);
    const int32_t limit = At(Arena().VipCanBuyNum(), vip), left = limit - Arena().BuyNum;
    // With a limit of 3 and 3 bought, 0 are left and a higher VIP level is suggested. A BuyNum
    // above the limit gives a negative number and ends here too.
    if (left <= 0) return UIHelper::ShowGoVip();
    if (price < 0) return Helpers::Say(kNoneLeft);
    const std::string question = Helpers::Language(kForGold, price, 1, vip, left, limit);
    // The text from the language table writes its line break as a slash and an n, which has to
    // become a real one.
    UIHelper::Ask(Replace(question, "/n", "\n"), buy);
}
}  // namespace

// Rank and name are kept beside the labels because a challenge needs them plain, while the labels
// hold text made for reading.
void ArenaOpponent::Set(const Challenge_Player& player) {
    Meaning::Set(Object(), player.m_id);
    m_place = player.m_rank;
    m_who = player.m_name;
    m_name->SetText(Literal(player.m_name));
    m_rank->SetText(Format("第{0}名", player.m_rank));
    m_level->SetText(Helpers::GetTransmigrationLevel(player.m_level, true));
    m_fight->SetText(ToText(player.m_fight));
    m_model->SetEquipment({.m_career = static_cast<Career_Type>(player.m_career),
                           .m_sex = static_cast<Sex_Type>(player.m_sex),
                           .m_clothesId = player.m_coat,
                           .m_weaponId = player.m_weapon,
                           .m_strongLevel = player.m_weapon_strong,
                           .m_wingId = player.m_wing,
                           .m_wingViewId = player.m_wingView});
}

void MyArenaRewards::InitReward(const PropList& rewards) {
    // Without a rank, at 0 or below, a dash stands in its place.
    m_mineRank->SetText(Arena().Rank > 0 ? ToText(Arena().Rank) : "-");
    Prop::ShowAll(m_awards, rewards);
}

// ArenaMsg redraws the number of challenges alone, while ArenaOpen redraws everything.
void ArenaCurrent::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::ArenaOpen, this, &ArenaCurrent::ArenaOpen);
    Listen(UIEventEnum::ArenaChangePlayer, this, &ArenaCurrent::ChangePlayerHandler);
    Listen(UIEventEnum::ArenaMsg, this, &ArenaCurrent::ChangeNum);
}

void ArenaCurrent::Show() {
    UIPanelControl::Show();
    // Either board may still be open from the last visit, so both are closed first.
    m_recordPanel->SetActive(false);
    m_viewRewardBoard->SetActive(false);
    // Draws at once from the data at hand, so that the window isn't blank until an answer comes.
    ArenaOpen();
    ArenaRequests::Open();
}

void ArenaCurrent::ArenaOpen() {
    ChangeNum();
    InitMsg();
    m_cuRewards->InitReward(GetRankByRewardItem());
    ChangePlayerHandler();
}
void ArenaCurrent::ChangeNum() {
    m_degreeValue->SetText(ToText(Arena().Degree));
    m_degreeValue->SetColor(Look::Named(Arena().Degree > 0 ? "paper" : "worse"));
}
// The slots are fixed and the players vary. With two players the third slot is hidden, and players
// beyond the last slot are not shown.
void ArenaCurrent::ChangePlayerHandler() {
    const std::vector<Challenge_Player>& players = Arena().Challenge_Players;
    for (std::size_t i = 0; i < m_opponents.size(); ++i) {
        m_opponents[i]->Object().SetActive(i < players.size());
        if (i < players.size()) m_opponents[i]->Set(players[i]);
    }
}

// ---- To fight

void ArenaCurrent::ChallengeBtnCallBack(SceneObject* button) {
    // The button must sit below an ArenaOpponent, since what GetAbove finds is used without a
    // check.
    const ArenaOpponent& opponent = *button->GetAbove<ArenaOpponent>();
    if (Arena().Degree < 1) return OfferMore();
    Arena().m_currentplayername = opponent.Name();
    // The opponent is named to the server by his place, not by his id.
    ArenaRequests::Challenge(opponent.Rank());
}
void ArenaCurrent::BuyBtnCallBack() { OfferMore(); }

void ArenaCurrent::ChangeBtnCallBack() {
    constexpr int32_t kRests = 3;
    // The running countdown is the guard: time stays above 0 until the last tick.
    if (time > 0) return;
    ArenaRequests::Change();
    m_changeBtn->SetEnabled(false);
    time = kRests;
    // The first tick comes a second later, so the 3 is written here.
    m_changeValue->SetText(Format("[#worse]{0}[-]", time));
    CallLater(1, {this, &ArenaCurrent::ChangeTime}, 1, "change");
}
void ArenaCurrent::ChangeTime() {
    // After the click with 3, the ticks leave 2, 1 and 0. The first two only write the number, and
    // the third gives the button back.
    if (--time > 0) return m_changeValue->SetText(Format("[#worse]{0}[-]", time));
    // The call repeats each second, so without this it would go on counting below 0.
    StopCall("change");
    m_changeBtn->SetEnabled(true);
    m_changeValue->SetText("换一批");
}

// ---- Past fights, and what each rank brings

void ArenaCurrent::InitMsg() {
    Helpers::ShowRows(m_recordItems, Arena().Challenge_Msgs,
                      [](Label& line, const Challenge_Msg& fight) { line.SetText(TextOf(fight)); });
    m_noRecord->SetActive(Arena().Challenge_Msgs.empty());
}
void ArenaCurrent::RecordBtnCallBack() { m_recordPanel->SetActive(true); }
void ArenaCurrent::RecordCloseBtnCallBack() { m_recordPanel->SetActive(false); }

void ArenaCurrent::ViewRewardBtnCallBack() {
    m_viewRewardBoard->SetActive(true);
    const auto& table = ArenaDefManager::instance().data();
    std::vector<const ArenaDef*> tiers;
    // Inserting at the front turns the order of the table round. The rows get pointers into the
    // table, which the reference above keeps valid for the whole method.
    for (const ArenaDef& tier : table) tiers.insert(tiers.begin(), &tier);
    Helpers::ShowRows(m_rewardItems, tiers, [](ArenaTier& row, const ArenaDef* tier) {
        // A tier from 1 to 1 is written as one place, a tier from 4 to 10 as a range.
        row.m_rank->SetText(tier->m_min_rank == tier->m_max_rank
                                ? Format("第{0}名：", tier->m_min_rank)
                                : Format("第{0}到{1}名：", tier->m_min_rank, tier->m_max_rank));
        Prop::ShowAll(row.m_awards, Rewards::OfPairs(tier->m_items));
    });
}
void ArenaCurrent::ViewRewardClose() { m_viewRewardBoard->SetActive(false); }
