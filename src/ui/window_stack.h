#pragma once
#include "platform/objects/scene_object.h"

// The windows shown, each drawn above and standing in front of those that came before it. A window is a panel's layout.
class WindowStack {
public:
    static constexpr int32_t kHighestDepth = 5000;  // panels with more always lie above the windows

    void Join(SceneObject& window);
    void Leave(SceneObject& window);
    void Clear();

private:
    struct Entry {
        Ref<SceneObject> window;
        int32_t lastDepth = 0;  // the running ones before it joined
        float lastZ = 0;
    };
    void Place(Entry& entry);
    void StackAnew();
    std::vector<Entry>::iterator Find(SceneObject& window);

    std::vector<Entry> m_entries;  // the top window last
    int32_t m_depth = 1;           // the highest one of the top window
    float m_z = 0;                 // where the next window stands; falls towards the camera
};
