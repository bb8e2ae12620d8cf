/*
 * Draws a device or an ingredient at its level and plays its motions for use, upgrade and
 * unlocking. The level comes in through Initialize, which stores it and lets each kind of look
 * redraw itself from Level in InitGraph; active looks nested below get their own levels in the
 * same pass. An upgrade starts one level back, from ResetGraphBeforeUpgrade, and reaches the new
 * look by the bounce here or by another Initialize. Looks with running motions also stop and
 * resume them with the level's pauses.
 */
#include "Game/Restaurant/RestaurantEntity/UpgradableEntity.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/LevelPause.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/UpgradableConfig.h"
#include "Game/Restaurant/RestaurantEntity/ClipAnimation.h"

namespace Game {

REGISTER_CLASS(UpgradableEntitySprite);
REGISTER_CLASS(UpgradablePlateEntity);
REGISTER_CLASS(UpgradableEntitySkeleton);
REGISTER_CLASS(UpgradableEntityAnimation);
REGISTER_CLASS(UpgradableEntityRendererEnabled);
REGISTER_CLASS(DeviceCover);

int UpgradableEntity::DishGroup() const {
    const auto* row = PersistentObjectLocator::Get<GameConfig>().QueryById<UpgradableEntry>(_linkedId);
    return row ? row->DishGroup : 0;
}

void UpgradableEntity::OnEnable() {
    // Enabling can happen many times, but the subscription is made once; a second one would call
    // the pause handlers twice.
    if (_hearsPauses) return;
    _hearsPauses = true;
    OnLevelPause(this, [this](bool stands) { stands ? OnGamePaused() : OnGameRunning(); });
}

// Those within this one are set up along with it. They don't go on to those within themselves: every one of them is in
// this walk already.
void UpgradableEntity::Initialize(int level) {
    ShowLevel(level);
    Handle<LevelManager> manager = Game::Level();
    if (!manager) return;
    for (const auto& inner : GetObject().GetAllInChildren<UpgradableEntity>())
        if (inner.Get() != this && inner->IsActiveAndEnabled())
            inner->ShowLevel(manager->GetEntityLevel(inner->_linkedId));
}

void UpgradableEntity::ShowLevel(int level) {
    Level = level;
    // The scale of this moment becomes the one that PlayElasticAnimation returns to, so the object
    // should have its normal size when its level is set. Level is stored first because InitGraph
    // reads it.
    InitScale = GetObject().LocalScale();
    InitGraph();
}

void UpgradableEntity::SetActive(bool active) {
    if (!DontControlVisable) GetObject().SetActive(active);
}

void UpgradableEntity::ResetGraphBeforeUpgrade() {
    // Level 3 goes back to 2, and 0 stays 0. The field itself changes, so whoever calls this has
    // to raise it again, as BounceToNextLevel and Initialize do.
    Level = std::max(Level - 1, 0);
    InitGraph();
}

void UpgradableEntity::PlayElasticAnimation() {
    // A squash still running is stopped and its scale undone first; otherwise quick taps would
    // start from a half-squashed size and the error would add up.
    Tween::KillAllOf(Owner().Life());
    GetObject().SetLocalScale(InitScale);
    Common::DoElastic(Owner());
}

void UpgradableEntity::ShowUpgradeAnimation() {
    if (IsPlayUpgradeAnimation) StartRoutine([this] { return BounceToNextLevel(ShownObject()); });
}

void UpgradableEntity::PlayUnLockAnimation() {
    if (IsPlayUnLockAnimation) ShowUnlockEffect().Detach();
}

Task<> UpgradableEntity::BounceToNextLevel(Handle<SceneObject> part) {
    if (!part) co_return;
    Vec3 normal = part->LocalScale();
    co_await Seconds(0.6);
    if (!part) co_return;
    // Level rises before the motion starts, but the picture stays the old one until InitGraph runs
    // in the sequence below.
    ++Level;
    auto scaleTo = [part](Vec3 scale, float seconds, Ease ease) {
        return Tween::To<Vec3>(
                   part.Life(), [part] { return part->LocalScale(); }, [part](Vec3 now) { part->SetLocalScale(now); },
                   scale, seconds)
            .SetEase(ease);
    };
    // The sequence lives as long as the part, which can be another object than this one, so the
    // callback checks that this entity still exists.
    Handle<UpgradableEntity> self = this;
    // The look is swapped after 0.1 + 0.15 + 0.35 = 0.6 seconds, when the part has shrunk to
    // nothing and the change can't be seen. Growing back takes another 0.6 seconds, and then the
    // sound plays.
    Sequence(part.Life())
        .Append(scaleTo(normal * 1.2f, 0.1f, Ease::CircIn))
        .Wait(0.15f)
        .Append(scaleTo({}, 0.35f, Ease::CircOut))
        .Call([self] {
            if (self) self->InitGraph();
        })
        .Append(scaleTo(normal * 1.2f, 0.4f, Ease::CircIn))
        .Append(scaleTo(normal, 0.2f, Ease::CircOut))
        .Call([] { Game::PlaySound(SoundEffect::Unlock); })
        .Start();
}

Task<> UpgradableEntity::ShowUnlockEffect() {
    // A child called UnlockNode sets where the sparkle appears; without one it is the object
    // itself.
    Handle<SceneObject> place = GetObject().Find("UnlockNode");
    return ShowEffectOver(place ? place : Owner(), "Effect_UI_shebeijiesuo1", 0.5f);
}

Task<> ShowEffectOver(Handle<SceneObject> place, std::string name, float seconds) {
    Handle<SceneObject> effect = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Effect/RestaurantEffect/prefab/" + name + ".txt", place);
    // If nothing was loaded, the sound is left out along with the effect.
    if (!effect) co_return;
    Game::PlaySound(SoundEffect::Unlock);
    if (effect->Parent() != place) effect->SetParent(place, KeepPlace::Local);  // a pooled one
    effect->SetLocalPosition({});
    effect->SetLocalScale(effect->LocalScale() * 1.2f);
    auto group = effect->GetOrAdd<SortingGroup>();
    group->SortingLayer = SortingLayer::Named("OvProductLayer");
    group->SortingOrder = 102;
    effect->DestroyAfter(seconds);
}

void UpgradableEntitySprite::InitGraph() {
    // Level 1 takes sprite 0. Level 0 keeps the sprite that is there, and so does a level beyond
    // the list, which is also logged.
    int count = static_cast<int>(Sprites.size());
    if (Level > count)
        Logger::Error(Format("SpirteWorkTableEntity ID {0} Level  Greater Than Sprites Length", _linkedId));
    else if (Level >= 1 && Render)
        Render->Sprite = Sprites[static_cast<size_t>(Level - 1)];
}

Handle<SceneObject> UpgradableEntitySprite::ShownObject() const {
    return Render ? Render->Owner() : nullptr;
}

void UpgradableEntitySkeleton::ShowLevel(int level) {
    UpgradableEntity::ShowLevel(level);
    if (CanFlashWork) ReadFlashPot();
}

void UpgradableEntitySkeleton::ReadFlashPot() {
    PersistentObjectLocator::Get<LevelInfo>().LevelBuffs.CheckFlashPotEnable(_timeScale, _flashWork);
}

void UpgradableEntitySkeleton::InitGraph() {
    // Only ForceInit waits for a skeleton that isn't ready yet; without it, idle is asked for at
    // once.
    if (!ForceInit || (Render && Render->IsInitlized()))
        PlayIdle();
    else
        StartRoutine([this] { return PlayIdleWhenReady(); });
}

Task<> UpgradableEntitySkeleton::PlayIdleWhenReady() {
    while (Render && !Render->IsInitlized()) co_await NextFrame();
    PlayIdle();
}

void UpgradableEntitySkeleton::PlayIdle() {
    if (Render) Render->PlaySkeletonAnim("idle" + Suffix(IgnoreIdleLevel), true);
}

// At level 2 with a device of level 3, the suffix is "2" by ingredient, "3" by device and "2_3" by
// both, so idle becomes "idle2_3". The device's level is looked up only in the cases that need it.
std::string UpgradableEntitySkeleton::Suffix(bool ignoresLevel) const {
    auto deviceLevel = [this] { return std::to_string(Game::Level()->GetEntityLevel(DeviceId)); };
    if (ignoresLevel || AnimType == AnimationType::None) return "";
    if (AnimType == AnimationType::CtrByIngredient) return std::to_string(Level);
    if (AnimType == AnimationType::CtrByDevice) return deviceLevel();
    return std::to_string(Level) + "_" + deviceLevel();
}

void UpgradableEntitySkeleton::PlayUsingAnimation() {
    // The booster is read again at each use, so one that changed after the set-up still counts.
    if (CanFlashWork) ReadFlashPot();
    if (_flashWork || !Render) return;  // the work is done at once
    // Remembered so that a pause in the middle of the work resumes at _timeScale instead of 1. The
    // callback at the end of the motion clears it and brings back normal speed for idle.
    _isWorking = true;
    Render->SetTimeScale(_timeScale);
    Handle<UpgradableEntitySkeleton> self = this;
    Render->PlaySkeletonAnim("work" + Suffix(IgnoreWorkLevel), false, "idle" + Suffix(IgnoreIdleLevel), true, [self] {
        if (!self) return;
        self->_isWorking = false;
        if (self->Render) self->Render->SetTimeScale(1);
    });
}

// For the events of kitchens, whose skeletons have these motions.
static void Play(const Handle<SkeletalAnimation>& device, const std::string& motion, bool isLoop) {
    if (device) device->PlaySkeletonAnim(motion, isLoop);
}
void UpgradableEntitySkeleton::PlayReadyAnimtion(int) {
    Play(Render, "ready", false);
}
void UpgradableEntitySkeleton::PlayIdleAnimtion(int) {
    Play(Render, "idle", true);
}
// The number comes from the event, not from Level: 2 plays "work2". The ready, idle and done
// motions take a number as well but ignore it.
void UpgradableEntitySkeleton::PlayWorkAnimtion(int suffix) {
    Play(Render, "work" + std::to_string(suffix), false);
}
void UpgradableEntitySkeleton::PlayDoneAnimtion(int) {
    Play(Render, "done", true);
}

void UpgradableEntitySkeleton::OnGamePaused() {
    if (Render) Render->SetTimeScale(0);
}
void UpgradableEntitySkeleton::OnGameRunning() {
    if (Render) Render->SetTimeScale(_isWorking ? _timeScale : 1);
}

Handle<SceneObject> UpgradableEntitySkeleton::ShownObject() const {
    return Render ? Render->Owner() : nullptr;
}

Handle<Game::ClipAnimation> UpgradableEntityAnimation::Player() const {
    return ClipAnimation ? ClipAnimation->Get<Game::ClipAnimation>() : nullptr;
}

void UpgradableEntityAnimation::InitGraph() {
    if (auto player = Player()) player->PlayAnimation("idle" + std::to_string(Level), true);
}

void UpgradableEntityAnimation::PlayUsingAnimation() {
    Handle<UpgradableEntityAnimation> self = this;
    if (auto player = Player())
        player->PlayAnimation("work" + std::to_string(Level), false, [self] {
            // Going back through InitGraph reads Level anew, so an upgrade during the work ends in
            // the new idle motion.
            if (self) self->InitGraph();
        });
}

void UpgradableEntityAnimation::OnGamePaused() {
    if (auto player = Player()) player->SetTimeScale(0);
}
void UpgradableEntityAnimation::OnGameRunning() {
    if (auto player = Player()) player->SetTimeScale(1);
}

void UpgradableEntityRendererEnabled::InitGraph() {
    // At level 2 just the second renderer is on. Level 0, or one beyond the list, turns all of
    // them off.
    for (size_t i = 0; i < Renderers.size(); ++i)
        if (Renderers[i]) Renderers[i]->SetEnabled(Level == static_cast<int>(i) + 1);
}

void DeviceCover::InitGraph() {
    // A cover tied to another entity stays whole until that entity is active; -1 means no such
    // tie.
    if (UnLockLinkId != -1 && !Game::Level()->CheckEntityActivity(UnLockLinkId)) return;
    // At level 2 the first two pieces are hidden. Pieces are never shown again here, so a lower
    // level doesn't bring them back.
    for (int i = 0; i < std::min(Level, static_cast<int>(Renders.size())); ++i)
        if (Renders[i]) Renders[i]->GetObject().SetActive(false);
}

}  // namespace Game
