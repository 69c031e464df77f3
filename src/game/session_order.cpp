/*
 * Fills places with calls and runs a table of them from the first index up, each under Guard so
 * that one that throws doesn't stop the rest.
 */
#include "game/session_order.h"

#include <cstdlib>

void SessionOrder::Enter(Call& place, const char* order, int32_t index, Call call) {
    if (place) {
        PlatformLog(LogKind::Error, Format("two steps want place {0} of {1}", index, order));
        std::abort();
    }
    place = call;
}

void SessionOrder::RunAll(const Call* places, int32_t count, const char* order) {
    for (int32_t i = 0; i < count; ++i) {
        if (places[i]) Guard(Format("step {0} of {1}", i, order), places[i]);
    }
}
