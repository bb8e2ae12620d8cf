// How a duel ends for somebody whose network says nothing at the bell, or breaks.
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Tests/Game/Audio/HeardSounds.h"
#include "Tests/GameServer/DuelKitchen.h"

namespace GameServer {
namespace {

// Adds a season to the duel of DuelKitchen. The tests read the season's Score to see what a duel
// was worth, and RuntimeData() to see who won.
class DuelBell : public DuelKitchen {
protected:
    DuelBell() {
        constexpr int OpensDuels = 21004006;
        Profile<RestaurantProfile>()->LevelId = OpensDuels;
        // The game's idea of server time starts at the same second as the server's own clock in
        // DuelKitchen.
        TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(Begun));
    }
    static Handle<RestaurantPKProfile> Season() { return Profile<RestaurantPKProfile>(); }

    // Does what Begin() does, but fetches the season between Meet() and Enter(), so that it is
    // active before the duel's scene loads. Meet() leaves Ann's id and ticket in the session, so
    // the events are asked for after it.
    void BeginInSeason() {
        Meet();
        GetInGameEventRequest request;
        request.LevelPlayed = 100;
        request.QueryEvents["cooking_pvp"] = -1;
        auto events = Ask(ServerHttpApi::GetInGameEvents, request);
        ASSERT_TRUE(events && !events->InGameEvents.empty());
        Season()->OnServerDataFetched(&events->InGameEvents[0]);
        ASSERT_TRUE(Season()->IsActiveStatus());
        Enter();
        Ben.Line.SendEvent(MatchmakingOpCode::CMsgSceneReady);
        ASSERT_TRUE(Live(60, [] { return Duel() && Duel()->IsRunning(); }));
        // Ben has earned nothing yet, so with more than 20 points she is in the lead when the
        // tests go on.
        ASSERT_TRUE(Cook(60, [] { return Match().SelfRestaurantScore() > 20; }));
    }
};

TEST_F(DuelBell, WhoHearsNothingTakesTheServersWordLater) {
    BeginInSeason();
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    // Jumps to six seconds before the bell. From there IsSlow gives the server real time to notice
    // each second.
    SleepFor(Duel()->RemainingTime() - 6);
    IsSlow = true;
    ASSERT_TRUE(Live(10, [] { return Duel()->RemainingTime() < 4; }));
    // The tunnel has to begin before Ben earns. If his 400 reached her first, she wouldn't take
    // herself for the winner.
    Train.IsTunnel = true;
    Ben.Earn(400);
    EXPECT_TRUE(Live(40, [] { return Season()->Score > 0; })) << "she leads, as far as she knows";
    EXPECT_EQ(match->PKResult, RestaurantPKResult::Win);
    Train.IsTunnel = false;
    // With the line back, the server's result replaces her own, and the points she had given
    // herself are taken away again.
    EXPECT_TRUE(Live(60, [&] { return Season()->Score == 0; })) << "he had more";
}

TEST_F(DuelBell, IsHeardToItsEndWhileTheKitchenFallsSilent) {
    HeardSounds sounds;
    BeginInSeason();
    SleepFor(Duel()->RemainingTime() - 6);
    IsSlow = true;
    ASSERT_TRUE(Live(20, [&] { return sounds.Has("ResPKTimeOut"); }));
    // Half a second beyond the first sound, to see that the end of the level doesn't cut it off.
    Live(0.5);
    EXPECT_EQ(Duel()->Status(), LevelStatus::Finish);
    EXPECT_TRUE(sounds.Has("ResPKTimeOut"));
}

TEST_F(DuelBell, ABrokenLineTellsWhatIsSpent) {
    BeginInSeason();
    Train.Cut();
    ASSERT_TRUE(Live(60, [] { return Windows().IsShowingWindow("CommonTipsWindow"); }));
    Live(1);
    Photograph("DuelLineLost");
    const std::string told = Windows().FindUIView("CommonTipsWindow")->Content()->Need("CompCommonTips/Tips")->Text();
    // Looks for the sentence inside the tip, which may say more than that.
    EXPECT_NE(told.find(StringUtils::GetLocalizedString("DUEL_SPENT")), std::string::npos) << told;
    Ann.PressBack();
    EXPECT_TRUE(IsInTown());
    // A duel without a result leaves the season as it was.
    EXPECT_EQ(Season()->Score, 0);
}

}  // namespace
}  // namespace GameServer
