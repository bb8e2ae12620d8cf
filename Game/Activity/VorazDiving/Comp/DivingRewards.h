// What the dive has found so far: in a strip while it goes on, in rows where it is counted.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Engine.h"

namespace Game {

class CommonRewardIconItem;

// One kind of reward, with a glow behind it.
class VorazDivingUICompRewardItem : public UIComponent {
public:
    void SetReward(const Reward& reward);
    void Add(int amount);  // counts up to it
    int Id() const { return _id; }
    Handle<CommonRewardIconItem> ItemIcon() const;

protected:
    void Constructed() override;

private:
    int _id = 0, _amount = 0;
};

class VorazDivingUICompRewardContainer : public UIComponent {
public:
    // The cell that the reward will fly to, in view. A new one shows itself when the reward is added.
    Task<Handle<VorazDivingUICompRewardItem>> ScrollToShowItem(int id);
    void AddReward(const Reward& reward);
    std::vector<Handle<VorazDivingUICompRewardItem>> GetShowingReward() const;  // those with their middle in view
    void Clear();
};

// Up to three rows in the middle, smaller when they are many.
class DivingRewardRows : public UIComponent {
public:
    void AddReward(const Reward& reward);
    void Clear() { RemoveAll(true); }

protected:
    void SizeChanged() override;

private:
    void Arrange();
};

// The last prize, with what it holds.
class VorazDivingUICompShell : public UIComponent {
public:
    void Init(const std::vector<Reward>& finalRewards);
    void Reset();
};

}  // namespace Game
