/*
 * Tests how a WebSocket tells its owner about failure and closing, against a small server on this
 * computer that sends a prepared answer. Listening joins the events into one string, and the tests
 * step the frames themselves until something is told or time runs out.
 */
#include "Engine/Data/WebSocket.h"

#include <gtest/gtest.h>

#include "Engine/Core/Frame.h"
#include "Tests/Engine/Data/LoopbackServer.h"

namespace Engine {
namespace {

// The events capture this, so a Listening must stay where it is while its line is open.
struct Listening {
    WebSocket Line;
    std::string Told;

    void Open(const std::string& url) {
        Told.clear();
        Line.Open(url, {.Opened = [this] { Told += "opened "; },
                        .Ended =
                            [this](const std::string& error) {
                                Told += error.empty() ? "closed " : "error: " + error + " ";
                            }});
    }
    void Wait() {
        // Gives up after 5000 passes, at least five seconds, without a failure of its own; the
        // caller then finds Told empty.
        for (int i = 0; i < 5000 && Told.empty(); ++i) Pass();
    }
    static void Pass() {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Frame::Step(0.001);
    }
};

TEST(WebSocketTest, WhatIsNoLineIsAnError) {
    LoopbackServer peer;
    // Cuts "http" off the server's address and puts "ws" in its place.
    std::string address = "ws" + peer.Url.substr(4);
    Listening caller;
    for (const std::string& answer : {Reply("200 OK", "hello"), Reply("404 Not Found", ""), std::string("nonsense"),
                                      std::string("HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\n"
                                                  "Connection: Upgrade\r\nSec-WebSocket-Accept: wrong\r\n\r\n")}) {
        peer.Answer = answer;
        caller.Open(address);
        EXPECT_EQ(caller.Line.GetStatus(), WebSocket::Status::Connecting);
        caller.Wait();
        EXPECT_TRUE(caller.Told.starts_with("error: ")) << answer;
        EXPECT_EQ(caller.Line.GetStatus(), WebSocket::Status::Closed);
    }
    // Plain ws is accepted for the server on this computer, but not for another host.
    for (const char* url : {"ws://example.invalid/", "https://127.0.0.1/", "nothing", ""}) {
        caller.Open(url);
        caller.Wait();
        EXPECT_EQ(caller.Told, "error: only wss leads to another computer ") << url;
    }
}

TEST(WebSocketTest, ALineThatWasLetGoTellsNothing) {
    LoopbackServer peer;
    // Only the beginning of an answer, so the line is still connecting when it is let go.
    peer.Answer = "HTTP/1.1 ";
    peer.SecondsBeforeEnd = 0.05;
    Listening caller;
    caller.Open("ws" + peer.Url.substr(4));
    Listening::Pass();
    caller.Line.Forget();
    caller.Line.Send("nobody is there");
    // At least 0.1 seconds, twice the server's delay, so the end of the connection falls within
    // it.
    for (int i = 0; i < 100; ++i) Listening::Pass();
    EXPECT_EQ(caller.Told, "");

    caller.Open("ws" + peer.Url.substr(4));
    // Unlike Forget, Close still tells its owner, and without an error.
    caller.Line.Close();
    caller.Wait();
    EXPECT_EQ(caller.Told, "closed ") << "it was the caller's own wish";
}

}  // namespace
}  // namespace Engine
