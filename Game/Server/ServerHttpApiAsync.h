// The game server's operations as tasks. One that fails is logged and gives nothing.
#pragma once

#include <optional>

#include "Engine/Core/Task.h"
#include "Game/Server/DataModels/Announcement.h"

namespace Game::ServerHttpApiAsync {

Task<std::optional<GetAnnouncementResult>> GetAnnouncementsAsync(GetAnnouncementRequest request);

}  // namespace Game::ServerHttpApiAsync
