// What the upgrade panel shows and offers while a new level is on its way.
#include <cmath>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/BattlePass/BattlePassMainWindow.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/CommonRewardUI/GemPayment.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideView.h"
#include "Game/Guide/Lessons.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/BasicInfoComponent.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/DeliveryComponent.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/DeliveryMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradePurchase.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

using StringUtils::GetLocalizedString;

namespace {

constexpr AdPlacement Advert = AdPlacement::RewardedVideoUpgradeSpeedUp;
constexpr int ADSSpeedUpSpecialTime = 900;  // seconds that one advert completes
constexpr double BeforeHandOver = 0.2, AfterLightning = 0.8;

// The numbers select the pages, but the page is read back by its name, "Loading". Order and name
// both have to match the layout.
enum AdvertState { AdvertReady, AdvertLoading };  // pages of "BtnState"

bool IsAdvertReady() {
    return AdsProvider::Instance().IsRewardedAdReady(Advert);
}

}  // namespace

void BasicInfoComponent::StartCountdown() {
    // A countdown can be started over at any time, after an advert for instance, so the earlier
    // timer has to go first.
    Timer::Cancel(_timer);
    double left = _entity->GetUpdateLeftTime();
    ShowLeftTime(left);
    SetSpeedUpButtons();
    // Without time left the page is drawn with zero, and no timer is set that could hand over.
    if (left <= 0) return;
    _timer = Timer::Register(
        left,
        [this] {
            // Up to one second left counts as arrived. If 30 seconds are left when the timer ends,
            // the countdown begins again with those 30.
            constexpr double Rounding = 1;
            if (_entity->GetUpdateLeftTime() > Rounding) return StartCountdown();  // the clock was set right meanwhile
            ShowLeftTime(0);
            HandOver(BeforeHandOver).Detach();
            // The lesson about the delivery has lost its subject once the delivery has arrived, so
            // it is skipped if it is still open.
            Handle<GuideView> lesson = Windows().FindUIView<GuideView>();
            if (lesson && Guides().CurGuideTriggerId() == Lessons::Delivery) lesson->SkipGuide();
        },
        {.OnUpdate = [this](float seconds) { ShowLeftTime(seconds); }, .UsesRealTime = true, .LinkedObject = *this});
}

void BasicInfoComponent::ShowLeftTime(double seconds) {
    _delivery->ShowTime(seconds, _entity->GetUpgradeSec());
    // The price depends on what is left of the delivery, so it is worked out again each time the
    // clock is drawn.
    ShowSpeedUpPrice();
    // At 900 seconds or less one advert completes the delivery, so the button promises that
    // instead of minutes.
    if (seconds <= ADSSpeedUpSpecialTime) {
        _btnSpeedUp->SetText(GetLocalizedString("UPGRADE_INSTANT"));
    } else {
        // The button names half of the time left in whole minutes: 3600 seconds are 60 minutes and
        // give 30.
        int minutes = static_cast<int>(std::nearbyint(seconds / 60 * 0.5));
        _btnSpeedUp->SetText(GetLocalizedString("INSTANT_INTERFACE_TEXT_9", minutes));
    }
}

void BasicInfoComponent::SetSpeedUpButtons() {
    // An advert must be ready, a further level must exist and time must be left. The offer is
    // reported only when the button is really on show.
    bool isOffered = IsAdvertReady() && !_entity->IsMaxLevel() && _entity->GetUpdateLeftTime() > 0;
    SelectPage("Advert", isOffered ? "Yes" : "No");
    _btnSpeedUp->SelectPage("BtnState", AdvertReady);
    if (isOffered) AdsProvider::TellOffered(Advert);
}

void BasicInfoComponent::ShowSpeedUpPrice() {
    int gems = GemsToDeliverNow(*_entity);
    // A price of zero means that there is nothing to buy, so the button disappears.
    _btnSpeedUpDem->SetVisible(gems > 0);
    Handle<UIText> text = _btnSpeedUpDem->Need<UIText>("DiamondText");
    text->SetText(std::to_string(gems));
    text->SetTint(Profile<CurrencyProfile>()->CheckCurrencyNumById(CurrencyConfig::Gem, gems) ? "#ffffff" : "#ff4d2b");
}

Task<> BasicInfoComponent::OnSpeedUpWithGems() {
    // The delivery can end between the drawing of the button and the tap, so state and price are
    // read again here.
    if (!_entity->IsUpgrading || GemsToDeliverNow(*_entity) < 1) co_return;
    if (!HasGemsOrOpensShop(GemsToDeliverNow(*_entity))) co_return;
    // The delivery is completed only after the gems have been paid.
    if (BuyDelivery(*_entity)) co_await DeliverInstantly();
}

void BasicInfoComponent::OnSpeedUpWithAdvert() {
    if (!_entity->IsUpgrading || NetworkHelper::TellIfOffline()) return;
    // A tap without an advert at hand gives a hint and starts the wait, which frees the button
    // when one is ready.
    if (_btnSpeedUp->Page("BtnState") == "Loading" || !IsAdvertReady()) {
        UIWindowHelper::ShowTips(GetLocalizedString("TIPS_NETWORK_DISCONNECTED_5"));
        WaitForAdvert().Detach();
        return;
    }
    std::shared_ptr<UpgradableEntityEntry> item = _entity;
    // Its reward doesn't depend on the window, which the player may have closed behind the advert.
    AdsProvider::Instance().ShowRewardedAd(Advert, [item, panel = Handle<BasicInfoComponent>(this)] {
        // The entry is shared with this callback, so the time is taken off even if the panel has
        // gone or shows another thing. Only the drawing below depends on the panel.
        bool hasArrived = ShortenDelivery(*item, ADSSpeedUpSpecialTime);
        if (!panel || panel->_entity != item) return;
        panel->_playAnim = true;
        if (hasArrived) {
            panel->ShowLeftTime(0);
            panel->HandOver(BeforeHandOver).Detach();
        } else {
            // The running timer still counts the old time, so it is replaced by one with the
            // shorter rest.
            panel->StartCountdown();
            Messages().DispatchMessage(MessageKey::WorkTableUpgrade_BtnDeliverOnClick, item->Id);
        }
        panel->WaitForAdvert().Detach();
    });
}

Task<> BasicInfoComponent::WaitForAdvert() {
    // The page also serves as the mark that a wait is running, so a second call ends here and
    // there is never more than one loop for the button.
    if (_btnSpeedUp->Page("BtnState") == "Loading") co_return;
    _btnSpeedUp->SelectPage("BtnState", AdvertLoading);
    while (!IsAdvertReady()) co_await Seconds(0.5);
    _btnSpeedUp->SelectPage("BtnState", AdvertReady);
}

// Instant delivery, a benefit of the season pass

bool BasicInfoComponent::CanGetInstantDelivery() const {
    // The pass must be active and the benefit not yet running, so the button goes away while the
    // benefit lasts.
    return Profile<BattlePassProfile>()->CheckIsActiveStatus(true) &&
           !Profile<RestaurantProfile>()->CheckIsInstantDelivery();
}

void BasicInfoComponent::RefreshInstant() {
    bool isInstant = Profile<RestaurantProfile>()->CheckIsInstantDelivery();
    _instantStatus->Select(isInstant ? "Yes" : "No");
    _btnInstant->SetVisible(CanGetInstantDelivery());
    _waitTime->SetText(_entity->GetUpgradeSec() > 0 ? _entity->GetEntryUpgradeTime()
                                                    : GetLocalizedString("UPGRADE_INSTANT"));
    // The timer is stopped in either case and set again only while the benefit runs, so repeated
    // calls don't pile up timers.
    Timer::Cancel(_instantTimer);
    if (!isInstant) return;
    RefreshInstantTime();
    _instantTimer = Timer::Register(1, [this] { RefreshInstantTime(); },
                                    {.IsLooped = true, .UsesRealTime = true, .LinkedObject = *this});
}

void BasicInfoComponent::RefreshInstantTime() {
    Handle<RestaurantProfile> restaurants = Profile<RestaurantProfile>();
    int64_t left = restaurants->GetInstantDeliveryRemainTime();
    // Once the time is up, the whole state is drawn again, which also stops the timer that called
    // this.
    if (left <= 0) return RefreshInstant();
    _instantTime->SetVisible(!restaurants->CheckIsUnlimitedInstantDelivery());
    _instantTime->SetText(TimeKit::GetLeftTimeText(left));
}

void BasicInfoComponent::OnInstantClick() {
    if (CanGetInstantDelivery()) Windows().Open<BattlePassMainWindow>().Detach();
}

bool BasicInfoComponent::CheckPlaySpeedUpEffect() {
    if (!_entity) return false;
    // The benefit has to be drawn even if no delivery is shown, so this comes before the check.
    // The benefit itself isn't tested here, so the caller has to know that it has begun.
    RefreshInstant();
    if (_isLock || !_entity->IsUpgrading) return false;
    DeliverInstantly().Detach();
    return true;
}

Task<> BasicInfoComponent::DeliverInstantly() {
    // The delivery is completed before the lightning is played, so its outcome doesn't wait for
    // the animation.
    DeliverNow(*_entity);
    _playAnim = true;
    // Otherwise the countdown could run out during the lightning and hand over a second time.
    Timer::Cancel(_timer);
    TouchHold hold;
    co_await _delivery->PlayLightning();
    ShowLeftTime(0);
    co_await HandOver(AfterLightning);
}

Task<> BasicInfoComponent::HandOver(double delay) {
    // After an advert the countdown may still be running, and it would hand over once more.
    Timer::Cancel(_timer);
    {
        // The block ends this hold before the message goes out. If DeliverInstantly is the caller,
        // its own hold lasts until this task is done.
        TouchHold hold;
        co_await Seconds(delay);
    }
    Messages().DispatchMessage(MessageKey::WorkTableUpgrade_OpenRecevingWindow);
}

}  // namespace Game
