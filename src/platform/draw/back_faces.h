#pragma once
#include <vector>

class Mesh;

// For each triangle, whether it is ever seen from behind, looked at from all around: robes and capes are, heads are
// not. What is not can be left out when it faces away, which is half of a figure.
std::vector<bool> FindSeenBacks(const Mesh& mesh);
