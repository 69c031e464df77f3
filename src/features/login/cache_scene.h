#pragma once
#include <memory>

#include "platform/objects/scene_object.h"

class SceneLoad;

// Marks the objects of the background scene that only one of its two views shows.
class CacheSceneFinder : public Component {
public:
    enum class SceneType : int32_t { None, Login, Role };
    SceneType m_type = SceneType::None;
    void Started() override;
};

// The log-in and the roles stand before one scene, which is loaded once; after that only the view changes.
class CacheScene {
public:
    using SceneType = CacheSceneFinder::SceneType;

    // The scene's pending load, or none when it is there and the view has changed already.
    static std::shared_ptr<SceneLoad> Load(SceneType type);
    static void Add(SceneType type, SceneObject* object);
    static void Clear();  // the game's maps take its place

    // Glides to a role by its class and sex, or stands still for others.
    static void PlayCamera(int32_t career, int32_t sex);
};
