// Whoever ends the game at the window that offers to go on has lost the level all the same.
#include <unistd.h>

#include <filesystem>

#include "Game/Achievement/AchievementType.h"
#include "Game/Achievement/AchievementsManager.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/Ads/ScriptedNetwork.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Plays several starts of the game on one save folder, so that a loss left open in one start can
// be told of in the next. The process id in the folder's name keeps runs at the same time apart.
class UntoldLoss : public testing::Test {
protected:
    static constexpr int LevelId = 21001010;
    const std::string Folder = std::filesystem::temp_directory_path() / ("untold-loss-" + std::to_string(getpid()));
    std::unique_ptr<GameWindows> Game;
    struct Listener : Object {};
    // The message registration is bound to this object's life, so a new one is made for each
    // start.
    std::unique_ptr<Listener> Hears;
    std::vector<std::pair<int, LevelType>> Losses;  // that this start of the game tells of

    ~UntoldLoss() override {
        Hears.reset();
        Game.reset();
        std::filesystem::remove_all(Folder);
    }
    void Start() {
        Hears.reset();
        // The old game has to be gone before the new one is made on the same saves; the assignment
        // below alone would build the new one first and destroy the old one after it.
        Game.reset();
        std::filesystem::create_directories(Folder);
        Game = std::make_unique<GameWindows>(Folder);
        Game->Phone.NetworkNow = NetworkKind::Local;
        AdsProvider::Instance().Initialize(std::make_shared<ScriptedNetwork>());
        Profile<RestaurantProfile>()->LevelId = LevelId;
        Losses.clear();
        Hears = std::make_unique<Listener>();
        Messages().RegisterMessage(MessageKey::LevelManager_GameFailed, LifeId(*Hears),
                                   [this](const auto&, const std::shared_ptr<LevelInfo>& level) {
                                       Losses.emplace_back(level->LevelId(), level->LevelType);
                                   });
    }
    // Forces the level to fail and stops at the window with nothing chosen. The test then either
    // starts anew, as if the game had been closed there, or touches a button.
    void Lose() {
        Game->Enter(LevelId);
        Game->Pass(1.2);
        Settings::Set("Result", "TimeOverFail");
        Game->Find("GameFailReasonWindow", "BaseInfo/BtnGiveUp");
        Game->Pass(1);
    }
    void ComeToTown() {
        Scene::Load("MainTown", false);
        Game->Pass(5);
    }
};

TEST_F(UntoldLoss, IsToldOnceInTheTownUnlessTheLevelWentOn) {
    const std::vector<std::pair<int, LevelType>> none, one{{LevelId, LevelType::Normal}};
    Start();
    Lose();
    EXPECT_EQ(Losses, none) << "he may still go on";
    AchievementsManager& achievements = AchievementsManager::Instance();
    Start();
    // Has to stand between the start and the visit to the town: it is the telling of the loss
    // there that brings the 2 down to 0.
    achievements.SetNum(AchievementType::SuperStarChef, 2);
    ComeToTown();
    EXPECT_EQ(Losses, one);
    EXPECT_EQ(achievements.GetRecordNum(AchievementType::SuperStarChef), 0) << "his row of wins is over";
    // A second visit in the same start adds nothing to the list.
    ComeToTown();
    EXPECT_EQ(Losses, one);

    Start();
    Lose();
    Game->TouchIn("GameFailReasonWindow", "BaseInfo/BtnAD");
    Game->Pass(8);
    ASSERT_TRUE(Game->Level()->IsRunning());
    Start();
    ComeToTown();
    EXPECT_EQ(Losses, none) << "the level went on";

    // Giving up tells of the loss right away, so the next start has nothing left to tell.
    Lose();
    Game->TouchIn("GameFailReasonWindow", "BaseInfo/BtnGiveUp");
    EXPECT_EQ(Losses, one);
    Start();
    ComeToTown();
    EXPECT_EQ(Losses, none) << "it was told at once";
}

}  // namespace
}  // namespace Game
