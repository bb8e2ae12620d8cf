// Notices that the game's makers show to the players at the start.
#pragma once

#include <string>
#include <vector>

#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

ENUM(AnnouncementTypes, Normal, Update)

// Versions of the game that are asked to update: those below the first one; below the second one nobody can play
// on.
struct UpdateAnnouncementConfig {
    std::string MaxClientVersion;
    std::string MinClientVersion;
    RECORD(UpdateAnnouncementConfig, MaxClientVersion, MinClientVersion)
};

struct Announcement {
    int AnnId = 0;
    AnnouncementTypes Type = AnnouncementTypes::Normal;
    UpdateAnnouncementConfig Config;
    bool AutoTranslate = false;
    int Priority = 0;  // the lowest is shown first
    std::string Body;
    RECORD(Announcement, AnnId, Type, Config, AutoTranslate, Priority, Body)
};

// Lang is the game's language here, not the device's.
struct GetAnnouncementRequest : ClientRequest {
    RECORD_FROM(GetAnnouncementRequest, ClientRequest)
};

struct GetAnnouncementResult {
    std::vector<Announcement> Announcements;
    RECORD(GetAnnouncementResult, Announcements)
};

namespace ServerHttpApi {
inline constexpr ServerQuestion<GetAnnouncementRequest, GetAnnouncementResult> GetAnnouncements{
    "/announcement/GetAnnouncements"};
}  // namespace ServerHttpApi

}  // namespace Game
