// A cook's card before a duel: how he looks, his season's score and place. The other one's is empty until he is found.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

struct MatchmakingPlayer;

class MatchmakingPlayerInfo : public UIComponent {
public:
    Task<> ShowSelf();
    Task<> ShowUnknown();
    Task<> UpdateOpponent(MatchmakingPlayer opponent);  // sounds when he stands there

private:
    void ShowBackground(const char* transition);
    void RefreshUI(const std::string& name, int score, int rank);  // -1 and 0: none
    Handle<UIComponent> Info() const { return Need<UIComponent>("CompInfo"); }
};

}  // namespace Game
