// What fingers do to a place of the kitchen: one tap hands its plate on, two throw it away. Who offers a guest
// something that nobody ordered is warned, a moment later, in case the second tap still comes.
#pragma once

#include "Engine/Motion/Tween.h"
#include "Game/Engine.h"

namespace Game {

class ProductContainer;

class PlaceTouch {
public:
    // When its plate may be thrown away; burnt food always may.
    bool SingleCanThrow = false;
    bool ThrowMustBurnt = false;
    int DiscardedIngredientCount = -1;  // more than so many pieces; -1: it isn't a single one

    // True: the tap did something.
    bool Tap(ProductContainer& place);
    bool TapThroughDevice(ProductContainer& place, bool checkServeWrong);
    bool TryServe(ProductContainer& place, bool checkServeWrong);
    bool Throw(ProductContainer& place) const;
    bool CanThrow(const ProductContainer& place) const;
    bool CheckServeWrongDish(ProductContainer& place);  // true when a warning is on its way
    void ForgetWarning() { _wrongDishTweener.Kill(); }

private:
    static void WarnOfWrongDish(ProductContainer& place);
    Tween _wrongDishTweener;

public:
    RECORD(PlaceTouch, SingleCanThrow, ThrowMustBurnt, DiscardedIngredientCount)
};

}  // namespace Game
