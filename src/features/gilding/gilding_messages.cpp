/*
 * Carries gilding between the server and TurnIntoGoldManager. Gild notes the part in s_asked and
 * sends the request; the answer brings the level up to date, tells the player the result, and
 * either offers the missing material or raises TurnIntoGoldBack for the page. Both handlers end in
 * LookAgain, since a new level can change the red dots as well as the player's values.
 */
#include "config/forging_tables.h"
#include "features/gilding/gilding_requests.h"
#include "features/gilding/turn_into_gold_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_changes.h"
#include "proto/forging.pb.h"
#include "ui/ui_message.h"

using namespace ProtoNetWorkMessage;

namespace {
PendingRequests<int32_t> s_asked;  // parts

void LookAgain() {
    XRedDotMgr::instance().UpdateRedDot({XRedDotEnum::TurnIntoGold, XRedDotEnum::EquipForge});
    PlayerChanges::Note();  // he may be looking at them
}

void OnInfos(const gs2c_turn_into_gold_infos& message) {
    std::map<int32_t, int32_t> levels;
    // Parts that the message leaves out fall to 0 in InitData, so this replaces the whole picture
    // and doesn't add to it.
    for (const turn_into_gold& info : message.infos()) levels[info.part()] = info.level();
    TurnIntoGoldManager::instance().InitData(levels);
    LookAgain();
}

void OnGilded(const gs2c_turn_into_gold& message) {
    enum : int32_t { kGilded, kFailed, kTooFew, kHighest };
    const auto say = [](const char* format, int32_t text) {
        Raise(UIEventEnum::NewPopup, Popup{Format(format, Helpers::Language(text))});
    };
    // An answer without info is taken to be about the part that was asked for, or 0 if none was.
    const int32_t asked = s_asked.Answered().value_or(0), result = message.ret_code();
    TurnIntoGoldManager& gilding = TurnIntoGoldManager::instance();
    // UpdateData rewrites the same shared object, so part already has the new level when it is
    // handed on below.
    const auto part = gilding.Find(message.has_info() ? message.info().part() : asked);
    // A refusal may tell of a level whose own answer was lost.
    if (part && message.has_info() && (result == kGilded || message.info().level() > part->level))
        gilding.UpdateData(message.info().part(), message.info().level());
    if (result == kGilded) say("[#better]{0}", 303601004);
    if (result == kFailed) say("{0}", 303601002);
    if (result == kHighest) say("{0}", 302002010);
    // Too few items lead to the offer instead of the event; every other result for a known part
    // raises it, with true only for success.
    if (part && result == kTooFew)
        TurnIntoGoldManager::OfferMaterial(*part);
    else if (part)
        Raise(UIEventEnum::TurnIntoGoldBack, part, result == kGilded);
    LookAgain();
}

const Processers kGilding{
    {GameCode::cmd_gs2c_turn_into_gold_infos, OnInfos},
    {GameCode::cmd_gs2c_turn_into_gold, OnGilded},
};
}  // namespace

void GildingRequests::Gild(int32_t part) {
    if (!s_asked.AskOnce(part)) return;
    c2gs_turn_into_gold request;
    request.set_part(part);
    MapServer::instance().Send(request);
}
