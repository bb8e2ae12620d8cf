#include "Engine/Data/WebSocket.h"

#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl/context.hpp>
#include <boost/asio/ssl/host_name_verification.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <deque>
#include <thread>

#include "Engine/Core/Frame.h"
#include "Engine/Data/WebAddress.h"

namespace Engine {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using Error = beast::error_code;
using PlainStream = websocket::stream<beast::tcp_stream>;
using SecureStream = websocket::stream<beast::ssl_stream<beast::tcp_stream>>;

constexpr auto Patience = std::chrono::seconds(15);
constexpr size_t LargestMessage = 1 << 20;

class Line;

// What the main thread knows of a line. It never crosses to the network thread, because tasks may hang on it.
struct Known {
    WebSocket::Events Events;
    WebSocket::Status Status = WebSocket::Status::Connecting;
    std::shared_ptr<Line> Line;
};
// Never destroyed: at the end of the program nobody must be told that his line has ended.
std::map<uint64_t, Known>& AllKnown() {
    static auto& known = *new std::map<uint64_t, Known>;
    return known;
}

void TellOpened(uint64_t id) {
    auto found = AllKnown().find(id);
    if (found == AllKnown().end() || found->second.Status == WebSocket::Status::Closed) return;
    found->second.Status = WebSocket::Status::Open;
    if (auto opened = found->second.Events.Opened) opened();
}
void TellReceived(uint64_t id, const std::string& message) {
    auto found = AllKnown().find(id);
    if (found == AllKnown().end() || found->second.Status == WebSocket::Status::Closed) return;
    if (auto received = found->second.Events.Received) received(message);
}
void TellEnded(uint64_t id, const std::string& error) {
    auto node = AllKnown().extract(id);  // first: whoever is told may open the next one
    if (node && node.mapped().Events.Ended) node.mapped().Events.Ended(error);
}

// Begins with the first line and ends with the program.
class Network {
public:
    static asio::io_context& Context() {
        MainThread::IsCurrent();  // the queue must outlive the thread that fills it
        static Network network;
        return network._context;
    }

private:
    Network() : _thread([this] { _context.run(); }) {}
    ~Network() {
        _context.stop();
        _thread.join();
    }
    asio::io_context& _context = *new asio::io_context(1);  // lines that nobody has closed still refer to it
    asio::executor_work_guard<asio::io_context::executor_type> _stays{_context.get_executor()};
    std::thread _thread;
};

class Line : public std::enable_shared_from_this<Line> {
public:
    virtual ~Line() = default;
    virtual void Start(WebAddress address) = 0;
    virtual void Send(std::string message) = 0;
    virtual void Close() = 0;
};

template <class Stream>
class LineOver final : public Line {
public:
    template <class... Needed>
    explicit LineOver(uint64_t id, Needed&... needed) : _id(id), _stream(Network::Context(), needed...) {}

    void Start(WebAddress address) override {
        _address = std::move(address);
        _resolver.async_resolve(
            _address.Host, _address.Port,
            [self = shared_from_this(), this](Error error, const auto& found) { error ? End(error) : Connect(found); });
    }

    void Send(std::string message) override {
        _waiting.push_back(std::move(message));
        if (_waiting.size() == 1 && _isOpen) WriteNext();
    }

    void Close() override {
        _isClosing = true;
        if (!_isOpen) {  // whatever it waits for fails now
            _resolver.cancel();
            return Socket().close();
        }
        _stream.async_close(websocket::close_code::normal, Then([] {}));
    }

private:
    // The next step, unless this one has failed.
    template <class Next>
    auto Then(Next next) {
        return [self = shared_from_this(), this, next](Error error, const auto&...) { error ? End(error) : next(); };
    }
    beast::tcp_stream& Socket() { return beast::get_lowest_layer(_stream); }

    void Connect(const asio::ip::tcp::resolver::results_type& found) {
        Socket().expires_after(Patience);
        Socket().async_connect(found, Then([this] {
                                   Socket().socket().set_option(asio::ip::tcp::no_delay(true));
                                   if constexpr (std::is_same_v<Stream, SecureStream>)
                                       Encrypt();
                                   else
                                       Greet();
                               }));
    }
    void Encrypt() {
        auto& secure = _stream.next_layer();
        SSL_set_tlsext_host_name(secure.native_handle(), _address.Host.c_str());
        secure.set_verify_callback(asio::ssl::host_name_verification(_address.Host));
        secure.async_handshake(asio::ssl::stream_base::client, Then([this] { Greet(); }));
    }
    void Greet() {
        Socket().expires_never();  // the line has its own limits from here on
        _stream.set_option(websocket::stream_base::timeout{Patience, Patience, true});
        _stream.read_message_max(LargestMessage);
        _stream.binary(true);
        _stream.async_handshake(_address.Host, _address.Target, Then([this] {
                                    _isOpen = true;
                                    MainThread::Run([id = _id] { TellOpened(id); });
                                    if (!_waiting.empty()) WriteNext();
                                    ReadNext();
                                }));
    }

    void ReadNext() {
        _stream.async_read(_read, Then([this] {
                               auto message = std::make_shared<std::string>(beast::buffers_to_string(_read.data()));
                               _read.clear();
                               MainThread::Run([id = _id, message] { TellReceived(id, *message); });
                               ReadNext();
                           }));
    }
    void WriteNext() {
        _stream.async_write(asio::buffer(_waiting.front()), Then([this] {
                                _waiting.pop_front();
                                if (!_waiting.empty()) WriteNext();
                            }));
    }

    void End(Error error) {
        if (std::exchange(_isOver, true)) return;
        _isOpen = false;
        Socket().close();
        std::string reason = _isClosing || error == websocket::error::closed || _stream.reason() ? "" : error.message();
        MainThread::Run([id = _id, reason] { TellEnded(id, reason); });
    }

    const uint64_t _id;
    WebAddress _address;
    asio::ip::tcp::resolver _resolver{Network::Context()};
    Stream _stream;
    beast::flat_buffer _read;
    std::deque<std::string> _waiting;  // the first one is on its way
    bool _isOpen = false, _isClosing = false, _isOver = false;
};

asio::ssl::context& Certificates() {
    static asio::ssl::context& trusted = *[] {
        auto* context = new asio::ssl::context(asio::ssl::context::tls_client);
        context->set_default_verify_paths();
        context->set_verify_mode(asio::ssl::verify_peer);
        return context;
    }();
    return trusted;
}

// Nothing when it must not be opened.
std::shared_ptr<Line> MakeLine(uint64_t id, const WebAddress& address) {
    if (address.Scheme == "wss") return std::make_shared<LineOver<SecureStream>>(id, Certificates());
    if (address.Scheme == "ws" && address.IsThisComputer()) return std::make_shared<LineOver<PlainStream>>(id);
    return nullptr;
}

}  // namespace

void WebSocket::Open(const std::string& url, Events events) {
    Forget();
    static uint64_t last = 0;
    _id = ++last;
    WebAddress address = WebAddress::Parse(url).value_or(WebAddress());
    std::shared_ptr<Line> line = MakeLine(_id, address);
    AllKnown()[_id] = {std::move(events), Status::Connecting, line};
    if (!line) return MainThread::Run([id = _id] { TellEnded(id, "only wss leads to another computer"); });
    if (address.Port.empty()) address.Port = address.Scheme == "wss" ? "443" : "80";
    asio::post(Network::Context(), [line, address] { line->Start(address); });
}

void WebSocket::Send(std::string message) {
    if (GetStatus() != Status::Open) return;
    asio::post(Network::Context(), [line = AllKnown()[_id].Line, message = std::move(message)]() mutable {
        line->Send(std::move(message));
    });
}

void WebSocket::Close() {
    auto found = AllKnown().find(_id);
    if (found == AllKnown().end() || found->second.Status == Status::Closed) return;
    found->second.Status = Status::Closed;
    if (found->second.Line) asio::post(Network::Context(), [line = found->second.Line] { line->Close(); });
}

void WebSocket::Forget() {
    Close();
    AllKnown().erase(_id);
}

WebSocket::Status WebSocket::GetStatus() const {
    auto found = AllKnown().find(_id);
    return found == AllKnown().end() ? Status::Closed : found->second.Status;
}

}  // namespace Engine
