// Stories about clothes: the heroine tries them on, the player chooses, a photo is taken.
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Dialogue/StoryInProgress.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Dialogue/DialogueWindow.h"
#include "Game/DressUp/MainCharacterSpawnManager.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"
#include "Game/DressUp/Model/DressUpData.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Game/DressUp/Shop/TryItDressUpWindow.h"
#include "Game/DressUp/Wardrobe/DressUpWindow.h"

namespace Game {

Task<> DialogueManager::SetSelectedRewardId(int rewardId, bool immediateUse) {
    _story->TempData.SelectedRewardId = rewardId;
    _dialogueProfile->SetGift(DialogueId());
    auto skin = PersistentObjectLocator::Get<GameConfig>().QueryById<SkinEntry>(rewardId);
    if (!skin || skin->IsPetClothing()) co_return;
    if (immediateUse) {
        _story->TryItDressUpData = nullptr;
        co_await MainCharacterSpawnManager::Instance()->ImmediateUseSkin(rewardId, true);
        if (_dialogueWindow) co_await _dialogueWindow->RedressActor("Rud");
    }
    if (auto shop = Windows().FindUIView<DressUpShopWindow>()) co_await shop->CheckDialogueImmediateUseSkin(true);
}

// Clothes and photos

Task<> DialogueManager::OpenTryItDressUpWindow(bool isInitShowCharacter, std::string defaultDisplayGroup) {
    if (_story->IsOnBacking) co_return;
    co_await CancelSkip(false);
    _tryItDressUpWindow = co_await Windows().Open<TryItDressUpWindow>({isInitShowCharacter, defaultDisplayGroup});
    if (_tryItDressUpWindow) co_await _tryItDressUpWindow->WaitShowEnd();
}

void DialogueManager::StartTryItDressUp() {
    if (_tryItDressUpWindow) _tryItDressUpWindow->StartTryItDressUp();
    _story->TryItDressUpData = _tryItDressUpWindow ? _tryItDressUpWindow->TryItDressUpData() : nullptr;
}

// The player can't tap through the story's stage.
Task<> DialogueManager::WaitClickTryItContinue() {
    if (!_tryItDressUpWindow) co_return;
    if (_dialogueWindow) co_await _dialogueWindow->HideAll(true);
    if (_tryItDressUpWindow) co_await _tryItDressUpWindow->WaitClickContinueButton();
}

Task<> DialogueManager::CloseTryItDressUpWindow() {
    Handle<TryItDressUpWindow> window = std::exchange(_tryItDressUpWindow, nullptr);
    if (!window) co_return;
    window->OnClose();
    co_await window->WaitUntilClosed();
}

void DialogueManager::TryItDressUpClickTheContinueButtonToTakePhotos() {
    if (_tryItDressUpWindow) _tryItDressUpWindow->SetClickTheContinueButtonToTakePhotos();
}

Task<> DialogueManager::TryItDressUpTakePhotosNow() {
    if (!_story->IsOnBacking && _tryItDressUpWindow) co_await _tryItDressUpWindow->TakePhotosNow();
}

Task<> DialogueManager::TakePhotos() {
    if (_story->IsOnBacking) co_return;
    Handle<DialogueWindow> stage = co_await CheckOpenDialogueWindow();
    co_await CancelSkip(true, "TakePhotos");
    if (_story->TryItDressUpData && !_isDialogueRecaps) {
        auto clothes = Profile<CharacterDressUpProfile>();
        clothes->PhotoItems = _story->TryItDressUpData->InUseClothingItems.Items();
        clothes->SaveToCache();
    }
    if (stage) co_await stage->TakePhotos();
}

Task<> DialogueManager::OpenDressUpShopWindow(bool isInitShowCharacter, std::string defaultDisplayGroup,
                                              bool immediateUseChooseSkin, bool waitShow) {
    if (_story->IsOnBacking || _isDialogueRecaps) co_return;
    co_await CancelSkip(false);
    auto shop = co_await Windows().Open<DressUpShopWindow>({.IsInitShowCharacter = isInitShowCharacter,
                                                            .DefaultDisplayGroup = defaultDisplayGroup,
                                                            .ImmediateUseChooseSkin = immediateUseChooseSkin});
    if (shop && waitShow) co_await shop->WaitShowEnd();
}

void DialogueManager::DressUpWindowInitDisplay(bool activeContinueButton, std::string group,
                                               bool forceShowDressUpWindow) {
    if (_isDialogueRecaps) return;
    std::optional<DressUpInitShowData>& wishes = DressUpWindow::InitShowData;
    if (!wishes) wishes.emplace();
    if (auto known = EnumValue<ClothingSkinGroup>(group)) wishes->SkinGroup = static_cast<int>(*known);
    wishes->ForceShowDressUpWindow = forceShowDressUpWindow;
    wishes->DialogueActiveContinueButton = activeContinueButton;
}

// Without the wardrobe's scene no wardrobe will open.
Task<> DialogueManager::WaitClickDressUpWindowContinue() {
    if (_isDialogueRecaps) co_return;
    auto wardrobe = [] { return Windows().FindUIView<DressUpWindow>(); };
    if (!wardrobe()) co_await Until([&] { return wardrobe() || !IsInScene(SharedConsts::SceneNameDressUp); });
    if (_dialogueWindow) co_await _dialogueWindow->HideAll(true);
    if (Handle<DressUpWindow> window = wardrobe()) co_await window->WaitClickContinueButton();
    if (_dialogueWindow) _dialogueWindow->SetAlwaysOnTop(true);
}

}  // namespace Game
