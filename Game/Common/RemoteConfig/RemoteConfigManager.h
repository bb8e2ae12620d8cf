// Rules of the running game that its makers switch from afar. The values come from the address that the setting
// RemoteConfig names, asked anew on the way to another scene, else from those that were delivered with the game
// (Assets/Game/Common/RemoteConfig.json). To try some out: ./play --setting RemoteConfig=file:///tmp/values.json
#pragma once

#include <map>
#include <string>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Handle.h"
#include "Engine/Core/Task.h"
#include "Engine/Data/Json.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Game {

// The moments that are counted.
ENUM(RemoteTrigger, GameStart, ReturnMainScene, MissionCompletion, MissionFailed)

class RemoteConfigManager : public Object, public Singleton<RemoteConfigManager> {
public:
    Task<> Initialize();  // at the boot, which doesn't wait for the values
    void Trigger(RemoteTrigger moment);
    void ApplyRemoteSettings(const Json& values);

private:
    struct Key {
        int Every = 0;  // 0: each time
        Json Value;
    };
    Task<> FetchRemoteConfig();
    void Apply(const std::string& name, const Json& value);

    std::map<RemoteTrigger, int> _eventTriggerCount;  // in this run
    std::map<RemoteTrigger, std::map<std::string, Key>> _eventTriggers;
    bool _isInitialized = false, _isFetching = false, _hasStarted = false;
    double _askAgainAt = 0;  // unscaled time
};

}  // namespace Game
