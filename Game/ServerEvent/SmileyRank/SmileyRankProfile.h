// The ranking event for smiling guests: some who come in a good mood carry a badge, and whoever serves them while they
// still smile has it. A won level adds its badges to the player's score.
#pragma once

#include <memory>

#include "Game/Activity/Entity/IActivityScoreInLevel.h"
#include "Game/Activity/LeaderBoardActivity.h"

namespace Game {

struct LevelInfo;
struct LevelStatistics;

class SmileyRankProfile : public LeaderBoardActivity, public IActivityScoreInLevel, public IMessageReceiver {
public:
    SmileyRankProfile() { ActivityName = "smiley_rank"; }

    bool CheckAutoOpenPreviewWindow = true;  // it still may open by itself, in this run of the game

    std::string GetActivityName() const override { return LeaderBoardActivity::GetActivityName(); }
    bool CanAutoOpenWindow() override { return GetStatus() == ActivityStatus::IsWaitJoin && AutoOpenWindow; }
    bool CanAutoOpenMainWindow();  // both score and place have changed since it was asked or seen last
    void RememberStanding();       // the player has seen it
    std::vector<std::string> GetAssetLabels() const override { return {"Label_SmileyRank"}; }
    RedPointEventType GetRedPointEventType() const override { return RedPointEventType::SmileyRank; }
    int ScoreTurn() const override { return 2; }
    std::vector<Reward> TakeUncollected() override;                       // the gifts for full pages
    bool PaysItself() const override { return GetQueryId() == EventId; }  // together with the prize

    bool ShowScoreInGame() const override;
    bool CheckCreateScore(float initialMoodRate) override;

    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(SmileyRankProfile, LeaderBoardActivity)

private:
    int OwnRank() const;  // from 1; 0 when he isn't in the list
    void TakeStageReward(int stage);
    void GetScore(int score);
    void SettleGameScore(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);

    int _checkAutoOpenScore = -1, _checkAutoOpenRank = -1;  // -1: not asked yet in this run
};

}  // namespace Game
