#pragma once
#include <string>

// Other values than data/settings.json has, for this run: the command line and tests bring them before the client
// starts.
namespace ChangedSettings {
// False when the file has no such setting, or one of another kind.
bool Set(const std::string& name, const std::string& value);
void Clear();  // what the file says counts again
}  // namespace ChangedSettings
