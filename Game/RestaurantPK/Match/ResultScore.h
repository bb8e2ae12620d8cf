// Where both scores of a duel came from. Two bars grow towards each other part by part, and the last part carries them
// to the place where they meet.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Audio/SEManager.h"

namespace Engine {
class UIImage;
}

namespace Game {

class RestaurantPKRuntimeData;
struct PlayerScore;

ENUM(ResultScoreDetailType, PetAssist, Skill, Tips, Combo, Earnings)

// What a part brings, what it adds up to, and how much of the bar is full then.
struct ResultScoreStage {
    struct Side {
        int Score = 0, Total = 0;
        float Fill = 0;
    };
    Side Self, Opponent;
};
float GetProgressBarValue(int selfScore, int opponentScore);  // where the bars meet, 0.15 to 0.85
std::array<ResultScoreStage, 5> GetResultScoreStages(const PlayerScore& self, const PlayerScore& opponent);

class ResPKResultScoreDetailItem : public UIComponent {
public:
    void SetData(ResultScoreDetailType type, int score);
    Task<> Show();
    void ChangeScore(float seconds);
    void ShowAtOnce();

private:
    int _score = 0;
};

class ResPKResultScoreProgressBarPlayerInfo : public UIComponent {
public:
    Task<> InitializeUI(bool isSelf);
    void ChangeScore(int target, float seconds);
    Task<> ShowCrown();
    void ImmediatelyShow(int score, bool hasCrown);

private:
    void SetScore(int score);
    int _displayScore = 0;
};

class ResPKResultScoreProgressBar : public UIComponent {
public:
    Task<> InitializeUI();
    Task<> PlayAnimation();  // ends with the winner's crown
    void SetSkip();

private:
    struct Row {
        Handle<ResPKResultScoreDetailItem> Self, Opponent;
    };
    void InitializeScoreDetail();
    Task<> CreateEffects();
    Task<> PlayStage(size_t index);
    Task<> Collide();
    void SetBars(float self, float opponent);
    Handle<ResPKResultScoreProgressBarPlayerInfo> Info(bool isSelf) const;

    std::shared_ptr<RestaurantPKRuntimeData> _match;
    std::array<ResultScoreStage, 5> _stages;
    std::vector<Row> _rows;
    SoundLoop _changeScoreSound;
    float _selfValue = 0, _opponentValue = 0;
    bool _isSkip = false, _isPlayAnimEnd = false;
};

}  // namespace Game
