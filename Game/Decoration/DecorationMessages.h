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
NUMBERED_MESSAGE(27, Decoration_SelectDecorationItem, Handle<DecorationItemBase>)  // the player chooses a skin for it
NUMBERED_MESSAGE(28, Decoration_ShowNotice, const DecorationTaskEntry*, TaskType)  // what comes next, after what
NUMBERED_MESSAGE(32, Decoration_CancelSelectDecoration)                            // he has, or has not
NUMBERED_MESSAGE(33, Decoration_MoveCameraToTarget, Handle<SceneObject>, Callback)
NUMBERED_MESSAGE(38, Decoration_GetSkin, int, int, int)  // piece, skin, and how many of its skins he has had
}  // namespace MessageKey

}  // namespace Game
