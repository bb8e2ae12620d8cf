/*
 * Checks the points, rewards, double points and prices of a season pass on the ladder of
 * SeasonEvents.h. Each test begins with small rule tables and a freshly received season 5 that has
 * 27 days left. Levels are not really played: Play sends the messages of a level's start and end,
 * and the test reads what the profile made of them. PassTime moves a test past the limits of the
 * rules and of the season. Where a save matters, it is stored before Restart, and the rules are
 * put in again afterwards.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/LeftPresents.h"
#include "Game/BattlePass/BattlePassCustomizeConfig.h"
#include "Game/BattlePass/BattlePassDoubleScoreProfile.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Store/Purchases.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/BattlePass/SeasonEvents.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

using enum BattlePassRewardType;

class SeasonPass : public EconomyWorld {
protected:
    SeasonPass() {
        UseRules();
        Receive(SeasonEvent(5));
    }
    // Apart from the constructor because the tests that call Restart need the tables again.
    void UseRules() {
        // The tests are timed by these numbers: 25 hours outlast a double time of 24, 100 gems are
        // more than the 20 allowed for it, and stage 1 of the short ladder is reached with 5
        // points.
        Use<BattlePassCustomizeConfig>(R"(
            UnlockTripleScoreMinStage 1
            UnlockDoubleScoreMaxDiamonsAmount 20
            DoubleScoreMaxTimes 2
            DoubleScoreDuration_Hours 24
            DoubleScoreMinInterval_Day 3)");
        // The first is the booster of ComfortsWhoeverIsStuck, the other two are the golden rewards
        // of the ladder's first stage.
        Use<ConsumablesConfig>(R"(
            12030111 Effect=AddTime Type=OneMoreChance Lv=1
            12140301 Type=SpecialAvatarFrame
            12170331 Type=EightEnergy)");
    }
    Handle<BattlePassProfile> Pass() { return Profile<BattlePassProfile>(); }
    Handle<BattlePassDoubleScoreProfile> Double() { return Profile<BattlePassDoubleScoreProfile>(); }
    void Receive(const InGameEvent& event) { Pass()->OnServerDataFetched(&event); }

    // Of a kind that can be played again and again; a hard one is worth more.
    std::shared_ptr<LevelInfo> Level(int id, int difficulty = 0) {
        auto row = std::make_shared<LevelEntry>();
        row->Id = id;
        row->Diff = difficulty;
        auto level = std::make_shared<LevelInfo>();
        level->LevelType = LevelType::Extra;
        level->SetLevelEntry(row);
        return level;
    }
    // Tells of the start and then of the end, with the same level and statistics, and gives the
    // points gained. The result is written into the level before the closing message, so that
    // whoever hears it can read it there.
    int Play(int id, bool isWon, int difficulty = 0) {
        const int before = Pass()->Score;
        auto statistics = std::make_shared<LevelStatistics>();
        auto level = Level(id, difficulty);
        Tell(MessageKey::LevelManager_GameStart, statistics, level);
        level->GameResult = isWon ? GameResult::Win : GameResult::Failed;
        if (isWon)
            Tell(MessageKey::LevelManager_LevelComplete, statistics, level);
        else
            Tell(MessageKey::LevelManager_GameFailed, statistics, level);
        return Pass()->Score - before;
    }
};

// The score runs 4, 7, 7, 8 and 12.
TEST_F(SeasonPass, PaysForWinsMoreForFirstTriesHardLevelsAndStreaks) {
    // Without these gems the loss of level 2 would bring double points and spoil the sums.
    Profile<CurrencyProfile>()->AddCurrencyNumById(Gem, 100);  // too rich for double points
    EXPECT_EQ(Play(1, true, 1), 4) << "first try, a harder level";
    EXPECT_EQ(Play(1, true, 1), 3) << "again; five points unlock streaks";
    EXPECT_EQ(Pass()->Score, 7);
    EXPECT_EQ(Play(2, false), 0);
    EXPECT_EQ(Play(2, true), 1) << "no streak after a loss, and no first try";
    // The forecast doesn't mind the end of the ladder: it says 9, while the win below is paid only
    // the 4 points from 8 to 12.
    EXPECT_EQ(Pass()->QueryCurrentLevelWinScore(*Level(3, 2), false), 9) << "as the list of levels shows it";
    EXPECT_EQ(Play(3, true, 2), 4) << "the ladder ends at 12";
    // Gives the gain of the last win, not the whole score, and only once.
    EXPECT_EQ(Pass()->CheckShowGetScore(), 4);
    EXPECT_EQ(Pass()->CheckShowGetScore(), std::nullopt);
    EXPECT_EQ(Play(4, true), 0);
}

// The score runs 4, 8 and 12. A loss begins the double time here if the last one is long enough
// ago, no booster is held and streaks are not unlocked yet.
TEST_F(SeasonPass, ComfortsWhoeverIsStuck) {
    EXPECT_EQ(Play(1, false), 0);
    EXPECT_TRUE(Pass()->CheckIsDoubleScore());
    EXPECT_EQ(Play(2, true), 4);
    // One hour more than the double time lasts.
    PassTime(25 * 3600);
    EXPECT_FALSE(Pass()->CheckIsDoubleScore());
    Play(3, false);
    EXPECT_FALSE(Pass()->CheckIsDoubleScore()) << "three days of rest";
    // Now the three days are over as well, so that only the booster can hold the comfort back.
    PassTime(3 * 24 * 3600);
    Profile<ConsumablesProfile>()->AddConsumable(12030111);
    Play(3, false);
    EXPECT_FALSE(Pass()->CheckIsDoubleScore()) << "there is a booster to go on with";
    Profile<ConsumablesProfile>()->Entries.clear();
    Play(3, false);
    EXPECT_TRUE(Pass()->CheckIsDoubleScore());
    EXPECT_EQ(Play(4, true), 4);
    // Level 4 brought the score from 4 to 8, past the 5 points of stage 1.
    EXPECT_EQ(Play(5, true), 4) << "5 points are there: streaks take over, this win still in one of them";
    EXPECT_FALSE(Pass()->CheckIsDoubleScore());
}

// Of the 27 days left, 26.9 are still inside the season and 27.1 are not. The duration of -1 sets
// no end of its own, so the delivery lasts as long as the season in which it was used.
TEST_F(SeasonPass, DeliversAtOnceAsLongAsItLasts) {
    Use<ConsumablesConfig>("12180331 Effect=InstantDelivery Type=InstantDelivery DurationTime=-1");
    Handle<RestaurantProfile> kitchens = Profile<RestaurantProfile>();
    kitchens->UseInstantDeliveryProp(12180331, 1);
    EXPECT_TRUE(kitchens->CheckIsInstantDelivery());
    PassTime(26.9 * 86400);
    EXPECT_TRUE(kitchens->CheckIsInstantDelivery());
    PassTime(0.2 * 86400);
    EXPECT_FALSE(kitchens->CheckIsInstantDelivery());
    Receive(SeasonEvent(6));
    EXPECT_FALSE(kitchens->CheckIsInstantDelivery()) << "the next season has its own";
}

TEST_F(SeasonPass, ComfortsForADayAlsoWhenTheClockWasAhead) {
    const DateTime now = TimeKit::GetServerTimeUtc();
    // As if it had been saved while the clock was a year ahead. The comfort still ends within a
    // day instead of lasting the whole year.
    Double()->EndTime = now.AddDays(365).ToText();
    EXPECT_TRUE(Pass()->CheckIsDoubleScore());
    PassTime(25 * 3600);
    EXPECT_FALSE(Pass()->CheckIsDoubleScore());
}

// One gem comes from the free stall of stage 0. ReceiveAll at 12 points adds three more, two from
// stage 1 and one from stage 2, which makes 4.
TEST_F(SeasonPass, GivesEachRewardOnce) {
    EXPECT_TRUE(Pass()->CheckHaveRewardsWaitingToBeClaimed()) << "the first stage is there from the start";
    EXPECT_TRUE(Pass()->ReceivedReward(Silver, 1, "Test").IsEmpty()) << "not reached";
    EXPECT_EQ(Pass()->ReceivedReward(Free, 0, "Test").Rows().size(), 1u);
    EXPECT_TRUE(Pass()->ReceivedReward(Free, 0, "Test").IsEmpty());
    EXPECT_EQ(Balance(Gem), 1);
    EXPECT_TRUE(Pass()->ReceivedReward(Golden, 0, "Test").IsEmpty()) << "nothing for the bag, but";
    // The frame goes straight to the player and the hearts are not held as an item, which is why
    // the golden reward has no rows.
    EXPECT_EQ(Profile<PlayerProfile>()->AvatarFrame, 9999999);
    EXPECT_EQ(Held(12170331), 0);

    Pass()->AddScore(100, false);
    EXPECT_EQ(Pass()->Score, 12);
    Pass()->ReceiveAll("Test");
    EXPECT_EQ(Balance(Gem), 4);
    EXPECT_FALSE(Pass()->CheckHaveRewardsWaitingToBeClaimed());
    Pass()->ReceiveAll("Test");
    EXPECT_EQ(Balance(Gem), 4);
}

// The same id keeps score and claimed rewards even if the ladder changes; another id starts from
// nothing.
TEST_F(SeasonPass, BelongsToItsSeason) {
    Pass()->AddScore(6, false);
    Pass()->ReceiveAll("Test");
    Receive(SeasonEvent(5));
    EXPECT_EQ(Pass()->Score, 6) << "told again";
    EXPECT_FALSE(Pass()->CheckHaveRewardsWaitingToBeClaimed());

    InGameEvent damaged = SeasonEvent(6);
    damaged.Config = Json::Parse(R"({"stages": "none"})");
    // The config has to be read before anything of the old season is replaced.
    EXPECT_ANY_THROW(Receive(damaged));
    EXPECT_EQ(Pass()->EventId, 5) << "what can't be read changes nothing";

    // This ladder ends at 3, below the 6 points already there. They are not cut down, but a
    // further point isn't added either.
    InGameEvent shorter = SeasonEvent(5, -1, 28, "config\n    Stages\n        0 0\n        1 3");
    Receive(shorter);
    Pass()->AddScore(1, false);
    EXPECT_EQ(Pass()->Score, 6) << "points are never taken back";
    Receive(SeasonEvent(5, -1, 28, "config Requirement=0"));
    EXPECT_FALSE(Pass()->CheckHaveRewardsWaitingToBeClaimed());
    Pass()->AddScore(1, false, true);
    EXPECT_EQ(Pass()->Score, 7) << "paid points count without a ladder, too";

    // Begins tomorrow and ends on day 29. The clock then stands at 1.5 days, inside it, and at
    // 29.5, after it.
    Receive(SeasonEvent(7, 1));
    EXPECT_EQ(Pass()->Score, 0);
    EXPECT_EQ(Pass()->GetStatus(), ActivityStatus::WaitingActive);
    EXPECT_TRUE(Pass()->CheckAutoOpenPreviewWindow());
    PassTime(1.5 * 86400);
    EXPECT_EQ(Pass()->GetStatus(), ActivityStatus::IsActive);
    PassTime(28 * 86400);
    EXPECT_EQ(Pass()->GetStatus(), ActivityStatus::Unavailable);
    EXPECT_EQ(Play(1, true), 0);
}

// No season is received after Restart, so the points can only come from the one in the save.
TEST_F(SeasonPass, GoesOnInATrain) {
    GameSave::StoreCacheFile(true);
    Restart();
    UseRules();
    EXPECT_GT(Play(1, true), 0) << "an earlier run has heard of it";
}

TEST_F(SeasonPass, GivesWhatWasReachedAlsoAfterItsEnd) {
    // The rewards of ended seasons are first set aside and then handed out, so a second call finds
    // nothing.
    const auto arrive = [] {
        Profile<LeftPresentsProfile>()->KeepOfEndedEvents();
        return Profile<LeftPresentsProfile>()->Receive("Test").Items();
    };
    const auto begin = [this] {
        Restart();
        PersistentObjectLocator::Register(std::make_shared<ActivityManager>());
        UseRules();
    };
    // Six points reach stages 0 and 1. Only the free gem of stage 0 is claimed, so the two gems of
    // stage 1 are left over.
    Pass()->AddScore(6, false);
    Pass()->ReceivedReward(Free, 0, "Test");
    GameSave::StoreCacheFile(true);
    PassTime(29 * 86400);
    begin();
    Receive(SeasonEvent(6));
    EXPECT_EQ(Pass()->Score, 0);
    EXPECT_EQ(Balance(Gem), 1);
    const std::vector<Reward> left = arrive();
    ASSERT_EQ(left.size(), 1u) << "two stalls of the second row; the frame and the hearts were for that season";
    EXPECT_EQ(left[0].Amount, 2);
    EXPECT_EQ(Balance(Gem), 3);
    EXPECT_TRUE(arrive().empty());

    // Nothing is claimed in season 6, so its three gems up to stage 1 are left: 3 and 3 are 6.
    Pass()->AddScore(6, false);
    PassTime(29 * 86400);
    EXPECT_EQ(arrive().size(), 1u) << "without waiting for the next season";
    EXPECT_EQ(Balance(Gem), 6);
    EXPECT_TRUE(arrive().empty());

    // At level 0 the player doesn't meet the Requirement of 9. The free reward of stage 0 needs no
    // points, so it would be left over if the season counted.
    Profile<RestaurantProfile>()->LevelId = 0;
    Receive(SeasonEvent(7, -1, 28,
                        "config Requirement=9\n    Stages\n        0 0\n            FreeReward\n"
                        "                Rewards\n                    Id=1100100 AmountMin=1 AmountMax=1"));
    Receive(SeasonEvent(8));
    EXPECT_TRUE(arrive().empty()) << "nothing from a season that the player never saw";
}

// Initialize moves LeftRewards over to the presents and must empty them; otherwise the second call
// would give the 7 gems again.
TEST_F(SeasonPass, BringsWhatAnOlderSaveStillKeptOfASeason) {
    Pass()->LeftRewards = {{Gem, 7}};
    Pass()->Initialize();
    EXPECT_EQ(Profile<LeftPresentsProfile>()->Receive("Test").AmountOf(Gem), 7);
    Pass()->Initialize();
    EXPECT_TRUE(Profile<LeftPresentsProfile>()->Receive("Test").IsEmpty());
}

// The price is the points missing to the next stage divided by the ratio of 0.5: from 0 to 5 it is
// 10 gems, from 5 to 12 it is 14. At the top nothing is missing.
TEST_F(SeasonPass, SellsWhatIsMissing) {
    struct {
        int Score, Price;
    } cases[] = {{0, 10}, {4, 2}, {5, 14}, {11, 2}, {12, 0}};
    for (auto [score, price] : cases) {
        // Set directly, as AddScore could not go to any score at will.
        Pass()->Score = score;
        EXPECT_EQ(Pass()->PriceOfStage(), price) << score;
    }
    // The score is 12 of 30, so points are missing, but this config has no ratio.
    Receive(SeasonEvent(5, -1, 28, "config\n    Stages\n        0 0\n        1 30"));
    EXPECT_EQ(Pass()->PriceOfStage(), 0) << "no price for a gem, no sale";
}

}  // namespace
}  // namespace Game
