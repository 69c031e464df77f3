#pragma once
#include <string>
#include <vector>

class SceneObject;

// Texts of a window, as it stands, that run out of the picture they stand on.
std::vector<std::string> LookOver(SceneObject& window);

// The classes of all windows, by name.
std::vector<std::string> AllPanels();

// A window's tabs that don't show now: what is written on them, and their paths.
std::vector<std::pair<std::string, std::string>> OtherTabs(SceneObject& window);
