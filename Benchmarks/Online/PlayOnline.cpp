// How the online services bear many players: each asks once a second, as the game does in the town, for a quarter of a
// minute. Then half as many sit in guilds of ten, where every fifth request is a message that all ten must hear. The
// frames of the one who waits for all their answers are measured too, because no game may ever stand still for the
// network.
//
//     PlayOnline [players, 1000]
#include <sys/resource.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "Engine/Core/Frame.h"
#include "Engine/Data/Http.h"
#include "Engine/Data/WebSocket.h"
#include "Game/Backend/Accounts.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/Leaderboard.h"
#include "Game/Server/DataModels/Mail.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/Server/DataModels/Team.h"
#include "Game/Server/DataModels/TeamMessage.h"
#include "GameServer/Server.h"

using namespace Game;
using Stopwatch = std::chrono::steady_clock;

namespace {

// With 1000 players, 15 seconds make about 15000 requests.
constexpr int Seconds = 15;
constexpr size_t GuildSize = 10;

double Milliseconds(Stopwatch::duration time) {
    return std::chrono::duration<double, std::milli>(time).count();
}

// The ticket from the login goes along with each later request and is the first thing sent over
// the chat.
struct Player {
    std::string Id, Ticket;
    int Guild = 0;
    std::unique_ptr<WebSocket> Chat = {};
    bool IsHere = false;
};

// Plays all its players from one thread. Requests go out through Ask, and Rest lets frames pass
// until the answers are in. The counters have no lock, so the code relies on callbacks running on
// the thread that calls Rest. Their callbacks hold this object, so it must outlive them.
class Crowd {
public:
    // The players are created at once and their number never changes, so references to them stay
    // valid in callbacks.
    Crowd(std::string address, int count) : _address(std::move(address)), _players(static_cast<size_t>(count)) {
        for (size_t i = 0; i < _players.size(); ++i) {
            LoginRequest login{.Token = "phone " + std::to_string(i), .CreateAccount = true};
            Ask(_players[i], AccountApi::Login.Path, ToJsonText(login), [this, i](const std::string& answer) {
                HttpResponse envelope;
                FromJsonText(answer, envelope);
                _players[i].Id = envelope.Data["playerId"].AsText();
                _players[i].Ticket = envelope.Data["sessionTicket"].AsText();
            });
            // A frame passes after the first login and then after every twentieth, so that they
            // don't all go out in one frame.
            if (i % 20 == 0) Rest();
        }
        while (_waiting > 0) Rest();
        // Logins are left out of the answer times and the longest frame, but their failures stay
        // counted.
        Answers.clear();
        LongestFrame = 0;
    }

    // Call this before Play. Its three rounds build on each other: teams are founded, then joined
    // by the id that the founder received, and then each player opens a chat.
    void SitDownInGuilds() {
        for (size_t i = 0; i < _players.size(); i += GuildSize) {
            CreateTeamRequest guild;
            guild.Name = "Table " + std::to_string(i / GuildSize);
            guild.Type = "Open";
            Ask(_players[i], ServerHttpApi::CreateTeam.Path, ToJsonText(guild, FieldNames::Wire),
                [this, i](const std::string& answer) {
                    HttpResponse envelope;
                    FromJsonText(answer, envelope);
                    _players[i].Guild = envelope.Data["teamLobby"]["teamProfile"]["teamId"].AsInt();
                });
        }
        while (_waiting > 0) Rest();
        for (size_t i = 0; i < _players.size(); ++i) {
            Player& player = _players[i];
            JoinTeamRequest join;
            // Rounds down to the founder: player 27 gets the guild of player 20. Founders, such as
            // 20 itself, are in already and don't ask to join.
            join.TeamId = player.Guild = _players[i / GuildSize * GuildSize].Guild;
            if (i % GuildSize != 0) Ask(player, ServerHttpApi::JoinTeam.Path, ToJsonText(join, FieldNames::Wire), {});
            if (i % 20 == 0) Rest();
        }
        while (_waiting > 0) Rest();
        for (Player& player : _players) {
            player.Chat = std::make_unique<WebSocket>();
            player.Chat->Open(
                "ws" + _address.substr(4) + "/chat?userId=" + player.Id,
                {.Opened =
                     [&player] {
                         player.Chat->Send(player.Ticket);
                         player.IsHere = true;
                     },
                 .Received =
                     [this](const std::string& frame) { Heard += frame.find("\"Hello ") != std::string::npos; }});
            while (!player.IsHere) Rest();
        }
        // At least 200 ms go by before the figures are cleared, so what the chats still cause in
        // these frames isn't measured.
        for (int i = 0; i < 200; ++i) Rest();
        Answers.clear();
        LongestFrame = 0;
        _areInGuilds = true;
    }

    // Requests follow the clock and don't wait for earlier answers. After 2.5 seconds 1000 players
    // should have asked 2500 times, so a long frame is followed by all the requests that fell due
    // in it.
    void Play() {
        auto begin = Stopwatch::now();
        for (size_t asked = 0; asked < _players.size() * Seconds;) {
            double due = Milliseconds(Stopwatch::now() - begin) / 1000 * static_cast<double>(_players.size());
            for (; static_cast<double>(asked) < due; ++asked) AskSomething(_players[asked % _players.size()], asked);
            Rest();
        }
        while (_waiting > 0) Rest();
        // Messages may arrive later than the answers to their senders. This waits for them through
        // at most 3000 rests, and not at all when nothing was said.
        for (int i = 0; i < 3000 && Heard < Said * static_cast<int>(GuildSize); ++i) Rest();
    }

    std::vector<double> Answers;  // how many milliseconds each took
    // Said counts messages, Heard counts listeners: one message that reaches its whole guild adds
    // 1 and 10.
    int Failures = 0, Said = 0, Heard = 0;
    double LongestFrame = 0;

private:
    void AskSomething(const Player& player, size_t turn) {
        auto ask = [&](const auto& operation, auto request) {
            request.UserId = player.Id;
            Ask(player, operation.Path, ToJsonText(request, FieldNames::Wire), {});
        };
        // The second term moves each player on to another kind of request every second. Of 1000
        // players, number 0 has turns 0 and 1000, which give 0 and 1; turn % 5 alone would give 0
        // both times.
        const size_t what = (turn + turn / _players.size()) % 5;
        if (_areInGuilds) return AskGuild(what, turn, ask);
        switch (what) {
            case 0:
                return ask(ServerHttpApi::GetInGameEvents,
                           GetInGameEventRequest{.QueryEvents = {{"team_chest", -1}, {"season_pass", -1}}});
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

    template <class Ask>
    void AskGuild(size_t what, size_t turn, const Ask& ask) {
        switch (what) {
            case 0: return ask(ServerHttpApi::GetTeamLobby, GetTeamLobbyRequest());
            case 1: return ask(ServerHttpApi::GetMessages, GetMessagesRequest());
            case 2: return ask(ServerHttpApi::GetTeamCheckin, GetTeamCheckinRequest());
            case 3: {
                AddTeamXpRequest work;
                work.AddXp = 1;
                return ask(ServerHttpApi::AddTeamXp, work);
            }
            case 4: {
                SendTextMessageRequest text;
                // The chat's receiver looks for "Hello " after a quote, so both texts must change
                // together.
                text.Text = "Hello " + std::to_string(turn);
                // Counted before sending, so a message whose request fails shows up among the lost
                // ones.
                ++Said;
                return ask(ServerHttpApi::SendTextMessage, text);
            }
        }
    }

    // The time runs from here until the reply is handled, so it includes the wait for the frame
    // that notices it. `next` is called after a failure too, with whatever body there is.
    void Ask(const Player& player, std::string_view path, std::string body,
             std::function<void(const std::string&)> next) {
        HttpRequest request = Http::PostJson(_address + std::string(path), std::move(body));
        request.Headers.push_back("X-Session: " + player.Ticket);
        // Raised before sending, so the count can't fall below zero however early the reply comes.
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
        // The millisecond of sleep isn't counted, only the work of the frame itself.
        LongestFrame = std::max(LongestFrame, Milliseconds(Stopwatch::now() - begin));
    }

    std::string _address;
    std::vector<Player> _players;
    int _waiting = 0;
    bool _areInGuilds = false;
};

// For 99 of 100 answers so many milliseconds are promised.
void Report(const char* title, Crowd& crowd, double promised) {
    // Sorted in place, so a share of the answers becomes an index: for 1000 answers, 0.99 * 999
    // gives 989.
    std::ranges::sort(crowd.Answers);
    auto within = [&](double part) {
        return crowd.Answers[static_cast<size_t>(part * static_cast<double>(crowd.Answers.size() - 1))];
    };
    std::printf(
        "%s with a request a second each: half of the answers within %.1f ms, 99 of 100 within %.1f ms%s; %d failed; "
        "longest frame %.1f ms\n",
        title, within(0.5), within(0.99),
        within(0.99) > promised ? (" (" + std::to_string(static_cast<int>(promised)) + " are promised)").c_str() : "",
        crowd.Failures, crowd.LongestFrame);
}

}  // namespace

int main(int count, char** arguments) {
    int players = count > 1 ? std::atoi(arguments[1]) : 1000;
    // The server runs in this same process, so each connection takes two handles. The soft limit
    // is raised as far as the hard one allows.
    rlimit handles;  // both ends of each line are here
    getrlimit(RLIMIT_NOFILE, &handles);
    handles.rlim_cur = handles.rlim_max;
    setrlimit(RLIMIT_NOFILE, &handles);
    std::string folder = std::filesystem::temp_directory_path() / ("play-online-" + std::to_string(getpid()));
    {
        // The block ends before the folder is removed, so both crowds and then the server are gone
        // by then.
        GameServer::Server server(folder);
        Crowd crowd(server.Address(), players);
        crowd.Play();
        Report(("Online: " + std::to_string(players) + " players").c_str(), crowd, 20);

        Crowd guilds(server.Address(), players / 2);
        guilds.SitDownInGuilds();
        guilds.Play();
        Report(("Guilds: " + std::to_string(players / 2) + " players").c_str(), guilds, 50);
        // 500 players make about 7500 requests, of which 1500 are messages, to be heard 15000
        // times.
        std::printf("Guilds: %d messages were said, %d heard by each of the ten, %d lost on their ways\n", guilds.Said,
                    guilds.Heard / static_cast<int>(GuildSize),
                    guilds.Said * static_cast<int>(GuildSize) - guilds.Heard);
    }
    std::filesystem::remove_all(folder);
    return 0;
}
