// How the online services bear many players: each asks once a second, as the game does in the town, for a quarter of a
// minute. The frames of the one who waits for all their answers are measured too, because no game may ever stand still
// for the network.
//
//     PlayOnline [players, 1000]
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "Engine/Core/Frame.h"
#include "Engine/Data/Http.h"
#include "Game/Backend/Accounts.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/Leaderboard.h"
#include "Game/Server/DataModels/Mail.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "GameServer/Server.h"

using namespace Game;
using Stopwatch = std::chrono::steady_clock;

namespace {

constexpr int Seconds = 15;
constexpr double Promised = 20;  // milliseconds, for 99 of 100 answers

double Milliseconds(Stopwatch::duration time) {
    return std::chrono::duration<double, std::milli>(time).count();
}

struct Player {
    std::string Id, Ticket;
};

class Crowd {
public:
    Crowd(std::string address, int count) : _address(std::move(address)), _players(static_cast<size_t>(count)) {
        for (size_t i = 0; i < _players.size(); ++i) {
            LoginRequest login{.Token = "phone " + std::to_string(i), .CreateAccount = true};
            Ask(_players[i], AccountApi::Login.Path, ToJsonText(login), [this, i](const std::string& answer) {
                HttpResponse envelope;
                FromJsonText(answer, envelope);
                _players[i] = {envelope.Data["playerId"].AsText(), envelope.Data["sessionTicket"].AsText()};
            });
            if (i % 20 == 0) Rest();
        }
        while (_waiting > 0) Rest();
        Answers.clear();
        LongestFrame = 0;
    }

    void Play() {
        auto begin = Stopwatch::now();
        for (size_t asked = 0; asked < _players.size() * Seconds;) {
            double due = Milliseconds(Stopwatch::now() - begin) / 1000 * static_cast<double>(_players.size());
            for (; static_cast<double>(asked) < due; ++asked) AskSomething(_players[asked % _players.size()], asked);
            Rest();
        }
        while (_waiting > 0) Rest();
    }

    std::vector<double> Answers;  // how many milliseconds each took
    int Failures = 0;
    double LongestFrame = 0;

private:
    void AskSomething(const Player& player, size_t turn) {
        auto ask = [&](const auto& operation, auto request) {
            request.UserId = player.Id;
            Ask(player, operation.Path, ToJsonText(request, FieldNames::Wire), {});
        };
        switch ((turn + turn / _players.size()) % 5) {
            case 0:
                return ask(ServerHttpApi::GetInGameEvents, GetInGameEventRequest{.QueryEvents = {{"smiley_rank", -1}}});
            case 1: return ask(ServerHttpApi::GetMails, GetMailsRequest{});
            case 2: {
                UpdateBackendStatisticsRequest results;
                results.Statistics = {{StatisticNames::Stars, static_cast<int>(turn % 50)}};
                return ask(ServerHttpApi::UpdateBackendStatistics, results);
            }
            case 3: {
                UpdateUserDataRequest looks;
                looks.Data = {{"dressUps", R"([{"id":28001001},{"id":28002001}])"}};
                return ask(ServerHttpApi::UpdateUserData, looks);
            }
            case 4: {
                GetLeaderboardRequest leaders;
                leaders.StatisticName = StatisticNames::Stars;
                leaders.MaxResultsCount = 100;
                return ask(ServerHttpApi::GetLeaderboard, leaders);
            }
        }
    }

    void Ask(const Player& player, std::string_view path, std::string body,
             std::function<void(const std::string&)> next) {
        HttpRequest request = Http::PostJson(_address + std::string(path), std::move(body));
        request.Headers.push_back("X-Session: " + player.Ticket);
        ++_waiting;
        Http::Send(std::move(request), [this, next, begin = Stopwatch::now()](const HttpReply& reply) {
            --_waiting;
            Answers.push_back(Milliseconds(Stopwatch::now() - begin));
            if (!reply.IsDone()) ++Failures;
            if (next) next(reply.Body);
        });
    }

    void Rest() {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        auto begin = Stopwatch::now();
        Frame::Step(0.001);
        LongestFrame = std::max(LongestFrame, Milliseconds(Stopwatch::now() - begin));
    }

    std::string _address;
    std::vector<Player> _players;
    int _waiting = 0;
};

}  // namespace

int main(int count, char** arguments) {
    int players = count > 1 ? std::atoi(arguments[1]) : 1000;
    std::string folder = std::filesystem::temp_directory_path() / ("play-online-" + std::to_string(getpid()));
    {
        GameServer::Server server(folder);
        Crowd crowd(server.Address(), players);
        crowd.Play();
        std::ranges::sort(crowd.Answers);
        auto within = [&](double part) {
            return crowd.Answers[static_cast<size_t>(part * static_cast<double>(crowd.Answers.size() - 1))];
        };
        std::printf(
            "Online: %d players with a request a second each: half of the answers within %.1f ms, 99 of 100 within "
            "%.1f ms%s; %d failed; longest frame %.1f ms\n",
            players, within(0.5), within(0.99), within(0.99) > Promised ? " (20 are promised)" : "", crowd.Failures,
            crowd.LongestFrame);
    }
    std::filesystem::remove_all(folder);
    return 0;
}
