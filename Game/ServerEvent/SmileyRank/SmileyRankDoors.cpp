/*
 * Hooks the smiley ranking into the rest of the game by registration: its activity, its windows,
 * the popups in town and the red badge. The windows share one SmileyRankProfile, and the
 * conditions here read their answers from it.
 */
#include <algorithm>

#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Server/DataModels/RankEvent.h"
#include "Game/Server/EventKind.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankPreviewWindow.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankTopWindow.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankWindow.h"

namespace Game {

REGISTER(GameActivity{[] { return Handle<LeaderBoardActivity>(Profile<SmileyRankProfile>()); }});
REGISTER(EventKind::Of<SmileyRankProfile, RankEventConfig>());
REGISTER(EventWindow::Of<SmileyRankProfile>(OpenWindow<SmileyRankWindow>));
REGISTER(EventWindow::Of<SmileyRankProfile>(OpenWindow<SmileyRankPreviewWindow>, EventWindow::Preview));
REGISTER(EventWindow::Of<SmileyRankProfile>(OpenWindow<SmileyRankTopWindow>, EventWindow::RankTop));

// The last function lowers the flag that the condition reads, so the preview comes up by itself
// once in a run at most.
REGISTER(TownPopup::When<SmileyRankPreviewWindow>(
    [] {
        Handle<SmileyRankProfile> event = Profile<SmileyRankProfile>();
        return event->IsAssetExists() && event->CanAutoOpenWindow() && event->CheckAutoOpenPreviewWindow;
    },
    TownPopup::Events, [] { Profile<SmileyRankProfile>()->CheckAutoOpenPreviewWindow = false; }));
// The question itself has an effect: CanAutoOpenMainWindow() stores score and place whenever it
// compares them and answers no. After a yes they stay as they were until RememberStanding() is
// called here.
REGISTER(TownPopup::When<SmileyRankWindow>(
    [] {
        Handle<SmileyRankProfile> event = Profile<SmileyRankProfile>();
        return event->IsAssetExists() && event->CanAutoOpenMainWindow();
    },
    TownPopup::Events, [] { Profile<SmileyRankProfile>()->RememberStanding(); }));

void GoToManager::GoToSmileyRank() {
    Profile<SmileyRankProfile>()->IsJoined ? OpenWindow<SmileyRankWindow>() : OpenWindow<SmileyRankPreviewWindow>();
}

// With 25 points, requirements of 10, 20 and 30 and stage 1 claimed, stage 2 pays: 20 is reached
// and 2 is above 1. The badge names the subject that TakeStageReward() notifies after a claim.
static bool DoesStagePay() {
    Handle<SmileyRankProfile> rank = Profile<SmileyRankProfile>();
    return std::any_of(rank->StageRewards.begin(), rank->StageRewards.end(), [&](const StageReward& stage) {
        return stage.Requirement <= rank->Score && stage.Stage > rank->StageRewardsClaimed;
    });
}
REGISTER(Badge{RedPointEventType::SmileyRank, {SubjectType::ENET_SmileyRankCanGetStateReward}, DoesStagePay});

}  // namespace Game
