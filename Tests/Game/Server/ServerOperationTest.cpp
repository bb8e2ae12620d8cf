/*
 * Sends real HTTP requests to a server on the same machine and checks both what it receives and
 * what the caller is told. The fixture points the GameServer setting at that peer; a test first
 * sets the peer's answer, then Ask starts an operation and steps frames until it is done. Covered
 * are the ways an answer becomes a result or an error, the headers and body of a request, and the
 * id that marks a repeated one. The last test needs no peer: it reads and writes the JSON records
 * themselves.
 */
#include "Game/Server/Http/ServerOperation.h"

#include <gtest/gtest.h>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Game/Backend/BackendSession.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/Leaderboard.h"
#include "Game/Server/DataModels/Mail.h"
#include "Game/Server/DataModels/RankEvent.h"
#include "Game/Server/DataModels/TeamMessage.h"
#include "Tests/Engine/Data/LoopbackServer.h"

namespace Game {
namespace {

class GameServerTest : public testing::Test {
protected:
    // The last part of the peer's path is cut off, because each operation adds its own, such as
    // /mail/GetMails. Peer is a member and therefore already constructed here.
    GameServerTest() { Settings::Set("GameServer", Peer.Url.substr(0, Peer.Url.rfind('/'))); }
    // The setting and the ticket belong to the process and not to the fixture, so a later test
    // would still find them.
    ~GameServerTest() override {
        Settings::Set("GameServer", "");
        BackendSession::Instance().Ticket.clear();
    }

    void Answer(std::string body, std::string status = "200 OK") { Peer.Answer = Engine::Reply(status, body); }

    // Calls the operation with a default request and drives it to its end. The limit of 10000
    // passes of at least a millisecond each keeps a test from hanging when nothing finishes.
    template <class Operation>
    auto Ask(Operation operation) {
        auto asking = operation({});
        for (int i = 0; i < 10000 && !asking.IsDone(); ++i) Pass();
        return asking.await_resume();
    }
    // "mails 2" or "error 400 104 full"
    std::string GetMails() {
        auto answer = Ask(ServerHttpApi::GetMails);
        if (answer) return "mails " + std::to_string(answer->Mails.size());
        return "error " + std::to_string(answer.Error->HttpCode) + " " + std::to_string(answer.Error->ErrorCode) + " " +
               answer.Error->ErrorMessage;
    }
    // The socket needs real time and the waiting coroutine needs frames, so each pass gives a
    // little of both.
    static void Pass() {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Frame::Step(0.001);
    }

    Engine::LoopbackServer Peer;
};

TEST_F(GameServerTest, EachAnswerReachesTheCallerInOneWay) {
    // An error is told as the HTTP or body code, the error code and the message. A body may report
    // a failure under status 200, as with 500 and 100, while a status of 404 outweighs a body that
    // says 200. An empty body under 200 is an answer with default values, but data that is null is
    // an error for an operation that should return something.
    struct {
        std::string Status, Body, Told;
    } cases[] = {
        {"200 OK", R"({"code":200,"data":{"mails":[{"mailId":1},{"MAILID":2,"new":0}]}})", "mails 2"},
        {"200 OK", R"({"code":200,"data":null})", "error 200 0 the server has nothing to give"},
        {"200 OK", "", "mails 0"},
        {"200 OK", R"({"code":500,"errorMessage":"later","errorCode":100})", "error 500 100 later"},
        {"400 Bad Request", R"({"code":400,"errorMessage":"full","errorCode":104})", "error 400 104 full"},
        {"400 Bad Request", "", "error 400 400 the server answered 400"},
        {"404 Not Found", R"({"code":200,"data":{}})", "error 404 0 the server answered 404"},
    };
    for (const auto& c : cases) {
        Answer(c.Body, c.Status);
        EXPECT_EQ(GetMails(), c.Told) << c.Status << " " << c.Body;
    }
    // Bodies that can't be read, one that is no JSON and one with text in place of a list. The
    // status is kept, the error code is 0, and just the start of the message is compared, since
    // the rest comes from the exception.
    Answer("<html>", "400 Bad Request");
    EXPECT_TRUE(GetMails().starts_with("error 400 0 Unhandled exception: "));
    Answer(R"({"code":200,"data":{"mails":"many"}})");
    EXPECT_TRUE(GetMails().starts_with("error 200 0 Unhandled exception: "));
}

TEST_F(GameServerTest, RequestsSayWhoAsksAndProveIt) {
    BackendSession::Instance().Ticket = "t1";
    Answer("");
    GetMails();
    EXPECT_TRUE(Peer.Request.starts_with("POST /mail/GetMails "));
    EXPECT_NE(Peer.Request.find("X-Session: t1\r\n"), std::string::npos);
    // The default of the request, written under its wire name although the test never set it.
    EXPECT_NE(Peer.Request.find(R"("lastMailId":-1)"), std::string::npos);
}

// ReadMails returns no data, so null data is a success here, where GetMails reports an error for
// the same body. An error code still comes through: 106 is recognised as EventNotExistOrInactive.
TEST_F(GameServerTest, WhatHasNoAnswerOfItsOwnIsDoneWhateverTheDataHolds) {
    Answer(R"({"code":500,"errorMessage":"later","errorCode":106})");
    EXPECT_TRUE(Ask(ServerHttpApi::ReadMails).Says(ServerErrorCodes::EventNotExistOrInactive));
    Answer(R"({"code":200,"data":null})");
    EXPECT_TRUE(Ask(ServerHttpApi::ReadMails));
}

// What the request said of itself: its id, or nothing.
std::string IdIn(const std::string& request) {
    // The header's name with its colon and space is 11 characters long, and the value ends before
    // the carriage return: "X-Request: 42" gives "42".
    size_t start = request.find("X-Request: ");
    return start == std::string::npos ? "" : request.substr(start + 11, request.find('\r', start) - start - 11);
}

TEST_F(GameServerTest, ALostAnswerIsAskedForAgainUnderTheSameId) {
    std::vector<std::string> ids;  // of each request that arrived
    bool isLost = true;
    // An empty reply stands for a connection that closes without an answer. The id is noted first,
    // so lost requests are counted too.
    Peer.AnswerTo = [&](const std::string&) {
        ids.push_back(IdIn(Peer.Request));
        return isLost ? "" : Engine::Reply("200 OK", "");
    };
    // One call makes two requests, the first and a single repeat, and then fails.
    EXPECT_FALSE(Ask(ServerHttpApi::ReadMails));
    ASSERT_EQ(ids.size(), 2u) << "once more, and not for ever";
    // The id outlives the failed call: the player's next try, the third request, still carries it,
    // so that the server can tell that it is the same wish. Once that has been answered, the
    // fourth request gets a new id.
    isLost = false;
    EXPECT_TRUE(Ask(ServerHttpApi::ReadMails)) << "the player tries again";
    EXPECT_TRUE(Ask(ServerHttpApi::ReadMails)) << "and once more, now as another request";
    EXPECT_TRUE(Ask(ServerHttpApi::GetMails));
    ASSERT_EQ(ids.size(), 5u);
    EXPECT_FALSE(ids[0].empty());
    EXPECT_EQ(ids[1], ids[0]);
    EXPECT_EQ(ids[2], ids[0]);
    EXPECT_NE(ids[3], ids[0]);
    EXPECT_EQ(ids[4], "") << "a question needs none";
}

TEST(ServerRecords, AreWrittenAndReadAsThePeerExpects) {
    GetLeaderboardRequest leaders;
    leaders.CountryCode = "FR";
    std::string text = ToJsonText(leaders, FieldNames::Wire);
    // The first and the last place are the same, so the key is written once and not twice. The
    // next check makes sure that it is there at all.
    EXPECT_EQ(text.find("countryCode"), text.rfind("countryCode"));
    EXPECT_NE(text.find(R"("countryCode":"FR")"), std::string::npos);

    InGameEvent event;
    // Rewards travel as objects from id to amount and become lists in the order of the text:
    // {"1001":5,"1000":2} gives 1001 first and then an amount of 2, unsorted. The key STATUS is
    // matched in spite of its capitals.
    FromJsonText(R"({"config":{"requirementToShow":5,
        "leaderboardRewards":[{"1001":5,"1000":2},{}],
        "stageRewards":[{"stage":1,"rewards":{"1100100":50,"1001":2}}]},
        "data":{"STATUS":3,"score":7}})",
                 event);
    auto config = event.ConvertConfig<RankEventConfig>();
    EXPECT_EQ(config.RequirementToShow, 5);
    ASSERT_EQ(config.LeaderboardRewards.size(), 2u);
    EXPECT_EQ(config.LeaderboardRewards[0][0].Id, 1001);
    EXPECT_EQ(config.LeaderboardRewards[0][1].Amount, 2);
    ASSERT_EQ(config.StageRewards[0].RewardsList.size(), 2u);
    EXPECT_EQ(config.StageRewards[0].RewardsList[0].Id, 1100100);
    // The reward lists must survive a copy as well as the reading.
    EXPECT_EQ(DeepCopy(config).StageRewards[0].RewardsList.size(), 2u);
    EXPECT_EQ(event.ConvertData<RankEventData>().Status, EventStatus::RESULT_READY);
    // An event that never got any data throws instead of returning default values.
    EXPECT_THROW(InGameEvent().ConvertData<RankEventData>(), RecordError);

    // What the game shows before the server has it is read like what the server sends.
    TeamMessage message;
    message.Content = TeamMessage::ToContent(MsgHeartHelp{.Helpers = {"ben"}, .MaxHelp = 5});
    // The game's own content uses the member's spelling, MaxHelp, and the server's uses maxHelp.
    // ConvertContent has to read both.
    EXPECT_EQ(message.Content["MaxHelp"].AsInt(), 5);
    EXPECT_EQ(message.ConvertContent<MsgHeartHelp>().Helpers.size(), 1u);
    message.Content = Json::Parse(R"({"helpers":["ann","ben"],"maxHelp":5})");
    EXPECT_EQ(message.ConvertContent<MsgHeartHelp>().Helpers.size(), 2u);
    message.Content = Json::Parse("[1]");
    EXPECT_THROW(message.ConvertContent<MsgHeartHelp>(), RecordError);

    RankEventConfig again;  // our own server writes it like this
    FromJsonText(ToJsonText(config, FieldNames::Wire), again);
    EXPECT_EQ(again.StageRewards[0].RewardsList.size(), 2u);
    EXPECT_EQ(again.LeaderboardRewards[0].size(), 2u);
}

}  // namespace
}  // namespace Game
