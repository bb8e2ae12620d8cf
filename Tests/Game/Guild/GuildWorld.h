// A player whose guild's lobby has answered.
#pragma once

#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {

class GuildWorld : public EconomyWorld {
protected:
    static constexpr const char* Me = "me";

    // The player's id is set before joining, and guild 12 at level 1 is what tests start from.
    GuildWorld() {
        Profile<PlayerProfile>()->BackendId = Me;
        Join(12, 1);
    }
    // Puts a new cache in place of the old one, with a lobby that has only an id and a level set.
    // The profile is told last; an id other than the one before also resets the tournament there.
    void Join(int team, int level) {
        TeamLobby lobby;
        lobby.TeamProfile.TeamId = team;
        lobby.TeamProfile.Lv = level;
        GuildManager::Instance().GuildMainCache = std::make_shared<GuildDataCache>(GetTeamLobbyResult{lobby, {}, {}});
        Guild()->SetTeamId(team);
    }
    Handle<GuildInformationProfile> Guild() { return Profile<GuildInformationProfile>(); }
};

}  // namespace Game
