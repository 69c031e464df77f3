#pragma once
#include <set>

#include "features/bag/item_cell.h"
#include "player/player_changes.h"

class Toggle;

// A place of the guild's warehouse; a locked one tells what would open it.
class GuildWareHouseItem : public characterWHouseItem {
protected:
    void OnLockedTouch() override;
};

// A rebirth whose things shall be destroyed.
class GuildWareHouseDeleteChoice : public Component {
public:
    void SetData(int32_t zsLevel);

    Ref<Toggle> m_select;
    Ref<Label> m_label;
    int32_t m_zsLevel = 0;
};

// What the guild has stored, beside what the player could add. Leaders say who may take things out, and clear up.
class GuildWareHouse : public Component {
public:
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Frame() override {
        if (m_seen.IsOld()) InitPackageData();
    }

    void toggleChange() { InitWareHouseData(); }
    void OpenSetLevelWindow();
    void AddLevelOnClick() { ShowLevel(m_level + 1); }
    void DeductLevelOnClick() { ShowLevel(m_level - 1); }
    void SureLevelOnClick();
    void OpenOneKeyDestroyWindow();
    void SureDestroyOnClick();
    void CloseWindow();

    std::vector<Ref<characterEquipItem>> m_equipItem;
    std::vector<Ref<GuildWareHouseItem>> m_wareHouseItem;
    std::vector<Ref<GuildWareHouseDeleteChoice>> m_choices;
    Ref<Toggle> m_career;  // only what the player's class can use
    Ref<Label> m_leaguedevote, m_wHNum, m_labelLV, m_zsLevel;
    Ref<SceneObject> m_nothing, m_setting, m_oneKeyDestroy, m_changeLV, m_destroy;

private:
    void InitPackageData();
    void InitWareHouseData();
    void SetDevote();
    void ShowRules();
    void updateEquipLevel(int32_t, int32_t) { ShowRules(); }
    void ShowLevel(int32_t level);

    SeenChanges m_seen;
    int32_t m_level = 0;            // chosen, not set yet
    std::set<int64_t> m_asksAbout;  // what was there when he was asked what to destroy
};
