// One goal of the level on its display: an icon, a number and a bar.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Canvas/CanvasText.h"
#include "Engine/Motion/Tween.h"
#include "Game/Engine.h"

namespace Game {

enum class LevelGoal : int;

class GameTargetItem : public Component {
public:
    Handle<CanvasImage> ImgGoal, LoaderBar;
    Handle<CanvasText> CurValue, TextMaxValue;
    Handle<SceneObject> SuffixGo;
    float FixValue = 0;  // of the bar: what stands for the smallest value

    int MaxValue = 0, OriginValue = 0;  // full, and shown now

    virtual void Initialize(std::shared_ptr<Sprite> sprite, int current, int max, bool showSuffix);
    virtual Task<> UpdateValue(int value);   // the main goal: shakes and counts up, for a second
    virtual void RefreshValue(float value);  // the side goal: at once
    virtual float GetCurPercent(int value) const;
    Task<> DynamicRefresh(float value);  // from 0, when a lost level goes on
    Vec3 Pos() const;                    // flights end here

protected:
    void OnCreate() override;
    void Show(std::shared_ptr<Sprite> sprite, int current, int max);  // what every first look has
    void FillBar(float share, float seconds, Ease ease = DefaultEase);
    Tween LimitTweener;  // the pulse of the last seconds

private:
    void FixOffset();
    void CheckPulse();

    CLASS(GameTargetItem, Component, ImgGoal, LoaderBar, CurValue, TextMaxValue, SuffixGo, FixValue)
};

// One of the marks along the bar.
class LevelScoreItem : public Component {
public:
    Handle<CanvasImage> Icon;
    std::vector<std::shared_ptr<Sprite>> Sprites;  // not reached, reached

    void ChangeStatus(bool isReached);
    CLASS(LevelScoreItem, Component, Icon, Sprites)
};

// The goal of a normal level, with a star at each of three thresholds.
class GameLevelScoreGoalItem : public GameTargetItem {
public:
    std::vector<Handle<LevelScoreItem>> LevelScoreItems;
    Handle<SceneObject> CurrentStatusTrans;  // points at the next star
    Handle<CanvasText> CurValue2;

    using GameTargetItem::Initialize;
    void Initialize(std::shared_ptr<Sprite> sprite, int current, std::vector<int> thresholds);
    Task<> UpdateValue(int value) override;
    void RefreshValue(float value) override;
    float GetCurPercent(int value) const override;
    int GetCurLevelScore(int value) const;

private:
    void UpdateScoreStep(float value);
    void FixCurrentStatusTransPos(int index);
    void ShowCurrentStatusIdle();
    static Task<> ShowEffect(Handle<SceneObject> mark);
    std::vector<int> _maxValues;
    int _levelScore = 0;
    Tween _idleTweener, _tweener;

    CLASS(GameLevelScoreGoalItem, GameTargetItem, LevelScoreItems, CurrentStatusTrans, CurValue2)
};

// What flies to the goal.
class TargetFlyItem : public Component {
public:
    Handle<CanvasImage> Icon;
    std::vector<std::shared_ptr<Sprite>> Sprites;  // a coin, a dish

    void Initialize(LevelGoal goal);
    CLASS(TargetFlyItem, Component, Icon, Sprites)
};

}  // namespace Game
