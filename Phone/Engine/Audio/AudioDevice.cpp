// The browser plays on a thread of its own and asks for more whenever its supply gets short.
#include "Engine/Audio/AudioDevice.h"

#include <vector>

#include "Engine/Audio/Mixer.h"
#include "Phone/Engine/Platform/Page.h"

namespace Engine {
namespace {
bool g_isOpen = false, g_isPaused = false;
}

bool AudioDevice::Open() {
    return g_isOpen = true;
}
void AudioDevice::Close() {
    g_isOpen = false;
}
void AudioDevice::SetPaused(bool paused) {
    g_isPaused = paused;
}
bool AudioDevice::IsOpen() {
    return g_isOpen;
}

}  // namespace Engine

FOR_PAGE(sound) const float* MixSound(int frames, int rate) {
    static std::vector<float> stereo;
    stereo.assign(static_cast<size_t>(frames) * 2, 0);
    if (Engine::g_isOpen && !Engine::g_isPaused) Engine::Mixer::Get().Mix(stereo, rate);
    return stereo.data();
}
