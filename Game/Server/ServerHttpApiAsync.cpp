/*
 * Passes the call's name to NotBuilt; if that returns, the answer is nullopt, without any
 * announcement.
 */
#include "Game/Server/ServerHttpApiAsync.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

Task<std::optional<GetAnnouncementResult>> ServerHttpApiAsync::GetAnnouncementsAsync(GetAnnouncementRequest) {
    NotBuilt("ServerHttpApiAsync::GetAnnouncementsAsync");
    co_return std::nullopt;
}

}  // namespace Game
