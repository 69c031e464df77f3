/*
 * Declares the call that tells the server which steps are done.
 */
#pragma once
#include <string>

namespace GuideRequests {
void Report(const std::string& done);
}
