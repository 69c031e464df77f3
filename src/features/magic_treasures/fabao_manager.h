#pragma once
#include "config/codes.h"
#include "framework/core/singletons.h"

// The player's magic treasures.
class FaBaoManager : public SingleInstance<FaBaoManager> {
public:
    static std::string GetFaBaoName(const std::string& name, Item_Quality quality);  // with its rank, in its colour
};
