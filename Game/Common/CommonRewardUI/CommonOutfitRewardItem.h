// The card of a rewarded outfit: the heroine in it, before the light of its rarity.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

struct ClothingEntry;
struct DisplayReward;

class CommonOutfitRewardItem : public UIComponent {
public:
    void Init(const DisplayReward& displayReward);  // it stays out of sight
    Task<> PlayShowAnimation(bool playAnimation = true);
    void PlayHideAnimation();

private:
    Task<> InitUI();
    const ClothingEntry* _clothingEntry = nullptr;  // null when it is none: then the card never shows
};

}  // namespace Game
