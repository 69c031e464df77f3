/*
 * Declares the keys for connection events of NetWorkEventMananger; a key joins a number, a name
 * and the argument list of its event, here an empty one.
 */
#pragma once
#include "framework/core/event_bus.h"
#include "framework/core/singletons.h"

// What became of the connections.
class NetWorkEventMananger : public EventControler<NetWorkEventMananger> {};
using NetWEM = SingleInstance<NetWorkEventMananger>;

namespace NetWorkEventEnum {
template <class... Forms>
using Key = EventKey<NetWorkEventMananger, Forms...>;

inline constexpr Key<void()> ChangeMap_MessageGet{9, "ChangeMap_MessageGet"};
inline constexpr Key<void()> Lines_MessageGet{10, "Lines_MessageGet"};
}  // namespace NetWorkEventEnum
