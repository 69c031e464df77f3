#pragma once
#include <string>

// Opens every window, with each of its tabs, for a role that has seen it all and for one that has just begun. Saves a
// picture of each, and sheets with them side by side: index.html shows them all.
bool SaveWindowSheets(const std::string& folder);
