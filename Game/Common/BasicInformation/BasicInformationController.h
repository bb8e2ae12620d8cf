// What the player's card says, from what is saved.
#pragma once

#include <string>

namespace Game::BasicInformationController {

std::string PlayerNameText();
std::string PlayerNameInSentence();  // who has chosen none yet is called by the usual one
std::string StarsText();
// Where the next level is. Empty for what has no name.
std::string CurrentCityText();
std::string CurrentStoryText();
std::string CurrentRestaurantText();

}  // namespace Game::BasicInformationController
