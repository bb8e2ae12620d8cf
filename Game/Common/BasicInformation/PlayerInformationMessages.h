/*
 * Declares the numbered messages by which the windows for the player's information, name and
 * avatar tell others what happened in them.
 */
#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(189, BasicInformation_OnOpen)
NUMBERED_MESSAGE(190, BasicInformation_OnClose)
NUMBERED_MESSAGE(197, ModifyName_SaveName, std::string)  // the new name
NUMBERED_MESSAGE(198, ModifyName_OnHide)
NUMBERED_MESSAGE(199, ChangeAvatar_SaveAvatar)
NUMBERED_MESSAGE(200, ChangeAvatar_OnHide)
}  // namespace MessageKey

}  // namespace Game
