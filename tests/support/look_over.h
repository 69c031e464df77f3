#pragma once
#include <string>
#include <vector>

#include "platform/base/ref.h"

class SceneObject;
class Toggle;

// Texts of a window, as it stands, that run out of the picture they stand on.
std::vector<std::string> LookOver(SceneObject& window);

// The classes of all windows, by name.
std::vector<std::string> AllPanels();

// A window's tabs that don't show now, and a touch on one of them.
std::vector<Ref<Toggle>> OtherTabs(SceneObject& window);
void TouchTab(const Toggle& tab);
