// What the bubble shows beside its dishes: patience, pets' skills, and the effects of boosters on their way.
#include "Engine/Data/Format.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/Entity/IActivityScoreInLevel.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/Customer/MenuActivityScore.h"
#include "Game/Restaurant/Customer/OrderEntity.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelType.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKMenuSkill.h"

namespace Game {

// Stands before Flights, which is built from it: constants of one file are set up in the order in
// which they are written.
static const std::string Effects = "Assets/Game/Effect/RestaurantEffect/prefab/";
static const std::string Flights = Effects + "PetSkill/Effect_UI_PetSkill_";  // and their colour

// The fallback lets a flight start from the bubble itself when its source is already gone.
static Vec3 PlaceOf(const Handle<SceneObject>& object, const Component& otherwise) {
    return object ? object->Position() : otherwise.GetObject().Position();
}

// Patience.

void OrderEntity::Init(float height) {
    if (!LoaderBackground) return;
    CanvasRect& background = LoaderBackground->GetRect();
    // The bar in it lies on its side and is turned upright.
    if (auto bar = LoadBar ? LoadBar->GetObject().Get<CanvasRect>() : nullptr)
        bar->SetWidth(bar->Width() + height - background.Height());
    // Set last, because the bar grows by the difference to the old height. With a background of
    // 120, a bar of 90 and a height of 150, the bar becomes 120; set earlier, the difference would
    // be 0 and the bar would stay at 90.
    background.SetHeight(height);
}

void OrderEntity::UpdateMood(float share, int hearts) {
    if (LoadBar) LoadBar->Value = share;
    // The like sign belongs to levels with that goal and goes out once less than half of the
    // patience is left.
    if (LevelManager::Instance()->LevelGoal() == LevelGoal::Like) TrySetActive(LikeGo, share >= 0.5f);
    CheckShowWarning(share);
    CheckSmileyRankScoreState(hearts);
}

// Called at each change of mood, so a warning that already blinks is left alone instead of being
// started again. A share of exactly 0.2 still warns.
void OrderEntity::CheckShowWarning(float share) {
    if (!ImgWarning) return;
    bool isShown = ImgWarning->GetObject().IsActiveSelf();
    if (isShown && share > 0.2f) RestWarning();
    if (isShown || share > 0.2f) return;
    ImgWarning->GetObject().SetActive(true);
    // Starts from the tint's present alpha and has no end of its own; RestWarning has to stop it.
    Tween::FromTo<float>(ImgWarning.Life(), ImgWarning->Tint.A, 0.3f, 0.5f, [image = ImgWarning](float alpha) {
        image->Tint.A = alpha;
    }).SetLoops(-1, true);
}

void OrderEntity::RestWarning() {
    if (!ImgWarning) return;
    // The tween goes before the tint is put back, or it could write its alpha over it once more.
    // The next warning then starts from the full picture again.
    Tween::KillAllOf(ImgWarning.Life());
    ImgWarning->Tint = White;
    ImgWarning->GetObject().SetActive(false);
}

// Each list is checked by itself: with three menu sprites and two loader sprites, index 2 changes
// the menu and leaves the loader as it is.
void OrderEntity::ChangeMenuImage(int index) {
    auto show = [index](Handle<CanvasImage> image, const std::vector<std::shared_ptr<Sprite>>& sprites) {
        if (image && index >= 0 && index < static_cast<int>(sprites.size()))
            image->Sprite = sprites[static_cast<size_t>(index)];
    };
    show(MenuBackground, MenuBackgroundSprites);
    show(LoaderBackground, LoaderBackgroundSprites);
}

// Mirrors just the two pictures, so that the dishes and the bar are not reversed, and then moves
// those to fit. The shifts add to the present place: a second call would move the bar's parent by
// 386 in all, without turning the pictures back.
void OrderEntity::FlipMenu() {
    for (const auto& image : {MenuBackground, LoaderBackground}) image->GetObject().SetLocalScale(Vec3{-1, 1, 0});
    auto shift = [](Handle<SceneObject> part, float x) { part->SetLocalPosition(part->LocalPosition() + Vec3{x, 0}); };
    shift(LoaderBackground->GetObject().Parent(), 193);
    shift(OrderRoot, -20);
}

void OrderEntity::ShowSlowDownEffect() {
    TrySetActive(SlowDownTrans, true);
}

// Pets' skills.

Task<Handle<SceneObject>> OrderEntity::TryChangeBuffState(PetSkillType type, bool show) {
    // An icon is loaded once for each type and then merely switched. If loading fails the place
    // stays empty, and the next call tries again.
    if (!_buffs[type]) {
        std::string address = Effects + "PetSkill/Effect_UI_PetSkillIcon_" + EnumName(type);
        // The side depends on the order of the enum: types before RecoverCustomerMood go to the
        // left, that one and those after it to the right.
        Handle<SceneObject> icon = co_await AssetsManager::Instance().LoadAndInstanceAsync(
            address, type < PetSkillType::RecoverCustomerMood ? BuffListLeft : BuffListRight);
        if (_buffs[type]) {  // another call was faster
            if (icon) icon->Destroy();
        } else if (icon) {
            _buffs[type] = icon;
        }
    }
    TrySetActive(_buffs[type], show);
    co_return _buffs[type];
}

Task<> OrderEntity::ShowActivePetSkill(PetSkillType type, Handle<SceneObject> source,
                                       std::function<void(Handle<SceneObject>)> callback) {
    // Fetched hidden, so that the icon isn't seen in its place before the effect has reached it.
    Handle<SceneObject> icon = co_await TryChangeBuffState(type, false);
    if (icon) {
        // At scale 0 the icon is active, and so has its place in the row, but can't be seen yet.
        icon->SetLocalScale(0);
        icon->SetActive(true);
        // The row must be laid out before the flight, which reads the icon's position once, at its
        // start.
        if (auto row = icon->Parent()->Get<CanvasLayout>()) row->SettleNow();
        co_await Fly(Flights + "Green", PlaceOf(source, *this), icon, 0.3f, 0.5f);
        // The icon may have been destroyed during the flight, and in a bubble that is no longer
        // open it stays at scale 0.
        if (icon && IsOpening()) icon->SetLocalScale(1);
    }
    // Runs with an absent icon too, so callbacks have to check it, as the one in ShowPauseMood
    // does.
    if (callback) callback(icon);
    ShowHalo(icon).Detach();
}

Task<> OrderEntity::ShowHalo(Handle<SceneObject> icon) {
    Handle<SceneObject> halo = icon ? icon->Find("Root/halo_2") : nullptr;
    if (!TrySetActive(halo, true)) co_return;
    co_await Seconds(1);
    TrySetActive(halo, false);
}

// The time counts also when there is no icon to show it.
void OrderEntity::ShowPauseMood(Handle<SceneObject> source, float seconds, Callback callback) {
    // Runs when the effect has arrived, so the pause starts after the flight and not with the
    // call.
    auto count = [this, seconds, callback](Handle<SceneObject> icon) {
        Handle<SceneObject> bar = icon ? icon->Find("Root/LoadBar") : nullptr;
        auto image = bar ? bar->Get<CanvasImage>() : nullptr;
        // A new pause replaces the one that still runs, so two countdowns don't work on the bar
        // together.
        _tweener.Kill();
        _tweener = Tween::FromTo<float>(this, 1, 0, seconds, [image](float left) {
            if (image) image->FillAmount = left;
        });
        // Linear, so that the bar shows the true time left: of 8 seconds, 0.75 remains after 2.
        _tweener.SetEase(Ease::Linear).OnComplete([icon, callback] {
            TrySetActive(icon, false);
            if (callback) callback();
        });
    };
    ShowActivePetSkill(PetSkillType::PauseCustomerMood, source, count).Detach();
}

void OrderEntity::ShowIncreaseTipByPet(Handle<SceneObject> source, float) {
    ShowActivePetSkill(PetSkillType::AddTips, source).Detach();
}

// Effects on their way. They travel in their part Step_1, and Step_2 in it bursts at the end.

Task<> OrderEntity::Fly(std::string address, Vec3 from, Handle<SceneObject> to, float seconds, float burstSeconds) {
    // Comes back when the effect arrives, not when its burst is over, so callers can change the
    // target under the burst. With 0.3 and 0.5 seconds the caller goes on after 0.3, and the
    // effect is gone after 0.8. Without an effect or a target it comes back without that wait, and
    // callers carry on all the same.
    auto effect = co_await ShowEffect(std::move(address), KeepPlace::World, from, seconds + burstSeconds);
    Handle<SceneObject> travelling = effect ? effect->Find("Step_1") : nullptr;
    if (!TrySetActive(travelling, true) || !to) co_return;
    // The target's place is read once; if it moves during the flight, the effect doesn't follow.
    Tween::FromTo<Vec3>(travelling.Life(), travelling->Position(), Vec3(to->Position().XY()), seconds,
                        [travelling](Vec3 now) { travelling->SetPosition(now); });
    co_await Seconds(seconds);
    // Step_2 lies inside the travelling part and therefore bursts where that has stopped.
    if (travelling) TrySetActive(travelling->Find("Step_2"), true);
}

// The result is absent when the asset can't be loaded. Otherwise the effect removes itself after
// the given time, and callers needn't keep it.
Task<Handle<SceneObject>> OrderEntity::ShowEffect(std::string address, KeepPlace units, Vec3 at, float seconds) {
    auto source = co_await AssetsManager::Instance().LoadAssetAsync<Template>(std::move(address));
    if (!source) co_return nullptr;
    Handle<SceneObject> effect = source->Instantiate(units == KeepPlace::Local ? Root : nullptr);
    effect->SetParent(Root, units);
    // After the parent is set, because callers pass a place in the world and not one relative to
    // Root.
    effect->SetPosition(Vec3(at.XY()));
    effect->SetActive(true);
    effect->DestroyAfter(seconds);
    co_return effect;
}

Vec3 OrderEntity::BarPosition() const {
    return PlaceOf(LoadBar ? LoadBar->Owner() : nullptr, *this);
}

void OrderEntity::ShowRecoverMoodEffect() {
    ShowEffect(Effects + "Effect_RecoverMood", KeepPlace::World, BarPosition(), 1.5f).Detach();
}

void OrderEntity::ShowRecoverMoodByPet(Handle<SceneObject> source, Callback callback) {
    // The place is taken before the flight, so the source may vanish while the effect is on its
    // way.
    FlyRecoverMoodByPet(PlaceOf(source, *this), std::move(callback)).Detach();
}
Task<> OrderEntity::FlyRecoverMoodByPet(Vec3 from, Callback callback) {
    co_await Fly(Flights + "Orange", from, LoadBar ? LoadBar->Owner() : Owner());
    // Waits for the arrival, so that the glow at the bar looks like the result of the flight.
    ShowRecoverMoodEffect();
    if (callback) callback();
}

// The effect starts at target and flies from there to the bar. An index outside the list drops the
// flight, but the glow at the bar and the callback still come.
void OrderEntity::ShowRecoverMoodAnimation(Vec3 target, int effectIndex, Callback callback) {
    bool isThere = effectIndex >= 0 && effectIndex < static_cast<int>(RecoverSatEffectGo.size());
    auto effect = isThere ? RecoverSatEffectGo[static_cast<size_t>(effectIndex)] : nullptr;
    FlyRecoverMood(target, effect, std::move(callback)).Detach();
}

// Here the travelling part is Step_2, and Step_1 stays where it began.
Task<> OrderEntity::FlyRecoverMood(Vec3 from, std::shared_ptr<Template> source, Callback callback) {
    Handle<SceneObject> effect = source ? source->Instantiate(Owner()) : nullptr;
    Handle<SceneObject> travelling = effect ? effect->Find("Step_2") : nullptr;
    if (effect) {
        effect->SetPosition(Vec3(from.XY()));
        // The flight takes 0.3 of these 0.7 seconds, which leaves 0.4 for Step_3.
        effect->DestroyAfter(0.7f);
        TrySetActive(effect->Find("Step_1"), true);
    }
    if (TrySetActive(travelling, true)) {
        // Half of the flight's 0.3 seconds.
        PlaySound(SoundEffect::Hit, {.Delay = 0.15f});
        Tween::FromTo<Vec3>(travelling.Life(), travelling->Position(), Vec3(BarPosition().XY()), 0.3f,
                            [travelling](Vec3 now) { travelling->SetPosition(now); });
        co_await Seconds(0.3);
        if (travelling) TrySetActive(travelling->Find("Step_3"), true);
    }
    // Outside the condition, so a missing effect costs the picture but not the callback.
    ShowRecoverMoodEffect();
    if (callback) callback();
}

void OrderEntity::CheckShowSoulFoodEffect(Callback callback) {
    ShowSoulFood(std::move(callback)).Detach();
}
Task<> OrderEntity::ShowSoulFood(Callback callback) {
    // Waits until the effect has been loaded and shown, not for the second that it lasts.
    co_await ShowEffect(Effects + "ParkEffect/Effect_UI_SoulFood", KeepPlace::Local, BarPosition(), 1);
    if (callback) callback();
}

// Dishes that come without a plate.

void OrderEntity::ShowFlashProductByPet(Handle<SceneObject> source, OrderRef order, bool isOrganic, Callback callback) {
    ShowFlashProduct(PlaceOf(source, *this), order, isOrganic, [callback](Vec3, bool) {
        if (callback) callback();
    });
}
void OrderEntity::ShowFlashProduct(Vec3 from, OrderRef order, bool isOrganic, OrderServed callback) {
    FlyProduct(from, order, isOrganic, std::move(callback), false).Detach();
}
void OrderEntity::ShowFlashProductByTool(Handle<SceneObject> source, OrderRef order, bool isOrganic,
                                         OrderServed callback) {
    FlyProduct(PlaceOf(source, *this), order, isOrganic, std::move(callback), true).Detach();
}

Task<> OrderEntity::FlyProduct(Vec3 from, OrderRef order, bool isOrganic, OrderServed callback, bool isUniversal) {
    // Marked before the first wait, so whatever runs during the flight already finds this dish
    // done.
    order->IsDone = true;
    // Kept for the callback, which runs after the flight and the completion, when the dish's
    // object may have gone.
    Vec3 place = order->Go->Position();
    co_await Fly(Flights + "Blue", from, order->Go);
    // The universal way isn't waited for: the callback runs while its effect still plays, and
    // CompleteOrder follows later.
    if (isUniversal)
        CompleteUniversalOrder(order, isOrganic).Detach();
    else
        CompleteOrder(order, isOrganic);
    // False, as no touch of the player served this dish.
    if (callback) callback(place, false);
}

Task<> OrderEntity::CompleteUniversalOrder(OrderRef order, bool isOrganic) {
    // The dish may have been removed during the flight; then there is nothing left to complete.
    if (!order->Go) co_return;
    if (order->Go->ChildCount() > 0) order->Go->Child(0)->SetActive(false);
    Vec3 place = order->Go->Position();
    // The dish is completed 0.3 seconds into the effect's 0.8, while it still covers the change.
    // With no effect there is no wait.
    if (co_await ShowEffect(Effects + "Effect_UI_UniversalOrder", KeepPlace::Local, place, 0.8f)) co_await Seconds(0.3);
    CompleteOrder(order, isOrganic);
}

// Gives an empty object rather than none when the template isn't set, so callers can use the
// result without checking it.
Handle<SceneObject> OrderEntity::MakeUniversalDish() {
    if (UniversalDishGo) return UniversalDishGo->Instantiate(OrderRoot);
    Logger::Error(Format("The bubble of {0} has no picture for any dish: set UniversalDishGo", Name()));
    return SceneObject::Create("UniversalDish", OrderRoot);
}

void OrderEntity::RecoverOrderByTool(Handle<SceneObject> source, Callback callback) {
    TurnUniversal(PlaceOf(source, *this), std::move(callback)).Detach();
}

// From now on any dish will do.
Task<> OrderEntity::TurnUniversal(Vec3 from, Callback callback) {
    // Chosen once, before the flight: the dishes reserved here are the same ones that are turned
    // after it, whatever changes in between.
    std::vector<OrderRef> orders = GetAllCanCompleteOrders();
    for (const OrderRef& order : orders) order->IsBeReserved = true;
    co_await Fly(Flights + "Blue", from, Owner(), 0.1f);
    auto effect = co_await AssetsManager::Instance().LoadAssetAsync<Template>(Effects + "Effect_UI_RecoverOrder");
    // The dishes turn side by side, so three of them take 0.4 seconds together and not 1.2.
    for (const OrderRef& order : orders)
        if (order->Go) RevealUniversal(order, effect).Detach();
    // As long as the wait in RevealUniversal, so the callback comes about when the new dishes
    // appear.
    co_await Seconds(0.4);
    if (callback) callback();
}

Task<> OrderEntity::RevealUniversal(OrderRef order, std::shared_ptr<Template> effect) {
    Handle<SceneObject> dish = MakeUniversalDish();
    order->RecoverOrder(-1, dish, true);
    // Hidden after the order has taken it, until the effect is over.
    dish->SetActive(false);
    if (Handle<SceneObject> shown = effect ? effect->Instantiate(Root) : nullptr) {
        shown->SetPosition(dish->Position());
        shown->DestroyAfter(0.4f);
    }
    co_await Seconds(0.4);
    TrySetActive(dish, true);
    // Held until the new dish can be seen, so the reservation covers the flight and the change.
    order->IsBeReserved = false;
}

// An event's badge and a duel's skill.

Task<> OrderEntity::CheckActivityScore(float initialShare) {
    // Whoever came before may have left its badge here.
    if (_activityScore) _activityScore->GetObject().Destroy();
    // Cleared before the wait below, since the check after loading takes a badge in this place for
    // that of another call.
    _activityScore = nullptr;
    auto level = LevelManager::Instance();
    if (level->IsAmusementParkLevel() || level->IsDuel()) co_return;
    auto activity = PersistentObjectLocator::Get<ActivityManager>().GetShowInGameActivity();
    if (!activity || !activity->CheckCreateScore(initialShare)) co_return;
    std::string address = "Assets/Game/Activity/ActivityNecessaryAssets/ActivityScore/Prefabs/";
    Handle<SceneObject> made =
        co_await AssetsManager::Instance().LoadAndInstanceAsync(address + activity->GetActivityName(), Root);
    if (!made) co_return;
    // Another call may have put its badge here during the loading; that one stays and this copy
    // goes.
    if (_activityScore) co_return made->Destroy();
    _activityScore = made->Get<MenuActivityScore>();
    if (_activityScore) made->SetLocalPosition(Vec3(_activityScore->Pos));
}

void OrderEntity::CheckSmileyRankScoreState(int hearts) {
    // Five hearts keep the badge, four lose it.
    if (!_activityScore || hearts > 4) return;
    MenuActivityScore::PlayFadeAnimation(_activityScore).Detach();
    // UpdateMood comes here again and again; with the badge let go, the fading starts just once.
    _activityScore = nullptr;
}

void OrderEntity::CheckSettleFinishMenuActivityScore(int hearts) {
    // Needs a finished order and at least four hearts; otherwise the badge is left as it is.
    if (!IsDone() || !_activityScore || hearts <= 3) return;
    _activityScore->Settle();
    _activityScore = nullptr;
}

Task<> OrderEntity::CheckRestaurantPKSkill() {
    if (_resPKSkill) _resPKSkill->GetObject().Destroy();
    // As with the badge: emptied first, so that after loading a filled place means that another
    // call was faster.
    _resPKSkill = nullptr;
    auto level = LevelManager::Instance();
    if (!level->IsDuel() || !level->CheckShowMenuSkill()) co_return;
    Handle<SceneObject> made = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "RestaurantPK/Restaurant/Prefabs/UI/ResPKMenuSkill", Root);
    if (!made) co_return;
    if (_resPKSkill) co_return made->Destroy();
    _resPKSkill = made->Get<RestaurantPKMenuSkill>();
    if (_resPKSkill) _resPKSkill->InitializeUI();
}

void OrderEntity::CheckSettleFinishMenuResPKSkill() {
    if (!IsDone() || !_resPKSkill) return;
    _resPKSkill->Settle();
    // Let go once settled, so a second call does nothing.
    _resPKSkill = nullptr;
}

}  // namespace Game
