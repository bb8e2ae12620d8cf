#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

enum class TaskType : int;
struct DecorationTaskEntry;
class DecorationItemBase;

namespace MessageKey {
NUMBERED_MESSAGE(23, Decoration_DecorationTaskOnClick, const DecorationTaskEntry*)
NUMBERED_MESSAGE(24, Decoration_PreviewSkin, int)
NUMBERED_MESSAGE(25, Decoration_SaveSkin, int, bool)
NUMBERED_MESSAGE(26, Decoration_CompletedTask, int)
NUMBERED_MESSAGE(27, Decoration_SelectDecorationItem, Handle<DecorationItemBase>, int)
NUMBERED_MESSAGE(28, Decoration_ShowNotice, const DecorationTaskEntry*, TaskType)
NUMBERED_MESSAGE(32, Decoration_CancelSelectDecoration)
NUMBERED_MESSAGE(33, Decoration_MoveCameraToTarget, Handle<SceneObject>, Callback)
NUMBERED_MESSAGE(34, Decoration_WaitOpenTaskWindow)
NUMBERED_MESSAGE(35, Decoration_CelebrateTask, const DecorationTaskEntry*, Callback)
NUMBERED_MESSAGE(36, DecorationTouchController_TouchSpawn)
NUMBERED_MESSAGE(37, Decoration_RoomUnlockComplete)
NUMBERED_MESSAGE(38, Decoration_GetSkin, int, int, int)
NUMBERED_MESSAGE(39, DecorationTask_CompletedTask)
NUMBERED_MESSAGE(436, DecorationTaskWindow_ShowFireworks, Callback)
}  // namespace MessageKey

}  // namespace Game
