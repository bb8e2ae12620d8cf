// A cook's card after a duel: the season's points and place, first as they were and then as they are now.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class RestaurantPKRuntimeData;

class ResPKResultPlayerInfo : public UIComponent {
public:
    void InitializeUI(bool isSelf);
    Task<> PlayerScoreAndRankAnimation();
    void SetSkip();

private:
    struct Standing {
        int Score = 0, Rank = 0;  // from 1; 0: none
    };
    void SetRankText(const Standing& standing);
    void CheckLatestData();  // what the ranking says by now
    void DisplayLatestData();
    Task<> PlayGain();
    Task<> PlayerScoreAnimation();
    Task<> PlayerRankAnimation();

    std::shared_ptr<RestaurantPKRuntimeData> _match;
    Standing _before, _after;
    int _changeScore = 0;
    bool _isSelf = false, _isSkip = false, _isPlayAnimEnd = false;
};

}  // namespace Game
