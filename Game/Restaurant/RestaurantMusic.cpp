/*
 * Picks a track name from the level's rules, else from the town's music if the rules follow it,
 * else from the region's music, and fades in the Bgm of that name. The name chosen last is kept
 * between calls and handed to the region's pick.
 */
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/RestaurantMusic.h"

#include <string>

#include "Engine/Core/Random.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"

namespace Game {

void CheckPlayBgm(int restaurantId) {
    static std::string lastRestaurantMusic;
    const auto& restaurants = Config<RestaurantConfig>();
    const auto& level = ChosenLevel();
    int region = restaurants.GetRegionId(restaurantId);

    std::string music;
    const LevelRules& rules = level.Rules();
    if (*rules.Music)
        music = rules.Music + std::to_string(Random::Shared().Range(1, 3));
    else if (rules.FollowsTown)
        music = Config<LevelConfig>().GetLevelMusic(level.LevelId());
    if (music.empty()) music = restaurants.GetMusicByRegionId(region, level.LevelType, lastRestaurantMusic);
    if (!music.empty()) lastRestaurantMusic = music;

    // With no track found, region 3 falls back to the name Restaurant3. A name without a matching
    // Bgm value starts no fade.
    std::string own = "Restaurant" + std::to_string(region);
    if (auto bgm = EnumValue<Bgm>(music.empty() ? own : music)) BGMSwitcher::FadeIn(*bgm);
}

}  // namespace Game
