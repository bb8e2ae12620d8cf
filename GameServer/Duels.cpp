// Duels of two players: finds who waits for one, leads their match over a line to each, and knows the ranking.
//
// What opens a player's seat in a match is his session id, and his opponent must not learn it: to him the player is
// called by another one, which opens nothing.
#include <algorithm>

#include "Engine/Data/Digest.h"
#include "Engine/Data/TextTree.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/Server/RealTime/SessionMessages.h"
#include "GameServer/Events.h"
#include "GameServer/HttpListener.h"
#include "GameServer/Players.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

constexpr int64_t LongestSearch = 60;   // seconds
constexpr int64_t LongestAbsence = 20;  // of who searches: he asks every three seconds, and one answer may get lost
constexpr int64_t LongestSilence = 30;  // on a line, before he says who he is
constexpr int64_t LongestWait = 60;     // from the match to the moment when both stand in their kitchens
constexpr int64_t Aftermath = 30;       // in which they may still greet each other
constexpr int HighestScore = 1'000'000;

// The levels, the easiest first.
const std::vector<std::shared_ptr<LevelEntry>>& Levels() {
    static const std::vector<std::shared_ptr<LevelEntry>> levels = [] {
        std::vector<std::shared_ptr<LevelEntry>> read;
        Engine::TextTree tree = Engine::TextTree::Load(BesideProgram("Duels.txt"));
        for (const Engine::TextLine& line : tree.Lines())
            Engine::FromText(line, 1, *read.emplace_back(std::make_shared<LevelEntry>()));
        tree.LogErrors();
        return read;
    }();
    return levels;
}

template <class Record>
bool TryRead(const std::string& text, Record& record) {
    try {
        FromJsonText(text, record);
        return true;
    } catch (const Engine::RecordError&) {
        return false;
    }
}

class Match {
public:
    struct Seat {
        MatchmakingPlayer Player;  // as his opponent sees him
        std::string Token;
        std::shared_ptr<WebLine> Line = nullptr;
        int Region = -1;  // the highest restaurant he has finished; not told yet
        bool IsReady = false;
        PlayerScore Score = {};
    };
    const std::string Id = Engine::ToHex(Engine::RandomBytes(8));

    Match(int64_t now, Seat first, Seat second)
        : _seats{std::move(first), std::move(second)}, _phaseEnd(now + LongestWait) {
        for (int i = 0; i < 2; ++i) _seats[i].Score.Id = i;
    }

    MatchmakingTicket TicketOf(int seat) const {
        MatchmakingTicket ticket;
        ticket.Status = MatchmakingStatus::COMPLETED;
        ticket.MatchId = Id;
        ticket.PlayerSessionId = _seats[seat].Token;
        for (const Seat& each : _seats) {
            ticket.MatchmakingPlayers.push_back(each.Player);
            ticket.MatchmakingPlayers.back().PlayerSessionId = NameFor(seat, each);
        }
        return ticket;
    }
    int FindSeat(const std::string& token) const {
        return _seats[0].Token == token ? 0 : _seats[1].Token == token ? 1 : -1;
    }
    bool IsOver() const { return _phase == Phase::Over; }

    // False when somebody sits there already.
    bool Enter(int index, const std::shared_ptr<WebLine>& line) {
        Seat& seat = _seats[index];
        if (seat.Line || IsOver()) return false;
        seat.Line = line;
        line->Send(SessionMessage{.Code = SessionMessage::Login}.ToBytes());
        for (int other = 0; other < 2; ++other)
            Send(other, SessionMessage::Of(MatchmakingOpCode::SMsgPlayerAccepted,
                                           MessagePlayerAccepted{NameFor(other, seat), index}));
        return true;
    }

    // What can't be read is as good as not sent.
    void Receive(int index, const SessionMessage& message) {
        Seat& seat = _seats[index];
        switch (message.Code) {
            case MatchmakingOpCode::MsgPing: return Send(index, message);
            case MatchmakingOpCode::CMsgPlayerStatistics: {
                MessagePlayerStatistics statistics;
                if (seat.Region >= 0 || !TryRead(message.Payload, statistics)) return;
                seat.Region = std::max(0, statistics.Region);
                if (_seats[1 - index].Region >= 0) SendLevel();
                return;
            }
            case MatchmakingOpCode::CMsgSceneReady: {
                seat.IsReady = true;
                _isBegun = _seats[0].IsReady && _seats[1].IsReady;
                return;
            }
            case MatchmakingOpCode::CMsgPlayerScore: {
                MessageNewScore score;
                if (_phase != Phase::Running || !TryRead(message.Payload, score)) return;
                auto possible = [](int points) { return std::clamp(points, 0, HighestScore); };
                seat.Score = {index,
                              possible(score.Score),
                              possible(score.Combo),
                              possible(score.Tips),
                              possible(score.PetAssist),
                              possible(score.Earnings),
                              possible(score.Skill)};
                return SendAll(SessionMessage::Of(MatchmakingOpCode::SMsgGameScore, Scores()));
            }
            // Whoever sends it is who he is, whatever the message says.
            case MatchmakingOpCode::CMsgPlayerEmoji: {
                MessageEmoji emoji;
                if (!TryRead(message.Payload, emoji)) return;
                emoji.LogicalId = index;
                return SendAll(SessionMessage::Of(MatchmakingOpCode::SMsgPlayerEmoji, emoji));
            }
            case MatchmakingOpCode::CMsgPlayerUseItem: {
                MessageUseItem item;
                if (_phase != Phase::Running || !TryRead(message.Payload, item)) return;
                item.LogicalId = index;
                return SendAll(SessionMessage::Of(MatchmakingOpCode::SMsgPlayerUseItem, item));
            }
        }
    }

    void Leave(int index) {
        _seats[index].Line = nullptr;
        Send(1 - index, {.Code = MatchmakingOpCode::SMsgPlayerDisconnect});
        // Who is left alone in his kitchen cooks on and wins or loses by what was reached.
        if (_phase == Phase::Waiting || !_seats[1 - index].Line) End();
    }

    void Tick(int64_t now) {
        if (_phase == Phase::Waiting && _isBegun) {
            _phase = Phase::Running;
            _phaseEnd = now + _seconds;
            for (int seat = 0; seat < 2; ++seat) {
                MessageLevelStart start;
                for (int i = 0; i < 2; ++i) start.LogicalIds.push_back({NameFor(seat, _seats[i]), i});
                Send(seat, SessionMessage::Of(MatchmakingOpCode::SMsgGameStart, start));
            }
        }
        int64_t left = std::max<int64_t>(0, _phaseEnd - now);
        if (_phase == Phase::Running && std::exchange(_told, left) != left)
            SendAll({.Code = MatchmakingOpCode::SMsgGameTick, .Payload = std::to_string(left)});
        if (left > 0) return;
        if (_phase != Phase::Running) return End();
        _phase = Phase::Aftermath;
        _phaseEnd = now + Aftermath;
        SendAll(SessionMessage::Of(MatchmakingOpCode::SMsgGameEnd, Scores()));
    }

private:
    enum class Phase { Waiting, Running, Aftermath, Over };

    std::string NameFor(int reader, const Seat& seat) const {
        return &seat == &_seats[reader] ? seat.Token : Engine::Sha256(seat.Token).substr(0, 16);
    }
    void Send(int seat, const SessionMessage& message) {
        if (auto line = _seats[seat].Line) line->Send(message.ToBytes());
    }
    void SendAll(const SessionMessage& message) {
        for (int seat = 0; seat < 2; ++seat) Send(seat, message);
    }
    MessageLevelScore Scores() const { return {{_seats[0].Score, _seats[1].Score}}; }

    void SendLevel() {
        if (Levels().empty()) return End();
        int region = std::min(_seats[0].Region, _seats[1].Region);
        auto beyond = std::ranges::find_if(Levels(), [&](const auto& level) { return level->Region > region; });
        const LevelEntry& level = beyond == Levels().begin() ? *Levels().front() : **std::prev(beyond);
        _seconds = level.Limits.Timer;
        SendAll({.Code = MatchmakingOpCode::SMsgGameData, .Payload = ToJsonText(level)});
    }

    void End() {
        if (std::exchange(_phase, Phase::Over) == Phase::Over) return;
        SendAll({.Code = MatchmakingOpCode::SMsgSessionEnd});
        for (Seat& seat : _seats)
            if (auto line = seat.Line) line->Close();
    }

    Seat _seats[2];
    Phase _phase = Phase::Waiting;
    bool _isBegun = false;
    int64_t _phaseEnd;
    int64_t _seconds = 0;  // of the level
    int64_t _told = -1;
};

struct Ticket {
    std::string Id;
    int64_t Since = 0, Asked = 0;
    const char* Status = MatchmakingStatus::SEARCHING;
    MatchmakingPlayer Player;
    std::shared_ptr<Match> Match = nullptr;
    int Seat = 0;
};

struct Duels {
    struct Visitor {
        int64_t Since;
        std::weak_ptr<WebLine> Line;
    };
    std::vector<Ticket> Tickets;
    std::vector<std::shared_ptr<Match>> Matches;
    std::vector<Visitor> Visitors;  // on a line, but in no match yet

    Ticket& Find(const Call& call, const std::string& id) {
        auto ticket = std::ranges::find(Tickets, id, &Ticket::Id);
        if (ticket == Tickets.end() || ticket->Player.UserId != call.PlayerId)
            throw Refusal(ServerErrorCodes::Unknown, "nobody searches with this ticket");
        return *ticket;
    }
    void Tick(int64_t now) {
        for (const auto& match : std::vector(Matches)) match->Tick(now);
        std::erase_if(Matches, [](const auto& match) { return match->IsOver(); });
        for (Ticket& ticket : Tickets)
            if (!ticket.Match && now - ticket.Since > LongestSearch) ticket.Status = MatchmakingStatus::TIMED_OUT;
        std::erase_if(Tickets, [&](const Ticket& ticket) { return now - ticket.Since > 10 * LongestSearch; });
        std::erase_if(Visitors, [&](const Visitor& visitor) {
            if (now - visitor.Since <= LongestSilence) return false;
            if (auto line = visitor.Line.lock()) line->Close();
            return true;
        });
    }
    void StartMatch(int64_t now, Ticket& first, Ticket& second) {
        auto seat = [](const Ticket& ticket) {
            return Match::Seat{ticket.Player, Engine::ToHex(Engine::RandomBytes(16))};
        };
        Matches.push_back(std::make_shared<Match>(now, seat(first), seat(second)));
        second.Seat = 1;
        for (Ticket* ticket : {&first, &second}) {
            ticket->Match = Matches.back();
            ticket->Status = MatchmakingStatus::COMPLETED;
        }
    }
};

MatchmakingTicket Show(const Ticket& ticket) {
    MatchmakingTicket shown;
    if (ticket.Match) shown = ticket.Match->TicketOf(ticket.Seat);
    shown.Port = "0";  // the match is where the player has asked
    shown.TicketId = ticket.Id;
    shown.Status = ticket.Status;
    shown.EstimatedWaitTime = 10;
    return shown;
}

std::vector<UserRankData> RanksOf(Call& call, const std::vector<std::string>& players) {
    std::vector<UserRankData> ranks;
    for (const std::string& player : players)
        ranks.push_back(call.Data
                            .First<UserRankData>("SELECT PlayerId AS UserId, Value AS Score, (SELECT count(*) + 1 FROM "
                                                 "statistics WHERE Name = ?1 AND Value > own.Value) AS Rank "
                                                 "FROM statistics own WHERE Name = ?1 AND PlayerId = ?2",
                                                 StatisticNames::ArenaPoints, player)
                            .value_or(UserRankData{player}));
    return ranks;
}

REGISTER(Answers(ServerHttpApi::StartMatchmaking, [](Call& call, const StartMatchmakingRequest& request) {
    Duels& duels = call.Memory.Of<Duels>();
    // Whoever asks anew has given up what he searched for before.
    std::erase_if(duels.Tickets, [&](const Ticket& ticket) { return ticket.Player.UserId == call.PlayerId; });
    Ticket ticket{.Id = Engine::ToHex(Engine::RandomBytes(16)), .Since = call.Now, .Asked = call.Now};
    ticket.Player =
        *call.Data.First<MatchmakingPlayer>("SELECT *, Id AS UserId FROM players WHERE Id = ?", call.PlayerId);
    UserRankData rank = RanksOf(call, {call.PlayerId})[0];  // not what he says of himself
    ticket.Player.Rank = rank.Rank;
    ticket.Player.Score = rank.Score;
    ticket.Player.UserAttributes = Json::Parse(ToJsonText(request.UserAttributes, FieldNames::Wire));

    auto waiting = std::ranges::find_if(duels.Tickets, [&](const Ticket& other) {
        return std::string_view(other.Status) == MatchmakingStatus::SEARCHING &&
               call.Now - other.Asked <= LongestAbsence;
    });
    if (waiting != duels.Tickets.end()) duels.StartMatch(call.Now, *waiting, ticket);
    duels.Tickets.push_back(ticket);
    return StartMatchmakingResult{Show(ticket)};
}));
REGISTER(Answers(ServerHttpApi::GetMatchmakingStatus, [](Call& call, const GetMatchmakingStatusRequest& request) {
    GetMatchmakingStatusResult result;
    Ticket& ticket = call.Memory.Of<Duels>().Find(call, request.TicketId);
    ticket.Asked = call.Now;
    static_cast<MatchmakingTicket&>(result) = Show(ticket);
    return result;
}));
REGISTER(Answers(ServerHttpApi::StopMatchmaking, [](Call& call, const StopMatchmakingRequest& request) {
    Ticket& ticket = call.Memory.Of<Duels>().Find(call, request.TicketId);
    if (!ticket.Match) ticket.Status = MatchmakingStatus::CANCELLED;
    return ResultEmpty();
}));

REGISTER(Routine{0.25, [](Call& call) { call.Memory.Of<Duels>().Tick(call.Now); }});

// The first message on a line says whose seat it is. Who says the wrong thing, or nothing, is hung up on.
void LetIn(Duels& duels, const std::shared_ptr<WebLine>& line, const std::string& bytes) {
    std::erase_if(duels.Visitors, [&](const Duels::Visitor& visitor) { return visitor.Line.lock() == line; });
    auto message = SessionMessage::Read(bytes);
    SessionLogin login;
    if (!message || message->Code != SessionMessage::Login || !TryRead(message->Payload, login)) return line->Close();
    for (const auto& match : duels.Matches) {
        int seat = match->FindSeat(login.PlayerSessionId);
        if (seat < 0 || !match->Enter(seat, line)) continue;
        std::weak_ptr<Match> entered = match;
        line->Ended = [entered, seat] {
            if (auto left = entered.lock()) left->Leave(seat);
        };
        line->Received = [entered, seat](const std::string& sent) {
            auto running = entered.lock();
            auto read = SessionMessage::Read(sent);
            if (running && read) running->Receive(seat, *read);
        };
        return;
    }
    line->Close();
}
REGISTER(LinePlace{"/duel", [](Call& call, WebRequest&, const std::shared_ptr<WebLine>& line) {
                       Duels& duels = call.Memory.Of<Duels>();
                       duels.Visitors.push_back({call.Now, line});
                       line->Received = [&duels, line = std::weak_ptr(line)](const std::string& bytes) {
                           LetIn(duels, line.lock(), bytes);
                       };
                       return true;
                   }});

// The season's ranking

EventStatus Season(const Call& call, int eventId) {
    constexpr int NoSuchSeason = 113;  // the game forgets its own
    auto season = FindEvent(eventId, call.Now);
    if (!season) throw Refusal(NoSuchSeason, "there is no such season");
    return season->Status;
}
REGISTER(Answers(ServerHttpApi::GetCookingPvpLeaderboard,
                 [](Call& call, const GetCookingPvpLeaderboardRequest& request) {
                     return GetCookingPvpLeaderboardResult{
                         Season(call, request.EventId), ReadLeaderboard(call, StatisticNames::ArenaPoints, "", 0, 100)};
                 }));
REGISTER(Answers(ServerHttpApi::GetCookingPvpUserRanks, [](Call& call, const GetCookingPvpUserRanksRequest& request) {
    Season(call, request.EventId);
    if (request.UserIds.size() > 10) throw Refusal(ServerErrorCodes::Unknown, "a duel has two players");
    return GetCookingPvpUserRanksResult{RanksOf(call, request.UserIds)};
}));

}  // namespace
}  // namespace GameServer
