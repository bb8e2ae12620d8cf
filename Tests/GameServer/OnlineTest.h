// A server in this process, and the players who ask it something.
#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "Engine/Core/Frame.h"
#include "Engine/Data/Http.h"
#include "Game/Backend/Accounts.h"
#include "Game/Backend/BackendSession.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Server/ServerAddress.h"
#include "GameServer/Server.h"

namespace GameServer {

using namespace Game;

// Frames pass in real time, for the sake of the other side.
template <class Done>
void WaitUntil(Done isDone) {
    for (int i = 0; i < 5000 && !isDone(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Frame::Step(0.001);
    }
}
inline void Rest(int milliseconds) {
    WaitUntil([&] { return --milliseconds < 0; });
}

class OnlineTest : public testing::Test {
protected:
    OnlineTest() { Settings::Set("GameServer", Here.Address()); }
    ~OnlineTest() override {
        Settings::Set("GameServer", "");
        BackendSession::Instance().Ticket.clear();
    }

    // The answer, or nothing after a refusal, whose code Refused then holds.
    template <class Operation>
    std::optional<typename Operation::Result> Ask(Operation operation, typename Operation::Request request) {
        auto asking = operation(request);
        WaitUntil([&] { return asking.IsDone(); });
        auto answer = asking.await_resume();
        Refused = !answer.Error ? 0 : answer.Error->ErrorCode ? answer.Error->ErrorCode : answer.Error->HttpCode;
        return answer.Result;
    }
    // From now on he is the one who asks.
    LoginResult LogIn(const std::string& device) {
        auto result = Ask(AccountApi::Login, {.Token = device, .CreateAccount = true});
        EXPECT_TRUE(result);
        BackendSession::Instance().Ticket = result->SessionTicket;
        return *result;
    }
    template <class Request>
    static Request As(const std::string& player, Request request = {}) {
        request.UserId = player;
        return request;
    }
    HttpReply Fetch(HttpRequest request) {
        request.Url = ReachableAddress(request.Url);
        std::optional<HttpReply> reply;
        Http::Send(std::move(request), [&](const HttpReply& arrived) { reply = arrived; });
        WaitUntil([&] { return reply.has_value(); });
        return reply.value_or(HttpReply{});
    }

    Server Here;
    int Refused = 0;
};

}  // namespace GameServer
