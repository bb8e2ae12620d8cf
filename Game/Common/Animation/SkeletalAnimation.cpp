/*
 * Plays the animations of the Skeleton on the same object and calls back when they end. A play by
 * name goes through Start, which swaps the waiting completion only after the player has accepted
 * the clip; the queue adds clips behind the current one without clearing anything. The skeleton is
 * looked up anew in each call, so the speed in _timeScale is the one thing kept here. PlayAndWait
 * is built on the same calls and polls them instead of using a completion.
 */
#include "Game/Common/Animation/SkeletalAnimation.h"

#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Resource/AssetsManager.h"

namespace Game {

REGISTER_CLASS(SkeletalAnimation);

Handle<Skeleton> SkeletalAnimation::SkeletonAnimation() const {
    return GetObject().Get<Skeleton>();
}

bool SkeletalAnimation::IsInitlized() const {
    Handle<Skeleton> skeleton = SkeletonAnimation();
    return skeleton && skeleton->Data;
}

void SkeletalAnimation::ReportMissing(std::string_view animClipName) const {
    Logger::Warn("播放动画错误:" + Name() + " has no animation " + std::string(animClipName), "Animation",
                 Colors::yellow);
}

// Playing comes before ClearComplete on purpose: an unknown name or an absent skeleton returns
// here with the earlier animation and its completion untouched, and the new completion is dropped.
std::optional<float> SkeletalAnimation::Start(std::string_view animClipName, bool isLoop, Callback complete) {
    Handle<Skeleton> skeleton = SkeletonAnimation();
    std::optional<float> length = skeleton ? skeleton->Play(animClipName, isLoop) : std::nullopt;
    if (!length) return length;
    ClearComplete();
    SetCompleteOnce(std::move(complete));
    return length;
}

// The callback sits in a shared holder, so copies of the listener empty the same one. It is taken
// out before it is called: a looping clip completes again and again, but finds nothing the second
// time. An empty callback adds no listener.
void SkeletalAnimation::SetCompleteOnce(Callback complete) {
    if (!complete) return;
    // The event copies its listeners when they change while it runs.
    auto waiting = std::make_shared<Callback>(std::move(complete));
    SkeletonAnimation()->Player().Completed().Add(this, [waiting] {
        if (Callback call = std::exchange(*waiting, nullptr)) call();
    });
}

float SkeletalAnimation::PlaySkeletonAnim(std::string_view animClipName, bool isLoop, Callback complete) {
    std::optional<float> length = Start(animClipName, isLoop, std::move(complete));
    // Putting _timeScale back is what ends a pause, as PauseAnimation sets only the player's speed
    // to 0. TryPlaySkeletonAnim leaves this step out.
    if (length)
        SkeletonAnimation()->Player().SetTimeScale(_timeScale);
    else
        ReportMissing(animClipName);
    return length.value_or(0);
}

float SkeletalAnimation::PlaySkeletonAnim(int animIndex, bool isLoop, Callback complete) {
    std::vector<std::string> names = Animations();
    // An index out of range gives 0 without a log entry, unlike an unknown name. With three
    // animations, 0 to 2 are valid.
    if (animIndex < 0 || animIndex >= static_cast<int>(names.size())) return 0;
    return PlaySkeletonAnim(names[static_cast<size_t>(animIndex)], isLoop, std::move(complete));
}

void SkeletalAnimation::PlaySkeletonAnim(std::string_view animClipName, bool isLoop, float timeScale,
                                         Callback complete) {
    SetTimeScale(timeScale);
    PlaySkeletonAnim(animClipName, isLoop, std::move(complete));
}

void SkeletalAnimation::PlaySkeletonAnim(std::string_view animClipName, bool isLoop, std::string_view nextClipName,
                                         bool isNextLoop, Callback complete) {
    // When the first clip is missing, the next one isn't queued. When only the next one is
    // missing, it is reported and the first plays on with its completion.
    if (!Start(animClipName, isLoop, std::move(complete))) return ReportMissing(animClipName);
    if (!SkeletonAnimation()->Queue(nextClipName, isNextLoop)) ReportMissing(nextClipName);
}

bool SkeletalAnimation::TryPlaySkeletonAnim(std::string_view animClipName, bool isLoop, Callback complete) {
    return Start(animClipName, isLoop, std::move(complete)).has_value();
}

void SkeletalAnimation::AddAnimationQueue(const std::vector<std::string>& animClipNames, bool isLoop,
                                          Callback complete) {
    for (size_t i = 0; i < animClipNames.size(); ++i) {
        bool isLast = i + 1 == animClipNames.size();
        Handle<Skeleton> skeleton = SkeletonAnimation();
        // Stops at the first name that can't be queued. The names before it stay in the queue,
        // none of them looping, and complete is dropped.
        if (!skeleton || !skeleton->Queue(animClipNames[i], isLast && isLoop)) return ReportMissing(animClipNames[i]);
    }
    SetCompleteOnce(std::move(complete));
}

void SkeletalAnimation::SetTimeScale(float scale) {
    _timeScale = scale;
    if (Handle<Skeleton> skeleton = SkeletonAnimation()) skeleton->Player().SetTimeScale(scale);
}
void SkeletalAnimation::PauseAnimation() {
    if (Handle<Skeleton> skeleton = SkeletonAnimation()) skeleton->Player().SetTimeScale(0);
}
void SkeletalAnimation::ClearComplete() {
    if (Handle<Skeleton> skeleton = SkeletonAnimation()) skeleton->Player().Completed().Clear();
}
void SkeletalAnimation::ClearTracks() {
    // Completions go first, so that none is left to be called by what clearing the player does.
    ClearComplete();
    if (Handle<Skeleton> skeleton = SkeletonAnimation()) skeleton->Player().Clear();
}

std::string SkeletalAnimation::PlayingAnimation() const {
    Handle<Skeleton> skeleton = SkeletonAnimation();
    return skeleton ? skeleton->Player().Playing() : "";
}
bool SkeletalAnimation::IsAtEnd() const {
    Handle<Skeleton> skeleton = SkeletonAnimation();
    // No skeleton counts as ended, so a loop that waits for the end doesn't wait for ever.
    return !skeleton || skeleton->Player().IsAtEnd();
}

std::vector<std::string> SkeletalAnimation::Animations() const {
    return IsInitlized() ? SkeletonAnimation()->Data->AnimationNames() : std::vector<std::string>{};
}
bool SkeletalAnimation::IsExistAnimation(std::string_view name) const {
    return IsInitlized() && SkeletonAnimation()->Data->FindAnimation(name);
}
float SkeletalAnimation::GetAnimationTime(std::string_view animClipName) const {
    return IsInitlized() ? SkeletonAnimation()->Data->Length(animClipName) : 0;
}
std::string SkeletalAnimation::GetDefaultWorkAnimationName() const {
    for (std::string& name : Animations())
        if (name.find("work") != std::string::npos) return name;
    return "";
}

void SkeletalAnimation::SetSortingLayer(int sortOrder, std::string_view layerName) {
    Handle<Skeleton> skeleton = SkeletonAnimation();
    skeleton->SortingLayer = SortingLayer::Named(layerName);
    skeleton->SortingOrder = sortOrder;
}
void SkeletalAnimation::SetFlipX(bool value) {
    SkeletonAnimation()->FlipX = value;
}
void SkeletalAnimation::SetFlipY(bool value) {
    SkeletonAnimation()->FlipY = value;
}

void SkeletalAnimation::SetColor(Color c) {
    if (Handle<Skeleton> skeleton = SkeletonAnimation()) skeleton->Tint = c;
}
void SkeletalAnimation::SetSkeletonAlpha(float a) {
    SetColor(SkeletonAnimation()->Tint.WithAlpha(a));
}
void SkeletalAnimation::SetColorWithSourceAlpha(float color) {
    // Held between 0 and 1, so 1.7 gives full brightness and 0.5 gives {0.5, 0.5, 0.5} with the
    // present alpha.
    color = Clamp01(color);
    SetColor({color, color, color, SkeletonAnimation()->Tint.A});
}
Tween SkeletalAnimation::DoSkeletonAlpha(float endValue, float duration, Callback complete) {
    // The tint is copied once at the start, and each step writes all of it with a new alpha. A
    // colour set while the tween runs is therefore overwritten by its next step.
    Color tint = SkeletonAnimation()->Tint;
    return Tween::FromTo<float>(this, tint.A, endValue, duration,
                                [this, tint](float now) { SetColor(tint.WithAlpha(now)); })
        .OnComplete(std::move(complete));
}

void SkeletalAnimation::SetEvent(Listener<const SkeletonEvent&> handler, bool isAdd) {
    // These listeners belong to another event than the completions, so ClearComplete doesn't
    // remove them.
    auto& triggered = SkeletonAnimation()->Player().Triggered();
    if (isAdd)
        triggered.Add(std::move(handler));
    else
        triggered.Remove(handler);
}

Task<> SkeletalAnimation::LoadSkeleton(std::string path) {
    auto data = co_await AssetsManager::Instance().LoadAssetAsync<SkeletonData>(path);
    if (!data) co_return;
    Handle<Skeleton> skeleton = SkeletonAnimation();
    // Reached only when the new data is there; a failed load keeps the old skeleton and its
    // completions. They are cleared here because they waited for animations of the old data, and
    // the skin goes back to "default" since the old skin's name may not exist in the new data.
    ClearComplete();
    skeleton->SetData(std::move(data));
    skeleton->Skin = "default";
}

Task<bool> PlayAndWait(Handle<SkeletalAnimation> skeleton, std::string animClipName) {
    // A length of 0 is taken as "not there", so an existing clip of zero length also answers false
    // at once.
    if (!skeleton || skeleton->PlaySkeletonAnim(animClipName, false) == 0) co_return false;
    auto isCurrent = [=] {
        return skeleton && skeleton->IsActiveAndEnabled() && skeleton->PlayingAnimation() == animClipName;
    };
    // isCurrent is asked first because it tests the handle, which can become empty between frames.
    // After the loop it tells the two endings apart: still current means the clip ran to its end,
    // otherwise it was interrupted.
    co_await While([=] { return isCurrent() && !skeleton->IsAtEnd(); });
    co_return isCurrent();
}

}  // namespace Game
