// The town's own cooks stand among the players. Some of them are known from the stories, and look as they do there.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Engine {
class UIHolder;
}

namespace Game {

bool IsTownCook(const std::string& userId);  // and no person
bool IsStoryCook(const std::string& userId, const std::string& name);
// Facing the player, happy about the company.
Task<> ShowStoryCook(std::string name, Handle<UIHolder> place, float units);

}  // namespace Game
