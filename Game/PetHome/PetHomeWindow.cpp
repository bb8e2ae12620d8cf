/*
 * Runs the pets' home: a list of pets, the chosen pet in the middle and a panel on the right with
 * its information or its clothes. SelectPet is the centre of it: it saves the clothes of the old
 * pet, stores the new id in _currentDisplayPetId, builds the figure and fills the panel. The other
 * parts read that id, so it must change only after the save. _petDressUpController is null while a
 * pet is locked or still loading, and code that uses it has to check. Messages about food,
 * purchases and closed windows lead to the reactions of the window.
 */
#include "Game/PetHome/PetHomeWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Avatar/CaptureAvatarController.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/WindowMessages.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/PetHome/PetHomeEnergy.h"
#include "Game/PetHome/PetHomeHelpWindow.h"
#include "Game/PetHome/PetHomeInfo.h"
#include "Game/PetHome/PetHomePetItem.h"
#include "Game/PetHome/PetHomeSkinList.h"
#include "Game/PetHome/PetInfoController.h"
#include "Game/PetHome/PetMessages.h"
#include "Game/PetHome/PetPurchaseMessages.h"
#include "Game/PetHome/PetPurchaseWindow.h"
#include "Game/PetHome/Pets.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(PetHomeWindow);

// OutOfScreen is how far the right panel travels to leave the view.
static constexpr float FigureScale = 215, OutOfScreen = 1500;

Task<> PetHomeWindow::Initialize(PetHomeWindowData data) {
    Profile<PetProfile>()->SetPetCheckedStatus();
    Profile<PetProfile>()->UpdateAllPetHomeShowedFragmentConut();  // only what comes from now on is shown to come
    _petInfoController = std::make_shared<PetInfoController>();
    Messages().RegisterMessage(MessageKey::PetHome_UseFeedProp, *this, [this](int petId) { UseFeedProp(petId); });
    Messages().RegisterMessage(MessageKey::PetPurchaseWindow_OnPurchased, *this, [this](int petId) {
        // Here the purchase is only noted. The reveal is played by CheckPetDataChange, which runs
        // when a window closes.
        _waitPlayUnlockEffectPetId = petId;
        _petInfoController->WaitingUnlockPetIds = {petId};
    });
    // Pieces may have come from any window over this one.
    Messages().RegisterMessage(MessageKey::UIView_OnViewDidClose, *this,
                               [this](const Handle<IUIView>&) { CheckPetDataChange().Detach(); });
    // The order matters: InitPetShow searches the cells that InitPetList made, and selecting a pet
    // uses the panel and controls found by InitUI.
    InitUI();
    InitPetList();
    InitPetShow(data.InitSelectedPetId);
    AutoPlayInteractAnimation().Detach();
    return {};
}

void PetHomeWindow::InitUI() {
    auto topLeft = Content()->Need<UIComponent>("CompTopLeft");
    CloseWith(topLeft->Need<UIButton>("BtnBack"));
    topLeft->Need("BtnHelp")->OnClick.Add(*this, [] { Windows().Open<PetHomeHelpWindow>().Detach(); });
    _currencyHud = Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    _currencyHud->SetData(
        std::vector{CurrencyConfig::Gem, Config<CurrencyConfig>().GetCurrencyIdByType(CurrencyType::DressCoin)}, true);

    _rightPanel = Content()->Need<UIComponent>("CompPetRightPanel");
    // The distance from the panel's left side to the right border. With a width of 1920 and the
    // panel at 1300 it is 620; should the width become 2200, MoveRightPanel rests it at 1580.
    _rightPanelEdge = Content()->Width() - _rightPanel->X();
    _petHomeInfo = _rightPanel->Need<PetHomeInfo>("CompPetInfo");
    _petHomeSkinList = _rightPanel->Need<PetHomeSkinList>("CompPetDressUp");
    _petHomeEnergy = Content()->Need<PetHomeEnergy>("CompPetEnergy");
    _petHomeInfo->Init(_petInfoController);
    _petHomeEnergy->Init(_petInfoController);
    // The flag says that clothes were touched; without it SavePetData does nothing.
    _petHomeSkinList->Init(_petInfoController, _currencyHud, [this] { _isClickDressUpButton = true; });
    _rightPanel->Need("BtnPetInfo")->OnClick.Add(*this, [this] { SwitchTo(RightPanelDisplayType::PetInfo).Detach(); });
    _rightPanel->Need("BtnPetDressUp")->OnClick.Add(*this, [this] {
        SwitchTo(RightPanelDisplayType::PetDressUp).Detach();
    });

    _petPlace = Content()->Need<UIGraph>("PetPlace");
    _eating.Init(Content()->Need<UIGraph>("GraphPetEatEffectDown"), Content()->Need<UIGraph>("GraphPetEatEffectUp"));
    _middle = Content()->Need<UIComponent>("CompMiddle");
    _middle->Need("ButInteraction")->OnClick.Add(*this, [this] { PlayPetInteractAnimation(); });
    auto toys = Content()->Need<UIComponent>("CompToys");
    toys->Need("BtnToys")->OnClick.Add(*this, [this, toys] {
        toys->Transition("Play").Play();
        PlayPetInteractAnimation();
    });
    _middle->Need("BtnCarried")->OnClick.Add(*this, [this] { OnCarriedButtonClick(); });
    _middle->Need("BtnUnlock")->OnClick.Add(*this, [this] {
        PetPurchaseWindow::Offer(_currentDisplayPetId, PetPurchaseWindowOpenSource::PetHomeWindow).Detach();
    });
}

void PetHomeWindow::InitPetList() {
    constexpr float ScrollStep = 500;
    auto area = Content()->Need<UIComponent>("CompPetList");
    _listPet = area->Need<UIList>("ListPet");
    _listPet->Scroll()->SetStep(ScrollStep);
    area->Need("BtnPetListUp")->OnClick.Add(*this, [this] { _listPet->Scroll()->ScrollUp(1, true); });
    area->Need("BtnPetListDown")->OnClick.Add(*this, [this] { _listPet->Scroll()->ScrollDown(1, true); });
    std::vector<const PetEntry*> pets = Config<PetConfig>().QueryAllPets();
    // Rarest first, then by id. Rarity 3 with id 7, rarity 3 with id 9 and rarity 1 with id 2 have
    // the keys (-3, 7), (-3, 9) and (-1, 2), and stand in that order.
    std::ranges::sort(pets, {}, [](const PetEntry* pet) { return std::pair(-pet->Rarity, pet->Id); });
    _listPet->ReturnAll();
    _petItemList.clear();
    for (const PetEntry* pet : pets) {
        auto cell = _listPet->AddItem().As<PetHomePetItem>();
        cell->SetHandler([this](int petId) { SelectPet(petId, false).Detach(); });
        cell->SetData(_petInfoController, *pet);
        _petItemList.push_back(cell);
    }
}

// In a lesson it is the one that the lesson speaks of.
void PetHomeWindow::InitPetShow(int wished) {
    if (_petItemList.empty()) return;
    // Below 1 means no wish, so the carried pet is taken. The lesson comes afterwards and
    // overrides both.
    if (wished < 1) wished = _petInfoController->CarriedPetId();
    if (Guides().IsInGuide()) wished = Pets::First;
    auto found = std::ranges::find(_petItemList, wished, [](const auto& cell) { return cell->PetId(); });
    // If the wanted pet is not in the list, take the first unlocked one.
    if (found == _petItemList.end())
        found = std::ranges::find_if(
            _petItemList, [this](const auto& cell) { return _petInfoController->QueryIsUnLockById(cell->PetId()); });
    // With none unlocked, end() is stepped back to the last cell; the list is not empty, so that
    // cell exists.
    if (found == _petItemList.end()) --found;
    _listPet->Select(static_cast<int>(found - _petItemList.begin()), true);
    SelectPet((*found)->PetId(), false).Detach();
}

void PetHomeWindow::OnShown() {
    UIWindowView::OnShown();
    Messages().DispatchMessage(MessageKey::PetHome_OnShow);
}

Handle<PetHomePetItem> PetHomeWindow::GetLeftPetItemById(int petId) const {
    auto found = std::ranges::find(_petItemList, petId, [](const auto& cell) { return cell->PetId(); });
    // Null when the pet has no cell; callers must allow for it.
    return found == _petItemList.end() ? nullptr : *found;
}
bool PetHomeWindow::IsShownPetUnlocked() const {
    return _petInfoController->QueryIsUnLockById(_currentDisplayPetId);
}

// The pet on show

Task<> PetHomeWindow::SelectPet(int petId, bool isForce) {
    // Tapping the pet on show does nothing. Force it when the same pet has to be built again, as
    // after it was unlocked.
    if (petId == _currentDisplayPetId && !isForce) co_return;
    TouchHold hold;
    // Must come before the id and the figure change, since it saves what the old figure wears. The
    // flag is cleared only afterwards, because the save depends on it.
    co_await SavePetData();
    _isClickDressUpButton = false;
    _currentDisplayPetId = petId;
    _petHomeEnergy->HideFeed(false);
    // None means that no page has been shown yet: the panel is still at its place, so it is filled
    // without sliding.
    if (_rightPanelDisplayType == RightPanelDisplayType::None) {
        ShowInfo(isForce);
        co_return co_await ShowSelectedPet();
    }
    // The panel leaves first, and figure and contents change while it is out of sight.
    co_await MoveRightPanel(false);
    StopPetSound();
    co_await ShowSelectedPet();
    ShowInfo(isForce);
    // Not awaited, so the selection is finished and the hold released while the panel still slides
    // in.
    MoveRightPanel(true).Detach();
}

void PetHomeWindow::ShowInfo(bool isForce) {
    _petHomeEnergy->SetData(_currentDisplayPetId, isForce);
    _petHomeInfo->SetData(_currentDisplayPetId, isForce);
    RefreshButtonDisplayByPetUnlockState();
    // A newly chosen pet opens on the information page, even if the clothes page was open.
    ShowPage(RightPanelDisplayType::PetInfo);
}

Task<> PetHomeWindow::ShowSelectedPet() {
    // The old figure goes before the new one is awaited, so nobody can act on the wrong pet
    // meanwhile.
    _petDressUpController = nullptr;
    _petPlace->SetContent(nullptr);
    const bool isUnlocked = IsShownPetUnlocked();
    _middle->Need("LoaderUnlockPet")->SetVisible(!isUnlocked);
    _middle->Need("ImageLock")->SetVisible(!isUnlocked);
    const PetEntry* row = _petInfoController->QueryPetEntryById(_currentDisplayPetId);
    if (!isUnlocked) {
        // A locked pet gets a picture of its own in place of a figure, and the controller stays
        // null.
        if (row) _middle->Need("LoaderUnlockPet")->SetIcon("ui://CommonResUIPackage/unknow_" + row->ArtResources);
        co_return;
    }
    _petDressUpController = co_await PetDressUpController::Create(_currentDisplayPetId, _petPlace, FigureScale);
    if (!_petDressUpController) co_return;
    // Removes the wait left by the previous pet, which would otherwise refuse the greeting below.
    _mayInteractAt = 0;
    // The touch area grows with the pet: size 2 gives 340 + 120 = 460.
    const float height = 340 + 60 * static_cast<float>(_petInfoController->QueryPetSizeById(_currentDisplayPetId));
    auto touch = _middle->Need("ButInteraction");
    // Moves the top so that the bottom stays. At Y 500 and height 400 the bottom is 900, so a
    // height of 460 needs Y 440. This reads the old height and must come before SetHeight.
    touch->SetY(touch->Y() + touch->Height() - height);  // it stands on the ground
    touch->SetHeight(height);
    // A pet with enough energy greets the player; a hungry one plays its depressed animation.
    if (HasStrength())
        PlayPetInteractAnimation();
    else
        _petDressUpController->PlayDepressedAnimation(true, [this](int) { PlayNormalAudio(); });
}

void PetHomeWindow::OnCarriedButtonClick() {
    // The carried pet needs no change, and a locked one cannot be carried.
    if (_petInfoController->CarriedPetId() == _currentDisplayPetId || !IsShownPetUnlocked()) return;
    Profile<PlayerProfile>()->SetHomePetId(_currentDisplayPetId);
    RefreshButtonDisplayByPetUnlockState();
    // The mark leaves one cell and enters another, so all cells check their own.
    for (const auto& cell : _petItemList) cell->RefreshCarryState();
}
void PetHomeWindow::RefreshButtonDisplayByPetUnlockState() {
    const bool isUnlocked = IsShownPetUnlocked();
    const bool isCarried = _petInfoController->CarriedPetId() == _currentDisplayPetId;
    _middle->Need("BtnUnlock")->SetVisible(!isUnlocked);
    auto carry = _middle->Need<UIButton>("BtnCarried");
    carry->SetVisible(isUnlocked);
    // The button of the carried pet stays visible as a label but cannot be pressed.
    carry->SetEnabled(!isCarried);
    carry->SetText(StringUtils::GetLocalizedString(isCarried ? "PET_STATE_SELECTED" : "PET_STATE_CHANGE"));
}

// The panel on the right

void PetHomeWindow::ShowPage(RightPanelDisplayType page) {
    const bool isInfo = page == RightPanelDisplayType::PetInfo;
    // Remembered for SwitchTo, and for SelectPet, which slides the panel once a page is set.
    _rightPanelDisplayType = page;
    _petHomeInfo->SetVisible(isInfo);
    _petHomeSkinList->SetVisible(!isInfo);
    _rightPanel->Need<UIButton>("BtnPetInfo")->SetSelected(isInfo);
    _rightPanel->Need<UIButton>("BtnPetDressUp")->SetSelected(!isInfo);
}

Task<> PetHomeWindow::SwitchTo(RightPanelDisplayType page) {
    // Pressing the open page's button slides nothing; ShowPage only sets the selected buttons
    // right again.
    if (page == _rightPanelDisplayType) co_return ShowPage(page);
    TouchHold hold;
    _petHomeEnergy->HideFeed(true);
    const bool isInfo = page == RightPanelDisplayType::PetInfo;
    if (isInfo) {
        // On leaving the clothes page, save before ResetDressUp below touches the figure.
        co_await SavePetData();
        _isClickDressUpButton = false;
    }
    co_await MoveRightPanel(false);
    if (!isInfo) {
        // Filled while the panel is outside, so the list is not seen being built. A locked pet
        // passes a null figure.
        co_await _petHomeSkinList->SetData(_currentDisplayPetId, _petDressUpController);
    } else {
        if (_petDressUpController) co_await _petDressUpController->ResetDressUp(true);
        // The save may have taken a new picture, so the page looks for it again.
        _petHomeInfo->CheckAvatarDisplay().Detach();
        _petHomeInfo->ResetEffect();
    }
    ShowPage(page);
    co_await MoveRightPanel(true);
}

Task<> PetHomeWindow::MoveRightPanel(bool isIn) {
    const float rest = Content()->Width() - _rightPanelEdge;
    // Moving in starts from outside; moving out starts from where the panel is now, so a slide
    // that was cut short goes on without a jump.
    const float from = isIn ? rest + OutOfScreen : _rightPanel->X(), to = isIn ? rest : rest + OutOfScreen;
    // Two tweens would both set X, so the running one is ended first.
    _rightPanelMoveTweener.Kill();
    // Time follows distance: the full 1500 takes 0.2 seconds, and 750 takes 0.1.
    _rightPanelMoveTweener =
        Tween::FromTo<float>(_rightPanel.Life(), from, to, std::abs(to - from) / OutOfScreen * 0.2f,
                             [panel = _rightPanel](float x) { panel->SetX(x); });
    co_await _rightPanelMoveTweener.WaitForEnd();
}

// Leaving

Task<> PetHomeWindow::SavePetData() {
    // Nothing to save unless a piece was tapped and a figure stands there.
    if (!_isClickDressUpButton || !_petDressUpController) co_return;
    TouchHold hold;
    // A copy of its own keeps the figure usable across the waits, even if the member is reset
    // meanwhile.
    auto pet = _petDressUpController;
    co_await pet->SaveData();
    pet->PlayCaptureAvatarAnimation();
    // One frame passes so that the pose for the picture has taken effect before Capture; the idle
    // animation follows after it.
    co_await NextFrame();
    CaptureAvatarController::Capture(pet->Pet());
    pet->PlayIdleAnimation();
}

Task<> PetHomeWindow::Leave() {
    // A window that is already closing is not saved and closed a second time.
    if (IsClosing()) co_return;
    TouchHold hold;
    StopPetSound();
    // Needs the figure, so it stands before the controller is dropped.
    co_await SavePetData();
    _petDressUpController = nullptr;
    // Sent before Close, while the window is still there.
    Messages().DispatchMessage(MessageKey::PetHome_OnClose);
    Close();
}

}  // namespace Game
