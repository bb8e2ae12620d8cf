#include "Engine/Data/Digest.h"
#include "Engine/Data/WebSocket.h"
#include "GameServer/HttpListener.h"
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {
namespace {

TEST(LineTest, CarriesMessagesOfAnySizeInTheirOrder) {
    HttpListener echo(
        0, [](WebRequest&) { return WebReply(); },
        [](WebRequest& request, const std::shared_ptr<WebLine>& line) {
            line->Received = [line = std::weak_ptr(line)](const std::string& message) {
                line.lock()->Send(message.starts_with("more") ? std::string(300000, 'x') : message);
            };
            return request.Path == "/echo";
        });
    std::vector<std::string> sent, heard;
    std::string told;
    WebSocket line;
    line.Open("ws" + echo.Address().substr(4) + "/echo",
              {.Opened =
                   [&] {
                       for (size_t size : {0, 1, 125, 126, 5000, 65535}) {
                           sent.push_back(RandomBytes(size));
                           line.Send(sent.back());
                       }
                       line.Send("more");
                       sent.emplace_back(300000, 'x');
                   },
               .Received = [&](const std::string& message) { heard.push_back(message); },
               .Ended = [&](const std::string& error) { told = "ended " + error; }});
    WaitUntil([&] { return heard.size() == 7; });
    EXPECT_EQ(heard, sent);
    line.Close();
    WaitUntil([&] { return !told.empty(); });
    EXPECT_EQ(told, "ended ");

    line.Open("ws" + echo.Address().substr(4) + "/nobody", {.Ended = [&](const std::string& error) { told = error; }});
    WaitUntil([&] { return told != "ended "; });
    EXPECT_NE(told, "");
}

}  // namespace
}  // namespace GameServer
