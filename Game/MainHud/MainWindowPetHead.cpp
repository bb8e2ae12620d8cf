/*
 * Shows the home pet's picture and energy on a button, and hides the button when there is no such
 * pet. Initialize looks the pet up anew and keeps it in _petItem; the two setters read it there
 * without a check of their own, so they come after the check for a pet.
 */
#include "Game/MainHud/MainWindowPetHead.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(MainWindowPetHead);

void MainWindowPetHead::Constructed() {
    _imageBar = Need<UIImage>("ImageBar");
    _textTitle = Need<UIText>("TextTitle");
    _graphAvatar = Need("GraphAvatar");
    _imageInfinite = Need("ImageInfinite");
}

void MainWindowPetHead::Initialize() {
    _petItem = QueryHomePetItem();
    bool hasPet = _petItem && _petItem->Unlocked;
    SetVisible(hasPet);
    if (!hasPet) return;
    SetPetAvatar();
    SetPetEnergy();
}

PetRef MainWindowPetHead::QueryHomePetItem() {
    int petId = Profile<PlayerProfile>()->HomePetId;
    bool isOpen = Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::Pets);
    // An id of zero or below, or pets not open yet, gives null without asking PetProfile.
    return isOpen && petId > 0 ? Profile<PetProfile>()->QueryPetItemById(petId) : nullptr;
}

void MainWindowPetHead::SetPetAvatar() {
    if (const PetEntry* pet = _petItem->PetEntry())
        _graphAvatar->SetIcon("atlas://Assets/Game/Restaurants/Common/Textures/Target/Pet_" + pet->ArtResources +
                              ".png");
}

void MainWindowPetHead::SetPetEnergy() {
    constexpr float WidestText = 158;
    int most = _petItem->GetMaxEnergyByCurrentLevel();
    // The casts keep the fraction: 30 of 120 gives 0.25, where whole numbers would give 0. Without
    // a maximum the bar stays empty instead of dividing by zero.
    _imageBar->SetFillAmount(most > 0 ? static_cast<float>(_petItem->Energy) / static_cast<float>(most) : 0);
    _imageInfinite->SetVisible(false);
    // Back to free sizing first, since an earlier call may have left the label at its fixed width,
    // and the check below needs the width of the new text.
    _textTitle->SetSizing(TextSizing::Both);
    _textTitle->SetText(Format("{0}/{1}", _petItem->Energy, most));
    if (_textTitle->Width() <= WidestText) return;
    _textTitle->SetSizing(TextSizing::Shrink);
    _textTitle->SetWidth(WidestText);
}

}  // namespace Game
