// Buying with gems inside of a window: gems fly from the player's bar to the button that was pressed. The first one
// that lands pays; the task ends with the last one.
//
//     TouchHold hold;
//     if (!co_await PayWithFlyingGems(gems, button, [this] { return Buy(); })) co_return;
//     co_await Seconds(0.3);
//     UseConsumables();
#pragma once

#include <functional>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIObject.h"
#include "Game/Engine.h"

namespace Game {

// `pay` tells whether the player could pay; it isn't called when the button went away meanwhile.
Task<bool> PayWithFlyingGems(Handle<UIObject> source, Handle<UIObject> target, std::function<bool()> pay,
                             float scale = 0.8f);

}  // namespace Game
