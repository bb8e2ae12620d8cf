/*
 * Counts living AudioPause objects; the first pauses the audio device, the last resumes it.
 */
#include "Engine/Audio/AudioPause.h"

#include "Engine/Audio/AudioDevice.h"

namespace Engine {

static int g_reasons = 0;

AudioPause::AudioPause() {
    if (g_reasons++ == 0) AudioDevice::SetPaused(true);
}
AudioPause::~AudioPause() {
    if (--g_reasons == 0) AudioDevice::SetPaused(false);
}

}  // namespace Engine
