// The guild in the tournament: its place among the others as the server told it last, and what it has won. Won levels
// count by themselves. Places and leagues count from 0 here.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Engine.h"
#include "Game/Server/DataModels/TeamTournament.h"

namespace Game {

struct LevelInfo;
struct LevelStatistics;

class GuildEventController : public Object {
public:
    static constexpr const char* PrizeChannel = "GuildEventLeaderBoardReward";
    static constexpr const char* StageChannel = "GuildEventStageReward";

    std::shared_ptr<GetTeamTournamentLeaderboardResult> EventState;  // none until the server has answered

    Task<int> InitEventData();  // asks the server; 0, or its error. It always ends

    int TeamId() const;
    std::vector<LeaderboardTeamProfile> GetTeamsInfo() const;  // the best first
    const LeaderboardTeamProfile* GetSelfTeamInfo() const;     // null while the guild isn't among them
    int TeamScore() const;
    int TeamRankNum() const;  // -1: it isn't there

    bool HasResults() const;                                   // counted, as far as the last answer knows

    // With an answer only
    bool IsJoined() const { return EventState->UserData.Score > 0; }  // the player has brought something
    int TeamLeague() const { return EventState->League - 1; }         // where the guild is now
    std::vector<StageReward> GetStageRewards() const { return EventState->StageRewards; }
    // Nothing for a place without a prize. Once the results stand, the player's own prize for each.
    std::vector<Reward> GetSettlementRewardsByRank(int rank) const;

    int GroupLeague() const;                     // where it plays this time; -1: not known
    bool CanClaimStageRewards(int stage) const;  // not taken yet, whatever the score
    Granted ClaimStageReward(const StageReward& stage);
    // Those that the guild has reached and the player hasn't tapped count as claimed from here on.
    std::vector<Reward> TakeStageRewards();
    static std::vector<StageReward> StagesLeft(const GetTeamTournamentLeaderboardResult& answer, int teamId,
                                               const std::vector<int>& claimed);
    // The prize of the tournament, with the stages that are left; nothing when the server doesn't give it, to be asked
    // for again.
    Task<std::optional<Granted>> ClaimLeaderBoardReward();

    void UploadScore(const LevelInfo& level, const LevelStatistics& statistics);  // of a won level, as far as it counts

    // "Bronze" or "Bronze League"; empty for none of the seven.
    static std::string GetLeagueName(int league, bool hasSuffix = false);

private:
    int _answeredEvent = -1;
    void MarkStage(int stage);
    void Reconcile();
    void UploadScore(int score, bool isTotal);
    Task<> SendScore();
};

}  // namespace Game
