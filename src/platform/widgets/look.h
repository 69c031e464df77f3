#pragma once
#include <optional>

#include "platform/base/math.h"

// The interface's colours by name; data/parts/README.md says what each is for. Layouts write color="gold", texts
// [#gold].
namespace Look {
std::optional<Color> Find(std::string_view name);
Color Named(std::string_view name);  // white, and a log line, for an unknown one
}  // namespace Look
