// The base of components that move by themselves: skeletons, clips, particles. Between StartMoving and StopMoving, Move
// is called once a frame, after updates, tasks and tweens and before late updates, on scaled time.
#pragma once

#include <cstddef>

namespace Engine {

class Animated {
public:
    Animated() = default;
    Animated(const Animated&) = delete;
    Animated& operator=(const Animated&) = delete;

protected:
    virtual ~Animated() { StopMoving(); }
    virtual void Move(float seconds) = 0;
    void StartMoving();
    void StopMoving();

private:
    friend struct AnimationLoop;
    static constexpr size_t Nowhere = ~size_t{0};
    size_t _place = Nowhere;
};

}  // namespace Engine
