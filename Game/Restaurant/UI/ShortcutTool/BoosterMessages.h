#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

enum class EffectType : int;
class ShortcutToolItem;

namespace MessageKey {
// The button; whether for all guests; the booster
NUMBERED_MESSAGE(107, ShortcutTool_RecoverCustomer, Handle<SceneObject>, bool, int)
// The button; whether for all guests; the booster
NUMBERED_MESSAGE(108, ShortcutTool_RecoverAllCustomer, Handle<SceneObject>, bool, int)
NUMBERED_MESSAGE(109, ShortcutTool_RecoverOrder, Handle<SceneObject>, int)  // the button; the booster
NUMBERED_MESSAGE(110, ShortcutTool_UniversalFood, Handle<SceneObject>, int)  // the button; the booster
NUMBERED_MESSAGE(111, ShortcutTool_CountChanged)
NUMBERED_MESSAGE(112, ConsumableBag_UseProp, int, EffectType)  // the booster, 0 for none
NUMBERED_MESSAGE(231, ShortcutTool_ShowBubble, Handle<ShortcutToolItem>)
}  // namespace MessageKey

}  // namespace Game
