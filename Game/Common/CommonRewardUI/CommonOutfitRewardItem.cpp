#include "Game/Common/CommonRewardUI/CommonOutfitRewardItem.h"

#include <algorithm>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/CommonRewardUI/DisplayReward.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/Model/SkinConfig.h"

namespace Game {

UI_CLASS(CommonOutfitRewardItem);

static constexpr const char* Heroine = "Assets/Game/DressUp/Role/Prefabs/MainCharacter.prefab";
static constexpr float HeroineScale = 0.82f, LightScale = 70;  // design units in a unit

void CommonOutfitRewardItem::Init(const DisplayReward& displayReward) {
    _clothingEntry = dynamic_cast<const ClothingEntry*>(displayReward.RewardEntry());
    Tween::KillAllOf(this);
    SetAlpha(1);
    SetScale(1);
    SetVisible(false);
}

Task<> CommonOutfitRewardItem::InitUI() {
    SelectPage("Rarity", _clothingEntry->Rarity);
    co_await ShowHeroine();
    co_await ToolkitUtils::CreateObjectToGGraph("Assets/Game/Effects/Effect_UI_PetQuality_" +
                                                    std::to_string(std::clamp(_clothingEntry->Rarity, 1, 3)) +
                                                    ".prefab",
                                                Need<UIGraph>("GraphEffect"), LightScale);
}

Task<> CommonOutfitRewardItem::ShowHeroine() {
    Handle<SceneObject> heroine = co_await AssetsManager::Instance().LoadAndInstanceAsync(Heroine);
    auto picture = Need<UILoader>("Icon");
    picture->SetVisible(!heroine);
    if (!heroine) {  // her content may be missing; then a picture stands there
        if (std::string url = _clothingEntry->IconUrl(); UIPackage::Exists(url)) picture->SetUrl(std::move(url));
        co_return;
    }
    Need<UIGraph>("GraphRole")->SetContent(new UIHolder(heroine));
    heroine->SetLocalPosition({});
    heroine->SetLocalScale(HeroineScale);
    co_await CharacterDressUpController(heroine).BuildCharacterByOutfit(*_clothingEntry);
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
    Sequence(this).Append(scale(0.8f, 1.1f, 0.2f)).Append(scale(1.1f, 1, 0.1f)).Start();
    co_await Milliseconds(200);
}

void CommonOutfitRewardItem::PlayHideAnimation() {
    Tween::KillAllOf(this);
    Tween::FromTo<float>(this, Alpha(), 0, 0.15f, [this](float alpha) { SetAlpha(alpha); });
    Tween::FromTo<float>(this, Scale().X, 0, 0.15f, [this](float share) { SetScale(share); });
}

}  // namespace Game
