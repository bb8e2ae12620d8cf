#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/Activity/LeftPresents.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/Activity/ChristmasMap/RoadEvents.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

class RoadProgress : public EconomyWorld {
protected:
    RoadProgress() {
        Use<LevelConfig>(
            "21001005 CityId=34001 TotalLvl=5\n21001006 CityId=34001 TotalLvl=6\n21001008 CityId=34001 TotalLvl=8");
        Profile<RestaurantProfile>()->LevelId = 21001008;
        Announce(1);
    }
    void Announce(int event, double hours = 48) {
        InGameEvent road =
            RoadEvent({.RequirementToShow = 6, .RequirementToJoin = 8, .FinalRewards = {{Gem, 30}}}, event, hours);
        Road()->OnServerDataFetched(&road);
    }
    static Handle<ChristmasMapProfile> Road() { return Profile<ChristmasMapProfile>(); }
    static Granted Left() { return Profile<LeftPresentsProfile>()->Receive("Test"); }
    static int Lantern(int number) { return ChristmasMapProfile::FirstLevel + number - 1; }
    // "P" passed, "U" next, "." locked
    static std::string Shown() {
        std::string shown;
        for (const auto& level : Road()->LevelStatuses)
            shown += level.Status == LevelStatusType::Passed     ? 'P'
                     : level.Status == LevelStatusType::Unlocked ? 'U'
                                                                 : '.';
        return shown;
    }
};

TEST_F(RoadProgress, ShowsTheStretchOfTheNextLantern) {
    EXPECT_EQ(Shown(), "U" + std::string(39, '.'));
    EXPECT_EQ(Road()->GetLastPassedLevelId(), Lantern(1));
    struct {
        int Passed, Shown;
    } cases[] = {{0, 5}, {3, 5}, {4, 10}, {5, 10}, {34, 40}, {35, 40}, {39, 40}, {40, 40}};
    for (auto [passed, shown] : cases) {
        Road()->ResetLevel();
        if (passed > 0) Road()->SetLevelPassed(Lantern(passed));
        EXPECT_EQ(Road()->GetMaxShowLevelId(), Lantern(shown)) << passed;
        EXPECT_EQ(Shown(), (std::string(passed, 'P') + "U" + std::string(40, '.')).substr(0, 40));
        EXPECT_EQ(Road()->GetLastPassedLevelId(), Lantern(std::max(passed, 1)));
    }
}

TEST_F(RoadProgress, PaysOnceInEachEvent) {
    const int64_t before = Balance(Gem);
    Road()->SetLevelPassed(Lantern(39));
    EXPECT_TRUE(Road()->ClaimFinalReward("Test").IsEmpty());
    Road()->SetLevelPassed(Lantern(40));
    EXPECT_EQ(Road()->ClaimFinalReward("Test").AmountOf(Gem), 30);
    EXPECT_TRUE(Road()->ClaimFinalReward("Test").IsEmpty());
    Announce(1);
    EXPECT_EQ(Shown(), std::string(40, 'P')) << "the same event is only refreshed";
    EXPECT_TRUE(Road()->IsClaimedFinalRewrad);
    EXPECT_EQ(Balance(Gem), before + 30);

    Road()->OpenCount = 7;
    Announce(2);
    EXPECT_EQ(Shown(), "U" + std::string(39, '.'));
    EXPECT_EQ(Road()->OpenCount, 7);
    EXPECT_TRUE(Left().IsEmpty());
}

TEST_F(RoadProgress, WhoComesTooLateForTheHutIsPaidInTheTown) {
    Road()->SetLevelPassed(Lantern(40));
    Announce(2);  // he was away for all of the time between them
    EXPECT_EQ(Left().AmountOf(Gem), 30);
    EXPECT_TRUE(Left().IsEmpty());
}

TEST_F(RoadProgress, IsThereForWhoeverHasComeFarEnough) {
    struct {
        int Level;
        double Hours;
        ActivityStatus Status;
    } cases[] = {{21001005, 48, ActivityStatus::Unavailable},
                 {21001006, 48, ActivityStatus::NoQualifyJoin},
                 {21001008, 48, ActivityStatus::IsActive},
                 {21001008, 0, ActivityStatus::Unavailable}};
    for (auto [level, hours, status] : cases) {
        Profile<RestaurantProfile>()->LevelId = level;
        Announce(1, hours);
        EXPECT_EQ(Road()->GetStatus(), status) << level << ", " << hours;
    }
}

}  // namespace
}  // namespace Game
