/*
 * Shows one pet in the row, as a built figure or as a locked shape, and draws the row so that
 * larger pets cover smaller ones. SetData keeps the pet and a copy of its lock state;
 * SetPetActiveStatus shows the place and starts CheckBuildPet, which creates the figure a frame
 * later. Colours set before the figure exists are kept and applied once it does. The scale from
 * SetItemEffect becomes the depth by which PetSelectRow sorts.
 */
#include "Game/Restaurant/UI/LevelSelect/PetSelectItem.h"

#include <algorithm>

#include "Engine/Graphics/DrawList.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/PetHome/PetConfig.h"

namespace Game {

UI_CLASS(PetSelectItem);
UI_CLASS(PetSelectRow);

void PetSelectItem::Constructed() {
    UIComponent::Constructed();
    _petPlace = Need<UIGraph>("PetPlace");
    _loaderLockIcon = Need<UILoader>("IconLoader");
    _imageLock = Need("Lock");
}

void PetSelectItem::SetData(PetRef pet) {
    _pet = std::move(pet);
    CheckLockStatus();
}

// An empty place counts as neither locked nor unlocked, so it shows no lock and never builds a
// figure.
void PetSelectItem::CheckLockStatus() {
    _isUnlocked = IsPet() && _pet->Unlocked;
    bool isLocked = IsPet() && !_isUnlocked;
    _imageLock->SetVisible(isLocked);
    _loaderLockIcon->SetVisible(isLocked);
    const PetEntry* row = isLocked ? _pet->PetEntry() : nullptr;
    if (row) _loaderLockIcon->SetUrl("ui://CommonResUIPackage/unknow_" + row->ArtResources);
}

// Acts only on the step from locked to unlocked. If the pet was in reach while locked, _isBuildPet
// is already set without a figure, so it is cleared to allow the build; a hidden place waits for
// SetPetActiveStatus.
void PetSelectItem::RefreshPetUnlockStatus(PetRef pet) {
    if (_isUnlocked || !pet->Unlocked) return;
    SetData(std::move(pet));
    if (!_isBuildPet) return;
    _isBuildPet = false;
    if (_petPlace->IsVisible()) CheckBuildPet().Detach();
}

Task<> PetSelectItem::CheckBuildPet() {
    if (_isBuildPet) co_return;
    // Set before the first wait, so that a second call during the build returns. It stays set when
    // no figure comes.
    _isBuildPet = true;
    if (!_isUnlocked || _petDressUpController) co_return;
    co_await NextFrame();  // the window shows first
    auto figure = co_await PetDressUpController::Create(_pet->Id, _petPlace, PetObjScale(), {0, PetObjPosY()});
    if (!figure) co_return;
    _petDressUpController = std::move(figure);
    // Forced, because the stored colour equals the one passed and the new figure has not received
    // it yet.
    SetPetColor(_currentPetColor, true);
    if (!_pet->CheckEnergyEnoughOneTimeConsumption())
        _petDressUpController->PlayDepressedAnimation(true, _depressedSound);
}

void PetSelectItem::SetPetActiveStatus(bool isActive) {
    if (!IsPet()) return;
    _petPlace->SetVisible(isActive);
    if (isActive) CheckBuildPet().Detach();
}

void PetSelectItem::SetItemEffect(float scale, float color) {
    SetScale(scale);
    SetPetColor(color, false);
}
void PetSelectItem::SetPetColor(float color, bool isForce) {
    if (color == _currentPetColor && !isForce) return;
    _currentPetColor = color;
    // The figure gets at most 1, while the stored value stays as given: 1.2 is kept, 1 is applied.
    if (_petDressUpController) _petDressUpController->SetColor(std::min(color, 1.0f));
}

void PetSelectItem::PlayInteractAnim() {
    if (!_petDressUpController) return;
    _petDressUpController->PlayInteractAnimation([](int petId) {
        if (const PetEntry* row = Config<PetConfig>().QueryById(petId)) PlaySound(row->HappySount());
    });
}
void PetSelectItem::PlayFeedAnim() {
    if (_petDressUpController) _petDressUpController->PlayFeedAnimation(false);
}

void PetSelectItem::Draw(DrawList& list, const UIDrawState& state) {
    // A scale of 1.2 gives depth -1.2 and 0.8 gives -0.8; the lower depth is the nearer one.
    list.SetKey({.Depth = -Scale().X});
    UIComponent::Draw(list, state);
}
void PetSelectRow::Draw(DrawList& list, const UIDrawState& state) {
    // The children set their keys while they draw, so their drawing must lie between these two
    // calls.
    list.BeginSorted();
    UIComponent::Draw(list, state);
    list.EndSorted();
}

}  // namespace Game
