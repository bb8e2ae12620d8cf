// One duel: who plays, what they cook, how it stands. It is made when the search begins and stays until the next one,
// so that the result can be shown after everybody has gone. Whoever waits for something keeps the shared pointer.
//
// Within a match the server calls each player by a small number, his logical id. Which one is the player himself follows
// from the session id on his ticket; that opens his seat and is never logged.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/RestaurantPK/DuelTypes.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Game/Server/RealTime/SessionMessages.h"

namespace Game {

struct LevelEntry;
struct RestaurantPKSkillEntry;

class RestaurantPKRuntimeData : public Object {
public:
    RestaurantPKRuntimeData();  // with what the player has chosen

    std::shared_ptr<Game::LevelEntry> LevelEntry;  // null until the server has told it
    int PetId = 0;                                 // 0: none
    std::vector<int> UsedProps;
    PlayerScore SelfPlayerScore, OpponentPlayerScore;  // as the server last told them
    int LevelRemainingTime = 0;                        // seconds
    bool IsLevelEnd = false, IsSessionEnd = false, IsOpponentDisconnect = false;
    bool HasMissedEnd = false;                               // its result is only what was last heard
    int UserOldActivityScore = 0, SelfAddActivityScore = 0;  // the rating before the match, and what it did to it
    RestaurantPKResult PKResult = RestaurantPKResult::Win;   // once it is settled
    int WaitDisplayOpponentEmoji = 0;                        // not shown yet; 0: none
    int MatchmakingTime = 0;                                 // seconds
    int SelfSkillScore = 0;                                  // what skills have brought or taken
    std::optional<Game::MatchmakingTicket> MatchmakingTicket;

    int SelfRestaurantScore() const { return SelfPlayerScore.Score; }
    int OpponentRestaurantScore() const { return OpponentPlayerScore.Score; }

    // The server's messages, as they came. All but the level throw RecordError for what can't be read.
    Task<> SetLevelData(std::string message);  // tells when the level is there
    void SetPlayerLogicalIds(const std::string& message);
    void SetPlayerAccepted(const std::string& message);
    void SetLevelScore(const std::string& message);
    void SetLevelEnd(const std::string& message);
    void SetLevelRemainingTime(const std::string& message);
    void SetPlayerEmoji(const std::string& message);

    int GetSelfLogicalId() const;  // -1: not known yet, as are these
    int GetOpponentLogicalId() const;
    bool IsSelfLogicalId(int logicalId) const;
    const MatchmakingPlayer* QueryOpponentData() const;  // null without a ticket
    RestaurantPKResult QueryOpponentResult() const;      // as the opponent sees it

    void ClearWaitDisplayOpponentEmoji() { WaitDisplayOpponentEmoji = 0; }
    void SetMatckmakingTime(int seconds) { MatchmakingTime = seconds; }
    void AddSelfSkillScore(int points);
    std::shared_ptr<Game::LevelEntry> GetLevelEntryDeepCopy() const;

    void SetUserRankData(std::vector<UserRankData> ranks) { _userRankData = std::move(ranks); }
    const UserRankData* GetUserRankData(bool isSelf) const;  // null before they were fetched

    int GetKFactorValue(int rating) const;
    void SettleGameScore(RestaurantPKResult result);     // works out the change of the rating; nothing is saved
    const RestaurantPKSkillEntry* RandomSkill() const;   // the one that the dice deals; null when there are none

    void InitResultTestData(int ownScore, int opponentScore);  // for looking at the result without a match

protected:
    bool TakeLevel(const std::string& message);

private:
    bool TakeLevel(std::shared_ptr<Game::LevelEntry> level);
    void TakeScores(const std::string& message);

    std::map<int, std::string> _sessionIds;  // by logical id
    std::vector<UserRankData> _userRankData;
};

}  // namespace Game
