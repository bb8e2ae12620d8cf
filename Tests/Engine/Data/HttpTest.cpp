#include "Engine/Data/Http.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <filesystem>
#include <thread>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Files.h"

namespace Engine {
namespace {

// A server in this process that answers each request with the bytes of its script, however wrong, and hangs up.
class Server {
public:
    std::string Answer;           // the whole answer, headers included
    double SecondsBeforeEnd = 0;  // how long it keeps the line open after its last byte
    std::string Request;          // the last one; read it only after the reply has come

    Server() {
        _listener = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof(address);
        bind(_listener, reinterpret_cast<sockaddr*>(&address), size);
        listen(_listener, 8);
        getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &size);
        Url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/x";
        _thread = std::thread([this] { Run(); });
    }
    ~Server() {
        _ends = true;
        shutdown(_listener, SHUT_RDWR);
        _thread.join();
        close(_listener);
    }
    std::string Url;

private:
    void Run() {
        while (!_ends) {
            int line = accept(_listener, nullptr, nullptr);
            if (line < 0) return;
            Request.clear();
            char buffer[4096];
            while (!IsComplete()) {
                ssize_t got = recv(line, buffer, sizeof(buffer), 0);
                if (got <= 0) break;
                Request.append(buffer, static_cast<size_t>(got));
            }
            send(line, Answer.data(), Answer.size(), MSG_NOSIGNAL);
            for (double left = SecondsBeforeEnd; left > 0 && !_ends; left -= 0.01)
                std::this_thread::sleep_for(std::chrono::milliseconds(10));
            close(line);
        }
    }
    bool IsComplete() const {
        size_t head = Request.find("\r\n\r\n");
        if (head == std::string::npos) return false;
        size_t length = Request.find("Content-Length: ");
        size_t body = length < head ? std::stoul(Request.substr(length + 16)) : 0;
        return Request.size() >= head + 4 + body;
    }
    int _listener;
    std::atomic<bool> _ends = false;
    std::thread _thread;
};

class HttpTest : public testing::Test {
protected:
    HttpTest() { std::filesystem::create_directories(Folder); }
    ~HttpTest() override { std::filesystem::remove_all(Folder); }

    // Steps frames, as the game does, until the answer is there.
    HttpReply Wait(HttpRequest request) {
        std::optional<HttpReply> answer;
        Http::Send(std::move(request), [&](const HttpReply& reply) {
            EXPECT_TRUE(MainThread::IsCurrent());
            answer = reply;
        });
        for (int i = 0; i < 10000 && !answer; ++i) Pass(1);
        return answer.value_or(HttpReply{.Error = "no answer at all"});
    }
    static void Pass(int milliseconds) {
        std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
        Frame::Step(0.001);
    }
    size_t FileCount() const {
        std::filesystem::directory_iterator files(Folder);
        return static_cast<size_t>(std::distance(begin(files), end(files)));
    }

    Server Peer;
    std::string Folder = std::filesystem::temp_directory_path() / ("http-" + ToHex(RandomBytes(8)));
    std::string File = Folder + "/picture";
};

std::string Reply(std::string_view status, std::string_view body, size_t length) {
    return "HTTP/1.1 " + std::string(status) + "\r\nContent-Length: " + std::to_string(length) + "\r\n\r\n" +
           std::string(body);
}
std::string Reply(std::string_view status, std::string_view body) {
    return Reply(status, body, body.size());
}

TEST_F(HttpTest, PostsJsonAndHandsOverWhateverStatusComes) {
    Peer.Answer = Reply("200 OK", R"({"code":200})");
    HttpRequest request = Http::PostJson(Peer.Url, R"({"userId":7})");
    request.Headers.push_back("X-Session: s1");
    HttpReply reply = Wait(request);
    EXPECT_TRUE(reply.IsDone());
    EXPECT_EQ(reply.Body, R"({"code":200})");
    EXPECT_TRUE(Peer.Request.starts_with("POST /x HTTP/1.1\r\n"));
    EXPECT_NE(Peer.Request.find("X-Session: s1\r\n"), std::string::npos);
    EXPECT_NE(Peer.Request.find("Content-Type: application/json"), std::string::npos);
    EXPECT_TRUE(Peer.Request.ends_with("\r\n\r\n{\"userId\":7}"));

    Peer.Answer = Reply("400 Bad Request", "why");
    reply = Wait(Http::Get(Peer.Url));
    EXPECT_EQ(reply.Code, 400);
    EXPECT_EQ(reply.Body, "why");
    EXPECT_EQ(reply.Error, "");
}

TEST_F(HttpTest, PutsBytesAsTheyAre) {
    Peer.Answer = Reply("200 OK", "");
    std::string bytes = RandomBytes(100000);
    EXPECT_TRUE(Wait(Http::Put(Peer.Url, bytes)).IsDone());
    EXPECT_TRUE(Peer.Request.starts_with("PUT "));
    EXPECT_TRUE(Peer.Request.ends_with(bytes));
}

TEST_F(HttpTest, WhatIsNoAnswerIsAnError) {
    for (std::string answer : {std::string(), std::string("nonsense\r\n\r\n"), Reply("200 OK", "half", 8),
                               std::string("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\nzz\r\n")}) {
        Peer.Answer = answer;
        HttpReply reply = Wait(Http::Get(Peer.Url));
        EXPECT_EQ(reply.Code, 0) << answer;
        EXPECT_NE(reply.Error, "") << answer;
        EXPECT_EQ(reply.Body, "") << answer;
    }
    EXPECT_EQ(Wait(Http::Get("http://127.0.0.1:1/")).Code, 0);
    EXPECT_EQ(Wait(Http::Get("gopher://127.0.0.1/")).Code, 0);
    HttpRequest forged = Http::Get(Peer.Url);
    forged.Headers = {"A: b\r\nC: d"};
    EXPECT_EQ(Wait(forged).Error, "a header holds a line break");
}

TEST_F(HttpTest, AStallingServerMeetsTheTimeLimit) {
    Peer.Answer = Reply("200 OK", "half", 8);
    Peer.SecondsBeforeEnd = 20;
    HttpRequest request = Http::Get(Peer.Url);
    request.SecondsLimit = 0.2;
    auto start = std::chrono::steady_clock::now();
    EXPECT_EQ(Wait(request).Code, 0);
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
}

TEST_F(HttpTest, ADownloadReplacesItsFileOnlyWhenItIsComplete) {
    WriteFile(File, "old");
    Peer.Answer = Reply("200 OK", "half", 8);
    EXPECT_FALSE(Wait(Http::Download(Peer.Url, File)).IsDone());
    Peer.Answer = Reply("404 Not Found", "a page");
    HttpReply missing = Wait(Http::Download(Peer.Url, File));
    EXPECT_EQ(missing.Code, 404);
    EXPECT_EQ(missing.Body, "a page");
    EXPECT_EQ(ReadFile(File), "old");

    Peer.Answer = Reply("200 OK", std::string(300000, 'x'));
    HttpRequest download = Http::Download(Peer.Url, File);
    int64_t most = 0;
    download.Progress = [&](int64_t received, int64_t expected) {
        most = std::max(most, received);
        EXPECT_TRUE(expected == 0 || expected == 300000);
    };
    EXPECT_TRUE(Wait(download).IsDone());
    EXPECT_EQ(ReadFile(File), std::string(300000, 'x'));
    EXPECT_EQ(most, 300000);
    EXPECT_EQ(FileCount(), 1u);
    EXPECT_NE(Wait(Http::Download(Peer.Url, "/proc/no/file")).Error, "");
}

TEST_F(HttpTest, FileAddressesCanBeReadButNotWritten) {
    WriteFile(File, "content");
    HttpReply reply = Wait(Http::Get("file://" + File));
    EXPECT_EQ(reply.Code, 200);
    EXPECT_EQ(reply.Body, "content");
    EXPECT_TRUE(Wait(Http::Download("file://" + File, File + "2")).IsDone());
    EXPECT_EQ(ReadFile(File + "2"), "content");
    EXPECT_EQ(Wait(Http::Get("file://" + File + "3")).Code, 0);
    EXPECT_EQ(Wait(Http::Put("file://" + File, "changed")).Code, 0);
    EXPECT_EQ(ReadFile(File), "content");
}

class Window : public Object {
public:
    void Close() { EndLife(); }
};

TEST_F(HttpTest, WhoeverHasGoneOrCancelledIsNotCalled) {
    Peer.Answer = Reply("200 OK", "x", 100);
    Peer.SecondsBeforeEnd = 0.1;
    int calls = 0;
    auto count = [&](const HttpReply&) { ++calls; };
    Window window;
    HttpRequest request = Http::Download(Peer.Url, File);
    HttpCall cancelled = Http::Send(request, count);
    request.Owner = window;
    HttpCall orphan = Http::Send(request, count);
    Pass(30);
    EXPECT_TRUE(cancelled.IsRunning());
    cancelled.Cancel();
    window.Close();
    EXPECT_FALSE(cancelled.IsRunning());
    for (int i = 0; i < 5000 && (orphan.IsRunning() || FileCount() > 0); ++i) Pass(1);
    EXPECT_EQ(calls, 0);
    EXPECT_EQ(FileCount(), 0u);
}

Task<> AskTwice(std::string url, std::vector<std::string>& answers) {
    answers.push_back((co_await Http::Fetch(Http::Get(url))).Body);
    answers.push_back((co_await Http::Fetch(Http::Get(url))).Body);
}

TEST_F(HttpTest, ATaskGoesOnWithTheReply) {
    Peer.Answer = Reply("200 OK", "hello");
    std::vector<std::string> answers;
    Task<> task = AskTwice(Peer.Url, answers);
    for (int i = 0; i < 5000 && !task.IsDone(); ++i) Pass(1);
    EXPECT_EQ(answers, (std::vector<std::string>{"hello", "hello"}));
}

}  // namespace
}  // namespace Engine
