/*
 * Declares six event buses and the typed keys of the events each one carries. A bus is an empty
 * class of its own, so SingleInstance yields a separate object for each, and the short alias
 * beside it names that object's holder. Each namespace binds Key to its bus, so a key carries in
 * its type both where it belongs and which arguments its handlers take. The numbers are unique
 * within one bus only.
 */
#pragma once
#include "framework/core/event_bus.h"
#include "framework/core/singletons.h"

// Buses of single windows: chat, log-in, ranking, settings, tasks and VIP.
enum class ChatChannel_Type : int32_t;
// Declarations are enough here, as these types appear only inside Ref, shared_ptr and function
// signatures. Including their headers would tie every user of the buses to those windows.
class CareerItem;
class Item;
class RoleItem;
class ServerAreaItem;
class ServerItem;
class SexSelection;
class SMS;
struct SMSData;
class Task;

// The class passes itself to its base, so each bus gets a base type of its own, even though the
// bodies are all empty.
class UIChatBroadcastEvent : public EventControler<UIChatBroadcastEvent> {};
using UICBE = SingleInstance<UIChatBroadcastEvent>;

namespace ChatBroadcast {
// Fixes the first argument of EventKey and leaves the handler's signature open: Key<void()> here
// is EventKey<UIChatBroadcastEvent, void()>.
template <class... Forms>
using Key = EventKey<UIChatBroadcastEvent, Forms...>;

// Being inline, a key is one and the same object in every source file that includes this header.
inline constexpr Key<void(ChatChannel_Type)> Chat_Init{1, "Chat_Init"};
inline constexpr Key<void(std::shared_ptr<Item>)> Chat_InsertItem{2, "Chat_InsertItem"};
inline constexpr Key<void()> Chat_LeaveItem{3, "Chat_LeaveItem"};
inline constexpr Key<void(Ref<SMS>)> PortraitOnClick{4, "PortraitOnClick"};
inline constexpr Key<void(Ref<SMS>)> RecruitOnclick{5, "RecruitOnclick"};
// The message is shared as const, so a handler can read it but not change it for the others.
inline constexpr Key<void(std::shared_ptr<const SMSData>)> Chat_MinChat{6, "Chat_MinChat"};
// The numbers have gaps, here from 6 to 8, so they are names and not positions. A new key needs a
// number that is still free on its bus.
inline constexpr Key<void()> PrivateOnClick{8, "PrivateOnClick"};
inline constexpr Key<void(ChatChannel_Type)> VoiceRoomIDRefesh{11, "VoiceRoomIDRefesh"};
inline constexpr Key<void()> LogoutVoiceChat{15, "LogoutVoiceChat"};
inline constexpr Key<void()> HideChat{21, "HideChat"};
inline constexpr Key<void()> ShowChat{22, "ShowChat"};
}  // namespace ChatBroadcast

class UILoginBroadcastEvent : public EventControler<UILoginBroadcastEvent> {};
using UILBE = SingleInstance<UILoginBroadcastEvent>;

namespace LoginBroadcast {
template <class... Forms>
using Key = EventKey<UILoginBroadcastEvent, Forms...>;

// The numbering starts again on this bus: 1 is Login_Tourist here and Chat_Init on the chat bus.
// The bus in the key's type keeps them apart.
inline constexpr Key<void()> Login_Success{0, "Login_Success"};
inline constexpr Key<void(bool)> Login_Tourist{1, "Login_Tourist"};
inline constexpr Key<void()> RecentServer_Init{2, "RecentServer_Init"};
inline constexpr Key<void()> RecentServer_Login{3, "RecentServer_Login"};
inline constexpr Key<void()> NewServer_Hint{4, "NewServer_Hint"};
inline constexpr Key<void()> ChoiceServer_Init{5, "ChoiceServer_Init"};
// The payload is the touched item itself as a Ref, so a handler needs no second lookup by id.
inline constexpr Key<void(Ref<ServerAreaItem>)> ChoiceServer_Area{6, "ChoiceServer_Area"};
inline constexpr Key<void(Ref<ServerItem>)> ChoiceServer_Server{7, "ChoiceServer_Server"};
inline constexpr Key<void()> Choie_Init{8, "Choie_Init"};
inline constexpr Key<void(Ref<RoleItem>)> Choie_RoleClick{9, "Choie_RoleClick"};
inline constexpr Key<void()> Choie_DeleteSuccess{10, "Choie_DeleteSuccess"};
inline constexpr Key<void()> Choie_Hide{11, "Choie_Hide"};
inline constexpr Key<void()> Create_Init{12, "Create_Init"};
inline constexpr Key<void(Ref<CareerItem>)> Create_Career{13, "Create_Career"};
inline constexpr Key<void()> Create_Hide{14, "Create_Hide"};
inline constexpr Key<void(Ref<SexSelection>)> Choose_Sex{15, "Choose_Sex"};
}  // namespace LoginBroadcast

class UIRankingListBroadcastEvent : public EventControler<UIRankingListBroadcastEvent> {};
using UIRLBE = SingleInstance<UIRankingListBroadcastEvent>;

namespace RankingListBroadcast {
template <class... Forms>
using Key = EventKey<UIRankingListBroadcastEvent, Forms...>;

// Show and Hide exist with the same numbers for settings and tasks too. Write the namespace in
// front, since using directives for two of them would make these names, and Key, ambiguous.
inline constexpr Key<void()> Show{0, "Show"};
inline constexpr Key<void()> Hide{1, "Hide"};
}  // namespace RankingListBroadcast

class UISystemSettingBroadcastEvent : public EventControler<UISystemSettingBroadcastEvent> {};
using UISSBE = SingleInstance<UISystemSettingBroadcastEvent>;

namespace SettingBroadcast {
template <class... Forms>
using Key = EventKey<UISystemSettingBroadcastEvent, Forms...>;

inline constexpr Key<void()> Show{0, "Show"};
inline constexpr Key<void()> Hide{1, "Hide"};
inline constexpr Key<void()> Init{6, "Init"};
inline constexpr Key<void()> InitAD{8, "InitAD"};
// The bool is part of the key's type, unlike in Show or Init, whose handlers take nothing.
inline constexpr Key<void(bool)> SetHeadBindTitle{12, "SetHeadBindTitle"};
inline constexpr Key<void(bool)> BindShowHide{13, "BindShowHide"};
inline constexpr Key<void(bool)> PetBindShowHide{14, "PetBindShowHide"};
}  // namespace SettingBroadcast

class UITaskBroadcastEvent : public EventControler<UITaskBroadcastEvent> {};
using UITBE = SingleInstance<UITaskBroadcastEvent>;

namespace TaskBroadcast {
template <class... Forms>
using Key = EventKey<UITaskBroadcastEvent, Forms...>;

inline constexpr Key<void()> Show{0, "Show"};
inline constexpr Key<void()> Hide{1, "Hide"};
// Carries a plain number, while TargetNumberChange below hands over the shared Task; the two
// signatures are different key types and can't be swapped.
inline constexpr Key<void(int32_t)> TaskListChange{2, "TaskListChange"};
inline constexpr Key<void(std::shared_ptr<Task>)> TargetNumberChange{3, "TargetNumberChange"};
inline constexpr Key<void()> AllowGetOrComplete{5, "AllowGetOrComplete"};
inline constexpr Key<void(std::shared_ptr<Task>)> MainReceivePhoney{6, "MainReceivePhoney"};
inline constexpr Key<void(std::shared_ptr<Task>)> GuildTaskOnAccept{9, "GuildTaskOnAccept"};
inline constexpr Key<void()> GuildTaskOnFinish{10, "GuildTaskOnFinish"};
inline constexpr Key<void(int32_t)> OnTaskClick{11, "OnTaskClick"};
inline constexpr Key<void()> EquipTaskFinishClose{16, "EquipTaskFinishClose"};
inline constexpr Key<void()> UpdateGuideTask{18, "UpdateGuideTask"};
}  // namespace TaskBroadcast
