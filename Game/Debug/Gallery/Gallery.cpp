#include "Game/Debug/Gallery/Gallery.h"

#include "Engine/Core/Log.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITextTyping.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/PropsIntroduceWindow.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RewardTips/CommonGift.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/UI/RestaurantComplate/RestaurantComplateWindow.h"
#include "Game/Restaurant/UI/UnlockReward/RestaurantUnlockRewardWindow.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

REGISTER_CLASS(Gallery);

void Gallery::OnStart() {
    Open().Detach();
    MoveCamera().Detach();
    if (!Settings::Get("Reward", "").empty()) ShowRewards().Detach();
    if (!Settings::Get("Window", "").empty()) ShowWindow(Settings::Get("Window")).Detach();
}

void Gallery::OnDestroy() {
    if (_window) _window->Dispose();
}

Task<> Gallery::Open() {
    co_await ToolkitUtils::AddPackage("UI/", "Gallery");
    _window = UIPackage::Create<UIComponent>("ui://Gallery/Gallery");
    if (!_window) co_return;
    UIRoot::Get().Add(_window);
    _window->MakeFullScreen();
    _window->SelectPage("page", Settings::Get("GalleryPage", Page));
    ShowList();
    ShowGifts().Detach();
    co_await PlayWays();
}

// One of each kind, as the whole pipeline grants and shows them.
Task<> Gallery::ShowRewards() {
    co_await Windows().Initialize();
    auto window = std::make_shared<CommonRewardWindowData>();
    window->IsShowGiftBox = true;
    window->GiftType = GiftType::Red;
    window->BoxRank = BoxRank::Rank3;
    window->BoxSkeletonType = EnumValue<BoxSkeletonType>(Settings::Get("Reward")).value_or(BoxSkeletonType::Gift);
    window->Subtitle = "One of each kind";
    std::vector<Reward> rewards{{CurrencyConfig::Gem, 25},
                                {1100301, 1200},
                                {Boosters::EndlessHearts, 1},
                                {Boosters::Chocolate, 3},
                                {Boosters::OrganicFood, 2},
                                {18010011, 8},
                                {18901001, 6}};
    co_await RewardHelper::OnRewarded(std::move(rewards), window, "Gallery");
}

// Any window by its name, such as BasicInformationWindow.
Task<> Gallery::ShowWindow(std::string name) {
    co_await Windows().Initialize();
    Value record;
    if (name == PropsIntroduceWindow::ClassViewName) record = PropsIntroduceWindowParamter{{Boosters::Chocolate, 1}};
    if (name == RestaurantUnlockRewardWindow::ClassViewName) record = RestaurantUnlockParam{Restaurants::Second};
    if (name == RestaurantComplateWindow::ClassViewName) record = RestaurantComplateParam{Restaurants::First};
    co_await Windows().Open(std::move(name), std::move(record));
}

// Gifts as they stand on progress bars: one to look into, one that can be claimed, one that was.
Task<> Gallery::ShowGifts() {
    co_await Windows().Initialize();
    float x = 900;
    for (GiftState state : {GiftState::Idle, GiftState::WaitClaim, GiftState::Claimed}) {
        auto gift = UIPackage::Create<CommonGift>("ui://CommonResUIPackage/CompGift");
        if (!gift || !_window) co_return;
        _window->Need<UIComponent>("Gifts")->Add(gift);
        gift->SetPosition({x, 1150});
        gift->Initialized({.GiftType = GiftType::Blue,
                           .GiftState = state,
                           .Channel = "Gallery",
                           .UseTips = true,
                           .Rewards = {{CurrencyConfig::Gem, 25}, {Boosters::Chocolate, 3}}});
        x += 600;
    }
}

void Gallery::ShowList() {
    Handle<UIList> list = _window->Need<UIList>("Widgets/Thousand");
    list->SetRenderer([](int index, Handle<UIObject> item) {
        auto row = item.As<UIComponent>();
        row->Need("Icon")->SetIcon("ui://Gallery/Food_" + std::to_string(index % 8 + 1));
        row->Need("Name")->SetText("Dish number " + std::to_string(index + 1));
    });
    list->MakeVirtual();
    list->SetCount(1000);
}

Task<> Gallery::PlayWays() {
    while (_window) {
        Handle<UIComponent> ways = _window->Need<UIComponent>("Motion");
        for (const auto& way : ways->FindAll("Way_")) {
            std::string name = way->Name().substr(4);
            auto box = way.As<UIComponent>();
            box->Need("Name")->SetText(name);
            box->Transition(name).Play();
        }
        UITextTyping typing(_window->Need<UIText>("Texts/Typed"));
        typing.Print(0.04f).Detach();
        co_await Seconds(4);
    }
}

// The picture wanders between the characters and comes closer now and then.
Task<> Gallery::MoveCamera() {
    while (Rig && Target) {
        for (float x : {-4.0f, 0.0f, 4.0f}) {
            Target->SetLocalPosition({x, 0.4f});
            Rig->SetSize(x == 0 ? 5.5f : 3.6f, 1.5f);
            co_await Seconds(2.5);
        }
    }
}

}  // namespace Game
