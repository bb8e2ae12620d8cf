/*
 * Checks what the player profile remembers: which picture stands for the player, whether the
 * server knows the latest character, and how many customers were served in won levels, also across
 * a restart.
 */
#include "Game/UserData/PlayerProfile.h"

#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Tests/Game/EconomyWorld.h"
#include "Tests/Game/Restaurant/LevelOutcome.h"

namespace Game {
namespace {

class Player : public EconomyWorld {
protected:
    Handle<PlayerProfile> Me() { return Profile<PlayerProfile>(); }
};

TEST_F(Player, IsSeenAsItsPicture) {
    Me()->SetCustomerAvatarUrl("https://pictures/me.png", true);
    EXPECT_EQ(Me()->GetAvatarUrl(), "https://pictures/me.png");
    Me()->SetLocalAvatar(7, true);
    // A local avatar takes the place of the address, and its number is returned as text.
    EXPECT_EQ(Me()->GetAvatarUrl(), "7");
}

TEST_F(Player, ANewPetIsMarkedUntilTheServerHasIt) {
    // Marked as uploaded first, so that the later false can only come from the new pet.
    Me()->SetUploadCharacterInfoSuccess();
    EXPECT_TRUE(Me()->CheckUploadCharacterInfoSuccess());
    Me()->SetHomePetId(26001001);
    EXPECT_FALSE(Me()->CheckUploadCharacterInfoSuccess());
}

TEST_F(Player, CountsTheCustomersOfWonLevelsOverRestarts) {
    auto statistics = std::make_shared<LevelStatistics>();
    statistics->LeftCustomerCount = 5;
    Me()->SetServingCustomersNum(10, false);
    TellWon(statistics, std::make_shared<LevelInfo>());
    GameSave::StoreCacheFile();
    Restart();
    // The 10 from before and the 5 of the won level, read back from the save.
    EXPECT_EQ(Me()->ServingCustomersNum, 15);
}

}  // namespace
}  // namespace Game
