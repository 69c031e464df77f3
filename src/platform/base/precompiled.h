// What nearly every file uses, compiled once.
#pragma once
#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

#include "platform/base/callback.h"
#include "platform/base/each.h"
#include "platform/base/errors.h"
#include "platform/base/math.h"
#include "platform/base/ordered_map.h"
#include "platform/base/ref.h"
#include "platform/base/text.h"
