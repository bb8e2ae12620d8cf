// The page of the achievements: each with its next tier, how far it is and what it pays. A claimed tier leaves to the
// left while the next one comes in from the right. Several can be taken at once.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIList;
}

namespace Game {

struct AchievementsEntry;

class CompAchievementPanel;

class CompAchievementItem : public UIComponent {
public:
    // Without its panel it only shows the tier.
    void Initialize(const AchievementsEntry& tier, Handle<CompAchievementPanel> panel);
    const AchievementsEntry& ItemEntry() const { return *_entry; }

private:
    void ShowRewards();
    void Claim();

    const AchievementsEntry* _entry = nullptr;
    Handle<CompAchievementPanel> _panel;
};

class CompAchievementPanel : public UIComponent {
public:
    void Initialize();
    void RefreshList();
    Task<> OnClaimAchievementReward(Handle<CompAchievementItem> item);
    void GoToTarget(int condition);

private:
    void TakeAll();

    Handle<UIList> _achievementList;
    double _claimedAt = 0;
};

}  // namespace Game
