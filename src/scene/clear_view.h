#pragma once
#include "platform/objects/component.h"

class BuildTransparency;
class MeshRenderer;

// Keeps the own character in sight: the tall things between him and this camera can be seen through.
class ClearView : public Component {
public:
    void Started() override;
    void Frame() override;

private:
    struct Thing {
        Ref<MeshRenderer> renderer;
        Ref<BuildTransparency> fade;  // from the first time on that it hides him
        double hidLast = -1;
        bool isSeenThrough = false;
    };
    std::vector<Thing> m_things;
    double m_nextLook = 0;
};
