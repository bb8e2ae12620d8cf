// What the players of a duel and its server tell each other during a match. Within it a player is called by a small
// number, his logical id, which the server gives him.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Data/Records.h"
#include "Game/Engine.h"

namespace Game {

namespace MatchmakingOpCode {
// From the server
inline constexpr int SMsgSessionEnd = 100;
inline constexpr int SMsgPlayerDisconnect = 101;  // the opponent has gone
inline constexpr int SMsgGameData = 102;          // a LevelEntry
inline constexpr int SMsgGameStart = 103;         // MessageLevelStart
inline constexpr int SMsgGameEnd = 104;           // MessageGameEnd
inline constexpr int SMsgGameTick = 105;          // the seconds that remain, as text
inline constexpr int SMsgGameScore = 106;         // MessageLevelScore
inline constexpr int SMsgPlayerEmoji = 107;       // MessageEmoji
inline constexpr int SMsgPlayerAccepted = 108;    // MessagePlayerAccepted
inline constexpr int SMsgPlayerUseItem = 109;     // MessageUseItem
// Both ways
inline constexpr int MsgPing = 200;  // any text; it comes back
// To the server
inline constexpr int CMsgPlayerStatistics = 201;  // MessagePlayerStatistics
inline constexpr int CMsgSceneReady = 202;
inline constexpr int CMsgPlayerScore = 203;    // MessageNewScore
inline constexpr int CMsgPlayerEmoji = 204;    // MessageEmoji
inline constexpr int CMsgPlayerUseItem = 205;  // MessageUseItem
}  // namespace MatchmakingOpCode

struct MessagePlayerStatistics {
    int Region = 0;  // the highest restaurant that he has finished
    RECORD(MessagePlayerStatistics, Region)
};

struct MessageNewScore {
    int Score = 0;
    int Combo = 0, Tips = 0, PetAssist = 0, Earnings = 0, Skill = 0;  // where it came from
    RECORD(MessageNewScore, Score, Combo, Tips, PetAssist, Earnings, Skill)
};

struct PlayerScore {
    int Id = 0;  // logical
    int Score = 0, Combo = 0, Tips = 0, PetAssist = 0, Earnings = 0, Skill = 0;
    RECORD(PlayerScore, Id, Score, Combo, Tips, PetAssist, Earnings, Skill)
};

struct MessageLevelScore {
    std::vector<PlayerScore> Scores;
    RECORD(MessageLevelScore, Scores)
};
using MessageGameEnd = MessageLevelScore;

struct MessageEmoji {
    int LogicalId = 0;  // who sends it
    int EmojiId = 0;
    RECORD(MessageEmoji, LogicalId, EmojiId)
};

struct MessageUseItem {
    int LogicalId = 0;
    int TargetLogicalId = 0;
    int ItemId = 0;
    float Value = 0;
    RECORD(MessageUseItem, LogicalId, TargetLogicalId, ItemId, Value)
};

struct PlayerLogicalId {
    std::string PlayerSessionId;
    int LogicalId = 0;
    RECORD(PlayerLogicalId, PlayerSessionId, LogicalId)
};
using MessagePlayerAccepted = PlayerLogicalId;

struct MessageLevelStart {
    std::vector<PlayerLogicalId> LogicalIds;
    RECORD(MessageLevelStart, LogicalIds)
};

// A message on the line: eight bytes say from whom and what it is, then comes what it holds.
struct SessionMessage {
    int Sender = 0;  // the session's number of a player; 0: its server
    int Code = 0;
    std::string Payload;  // may be empty

    // The first message of a client, and the server's yes. No code of a game.
    static constexpr int Login = 0;

    std::string ToBytes() const;
    static std::optional<SessionMessage> Read(std::string_view bytes);
    template <class Record>
    static SessionMessage Of(int code, const Record& record) {
        return {.Code = code, .Payload = ToJsonText(record, FieldNames::Wire)};
    }
};

struct SessionLogin {
    std::string PlayerSessionId;
    int UdpPort = 0;  // where a server may send what is in a hurry; ours needs only the line
    RECORD(SessionLogin, PlayerSessionId, UdpPort)
};

}  // namespace Game
