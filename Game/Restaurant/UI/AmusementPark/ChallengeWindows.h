// The windows of a wave challenge.
#pragma once

#include "Game/Activity/AmusementPark/Model/BuffType.h"
#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

// Offers skills of a group and grants the chosen one.
struct SkillChooseWindowData {
    Game::SkillGroup SkillGroup = Game::SkillGroup::None;
    Game::Callback Callback;  // once it closes
    int SkillPoolIndex = 0;
    int EventId = 0;
};
class SkillChooseWindow : public UnbuiltWindow {
    WINDOW(SkillChooseWindow)
};

// The wheel of rewards, free or for an advert.
struct AmusementParkWheelWindowData {
    bool IsFree = false;
    Game::Callback Callback;  // once it closes
    int CurWave = 0;
    int EventId = 0;
};
class AmusementParkWheelWindow : public UnbuiltWindow {
    WINDOW(AmusementParkWheelWindow)
};

// The offer to go on when all hit points are lost.
struct AmusementParkReviveWindowData {
    Callback CallBack;  // when the player declines
};
class AmusementParkReviveWindow : public UnbuiltWindow {
    WINDOW(AmusementParkReviveWindow)
};

// Closing it lets the level go on.
class AmusementParkPauseWindow : public UnbuiltWindow {
    WINDOW(AmusementParkPauseWindow)
};

// A wave is done.
class AmusementParkCompleteWindow : public UnbuiltWindow {
    WINDOW(AmusementParkCompleteWindow)
};

// Covers the change from one restaurant to the next.
class AmusementParkLoadingWindow : public UnbuiltWindow {
    WINDOW(AmusementParkLoadingWindow)
};

}  // namespace Game
