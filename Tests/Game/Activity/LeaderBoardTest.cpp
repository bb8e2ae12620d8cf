/*
 * Takes a leaderboard contest from its announcement through joining, scoring and settling to the
 * prize, against a server that runs inside the test. The fixture makes events whose times are
 * relative to the server clock and sends the game's requests to Peer. A test first sets the
 * answer, then lets the contest ask for it, and moves the clock to reach the next status. What the
 * contest has sent is read from Peer's request.
 */
#include "Game/Activity/LeaderBoardActivity.h"

#include "Game/Activity/ActivityConfig.h"
#include "Game/Backend/BackendSession.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Server/DataModels/RankEvent.h"
#include "Tests/Engine/Data/LoopbackServer.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

// Opens the steps of a level to the tests. The name must agree with the row of ActivityConfig and
// with the events that Run makes.
struct Contest : LeaderBoardActivity {
    Contest() { ActivityName = "soup_contest"; }
    using LeaderBoardActivity::AddLevelScore;
    using LeaderBoardActivity::BeginLevel;
    using LeaderBoardActivity::EndLevel;
    std::vector<Reward> TakeUncollected() override { return {}; }
    void Win(int score) {
        BeginLevel();
        AddLevelScore(score);
        EndLevel();
    }
};

class Ranking : public EconomyWorld {
protected:
    static constexpr double Hour = 3600;
    Ranking() {
        Use<ActivityConfig>("410901 soup_contest CurrencyType=1100100 DisplayInGameWin=yes");
        // Peer exists already, as members are built before this body. The last part of its address
        // is cut off, as "a/b/c" becomes "a/b".
        Settings::Set("GameServer", Peer.Url.substr(0, Peer.Url.rfind('/')));
    }
    ~Ranking() override { Settings::Set("GameServer", ""); }

    // Times are seconds from now and may be negative: Run(3, Hour, 3 * Hour) begins in an hour and
    // lasts two.
    InGameEvent Run(int id, double from, double to, bool isJoined = false, EventStatus status = EventStatus::ACTIVE) {
        const int64_t now = TimeKit::GetServerUnixTime();
        RankEventConfig config{.SettleDuration = 600, .ResultDuration = 3600};
        // Fifty gems for the first place, twenty for the second, and none below.
        config.LeaderboardRewards = {{{Gem, 50}}, {{Gem, 20}}};
        RankEventData data;
        data.IsJoined = isJoined;
        data.Status = status;
        return {.ActivityName = "soup_contest",
                .EventId = id,
                .StartTime = now + static_cast<int64_t>(from),
                .EndTime = now + static_cast<int64_t>(to),
                .Config = Json::Parse(ToJsonText(config, FieldNames::Wire)),
                .Data = Json::Parse(ToJsonText(data, FieldNames::Wire))};
    }
    // The players go out in the order given, unsorted, so a test can also see how the contest
    // orders them.
    void AnswerLeaderboard(EventStatus status, std::vector<std::pair<std::string, int>> scores) {
        GetRankEventLeaderboardResult result;
        result.Status = status;
        result.LeaderboardRewards = {{{Gem, 50}}, {{Gem, 20}}};
        for (auto& [name, score] : scores) {
            LeaderboardUserProfile player;
            player.UserId = name;
            player.Score = score;
            result.Leaderboard.push_back(player);
        }
        Peer.Answer = Engine::Reply("200 OK", R"({"code":200,"data":)" + ToJsonText(result, FieldNames::Wire) + "}");
    }
    // "done" or "failed"
    std::string Ask(Contest& contest) {
        Task<bool> answer = contest.GetEventUserData();
        Wait([&] { return answer.IsDone(); });
        return answer.await_resume() ? "done" : "failed";
    }
    // The sleep gives the server time to answer and the frame lets the waiting task go on. The
    // wait ends after 5000 turns, so a lost answer can't keep this loop running.
    template <class Until>
    void Wait(Until isOver) {
        for (int i = 0; i < 5000 && !isOver(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(0.001);
        }
    }
    const std::string Self = LoginUtils::GetBackendId();
    Engine::LoopbackServer Peer;
};

TEST_F(Ranking, GoesFromItsAnnouncementToThePrizeWhichComesOnce) {
    using enum ActivityStatus;
    Contest contest;
    EXPECT_EQ(contest.GetStatus(), Unavailable);
    InGameEvent event = Run(3, Hour, 3 * Hour);
    contest.OnServerDataFetched(&event);
    EXPECT_EQ(contest.GetStatus(), WaitingActive);
    PassTime(Hour + 1);
    EXPECT_EQ(contest.GetStatus(), IsWaitJoin);
    // The player stands in the server's list, and with this answer the contest counts as joined.
    AnswerLeaderboard(EventStatus::ACTIVE, {{"ann", 9}, {Self, 0}});
    EXPECT_EQ(Ask(contest), "done");
    EXPECT_EQ(contest.GetStatus(), IsActive);
    contest.Win(12);
    EXPECT_EQ(contest.CheckShowGetScore(), 12);
    // The score to show is handed out once.
    EXPECT_EQ(contest.CheckShowGetScore(), std::nullopt);
    // The server's list still says 0 for the player; his own 12 puts him before ann's 9.
    EXPECT_EQ(contest.GetLeaderboard().front().UserId, Self) << "before the server knows";
    EXPECT_EQ(contest.GetRankReward().front().Amount, 50);
    // Places count from one and two of them have prizes, so 0 and 3 lie just outside.
    EXPECT_TRUE(contest.GetRankRewards(0).empty());
    EXPECT_TRUE(contest.GetRankRewards(3).empty());

    // One second after the end, well within the 600 seconds of settling.
    PassTime(2 * Hour);
    EXPECT_EQ(contest.GetStatus(), InSettle);
    EXPECT_EQ(contest.GetQueryId(), 3);
    AnswerLeaderboard(EventStatus::RESULT_READY, {{Self, 12}, {"ann", 9}});
    EXPECT_EQ(Ask(contest), "done");
    EXPECT_EQ(contest.GetStatus(), SettledAndWaitReceiveRewards);
    contest.ClaimRankReward();
    EXPECT_EQ(contest.GetStatus(), IsJustShow);
    EXPECT_EQ(contest.GetQueryId(), -1);
    PassTime(Hour + 1);
    EXPECT_EQ(contest.GetStatus(), Unavailable);

    // The same id comes back as if unclaimed, and twice, since the server may repeat itself. The
    // claim must be remembered by the id.
    InGameEvent same = Run(3, -5 * Hour, -Hour, true, EventStatus::RESULT_READY);
    contest.OnServerDataFetched(&same);
    contest.OnServerDataFetched(&same);
    EXPECT_NE(contest.GetStatus(), SettledAndWaitReceiveRewards) << "no second prize";
    InGameEvent next = Run(4, -Hour, Hour);
    contest.OnServerDataFetched(&next);
    EXPECT_EQ(contest.GetStatus(), IsWaitJoin);
    EXPECT_EQ(contest.Score, 0);
    // The event ended an hour ago and was not joined.
    PassTime(2 * Hour);
    EXPECT_EQ(contest.GetStatus(), IsMissedThisEvent);
}

TEST_F(Ranking, WhatIsWonAfterTheCountChangesNoPlace) {
    Contest contest;
    InGameEvent event = Run(3, -Hour, 60, true);
    contest.OnServerDataFetched(&event);
    contest.BeginLevel();
    // The event ends at 60 seconds and the level at 120. What decides is when the level was begun;
    // the next one starts at 720 and adds nothing.
    PassTime(120);
    contest.AddLevelScore(5);
    contest.EndLevel();
    EXPECT_EQ(contest.Score, 5) << "it was begun in time";
    PassTime(600);
    contest.Win(5);
    EXPECT_EQ(contest.Score, 5);
    // With 10 the player would beat ann's 9, but once the result is ready the server's 5 settles
    // the place.
    contest.Score = 10;  // as older games have counted
    AnswerLeaderboard(EventStatus::RESULT_READY, {{"ann", 9}, {Self, 5}});
    Ask(contest);
    EXPECT_EQ(contest.GetRankReward().front().Amount, 20) << "the second place, as everybody sees it";
}

TEST_F(Ranking, AScoreThatTheServerMissedIsSentAgainAndOnlyOnce) {
    Contest contest;
    InGameEvent event = Run(3, -Hour, Hour, true);
    contest.OnServerDataFetched(&event);
    // The refusal leaves the 5 points unsent. The next question must deliver them, and the one
    // after that must go back to merely reading the list.
    Peer.Answer = Engine::Reply("400 Bad Request", R"({"code":400,"errorMessage":"later","errorCode":100})");
    contest.Win(5);
    EXPECT_EQ(Ask(contest), "failed");
    AnswerLeaderboard(EventStatus::ACTIVE, {{Self, 5}});
    EXPECT_EQ(Ask(contest), "done");
    EXPECT_NE(Peer.Request.find("UpdateRankEventUserScore"), std::string::npos);
    EXPECT_EQ(Ask(contest), "done");
    EXPECT_NE(Peer.Request.find("GetRankEventLeaderboard"), std::string::npos);
}

TEST_F(Ranking, AScoreWonOfflineBeforeTheGameWasEndedIsSentToo) {
    Contest contest;
    InGameEvent event = Run(3, -Hour, Hour, true);
    contest.OnServerDataFetched(&event);
    // Set directly, with no level won in this object, so the sending can't depend on a win
    // remembered in memory.
    contest.Score = 12;  // as the save has it
    AnswerLeaderboard(EventStatus::ACTIVE, {{"ann", 9}, {Self, 5}});
    EXPECT_EQ(Ask(contest), "done");
    EXPECT_NE(Peer.Request.find("UpdateRankEventUserScore"), std::string::npos);
}

TEST_F(Ranking, ThePrizeIsPaidToAnotherDevicesProgressToo) {
    // Once this device knew of the running event without having joined, and once it first hears of
    // it when it is over.
    for (bool hasHeardOfIt : {true, false}) {
        Contest contest;
        InGameEvent event = Run(3, -Hour, 60);
        if (hasHeardOfIt) contest.OnServerDataFetched(&event);
        event = Run(3, -2 * Hour, -Hour);
        event.Data = Json::Parse(R"({"status":3,"score":12,"isJoined":true})");
        contest.OnServerDataFetched(&event);
        AnswerLeaderboard(EventStatus::RESULT_READY, {{Self, 12}, {"ann", 9}});
        EXPECT_EQ(Ask(contest), "done");
        EXPECT_EQ(contest.GetStatus(), ActivityStatus::SettledAndWaitReceiveRewards);
        EXPECT_EQ(contest.GetRankReward().size(), 1u);
    }
}

TEST_F(Ranking, AmongEqualsThePlayerComesFirst) {
    Contest contest;
    InGameEvent event = Run(3, -Hour, Hour, true);
    contest.OnServerDataFetched(&event);
    contest.Score = 7;
    // rosa leads with 9. Among the three with 7 the player moves to the front, while ann and ben
    // keep the server's order.
    AnswerLeaderboard(EventStatus::ACTIVE, {{"ann", 7}, {"ben", 7}, {Self, 7}, {"rosa", 9}});
    Ask(contest);
    std::string order;
    for (const auto& player : contest.GetLeaderboard()) order += player.UserId + ",";
    EXPECT_EQ(order, "rosa," + Self + ",ann,ben,");
    EXPECT_EQ(contest.CurrentDisplayRank, 2);
}

}  // namespace
}  // namespace Game
