// Packs that the game server makes up for one player, by the campaign's name.
#pragma once

#include <optional>
#include <string>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

struct CampaignConfig;

Task<std::optional<CampaignConfig>> AskForCampaign(std::string name);  // nothing when there is none, or no server

}  // namespace Game
