#pragma once
#include "framework/core/singletons.h"

// The guide that shows new players around.
class UGuideData : public SingleInstance<UGuideData> {
public:
    bool IsGuideIng = false;  // a step is on the screen: nothing else asks for attention
};
