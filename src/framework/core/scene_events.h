/*
 * Declares the typed keys for scene, portal and camera events. They name a manager type of their
 * own, which sets them apart from the keys of other managers.
 */
#pragma once
#include "framework/core/event_bus.h"
#include "framework/core/singletons.h"

// Map changes, the selected unit and the camera.
class MessageCharacterController;
// A declaration is enough, as MoveInPortal only passes a pointer.
struct PortalInfo;

class SceneEventManager : public EventControler<SceneEventManager> {};
using SEM = SingleInstance<SceneEventManager>;

namespace SceneEventEnum {
template <class... Forms>
using Key = EventKey<SceneEventManager, Forms...>;

inline constexpr Key<void()> SceneChange{0, "SceneChange"};
inline constexpr Key<void()> SceneChangeOver{2, "SceneChangeOver"};
inline constexpr Key<void()> LoadMapOver{3, "LoadMapOver"};
// Two forms: one with a portal, one with no argument at all.
inline constexpr Key<void(const PortalInfo*), void()> MoveInPortal{4, "MoveInPortal"};
inline constexpr Key<void()> SceneChoiceRole_Animation_Over{6, "SceneChoiceRole_Animation_Over"};
inline constexpr Key<void(int32_t, int32_t)> Camera_Shake{7, "Camera_Shake"};
inline constexpr Key<void(float)> Camera_Zoom{8, "Camera_Zoom"};
inline constexpr Key<void(Ref<MessageCharacterController>)> SeleteCharacterChange{9, "SeleteCharacterChange"};
inline constexpr Key<void(bool)> Camera_Gray{10, "Camera_Gray"};
inline constexpr Key<void()> ShowPlayerTypeChange{12, "ShowPlayerTypeChange"};
}  // namespace SceneEventEnum
