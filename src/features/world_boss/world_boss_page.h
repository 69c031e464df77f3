#pragma once
#include "features/bosses/boss_collection.h"

class Condition;
class Figure;
class Label;
class Prop;
class Sprite;
class TextureWidget;
class UICommonHint;
struct WorldBossInfo;

// A boss in the list; many have several levels, and the first stands for them.
class UIWorldBossNode : public Component {
public:
    void SetInfo(const WorldBossInfo& boss);
    void TickTime();
    int32_t Id() const { return m_id; }

    Ref<Label> m_name, m_level, m_state;
    Ref<Sprite> m_icon;
    Ref<Toggle> m_toggle;

private:
    int32_t m_id = 0;
};

// A level of the chosen boss: where it is, or when it is back. A touch goes there.
class UIWolrdBossButtomCell : public Component {
public:
    void SetInfo(const WorldBossInfo& boss, Callback<void(int32_t)> goToBoss);
    void TickTime();
    void OnClick() { m_goToBossCb(m_id); }

    Ref<Label> m_level, m_place, m_time;
    Ref<Sprite> m_bg;

private:
    int32_t m_id = 0;
    Callback<void(int32_t)> m_goToBossCb;
};

// The bosses of the open maps. With the teleport ring one flies to those that live; of the others one learns when they
// are back.
class UIWorldBossControl : public BossCollection {
public:
    void Created() override;
    void Frame() override;
    void Show() override;  // the boss that was asked for, else the strongest that the player can challenge

    void OnBoss(SceneObject* row);
    void OnClickLevel(int32_t id);
    void Go() { OnClickLevel(m_boss); }
    void SetWorldBossInfos();  // its legend
    void OnOnlyAlive();        // lists those alone who can be fought now

    std::vector<Ref<UIWorldBossNode>> m_bosses;
    std::vector<Ref<UIWolrdBossButtomCell>> m_levels;
    std::vector<Ref<Prop>> m_drops;
    Ref<SceneObject> m_detail;
    Ref<TextureWidget> m_bossBgTex;
    Ref<Figure> m_bossTex;
    Ref<Label> m_bossName, m_info, m_fresh;
    Ref<Condition> m_needsLevel, m_needsFight;
    Ref<SceneObject> m_legend, m_noBossTip;
    Ref<Toggle> m_onlyAlive;

private:
    void Refresh();
    void ShowBosses();
    void Select(int32_t id);
    void JumpToWorldBossPlace();
    void TickTime();
    std::string WhenBack() const;  // the question about a boss that is away

    int32_t m_boss = 0;
    int32_t m_hint = 0;  // the number of that question; 0 for none
    int64_t m_second = 0;
};
