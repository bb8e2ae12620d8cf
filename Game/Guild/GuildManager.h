// The player's guild as the game server last described it.
#pragma once

#include <memory>

#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"
#include "Game/Guild/Event/GuildEventController.h"

namespace Game {

class GuildManager : public Singleton<GuildManager> {
public:
    std::shared_ptr<GuildEventController> EventController;  // none until a guild event was looked at

    bool GuildInfoNeedRefresh = false;  // what the windows show is old

    // Asks the server. Without a network failureAction may be called twice.
    void GetPlayerGuildData(Callback successAction = {}, Callback failureAction = {});
    bool PlayerHasGuild() const;
    void AddGuildExperience(int expValue, Callback successAction = {}, Callback failureAction = {});
};

}  // namespace Game
