// The developers' panels for duels, touched in their scenes, with a real server on the other side.
#include "Game/Debug/Demos/MatchmakingDemo.h"
#include "Game/Debug/Demos/ServerTest.h"
#include "GameServer/HttpListener.h"
#include "GameServer/Server.h"
#include "Tests/Game/GameWindows.h"

namespace GameServer {
namespace {

using namespace Game;

// The game comes from the base class and the server is a member, so the game exists before the
// server and outlives it.
class SessionTools : public GameWindows, public testing::Test {
protected:
    SessionTools() {
        Online.Time = Now;
        Phone.NetworkNow = NetworkKind::Local;
        Settings::Set("GameServer", Online.Address());
    }
    ~SessionTools() override { Settings::Set("GameServer", ""); }

    // Game time runs faster than the network's. A busy computer may take long over an answer.
    template <class Done>
    bool LiveUntil(Done isDone) {
        // The limit is 60 seconds of real time, on a clock that can't be set back or forward.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (!isDone() && std::chrono::steady_clock::now() < end) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(Step);
        }
        // The condition is asked once more, so success in the last step still counts. The
        // conversion lets a condition give a handle as well as a bool.
        return static_cast<bool>(isDone());
    }
    template <class Demo>
    Handle<UIObject> Part(const std::string& name) {
        // Gives null while the scene has no such demo or its panel isn't there yet, so that
        // LiveUntil can go on asking.
        auto demo = SceneObject::FindComponent<Demo>();
        return demo && demo->Panel() ? demo->Panel()->Need("Body/" + name) : nullptr;
    }
    template <class Demo>
    void GoTo(const char* scene, const char* part) {
        // ASSERT_TRUE needs a function without a result, and on failure it leaves only this
        // function, not the test that called it.
        Scene::Load(scene, false);
        ASSERT_TRUE(LiveUntil([&] { return Part<Demo>(part); }));
    }
    std::string Status() { return Part<MatchmakingDemo>("TextMatchmakingStatus")->Text(); }

    int64_t Now = 1800000000;
    Server Online;
};

TEST_F(SessionTools, APlayerFindsAnOpponentAndScores) {
    GoTo<MatchmakingDemo>("MatchmakingDemo", "ButtonStartMatchmaking");
    Tap(Part<MatchmakingDemo>("ButtonStartMatchmaking"));
    // Either text will do, because the state may already have gone on from "matching" to SEARCHING
    // between two looks.
    ASSERT_TRUE(LiveUntil([&] { return Status().starts_with("匹配中") || Status() == "匹配状态: SEARCHING"; }))
        << Status();
    Tap(Part<MatchmakingDemo>("ButtonStopMatchmaking"));
    // The text says that matching failed because its state couldn't be fetched, which is how the
    // panel reports a search that was stopped.
    ASSERT_TRUE(LiveUntil([&] { return Status() == "匹配失败， 失败原因: 无法获取匹配状态"; }))
        << "who gives up can begin again: " << Status();

    Tap(Part<MatchmakingDemo>("ButtonStartMatchmaking"));
    ASSERT_TRUE(LiveUntil([&] { return Status() == "匹配状态: SEARCHING"; })) << Status();
    // Moves the server 16 seconds ahead instead of waiting, and the search ends with an opponent
    // from the server itself.
    Online.Time = Now + 16;  // nobody else comes, but a cook of the town
    ASSERT_TRUE(LiveUntil([&] { return Part<MatchmakingLevel>("ButtonScore"); })) << Status();
    // The text means that the connection to the server succeeded.
    EXPECT_TRUE(LiveUntil([&] { return Status() == "连接服务器成功"; })) << Status();
    // The match must have begun before the taps, which are meant to score.
    ASSERT_TRUE(LiveUntil([&] { return Part<MatchmakingLevel>("TextGameStart")->IsVisible(); }));
    for (int i = 0; i < 2; ++i) Tap(Part<MatchmakingLevel>("ButtonScore"));
    // What the server says of the first point may come after the second.
    EXPECT_TRUE(LiveUntil([&] { return Part<MatchmakingLevel>("TextPlayerScore")->Text() == "2"; }));
    EXPECT_TRUE(LiveUntil([&] { return !Part<MatchmakingLevel>("TextTimer")->Text().empty(); }));
    // Ends the test here if there is no ticket, since the next lines look into it.
    ASSERT_TRUE(MatchmakingDemo::MatchmakingTicket);
    EXPECT_FALSE(MatchmakingDemo::MatchmakingTicket->PlayerSessionId.empty());
    EXPECT_FALSE(Log.Has(MatchmakingDemo::MatchmakingTicket->PlayerSessionId)) << "it opens the session";
}

TEST_F(SessionTools, WithoutAServerThePlayerIsToldSo) {
    // Replaces the address set by the fixture with a port where no server is expected, before
    // anything is sent.
    Settings::Set("GameServer", "http://127.0.0.1:1");
    GoTo<MatchmakingDemo>("MatchmakingDemo", "ButtonStartMatchmaking");
    Tap(Part<MatchmakingDemo>("ButtonStartMatchmaking"));
    // The text says that the request for a match couldn't be sent. The buttons must then stand as
    // at the beginning, so that the player can try again.
    EXPECT_TRUE(LiveUntil([&] { return Status() == "发送匹配请求失败"; }));
    EXPECT_TRUE(Part<MatchmakingDemo>("ButtonStartMatchmaking")->IsEnabled());
    EXPECT_FALSE(Part<MatchmakingDemo>("ButtonStopMatchmaking")->IsEnabled());
}

TEST_F(SessionTools, ASessionIsTriedMessageByMessage) {
    // The listener calls its handlers outside the test's own thread, hence the lock. Both
    // variables are declared before the server, so they are still there while it is being
    // destroyed.
    std::mutex guard;
    std::string heard;
    // Port 0 lets the system choose a free one, which is typed into the panel below. Plain
    // requests get an empty reply; only the lines matter here.
    HttpListener server(
        0, [](WebRequest&) { return WebReply(); },
        [&](WebRequest&, const std::shared_ptr<WebLine>& line) {
            // The line holds this handler, so a shared pointer to the line within it would keep
            // the line alive for good. The weak one avoids that.
            line->Received = [&, session = std::weak_ptr(line)](const std::string& bytes) {
                std::lock_guard lock(guard);
                const auto message = SessionMessage::Read(bytes);
                // A login is answered in kind, which lets the panel go on. Other messages are
                // written down as code, payload and a space: code 200 with "Hello World!" becomes
                // "200Hello World! ".
                if (message->Code == SessionMessage::Login)
                    session.lock()->Send(SessionMessage{.Code = SessionMessage::Login}.ToBytes());
                else
                    heard += std::to_string(message->Code) + message->Payload + " ";
            };
            return true;
        });
    GoTo<ServerTest>("ServerTest", "ButtonConnect");
    // Lists the buttons that can be pressed, in a fixed order, so one comparison covers all five.
    auto enabled = [&] {
        std::string all;
        for (const char* button : {"Connect", "Disconnect", "Ping", "SendPlayerStats", "SendPlayerScore"})
            if (Part<ServerTest>(std::string("Button") + button)->IsEnabled()) all += std::string(button) + " ";
        return all;
    };
    EXPECT_EQ(enabled(), "Connect ");
    Part<ServerTest>("Port")->SetText(std::to_string(server.Port()));
    Tap(Part<ServerTest>("ButtonConnect"));
    ASSERT_TRUE(LiveUntil([&] { return enabled() == "Disconnect Ping SendPlayerStats SendPlayerScore "; }))
        << enabled();
    for (const char* button : {"ButtonPing", "ButtonSendPlayerStats", "ButtonSendPlayerScore"})
        Tap(Part<ServerTest>(button));
    const std::string all = R"(200Hello World! 202{"levels":1} 203{"score":1} )";
    // The result isn't needed: if the time runs out, the comparison that follows fails and shows
    // what was heard.
    LiveUntil([&] {
        std::lock_guard lock(guard);
        return heard == all;
    });
    EXPECT_EQ(heard, all);
    Tap(Part<ServerTest>("ButtonDisconnect"));
    EXPECT_TRUE(LiveUntil([&] { return enabled() == "Connect "; })) << enabled();
    server.Stop();
}

}  // namespace
}  // namespace GameServer
