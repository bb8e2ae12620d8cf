#include "Engine/Animation/Animated.h"

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"

namespace Engine {

// Whoever stops leaves a gap, so that the walk below bears every change; gaps are closed after it.
struct AnimationLoop {
    static inline auto& Moving = *new std::vector<Animated*>;

    static void Step() {
        auto seconds = static_cast<float>(Clock::DeltaTime());
        size_t count = Moving.size();  // who starts now moves from the next frame on
        for (size_t i = 0; i < count; ++i) {
            if (Moving[i]) Guarded("moving an animation", [&] { Moving[i]->Move(seconds); });
        }
        size_t kept = 0;
        for (Animated* animated : Moving) {
            if (!animated) continue;
            animated->_place = kept;
            Moving[kept++] = animated;
        }
        Moving.resize(kept);
    }
};

static PhaseHook g_step(Phase::Animation, AnimationLoop::Step);

void Animated::StartMoving() {
    if (_place != Nowhere) return;
    _place = AnimationLoop::Moving.size();
    AnimationLoop::Moving.push_back(this);
}

void Animated::StopMoving() {
    if (_place == Nowhere) return;
    AnimationLoop::Moving[_place] = nullptr;
    _place = Nowhere;
}

}  // namespace Engine
