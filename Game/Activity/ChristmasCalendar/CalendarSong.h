// The season's music, to which each lit window adds a voice. A new one comes in when the tune begins again, so that all
// keep together.
#pragma once

#include <array>
#include <memory>

#include "Engine/Audio/AudioClip.h"
#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

class CalendarSong : public Object {
public:
    static constexpr int Voices = 14;

    Task<> Play();
    ~CalendarSong() override;

private:
    static bool HasVoice(int day);  // lit on either side
    std::array<std::shared_ptr<Engine::AudioClip>, Voices> _voices;
};

}  // namespace Game
