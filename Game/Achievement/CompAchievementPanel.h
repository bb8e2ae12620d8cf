// The page of the achievements: each with its next tier, how far it is and what it pays. A claimed tier leaves to the
// left while the next one comes in from the right.
#pragma once

#include <functional>
#include <memory>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIList;
}

namespace Game {

struct AchievementsEntry;

class CompAchievementItem : public UIComponent {
public:
    // Without a handler it only shows the tier.
    void Initialize(const AchievementsEntry& tier, std::function<void()> onClaimed);
    const AchievementsEntry& ItemEntry() const { return *_entry; }

private:
    void ShowRewards();
    void Claim();

    const AchievementsEntry* _entry = nullptr;
    std::function<void()> _onClaimed;
};

class CompAchievementPanel : public UIComponent {
public:
    void Initialize();
    void RefreshList();

private:
    Task<> OnClaimAchievementReward(Handle<CompAchievementItem> item);

    Handle<UIList> _achievementList;
};

}  // namespace Game
