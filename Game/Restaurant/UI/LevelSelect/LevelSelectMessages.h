#pragma once

#include <string>

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class UIObject;
}

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(161, LevelSelect_ShowPropTips, std::string, Handle<UIObject>)  // the text; what it is about
NUMBERED_MESSAGE(162, LevelSelect_OnPlay)
NUMBERED_MESSAGE(163, LevelScore_GetStageReward)
NUMBERED_MESSAGE(400, LevelSelectedWindow_UsePetFeed)
}  // namespace MessageKey

}  // namespace Game
