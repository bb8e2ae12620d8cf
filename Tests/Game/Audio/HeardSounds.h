// The game's own sound channels in a running game, and what is to be heard of effects.
#pragma once

#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Resource/AssetsManager.h"

namespace Game {

class HeardSounds {
public:
    HeardSounds() {
        auto loading = AssetsManager::Instance().LoadAndInstanceAsync("Assets/Game/Audio/Channels.txt");
        while (!loading.IsDone()) Frame::Step(0.05);
        _channels = loading.await_resume();
        _channels->KeepAlive();
        while (!SEManager::IsPlaced()) Frame::Step(0.05);
    }
    ~HeardSounds() { _channels->Destroy(); }
    HeardSounds(const HeardSounds&) = delete;
    HeardSounds& operator=(const HeardSounds&) = delete;

    bool Has(const char* name) const {
        const auto names = SEManager::Instance()->GetCurrentAudioNames();
        return std::ranges::count(names, name) > 0;
    }

private:
    Handle<SceneObject> _channels;
};

}  // namespace Game
