// The ranking of champions. Its levels are made while it runs: each is one of the town's hard levels that needs all it
// counts for a win. They come in rounds of five, where the third and fourth allow fewer mistakes and special guests come
// to the fifth. A win is one point, and only a win leads on to the next level.
#pragma once

#include <memory>
#include <vector>

#include "Game/Activity/LeaderBoardActivity.h"
#include "Game/Restaurant/Model/LevelConfig.h"

namespace Game {

struct LevelInfo;
struct LevelStatistics;

// What makes an offered level of the town's own one.
struct LevelEntrySetting {
    int LevelId = 0;
    int GoalValue = 0;  // for every star
    bool NoAwayVistors = false, NoBurn = false, NoTrash = false;
    std::vector<CustomerWeight> SpecialCusWeight;
    int SpecialCusProbability = 0;  // percent
    Game::SpecificMissionType SpecificMissionType = Game::SpecificMissionType::None;
    RECORD(LevelEntrySetting, LevelId, GoalValue, NoAwayVistors, NoBurn, NoTrash, SpecialCusWeight,
           SpecialCusProbability, SpecificMissionType)
};

class ChampionRankProfile : public LeaderBoardActivity, public IMessageReceiver {
public:
    static constexpr int LevelsInRound = 5;

    ChampionRankProfile() { ActivityName = "champion_rank"; }

    bool CheckNeedAutoShowPreviewWindow = true;  // it still may, in this run of the game

    int PassedLevelCount() const { return _passedLevelCount; }
    int GetLevelId();                                  // of the offered one; makes it when there is none
    std::shared_ptr<LevelEntry> GetLevelEntry() const;  // to be played: a copy that is the caller's; null without any
    const LevelEntrySetting& OfferedLevel() const { return _levelSetting; }

    bool CanAutoOpenWindow() override { return GetStatus() == ActivityStatus::IsWaitJoin && AutoOpenWindow; }
    bool CanAutoOpenMainWindow() const { return _isReturnFromLevel; }
    void SetShown() { _isReturnFromLevel = false; }
    std::vector<std::string> GetAssetLabels() const override { return {"Label_ChampionRank"}; }
    std::vector<Reward> InGameReward() const override { return {{ScoreId(), 1}}; }
    int ScoreTurn() const override { return 3; }
    std::vector<Reward> TakeUncollected() override { return {}; }  // it stays until its prize is taken

    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(ChampionRankProfile, LeaderBoardActivity, _passedLevelCount, _previousRestaurantId,
          _previousRoundFailureRate, _passedLevelIds, _levelSetting)

protected:
    void ClearProfileData() override;

private:
    // What is given up, one after the other, where a town has too few hard levels.
    enum class Leniency { None, FirstRestaurant, SameRestaurant, SameLevel };
    std::vector<const LevelEntry*> GetLevelPool(Leniency leniency) const;  // the easiest first
    const LevelEntry* Choose(const std::vector<const LevelEntry*>& pool) const;
    const LevelEntry* GetNextLevel() const;
    void NextLevel();
    void SettleGameScore(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);

    int _passedLevelCount = 0;
    int _previousRestaurantId = -1;        // its region; the next level lies elsewhere
    float _previousRoundFailureRate = -1;  // of the round's first level, 0 to 1
    std::vector<int> _passedLevelIds;      // not offered again
    LevelEntrySetting _levelSetting;
    bool _isReturnFromLevel = false;
};

}  // namespace Game
