/*
 * Keeps one background scene for two views and switches between them by turning marked objects on
 * and off. Load notes the wanted view; when the scene arrives, its CacheSceneFinder objects report
 * to Add, which shows those of that view. Later calls of Load switch at once and return nothing to
 * wait for.
 */
#include "features/login/cache_scene.h"

#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "platform/world/camera.h"
#include "platform/world/clip_player.h"
#include "platform/world/model.h"
#include "platform/world/scene.h"

namespace {
std::map<CacheScene::SceneType, Ref<SceneObject>> g_objects;
CacheScene::SceneType g_type = CacheScene::SceneType::None;
struct {
    Vector3 position;
    Quaternion rotation;
} g_rest;  // of the scene's camera: the view of the log-in

ClipPlayer* CameraClips() {
    const Camera* camera = Camera::Main();
    return camera ? camera->Object().Get<ClipPlayer>() : nullptr;
}

void RestCamera() {
    ClipPlayer* clips = CameraClips();
    if (!clips) return;
    // Stopped before the pose is set, as a running clip would move the camera away again.
    clips->Stop();
    clips->Object().SetLocalPosition(g_rest.position);
    clips->Object().SetLocalRotation(g_rest.rotation);
}

const AssetScript kFigure("xuanren02", "LogInScenceBG", {}, "role_login");
}  // namespace

void CacheSceneFinder::Started() {
    if (DebugHelper::ShowLog()) {
        DebugHelper::Log(DebugTypeEnum::ResourseLog, "CacheScene Start," + Object().Name());
    }
    CacheScene::Add(m_type, &Object());
}
SCRIPT(CacheSceneFinder, (m_type), ())

std::shared_ptr<SceneLoad> CacheScene::Load(SceneType type) {
    if (type != g_type && g_objects[g_type]) g_objects[g_type]->SetActive(false);
    g_type = type;
    // The Login object stands for the whole scene: without it the scene is loaded. g_type is
    // already set, so Add knows what to show.
    if (!g_objects[SceneType::Login]) return LoadScene(Define::SCENE);
    if (g_objects[type]) g_objects[type]->SetActive(true);
    if (type == SceneType::Login) RestCamera();
    return nullptr;
}

void CacheScene::Add(SceneType type, SceneObject* object) {
    // The first object of a type stays; a later one is left untouched.
    if (!object || g_objects[type]) return;
    g_objects[type] = object;
    object->SetActive(type == g_type);
    if (const ClipPlayer* clips = CameraClips()) {
        // Every accepted object reads the pose again, so this has to happen before a clip moves
        // the camera.
        g_rest = {clips->Object().LocalPosition(), clips->Object().LocalRotation()};
    }
}

void CacheScene::Clear() { g_objects.clear(); }

void CacheScene::PlayCamera(int32_t career, int32_t sex) {
    static constexpr const char* kCareers[] = {"ZS", "FS", "DS"};
    ClipPlayer* clips = CameraClips();
    if (!clips) return;
    if (career < 1 || career > 3 || sex < 0 || sex > 1) return clips->Stop();
    // Career 2 with sex 1 plays Create_Camera_FS_M.
    clips->CrossFade(Format("Create_Camera_{0}_{1}", kCareers[career - 1], sex == 1 ? "M" : "F"));
}
