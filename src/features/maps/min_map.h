#pragma once
#include "framework/time/time_task.h"
#include "platform/objects/component.h"

class Label;
class SceneObject;
class Slide;
class Slider;
class TextureWidget;
class Widget;

// The upper right corner: where the player is, how the link and the battery do and what time it is. A touch opens the
// map, another the list of lines.
class MinMap : public Component {
public:
    void Created() override;
    void Started() override;
    void FixedStep() override;
    void Destroyed() override;

    void ShowMapUI();
    void OpenLineCallBack();
    void ChooseLine(SceneObject* row);
    void Turn();  // folds the corner away, or brings it back

    Ref<Label> m_mapname, m_pos, m_mapflag, m_TimeLab, m_PingMs, m_lineLab;
    Ref<TextureWidget> m_picture;
    Ref<Slider> m_battery;
    Ref<Slide> m_corner;
    Ref<SceneObject> m_lines, m_self, m_arrow;
    std::vector<Ref<Label>> m_lineRows;

private:
    void InitMinMap(int32_t mapId, std::string scene);
    void ChangeMapFlag(bool isSafe);
    void EnableSeleteLine(bool isShown);
    void ShowLines();
    void ShowPlace();
    void ShowLink();

    TimeTaskManager::Task m_place, m_link;
};
