/*
 * Keeps which bought cards still give ingots today, and asks the server for them. Cards 1 and 2
 * lie in the record of MonthCard and card 3 in that of YearCard, so whatever names a card goes
 * through RecordOf first. Receive sends a request, the reply comes back to Answered, and the
 * role's state mask sets the same flags through SetPointCardPrizeState. Whether a card is owned is
 * never stored here but read from the player's data each time.
 */
#include "features/time_cards/time_card_activity.h"

#include "config/activity_tables.h"
#include "features/activities/activity_manager.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "net/processers.h"
#include "net/servers.h"
#include "net/variants.h"
#include "player/player_data.h"
#include "proto/activity.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
using enum Activity_Type;
constexpr int32_t kYear = 3;

const ActivityRecord<PointCardActivityDataBase> kRecords{MonthCard, YearCard};

std::shared_ptr<PointCardActivityDataBase> RecordOf(int32_t card) {
    return ActivityManager::instance().Get<PointCardActivityDataBase>(card == kYear ? YearCard : MonthCard);
}

// Two bits for each card: it gives something today, and that was taken. A card that the player lacks has neither, and
// gives its first ingots as soon as he has bought it.
void SetPointCardPrizeState(int32_t mask) {
    for (int32_t card = 1; card <= kYear; ++card) {
        // Card 1 has bits 0 and 1, card 2 has bits 2 and 3, card 3 has bits 4 and 5. A mask of 7
        // yields 3 for card 1, which is taken, 1 for card 2, which waits, and 0 for card 3.
        const auto bits = static_cast<uint32_t>(mask) >> (card * 2 - 2) & 3;
        const auto record = RecordOf(card);
        // Zero for a card that he owns counts as taken. For one that he lacks the flag stays as it
        // is.
        if (record && (bits != 0 || record->IsBuy(card))) record->SetReceiveState(card, bits == 1);
    }
}
const Variants kStates{Variants::OfRole, {{70, &SetPointCardPrizeState}}};

void OnReceived(const gs2c_get_time_card_daily_gold& reply) {
    if (const auto record = RecordOf(reply.type())) return record->Answered(reply.type(), reply.ret_code() == 0);
    DebugHelper::LogWarning(DebugTypeEnum::GameLogicLog, "未购买月卡，季卡，终身卡");
}
const Processers kAnswers{{GameCode::cmd_gs2c_get_time_card_daily_gold, OnReceived}};
const MessageWatch kBought{{GameCode::cmd_gs2c_time_card_info, [](const gs2c_time_card_info&) {
                                // One look at each record is enough, as card 2 shares that of card
                                // 1.
                                for (const int32_t card : {1, kYear}) {
                                    if (const auto record = RecordOf(card)) record->LookAtCards();
                                }
                            }}};
}  // namespace

bool PointCardActivityDataBase::TimeCard::isBuy() const {
    // The card of type 3 counts as bought while it has an entry at all, even with no days left.
    return surplusDays() > 0 || (type == kYear && Helpers::playerData().CardInfo().contains(type));
}
int32_t PointCardActivityDataBase::TimeCard::surplusDays() const {
    const auto& cards = Helpers::playerData().CardInfo();
    const auto card = cards.find(type);
    return card == cards.end() ? 0 : card->second;
}

void PointCardActivityDataBase::Read() {
    RewardActivityDataBase::Read();
    // The list is built anew, but what was taken today is carried over by card number.
    const std::vector<TimeCard> before = std::exchange(m_cards, {});
    // The ids get their numbers by position: "7,8" in the month's record gives cards 1 and 2, and
    // the first id of the year's record is card 3.
    int32_t card = type() == YearCard ? kYear : 1;
    for (const int32_t id : Helpers::NormalDecodeToInt(Replace(m_def.m_args, ",", ";"))) {
        const PayDef* pay = PayDefManager::instance().GetDataByID(id);
        // An unknown id is logged and still takes its place with a null def, or the cards after it
        // would get wrong numbers.
        if (!pay) {
            DebugHelper::LogError(DebugTypeEnum::OtherLog,
                                  Format("活动id={0} arg={1} art2={2}", m_def.m_iD, m_def.m_args, id));
        }
        const auto known = std::ranges::find(before, card, &TimeCard::type);
        m_cards.push_back({card++, pay, known != before.end() && known->isReceive});
    }
}

bool PointCardActivityDataBase::IsBuy(int32_t type) const {
    const auto card = std::ranges::find(m_cards, type, &TimeCard::type);
    return card != m_cards.end() && card->isBuy();
}
void PointCardActivityDataBase::SetReceiveState(int32_t type, bool isCanReceive) {
    const auto card = std::ranges::find(m_cards, type, &TimeCard::type);
    if (card != m_cards.end()) card->isReceive = !isCanReceive;
    LookAtCards();
}
void PointCardActivityDataBase::LookAtCards() {
    SetReminder(std::ranges::any_of(m_cards, &TimeCard::waits));
    ShowChange();
}
void PointCardActivityDataBase::Receive(int32_t type) {
    const auto record = RecordOf(type);
    // While a request waits for its answer, a second click sends nothing.
    if (!record || !record->m_asked.AskOnce(type)) return;
    c2gs_get_time_card_daily_gold request;
    request.set_type(type);
    MapServer::instance().Send(request);
    // Redraws the page at once, so that the button is disabled while the request waits.
    record->ShowChange();
}
bool PointCardActivityDataBase::IsAsked(int32_t type) {
    const auto record = RecordOf(type);
    return record && record->m_asked.IsWaiting(type);
}
void PointCardActivityDataBase::Answered(int32_t type, bool isTaken) {
    constexpr int32_t kSound = 4022;
    const bool hadNoAnswer = m_asked.Answered(type);
    // A refusal leaves the card open only when hadNoAnswer is false. Otherwise it is marked as
    // taken, just as after a success.
    if (!isTaken && !hadNoAnswer) return ShowChange();  // it may be tried again
    SetReceiveState(type, false);
    AudioPlayHelper::PlaySFX(kSound);
}
