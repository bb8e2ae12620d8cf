/*
 * Sends real requests through Http to a small server in the same process and checks what the
 * caller gets back. A test scripts the server's answer in Peer, sends a request, and steps frames
 * until the reply arrives on the main thread. A status from the server counts as an answer even
 * when it is 400 or 404, while a broken transfer gives Code 0 and an Error. Downloads go into a
 * folder of the test's own, so leftover files can be counted.
 */
#include "Engine/Data/Http.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Files.h"
#include "Tests/Engine/Data/LoopbackServer.h"

namespace Engine {
namespace {

class HttpTest : public testing::Test {
protected:
    HttpTest() { std::filesystem::create_directories(Folder); }
    ~HttpTest() override { std::filesystem::remove_all(Folder); }

    // Steps frames, as the game does, until the answer is there.
    HttpReply Wait(HttpRequest request) {
        // The callback runs on the main thread, which is also the one that polls here, so this
        // needs no lock.
        std::optional<HttpReply> answer;
        Http::Send(std::move(request), [&](const HttpReply& reply) {
            EXPECT_TRUE(MainThread::IsCurrent());
            answer = reply;
        });
        // Gives up after 10000 passes, at least ten seconds, so that a lost reply can't hang the
        // run.
        for (int i = 0; i < 10000 && !answer; ++i) Pass(1);
        return answer.value_or(HttpReply{.Error = "no answer at all"});
    }
    static void Pass(int milliseconds) {
        std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
        // Replies are handed over while frames are stepped; sleeping alone would never bring one.
        Frame::Step(0.001);
    }
    size_t FileCount() const {
        std::filesystem::directory_iterator files(Folder);
        return static_cast<size_t>(std::distance(begin(files), end(files)));
    }

    LoopbackServer Peer;
    // The random part keeps test processes that run side by side out of each other's folder.
    std::string Folder = std::filesystem::temp_directory_path() / ("http-" + ToHex(RandomBytes(8)));
    // Built from Folder, so it must stay declared after it.
    std::string File = Folder + "/picture";
};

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

    // A refusal by the server is still a full answer: Code and Body are filled and Error stays
    // empty.
    Peer.Answer = Reply("400 Bad Request", "why");
    reply = Wait(Http::Get(Peer.Url));
    EXPECT_EQ(reply.Code, 400);
    EXPECT_EQ(reply.Body, "why");
    EXPECT_EQ(reply.Error, "");
}

TEST_F(HttpTest, SendsNothingTwiceWhenALineBreaksThatWasUsedBefore) {
    // Atomic because AnswerTo counts on the server's thread while the test reads on its own.
    std::atomic<int> arrived = 0;
    Peer.AnswerTo = [&](const std::string&) {
        arrived += Peer.Request.ends_with("}");  // as a whole
        return Reply("200 OK", "1");
    };
    // The server holds the line open for 0.3 seconds after its answer but reads nothing more from
    // it. The second post goes out on that line and is lost when it closes. Sending it again on a
    // new line would raise the count to 2, and a real server might then carry out an order twice.
    Peer.SecondsBeforeEnd = 0.3;
    EXPECT_TRUE(Wait(Http::PostJson(Peer.Url, "{}")).IsDone());
    EXPECT_EQ(Wait(Http::PostJson(Peer.Url, R"({"hearts":1})")).Code, 0);
    EXPECT_EQ(arrived, 1);
}

TEST_F(HttpTest, PutsBytesAsTheyAre) {
    Peer.Answer = Reply("200 OK", "");
    // Random bytes include zeros and line breaks, which would show up any treatment of the body as
    // text.
    std::string bytes = RandomBytes(100000);
    EXPECT_TRUE(Wait(Http::Put(Peer.Url, bytes)).IsDone());
    EXPECT_TRUE(Peer.Request.starts_with("PUT "));
    EXPECT_TRUE(Peer.Request.ends_with(bytes));
}

TEST_F(HttpTest, WhatIsNoAnswerIsAnError) {
    // In turn: a line closed without a byte, an answer with no status line, 4 bytes where 8 were
    // promised, and a chunk whose size is no number. The half body must not reach the caller.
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
    // Sent as it stands, this text would become two header lines.
    forged.Headers = {"A: b\r\nC: d"};
    EXPECT_EQ(Wait(forged).Error, "a header holds a line break");
}

TEST_F(HttpTest, PlainHttpStaysOnThisComputer) {
    // A name that merely begins like a loopback address is another computer, and so is an address
    // in a private network.
    for (std::string host : {"example.invalid", "127.0.0.1.example.invalid", "10.0.0.1", "localhost.example.invalid"})
        EXPECT_EQ(Wait(Http::Get("http://" + host + "/")).Error, "only https leads to another computer") << host;
    Peer.Answer = Reply("200 OK", "hello");
    // Takes the port with the path behind it, such as ":40123/x".
    std::string port = Peer.Url.substr(Peer.Url.rfind(':'));
    // Nothing is expected to listen there, so the request only succeeds if loopback addresses
    // bypass the proxy.
    setenv("http_proxy", "http://127.0.0.1:1", 1);  // which is for the way out
    EXPECT_EQ(Wait(Http::Get("http://localhost" + port)).Body, "hello");
    unsetenv("http_proxy");

    // The answer points back to the same address, so a client that followed it would meet the same
    // redirect again.
    Peer.Answer = "HTTP/1.1 302 Found\r\nLocation: " + Peer.Url + "\r\nContent-Length: 0\r\n\r\n";
    HttpReply redirected = Wait(Http::Get(Peer.Url));
    EXPECT_EQ(redirected.Code, 0);
    EXPECT_NE(redirected.Error, "");
}

TEST_F(HttpTest, AStallingServerMeetsTheTimeLimit) {
    Peer.Answer = Reply("200 OK", "half", 8);
    // The server stops waiting as soon as it is destroyed, so the test doesn't last these 20
    // seconds.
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
    // The body of an error page belongs in the reply; written to the file, it would replace good
    // content with a web page.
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
        // The expected size is 0 as long as the length isn't known.
        EXPECT_TRUE(expected == 0 || expected == 300000);
    };
    EXPECT_TRUE(Wait(download).IsDone());
    EXPECT_EQ(ReadFile(File), std::string(300000, 'x'));
    EXPECT_EQ(most, 300000);
    // Only the finished file may remain, with no partial one beside it.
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

// Stands for an owner whose life the test can end at a chosen moment.
class Window : public Object {
public:
    void Close() { EndLife(); }
};

TEST_F(HttpTest, WhoeverHasGoneOrCancelledIsNotCalled) {
    // 100 bytes are promised and one is sent, so neither download can complete before it is
    // cancelled or orphaned.
    Peer.Answer = Reply("200 OK", "x", 100);
    Peer.SecondsBeforeEnd = 0.1;
    int calls = 0;
    auto count = [&](const HttpReply&) { ++calls; };
    Window window;
    HttpRequest request = Http::Download(Peer.Url, File);
    HttpCall cancelled = Http::Send(request, count);
    // Set after the first Send, so that only the second call depends on the window.
    request.Owner = window;
    HttpCall orphan = Http::Send(request, count);
    Pass(30);
    EXPECT_TRUE(cancelled.IsRunning());
    cancelled.Cancel();
    window.Close();
    EXPECT_FALSE(cancelled.IsRunning());
    // Stepping goes on after both calls were dropped, since a late callback or a partial file
    // would only show up now.
    for (int i = 0; i < 5000 && (orphan.IsRunning() || FileCount() > 0); ++i) Pass(1);
    EXPECT_EQ(calls, 0);
    EXPECT_EQ(FileCount(), 0u);
}

// The address is taken by value so that it lives in the coroutine across both waits. The list is
// only referred to and must outlive the task.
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
