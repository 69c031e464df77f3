/*
 * Shows the log-in's background and keeps the six showcase figures of the role screens.
 * PreLoadBeforeEnter has to run first: it builds the figures under the keys 1 to 3 and 11 to 13,
 * and the other methods of the manager look them up by key and do nothing for a missing one. A
 * figure is hidden in two separate ways, by moving it far off or by switching it off, and undoing
 * one doesn't undo the other.
 */
#include "features/login/login_models.h"

#include "features/login/cache_scene.h"
#include "framework/core/define.h"
#include "game/game_main.h"
#include "platform/assets/assets.h"
#include "platform/widgets/sprite.h"
#include "platform/world/animator.h"
#include "ui/ui_root.h"

namespace {
constexpr Vector3 kOutOfSight{9999, 9999, 9999};

const char* ModelName(int32_t career, int32_t sex) {
    static constexpr const char* kNames[2][3] = {
        {Define::WARRIOR_MAX_CLOTHES_FEMALE, Define::MASTER_MAX_CLOTHES_FEMALE, Define::TAOIST_MAX_CLOTHES_FEMALE},
        {Define::WARRIOR_MAX_CLOTHES_MALE, Define::MASTER_MAX_CLOTHES_MALE, Define::TAOIST_MAX_CLOTHES_MALE}};
    // The rows go by sex, 0 female and 1 male; classes count from 1, so class 2 with sex 1 reads
    // row 1, column 1.
    return At(At(kNames, sex), career - 1);
}

// "role_ZS_M": where the camera looks for this figure.
SceneObject* PlaceOf(int32_t key) {
    static constexpr const char* kCareers[] = {"ZS", "FS", "DS"};
    // The last digit is the class. Key 11 gives (1 + 2) % 3 = 0 and so "role_ZS_M"; key 3 gives 5
    // % 3 = 2 and so "role_DS_F".
    return Scene::Find(Format("role_{0}_{1}", kCareers[(key % 10 + 2) % 3], key >= 10 ? "M" : "F"));
}
}  // namespace

void LogInScenceBG::Created() {
    const std::string& picture = GameMain::loginTexture;
    const auto shown =
        AssetStore::Get().Load<Template>(picture.empty() ? Define::WARRIOR_MAX_CLOTHES_MALE : "LoginPicture");
    if (!shown) return;
    // Who waits for the log-in looks at the moon; the roles stand on places of their own.
    m_shown =
        shown->Instantiate(picture.empty() ? &Object() : UIRootInstrance::instance()->AnchorOf(UIAnchorEnum::Center));
    m_shown->Add<CacheSceneFinder>()->m_type = CacheScene::SceneType::Login;
    if (!picture.empty()) m_shown->GetBelow<TextureWidget>()->SetPicture(picture);
}

void LogInScenceBG::Destroyed() {
    // It hangs on the UI root's anchor, not below this object, and would stay on the screen
    // otherwise.
    if (m_shown) m_shown->Destroy();  // the picture lies among the panels
}
SCRIPT(LogInScenceBG, (), ())

void BestPlayer::Set(int32_t career, int32_t sex) {
    m_career = career;
    m_sex = sex;
    InitResource(ModelName(career, sex));
}

void LoginModelManager::PreLoadBeforeEnter() {
    for (int32_t sex = 0; sex < 2; ++sex) {
        for (int32_t career = 1; career <= 3; ++career) {
            const int32_t key = sex * 10 + career;
            // Figures that still exist are kept, so a repeated call builds just those that are
            // missing.
            if (m_models.contains(key) && m_models[key]) continue;
            BestPlayer* player = GameUnitCreater::CreateGameUnit<BestPlayer>();
            player->Object().SetName(Format("BestPlayer{0}", key));
            player->Object().SurviveSceneChange();
            player->Set(career, sex);
            m_models[key] = player;
        }
    }
}

SceneObject* LoginModelManager::GetCurrentDragCareer(int32_t key) const {
    const auto found = m_models.find(key);
    return found != m_models.end() && found->second ? &found->second->Object() : nullptr;
}

void LoginModelManager::SetShow(int32_t key) {
    SceneObject* model = GetCurrentDragCareer(key);
    if (!model) return;
    const SceneObject* place = PlaceOf(key);
    // A scene without the named place puts the figure at the origin, unrotated.
    model->SetPosition(place ? place->Position() : Vector3{});
    model->SetRotation(place ? place->Rotation() : Quaternion{});
}
void LoginModelManager::SetHide(int32_t key) {
    if (SceneObject* model = GetCurrentDragCareer(key)) model->SetPosition(kOutOfSight);
}
void LoginModelManager::HideAll() {
    for (const auto& [key, model] : m_models) SetHide(key);
}
void LoginModelManager::SetActive(int32_t key, bool active) {
    if (SceneObject* model = GetCurrentDragCareer(key)) model->SetActive(active);
}
void LoginModelManager::SetAllInactive() {
    for (const auto& [key, model] : m_models) SetInactive(key);
}
