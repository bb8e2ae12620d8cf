// The window in which stories are told.
#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(290, Dialogue_CompleteAndCloseDialogueWindowStart, int)  // the story
NUMBERED_MESSAGE(291, Dialogue_CompleteAndCloseDialogueWindowFinished, int)  // the story
NUMBERED_MESSAGE(292, Dialogue_ExitDressUpScene, std::string)  // the scene to go back to
NUMBERED_MESSAGE(293, DialogueRecaps_DialogueItemOnClick, int)  // the story
NUMBERED_MESSAGE(294, DialogueRecaps_RestaurantItemOnClick, int)  // the restaurant
NUMBERED_MESSAGE(295, DialogueRecaps_OnBack)
NUMBERED_MESSAGE(296, Dialogue_UpdateCurrentDisplayText)
}  // namespace MessageKey

}  // namespace Game
