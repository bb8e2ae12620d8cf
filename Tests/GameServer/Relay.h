// Stands between a game and its server, counts the answers, and ends the game at the chosen one. It can also be as bad as
// a phone's network.
#pragma once

#include <arpa/inet.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <csignal>
#include <deque>
#include <string>
#include <thread>
#include <vector>

namespace GameServer {

// One thread does all the forwarding and alone touches the lines. The test's thread steers it only
// through atomic values, so no lock is needed.
class Relay {
public:
    explicit Relay(uint16_t server) : _server(server), _listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
        // Port 0 lets the system choose a free one, which getsockname reads back. The thread
        // starts last, when the listener and _port are ready.
        sockaddr_in place = Here(0);
        socklen_t size = sizeof(place);
        bind(_listener, reinterpret_cast<sockaddr*>(&place), size);
        listen(_listener, 16);
        getsockname(_listener, reinterpret_cast<sockaddr*>(&place), &size);
        _port = ntohs(place.sin_port);
        _thread = std::thread([this] { Run(); });
    }
    ~Relay() {
        // The thread looks at this after each poll, so joining takes a few milliseconds. The
        // listener is closed only when nobody polls it any more.
        _isOver = true;
        _thread.join();
        close(_listener);
    }
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(_port); }
    // The server has done everything by then; whether the game still hears of it is to be chosen.
    void KillAt(int answer, pid_t game, bool isHeard) {
        // The count is stored last because it arms the trap: by then the relay must already know
        // whom to end and how. An answer of 1 means the very next one.
        _isHeard = isHeard;
        _game = game;
        _left = answer;
    }

    std::atomic<int> Delay = 0;         // milliseconds, each way
    std::atomic<bool> IsTunnel = false;  // nothing comes through until it is over
    void Cut() { _isCut = true; }        // all lines, now

private:
    using Clock = std::chrono::steady_clock;
    struct Parcel {
        Clock::time_point Due;
        std::string Bytes;
    };
    // The two ends of one connection, with what still waits for each. When either end fails, both
    // are closed.
    struct Line {
        int Game, Server;
        std::deque<Parcel> ToGame = {}, ToServer = {};
    };
    static sockaddr_in Here(uint16_t port) {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_port = htons(port);
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        return place;
    }
    void Run() {
        while (!_isOver) {
            std::vector<pollfd> watched{{_listener, POLLIN, 0}};
            for (const Line& line : _lines) {
                watched.push_back({line.Game, POLLIN, 0});
                watched.push_back({line.Server, POLLIN, 0});
            }
            // With a delay it wakes every 2 milliseconds, so that parcels leave close to their
            // time even if no new bytes arrive.
            poll(watched.data(), watched.size(), Delay > 0 ? 2 : 20);
            // Taking the flag and clearing it in one step makes a Cut end the present lines once.
            // Connections accepted afterwards live on.
            const bool isCut = _isCut.exchange(false);
            // Goes backwards, so that erasing a line doesn't shift those still to be visited away
            // from their places in watched.
            for (size_t i = _lines.size(); i-- > 0;) {
                Line& line = _lines[i];
                bool isThere = !isCut && (!watched[1 + i * 2].revents || Pass(line.Game, line.Server, line.ToServer, false)) &&
                               (!watched[2 + i * 2].revents || Pass(line.Server, line.Game, line.ToGame, true)) &&
                               Deliver(line.ToServer, line.Server) && Deliver(line.ToGame, line.Game);
                if (isThere) continue;
                close(line.Game);
                close(line.Server);
                _lines.erase(_lines.begin() + static_cast<std::ptrdiff_t>(i));
            }
            // Accepted only after the loop, since a new line has no places in this round's
            // watched.
            if (watched[0].revents) Accept();
        }
        for (const Line& line : _lines) {
            close(line.Game);
            close(line.Server);
        }
    }
    void Accept() {
        Line line{accept4(_listener, nullptr, nullptr, SOCK_CLOEXEC), socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)};
        sockaddr_in place = Here(_server);
        connect(line.Server, reinterpret_cast<sockaddr*>(&place), sizeof(place));
        _lines.push_back(line);
    }
    bool Deliver(std::deque<Parcel>& parcels, int to) {
        // Parcels leave strictly from the front, so the bytes keep their order. During a tunnel
        // they stay, however long they have been due.
        for (; !IsTunnel && !parcels.empty() && parcels.front().Due <= Clock::now(); parcels.pop_front())
            if (send(to, parcels.front().Bytes.data(), parcels.front().Bytes.size(), MSG_NOSIGNAL) <= 0) return false;
        return true;
    }
    bool Pass(int from, int to, std::deque<Parcel>& parcels, bool isAnswer) {
        char buffer[65536];
        ssize_t got = recv(from, buffer, sizeof(buffer), 0);
        if (got <= 0) return false;
        // While older parcels wait, new bytes must queue behind them even if the delay is over, or
        // they would overtake. Queued bytes return before the count below.
        if (Delay > 0 || IsTunnel || !parcels.empty()) {
            parcels.push_back({Clock::now() + std::chrono::milliseconds(Delay), {buffer, static_cast<size_t>(got)}});
            return true;
        }
        // Only a piece that starts like an HTTP answer lowers the count, so the further pieces of
        // a long body don't. With _left at 3, the third such piece brings it to 0.
        bool isLast =
            isAnswer && std::string_view(buffer, static_cast<size_t>(got)).starts_with("HTTP/") && --_left == 0;
        // An unheard answer ends the game before a single byte is passed on, though the server has
        // already done its work.
        if (isLast && !_isHeard) kill(_game, SIGKILL);
        // A send may take only part of the bytes, so it goes on from where the last one stopped.
        for (ssize_t sent = 0, step = 0; sent < got; sent += step)
            if ((step = send(to, buffer + sent, static_cast<size_t>(got - sent), MSG_NOSIGNAL)) <= 0) return isLast;
        if (isLast && _isHeard) {
            usleep(3000);  // it has arrived, and nothing more has come of it
            kill(_game, SIGKILL);
        }
        return true;
    }

    const uint16_t _server;
    const int _listener;
    uint16_t _port = 0;
    std::vector<Line> _lines;
    std::atomic<bool> _isOver = false, _isHeard = false, _isCut = false;
    std::atomic<pid_t> _game = 0;
    std::atomic<int> _left = 0;
    std::thread _thread;
};

}  // namespace GameServer
