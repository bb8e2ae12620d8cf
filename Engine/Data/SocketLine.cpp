/*
 * Runs the client's end of a WebSocket on a thread of its own, over a connection that curl opens.
 * That thread connects, greets the server and then exchanges frames until a goodbye or an error,
 * and it hands its news to the main thread as queued functions. Bytes wait in _leaving until the
 * socket takes them and in _arrived until they make a whole frame. Callers from outside touch just
 * the locked _orders, two atomic flags and a pipe that wakes the thread.
 */
#include "Engine/Data/SocketLine.h"

#include <curl/curl.h>
#include <fcntl.h>
#include <openssl/evp.h>
#include <poll.h>
#include <unistd.h>

#include <atomic>
#include <stdexcept>
#include <thread>

#include "Engine/Core/Frame.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/NetworkThread.h"
#include "Engine/Data/Utf8.h"

namespace Engine {
namespace {

constexpr long ConnectMilliseconds = 15000;
constexpr std::chrono::seconds Silence(10);   // after which we ask whether the other side is still there
// Counted from the last bytes heard and not from the question, so a ping has about 15 seconds to
// be answered.
constexpr std::chrono::seconds Patience(25);  // with one that doesn't answer
// The first limit, 1048576 bytes, holds for a single piece and again for the joined pieces of a
// message.
constexpr size_t LargestMessage = 1 << 20, LargestGreeting = 1 << 14;

// The protocol's own numbers. Those from 8 on are control frames, which may come between the
// pieces of a message; Talk relies on this order when it compares with Binary.
enum Kind : uint8_t { Continued = 0, Text = 1, Binary = 2, Goodbye = 8, Ping = 9, Pong = 10 };

struct Piece {
    bool IsLast = false;
    uint8_t Kind = 0;
    std::string Content;
};

// A client hides what it sends behind a new mask each time, as the protocol wants it.
std::string Pack(uint8_t kind, std::string_view content) {
    // 0x80 marks the last piece: what we send is never split. A binary message begins with 0x82.
    std::string frame(1, static_cast<char>(0x80 | kind));
    size_t size = content.size();
    // Sizes below 126 fit into the second byte; 126 and 127 there announce 2 or 8 more bytes,
    // highest first. With the mask bit 0x80, 5 becomes 85 and 300 becomes FE 01 2C in hexadecimal.
    int bytes = size < 126 ? 0 : size < 65536 ? 2 : 8;
    frame += static_cast<char>(0x80 | (bytes == 0 ? size : bytes == 2 ? 126 : 127));
    while (bytes > 0) frame += static_cast<char>(size >> 8 * --bytes);
    std::string mask = RandomBytes(4);
    frame += mask;
    for (size_t i = 0; i < size; ++i) frame += static_cast<char>(content[i] ^ mask[i % 4]);
    return frame;
}

// Takes the first piece of a message out of what has arrived; nothing while it isn't complete.
std::optional<Piece> Unpack(std::string& arrived) {
    // Without the cast a char from 0x80 on could be negative and spoil the size put together
    // below.
    auto byte = [&](size_t at) { return static_cast<uint8_t>(arrived[at]); };
    if (arrived.size() < 2) return {};
    // A server must not mask its frames, and the three bits of 0x70 belong to extensions, for
    // which Greet doesn't ask.
    if (byte(1) & 0x80 || byte(0) & 0x70) throw std::runtime_error("the server speaks another protocol");
    size_t size = byte(1), head = 2;
    if (size >= 126) {
        // The bytes 82 7E 01 2C give a head of 4 and a size of 1 * 256 + 44 = 300.
        head = size == 126 ? 4 : 10;
        if (arrived.size() < head) return {};
        size = 0;
        for (size_t i = 2; i < head; ++i) size = size << 8 | byte(i);
    }
    // Comes before the wait for the content, so that a huge announced size is neither gathered nor
    // able to overflow head + size.
    if (size > LargestMessage) throw std::runtime_error("the message is too large");
    if (arrived.size() < head + size) return {};
    Piece piece{(byte(0) & 0x80) != 0, static_cast<uint8_t>(byte(0) & 0x0f), arrived.substr(head, size)};
    arrived.erase(0, head + size);
    return piece;
}

std::string Base64(std::string_view bytes) {
    // Room for 4 characters per 3 bytes begun, and for the zero that EVP_EncodeBlock appends: 16
    // bytes get 25, of which 24 are text.
    std::string text(bytes.size() / 3 * 4 + 5, '\0');
    int size = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                               reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()));
    text.resize(static_cast<size_t>(size));
    return text;
}

// How a server proves that it has understood the greeting.
std::string AnswerTo(const std::string& key) {
    // The fixed text is part of the WebSocket protocol. The SHA-1 of key and text has 20 bytes,
    // which is 28 characters in Base64.
    std::string text = key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(text.data(), text.size(), digest, &size, EVP_sha1(), nullptr);
    return Base64({reinterpret_cast<char*>(digest), size});
}

// One line on a thread of its own.
class Line final : public SocketLine {
public:
    Line(uint64_t id, WebAddress address) : _id(id), _address(std::move(address)) {
        if (pipe(_wake) != 0) throw std::runtime_error("there are too many open files");
        for (int end : _wake) {
            // Neither end may block: Exchange reads the pipe until it is empty, and Wake must not
            // hang on a full one.
            fcntl(end, F_SETFL, O_NONBLOCK);
            fcntl(end, F_SETFD, FD_CLOEXEC);
        }
        // Started last, when the pipe and the other members are ready for Run.
        _thread = std::thread([this] { Run(); });
    }
    ~Line() override {
        // The flag must be set before the wake-up, and the pipe may be closed only after the join,
        // since the thread still polls it. Run queues TellEnded in this case too.
        _isGivenUp = true;
        Wake();
        _thread.join();
        for (int end : _wake) close(end);
    }
    Line(const Line&) = delete;
    Line& operator=(const Line&) = delete;

    void Send(std::string message) override {
        {
            std::lock_guard lock(_lock);
            // Frames gather here even before the line is open; Talk fetches them once the greeting
            // is done.
            _orders += Pack(Binary, message);
        }
        Wake();
    }
    void Close() override {
        // While curl is still connecting, this breaks off the attempt; later it makes Talk say
        // goodbye.
        _isClosing = true;
        Wake();
    }

private:
    // When the pipe is full the write fails, which does no harm: the bytes in it wake the thread
    // anyway.
    void Wake() { [[maybe_unused]] ssize_t ignored = write(_wake[1], "!", 1); }

    void Run() {
        SurviveBrokenPipes();
        std::string error;
        try {
            Connect();
            Greet();
            // The queued function may run after the line is destroyed, so it takes a copy of the
            // id and not this.
            MainThread::Run([id = _id] { TellOpened(id); });
            Talk();
        } catch (const std::exception& problem) {
            // After Close a failure is an expected end, and TellEnded gets an empty error as it
            // does after a regular goodbye.
            if (!_isClosing) error = problem.what();
        }
        curl_easy_cleanup(_curl);
        MainThread::Run([id = _id, error] { TellEnded(id, error); });
    }

    // The way there, its encryption and the server's certificate are curl's business.
    void Connect() {
        char reason[CURL_ERROR_SIZE] = {};
        std::string url = (_address.Scheme == "wss" ? "https://" : "http://") + _address.Host;
        if (!_address.Port.empty()) url += ":" + _address.Port;
        curl_easy_setopt(_curl, CURLOPT_URL, url.c_str());
        // curl stops once the connection stands, with encryption for https, and leaves the rest to
        // curl_easy_send and curl_easy_recv.
        curl_easy_setopt(_curl, CURLOPT_CONNECT_ONLY, 1L);
        // Otherwise curl and the server might agree on HTTP/2, which has no such Upgrade greeting.
        curl_easy_setopt(_curl, CURLOPT_HTTP_VERSION, CURL_HTTP_VERSION_1_1);
        // Asks a proxy for a tunnel even without encryption, so that the greeting reaches the
        // server itself.
        curl_easy_setopt(_curl, CURLOPT_HTTPPROXYTUNNEL, 1L);
        if (_address.IsThisComputer()) curl_easy_setopt(_curl, CURLOPT_NOPROXY, "*");
        curl_easy_setopt(_curl, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(_curl, CURLOPT_CONNECTTIMEOUT_MS, ConnectMilliseconds);
        curl_easy_setopt(_curl, CURLOPT_ERRORBUFFER, reason);
        // Despite its name this switches the progress function on; without it curl wouldn't call
        // IsNoLongerWanted.
        curl_easy_setopt(_curl, CURLOPT_NOPROGRESS, 0L);
        curl_easy_setopt(_curl, CURLOPT_XFERINFODATA, this);
        curl_easy_setopt(_curl, CURLOPT_XFERINFOFUNCTION, &Line::IsNoLongerWanted);
        CURLcode result = curl_easy_perform(_curl);
        // The handle outlives reason, which is on this function's stack.
        curl_easy_setopt(_curl, CURLOPT_ERRORBUFFER, nullptr);
        if (result != CURLE_OK) throw std::runtime_error(*reason ? reason : curl_easy_strerror(result));
        curl_easy_getinfo(_curl, CURLINFO_ACTIVESOCKET, &_socket);
        // The time spent on connecting must not count as the server's silence.
        _lastHeard = std::chrono::steady_clock::now();
    }
    static int IsNoLongerWanted(void* self, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
        // Anything but 0 makes curl_easy_perform give up with an error.
        return static_cast<Line*>(self)->_isClosing || static_cast<Line*>(self)->_isGivenUp;
    }

    void Greet() {
        std::string key = Base64(RandomBytes(16));
        _leaving =
            "GET " + _address.Target + " HTTP/1.1\r\nHost: " + _address.Host +
            (_address.Port.empty() ? "" : ":" + _address.Port) +
            "\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Version: 13\r\nSec-WebSocket-Key: " + key +
            "\r\n\r\n";
        size_t end;
        while ((end = _arrived.find("\r\n\r\n")) == std::string::npos) {
            if (_isClosing || _arrived.size() > LargestGreeting) throw std::runtime_error("the server doesn't answer");
            Exchange();
        }
        // Keeps the line end of the last field, so that each search in the loop below finds one
        // and the loop stops at the end of head.
        std::string head = _arrived.substr(0, end + 2);
        // What follows the empty line is already frames and stays for Talk.
        _arrived.erase(0, end + 4);
        bool isProven = false;
        for (size_t line = 0; line < head.size(); line = head.find("\r\n", line) + 2) {
            constexpr std::string_view Name = "Sec-WebSocket-Accept:";
            std::string_view field = std::string_view(head).substr(line, head.find("\r\n", line) - line);
            if (!SameIgnoringCase(field.substr(0, Name.size()), Name)) continue;
            // Skips the blanks after the colon. With nothing but blanks the search gives npos,
            // which min turns into the whole length.
            field.remove_prefix(std::min(field.find_first_not_of(' ', Name.size()), field.size()));
            isProven = field == AnswerTo(key);
        }
        // Both are needed: an ordinary web server may answer, but without 101 and the right proof
        // it speaks no WebSocket.
        if (!head.starts_with("HTTP/1.1 101") || !isProven)
            throw std::runtime_error("the server has no such line: " + head.substr(0, head.find("\r\n")));
    }

    // Until one of the two has said goodbye.
    void Talk() {
        std::string message;  // of which more may follow
        bool hasSaidGoodbye = false;
        while (true) {
            // Unpacks before it waits, because Greet may have left whole frames in _arrived, and
            // poll would not tell of those.
            while (std::optional<Piece> piece = Unpack(_arrived)) {
                if (piece->Kind == Ping) _leaving += Pack(Pong, piece->Content);
                if (piece->Kind == Goodbye) {
                    // If ours went out first, this one is the answer to it and needs none.
                    if (!hasSaidGoodbye) _leaving += Pack(Goodbye, piece->Content);
                    return Flush();
                }
                // Control frames leave the half-gathered message alone. A pong needs no work,
                // since Exchange has noted that something was heard.
                if (piece->Kind > Binary) continue;
                message += piece->Content;
                if (message.size() > LargestMessage) throw std::runtime_error("the message is too large");
                // "Hel" without the last mark and then "lo" with it become one message, "Hello".
                if (!piece->IsLast) continue;
                auto whole = std::make_shared<std::string>(std::exchange(message, {}));
                MainThread::Run([id = _id, whole] { TellReceived(id, *whole); });
            }
            {
                // Held just for the exchange, so that Send doesn't wait for the network.
                std::lock_guard lock(_lock);
                _leaving += std::exchange(_orders, {});
            }
            // The two bytes are 1000, highest first, the protocol's code for a normal end. The
            // loop then goes on until the server's goodbye arrives or Exchange throws.
            if (_isClosing && !std::exchange(hasSaidGoodbye, true)) _leaving += Pack(Goodbye, "\x03\xe8");
            Exchange();
        }
    }

    // Sends and receives what is possible now, or waits for something to do.
    void Exchange() {
        Flush();
        char bytes[4096];
        size_t count = 0;
        // Tried before poll, since decrypted bytes may wait inside curl's encryption layer where
        // poll can't see them.
        CURLcode result = curl_easy_recv(_curl, bytes, sizeof(bytes), &count);
        auto now = std::chrono::steady_clock::now();
        if (result == CURLE_OK && count > 0) {
            _arrived.append(bytes, count);
            _lastHeard = now;
            _hasAsked = false;
            return;
        }
        // Success with 0 bytes means that the other side has closed the connection.
        if (result != CURLE_AGAIN) throw std::runtime_error("the server has hung up");
        if (now - _lastHeard > Patience) throw std::runtime_error("the server is silent");
        if (now - _lastHeard > Silence && !std::exchange(_hasAsked, true)) _leaving += Pack(Ping, "");
        if (_isGivenUp) throw std::runtime_error("nobody needs the line any more");
        // Asks for POLLOUT only when something is left to send; a socket is writable nearly all
        // the time, and poll would return at once again and again.
        pollfd waits[] = {{_socket, static_cast<short>(_leaving.empty() ? POLLIN : POLLIN | POLLOUT), 0},
                          {_wake[0], POLLIN, 0}};
        // Wakes at least once a second to check the silence. A Wake that came before this call
        // isn't lost, as its byte is still in the pipe; the loop after it empties the pipe, or
        // poll would never wait again.
        poll(waits, 2, 1000);
        while (read(_wake[0], bytes, sizeof(bytes)) > 0) continue;
    }
    void Flush() {
        while (!_leaving.empty()) {
            size_t count = 0;
            CURLcode result = curl_easy_send(_curl, _leaving.data(), _leaving.size(), &count);
            // The socket is full; the rest stays in _leaving for the next Exchange.
            if (result == CURLE_AGAIN) return;
            if (result != CURLE_OK) throw std::runtime_error(curl_easy_strerror(result));
            _leaving.erase(0, count);
        }
    }

    const uint64_t _id;
    const WebAddress _address;
    CURL* _curl = curl_easy_init();
    curl_socket_t _socket = CURL_SOCKET_BAD;
    // Used by the line's own thread alone, hence without the lock.
    std::string _arrived, _leaving;
    std::chrono::steady_clock::time_point _lastHeard = std::chrono::steady_clock::now();
    bool _hasAsked = false;

    std::atomic<bool> _isClosing = false, _isGivenUp = false;
    std::mutex _lock;
    std::string _orders;  // frames from the main thread
    int _wake[2] = {-1, -1};
    std::thread _thread;
};

}  // namespace

// Returns while the thread is still connecting; a server that can't be reached is told through
// TellEnded and not thrown here.
std::unique_ptr<SocketLine> SocketLine::Open(uint64_t id, const WebAddress& address) {
    return std::make_unique<Line>(id, address);
}

}  // namespace Engine
