#pragma once
#include <string>
#include <vector>

class SceneObject;

// Texts of a window, as it stands, that run out of the picture they stand on.
std::vector<std::string> LookOver(SceneObject& window);

// The classes of all windows, by name.
std::vector<std::string> AllPanels();
