// How the camera goes from one thing of the home to the next.
#pragma once

#include "Engine/Core/Math.h"
#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

// Ends when it is there; a later glide takes its place.
Task<> GlideTo(Vec3 place);

// Looks at a thing from close by, where fingers don't move it. Afterwards it is back where it was.
class [[nodiscard]] CloseUp {
public:
    CloseUp(Vec3 place, float halfHeight);
    ~CloseUp();
    CloseUp(const CloseUp&) = delete;
    CloseUp& operator=(const CloseUp&) = delete;

private:
    Vec3 _place;
    float _size;
};

}  // namespace Game
