// Between the waves of a challenge.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"
#include "Game/Restaurant/UI/AmusementPark/AmusementParkPauseWindow.h"
#include "Game/Restaurant/UI/AmusementPark/AmusementParkReviveWindow.h"
#include "Game/Restaurant/UI/AmusementPark/AmusementParkWheelWindow.h"
#include "Game/Restaurant/UI/AmusementPark/SkillChooseWindow.h"

namespace Game {

// A wave is done.
class AmusementParkCompleteWindow : public UnbuiltWindow<> {
    WINDOW(AmusementParkCompleteWindow)
};

// Covers the change from one restaurant to the next.
class AmusementParkLoadingWindow : public UnbuiltWindow<> {
    WINDOW(AmusementParkLoadingWindow)
};

}  // namespace Game
