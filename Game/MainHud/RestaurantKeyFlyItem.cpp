/*
 * Plays a new key's way from the middle of the screen to its landing. Fly owns the sequence: it
 * creates the key, lets it appear, then picks the goal, either the restaurant whose bubble is
 * active or the key button of the map window. Both ways end alike: the key flies, is disposed of,
 * and the goal pulses once. Things can vanish during a wait, which is why handles are tested again
 * after so many of them.
 */
#include "Game/MainHud/RestaurantKeyFlyItem.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Answered.h"
#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/SceneObject.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/MainTown/RestaurantUI.h"
#include "Game/MainTown/TownController.h"
#include "Game/MainTown/TownDisplayMessages.h"
#include "Game/MainTown/TownMessages.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

static constexpr float LandedScale = 0.5f, PulseSeconds = 0.15f, Pulse = 1.3f;

Task<> RestaurantKeyFlyItem::Appear() {
    co_await ToolkitUtils::AddPackage("UI/", "MainMapPackage");
    // Hidden until the three effects are in place, so that the key doesn't show up in pieces.
    SetVisible(false);
    UIPackage::Fill(*this, "ui://MainMapPackage/CompRestaurantKeyFly");
    Center();
    const std::string keys = "Assets/Game/Effect/Effect_Yaoshi/Prefab/Effect_Yaoshi";
    co_await ToolkitUtils::CreateObjectToGGraph(keys + "Baozha2.prefab", Need<UIGraph>("GraphShow"), 30);
    co_await ToolkitUtils::CreateObjectToGGraph(keys + "Tuowei.prefab", Need<UIGraph>("GraphTailing"), 600);
    co_await ToolkitUtils::CreateObjectToGGraph("Assets/Game/Effects/Effect_UI_tongyongguangxiao3.prefab",
                                                Need<UIGraph>("GraphBg"), 120);
    SetVisible(true);
    Transition("Show").Play();
    PlaySound(SoundEffect::ResKeyShow);
    co_await Milliseconds(1300);
    // Not awaited: this transition plays on while FlyTo moves the key.
    Transition("Fly").Play();
}

// In an arc that comes in from the side.
Task<> RestaurantKeyFlyItem::FlyTo(Vec2 place, float seconds) {
    // The position is the upper left corner, so half of the landed size is taken off. A key 200
    // wide that lands at x 500 goes to 450: at scale 0.5 it is 100 wide, and its centre is at 500.
    Vec2 from = Position(), to = place - Size() * LandedScale * 0.5f;
    // The bend lies three quarters of the way across but only half of the way down: from (0, 0) to
    // (400, 800) it is (300, 400).
    Vec2 bend = to - (to - from) * Vec2{0.25f, 0.5f};
    auto path = std::make_shared<SmoothPath>(std::vector<Vec3>{{from.X, from.Y}, {bend.X, bend.Y}, {to.X, to.Y}});
    // Runs beside the movement for the same time, so size and place arrive together.
    Tween::FromTo<float>(*this, 1, LandedScale, seconds, [this](float scale) {
        SetScale(scale);
    }).SetEase(Ease::Linear);
    co_await Tween::FromTo<float>(*this, 0, 1, seconds, [this, path](float way) { SetPosition(path->At(way).XY()); })
        .SetEase(Ease::SineIn)
        .WaitForEnd();
    PlaySound(SoundEffect::FlyGold1);
}

// Up and down again; what happens at the top comes between.
template <class SetScale>
static Task<> PulseOnce(LifeId target, SetScale setScale, Callback atTop) {
    co_await Tween::FromTo<float>(target, 1, Pulse, PulseSeconds, setScale).WaitForEnd();
    if (atTop) atTop();
    co_await Tween::FromTo<float>(target, Pulse, 1, PulseSeconds, setScale).WaitForEnd();
}

// The restaurant that opens next, if its bubble asks for keys.
static Handle<RestaurantBuilding> FindWaitingRestaurant() {
    auto town = SceneObject::FindComponent<TownController>();
    Handle<RestaurantBuilding> next = town ? town->GetNextUnlockRestaurantBuilding() : nullptr;
    Handle<NewRestaurantBubble> bubble = next && next->RestaurantUI ? next->RestaurantUI->NewRestaurantBubble : nullptr;
    // Whatever is absent on the way here, be it town, restaurant or bubble, ends in null, and Fly
    // then turns to the map button.
    return bubble && bubble->GetObject().IsActive() ? next : nullptr;
}

// One must see where the key goes.
static Task<> BringIntoView(int restaurantId, Vec2 place) {
    constexpr float Edge = 200;
    Vec2 screen = UIRoot::Get().Size();
    // A margin of 200 on each side: on a screen of 1000 by 2000, x from 200 to 800 and y from 200
    // to 1800 count as in view, and the camera stays.
    if (Rect{Edge, Edge, screen.X - 2 * Edge, screen.Y - 2 * Edge}.Contains(place)) co_return;
    // Goes on only when the receiver of the message calls back.
    co_await Answered([&](TaskSource<> arrived) {
        Messages().DispatchMessage(MessageKey::MainTown_MoveCameraToTarget, restaurantId, [arrived] { arrived.Set(); });
    });
}

// The key may be faster than the town's display.
static Task<Handle<MainMapWindow>> WaitForDisplay() {
    constexpr double Longest = 3;
    double start = Clock::Time();
    while (!Windows().FindUIView<MainMapWindow>() && Clock::Time() < start + Longest) co_await NextFrame();
    co_return Windows().FindUIView<MainMapWindow>();
}

Task<> RestaurantKeyFlyItem::FlyToRestaurant(Handle<RestaurantKeyFlyItem> key, Handle<RestaurantBuilding> restaurant) {
    Handle<SceneObject> bubble = restaurant->RestaurantUI->NewRestaurantBubble->Owner();
    // Asked anew each time, because the camera's move changes where the bubble is on the screen.
    auto place = [bubble] { return UIRoot::Get().FromScene(bubble->Position().XY()); };
    co_await BringIntoView(restaurant->BuildingId, place());
    if (!key || !bubble) co_return;
    float way = (place() - key->Position()).Length();
    // Half a second for every 1000 units, within limits: 1400 takes 0.7 seconds, anything up to
    // 1000 takes 0.5, and from 1600 on it is 0.8.
    co_await key->FlyTo(place(), std::clamp(way / 1000 * 0.5f, 0.5f, 0.8f));
    if (key) key->Dispose();
    if (!bubble) co_return;
    // The pulse multiplies the bubble's own scale, so it ends at the size it had before.
    Vec3 scale = bubble->LocalScale();
    co_await PulseOnce(
        bubble.Life(), [bubble, scale](float by) { bubble->SetLocalScale(scale * by); },
        [] { Messages().DispatchMessage(MessageKey::MainTown_RestaurantKeyFlyEnd); });
}

Task<> RestaurantKeyFlyItem::FlyToButton(Handle<RestaurantKeyFlyItem> key, Handle<UIButton> button) {
    co_await key->FlyTo(button->ToRoot(button->Size() / 2), 0.5f);
    if (key) key->Dispose();
    // Without a pivot the button would swell from its upper left corner. One that is set already
    // stays.
    if (button->Pivot() == Vec2{}) button->SetPivot({0.5f, 0.5f});
    co_await PulseOnce(button.Life(), [button](float by) { button->SetScale(by); }, {});
}

Task<> RestaurantKeyFlyItem::Fly() {
    TouchHold hold;
    // Cleared before the first wait, so whoever asks during the flight finds no new key.
    Profile<RestaurantProfile>()->SetNewKeyCount(0);
    Handle<RestaurantKeyFlyItem> key = new RestaurantKeyFlyItem;
    UIRoot::Get().Add(key);
    // Covers the ends without a landing, such as no display within three seconds. After a landing
    // the handle is empty and nothing happens here.
    AtScopeEnd done([key] {
        if (key) key->Dispose();
    });
    co_await key->Appear();
    if (Handle<RestaurantBuilding> restaurant = key ? FindWaitingRestaurant() : nullptr)
        co_await FlyToRestaurant(key, restaurant);
    else if (Handle<MainMapWindow> display = co_await WaitForDisplay(); display && key)
        co_await FlyToButton(key, display->PlaceOfKeys());
}

}  // namespace Game
