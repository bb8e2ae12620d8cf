// How the game plays its skeletons. It stands on the object that has the Skeleton; features never touch the skeleton's
// player themselves. A flow that goes on after an animation waits with PlayAndWait, which can't hang:
//
//     co_await PlayAndWait(_chest, "open");
//
// A completion given to a play is called once, when the animation ends, or has passed for the first time if it loops.
// The next play takes it away uncalled, together with every other one.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Animation/Skeleton.h"
#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Game/Engine.h"

namespace Game {

class SkeletalAnimation : public Component {
public:
    Handle<Skeleton> SkeletonAnimation() const;
    bool IsInitlized() const;  // its object has a skeleton with data

    // The length in seconds. An unknown name is logged and gives 0: what played goes on, and complete is never called.
    float PlaySkeletonAnim(std::string_view animClipName, bool isLoop, Callback complete = {});
    float PlaySkeletonAnim(int animIndex, bool isLoop, Callback complete = {});
    void PlaySkeletonAnim(std::string_view animClipName, bool isLoop, float timeScale, Callback complete = {});
    // Complete is called at the end of the first one.
    void PlaySkeletonAnim(std::string_view animClipName, bool isLoop, std::string_view nextClipName, bool isNextLoop,
                          Callback complete = {});
    // False, and no word about it, when there is no such animation. It keeps a pause.
    bool TryPlaySkeletonAnim(std::string_view animClipName, bool isLoop, Callback complete = {});
    // After what plays; only the last one loops.
    void AddAnimationQueue(const std::vector<std::string>& animClipNames, bool isLoop, Callback complete = {});

    void SetTimeScale(float scale);  // also for what is played later
    void PauseAnimation();           // until the next play by name, or SetTimeScale
    void ClearComplete();
    void ClearTracks();  // nothing plays, and it looks as it was made

    std::string PlayingAnimation() const;  // empty when none was played
    bool IsAtEnd() const;                  // nothing moves any more
    std::vector<std::string> Animations() const;
    bool IsExistAnimation(std::string_view name) const;
    bool CheckHaveAnim(std::string_view aniName) const { return IsExistAnimation(aniName); }
    float GetAnimationTime(std::string_view animClipName) const;  // 0 when there is none
    std::string GetDefaultWorkAnimationName() const;              // the first one with "work" in its name, or nothing

    void SetSortingLayer(int sortOrder, std::string_view layerName = "Default");
    void SetFlipX(bool value);
    void SetFlipY(bool value);
    void SetColor(Color c);
    void SetSkeletonAlpha(float a);
    void SetColorWithSourceAlpha(float color);  // a grey, 0 to 1
    Tween DoSkeletonAlpha(float endValue, float duration, Callback complete = {});

    void SetEvent(Listener<const SkeletonEvent&> handler, bool isAdd = true);  // events that are part of animations
    Task<> LoadSkeleton(std::string path);                                     // becomes another one

protected:
    virtual void ReportMissing(std::string_view animClipName) const;

private:
    std::optional<float> Start(std::string_view animClipName, bool isLoop, Callback complete);
    void SetCompleteOnce(Callback complete);
    float _timeScale = 1;

    CLASS(SkeletalAnimation, Component)
};

// Ends in the frame after the animation's end. It also ends, with false, when there is no such skeleton or animation,
// and when the skeleton goes, is hidden, or plays something else.
Task<bool> PlayAndWait(Handle<SkeletalAnimation> skeleton, std::string animClipName);

}  // namespace Game
