#pragma once
#include <string>

struct PracticeRole;

// What the role has been shown, as the client tells it.
std::string& GuideStepsOf(PracticeRole& role);
void ShowAround(PracticeRole& role);  // all of it: nothing steps in its way
