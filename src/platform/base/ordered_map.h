#pragma once
#include <tsl/ordered_map.h>

// A hash map that enumerates in the order of insertion; erase keeps that order.
template <class Key, class Value, class Hash = std::hash<Key>>
using OrderedMap = tsl::ordered_map<Key, Value, Hash>;
