#include "Game/Activity/AmusementPark/ActivityCenterWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Activity/AmusementPark/CompActivityItem.h"
#include "Game/Activity/AmusementPark/CompRestaurantPKItem.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/ExchangeOffers/ExchangeOffersWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Guide/GuideManager.h"
#include "Game/RestaurantPK/RestaurantPKMainWindow.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(ActivityCenterWindow);

static constexpr int PlaceOfDuel = 2;

Task<> ActivityCenterWindow::Initialize() {
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    Handle<UIButton> store = Content()->Need<UIButton>("BtnStore");
    store->OnClick.Add(LifeId(this), OpenWindow<ExchangeOffersWindow>);
    UIHolder::Put("Assets/Game/Common/Prefabs/ActivityIcon/amusementPark_shop", store->Need("GraphStore")).Detach();
    _purse = Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    _purse->SetData({CurrencyConfig::Gem});
    FillList();
    Handle<AmusementParkProfile> challenges = Profile<AmusementParkProfile>();
    challenges->OnOpenWindow();
    challenges->SaveToCache();
    return {};
}

void ActivityCenterWindow::FillList() {
    Handle<UIList> list = Content()->Need<UIList>("Panel/ListActivity");
    Profile<AmusementParkProfile>()->CheckEvent();
    auto events = Profile<AmusementParkProfile>()->Events;
    const auto& table = Config<AmusementParkConfig>();
    std::erase_if(events, [&table](const auto& event) { return !table.QueryById(event->Id); });
    std::ranges::stable_sort(events, {}, [&table](const auto& event) { return table.QueryById(event->Id)->Sort; });
    for (const auto& event : events) {
        auto card = list->AddItem("ui://AmusementParkPackage/CompActivityItem").As<CompActivityItem>();
        card->Initialize(event, _purse);
        _cards.push_back(card);
    }
    if (!Profile<RestaurantPKProfile>()->CanShowEnterButton()) return;
    const int place = std::min(PlaceOfDuel, list->ChildCount());
    auto duel = list->InsertItem(place, "ui://AmusementParkPackage/CompRestaurantPKItem").As<CompRestaurantPKItem>();
    duel->Initialize();
    _cards.push_back(duel);
}

void ActivityCenterWindow::DoShowAnimation() {
    UIWindowView::DoShowAnimation();
    for (size_t i = 0; i < _cards.size(); ++i) _cards[i]->Show(static_cast<float>(i) * CompActivityBase::Pause);
}
void ActivityCenterWindow::DoHideAnimation() {
    UIWindowView::DoHideAnimation();
    for (size_t i = 0; i < _cards.size(); ++i) _cards[i]->Hide(static_cast<float>(i) * CompActivityBase::Pause);
}

void ActivityCenterWindow::OnShown() {
    UIWindowView::OnShown();
    for (const auto& card : _cards) {
        card->CheckGuide();
        if (Guides().IsInGuide()) return;
    }
    if (Profile<AmusementParkProfile>()->CheckExchangeShopGuide)
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"FirstAfterJoinActivity"});
}

}  // namespace Game
