/*
 * Checks the record of a player's behavior: logins, wins and losses by level, what survives a
 * restart, and when a rating is asked for. The tests act as the game does, by messages or through
 * Win and Lose, which tell the outcome of one shared Level, and then ask the profile what it has
 * noted. Restart stands between writing and reading where the saved state is meant. PassTime moves
 * the clock for the rules that count days.
 */
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"

#include "Game/Activity/ReturnTask/ReturnTaskMessages.h"
#include "Game/Common/Energy/EnergyProfile.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/GameStart/GameStartMessages.h"
#include "Game/Restaurant/LevelBoosterMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Tests/Game/EconomyWorld.h"
#include "Tests/Game/Restaurant/LevelOutcome.h"

namespace Game {
namespace {

class Behavior : public EconomyWorld {
protected:
    static constexpr int FirstLevel = 21001001, TwelfthLevel = 21001012, Region5Level = 21005001;

    Behavior() {
        Use<LevelConfig>(R"(
            21001001 Region=1
            21001012 Region=1
            21005001 Region=5
            21011001 Region=11)");
        // Whoever looks up the current level finds this object. Play only gives it a new id, so it
        // must stay the same one for the whole test.
        PersistentObjectLocator::Register(Level);
        Messages().RegisterMessage(MessageKey::PlayerReturnedOnDay7AndAbove, &Store(), [this] { ++Returns; });
    }
    void TapPlay() { Messages().DispatchMessage(MessageKey::GameStartWindow_PlayButtonTapped); }
    void Play(int levelId) {
        Level->LevelType = LevelType::Normal;
        Level->SetLevelId(levelId);
    }
    void Win(int levelId) {
        Play(levelId);
        TellWon(Statistics, Level);
    }
    void Lose(int levelId) {
        Play(levelId);
        TellLost(Statistics, Level);
    }
    // The kind is read only if the call returns true; before that it has no value.
    std::optional<RateType> Question() {
        RateType kind;
        return Player()->CheckAutoOpenRateUs(kind) ? std::optional(kind) : std::nullopt;
    }
    // Fetched anew at each use, so that after a Restart the tests ask the profile that was loaded
    // and not the old one.
    Handle<PlayerBehaviorProfile> Player() { return Profile<PlayerBehaviorProfile>(); }

    std::shared_ptr<LevelInfo> Level = std::make_shared<LevelInfo>();
    std::shared_ptr<LevelStatistics> Statistics = std::make_shared<LevelStatistics>();
    int Returns = 0;
};

TEST_F(Behavior, WhoComesBackAfterAWeekIsGreetedOnceADay) {
    TapPlay();
    EXPECT_EQ(Player()->FirstLoginTime, "03/02/2026 12:00:00");
    EXPECT_EQ(Player()->VersionOfTheLastUpdateRewardreceived, Phone.Version);
    // Ten days, which is more than the week it takes. The second tap falls on the same day and
    // greets nobody; the first login keeps its time, and only the last one moves.
    PassTime(10 * 86400);
    TapPlay();
    TapPlay();
    EXPECT_EQ(Returns, 1);
    EXPECT_EQ(Player()->FirstLoginTime, "03/02/2026 12:00:00");
    EXPECT_EQ(Player()->LastLoginTime, "03/12/2026 12:00:00");
}

TEST_F(Behavior, LevelsKeepTheirRecordOverARestart) {
    Win(FirstLevel);
    Lose(FirstLevel);
    auto first = Player()->GetMissionData(FirstLevel)->FirstDateTimeMissionFailed;
    ASSERT_TRUE(first);
    // From here on a loss also counts as a continue used: two losses, but one with this flag.
    Statistics->IsUsePropResume = true;
    Lose(FirstLevel);
    // A regular end: the quit message comes before the restart, so the record can be saved on it.
    Messages().DispatchMessage(MessageKey::Application_Quit);
    Restart();
    PlayerBehaviorProfile::Mission mission = Player()->GetMissionData(FirstLevel);
    ASSERT_TRUE(mission);
    EXPECT_EQ(mission->MissionCompletedCount, 1);
    EXPECT_EQ(mission->MissionFailedCount, 2);
    EXPECT_EQ(mission->ContinueBoostUsedCount, 1);
    EXPECT_TRUE(mission->FirstDateTimeMissionFailed);
    EXPECT_FALSE(mission->LastDateTimeMissionStarted);
    // Asking for a level's data makes no entry, but asking for its failed count does, with 0. That
    // is why the same question gets another answer two lines on.
    EXPECT_FALSE(Player()->GetMissionData(7));
    EXPECT_EQ(Player()->GetFailedCount(7), 0);
    EXPECT_TRUE(Player()->GetMissionData(7));
}

TEST_F(Behavior, WhatALevelCostsIsPaidWhenTheProcessIsKilled) {
    Profile<EnergyProfile>()->SetPlayerEnergy(4);
    Messages().DispatchMessage(MessageKey::LevelManager_LevelStart);
    // One frame and no quit message, as when the process is killed: what the start of a level
    // changed must be saved by then.
    Frame::Step(0.02);
    Restart();
    EXPECT_EQ(Profile<EnergyProfile>()->PlayerEnergy, 4);
    Profile<ConsumablesProfile>()->GetOrCreateEntry(12010011)->Count = 7;
    Messages().DispatchMessage(MessageKey::LevelManager_UsePropInLevel, FirstLevel, 12010011);
    Frame::Step(0.02);
    Restart();
    EXPECT_EQ(Held(12010011), 7);
}

TEST_F(Behavior, ARatingIsAskedForAfterWinsInARow) {
    TapPlay();
    EXPECT_FALSE(Question());
    Win(Region5Level);
    Win(Region5Level);
    // Starts the row anew: the two wins before it and the two after it do not add up, so there is
    // no question yet.
    Player()->ClearRateUsWinTimes();
    Win(Region5Level);
    Win(Region5Level);
    EXPECT_FALSE(Question());
    Win(Region5Level);
    Win(TwelfthLevel);
    // Two kinds are due by now, and the twelfth level goes first. Asking does not use a question
    // up; SetOpenRateUsTag does, and then the second map's turn comes.
    EXPECT_EQ(Question(), RateType::TwelfthLevel);
    Player()->SetOpenRateUsTag(RateType::TwelfthLevel);
    EXPECT_EQ(Question(), RateType::SecondMap);
    // After this call no question comes at all, though SecondMap was still due.
    Player()->SetCanAutoRateUs();
    EXPECT_FALSE(Question());
}

TEST_F(Behavior, AfterAWeekAnyThreeWinsWillDo) {
    TapPlay();
    PassTime(7 * 86400);
    // The first level gives neither of the other two kinds, so only the week and the three wins
    // can bring this question.
    for (int i = 0; i < 3; ++i) Win(FirstLevel);
    EXPECT_EQ(Question(), RateType::Weekly);
    Player()->SetNotPromptAgainRateUs();
    EXPECT_FALSE(Question());
}

}  // namespace
}  // namespace Game
