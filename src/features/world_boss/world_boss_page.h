#pragma once
#include "features/bosses/boss_page.h"

class Condition;
class Prop;
struct WorldBossInfo;

// A level of the chosen boss: where it is, or when it is back. A touch goes there.
class UIWolrdBossButtomCell : public Component {
public:
    void SetInfo(const WorldBossInfo& boss, Callback<void(int32_t)> goToBoss);
    void OnClick() { m_goToBossCb(m_id); }

    Ref<Label> m_level, m_place, m_time;
    Ref<Sprite> m_bg;

private:
    int32_t m_id = 0;
    Callback<void(int32_t)> m_goToBossCb;
};

// The bosses of the open maps, by group; many have several levels. With the teleport ring one flies to those that live;
// of the others one learns when they are back.
class UIWorldBossControl : public BossPage {
public:
    void Created() override;
    void Show() override;  // whoever was asked for comes first

    void OnClickLevel(int32_t id);
    void Go() { OnClickLevel(m_first); }
    void SetWorldBossInfos();  // its legend
    void OnOnlyAlive();        // lists those alone who can be fought now

    std::vector<Ref<UIWolrdBossButtomCell>> m_levels;
    std::vector<Ref<Prop>> m_drops;
    Ref<Label> m_fresh;
    Ref<Condition> m_needsLevel, m_needsFight;
    Ref<SceneObject> m_legend, m_go;
    Ref<Toggle> m_onlyAlive;

protected:
    std::vector<BossFacts> Bosses() const override;
    std::vector<BossFacts> Preferred() const override;
    void ShowChosen(int32_t group) override;

private:
    void JumpToWorldBossPlace();
    std::string WhenBack() const;  // the question about a boss that is away

    int32_t m_first = 0;  // of the levels shown
    int32_t m_boss = 0;   // where the player wants to go
    int32_t m_hint = 0;   // the number of that question; 0 for none
};
