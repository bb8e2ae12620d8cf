// The season of restaurant duels: when it takes place, the player's rating (Score), his matches of the day, and where he
// stands among the others.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Activity/BaseActivity.h"
#include "Game/RestaurantPK/DuelTypes.h"
#include "Game/Server/DataModels/Leaderboard.h"

namespace Game {

struct LevelInfo;
struct LevelStatistics;
struct RestaurantPKRankRewardEntry;
struct Reward;
enum class EventStatus : int;

class RestaurantPKProfile : public ServerActivity, public ISideMenuScore, public IMessageReceiver {
public:
    RestaurantPKProfile() { ActivityName = "cooking_pvp"; }

    // Matches of this day of the server: all together, and those that gems or an advert have opened.
    int CurrentMatchmakingCount = 0, CurrentPayMatchmakingCount = 0, CurrentAdsMatchmakingCount = 0;
    std::string LastResetMatchmakingCountTime;
    bool ClaimedRankReward = false;
    bool PlayerCheckedEnterButton = false;  // the player has pressed the entrance in this season

    int CurrentDisplayScore = -1, CurrentDisplayRank = -1;  // as the lobby last showed them

    ActivityStatus GetStatus() const override;
    bool IsActiveStatus() const { return GetStatus() == ActivityStatus::IsActive; }
    bool IsSettledAndWaitReceiveRewardsStatus() const {
        return GetStatus() == ActivityStatus::SettledAndWaitReceiveRewards;
    }

    // Matches
    void AddMatchmakingCount(RestaurantPKMatchmakingWay way);  // one has begun: now it is paid
    void CheckResetMatchmakingCount();                         // another day: they begin at 0
    DateTime LastResetMatchmakingCountDateTime() const;
    // Keeps the result; while the season runs it also changes the rating. Ends when the server has answered. It has led
    // the match, so its own word holds where the game has heard another end.
    Task<> SettleGameScore(RestaurantPKResult result);
    void UpdateScore(int rating);
    Task<> GoOnToRunningSeason();  // a prize that was fetched late has kept the player in the last one

    // The ranking. It is at most five minutes old, and new after each match; within the same call when it is there.
    Task<bool> GetRankData();
    const std::vector<UserLeaderboardEntry>& GetRankList() const { return _rankList; }  // with the player, maybe last
    UserLeaderboardEntry SelfInfo() const;
    int GetSelfRank() const { return SelfInfo().Position + 1; }  // 0: none
    int GetSelfScore() const { return Score; }

    // The season's prizes
    std::vector<Reward> GetRankReward(int rank) const;  // empty when there is none
    const RestaurantPKRankRewardEntry* GetRankRewardEntry(int rank) const;
    int GetRankBoxIndex(int rank) const;  // -1
    void OnReceivedReward();              // together with the grant, before its window

    std::vector<Reward> TakeUncollected() override { return {}; }  // the season stays until its prize is taken

    // The entrance
    void OnClick(Handle<SideMenuButton> entry) override;
    void SetPlayerCheckedEnterButton();
    bool CanShowEnterButton() const { return true; }
    bool CanAutoOpenWindow() override;  // the lobby, for the season's prize
    bool CanAutoOpenPreviewWindow() const;
    bool CanAutoOpenWindowByReturnFromLevel() const;  // once after each duel
    void SetShown() { _isReturnFromLevel = false; }
    bool CanDisplayMenu() const override { return false; }
    std::vector<std::string> GetAssetLabels() const override { return {"Label_RestaurantPK", "Label_Extend"}; }
    RedPointEventType GetRedPointEventType() const override { return RedPointEventType::RestaurantPK; }

    int ScoreId() const override { return BaseActivity::ScoreId(); }
    std::optional<int> CheckShowGetScore() override;
    bool CheckNeedShowGetScore() const override { return _newAddScore > 0; }

    int GetQueryId() const override { return IsJoined && !ClaimedRankReward ? EventId : -1; }
    bool NeedUpdateData() const override;
    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(RestaurantPKProfile, ServerActivity, CurrentMatchmakingCount, LastResetMatchmakingCountTime,
          ClaimedRankReward, CurrentPayMatchmakingCount, CurrentAdsMatchmakingCount, PlayerCheckedEnterButton)

protected:
    void UpdateLocalData(const InGameEvent& event) override;
    void ClearTempData() override;
    void ClearProfileData() override;
    void ShowSettleTips() override;

private:
    Task<> UploadScore();
    Task<> TakeServersRating();
    Task<> AskForResults();
    void ProcessRankResult(std::vector<UserLeaderboardEntry> players);
    bool HasLearned() const;
    void OnLevelBegins(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);

    std::vector<UserLeaderboardEntry> _rankList, _serverRankList;
    DateTime _lastPullRankDataTime;
    EventStatus _serverEventStatus{};
    int _newAddScore = 0;
    bool _isReturnFromLevel = false;
};

}  // namespace Game
