/*
 * Offers a revival for an advert, an owned prop or gems while a countdown runs. Gems buy the prop,
 * which is then used the same way as an owned one. A successful revival ends in OnClose, while
 * CloseWindow, which the countdown also calls, runs the callback for declining. The countdown
 * rests during adverts and payments, and _isClosed and _isPaying keep these ways from crossing
 * each other.
 */
#include "Game/Restaurant/UI/AmusementPark/AmusementParkReviveWindow.h"

#include <cmath>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Ads/AdProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/CommonRewardUI/GemPayment.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ChallengeTokenMessages.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/UserData/CurrencyMessages.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

UI_CLASS(AmusementParkReviveWindow);

Task<> AmusementParkReviveWindow::Initialize(AmusementParkReviveWindowData data) {
    // Called when the offer is declined or runs out, not after a revival.
    _cancelCallBack = data.CallBack;
    int eventId = AmusementParkConfig::GetEventIdByLevelType(PersistentObjectLocator::Get<LevelInfo>().LevelType);
    const AmusementParkEntry* event = Config<AmusementParkConfig>().QueryById(eventId);
    _price = event ? event->ResurrectConsumption : 0;
    // Sets the placement and location that RefreshUIType needs when the window is shown.
    FindAdvert(eventId);

    _base = Content()->Need<UIComponent>("ReviveComp");
    _currencyHud = Content()->Need<CommonCurrencyHudComponent>("CurrencyHud");
    _currencyHud->SetData({CurrencyConfig::Gem});
    RefreshLeftTime(LeftTime);
    CloseWith(_base->Need<UIButton>("BtnClose"));
    _base->Need<UIButton>("BtnAD")->OnClick.Add(this, &AmusementParkReviveWindow::WitchAd);
    _base->Need<UIButton>("BtnUse")->OnClick.Add(this, &AmusementParkReviveWindow::UseConsumables);
    _base->Need<UIButton>("BtnBuy")->OnClick.Add(this, &AmusementParkReviveWindow::OnPurchaseButtonClick);
    RefreshBuyPrice(CurrencyType::Gem);
    // Gems may change while the window is open, which can change the colour of the price. OnClose
    // takes this registration back.
    Messages().RegisterMessage(MessageKey::UserResources_ChangeNum, this, &AmusementParkReviveWindow::RefreshBuyPrice);
    return {};
}

void AmusementParkReviveWindow::FindAdvert(int eventId) {
    // Every event but the delivery challenge uses the bumper car's adverts.
    bool isDelivery = eventId == SharedConsts::DeliveryChallengeEventId;
    _adPlacement = isDelivery ? AdPlacement::AmusementParkRevive_RollerCoasterDelivery
                              : AdPlacement::AmusementParkRevive_GrumpyBumperCar;
    _adLocation = isDelivery ? AdLocation::AmusementParkRevive_RollerCoasterDelivery
                             : AdLocation::AmusementParkRevive_GrumpyBumperCar;
}

void AmusementParkReviveWindow::RefreshUIType() {
    int owned = Profile<ConsumablesProfile>()->GetCount(PropId);
    // The page name is put together from two answers. No prop and an advert ready give
    // AdAndDiamond; two props and no advert give Prop.
    std::string page = owned < 1 ? "Diamond" : "Prop";
    if (AdsProvider::Instance().IsRewardedAdReady(_adPlacement) &&
        Profile<AdProfile>()->CanShowAdsByLocation(_adLocation)) {
        AdsProvider::TellOffered(_adPlacement);
        page = "AdAnd" + page;
    }
    _base->Need("BtnUse/Text")->SetText(Format("(1/{0})", owned));
    _base->Controller("ReviveType")->Select(page);
}

void AmusementParkReviveWindow::RefreshBuyPrice(CurrencyType type) {
    // The message comes with the currency that changed; the price is in gems, so others don't
    // matter.
    if (type != CurrencyType::Gem) return;
    bool isEnough = Profile<CurrencyProfile>()->CheckCurrencyNumById(CurrencyConfig::Gem, _price);
    Handle<UIObject> price = _base->Need("BtnBuy/Text");
    price->SetText(std::to_string(_price));
    price->SetTint(isEnough ? White : Color{1, 0.92f, 0.016f, 1});
}

void AmusementParkReviveWindow::OnShown() {
    UIWindowView::OnShown();
    StartLeftTime();
}
void AmusementParkReviveWindow::DoShowAnimation() {
    RefreshUIType();  // the shop may have been in front
    UIWindowView::DoShowAnimation();
    _currencyHud->Show(ShowAnimType::TopEntry);
}
void AmusementParkReviveWindow::DoHideAnimation() {
    UIWindowView::DoHideAnimation();
    _currencyHud->Hide(HideAnimType::TopExit);
    // OnShown lets it go on through StartLeftTime.
    Timer::Pause(_timer);
}

void AmusementParkReviveWindow::StartLeftTime() {
    // A window shown again in the middle of a payment must not start the clock; Purchase does that
    // itself if nothing was bought.
    if (_isClosed || _isPaying) return;
    // The timer is registered once. Later calls go on from the time that was left instead of
    // granting the full span again.
    if (_timer) return Timer::Resume(_timer);
    _timer = Timer::Register(
        LeftTime, [this] { CloseWindow(); },
        {.OnUpdate = [this](float seconds) { RefreshLeftTime(seconds); }, .UsesRealTime = true, .LinkedObject = this});
}

void AmusementParkReviveWindow::RefreshLeftTime(double seconds) {
    _base->Need<UIImage>("LoadBar")->SetFillAmount(static_cast<float>(seconds) / LeftTime);
    Handle<UIObject> text = _base->Need("TextTimeLeft");
    // Rounded down, so 4.7 seconds show as 4.
    int whole = static_cast<int>(std::floor(seconds));
    text->SetText(std::to_string(whole));
    // Called on each timer update, but the number pulses only when it changes: 4.7 and then 4.2
    // pulse once. An older pulse is ended first, so that two don't set the scale at once.
    if (std::exchange(_lastSecond, whole) == whole) return;
    Tween::KillAllOf(text.Life());
    Tween::FromTo<float>(text.Life(), 1, 1.2f, 0.1f, [text](float scale) { text->SetScale(scale); }).SetLoops(2, true);
}

// The advert may last longer than the countdown.
void AmusementParkReviveWindow::WitchAd() {
    if (_isClosed || _isPaying) return;
    Timer::Pause(_timer);
    // The callbacks may come after the window is gone, so they hold a handle and test it.
    Handle<AmusementParkReviveWindow> window = this;
    AdsProvider::Instance().ShowRewardedAd(
        _adPlacement,
        [window] {
            // A window that closed in the meantime records no view and sends no token message.
            if (!window || window->_isClosed) return;
            Profile<AdProfile>()->WatchAdByLocation(window->_adLocation);
            Messages().DispatchMessage(MessageKey::ConsumablesData_ChallengeToken);
            window->OnClose();
        },
        [window] {
            // Without the reward the offer stands, and the countdown goes on where it stopped.
            if (window) window->StartLeftTime();
        });
}

void AmusementParkReviveWindow::UseConsumables() {
    if (_isClosed) return;
    // If the prop can't be used, the window stays open and shows the page that fits what is owned
    // now.
    if (Profile<ConsumablesProfile>()->UseConsumable(PropId, BoosterUsedLocation::LevelFail))
        OnClose();
    else
        RefreshUIType();
}

void AmusementParkReviveWindow::OnPurchaseButtonClick() {
    if (_isClosed || _isPaying) return;
    // Paying starts only when the gems suffice; otherwise the shop has been opened instead.
    if (HasGemsOrOpensShop(_price)) Purchase().Detach();
}

Task<> AmusementParkReviveWindow::Purchase() {
    // Lives as long as this coroutine, across both waits.
    TouchHold hold;
    // From here until the result is known, closing, adverts and a second purchase are refused.
    _isPaying = true;
    Timer::Pause(_timer);
    bool isBought = co_await BuyWithFlyingGems(
        _currencyHud->GetAssignCurrencyIconById(CurrencyConfig::Gem), _base->Need("BtnBuy/Icon"),
        {.PropId = PropId, .Price = _price, .Channel = ClassViewName, .IconScale = 0.5f});
    if (isBought) co_await Seconds(0.3);
    // Must be cleared before StartLeftTime, which does nothing while it is set.
    _isPaying = false;
    if (isBought)
        UseConsumables();
    else
        StartLeftTime();
}

void AmusementParkReviveWindow::CloseWindow() {
    if (_isClosed || _isPaying) return;
    // Copied before OnClose, so the call doesn't depend on the window outliving Close.
    Callback decline = _cancelCallBack;
    OnClose();
    if (decline) decline();
}

void AmusementParkReviveWindow::OnClose() {
    // The flag comes first, so late callbacks find the window closed. Listener and timer end
    // before Close, so neither reaches it afterwards.
    _isClosed = true;
    Messages().RemoveMessage(MessageKey::UserResources_ChangeNum, this, &AmusementParkReviveWindow::RefreshBuyPrice);
    Timer::Cancel(_timer);
    Close();
}

}  // namespace Game
