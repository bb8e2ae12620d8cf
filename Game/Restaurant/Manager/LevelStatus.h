#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(LevelStatus, PreStart, Paused, Running, WaitFinish, Finish)

ENUM(LevelResult, Unknown,
     Normal,  // none yet
     TimeOverWin, TimeOverFail, CustomerOverWin, CustomerOverFail, ThrowAway, Burned, LostCustomer,
     LostAllHp)  // wave challenges only

}  // namespace Game
