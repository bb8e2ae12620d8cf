// One of the two cooks who face each other before a duel.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

struct MatchmakingPlayer;

class CookPlayerInfo : public UIComponent {
public:
    Task<> InitializeSelfUI(int petId);
    Task<> InitializeOpponentUI(const MatchmakingPlayer* opponent);  // null: nobody knows who it is
};

}  // namespace Game
