#pragma once
#include <string>
#include <vector>

#include "platform/base/math.h"
#include "platform/objects/component.h"

class Label;

// Which way a number flies: away from who struck.
enum class ShowHUDType : int32_t { CENTER, TOPLEFT, TOPRIGHT, BOTTOMLEFT, BOTTOMRIGHT, TALK, TOP, BOTTOM, RIGHT, LEFT };

// How it looks.
enum class FloatStyle : int32_t { Hit, Critical, Injury, BeHit, Exp };

// Short texts that spring from a unit's head, drift and fade. Each takes a place where no other one stands.
class FloatText : public Component {
public:
    void Add(const std::string& text, FloatStyle style, ShowHUDType way);
    void ClearAll();

    void LateFrame() override;
    void Created() override;
    void Destroyed() override;

private:
    struct Entry {
        Ref<Label> label;
        double time = 0;
        Vector2 from, way;
        float size = 1;
    };
    Vector2 FreePlace(ShowHUDType way) const;
    Label* FreeLabel();

    std::vector<Entry> m_list;  // the oldest first
    std::vector<Ref<Label>> m_unused;
};
