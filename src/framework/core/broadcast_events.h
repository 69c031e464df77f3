#pragma once
#include "framework/core/event_bus.h"
#include "framework/core/singletons.h"

// Buses of single windows: chat, log-in, ranking, settings, tasks and VIP.
enum class AutoBtnType : int32_t;
enum class ChatChannel_Type : int32_t;
enum class SettingBtnType : int32_t;
class CareerItem;
class FactionListItem;
class Item;
class MoneyListItem;
class PKListItem;
class PurgaryListItem;
class RankingButton;
class RankingListItem;
class RoleItem;
class ServerAreaItem;
class ServerItem;
class SexSelection;
class SMS;
struct SMSData;
class Task;
class TopList;
class WingListItem;

class UIChatBroadcastEvent : public EventControler<UIChatBroadcastEvent> {};
using UICBE = SingleInstance<UIChatBroadcastEvent>;

namespace ChatBroadcast {
template <class... Forms>
using Key = EventKey<UIChatBroadcastEvent, Forms...>;

inline constexpr Key<void()> Chat_Show{0, "Chat_Show"};
inline constexpr Key<void(ChatChannel_Type)> Chat_Init{1, "Chat_Init"};
inline constexpr Key<void(std::shared_ptr<Item>)> Chat_InsertItem{2, "Chat_InsertItem"};
inline constexpr Key<void()> Chat_LeaveItem{3, "Chat_LeaveItem"};
inline constexpr Key<void(Ref<SMS>)> PortraitOnClick{4, "PortraitOnClick"};
inline constexpr Key<void(Ref<SMS>)> RecruitOnclick{5, "RecruitOnclick"};
inline constexpr Key<void(std::shared_ptr<const SMSData>)> Chat_MinChat{6, "Chat_MinChat"};
inline constexpr Key<void()> Chat_MiniSet{7, "Chat_MiniSet"};
inline constexpr Key<void()> PrivateOnClick{8, "PrivateOnClick"};
inline constexpr Key<void()> WorldOnclick{9, "WorldOnclick"};
inline constexpr Key<void(Ref<SMS>)> VoiceOnClick{10, "VoiceOnClick"};
inline constexpr Key<void(ChatChannel_Type)> VoiceRoomIDRefesh{11, "VoiceRoomIDRefesh"};
inline constexpr Key<void()> LoginVoiceServer{12, "LoginVoiceServer"};
inline constexpr Key<void()> InitVoiceChat{13, "InitVoiceChat"};
inline constexpr Key<void(ChatChannel_Type)> LeaveVoiceRoom{14, "LeaveVoiceRoom"};
inline constexpr Key<void()> LogoutVoiceChat{15, "LogoutVoiceChat"};
inline constexpr Key<void()> VoiceSendAudio{16, "VoiceSendAudio"};
inline constexpr Key<void()> VoiceCancleAudio{17, "VoiceCancleAudio"};
inline constexpr Key<void()> VoiceStopAudio{18, "VoiceStopAudio"};
inline constexpr Key<void(bool)> voiceStopMusic{19, "voiceStopMusic"};
inline constexpr Key<void()> HideAddPosBtn{20, "HideAddPosBtn"};
inline constexpr Key<void()> HideChat{21, "HideChat"};
inline constexpr Key<void()> ShowChat{22, "ShowChat"};
}  // namespace ChatBroadcast

class UILoginBroadcastEvent : public EventControler<UILoginBroadcastEvent> {};
using UILBE = SingleInstance<UILoginBroadcastEvent>;

namespace LoginBroadcast {
template <class... Forms>
using Key = EventKey<UILoginBroadcastEvent, Forms...>;

inline constexpr Key<void()> Login_Success{0, "Login_Success"};
inline constexpr Key<void(bool)> Login_Tourist{1, "Login_Tourist"};
inline constexpr Key<void()> RecentServer_Init{2, "RecentServer_Init"};
inline constexpr Key<void()> RecentServer_Login{3, "RecentServer_Login"};
inline constexpr Key<void()> NewServer_Hint{4, "NewServer_Hint"};
inline constexpr Key<void()> ChoiceServer_Init{5, "ChoiceServer_Init"};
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

inline constexpr Key<void()> Show{0, "Show"};
inline constexpr Key<void()> Hide{1, "Hide"};
inline constexpr Key<void(Ref<RankingButton>)> RankingListOption{2, "RankingListOption"};
inline constexpr Key<void(Ref<SceneObject>)> ItemButtonClick{3, "ItemButtonClick"};
inline constexpr Key<void(Ref<RankingListItem>), void(Ref<FactionListItem>)> NameButtonClick{4, "NameButtonClick"};
inline constexpr Key<void(Ref<MoneyListItem>)> NameButtonClickM{5, "NameButtonClickM"};
inline constexpr Key<void(Ref<PurgaryListItem>)> NameButtonClickP{6, "NameButtonClickP"};
inline constexpr Key<void(Ref<WingListItem>), void(Ref<PKListItem>)> NameButtonClickW{7, "NameButtonClickW"};
inline constexpr Key<void(Ref<TopList>)> TopListOption{8, "TopListOption"};
}  // namespace RankingListBroadcast

class UISystemSettingBroadcastEvent : public EventControler<UISystemSettingBroadcastEvent> {};
using UISSBE = SingleInstance<UISystemSettingBroadcastEvent>;

namespace SettingBroadcast {
template <class... Forms>
using Key = EventKey<UISystemSettingBroadcastEvent, Forms...>;

inline constexpr Key<void()> Show{0, "Show"};
inline constexpr Key<void()> Hide{1, "Hide"};
inline constexpr Key<void()> BtnType_Click{2, "BtnType_Click"};
inline constexpr Key<void(std::vector<std::shared_ptr<Item>>)> Refresh_MedicineList{3, "Refresh_MedicineList"};
inline constexpr Key<void()> Update_Music{4, "Update_Music"};
inline constexpr Key<void(std::shared_ptr<Item>)> Medicine_Select{5, "Medicine_Select"};
inline constexpr Key<void()> Init{6, "Init"};
inline constexpr Key<void(SettingBtnType)> TopBtn_Ref{7, "TopBtn_Ref"};
inline constexpr Key<void()> InitAD{8, "InitAD"};
inline constexpr Key<void(std::shared_ptr<Item>)> Set_Medicine{9, "Set_Medicine"};
inline constexpr Key<void(std::shared_ptr<Item>, AutoBtnType)> ChangeQuickKey{10, "ChangeQuickKey"};
inline constexpr Key<void()> Close_Medicine{11, "Close_Medicine"};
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
inline constexpr Key<void(int32_t)> TaskListChange{2, "TaskListChange"};
inline constexpr Key<void(std::shared_ptr<Task>)> TargetNumberChange{3, "TargetNumberChange"};
inline constexpr Key<void(int32_t, int32_t)> NpcOnClick{4, "NpcOnClick"};
inline constexpr Key<void()> AllowGetOrComplete{5, "AllowGetOrComplete"};
inline constexpr Key<void(std::shared_ptr<Task>)> MainReceivePhoney{6, "MainReceivePhoney"};
inline constexpr Key<void(std::shared_ptr<Task>)> TaskItemOnClick{7, "TaskItemOnClick"};
inline constexpr Key<void(std::shared_ptr<Task>)> NpcTaskItemOnClick{8, "NpcTaskItemOnClick"};
inline constexpr Key<void(std::shared_ptr<Task>)> GuildTaskOnAccept{9, "GuildTaskOnAccept"};
inline constexpr Key<void()> GuildTaskOnFinish{10, "GuildTaskOnFinish"};
inline constexpr Key<void(int32_t)> OnTaskClick{11, "OnTaskClick"};
inline constexpr Key<void()> DailyTaskShow{12, "DailyTaskShow"};
inline constexpr Key<void()> DailyTaskHide{13, "DailyTaskHide"};
inline constexpr Key<void(int32_t)> RefreshDailyTaskStar{14, "RefreshDailyTaskStar"};
inline constexpr Key<void(int32_t)> BuyDailyTask{15, "BuyDailyTask"};
inline constexpr Key<void()> EquipTaskFinishClose{16, "EquipTaskFinishClose"};
inline constexpr Key<void()> RemoveTimeTask{17, "RemoveTimeTask"};
inline constexpr Key<void()> UpdateGuideTask{18, "UpdateGuideTask"};
}  // namespace TaskBroadcast
