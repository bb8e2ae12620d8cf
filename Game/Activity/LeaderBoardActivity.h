// An event in which players are ranked by a score: it is announced, the player joins, earns score in levels, and when
// it is over the server counts. Then there is a prize for his place, and for a while the results to look at.
//
// Who asks for the leaderboard has joined. Prizes are granted by the event's own windows.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Activity/BaseActivity.h"
#include "Game/Activity/Entity/IActivityScore.h"
#include "Game/Server/DataModels/StageReward.h"
#include "Game/Server/DataModels/UserProfile.h"

namespace Game {

struct GetRankEventLeaderboardResult;
enum class EventStatus : int;

class LeaderBoardActivity : public ServerActivity, public IActivityScore, public ISideMenuScore {
public:
    int ResultDuration = 0;  // seconds that the results stay after the prize was taken
    int SettleDuration = 0;  // seconds that the server counts
    std::vector<StageReward> StageRewards;
    int StageRewardsClaimed = 0;  // the highest one
    bool ClaimedRankReward = false, TopRankIsShowed = false;
    int ClaimedEventId = -1;  // whose prize was taken last; the server may speak of that event again

    int CurrentDisplayScore = -1, CurrentDisplayRank = -1;  // as last shown; -1 before there was a leaderboard

    ActivityStatus GetStatus() const override;
    int GetQueryId() const override;
    std::optional<DateTime> GetSettleDateTime() const override;
    double GetSettleRemainTime() const;  // seconds
    void OnClick(Handle<SideMenuButton> entry) override;

    // False: the server can't be reached, or says no.
    Task<bool> GetEventUserData();
    // The same behind the sign that one must wait, which a quick answer may spare him. Nothing when the player would
    // rather not: then nothing may follow.
    Task<std::optional<bool>> AskWhilePlayerWaits(double secondsWithoutSign = 0);
    Task<bool> UploadScore();
    bool ShouldUpdateUserData() const;  // there is no leaderboard yet, or it has grown old
    // Fetched first when it should be; without an answer the one that is known, which may be empty.
    Task<std::vector<LeaderboardUserProfile>> GetRankDatas();

    // Highest score first, among equals the player before the others. His own score is what he has now.
    std::vector<LeaderboardUserProfile> GetLeaderboard() const;
    const LeaderboardUserProfile* GetSelfRankData() const;  // null when he isn't on it
    std::vector<Reward> GetRankRewards(int rank) const;     // from 1; nothing for places without a prize
    std::vector<Reward> GetRankReward() const;              // the player's own
    const std::vector<Reward>& RewardsToClaim() const { return _rewardsToClaim; }

    void GetStageReward(int stage);  // tells the server
    void ClaimRankReward();
    void GetJoinReward();
    void ShowTopWindow();

    // Of the level that is being played.
    int ScoreInGame() const override { return _scoreInGame; }
    std::vector<Reward> InGameReward() const override;
    bool ShowInGameWinWindow() const override;
    int ScoreId() const override { return BaseActivity::ScoreId(); }
    std::optional<int> CheckShowGetScore() override;
    bool CheckNeedShowGetScore() const override { return _newAddScore > 0; }

    CLASS(LeaderBoardActivity, ServerActivity, ResultDuration, SettleDuration, StageRewards, StageRewardsClaimed,
          ClaimedRankReward, TopRankIsShowed, ClaimedEventId)

protected:
    void BeginLevel() { _scoreInGame = _newAddScore = 0; }
    void AddLevelScore(int score) { _scoreInGame += score; }
    void EndLevel();  // won: the score counts, and the server is told

    void UpdateLocalData(const InGameEvent& event) override;
    void ClearTempData() override;
    void ClearProfileData() override;
    void ShowSettleTips() override;
    void OpenRankTopWindow() override;

private:
    void TakeLeaderboard(const GetRankEventLeaderboardResult& answer);
    bool CheckNeedClearCurEvent();
    Task<> TellOfPrize();
    Task<> AskForResults(bool isCounting);

    EventStatus _serverEventStatus{};
    DateTime _canCheckRewardTime;  // the results stay until then
    DateTime _leaderBoardTime;
    int _scoreInGame = 0, _newAddScore = 0;
    bool _scoreUploadFailed = false, _hasRewardsToClaim = false;
    std::vector<LeaderboardUserProfile> _leaderBoard;
    std::vector<std::vector<Reward>> _rankRewards;  // of each place, from the first
    std::vector<Reward> _rewardsToClaim;
};

}  // namespace Game
