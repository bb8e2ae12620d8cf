/*
 * Serves HTTP and WebSockets on the loopback address with Boost.Asio and Beast, on one thread that
 * runs Network's Context. Network accepts a socket and gives it to a Connection, which reads a
 * request, writes what Answer returns and reads again. An upgrade moves the socket into a
 * LastingLine instead, if Welcome agrees. Pending handlers hold a shared pointer to their object,
 * so a Connection that starts no further operation is destroyed and its socket closes.
 */
#include "GameServer/HttpListener.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>

namespace GameServer {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using Tcp = asio::ip::tcp;

namespace {

constexpr auto Patience = std::chrono::seconds(30);  // with a peer that says nothing

class LastingLine : public WebLine, public std::enable_shared_from_this<LastingLine> {
public:
    explicit LastingLine(beast::tcp_stream&& stream) : _stream(std::move(stream)) {}

    template <class Greeting>
    void Accept(const Greeting& greeting) {
        // The limits are for the handshake and for silence. With pings on, a quiet peer is asked
        // after 15 seconds, and his answer keeps the line.
        _stream.set_option(websocket::stream_base::timeout{Patience, Patience, true});
        _stream.read_message_max(LargestMessage);
        _stream.binary(true);
        _stream.async_accept(greeting, [self = shared_from_this()](beast::error_code error) {
            if (error) return self->End();
            self->_isOpen = true;
            if (!self->_isClosing) self->Read();
            self->Write();
        });
    }

    // Size 1 after the push means that no write is under way, so this call starts one; otherwise
    // Write's handler goes on with the queue, since Beast allows one write at a time. The new
    // bytes count before the check: a single message above 1 MiB ends the line, as does one that
    // finds 1000 waiting.
    void Send(std::string message) override {
        if (_isOver || _isClosing) return;
        _waitingBytes += message.size();
        if (_waiting.size() == LongestQueue || _waitingBytes > LargestQueue) return End();  // he doesn't listen
        _waiting.push_back(std::move(message));
        if (_waiting.size() == 1) Write();
    }
    // While messages wait, Write's handler comes to the closing by itself after the last one.
    // During the handshake Write returns at once, and Accept's handler calls it again.
    void Close() override {
        if (!std::exchange(_isClosing, true) && _waiting.empty()) Write();
    }

private:
    static constexpr size_t LargestMessage = 1 << 16, LongestQueue = 1000, LargestQueue = 1 << 20;

    // Closing reads by itself until the other side has hung up, too; a second reader would break it.
    void Read() {
        _stream.async_read(_read, [self = shared_from_this()](beast::error_code error, size_t) {
            if (error) return self->End();
            std::string message = beast::buffers_to_string(self->_read.data());
            self->_read.clear();
            // A copy is called, since the callback may lead to End, which empties Received while
            // it still runs.
            if (auto received = self->Received; received && !self->_isClosing) received(message);
            if (!self->_isClosing && !self->_isOver) self->Read();
        });
    }
    void Write() {
        if (!_isOpen || _isOver) return;
        if (_waiting.empty()) {
            if (_isClosing)
                _stream.async_close(websocket::close_code::normal, [self = shared_from_this()](auto) { self->End(); });
            return;
        }
        // The buffer only points at the first message. A deque's push_back leaves it in place, and
        // it may be popped only once the write is done.
        _stream.async_write(asio::buffer(_waiting.front()),
                            [self = shared_from_this()](beast::error_code error, size_t) {
                                if (error) return self->End();
                                self->_waitingBytes -= self->_waiting.front().size();
                                self->_waiting.pop_front();
                                self->Write();
                            });
    }
    // Several pending operations can fail, so the flag lets Ended run once. Both callbacks are
    // dropped, because what they hold may hold this line in turn.
    void End() {
        if (std::exchange(_isOver, true)) return;
        beast::get_lowest_layer(_stream).close();
        if (auto ended = std::exchange(Ended, {})) ended();
        Received = {};
    }

    websocket::stream<beast::tcp_stream, false> _stream;  // nothing is packed: messages are short
    beast::flat_buffer _read;
    std::deque<std::string> _waiting;  // the first one is on its way
    size_t _waitingBytes = 0;
    bool _isOpen = false, _isClosing = false, _isOver = false;
};

// One line to a client, for as many requests as he sends.
class Connection : public std::enable_shared_from_this<Connection> {
public:
    Connection(Tcp::socket socket, const HttpListener::Answer& answer, const HttpListener::Welcome& welcome)
        : _stream(std::move(socket)), _answer(answer), _welcome(welcome) {}

    // A parser serves one message, hence a new one each time; _buffer stays, as it may already
    // hold the start of the next request. The deadline also covers the writing of the reply.
    void Read() {
        _parser.emplace();
        _parser->body_limit(HttpListener::LargestBody);
        _stream.expires_after(Patience);
        http::async_read(_stream, _buffer, *_parser, [self = shared_from_this()](beast::error_code error, size_t) {
            if (!error) self->Write();
        });
    }

private:
    void Write() {
        auto& message = _parser->get();
        std::string target(message.target());
        // For "/a?b=1" this is 2, which gives the path "/a" and the query "b=1". Without a
        // question mark both bounds shrink to the size, since substr throws beyond it.
        size_t question = std::min(target.find('?'), target.size());
        WebRequest request{.Method = std::string(message.method_string()),
                           .Path = target.substr(0, question),
                           .Query = target.substr(std::min(question + 1, target.size())),
                           .Session = std::string(message["X-Session"]),
                           .Id = std::string(message["X-Request"]),
                           .Languages = std::string(message[http::field::accept_language]),
                           .Body = std::move(message.body())};
        if (websocket::is_upgrade(message)) {
            // tcp_stream's own deadline must be off before the WebSocket stream sets its timeouts,
            // or the two would interfere.
            _stream.expires_never();  // the line has its own limits
            auto line = std::make_shared<LastingLine>(std::move(_stream));
            if (_welcome(request, line)) line->Accept(message);
            return;
        }
        WebReply reply = _answer(request);
        _response = {static_cast<http::status>(reply.Code), message.version()};
        _response.set(http::field::content_type, reply.Type);
        _response.keep_alive(message.keep_alive());
        _response.body() = std::move(reply.Body);
        _response.prepare_payload();
        http::async_write(_stream, _response, [self = shared_from_this()](beast::error_code error, size_t) {
            if (!error && self->_response.keep_alive()) self->Read();
        });
    }

    beast::tcp_stream _stream;
    beast::flat_buffer _buffer;
    std::optional<http::request_parser<http::string_body>> _parser;
    http::response<http::string_body> _response;
    const HttpListener::Answer& _answer;
    const HttpListener::Welcome& _welcome;
};

}  // namespace

struct HttpListener::Network {
    // Declared first and so destroyed last, since the acceptor and the timer depend on it.
    asio::io_context Context{1};
    Tcp::acceptor Acceptor;
    asio::steady_timer Pause{Context};
    Answer Answers;
    Welcome Welcomes;

    Network(uint16_t port, Answer answer, Welcome welcome)
        : Acceptor(Context, {asio::ip::address_v4::loopback(), port}),
          Answers(std::move(answer)),
          Welcomes(std::move(welcome)) {}

    void Accept() {
        Acceptor.async_accept([this](beast::error_code error, Tcp::socket socket) {
            if (error) return AcceptLater();
            std::make_shared<Connection>(std::move(socket), Answers, Welcomes)->Read();
            Accept();
        });
    }
    // Without a handle left it would fail again at once, until somebody hangs up.
    void AcceptLater() {
        Pause.expires_after(std::chrono::milliseconds(200));
        Pause.async_wait([this](beast::error_code error) {
            if (!error) Accept();
        });
    }
    // The next wait begins when act has returned: with 5 seconds and an act that takes 2, it
    // starts every 7. The handler's copy of the pointer keeps the timer alive.
    void Repeat(std::shared_ptr<asio::steady_timer> timer, double seconds, std::function<void()> act) {
        timer->expires_after(std::chrono::milliseconds(static_cast<int64_t>(seconds * 1000)));
        timer->async_wait([this, timer, seconds, act](beast::error_code error) {
            if (error) return;
            act();
            Repeat(timer, seconds, act);
        });
    }
};

// Accept comes before the thread, since run returns at once when it has nothing to wait for. A
// port that can't be bound throws, and Start in Main.cpp then tries port 0.
HttpListener::HttpListener(uint16_t port, Answer answer, Welcome welcome)
    : _network(std::make_unique<Network>(port, std::move(answer), std::move(welcome))),
      _port(_network->Acceptor.local_endpoint().port()) {
    _network->Accept();
    _thread = std::thread([this] { _network->Context.run(); });
}

HttpListener::~HttpListener() {
    Stop();
}
// The listener's own thread must not call this, as it can't join itself. A second call, such as
// the destructor's, finds nothing to join.
void HttpListener::Stop() {
    _network->Context.stop();
    if (_thread.joinable()) _thread.join();
}

// Posting it lets another thread call this while only the listener's thread touches the timer. The
// first run comes after the interval, not at once.
void HttpListener::Every(double seconds, std::function<void()> act) {
    asio::post(_network->Context, [this, seconds, act = std::move(act)] {
        _network->Repeat(std::make_shared<asio::steady_timer>(_network->Context), seconds, act);
    });
}

}  // namespace GameServer
