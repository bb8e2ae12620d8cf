/*
 * Presents a new restaurant, then lets the player open up to three gift boxes. Initialize collects
 * and shuffles the bundles, and ShowNext leads from the restaurant to the boxes. A tap on a box is
 * handled by the state of its button, and free, advert and gem claims all go through OnClaim,
 * which sells a bundle, prices the other boxes and opens this one. _isClick keeps out further
 * input while a transition or a claim runs. Leaving without having opened a box claims the first
 * one on the way out.
 */
#include "Game/Restaurant/UI/UnlockReward/RestaurantUnlockRewardWindow.h"

#include <algorithm>
#include <optional>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/GemPayment.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

UI_CLASS(RestaurantUnlockRewardWindow);

static constexpr AdPlacement Placement = AdPlacement::RewardedVideoUnlockNewBuilding;
static constexpr int MostBoxes = 3, RegionWithoutDecorations = 13;

Task<> RestaurantUnlockRewardWindow::Initialize(RestaurantUnlockParam data) {
    FindRestaurant(data.BuildId);
    _buildId = data.BuildId;
    InitRewardList();
    InitBoxes();
    CheckLanguage();
    Content()->OnClick.Add(this, &RestaurantUnlockRewardWindow::ShowNext);
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    ShowEffects();
    return {};
}

void RestaurantUnlockRewardWindow::InitRewardList() {
    // Without a row the list stays empty; the base class closes the window when it is shown.
    if (!_data) return;
    for (int id : _data->UnlockRewards) {
        // Bundles without a row are dropped here, so OnClaim can use the result of its own lookup
        // unchecked.
        if (Config<RewardBundleConfig>().QueryById(id))
            _rewardList.push_back(id);
        else
            Log::Error(Format("不存在{0}的礼包配置", id));
    }
    // No box owns a bundle: whichever is opened next gets the last one in the shuffled list.
    Random::Shared().Shuffle(_rewardList);
}

// No more of them than there are gifts.
void RestaurantUnlockRewardWindow::InitBoxes() {
    // Five bundles make three boxes, two bundles make two.
    _boxCount = std::min(MostBoxes, static_cast<int>(_rewardList.size()));
    for (int i = 0; i < MostBoxes; ++i) {
        Box(i)->SetVisible(i < _boxCount);
        Button(i)->SetVisible(i < _boxCount);
        Button(i)->OnClick.Add(this, [this, i] { OnClick(i); });
        UIHolder::Put("Assets/Game/Effects/Effect_UI_tongyongguangxiao1.prefab", Box(i)->Need("EffRoot"),
                      {1.5f, 1.5f, 1.5f})
            .Detach();
    }
}

void RestaurantUnlockRewardWindow::CheckLanguage() {
    bool isChinese = Profile<GameSettingProfile>()->GetLanguageType() == LanguageType::Chinese;
    Content()
        ->Need("BaseNode/CompTitle/LoaderTitle")
        ->SetIcon(std::string("ui://RestaurantUnlockRewardPackage/text_") + (isChinese ? "Chinese" : "English"));
}

Handle<UIComponent> RestaurantUnlockRewardWindow::Box(int index) const {
    return Content()->Need<UIComponent>("BaseNode/CompRewardPanel/CompBox" + std::to_string(index));
}
Handle<UIComponent> RestaurantUnlockRewardWindow::Button(int index) const {
    return Content()->Need<UIComponent>("BaseNode/CompRewardPanel/BtnClaim" + std::to_string(index));
}
RestaurantUnlockRewardWindow::ShowType RestaurantUnlockRewardWindow::TypeOf(int index) const {
    // The state is kept in the button's controller alone. The enum's values are its page numbers,
    // so both must keep the same order.
    return static_cast<ShowType>(Button(index)->Controller("ShowType")->Index());
}

void RestaurantUnlockRewardWindow::Refresh() {
    ShowRestaurant(StringUtils::GetLocalizedString(_data->TextId));
    // The base class leaves the layout's pictures for regions above PicturedRegions; this region
    // shows none.
    if (_data->Region != RegionWithoutDecorations) return;
    for (const char* name : {"LoaderDecorate0", "LoaderDecorate1"}) Middle()->Need(name)->SetVisible(false);
}

// From the restaurant to the boxes

void RestaurantUnlockRewardWindow::ShowNext() {
    // Only the first call goes on; further taps during the transition end here.
    if (std::exchange(_areBoxesShown, true)) return;
    EndFireworks();
    _boxCount > 0 ? ShowBoxes().Detach() : Close();
}

Task<> RestaurantUnlockRewardWindow::ShowBoxes() {
    {
        TouchHold hold;
        // Makes CloseWindow and OnClick refuse until the boxes are in place.
        _isClick = true;
        co_await Content()->Transition("Continue").PlayToEnd();
        _isClick = false;
        Content()->OnClick.Clear();
    }
    // Stands outside the block so that the touch hold is gone before a guide may start.
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ViewName()});
}

void RestaurantUnlockRewardWindow::CloseWindow() {
    if (_isClick) return;
    // On the restaurant's page closing only leads on to the boxes, so the gift can't be missed.
    if (!_areBoxesShown) return ShowNext();
    bool hasGift = false;
    for (int i = 0; i < _boxCount; ++i) hasGift |= TypeOf(i) == ShowType::Opened;
    hasGift ? Close() : LeaveWithGift().Detach();
}

Task<> RestaurantUnlockRewardWindow::LeaveWithGift() {
    // Shuts out taps on the other boxes, and keeps OnClaim from starting a guide in a window about
    // to close.
    _isLeaving = true;
    // No box has been opened, so PriceOtherBoxes hasn't yet put a price on this one.
    co_await OnClaim(0);
    co_await Seconds(0.3);
    Close();
}

// The boxes

void RestaurantUnlockRewardWindow::OnClick(int index) {
    if (_isClick || _isLeaving) return;
    switch (TypeOf(index)) {
        case ShowType::Free: OnClaim(index).Detach(); break;
        case ShowType::Advert: WatchAdvert(index); break;
        case ShowType::Gems:
            if (HasGemsOrOpensShop(Cost)) OnClaim(index, Cost).Detach();
            break;
        case ShowType::Opened: break;
    }
}

void RestaurantUnlockRewardWindow::WatchAdvert(int index) {
    if (!AdsProvider::Instance().IsRewardedAdReady(Placement)) return;
    // Much can change during the advert: the window may be gone, another claim may be running or
    // the box may have been opened. Each is checked again before the claim.
    AdsProvider::Instance().ShowRewardedAd(Placement, [window = Handle<RestaurantUnlockRewardWindow>(this), index] {
        if (window && !window->_isClick && window->TypeOf(index) == ShowType::Advert) window->OnClaim(index).Detach();
    });
}

Task<> RestaurantUnlockRewardWindow::OnClaim(int index, int price) {
    _isClick = true;
    // Also runs on the early return after a failed sale. The handle is needed because the window
    // may be gone when a wait ends.
    AtScopeEnd done([window = Handle<RestaurantUnlockRewardWindow>(this)] {
        if (window) window->_isClick = false;
    });
    // Read now, because PriceOtherBoxes changes the state to Opened.
    const bool isFirst = TypeOf(index) == ShowType::Free;
    // Refers to the table's row, not to the list, so it outlives the pop_back below. The bundle
    // leaves the list only after the sale; a failed one leaves it for the next try.
    const std::vector<Reward>& rewards = Config<RewardBundleConfig>().QueryById(_rewardList.back())->BundledRewards;
    // Only the free box marks the restaurant's gift as taken.
    std::optional<Granted> present = Sell({.Price = price, .Reason = {ViewName()}, .Goods = rewards, .Mark = [&] {
                                               if (isFirst) Profile<BuildingProfile>()->TakeGift(_buildId);
                                           }});
    if (!present) co_return;
    _rewardList.pop_back();
    PriceOtherBoxes(index);
    co_await OpenBox(index, rewards);
    // Destroyed before the guard above, as the later local, so the window is visible again before
    // it accepts taps.
    AtScopeEnd seen([content = Content()] {
        if (content) content->SetVisible(true);
    });
    Content()->SetVisible(false);  // the presents would lie over its own
    co_await RewardHelper::Show(std::move(*present));
    // Keeps this window hidden and closed to taps until the player has put the rewards away.
    if (auto shown = System().FindUIView<CommonRewardWindow>()) co_await shown->WaitUntilClosed();
    if (isFirst && !_isLeaving) Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ViewName(), "FirstShowAd"});
}

void RestaurantUnlockRewardWindow::PriceOtherBoxes(int opened) {
    auto choose = [this](int index, ShowType type) {
        Button(index)->Controller("ShowType")->Select(static_cast<int>(type));
    };
    choose(opened, ShowType::Opened);
    Button(opened)->SetEnabled(false);
    bool hasAdvert = AdsProvider::Instance().IsRewardedAdReady(Placement);
    // An advert needs both a loaded video and a connection; with either missing the price is gems.
    ShowType price = hasAdvert && NetworkHelper::CheckConnections() ? ShowType::Advert : ShowType::Gems;
    // Only free boxes change, so the first claim settles the price for all. Opening box 1 turns
    // boxes 0 and 2 to Advert, say; opening box 0 later leaves box 2 as it is.
    for (int i = 0; i < MostBoxes; ++i)
        if (TypeOf(i) == ShowType::Free) choose(i, price);
    if (hasAdvert) AdsProvider::TellOffered(Placement);
}

Task<> RestaurantUnlockRewardWindow::OpenBox(int index, const std::vector<Reward>& rewards) {
    TouchHold hold;
    auto list = Box(index)->Need<UIList>("RewardList");
    for (const Reward& reward : rewards) {
        auto item = list->AddItem().As<UIComponent>();
        auto icon = item->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(item->Need<UIText>("ItemNum"));
        icon->SetData(reward, Format("+{0}", RewardHelper::GetDisplayAmount(reward))).Detach();
        item->Transition("ItemShow").Play();
    }
    // The transition is picked by the number of rewards: two play Show2. The layout needs one for
    // each size of bundle.
    co_await Box(index)->Transition("Show" + std::to_string(rewards.size())).PlayToEnd();
    Box(index)->Need("Lid")->SetVisible(false);
}

}  // namespace Game
