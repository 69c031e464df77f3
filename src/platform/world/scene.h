#pragma once
#include <memory>
#include <string>

// An asynchronous load of a scene. It replaces the running one as soon as it is in; what survives scene changes stays.
class SceneLoad {
public:
    bool IsDone() const { return m_progress >= 1; }
    float Progress() const { return m_progress; }

private:
    friend struct SceneLoading;
    float m_progress = 0;
};

// The objects of a scene that are tall enough to hide somebody: trees, houses, pieces of walls. Each shows one mesh,
// whose corners stand at their places in the world.
constexpr const char* kTallThing = "tall thing";

// A missing or broken scene gives an empty one with a camera, and a log line. A second call replaces a pending one,
// which then is never done.
std::shared_ptr<SceneLoad> LoadScene(std::string name);
