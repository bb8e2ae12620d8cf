// One duel: its two seats, the clock and the scores. It begins when both say that they stand in their kitchens, and what
// it says at the end is the result for both. One seat may be taken by one of the town's own cooks.
//
// What opens a player's seat is his session id, and his opponent must not learn it: to him the player is called by
// another one, which opens nothing.
#pragma once

#include <memory>
#include <string>

#include "Game/Server/DataModels/Matchmaking.h"
#include "Game/Server/RealTime/SessionMessages.h"
#include "GameServer/DuelCook.h"
#include "GameServer/DuelSeason.h"

namespace GameServer {

struct Call;
class WebLine;

class DuelMatch {
public:
    struct Seat {
        Game::MatchmakingPlayer Player;  // as his opponent sees him
        std::string Token;
        std::unique_ptr<DuelCook> Cook = nullptr;  // instead of a person

        std::shared_ptr<WebLine> Line = nullptr;
        int Region = -1;  // the highest restaurant he has finished; not told yet
        bool IsReady = false, HasLeft = false;
        int Stolen = 0, Skills = 0;  // coins that his skills have taken, and how many he has used
        bool MayRob = false;         // his game can have dealt him a black hole
        Game::PlayerScore Score = {};
    };
    DuelMatch(const Call& call, Seat first, Seat second);

    Game::MatchmakingTicket TicketOf(int seat) const;
    int FindSeat(const std::string& token) const;  // -1: none
    bool Enter(int seat, const std::shared_ptr<WebLine>& line);  // false: somebody sits there already
    void Receive(int seat, const Game::SessionMessage& message);  // what makes no sense is as good as not sent
    void Leave(int seat);
    void Decline();  // one of the two has changed his mind; nothing once it has begun
    void Tick(Call& call);
    bool IsOver() const { return _phase == Phase::Over; }

private:
    enum class Phase { Waiting, Running, Counting, Aftermath, Over };

    std::string NameFor(int reader, const Seat& seat) const;
    void Send(int seat, const Game::SessionMessage& message);
    void SendAll(const Game::SessionMessage& message);
    void SendScores(int code);
    void FavourWhoStays();
    void SeeWhoIsBehind();
    void TakeScore(int seat, Game::MessageNewScore score);
    void TakeSkill(int seat, Game::MessageUseItem skill);
    void SendLevel();
    void Begin();
    void LetCookPlay(int seat);
    void Settle(Call& call);
    void End();
    int SecondsPlayed() const { return static_cast<int>(_now - _begun); }
    int64_t Left() const { return std::max<int64_t>(0, _phaseEnd - _now); }

    const std::string _id;
    const DuelSeason _season;
    Seat _seats[2];
    std::shared_ptr<const Game::LevelEntry> _level;
    Phase _phase = Phase::Waiting;
    int64_t _now, _made, _begun = 0, _phaseEnd;
    int64_t _told = -1;
};

}  // namespace GameServer
