#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/Server/RealTime/RTSClient.h"
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {
namespace {

// Writes down what a player of a duel hears.
struct Duellist : Object, IRTSEventDelegate {
    std::string PlayerId, Ticket;
    std::string Heard;  // "open login 108 102 …"
    std::map<int, std::string> Last;
    std::unique_ptr<RTSClient> Client = std::make_unique<RTSClient>(this);

    void OnOpenEvent(RTSClient&) override { Heard += "open "; }
    void OnCloseEvent(RTSClient&) override { Heard += "close "; }
    void OnDataReceived(const SessionMessage& data, RTSClient&) override {
        if (data.Code != MatchmakingOpCode::SMsgGameTick) Heard += std::to_string(data.Code) + " ";
        Last[data.Code] = data.Payload;
    }
    void OnConnectionErrorEvent(const std::string&, RTSClient&) override { Heard += "error "; }
    void OnLoginEvent(RTSClient&) override { Heard += "login "; }
    void OnLoginFailedEvent(RTSClient&) override { Heard += "refused "; }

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

    void Search(Duellist& player, const std::string& device) {
        player.PlayerId = LogIn(device).PlayerId;
        auto request = As<StartMatchmakingRequest>(player.PlayerId);
        request.UserAttributes.PetId = 26001001;
        player.Ticket = Ask(ServerHttpApi::StartMatchmaking, request)->MatchmakingTicket.TicketId;
    }
    MatchmakingTicket Status(const Duellist& player, const std::string& device) {
        LogIn(device);
        GetMatchmakingStatusRequest request;  // the session says who asks
        request.TicketId = player.Ticket;
        return Ask(ServerHttpApi::GetMatchmakingStatus, request).value_or(GetMatchmakingStatusResult());
    }
    bool Connect(Duellist& player, const MatchmakingTicket& ticket) {
        Task<bool> connecting =
            player.Client->ConnectToServer(ticket.IpAddress, std::stoi(ticket.Port), ticket.PlayerSessionId);
        WaitUntil([&] { return connecting.IsDone(); });
        return player.Client->IsConnectedToServer();
    }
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
    void Begin() {
        Ann.Send(MatchmakingOpCode::CMsgPlayerStatistics, MessagePlayerStatistics{7});
        Ben.Send(MatchmakingOpCode::CMsgPlayerStatistics, MessagePlayerStatistics{1});
        WaitUntil([&] { return Ann.HasHeard("102") && Ben.HasHeard("102"); });
        for (Duellist* player : {&Ann, &Ben}) player->Client->SendEvent(MatchmakingOpCode::CMsgSceneReady);
        WaitUntil([&] { return Ann.HasHeard("103") && Ben.HasHeard("103"); });
    }
    void Pass(int seconds) { Here.Time = Now += seconds; }

    int64_t Now = 1800000000;
    Duellist Ann, Ben;
    MatchmakingTicket AnnsTicket, BensTicket;
};

TEST_F(DuelTest, TwoPlayersFindEachOtherAndCookUntilTheTimeIsUp) {
    Meet();
    EXPECT_TRUE(Ann.Heard.starts_with("open login 108 108 "));
    ASSERT_EQ(AnnsTicket.MatchmakingPlayers.size(), 2u);
    EXPECT_EQ(AnnsTicket.MatchmakingPlayers[0].PlayerSessionId, AnnsTicket.PlayerSessionId);
    EXPECT_EQ(AnnsTicket.MatchmakingPlayers[1].UserId, Ben.PlayerId);
    EXPECT_EQ(AnnsTicket.MatchmakingPlayers[1].ConvertUserAttributes<UserAttributes>()->PetId, 26001001);

    Begin();
    EXPECT_EQ(Ann.Read<LevelEntry>(MatchmakingOpCode::SMsgGameData).Region, 1) << "Ben knows no other restaurant";
    auto start = Ben.Read<MessageLevelStart>(MatchmakingOpCode::SMsgGameStart);
    EXPECT_EQ(start.LogicalIds[1].PlayerSessionId, BensTicket.PlayerSessionId);
    EXPECT_EQ(start.LogicalIds[0].PlayerSessionId, BensTicket.MatchmakingPlayers[0].PlayerSessionId);

    Ben.Send(MatchmakingOpCode::CMsgPlayerScore, MessageNewScore{.Score = 120, .Tips = 20});
    WaitUntil([&] { return Ann.HasHeard("106"); });
    EXPECT_EQ(Ann.Read<MessageLevelScore>(MatchmakingOpCode::SMsgGameScore).Scores[1].Score, 120);
    Ben.Send(MatchmakingOpCode::CMsgPlayerEmoji, MessageEmoji{.LogicalId = 0, .EmojiId = 5});
    WaitUntil([&] { return Ann.HasHeard("107"); });
    EXPECT_EQ(Ann.Read<MessageEmoji>(MatchmakingOpCode::SMsgPlayerEmoji).LogicalId, 1) << "nobody speaks for another";

    Pass(20);
    WaitUntil([&] { return Ann.Last[MatchmakingOpCode::SMsgGameTick] == "100"; });
    EXPECT_EQ(Ann.Last[MatchmakingOpCode::SMsgGameTick], "100");
    Pass(101);
    WaitUntil([&] { return Ann.HasHeard("104") && Ben.HasHeard("104"); });
    EXPECT_EQ(Ann.Read<MessageGameEnd>(MatchmakingOpCode::SMsgGameEnd).Scores[1].Tips, 20);
    Pass(31);
    WaitUntil([&] { return Ann.HasHeard("close") && Ben.HasHeard("close"); });
    EXPECT_TRUE(Ann.Heard.ends_with("104 100 close ")) << Ann.Heard;
    EXPECT_FALSE(Ann.Client->IsConnectedToServer());
}

TEST_F(DuelTest, WhoIsLeftAloneHearsOfIt) {
    Meet();
    Begin();
    Ben.Client.reset();  // his phone has no battery left
    WaitUntil([&] { return Ann.HasHeard("101"); });
    EXPECT_TRUE(Ann.Client->IsConnectedToServer()) << "he may win yet";
    Pass(121);
    WaitUntil([&] { return Ann.HasHeard("104"); });
    EXPECT_TRUE(Ann.HasHeard("104"));
    EXPECT_EQ(Ben.Heard.find("close"), std::string::npos) << "a client that is gone tells nothing";
}

TEST_F(DuelTest, OnlyTheRightTokenOpensASeat) {
    Meet();
    Duellist thief;
    // What a player knows of his opponent, and a token that is in use.
    for (const std::string& token : {AnnsTicket.MatchmakingPlayers[1].PlayerSessionId, BensTicket.PlayerSessionId,
                                     std::string("forged"), std::string()}) {
        MatchmakingTicket ticket = AnnsTicket;
        ticket.PlayerSessionId = token;
        thief.Heard.clear();
        EXPECT_FALSE(Connect(thief, ticket));
        EXPECT_TRUE(thief.Heard.starts_with("open ") && thief.HasHeard("refused")) << thief.Heard;
    }
    EXPECT_EQ(Status(Ann, "tablet").Status, "") << "somebody else's ticket";
    for (int code : {201, 202, 203, 204, 205, 999, -1}) Ann.Client->SendEvent(code, "[[");
    Begin();
    EXPECT_TRUE(Ben.HasHeard("103")) << "nonsense harms nobody";
}

TEST_F(DuelTest, ASearchEndsWithTheTimeOrThePlayersPatience) {
    Search(Ann, "phone");
    EXPECT_EQ(Status(Ann, "phone").Status, MatchmakingStatus::SEARCHING);
    StopMatchmakingRequest stop;
    stop.TicketId = Ann.Ticket;
    EXPECT_TRUE(Ask(ServerHttpApi::StopMatchmaking, stop));
    EXPECT_EQ(Status(Ann, "phone").Status, MatchmakingStatus::CANCELLED);
    Search(Ben, "tablet");
    EXPECT_EQ(Status(Ben, "tablet").Status, MatchmakingStatus::SEARCHING) << "Ann has given up";
    Pass(61);
    WaitUntil([&] { return Status(Ben, "tablet").Status != MatchmakingStatus::SEARCHING; });
    EXPECT_EQ(Status(Ben, "tablet").Status, MatchmakingStatus::TIMED_OUT);
}

TEST_F(DuelTest, WhoseGameHasEndedDuringTheSearchIsNobodysOpponent) {
    Search(Ann, "phone");
    Pass(21);
    Search(Ben, "tablet");
    EXPECT_EQ(Status(Ben, "tablet").Status, MatchmakingStatus::SEARCHING);
}

TEST_F(DuelTest, WhoIsNeverAnsweredGivesUp) {
    HttpListener silent(
        0, [](WebRequest&) { return WebReply(); }, [](WebRequest&, const auto&) { return true; });
    Task<bool> connecting = Ann.Client->ConnectToServer("", silent.Port(), "token");
    WaitUntil([&] { return Ann.HasHeard("open"); });
    auto pass = [](double seconds) {
        for (; seconds > 0; seconds -= 0.1) Frame::Step(0.1);
    };
    pass(29);
    EXPECT_EQ(Ann.Heard, "open ");
    pass(2);
    EXPECT_TRUE(connecting.IsDone());
    EXPECT_FALSE(Ann.Client->IsConnectedToServer());
    WaitUntil([&] { return Ann.HasHeard("close"); });
    EXPECT_EQ(Ann.Heard, "open refused close ");
}

TEST_F(DuelTest, NoServerIsNoMatch) {
    EXPECT_FALSE(Connect(Ann, {.IpAddress = "", .Port = "1"}));
    EXPECT_EQ(Ann.Heard, "") << "who wanted to connect is told so";
    Ann.Client->DisconnectFromServer();
}

}  // namespace
}  // namespace GameServer
