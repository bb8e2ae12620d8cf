#pragma once

#include <string>

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class UIObject;
}

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(58, SystemButon_ShowLockTips, std::string, Handle<UIObject>)  // the text; what it is about
}  // namespace MessageKey

}  // namespace Game
