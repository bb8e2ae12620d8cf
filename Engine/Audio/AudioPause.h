// One reason why nothing is to be heard, such as an advert or another application in front. Sounds stand still until the
// last reason has gone, and go on from there.
#pragma once

namespace Engine {

class AudioPause {
public:
    AudioPause();
    ~AudioPause();
    AudioPause(const AudioPause&) = delete;
    AudioPause& operator=(const AudioPause&) = delete;
};

}  // namespace Engine
