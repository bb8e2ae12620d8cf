// The windows of a wave challenge's level.
#pragma once

#include "Game/Restaurant/UI/AmusementPark/AmusementParkPauseWindow.h"
#include "Game/Restaurant/UI/AmusementPark/AmusementParkReviveWindow.h"
#include "Game/Restaurant/UI/AmusementPark/AmusementParkWheelWindow.h"
#include "Game/Restaurant/UI/AmusementPark/SkillChooseWindow.h"
#include "Game/Restaurant/UI/AmusementPark/WaveWindows.h"
