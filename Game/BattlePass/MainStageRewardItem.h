// A column of the season pass: a stage with its reward on each of the three tracks. A lock closes the way to the stage
// in progress, and says what the rest of it costs.
#pragma once

#include <array>
#include <functional>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/BattlePass/SeasonStages.h"
#include "Game/Engine.h"

namespace Game {

class MainRewardItem : public UIComponent {
public:
    void SetData(BattlePassRewardType type, int stage);
    void RefreshShowStatus(bool isOpen);  // as the player sees it; points may still be on their way
    BattlePassRewardType RewardType() const { return _rewardType; }
    int Stage() const { return _stage; }
    const SeasonPassReward& Reward() const;
    bool IsGrandChest() const;  // the one at the very end

private:
    void ShowPlayerInFrame();
    BattlePassRewardType _rewardType{};
    int _stage = 0;
};

class MainStageStageRewardItem : public UIComponent {
public:
    using Tapped = std::function<void(Handle<MainRewardItem>)>;
    void SetData(int stage, const Tapped& onTapped);
    void Refresh(const StageData& shown);
    int Stage() const { return _stage; }
    Handle<UIComponent> Lock() const { return Need<UIComponent>("CompRewardLock"); }

private:
    std::array<Handle<MainRewardItem>, 3> _rewards;
    int _stage = 0;
};

}  // namespace Game
