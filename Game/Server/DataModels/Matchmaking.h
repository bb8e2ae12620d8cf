// How two players find each other for a duel, and its season's ranking.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Data/Records.h"
#include "Game/DressUp/Model/WornItems.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/Leaderboard.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

struct CookingPvpConfig {
    int Requirement = 0;
    RECORD(CookingPvpConfig, Requirement)
};

// What a player brings to the duel.
struct UserAttributes {
    int PetId = 0;  // 0: none
    std::vector<PetClothingItem> PetDressUps;
    RECORD(UserAttributes, PetId, PetDressUps)
};

namespace MatchmakingStatus {
// Texts and not an ENUM, because MatchmakingTicket::Status is a string. Compare them with a
// std::string: == between two const char* compares addresses and not letters.
inline constexpr const char* QUEUED = "QUEUED";
inline constexpr const char* SEARCHING = "SEARCHING";
inline constexpr const char* COMPLETED = "COMPLETED";
inline constexpr const char* TIMED_OUT = "TIMED_OUT";
inline constexpr const char* CANCELLED = "CANCELLED";
inline constexpr const char* FAILED = "FAILED";
}  // namespace MatchmakingStatus

// One side of the match, with all that is needed to show that player: name, picture, clothes,
// looks and standing.
struct MatchmakingPlayer {
    std::string UserId;
    std::string PlayerSessionId;
    std::string DisplayName;
    std::string AvatarUrl;
    int AvatarFrame = 0;
    std::vector<ClothingItem> DressUps;
    std::vector<CustomizationItem> MakeUps;
    int Rank = 0;
    int Score = 0;
    // Stays raw JSON, so the ticket can be read whatever a player has sent. The type struct of the
    // same name is hidden in here, so callers pass Game::UserAttributes to ConvertUserAttributes.
    Json UserAttributes;

    // Nothing when the player sent none, or something else.
    template <class T>
    std::optional<T> ConvertUserAttributes() const {
        std::optional<T> attributes;
        // emplace() first makes a default T, which FromJson then fills in place. Null, a list or a
        // number never gets that far and leaves the optional empty, whereas an empty object does
        // reach FromJson.
        if (UserAttributes.IsObject()) FromJson(UserAttributes, attributes.emplace());
        return attributes;
    }
    RECORD(MatchmakingPlayer, UserId, PlayerSessionId, DisplayName, AvatarUrl, AvatarFrame, DressUps, MakeUps, Rank,
           Score, UserAttributes)
};

// State of one search. Its TicketId comes from StartMatchmaking and is what the status and stop
// requests send back.
struct MatchmakingTicket {
    std::string TicketId;
    std::string Status;     // one of MatchmakingStatus
    std::string IpAddress;  // of the session, once the match is made
    // A text, so it has to be parsed where a number is needed.
    std::string Port;
    std::string PlayerSessionId;  // this player's; it also opens the session
    std::string MatchId;
    // Each of these has a PlayerSessionId too; the one that opens the session for this player is
    // the ticket's own.
    std::vector<MatchmakingPlayer> MatchmakingPlayers;
    int EstimatedWaitTime = 0;
    RECORD(MatchmakingTicket, TicketId, Status, IpAddress, Port, PlayerSessionId, MatchId, MatchmakingPlayers,
           EstimatedWaitTime)
};

struct StartMatchmakingRequest : ClientRequest {
    std::string ConfigurationName;
    int Score = 0;
    int Levels = 0;
    int RestaurantId = 0;
    // Typed on the way out, but it is read back as JSON from MatchmakingPlayer. Game:: is needed
    // because the member takes the name of its type, which would otherwise change its meaning
    // inside the struct.
    Game::UserAttributes UserAttributes;
    RECORD_FROM(StartMatchmakingRequest, ClientRequest, ConfigurationName, Score, Levels, RestaurantId, UserAttributes)
};

// Holds the ticket in a field, while GetMatchmakingStatusResult is the ticket itself. Code for
// both has to take a MatchmakingTicket and be given the field here.
struct StartMatchmakingResult {
    Game::MatchmakingTicket MatchmakingTicket;
    RECORD(StartMatchmakingResult, MatchmakingTicket)
};

struct GetMatchmakingStatusRequest : ClientRequest {
    std::string TicketId;
    int EventId = 0;
    RECORD_FROM(GetMatchmakingStatusRequest, ClientRequest, TicketId, EventId)
};

struct GetMatchmakingStatusResult : MatchmakingTicket {
    RECORD_FROM(GetMatchmakingStatusResult, MatchmakingTicket)
};

// Needs the ticket's id, so a search can't be stopped before the answer to its start has come.
struct StopMatchmakingRequest : ClientRequest {
    std::string TicketId;
    RECORD_FROM(StopMatchmakingRequest, ClientRequest, TicketId)
};

struct GetCookingPvpLeaderboardRequest : ClientRequest {
    int EventId = 0;
    RECORD_FROM(GetCookingPvpLeaderboardRequest, ClientRequest, EventId)
};

struct GetCookingPvpLeaderboardResult {
    EventStatus Status = EventStatus::INACTIVE;
    std::vector<UserLeaderboardEntry> Leaderboard;
    RECORD(GetCookingPvpLeaderboardResult, Status, Leaderboard)
};

// Carries the UserId, so a rank can be matched to its player by id rather than by its place in the
// list.
struct UserRankData {
    std::string UserId;
    int Rank = 0;
    int Score = 0;
    RECORD(UserRankData, UserId, Rank, Score)
};

// Asks for chosen players in one go, where GetCookingPvpLeaderboardRequest names nobody and gets
// the ranking.
struct GetCookingPvpUserRanksRequest : ClientRequest {
    std::vector<std::string> UserIds;
    int EventId = 0;
    RECORD_FROM(GetCookingPvpUserRanksRequest, ClientRequest, UserIds, EventId)
};

struct GetCookingPvpUserRanksResult {
    std::vector<UserRankData> UserRanks;
    RECORD(GetCookingPvpUserRanksResult, UserRanks)
};

namespace ServerHttpApi {
inline constexpr ServerOperation<StartMatchmakingRequest, StartMatchmakingResult> StartMatchmaking{
    "/matchmaking/StartMatchmaking"};
// Says nothing about the ticket's final state, as its answer is empty.
inline constexpr ServerOperation<StopMatchmakingRequest, ResultEmpty> StopMatchmaking{"/matchmaking/StopMatchmaking"};
inline constexpr ServerQuestion<GetMatchmakingStatusRequest, GetMatchmakingStatusResult> GetMatchmakingStatus{
    "/matchmaking/GetMatchmakingStatus"};
inline constexpr ServerQuestion<GetCookingPvpLeaderboardRequest, GetCookingPvpLeaderboardResult>
    GetCookingPvpLeaderboard{"/cooking-pvp/GetCookingPvpLeaderboard"};
inline constexpr ServerQuestion<GetCookingPvpUserRanksRequest, GetCookingPvpUserRanksResult> GetCookingPvpUserRanks{
    "/cooking-pvp/GetCookingPvpUserRanks"};
}  // namespace ServerHttpApi

}  // namespace Game
