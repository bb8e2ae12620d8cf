/*
 * Ties the champions' event to the rest of the game: its profile as an activity, its kind on the
 * server, and its main, preview and winners' windows. Two of these windows also come up by
 * themselves in town, each under a condition that asks the profile afresh.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Server/DataModels/RankEvent.h"
#include "Game/Server/EventKind.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankPreviewWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankTopWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankWindow.h"

namespace Game {

REGISTER(GameActivity{[] { return Profile<ChampionRankProfile>(); }});
REGISTER(EventKind::Of<ChampionRankProfile, RankEventConfig>());
REGISTER(EventWindow::Of<ChampionRankProfile>(OpenWindow<ChampionRankWindow>));
REGISTER(EventWindow::Of<ChampionRankProfile>(OpenWindow<ChampionRankPreviewWindow>, EventWindow::Preview));
REGISTER(EventWindow::Of<ChampionRankProfile>(OpenWindow<ChampionRankTopWindow>, EventWindow::RankTop));

// Comes up while the player has yet to join and AutoOpenWindow is on. The last function clears the
// flag that the first one asks for, so the condition fails from then on in this run.
REGISTER(TownPopup::When<ChampionRankPreviewWindow>(
    [] {
        Handle<ChampionRankProfile> event = Profile<ChampionRankProfile>();
        return event->IsAssetExists() && event->CanAutoOpenWindow() && event->CheckNeedAutoShowPreviewWindow;
    },
    TownPopup::Events, [] { Profile<ChampionRankProfile>()->CheckNeedAutoShowPreviewWindow = false; }));
// On the way back from one of its levels
REGISTER(TownPopup::When<ChampionRankWindow>(
             [] {
                 // The flag asked for here is set when a champions' level starts. SetShown clears
                 // it, or the condition would hold again after the window was shown.
                 Handle<ChampionRankProfile> event = Profile<ChampionRankProfile>();
                 return event->IsAssetExists() && event->CanAutoOpenMainWindow();
             },
             TownPopup::Events, [] { Profile<ChampionRankProfile>()->SetShown(); })
             .Owed());

}  // namespace Game
