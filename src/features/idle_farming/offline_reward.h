#pragma once
#include "framework/core/singletons.h"
#include "ui/fresh_page.h"
#include "ui/prop_data.h"
#include "ui/ui_panel.h"

class Label;
class Prop;

// The value is how often the experience counts.
enum class Offline_Type : int32_t { Free = 1, Double = 2, FiveTime = 5 };

// What the role earned while nobody played it.
class OfflineRewardManager : public SingleInstance<OfflineRewardManager> {
public:
    OfflineRewardManager();
    void Init(int32_t time, int32_t exp, PropList items);
    static void RewardReceive(Offline_Type type);

    int32_t offlineTime() const { return m_offlineTime; }  // in seconds
    int32_t offlineExp() const { return m_offlineExp; }
    const PropList& data() const { return m_data; }
    int32_t Get(Offline_Type type) const;  // its price in ingots

private:
    int32_t m_offlineTime = 0, m_offlineExp = 0;
    PropList m_data;
    OrderedMap<int32_t, int32_t> m_dic;  // prices
};

class OfflineReward : public FreshWindow {
public:
    void Show() override;

    void Button1OnClick();
    void Button2OnClick();
    void Button3OnClick();

    Ref<Label> m_title, m_offlineTime, m_offlineTimeTips, m_offlineExp, m_Vip3, m_Vip3Exp, m_Vip6, m_Vip6Exp, m_price2,
        m_price3;
    std::vector<Ref<Prop>> m_items;

private:
    void Refresh() override;
    void ReadLevels();
    void Claim(Offline_Type type);
    void Buy(Offline_Type type);

    int32_t vip3 = 0, vip6 = 0;  // two levels that would earn more
};

// Stays until the server has paid, or says nothing.
class UIOfflineReward : public UIPanelBase<OfflineReward> {
public:
    bool misJoinDepthManage() const override { return true; }
    bool IsIgnoreClose() const override { return true; }
    bool StepsAside() const override { return true; }
};
