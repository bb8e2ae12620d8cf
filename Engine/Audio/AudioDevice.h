// The loudspeaker. The application opens it once. Until then, and on machines without one, sounds pass silently.
#pragma once

namespace Engine::AudioDevice {

bool Open();  // false, and a warning, when there is none
void Close();
bool IsOpen();
void SetPaused(bool paused);  // all sounds stop where they are, and go on from there

}  // namespace Engine::AudioDevice
