#pragma once

#include <string>

namespace Game {

// What plays the clips of its track in a way of its own, by their names.
class IPlaysTimelineClips {
public:
    virtual ~IPlaysTimelineClips() = default;
    virtual void PlayTimelineClip(const std::string& name) = 0;
};

}  // namespace Game
