// Buying with gems inside of a window: gems fly from the player's bar to the button that was pressed. The first one
// that lands pays and hands over; the task ends with the last one, and tells whether the player could pay.
//
//     if (!HasGemsOrOpensShop(15)) co_return;
//     TouchHold hold;
//     if (co_await BuyWithFlyingGems(gems, button, {.PropId = booster, .Price = 15, .Channel = ClassViewName})) Use();
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIObject.h"
#include "Game/Engine.h"

namespace Game {

struct GemPurchase {
    int PropId = 0;
    int Count = 1;
    int Price = 0;        // of all together
    std::string Channel;  // where it was bought, for the statistics
    float IconScale = 0.8f;
};

bool HasGemsOrOpensShop(int price);
// Nothing is bought when the button went away meanwhile.
Task<bool> BuyWithFlyingGems(Handle<UIObject> source, Handle<UIObject> target, GemPurchase purchase);

}  // namespace Game
