/*
 * Numbers the messages that the styling screens exchange and fixes the arguments of each. The
 * payload types are only declared, so code that looks inside them must include their own headers.
 */
#pragma once

#include <memory>

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Game {

struct DUTaskItemData;
struct SkinEntry;
class DUTaskLikesButton;

namespace MessageKey {
// Task items travel as shared pointers; the SkinEntry is a plain pointer and keeps nothing alive.
NUMBERED_MESSAGE(406, DressUpTask_PlayButtonClick, std::shared_ptr<DUTaskItemData>)
NUMBERED_MESSAGE(407, DressUpTask_TaskItemClick, std::shared_ptr<DUTaskItemData>)
NUMBERED_MESSAGE(408, DressUpTask_ShowPutOnEffect, const SkinEntry*)
NUMBERED_MESSAGE(409, DressUpTask_ChangeSkinFinished)
NUMBERED_MESSAGE(410, DressUpTask_ImmediatelyCloseScoreWindow)
NUMBERED_MESSAGE(411, DressUpTask_ImmediatelyCloseWardobeWindow)
NUMBERED_MESSAGE(412, DressUpTask_MainWindowOnClose)
NUMBERED_MESSAGE(413, DressUpTask_EnterShowNewTaskTips)
NUMBERED_MESSAGE(420, DressUpTask_LikesButtonClick, Handle<DUTaskLikesButton>)
NUMBERED_MESSAGE(421, DressUpTask_ComboToExtendScore, int, bool)  // points; whether they are the player's
}  // namespace MessageKey

}  // namespace Game
