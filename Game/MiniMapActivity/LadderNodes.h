// The steps of a region's ladder: one for each level, and one before them. Those with presents show the free ones and
// the golden ones, which wait to be taken.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Engine.h"

namespace Engine {
class UIList;
}

namespace Game {

class CompRestaurantLevel : public UIComponent {
public:
    virtual void SetData(int region, int level);  // 0: before the first one
    int Level() const { return _level; }
    void HideProgress();
    // After a win the way to the next step grows, once, and then come the free presents.
    Task<> ShowLevelGrow();

protected:
    virtual std::string IconName() const { return "Normal"; }
    int _region = 0, _level = 0;

private:
    Task<> PutIcon();
};

class CompRestaurantRewardLevel : public CompRestaurantLevel {
public:
    void SetData(int region, int level) override;
    void Refresh();
    int GetClothingRarity() const;  // of the golden presents; -1 without clothes
    Task<> GiveFirstRewards();      // what the ladder begins with, on the first look at it

protected:
    std::string IconName() const override { return "Reward"; }

private:
    void Fill(Handle<UIList> list, const std::vector<Reward>& rewards, bool isGold);
    void ClaimGold();
};

}  // namespace Game
