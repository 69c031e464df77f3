#pragma once
#include "framework/resources/game_unit.h"
#include "framework/time/time_task.h"

enum class Career_Type : int32_t;

// The ring under a walking player.
class CharacterHalo : public GameUnitBase<> {
public:
    void SetFashionMesh(int32_t fanshionRingID);
    std::string GetResName() const;  // the plain one of the class
    void Started() override;

    Career_Type m_type{};
    std::string mResourcesName;
};

// The light in which the own character revives.
class CharacterRelive : public GameUnitBase<> {
public:
    void Started() override;
    void Shine();  // for a moment

private:
    void LoadOver(bool complete, SceneObject* model);
    void GoOut() { Object().SetActive(false); }

    TimeTaskManager::Task m_lasts;
};
