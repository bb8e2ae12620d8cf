/*
 * Asks the server for a board of guilds and puts it in order before handing it on; a failed
 * request gives nullopt, not an empty board.
 */
#include "Game/Guild/GuildRankController.h"

#include <algorithm>

#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildServer.h"

namespace Game::GuildRankController {

static constexpr int Listed = 100;

static Task<std::optional<Board>> Ranked(std::string countryCode) {
    auto answer = co_await GuildServer::Ask(
        ServerHttpApi::GetTeamLeaderboard,
        {.TeamId = GuildManager::Instance().TeamId(), .Limit = Listed, .CountryCode = countryCode});
    if (!answer) co_return std::nullopt;
    Board board = answer->Leaderboard;
    ReSortRank(board);
    co_return board;
}

Task<std::optional<Board>> GetGuildRankInGlobal() {
    return Ranked({});
}
Task<std::optional<Board>> GetGuildRankInLocal() {
    const auto& guild = GuildManager::Instance().GuildMainCache;
    // Without a known guild the code is empty, which asks the same as the global board.
    return Ranked(guild && guild->MyTeamInfo ? guild->MyTeamInfo->CountryCode : "");
}

void ReSortRank(Board& board) {
    const int own = GuildManager::Instance().TeamId();
    // At equal Activity the own guild goes first; the others keep the server's order, because the
    // sort is stable.
    std::ranges::stable_sort(board, [own](const TeamBasicProfile& a, const TeamBasicProfile& b) {
        return a.Activity != b.Activity ? a.Activity > b.Activity : a.TeamId == own && b.TeamId != own;
    });
    if (board.size() <= Listed) return;
    const auto end = board.begin() + Listed;
    // With 101 guilds and the own one at place 40, the last is cut; with the own one at 101, all
    // stay.
    if (std::ranges::find(board.begin(), end, own, &TeamBasicProfile::TeamId) != end) board.erase(end, board.end());
}

}  // namespace Game::GuildRankController
