/*
 * Keeps a pet's clothes in two lists, worn and staged, and has the skin and skeleton follow them.
 * Changes of clothing edit the worn list through TakeOut and Put and then end in Apply, which
 * first puts staged pieces back where a place is free and then sends the whole list to the skin.
 * Animations go through PlayAnimation, which also sets the sound for the skeleton's events. Skin
 * and skeleton may both be missing: the lists are still kept up, and animations then do nothing.
 */
#include "Game/DressUp/PetDressUpController.h"

#include <algorithm>

#include "Engine/Toolkit/UIHolder.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/PetDressUpProfile.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/SkinAssembleController.h"
#include "Game/PetHome/PetConfig.h"

namespace Game {

Task<std::shared_ptr<PetDressUpController>> PetDressUpController::Create(int petId, Handle<UIGraph> place, float scale,
                                                                         Vec2 position) {
    const PetEntry* row = Config<PetConfig>().QueryById(petId);
    Handle<SceneObject> pet =
        row ? co_await AssetsManager::Instance().LoadAndInstanceAsync(row->QueryAssetPath()) : nullptr;
    if (!pet) {
        Logger::Error("没有宠物资源");
        co_return nullptr;
    }
    TrySetActive(pet->Find("Shadow"), false);
    pet->SetLocalPosition({0, -1000, 0});  // out of sight until it is dressed
    auto controller = std::make_shared<PetDressUpController>(petId, pet);
    co_await controller->BuildCharacterByProfile();
    // The window may have closed while the pet was being dressed. The pet isn't in a holder yet,
    // so it has to be destroyed here.
    if (!place || !pet) {
        if (pet) pet->Destroy();
        co_return nullptr;
    }
    // The holder multiplies by scale, so the position is divided by it first: with a scale of 125,
    // an X of 250 becomes 2 and lands 250 from the origin. The scale must not be 0.
    pet->SetLocalPosition({position.X / scale, position.Y / scale, 0});
    Handle<UIHolder> holder = new UIHolder(pet);
    holder->SetUnits({scale, scale});
    place->SetContent(holder);
    controller->PlayIdleAnimation();
    co_return controller;
}

PetDressUpController::PetDressUpController(int petId, Handle<SceneObject> pet, int atlasSize, bool autoUnload)
    : _petId(petId),
      _pet(pet),
      _skin(pet->Get<SkinAssembleController>()),
      _skeleton(pet->GetInChildren<Game::SkeletalAnimation>(true)) {
    if (_skin) {
        _skin->SetAtlasSize(atlasSize);
        _skin->SetAutoUnload(autoUnload);
    }
    if (!_skeleton) return;
    // Set once for the controller's life. It reads _sound when the event comes, so the sound of
    // the latest PlayAnimation call is the one that plays.
    _skeleton->SetEvent({this, [this](const SkeletonEvent& event) {
                             if (event.Name == "sound" && _sound) _sound(_petId);
                         }});
}

Task<> PetDressUpController::BuildCharacterByProfile() {
    auto saved = Profile<PetDressUpProfile>();
    Items worn = saved->QueryUseItemsByPetId(_petId);
    return BuildCharacter(std::move(worn), saved->QueryStagedItemsByPetId(_petId));
}

// Pieces whose row is gone are dropped here, so the result can be shorter than the list, but it
// holds no null.
static PetDressUpController::Entries EntriesOf(const PetDressUpController::Items& items) {
    PetDressUpController::Entries entries;
    for (const PetClothingItem& item : items)
        if (const PetClothingEntry* entry = item.QueryEntry()) entries.push_back(entry);
    return entries;
}

Task<> PetDressUpController::BuildCharacter(Items inUse, Items staged) {
    _worn.Clear();
    _staged.Clear();
    if (_skin) _skin->Initialize();
    Entries entries = EntriesOf(inUse);
    if (!entries.empty()) {
        co_await PutOnPetClothing(std::move(entries));
        if (_skin) _skin->CheckUnloadUnusedAssets(true).Detach();
    }
    // The staged pieces come in only after the dressing. PutOnPetClothing ends in Apply, which
    // would otherwise put them on at once wherever a place is free, and the pet would not look as
    // it was saved.
    std::erase_if(staged, [](const PetClothingItem& item) { return !item.QueryEntry(); });
    _staged.Set(std::move(staged));
    co_await NextFrame();
    PlayIdleAnimation();
}

// Clothes

bool PetDressUpController::CanUsePetClothingItem(const PetClothingEntry& entry) const {
    // A place is free when no worn piece has this category or names it among those it excludes.
    return std::ranges::none_of(EntriesOf(_worn.Items()), [&](const PetClothingEntry* worn) {
        return worn->Category == entry.Category || std::ranges::count(worn->ExclusiveCategories(), entry.Category);
    });
}

// Empties one place and notes the piece for the skin to remove. With addStaged it is remembered
// too, but only if the player owns it, so a piece that was merely tried on is forgotten once
// another pushes it out.
void PetDressUpController::TakeOut(const std::string& category, bool addStaged,
                                   std::vector<const SkinEntry*>& removed) {
    std::optional<PetClothingItem> worn = _worn.Take(category);
    if (!worn) return;
    if (addStaged && Profile<ClosetProfile>()->HasItem(worn->Id)) _staged.Put(*worn);
    removed.push_back(worn->QueryEntry());
}

// An outfit's pieces instead of the outfit.
static PetDressUpController::Entries PiecesOf(const PetDressUpController::Entries& entries) {
    PetDressUpController::Entries pieces;
    for (const PetClothingEntry* entry : entries) {
        // An empty Collection marks a single piece. Otherwise the entry itself is left out and its
        // pieces stand in for it, one level deep; ids without a row are skipped.
        if (entry->Collection.empty()) pieces.push_back(entry);
        for (int id : entry->Collection)
            if (const PetClothingEntry* piece = Config<PetClothingConfig>().QueryById(id)) pieces.push_back(piece);
    }
    return pieces;
}

Task<> PetDressUpController::PutOnPetClothing(Entries entries) {
    std::vector<const SkinEntry*> removed;
    // Places are cleared before the piece goes in. Say a new piece of category A excludes B: the
    // worn A and B pieces both leave, and the owned ones are staged. When the new piece is taken
    // off later, Apply finds both places free and puts them back. Of two pieces with one category
    // in the same call, the later stays on.
    for (const PetClothingEntry* entry : PiecesOf(entries)) {
        TakeOut(entry->Category, true, removed);
        for (const std::string& category : entry->ExclusiveCategories()) TakeOut(category, true, removed);
        _worn.Put({entry->Id, entry->PetId});
    }
    return Apply(std::move(removed));
}

Task<> PetDressUpController::TakeOffPetClothing(Entries entries) {
    std::vector<const SkinEntry*> removed;
    // Goes by category, so whatever is worn in that place comes off. Nothing is staged, or Apply
    // would put the same piece straight back on.
    for (const PetClothingEntry* entry : PiecesOf(entries)) TakeOut(entry->Category, false, removed);
    co_await Apply(std::move(removed));
    PlayIdleAnimation();
}

Task<> PetDressUpController::Apply(std::vector<const SkinEntry*> removed) {
    // A copy, since the loop changes _staged. It runs from the back of the list, and each piece
    // put back counts as worn when the next one is tested.
    Entries remembered = EntriesOf(_staged.Items());
    for (auto entry = remembered.rbegin(); entry != remembered.rend(); ++entry) {
        if (!CanUsePetClothingItem(**entry)) continue;
        _staged.Remove((*entry)->Category);
        _worn.Put({(*entry)->Id, (*entry)->PetId});
    }
    std::vector<SkinAssembleData> worn;
    for (const PetClothingEntry* entry : EntriesOf(_worn.Items())) worn.push_back({entry});
    if (_skin) co_await _skin->ChangeSkin(std::move(worn), std::move(removed));
}

Task<> PetDressUpController::TakeOffPetClothingNotOwned() {
    Entries others = EntriesOf(_worn.Items());
    std::erase_if(others, [](const PetClothingEntry* entry) { return Profile<ClosetProfile>()->HasItem(entry->Id); });
    if (!others.empty()) co_await TakeOffPetClothing(std::move(others));
}

Task<> PetDressUpController::ChangeSkinByDressUp(const SkinEntry& skin, bool isPutOn) {
    const PetClothingEntry* entry = skin.AsPetClothingEntry();
    if (!entry) co_return;
    // Taking off ends in idle by itself; putting on is followed by the dress-up animation, which
    // then falls back to idle.
    if (!isPutOn) co_return co_await TakeOffPetClothing({entry});
    co_await PutOnPetClothing({entry});
    PlayDressUpAnimation();
}

Task<> PetDressUpController::ResetDressUp(bool resetAnim) {
    co_await TakeOffPetClothingNotOwned();
    // TakeOffPetClothing starts idle itself when something came off, so resetAnim matters when
    // everything worn was the player's own.
    if (resetAnim) PlayIdleAnimation();
}

Task<> PetDressUpController::SaveData() {
    // Must come before the lists are read: it takes off pieces that were only tried on, and staged
    // ones that return in their place are then saved as worn.
    co_await ResetDressUp(false);
    Profile<PetDressUpProfile>()->UpdateItems(_petId, _worn.Items(), _staged.Items());
}

// Animations

void PetDressUpController::PlayAnimation(const std::string& animName, bool loop, SoundCallback sound,
                                         Callback complete) {
    if (!_skeleton) return;
    // Replaced on every call, also by an empty one, so a bark from the last animation doesn't
    // carry over into idle.
    _sound = std::move(sound);
    // A caller that passes its own completion decides what follows, and idle doesn't start by
    // itself. The handle keeps the default completion from touching a controller that is gone.
    if (!loop && !complete)
        complete = [self = Handle(this)] {
            if (self) self->PlayIdleAnimation();
        };
    // Only an animation played once falls back to idle. Idle itself loops, so a skeleton without
    // it doesn't call this again and again.
    if (!_skeleton->TryPlaySkeletonAnim(animName, loop, std::move(complete)) && !loop) PlayIdleAnimation();
}

void PetDressUpController::PlayIdleAnimation() {
    PlayAnimation(DressUpShared::Idle, true);
}
void PetDressUpController::PlayPhotoAnimation() {
    PlayAnimation(DressUpShared::PhotoIdle, true);
}
void PetDressUpController::PlayCaptureAvatarAnimation() {
    if (_skeleton) _skeleton->ClearTracks();
    PlayAnimation(DressUpShared::AvatarIdle, true);
}
void PetDressUpController::PlayDressUpAnimation() {
    PlayAnimation(DressUpShared::DressUp, false, [](int petId) {
        if (const PetEntry* pet = Config<PetConfig>().QueryById(petId)) PlaySound(pet->HappySount());
    });
}
void PetDressUpController::PlayInteractAnimation(SoundCallback sound) {
    PlayAnimation(DressUpShared::Interact, false, std::move(sound));
}
void PetDressUpController::PlayFeedAnimation(bool isLoop, SoundCallback sound, Callback complete) {
    PlayAnimation(DressUpShared::Food, isLoop, std::move(sound), std::move(complete));
}
void PetDressUpController::PlayDepressedAnimation(bool isLoop, SoundCallback sound, Callback complete) {
    PlayAnimation(DressUpShared::Depressed, isLoop, std::move(sound), std::move(complete));
}
float PetDressUpController::GetAnimationTime(const std::string& animClipName) const {
    return _skeleton ? _skeleton->GetAnimationTime(animClipName) : 0;
}
float PetDressUpController::GetInteractAnimationTime() const {
    return GetAnimationTime(DressUpShared::Interact);
}
float PetDressUpController::GetDepressedAnimationTime() const {
    return GetAnimationTime(DressUpShared::Depressed);
}
void PetDressUpController::SetColor(float grey) {
    if (_skeleton) _skeleton->SetColorWithSourceAlpha(grey);
}

}  // namespace Game
