// Spiders in a level.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}  // namespace Engine

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(481, LittleSpider_ClickSpider, Handle<SceneObject>)
NUMBERED_MESSAGE(482, LittleSpider_MoveSpiderItemToPool, Handle<SceneObject>)
}  // namespace MessageKey

}  // namespace Game
