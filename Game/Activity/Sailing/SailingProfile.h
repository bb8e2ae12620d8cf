// The race of soup pans. Twenty wins carry the player's pan to the finish; four others sail by the clock, each at a
// pace that is fixed when the race begins. The first three have a prize. How fast the next rivals are, and which table
// of prizes counts, follows from how the player does.
//
// Wins of new levels count. Where fewer than twenty of them lie ahead in the town, extra levels count too.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Activity/Entity/IActivityScore.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Server/DataModels/MiniGames.h"

namespace Game {

struct LevelInfo;
struct LevelStatistics;
struct RacePlayer;

ENUM(SailingState, WaitJoin, Active, WaitClaim)
ENUM(SailingDifficulty, Easy, Normal, Difficult)

struct SailingPlayerData {
    std::string Name, Id, AvatarUrl;
    int LastShowScore = 0;    // where the player last saw this pan
    int CurrentScore = 0;     // from the race's start to its finish
    int ScoreGrowthRate = 0;  // minutes for a level; the player has none
    bool IsSelf = false;
    bool IsComplete = false;
    int Rank = 0;  // once it has finished
    RECORD(SailingPlayerData, Name, Id, AvatarUrl, LastShowScore, CurrentScore, ScoreGrowthRate, IsSelf, IsComplete,
           Rank)
};

struct SailingInfo {
    Game::SailingState SailingState = Game::SailingState::WaitJoin;
    std::vector<SailingPlayerData> PlayerDatas;  // the player first; their order stays for the whole race
    int StartLevel = 0, TargetLevel = 0;
    int ScoreGrowthRateFloor = 4;  // minutes for a level that the next race's fastest rival needs
    int LastTurnScoreGrowthRateFloor = 4;
    std::string TurnTime;  // when the race began
    int StartLevelId = 0;
    bool CountsExtraLevels = false;
    RECORD(SailingInfo, SailingState, PlayerDatas, StartLevel, TargetLevel, ScoreGrowthRateFloor,
           LastTurnScoreGrowthRateFloor, TurnTime, StartLevelId, CountsExtraLevels)
};

class SailingProfile : public ServerActivity,
                       public ISideMenuRank,
                       public ISideMenuScore,
                       public IActivityScore,
                       public IMessageReceiver {
public:
    static constexpr int SystemId = 402023;  // that opens it
    static constexpr int NumberOfLevels = 20, Rivals = 4, Prizes = 3;

    SailingProfile() { ActivityName = "general_sailing"; }

    std::shared_ptr<SailConfig> EventConfig;  // none until the server has sent it
    SailingInfo EventParameters;
    bool ShowPreviewWindow = false;      // the next race is announced when this one's window closes
    bool AutoShowActivityPanel = true;   // nobody was invited yet, or the player has sailed on since he saw the race
    bool IsNewTurn = false;              // nobody has seen its start yet

    ActivityStatus GetStatus() const override;
    bool CheckIsActive() const { return IsAssetExists() && GetStatus() != ActivityStatus::Unavailable; }
    SailingState State() const { return EventParameters.SailingState; }

    // The race
    bool NeedsExtraLevels() const { return NewLevelsAhead() < NumberOfLevels; }  // the next one
    Task<bool> Join();                                                           // false when no rivals could be found
    bool BeginRace(const std::vector<RacePlayer>& rivals);
    bool RefreshRivals();  // where the clock has carried them; false when nobody moves any more
    void CheckIsWin();
    const SailingPlayerData* OwnBoat() const;
    int GetRank(const std::string& playerId) const;  // by place while the pan still sails
    int GetSelfRank() const;
    void SetLastShowScore(const std::string& playerId, int score);  // saved by whoever has shown enough
    void SetIsNewTurn(bool isNew);
    bool IsAutoShow() const;  // whether the town shall show the race now
    void SetShown();
    bool IsInviting() const;
    void SetInvited();  // once for each event

    // Prizes
    SailingDifficulty GetDifficulty() const;
    std::vector<Reward> GetRewards(SailingDifficulty difficulty, int rank) const;
    std::vector<Reward> GetSelfReward() const;
    Granted Claim(const std::string& channel);  // ends the race; once
    std::vector<Reward> TakeUncollected() override;

    // The town's entry, and the window of a won level
    bool CanAutoOpenWindow() override { return false; }
    int GetLevelRequired() const override;
    std::vector<std::string> GetAssetLabels() const override { return {"Label_Sailing"}; }
    void OnClick(Handle<SideMenuButton> entry) override;
    std::optional<int> ShownRank() const override;  // the player's, while pans are on the water
    int ScoreId() const override;
    std::optional<int> CheckShowGetScore() override;
    bool CheckNeedShowGetScore() const override { return State() == SailingState::Active && _canAddScore; }
    bool ShowInGameWinWindow() const override { return State() != SailingState::WaitJoin && _canAddScore; }
    int ScoreInGame() const override { return 1; }
    std::vector<Reward> InGameReward() const override;

    void Initialize() override;
    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(SailingProfile, ServerActivity, EventConfig, EventParameters, ShowPreviewWindow, AutoShowActivityPanel,
          IsNewTurn)

protected:
    void UpdateLocalData(const InGameEvent& event) override;
    void ClearProfileData() override;

private:
    bool CheckUnlocked() const;
    int NewLevelsAhead() const;
    bool HasExtraLevels() const;
    bool IsDecided() const;
    bool IsPrizeOwed() const;
    void Finish(SailingPlayerData& boat);
    void StartStalledRivals();
    void UpdatePlayersGrowthRate(int rank);
    void OnLevelWin(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);
    void OnGameFail(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);
    void RefreshEntry();

    bool _canAddScore = false;  // a win that hasn't been told in the town yet
    int _currentLevelId = 0;    // the highest level that has counted
};

}  // namespace Game
