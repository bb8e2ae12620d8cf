/*
 * Shows a pet's energy, lets the player feed it and hints when it is hungry. PetInfoController
 * holds the numbers; after a meal the bar, the food counts and the hint are read from it again.
 * SetData places everything for one pet, while ShowFeed and HideFeed open and close the food panel
 * through MoveFeed. Init must come before SetData, which already asks the controller.
 */
#include "Game/PetHome/PetHomeEnergy.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/PetHome/PetHomeFeedPropItem.h"
#include "Game/PetHome/PetInfoController.h"
#include "Game/PetHome/PetMessages.h"
#include "Game/PetHome/PetPurchaseMessages.h"

namespace Game {

UI_CLASS(PetHomeEnergy);

// The larger the pet, the higher they stand; by its size from 1 to 5.
static constexpr float CompPetFeedPosY[] = {50, 0, -50, -100, -150}, BtnFeedPosY[] = {200, 150, 100, 50, 0};

void PetHomeEnergy::Constructed() {
    UIComponent::Constructed();
    _compPetFeed = Need<UIComponent>("CompPetFeed");
    _btnFeed = Need<UIComponent>("BtnFeed");
    _btnEnergy = Need<UIComponent>("BtnEnergy");
    _btnHungerTips = Need<UIComponent>("BtnHungerTips");
    _proBarPetEnergy = _btnEnergy->Need<UIProgressBar>("ProBarPetEnergy");
    for (size_t i = 0; i < _feedPropItems.size(); ++i)
        _feedPropItems[i] = _compPetFeed->Need<PetHomeFeedPropItem>("BtnFeed" + std::to_string(i + 1));
    // Matches _isShowPetFeedPanel, which starts as false; ShowFeed makes the panel visible.
    _compPetFeed->SetVisible(false);
    _btnFeed->OnClick.Add(this, [this] { _isShowPetFeedPanel ? HideFeed(true) : ShowFeed(true); });
    _btnEnergy->OnClick.Add(this, [this] { OnEnergyButtonClick(); });
    _btnHungerTips->OnClick.Add(this, [this] { ShowFeed(true); });
}

// The foods and their click handler are set once here, as they don't depend on the pet on show.
void PetHomeEnergy::Init(std::shared_ptr<PetInfoController> infoController) {
    _infoController = std::move(infoController);
    PetHomeFeedPropItem::SetFoods(_feedPropItems, _infoController->PetFeedProps,
                                  [this](PetHomeFeedPropItem& food) { OnFeedPropButtonClick(food); });
    Messages().RegisterMessage(MessageKey::PetPropPurchase_PurchaseProp, *this, [this] { UpdateProp(); });
    Messages().RegisterMessage(MessageKey::PetHome_OnBaseInfoAddEnergyButtonClick, *this,
                               [this] { OnEnergyButtonClick(); });
}

// The same pet again changes nothing unless isForce is set, which is needed when its state has
// changed, for instance from locked to unlocked.
void PetHomeEnergy::SetData(int petId, bool isForce) {
    if (petId == _petId && !isForce) return;
    _petId = petId;
    // Closes the panel at once, before the new heights are set: closing also moves the button,
    // still by the old pet's height.
    HideFeed(false);
    _btnEnergy->Transition("ShowEnergyAdd").Stop();
    _btnEnergy->Need("TextEnergyAdd")->SetVisible(false);
    _btnHungerTips->SetVisible(false);
    const bool isUnlocked = _infoController->QueryIsUnLockById(petId);
    _btnEnergy->SetVisible(isUnlocked);
    _btnFeed->SetVisible(isUnlocked);
    // A delay from the pet before may still run out after this. RefreshHungerTips asks about the
    // pet on show, so a locked one gets no hint.
    if (!isUnlocked) return;
    const int size = _infoController->QueryPetSizeById(petId);
    // The size must be from 1 to 5, as it is used as an index without a test. Size 3 puts the
    // panel at -50 and the button at 100.
    _compPetFeed->SetY(CompPetFeedPosY[size - 1]);
    _currentBtnFeedY = BtnFeedPosY[size - 1];
    _btnFeed->SetY(_currentBtnFeedY);
    // Leafing quickly through the pets would otherwise leave several delays waiting.
    _hungerTipsTweener.Kill();
    _hungerTipsTweener = Tween::Delay(
        0.3f, [this] { RefreshHungerTips(); }, this);
    _proBarPetEnergy->SetMax(_infoController->QueryMaxEnergyById(petId));
    _proBarPetEnergy->SetValue(_infoController->QueryCurrentEnergyById(petId));
    RefreshAddMark();
}

void PetHomeEnergy::UpdateEnergy(bool playChangeAnimation) {
    const int energy = _infoController->QueryCurrentEnergyById(_petId);
    // Compares with what the bar shows, not with an earlier energy. If they are equal, the maximum
    // and the add mark stay as they are too.
    if (energy == static_cast<int>(_proBarPetEnergy->Value())) return;
    _proBarPetEnergy->SetMax(_infoController->QueryMaxEnergyById(_petId));
    if (playChangeAnimation)
        _proBarPetEnergy->TweenTo(energy, 0.3f);
    else
        _proBarPetEnergy->SetValue(energy);
    RefreshAddMark();
}
// A full pet can't be fed, so its energy button loses both the mark and the touch.
void PetHomeEnergy::RefreshAddMark() {
    const bool isFull = _infoController->IsEnergyFull(_petId);
    _btnEnergy->Need("ImageIncrease")->SetVisible(!isFull);
    _btnEnergy->SetTouchable(!isFull);
}

// Food

void PetHomeEnergy::UpdateProp() {
    PetHomeFeedPropItem::UpdateCounts(_feedPropItems);
}
void PetHomeEnergy::ShowFeed(bool isTween) {
    // The flag changes as soon as the panel begins to open, so a second call during the movement
    // doesn't start it again.
    if (std::exchange(_isShowPetFeedPanel, true)) return;
    UpdateProp();
    _compPetFeed->SetVisible(true);
    MoveFeed(true, isTween);
}
void PetHomeEnergy::HideFeed(bool isTween) {
    if (std::exchange(_isShowPetFeedPanel, false)) MoveFeed(false, isTween);
}

// The button steps back while its panel is open.
void PetHomeEnergy::MoveFeed(bool isOpening, bool isTween) {
    // A share of 0 is closed and 1 is open. At 1 the button has a scale of 0.65 and stands 30
    // lower than at rest.
    auto show = [this](float share) {
        _compPetFeed->SetScale(share);
        _compPetFeed->SetAlpha(share);
        _btnFeed->SetScale(1 - 0.35f * share);
        _btnFeed->SetY(_currentBtnFeedY + 30 * share);
    };
    // The old movement has to go first, or two tweens would set the same panel and button.
    _feedTween.Kill();
    _feedTween = Tween::FromTo<float>(*this, isOpening ? 0 : 1, isOpening ? 1 : 0, 0.15f, show);
    if (!isOpening) _feedTween.OnComplete([this] { _compPetFeed->SetVisible(false); });
    // Without animation the same tween is built and ended at once, so both ways share their end
    // state.
    if (!isTween) _feedTween.Kill(true);
}

void PetHomeEnergy::OnEnergyButtonClick() {
    // Tested here as well, because the message from the base info comes without passing the button
    // that RefreshAddMark blocks.
    if (_infoController->QueryIsUnLockById(_petId) && !_infoController->IsEnergyFull(_petId)) ShowFeed(true);
}

void PetHomeEnergy::OnFeedPropButtonClick(const PetHomeFeedPropItem& food) {
    // Read before the food is used, since the difference is what the player sees: 90 before and
    // 100 after gives +10.
    const int before = _infoController->QueryCurrentEnergyById(_petId);
    // When the controller refuses the food, nothing on screen changes and no message goes out.
    if (!_infoController->UseFeedProp(_petId, food.PropId)) return;
    UpdateEnergy(true);
    UpdateProp();
    Messages().DispatchMessage(MessageKey::PetHome_UseFeedProp, _petId);
    ShowEnergyAddAnimation(_infoController->QueryCurrentEnergyById(_petId) - before);
    RefreshHungerTips();
}
void PetHomeEnergy::ShowEnergyAddAnimation(int addCount) {
    ToolkitUtils::DOShakeScale(_proBarPetEnergy->Need("EnergyIcon"), 1.5f, 0.2f);
    _btnEnergy->Transition("ShowEnergyAdd").Stop();
    _btnEnergy->Need("TextEnergyAdd")->SetText(Format("+{0}", addCount));
    _btnEnergy->Need("TextEnergyAdd")->SetVisible(true);
    _btnEnergy->Transition("ShowEnergyAdd").Play();
}

// The hint is for an unlocked pet whose energy doesn't suffice for one more consumption.
void PetHomeEnergy::RefreshHungerTips() {
    const bool isHungry = _infoController->QueryIsUnLockById(_petId) &&
                          !_infoController->QueryPetItemById(_petId)->CheckEnergyEnoughOneTimeConsumption();
    _btnHungerTips->SetVisible(isHungry);
    auto body = _btnHungerTips->Need<UIComponent>("CompBase");
    // Stopped before the test, so that it doesn't go on in a hidden hint.
    body->Transition("Jump").Stop();
    if (!isHungry) return;
    // Measured from the button's resting height, so it follows the size of the pet: size 3 gives
    // 100 + 270 = 370.
    _btnHungerTips->SetY(_currentBtnFeedY + 270);
    body->Transition("Show").Play([body] { body->Transition("Jump").Play({}, -1); });
}

}  // namespace Game
