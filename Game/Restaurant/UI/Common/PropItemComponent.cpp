/*
 * Fills one entry of the bag from a booster and its count. The count decides the look: an owned
 * booster gets its skeleton, a missing one a still picture, a grey level and, where it applies,
 * the upgrade sign. For an owned booster the task ends once the skeleton is set.
 */
#include "Game/Restaurant/UI/Common/PropItemComponent.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/Animation/SkeletonIconHelper.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(PropItemComponent);

constexpr float IconScale = 0.7f;

Task<> PropItemComponent::Initialize(const ConsumablesEntry& booster, int count, bool isInRestaurant, bool isSelected) {
    bool isOwned = count > 0;
    // Shown only outside a restaurant, for level 2 or higher with none owned, and once
    // BoosterUpgrades is unlocked. Level 1 doesn't get it, nor does -1, which has no level text
    // either.
    bool canUpgrade = !isOwned && booster.Lv > 1 && !isInRestaurant &&
                      Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::BoosterUpgrades);
    Need("SelectImage")->SetVisible(isSelected);
    Need("UpgradeImage")->SetVisible(canUpgrade);
    Need("TextCount")->SetText(std::to_string(isOwned ? count : 0));
    ShowLevel(booster, isOwned);
    // What the player doesn't have doesn't move.
    Handle<UILoader> picture = Need<UILoader>("Icon");
    Handle<UIObject> living = Need("GraphIcon");
    picture->SetUrl(isOwned ? "" : booster.IconUrl());
    living->SetVisible(isOwned);
    if (isOwned) co_await SkeletonIconHelper::SetSkeletonIcon(living, booster.Id, false, IconScale);
}

void PropItemComponent::ShowLevel(const ConsumablesEntry& booster, bool isOwned) {
    Handle<UIObject> level = Need("TextLV");
    level->SetGreyed(!isOwned);
    level->SetText(booster.Lv == -1 ? ""
                                    : Format("[color=#ffe71d,#ff7e2f]{0}[/color]",
                                             StringUtils::GetLocalizedString("LEVEL_0", booster.Lv)));
}

}  // namespace Game
