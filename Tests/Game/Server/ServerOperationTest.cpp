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
    GameServerTest() { Settings::Set("GameServer", Peer.Url.substr(0, Peer.Url.rfind('/'))); }
    ~GameServerTest() override {
        Settings::Set("GameServer", "");
        BackendSession::Instance().Ticket.clear();
    }

    void Answer(std::string body, std::string status = "200 OK") { Peer.Answer = Engine::Reply(status, body); }

    // "mails 2", "nothing" or "error 400 104 full"; several when both are called.
    std::string GetMails() {
        std::string told;
        ServerHttpApi::GetMails(
            {},
            [&](const std::optional<GetMailsResult>& result) {
                told += result ? "mails " + std::to_string(result->Mails.size()) : "nothing";
                if (ThrowsOnResult) throw std::runtime_error("the window is broken");
            },
            [&](const ResultError& error) {
                told += "error " + std::to_string(error.HttpCode) + " " + std::to_string(error.ErrorCode) + " " +
                        error.ErrorMessage;
            });
        for (int i = 0; i < 10000 && told.empty(); ++i) Pass();
        return told;
    }
    static void Pass() {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Frame::Step(0.001);
    }

    Engine::LoopbackServer Peer;
    bool ThrowsOnResult = false;
};

TEST_F(GameServerTest, EachAnswerReachesTheCallerInOneWay) {
    struct {
        std::string Status, Body, Told;
    } cases[] = {
        {"200 OK", R"({"code":200,"data":{"mails":[{"mailId":1},{"MAILID":2,"new":0}]}})", "mails 2"},
        {"200 OK", R"({"code":200,"data":null})", "nothing"},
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
    Answer("<html>", "400 Bad Request");
    EXPECT_TRUE(GetMails().starts_with("error 400 0 Unhandled exception: "));
    Answer(R"({"code":200,"data":{"mails":"many"}})");
    EXPECT_TRUE(GetMails().starts_with("error 200 0 Unhandled exception: "));
}

TEST_F(GameServerTest, ABrokenCallerHearsOfItself) {
    Answer("");
    ThrowsOnResult = true;
    EXPECT_EQ(GetMails(), "mails 0error 200 0 Unhandled exception: the window is broken");
}

TEST_F(GameServerTest, RequestsSayWhoAsksAndProveIt) {
    BackendSession::Instance().Ticket = "t1";
    Answer("");
    GetMails();
    EXPECT_TRUE(Peer.Request.starts_with("POST /mail/GetMails "));
    EXPECT_NE(Peer.Request.find("X-Session: t1\r\n"), std::string::npos);
    EXPECT_NE(Peer.Request.find(R"("lastMailId":-1)"), std::string::npos);
}

Task<> AskThreeWays(std::string& told) {
    if (!co_await ServerHttpApiAsync::GetMailsAsync({})) told += "nothing ";
    if (!co_await ServerHttpApiAsync::ReadMailsAsync({})) told += "nothing ";
    try {
        co_await RequestApiAsTask(ServerHttpApi::GetMails, {});
    } catch (const ServerHttpException& error) {
        told += "error " + std::to_string(error.ErrorCode);
    }
}

TEST_F(GameServerTest, WhoeverAwaitsGetsNothingAfterAFailure) {
    auto ask = [] {
        std::string told;
        Task<> asking = AskThreeWays(told);
        for (int i = 0; i < 10000 && !asking.IsDone(); ++i) Pass();
        return told;
    };
    Answer(R"({"code":500,"errorMessage":"later","errorCode":106})");
    EXPECT_EQ(ask(), "nothing nothing error 106");
    // What has no answer of its own is done, whatever the data holds.
    Answer(R"({"code":200,"data":null})");
    EXPECT_EQ(ask(), "nothing ");
}

TEST(ServerRecords, AreWrittenAndReadAsThePeerExpects) {
    GetLeaderboardRequest leaders;
    leaders.CountryCode = "FR";
    std::string text = ToJsonText(leaders, FieldNames::Wire);
    EXPECT_EQ(text.find("countryCode"), text.rfind("countryCode"));
    EXPECT_NE(text.find(R"("countryCode":"FR")"), std::string::npos);

    InGameEvent event;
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
    EXPECT_EQ(DeepCopy(config).StageRewards[0].RewardsList.size(), 2u);
    EXPECT_EQ(event.ConvertData<RankEventData>().Status, EventStatus::RESULT_READY);
    EXPECT_THROW(InGameEvent().ConvertData<RankEventData>(), RecordError);

    // What the game shows before the server has it is read like what the server sends.
    TeamMessage message;
    message.Content = TeamMessage::ToContent(MsgHeartHelp{.Helpers = {"ben"}, .MaxHelp = 5});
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
