/*
 * Carries the talk with the server about wings, in both directions. Requests go out from
 * WingRequests; the answers come back through kWings, which stores the trained wing in the player
 * data and hands the looks to WingViewManager. What is worn changes on the client when a sync or a
 * full list arrives, not when a request is sent or accepted. A refused request for a look leads to
 * a fresh full list.
 */
#include "config/settings.h"
#include "features/wings/wing_info.h"
#include "features/wings/wing_view_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/unlock_functions.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_changes.h"
#include "player/player_data.h"
#include "player/player_watch.h"
#include "proto/wing.pb.h"
#include "ui/ui_helper.h"
#include "ui/window_inquiry.h"
#include "units/main_character.h"

using namespace ProtoNetWorkMessage;

namespace {
void OnTrained(const gs2c_wing_train& message) {
    constexpr int32_t kProgress = 300003020;
    if (message.ret_code() == 1) return Helpers::Say("进阶失败！！");
    if (message.ret_code() != 0) return;
    PlayerData& player = Helpers::playerData();
    // Compared before the new wing is stored below, since afterwards the two would be equal and a
    // rise would go unnoticed. Wing_LevelUp is thus raised while the player data still holds the
    // old wing.
    if (message.wing() == player.m_info->m_wings)
        Helpers::Say(kProgress);
    else
        Raise(UIEventEnum::Wing_LevelUp);
    player.m_info->m_wings = message.wing();
    if (const MainCharacter* self = MainCharacter::instance(); self && self->m_control) self->m_control->CreateWing();
    player.m_wingLevelValue = message.value();
    PlayerChanges::Note();
    PlayerWatch::Tell(Property_Type::Wing, message.wing());
    Raise(UIEventEnum::WingReminder);
    Raise(UIEventEnum::MainPlayerPanelModelChange);
}

// The texts of 0, 1, 2 … Whoever is refused is shown what the server has.
void OnViewResult(int32_t result, std::initializer_list<int32_t> texts) {
    // The result is the index into texts: a 3 from wearing says 304000004. A result beyond the
    // list says nothing but still asks for the full list.
    if (result >= 0 && result < std::ssize(texts)) Helpers::Say(texts.begin()[result]);
    if (result != 0) WingRequests::AskViews();
}

// The next training can be paid.
bool CanTrain() {
    const WingDef* wing = Wings::Own();
    // The last step has next id 0 and so gives no reminder, however much he owns.
    return wing && wing->m_next_id != 0 && Wings::CostOf(*wing).IsCovered();
}

const RedDotRule kReminder{XRedDotEnum::Wing, Function_Type::Wing_Fun, &CanTrain};
const Processers kWings{
    {GameCode::cmd_gs2c_wing_train, OnTrained},
    {GameCode::cmd_gs2c_wing_view_info,
     [](const gs2c_wing_view_info& message) {
         WingViewManager::instance().SetViewInfo(message.wing_view_id(),
                                                 {message.wing_view_ids().begin(), message.wing_view_ids().end()});
     }},
    {GameCode::cmd_gs2c_add_wing_view,
     [](const gs2c_add_wing_view& message) {
         OnViewResult(message.ret_code(), {304000001, 304000002, 304000003, 304000004, 304000005});
     }},
    {GameCode::cmd_gs2c_remove_wing_view,
     [](const gs2c_remove_wing_view& message) {
         OnViewResult(message.ret_code(), {304000006, 304000007});
     }},
    {GameCode::cmd_gs2c_sync_wing_view_id,
     [](const gs2c_sync_wing_view_id& message) {
         WingViewManager::instance().UpdateViewInfo(message.type(), message.wing_view_id());
     }},
};
const WindowInquiry kWindow{"UIWing", &WingRequests::AskViews};
}  // namespace

// Money is asked for before things.
void WingRequests::Train(Kind kind) {
    constexpr int32_t kHighest = 900049, kTooFew = 300001008, kCoins = 80000001;
    const WingDef* wing = Wings::Own();
    if (!wing) return;
    const int32_t coins = UIHelper::GetBindCoin();
    if (coins < wing->m_cost_coin) {
        return UIHelper::QuickToBuy(ConstDefineDefManager::instance().GetConstInt(ConstDefine::CoinSupplement),
                                    Helpers::Language(kTooFew, Helpers::Language(kCoins)), wing->m_cost_coin, coins,
                                    false);
    }
    if (!Wings::CostOf(*wing).Check()) return;
    if (wing->m_next_id == 0) return UIHelper::ShowHintOnlyOK(Helpers::Language(kHighest));
    c2gs_wing_train request;
    // Training until it rises is a single request too: the repeating is left to the server.
    request.set_type(kind);
    SendOnce(request, {GameCode::cmd_gs2c_wing_train});
}

// The answer sets the state of the looks anew through SetViewInfo, so this also puts a stale list
// right.
void WingRequests::AskViews() { MapServer::instance().Send(c2gs_wing_view_info()); }
void WingRequests::Wear(int32_t view) {
    c2gs_add_wing_view request;
    request.set_wing_view_id(view);
    SendOnce(request, {GameCode::cmd_gs2c_add_wing_view});
}
void WingRequests::TakeOff() { SendOnce(c2gs_remove_wing_view(), {GameCode::cmd_gs2c_remove_wing_view}); }
