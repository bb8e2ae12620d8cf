// How the pets' home answers: to food, to a finger, to new pieces, and to a pet that has just been won.
#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/PetHome/PetHomeEnergy.h"
#include "Game/PetHome/PetHomeInfo.h"
#include "Game/PetHome/PetHomePetItem.h"
#include "Game/PetHome/PetHomeWindow.h"
#include "Game/PetHome/PetInfoController.h"
#include "Game/PetHome/PetReveal.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

// Seconds of rest added to the length of an animation before the pet moves by itself again.
static constexpr float AutoPlayInteractionAnimInterval = 5;

// Behind other windows

void PetHomeWindow::CustomizeHide() {
    _currencyHud->Hide(HideAnimType::TopExit);
}
void PetHomeWindow::CustomizeShow() {
    ComeBack().Detach();
}
Task<> PetHomeWindow::ComeBack() {
    // The hold lives until the coroutine ends, so it also covers the 200 ms wait.
    TouchHold hold;
    _currencyHud->Show(ShowAnimType::TopEntry);
    _petHomeEnergy->UpdateProp();
    co_await Milliseconds(200);
}

Task<> PetHomeWindow::CheckPetDataChange() {
    Handle<PetProfile> pets = Profile<PetProfile>();
    // Closing any window leads here, so leave early when no pet has pieces that were not yet
    // shown. A purchased pet's id then stays waiting for a later check.
    if (std::ranges::all_of(pets->Pets, [](const PetRef& pet) { return pet->LastFragmentCount == pet->FragmentCount; }))
        co_return;
    const PetRef shown = _petInfoController->QueryPetItemById(_currentDisplayPetId);
    // Worked out from the pieces last shown, and before UpdateAllPetHomeShowedFragmentConut is
    // called. Later it could no longer be told whether the pet was locked until now.
    const bool wasUnlocked = shown->GetLevelByFragmentCount(shown->LastFragmentCount) > 0;
    TouchHold hold;
    _petHomeInfo->PlayFragmentIncreaseAnimation();
    _petHomeEnergy->UpdateEnergy(false);
    for (const auto& cell : _petItemList) cell->PlayFragmentIncreaseAnimation();
    pets->UpdateAllPetHomeShowedFragmentConut();
    co_await Milliseconds(800);
    for (const auto& cell : _petItemList) cell->RefreshUI();
    // The id is taken and cleared in one step, so one purchase plays one reveal.
    if (const int won = std::exchange(_waitPlayUnlockEffectPetId, 0)) co_return co_await PlayPetUnclockAnimation(won);
    // A pet that was open before needs new skills at most. One that has just opened is selected
    // again by force, since its id is unchanged; one still locked needs neither.
    if (wasUnlocked)
        _petHomeInfo->RrfreshSkillInfo();
    else if (IsShownPetUnlocked())
        co_await SelectPet(_currentDisplayPetId, true);
}

// The card of its pieces flies from the list into the middle, and it steps out of it.
Task<> PetHomeWindow::PlayPetUnclockAnimation(int petId) {
    TouchHold hold;
    // Stops the countdown in AutoPlayInteractAnimation until the whole scene is over.
    _isPlayingUnlockAnim = true;
    _middle->Need("BtnUnlock")->SetVisible(false);
    if (petId != _currentDisplayPetId) co_await SelectPet(petId, false);
    _petHomeInfo->ResetEffect();
    co_await Content()->Need<PetReveal>("CompPetReveal")->Play(petId, GetLeftPetItemById(petId), true);

    // Cleared after the reveal but before ShowSelectedPet, ShowInfo and RefreshUI, which all ask
    // whether the pet is unlocked.
    _petInfoController->WaitingUnlockPetIds.clear();
    // The first pet won becomes the carried one when there is none yet.
    if (_petInfoController->CarriedPetId() < 1) Profile<PlayerProfile>()->SetHomePetId(petId);
    StopPetSound();
    co_await ShowSelectedPet();
    Content()->Transition("PetSynthesisEnd").Play();
    // Forced, because the page may already hold this id from the time when the pet was locked.
    ShowInfo(true);
    for (const auto& cell : _petItemList) cell->RefreshUI();
    co_await Milliseconds(600);
    _petHomeInfo->PlayFragmentAndSkillEffect();
    co_await Milliseconds(600);
    _isPlayingUnlockAnim = false;
}

// Food

void PetHomeWindow::UseFeedProp(int petId) {
    _petHomeInfo->PlayEnergyIncreaseAnimation();
    if (const PetEntry* row = _petInfoController->QueryPetEntryById(petId)) _eatAudio.Play(row->EatSount(), {});
    _eating.Play(_petInfoController->QueryPetSizeById(petId)).Detach();
    if (!_petDressUpController) return;
    _petDressUpController->PlayFeedAnimation();
    // Eating puts off the next movement of its own. The length used is that of the interact
    // animation, plus the 5 seconds of rest.
    _autoPlayInteractAnimCD = _petDressUpController->GetInteractAnimationTime() + AutoPlayInteractionAnimInterval;
}

// A finger, or a while without one

bool PetHomeWindow::HasStrength() const {
    return IsShownPetUnlocked() &&
           _petInfoController->QueryPetItemById(_currentDisplayPetId)->CheckEnergyEnoughOneTimeConsumption();
}

void PetHomeWindow::PlayPetInteractAnimation() {
    // Set before the checks, so a refused attempt is tried again after 10 ticks and not on each
    // one.
    _autoPlayInteractAnimCD = 10;
    if (!_petDressUpController || !HasStrength() || Clock::Time() < _mayInteractAt) return;
    const float length = _petDressUpController->GetInteractAnimationTime();
    // With an animation of 3 seconds, taps are refused for 3 seconds and the pet moves by itself
    // after 8 ticks.
    _autoPlayInteractAnimCD = length + AutoPlayInteractionAnimInterval;
    _mayInteractAt = Clock::Time() + length;
    _petDressUpController->PlayInteractAnimation([this](int) { PlayNormalAudio(); });
}

Task<> PetHomeWindow::AutoPlayInteractAnimation() {
    while (true) {
        co_await Seconds(1);
        // The wait stands at the top of the loop, so skipping a tick still waits a second.
        if (_isPlayingUnlockAnim) continue;
        if (--_autoPlayInteractAnimCD <= 0) PlayPetInteractAnimation();
    }
}

// Sounds

void PetHomeWindow::PlayNormalAudio() {
    const PetEntry* row = _petInfoController->QueryPetEntryById(_currentDisplayPetId);
    // A locked pet makes no sound; an open one sounds happy or hungry by whether its energy is
    // enough for one interaction.
    if (row && IsShownPetUnlocked()) _normalAudio.Play(HasStrength() ? row->HappySount() : row->HungerSount(), {});
}
void PetHomeWindow::StopPetSound() {
    _eatAudio.Stop();
    _normalAudio.Stop();
}

}  // namespace Game
