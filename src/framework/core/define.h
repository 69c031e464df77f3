#pragma once
#include <cstdint>
#include <string>

#include "platform/base/math.h"

// The client's settings, and the limits, names and ids that it is built with. Text ids have their own header.
namespace Define {
// Where start-up asks for versions and the log-in server; ReadSettings puts them together.
inline std::string ClientVersionCheckWeb, ResourceVersionCheckWeb, IPCheckWeb;

// From data/settings.json.
inline std::string IP = "http://127.0.0.1:8088";  // scheme, host and port of the version and log-in checks
inline std::string ClientVersion = "090";         // told at log-in and in the checks
inline std::string ClientVersionUI = "0.9.0";     // shown to the player
inline std::string ResourceVersion = "4";         // of the files that came with the client
inline std::string IssueName = "252";             // the channel through which the client was sold
void ReadSettings();
// Any other setting of that file as text, numbers and "True"/"False" included.
std::string Setting(const std::string& name, std::string otherwise = {});

inline bool ShowName = true;
inline constexpr Color LabNoChoose{0.84705883f, 0.84705883f, 0.84705883f, 1};
inline constexpr Color LabChoose{0.93333334f, 0.7882353f, 0.4f, 1};

inline constexpr int32_t SignIn_Success = 0;
inline constexpr int32_t SignIn_OrderError = 1;
inline constexpr int32_t SignIn_ReceiveError = 2;
inline constexpr int32_t SignIn_LevelLimit = 3;
inline constexpr int32_t SignIn_ResetDay = 1;
inline constexpr int32_t SignIn_ResetMonth = 2;
inline constexpr const char* EMPTYSCENE = "Login";
inline constexpr const char* INITSCENE = "xuanren";
inline constexpr int32_t NUMBER_ZERO = 0;
inline constexpr int32_t SMSMAXNUMBER = 50;
inline constexpr int32_t SIGNINDAY = 28;
inline constexpr int32_t SERIALSIGNIN = 4;
inline constexpr int32_t VIPLVMAX = 15;
inline constexpr int32_t FRIENDNUMMAX = 20;
inline constexpr int32_t FRIENDTIME = 10;
inline constexpr int64_t RESURGENCE_AUTO_TIME = 30;
inline constexpr float PURGATORYFAILDELAYTIME = 1.8f;
inline constexpr float CAMPTASKDELAY = 0.5f;
inline constexpr int32_t ACTIVITYPRIZEMAXNUM = 4;
inline constexpr const char* LOGIN = "login";
inline constexpr const char* SCENE = "xuanren02";
inline constexpr int32_t INT_TASK_GRADE = 10;
inline constexpr int32_t INT_CDKEY_LENGTH = 16;
inline constexpr int64_t LONG_ACTIVITY_TIME_LIMIT = 180;
inline constexpr int32_t USER_NAME_LENGTH = 6;
inline constexpr const char* WARRIOR_BASE_CLOTHES_FEMALE = "ZS01_LV01_NvBuYi";
inline constexpr const char* WARRIOR_BASE_CLOTHES_MALE = "ZS01_LV01_BuYi";
inline constexpr const char* MASTER_BASE_CLOTHES_FEMALE = "FS02_LV01_BuYi";
inline constexpr const char* MASTER_BASE_CLOTHES_MALE = "FS02_LV01_NanBuYi";
inline constexpr const char* TAOIST_BASE_CLOTHES_MALE = "DSYF_LV01_NanBuYi";
inline constexpr const char* TAOIST_BASE_CLOTHES_FEMALE = "DSYF_LV01_NvBuYi";
inline constexpr const char* WARRIOR_MAX_CLOTHES_FEMALE = "ZS01_Display_Female";
inline constexpr const char* WARRIOR_MAX_CLOTHES_MALE = "ZS01_Display_Male";
inline constexpr const char* MASTER_MAX_CLOTHES_FEMALE = "FS01_Display_Female";
inline constexpr const char* MASTER_MAX_CLOTHES_MALE = "FS01_Display_Male";
inline constexpr const char* TAOIST_MAX_CLOTHES_FEMALE = "DS01_Display_Female";
inline constexpr const char* TAOIST_MAX_CLOTHES_MALE = "DS01_Display_Male";
inline constexpr const char* PET_ATL_CLOTHES = "BB_KuLou_Lv01";
inline constexpr int32_t MAX_RECORD_NUM = 50;
inline constexpr int32_t MAX_DEPOT_NUM = 400;
inline constexpr int32_t Page_DEPOT_NUM = 40;
inline constexpr const char* Sha_CITY = "沙城";
inline constexpr const char* White_SUN_CITY = "白日城";
inline constexpr const char* EFFECT_FINISH_TASK = "ui_wanchengrenwu";
inline constexpr const char* VerKey = "ver";
inline constexpr const char* VersKey = "vers";
inline constexpr const char* ChannelKey = "channel";
inline constexpr const char* PlatformKey = "platform";
inline constexpr const char* PlatformValue = "android";
inline constexpr float RotationRatio = 10;
inline constexpr float DisCarriageMaxPlayer = 5;
inline constexpr float DisCarriageMinPlayer = 3;
inline constexpr int32_t DailyTaskNum = 10;
inline constexpr int32_t SkillFireSwordID = 110305;

inline constexpr int32_t ID_Music_Login = 1000;
inline constexpr int32_t ID_Music_Hint = 4004;
inline constexpr int32_t ID_Musci_Choice = 1002;
inline constexpr int32_t ID_Music_TaskComplete = 4006;
inline constexpr int32_t ID_Music_WarriorDisplay = 4008;
inline constexpr int32_t ID_Music_MasterDisplay = 4009;
inline constexpr int32_t ID_Music_TaoistDisplay = 40010;
inline constexpr int32_t ID_Music_CommonButton = 4014;
inline constexpr int32_t ID_Music_TurntableGoing = 4016;
inline constexpr int32_t ID_Music_TurntableFinish = 4017;
inline constexpr int32_t ID_Music_Win = 3401;
inline constexpr int32_t ID_Music_Fail = 3402;
inline constexpr int32_t ID_Music_ReceiveRewardSuccess = 4022;
inline constexpr int32_t ID_Music_OpenTheDoor = 4020;
inline constexpr int32_t ID_Music_UseShop = 4032;

inline constexpr int32_t ID_Sprite_Chat_ChannelOpen = 10;
inline constexpr int32_t ID_Sprite_Chat_ChannelClose = 11;
inline constexpr int32_t ID_Sprite_Chat_CurrentChannel = 12;
inline constexpr int32_t ID_Sprite_Chat_TeamChannel = 13;
inline constexpr int32_t ID_Sprite_Chat_FactionChannel = 14;
inline constexpr int32_t ID_Sprite_Chat_CampChannel = 15;
inline constexpr int32_t ID_Sprite_Chat_WorldChannel = 16;
inline constexpr int32_t ID_Sprite_Chat_PrivateChannel = 17;
inline constexpr int32_t ID_Sprite_Chat_SystemChannel = 18;
inline constexpr int32_t ID_Sprite_Task_Icon_Main = 1;
inline constexpr int32_t ID_Sprite_Task_Icon_Feeder = 2;
inline constexpr int32_t ID_Sprite_Task_Icon_Daily = 3;
inline constexpr int32_t ID_Sprite_Task_Npc_MainFeederCanReceivedState = 4;
inline constexpr int32_t ID_Sprite_Task_Npc_MainFeederCanCompletedState = 5;
inline constexpr int32_t ID_Sprite_Task_Npc_DailyCanReceivedState = 6;
inline constexpr int32_t ID_Sprite_Task_Npc_DailyCanCompletedState = 7;
inline constexpr int32_t ID_Sprite_Social_MailOpen = 8;
inline constexpr int32_t ID_Sprite_Social_MailClose = 9;
inline constexpr int32_t ID_Sprite_Head_F = 19;
inline constexpr int32_t ID_Sprite_Head_B = 20;
inline constexpr int32_t ID_Sprite_VIP_Pay = 21;
}  // namespace Define

// Layers of the scene's objects, and the masks of some.
namespace LayerDefault {
inline constexpr int32_t UILayer = 5;
inline constexpr int32_t CharacterLayer = 8;
inline constexpr int32_t TerrainLayer = 9;
inline constexpr int32_t UI2Layer = 25;
inline constexpr int32_t UIModel = 26;
inline constexpr int32_t UILayerID = 1 << UILayer;
inline constexpr int32_t CharacterLayerID = 1 << CharacterLayer;
inline constexpr int32_t TerrainLayerID = 1 << TerrainLayer;
inline constexpr int32_t GuideLayerID = 1 << 11;
inline constexpr int32_t ControlKeyLayerID = 1 << 12;
inline constexpr int32_t SkillLayerID = 1 << 30;
}  // namespace LayerDefault

namespace CONST {
inline constexpr const char* COMMON_WEAPON = "WQ_LV01_MuJian";
inline constexpr const char* ZS_INIT_MODEL_FEMALE = "ZS01_LV01_NvBuYi";
inline constexpr const char* ZS_INIT_MODEL_MALE = "ZS01_LV01_BuYi";
inline constexpr const char* FS_INIT_MODEL_FEMALE = "FS02_LV01_BuYi";
inline constexpr const char* FS_INIT_MODEL_MALE = "FS02_LV01_NanBuYi";
inline constexpr const char* DS_INIT_MODEL_MALE = "DSYF_LV01_NanBuYi";
inline constexpr const char* DS_INIT_MODEL_FEMALE = "DSYF_LV01_NvBuYi";
inline constexpr int32_t CARRIAGE_START_NPC_ID = 103201;
inline constexpr int32_t CARRIAGE_END_NPC_ID = 103202;
inline constexpr int32_t CARRIAGE_NORMAL_ID = 200005;
inline constexpr int32_t CARRIAGE_HIGH_ID = 200006;
inline constexpr int32_t MINE_TRANSPORT_NPC_ID = 500401;
inline constexpr int32_t FIRE_SWORD = 36000;
inline constexpr int32_t TURN_INTO_GOLD_ATK = 100;
inline constexpr int32_t NO_TRANS_POS = 13;
inline constexpr int32_t GuildHornID = 44000000;
inline constexpr int32_t CoinID = 80000001;
inline constexpr int32_t BindCoinID = 80000004;
inline constexpr int32_t GoldID = 80000010;
inline constexpr int32_t BindGoldID = 80000011;
}  // namespace CONST
