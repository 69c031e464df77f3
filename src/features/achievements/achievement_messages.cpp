/*
 * Connects the server's achievement messages with ChengJiuManager and AchievementManager, and
 * sends the requests of both. Claims pass through a PendingRequests book first: AskOnce decides
 * whether a request goes out, and the matching answer is ticked off with Answered(). A good answer
 * changes the manager directly, while a refused claim asks for the full data again. Medal and
 * points also arrive by way of the player's properties, through the two watches.
 */
#include "features/achievements/achievement_manager.h"
#include "features/achievements/cheng_jiu_manager.h"
#include "framework/helpers/helpers.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_watch.h"
#include "proto/achievement.pb.h"
#include "proto/character.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
PendingRequests<int32_t> s_rewards, s_chapters;
// kDone is the good return code of the award and medal answers; the chapter answer uses 0 instead.
// kNotReached is a text id for Helpers::Say.
constexpr int32_t kDone = 1, kNotReached = 730010;

// Serves both the full list and the change message, which have the same entries. It updates one
// achievement after the other and removes none that a message leaves out.
template <class Message>
void TakeAchievements(const Message& message) {
    for (const achieve_infos& each : message.achieve_info())
        ChengJiuManager::instance().RefrshChengJiu(each.id(), each.count(),
                                                   static_cast<mAchieveInfoState>(each.state()));
}

const Processers kAchievements{
    {GameCode::cmd_gs2c_get_achieve_info,
     [](const gs2c_get_achieve_info& message) {
         ChengJiuManager::instance().SetChengJiuPoint(message.achieve_point());
         TakeAchievements(message);
     }},
    {GameCode::cmd_gs2c_get_achieve_info_change, &TakeAchievements<gs2c_get_achieve_info_change>},
    {GameCode::cmd_gs2c_get_achieve_award,
     [](const gs2c_get_achieve_award& message) {
         // Ticked off before the return code is looked at, so that a refusal also ends the wait
         // and IsClaiming() doesn't block later claims.
         s_rewards.Answered();
         if (message.retcode() == kDone) return ChengJiuManager::instance().SetAchieveInfoHadGet(message.id());
         // AchievementWindow::ClaimNext compares this counter with its value at the start of a
         // run, and stops when it has moved.
         ++ChengJiuManager::instance().m_refusals;
         ChengJiuManager::RequestAchieveInfo();
     }},
    {GameCode::cmd_gs2c_get_medal_result,
     [](const gs2c_get_medal_result& message) {
         if (message.retcode() != kDone) return Helpers::Say("未达到成就领取条件");
         ChengJiuManager::instance().SetMedal(message.id());
     }},
    {GameCode::cmd_gs2c_get_achievement_info,
     [](const gs2c_get_achievement_info& message) {
         std::set<int32_t> claimed;
         for (const achievement_chapter_info& chapter : message.info()) claimed.insert(chapter.id());
         AchievementManager::instance().ReceiveAchievementInfo(
             claimed, {message.title_id_list().begin(), message.title_id_list().end()});
     }},
    // The answers don't say which chapter they are about, but come in the order of the claims.
    {GameCode::cmd_gs2c_request_achievement,
     [](const gs2c_request_achievement& message) {
         // Has to run for refusals too, or the later answers would be matched with the wrong
         // chapters. After claims for 3 and then 5, the first answer belongs to 3 and the second
         // to 5; an answer with no claim in the book gives no chapter.
         const std::optional<int32_t> chapter = s_chapters.Answered();
         if (message.result() == 0 && chapter) return AchievementManager::instance().Finish(*chapter);
         AchievementManager::RequestAchievementInfo();  // the server knows more than the book
         if (message.result() != 0) Helpers::Say(kNotReached);
     }},
};
const MessageWatch s_entered{{GameCode::cmd_gs2c_player_property, [](const gs2c_player_property& message) {
                                  ChengJiuManager::instance().SetMedal(message.medal_id());
                              }}};
const PlayerWatch s_points{Property_Type::MedalPoint, [](int64_t points) {
                               ChengJiuManager::instance().SetChengJiuPoint(static_cast<int32_t>(points));
                           }};
}  // namespace

void ChengJiuManager::RequestAchieveInfo() { MapServer::instance().Send(c2gs_get_achieve_info()); }
bool ChengJiuManager::IsClaiming() { return s_rewards.IsWaiting(); }
// False means that AskOnce turned the id down and nothing was sent.
bool ChengJiuManager::RequestGetReward(int32_t id) {
    if (!s_rewards.AskOnce(id)) return false;
    c2gs_get_achieve_award request;
    request.set_id(id);
    MapServer::instance().Send(request);
    return true;
}
void ChengJiuManager::RequestMedal(int32_t id) {
    c2gs_get_medal request;
    request.set_id(id);
    SendOnce(request, {GameCode::cmd_gs2c_get_medal_result});
}

void AchievementManager::RequestAchievementInfo() { MapServer::instance().Send(c2gs_get_achievement_info()); }
void AchievementManager::RequestGetAchievementReward(int32_t chapter) {
    constexpr int32_t kOfChapter = 1;
    // Each request sent must have its entry in the book, because the answer is matched by order
    // alone.
    if (!s_chapters.AskOnce(chapter)) return;
    c2gs_request_achievement request;
    request.set_id(chapter);
    request.set_type(kOfChapter);
    MapServer::instance().Send(request);
}
