/*
 * Carries a customer's bubble from one order to the next: CloseForNewOrder folds it to height 0,
 * ShowMenu pops it open and HideMenu shrinks it away. _status follows these steps, and the
 * coroutines that put up pet icons ask IsOpening after their waits, because the bubble may have
 * closed meanwhile. The icons stay in _buffs by skill and are only hidden between orders. Two
 * tweens are kept as members, _popping for the height and _pauseCountdown for held patience, so
 * that a later step can stop them.
 */
#include "Game/Restaurant/Customer/OrderBubble.h"

#include "Game/Activity/AmusementPark/Model/BuffType.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Message/LevelPause.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/Customer/CustomerMessages.h"
#include "Game/Restaurant/Customer/FlyingEffects.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/Restaurant/Model/LevelType.h"
#include "Game/Restaurant/UI/Pet/PetSkillEffect.h"

namespace Game {

// The start is read from the bubble itself, so a tween begun halfway through another goes on from
// the height reached. Width and depth are read anew at each step and stay as they are.
Tween ScaleHeight(Handle<SceneObject> bubble, float to, float seconds) {
    return Tween::To<float>(
        bubble.Life(), [bubble] { return bubble->LocalScale().Y; },
        [bubble](float now) {
            Vec3 scale = bubble->LocalScale();
            bubble->SetLocalScale(Vec3{scale.X, now, scale.Z});
        },
        to, seconds);
}

void OrderBubble::OnCreate() {
    // The time for which a pet holds the patience must not run out while the level stands still.
    OnLevelPause(this, [this](bool stands) { stands ? _pauseCountdown.Pause() : _pauseCountdown.Play(); });
}

// Open and closed.

void OrderBubble::CloseForNewOrder() {
    // LikeGo starts out visible in a level with the goal Like; from then on UpdateMood hides it
    // below half patience.
    TrySetActive(LikeGo, Level()->LevelGoal() == LevelGoal::Like);
    _popping.Kill();
    // Root stays active at height 0, so that the pop in ShowMenu has something to grow from.
    Root->SetLocalScale(Vec3{1, 0, 1});
    Root->SetActive(true);
    ChangeMenuStatus(Status::Hide);
    RestWarning();
    TryChangeBuffState(PetSkillType::PauseCustomerMood, false).Detach();
    // Left running, the countdown of the former customer would end during the new order and call
    // back for it.
    _pauseCountdown.Kill();
}

void OrderBubble::ShowMenu(Callback callback, bool isForceShow) {
    Root->SetActive(true);
    PlaySound(SoundEffect::ShowOrder);
    // A tween left over from HideMenu would go on pulling the height to 0 and then switch Root off
    // under the open bubble.
    _popping.Kill();
    if (isForceShow) {
        Vec3 scale = Root->LocalScale();
        Root->SetLocalScale(Vec3{scale.X, 1, scale.Z});
        ChangeMenuStatus(Status::Open);
        return;
    }
    // Four steps of 0.05 seconds each, overshooting to 1.05 before settling at 1. The status turns
    // to Open after the third, at 0.15 seconds, and the callback follows at the end, at 0.2.
    _popping = Sequence(this)
                   .Append(ScaleHeight(Root, 0.93f, 0.05f))
                   .Append(ScaleHeight(Root, 1.05f, 0.05f))
                   .Append(ScaleHeight(Root, 0.98f, 0.05f))
                   .Call([this] { ChangeMenuStatus(Status::Open); })
                   .Append(ScaleHeight(Root, 1, 0.05f))
                   .Start();
    _popping.OnComplete(std::move(callback));
}

void OrderBubble::HideMenu() {
    _popping.Kill();
    _popping = ScaleHeight(Root, 0, 0.1f);
    _popping.OnComplete([root = Root] { root->SetActive(false); });
    TryChangeBuffState(PetSkillType::AddTips, false).Detach();
    // The status changes at once, though the shrinking takes another 0.1 seconds; a coroutine that
    // resumes in between already finds the bubble closed.
    ChangeMenuStatus(Status::Hide);
}

// Patience.

void OrderBubble::Init(float height) {
    if (!LoaderBackground) return;
    // The bar grows by as much as its background, so the margin between them is kept: with a
    // background of 200 and a bar of 180, a height of 260 makes the bar 240. The bar has to come
    // first, because the difference is taken from the background's old height.
    CanvasRect& background = LoaderBackground->GetRect();
    // The bar in it lies on its side and is turned upright.
    if (auto bar = LoadBar ? LoadBar->GetObject().Get<CanvasRect>() : nullptr)
        bar->SetWidth(bar->Width() + height - background.Height());
    background.SetHeight(height);
}

void OrderBubble::UpdateMood(float share, int hearts) {
    if (LoadBar) LoadBar->Value = share;
    // The like icon goes out as soon as the share falls below 0.5 and comes back if patience
    // recovers; at exactly 0.5 it is shown.
    if (Level()->LevelGoal() == LevelGoal::Like) TrySetActive(LikeGo, share >= 0.5f);
    CheckShowWarning(share);
    CheckSmileyRankScoreState(hearts);
}

// Called with every change of mood, so it acts only when the share crosses 0.2: at 0.2 or less the
// warning starts to pulse, above it the warning is put to rest. A warning already visible is left
// alone, or each call would add another endless tween to the same image.
void OrderBubble::CheckShowWarning(float share) {
    if (!ImgWarning) return;
    bool isShown = ImgWarning->GetObject().IsActiveSelf();
    if (isShown && share > 0.2f) RestWarning();
    if (isShown || share > 0.2f) return;
    ImgWarning->GetObject().SetActive(true);
    Tween::FromTo<float>(ImgWarning.Life(), ImgWarning->Tint.A, 0.3f, 0.5f, [image = ImgWarning](float alpha) {
        image->Tint.A = alpha;
    }).SetLoops(-1, true);
}

void OrderBubble::RestWarning() {
    if (!ImgWarning) return;
    // The pulse loops without end, so it has to be killed here. The tint is reset as well, because
    // the next pulse takes its starting alpha from it.
    Tween::KillAllOf(ImgWarning.Life());
    ImgWarning->Tint = White;
    ImgWarning->GetObject().SetActive(false);
}

// Each list is checked by itself; an image whose list has no sprite at this index keeps the one it
// has.
void OrderBubble::ChangeMenuImage(int index) {
    auto show = [index](Handle<CanvasImage> image, const std::vector<std::shared_ptr<Sprite>>& sprites) {
        if (image && index >= 0 && index < static_cast<int>(sprites.size()))
            image->Sprite = sprites[static_cast<size_t>(index)];
    };
    show(MenuBackground, MenuBackgroundSprites);
    show(LoaderBackground, LoaderBackgroundSprites);
}

void OrderBubble::FlipMenu() {
    // The mirroring is set outright, but the shift of the bar below is added to its present place,
    // so a second call would move it by another 193.
    for (const auto& image : {MenuBackground, LoaderBackground}) image->GetObject().SetLocalScale(Vec3{-1, 1, 0});
    SceneObject& bar = *LoaderBackground->GetObject().Parent();
    bar.SetLocalPosition(bar.LocalPosition() + Vec3{193, 0});
}

void OrderBubble::ShowSlowDownEffect() {
    TrySetActive(SlowDownTrans, true);
}

// Marks.

void OrderBubble::HideMarks() {
    for (auto& [type, icon] : _buffs) TrySetActive(icon, false);
    for (auto& mark : {MusicalEffect, SlowDownTrans, RuthlessCustomer}) TrySetActive(mark, false);
}

static Task<> ShowHalo(Handle<SceneObject> icon) {  // for a second
    // Both handles may be empty: without an icon or a halo in it there is nothing to wait for.
    Handle<SceneObject> halo = icon ? icon->Find("Root/halo_2") : nullptr;
    if (!TrySetActive(halo, true)) co_return;
    co_await Seconds(1);
    TrySetActive(halo, false);
}

Task<> OrderBubble::ShowMarks(bool hasMusic) {
    // Not a coroutine itself: the marks for music and ruthless customers are settled during the
    // call, and only the pet icons are left to the returned task.
    const LevelRules& rules = Level()->Rules();
    if (rules.ShowsMusicAtGuests) {
        TrySetActive(MusicalEffect, hasMusic);
    } else if (rules.DisplayAppliesSkills && hasMusic && TrySetActive(MusicalEffect, false)) {
        // The mark has just been hidden and appears when the receiver of the message calls show.
        // That may be later, so the callback holds its own handle and tests it.
        Callback show = [music = MusicalEffect] {
            if (TrySetActive(music, true)) ShowHalo(music).Detach();
        };
        Messages().DispatchMessage(MessageKey::CustomerEntity_CheckBuffEffect, BuffType::MusicalPerformance,
                                   MusicalEffect, show);
    }
    if (Level()->LevelStatistics->DisableRecoverHeart) TrySetActive(RuthlessCustomer, true);
    return ShowPetSkillIcons();
}

// The bubble may be another visit's before the last icon has come; it has closed for that.
Task<> OrderBubble::ShowPetSkillIcons() {
    // A copy, so that the loop stays valid if the level's reserved skills change during one of the
    // waits.
    auto reserved = Level()->LevelStatistics->GetReservePetSkills();
    for (const auto& [type, values] : reserved) {
        if (type != PetSkillType::AddCustomerWaitTimePercent && type != PetSkillType::CustomerSlowDown &&
            type != PetSkillType::AddCustomerWaitTime)
            continue;
        Handle<SceneObject> icon = co_await TryChangeBuffState(type, true);
        if (!IsOpening()) co_return;
        if (!icon) continue;
        // The row is laid out at once, so that the icon has its final place before the effect is
        // given it. Only the inner Root is hidden then; the icon itself stays active and keeps its
        // room in the row.
        if (auto row = icon->Parent()->Get<CanvasLayout>()) row->SettleNow();
        TrySetActive(icon->Find("Root"), false);
        Callback show = [icon] {
            if (icon && TrySetActive(icon->Find("Root"), true)) ShowHalo(icon).Detach();
        };
        ShowPetSkillEffect(icon, show);
    }
}

Task<Handle<SceneObject>> OrderBubble::TryChangeBuffState(PetSkillType type, bool show) {
    // Loading takes time, so two calls for the same skill can both find the entry empty; the one
    // that finishes second throws its icon away. After a failed load the entry stays empty, the
    // result is an empty handle and the next call tries again.
    if (!_buffs[type]) {
        std::string address =
            "Assets/Game/Effect/RestaurantEffect/prefab/PetSkill/Effect_UI_PetSkillIcon_" + EnumName(type);
        Handle<SceneObject> icon = co_await AssetsManager::Instance().LoadAndInstanceAsync(
            address, type < PetSkillType::RecoverCustomerMood ? BuffListLeft : BuffListRight);
        if (_buffs[type]) {  // another call was faster
            if (icon) icon->Destroy();
        } else if (icon) {
            _buffs[type] = icon;
        }
    }
    // Each call applies its own wish after its wait, so the call that resumes last decides whether
    // the icon is seen.
    TrySetActive(_buffs[type], show);
    co_return _buffs[type];
}

Task<> OrderBubble::ShowActivePetSkill(PetSkillType type, Handle<SceneObject> source,
                                       std::function<void(Handle<SceneObject>)> callback) {
    Handle<SceneObject> icon = co_await TryChangeBuffState(type, false);
    if (icon) {
        // Active but scaled to 0, the icon already takes its place in the row, which gives the
        // flight a target without showing it early. It gets its size on arrival, if the bubble is
        // still open.
        icon->SetLocalScale(0);
        icon->SetActive(true);
        if (auto row = icon->Parent()->Get<CanvasLayout>()) row->SettleNow();
        co_await FlyEffect("PetSkill/Effect_UI_PetSkill_Green", Root, PlaceOf(source, *this), icon, 0.3f, 0.5f);
        if (icon && IsOpening()) icon->SetLocalScale(1);
    }
    // Runs with an empty handle too, since ShowPauseMood starts its countdown from here.
    if (callback) callback(icon);
    ShowHalo(icon).Detach();
}

// The time counts also when there is no icon to show it.
void OrderBubble::ShowPauseMood(Handle<SceneObject> source, float seconds, Callback callback) {
    auto count = [this, seconds, callback](Handle<SceneObject> icon) {
        Handle<SceneObject> bar = icon ? icon->Find("Root/LoadBar") : nullptr;
        auto image = bar ? bar->Get<CanvasImage>() : nullptr;
        // A new pause replaces the old one and doesn't add to it: with 2 seconds left, another 5
        // make 5, not 7. The bar empties evenly, so after 1 of 5 seconds it stands at 0.8.
        _pauseCountdown.Kill();
        _pauseCountdown = Tween::FromTo<float>(this, 1, 0, seconds, [image](float left) {
            if (image) image->FillAmount = left;
        });
        _pauseCountdown.SetEase(Ease::Linear).OnComplete([icon, callback] {
            TrySetActive(icon, false);
            if (callback) callback();
        });
    };
    ShowActivePetSkill(PetSkillType::PauseCustomerMood, source, count).Detach();
}

void OrderBubble::ShowIncreaseTipByPet(Handle<SceneObject> source, float) {
    // No callback takes the icon away again; it stays until HideMenu hides AddTips.
    ShowActivePetSkill(PetSkillType::AddTips, source).Detach();
}

// Effects.

Vec3 OrderBubble::BarPosition() const {
    return PlaceOf(LoadBar ? LoadBar->Owner() : nullptr, *this);
}

void OrderBubble::ShowRecoverMoodEffect() {
    ShowEffect("Effect_RecoverMood", Root, KeepPlace::World, BarPosition(), 1.5f).Detach();
}

void OrderBubble::ShowRecoverMoodByPet(Handle<SceneObject> source, Callback callback) {
    FlyRecoverMoodByPet(PlaceOf(source, *this), std::move(callback)).Detach();
}

Task<> OrderBubble::FlyRecoverMoodByPet(Vec3 from, Callback callback) {
    // Without a bar the flight goes to the bubble itself. The callback waits for the landing, but
    // not for the effect that starts there.
    co_await FlyEffect("PetSkill/Effect_UI_PetSkill_Orange", Root, from, LoadBar ? LoadBar->Owner() : Owner());
    ShowRecoverMoodEffect();
    if (callback) callback();
}

void OrderBubble::ShowRecoverMoodAnimation(Vec3 target, int effectIndex, Callback callback) {
    // An index outside the list gives no template; FlyRecoverMood then skips the flight and goes
    // straight to the effect at the bar and the callback.
    bool isThere = effectIndex >= 0 && effectIndex < static_cast<int>(RecoverSatEffectGo.size());
    auto effect = isThere ? RecoverSatEffectGo[static_cast<size_t>(effectIndex)] : nullptr;
    FlyRecoverMood(target, effect, std::move(callback)).Detach();
}

// Here the travelling part is Step_2, and Step_1 stays where it began.
Task<> OrderBubble::FlyRecoverMood(Vec3 from, std::shared_ptr<Template> source, Callback callback) {
    Handle<SceneObject> effect = source ? source->Instantiate(Owner()) : nullptr;
    Handle<SceneObject> travelling = effect ? effect->Find("Step_2") : nullptr;
    if (effect) {
        effect->SetPosition(Vec3(from.XY()));
        // The flight takes 0.3 of these 0.7 seconds, which leaves 0.4 for Step_3 at the bar.
        effect->DestroyAfter(0.7f);
        TrySetActive(effect->Find("Step_1"), true);
    }
    if (TrySetActive(travelling, true)) {
        PlaySound(SoundEffect::Hit, {.Delay = 0.15f});
        FlyTo(travelling, BarPosition(), 0.3f);
        co_await Seconds(0.3);
        if (travelling) TrySetActive(travelling->Find("Step_3"), true);
    }
    ShowRecoverMoodEffect();
    if (callback) callback();
}

void OrderBubble::CheckShowSoulFoodEffect(Callback callback) {
    ShowSoulFood(std::move(callback)).Detach();
}

Task<> OrderBubble::ShowSoulFood(Callback callback) {
    co_await ShowEffect("ParkEffect/Effect_UI_SoulFood", Root, KeepPlace::Local, BarPosition(), 1);
    if (callback) callback();
}

}  // namespace Game
