/*
 * Runs the duel lobby: the board on one side, the choice of pet and boosters and a single start
 * button on the other. Initialize registers messages, builds the parts and starts a one-second
 * timer that keeps the clock and the button up to date. The button offers a free, an advert or a
 * paid match, whichever the day's counts allow, and each path ends in StartMatckmaking, which
 * passes the choice to RestaurantPKManager and opens the matchmaking window. When the board's
 * places have arrived, a settled season's prize is paid and the next season is loaded. OnShown
 * runs again whenever a covering window goes, so it tells the first time from later ones.
 */
#include "Game/RestaurantPK/RestaurantPKMainWindow.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/GemPayment.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/PetPurchaseMessages.h"
#include "Game/Restaurant/UI/Common/PropToolTipComponent.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectMessages.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/Lobby/DuelBoosterChoice.h"
#include "Game/RestaurantPK/Lobby/DuelPets.h"
#include "Game/RestaurantPK/Lobby/ResPKDebugPanel.h"
#include "Game/RestaurantPK/Lobby/ResPKRankItem.h"
#include "Game/RestaurantPK/Lobby/ResPKRankPanel.h"
#include "Game/RestaurantPK/Lobby/RestaurantPKHelpWindow.h"
#include "Game/RestaurantPK/Lobby/RestaurantPKMatchmakingWindow.h"
#include "Game/RestaurantPK/ResPKDebugPlayerController.h"
#include "Game/RestaurantPK/RestaurantPKCustomizeConfig.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

UI_CLASS(RestaurantPKMainWindow);

using StringUtils::GetLocalizedString;
using Way = RestaurantPKMatchmakingWay;

static bool IsAdvertReady() {
    return NetworkHelper::CheckConnections() &&
           AdsProvider::Instance().IsRewardedAdReady(AdPlacement::RestaurantPKMatchmaking);
}

Task<> RestaurantPKMainWindow::Initialize() {
    _pkProfile = Profile<RestaurantPKProfile>();
    _pkConfig = &Config<RestaurantPKCustomizeConfig>();
    // The starting point for OnSecond, which offers the button anew when the season's state
    // differs from it.
    _wasActive = _pkProfile->IsActiveStatus();
    // Comes before BuildParts because the rank panel starts its fetch there, and the message that
    // it has finished must find a listener. The handlers read the panel members only when called,
    // so it doesn't matter that these are still empty.
    RegisterMessages();
    BuildParts();
    CheckMatchmakingButtonVisible();
    ShowTimeLeft();
    // Linked to the window, which the callback uses through a plain this.
    Timer::Register(1, [this] { OnSecond(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    // The only wait in here comes last, so the button, the clock and the board don't depend on how
    // long the pets take.
    co_await _petSelectPanel->Initialize();
    ShowHeroine();
}

void RestaurantPKMainWindow::RegisterMessages() {
    using namespace MessageKey;
    const LifeId self(*this);
    Messages().RegisterMessage(PetPropPurchase_PurchaseProp, self, [this] { _petSelectPanel->UpdateProp(); });
    Messages().RegisterMessage(RestaurantPK_MainWindowOnPropHelpButtonClick, self, [this] { ShowBoostsHelpPanel(); });
    Messages().RegisterMessage(RestaurantPK_MainWindowPullRankDataFinished, self,
                               [this] { CheckReceivedReward().Detach(); });
    Messages().RegisterMessage(LevelSelect_ShowPropTips, self, [this](const std::string& text, Handle<UIObject> slot) {
        _toolTip->ShowTips(text, slot);
    });
}

void RestaurantPKMainWindow::BuildParts() {
    _rankPanel = Content()->Need<ResPKRankPanel>("CompRankPanel");
    _petSelectPanel = Right()->Need<ResPKPetSelectPanel>("CompPetSelect");
    _propSelectPanel = Right()->Need<ResPKPropSelectPanel>("CompPropSelect");
    _boostsIHelpPanel = Content()->Need<ResPKBoostsIHelpPanel>("CompBoostsHelpPanel");
    _toolTip = Content()->Need<PropToolTipComponent>("ToolTips");
    _toolTip->SetVisible(false);
    // The pet panel and Report exclude each other: one is shown once a pet is unlocked, the other
    // until then.
    const bool hasPets = !Profile<PetProfile>()->QueryUnlockPetIds().empty();
    _petSelectPanel->SetVisible(hasPets);
    Right()->Need("Report")->SetVisible(!hasPets);
    _rankPanel->Initialize();
    // Both panels get the same rows, so the help explains just the boosters that can be chosen.
    const BoosterRows boosters = DuelBoosters();
    _propSelectPanel->Initialize(boosters);
    _boostsIHelpPanel->Initialize(boosters);
    _boostsIHelpPanel->SetVisible(false);

    Right()->Need("BtnFreeMatchmaking")->OnClick.Set(*this, [this](UIEvent&) {
        if (IsReady()) StartMatckmaking(Way::Free);
    });
    Right()->Need("BtnAdsMatchmaking")->OnClick.Set(*this, [this](UIEvent&) { OnAdsMatckmakingButtonClick(); });
    Right()->Need("BtnPayMatchmaking")->OnClick.Set(*this, [this](UIEvent&) {
        OnPayMatckmakingButtonClick().Detach();
    });
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    Content()->Need("BtnTouchPad")->OnClick.Set(*this, [this](UIEvent&) { HideBoostsHelp(); });
    Content()->Need("BtnTouchPad")->SetVisible(false);
    OnTouchBegin.Add(*this, [this](UIEvent&) { HideTips(); });
    Content()->Need("BtnDebug")->SetVisible(ResPKDebugPlayerController::IsAllowed());
    Content()->Need("BtnDebug")->OnClick.Set(*this, [this](UIEvent&) { OnDebugButtonClick(); });

    _commonCurrencyHud = Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    _commonCurrencyHud->SetData({CurrencyConfig::Gem});
    _commonCurrencyHud->HideAddButton();
    _commonCurrencyHud->Hide(HideAnimType::None);
}

void RestaurantPKMainWindow::ShowHeroine() {
    constexpr float Units = 84;
    _heroine.ShowIn(Right()->Need<UIGraph>("GraphHeroine"), "", Units).Detach();
}

// Coming and going

void RestaurantPKMainWindow::OnShown() {
    Window::OnShown();
    const bool isFirst = !std::exchange(_isShowed, true);
    // The first time Initialize has just done all this, so only a return from another window needs
    // it.
    if (!isFirst) Refresh();
    _petSelectPanel->SetShowingStatus(true);
    // Releases the rank animation, which waits for this if the places came in before the window
    // was shown.
    _rankPanel->IsShowed = true;
    if (!_pkProfile->IsActiveStatus()) return;
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>(
        {ClassViewName}, [] { Windows().Open<RestaurantPKHelpWindow>().Detach(); });  // when Marlo has been heard
    // The wish is taken back even if this isn't the first showing, so it can't start a match at
    // some later return.
    const bool wantsRevenge = std::exchange(RestaurantPKManager::Instance().WantsRevenge, false);
    if (wantsRevenge && isFirst) TakeRevenge().Detach();
}

// He has asked for it after his last duel. What costs something he starts himself.
Task<> RestaurantPKMainWindow::TakeRevenge() {
    constexpr double LookAround = 0.6;
    co_await Seconds(LookAround);
    co_await Until([] { return UITouchController::IsEnabled(); });  // first he sees what he has won
    const Handle<UIObject> free = Right()->Need("BtnFreeMatchmaking");
    const bool isFree = free->IsVisible() && free->IsEnabled();
    // All of this is asked after the waits, since the player may have opened another window or the
    // free matches may be gone. TellIfOffline comes last, so it is reached only when a match would
    // otherwise start.
    if (!isFree || System().GetTopWindow() != Handle<UIWindowView>(this) || NetworkHelper::TellIfOffline()) co_return;
    // This path doesn't go through IsReady(), so the pet is settled here instead of by a touch.
    _petSelectPanel->TakeWhoIsReady();
    StartMatckmaking(Way::Free);
}

// The window that covered it may have sold boosters, pets and their food, or borrowed the heroine.
void RestaurantPKMainWindow::Refresh() {
    _petSelectPanel->CheckPlayPetUnlockEffect().Detach();
    _propSelectPanel->RefreshPropList();
    _petSelectPanel->UpdateProp();
    CheckMatchmakingButtonVisible();
    ShowHeroine();
}

void RestaurantPKMainWindow::DoHideAnimation() {
    Window::DoHideAnimation();
    HideBoostsHelp();
    _petSelectPanel->SetShowingStatus(false);
}

void RestaurantPKMainWindow::CloseWindow() {
    // Set before closing, so the rank panel's waiting tasks end instead of going on to a board
    // that is no longer there.
    _rankPanel->IsClosed = true;
    Close();
}

void RestaurantPKMainWindow::OnDispose() {
    // The window can be disposed of before BuildParts has run, and then the panels are still
    // empty.
    if (_petSelectPanel) _petSelectPanel->RemoveMessage();
    if (_propSelectPanel) _propSelectPanel->RemoveMessage();
    if (_rankPanel) _rankPanel->RemoveMessage();
    Window::OnDispose();
}

// Tips and help

void RestaurantPKMainWindow::HideTips() {
    _rankPanel->HideRewardTips();
    _toolTip->HideTips();
    // A touch on a start button must leave the pet panel alone, because the click that follows
    // still needs the choice made there.
    for (const char* button : {"BtnFreeMatchmaking", "BtnAdsMatchmaking", "BtnPayMatchmaking"})
        if (ToolkitUtils::CheckTouchTarget(Right()->Need(button))) return;
    _petSelectPanel->OnTouchBegin();
}

void RestaurantPKMainWindow::ShowBoostsHelpPanel() {
    // The touch pad covers the window to catch the closing touch, so it appears and goes only when
    // the help panel reports that it really did.
    if (_boostsIHelpPanel->ShowHelp()) Content()->Need("BtnTouchPad")->SetVisible(true);
}
void RestaurantPKMainWindow::HideBoostsHelp() {
    if (_boostsIHelpPanel->IsVisible() && _boostsIHelpPanel->HideHelp())
        Content()->Need("BtnTouchPad")->SetVisible(false);
}

void RestaurantPKMainWindow::OnDebugButtonClick() {
    if (!ResPKDebugPlayerController::IsAllowed()) return;
    // Made at the first use and kept; later clicks show the same panel again.
    if (!_debugPanel) {
        _debugPanel = UIPackage::Create<ResPKDebugPanel>("ui://RestaurantPKMainPackage/CompDebugPanel");
        _debugPanel->SetName("DebugPanel");
        Content()->Add(_debugPanel);
        _debugPanel->Center(true);
    }
    _debugPanel->Show();
}

// Which way to a match is open today

static std::string Left(int used, int most) {
    // What is left, never below zero: 1 used of 3 gives 2/3, and 4 used of 3, as after a lowered
    // limit, gives 0/3.
    return Format("{0}/{1}", std::max(0, most - used), most);
}

// Goes through the ways in order of cost to the player and stops at the first that is open: free,
// an advert that is ready, gems, an advert still to come, nothing. With the free ones gone, 1 of 3
// adverts watched, none ready and 0 of 2 paid, the pay button shows 2/2.
void RestaurantPKMainWindow::CheckMatchmakingButtonVisible() {
    constexpr const char* Start = "RESTAURANT_PVP_ACTIVITY_START_MATCHING";
    // Has to come before the counts are read, or yesterday's would decide today's offer.
    _pkProfile->CheckResetMatchmakingCount();
    // Both flags tell OnSecond what to watch for, so they are cleared first and set again only in
    // the branch that needs them.
    _isAwaitingAdvert = _isUsedUp = false;
    const int played = _pkProfile->CurrentMatchmakingCount, free = _pkConfig->MaxFreeMatchmakingCount;
    const int watched = _pkProfile->CurrentAdsMatchmakingCount, adverts = _pkConfig->MaxAdsMatchmakingCount;
    const int paid = _pkProfile->CurrentPayMatchmakingCount, payable = _pkConfig->MaxPayMatchmakingCount;
    const std::string advertsLeft = GetLocalizedString("RESTAURANT_PVP_ACTIVITY_FREE_TIMES_2") + Left(watched, adverts);

    if (!_pkProfile->IsActiveStatus())
        return Offer(Way::Free, Start, GetLocalizedString("MISS_EVENT_WINDOW_TIPS"), false);
    if (played < free)
        return Offer(Way::Free, Start, GetLocalizedString("RESTAURANT_PVP_ACTIVITY_FREE_TIMES") + Left(played, free));
    if (watched < adverts && IsAdvertReady()) {
        AdsProvider::TellOffered(AdPlacement::RestaurantPKMatchmaking);
        return Offer(Way::Ads, Start, advertsLeft);
    }
    if (paid < payable) {
        Offer(Way::Pay, "", GetLocalizedString("GUILD_DONATE_REMAINING_TIMES", Left(paid, payable)));
        return TextFieldUitls::SetEnoughStyleText(Right()->Need<UIText>("BtnPayMatchmaking/TextDiamondConut"),
                                                  _pkConfig->PayMatchmakingConsume);
    }
    if (watched < adverts) {
        // OnSecond now asks each second whether an advert is ready. Until then the button can be
        // pressed, but its handler returns at once.
        _isAwaitingAdvert = true;
        return Offer(Way::Ads, "LOADING", advertsLeft);
    }
    _isUsedUp = true;
    Offer(Way::Free, "RESTAURANT_PVP_ACTIVITY_FREE_TIMES_3", "", false);
    // Must follow Offer, which has just emptied the same text field.
    ShowTimeToNextDay();
}

void RestaurantPKMainWindow::Offer(Way way, const char* titleKey, std::string remaining, bool isEnabled) {
    for (auto [button, its] : {std::pair{"BtnFreeMatchmaking", Way::Free},
                               {"BtnAdsMatchmaking", Way::Ads},
                               {"BtnPayMatchmaking", Way::Pay}}) {
        Handle<UIObject> object = Right()->Need(button);
        object->SetVisible(its == way);
        // One button is visible at a time; the hidden ones keep their old title and enabled state
        // until they are offered again.
        if (its != way) continue;
        object->SetEnabled(isEnabled);
        // An empty key leaves the title alone, which the pay button relies on because it shows its
        // price in a child of its own.
        if (*titleKey) object->SetText(GetLocalizedString(titleKey));
    }
    Right()->Need("TextRemainingTimes")->SetText(std::move(remaining));
}

void RestaurantPKMainWindow::ShowTimeToNextDay() {
    // The difference can slip below zero around midnight; it is then shown as zero.
    const auto seconds = static_cast<int64_t>(TimeKit::GetTimeSpanByDate(TimeKit::GetStartTimeOfNextDay()));
    Right()
        ->Need("TextRemainingTimes")
        ->SetText(GetLocalizedString("RESTAURANT_PVP_ACTIVITY_FREE_TIMES_4",
                                     TimeKit::GetLeftTimeText(std::max<int64_t>(0, seconds))));
}

void RestaurantPKMainWindow::ShowTimeLeft() {
    const auto seconds = static_cast<int64_t>(_pkProfile->GetEndRemainTime());
    Content()->Need("CompTime/TextTimer")->SetText(TimeKit::GetLeftTimeText(std::max<int64_t>(0, seconds)));
}

void RestaurantPKMainWindow::OnSecond() {
    ShowTimeLeft();
    const bool isActive = _pkProfile->IsActiveStatus();
    // The day is compared only when everything is used up, the one state in which the lobby waits
    // for new matches.
    const bool isNewDay =
        _isUsedUp && !TimeKit::IsSameDay(_pkProfile->LastResetMatchmakingCountDateTime(), TimeKit::GetServerTimeUtc());
    // The exchange stands first because || stops early: in any other place _wasActive might not be
    // brought up to date. A full check runs only on a change, and otherwise just the countdown is
    // written.
    if (std::exchange(_wasActive, isActive) != isActive || isNewDay || (_isAwaitingAdvert && IsAdvertReady()))
        CheckMatchmakingButtonVisible();
    else if (_isUsedUp)
        ShowTimeToNextDay();
}

// Into a match

bool RestaurantPKMainWindow::IsReady() const {
    // The pet is checked first, so without one the connection isn't asked about.
    return _petSelectPanel->CheckSelectPet() && !NetworkHelper::TellIfOffline();
}

void RestaurantPKMainWindow::OnAdsMatckmakingButtonClick() {
    // Readiness is asked again at the click, because the button may be the one that is still
    // loading or the advert may have lapsed since it was offered.
    if (!IsReady() || !IsAdvertReady()) return;
    AdsProvider::Instance().ShowRewardedAd(AdPlacement::RestaurantPKMatchmaking,
                                           [lobby = Handle<RestaurantPKMainWindow>(this)] {
                                               // The advert can outlast the lobby, so the callback
                                               // holds a handle and tests it before use.
                                               if (lobby) lobby->StartMatckmaking(Way::Ads);
                                           });
}

// The gems only fly ahead.
Task<> RestaurantPKMainWindow::OnPayMatckmakingButtonClick() {
    const int price = _pkConfig->PayMatchmakingConsume;
    if (!IsReady() || !HasGemsOrOpensShop(price)) co_return;
    // A price of 0 skips the flight: it would have no icons, and the wait below depends on the
    // last one landing.
    if (price > 0) {
        constexpr int MostIcons = 5;
        TouchHold hold;
        _commonCurrencyHud->Show(ShowAnimType::TopEntry);
        co_await Seconds(0.22);
        _commonCurrencyHud->TemporarySetToValue(CurrencyConfig::Gem, price, false, true);
        Handle<UIObject> target = Right()->Need("BtnPayMatchmaking/LoaderCurrencyIcon");
        // Shared, because the landing callback may still be called after this coroutine and its
        // locals are gone.
        auto hasLanded = std::make_shared<bool>(false);
        // One icon for each gem up to five: a price of 3 sends 3, a price of 30 sends 5.
        IconFlyHelper::PlayIconFlyingAnim(_commonCurrencyHud->GetAssignCurrencyIconById(CurrencyConfig::Gem), target,
                                          {.FlyCount = std::min(price, MostIcons),
                                           .Midpoint = IconFlySharedConsts::ConcaveCurveMidpoint,
                                           .IsTweenToTargetSize = true,
                                           .TrailingEffectColor = IconFlyTrailingColor::Blue,
                                           .EveryFlightEndCallBack =
                                               [target] {
                                                   PlaySound(SoundEffect::FlyGold1);
                                                   ToolkitUtils::DOShakeScale(target, 1.3f, 0.1f);
                                               },
                                           .LastFlightEndCallBack = [hasLanded] { *hasLanded = true; }});
        co_await Until([hasLanded] { return *hasLanded; });
        _commonCurrencyHud->Hide(HideAnimType::TopExit);
    }
    StartMatckmaking(Way::Pay);
}

// Changes no count and takes no gems; it records how the match is to be paid for and which
// boosters go along. The manager must have both before the window opens, as nothing is passed to
// Open.
void RestaurantPKMainWindow::StartMatckmaking(Way way) {
    RestaurantPKManager& duel = RestaurantPKManager::Instance();
    duel.MatchmakingWay = way;
    duel.PlayerSelectedPropsId = _propSelectPanel->UsedProps;
    System().Open<RestaurantPKMatchmakingWindow>().Detach();
}

// The season's prize

Task<> RestaurantPKMainWindow::CheckReceivedReward() {
    // Called after each successful fill of the board, so it returns at once unless a settled
    // season still has its prize waiting.
    if (!_pkProfile->IsSettledAndWaitReceiveRewardsStatus()) co_return;
    // The places may arrive before the lobby is shown or while another window covers it; the prize
    // waits until the player can see it.
    co_await Until([this] { return _isShowed && System().GetTopWindow() == Handle<UIWindowView>(this); });
    {
        // The braces end the hold after the pause, so it doesn't last into the reward window.
        TouchHold hold;
        co_await Seconds(0.5);
    }
    // Asked again because a second fill during the waits could have started another run of this
    // task that has already paid.
    if (!_pkProfile->IsSettledAndWaitReceiveRewardsStatus()) co_return;
    const int rank = _pkProfile->GetSelfRank();
    const std::vector<Reward> rewards = _pkProfile->GetRankReward(rank);
    // An unranked player has no prize by right, so only a real rank without one is logged.
    if (rewards.empty() && rank >= 1) Log::Error(Format("没有找到排名 {0} 的奖励", rank));
    const Granted prize = rewards.empty() ? Granted() : RewardHelper::Grant(rewards, ViewName() + "_RankReward");
    _pkProfile->OnReceivedReward();  // in the same step, so it is paid once

    auto look = std::make_shared<CommonRewardWindowData>();
    if (rank >= 1) look->Subtitle = GetLocalizedString("SMILEY_RANKS_YOU_RANK_AT", rank);
    if (prize.IsEmpty()) {
        look->CustomTipAtShowEnd = GetLocalizedString("GUILD_NO_REWARDS");
    } else {
        look->IsShowGiftBox = look->IsHaveGiftBoxEnterPos = true;
        look->GiftBoxEnterScale = 0.3f;
        // The gift box starts from the box in the player's own row, so it seems to come from
        // there.
        look->GiftBoxEnterPos = _rankPanel->SelfItem()->LoaderBox->ToRoot(Vec2{});
        look->BoxSkeletonType = BoxSkeletonType::TreasureBox;
        look->BoxRank = static_cast<BoxRank>(_pkProfile->GetRankBoxIndex(rank));
    }
    co_await RewardHelper::Show(prize, look);
    // The reward has been marked as received by now, so the player's own box turns to its open
    // picture.
    _rankPanel->RefreshBoxStatus();
    co_await _pkProfile->GoOnToRunningSeason();
    // The refill announces the places again and so leads back to this task, which ends at its
    // first check unless that season is settled as well.
    if (_pkProfile->IsActiveStatus()) _rankPanel->Refill();
}

}  // namespace Game
