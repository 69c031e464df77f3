#pragma once
#include "platform/widgets/arrange.h"

// Columns side by side, as wide as what they hold; every child keeps its height. Lays out when it is first shown.
class UITableNoYPos : public Arrangement {
public:
    int32_t columns = 0;  // children in a row; 0 = all
    Pivot pivot = Pivot::TopLeft;
    Pivot cellAlignment = Pivot::TopLeft;
    Vector2 padding;  // only x: on each side of a column

    void Started() override { LayOut(); }

protected:
    void Place(const std::vector<SceneObject*>& children) override;
};

// Lays out what it was given, or its shown children, from a corner, and forgets them.
class UITableSort : public Component {
public:
    enum class Direction : int32_t { ToLeftTop, ToRightTop, ToRightBottom, ToLeftBottom };
    enum class WrapMode : int32_t { Absolute, Relative };  // a fixed pitch, or side by side by their widths

    void Add(SceneObject* entry) { m_list.emplace_back(entry); }
    void Sort();
    void Sort(const std::function<bool(const SceneObject*, const SceneObject*)>& comesBefore);
    void Clear() { m_list.clear(); }
    void Reposition();

    Direction m_direction = Direction::ToRightBottom;
    WrapMode m_wrapMode = WrapMode::Absolute;
    int32_t m_count = 0;  // entries in a row; 0 = all
    Vector2 m_padding;

private:
    void PlaceAbsolute(Vector2 signs);
    void PlaceRelative(Vector2 signs);
    std::vector<Ref<SceneObject>> m_list;
};

// Lays its grid out again when the game asks all grids to.
class UIGridRef : public Component {
public:
    void Ref(int32_t index);
    void Created() override;

    ::Ref<Grid> m_grid;
};
