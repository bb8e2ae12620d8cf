// The parts of the guild's check-in: what all have brought together, and the ways to bring something.
#pragma once

#include <vector>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Server/DataModels/Team.h"

namespace Game {

class CompProgressGiftItem;

class CompCheckInTop : public UIComponent {
public:
    void Initialize(const TeamCheckin& state, const std::vector<CheckInStageReward>& stages, Callback dayIsOver);
    void AddProgress(int points);  // before the server's new state is shown
    void SetStageClaimed(int stagePoint);
    Handle<UIObject> FlyTarget() const { return Need("CheckInNumber"); }

private:
    void ShowGifts(const std::vector<CheckInStageReward>& stages);

    TeamCheckin _state;
    std::vector<Handle<CompProgressGiftItem>> _gifts;
    TimerRef _countdown;
};

class CompCheckInItem : public UIComponent {
public:
    void Initialize(CheckinTypes type, const TeamCheckin& state, int price);
    void ShowRewards(const std::vector<Reward>& rewards);
    static int PointsOf(CheckinTypes type) { return static_cast<int>(type); }

private:
    void ShowAdvert();  // adverts become ready by themselves
    TimerRef _look;
};

}  // namespace Game
