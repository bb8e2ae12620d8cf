// The tournament in which guilds compete: the one that runs, and afterwards the last one until its prize is taken.
#pragma once

#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Activity/Entity/IActivityScore.h"
#include "Game/Server/DataModels/TeamTournament.h"

namespace Game {

// One whose prize wasn't fetched before a later one took its place; the server still has it.
struct OwedTournament {
    int EventId = -1;  // -1: none
    int TeamId = 0;
    std::vector<int> ClaimedStages;
    RECORD(OwedTournament, EventId, TeamId, ClaimedStages)
};

class GuildTournamentProfile : public ServerActivity, public IActivityScore, public IMessageReceiver {
public:
    GuildTournamentProfile() { ActivityName = "team_tournament"; }

    TeamTournamentConfig EventConfig;
    int GroupLeague = 0;  // as the server counts leagues, from 1; 0: the guild hasn't been seen in the standings yet
    int TeamId = 0;       // the guild that was
    int CheckedEventId = -1;  // the event that the player last looked at
    int LedToPrizeOf = -1;    // the one to whose prize the town has led him
    std::vector<int> ClaimedStages;
    int TotalScore = 0;
    bool LeaderBoardRewardHasClaimed = false;
    int ClaimedIn = -1;  // the event to which these claims belong, also when it comes a second time
    OwedTournament Owed;
    // What the page showed last; -1: nothing yet.
    int CurrentDisplayScore = -1, CurrentDisplayRank = -1;

    ActivityStatus GetStatus() const override;
    bool IsActive() const { return GetStatus() == ActivityStatus::IsActive; }
    TeamTournamentTypes EventGoal() const { return EventConfig.Type; }
    bool IsPrizeWaiting() const { return Score > 0 && GetStatus() == ActivityStatus::SettledAndWaitReceiveRewards; }
    double GetSettleLeftSeconds() const { return GetEndRemainTime() + EventConfig.SettleDuration; }

    void SetBasicData(int teamId, int groupLeague);
    void OnChangeTeam() { Score = TotalScore = GroupLeague = 0; }  // the player's guild is another one
    void AfterUploadScore(int score, bool isTotal);                // of a won level, or all of them together
    void ClaimedStage(int stage);
    void ClaimLeaderBoardReward();
    std::vector<Reward> TakeUncollected() override;  // the stages, as far as the server has told the guild's score
    bool PaysItself() const override;                // together with the prize
    Task<> FetchOwedPrize();
    void CheckedNewEvent();
    bool IsCheckedNewEvent() const { return EventId != -1 && EventId != CheckedEventId; }  // it is new to the player

    bool CanAutoOpenWindow() override;
    bool CanDisplayMenu() const override { return false; }
    std::vector<std::string> GetAssetLabels() const override { return {"Label_Guild"}; }
    bool ShowInGameWinWindow() const override { return IsActive(); }
    int ScoreInGame() const override { return _scoreInGame; }
    std::vector<Reward> InGameReward() const override { return {{ScoreId(), _scoreInGame}}; }

    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(GuildTournamentProfile, ServerActivity, EventConfig, GroupLeague, TeamId, CheckedEventId, LedToPrizeOf,
          ClaimedStages, TotalScore, LeaderBoardRewardHasClaimed, ClaimedIn, Owed)

protected:
    void UpdateLocalData(const InGameEvent& event) override;

private:
    void OnJumpScene(const std::string& scene);

    int _scoreInGame = 0;
    bool _isFetchingOwed = false;
};

}  // namespace Game
