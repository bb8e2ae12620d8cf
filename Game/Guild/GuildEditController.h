// A guild that its leader changes, or that the player is about to found: what can be chosen, and the way to the server.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

struct GuildLogo;
struct GuildShape;
struct TeamEmblem;
struct TeamProfile;

class GuildEditController {
public:
    std::shared_ptr<TeamProfile> EditGuild;  // a copy; the guild itself changes when the server has agreed
    bool HasGuild = false;                   // else a new one is founded

    void GetGuildDataFromCache();
    Task<bool> SubmitGuildEditData() const;  // takes the gems that founding costs, once it is done

    // As the editor shows them; the colours stand in GuildConfig.
    static std::vector<GuildShape> Shapes();
    static std::vector<GuildLogo> Logos();
    static TeamEmblem RandomGuildLogo();
    static std::string RandomGuildName();
    static int GetPlayerMaxStars();  // the highest level that the player may demand of members
};

}  // namespace Game
