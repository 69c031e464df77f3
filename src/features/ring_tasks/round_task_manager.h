#pragma once
#include "features/ring_tasks/round_task.h"
#include "framework/core/singletons.h"
#include "framework/time/date_time.h"

namespace ProtoNetWorkMessage {
class gs2c_get_round_shop_record;
class gs2c_round_task_info;
class gs2c_round_task_shop_cfg;
class gs2c_round_task_shop_info;
class gs2c_round_task_update;
}  // namespace ProtoNetWorkMessage
class Item;
enum class Currency_Type : int32_t;

// What the points buy.
struct mRoundShopItem {
    int32_t mID = 0;
    std::shared_ptr<Item> mItem;
    int32_t mPrice = 0, mLimit = 0, mBuyTimes = 0;
    int32_t LeftTimes() const { return mLimit - mBuyTimes; }
};

// The ring tasks, as long as their activity runs: a few at a time, for rewards and for points that buy things.
class RoundTaskManager : public SingleInstance<RoundTaskManager> {
public:
    static bool RoundTaskIsOpen();
    static DateTime GetEndTime();  // by the server's clock; now without an activity

    // What the server told.
    void ReceiveRoundTaskInfo(const ProtoNetWorkMessage::gs2c_round_task_info& message);
    void ReceiveRoundTaskUpdate(const ProtoNetWorkMessage::gs2c_round_task_update& message);
    void ReceiveRoundTaskFinish(int32_t taskId, int32_t code);
    void ReceiveRoundTaskCredit(int32_t credit);
    void ReceiveRoundTaskShopConfig(const ProtoNetWorkMessage::gs2c_round_task_shop_cfg& message);
    void ReceiveRoundTaskShopInfo(const ProtoNetWorkMessage::gs2c_round_task_shop_info& message);
    void ReceiveRoundTaskShopBuy(int32_t shopId, int32_t count, int32_t code);
    void ReceiveRoundTaskShopBuyRecord(const ProtoNetWorkMessage::gs2c_get_round_shop_record& message);

    void RequestRefreshRoundTask() const;  // new tasks, for a price that grows
    bool IsUnderWay(int32_t taskId) const;
    int32_t GetAutoPickTaskID() const;  // what has to be gathered; 0 for nothing

    const std::vector<std::shared_ptr<mRoundTask>>& GetRoundTaskList() const { return mRoundTaskList; }
    const std::vector<std::shared_ptr<mRoundShopItem>>& GetRoundShopItemList() const { return mRoundShopItemList; }
    int32_t GetRoundTaskCredit() const { return mRoundTaskCredit; }
    int32_t mRefreshes = 0;  // until now
    Currency_Type mRefreshCurrencyType{};
    int32_t mRefreshCost = 0;

private:
    void SetRefreshCountChange(int32_t count);

    std::vector<std::shared_ptr<mRoundTask>> mRoundTaskList;
    std::vector<std::shared_ptr<mRoundShopItem>> mRoundShopItemList;  // for this player, by id
    int32_t mRoundTaskCredit = 0;
};

namespace RoundTaskRequests {
void GetAll();  // tasks, points and goods, while the activity runs
void GetRoundTaskReward(int32_t taskId);
void GetRoundTaskCredit();
void GetRoundShopInfo();  // how much of it was bought
void RefreshRoundTask();
void BuyRoundShopItem(int32_t shopId, int32_t count);
void GetRoundShopBuyRecord(bool force);  // else once in ten seconds
}  // namespace RoundTaskRequests
