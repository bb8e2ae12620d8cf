#include "GameServer/HttpListener.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>

namespace GameServer {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using Tcp = asio::ip::tcp;

namespace {

constexpr auto Patience = std::chrono::seconds(30);  // with a peer that says nothing

// One line to a client, for as many requests as he sends.
class Connection : public std::enable_shared_from_this<Connection> {
public:
    Connection(Tcp::socket socket, const HttpListener::Answer& answer) : _stream(std::move(socket)), _answer(answer) {}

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
        size_t question = std::min(target.find('?'), target.size());
        WebRequest request{.Method = std::string(message.method_string()),
                           .Path = target.substr(0, question),
                           .Query = target.substr(std::min(question + 1, target.size())),
                           .Session = std::string(message["X-Session"]),
                           .Body = std::move(message.body())};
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
};

}  // namespace

struct HttpListener::Network {
    asio::io_context Context{1};
    Tcp::acceptor Acceptor;
    Answer Answers;

    Network(uint16_t port, Answer answer)
        : Acceptor(Context, {asio::ip::address_v4::loopback(), port}), Answers(std::move(answer)) {}

    void Accept() {
        Acceptor.async_accept([this](beast::error_code error, Tcp::socket socket) {
            if (!error) std::make_shared<Connection>(std::move(socket), Answers)->Read();
            if (Acceptor.is_open()) Accept();
        });
    }
    void Repeat(std::shared_ptr<asio::steady_timer> timer, double seconds, std::function<void()> act) {
        timer->expires_after(std::chrono::milliseconds(static_cast<int64_t>(seconds * 1000)));
        timer->async_wait([this, timer, seconds, act](beast::error_code error) {
            if (error) return;
            act();
            Repeat(timer, seconds, act);
        });
    }
};

HttpListener::HttpListener(uint16_t port, Answer answer)
    : _network(std::make_unique<Network>(port, std::move(answer))), _port(_network->Acceptor.local_endpoint().port()) {
    _network->Accept();
    _thread = std::thread([this] { _network->Context.run(); });
}

HttpListener::~HttpListener() {
    _network->Context.stop();
    _thread.join();
}

void HttpListener::Every(double seconds, std::function<void()> act) {
    asio::post(_network->Context, [this, seconds, act = std::move(act)] {
        _network->Repeat(std::make_shared<asio::steady_timer>(_network->Context), seconds, act);
    });
}

}  // namespace GameServer
