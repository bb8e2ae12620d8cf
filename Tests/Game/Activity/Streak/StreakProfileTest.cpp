/*
 * Checks the rules of the two streak events without windows. Flower and cake get the same stages
 * and hear the same level messages, so one Win() scores for both and their differences show after
 * a loss. A score has a settled and an unsettled part; wins add to the total, while claiming and
 * Settle() move points from the second to the first. Kill() restarts the game and announces the
 * same event again, so what is then still there must have been saved.
 */
#include "Game/Activity/Streak/StreakProfile.h"

#include "Game/Activity/DizivezuveFun/DizivezuveFunMessages.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Activity/RizavEvir/RizavEvirProfile.h"
#include "Game/Activity/Streak/StreakParts.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelLeaveMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelType.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/Activity/Streak/StreakEvents.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

constexpr int Hat = 13080222;

class Streaks : public EconomyWorld {
protected:
    // Id, required score, ordinary rewards, special rewards. The ordinary amounts are powers of
    // ten, so a sum of gems tells which stages paid: 111 means the first three, once each.
    std::vector<ScoreEventStage> Stages{{1, 3, {{Gem, 1}}, {}},
                                        {2, 7, {{Gem, 10}}, {}},
                                        {3, 12, {{Gem, 100}}, {}},
                                        {4, 18, {{Gem, 1000}}, {{Gem, 50000}}}};

    Streaks() { Announce(); }
    // The same id carries the run on with whatever Stages now holds, while another id starts it at
    // zero. Tests that change Stages must call this again to make it known.
    void Announce(int id = 1) {
        Use<LevelConfig>("21000001 CityId=34001 Region=1 RegionLvl=1 TotalLvl=1\n"
                         "21000002 CityId=34001 Region=1 RegionLvl=2 TotalLvl=2");
        Profile<RestaurantProfile>()->LevelId = 21000002;
        AnnounceStreak(*Flower(), RizavEvirConfig{1, Stages}, id);
        AnnounceStreak(*Cake(), DizivezuveFunConfig{1, Stages}, id);
    }
    void Kill() {
        Frame::Step(0.02);
        Restart();
        Announce();
    }
    static Handle<RizavEvirProfile> Flower() { return Profile<RizavEvirProfile>(); }
    static Handle<DizivezuveFunProfile> Cake() { return Profile<DizivezuveFunProfile>(); }
    static void Win(int times = 1) {
        for (; times > 0; --times) EndStreakLevel(MessageKey::LevelManager_LevelComplete);
    }
    static void Lose() { EndStreakLevel(MessageKey::LevelManager_GameFailed); }
    int64_t Gems() { return Balance(Gem); }
};

// The game is restarted after every win and every claim, so a point or payment that is lost or
// doubled shows at once. The first round pays 1 + 10 + 100 + 1000 and the final 50000.
TEST_F(Streaks, EachStagePaysOnceHoweverOftenTheGameEnds) {
    int64_t paid = 0;
    for (const ScoreEventStage& stage : Stages) {
        while (!Flower()->CanClaimReward()) {
            Win();
            const int total = Flower()->CurScoreAndUnsettledScore();
            Kill();
            ASSERT_EQ(Flower()->CurScoreAndUnsettledScore(), total);
            ASSERT_EQ(Cake()->CurScoreAndUnsettledScore(), total) << "also when its window never came";
        }
        EXPECT_EQ(Flower()->CurScoreAndUnsettledScore(), stage.ScoreRequirement);
        // Stage 2 can't be claimed while stage 1 is open; after the last stage this asks for a
        // stage 5 that doesn't exist.
        EXPECT_TRUE(Flower()->ClaimStage(stage.Id + 1, "test").IsEmpty()) << "one after the other";
        Flower()->ClaimStage(stage.Id, "test");
        Kill();
        paid += stage.StageRewards[0].Amount + (stage.Id == 4 ? 50000 : 0);
        EXPECT_EQ(Gems(), paid);
        EXPECT_TRUE(Flower()->ClaimStage(stage.Id, "test").IsEmpty());
    }
    EXPECT_TRUE(Flower()->IsComplete());
    Win();
    EXPECT_EQ(Flower()->CurScoreAndUnsettledScore(), 18) << "it is as large as it gets";
    // Begins the second round. Its 18 points pay 1111 again but not the 50000, since the final
    // reward belongs to the first round.
    Flower()->ReSetScore();
    Kill();
    EXPECT_EQ(Flower()->CurScoreAndUnsettledScore(), 0);
    EXPECT_FALSE(Flower()->FinalReward()) << "only the first round has it";
    Win(18);
    while (Flower()->CanClaimReward()) Flower()->ClaimStage(Flower()->Run().CurClaimedStage + 1, "test");
    EXPECT_EQ(Gems(), paid + 1111);
}

// A claim settles points only up to the requirement of its stage: of 8 points, stage 2 takes 7 and
// leaves 1 unsettled until Settle() is called.
TEST_F(Streaks, WhatLiesAboveAStageWaitsForTheNextTime) {
    Win(8);
    Flower()->ClaimStage(1, "test");
    Flower()->ClaimStage(2, "test");
    EXPECT_EQ(Flower()->Run().CurScore, 7);
    EXPECT_EQ(Flower()->Run().UnSettledScore, 1);
    Flower()->Settle();
    EXPECT_EQ(Flower()->Run().CurScore, 8);
    EXPECT_EQ(Flower()->Run().UnSettledScore, 0);
}

// With tiers at 3, 7, 12 and 18 a loss falls to the highest tier already reached: 11 becomes 7, 2
// becomes 0, and 12 stays because it stands on a tier. Nothing is claimed here, so reaching a tier
// is enough to keep it.
TEST_F(Streaks, ALossTakesTheCakeBackToItsLastTierAndTheFlowerNothing) {
    struct Case {
        int Settled, Total, After;
    };
    for (auto [settled, total, after] : {Case{0, 0, 0}, {0, 2, 0}, {2, 2, 0}, {0, 3, 3}, {3, 6, 3}, {6, 6, 3},
                                         {0, 11, 7}, {7, 12, 12}, {17, 17, 12}}) {
        SCOPED_TRACE(std::to_string(settled) + " of " + std::to_string(total));
        // Every case needs an id not used before, or it would begin with the points of the last
        // one.
        static int event = 10;
        Announce(++event);
        Win(settled);
        Cake()->Settle();
        Win(total - settled);
        EXPECT_EQ(Cake()->IsLoseScoreWhenExit(), after < total);
        Lose();
        EXPECT_EQ(Cake()->CurScoreAndUnsettledScore(), after);
        // A fall can reach below what was settled: with 6 settled and 3 left, the loss must come
        // off the settled part too, or the rest would be -3.
        EXPECT_GE(Cake()->Run().UnSettledScore, 0);
        EXPECT_EQ(Flower()->CurScoreAndUnsettledScore(), total);
    }
}

TEST_F(Streaks, LeavingALevelCostsTheCakeWhatLosingItDoes) {
    Win(5);
    EndStreakLevel(MessageKey::LevelManager_LevelQuited);
    EXPECT_EQ(Cake()->CurScoreAndUnsettledScore(), 3);
    EXPECT_EQ(Flower()->CurScoreAndUnsettledScore(), 5);
}

// On a tier the two answers differ: at 3 points the scope is already 3 to 7 while the stage is
// still 1, and only the fourth point makes it 2. At 18 no tier follows, so the last scope stays.
TEST_F(Streaks, TellsHowFarTheCakeIs) {
    struct Case {
        int Total, From, To, Stage;
    };
    int won = 0;
    for (auto [total, from, to, stage] :
         {Case{0, 0, 3, 1}, {3, 3, 7, 1}, {4, 3, 7, 2}, {12, 12, 18, 3}, {17, 12, 18, 4}, {18, 12, 18, 4}}) {
        // The exchange hands back the old total while storing the new one, so only the difference
        // is won: from 4 to 12 takes 8 wins.
        Win(total - std::exchange(won, total));
        EXPECT_EQ(Cake()->GetCurScopeWithUnsettledScore(), std::pair(from, to)) << total;
        EXPECT_EQ(Cake()->GetRewardsStageOfScore(total), stage) << total;
    }
}

TEST_F(Streaks, OnlyLevelsOfTheRestaurantsCountWhileTheEventRuns) {
    EndStreakLevel(MessageKey::LevelManager_LevelComplete, static_cast<LevelType>(1001));
    EXPECT_EQ(Flower()->CurScoreAndUnsettledScore(), 0);
    EXPECT_FALSE(Cake()->IsActive(static_cast<LevelType>(1001)));
    EndStreakLevel(MessageKey::LevelManager_LevelComplete, LevelType::VorazFishing);
    EXPECT_EQ(Flower()->CheckShowGetScore(), 1);
    EXPECT_EQ(Flower()->CheckShowGetScore(), std::nullopt) << "the town shows it once";
    Win(3);
    EXPECT_EQ(Flower()->CheckAutoOpenWindow(), StreakProfile::Opens::Main);
    // The event was announced for 48 hours, so the next win comes too late: the score stays at 4,
    // one from fishing and three from ordinary levels.
    PassTime(49 * 3600);
    Win();
    EXPECT_EQ(Flower()->CurScoreAndUnsettledScore(), 4);
    EXPECT_EQ(Flower()->GetStatus(), ActivityStatus::Unavailable);
    EXPECT_EQ(Flower()->CheckAutoOpenWindow(), StreakProfile::Opens::Nothing);
    Announce(2);
    EXPECT_EQ(Flower()->CurScoreAndUnsettledScore(), 0) << "another event begins anew";
    EXPECT_EQ(Flower()->CheckAutoOpenWindow(), StreakProfile::Opens::Preview);
}

// Stage 4 has one ordinary and one special reward. Once the hat is owned the special one drops out
// and nothing takes its place.
TEST_F(Streaks, WhoOwnsTheFinalRewardGetsTheOrdinaryOnes) {
    Stages.back().SpecialRewards = {{Hat, 1}};
    Announce();
    ASSERT_TRUE(Cake()->FinalReward());
    EXPECT_EQ(Cake()->GetRewardsOfStage(4, false).size(), 2u);
    EXPECT_EQ(Cake()->GetRewardsOfStage(4, true).size(), 1u) << "the window shows it apart";
    Profile<ClosetProfile>()->OwnedClothes.push_back(Hat);
    EXPECT_FALSE(Cake()->FinalReward());
    EXPECT_EQ(Cake()->GetRewardsOfStage(4, false).size(), 1u);
}

// All four stages are claimed before the event shrinks to two in reversed order. Stage 1 must
// still need 3 points, so the order in the config can't matter, and a claimed stage above the last
// one counts as complete.
TEST_F(Streaks, FewerStagesLeaveNothingBehindThem) {
    Win(18);
    for (int stage = 1; stage <= 4; ++stage) Flower()->ClaimStage(stage, "test");
    Stages.resize(2);
    std::swap(Stages[0], Stages[1]);
    Announce();
    EXPECT_EQ(Flower()->GetScoreRequirementOfStage(1), 3);
    EXPECT_TRUE(Flower()->IsComplete());
    EXPECT_FALSE(Flower()->CanClaimReward());
}

// The ranges are percentages of the bar. Three points fill the first to 0.19, 5 points end inside
// the second at 0.32, and scores above 18 stay at 1.
TEST_F(Streaks, TheBarEndsWhereTheGiftsStand) {
    static constexpr StageRange Ranges[] = {{0, 19}, {20, 46}, {47, 73}, {74, 100}};
    for (auto [score, share] : {std::pair{0, 0.0f}, {3, 0.19f}, {5, 0.32f}, {18, 1.0f}, {30, 1.0f}})
        EXPECT_NEAR(BarShareOf(*Flower(), Ranges, score), share, 1e-4) << score;
}

}  // namespace
}  // namespace Game
