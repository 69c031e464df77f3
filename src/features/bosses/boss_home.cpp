/*
 * Keeps what the server tells of the bosses and of the player's stay, and leads him in. Go asks
 * for the stay if it isn't known, then enters or offers a purchase; UpdateStatus takes up a Go
 * that had to wait. A purchase runs from BuyBossHome through OnBuy to BuySuccess, which counts it
 * in the preferences and may enter. Ends and returns are held as moments, so what is left is
 * worked out at each call, and one event tells the views of changes.
 */
#include "features/bosses/boss_home.h"

#include "config/codes.h"
#include "config/monster_tables.h"
#include "config/settings.h"
#include "features/dungeons/dungeon_requests.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/device/preferences.h"
#include "player/player_data.h"
#include "proto/boss.pb.h"
#include "scene/scene_helper.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

static const Step s_leaveRole{LeaveRole::BossHomeData, &BossHomeData::Renew};
// Who fell, and a stay that was paid for, may have been told to the lost link.
static const WhenLinkIsBack s_info{&BossHomeData::RequestBossHomeInfo}, s_monsters{&BossHomeData::RequestMonsterState};

namespace {
constexpr int32_t kDungeon = 1234;
constexpr int64_t kShort = 600;  // of a stay
BossHomeData& Home() { return BossHomeData::instance(); }

// The server tells the time, but not how many stays were bought today: each role's are kept here.
std::string BuysKey() { return Format("bossHome{0}", Helpers::playerInfo().m_ID); }
// The day as a number, so that a count kept on another day no longer matches.
std::string Today() { return ToText(Helpers::DTServerTime().Date().ToUnixSeconds()); }
}  // namespace

void BossHomeData::RequestBossHomeInfo() { MapServer::instance().Send(c2gs_boss_home_info()); }
void BossHomeData::RequestMonsterState() { MapServer::instance().Send(c2gs_boss_home_status()); }

// ---- What the server tells

void BossHomeData::UpdateData(const OrderedMap<int32_t, int32_t>& backIn) {
    // The message replaces all that was known; a boss it leaves out is neither listed as alive nor
    // timed.
    liveMonsterList.clear();
    boss_time.clear();
    for (const auto& [monster, seconds] : backIn) {
        if (seconds == 0) liveMonsterList.insert(monster);
        // At a server time of 1000, 90 seconds are kept as 1090. A negative number goes into
        // neither collection.
        if (seconds > 0) boss_time[monster] = Helpers::serverTime() + seconds;
    }
    Raise(UIEventEnum::CopyMap_RefreshBossHomeTime);
}
void BossHomeData::UpdateStatus(int32_t restTime, std::set<int32_t> alive) {
    constexpr int64_t kMinute = 60;
    // A stay only runs down, so clearly more time than reckoned means the pending purchase went
    // through. With 300 seconds reckoned, 360 counts nothing and 361 counts a stay. This has to
    // come before m_stayEnds is overwritten, since BossHomeTime reads it.
    if (m_buys && restTime > BossHomeTime() + kMinute) CountStay();  // it was sold, and the answer lost
    liveMonsterList = std::move(alive);
    m_stayEnds = Helpers::serverTime() + restTime;
    Raise(UIEventEnum::CopyMap_RefreshBossHomeTime);
    // Taken out first, so one answer serves one wish to go, and one that comes too late moves
    // nobody. As m_stayEnds is set by now, Go doesn't ask again.
    const std::optional<PendingTime> goes = std::exchange(m_goes, {});
    if (goes && !goes->IsOver()) Go(std::exchange(m_leaving, {}));
}
void BossHomeData::RemoveLiveMonster(int32_t monster) {
    liveMonsterList.erase(monster);
    const auto* def = MonsterPropertyDefManager::instance().GetDataByID(monster);
    // Reckoned from the table until the server sends its next list. A monster without a row is
    // only taken off the living.
    if (def) boss_time[monster] = Helpers::serverTime() + def->m_interval;
    Raise(UIEventEnum::CopyMap_RefreshBossHomeTime);
}

// Who is due lives until the server says otherwise.
bool BossHomeData::IsAlive(int32_t monster) const {
    const auto back = boss_time.find(monster);
    return liveMonsterList.contains(monster) || (back != boss_time.end() && back->second < Helpers::serverTime());
}
std::string BossHomeData::getRefreshTime(int32_t monster) const {
    const auto back = boss_time.find(monster);
    const int64_t left = back == boss_time.end() ? 0 : back->second - Helpers::serverTime();
    return left <= 0 ? "" : Helpers::ShowNormalTimeDes(static_cast<int32_t>(left), true);
}

// ---- The stay

int32_t BossHomeData::BuyLimit() const { return Need(Helpers::globalVariable()).m_bosshome_limit; }
int32_t BossHomeData::Buynum() const {
    const std::vector<std::string> kept = Split(Preferences::GetText(BuysKey()), ';');
    // Kept as "day;count". Another day, a missing part or an unreadable count gives 0.
    return kept.size() == 2 && kept[0] == Today() ? ReadInt(kept[1]).value_or(0) : 0;
}
void BossHomeData::CountStay() {
    m_buys.reset();
    // Buynum looks at the day again, so the first stay counted after the date changes is written
    // as 1.
    Preferences::Keep(BuysKey(), Format("{0};{1}", Today(), Buynum() + 1));
}
int64_t BossHomeData::BossHomeTime() const {
    // An end not known yet also gives 0, so Go looks at m_stayEnds itself to tell the two apart.
    return std::max<int64_t>(m_stayEnds.value_or(0) - Helpers::serverTime(), 0);
}

std::optional<int32_t> BossHomeData::Price() const {
    const std::vector<std::string> prices = Split(Need(Helpers::globalVariable()).m_bosshome_cost, ';');
    const auto next = static_cast<std::size_t>(Buynum());
    // Prices stand in the order of buying: with "50;80;100" and one stay bought, the next costs
    // 80. The list and the limit both end the sale, whichever is reached first.
    return next < prices.size() && Buynum() < BuyLimit() ? ReadInt(prices[next]) : std::nullopt;
}

std::string BossHomeData::CountText() const {
    constexpr int32_t kLeft = 400006;
    return Format("{0}{1}/{2}", Helpers::Language(kLeft), BuyLimit() - Buynum(), BuyLimit());
}
std::string BossHomeData::TimeText() const {
    constexpr int32_t kTime = 30052, kMinutes = 30053, kNone = 760019;
    const int64_t time = BossHomeTime();
    if (time <= 0) return Helpers::Language(kTime) + Helpers::Language(kNone);
    // Minutes are rounded down: 599 seconds show as 9, in the colour for little, and 600 as 10 in
    // the other.
    return Format("[{0}]{1}{2}[-]", time < kShort ? "#worse" : "#better", Helpers::Language(kTime),
                  Helpers::Language(kMinutes, time / 60));
}
std::string BossHomeData::GoText() const {
    constexpr int32_t kBuy = 300900008, kEnter = 30087;
    return Helpers::Language(IsOffered() ? kBuy : kEnter);
}

void BossHomeData::Go(Callback<void()> leaving) {
    // Before a stay is sold to somebody who isn't let in.
    if (!Helpers::CanTransferToCopyMap(kDungeon, Helpers::level(), Helpers::playerData().m_zsLevel, true)) return;
    // Kept for Enter, which may have to wait for the server's answer or the player's choice.
    m_leaving = std::move(leaving);
    // Without a known end the stay would look used up and be offered for sale, so the server is
    // asked first and UpdateStatus calls Go again.
    if (!m_stayEnds) {
        m_goes.emplace();
        return RequestMonsterState();
    }
    // With 400 seconds left, more is offered while there are stays to buy; after the last he
    // simply enters. With nothing left BuyBossHome is called even then, because it tells him that
    // all are used up.
    if (BossHomeTime() < kShort && (Buynum() < BuyLimit() || BossHomeTime() <= 0)) return BuyBossHome();
    Enter();
}

void BossHomeData::Enter() {
    // Emptied as it is run, so a later entry doesn't run the same callback again.
    std::exchange(m_leaving, {})();
    if (SceneHelper::s_currentMapType() == Map_Type::BossHome) return;  // he is there
    DungeonRequests::Enter(kDungeon, static_cast<int32_t>(Map_Type::BossHome));
}

// More of a stay may also be left out.
void BossHomeData::BuyBossHome() {
    constexpr int32_t kMore = 300900010, kGoIn = 300900009, kNew = 300900003, kLater = 70002, kBuy = 300014,
                      kUsedUp = 300900013;
    const std::optional<int32_t> price = Price();
    if (!price) return Helpers::Say(kUsedUp);
    const bool hasTime = BossHomeTime() > 0;
    const std::string text = hasTime
                                 ? Helpers::Language(kMore, *price, Need(Helpers::globalVariable()).m_bosshome_per_time)
                                 : Helpers::Language(kNew, *price, 1, BuyLimit(), BuyLimit() - Buynum());
    // The second button depends on the stay: with time left it goes in without buying, otherwise
    // it just closes the question.
    const auto refuse = [this, hasTime] {
        UICommonHint::Close();
        if (hasTime) Enter();
    };
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(
        HintType::Question, Replace(text, "/n", "\n"), Helpers::Language(hasTime ? kGoIn : kLater), {this, refuse},
        Helpers::Language(kBuy), {this, [this, asked = *price] { OnBuy(asked); }});
}

void BossHomeData::OnBuy(int32_t price) {
    const int32_t bound = UIHelper::GetBindGold();
    if (UIHelper::GetGold() + bound < price) return UIHelper::ShowNoGold();
    UICommonHint::Close();
    // The question holds the price it showed. If the next stay now costs 80 instead of 50, he is
    // asked again and not charged a sum he never saw.
    if (Price() != price) return BuyBossHome();  // another stay was bought meanwhile
    if (!SendOnce(c2gs_buy_boss_home(), {GameCode::cmd_gs2c_buy_boss_home})) return;
    // Set only once the request is out. It stays until the purchase is counted or refused, and
    // lets UpdateStatus recognise a sale whose answer never came.
    m_buys.emplace();
    // Bound gold is reckoned first, and only the rest is reported: a price of 80 with 50 bound
    // gives 30.
    if (bound < price) Raise(ReportEventEnum::GoldPurchurse, "首领巢穴次数购买", 1, price - bound);
}

void BossHomeData::BuySuccess() {
    constexpr int32_t kBought = 300900004;
    // Read before CountStay, which clears m_buys.
    const bool isLate = m_buys && m_buys->IsOver();
    CountStay();
    Helpers::Say(kBought, Buynum());
    RequestMonsterState();
    // Enter and not Go: m_stayEnds still holds the old end until the status arrives, so Go could
    // offer yet another stay.
    if (!isLate && SceneHelper::s_currentMapType() == Map_Type::World_Map) Enter();  // else he is busy by now
}

static const Processers s_home{
    {GameCode::cmd_gs2c_boss_home_info,
     [](const gs2c_boss_home_info& message) {
         OrderedMap<int32_t, int32_t> backIn;
         for (const bosshome_time& each : message.refresh_time()) backIn[each.id()] = each.time();
         Home().UpdateData(backIn);
     }},
    {GameCode::cmd_gs2c_boss_home_status,
     [](const gs2c_boss_home_status& message) {
         Home().UpdateStatus(message.rest_time(), {message.live_ids().begin(), message.live_ids().end()});
     }},
    {GameCode::cmd_gs2c_boss_home_dead_notice,
     [](const gs2c_boss_home_dead_notice& message) { Home().RemoveLiveMonster(message.monster_id()); }},
    {GameCode::cmd_gs2c_buy_boss_home,
     [](const gs2c_buy_boss_home& message) {
         if (message.ret_code() == 0) return Home().BuySuccess();
         Home().BuyFailed();
     }},
};
