#pragma once
#include "config/codes.h"
#include "platform/objects/component.h"

class TestPlayerController;

// The test scene: a developer walks a player's figure about the town, lets it cast and be hit, and changes its model,
// without a server. It starts what that takes by itself, and stands in the place of the game, never beside it: it tells
// the figure to stop in every frame without a key.
class TestSceneStart : public Component {
public:
    static constexpr int32_t kOrder = -1000;  // as the game, which drives the timers otherwise

    Career_Type RoleType = Career_Type::Warrior;
    float MoveSpeed = 4;
    Ref<TestPlayerController> currentPlayer;  // absent until everything has loaded

    void Started() override;
    void Frame() override;
    void FixedStep() override;

private:
    void Suc(bool success);
    Routine Load();
    void CreatePlayer();
    void OnTestChangeModel(const std::string& name);
};
