/*
 * Shows a clothing reward on a card and animates it in and out. Init takes the entry and hides the
 * card, then PlayShowAnimation fills it through InitUI and reveals it. Init also undoes the faded,
 * shrunken state that PlayHideAnimation leaves, so a card can serve again.
 */
#include "Game/Common/CommonRewardUI/CommonOutfitRewardItem.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/CommonRewardUI/DisplayReward.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/OutfitFigure.h"

namespace Game {

UI_CLASS(CommonOutfitRewardItem);

void CommonOutfitRewardItem::Init(const DisplayReward& displayReward) {
    _clothingEntry = dynamic_cast<const ClothingEntry*>(displayReward.RewardEntry());
    // Has to come before the resets, or a tween still running would overwrite them.
    Tween::KillAllOf(this);
    SetAlpha(1);
    SetScale(1);
    SetVisible(false);
}

// Needs a clothing entry; PlayShowAnimation returns before this when there is none.
Task<> CommonOutfitRewardItem::InitUI() {
    SelectPage("Rarity", _clothingEntry->Rarity);
    auto picture = Need<UILoader>("Icon");
    picture->SetVisible(false);
    if (!co_await OutfitFigure::Show(Need<UIGraph>("GraphRole"), *_clothingEntry)) {
        picture->SetVisible(true);  // her content may be missing; then a picture stands there
        if (std::string url = _clothingEntry->IconUrl(); UIPackage::Exists(url)) picture->SetUrl(std::move(url));
    }
    co_await OutfitFigure::ShowLight(Need<UIGraph>("GraphEffect"), *_clothingEntry);
}

Task<> CommonOutfitRewardItem::PlayShowAnimation(bool playAnimation) {
    if (!_clothingEntry) co_return;
    co_await InitUI();
    co_await Frames(2);
    SetVisible(true);
    if (!playAnimation) co_return;
    auto scale = [this](float from, float to, float seconds) {
        return Tween::FromTo<float>(this, from, to, seconds, [this](float share) { SetScale(share); });
    };
    // Grows past full size to 1.1 and settles back in 0.3 seconds. The task ends after the first
    // 0.2, at the peak, so the caller can go on while the card settles.
    Sequence(this).Append(scale(0.8f, 1.1f, 0.2f)).Append(scale(1.1f, 1, 0.1f)).Start();
    co_await Milliseconds(200);
}

void CommonOutfitRewardItem::PlayHideAnimation() {
    Tween::KillAllOf(this);
    // Both start from the present values, so hiding a card in the middle of its entrance makes no
    // jump.
    Tween::FromTo<float>(this, Alpha(), 0, 0.15f, [this](float alpha) { SetAlpha(alpha); });
    Tween::FromTo<float>(this, Scale().X, 0, 0.15f, [this](float share) { SetScale(share); });
}

}  // namespace Game
