/*
 * Hangs presents over the town and pays them out after a rewarded advert. InstantiateAdPop gathers
 * the free places, fills the shared list of presents up to five and hangs the first one; a tap on
 * it goes to AdsProvider, whose callback ends in OnWatched. That takes the present off the list,
 * starts the pause before the next HangNext and grants the content, perhaps with the offer of a
 * second advert. The list is static and outlives the town, so callbacks hold the present itself
 * but only handles to the scene's objects.
 */
#include "Game/Ads/AdsBubbleCtr.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Ads/AdProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/Session.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/MainTown/TownDisplayMessages.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

REGISTER_CLASS(AdsBubbleCtr);
REGISTER_CLASS(ThePop);

static constexpr AdPlacement First = AdPlacement::RewardedVideoCityMapPop,
                             Again = AdPlacement::RewardedVideoCityMapPopReWatch;

// Static, so a present that nobody took is still at the front when the town is built again. The
// SessionEnd entry below empties it.
std::vector<std::shared_ptr<AdPopStruct>> AdsBubbleCtr::AdPopsInfoList;
REGISTER(SessionEnd{[] { AdsBubbleCtr::AdPopsInfoList.clear(); }});

// The upper end of Range is excluded, as HangNext relies on when it draws an index. So 0 to 25
// gives a purse (26 in 100), 26 to 90 gems (65 in 100) and 91 to 99 pieces (9 in 100); a gem
// present holds one or two.
std::shared_ptr<AdPopStruct> AdsBubbleCtr::GetRandomPopInfo() {
    Random& random = Random::Shared();
    const int draw = random.Range(0, 100);
    if (draw < 26)
        return std::make_shared<AdPopStruct>(AdPopStruct::Purse, Reward(CurrencyConfig::Gold, random.Range(100, 400)));
    if (draw < 91)
        return std::make_shared<AdPopStruct>(AdPopStruct::Gems, Reward(CurrencyConfig::Gem, random.Range(1, 3)));
    return std::make_shared<AdPopStruct>(AdPopStruct::Prop, Reward(Boosters::RandomPieces, 1));
}

// Depth first, and a parent is a place as well as its children. An inactive object is left out
// together with everything below it.
static void CollectPlaces(const SceneObject& holder, std::vector<Handle<SceneObject>>& places) {
    for (const Handle<SceneObject>& child : holder.Children()) {
        if (!child->IsActive()) continue;
        places.push_back(child);
        CollectPlaces(*child, places);
    }
}

Task<> AdsBubbleCtr::InstantiateAdPop(Handle<SceneObject> holder) {
    auto adverts = Profile<AdProfile>();
    if (!AdsProvider::Instance().IsRewardedAdReady(First) || !NetworkHelper::CheckConnections()) co_return;
    CollectPlaces(*holder, _far);
    // Fewer than five active places and the town gets no present at all, not even one.
    if (_far.size() < MaxAdPopsNum) co_return;
    if (adverts->CanShowAdsByLocation(AdLocation::MainMapBubbleAd) && adverts->GetRefreshBubbleCount() != MaxAdPopsNum)
        adverts->ResetConsumeBubbleCount();
    if (!Profile<BuildingProfile>()->QueryIsUnlockById(Restaurants::Second)) co_return;  // a beginner has enough to see

    const std::string here = std::to_string(Profile<RestaurantProfile>()->CurRegionId());
    // Moves the places whose name contains the region's number to the front of _far and keeps the
    // order within both groups; others begins at the first place that doesn't match.
    auto others = std::ranges::stable_partition(
        _far, [&](const Handle<SceneObject>& place) { return place->Name().find(here) != std::string::npos; });
    // Copy first, then erase: the erase shifts the elements and makes the iterators in others
    // invalid.
    _near.assign(_far.begin(), others.begin());
    _far.erase(_far.begin(), others.begin());
    while (AdPopsInfoList.size() < MaxAdPopsNum) AdPopsInfoList.push_back(GetRandomPopInfo());
    co_await HangNext();
}

// Hangs one bubble, if a place, a present and some of the bubble allowance are left. Called once
// on arrival and again by Next after each advert that was watched.
Task<> AdsBubbleCtr::HangNext() {
    auto& places = _near.empty() ? _far : _near;
    if (places.empty() || AdPopsInfoList.empty() || Profile<AdProfile>()->GetRefreshBubbleCount() < 1) co_return;
    const int chosen = Random::Shared().Range(0, static_cast<int>(places.size()));
    Handle<SceneObject> place = places[static_cast<size_t>(chosen)];
    // Taken out before the wait, so that the place can't be drawn twice; the reference to the list
    // isn't used after it.
    places.erase(places.begin() + chosen);
    Handle<SceneObject> bubble = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/MainCity/Common/Prefabs/Ads/AdPop.prefab", place);
    // The list may have been emptied while the prefab was loading, and front() needs an element.
    if (!bubble || AdPopsInfoList.empty()) co_return;
    bubble->SetActive(true);
    // The present stays in the list while it hangs; only OnWatched removes it.
    bubble->Get<ThePop>()->Init(AdPopsInfoList.front(), this);
}

// One of them

// Twelve further adverts a day.
static bool CheckMayWatchAgain() {
    auto adverts = Profile<AdProfile>();
    adverts->CanShowAdsByLocation(AdLocation::MainMapBubbleAdReWatch);  // yesterday's count no more
    const DateTime last = adverts->GetCDStartTime(AdLocation::MainMapBubbleAdReWatch);
    if (!TimeKit::IsSameDay(last, TimeKit::GetServerTimeUtc())) adverts->ResetDoubleAdsBubbleWatchedCount();
    return adverts->GetDoubleAdsBubbleWatchedCount() > 0;
}

// The town's display lets what it shows fly into its bars.
static void Give(Reward reward, std::shared_ptr<CommonRewardWindowData> data) {
    // Exactly one of the two ways pays. Without a listener the message would reach nobody and the
    // reward would be lost, so it is granted directly.
    if (Messages().ListenerCount(MessageKey::MainMapWindow_ShowReward) > 0)
        Messages().DispatchMessage(MessageKey::MainMapWindow_ShowReward, {reward}, data, "MapPop");
    else
        RewardHelper::OnRewarded(reward, data, "MapPop").Detach();
}

// Pays one gem with fresh window data that has no advert button set, so the chain ends after this
// second advert.
static void WatchAgain() {
    if (!AdsProvider::Instance().IsRewardedAdReady(Again)) return;
    auto adverts = Profile<AdProfile>();
    adverts->WatchAdByLocation(AdLocation::MainMapBubbleAdReWatch);
    adverts->ReWatchAds();
    AdsProvider::Instance().ShowRewardedAd(
        Again, [] { Give(Reward(CurrencyConfig::Gem, 1), std::make_shared<CommonRewardWindowData>()); });
}

void ThePop::Init(std::shared_ptr<AdPopStruct> info, Handle<AdsBubbleCtr> town) {
    constexpr float Height = 0.12f, SecondsUp = 1.3f;
    _popInfo = std::move(info);
    _town = std::move(town);
    // The purse picture also stands for booster pieces; only gems have their own.
    Purse->SetActive(_popInfo->Type != AdPopStruct::Gems);
    Diamond->SetActive(_popInfo->Type == AdPopStruct::Gems);
    Button->OnClick.Add(LifeId(this), [this](const Value&) {
        Handle<CameraController> camera = CameraController::Instance();
        // A finger that lifts after dragging the town must not start an advert. Without a camera
        // each tap counts.
        if (!camera || !camera->Camera2D()->IsPanning()) OnAdPopBtnClick();
    });
    Tween::FromTo<float>(*this, 0, Height, SecondsUp, [this](float y) {
        GetObject().SetLocalPosition(Vec2{0, y});
    }).SetLoops(-1, true);
    AdsProvider::TellOffered(First);
}

void ThePop::OnAdPopBtnClick() {
    if (_isShowView || !AdsProvider::Instance().IsRewardedAdReady(First)) return;
    // Blocks further taps while the advert runs. Only the skipped callback lifts it again; after a
    // watched one the bubble is hidden anyway.
    _isShowView = true;
    Profile<AdProfile>()->WatchAdByLocation(AdLocation::MainMapBubbleAd);
    // The shared pointer keeps the present alive even if the list is cleared during the advert.
    // Town and bubble are handles, since both may be gone by then.
    AdsProvider::Instance().ShowRewardedAd(
        First, [info = _popInfo, town = _town, pop = Handle(this)] { OnWatched(*info, town, pop); },
        [pop = Handle(this)] {
            if (pop) pop->_isShowView = false;
        });
}

// The handle is taken by value: a reference would point into a callback that no longer exists
// after the pause.
static Task<> Next(Handle<AdsBubbleCtr> town) {
    constexpr double Pause = 60;
    co_await Seconds(Pause);
    if (town) co_await town->HangNext();
}

// The player has earned it, even if the town has gone meanwhile.
void ThePop::OnWatched(const AdPopStruct& info, const Handle<AdsBubbleCtr>& town, const Handle<ThePop>& pop) {
    const Reward content = info.Content;
    if (info.Type == AdPopStruct::Purse) Did(Deed::PickedUpTownCoins);
    if (info.Type == AdPopStruct::Gems) Did(Deed::PickedUpTownGems);
    Profile<AdProfile>()->ConsumeBubbleCount();
    // Compares addresses, not contents, so an equal present further back stays. If the list was
    // cleared meanwhile, nothing matches and the reward is still paid.
    std::erase_if(AdsBubbleCtr::AdPopsInfoList, [&](const auto& each) { return each.get() == &info; });
    if (pop) pop->GetObject().SetActive(false);
    if (town) Next(town).Detach();
    auto data = std::make_shared<CommonRewardWindowData>();
    if (CheckMayWatchAgain()) {
        data->NeedShowAdsBtn = true;
        data->CloseCallBack = WatchAgain;
        AdsProvider::TellOffered(Again);
    }
    Give(content, data);
}

}  // namespace Game
