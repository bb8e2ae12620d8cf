// Duels: finds who waits for one, lets players into their match, and ends a search that nobody else joins with one of the
// town's own cooks.
#include <algorithm>

#include "Engine/Data/Digest.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "GameServer/DuelMatch.h"
#include "GameServer/HttpListener.h"
#include "GameServer/Neighbours.h"
#include "GameServer/Players.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

// Seconds
constexpr int64_t Patience = 15;         // alone; then a cook of the town plays
constexpr int64_t LongestAbsence = 20;   // of who searches: he asks every three seconds, and one answer may get lost
constexpr int64_t TicketLife = 600;
constexpr int64_t LongestSilence = 30;   // on a line, before he says who he is

// One player's search, and afterwards his way to the match. It shares the match, so its answer can
// still be given when Duels has already dropped a match that is over. Status points to text that
// it doesn't own, so only the constants belong there.
struct Ticket {
    std::string Id;
    int64_t Since = 0, Asked = 0;
    const char* Status = MatchmakingStatus::SEARCHING;
    MatchmakingPlayer Player;
    std::shared_ptr<DuelMatch> Match = nullptr;
    int Seat = 0;

    // Compares the text, since two pointers may differ and still mean the same status.
    bool IsSearching() const { return Status == std::string_view(MatchmakingStatus::SEARCHING); }
    void Take(const std::shared_ptr<DuelMatch>& match, int seat) {
        Match = match;
        Seat = seat;
        Status = MatchmakingStatus::COMPLETED;
    }
};

// What the duels remember between calls: searches, matches and lines that haven't said yet whose
// they are. Requests and lines fill the lists, and Tick clears them.
struct Duels {
    struct Visitor {
        int64_t Since;
        // Doesn't keep the line alive: one that is already gone is just dropped from the list.
        std::weak_ptr<WebLine> Line;
    };
    std::vector<Ticket> Tickets;
    std::vector<std::shared_ptr<DuelMatch>> Matches;
    std::vector<Visitor> Visitors;  // on a line, but in no match yet

    // Somebody else's ticket is refused in the same way as an unknown one. The reference holds
    // until Tickets changes, so it isn't for keeping.
    Ticket& Find(const Call& call, const std::string& id) {
        auto ticket = std::ranges::find(Tickets, id, &Ticket::Id);
        if (ticket == Tickets.end() || ticket->Player.UserId != call.PlayerId)
            throw Refusal(ServerErrorCodes::Unknown, "nobody searches with this ticket");
        return *ticket;
    }
    void Tick(Call& call) {
        // Goes through a copy, so the loop holds even if a tick should change Matches.
        for (const auto& match : std::vector(Matches)) match->Tick(call);
        std::erase_if(Matches, [](const auto& match) { return match->IsOver(); });
        for (Ticket& ticket : Tickets) {
            if (!ticket.IsSearching()) continue;
            if (call.Now - ticket.Asked > LongestAbsence)
                ticket.Status = MatchmakingStatus::TIMED_OUT;
            else if (call.Now - ticket.Since >= Patience)
                StartMatchWithCook(call, ticket);
        }
        // Counts from the start of the search, whatever has become of it. A match still running
        // stays in Matches and goes on without the ticket.
        std::erase_if(Tickets, [&](const Ticket& ticket) { return call.Now - ticket.Since > TicketLife; });
        std::erase_if(Visitors, [&](const Visitor& visitor) {
            if (call.Now - visitor.Since <= LongestSilence) return false;
            if (auto line = visitor.Line.lock()) line->Close();
            return true;
        });
    }
    void StartMatch(const Call& call, Ticket& first, Ticket& second) {
        Matches.push_back(std::make_shared<DuelMatch>(call, SeatFor(first.Player), SeatFor(second.Player)));
        first.Take(Matches.back(), 0);
        second.Take(Matches.back(), 1);
    }

private:
    static DuelMatch::Seat SeatFor(const MatchmakingPlayer& player) {
        // The 16 random bytes become 32 characters, which are what FindSeat looks for when the
        // player logs in.
        return {player, Engine::ToHex(Engine::RandomBytes(16))};
    }
    void StartMatchWithCook(Call& call, Ticket& ticket);
};

// As his opponent sees him.
MatchmakingPlayer Describe(Call& call, const std::string& player) {
    // The result is opened without a check, so the player must have a row in players, and so must
    // a cook who is to play.
    auto shown = *call.Data.First<MatchmakingPlayer>("SELECT *, Id AS UserId FROM players WHERE Id = ?", player);
    const UserRankData rank = DuelSeason::Now(call).RankOf(call, player);
    shown.Rank = rank.Rank;
    // This is the rating that searches are compared by and that Settle later takes as the
    // opponent's.
    shown.Score = rank.Score;
    return shown;
}

void Duels::StartMatchWithCook(Call& call, Ticket& ticket) {
    // The cook isn't copied: DuelCook keeps a reference to him, so the list of neighbours must
    // outlive the match.
    const Neighbour& cook = DuelSeason::Now(call).CookNear(ticket.Player.Score);
    DuelMatch::Seat seat = SeatFor(Describe(call, cook.UserId));
    // The seed comes from the random token, so the same cook with the same rating needn't play the
    // same match twice.
    seat.Cook = std::make_unique<DuelCook>(cook, seat.Player.Score, static_cast<uint64_t>(std::hash<std::string>()(seat.Token)));
    Matches.push_back(std::make_shared<DuelMatch>(call, SeatFor(ticket.Player), std::move(seat)));
    ticket.Take(Matches.back(), 0);
}

MatchmakingTicket Show(const Ticket& ticket) {
    MatchmakingTicket shown;
    if (ticket.Match) shown = ticket.Match->TicketOf(ticket.Seat);
    shown.Port = "0";  // the match is where the player has asked
    shown.TicketId = ticket.Id;
    // TicketOf has already filled in a status of its own. The ticket's comes after it, so a
    // cancelled search doesn't show as completed.
    shown.Status = ticket.Status;
    shown.EstimatedWaitTime = Patience;
    return shown;
}

REGISTER(Answers(ServerHttpApi::StartMatchmaking, [](Call& call, const StartMatchmakingRequest& request) {
    // What he wears is passed on to his opponent with the ticket, so its size is limited here.
    if (request.UserAttributes.PetDressUps.size() > MostWorn)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "no pet wears that much");
    Duels& duels = call.Memory.Of<Duels>();
    // Whoever asks anew has given up what he searched for before.
    std::erase_if(duels.Tickets, [&](const Ticket& ticket) { return ticket.Player.UserId == call.PlayerId; });
    Ticket ticket{.Id = Engine::ToHex(Engine::RandomBytes(16)), .Since = call.Now, .Asked = call.Now};
    ticket.Player = Describe(call, call.PlayerId);
    ticket.Player.UserAttributes = Json::Parse(ToJsonText(request.UserAttributes, FieldNames::Wire));

    // Of those who wait, the one who plays most like him.
    Ticket* nearest = nullptr;
    auto distance = [&](const Ticket& other) { return std::abs(other.Player.Score - ticket.Player.Score); };
    // His own earlier ticket is gone by now, so he can't meet himself. For a rating of 300,
    // somebody with 340 goes before somebody with 250. Of two equally near the one who has waited
    // longer wins, because tickets stand in the order they came and only a smaller distance
    // replaces the first.
    for (Ticket& other : duels.Tickets)
        if (other.IsSearching() && call.Now - other.Asked <= LongestAbsence &&
            (!nearest || distance(other) < distance(*nearest)))
            nearest = &other;
    if (nearest) duels.StartMatch(call, *nearest, ticket);
    // Has to come after StartMatch: adding to the list may move its tickets, and nearest points
    // into it. The copy also carries the match and the seat with it.
    duels.Tickets.push_back(ticket);
    return StartMatchmakingResult{Show(ticket)};
}));
REGISTER(Answers(ServerHttpApi::GetMatchmakingStatus, [](Call& call, const GetMatchmakingStatusRequest& request) {
    GetMatchmakingStatusResult result;
    Ticket& ticket = call.Memory.Of<Duels>().Find(call, request.TicketId);
    // Each question renews the search; without it Tick and other searchers would soon count him as
    // absent.
    ticket.Asked = call.Now;
    static_cast<MatchmakingTicket&>(result) = Show(ticket);
    return result;
}));
REGISTER(Answers(ServerHttpApi::StopMatchmaking, [](Call& call, const StopMatchmakingRequest& request) {
    Ticket& ticket = call.Memory.Of<Duels>().Find(call, request.TicketId);
    // Ends the match only while it still waits. One that has begun goes on, although the ticket
    // reads cancelled.
    if (ticket.Match) ticket.Match->Decline();
    ticket.Status = MatchmakingStatus::CANCELLED;
    return ResultEmpty();
}));

// Four rounds a second are the clock of the whole: matches see time pass only here.
REGISTER(Routine{0.25, [](Call& call) { call.Memory.Of<Duels>().Tick(call); }});

// The first message on a line says whose seat it is. Who says the wrong thing, or nothing, is hung up on.
void LetIn(Duels& duels, const std::shared_ptr<WebLine>& line, const std::string& bytes) {
    // Taken off the list first, or Tick would hang up on him after 30 seconds in the middle of his
    // match.
    std::erase_if(duels.Visitors, [&](const Duels::Visitor& visitor) { return visitor.Line.lock() == line; });
    auto message = SessionMessage::Read(bytes);
    if (!message || message->Code != SessionMessage::Login) return line->Close();
    SessionLogin login;
    try {
        FromJsonText(message->Payload, login);
    } catch (const Engine::RecordError&) {
        return line->Close();
    }
    for (const auto& match : duels.Matches) {
        int seat = match->FindSeat(login.PlayerSessionId);
        // A token whose seat is taken or was left finds no other match, so the search runs out and
        // the line is closed below.
        if (seat < 0 || !match->Enter(seat, line)) continue;
        // The match holds the line through its seat. If the line's handlers held the match in
        // turn, neither would be freed.
        std::weak_ptr<DuelMatch> entered = match;
        line->Ended = [entered, seat] {
            if (auto left = entered.lock()) left->Leave(seat);
        };
        line->Received = [entered, seat](const std::string& sent) {
            auto running = entered.lock();
            auto read = SessionMessage::Read(sent);
            // Bytes that aren't a message are dropped without hanging up, unlike at the login.
            if (running && read) running->Receive(seat, *read);
        };
        return;
    }
    line->Close();
}
REGISTER(LinePlace{"/duel", [](Call& call, WebRequest&, const std::shared_ptr<WebLine>& line) {
                       Duels& duels = call.Memory.Of<Duels>();
                       duels.Visitors.push_back({call.Now, line});
                       // The line owns this handler, so a strong pointer to itself would keep it
                       // alive for good. The reference to duels needs them to outlast the line.
                       line->Received = [&duels, line = std::weak_ptr(line)](const std::string& bytes) {
                           LetIn(duels, line.lock(), bytes);
                       };
                       return true;
                   }});

}  // namespace
}  // namespace GameServer
