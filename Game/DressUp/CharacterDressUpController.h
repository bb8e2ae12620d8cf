// Dresses one figure of the heroine. It knows what she wears and what she remembers: whatever a choice pushes out, such
// as the trousers under a dress, comes back when its place is free again. Each call is one change of her look, which
// shows in one frame.
//
//     CharacterDressUpController dressing(heroine);
//     co_await dressing.BuildCharacterByProfile();
//     co_await dressing.ChangeSkinByDressUp(*dress, true);
//
// Nothing is saved before SaveData. An animation has a pose's name behind its own: she stands, has a hand on her hip,
// or carries a bag, as her clothes ask for.
#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/DressUp/Model/DressUpData.h"
#include "Game/Engine.h"

namespace Game {

class SkeletalAnimation;
class SkinAssembleController;
struct ClothingEntry;
struct CustomizationEntry;
struct SkinAssembleData;
struct SkinEntry;

class CharacterDressUpController : public Object {
public:
    using ClothingItems = std::vector<ClothingItem>;
    using CustomizationItems = std::vector<CustomizationItem>;
    using ClothingEntries = std::vector<const ClothingEntry*>;
    using CustomizationEntries = std::vector<const CustomizationEntry*>;

    explicit CharacterDressUpController(Handle<SceneObject> characterObject, int atlasSize = 2048,
                                        bool autoUnload = true);
    bool IsUseBlankDefaultClothing = false;  // bare places get the plain clothes instead of her usual ones

    const Handle<SceneObject>& CharacterObject() const { return _characterObject; }
    const Handle<Game::SkeletalAnimation>& SkeletalAnimation() const { return _skeletalAnimation; }
    const Handle<Game::SkinAssembleController>& SkinAssembleController() const { return _skinAssembleController; }
    Game::DressUpData& DressUpData() { return _dressUpData; }
    const ClothingItems& InUseClothingItems() const { return _dressUpData.InUseClothingItems.Items(); }
    const CustomizationItems& InUseCustomizationItems() const { return _dressUpData.InUseCustomizationItems.Items(); }

    ClothingItems QueryClothesNotOwned() const;
    CustomizationItems QueryCustomizationNotOwned() const;
    bool IsPutOn(int skinId) const;  // an outfit: all of it, and no other clothes
    bool CheckIsHaveLongSleeved() const;
    bool CheckIsHaveHandBag() const;
    Color GetCustomColorByCategory(const std::string& category) const;

    // Builds, one for each figure. They end when she is there and idle. Without looks given she has the saved ones.
    Task<> BuildCharacterByProfile();
    Task<> BuildCharacter(ClothingItems clothing, std::optional<CustomizationItems> customization = {});
    Task<> BuildBlankDefaultClothingCharacter(std::optional<CustomizationItems> customization = {});
    Task<> BuildCharacterByOutfit(const ClothingEntry& outfitEntry);
    Task<> BuildCharacterInGuide();
    Task<> BuildCharacter(ClothingItems clothing, ClothingItems stagedClothing, CustomizationItems customization,
                          CustomizationItems stagedCustomization);

    // What the player does in the wardrobe, with its sound and animation.
    Task<> ChangeSkinByDressUp(const SkinEntry& skin, bool isPutOn, int colorIndex = -1);
    Task<> PutOnCustomizationByDressUp(CustomizationItems items);

    Task<> PutOnClothing(const ClothingEntry& entry) { return PutOnClothing(ClothingEntries{&entry}); }
    Task<> PutOnClothing(const ClothingItems& items);
    Task<> PutOnClothing(ClothingEntries entries);
    // Without recovering, what was worn there before doesn't come back.
    Task<> TakeOffClothing(const ClothingEntry& entry, bool recoverPreviousSkins = true) {
        return TakeOffClothing(ClothingEntries{&entry}, recoverPreviousSkins);
    }
    Task<> TakeOffClothing(ClothingEntries entries, bool recoverPreviousSkins = true);
    Task<> TakeOffClothingNotOwned();
    Task<> PutOnCustomization(const CustomizationEntry& entry, int colorIndex);
    Task<> PutOnCustomization(CustomizationItems items);
    Task<> TakeOffCustomization(CustomizationEntries entries);  // something else takes its place
    Task<> TakeOffCustomizationNotOwned();

    Task<> ResetDressUp(bool resetAnim = true);  // takes off what isn't hers
    Task<> ResetInUseClothing();                 // back to the saved clothes
    Task<> ResetBlankDefaultClothing();
    Task<> SaveData();

    std::string GetAnimationSuffix() const;
    std::string GetAnimationNameByPrefix(const std::string& prefix) const { return prefix + GetAnimationSuffix(); }
    std::string GetIdleAkimboAnimationName() const;
    void PlayIdleAnimation();
    void PlayPhotoAnimation();
    void PlayCaptureAvatarAnimation();
    void PlayInteractAnimation();
    void PlayDressUpAnimation(const std::string& category);
    void PlayChangeCustomizationAnimation();
    void PlayFirstCustomizationAnimation();
    void PlayApplauseAnimation();
    void PlayAnimation(const std::string& animName, bool loop);
    void PlayAnimationLoopWithPrefix(const std::string& prefix);
    void TryPlayAnimationOnceWithPrefix(const std::string& prefix);  // then idle
    float GetAnimationTime(const std::string& animClipName) const;
    float GetInteractAnimationTime() const;

private:
    // What one operation changes of her skin.
    struct Change;
    static CustomizationItems SavedCustomization();
    bool IsOwned(int id) const;
    bool CanUseClothingItem(const ClothingEntry& entry) const;
    void Wear(const ClothingEntry& entry, Change& change);  // something that comes back or fills a bare place
    void TakeOut(const std::string& category, bool addStaged, Change& change);
    void AddClothing(const ClothingEntry& entry, Change& change);
    void AddCustomization(const CustomizationEntry& entry, int colorIndex, bool addStaged, Change& change);
    void RemoveCustomization(const CustomizationEntry& entry, bool addStaged, Change& change);
    void CheckDefaultClothing(Change& change);
    template <class OnClothing, class OnCustomization>
    void ForEachPiece(const ClothingEntry& outfit, OnClothing onClothing, OnCustomization onCustomization) const;
    int ColorIndexInOutfit(const ClothingEntry& outfit, const CustomizationEntry& piece, int worn) const;
    void AddOutfitClothing(const ClothingEntry& outfit, Change& change);
    void RemoveOutfitClothing(const ClothingEntry& outfit, Change& change);
    void CheckRemoveLastPutOnOutfitCustomization(int lastOutfitId, const ClothingEntry& newOutfit, Change& change);
    template <class MayReturn>
    void RecoverClothing(MayReturn mayReturn, Change& change);
    void RecoverPreviousCustomization(int previousOutfitId, Change& change);
    void ForgetOutfits() { _previousPutOnOutfitId = _currentPutOnOutfitId = 0; }
    Task<> Apply(Change change);
    void UpdateCustomizationColorWithBodyColor();

    Game::DressUpData _dressUpData;
    Handle<SceneObject> _characterObject;
    Handle<Game::SkinAssembleController> _skinAssembleController;
    Handle<Game::SkeletalAnimation> _skeletalAnimation;
    int _previousPutOnOutfitId = 0, _currentPutOnOutfitId = 0;
    bool _isInitializeBuildSkinFinished = false;
};

}  // namespace Game
