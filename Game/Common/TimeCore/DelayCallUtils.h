// An action after some frames or seconds, with another one on the way if wanted. Nothing can stop it any more: let the
// actions hold handles, or write a task in the object that waits, which ends with it.
#pragma once

#include "Game/Engine.h"

namespace Game::DelayCallUtils {

void DelayFrameCall(int frames, Callback action);
void DelayFrameCall(int frames, Callback update, Callback action);  // update runs in each of the frames

// Whole seconds only: 2.9 waits 2 seconds.
void DelaySecondCall(float time, Callback action);
// Update runs after each second. A begun second counts as a whole one, except that a time below 1 waits not at all.
void DelaySecondCall(float time, Callback update, Callback action);

}  // namespace Game::DelayCallUtils
