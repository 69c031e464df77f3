#pragma once
#include <string>

#include "platform/base/callback.h"

// What begins by itself calls the player away once a day, however often he logs in, and never from a window or a fight
// of his own hand: a hunt that goes on by itself goes on behind the question.
// What he misses stands in the windows of the events.
namespace Invitations {
bool IsFighting();  // by hand or by himself
bool IsFree();      // to be called away
// The event is known by its activity's id or any other name. On the way to a map it waits until he is there.
//     Invitations::Call(ToText(data->id()), Helpers::Language(kHasBegun), [] { … });
void Call(const std::string& event, const std::string& question, Callback<void()> go);
}  // namespace Invitations
