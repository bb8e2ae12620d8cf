/*
 * Drives the boat race without windows, in a made-up town, with a clock that the tests move and
 * wins that are reported as messages. The usual path is that Announce offers an event, BeginRace
 * puts the player and four rivals on the course, wins move his boat and RefreshRivals moves the
 * others by the time gone by. The end turns the state to WaitClaim, and Claim brings it back to
 * WaitJoin. The boats are in EventParameters.PlayerDatas, the player at index 0, and tests set the
 * rivals' paces there directly. Kill restarts the game to show what the save keeps.
 */
#include "Game/Activity/Sailing/SailingProfile.h"

#include "Engine/Core/Random.h"
#include "Game/Activity/LeftPresents.h"
#include "Game/Activity/Sailing/SailingMessages.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/Activity/Sailing/RegattaEvents.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

// A town of fifty levels.
class Race : public EconomyWorld {
protected:
    static constexpr int First = 21001001, Levels = 50;

    Race() {
        // A fixed seed makes the drawn paces and the long run of races at the end repeatable.
        Random::Shared().Seed(5);
        Begin();
    }
    // Row i has the id First + i and is level i + 1, so 21001010 is the tenth. Kill calls this
    // again, because the restarted game needs its tables before the profile is initialized.
    void Begin() {
        std::string rows;
        for (int i = 0; i < Levels; ++i)
            rows += Format("{0} CityId=34001 Region=1 RegionLvl={1} CityLvl={1} TotalLvl={1}\n", First + i, i + 1);
        Use<LevelConfig>(rows);
        Use<SystemUnlockConfig>(Format("{0} Level={1}", SailingProfile::SystemId, First));
    }
    void Kill() {
        // One frame lets what was asked for with StoreAtFrameEnd reach the save before the
        // restart.
        Frame::Step(0.02);
        Restart();
        Begin();
        Own()->Initialize();
    }
    static Handle<SailingProfile> Own() { return Profile<SailingProfile>(); }
    static SailingPlayerData& Boat(size_t index) { return Own()->EventParameters.PlayerDatas[index]; }

    // The amounts tell where they come from: units are easy, tens normal, hundreds difficult, and
    // the first digit is the place, so 200 is second place in a difficult race.
    void Announce(int id = 7, double hours = 72) {
        const char* text = R"(
config
    SailStageRewards
        easy
            RankRewards
                1 1100100:1
                2 1100100:2
                3 1100100:3
        normal
            RankRewards
                1 1100100:10
                2 1100100:20
                3 1100100:30
        difficult
            RankRewards
                1 1100100:100
                2 1100100:200
                3 1100100:300)";
        SailConfig config;
        TextTree tree = TextTree::Parse(text, "race");
        FromText(tree.Lines()[0], 1, config);
        InGameEvent event = RegattaEvent(config, id, hours);
        Own()->OnServerDataFetched(&event);
    }
    void Pass(int levels) { Profile<RestaurantProfile>()->LevelId = First + levels - 1; }
    // The race of somebody who has passed ten levels.
    void SetSail(int floor = 6) {
        Pass(10);
        Announce();
        // Must come before BeginRace, which draws the rivals' paces from it.
        Own()->EventParameters.ScoreGrowthRateFloor = floor;
        ASSERT_TRUE(Own()->BeginRace(Rivals()));
    }
    // Reports the win and leaves the player's level as it was, so an old level can be won again.
    static void Win(int levelId, LevelType type = LevelType::Normal) {
        auto level = std::make_shared<LevelInfo>();
        auto row = std::make_shared<LevelEntry>();
        row->Id = levelId;
        level->LevelType = type;
        level->SetLevelEntry(row);
        Tell(MessageKey::LevelManager_LevelComplete, std::make_shared<LevelStatistics>(), level);
        StoreAtFrameEnd();  // as the level does
    }
    void WinNew(int levels) {
        // The level moves on before the message goes out: after Pass(10) the profile stands at
        // 21001010, becomes 21001011, and 21001011 is reported as won.
        for (int i = 0; i < levels; ++i) Win(Profile<RestaurantProfile>()->LevelId++ + 1);
    }
    int64_t Gems() { return Balance(Gem); }
};

// Of fifty levels, 30 passed leave exactly the 20 needed, and 31 leave 19.
TEST_F(Race, IsOfferedWhereTwentyLevelsLieAhead) {
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::Unavailable) << "nothing is announced";
    for (auto [passed, isOffered] : {std::pair{0, false}, {1, true}, {30, true}, {31, false}}) {
        passed == 0 ? void(Profile<RestaurantProfile>()->LevelId = 0) : Pass(passed);
        Announce();
        EXPECT_EQ(Own()->GetStatus() == ActivityStatus::IsActive, isOffered) << passed;
        if (passed > 0) EXPECT_EQ(Own()->BeginRace(Rivals()), isOffered) << passed;
        // Another id drops the race just begun, so the next row can begin its own.
        Announce(8 + passed);
    }
    Pass(30);
    Announce(100);
    ASSERT_TRUE(Own()->BeginRace(Rivals()));
    Pass(45);
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::IsActive) << "who sails already comes nearer to the last level";
}

TEST_F(Race, OthersSailByTheClock) {
    SetSail(6);
    ASSERT_EQ(Own()->EventParameters.PlayerDatas.size(), 5u);
    EXPECT_TRUE(Boat(0).IsSelf);
    std::vector<int> paces;
    // A pace is minutes per level, so the floor of 6 belongs to the quickest rival and 26 to the
    // slowest.
    for (size_t i = 1; i < 5; ++i) paces.push_back(Boat(i).ScoreGrowthRate);
    std::ranges::sort(paces);
    EXPECT_EQ(paces.front(), 6);
    EXPECT_EQ(paces.back(), 26);

    for (size_t i = 1; i < 5; ++i) Boat(i).ScoreGrowthRate = i == 1 ? 6 : 1000;
    // The minutes add up: 15 / 6 = 2.5 gives 2 levels, 21 / 6 = 3.5 gives 4, and 120 / 6 = 20
    // brings the boat from 10 to 30, the finish. At 1000 minutes a level the other three do not
    // move.
    for (auto [minutes, score] : {std::pair{0, 10}, {15, 12}, {6, 14}, {99, 30}}) {  // halves go to the even number
        PassTime(minutes * 60);
        EXPECT_TRUE(Own()->RefreshRivals());
        EXPECT_EQ(Boat(1).CurrentScore, score);
    }
    EXPECT_EQ(Boat(1).Rank, 1);
    EXPECT_EQ(Own()->GetSelfRank(), 2) << "of equal ones the player is ahead";
}

TEST_F(Race, OnlyNewLevelsCarryThePanOn) {
    SetSail();
    Win(First + 9);
    EXPECT_EQ(Boat(0).CurrentScore, 10) << "won before the race";
    Win(First + 10, LevelType::Activity);
    Win(First + 10, LevelType::Extra);
    EXPECT_EQ(Boat(0).CurrentScore, 10) << "of another kind";
    EXPECT_FALSE(Own()->ShowInGameWinWindow());
    WinNew(1);
    Win(First + 10);
    EXPECT_EQ(Boat(0).CurrentScore, 11);
    EXPECT_TRUE(Own()->CheckNeedShowGetScore());
    // Gives the levels won since it was last asked, so the second call has nothing to tell.
    EXPECT_EQ(Own()->CheckShowGetScore(), 1);
    EXPECT_FALSE(Own()->CheckShowGetScore());
}

TEST_F(Race, PlacesAreGivenOnceWheneverTheGameEnds) {
    SetSail(6);
    // At a minute a level the first rival arrives within the 20 minutes below and takes the first
    // place.
    for (size_t i = 1; i < 5; ++i) Boat(i).ScoreGrowthRate = i == 1 ? 1 : 1000;
    PassTime(20 * 60);
    Own()->RefreshRivals();
    Kill();
    for (int wins = 1; wins <= 20; ++wins) {
        WinNew(1);
        if (wins == 20) break;
        Kill();
        ASSERT_EQ(Boat(0).CurrentScore, 10 + wins);
    }
    EXPECT_EQ(Boat(0).Rank, 2) << "one was there before";
    EXPECT_EQ(Own()->State(), SailingState::WaitClaim);
    EXPECT_TRUE(Own()->ShowInGameWinWindow());
    EXPECT_FALSE(Own()->CheckNeedShowGetScore());
    EXPECT_FALSE(Own()->RefreshRivals()) << "nobody takes a place any more";

    Kill();
    const int64_t before = Gems();
    const int prize = Own()->GetSelfReward().at(0).Amount;
    EXPECT_EQ(Own()->Claim("Test").AmountOf(Gem), prize);
    EXPECT_EQ(Gems(), before + prize);
    // Neither a rebuilt window nor a restart may bring the prize back: three claims pay once.
    Own()->CheckIsWin();  // as a window that is built now does
    Own()->Claim("Test");
    Kill();
    Own()->CheckIsWin();
    Own()->Claim("Test");
    EXPECT_EQ(Gems(), before + prize);
    EXPECT_EQ(Own()->State(), SailingState::WaitJoin);
}

TEST_F(Race, IsOverWhenThreeHaveArrived) {
    SetSail(2);
    auto told = Count(MessageKey::Sailing_PlayerWin);
    WinNew(3);
    // Twenty hours let all four rivals arrive, but there are three places. The fourth keeps rank
    // 0, the player ranks behind the three, and the end is told once.
    PassTime(20 * 3600);
    EXPECT_TRUE(Own()->RefreshRivals());
    EXPECT_EQ(*told, 1);
    EXPECT_EQ(Own()->State(), SailingState::WaitClaim);
    EXPECT_GE(Own()->GetSelfRank(), 4);
    std::vector<int> ranks;
    for (size_t i = 1; i < 5; ++i) ranks.push_back(Boat(i).Rank);
    std::ranges::sort(ranks);
    EXPECT_EQ(ranks, (std::vector{0, 1, 2, 3}));
    EXPECT_TRUE(Own()->IsAutoShow());
    EXPECT_TRUE(Own()->IsAutoShow()) << "until the player has seen its end";
    // Without a place the claim is empty, but it still ends the race, so the window stops showing
    // itself.
    EXPECT_TRUE(Own()->Claim("Test").IsEmpty());
    EXPECT_FALSE(Own()->IsAutoShow());
}

TEST_F(Race, NextRivalsFollowFromThePlayersPlace) {
    // A win makes the next rivals quicker, a defeat slower: first place takes the floor from 10 to
    // 6, a defeat from 10 to 25. From 30 a defeat adds only 5.
    for (auto [floor, isFirst, next] : {std::tuple{10, true, 6}, {3, true, 2}, {10, false, 25}, {30, false, 35}}) {
        Announce(static_cast<int>(floor) + (isFirst ? 100 : 200));
        Pass(10);
        Own()->EventParameters.ScoreGrowthRateFloor = floor;
        ASSERT_TRUE(Own()->BeginRace(Rivals()));
        // At a minute a level the rivals need 20 minutes. No time passes while the player wins, so
        // he is first; in the other case 30 minutes bring them in before him.
        for (size_t i = 1; i < 5; ++i) Boat(i).ScoreGrowthRate = 1;
        if (isFirst) {
            WinNew(20);
        } else {
            PassTime(30 * 60);
            Own()->RefreshRivals();
        }
        EXPECT_EQ(Own()->EventParameters.ScoreGrowthRateFloor, next) << floor << isFirst;
        EXPECT_EQ(Own()->EventParameters.LastTurnScoreGrowthRateFloor, floor);
    }
    // Up to 5 is difficult, 6 to 15 normal, from 16 easy: the quicker the rivals, the harder the
    // race counts.
    for (auto [floor, difficulty] : {std::pair{2, SailingDifficulty::Difficult},
                                     {5, SailingDifficulty::Difficult},
                                     {6, SailingDifficulty::Normal},
                                     {15, SailingDifficulty::Normal},
                                     {16, SailingDifficulty::Easy}}) {
        Own()->EventParameters.ScoreGrowthRateFloor = floor;
        EXPECT_EQ(Own()->GetDifficulty(), difficulty) << floor;
    }
}

TEST_F(Race, GoesOnWhateverTheServerSays) {
    SetSail();
    WinNew(4);
    // The same id again, a config of the wrong shape, no event at all and a late BeginRace must
    // each leave the 10 + 4 levels alone; only the new id below ends the race.
    Announce();
    InGameEvent broken;
    broken.EventId = 8;
    broken.Config = Json::Parse(R"({"sailStageRewards":"closed"})");
    EXPECT_ANY_THROW(Own()->OnServerDataFetched(&broken));
    Own()->OnServerDataFetched(nullptr);
    EXPECT_FALSE(Own()->BeginRace(Rivals())) << "a late answer must not end it either";
    EXPECT_EQ(Boat(0).CurrentScore, 14);
    Announce(8);
    EXPECT_EQ(Own()->State(), SailingState::WaitJoin);
}

TEST_F(Race, InvitesOnceToEachEvent) {
    Pass(10);
    EXPECT_FALSE(Own()->IsInviting());
    for (int event : {7, 8}) {
        Announce(event);
        EXPECT_TRUE(Own()->IsInviting());
        EXPECT_FALSE(Own()->IsAutoShow()) << "there is no race yet";
        Own()->SetInvited();
        StoreAtFrameEnd();
        Kill();
        Pass(10);
        Announce(event);
        EXPECT_EQ(Own()->GetStatus(), ActivityStatus::IsActive);
        EXPECT_FALSE(Own()->IsInviting()) << "he has seen it";
    }
    Announce(9);
    PassTime(73 * 3600);
    EXPECT_FALSE(Own()->IsInviting()) << "it is over";
}

TEST_F(Race, APrizeOutlastsTheEvent) {
    SetSail();
    WinNew(5);
    PassTime(73 * 3600);
    // The event lasts 72 hours. These wins complete the twenty an hour after its end, and no
    // longer decide the race.
    WinNew(15);
    EXPECT_EQ(Own()->State(), SailingState::Active) << "against rivals who stand still anybody would win";
    EXPECT_FALSE(Own()->ShowInGameWinWindow());
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::Unavailable) << "a race that nobody has won";
    EXPECT_FALSE(Own()->IsAutoShow());
    Announce(8);
    Pass(10);
    ASSERT_TRUE(Own()->BeginRace(Rivals()));
    WinNew(20);
    PassTime(73 * 3600);
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::SettledAndWaitReceiveRewards);
    EXPECT_TRUE(Own()->IsAutoShow());
    const std::vector<Reward> prize = Own()->GetSelfReward();
    ASSERT_EQ(prize.size(), 1u);
    // A new event comes while the prize is unclaimed, so the prize must pass to the left presents.
    // It was noted beforehand, because the race itself is set back now.
    Announce(9);
    EXPECT_EQ(Profile<LeftPresentsProfile>()->Receive("Test").AmountOf(Gem), prize[0].Amount);
    EXPECT_EQ(Own()->State(), SailingState::WaitJoin);
}

// Somebody who plays for twenty minutes, then does something else for most of an hour, and loses a level of five. He
// sets sail with an evening ahead, as the invitation says, and sleeps from midnight to eight.
TEST_F(Race, WhoeverPlaysFairlyWinsMoreThanAThirdOfHisRaces) {
    constexpr int Races = 500;
    constexpr double LevelMinutes = 2.6;
    int wins = 0, prizes = 0;
    double hour = 0;
    // Keeps the hour of his day along with the clock: past midnight the clock jumps 8 hours and
    // his day starts again at 8.
    auto pass = [&](double seconds) {
        PassTime(seconds);
        hour += seconds / 3600;
        if (hour < 24) return;
        PassTime(8 * 3600);
        hour = 8;
    };
    for (int race = 0; race < Races; ++race) {
        Pass(10);
        Announce(1000 + race);
        ASSERT_TRUE(Own()->BeginRace(Rivals()));
        hour = Random::Shared().Range(8.0f, 18.0f);
        // RefreshRivals stands in the loop's head, so it runs after the continue as well.
        for (double minutes = 0; Own()->State() == SailingState::Active; Own()->RefreshRivals()) {
            pass(LevelMinutes * 60);
            if (Random::Shared().Range(0, 5) > 0) WinNew(1);
            minutes += LevelMinutes;
            if (minutes < 20) continue;
            // 27.5 to 82.5 minutes, 55 on average. It comes after 8 levels, as 8 * 2.6 = 20.8 is
            // the first sum past 20.
            pass(3300 * Random::Shared().Range(0.5f, 1.5f));
            minutes = 0;
        }
        wins += Own()->GetSelfRank() == 1;
        prizes += !Own()->Claim("Test").IsEmpty();
    }
    EXPECT_GT(wins, Races / 3);
    EXPECT_LT(wins, Races / 2);
    EXPECT_GT(prizes, Races * 4 / 5);
}

}  // namespace
}  // namespace Game
