#pragma once

#include <string>

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}  // namespace Engine

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(93, DailySignWindow_Close)
NUMBERED_MESSAGE(371, ServerActivity_RefreshData, std::string)
NUMBERED_MESSAGE(372, ServerActivity_ShowTipsBubble)
NUMBERED_MESSAGE(374, ActivityEntryClosed, std::string)
NUMBERED_MESSAGE(375, ServerActivityEntryClosed, std::string)
NUMBERED_MESSAGE(481, LittleSpider_ClickSpider, Handle<SceneObject>)
NUMBERED_MESSAGE(482, LittleSpider_MoveSpiderItemToPool, Handle<SceneObject>)
}  // namespace MessageKey

}  // namespace Game
