#pragma once
#include <map>
#include <string>
#include <vector>

#include "framework/core/singletons.h"
#include "net/open_turn.h"

// One step of the wheel of riches: what its turn takes, and what can be won.
struct GamblingRewardInfo {
    struct Reward {
        int32_t key = 0;    // an item, or the size of a heap of gold
        int32_t value = 0;  // how many; of gold the multiple of the price, in ten-thousandths
    };
    int32_t mId = 0;
    int32_t mCostNum = 0;  // its price; so much has to have been charged
    bool mIsGoldItem = true;
    std::vector<Reward> mItems;  // in the order of the wheel's sectors

    void InitData(int32_t id, const std::string& cost, const std::string& reward, int32_t isGold);
    const Reward* Find(int32_t key) const;
};

// The wheel of riches turns once for each step.
class GamblingTurnTableMgr : public SingleInstance<GamblingTurnTableMgr> {
public:
    enum class GamblingState : int8_t { NotRich, CanRotate, Complete };
    GamblingState State() const;
    const GamblingRewardInfo* GetItems() const;  // the next step, after all of them the last one; null for none
    int32_t GetRechargeStr() const;              // what the next turn takes; 0 after the last one
    int32_t GetRechargeGold() const { return m_recharged; }
    const std::vector<std::string>& GetRecord() const { return m_records; }
    static bool GetIsOpen();
    static int32_t EndTime();  // Unix seconds

    static void RequestSteps();
    static void RequestInfo();
    void RequestRecords(bool isForced);  // else at most every ten seconds
    bool Start();                        // false while another turn is on its way
    OpenTurn& Turn() { return m_turn; }
    void End();  // of the turn, once it was shown: the next step is due

    // By the server's word.
    void SetSteps(std::map<int32_t, GamblingRewardInfo> steps);
    void SetProgress(int32_t recharged, int32_t lastTurned);
    void SetRecords(std::vector<std::string> records);
    void HasTurned(int32_t result, int32_t key);

private:
    static void TellEnd();

    std::map<int32_t, GamblingRewardInfo> m_steps;
    std::vector<std::string> m_records;
    int32_t m_recharged = 0, m_now = 0;
    double m_recordsAsked = -10;
    OpenTurn m_turn{&GamblingTurnTableMgr::TellEnd};
};
