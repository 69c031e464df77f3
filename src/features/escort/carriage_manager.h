#pragma once
#include "config/codes.h"
#include "framework/core/singletons.h"
#include "framework/time/date_time.h"
#include "framework/time/time_task.h"
#include "units/unit_table.h"

namespace ProtoNetWorkMessage {
class gs2c_look_info_monster;
class gs2c_req_yabiao_ret;
class gs2c_yabiaoinfo_ret;
}  // namespace ProtoNetWorkMessage
struct MonsterPropertyDef;
class CarriageBase;
class CharacterBase;
class MessageCharacterController;

enum class CarriageState : int32_t { None, EscortCarriage, EscortCarriageEnd, End };  // on the road, arrived, over
enum class yabiao_Type : int32_t { yabiao_None, yabiao_Normal, yabiao_Senior };

// What one kind of carriage costs.
struct CarriagePrice {
    Currency_Type type = Currency_Type::BindShoe_Type;
    int32_t cost = 0;
};

// The player's escort, and the carriages in view. The server decides everything: start, road, arrival and reward.
class CarriageManager : public SingleInstance<CarriageManager> {
public:
    // Requests; the callback learns how many escorts were done today.
    void RequestCarriageInfo(Callback<void(int32_t)> callback);
    void RequestCarriage(yabiao_Type type);  // where the player can pay
    static void OpenEndCarriage();           // asks for the reward

    // Answers.
    void SetEscortCarriageTimes(const ProtoNetWorkMessage::gs2c_yabiaoinfo_ret& info);
    void ReceiveEscortCarriage(const ProtoNetWorkMessage::gs2c_req_yabiao_ret& result);
    void ReceiveCarriageRewardResult(int32_t result);

    // Walks.
    void EscortCarriageOnClick();                     // beside the carriage, or to the reward
    static bool IsBeside();                           // he keeps beside it by himself
    static void GoToNpc(int32_t idx, int32_t npcid);  // 0 where escorts begin, 1 where they end
    static void GoToNpcWithUICarriage(int32_t idx, int32_t npcid, const std::string& command);
    Vector3 FindMyCarriagePos() const;
    static int32_t GetCarriageMapID();

    static int32_t AllTimes();  // escorts that the player may do in a day
    int32_t TimesLeft() const { return AllTimes() - TodayEscortCarriageTimes; }
    static CarriagePrice PriceOf(yabiao_Type type);
    // How many times the reward is given at this hour.
    static int32_t GetDoubleRatio();

    // The carriages in view.
    CharacterBase* Create(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_monster& message,
                          const MonsterPropertyDef& def);
    Ref<CharacterBase> Find(int64_t id) const;
    bool Del(int64_t id);
    void Clear();
    void GetNearList(UnitDistances<MessageCharacterController>& list, const Vector3& v, float range) const;

    CarriageState m_CarriageState = CarriageState::None;
    int32_t TodayEscortCarriageTimes = 0;
    int64_t m_CarriageId = 0;                                     // the own one; 0 for none
    yabiao_Type chooseCarriageType = yabiao_Type::yabiao_Normal;  // of the escort
    yabiao_Type selected = yabiao_Type::yabiao_Senior;            // in the window

private:
    void ChangeState(CarriageState state);
    void EscortCarriageInLine();
    void StopLine();

    UnitTable<CarriageBase> m_dic;
    Vector3 m_TempCarriagePos;  // where the own one was seen last
    Callback<void(int32_t)> mCallback;
    TimeTaskManager::Task m_Task;  // while others are before the player in line
    int32_t m_WaitNum = 0;
};
