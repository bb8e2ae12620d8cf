// The season pass: won levels bring points, points reach stages, and each stage has a reward on three tracks. The
// season's ladder comes from the event server and is saved with what the player has of it, so that wins without a
// network count, too.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Activity/Entity/IActivityScore.h"
#include "Game/BattlePass/SeasonStages.h"
#include "Game/Server/DataModels/SeasonPass.h"

namespace Game {

class Granted;
struct LevelInfo;
struct LevelStatistics;

class BattlePassProfile : public ServerActivity, public IActivityScore, public ISideMenuScore, public IMessageReceiver {
public:
    BattlePassProfile() { ActivityName = "season_pass"; }

    bool LastLevelIsWin = false;  // of the levels that bring points
    std::vector<int> ReceivedFreeRewardStageList, ReceivedSilverRewardStagexList, ReceivedGoldenRewardStageList;
    std::vector<int> EnteredLevelIdList;  // the first try of a level brings more
    int LastDisplayScore = 0;             // up to which the window has shown the points
    SeasonPassConfig LastSeason;          // that the server has told of
    std::vector<Reward> LeftRewards;      // where older saves kept what a season had left

    // The season
    ActivityStatus GetStatus() const override { return GetStatusWithConfigDataStatus(true); }
    ActivityStatus GetStatusWithConfigDataStatus(bool checkConfigData) const;
    bool CheckIsActiveStatus(bool checkConfigData) const;
    bool IsExtendMaxEnergy() const { return CheckIsActiveStatus(false); }  // the player may have more hearts
    const SeasonPassConfig& Season() const { return LastSeason; }
    SeasonStages Stages() const { return SeasonStages(Season().Stages); }
    std::string QueryAssetSuffix() const;  // of this season's parts of windows
    std::string QueryPackageName(bool isCommon) const;
    std::string GetActivityNameLanguageText() const;
    int QueryCurrentEventAvatarFrameId() const;

    // Points
    int QueryCurrentLevelWinScore(const LevelInfo& level, bool inGame) const;  // 0: a win brings none
    bool CheckIsCanGetScore(const LevelInfo& level, bool inGame) const;
    bool CheckIsTripleScore() const;
    bool CheckIsDoubleScore() const;
    bool QueryCurrentLevelIsFirstEntry() const { return _isFirstEntryTheLevel; }
    void AddScore(int score, bool inGame, bool isForce = false);  // while the pass runs, or by force
    bool ScoreIsFull() const;
    StageData QueryNewestStageData(bool useLastDisplayScore) const;
    void UpdateLastDisplayScore();
    int PriceOfStage() const;  // gems for what is missing of the stage in progress; 0: it isn't sold

    // Rewards
    bool IsReceivedReward(BattlePassRewardType type, int stage) const;
    bool CanReceiveReward(BattlePassRewardType type, int stage) const;  // reached, not empty, not yet received
    // Marks it and grants what is in it; answers what to show. Nothing when it can't be received.
    Granted ReceivedReward(BattlePassRewardType type, int stage, const std::string& channel);
    Granted ReceiveAll(const std::string& channel);
    std::vector<Reward> TakeUncollected() override;
    bool CheckHaveRewardsWaitingToBeClaimed() const;
    std::vector<int> GetOutfitIdsByRewardType(BattlePassRewardType type) const;  // complete with that track's pieces

    // In the town
    void Initialize() override;
    bool CanDisplayMenu() const override { return CheckIsActiveStatus(true); }
    bool CanAutoOpenWindow() override;
    bool CheckAutoOpenPreviewWindow() const;
    void SetPreviewWindowIsShowed() {
        _previewWindowIsShowed = true;
        ChangeAutoOpenWindow(false);
    }
    std::string GetMenuIconName() const override { return ActivityName + "_" + QueryAssetSuffix(); }
    bool BubbleEnabled() const override;
    std::string ShowBubbleText() const override;
    std::string ShowBubbleIconUrl() const override { return {}; }
    int ScoreId() const override { return BaseActivity::ScoreId(); }
    std::optional<int> CheckShowGetScore() override;
    bool CheckNeedShowGetScore() const override { return _newAddScore > 0; }

    // In the window of a won level
    bool ShowInGameWinWindow() const override;
    int ScoreInGame() const override { return _scoreInGame; }
    std::vector<Reward> InGameReward() const override;

    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(BattlePassProfile, ServerActivity, LastLevelIsWin, ReceivedFreeRewardStageList,
          ReceivedSilverRewardStagexList, ReceivedGoldenRewardStageList, EnteredLevelIdList, LastDisplayScore,
          LastSeason, LeftRewards)

protected:
    void UpdateLocalData(const InGameEvent& event) override;
    void ClearTempData() override;
    void ClearProfileData() override;

private:
    using LevelRef = std::shared_ptr<LevelInfo>;
    using StatisticsRef = std::shared_ptr<LevelStatistics>;
    void OnLevelStarted(const StatisticsRef& statistics, const LevelRef& level);
    void OnLevelWon(const StatisticsRef& statistics, const LevelRef& level);
    void OnLevelFailed(const StatisticsRef& statistics, const LevelRef& level);
    bool CheckIsCanOpenTripleScore() const;
    std::vector<int>& ReceivedStages(BattlePassRewardType type);
    const std::vector<int>& ReceivedStages(BattlePassRewardType type) const {
        return const_cast<BattlePassProfile*>(this)->ReceivedStages(type);
    }
    // What has to be granted for it, after it is marked.
    std::vector<Reward> Take(BattlePassRewardType type, int stage);

    bool _isFirstEntryTheLevel = false;
    bool _previewWindowIsShowed = false;
    int _newAddScore = 0;  // until the town has shown it
    int _scoreInGame = 0;
};

// What only a season brings: a frame for the player's picture, more hearts. It is in force as soon as it is received,
// and never lies in a bag.
bool IsSeasonSpecial(int itemId);

}  // namespace Game
