// Whether the game has a window among others and real keys: not so on phones, and in a browser nobody can tell.
#pragma once

#include "Engine/Platform/Device.h"

namespace Engine {

inline bool IsOnDesktop() {
    return Device::Current().PlatformName == "Linux";
}

}  // namespace Engine
