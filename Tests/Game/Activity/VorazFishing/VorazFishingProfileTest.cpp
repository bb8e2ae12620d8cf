/*
 * Checks the rules of the fishing event on its profile, with level results sent as messages
 * instead of being played. A win asks for the rewards of the stage and then reports the level as
 * complete; a loss or a quit sends the player back to the first stage. After five wins the final
 * prize waits until ClaimFinalReward takes it or a new event moves it to the left presents.
 * Restarts between the steps show what is kept.
 */
#include "Game/Activity/VorazFishing/VorazFishingProfile.h"

#include "Engine/Core/Random.h"
#include "Game/Activity/LeftPresents.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelLeaveMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/Activity/VorazFishing/FishingEvents.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

// Three restaurants of two levels each; all are finished, and the second has no levels for the event.
class FishingRun : public EconomyWorld {
protected:
    // The second level of the third restaurant, and the sixth of all.
    static constexpr int LastLevel = 21003002;
    // The five bundles hold 1, 10, 100, 1000 and 10000 gems, so the digits of the balance tell
    // which stages were paid and how often: 111 means the first three, once each.
    VorazFishingConfig Config{.Requirement = 4,
                              .StageRewards = {{1700011, 1}, {1700012, 1}, {1700013, 1}, {1700014, 1}, {1700015, 1}}};

    FishingRun() {
        Random::Shared().Seed(3);
        Begin();
        Profile<RestaurantProfile>()->LevelId = LastLevel;
        AnnounceFishing(Config);
    }
    void Begin() {
        std::string levels, activity;
        for (int region = 1; region <= 3; ++region) {
            for (int i = 1; i <= 2; ++i)
                levels += Format("{0} CityId=34001 Region={1} RegionLvl={2} TotalLvl={3}\n",
                                 21000000 + region * 1000 + i, region, i, region * 2 - 2 + i);
            // The id carries its origin: region 3, difficulty 2, twin 1 gives 321. Two levels for
            // each difficulty leave the draw a choice. The second restaurant gets none although it
            // is finished.
            for (int difficulty = 1; difficulty <= 5 && region != 2; ++difficulty)
                for (int twin = 0; twin < 2; ++twin)
                    activity += Format("{0}\n    LevelEntry {0} Region={1} DiffControl={2}\n",
                                       region * 100 + difficulty * 10 + twin, region, difficulty);
        }
        Use<LevelConfig>(levels);
        Use<ActivityLevelConfig>(activity);
        Use<RewardBundleConfig>(R"(
            1700011 BundledRewards=1100100:1
            1700012 BundledRewards=1100100:10
            1700013 BundledRewards=1100100:100
            1700014 BundledRewards=1100100:1000
            1700015 BundledRewards=1100100:10000)");
    }
    // The program ends at once and starts again, and asks the server.
    void Kill() {
        // One frame runs before the restart; what is to be kept must be on its way by then.
        Frame::Step(0.02);
        Restart();
        Begin();
        AnnounceFishing(Config);
    }
    static Handle<VorazFishingProfile> Own() { return Profile<VorazFishingProfile>(); }
    // As the level does: it asks for the rewards, and tells of the win.
    static void Win() {
        // Asked for while the profile still stands on the stage that is being won.
        RewardHelper::Grant(Own()->GetPassLevelRewards(), "test");
        EndFishingLevel(MessageKey::LevelManager_LevelComplete);
    }
    static void Lose() { EndFishingLevel(MessageKey::LevelManager_GameFailed); }
    int64_t Gems() { return Balance(Gem); }
};

TEST_F(FishingRun, PaysEachStageOnceHoweverOftenTheGameEnds) {
    const int first = Own()->GetFishingLevelId();
    const std::vector<int> levels = Own()->CurrentLevels;
    ASSERT_EQ(levels.size(), 5u);
    // The tens digit is the difficulty, so 341 / 10 % 10 = 4 has to stand in fourth place.
    for (size_t i = 0; i < 5; ++i) EXPECT_EQ(levels[i] / 10 % 10, static_cast<int>(i) + 1) << "each is harder";
    EXPECT_EQ(levels[0], first);

    // The balance after each win. The fifth adds nothing, because its 10000 wait to be claimed.
    for (int64_t paid : {1, 11, 111, 1111, 1111}) {
        Kill();
        EXPECT_EQ(Own()->CurrentLevels, levels);
        EXPECT_EQ(Own()->GetFishingLevelId(), levels[static_cast<size_t>(Own()->CurStage)]);
        Win();
        // A restart before the win and another right after it: neither the stage nor its payment
        // may be lost or come twice.
        Kill();
        EXPECT_EQ(Gems(), paid);
    }
    EXPECT_TRUE(Own()->IsWaitClaimFinalReward());
    // All stages are won, so there is no level left to play, and -1 says so.
    EXPECT_EQ(Own()->GetFishingLevelId(), -1);
    EXPECT_EQ(Own()->ClaimFinalReward("test").AmountOf(Gem), 10000);
    Kill();
    EXPECT_EQ(Gems(), 11111);
    EXPECT_TRUE(Own()->IsFinished());
    EXPECT_TRUE(Own()->ClaimFinalReward("test").IsEmpty());
    EXPECT_FALSE(Own()->CanDisplayMenu());
}

TEST_F(FishingRun, ALossBeginsAgainButTakesNothingBack) {
    Lose();
    EXPECT_EQ(Own()->LastFailedLevelIndex, -1) << "there is no way up from the first one";
    Win();
    Win();
    // Cleared by hand, so that the check below shows that quitting set it again.
    Own()->StageChanged = false;
    // Quitting counts as losing: from stage 2 back to 0, with 2 kept as the place of the fall.
    EndFishingLevel(MessageKey::LevelManager_LevelQuited);
    Kill();
    EXPECT_EQ(Own()->CurStage, 0);
    EXPECT_EQ(Own()->LastFailedLevelIndex, 2);
    EXPECT_TRUE(Own()->StageChanged);
    // Both stages were paid before the fall, so winning them again leaves 1 + 10 = 11. The third
    // is new and adds its 100.
    Win();
    Win();
    EXPECT_EQ(Gems(), 11);
    Win();
    EXPECT_EQ(Gems(), 111);
    EndFishingLevel(MessageKey::LevelManager_LevelComplete, LevelType::Normal);
    EndFishingLevel(MessageKey::LevelManager_GameFailed, LevelType::Normal);
    // Three wins after the fall make the process 4; a win and a loss in an ordinary level leave it
    // there.
    EXPECT_EQ(Own()->GetCurrentActivityProcess(), 4) << "other levels don't matter";
}

TEST_F(FishingRun, AStageWithoutARewardStillLeadsToOneFinalReward) {
    // Two stages have no bundle and one names a bundle that doesn't exist. Such stages must be
    // passed without a payment: only the second one pays its 1 gem.
    Config.StageRewards = {{-1, 0}, {1700011, 1}, {99, 1}, {-1, 0}, {1700015, 1}};
    AnnounceFishing(Config, 2);
    for (int i = 0; i < 5; ++i) Win();
    EXPECT_EQ(Gems(), 1);
    Own()->ClaimFinalReward("test");
    EXPECT_TRUE(Own()->IsFinished());
    EXPECT_EQ(Gems(), 10001);
}

TEST_F(FishingRun, IsThereFromItsBeginningToItsEndOrUntilThePrizeIsTaken) {
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::IsActive);
    // This is the third level of all, one short of Requirement = 4.
    Profile<RestaurantProfile>()->LevelId = 21002001;
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::Unavailable) << "three levels are too few";
    Profile<RestaurantProfile>()->LevelId = LastLevel;
    // A single win doesn't keep the event alive past its end; only a final prize that is waiting
    // does, as the five wins below show.
    Win();
    PassTime(49 * 3600);
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::Unavailable);

    AnnounceFishing(Config, 2);
    EXPECT_EQ(Own()->CurStage, 0) << "another event begins anew";
    for (int i = 0; i < 5; ++i) Win();
    PassTime(49 * 3600);
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::IsActive);
    EXPECT_EQ(Own()->GetMenuCaption(), MenuCaption::NoTime);
    // The prize of event 2 was never claimed, and the event that follows hands it over to the left
    // presents.
    AnnounceFishing(Config, 3);
    EXPECT_EQ(Profile<LeftPresentsProfile>()->Receive("test").AmountOf(Gem), 10000)
        << "a new event doesn't take the prize away";
    AnnounceFishing(Config, 3);
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::IsActive);
    EXPECT_EQ(Own()->CurStage, 0);
}

TEST_F(FishingRun, LevelsComeFromAnyFinishedRestaurantThatHasSome) {
    std::set<int> drawn;
    // Each new id draws a restaurant anew. Thirty draws are enough to see both that have levels,
    // and the second one must never be among them.
    for (int id = 10; id < 40; ++id) {
        AnnounceFishing(Config, id);
        drawn.insert(Own()->GetCurrentRestaurantId());
    }
    EXPECT_EQ(drawn, (std::set{1, 3}));
}

}  // namespace
}  // namespace Game
