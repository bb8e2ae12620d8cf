/*
 * Checks how a duel season keeps its ranking and score in step with the server. A local server
 * answers each request with the text in Board and counts the requests: Asked for the leaderboard,
 * Told for all others. A test fills Board, pulls the ranking and compares the rows, the player's
 * rank and his score. Since the answers come over a real connection, WaitFor lets both real time
 * and game time go by; PassTime moves the clock past the five minutes between two requests.
 */
#include <chrono>
#include <thread>

#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/RestaurantPKEvent.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Tests/Engine/Data/LoopbackServer.h"
#include "Tests/Game/ContentWorld.h"
#include "Tests/Game/RestaurantPK/DuelWorld.h"

namespace Game {
namespace {

class DuelRanking : public DuelWorld {
protected:
    DuelRanking() {
        // The address is cut at its last slash, as the game adds the paths itself.
        Settings::Set("GameServer", Peer.Url.substr(0, Peer.Url.rfind('/')));
        Peer.AnswerTo = [this](const std::string& path) {
            path.ends_with("Leaderboard") ? ++Asked : ++Told;
            return Engine::Reply("200 OK", path.ends_with("Leaderboard") ? Board : R"({"code":200,"data":{}})");
        };
    }
    ~DuelRanking() override { Settings::Set("GameServer", ""); }

    // So many others, the best first, and the player at his place; -1: he isn't among them.
    void Set(int others, int own, int rating, int place) {
        GetCookingPvpLeaderboardResult result{EventStatus::ACTIVE, {}};
        for (int i = 0; i < others; ++i) {
            UserLeaderboardEntry& one = result.Leaderboard.emplace_back();
            one.UserId = std::to_string(i);
            // With own and place both 40, the others from index 40 on move down to 41 and later,
            // and 40 is his alone. With own 5 and place 4 nobody moves, so he shares position 4
            // with the one in the row before him.
            one.Position = i + (place == own && i >= own);  // else he shares it
            one.StatValue = 5000 - i;
        }
        if (own >= 0) {
            UserLeaderboardEntry self;
            self.UserId = "ann";
            self.Position = place;
            self.StatValue = rating;
            result.Leaderboard.insert(result.Leaderboard.begin() + own, self);
        }
        Board = R"({"code":200,"data":)" + ToJsonText(result, FieldNames::Wire) + "}";
    }
    bool Pull() {
        Task<bool> pulling = Season()->GetRankData();
        WaitFor([&] { return pulling.IsDone(); });
        return pulling.await_resume();
    }
    template <class Done>
    static void WaitFor(Done isDone) {
        // Gives up after 3000 rounds without saying so, so a caller has to check the outcome. A
        // round adds just 1 ms of game time, which hardly counts against the five minutes.
        for (int i = 0; i < 3000 && !isDone(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(0.001);
        }
    }
    std::string Board;
    std::atomic<int> Asked = 0, Told = 0;
    // Declared last and so destroyed first, while the text and the counters that its answers use
    // still exist.
    Engine::LoopbackServer Peer;
};

TEST_F(DuelRanking, ShowsAHundredAndThePlayer) {
    struct {
        int Others, Own, Place;
        size_t Rows;
        int Rank;
    } cases[] = {
        {149, 40, 40, 100, 41}, {150, -1, 0, 151, 0}, {20, 5, 4, 21, 6}, {0, -1, 0, 1, 0},
    };
    for (const auto& c : cases) {
        // A new id makes each case a season of its own, so it doesn't have to wait for the next
        // request.
        Announce(Season()->EventId + 1);
        Set(c.Others, c.Own, 0, c.Place);
        ASSERT_TRUE(Pull());
        EXPECT_EQ(Season()->GetRankList().size(), c.Rows);
        EXPECT_EQ(Season()->GetSelfRank(), c.Rank);
        if (c.Own < 0) EXPECT_EQ(Season()->GetRankList().back().UserId, "ann");
    }
}

TEST_F(DuelRanking, WhoSharesAPlaceStandsThereInTheServersOrder) {
    Board = R"({"code":200,"data":{"status":1,"leaderboard":[
        {"userId":"ann","position":0,"statValue":90},{"userId":"ben","position":0,"statValue":90},
        {"userId":"cem","position":2,"statValue":10}]}})";
    ASSERT_TRUE(Pull());
    EXPECT_EQ(Season()->GetSelfRank(), 1) << "somebody has won";
    BackendSession::Instance().PlayerId = "ben";
    PassTime(301);
    ASSERT_TRUE(Pull());
    EXPECT_EQ(Season()->GetSelfRank(), 2);
}

TEST_F(DuelRanking, WhatTheServerNeverGrantedIsGivenUp) {
    Season()->UpdateScore(100);
    Set(3, 3, 80, 3);
    // The server refuses the score of 100 for good and reports 80 when asked for the player's own
    // rank. The score drops only after these further answers, hence the wait after the pull.
    Peer.AnswerTo = [this](const std::string& path) {
        if (path.ends_with("Leaderboard")) return Engine::Reply("200 OK", Board);
        if (path.ends_with("Statistics"))
            return Engine::Reply("200 OK", R"({"code":400,"errorMessage":"never","errorCode":)" +
                                               std::to_string(static_cast<int>(ServerErrorCodes::RequirementNotMet)) +
                                               "}");
        return Engine::Reply("200 OK", R"({"code":200,"data":{"userRanks":[{"userId":"ann","rank":3,"score":80}]}})");
    };
    ASSERT_TRUE(Pull());
    WaitFor([] { return Season()->Score == 80; });
    EXPECT_EQ(Season()->Score, 80);

    Season()->IsJoined = true;
    // One score above the server's 80 and one below it. The list holds a hundred others without
    // him, so the 80 can only come from the answer about his own rank.
    for (int heard : {100, 60}) {
        Season()->UpdateScore(heard);
        Set(100, -1, 0, 0);
        PassTime(301);
        ASSERT_TRUE(Pull());
        EXPECT_EQ(Season()->Score, 80) << "also behind the hundredth";
        EXPECT_EQ(Season()->SelfInfo().StatValue, 80);
    }
}

TEST_F(DuelRanking, IsAskedForAfterAMatchAndEveryFiveMinutes) {
    Set(3, 3, 80, 3);
    ASSERT_TRUE(Pull());
    EXPECT_EQ(Season()->Score, 80) << "another device has won it";
    PassTime(290);
    // Done without a single frame, so the ranking at hand was used. The 20 s that follow make it
    // 310 s, and the server is asked a second time.
    EXPECT_TRUE(Season()->GetRankData().IsDone()) << "within the call";
    PassTime(20);
    Pull();
    EXPECT_EQ(Asked, 2);

    RestaurantPKManager::Instance().ResPKEvent().RuntimeData = std::make_shared<RestaurantPKRuntimeData>();
    Task<> settled = Season()->SettleGameScore(RestaurantPKResult::Win);
    WaitFor([&] { return settled.IsDone(); });
    EXPECT_EQ(Told, 1);
    EXPECT_GT(Season()->Score, 80);
    // No time has passed, yet the match just settled makes the season ask again. Board still says
    // 80, less than the new score, so the score is sent once more.
    Pull();
    EXPECT_EQ(Asked, 3);
    WaitFor([&] { return Told == 2; });
    EXPECT_EQ(Told, 2) << "the server knew less, so it is told again";
    EXPECT_EQ(Season()->SelfInfo().StatValue, Season()->Score);
}

TEST_F(DuelRanking, ASeasonThatTheServerHasForgottenIsForgottenHereToo) {
    Season()->UpdateScore(50);
    Board = R"({"code":400,"errorMessage":"later","errorCode":100})";
    EXPECT_FALSE(Pull());
    EXPECT_EQ(Season()->Score, 50);
    EXPECT_EQ(Season()->SelfInfo().StatValue, 50) << "what one knows of oneself";
    // Error 100 above left the score of 50 alone; 113 wipes the score and the event id, and the
    // season wants new data.
    Board = R"({"code":400,"errorMessage":"which one?","errorCode":113})";
    EXPECT_FALSE(Pull());
    EXPECT_EQ(Season()->Score, 0);
    EXPECT_EQ(Season()->EventId, -1);
    EXPECT_TRUE(Season()->NeedUpdateData());
}

class DuelLevels : public WithContent<DuelWorld> {};

TEST_F(DuelLevels, DevelopersMayBringTheirOwn) {
    AddContent("RestaurantPK/RegionTest.txt", R"({"RegionTest":[{"Region":1,"Limits":{"Timer":30}},{"Region":2}]})");
    auto told = Count(MessageKey::RestaurantPK_ReceivedLevelData);
    auto play = [&](int region) {
        RestaurantPKManager::Instance().RegionTestId = region;
        RestaurantPKRuntimeData match;
        // The level data arrives in its own time, so the loop steps up to 500 frames for it; -1
        // means that it never came.
        match.SetLevelData(R"({"region":2,"limits":{"timer":120}})").Detach();
        for (int i = 0; i < 500 && !match.LevelEntry; ++i) Frame::Step(0.01);
        return match.LevelEntry ? match.LevelEntry->Limits.Timer : -1;
    };
    EXPECT_EQ(play(1), 30);
    // The file has no region 5, so the server's timer of 120 holds, while region 1 took its 30
    // from the file. Both ways send the message, which makes two.
    EXPECT_EQ(play(5), 120) << "there is none for that restaurant";
    EXPECT_EQ(*told, 2);
}

}  // namespace
}  // namespace Game
