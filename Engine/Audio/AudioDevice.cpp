#include "Engine/Audio/AudioDevice.h"

#include <SDL.h>

#include <string>

#include "Engine/Audio/Mixer.h"
#include "Engine/Core/Log.h"

namespace Engine {
namespace {

constexpr int Rate = 48000;
SDL_AudioDeviceID g_device = 0;

void Fill(void*, Uint8* bytes, int length) {
    Mixer::Get().Mix({reinterpret_cast<float*>(bytes), static_cast<size_t>(length) / sizeof(float)}, Rate);
}

}  // namespace

bool AudioDevice::Open() {
    if (g_device) return true;
    SDL_AudioSpec wanted{};
    wanted.freq = Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 512;
    wanted.callback = Fill;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
        g_device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
        if (!g_device) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    if (!g_device) {
        Log::Warn("There is no sound: " + std::string(SDL_GetError()), "Audio");
        return false;
    }
    SDL_PauseAudioDevice(g_device, 0);
    return true;
}

void AudioDevice::Close() {
    if (!g_device) return;
    SDL_CloseAudioDevice(g_device);
    g_device = 0;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void AudioDevice::SetPaused(bool paused) {
    if (g_device) SDL_PauseAudioDevice(g_device, paused);
}

bool AudioDevice::IsOpen() {
    return g_device != 0;
}

}  // namespace Engine
