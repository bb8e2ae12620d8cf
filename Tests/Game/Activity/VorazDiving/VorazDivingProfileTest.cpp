/*
 * Checks the rules of the diving event on its profile alone, with no window open: prices, chances,
 * finds, and what an event leaves behind when it ends. The fixture announces a small event of two
 * phases, and the tests drive the profile from BeginDive through Find and MeetOctopus to EndDive,
 * reading the balances in between. Several tests restart the game between two such calls, so what
 * they check afterwards has to come from saved data.
 */
#include "Game/Activity/VorazDiving/VorazDivingProfile.h"

#include <map>

#include "Engine/Core/Random.h"
#include "Game/Activity/LeftPresents.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/Activity/VorazDiving/DivingEvents.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

// Twelve levels: ten with six lids, two with five.
class SunkenPicnic : public EconomyWorld {
protected:
    // The weights of the first phase add up to 1000, so a weight of 600 is a share of 0.6, which
    // the test of the tables expects. The braces before a weight hold the smallest and the largest
    // amount.
    VorazDiving Config{
        .Requirement = 1,
        .DivingRewards = {{10, 6, 0, {{CityCoin, {20, 40}, 600}, {Chocolate, {1}, 300}, {Gem, {2, 4}, 100}}},
                          {12, 5, 0, {{CityCoin, {50, 80}, 1}}}},
        .FirstPlayInEventConsume = 0,
        .FirstPlayInDayConsume = 10,
        .PlayConsume = {10, 20},
        .FirstOctopusInEventConsume = 5,
        .OctopusConsume = {8, 12, 15},
        .FinalRewardId = Gem,
        .FinalRewarAmount = {30}};

    SunkenPicnic() {
        // A fixed seed gives the same draws in each run, so a check with a tolerance can't pass
        // today and fail tomorrow.
        Random::Shared().Seed(5);
        // The level comes before the event, so that the player already meets Requirement = 1 when
        // it is announced.
        Begin();
        AnnounceDiving(Config);
    }
    void Begin() {
        Use<LevelConfig>("21001001 CityId=34001 Region=1 RegionLvl=1 TotalLvl=1");
        Profile<RestaurantProfile>()->LevelId = 21001001;
    }
    // The program ends at once and starts again, and asks the server.
    void Kill() {
        Frame::Step(0.02);
        // With the cached copy gone, what the restarted game knows of the dive can't come from
        // there.
        DataSaver::CacheOf("VorazDivingProfile").Clear();
        Restart();
        Begin();
        // The same arguments as in the constructor: the restarted game must take this for the
        // event it already knows, not for a new one.
        AnnounceDiving(Config);
    }
    static Handle<VorazDivingProfile> Own() { return Profile<VorazDivingProfile>(); }
    int64_t Gems() { return Balance(Gem); }
    void Have(int gems) { Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::Gem, gems); }
};

TEST_F(SunkenPicnic, PaysAndGrantsOnceWhereverTheGameEnds) {
    Have(100);
    ASSERT_TRUE(Own()->BeginDive(true));
    EXPECT_EQ(Gems(), 100) << "the first dive is free";
    Own()->EndDive("test");
    ASSERT_TRUE(Own()->BeginDive(true));
    // The game ends right after the second dive is paid. Both halves must have been kept: 100 - 10
    // = 90 gems, and a dive that still runs.
    Kill();
    EXPECT_EQ(Gems(), 90);
    EXPECT_TRUE(Own()->IsDiving());
    EXPECT_FALSE(Own()->BeginDive(true)) << "one at a time";
    // Two dives began; the refused one isn't counted.
    EXPECT_EQ(Own()->PlayCount, 2);

    // Each find leads one level down but stays in the dive, so two of them give CurLevel 2 and an
    // unchanged balance.
    Own()->Find({Gem, 3});
    Own()->Find({Chocolate, 1});
    Kill();
    EXPECT_EQ(Own()->Dive.CurLevel, 2);
    EXPECT_EQ(Gems(), 90) << "nothing is the player's before it is up";
    Own()->MeetOctopus();
    Kill();
    EXPECT_TRUE(Own()->Dive.IsHeld) << "leaving doesn't help against him";
    // The first octopus of the event costs 5, so 90 becomes 85. The second call finds nobody
    // holding the diver and must take nothing.
    ASSERT_TRUE(Own()->GoOnAfterOctopus(true));
    Kill();
    EXPECT_EQ(Gems(), 85);
    EXPECT_FALSE(Own()->GoOnAfterOctopus(true));

    while (Own()->Dive.CurLevel < Own()->MaxLevel()) Own()->Find({Gem, 1});
    // After two finds CurLevel is 2, and the loop adds nine more up to MaxLevel, which is 11 for
    // twelve levels. This tenth single gem lifts the last lid and ends the dive by itself, paying
    // 3 + 10 found gems and the final 30.
    const SunkenTreasure all = Own()->Find({Gem, 1});
    Kill();
    EXPECT_EQ(all.Final.AmountOf(Gem), 30);
    EXPECT_EQ(all.Found.AmountOf(Gem), 3 + 10);
    EXPECT_EQ(Gems(), 85 + 30 + 13);
    EXPECT_EQ(Held(Chocolate), 1);
    EXPECT_FALSE(Own()->IsDiving());
    // The dive was paid out when its last lid was lifted, so ending it again must give nothing.
    EXPECT_TRUE(Own()->EndDive("test").IsEmpty());
}

TEST_F(SunkenPicnic, TheOctopusKeepsWhatHeHoldsAndTheSurfaceGivesIt) {
    Own()->BeginDive(true);
    Own()->Find({Gem, 4});
    Own()->MeetOctopus();
    // Ending the dive while the octopus holds the diver gives up the finds; that is the price of
    // not paying him.
    EXPECT_TRUE(Own()->EndDive("test").IsEmpty());
    EXPECT_EQ(Gems(), 0);
    // Exactly the price of the second dive: the balance falls to 0, so the 4 gems at the end can
    // only be the find.
    Have(10);
    Own()->BeginDive(true);
    Own()->Find({Gem, 4});
    EXPECT_EQ(Own()->EndDive("test").AmountOf(Gem), 4);
    EXPECT_EQ(Gems(), 4);
}

TEST_F(SunkenPicnic, WhoCannotPayStartsNothing) {
    Own()->BeginDive(true);
    Own()->EndDive("test");
    // One gem short of the price of 10. A refusal must leave the count and the dive as they were.
    Have(9);
    EXPECT_FALSE(Own()->BeginDive(true));
    EXPECT_FALSE(Own()->IsDiving());
    EXPECT_EQ(Own()->PlayCount, 1);
    EXPECT_TRUE(Own()->BeginDive(false)) << "an advert paid";
    Own()->MeetOctopus();
    // One short of the 5 that the first octopus costs: he keeps his hold and the gems stay.
    Have(4);
    EXPECT_FALSE(Own()->GoOnAfterOctopus(true));
    EXPECT_TRUE(Own()->Dive.IsHeld);
    EXPECT_EQ(Gems(), 4);
}

TEST_F(SunkenPicnic, PricesRiseToTheLastOne) {
    std::vector<int> dives, octopuses;
    // The profile's own counter drives the loop. The first dive is free and the second costs 10;
    // the third costs 20, and so does the fourth, because PlayConsume has no further entry.
    for (Own()->PlayCount = 0; Own()->PlayCount < 4; ++Own()->PlayCount) dives.push_back(Own()->GetPlayConsume());
    EXPECT_EQ(dives, (std::vector{0, 10, 20, 20}));
    EXPECT_EQ(Own()->GetOctopusConsume(), 5) << "the first of the event";
    Own()->MeetOctopusCountInEvent = 1;
    int& met = Own()->Dive.MeetOctopusCount;
    // Count n takes entry n - 1, held within the list: 0 and 1 both give 8, 2 gives 12, 3 and 4
    // give 15.
    for (met = 0; met < 5; ++met) octopuses.push_back(Own()->GetOctopusConsume());
    EXPECT_EQ(octopuses, (std::vector{8, 8, 12, 15, 15}));
    // The counter stands at 4 here, far past the free dive, so an empty list has to mean a price
    // of 0 and not a read outside it.
    Own()->PlayConsume.clear();
    EXPECT_EQ(Own()->GetPlayConsume(), 0);
}

// From the surface down to each level without meeting him, in a first dive and in a later one.
TEST_F(SunkenPicnic, TheOctopusIsUnderOneLidOfTheRowButNeverAtTheStart) {
    // How many dives were begun, and how many levels are free of the octopus at the start of the
    // first phase and of the second.
    for (auto [dives, safeLevels, safeInNextPhase] : {std::tuple{1, 4, 3}, {2, 3, 2}}) {
        Own()->PlayCount = dives;
        for (int level = 0; level < 20; ++level) {
            Own()->Dive.CurLevel = level;
            // Depth is one more than the level as long as he wasn't met. In a first dive, level 3
            // has depth 4 and is still free of him; level 4 has depth 5 and gives 1/6.
            Own()->Dive.RelativeDepth = level + 1;
            const bool isSafe = level < 10 ? level < safeLevels : level - 10 < safeInNextPhase;
            EXPECT_FLOAT_EQ(Own()->GetOctopusWeight(), isSafe ? 0 : level < 10 ? 1 / 6.0f : 1 / 5.0f) << level;
        }
        Own()->Dive.CurLevel = 8;
        // The level stays at 8 while the distance from the last meeting grows, so the distance
        // alone decides. In a first dive he may come again from 5 on, in a later one from 4 on.
        for (int since = 0; since < 6; ++since) {
            Own()->Dive.RelativeDepth = since;
            EXPECT_EQ(Own()->GetOctopusWeight() > 0, since > safeLevels) << since << " levels after he was met";
        }
    }
}

TEST_F(SunkenPicnic, LidsHoldWhatTheTablesSay) {
    // With this many draws a share of 0.6 strays by about sqrt(0.6 * 0.4 / 60000) = 0.002, so a
    // tolerance of 0.01 is five times that.
    constexpr int Picks = 60000;
    Own()->PlayCount = 2;
    Own()->Dive.CurLevel = 6;
    // Depth 7 lies beyond the three quiet levels of a later dive, so the octopus has his full
    // chance of 1/6.
    Own()->Dive.RelativeDepth = 7;
    int met = 0;
    std::map<int, int> found;
    const std::vector<RangedReward> shown = Own()->GetRewardsByLevel(6);
    for (int i = 0; i < Picks; ++i) {
        met += Own()->IsMeetOctopus();
        const Reward reward = Own()->GetRandomReward(6);
        ++found[reward.Id];
        const auto range = std::ranges::find(shown, reward.Id, &RangedReward::Id);
        ASSERT_TRUE(range != shown.end() && reward.Amount >= range->AmountMin && reward.Amount <= range->AmountMax);
    }
    auto share = [](int times) { return static_cast<double>(times) / Picks; };
    EXPECT_NEAR(share(met), 1 / 6.0, 0.01);
    EXPECT_NEAR(share(found[CityCoin]), 0.6, 0.01);
    EXPECT_NEAR(share(found[Chocolate]), 0.3, 0.01);
    EXPECT_NEAR(share(found[Gem]), 0.1, 0.01);
}

TEST_F(SunkenPicnic, IsJoinedOnceAndEndsWhenNothingIsLeftBelow) {
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::IsWaitJoin);
    Own()->Join();
    Kill();
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::IsActive);
    Own()->BeginDive(true);
    Own()->Find({Gem, 4});
    // After 49 hours the event is over, yet an unfinished dive keeps it active. Only new dives are
    // refused, even free ones.
    PassTime(49 * 3600);
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::IsActive) << "there are finds to bring up";
    EXPECT_FALSE(Own()->BeginDive(false)) << "it is over";
    // The octopus holds him when the next event arrives. Unlike EndDive, the change of events
    // doesn't cost him the finds: they go to the left presents.
    Own()->MeetOctopus();
    AnnounceDiving(Config, 2);
    EXPECT_EQ(Profile<LeftPresentsProfile>()->Receive("test").AmountOf(Gem), 4);

    AnnounceDiving(Config, 2);
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::IsWaitJoin) << "another event begins anew";
    EXPECT_EQ(Own()->GetPlayConsume(), 0);
    // No level is finished any more, which is less than Requirement = 1.
    Profile<RestaurantProfile>()->LevelId = 0;
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::Unavailable);
}

// The dive comes along in the player's progress, the event stays on the device.
TEST_F(SunkenPicnic, AnotherDeviceBringsUpWhatWasFound) {
    auto goToAnotherDevice = [&] {
        Frame::Step(0.02);
        DataSaver::CacheOf("VorazDivingProfile").Clear();
        // Without its file and its cache the event's own profile starts empty, so a dive that is
        // still there has to come from another part of the saves.
        DataSaver::DeleteFile("VorazDivingProfile");
        Restart();
        Begin();
    };
    ASSERT_TRUE(Own()->BeginDive(false));
    Own()->Find({Gem, 4});
    goToAnotherDevice();
    AnnounceDiving(Config);
    EXPECT_TRUE(Own()->IsDiving()) << "while the event runs he dives on";
    PassTime(49 * 3600);
    goToAnotherDevice();
    // No event at all is the server's answer here. The finds then move to the left presents, and
    // the same answer a second time must not move them again.
    Own()->OnServerDataFetched(nullptr);
    EXPECT_EQ(Profile<LeftPresentsProfile>()->Receive("test").AmountOf(Gem), 4);
    Own()->OnServerDataFetched(nullptr);
    EXPECT_TRUE(Profile<LeftPresentsProfile>()->Receive("test").IsEmpty());
}

}  // namespace
}  // namespace Game
