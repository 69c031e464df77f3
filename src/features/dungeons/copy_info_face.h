#pragma once
#include "features/map_goals/target_manager.h"
#include "ui/prop_data.h"

class Prop;

// What the dungeon around the player asks for and may give, and how long it lasts. Once it is won, its reward is taken
// here or in the result.
class UICopyInfoInterFace : public TargetBase {
public:
    void Created() override;
    void Open() override;
    void Close() override;
    void Frame() override;
    void oneBtnClick();
    void doubleBtnClick();

    Ref<Label> m_titleLabel, m_endtimeLabel, m_cost;
    std::vector<Ref<Label>> m_numberLabel;  // goals, each on a ground of its own
    std::vector<Ref<Prop>> m_props;
    Ref<SceneObject> m_list, m_claims, m_doublebutton;

private:
    void Refresh();
    void CopyMapOver();
    void ShowResult();
    void Fill(const std::string& title, const std::vector<std::string>& goals, const PropList& rewards);
    void ShowArena();
    void ShowGuildBoss();
    void ShowGuildPurgatoryinfo();
    void ShowDungeon();
    int64_t EndTime() const;

    int64_t m_closes = 0;  // where only the client counts: by the server's clock, in milliseconds
    int64_t m_shown = -1;  // seconds
    int32_t m_question = 0;
};
