/*
 * Checks that what was earned and not collected in three events reaches the player once, after
 * they have ended. Announce starts the two streaks and the jigsaw together, Earn leaves some of
 * their prizes unclaimed, and Arrive keeps and receives them as the town would. Kill lets one
 * frame pass and then restarts, so each step is also tried with what was saved.
 */
#include "Game/Activity/LeftPresents.h"

#include "Game/Activity/ActivityEntryMessages.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Activity/Puzzle/PuzzleTaskConfig.h"
#include "Game/Activity/RizavEvir/RizavEvirProfile.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/Activity/Puzzle/JigsawEvents.h"
#include "Tests/Game/Activity/Streak/StreakEvents.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

class LeftPresents : public EconomyWorld {
protected:
    LeftPresents() { Begin(); }
    // Needed again after each restart, since the manager and the tables have to be set up for the
    // new game.
    void Begin() {
        PersistentObjectLocator::Register(std::make_shared<ActivityManager>());
        Use<LevelConfig>("21000002 CityId=34001 Region=1 RegionLvl=1 TotalLvl=2");
        Profile<RestaurantProfile>()->LevelId = 21000002;
        std::string pieces;
        // The thousand keeps the ids equally long: piece 1 is 42001001 and piece 12 is 42001012.
        for (int piece = 1; piece <= 12; ++piece)
            pieces += Format("4200{0} {1} 1700801\n    TaskConditions\n        HOME 12 1\n", piece + 1000, piece);
        Use<PuzzleTaskConfig>(pieces);
        Use<RewardBundleConfig>("1700801 BundledRewards=1100301:1");
    }
    void Kill() {
        Frame::Step(0.02);
        Restart();
        Begin();
    }
    void Announce(int id) {
        // Stages at 3, 7 and 12 wins, for 1, 10 and 100 gems. Eight wins reach the first two.
        const std::vector<ScoreEventStage> stages{{1, 3, {{Gem, 1}}, {}}, {2, 7, {{Gem, 10}}, {}}, {3, 12, {{Gem, 100}}, {}}};
        AnnounceStreak(*Profile<RizavEvirProfile>(), RizavEvirConfig{1, stages}, id);
        AnnounceStreak(*Profile<DizivezuveFunProfile>(), DizivezuveFunConfig{1, stages}, id);
        AnnounceJigsaw(SevenTins(), id, 48);
    }
    // Two stages of the flower, which has paid the first, and of the cake; the upper row of the photo, with one piece
    // that is claimed and hasn't fallen yet.
    void Earn() {
        for (int win = 0; win < 8; ++win) EndStreakLevel(MessageKey::LevelManager_LevelComplete);
        Profile<RizavEvirProfile>()->ClaimStage(1, "test");
        for (int piece : PuzzleActivityProfile::PiecesOfBox(7)) FinishPiece(piece);
        Handle<PuzzleActivityProfile> photo = Profile<PuzzleActivityProfile>();
        photo->ClaimTask(photo->GetTaskByIndex(PuzzleActivityProfile::PiecesOfBox(7).front()), "test");
    }
    // Ten from the flower, whose first gem is already claimed, eleven from the cake, and a million
    // for the photo's row.
    static constexpr int Left = 10 + 11 + 1000000;  // gems
    // As the town does. Tells the gems.
    static int Arrive() {
        Profile<LeftPresentsProfile>()->KeepOfEndedEvents();
        return Profile<LeftPresentsProfile>()->Receive("test").AmountOf(Gem);
    }
};

TEST_F(LeftPresents, ArriveOnceWhenTheEventIsOver) {
    Announce(1);
    Earn();
    EXPECT_EQ(Arrive(), 0) << "it still runs, and pays in its own window";
    // One hour more than the 48 for which the jigsaw is announced.
    PassTime(49 * 3600);
    Kill();
    auto closed = Count(MessageKey::ServerActivityEntryClosed);
    EXPECT_EQ(Arrive(), Left);
    EXPECT_EQ(*closed, 3) << "nothing waits behind their entries any more";
    Kill();
    // The extra gem is the stage that Earn claimed itself.
    EXPECT_EQ(Balance(Gem), 1 + Left);
    EXPECT_EQ(Balance(CityCoin), 4) << "each piece has its own present";
    EXPECT_EQ(Arrive(), 0);
}

TEST_F(LeftPresents, OutlastTheNextEventAndTheGamesEndInBetween) {
    Announce(1);
    Earn();
    PassTime(28 * 86400);
    // The second event is announced before the first one's presents were asked for, so they must
    // be put aside by then.
    Announce(2);
    Kill();
    EXPECT_EQ(Balance(Gem), 1);
    EXPECT_EQ(Arrive(), Left);
    Kill();
    EXPECT_EQ(Balance(Gem), 1 + Left);
    EXPECT_EQ(Arrive(), 0);
}

}  // namespace
}  // namespace Game
