/*
 * Shows the winners through RankTopWindow, with Marlo added at the side, and tells the profile by
 * message that they were shown.
 */
#include "Game/ServerEvent/ChampionRank/ChampionRankTopWindow.h"

#include <algorithm>

#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankHelpWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankMessages.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"

namespace Game {

UI_CLASS(ChampionRankTopWindow);
UI_CLASS(ChampionRankHelpWindow);

ChampionRankTopWindow::ChampionRankTopWindow()
    : RankTopWindow(Profile<ChampionRankProfile>(), "Assets/Game/ChampionRank/Prefab/") {}

// Marlo watches from the side, unless he is among the winners.
Task<> ChampionRankTopWindow::Initialize() {
    co_await RankTopWindow::Initialize();
    const auto players = co_await Profile<ChampionRankProfile>()->GetRankDatas();
    auto marlo = std::ranges::find(players, "neighbour-Marlo", &LeaderboardUserProfile::UserId);
    // Places count from 0, so 3 is the fourth. The test for the end is needed with fewer than
    // three players: with two and no Marlo, the distance is only 2.
    Content()->Need("Root/Silent")->SetVisible(marlo - players.begin() >= 3 || marlo == players.end());
}

// ChampionRankProfile answers this with its ShowTopWindow.
void ChampionRankTopWindow::TellShown() {
    Messages().DispatchMessage(MessageKey::ChampionRank_ShowTopWindow);
}

}  // namespace Game
