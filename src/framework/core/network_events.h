#pragma once
#include "framework/core/event_bus.h"
#include "framework/core/singletons.h"

// What became of the connections.
class NetWorkEventMananger : public EventControler<NetWorkEventMananger> {};
using NetWEM = SingleInstance<NetWorkEventMananger>;

namespace NetWorkEventEnum {
template <class... Forms>
using Key = EventKey<NetWorkEventMananger, Forms...>;

inline constexpr Key<void()> GlobalServerConnection_Succeed{0, "GlobalServerConnection_Succeed"};
inline constexpr Key<void()> GlobalServerConnection_Failed{1, "GlobalServerConnection_Failed"};
inline constexpr Key<void()> MapServerConnection_Succeed{2, "MapServerConnection_Succeed"};
inline constexpr Key<void()> MapServerConnection_Failed{3, "MapServerConnection_Failed"};
inline constexpr Key<void()> NoNetConnection{4, "NoNetConnection"};
inline constexpr Key<void()> WIFIConnection{5, "WIFIConnection"};
inline constexpr Key<void()> DataConnection{6, "DataConnection"};
inline constexpr Key<void()> Connection_Check_Succeed{7, "Connection_Check_Succeed"};
inline constexpr Key<void()> DisConnection{8, "DisConnection"};
inline constexpr Key<void()> ChangeMap_MessageGet{9, "ChangeMap_MessageGet"};
}  // namespace NetWorkEventEnum
