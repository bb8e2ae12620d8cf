/*
 * Turns the saved profiles into the texts of the player's card, with names looked up in the
 * configuration. Nothing is kept between calls, so each text reflects the profile at that moment.
 * City and story both start from the city that the current region belongs to.
 */
#include "Game/Common/BasicInformation/BasicInformationController.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/PlayerProfile.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game::BasicInformationController {

static constexpr int BeforeFirstCity = 34000;

static int CurrentCity() {
    return Config<RestaurantConfig>().GetCityIdByRegionId(Profile<RestaurantProfile>()->CurRegionId());
}

std::string PlayerNameText() {
    return Profile<PlayerProfile>()->PlayerName;
}
std::string PlayerNameInSentence() {
    // The plain name may be empty; a sentence needs something in its place.
    const std::string name = PlayerNameText();
    return name.empty() ? "Rud" : name;
}
std::string StarsText() {
    return std::to_string(Profile<RestaurantProfile>()->GetSumStar());
}
std::string CurrentCityText() {
    return Config<CityConfig>().GetCityNameById(CurrentCity());
}
std::string CurrentStoryText() {
    const std::string* text = Localization::Find("CHAPTER_NUMBER");
    bool isBlank = !text || text->find_first_not_of(" \t\n") == std::string::npos;
    // A missing or blank pattern gives no text. Otherwise the remainder is the chapter's number:
    // city 34003 gives 3.
    return isBlank ? "" : Format(*text, CurrentCity() % BeforeFirstCity);
}
std::string CurrentRestaurantText() {
    return Config<RestaurantConfig>().GetNameByRegionId(Profile<RestaurantProfile>()->CurRegionId());
}

}  // namespace Game::BasicInformationController
