#pragma once
#include "framework/core/singletons.h"

struct ForecastRewardDef;

// Something that is still ahead: a reward for a level or a deed, a feature that opens, a hero who waits.
struct ForecastData {
    enum class EForecastState : int8_t { e_fs_not_reach, e_fs_can_reach, e_fs_complete };

    explicit ForecastData(const ForecastRewardDef& row);
    bool IsHero() const;
    bool IsConditionReach() const;
    void Update();

    const ForecastRewardDef* def;
    EForecastState state = EForecastState::e_fs_not_reach;
    std::string destinyUI, tab, effectBtn;  // where its reward is to be used, and by which control
    int32_t heroCfgID = 0;
};

// What is ahead of the player, in the table's order, and which of it he is shown.
class ForecastDataMgr : public SingleInstance<ForecastDataMgr> {
public:
    void InitWithMsg(const std::vector<int32_t>& taken);
    void UpdateAllForecastState();
    void Claim();  // what he is shown
    void Claimed(int32_t id);
    void Use(int32_t id);  // opens the window that its reward is for

    const std::vector<ForecastData>& Data() const { return m_data; }
    const ForecastData* GetCurrentData() const { return m_current; }
    const ForecastData* LastData() const { return m_last; }  // claimed last

private:
    ForecastData* Find(int32_t id);

    std::vector<ForecastData> m_data;         // empty until the server told what is taken
    const ForecastData* m_current = nullptr;  // what waits to be taken comes before what is still out of reach
    const ForecastData* m_last = nullptr;
};
