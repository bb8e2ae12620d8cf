// Half of every start window belongs to the pets: nobody plays long without one.
#include <gtest/gtest.h>

#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

TEST(FirstPets, ComeWithinTenAndTwentyLevels) {
    ScriptedPlayer player;
    Handle<PetProfile> pets = Profile<PetProfile>();
    const size_t before = pets->QueryUnlockPetIds().size();
    std::vector<int> after;  // so many won levels
    int won = 0;
    for (const LevelEntry& level : Config<LevelConfig>().AllEntries()) {
        player.BuyUpgrades(0, level.Id);
        for (int play = 0; play < 5 && Profile<RestaurantProfile>()->LevelId < level.Id; ++play) {
            player.Enter(level.Id);
            // A card that tells of special guests stays until it is tapped.
            for (int i = 0; i < 20 && player.Level() && !player.Level()->IsRunning(); ++i) {
                player.Tap(player.Phone.ScreenSize / 2);
                player.Pass(0.5);
            }
            player.PlayOn(400);
            if (player.Level() && player.Level()->LevelScore > 0)
                player.TouchIn("GameWinWindow", "CompPanel/BtnContinue");
        }
        ASSERT_EQ(Profile<RestaurantProfile>()->LevelId, level.Id) << "it isn't won in five plays";
        ++won;
        while (after.size() < pets->QueryUnlockPetIds().size() - before) after.push_back(won);
        if (after.size() == 2 || won == 20) break;
    }
    ASSERT_EQ(after.size(), 2u);
    EXPECT_LE(after[0], 10);
    EXPECT_LE(after[1], 20);
}

}  // namespace
}  // namespace Game
