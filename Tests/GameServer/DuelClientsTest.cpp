// Two real sessions against the real server, one of them on a phone in a train.
#include "Engine/Assets/AssetCatalog.h"
#include "Engine/Assets/AssetPackage.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Files.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/ResPKDebugPlayerController.h"
#include "Game/RestaurantPK/RestaurantPKEvent.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"
#include "Tests/Game/RestaurantPK/DuelWorld.h"
#include "Tests/GameServer/OnlineTest.h"
#include "Tests/GameServer/Relay.h"

namespace GameServer {
namespace {

// Runs both players in one process. Session and server address exist once for both, so Be() has to
// name the player before anything is asked for him, while Ann and Ben each keep their own
// RuntimeData. Time has two sides here: Live() runs frames, Pass() moves the server's clock.
class DuelClients : public OnlineTest {
protected:
    // The using lines open members of SaveWorld to the tests, and the empty TestBody makes the
    // world a complete class, so it can be a member here instead of the fixture's base.
    struct World : DuelWorld {
        using SaveWorld::Count;
        using SaveWorld::Log;
        using SaveWorld::Phone;
        using SaveWorld::Use;
        void TestBody() override {}
    } Progress;  // both have it
    // Takes the port from the end of the server's address: "host:8080" gives 8080. Here belongs to
    // the base class, so it already exists when this is initialised.
    Relay Train{static_cast<uint16_t>(std::stoi(Here.Address().substr(Here.Address().rfind(':') + 1)))};
    RestaurantPKEvent Ann, Ben;
    LoginResult AnnsAccount, BensAccount;
    // The server's clock in seconds. Pass() changes it together with Here.Time, so the two stay
    // equal.
    int64_t Now = 1800000000;

    DuelClients() {
        Here.Time = Now;
        Progress.Phone.NetworkNow = NetworkKind::Local;
        Settings::Set("GameServer", Here.Address());
        AnnsAccount = LogIn("phone");
        BensAccount = LogIn("tablet");
    }
    // Whoever is asked about next.
    void Be(const LoginResult& who) {
        BackendSession::Instance().PlayerId = who.PlayerId;
        BackendSession::Instance().Ticket = who.SessionTicket;
        // Ann goes through the relay and Ben straight to the server, so whatever happens to Train
        // hits her line alone.
        Settings::Set("GameServer", who.PlayerId == AnnsAccount.PlayerId ? Train.Address() : Here.Address());
    }
    // The games' time runs faster than the network's.
    template <class Done>
    bool Live(double seconds, Done isDone) {
        // The limit counts game time: 60 seconds are 3000 frames, with at least a millisecond of
        // real time for the network in each. The condition is looked at once more after the loop,
        // so what the last frame brought still counts.
        for (; seconds > 0 && !isDone(); seconds -= 0.02) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(0.02);
        }
        return isDone();
    }
    void Live(double seconds) {
        Live(seconds, [] { return false; });
    }
    // No frame runs here, so neither client knows of the new time until a Live() follows.
    void Pass(int seconds) { Here.Time = Now += seconds; }

    // Starts both searches and then waits for each under its owner's name, since the session holds
    // one player at a time. The results are read only once both tasks are done, otherwise the
    // answer is false.
    bool Meet() {
        Be(AnnsAccount);
        Task<bool> ann = Ann.StartMatchmaking();
        Live(1);
        Be(BensAccount);
        Task<bool> ben = Ben.StartMatchmaking();
        Live(0.5);
        Be(AnnsAccount);
        Live(60, [&] { return ann.IsDone(); });
        Be(BensAccount);
        Live(60, [&] { return ben.IsDone(); });
        return ann.IsDone() && ben.IsDone() && ann.await_resume() && ben.await_resume();
    }
    // Goes in the order the match needs: seats, then the level's data for both, then both kitchens
    // ready. It returns when each client knows its opponent's id and has a running clock.
    void Begin() {
        ASSERT_TRUE(Meet());
        ASSERT_TRUE(Live(60, [&] { return Ann.RuntimeData->LevelEntry && Ben.RuntimeData->LevelEntry; }));
        Ann.SendSceneReady();
        Ben.SendSceneReady();
        ASSERT_TRUE(Live(60, [&] {
            return Ann.RuntimeData->GetOpponentLogicalId() != -1 && Ben.RuntimeData->GetOpponentLogicalId() != -1 &&
                   Ann.RuntimeData->LevelRemainingTime > 0 && Ben.RuntimeData->LevelRemainingTime > 0;
        }));
    }
    // The score is the new total and not what was added: 100 and then 120 makes 120.
    static void Earn(RestaurantPKEvent& cook, int score) {
        cook.CheckAndSendPlayerScore({.Score = score, .Earnings = score});
    }
    // Own score first, then the opponent's, so the same state reads (100, 90) for Ann and (90,
    // 100) for Ben.
    static std::pair<int, int> Scores(const RestaurantPKEvent& cook) {
        return {cook.RuntimeData->SelfRestaurantScore(), cook.RuntimeData->OpponentRestaurantScore()};
    }
    using Pair = std::pair<int, int>;
};

TEST_F(DuelClients, BothHearTheSameResultOnABadLine) {
    Train.Delay = 60;
    Begin();
    EXPECT_EQ(Ann.RuntimeData->LevelEntry->Limits.Timer, 120);
    EXPECT_EQ(Ann.RuntimeData->QueryOpponentData()->UserId, BensAccount.PlayerId);
    Pass(60);
    // 60 of the 120 seconds have passed. Seeing it on Ben's clock proves that the server has
    // noticed before the scores go out.
    ASSERT_TRUE(Live(60, [&] { return Ben.RuntimeData->LevelRemainingTime == 60; }))
        << "else nobody can have earned that";
    Earn(Ann, 100);
    Earn(Ben, 90);
    ASSERT_TRUE(Live(60, [&] { return Scores(Ann) == Pair(100, 90) && Scores(Ben) == Pair(90, 100); }));

    // A black hole takes back what the server hasn't confirmed yet.
    Earn(Ann, 120);
    // Her total falls back from 120 to 100 right after it rose.
    Earn(Ann, 100);
    // There is no condition to wait for, as nothing should change. The ten seconds give a stray
    // 120 the time to show.
    Live(10);
    EXPECT_EQ(Scores(Ben), Pair(90, 100));

    Train.IsTunnel = true;
    Earn(Ann, 130);
    // The second 60 seconds use up the 120 of the level while her 130 is still in the tunnel.
    Pass(60);
    ASSERT_TRUE(Live(60, [&] { return Ben.RuntimeData->LevelRemainingTime == 0; }));
    Train.IsTunnel = false;  // her last coins come with the bell
    ASSERT_TRUE(Live(60, [&] { return Scores(Ben) == Pair(90, 130); }));
    // The clock stands at 0 but the match is still open. This further second closes it, so it must
    // not pass before Ben has seen the 130.
    Pass(1);
    ASSERT_TRUE(Live(60, [&] { return Ann.RuntimeData->IsLevelEnd && Ben.RuntimeData->IsLevelEnd; }));
    EXPECT_EQ(Scores(Ann), Pair(130, 90));
    EXPECT_EQ(Scores(Ben), Pair(90, 130));
    // Her connection counts as closed after the end, and still the emoji below has to reach her.
    EXPECT_FALSE(Ann.IsConnectedToServer());
    Ben.SendEmoji(3);
    EXPECT_TRUE(Live(60, [&] { return Ann.RuntimeData->WaitDisplayOpponentEmoji == 3; })) << "they may still greet";

    for (const RestaurantPKEvent* cook : {&Ann, &Ben})
        for (const MatchmakingPlayer& player : cook->RuntimeData->MatchmakingTicket->MatchmakingPlayers)
            EXPECT_FALSE(Progress.Log.Has(player.PlayerSessionId)) << "what opens a seat is no matter for the log";
}

TEST_F(DuelClients, WhoseLineBreaksHearsItAndTheOtherHasWon) {
    Begin();
    Pass(30);
    Earn(Ann, 60);
    ASSERT_TRUE(Live(60, [&] { return Scores(Ben).second == 60; }));
    Train.Cut();
    ASSERT_TRUE(Live(60, [&] { return !Ann.IsConnectedToServer() && Ben.RuntimeData->IsOpponentDisconnect; }));
    // A lost connection is no result: for her the level hasn't ended.
    EXPECT_FALSE(Ann.RuntimeData->IsLevelEnd);
    // 30 and 11 make 41 of 120 seconds. That Ben's clock is at 0 all the same shows that his wait
    // was cut short when she left.
    Pass(11);
    ASSERT_TRUE(Live(60, [&] { return Ben.RuntimeData->LevelRemainingTime == 0; }));
    Pass(1);
    ASSERT_TRUE(Live(60, [&] { return Ben.RuntimeData->IsLevelEnd; }));
    // Ben has earned nothing in this test and Ann had 60, so the end of the match itself has to
    // put him ahead.
    EXPECT_GT(Scores(Ben).first, Scores(Ben).second);
}

TEST_F(DuelClients, NobodyIsSentIntoAKitchenThatIsNotOnHisDevice) {
    std::string levels, kitchens;
    for (int i = 1; i <= 9; ++i) {
        // Nine regions with one level each, 21001001 to 21009001, and below their kitchens 35001
        // to 35009.
        levels += Format("2100{0}001 CityId=34001 Region={0} RegionLvl=1 CityLvl={0} TotalLvl={0}\n", i);
        kitchens += Format("3500{0} Region={0}\n", i);
    }
    Progress.Use<LevelConfig>(levels);
    Progress.Use<RestaurantConfig>(kitchens);
    Profile<RestaurantProfile>()->LevelId = 21009001;
    // Makes sure that her progress would allow higher regions. Without it, the 1 at the end could
    // simply come from a beginner's level.
    ASSERT_GT(Profile<RestaurantProfile>()->GetMaxPassedRegion(), 5);
    // The folder has to be set before the catalog is written into it and before the package
    // starts.
    Progress.Phone.ContentFolder = Progress.Phone.TemporaryFolder;
    AssetCatalog missing;
    missing.Bundles = {{"Noodles", 5, Sha256("Noodles"), {"Label_Restaurant_35002"}}};
    WriteFile(Progress.Phone.ContentFolder + "/catalog.json", missing.ToText());
    AssetPackage::Default().Start({}).Detach();
    Begin();
    EXPECT_EQ(Ann.RuntimeData->LevelEntry->Region, 1);
}

TEST_F(DuelClients, AStoppedSearchLeavesTheNextOneAlone) {
    Be(BensAccount);
    Task<bool> first = Ben.StartMatchmaking();
    Live(1);
    Ben.StopMatchmaking();
    // Begins before a frame has run since the stop, so the first search is still winding up while
    // the second one starts.
    Task<bool> second = Ben.StartMatchmaking();
    ASSERT_TRUE(Live(1, [&] { return first.IsDone(); }));
    EXPECT_FALSE(first.await_resume());
    // Ten seconds of frames, but the server's clock stands still, so its patience with a lonely
    // player isn't used up.
    Live(10);
    EXPECT_FALSE(second.IsDone()) << "nobody else is there";
    // After 15 seconds on its own clock the server gives him an opponent of its own.
    Pass(15);
    ASSERT_TRUE(Live(60, [&] { return second.IsDone(); }));
    EXPECT_TRUE(second.await_resume()) << "a cook of the town";
    EXPECT_TRUE(Ben.IsConnectedToServer());

    // Nor does one that is stopped while it connects.
    Ben.DisconnectFromServer();
    Task<bool> third = Ben.StartMatchmaking();
    Live(1);
    Pass(15);
    // The count begins before the match is found. Waiting for it to reach 1 places the stop
    // between the match and the finished connection.
    auto matched = Progress.Count(MessageKey::RestaurantPK_MatchmakingSuccess);
    ASSERT_TRUE(Live(60, [&] { return *matched == 1; }));
    Ben.StopMatchmaking();
    ASSERT_TRUE(Live(1, [&] { return third.IsDone(); }));
    EXPECT_FALSE(third.await_resume());
}

TEST_F(DuelClients, DevelopersMayHaveASecondPlayer) {
    Be(BensAccount);
    // Built without the setting, the second player has failed as soon as the constructor returns.
    EXPECT_TRUE(ResPKDebugPlayerController("Rosa").IsMatchmakingFail) << "not without the setting";
    Settings::Set("DuelTools", "1");
    ResPKDebugPlayerController rosa("Rosa");
    Live(1);
    EXPECT_TRUE(rosa.IsMatchmaking);
    Task<bool> ben = Ben.StartMatchmaking();
    ASSERT_TRUE(Live(60, [&] { return ben.IsDone(); }));
    ASSERT_TRUE(ben.await_resume());
    ASSERT_TRUE(Live(60, [&] { return Ben.RuntimeData->LevelEntry && rosa.IsReceivedLevelData; }));
    Ben.SendSceneReady();
    ASSERT_TRUE(Live(60, [&] { return rosa.IsLevelStart && Ben.RuntimeData->LevelRemainingTime > 0; }));
    // Nobody plays for Rosa here: with 40 seconds gone at the server she must have scored by
    // herself.
    Pass(40);
    ASSERT_TRUE(Live(60, [&] { return Scores(Ben).second > 0; }));
    // 40 and 80 make the whole 120 seconds of the level.
    Pass(80);
    ASSERT_TRUE(Live(60, [&] { return Ben.RuntimeData->LevelRemainingTime == 0; }));
    Pass(1);
    ASSERT_TRUE(Live(60, [&] { return rosa.IsGameEnd && rosa.IsDisconnectFromServer; }));
    // Ben has sent no score, so Rosa must have seen none.
    EXPECT_EQ(rosa.RuntimeData->OpponentRestaurantScore(), 0);
    Settings::Set("DuelTools", "");
}

}  // namespace
}  // namespace GameServer
