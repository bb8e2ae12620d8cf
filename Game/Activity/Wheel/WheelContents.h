// The looks of a wheel of fortune: its ring of slots, and the lights on its rim. Both are told what the wheel does.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class BaseWheelDataController;

// Every child whose name contains "RewardItem" is a slot. There must be as many as the wheel has.
class WheelRewardContent : public UIComponent {
public:
    void InitData(BaseWheelDataController& wheel);  // which lives longer
    void PlayIdleAnimation();
    void PlayLotteryDrawAnimation(float targetAngle, float duration);  // three whole turns, and on to the angle
    void PlayResultAnimation();
    Task<> PlayResetAnimation();  // the slots gather in the middle and come back filled anew

protected:
    void Constructed() override;

private:
    void RefreshDisplay();
    void Turn(float from, float to, float seconds, Ease ease, int loops = 1);
    BaseWheelDataController* _wheelDataController = nullptr;
    std::vector<Handle<UIComponent>> _listRewardItem;
};

class WheelLightContent : public UIComponent {
public:
    void PlayIdleAnimation() { Alternate(0.7f); }
    void PlayLotteryDrawAnimation() { Alternate(0.2f); }
    void PlayResultAnimation();
    void PlayResetAnimation();

protected:
    void Constructed() override;

private:
    void Alternate(float seconds);
    std::vector<Handle<UIObject>> _listLightingImage;
};

}  // namespace Game
