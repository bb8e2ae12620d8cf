/*
 * Keeps one advert of each kind loaded and shows them one at a time. Both public ways to show pass
 * through Ask, which stores the callbacks and starts Show; Show hands the screen to the network,
 * orders the next advert, then calls one callback and reports the outcome. IsReady does more than
 * answer: it also starts a new load when the last one failed long enough ago.
 */
#include "Game/Ads/AdsProvider.h"

#include <utility>

#include "Engine/Audio/AudioPause.h"
#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Game/Ads/AdNetwork.h"
#include "Game/Ads/AdProfile.h"
#include "Game/Ads/AdsMessages.h"
#include "Game/Ads/TestAdverts.h"
#include "Game/Analytics/AnalyticsServices.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UIWindowHelper.h"

namespace Game {

AdsProvider::~AdsProvider() = default;

void AdsProvider::Initialize() {
    if (!_network) Initialize(std::make_shared<TestAdverts>());
}
void AdsProvider::Initialize(std::shared_ptr<AdNetwork> network) {
    _network = std::move(network);
    // Set before the first load, so that no payment goes unreported.
    _network->Paid = ReportAdRevenue;
    _supplies = {};
    Load(AdType::RewardedVideo).Detach();
    Load(AdType::Interstitial).Detach();
}

// Loading

bool AdsProvider::IsReady(AdType type) {
    if (!_network || _isShowing) return false;
    const Supply& supply = Of(type);
    // The network may have come back long after the last try.
    if (!supply.IsReady && !supply.IsLoading && Clock::UnscaledTime() >= supply.AskAgainAt) Load(type).Detach();
    return supply.IsReady;
}
// The placement doesn't matter: the stock is kept for each kind, not for each place.
bool AdsProvider::IsRewardedAdReady(AdPlacement) {
    return IsReady(AdType::RewardedVideo);
}
bool AdsProvider::IsInterstitialAdReady(AdPlacement) {
    return IsReady(AdType::Interstitial);
}

// Tries four times, with pauses of 2, 4 and 8 seconds between; the 0 marks the last try. After
// that IsReady may start a new round, but not before another 15 seconds.
Task<> AdsProvider::Load(AdType type, double delay) {
    constexpr double Rest = 15;
    Supply& supply = Of(type);
    // The copy keeps the network alive during the waits and shows whether it was replaced
    // meanwhile.
    std::shared_ptr<AdNetwork> network = _network;
    // Set before the first wait, or IsReady would start a second load beside this one.
    supply.IsLoading = true;
    if (delay > 0) co_await UnscaledSeconds(delay);
    for (double wait : {2, 4, 8, 0}) {
        bool isLoaded = co_await network->Load(type);
        // The supplies were reset for the new network and now belong to its own loads, so nothing
        // may be written here.
        if (network != _network) co_return;
        supply.IsReady = isLoaded;
        if (isLoaded || wait == 0) break;
        co_await UnscaledSeconds(wait);
    }
    supply.IsLoading = false;
    supply.AskAgainAt = Clock::UnscaledTime() + Rest;
}

void AdsProvider::ShowDebugger() {
    std::string text;
    for (AdType type : {AdType::RewardedVideo, AdType::Interstitial})
        text += EnumName(type) + (IsReady(type) ? " ✓  " : Of(type).IsLoading ? " …  " : " ✗  ");
    UIWindowHelper::ShowTips(text);
}

// Showing

void AdsProvider::ShowRewardedAd(AdPlacement placement, Callback completed, Callback skipped) {
    Profile<AdProfile>()->AddRewardWatchedCount();
    Ask(AdType::RewardedVideo, placement, std::move(completed), std::move(skipped));
}
void AdsProvider::TellOffered(AdPlacement placement) {
    Messages().DispatchMessage(MessageKey::Ads_AdsShow, AdType::RewardedVideo, placement);
}
void AdsProvider::ShowInterstitialAd(AdPlacement placement, Callback closed) {
    // The same callback for both outcomes; Show calls just one of them.
    Ask(AdType::Interstitial, placement, closed, closed);
}

void AdsProvider::Ask(AdType type, AdPlacement placement, Callback completed, Callback skipped) {
    // Stored even while another advert is on the screen: the running Show reads these fields only
    // at its end and so serves the last request.
    _curAdPlacement = placement;
    _completed = std::move(completed);
    _skipped = std::move(skipped);
    Messages().DispatchMessage(MessageKey::Ads_AdsClick, type, placement);
    if (_isShowing) return;
    if (IsReady(type)) return Show(type).Detach();
    // Emptied before the call, so that a callback which asks again doesn't lose what it has just
    // stored.
    if (Callback call = std::exchange(_skipped, {})) call();
}

Task<> AdsProvider::Show(AdType type) {
    constexpr double BeforeNext = 1;
    // An exception leaves this value as it is, and the request then ends like a skipped one.
    AdOutcome outcome = AdOutcome::Failed;
    _isShowing = true;
    Of(type).IsReady = false;
    try {
        // The sound comes back at the end of this block, before any callback runs.
        const AudioPause silence;
        outcome = co_await _network->Show(type, _curAdPlacement);
    } catch (...) {
        LogError("showing an advert", std::current_exception());
    }
    // Cleared before the callbacks, which may ask for another advert at once.
    _isShowing = false;
    Load(type, BeforeNext).Detach();
    // Whatever they do, each is called once.
    Callback completed = std::exchange(_completed, {}), skipped = std::exchange(_skipped, {});
    // Copied, as a callback that asks again overwrites the member before the message below is
    // sent.
    const AdPlacement placement = _curAdPlacement;
    // Closing an interstitial early is its normal end, so it counts as watched.
    if (type == AdType::Interstitial && outcome == AdOutcome::Skipped) outcome = AdOutcome::Watched;
    const Callback& call = outcome == AdOutcome::Watched ? completed : skipped;
    if (call) Guarded("going on after an advert", call);
    if (outcome == AdOutcome::Failed) co_return;
    Messages().DispatchMessage(
        outcome == AdOutcome::Watched ? MessageKey::Ads_AdsCompleted : MessageKey::Ads_AdsSkipped, type, placement);
}

}  // namespace Game
