// What the player does with the heroine in the wardrobe, and how she moves.
#include <algorithm>

#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/SkinAssembleController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"

namespace Game {

// An unknown id or a single item is worn when its id is among the clothes or customizations in
// use. An outfit has a stricter rule: she must wear its pieces and no other clothes.
bool CharacterDressUpController::IsPutOn(int skinId) const {
    auto wears = [this](int id) {
        return std::ranges::find(InUseClothingItems(), id, &ClothingItem::Id) != InUseClothingItems().end() ||
               std::ranges::find(InUseCustomizationItems(), id, &CustomizationItem::Id) !=
                   InUseCustomizationItems().end();
    };
    const auto& clothes = Config<ClothingConfig>();
    const ClothingEntry* outfit = clothes.QueryById(skinId);
    if (!outfit || !outfit->IsOutfit()) return wears(skinId);
    size_t pieces = 0;
    for (int piece : outfit->Collection) {
        // A piece found in neither table is skipped: it neither fails the outfit nor adds to the
        // count.
        const bool isClothing = clothes.CheckIsClothing(piece);
        // An outfit may also name the colour of a part of her.
        if ((isClothing || Config<CustomizationConfig>().QueryById(piece)) && !wears(piece)) return false;
        pieces += isClothing;
    }
    // Only clothing is counted, since customizations are not part of InUseClothingItems. For an
    // outfit of dress, shoes and a hair colour, pieces is 2; if she has also put on a hat, three
    // clothes are in use and the outfit no longer counts as worn.
    return pieces == InUseClothingItems().size();
}

// The change is awaited first, so the notice to the skin controller, the animation and the sound
// follow a finished change. Taking something off ends after the notice, with no animation or
// sound.
Task<> CharacterDressUpController::ChangeSkinByDressUp(const SkinEntry& skin, bool isPutOn, int colorIndex) {
    const ClothingEntry* clothing = skin.AsClothingEntry();
    const CustomizationEntry* look = skin.AsCustomizationEntry();
    if (clothing) {
        co_await (isPutOn ? PutOnClothing(*clothing) : TakeOffClothing(*clothing));
    } else if (look) {
        const CustomizationItem* worn = _dressUpData.InUseCustomizationItems.Get(look->Category);
        // An index of -1 asks to keep the colour of what is worn in the same category: over a
        // piece with index 3 the new one gets 3 too. With nothing worn there, -1 is passed on as
        // it is.
        if (colorIndex == -1 && worn) colorIndex = worn->ColorIndex;
        co_await (isPutOn ? PutOnCustomization(*look, colorIndex) : TakeOffCustomization({look}));
    }
    if (_skinAssembleController) _skinAssembleController->ActiveDressUpOperationCompleted();
    if (!isPutOn) co_return;
    if (clothing) {
        // The category itself serves as the animation prefix, so a category without a clip of its
        // own falls back to idle.
        PlayDressUpAnimation(clothing->Category);
        const bool isOrnament = clothing->Group == static_cast<int>(ClothingSkinGroup::Ornaments);
        PlaySound(isOrnament ? SoundEffect::PutOnOrnaments : SoundEffect::PutOnClothing);
    } else if (look) {
        PlayChangeCustomizationAnimation();
    }
}

Task<> CharacterDressUpController::PutOnCustomizationByDressUp(CustomizationItems items) {
    co_await PutOnCustomization(std::move(items));
    if (_skinAssembleController) _skinAssembleController->ActiveDressUpOperationCompleted();
    PlayChangeCustomizationAnimation();
}

Task<> CharacterDressUpController::SaveData() {
    // What the tutorial dresses her in is not kept.
    const bool isClothingHers = GuideManager::Instance().CheckForceGuideFinishedById(Lessons::FirstLevel);
    // The reset must be over before the items are read below, as the profile is to get the state
    // it leaves behind. While the first level is unfinished, both the reset and the saving of
    // clothes are left out, and only customizations are written.
    if (isClothingHers) co_await ResetDressUp(false);
    Profile<CharacterCustomizationProfile>()->UpdateItems(InUseCustomizationItems(),
                                                          _dressUpData.StagedCustomizationItems.Items());
    if (isClothingHers)
        Profile<CharacterDressUpProfile>()->UpdateItems(InUseClothingItems(), _dressUpData.StagedClothingItems.Items());
}

// The handbag is asked about first, so it decides even when she also has long sleeves.
std::string CharacterDressUpController::GetAnimationSuffix() const {
    if (CheckIsHaveHandBag()) return DressUpShared::AnimationSuffixHandBag;
    return CheckIsHaveLongSleeved() ? DressUpShared::AnimationSuffixAkimbo : DressUpShared::AnimationSuffixStand;
}
// Differs from GetAnimationSuffix when she has neither handbag nor long sleeves: that one gives
// the standing suffix, this one still gives akimbo.
std::string CharacterDressUpController::GetIdleAkimboAnimationName() const {
    return std::string(DressUpShared::Idle) +
           (CheckIsHaveHandBag() ? DressUpShared::AnimationSuffixHandBag : DressUpShared::AnimationSuffixAkimbo);
}

// A call before the skin is first built, or without a skeleton, is dropped and not made up for
// later.
void CharacterDressUpController::PlayAnimationLoopWithPrefix(const std::string& prefix) {
    if (_isInitializeBuildSkinFinished && _skeletalAnimation)
        _skeletalAnimation->TryPlaySkeletonAnim(GetAnimationNameByPrefix(prefix), true);
}
void CharacterDressUpController::TryPlayAnimationOnceWithPrefix(const std::string& prefix) {
    if (!_isInitializeBuildSkinFinished || !_skeletalAnimation) return;
    // The clip may outlast her, so the callback holds a Handle and tests it before use.
    auto idle = [self = Handle(this)] {
        if (self) self->PlayIdleAnimation();
    };
    // When the clip cannot be started the callback is not relied on; idle is started directly, so
    // that she does not stay without an animation.
    if (!_skeletalAnimation->TryPlaySkeletonAnim(GetAnimationNameByPrefix(prefix), false, idle)) PlayIdleAnimation();
}

void CharacterDressUpController::PlayIdleAnimation() {
    PlayAnimationLoopWithPrefix(DressUpShared::Idle);
}
void CharacterDressUpController::PlayPhotoAnimation() {
    PlayAnimationLoopWithPrefix(DressUpShared::PhotoIdle);
}
void CharacterDressUpController::PlayCaptureAvatarAnimation() {
    // Clearing needs only the skeleton, while the loop also needs the finished build; before that,
    // the tracks are emptied and nothing new starts.
    if (_skeletalAnimation) _skeletalAnimation->ClearTracks();
    PlayAnimationLoopWithPrefix(DressUpShared::AvatarIdle);
}
void CharacterDressUpController::PlayInteractAnimation() {
    TryPlayAnimationOnceWithPrefix(DressUpShared::Interact);
}
void CharacterDressUpController::PlayDressUpAnimation(const std::string& category) {
    TryPlayAnimationOnceWithPrefix(category);
}
void CharacterDressUpController::PlayChangeCustomizationAnimation() {
    TryPlayAnimationOnceWithPrefix(DressUpShared::CustomizationAnimationPrefix);
}

// Plays a clip by its exact name, without the suffix for handbag or sleeves. Unlike
// TryPlayAnimationOnceWithPrefix it does not wait for the finished build, and it leaves the
// current animation alone if the clip cannot start.
static void PlayOnceThenIdle(CharacterDressUpController& heroine, const char* clip) {
    if (!heroine.SkeletalAnimation()) return;
    heroine.SkeletalAnimation()->TryPlaySkeletonAnim(clip, false, [self = Handle(&heroine)] {
        if (self) self->PlayIdleAnimation();
    });
}
void CharacterDressUpController::PlayFirstCustomizationAnimation() {
    PlayOnceThenIdle(*this, DressUpShared::ShowSmiling);
}
void CharacterDressUpController::PlayApplauseAnimation() {
    PlayOnceThenIdle(*this, DressUpShared::Applause);
}
void CharacterDressUpController::PlayAnimation(const std::string& animName, bool loop) {
    if (loop)
        PlayAnimationLoopWithPrefix(animName);
    else
        TryPlayAnimationOnceWithPrefix(animName);
}

float CharacterDressUpController::GetAnimationTime(const std::string& animClipName) const {
    return _skeletalAnimation ? _skeletalAnimation->GetAnimationTime(animClipName) : 0;
}
float CharacterDressUpController::GetInteractAnimationTime() const {
    return GetAnimationTime(DressUpShared::Interact);
}

}  // namespace Game
