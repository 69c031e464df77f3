#pragma once

// The way into a map.
namespace SceneHelper {
// Loads the scene of the player's map behind the loading screen, then raises LoadMapOver and SceneChangeOver.
void ChangeScene();
}  // namespace SceneHelper
