// Whoever writes the bytes of a lasting line himself, without logging in.
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include "Engine/Data/Digest.h"
#include "GameServer/HttpListener.h"
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {
namespace {

// Speaks the WebSocket protocol byte by byte over a plain socket, which lets the tests choose
// where a message is cut and when the line goes away. RawLine makes the handshake, Frame builds
// the bytes, and the tests send them whole, in pieces or without reading the answers. One test
// talks to the fixture's server, the other two to an HttpListener of their own whose callbacks
// count what happens. Waiting is limited to five seconds, so a line that stays open fails a check
// instead of holding up the run.
class RawLine {
public:
    RawLine(const std::string& server, const std::string& path) : _socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        address.sin_port = htons(static_cast<uint16_t>(std::stoi(server.substr(server.rfind(':') + 1))));
        const timeval patience{5, 0};
        for (int way : {SO_RCVTIMEO, SO_SNDTIMEO}) setsockopt(_socket, SOL_SOCKET, way, &patience, sizeof(patience));
        EXPECT_EQ(connect(_socket, reinterpret_cast<sockaddr*>(&address), sizeof(address)), 0);
        Write("GET " + path + " HTTP/1.1\r\nHost: here\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n" +
              "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13\r\n\r\n");
        std::string head;
        // One byte at a time, so that nothing behind the blank line is swallowed. The loop also
        // stops when the line ends or stays silent too long, and the check below then shows what
        // did arrive.
        for (char c; !head.ends_with("\r\n\r\n") && recv(_socket, &c, 1, 0) == 1;) head += c;
        EXPECT_TRUE(head.starts_with("HTTP/1.1 101")) << head;
    }
    ~RawLine() { close(_socket); }

    bool Write(const std::string& bytes) {
        // Without MSG_NOSIGNAL, writing to a line the server has already closed would kill the
        // whole test process by SIGPIPE. A write cut short by the time limit counts as failed.
        return send(_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL) == static_cast<ssize_t>(bytes.size());
    }
    bool HasEnded() {  // soon
        char some[1000];
        ssize_t size;
        while ((size = recv(_socket, some, sizeof(some), 0)) > 0) continue;
        // 0 is an orderly end and ECONNRESET an abrupt one; both will do. When the time limit
        // strikes, recv gives -1 with another errno, and the line counts as still open.
        return size == 0 || errno == ECONNRESET;
    }

private:
    int _socket;
};

// These are the protocol's own opcodes, 0, 1, 2, 8 and 9, so neither order nor values may change.
// Rest continues a message begun by a frame that was not its last.
enum Kind { Rest, Text, Binary, Goodbye = 8, Ping };

std::string Frame(int kind, bool isLast, const std::string& content = {}) {
    std::string frame{static_cast<char>((isLast ? 0x80 : 0) | kind)};
    if (content.size() < 126) {
        frame += static_cast<char>(0x80 | content.size());
    } else {
        // A length from 126 on is announced by 126 and follows in two bytes, the high one first:
        // 5000 becomes 0x13, 0x88. Two bytes reach up to 65535, so longer content would need
        // another form.
        frame += {static_cast<char>(0x80 | 126), static_cast<char>(content.size() >> 8), static_cast<char>(content.size())};
    }
    // Clients have to mask what they send. The mask is applied by XOR, so four zero bytes meet the
    // rule and leave the content readable.
    return frame + std::string(4, '\0') + content;  // masked with nothing
}

using HostileLine = OnlineTest;

TEST_F(HostileLine, EndsNobodyElsesWhateverIsSaidWhileItCloses) {
    // A new message that begins before the last one is complete, a ping between two parts, a
    // goodbye in the middle of a message, and several messages in one go.
    const std::string courses[] = {
        Frame(Binary, true) + Frame(Binary, false, "the first part") + Frame(Binary, true),
        Frame(Binary, true) + Frame(Binary, false) + Frame(Binary, true),
        Frame(Binary, true) + Frame(Binary, false, "a") + Frame(Ping, true) + Frame(Rest, true),
        Frame(Binary, true) + Frame(Goodbye, true),
        Frame(Binary, false) + Frame(Goodbye, true),
        Frame(Binary, true) + Frame(Binary, true) + Frame(Binary, true, std::string(5000, 'x')),
    };
    for (int i = 0; i < 300; ++i) {
        RawLine line(Here.Address(), "/duel");
        const std::string& said = courses[i % std::size(courses)];
        // With six courses, a multiple of three, the first and the fourth go out whole each time
        // and the others in pieces. Six bytes are just one empty frame: two of header and four of
        // mask.
        if (i % 3 == 0) {
            line.Write(said);
        } else {
            // Its parts arrive one by one.
            for (size_t at = 0; at < said.size(); at += 6) line.Write(said.substr(at, 6));
        }
        // Only 30 of the 300 lines say goodbye and wait for the end. The rest are dropped by the
        // destructor with whatever the server is still doing for them.
        if (i % 50 >= 5) continue;
        line.Write(Frame(Goodbye, true));
        EXPECT_TRUE(line.HasEnded()) << i;
    }
    EXPECT_EQ(Fetch(Http::Get(Here.Address() + "/nothing")).Code, 404);
}

TEST(ClosingLine, MayBeInTheMiddleOfAMessage) {
    std::vector<std::shared_ptr<WebLine>> lines;  // belong to the listener's thread
    std::atomic<int> ended = 0;
    // The callbacks refer to lines and ended, which are declared first and so outlive the
    // listener.
    HttpListener listener(
        0, [](WebRequest&) { return WebReply(); },
        [&](WebRequest&, const std::shared_ptr<WebLine>& line) {
            line->Ended = [&] { ++ended; };
            lines.push_back(line);
            return true;
        });
    listener.Every(0.001, [&] {
        // The list is emptied before the first Close, so no line is closed twice and nothing
        // changes the list while it is walked.
        for (const auto& line : std::exchange(lines, {})) line->Close();
    });
    const std::string said = Frame(Binary, true, "whole") + Frame(Binary, false, "part") + Frame(Ping, true) +
                             Frame(Rest, true, std::string(200, 'x')) + Frame(Binary, true);
    constexpr int Lines = 200;
    for (int i = 0; i < Lines; ++i) {
        RawLine line(listener.Address(), "/");
        // The cut moves on by one byte each time, through headers, masks and contents. The text is
        // 241 bytes long, so 200 turns do not wrap round. The growing pause, up to 1990
        // microseconds, shifts the moment at which Close strikes.
        const size_t part = static_cast<size_t>(i) % said.size();
        line.Write(said.substr(0, part));
        std::this_thread::sleep_for(std::chrono::microseconds(i * 10));
        line.Write(said.substr(part) + Frame(Goodbye, true));
        EXPECT_TRUE(line.HasEnded()) << i;
    }
    // The count must come to exactly 200; a line whose end was told twice would push it beyond.
    WaitUntil([&] { return ended == Lines; });
    EXPECT_EQ(ended, Lines);
    listener.Stop();
}

TEST(DeafListener, IsHungUpOnBeforeHisAnswersFillTheMemory) {
    std::atomic<int> echoed = 0;
    std::atomic<bool> hasEnded = false;
    HttpListener echo(
        0, [](WebRequest&) { return WebReply(); },
        [&](WebRequest&, const std::shared_ptr<WebLine>& line) {
            // The line owns this function. A shared pointer captured in it would make the line own
            // itself, and it would stay alive for good.
            line->Received = [&, line = std::weak_ptr(line)](const std::string& message) {
                ++echoed;
                line.lock()->Send(message);
            };
            line->Ended = [&] { hasEnded = true; };
            return true;
        });
    RawLine line(echo.Address(), "/");
    const std::string message = Frame(Binary, true, std::string(60000, 'x'));
    // Up to 60 MB are sent and not one answer is read. Writing fails once the server hangs up,
    // which ends the loop early.
    for (int i = 0; i < 1000 && line.Write(message); ++i) continue;
    WaitUntil([&] { return hasEnded.load(); });
    EXPECT_TRUE(hasEnded);
    // Fewer than 300 echoes of 60000 bytes are less than 18 MB.
    EXPECT_LT(echoed, 300) << "the system's own buffers take some megabytes";
}

}  // namespace
}  // namespace GameServer
