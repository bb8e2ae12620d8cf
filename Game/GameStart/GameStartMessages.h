/*
 * Numbered message keys through which the start scene and the opening story tell other code what
 * has happened.
 */
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(5, Launch_UpdateProBar)
NUMBERED_MESSAGE(6, Launch_GameStart)
NUMBERED_MESSAGE(287, BeginCGWindow_Open)
NUMBERED_MESSAGE(308, GameStartWindow_PlayButtonTapped)
NUMBERED_MESSAGE(309, GameStartSceneController_Login)
}  // namespace MessageKey

}  // namespace Game
