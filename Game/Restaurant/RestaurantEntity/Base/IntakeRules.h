// What a place of the kitchen takes: its own conditions, and whether the ingredients go with those that lie there.
#pragma once

#include <vector>

#include "Game/Restaurant/RestaurantEntity/Base/ServeGraph.h"

namespace Game {

class ProductContainer;

class IntakeRules {
public:
    bool ServiceTargetSingleAssociation = false;  // one of its targets has room
    bool ServiceTargetEmptyAssociation = false;   // one of its targets holds something
    bool CanServeAssociation = false;             // somebody further on would take the food
    bool ServeTargetAssociation = false;          // all of its targets would
    Handle<ProductContainer> MutexTarget;         // only one of the two holds food
    bool NeedCheckMakeAnyDish = true;             // the food can still become some dish

    bool Allow(ProductContainer& place, const Handle<IServeSource>& source) const;
    static bool HasRoomInTargets(const ProductContainer& place);
    // All of these lie there, or one of them.
    static bool CheckLinkedIngredients(const std::vector<int>& here, const std::vector<int>& ids, bool fullMatch);

private:
    bool CanAcceptIngredients(const ProductContainer& place, const IServeSource& source) const;

public:
    RECORD(IntakeRules, ServiceTargetSingleAssociation, ServiceTargetEmptyAssociation, CanServeAssociation,
           ServeTargetAssociation, MutexTarget, NeedCheckMakeAnyDish)
};

}  // namespace Game
