#pragma once
#include "features/activities/activity_types.h"
#include "ui/prop_data.h"

struct ActivityPrizeDef;

// One prize of an activity. Its state changes only through its activity's RewardStateChange.
class PrizeData {
public:
    PrizeData(int32_t id, int32_t prizeIndex);  // an unknown id leaves a prize without text and rewards
    virtual ~PrizeData() = default;

    int32_t id() const { return m_def ? m_id : 0; }
    int32_t prizeIndex() const { return m_prizeIndex; }  // from 1, in the order of the activity's row
    ActivityPrizeState_Type prizeState() const { return m_state; }
    const std::string& conditionDes() const { return m_conditionDes; }
    const std::string& des() const { return m_des; }
    void SetDes(std::string des) { m_des = std::move(des); }
    const ActivityPrizeDef* def() const { return m_def; }
    int32_t condition() const, param1() const, param2() const;
    int32_t unit() const { return m_unit; }            // in which the player reads the condition: 60 for minutes
    const PropList& props() const { return m_props; }  // for the player's class and sex

    int32_t current = 0;  // how many times it was had, where that may be more than once

protected:
    const ActivityPrizeDef* m_def;

private:
    friend class RewardActivityDataBase;
    int32_t m_id, m_prizeIndex;
    int32_t m_unit = 1;
    std::string m_conditionDes, m_des;
    PropList m_props;
    ActivityPrizeState_Type m_state = ActivityPrizeState_Type::Not;
};
