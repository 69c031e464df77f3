#pragma once
#include <string>

class PracticeWorld;

// Opens a window as the game does, with what it tells of.
void OpenWindow(const std::string& name, PracticeWorld& world);

// Opens every window, with each of its tabs, for a role that has seen it all and for one that has just begun. Saves a
// picture of each, and sheets with them side by side: index.html shows them all. Given a name's beginning, only those.
bool SaveWindowSheets(const std::string& folder, const std::string& only = "");
