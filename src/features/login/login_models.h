#pragma once
#include "framework/resources/game_unit.h"

// The figure on the log-in's background, or the flat picture that the settings name in place of the whole scene.
class LogInScenceBG : public Component {
public:
    void Created() override;
    void Destroyed() override;

private:
    Ref<SceneObject> m_shown;
};

// A figure that shows one class and sex in full dress.
class BestPlayer : public GameUnitBase<> {
public:
    void Set(int32_t career, int32_t sex);
    int32_t Key() const { return m_career + 10 * m_sex; }

private:
    int32_t m_career = 0, m_sex = 0;
};

// One showcase figure for each class and sex, kept for the whole run. The key is sex × 10 + class.
class LoginModelManager : public SingleInstance<LoginModelManager> {
public:
    const OrderedMap<int32_t, Ref<BestPlayer>>& Models() const { return m_models; }
    void PreLoadBeforeEnter();

    void SetShow(int32_t key);  // on its place in the background scene
    void SetHide(int32_t key);  // out of sight, loaded and moving
    void HideAll();
    void SetActive(int32_t key) { SetActive(key, true); }
    void SetInactive(int32_t key) { SetActive(key, false); }
    void SetAllInactive();
    SceneObject* GetCurrentDragCareer(int32_t key) const;  // what a drag turns; null for an unknown key

private:
    void SetActive(int32_t key, bool active);
    OrderedMap<int32_t, Ref<BestPlayer>> m_models;
};
