// What flies over the display: coins, goals, and the light by which pets and boosters act.
#include <cmath>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/Customer/Expense.h"
#include "Game/Restaurant/LevelGoalMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelType.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/Restaurant/UI/GameTarget/HudParts.h"
#include "Game/Restaurant/UI/Pet/PetSkillEffect.h"

namespace Game {
namespace {

// A light: it appears, sets off, travels, and acts a moment after it has arrived. The loading of its picture takes
// nothing away from that.
constexpr float RayStep = 0.05f, RayFlight = 0.15f, RayAfter = 0.1f;
// FlyCoin adds these two up for its landing, so a coin counts 0.8 s after it sets off; a change to
// either moves both the flight and the landing.
constexpr float CoinBurst = 0.3f, CoinFlight = 0.5f;
// A longer combo sends no more coins than this: with 7 coins, 4 fly.
constexpr int MostComboCoins = 4;

// The start is read when this is called, not when the tween is planned. A second leg therefore has
// to be made after the first has ended, as FlyCoin does, and the object has to exist.
Tween MoveTo(const Handle<SceneObject>& object, Vec3 to, float seconds) {
    return Tween::FromTo<Vec3>(object.Life(), object->Position(), to, seconds,
                               [object](Vec3 place) { object->SetPosition(place); });
}

}  // namespace

// Coins.

void GameTargetHud::GetExpense(Handle<Expense> payment) {
    LevelGoal goal = Level()->LevelGoal();
    // Under a Tips goal a payment without tips sends nothing, since it wouldn't bring the goal
    // closer.
    bool isWanted =
        goal == LevelGoal::Gold || goal == LevelGoal::Combo || (goal == LevelGoal::Tips && payment->Tips != 0);
    if (!isWanted) return;
    // Rounding up keeps at least one coin for any multiplier above 0: with 0.5, an ordinary
    // payment gives 2.5 and so 3 coins, and a big one gives 4.
    int count = static_cast<int>(std::ceil((payment->IsBigMoney ? 8 : 5) * FlyCoinNumMultiplier()));
    for (int i = 0; i < count; ++i) FlyCoin(payment->GetObject().Position());
}

// A Combo goal gets one flyer however many coins there are, and a Gold goal gets the coins; other
// goals get nothing. The Combo branch needs no check of the source, because MakeFlyer answers a
// lost one with none and the goal is still updated.
void GameTargetHud::FlyComboCoin(int coins, Handle<SceneObject> from, bool create) {
    LevelGoal goal = Level()->LevelGoal();
    if (goal == LevelGoal::Combo) FlyGoalTarget(from, create, 1);
    if (goal != LevelGoal::Gold || !from) return;
    for (int i = 0; i < std::min(coins, MostComboCoins); ++i) FlyCoin(from->Position());
}

void GameTargetHud::FlyCoin(Vec3 from) {
    size_t kind = Level()->LevelGoal() == LevelGoal::Gold ? 0 : 1;
    Handle<SceneObject> coin;
    // A missing prefab only costs the picture: the delayed call below still plays the sound and
    // updates the goal.
    if (kind < ExpenseCoin.size() && ExpenseCoin[kind]) coin = ExpenseCoin[kind]->Instantiate(Owner());
    if (coin) {
        if (auto picture = coin->Get<CanvasImage>())
            picture->Sprite = HudParts::PictureIn(TargetSA, GoalIcons::CoinOf(*Level()->LevelInfo()));
        Random& random = Random::Shared();
        coin->SetPosition(from);
        coin->SetLocalRotation({0, 0, static_cast<float>(random.Range(0, 360))});
        Vec2 burst{random.Range(-2.0f, 2.0f), random.Range(-2.0f, 2.0f)};
        // The second leg is made inside the completion so that it starts where the random burst
        // ended and heads for the goal's position at that moment.
        MoveTo(coin, from.XY() + burst, CoinBurst).OnComplete([this, coin] { MoveTo(coin, CurGoalPos(), CoinFlight); });
    }
    // Landing goes by the clock and not by the coin's tweens, so the goal is updated even when
    // there was no coin to show.
    Common::DelayCallLinkObj(*this, CoinBurst + CoinFlight, [this, coin] {
        PlaySound(SoundEffect::FlyGold2);
        if (coin) coin->Destroy();
        UpdateGoalValue();
    });
}

// Goals.

void GameTargetHud::FlyGoalTarget(Handle<SceneObject> from, bool create, int count) {
    ShowFlyGoalTarget(from, create, count).Detach();
}

// Flyers leave 0.05 s apart without waiting for each other to land: a count of 3 starts them at 0,
// 0.05 and 0.1 s. The source is looked at anew for each, so if it goes midway the rest fly unseen
// but still update the goal.
Task<> GameTargetHud::ShowFlyGoalTarget(Handle<SceneObject> from, bool create, int count) {
    for (int i = 0; i < count; ++i) {
        if (i > 0) co_await Seconds(0.05);
        DoGoalFlyAnimation(MakeFlyer(from, create));
    }
}

// None when what it should begin at has gone.
Handle<SceneObject> GameTargetHud::MakeFlyer(const Handle<SceneObject>& from, bool create) {
    if (!from) return nullptr;
    Handle<SceneObject> flyer;
    if (create) {
        if (FlyGo) flyer = FlyGo->Instantiate(Owner());
        if (!flyer) return nullptr;
        flyer->SetActive(true);
        if (auto item = flyer->Get<TargetFlyItem>()) item->Initialize(Level()->LevelGoal());
    } else {
        flyer = from->CloneLook(Owner());
        flyer->SetActive(true);
        // World scale is divided by the display's own, as the copy hangs below it: a source at 2
        // under a display at 0.5 needs a local scale of 4.
        Vec3 size = from->LossyScale(), here = GetObject().LossyScale();  // the copy stays as large as it was
        flyer->SetLocalScale({size.X / here.X, size.Y / here.Y, 1});
    }
    flyer->SetPosition(from->Position());
    return flyer;
}

void GameTargetHud::DoGoalFlyAnimation(Handle<SceneObject> flyer) {
    FlyToGoal(flyer).Detach();
}

// Works with no flyer too: every wait, the sound and the updates happen regardless, so the goal
// doesn't depend on a picture. A Like takes 0.7 s in all, other goals 0.3 s.
Task<> GameTargetHud::FlyToGoal(Handle<SceneObject> flyer) {
    LevelGoal goal = Level()->LevelGoal();
    if (goal == LevelGoal::Like) {
        // Both steps multiply this first size, so the heart swells to 3 times and settles at 2
        // times its size, not at 6.
        Vec3 size = flyer ? flyer->LocalScale() : Vec3{};
        for (float share : {3.0f, 2.0f}) {
            if (flyer)
                Tween::FromTo<Vec3>(flyer.Life(), flyer->LocalScale(), size * Vec3{share, share, 1}, 0.2f,
                                    [flyer](Vec3 scale) { flyer->SetLocalScale(scale); });
            co_await Seconds(0.2);
        }
    }
    if (flyer) MoveTo(flyer, CurGoalPos(), 0.3f);
    co_await Seconds(0.3);
    bool isHeart = goal == LevelGoal::Like || goal == LevelGoal::Heart;
    PlaySound(isHeart                   ? SoundEffect::GoalLikeAndHeart
              : goal == LevelGoal::Dish ? SoundEffect::GoalDish
                                        : SoundEffect::FlyGold2);
    if (flyer) flyer->Destroy();
    UpdateGoalValue();
    CheckGetExtraGoal();
}

void GameTargetHud::CheckGetExtraGoal() {
    if (Level()->Status() == LevelStatus::Finish) return;  // the result is known already
    std::vector<float> values;
    // Two values are needed: the chance in percent and the amount to gain.
    if (!Level()->CheckReservePetSkill(PetSkillType::GetExtraGoal, values) || values.size() < 2) return;
    // A chance of 30 wins on draws 0 to 29, and a chance of 0 never wins.
    if (values[0] <= static_cast<float>(Random::Shared().Range(0, 100))) return;
    // The callback runs later, so it holds a handle: the gain is sent even if the display has gone
    // by then, and only the redraw is left out.
    Callback gain = [self = Handle(this), extra = static_cast<int>(std::floor(values[1]))] {
        Messages().DispatchMessage(MessageKey::LevelManager_GetExtraGoal, extra);
        if (self) self->UpdateGoalValue();
    };
    ShowPetSkillEffect(CurGoalTrans(), gain);
}

// Lights.

void GameTargetHud::ShowRayLightEffect(Vec3 source, bool setParent, Handle<SceneObject> target, Callback callback,
                                       Vec3 offset) {
    if (target) ShowRay(source, setParent, target, offset).Detach();
    if (!callback) return;
    // Landings that are over are dropped here, so the list doesn't grow with each light.
    std::erase_if(_flyTweeners, [](const Tween& landing) { return !landing.IsActive(); });
    // The callback comes 0.35 s after the call (2 * 0.05 + 0.15 + 0.1), whether or not there is a
    // target or a picture.
    _flyTweeners.push_back(Tween::Delay(2 * RayStep + RayFlight + RayAfter, std::move(callback), *this));
}

Task<> GameTargetHud::ShowRay(Vec3 source, bool setParent, Handle<SceneObject> target, Vec3 offset) {
    co_await Seconds(RayStep);
    Handle<SceneObject> ray = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Effect/RestaurantEffect/prefab/PetSkill/Effect_UI_PetSkill_Blue");
    if (!ray) co_return;
    // Set before the checks below, so a ray that turns out to have no target still disappears, 0.6
    // s after loading.
    ray->DestroyAfter(RayStep + RayFlight + 0.4f);
    Handle<SceneObject> light = ray->Find("Step_1");
    // The target may have gone while the picture was loading.
    if (!target || !light) co_return;
    // As a child of the target the ray follows it, and the offset counts in the target's own
    // space; otherwise it stays at a fixed place in the world.
    if (setParent) {
        ray->SetParent(target, KeepPlace::World);
        ray->SetLocalPosition(offset);
    } else {
        ray->SetPosition(target->Position() + offset);
    }
    ray->SetActive(true);
    // Placed after the ray, since the light is part of it and would be carried along by a later
    // move.
    light->SetPosition(source);
    light->SetActive(true);
    PlaySound(SoundEffect::PetSkill_1);
    co_await Seconds(RayStep);
    if (!light) co_return;
    // Local zero is the ray's own place, so the light ends at the target plus the offset, even if
    // a parented ray has moved meanwhile.
    Tween::FromTo<Vec3>(light.Life(), light->LocalPosition(), Vec3{}, RayFlight, [light](Vec3 place) {
        light->SetLocalPosition(place);
    }).OnComplete([light] { TrySetActive(light->Find("Step_2"), true); });
}

void GameTargetHud::ShowRayLightEffect(bool setParent, Handle<SceneObject> target, Callback callback) {
    PetManager->ShowPetShake(PetSkillType::None);
    ShowRayLightEffect(PetManager->PetRoot->Position(), setParent, target, std::move(callback));
}

void GameTargetHud::CheckShowAutoServe(Handle<SceneObject> from, Callback callback) {
    // Without auto serve the callback is dropped, not run at once. The light flies towards the
    // object called from.
    if (Level()->LevelStatistics->IsAutoServer()) ShowRayLightEffect(false, from, std::move(callback));
}

// The level stands still until the light has brought the time.
void GameTargetHud::CheckAddLimitTime() {
    ShowRayLightEffect(false, SideGoalItem->Owner(), [this] {
        // The time is added before the level runs again, so the clock can't go on with the old
        // time.
        PetManager->CheckAddLimitTime();
        Level()->ChangeStatus(LevelStatus::Running);
    });
}

void GameTargetHud::CheckExtraGoldUp() {
    if (!ExtraGold) return;
    // The skill is asked only on landing; if it isn't there, the light has flown but the label
    // stays as it was.
    ShowRayLightEffect(false, ExtraGold, [this] {
        std::vector<float> values;
        if (!Level()->CheckReservePetSkill(PetSkillType::GetCoinWhenServing, values) || values.empty()) return;
        ExtraGold->SetActive(true);
        TextExtraGold->Text = Format("+{0}%", values[0]);
    });
}

// The level stands still for about 0.65 s: 0.35 s until the light lands and 0.3 s for the freezer
// to take the icon's place. The icon returns when the freezer calls back. With no source the light
// begins and ends at the icon.
void GameTargetHud::ActiveTimeFreezer(int seconds, Handle<SceneObject> source) {
    Level()->ChangeStatus(LevelStatus::Paused);
    Handle<SceneObject> icon = SideGoalItem->ImgGoal->Owner();
    ShowRayLightEffect(source ? source->Position() : icon->Position(), false, icon, [this, seconds, icon] {
        TrySetActive(icon, false);
        TimeFreezer->Initialize(static_cast<float>(seconds), [icon] { TrySetActive(icon, true); });
        TimeFreezer->ShowFreezing(false);
        Common::DelayCallLinkObj(*this, 0.3f, [] { Level()->ChangeStatus(LevelStatus::Running); });
    });
}

}  // namespace Game
