#pragma once
#include <cstdint>
#include <string>
#include <vector>

struct UnlockDef;

// What the player unlocks on his way. 0 stands for an entry that is never locked.
enum class Function_Type : int32_t {
    Skill_Fun = 1,
    Strong_Fun,
    CopyMap_Fun,
    Refine_Fun,
    Fight_Fun,
    Gem_Fun,
    Day_Fun,
    Wing_Fun,
    Sky_City_Fun,
    DreamLand_Fun,
    Unknown_Fun,
    BossHome_Fun,
    Tower_Fun,
    Camp_Fun,
    Guild_Fun,
    Medal_Fun,
    CopyMap2_Fun,
    Ranking_Fun,
    Passivity_Skill,
    Equipment_Star,
    BloodJade_Fun,
    Aegis_Fun,
    Office_Fun,
    DragonSpirit_Fun,
    SpiritStone_Fun,
    Achievement_Fun,
    Turnintogold_Fun,
    Blessing_Fun,
    Specialring_Fun,
    Hero_Fun,
    Current_Chat_Fun = 32,
    ZhuanSheng_Lv_Fun,
    EquipResolvee_Fun,
    OnhookExp_Fun,
    ExpRefine_Fun,
    GoldBook_Fun,
    Unlock_Yabiao_Fun,
    SandCity_Mobai_Fun,
    Mining_Fun,
    ShiZhuang_Fun,
    XianQiao_Fun,
    FaBao_Fun,
    FaBao_Defense,
    FaBao_Recovery,
    Equip_Consolidate,
    ActionShop_Fun = 100,
    QuenchingBone_Fun
};

enum class UnlockType : int32_t { UnlockTask = 1, UnlockLevel, UnlockZsLevel, UnlockCombineLevel };

// Whether features are open yet, by the player's level, rebirths and finished tasks.
namespace UnlockFunctionManager {
// With `show` a floating message tells the player what is missing.
bool IsUnlockByFunctionType(Function_Type funID, bool show);
// What finishing a task opens.
bool IsUnlockByTaskID(int32_t taskID);
std::string GetName(int32_t taskID);  // empty for nothing
// What opens at this level.
std::vector<const UnlockDef*> GetUnLockByLevel(int32_t level);
}  // namespace UnlockFunctionManager
