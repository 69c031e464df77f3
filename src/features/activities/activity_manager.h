#pragma once
#include "framework/core/singletons.h"

// The timed events of the game server.
class ActivityManager : public SingleInstance<ActivityManager> {
public:
    int32_t openServerTime() const { return m_openServerTime; }  // Unix seconds; 0 until the server told it
    void SetOpenServerTime(int32_t time) { m_openServerTime = time; }

private:
    int32_t m_openServerTime = 0;
};
