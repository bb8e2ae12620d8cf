// A duel's time: the clock of its display, the digits of the last ten seconds, and the banner before everything pays
// double.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Animation/ClipPlayer.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetItem.h"

namespace Game {

// Or the guests that are still to come.
class RestaurantPKCountDown : public GameTargetItem {
public:
    void Initialize(std::shared_ptr<Sprite> sprite, int current, int max, bool showSuffix) override;
    void RefreshValue(float value) override;
    void ShowTime(int seconds);

private:
    void ShowGoal();
    CLASS(RestaurantPKCountDown, GameTargetItem)
};

class RestaurantPKCountDownTips : public Component {
public:
    Handle<CanvasImage> ImageCountDown, ImageBg;
    std::vector<std::shared_ptr<Sprite>> Digits;  // 1 to 10

    void Initialize();
    void CheckShowCountDownTips(float seconds);

private:
    void Begin(float seconds);
    void SetCD(int digit);
    Tween Fold(float from, float to, float seconds, Ease ease);
    Tween FadeBackground(float to);

    int _currentDisplayCD = -1;  // none yet
    Tween _cdTextSequence, _bgTweener;

    CLASS(RestaurantPKCountDownTips, Component, ImageCountDown, ImageBg, Digits)
};

class RestaurantPKDoubleScoreTips : public Component {
public:
    Handle<SceneObject> LightingTips;  // while it lasts
    Handle<ClipPlayer> Announcement;   // a second before

    void Initialize();
    Task<> Show();

    CLASS(RestaurantPKDoubleScoreTips, Component, LightingTips, Announcement)
};

}  // namespace Game
