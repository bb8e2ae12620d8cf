// Rules of the running game that its makers can switch from afar.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Game {

class RemoteConfigManager : public Singleton<RemoteConfigManager> {
public:
    Task<> Initialize();  // once, at the boot
};

}  // namespace Game
