// What is to be heard at a place of the kitchen: fingers, work, and food that is done. Lists have a sound for each
// level of the device; the last one serves all further levels.
#pragma once

#include <vector>

#include "Game/Audio/SEManager.h"

namespace Game {

class PlaceSounds {
public:
    TapContainerSound _touchSound = TapContainerSound::None;
    std::vector<DeviceWorkingSound> _workSounds;
    bool _isLoop = false;  // the work is heard until it is done
    bool _isNotFade = false;
    DeviceCompleteSound _completeSound = DeviceCompleteSound::None;
    float _completePitch = 1;                      // so that one hears which device it was
    std::vector<DeviceCookedSound> _cookedSounds;  // as long as finished food lies there

    void Touch() const;
    void Work(int level);
    void Done(int level);
    void Stop();

private:
    SoundLoop _playing;

public:
    RECORD(PlaceSounds, _touchSound, _workSounds, _isLoop, _isNotFade, _completeSound, _completePitch, _cookedSounds)
};

}  // namespace Game
