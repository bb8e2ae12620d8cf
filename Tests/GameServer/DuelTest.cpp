/*
 * Lets bare clients play duels against a real server and compares what each side is told. A
 * Duellist keeps the messages of one player, while DuelTest gets the tickets by web requests,
 * opens the lines and moves the server's clock by hand. The order is fixed: both search, each
 * fetches a ticket and connects, both send their statistics, both say that the kitchen is ready,
 * and then scores, emotes and skills count until the bell. As the server works on its own, a step
 * is followed by a wait for the message it causes.
 */
#include <climits>

#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/Server/RealTime/RTSClient.h"
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {
namespace {

// Writes down what a player of a duel hears.
struct Duellist : Object, IRTSEventDelegate {
    std::string PlayerId, Ticket;
    // The order of events as one text, so that a test can look for a sequence. In the tests 102
    // brings the level, 103 the start, 104 the end, 106 the scores, 107 an emote and 109 a skill.
    std::string Heard;  // "open login 108 102 …"
    // The newest payload for each code. A later message replaces an earlier one, so a test waits
    // for a value here and not for the number of messages.
    std::map<int, std::string> Last;
    // The client reports to this object, which therefore has to stay where it is. Held by pointer
    // so that a test can destroy it in the middle of a duel.
    std::unique_ptr<RTSClient> Client = std::make_unique<RTSClient>(this);

    void OnOpenEvent(RTSClient&) override { Heard += "open "; }
    void OnCloseEvent(RTSClient&) override { Heard += "close "; }
    void OnDataReceived(const SessionMessage& data, RTSClient&) override {
        // Ticks would fall between the others at moments that no test can foresee and tear
        // sequences such as "106 106" apart. They are still kept in Last.
        if (data.Code != MatchmakingOpCode::SMsgGameTick) Heard += std::to_string(data.Code) + " ";
        Last[data.Code] = data.Payload;
    }
    void OnConnectionErrorEvent(const std::string&, RTSClient&) override { Heard += "error "; }
    void OnLoginEvent(RTSClient&) override { Heard += "login "; }
    void OnLoginFailedEvent(RTSClient&) override { Heard += "refused "; }

    // Looks for a piece of the text, so two codes with a blank between them mean that nothing but
    // ticks came between.
    bool HasHeard(std::string_view what) const { return Heard.find(what) != std::string::npos; }
    template <class Record>
    Record Read(int code) {
        Record record;
        FromJsonText(Last[code], record);
        return record;
    }
    template <class Record>
    void Send(int code, const Record& record) {
        Client->SendEvent(code, ToJsonText(record, FieldNames::Wire));
    }
};

class DuelTest : public OnlineTest {
protected:
    DuelTest() { Here.Time = Now; }

    // Leaves the session with this device: the next request is made in this player's name until
    // somebody else logs in. The pet is sent along so that a test can find it again in the
    // opponent's ticket.
    void Search(Duellist& player, const std::string& device) {
        player.PlayerId = LogIn(device).PlayerId;
        auto request = As<StartMatchmakingRequest>(player.PlayerId);
        request.UserAttributes.PetId = 26001001;
        player.Ticket = Ask(ServerHttpApi::StartMatchmaking, request)->MatchmakingTicket.TicketId;
    }
    // Logs in first, because both players share one session here. A refusal becomes an empty
    // result, whose status is the empty text.
    MatchmakingTicket Status(const Duellist& player, const std::string& device) {
        LogIn(device);
        GetMatchmakingStatusRequest request;  // the session says who asks
        request.TicketId = player.Ticket;
        return Ask(ServerHttpApi::GetMatchmakingStatus, request).value_or(GetMatchmakingStatusResult());
    }
    // Waits until the attempt is over, whether it succeeded or not, and then asks the client
    // itself.
    bool Connect(Duellist& player, const MatchmakingTicket& ticket) {
        Task<bool> connecting =
            player.Client->ConnectToServer(ticket.IpAddress, std::stoi(ticket.Port), ticket.PlayerSessionId);
        WaitUntil([&] { return connecting.IsDone(); });
        return player.Client->IsConnectedToServer();
    }
    // Both search before either asks for the status, or the first would still be searching. Ann
    // connects first and so hears 108 twice, once for each arrival.
    void Meet() {
        Search(Ann, "phone");
        Search(Ben, "tablet");
        AnnsTicket = Status(Ann, "phone");
        BensTicket = Status(Ben, "tablet");
        EXPECT_EQ(AnnsTicket.Status, MatchmakingStatus::COMPLETED);
        EXPECT_TRUE(Connect(Ann, AnnsTicket));
        EXPECT_TRUE(Connect(Ben, BensTicket));
        WaitUntil([&] { return Ann.HasHeard("108 108") && Ben.HasHeard("108"); });
    }
    // Neither step can be left out: the level comes after the statistics of both, and the start
    // after both kitchens are ready. Ann sends 7 and Ben 1, and the level that comes has region 1.
    void Begin() {
        Ann.Send(MatchmakingOpCode::CMsgPlayerStatistics, MessagePlayerStatistics{7});
        Ben.Send(MatchmakingOpCode::CMsgPlayerStatistics, MessagePlayerStatistics{1});
        WaitUntil([&] { return Ann.HasHeard("102") && Ben.HasHeard("102"); });
        for (Duellist* player : {&Ann, &Ben}) player->Client->SendEvent(MatchmakingOpCode::CMsgSceneReady);
        WaitUntil([&] { return Ann.HasHeard("103") && Ben.HasHeard("103"); });
    }
    // Moves Now and the server's clock together, so later calls add up. No real time passes, so a
    // test has to wait afterwards until the server has noticed.
    void Pass(int seconds) { Here.Time = Now += seconds; }
    // Two others at the same devices. Nobody tells the server anything afterwards.
    void PlayOut(int ann, int ben) {
        // These two live only as long as this call, and their lines go with them. The next match
        // starts with fresh records.
        Duellist one, other;
        Search(one, "phone");
        Search(other, "tablet");
        // A failed ASSERT leaves only this function, and the test that called it goes on.
        ASSERT_TRUE(Connect(one, Status(one, "phone")) && Connect(other, Status(other, "tablet")));
        for (Duellist* player : {&one, &other})
            player->Send(MatchmakingOpCode::CMsgPlayerStatistics, MessagePlayerStatistics{1});
        WaitUntil([&] { return one.HasHeard("102") && other.HasHeard("102"); });
        for (Duellist* player : {&one, &other}) player->Client->SendEvent(MatchmakingOpCode::CMsgSceneReady);
        WaitUntil([&] { return one.HasHeard("103") && other.HasHeard("103"); });
        Pass(60);
        WaitUntil([&] { return one.Last[MatchmakingOpCode::SMsgGameTick] == "60"; });
        one.Send(MatchmakingOpCode::CMsgPlayerScore, MessageNewScore{.Score = ann, .Earnings = ann});
        other.Send(MatchmakingOpCode::CMsgPlayerScore, MessageNewScore{.Score = ben, .Earnings = ben});
        // Both scores have to be with the server before its clock moves on, or the second could
        // come after the bell.
        WaitUntil([&] { return one.HasHeard("106 106"); });
        // The other half of the 120 seconds. The tick has to reach 0 before the one further second
        // that brings the end.
        Pass(60);
        WaitUntil([&] { return one.Last[MatchmakingOpCode::SMsgGameTick] == "0"; });
        Pass(1);
        WaitUntil([&] { return one.HasHeard("104"); });
    }
    // The ratings as the server knows them, the phone's first and the tablet's second, or -1 for
    // both if it refuses. Nobody has to claim anything for them.
    std::pair<int, int> Ratings() {
        GetCookingPvpUserRanksRequest ranks;
        ranks.EventId = Season();
        for (const char* device : {"phone", "tablet"}) ranks.UserIds.push_back(LogIn(device).PlayerId);
        auto known = Ask(ServerHttpApi::GetCookingPvpUserRanks, ranks);
        return known ? std::pair(known->UserRanks[0].Score, known->UserRanks[1].Score) : std::pair(-1, -1);
    }
    int Season() {
        GetInGameEventRequest request;
        request.QueryEvents["cooking_pvp"] = -1;
        auto events = Ask(ServerHttpApi::GetInGameEvents, request);
        return events && !events->InGameEvents.empty() ? events->InGameEvents[0].EventId : -1;
    }

    int64_t Now = 1800000000;
    Duellist Ann, Ben;
    MatchmakingTicket AnnsTicket, BensTicket;
};

TEST_F(DuelTest, TwoPlayersFindEachOtherAndCookUntilTheTimeIsUp) {
    Meet();
    EXPECT_TRUE(Ann.Heard.starts_with("open login 108 108 "));
    ASSERT_EQ(AnnsTicket.MatchmakingPlayers.size(), 2u);
    // Each ticket lists the players in the same order, Ann first, and shows the reader his own
    // token at his own place.
    EXPECT_EQ(AnnsTicket.MatchmakingPlayers[0].PlayerSessionId, AnnsTicket.PlayerSessionId);
    EXPECT_EQ(AnnsTicket.MatchmakingPlayers[1].UserId, Ben.PlayerId);
    EXPECT_EQ(AnnsTicket.MatchmakingPlayers[1].ConvertUserAttributes<UserAttributes>()->PetId, 26001001);

    Begin();
    EXPECT_EQ(Ann.Read<LevelEntry>(MatchmakingOpCode::SMsgGameData).Region, 1) << "Ben knows no other restaurant";
    auto start = Ben.Read<MessageLevelStart>(MatchmakingOpCode::SMsgGameStart);
    EXPECT_EQ(start.LogicalIds[1].PlayerSessionId, BensTicket.PlayerSessionId);
    // Ben knows himself by his token and Ann by the id that his ticket gives for her. The start
    // message has to use the same two, or his game couldn't tell which seat is his.
    EXPECT_EQ(start.LogicalIds[0].PlayerSessionId, BensTicket.MatchmakingPlayers[0].PlayerSessionId);

    // The score has to be the sum of its parts, here 20 + 40.
    Ben.Send(MatchmakingOpCode::CMsgPlayerScore, MessageNewScore{.Score = 60, .Tips = 20, .Earnings = 40});
    WaitUntil([&] { return Ann.HasHeard("106"); });
    EXPECT_EQ(Ann.Read<MessageLevelScore>(MatchmakingOpCode::SMsgGameScore).Scores[1].Score, 60);
    // Ben writes Ann's number 0 into his message, and it has to arrive with his own number 1.
    Ben.Send(MatchmakingOpCode::CMsgPlayerEmoji, MessageEmoji{.LogicalId = 0, .EmojiId = 5});
    WaitUntil([&] { return Ann.HasHeard("107"); });
    EXPECT_EQ(Ann.Read<MessageEmoji>(MatchmakingOpCode::SMsgPlayerEmoji).LogicalId, 1) << "nobody speaks for another";

    // 120 seconds less 20 leave the 100 of the tick.
    Pass(20);
    WaitUntil([&] { return Ann.Last[MatchmakingOpCode::SMsgGameTick] == "100"; });
    EXPECT_EQ(Ann.Last[MatchmakingOpCode::SMsgGameTick], "100");
    // This is second 121, after the bell. The tick stays at 0, and a score that comes now still
    // counts until the clock moves on once more.
    Pass(101);
    WaitUntil([&] { return Ann.Last[MatchmakingOpCode::SMsgGameTick] == "0"; });
    Ben.Send(MatchmakingOpCode::CMsgPlayerScore, MessageNewScore{.Score = 70, .Tips = 20, .Earnings = 50});
    WaitUntil([&] { return Ann.Read<MessageLevelScore>(MatchmakingOpCode::SMsgGameScore).Scores[1].Score == 70; });
    Pass(1);  // the last coins have arrived
    WaitUntil([&] { return Ann.HasHeard("104") && Ben.HasHeard("104"); });
    EXPECT_EQ(Ann.Read<MessageGameEnd>(MatchmakingOpCode::SMsgGameEnd).Scores[1].Tips, 20);

    // Ben has won. Each may claim what that brings, and no more.
    auto claim = [this](const char* device, int rating) {
        LogIn(device);
        return Ask(ServerHttpApi::UpdateBackendStatistics, {.Statistics = {{StatisticNames::ArenaPoints, rating}}})
            .has_value();
    };
    // The refused claims come first. Ann has lost and gets nothing, and for Ben 27 is one more
    // than the 26 his win has brought.
    EXPECT_FALSE(claim("phone", 26));
    EXPECT_FALSE(claim("tablet", 27));
    EXPECT_TRUE(claim("tablet", 26));
    GetCookingPvpUserRanksRequest ranks;
    ranks.EventId = Season();
    ranks.UserIds = {Ann.PlayerId, Ben.PlayerId, ""};
    auto known = Ask(ServerHttpApi::GetCookingPvpUserRanks, ranks);
    // Three were asked for and three have to come back, or the places below would belong to
    // somebody else.
    ASSERT_TRUE(known && known->UserRanks.size() == 3);
    EXPECT_EQ(known->UserRanks[1].Score, 26);
    // A smaller rank is a better one.
    EXPECT_LT(known->UserRanks[1].Rank, known->UserRanks[0].Rank);

    // Nobody hangs up here. The server says 100 and closes the line itself within 31 seconds of
    // the end.
    Pass(31);
    WaitUntil([&] { return Ann.HasHeard("close") && Ben.HasHeard("close"); });
    EXPECT_TRUE(Ann.Heard.ends_with("104 100 close ")) << Ann.Heard;
    EXPECT_FALSE(Ann.Client->IsConnectedToServer());
}

TEST_F(DuelTest, WhoStoodThereAtTheBellHasWonOrLostWhateverHisGameSays) {
    auto claim = [this](int rating) {
        LogIn("tablet");
        return Ask(ServerHttpApi::UpdateBackendStatistics, {.Statistics = {{StatisticNames::ArenaPoints, rating}}})
            .has_value();
    };
    PlayOut(20, 60);
    // Both began at 0. Ann's loss can't take her below that, while Ben's win brings 26.
    EXPECT_EQ(Ratings(), std::pair(0, 26));
    PlayOut(60, 20);
    const auto [ann, ben] = Ratings();
    // Ann beats somebody with a higher rating now, so she gets more than the 26 that a win between
    // equals brought.
    EXPECT_GT(ann, 26);
    EXPECT_LT(ben, 26);
    EXPECT_FALSE(claim(26)) << "the loss stays, though nobody has told of it";
    EXPECT_TRUE(claim(ben));
}

TEST_F(DuelTest, WhoIsLeftAloneHasWonSoon) {
    Meet();
    Begin();
    Ben.Send(MatchmakingOpCode::CMsgPlayerScore, MessageNewScore{.Score = 20, .Earnings = 20});
    WaitUntil([&] { return Ann.HasHeard("106"); });
    // Destroying the client ends the line without a goodbye. Ann hears 101 for it and then new
    // scores.
    Ben.Client.reset();  // his phone has no battery left
    WaitUntil([&] { return Ann.HasHeard("101 106"); });
    EXPECT_TRUE(Ann.Client->IsConnectedToServer());
    // 109 of the 120 seconds are still left, but with one player gone the tick has to be at 0
    // after 11.
    Pass(11);
    WaitUntil([&] { return Ann.Last[MatchmakingOpCode::SMsgGameTick] == "0"; });
    Pass(1);
    WaitUntil([&] { return Ann.HasHeard("104"); });
    auto end = Ann.Read<MessageGameEnd>(MatchmakingOpCode::SMsgGameEnd);
    ASSERT_EQ(end.Scores.size(), 2u);
    // Ann has 0 coins and Ben 20, so the server must have raised her score above his.
    EXPECT_GT(end.Scores[0].Score, end.Scores[1].Score) << "though she hadn't sold anything yet";
    EXPECT_EQ(Ben.Heard.find("close"), std::string::npos) << "a client that is gone tells nothing";
}

TEST_F(DuelTest, AMatchWithoutBothEndsSoonAndCostsNothing) {
    // Ben stays away altogether the first time, and the second time he connects but sends neither
    // statistics nor readiness. The match has to be over after 21 and 61 seconds.
    for (bool hasConnected : {false, true}) {
        Duellist ann, ben;
        Search(ann, "phone");
        Search(ben, "tablet");
        EXPECT_TRUE(Connect(ann, Status(ann, "phone")));
        if (hasConnected) EXPECT_TRUE(Connect(ben, Status(ben, "tablet")));  // but his kitchen never loads
        Pass(hasConnected ? 61 : 21);
        WaitUntil([&] { return ann.HasHeard("close"); });
        EXPECT_TRUE(ann.Heard.ends_with("100 close ")) << ann.Heard;
        // Without the start message a game has nothing to pay for.
        EXPECT_FALSE(ann.HasHeard("103"));
    }
}

TEST_F(DuelTest, WhoChangesHisMindBeforeItBeginsKeepsNobodyWaiting) {
    Search(Ann, "phone");
    Search(Ben, "tablet");
    EXPECT_TRUE(Connect(Ann, Status(Ann, "phone")));
    LogIn("tablet");
    StopMatchmakingRequest stop;
    stop.TicketId = Ben.Ticket;
    // Ben's ticket is already matched. Stopping it has to end Ann's match at once, with no
    // movement of the clock.
    EXPECT_TRUE(Ask(ServerHttpApi::StopMatchmaking, stop));
    WaitUntil([&] { return Ann.HasHeard("close"); });
    EXPECT_TRUE(Ann.Heard.ends_with("100 close ")) << Ann.Heard;
}

TEST_F(DuelTest, ResultsThatNobodyReachesDontCount) {
    Meet();
    Begin();
    Pass(20);
    WaitUntil([&] { return Ann.Last[MatchmakingOpCode::SMsgGameTick] == "100"; });
    // All of these have to be passed over. The second adds up but is too much for 20 seconds, the
    // third would overflow an int if its parts were summed carelessly, and the last adds up to 40
    // only with a negative tip.
    const MessageNewScore claims[] = {
        {.Score = 999999},
        {.Score = 600, .Earnings = 600},  // 3.8 times the best goal
        {.Score = INT_MAX, .Skill = INT_MIN},
        {.Score = -5},
        {.Score = 40, .Tips = -100, .Earnings = 140},
    };
    for (const MessageNewScore& claim : claims) Ben.Send(MatchmakingOpCode::CMsgPlayerScore, claim);
    // Sent behind the five on the same line, so the server has dealt with them by the time this
    // score is told.
    Ben.Send(MatchmakingOpCode::CMsgPlayerScore, MessageNewScore{.Score = 60, .Earnings = 60});
    WaitUntil([&] { return Ann.HasHeard("106"); });
    auto bens = [&] { return Ann.Read<MessageLevelScore>(MatchmakingOpCode::SMsgGameScore).Scores[1].Score; };
    EXPECT_EQ(bens(), 60);
    // 61 + 5000 adds up, but the part for skills is cut to what he has really taken, which leaves
    // 61.
    Ben.Send(MatchmakingOpCode::CMsgPlayerScore, MessageNewScore{.Score = 5061, .Earnings = 61, .Skill = 5000});
    WaitUntil([&] { return bens() != 60; });
    EXPECT_EQ(bens(), 61) << "he has stolen nothing";
    // A score may also fall, here from 61 to 60.
    Ben.Send(MatchmakingOpCode::CMsgPlayerScore, MessageNewScore{.Score = 60, .Earnings = 60});
    WaitUntil([&] { return bens() == 60; });

    // A black hole takes what the game works out for it, other skills take nothing, and nobody has one every second.
    auto score = [&](Duellist& player, int value) {
        // Sends a plain score and waits until Ben has been told of it, so that the next skill is
        // judged by it. The comparison gives index 0 for Ann and 1 for Ben.
        player.Send(MatchmakingOpCode::CMsgPlayerScore, MessageNewScore{.Score = value, .Earnings = value});
        WaitUntil([&] {
            return Ben.Read<MessageLevelScore>(MatchmakingOpCode::SMsgGameScore).Scores[&player == &Ben].Score == value;
        });
    };
    auto taken = [&](int id) {
        // Emptied first, or the wait would end at once with the previous skill. Ann asks for a
        // billion each time, and what the function returns is what the server made of it.
        Ben.Last[MatchmakingOpCode::SMsgPlayerUseItem].clear();
        Ann.Send(MatchmakingOpCode::CMsgPlayerUseItem, MessageUseItem{.ItemId = id, .Value = 1e9f});
        WaitUntil([&] { return !Ben.Last[MatchmakingOpCode::SMsgPlayerUseItem].empty(); });
        auto skill = Ben.Read<MessageUseItem>(MatchmakingOpCode::SMsgPlayerUseItem);
        EXPECT_EQ(skill.TargetLogicalId, 1);
        return skill.Value;
    };
    score(Ann, 20);
    EXPECT_EQ(taken(1004), 0) << "nobody gets one that early";
    // 50 of the 120 seconds are gone now, which also counts for the number of skills at the end.
    Pass(30);
    WaitUntil([&] { return Ann.Last[MatchmakingOpCode::SMsgGameTick] == "70"; });
    score(Ann, 70);
    EXPECT_EQ(taken(1004), 60) << "she was behind; he has no more";
    EXPECT_EQ(taken(1004), 0) << "who is ahead gets none";
    score(Ben, 470);
    EXPECT_EQ(taken(1001), 0) << "ink";
    // Ann has 70 and Ben 470, so she is 400 behind, and two fifths of that are 160.
    EXPECT_EQ(taken(1004), 160) << "two fifths of what she is behind";
    for (int i = 0; i < 20; ++i) Ann.Send(MatchmakingOpCode::CMsgPlayerUseItem, MessageUseItem{.ItemId = 1001});
    // The server keeps the order of the messages, so once Ben sees these 130 the twenty skills
    // before them are dealt with and can be counted. Her 60 for skills stand, since she has taken
    // more than that.
    Ann.Send(MatchmakingOpCode::CMsgPlayerScore, MessageNewScore{.Score = 130, .Earnings = 70, .Skill = 60});
    WaitUntil([&] { return Ben.Read<MessageLevelScore>(MatchmakingOpCode::SMsgGameScore).Scores[0].Score == 130; });
    int skills = 0;
    for (size_t at = 0; (at = Ben.Heard.find("109", at)) != std::string::npos; ++at) ++skills;
    // In 50 seconds there is room for eight intervals of six, and one more at the start. Five of
    // the nine were used by the calls above, so four of the last twenty came through.
    EXPECT_EQ(skills, 9) << "one in six seconds";
}

TEST_F(DuelTest, OnlyTheRightTokenOpensASeat) {
    Meet();
    Duellist thief;
    // What a player knows of his opponent, and a token that is in use.
    for (const std::string& token : {AnnsTicket.MatchmakingPlayers[1].PlayerSessionId, BensTicket.PlayerSessionId,
                                     std::string("forged"), std::string()}) {
        // Address and port stay right, so the token alone decides.
        MatchmakingTicket ticket = AnnsTicket;
        ticket.PlayerSessionId = token;
        thief.Heard.clear();
        EXPECT_FALSE(Connect(thief, ticket));
        // The line itself opens for everybody, and the refusal comes only at the login.
        EXPECT_TRUE(thief.Heard.starts_with("open ") && thief.HasHeard("refused")) << thief.Heard;
    }
    EXPECT_EQ(Status(Ann, "tablet").Status, "") << "somebody else's ticket";
    // Broken text under codes from the game and under codes that don't exist. The server has to
    // drop it and keep Ann's line, or the match below wouldn't begin.
    for (int code : {201, 202, 203, 204, 205, 999, -1}) Ann.Client->SendEvent(code, "[[");
    Begin();
    EXPECT_TRUE(Ben.HasHeard("103")) << "nonsense harms nobody";
}

TEST_F(DuelTest, WhoHasStoppedOrGoneIsNobodysOpponent) {
    Search(Ann, "phone");
    EXPECT_EQ(Status(Ann, "phone").Status, MatchmakingStatus::SEARCHING);
    StopMatchmakingRequest stop;
    stop.TicketId = Ann.Ticket;
    EXPECT_TRUE(Ask(ServerHttpApi::StopMatchmaking, stop));
    // A stopped ticket can still be asked about and doesn't vanish.
    EXPECT_EQ(Status(Ann, "phone").Status, MatchmakingStatus::CANCELLED);
    Search(Ben, "tablet");
    EXPECT_EQ(Status(Ben, "tablet").Status, MatchmakingStatus::SEARCHING) << "Ann has given up";
    // Ben doesn't ask for his status in these 21 seconds, so his search counts as given up, and
    // Ann's new one must not be matched with it.
    Pass(21);
    Search(Ann, "phone");
    EXPECT_EQ(Status(Ann, "phone").Status, MatchmakingStatus::SEARCHING) << "Ben's game has ended during the search";
    Rest(300);  // until the server's clock has struck
    EXPECT_EQ(Status(Ben, "tablet").Status, MatchmakingStatus::TIMED_OUT);
}

TEST_F(DuelTest, WhoFindsNobodyPlaysACookOfTheTown) {
    Search(Ann, "phone");
    // One second short of the 15 after which a cook steps in. The rest gives the server real time
    // in which it could act too early.
    Pass(14);
    Rest(300);
    EXPECT_EQ(Status(Ann, "phone").Status, MatchmakingStatus::SEARCHING);
    Pass(1);
    WaitUntil([&] { return Status(Ann, "phone").Status != MatchmakingStatus::SEARCHING; });
    AnnsTicket = Status(Ann, "phone");
    ASSERT_EQ(AnnsTicket.MatchmakingPlayers.size(), 2u);
    const MatchmakingPlayer cook = AnnsTicket.MatchmakingPlayers[1];
    EXPECT_TRUE(cook.UserId.starts_with("neighbour-"));
    EXPECT_EQ(cook.AvatarFrame, 4) << "one sees who they are";
    ASSERT_TRUE(Connect(Ann, AnnsTicket));
    // Only Ann sends statistics and readiness here. The match has to start without either from the
    // cook.
    Ann.Send(MatchmakingOpCode::CMsgPlayerStatistics, MessagePlayerStatistics{1});
    WaitUntil([&] { return Ann.HasHeard("102"); });
    Ann.Client->SendEvent(MatchmakingOpCode::CMsgSceneReady);
    WaitUntil([&] { return Ann.HasHeard("103"); });

    // Starts with a 0 so that the first real score has something to be compared with.
    std::vector<int> scores{0};
    for (int second = 0; second < 120; second += 10) {
        Pass(10);
        // The cook works when the server's clock strikes, so each ten seconds need some real time
        // to take effect.
        Rest(260);
        if (!Ann.HasHeard("106")) continue;
        scores.push_back(Ann.Read<MessageLevelScore>(MatchmakingOpCode::SMsgGameScore).Scores[1].Score);
        // Ann uses no skills, so nothing can take coins from the cook.
        EXPECT_GE(scores.back(), scores[scores.size() - 2]);
    }
    // Ann sends no score at all, so the cook is in front from his first coin.
    EXPECT_FALSE(Ann.HasHeard("109")) << "who leads needs no skills";
    Pass(1);
    WaitUntil([&] { return Ann.HasHeard("104"); });
    auto end = Ann.Read<MessageGameEnd>(MatchmakingOpCode::SMsgGameEnd).Scores[1];
    EXPECT_GT(end.Score, 200);
    EXPECT_EQ(end.Score, end.Earnings + end.Tips + end.Combo + end.PetAssist + end.Skill);
}

TEST_F(DuelTest, WhoIsNeverAnsweredGivesUp) {
    // Accepts the line and then says nothing, which leaves the client waiting for an answer to its
    // login. Port 0 lets the system choose a free one.
    HttpListener silent(
        0, [](WebRequest&) { return WebReply(); }, [](WebRequest&, const auto&) { return true; });
    Task<bool> connecting = Ann.Client->ConnectToServer("", silent.Port(), "token");
    WaitUntil([&] { return Ann.HasHeard("open"); });
    // Moves the client's own time, a tenth of a second for each frame. The server's clock has no
    // part in this test.
    auto pass = [](double seconds) {
        for (; seconds > 0; seconds -= 0.1) Frame::Step(0.1);
    };
    // The limit lies between 29 and 31 seconds: nothing may happen before it, and afterwards the
    // attempt is over.
    pass(29);
    EXPECT_EQ(Ann.Heard, "open ");
    pass(2);
    EXPECT_TRUE(connecting.IsDone());
    EXPECT_FALSE(Ann.Client->IsConnectedToServer());
    // The task is done before the closing has been told, so this needs a wait of its own.
    WaitUntil([&] { return Ann.HasHeard("close"); });
    EXPECT_EQ(Ann.Heard, "open refused close ");
}

TEST_F(DuelTest, NoServerIsNoMatch) {
    EXPECT_FALSE(Connect(Ann, {.IpAddress = "", .Port = "1"}));
    // The failure comes back through the task alone. There was no line, so neither an opening nor
    // a closing is told.
    EXPECT_EQ(Ann.Heard, "") << "who wanted to connect is told so";
    // Hanging up without ever having been connected has to do no harm.
    Ann.Client->DisconnectFromServer();
}

}  // namespace
}  // namespace GameServer
