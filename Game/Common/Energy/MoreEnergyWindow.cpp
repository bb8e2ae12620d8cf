/*
 * Offers the missing hearts for gems or an advert, and redraws itself on messages about hearts and
 * gems. Either way the hearts are parked through GiveHearts first and then flown to the display by
 * FlyHearts. The window doesn't listen during the flight, because an update that found the hearts
 * full would close it halfway. OnHeartsArrived closes the window, or listens again if hearts are
 * still missing.
 */
#include "Game/Common/Energy/MoreEnergyWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Ads/AdProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/GemPayment.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Energy/EnergyMessages.h"
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/UserData/CurrencyMessages.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

UI_CLASS(MoreEnergyWindow);

namespace {

constexpr AdPlacement Placement = AdPlacement::RewardedVideoMoreHearts;
constexpr AdLocation Location = AdLocation::HudAddHeartAd;

EnergyManager& Hearts() {
    return EnergyManager::Instance();
}

bool AreMissing() {
    return !Hearts().IsUseSuperEnergy && !Hearts().IsFull();
}

// Follows the hearts as they grow: with 2 of 5 and 10 gems a heart it is 30, and one heart later
// 20.
int RefillPrice() {
    return Hearts().GetWaitingRecoveryEnergyCount() * Hearts().EnergyPrice();
}

// Some places rest for hours, others until midnight, even when their hours are over before.
std::string TimeUntilNextAdvert() {
    std::string end = Profile<AdProfile>()->GetCDEndTime(Location);
    if (end.empty()) return "";
    double seconds = TimeKit::GetTimeSpanByDate(DateTimeUtils::Convert2DateTime(end));
    // An end that has passed leaves less than a second, so the count runs to the start of the next
    // day: at 22:00 that is 7200 seconds.
    if (seconds < 1) seconds = TimeKit::GetTimeSpanByDate(TimeKit::GetStartTimeOfNextDay());
    return TimeKit::GetLeftTimeText(static_cast<int64_t>(seconds));
}

// The hearts count when they land; what was paid for them must not be lost before.
void GiveHearts(int count) {
    Hearts().AddEnergyById(Boosters::Heart, count);
    Profile<EnergyProfile>()->SaveToCache();
}

}  // namespace

Task<> MoreEnergyWindow::Initialize() {
    _node = Content()->Need<UIComponent>("MoreEnergyNode");
    _btnRestore = _node->Need<UIButton>("CompTopBtn/BtnRestore");
    _btnAds = _node->Need<UIButton>("CompTopBtn/BtnAds");
    _energyHud = Content()->Need<CommonEnergyHudComponent>("EnergyHud");
    _energyHud->HideAddButton();
    _node->SelectPage("FBControl", "ShieldFB");
    CloseWith(_node->Need<UIButton>("BtnClose"));
    _btnRestore->OnClick.Add(this, &MoreEnergyWindow::OnRestoreButtonClick);
    _btnAds->OnClick.Add(this, &MoreEnergyWindow::OnWatchAd);
    RegisterMessage();
    UpdateEnergyState();
    return {};
}

void MoreEnergyWindow::RegisterMessage() {
    Messages().RegisterMessage(MessageKey::EnergyManager_UpdateEnergyState, this, &MoreEnergyWindow::UpdateEnergyState);
    Messages().RegisterMessage(MessageKey::UserResources_ChangeNum, this, &MoreEnergyWindow::RefreshBuyPrice);
}
void MoreEnergyWindow::UnregisterMessages() {
    Messages().RemoveMessage(this);
}

// The last heart may have grown while the window was loading.
void MoreEnergyWindow::DoShowAnimation() {
    if (AreMissing()) return UIWindowView::DoShowAnimation();
    UnregisterMessages();
    CloseImmediately();
}

void MoreEnergyWindow::CloseWindow() {
    // Comes first, since applying the parked hearts may send the update message, and that would
    // lead back here through UpdateEnergyState.
    UnregisterMessages();
    if (_areHeartsFlying) Hearts().CheckUseCacheEnergy();  // nobody is left for them to land at
    Close();
}

// What it shows.

void MoreEnergyWindow::UpdateEnergyState() {
    if (!AreMissing()) {
        // Before the window shows there is nothing to close yet; DoShowAnimation asks AreMissing
        // again and closes it then.
        if (IsShowing()) CloseWindow();
        return;
    }
    _node->SelectPage("Hearts", Hearts().IsNone() ? "None" : "Some");
    _node->Need("TextTime")->SetText(TimeKit::GetLeftTimeText(Hearts().LeftTime, DateTimeFormat::Colon_NotShowHours));
    auto price = _btnRestore->Need<UIText>("TextCurrencyCount");
    price->SetText(std::to_string(RefillPrice()));
    TextFieldUitls::SetEnoughStyleText(price, RefillPrice());
    CheckAdsBtnState();
    _btnRestore->SelectPage("ScaleControl", 1);
}

void MoreEnergyWindow::RefreshBuyPrice(CurrencyType type) {
    // The price stays the same when gems change, but whether the player can afford it may not, so
    // its style has to be set again.
    if (type == CurrencyType::Gem) UpdateEnergyState();
}

void MoreEnergyWindow::CheckAdsBtnState() {
    const AdsBtnState before = _adsBtnState;
    // Readiness is asked first, so a place that is cooling still shows as loading while no advert
    // is ready.
    if (!AdsProvider::Instance().IsRewardedAdReady(Placement))
        _adsBtnState = AdsBtnState::Loading;
    else if (!Profile<AdProfile>()->CanShowAdsByLocation(Location))
        _adsBtnState = AdsBtnState::Cooling;
    else
        _adsBtnState = AdsBtnState::Normal;
    // Only the step into Normal counts as an offer: Cooling to Normal tells it once, Normal to
    // Normal a second later doesn't.
    if (_adsBtnState == AdsBtnState::Normal && before != AdsBtnState::Normal)  // it asks every second
        AdsProvider::TellOffered(Placement);
    if (_adsBtnState == AdsBtnState::Cooling) _btnAds->Need("TimeText")->SetText(TimeUntilNextAdvert());
    // The enum's value is the page's index, so the order of AdsBtnState must match the pages of
    // the button.
    _btnAds->SelectPage("AdsBtnCtr", static_cast<int>(_adsBtnState));
    // Where there are no adverts, the first one would load for ever.
    _hadAdvert =
        _hadAdvert || _adsBtnState != AdsBtnState::Loading || Profile<AdProfile>()->GetWatchCount(Location) > 0;
    // _hadAdvert is never cleared, so the advert button doesn't vanish when the next advert has to
    // load. Whoever has watched one here before sees it from the start.
    _node->Need<UIComponent>("CompTopBtn")->SelectPage("AdsControl", _hadAdvert ? "Shown" : "None");
}

// Hearts.

void MoreEnergyWindow::OnRestoreButtonClick() {
    // Parked hearts are not in the count yet: with 2 of 5 and 3 in flight, 3 still seem to be
    // missing, and a second press would sell them again.
    if (!AreMissing() || _areHeartsFlying || IsClosing()) return;
    int count = Hearts().GetWaitingRecoveryEnergyCount();
    if (!HasGemsOrOpensShop(RefillPrice())) return;
    // The sale changes the gems, and its messages must not redraw or close the window before the
    // hearts fly. A sale that fails listens again.
    UnregisterMessages();
    if (!Sell({.Price = RefillPrice(), .Reason = {"RefillHearts"}, .Mark = [count] { GiveHearts(count); }}))
        return RegisterMessage();
    FlyHearts(count);
    Did(Deed::RecoveredHeart);
}

void MoreEnergyWindow::OnWatchAd() {
    if (!AreMissing() || _areHeartsFlying || IsClosing()) return;
    if (_adsBtnState == AdsBtnState::Loading)
        return UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_VIDEO_LOADING"));
    // The state may be as old as the last update, so readiness is asked once more just before
    // showing.
    if (_adsBtnState == AdsBtnState::Cooling || !AdsProvider::Instance().IsRewardedAdReady(Placement)) return;
    // The callback gets a handle instead of the bare pointer, because the advert may outlast the
    // window.
    AdsProvider::Instance().ShowRewardedAd(
        Placement, [window = Handle<MoreEnergyWindow>(this)] { OnRewardedAdCompleted(window); });
}

// The window may have gone during the advert. The player has earned his heart all the same.
void MoreEnergyWindow::OnRewardedAdCompleted(const Handle<MoreEnergyWindow>& window) {
    GiveHearts(1);
    Profile<AdProfile>()->WatchAdByLocation(Location);
    Did(Deed::RecoveredHeart);
    // With no window to fly in, the parked heart is applied at once instead of waiting for a
    // landing.
    if (!window || window->IsClosing()) return Hearts().CheckUseCacheEnergy();
    window->UnregisterMessages();
    window->FlyHearts(1);
    window->CheckAdsBtnState();
}

void MoreEnergyWindow::FlyHearts(int count) {
    _areHeartsFlying = true;
    // The flight starts at the restore button, also for the heart from an advert.
    _energyHud->ChangeDisplay(count, true, _btnRestore->ToRoot(Vec2{}), true, [window = Handle(this)] {
        if (window) window->OnHeartsArrived();
    });
}

void MoreEnergyWindow::OnHeartsArrived() {
    _areHeartsFlying = false;
    // Nothing is registered at this point, so a plain Close is enough. If 1 of 3 missing hearts
    // has landed, 2 remain and the window goes on.
    if (!AreMissing()) return Close();
    RegisterMessage();
    UpdateEnergyState();
}

}  // namespace Game
