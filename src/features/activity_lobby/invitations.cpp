/*
 * Asks the player whether he will come to an event that has begun. Call puts itself off a second
 * at a time until the game is in play and no scene is changing, then asks a player who is free and
 * whom this event has not yet called today. Which events have called is kept in the preferences,
 * one text for each role.
 */
#include "features/activity_lobby/invitations.h"

#include "combat/auto_realize.h"
#include "framework/helpers/helpers.h"
#include "framework/time/time_task.h"
#include "game/game_global_data.h"
#include "game/game_states.h"
#include "platform/device/preferences.h"
#include "scene/scene_helper.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/message_character_controller.h"
#include "units/unit_records.h"

namespace {
// Kept for each role, with the day.
bool HasCalled(const std::string& event) {
    const std::string key = Format("invited{0}", Helpers::playerInfo().m_ID);
    const std::string today = ToText(Helpers::DTServerTime().Date().ToUnixSeconds());
    std::vector<std::string> called = Split(Preferences::GetText(key), ';');
    // The day stands in front of the events, as in "1700000000;hunt;7". Another day there, or no
    // text at all, begins the list anew, so yesterday's events fall out by themselves.
    if (called.empty() || called[0] != today) called = {today};
    if (std::ranges::find(called, event) != called.end()) return true;
    called.push_back(event);
    Preferences::Keep(key, Join(called, ";"));
    return false;
}
}  // namespace

bool Invitations::IsFighting() {
    const auto& target = GameGlobalData::instance().m_seleteChatacter;
    return AutoRealize::instance().AutoFightState() || (target && target->CanBeStruck());
}
bool Invitations::IsFree() {
    const bool isBusy = IsFighting() && !AutoRealize::instance().AutoFightState();
    return !isBusy && !MainCharacter::IsDead() && !UIManager::instance().HasWindow() &&
           SceneHelper::s_currentMapType() <= Map_Type::World_Map;
}

void Invitations::Call(const std::string& event, const std::string& question, Callback<void()> go) {
    constexpr float kSettles = 1;
    if (SceneHelper::IsChanging() || !GSM::instance().IsIn(GameStateEnum::Game_Play)) {
        TimeTaskManager::instance().AddTask([=] { Call(event, question, go); }, kSettles);
        return;
    }
    // IsFree must be asked first: HasCalled also notes the call, and the other way round a busy
    // player would lose his call for the day unasked.
    if (IsFree() && !HasCalled(event)) UIHelper::Ask(question, std::move(go));
}
