#include "Engine/Animation/Animator.h"

#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Animation/Skeleton.h"
#include "Engine/Core/Log.h"

namespace Engine {

REGISTER_CLASS(Animator);

void Animator::SetInteger(std::string_view parameter, int value) {
    if (parameter != Parameter) {
        Log::Warn("The animator of " + Name() + " has no parameter " + std::string(parameter), "Animation");
        return;
    }
    if (value == Value && _begun) return;
    Value = value;
    if (IsActiveAndEnabled()) Enter();
}

void Animator::SetSpeed(float speed) {
    Speed = speed;
    for (const AnimatorState& state : States)
        if (state.Value == Value) ApplySpeed(state.Speed);
}

void Animator::ApplySpeed(float stateSpeed) {
    if (auto clips = GetObject().Get<ClipPlayer>()) clips->SetSpeed(Speed * stateSpeed);
    if (auto skeleton = GetObject().Get<Skeleton>()) skeleton->Player().SetTimeScale(Speed * stateSpeed);
}

void Animator::Enter() {
    _begun = true;
    for (const AnimatorState& state : States) {
        if (state.Value != Value) continue;
        auto clips = GetObject().Get<ClipPlayer>();
        auto skeleton = GetObject().Get<Skeleton>();
        Clip* clip = clips ? clips->Find(state.Play) : nullptr;
        if (clip) {
            clip->Loop = state.Loop;
            clips->Play(state.Play);
        } else if (!skeleton || !skeleton->Play(state.Play, state.Loop)) {
            Log::Warn("The animator of " + Name() + " finds nothing to play as " + state.Play, "Animation");
        }
        ApplySpeed(state.Speed);
        return;
    }
}

}  // namespace Engine
