#include "Game/Common/CommonRewardUI/IconFlyHelper.h"

#include <algorithm>
#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/Prop/ItemEntry.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/UI/GLoaderExtensions.h"
#include "Game/Common/UI/UITouchController.h"

namespace Game {
namespace {

std::string IconOf(const Value& data) {
    if (const int* id = data.As<int>()) return ItemEntry::IconUrlOf(*id);
    if (const Reward* reward = data.As<Reward>()) return reward->ImageUrl();
    return data.Or(std::string());
}

void TakeFrom(const Handle<UIObject>& object, IconFlyConfig& config) {
    if (!object) return;
    if (config.IconData.IsEmpty() && !object->Icon().empty()) config.IconData = object->Icon();
    if (!config.FlyObjSize) config.FlyObjSize = object->ActualSize();
}

void Call(const Callback& callback) {
    if (callback) callback();
}

Task<> FlyOne(std::shared_ptr<const IconFlyConfig> config, int index) {
    Handle<UILoader> icon = new UILoader;
    icon->SetFit(UIFit::Inside);
    icon->SetTouchable(false);
    icon->SetSize(*config->FlyObjSize);
    icon->SetPosition(*config->SourcePos);
    UIRoot::Get().Add(icon);
    GLoaderExtensions::SetUrlAsync(icon, IconOf(config->IconData)).Detach();

    Vec2 from = *config->SourcePos, to = *config->TargetPos;
    std::vector<Vec3> points{from, to};
    if (config->IsCurveMovement)
        points.insert(points.begin() + 1, from + (to - from) * config->Midpoint + config->MidpointOffsetPos);
    auto path = std::make_shared<SmoothPath>(std::move(points));
    Tween::FromTo<float>(icon.Life(), 0, 1, config->FlyTime, [icon, path](float way) {
        icon->SetPosition(path->At(way).XY());
    }).SetEase(config->TweenMoveType);
    Tween::FromTo<float>(icon.Life(), 1, config->TweenToScale, config->FlyTime, [icon](float scale) {
        icon->SetScale(scale);
    }).SetEase(Ease::Linear);

    // What the landing means must not depend on a picture that a scene change may have taken away.
    co_await Seconds(config->FlyTime);
    if (icon) icon->Dispose();
    Call(config->EveryFlightEndCallBack);
    if (index == 0) Call(config->FirstFlightEndCallBack);
    if (index + 1 == config->FlyCount) Call(config->LastFlightEndCallBack);
}

Task<> FlyAll(std::shared_ptr<const IconFlyConfig> config) {
    TouchHold hold;
    Task<> last;
    for (int i = 0; i < config->FlyCount; ++i) {
        if (i > 0) co_await Seconds(config->FlyInterval);
        last = FlyOne(config, i);
    }
    co_await last;
}

void Start(IconFlyConfig config) {
    config.FlyCount = std::clamp(config.FlyCount, 1, 10);
    if (!config.FlyObjSize) config.FlyObjSize = IconFlySharedConsts::DefaultFlyObjSize;
    FlyAll(std::make_shared<const IconFlyConfig>(std::move(config))).Detach();
}

}  // namespace

void IconFlyHelper::PlayIconFlyingAnim(Handle<UIObject> source, Handle<UIObject> target, IconFlyConfig config) {
    if (source && !config.SourcePos) config.SourcePos = source->ToRoot(Vec2{});
    if (target && !config.TargetPos) config.TargetPos = target->ToRoot(Vec2{});
    TakeFrom(source, config);
    TakeFrom(target, config);
    if (!config.FlyObjSize) config.FlyObjSize = IconFlySharedConsts::DefaultFlyObjSize;
    if (!config.TargetPos) config.TargetPos = config.SourcePos.value_or(Vec2{});
    if (!config.SourcePos) config.SourcePos = config.TargetPos;
    if (target) *config.TargetPos -= (*config.FlyObjSize * config.TweenToScale - target->ActualSize()) / 2;
    Start(std::move(config));
}

void IconFlyHelper::PlayIconFlyingAnim(Vec2 source, Vec2 target, IconFlyConfig config) {
    config.SourcePos = source;
    config.TargetPos = target;
    Start(std::move(config));
}

}  // namespace Game
