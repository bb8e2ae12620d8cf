/*
 * Sends copies of an icon, or one existing object, across the screen and reports their landings
 * through callbacks. The public calls first fill the gaps in the config from the source and target
 * objects, then hand it to a detached task that starts the copies one after another. The flights
 * share one config, so a change made by one is seen by the others. Landings are timed by the clock
 * and not by the picture, so the callbacks still come when a copy could not be created or has gone
 * away.
 */
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"

#include <algorithm>
#include <memory>
#include <string>

#include "Engine/Animation/ParticleSystem.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/UITouchController.h"

namespace Game {
namespace {

constexpr float UnitsOfScene = 100;  // design units in a unit of an effect
constexpr float TrailFadeSeconds = 0.8f, EndEffectSeconds = 1;
constexpr const char* EndEffect = "Assets/Game/Effect/RestaurantEffect/prefab/Effect_UI_HudFeiRu.txt";

using Config = std::shared_ptr<IconFlyConfig>;

std::string TrailOf(IconFlyTrailingColor color) {
    static constexpr const char* Names[] = {"Effect_UI_Tuowei_jinse", "Effect_UI_Tuowei_hongse",
                                            "Effect_UI_Tuowei_lanse", "Effect_UI_Tuowei_baise", "Effect_UI_Xin_Tuowei"};
    // The enum's value is the index, so the names must stay in the enum's order.
    return std::string("Assets/Game/Effects/") + Names[static_cast<int>(color)] + ".prefab";
}

// One that fails must not cost the others.
void Call(const Callback& callback) {
    if (callback) Guarded("what an icon's flight brings", callback);
}

Vec2 MiddleOf(const UIObject& object) {
    return object.ToRoot(object.Size() / 2);
}

// An effect on the root, at a place that may move with it; below `below` when there is such an object.
Handle<UIHolder> ShowOnRoot(Handle<SceneObject> effect, float scale, const Handle<UIObject>& below) {
    UIRoot& root = UIRoot::Get();
    Handle<UIHolder> holder = new UIHolder(effect);
    holder->SetTouchable(false);
    effect->SetLocalScale(scale);
    // Inserting at the copy's own index puts the effect right beneath it. If the copy isn't found
    // on the root, or none is given, the effect goes on top.
    int place = below ? root.IndexOf(*below) : -1;
    root.Insert(holder, place >= 0 ? place : root.ChildCount());
    return holder;
}
void Place(const Handle<SceneObject>& effect, Vec2 onRoot) {
    // The root counts Y downwards and the effect upwards, hence the sign: (250, 400) on the root
    // becomes (2.5, -4).
    effect->SetLocalPosition(Vec2{onRoot.X, -onRoot.Y} / UnitsOfScene);
}

// What it has strewn stays in the air for a moment after the copy has landed.
Task<> TrailBehind(Handle<UIObject> copy, Config config) {
    Handle<SceneObject> trail =
        co_await AssetsManager::Instance().LoadAndInstanceAsync(TrailOf(config->TrailingEffectColor));
    if (!trail) co_return;
    // The copy may have landed while the trail was loading. No holder owns the trail yet, so it
    // has to be destroyed directly.
    if (!copy) {
        trail->Destroy();
        co_return;
    }
    Handle<UIHolder> holder = ShowOnRoot(trail, config->TrailingEffectScale, copy);
    // The copy's disappearance ends the loop, not the flight time; an object that is kept after
    // landing keeps its trail too.
    while (copy && trail) {
        Place(trail, MiddleOf(*copy));
        co_await NextFrame();
    }
    if (trail)
        for (const auto& particles : trail->GetAllInChildren<ParticleSystem>(true)) particles->Stop();
    co_await Seconds(TrailFadeSeconds);
    if (holder) holder->Dispose();
}

Task<> ShowEndEffect(Vec2 place, float scale) {
    Handle<SceneObject> effect = co_await AssetsManager::Instance().LoadAndInstanceAsync(EndEffect);
    if (!effect) co_return;
    Handle<UIHolder> holder = ShowOnRoot(effect, scale, nullptr);
    Place(effect, place);
    co_await Seconds(EndEffectSeconds);
    if (holder) holder->Dispose();
}

void Move(const Handle<UIObject>& copy, const IconFlyConfig& config) {
    // Both positions must be set by now.
    Vec2 from = *config.SourcePos, to = *config.TargetPos;
    std::vector<Vec3> points{from, to};
    // The extra point bends the path. From (100, 0) to (300, 200), a Midpoint of one half gives
    // (200, 100), and the offset then pulls it off the straight line.
    if (config.IsCurveMovement)
        points.insert(points.begin() + 1, from + (to - from) * config.Midpoint + config.MidpointOffsetPos);
    auto path = std::make_shared<SmoothPath>(std::move(points));
    // The tweens are bound to the copy's life, which is why their steps use it without a check.
    Tween::FromTo<float>(copy.Life(), 0, 1, config.FlyTime, [copy, path](float way) {
        copy->SetPosition(path->At(way).XY());
    }).SetEase(config.TweenMoveType);
    if (config.TweenToScale != 1)
        Tween::FromTo<float>(copy.Life(), copy->Scale().X, config.TweenToScale, config.FlyTime, [copy](float scale) {
            copy->SetScale(scale);
        }).SetEase(config.TweenScaleType);
    if (config.TweenToRotation != 0)
        Tween::FromTo<float>(copy.Life(), copy->Rotation(), config.TweenToRotation, config.FlyTime, [copy](float turn) {
            copy->SetRotation(turn);
        }).SetEase(config.TweenRotateType);
}

// What the landing means must not depend on a picture that a scene change may have taken away.
Task<> Fly(Handle<UIObject> copy, Config config, int index) {
    if (copy) {
        copy->SetPosition(*config->SourcePos);
        copy->SetVisible(true);
        Move(copy, *config);
        if (config->IsShowTrailingEffect) TrailBehind(copy, config).Detach();
    }
    // Taking the callback out of the shared config makes it run once, for the first icon that
    // appears, and not again for the rest.
    Call(std::exchange(config->OnShowCallBack, nullptr));

    co_await Seconds(config->FlyTime);
    if (copy) {
        // The wait and the tweens run separately, so the end state is set outright before the end
        // effect reads the position from it.
        copy->SetPosition(*config->TargetPos);
        copy->SetScale(config->TweenToScale);
        // The place is worked out before the next line may dispose of the copy.
        if (config->IsShowEndEffect) ShowEndEffect(MiddleOf(*copy), config->EndEffectScale).Detach();
        if (config->IsDestroyInFlyEnd) copy->Dispose();
    }
    Call(config->EveryFlightEndCallBack);
    // The index decides, not the moment of landing: with five icons these are 0 and 4, and with a
    // single one all three callbacks run on the same landing.
    if (index == 0) Call(config->FirstFlightEndCallBack);
    if (index + 1 == config->FlyCount) Call(config->LastFlightEndCallBack);
}

Task<> Fill(Handle<CommonRewardIconItem> icon, const Value& data) {
    // An id or a reward returns the icon's own loading task, so the caller waits for it; a sprite
    // or an address is set directly. Other data leaves the icon as it is.
    if (const int* id = data.As<int>()) return icon->SetData(*id);
    if (const Reward* reward = data.As<Reward>()) return icon->SetData(reward->Id);
    if (const auto* picture = data.As<std::shared_ptr<Sprite>>())
        icon->SetData(*picture);
    else if (const std::string* url = data.As<std::string>())
        icon->SetData(*url);
    return {};
}

Task<> FlyOne(Config config, int index) {
    auto copy = UIPackage::Create<UIComponent>("ui://CommonResUIPackage/CompIconFlyItem");
    if (copy) {
        UIRoot::Get().Add(copy);
        // Hidden until Fly has put it at the start, or it would show in the wrong place while its
        // icon loads.
        copy->SetVisible(false);
        copy->SetSize(*config->FlyObjSize);
        co_await Fill(copy->Need<CommonRewardIconItem>("CompRewardIcon"), config->IconData);
    }
    co_await Fly(copy, config, index);
}

Task<> FlyAll(Config config) {
    TouchHold hold;
    // Otherwise touches stay held until this task ends, after the last flight.
    if (!config->HoldsTouch) hold.Release();
    std::vector<Task<>> flights;
    for (int i = 0; i < config->FlyCount; ++i) {
        if (i > 0) co_await Seconds(config->FlyInterval);
        flights.push_back(FlyOne(config, i));
    }
    for (const Task<>& flight : flights) co_await flight;
}

Task<> FlyItself(Handle<UIObject> object, Config config) {
    TouchHold hold;
    // Index 0 with a FlyCount of 1 makes this flight both the first and the last.
    co_await Fly(object, config, 0);
}

void TakeFrom(const Handle<UIObject>& object, IconFlyConfig& config) {
    // Only gaps are filled, so data from the caller wins, then the source, then the target. A
    // reward cell is preferred to a plain icon address, and that to an image's sprite.
    if (config.IconData.IsEmpty()) {
        if (auto cell = object.As<CommonRewardIconItem>(); cell && cell->ItemEntry())
            config.IconData = cell->Reward();
        else if (!object->Icon().empty())
            config.IconData = object->Icon();
        else if (auto image = object.As<UIImage>(); image && image->GetSprite())
            config.IconData = image->GetSprite();
    }
    if (!config.FlyObjSize) config.FlyObjSize = object->ActualSize();
}

}  // namespace

Vec2 IconFlySharedConsts::BagPosition() {
    // A point below the lower edge, so icons leave the screen there: a root of 1080 by 1920 gives
    // (945, 2020).
    Vec2 root = UIRoot::Get().Size();
    return {root.X * 7 / 8, root.Y + 100};
}

void IconFlyHelper::OrganizeIconFlyConfig(const Handle<UIObject>& source, const Handle<UIObject>& target,
                                          IconFlyConfig& config) {
    if (source) {
        if (!config.SourcePos) config.SourcePos = source->ToRoot(Vec2{});
        TakeFrom(source, config);
    }
    if (target) {
        if (!config.TargetPos) config.TargetPos = target->ToRoot(Vec2{});
        TakeFrom(target, config);
        // TakeFrom has made sure of a size by now. A target 60 wide and an icon 120 wide give a
        // scale of 0.5; a width of 0 is left out of the division.
        if (config.IsTweenToTargetSize && config.FlyObjSize->X > 0)
            config.TweenToScale = target->ActualSize().X / config.FlyObjSize->X;
    }
    // At least one flight is needed for the first and last callbacks to run at all.
    config.FlyCount = std::clamp(config.FlyCount, 1, 10);
    if (!config.FlyObjSize) config.FlyObjSize = IconFlySharedConsts::DefaultFlyObjSize;
    // An object that went away meanwhile: the icon lands where it can.
    if (!config.TargetPos) config.TargetPos = config.SourcePos.value_or(Vec2{});
    if (!config.SourcePos) config.SourcePos = config.TargetPos;
    // Centres the icon at its final scale, so size and scale must be settled before. An icon of
    // 100 at scale 0.5 on a target of 80 moves by 15, leaving 15 on both sides.
    if (target) *config.TargetPos -= (*config.FlyObjSize * config.TweenToScale - target->ActualSize()) / 2;
}

void IconFlyHelper::StartIconFly(IconFlyConfig config) {
    // The flights read both positions and the size unchecked, so a config passed here directly
    // must have them set.
    FlyAll(std::make_shared<IconFlyConfig>(std::move(config))).Detach();
}

void IconFlyHelper::PlayIconFlyingAnim(Handle<UIObject> source, Handle<UIObject> target, IconFlyConfig config) {
    OrganizeIconFlyConfig(source, target, config);
    StartIconFly(std::move(config));
}
void IconFlyHelper::PlayIconFlyingAnim(Vec2 source, Handle<UIObject> target, IconFlyConfig config) {
    // A position set beforehand is kept by OrganizeIconFlyConfig, which only fills in missing
    // ones.
    config.SourcePos = source;
    PlayIconFlyingAnim(nullptr, target, std::move(config));
}
void IconFlyHelper::PlayIconFlyingAnim(Handle<UIObject> source, Vec2 target, IconFlyConfig config) {
    // With no target object there is no centring either: this is where the icon's own position
    // ends up.
    config.TargetPos = target;
    PlayIconFlyingAnim(source, nullptr, std::move(config));
}
void IconFlyHelper::PlayIconFlyingAnim(Vec2 source, Vec2 target, IconFlyConfig config) {
    config.SourcePos = source;
    config.TargetPos = target;
    PlayIconFlyingAnim(nullptr, nullptr, std::move(config));
}

void IconFlyHelper::PlaySpecifyObjectFlyingAnim(Handle<UIObject> object, IconFlyConfig config) {
    if (!object) return;
    // The object moves within its own parent, so TargetPos has to be in that parent's coordinates,
    // not the root's. A SourcePos from the caller is replaced, and without a TargetPos the object
    // stays where it is.
    config.SourcePos = object->Position();
    if (!config.TargetPos) config.TargetPos = config.SourcePos;
    config.FlyCount = 1;
    FlyItself(object, std::make_shared<IconFlyConfig>(std::move(config))).Detach();
}

}  // namespace Game
