// A cook after a duel, with his pet: glad in a warm light, crestfallen, or as before when nobody has won.
#pragma once

#include "Game/RestaurantPK/DuelTypes.h"
#include "Game/RestaurantPK/Lobby/DuelFigure.h"

namespace Game {

class ResPKResultPlayerRole : public DuelFigure {
public:
    Task<> InitializeUI(bool isSelf);  // nobody sees yet who has won
    void PlayAnimation() { ShowResultStatus(false); }
    void SetSkip();

private:
    Task<> InitializeLight();
    void ShowResultStatus(bool isSkip);

    RestaurantPKResult _result = RestaurantPKResult::Tie;
    bool _isShowResultStatusEnd = false;
};

}  // namespace Game
