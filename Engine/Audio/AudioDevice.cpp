/*
 * Opens the default sound output through SDL and lets the mixer fill its buffers. SDL calls Fill
 * on an audio thread of its own, apart from the frames. When the device is removed, NoticeLoss
 * only raises a flag; the hook in the Queue phase then closes the device and tries to open it
 * again, at most once a second.
 */
#include "Engine/Audio/AudioDevice.h"

#include <SDL.h>

#include <atomic>
#include <string>

#include "Engine/Audio/Mixer.h"
#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"

namespace Engine {
namespace {

constexpr int Rate = 48000;
constexpr double SecondsBetweenTries = 1;
SDL_AudioDeviceID g_device = 0;
bool g_isPaused = false;
// Atomic because SDL may call an event watch on another thread.
std::atomic<bool> g_isLost = false;  // its server has ended, and may come back
double g_nextTry = 0;

void Fill(void*, Uint8* bytes, int length) {
    Mixer::Get().Mix({reinterpret_cast<float*>(bytes), static_cast<size_t>(length) / sizeof(float)}, Rate);
}

int NoticeLoss(void*, SDL_Event* event) {
    if (event->type == SDL_AUDIODEVICEREMOVED && !event->adevice.iscapture && event->adevice.which == g_device)
        g_isLost = true;
    return 0;
}

bool Start() {
    SDL_AudioSpec wanted{};
    wanted.freq = Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    // In frames: the mixer is called for about 10.7 milliseconds at a time.
    wanted.samples = 512;
    wanted.callback = Fill;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    // The last 0 allows SDL no deviation from the wanted format, so Fill can count on stereo
    // floats at this rate.
    g_device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!g_device) {
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }
    // SDL opens devices paused. This starts the sound, or keeps a pause that was set before the
    // device was opened or lost.
    SDL_PauseAudioDevice(g_device, g_isPaused);
    return true;
}

void Stop() {
    if (!g_device) return;
    SDL_CloseAudioDevice(g_device);
    g_device = 0;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

const PhaseHook g_comeBack(Phase::Queue, [] {
    if (!g_isLost || Clock::UnscaledTime() < g_nextTry) return;
    g_nextTry = Clock::UnscaledTime() + SecondsBetweenTries;
    Stop();
    // A failed try leaves the flag up, so the next one follows a second later.
    g_isLost = !Start();
    if (!g_isLost) Log::Info("There is sound again", "Audio");
});

}  // namespace

bool AudioDevice::Open() {
    if (g_device) return true;
    if (!Start()) {
        Log::Warn("There is no sound: " + std::string(SDL_GetError()), "Audio");
        return false;
    }
    // Another way to the loudspeaker would keep the server from it when it comes back.
    SDL_SetHint(SDL_HINT_AUDIODRIVER, SDL_GetCurrentAudioDriver());
    SDL_AddEventWatch(NoticeLoss, nullptr);
    return true;
}

void AudioDevice::Close() {
    // The watch goes first, so that no removal raises the flag again after it was cleared.
    SDL_DelEventWatch(NoticeLoss, nullptr);
    g_isLost = false;
    Stop();
}

void AudioDevice::SetPaused(bool paused) {
    g_isPaused = paused;
    if (g_device) SDL_PauseAudioDevice(g_device, paused);
}

bool AudioDevice::IsOpen() {
    return g_device != 0;
}

}  // namespace Engine
