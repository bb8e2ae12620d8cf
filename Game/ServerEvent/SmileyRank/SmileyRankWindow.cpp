/*
 * Adds the stamps and the teacher's words to the common ranking window. RankEventWindow drives it
 * through the overridden methods, while StampBar holds the gifts and tells whether one is waiting.
 * ShowWay() leaves behind _hasFallen, which Report() reads when ShowPlayers() chooses the text. A
 * finished event has its gifts taken in TellPrizeIsTaken(), and GoOn() shows them afterwards.
 */
#include "Game/ServerEvent/SmileyRank/SmileyRankWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/ServerEvent/Ranking/EventRankRow.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankHelpWindow.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankMessages.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"
#include "Game/ServerEvent/SmileyRank/StampBar.h"

namespace Game {

UI_CLASS(SmileyRankWindow);

// Tells the common row what its parts are called in this layout, and which box belongs to a place.
class SmileyRankItem : public EventRankRow {
public:
    SmileyRankItem()
        : EventRankRow({.Avatar = "LoaderAvatar", .Trophy = "LoaderRank", .Whose = "State"}, "LoaderBox",
                       "GraphChangeScoreEffect") {}
    Game::BoxRank BoxQuality() const override {
        // Places 1 to 3 take the box of the same number; from place 4 on all share Rank7.
        return Rank() <= 3 ? static_cast<Game::BoxRank>(Rank()) : BoxRank::Rank7;
    }
};
UI_CLASS(SmileyRankItem);

// The profile is kept a second time under its own type, because StampBar needs more than the base
// class knows.
SmileyRankWindow::SmileyRankWindow()
    : RankEventWindow(Profile<SmileyRankProfile>(),
                      {.Figure = "RoleInfo", .List = "ListRoles/List", .OwnRow = "CompSelfItem",
                       .TimeLeft = "LeftTime/Text", .Play = "BtnPlay", .Help = "BtnHelp", .Close = "BtnClose"}),
      _profile(Profile<SmileyRankProfile>()) {}

Task<> SmileyRankWindow::Initialize() {
    Panel()->Need<UIText>("Title/TextTitle")->SetVar("Des", StringUtils::GetLocalizedString("SMILEY_RANKS_TITLE")).ApplyVars();
    _stamps = Panel()->Need<StampBar>("RewardProgressBar");
    _stamps->Initialize(_profile);
    ToolkitUtils::CreateObjectToGGraph("Assets/Game/SmileyRank/Prefab/ChalkDust.prefab",
                                       Content()->Need<UIGraph>("Classroom/Dust"), 100)
        .Detach();
    // Comes last: ShowPlayers() and Report() use _stamps without a check, so it must be set before
    // the base class starts its work.
    return RankEventWindow::Initialize();
}

// The class, and what the teacher says to it. Who climbs steps forward, who falls behind waves.

void SmileyRankWindow::ShowWay(int placesUp) {
    _hasFallen = placesUp < 0;
    if (placesUp != 0) Root()->Transition(placesUp > 0 ? "StepForward" : "StepBack").Play();
}

void SmileyRankWindow::ShowPlayers(const std::vector<LeaderboardUserProfile>& players) {
    _stamps->Initialize(_profile);  // the pages came with the places
    auto self = std::ranges::find(players, LoginUtils::GetBackendId(), &LeaderboardUserProfile::UserId);
    const int rank = self == players.end() ? 0 : static_cast<int>(self - players.begin()) + 1;
    Root()->Need("Report/TextReport")
        ->SetText(StringUtils::GetLocalizedString(std::string("SMILEY_RANKS_REPORT_") + Report(rank)));
}

// The first match wins, so the order is the priority: a page waiting to be claimed matters more
// than having been passed. In a running event with neither, place 1 gives PHOTO, place 2 NEAR and
// place 4 GO. After the end only the place counts.
const char* SmileyRankWindow::Report(int rank) const {
    if (_profile->GetStatus() != ActivityStatus::IsActive) return rank == 1 ? "PHOTO" : "SECOND_ROW";
    if (_profile->Score == 0) return "START";
    if (_stamps->HaveWaitClaimReward()) return "PAGE";
    if (_hasFallen) return "PASSED";
    return rank == 1 ? "PHOTO" : rank <= 3 ? "NEAR" : "GO";
}

// Gifts taken earlier by TakeAll() are shown first, then those still waiting, one after the other.
// The loop relies on each claim ending that gift's waiting state. The guide is told only when no
// gift is left.
Task<> SmileyRankWindow::GoOn(bool) {
    co_await _stamps->ShowTaken();
    while (_stamps->HaveWaitClaimReward()) {
        co_await _stamps->CheckGetStageReward();
        // Lives to the end of this pass, so it spans the short pause between two gifts.
        TouchHold hold;
        co_await Seconds(0.1f);
    }
    TellGuide();
}

// The next event may begin from here on, and it has pages of its own.
void SmileyRankWindow::TellPrizeIsTaken() {
    // Before the message, while the gifts still belong to the event whose prize is being claimed.
    _stamps->TakeAll();
    Messages().DispatchMessage(MessageKey::SmileyRank_GetRankReward);
}

void SmileyRankWindow::Play() {
    Close();
    UIWindowHelper::OpenLevelSelectWindow();
}

void SmileyRankWindow::ShowHelp() {
    System().Open<SmileyRankHelpWindow>().Detach();
}

}  // namespace Game
