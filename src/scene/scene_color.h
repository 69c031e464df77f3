#pragma once
#include <deque>

#include "framework/core/singletons.h"

// The colours of a scene's units. Absent until a scene brings one along.
class SceneColorInstance : public SceneSingleInstanceNoCreate<SceneColorInstance> {
public:
    static constexpr const char* kName = "SceneColorInstance";

    Color m_color{1, 1, 1, 1};
    std::deque<Color> m_Tempcolor;
    Color m_MonsterColor{180 / 255.0f, 180 / 255.0f, 180 / 255.0f, 1};
    Color m_baseColor{1, 1, 1, 1};
    Color m_MainCharacterColor{1, 1, 1, 1};
};
