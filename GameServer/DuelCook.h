// How one of the town's own cooks does in a duel. His rating says how much he earns, his course when: some begin fast,
// some come late. What hits him costs him time, and he himself uses a skill only while he is behind.
#pragma once

#include <optional>

#include "Engine/Core/Random.h"
#include "Game/Server/RealTime/SessionMessages.h"

namespace Game {
struct LevelEntry;
}

namespace GameServer {

struct Neighbour;

bool IsBlackHole(int skill);                  // the only one that takes coins
int SecondsOf(const Game::LevelEntry& duel);  // at most, where guests are counted

class DuelCook {
public:
    DuelCook(const Neighbour& who, int rating, uint64_t seed) : _who(who), _rating(rating), _random(seed) {}

    void Begin(const Game::LevelEntry& level);
    bool CookUntil(int second);  // of the match; true when he has earned something
    const Game::PlayerScore& Score() const { return _score; }
    std::optional<int> UseSkill(int second, int opponentScore);
    void Suffer(const Game::MessageUseItem& skill);

    // Without words: he answers a moment later, and has something to say about the result.
    void Hear(int emote, int64_t now);
    void SeeResult(int lead, int64_t now);
    std::optional<int> Say(int64_t now);

private:
    double EarnedShare(double second) const;

    const Neighbour& _who;
    const int _rating;
    Engine::Random _random;
    double _total = 0, _seconds = 1;
    double _earned = 0, _served = 0, _nextGuest = 0;
    int _stolen = 0, _nextSkill = 0;
    int _emote = 0;  // that he is about to say
    int64_t _emoteTime = 0;
    Game::PlayerScore _score;
};

}  // namespace GameServer
