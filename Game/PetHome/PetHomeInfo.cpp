/*
 * Fills the page of one pet from PetInfoController, with _petId as the key for each query. SetData
 * stores the id and redraws the base part and the skills; the Play methods animate later changes
 * without a full redraw. The energy bar is not set by SetBaseInfo itself but through OnLevelShown,
 * the callback given to the fragment bar. Init must come before SetData, because the controller is
 * used without a null check.
 */
#include "Game/PetHome/PetHomeInfo.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/BasicInformation/PlayerInformationMessages.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/ModifyName/ModifyNameWindow.h"
#include "Game/PetHome/PetFragmentBar.h"
#include "Game/PetHome/PetInfoController.h"
#include "Game/PetHome/PetMessages.h"

namespace Game {

UI_CLASS(PetHomeInfo);

static constexpr int PetsInShop = 2;

void PetHomeInfo::Constructed() {
    UIComponent::Constructed();
    _compPetBaseInfo = Need<UIComponent>("CompPetBaseInfo");
    _compPetFragment = _compPetBaseInfo->Need<PetFragmentBar>("CompPetFragment");
    _proBarEnergy = _compPetBaseInfo->Need<UIProgressBar>("CompPetEnergy/ProBarEnergy");
    // Energy follows the level that the fragment bar shows, which is passed in and not read from
    // the pet. The button for more pieces goes away at the pet's MaxLevel, or when the pet has no
    // row.
    _compPetFragment->OnLevelShown = [this](int level) {
        RefreshPetEnergy(level);
        const PetEntry* row = _infoController->QueryPetEntryById(_petId);
        _compPetBaseInfo->Need("BtnAddFragment")->SetVisible(row && level != row->MaxLevel);
    };
    _compPetBaseInfo->Need("BtnRename")->OnClick.Add(this, [this] {
        Windows().Open<ModifyNameWindow>(ModifyNameWindowData{_petId}).Detach();
    });
    _compPetBaseInfo->Need("BtnAddFragment")->OnClick.Add(this, [] {
        UIWindowHelper::OpenShopWindow({.OpenIndex = PetsInShop}).Detach();
    });
    _compPetBaseInfo->Need("CompPetEnergy/BtnAddEnergy")->OnClick.Add(this, [] {
        Messages().DispatchMessage(MessageKey::PetHome_OnBaseInfoAddEnergyButtonClick);
    });
}

void PetHomeInfo::Init(std::shared_ptr<PetInfoController> infoController) {
    _infoController = std::move(infoController);
    // A saved name arrives as a message and is applied to the pet shown at that moment.
    Messages().RegisterMessage(MessageKey::ModifyName_SaveName, *this,
                               [this](const std::string& name) { RefreshName(name); });
}
bool PetHomeInfo::IsUnlocked() const {
    return _infoController->QueryIsUnLockById(_petId);
}

void PetHomeInfo::SetData(int petId, bool isForce) {
    // The same pet is not drawn twice unless forced. Force it when the pet's own data has changed,
    // such as after an unlock.
    if (petId == _petId && !isForce) return;
    _petId = petId;
    SetBaseInfo();
    RrfreshSkillInfo();
}

void PetHomeInfo::SetBaseInfo() {
    const PetEntry* row = _infoController->QueryPetEntryById(_petId);
    // Without a row the base part keeps what it showed before.
    if (!row) return;
    const bool isUnlocked = IsUnlocked();
    _compPetBaseInfo->Need("LoaderPetAvatarBg")
        ->SetIcon(Format("ui://PetHomeWindowPackage/petAvatarBg_{0}", row->Rarity));
    _compPetBaseInfo->Need("LoaderPetQuality")->SetIcon(Format("ui://CommonResUIPackage/icon_Rarity_{0}", row->Rarity));
    CheckAvatarDisplay().Detach();
    _compPetBaseInfo->Need("TextName")->SetText(isUnlocked ? _infoController->QueryPetNameById(_petId) : "???");
    _compPetBaseInfo->Need("BtnRename")->SetVisible(isUnlocked);
    // The fragment bar gets its data last, when the rest of the base part is already set for this
    // pet.
    _compPetFragment->SetData(_infoController->QueryPetItemById(_petId), isUnlocked);
}

// The picture that was taken of the dressed pet, or the one that everybody has.
Task<> PetHomeInfo::CheckAvatarDisplay() {
    const PetEntry* row = _infoController->QueryPetEntryById(_petId);
    if (!row) co_return;
    auto picture = _compPetBaseInfo->Need<UILoader>("LoaderPetAvatar");
    const bool isUnlocked = IsUnlocked();
    _compPetBaseInfo->Need("ImageUnknow")->SetVisible(!isUnlocked);
    picture->SetVisible(isUnlocked);
    // A locked pet gets the ImageUnknow picture instead, and nothing is loaded for it.
    if (!isUnlocked) co_return;
    // A stored picture wins and is set at once; without one the common picture is awaited.
    if (auto taken = AvatarHelper::LoadAvatar(AvatarHelper::AvatarPath(row->ArtResources)))
        co_return picture->SetTexture(taken);
    co_await ShowPetPicture(_petId, picture);
}

void PetHomeInfo::RefreshPetEnergy(int displayLevel) {
    _compPetBaseInfo->Need("CompPetEnergy")->SetVisible(IsUnlocked());
    const PetRef pet = _infoController->QueryPetItemById(_petId);
    const PetEntry* row = pet->PetEntry();
    if (!row) return;
    // A locked pet can show level 0, which is raised to 1 here so that the maximum is looked up
    // for a real level.
    const int most = row->QueryEnergyByLevel(std::max(displayLevel, 1));
    _proBarEnergy->SetMax(most);
    _proBarEnergy->SetValue(pet->Energy);
    _compPetBaseInfo->Need("CompPetEnergy/BtnAddEnergy")->SetVisible(pet->Energy < most);
}
void PetHomeInfo::PlayEnergyIncreaseAnimation() {
    const int energy = _infoController->QueryCurrentEnergyById(_petId);
    // The bar's value is cut to a whole number before comparing. At 12 with energy 12 nothing
    // moves; with energy 17 the bar glides from 12 to 17 in 0.3 seconds.
    if (energy == static_cast<int>(_proBarEnergy->Value())) return;
    _proBarEnergy->TweenTo(energy, 0.3f);
    // Set at once from the stored energy, without waiting for the bar to arrive.
    _compPetBaseInfo->Need("CompPetEnergy/BtnAddEnergy")->SetVisible(!_infoController->IsEnergyFull(_petId));
}

void PetHomeInfo::RrfreshSkillInfo() {
    _skills.SetData(*Need<UIList>("ListSkillContent"), _petId, _infoController->QueryPetItemById(_petId)->Level,
                    "PetHomeWindowPackage");
}

void PetHomeInfo::PlayFragmentIncreaseAnimation() {
    _compPetFragment->PlayFragmentIncreaseAnimation().Detach();
}
// Takes the level from the pet's current data, so call it after the new pieces have been counted.
void PetHomeInfo::PlayFragmentAndSkillEffect() {
    _compPetFragment->PlayLevelUpEffect();
    _skills.PlayUpgradeLevelEffect(_petId, _infoController->QueryPetItemById(_petId)->Level);
}

void PetHomeInfo::RefreshName(const std::string& name) {
    _compPetBaseInfo->Need("TextName")->SetText(name);
    // The text changes first, then the controller is told, so the page needs no redraw for a new
    // name.
    _infoController->UpdatePetName(_petId, name);
}

}  // namespace Game
