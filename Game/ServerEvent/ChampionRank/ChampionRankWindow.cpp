/*
 * Fills the event's main window; RankEventWindow drives it through the overridden methods.
 * Initialize shows the fires as the player last saw them, and GoOn then lights the one for a new
 * win. ShowPlayers presents the leader and picks Marlo's words by the player's own place. Taking
 * the prize is left to the profile by message, and Play asks the profile for the level to offer.
 */
#include "Game/ServerEvent/ChampionRank/ChampionRankWindow.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelType.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankHelpWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankMessages.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"

namespace Game {

UI_CLASS(ChampionRankWindow);

ChampionRankWindow::ChampionRankWindow()
    : RankEventWindow(Profile<ChampionRankProfile>(),
                      {.Figure = "RolePlatform", .List = "RankList/RankList", .OwnRow = "SelfRankItem",
                       .TimeLeft = "TimerText", .Play = "StartButton", .Help = "HelpButton", .Close = "CloseButton"}),
      _championProfile(Profile<ChampionRankProfile>()) {}

Task<> ChampionRankWindow::Initialize() {
    // With 3 wins seen and 4 won, three fires burn at first and GoOn lights the fourth. A negative
    // number seen means nothing is left to light, and min keeps the fires from showing more wins
    // than there are.
    const int wins = _championProfile->Score, seen = _championProfile->CurrentDisplayScore;
    _winsShown = seen < 0 ? wins : std::min(seen, wins);
    ShowFires(_winsShown);
    Panel()->Need("StartButton")
        ->SetText(StringUtils::GetLocalizedString("LEVEL_TITLE", _championProfile->PassedLevelCount() + 1));
    // BlowHorn may loop without end, so it is detached; waiting for it would hold up the rest of
    // the window.
    BlowHorn().Detach();
    return RankEventWindow::Initialize();
}

// Marlo can't keep quiet.
Task<> ChampionRankWindow::BlowHorn() {
    auto object = co_await ToolkitUtils::CreateObjectToGGraph("Assets/Game/ChampionRank/Prefab/Horn.prefab",
                                                              Panel()->Need<UIGraph>("Horn"), 100);
    // Without the object or its animation the handle is empty and the loop doesn't start.
    auto horn = object ? object->GetInChildren<SkeletalAnimation>(true) : nullptr;
    while (horn) {
        horn->PlaySkeletonAnim("idle", false, "lock", true);
        co_await Seconds(Random::Shared().Range(3.0f, 6.0f));
    }
}

// Fires. Each win of a round lights one; the fifth pot boils over, and all begins anew

void ChampionRankWindow::ShowFires(int wins) {
    // Seven wins leave 7 % 5 = 2: pots 1 and 2 are lit, pot 3 is next, 4 and 5 are cold. Five wins
    // leave 0, so only the first pot is marked as next.
    const int lit = wins % ChampionRankProfile::LevelsInRound;
    for (int pot = 0; pot < ChampionRankProfile::LevelsInRound; ++pot)
        Root()->Need<UIComponent>(Format("Fires/Pot{0}", pot + 1))
            ->SelectPage("State", pot < lit ? "Lit" : pot == lit ? "Next" : "Cold");
}

// Plays the fire of the latest win alone, even if several are new; ShowFires at the end sets the
// other pots right.
Task<> ChampionRankWindow::LightFire(int wins) {
    // Taking one off before the remainder keeps the fifth win at pot 5, where 5 % 5 would name a
    // pot 0. The sixth gives 5 % 5 + 1 = 1. It needs at least one win.
    const int pot = (wins - 1) % ChampionRankProfile::LevelsInRound + 1;
    auto last = Root()->Need<UIComponent>(Format("Fires/Pot{0}", pot));
    last->SelectPage("State", "Lit");
    co_await last->Transition("Light").PlayToEnd();
    if (pot == ChampionRankProfile::LevelsInRound) {
        // Detached, so that the sparks start along with the transition below instead of before it.
        ToolkitUtils::CreateObjectToGGraph("Assets/Game/ChampionRank/Prefab/BoilOver.prefab",
                                           last->Need<UIGraph>("Sparks"), 100)
            .Detach();
        co_await last->Transition("BoilOver").PlayToEnd();
    }
    // After a fifth win this clears all the pots, so it has to wait until the boiling over has
    // ended.
    ShowFires(wins);
}

// Who leads, and what Marlo says to it

void ChampionRankWindow::ShowPlayers(const std::vector<LeaderboardUserProfile>& players) {
    // Without players there is no leader to show, and front() must not be called on an empty list.
    if (players.empty()) return;
    const ActivityStatus status = _championProfile->GetStatus();
    // The leader gets a name plate and an avatar only once the ranking is settled.
    const bool isOver =
        status == ActivityStatus::SettledAndWaitReceiveRewards || status == ActivityStatus::IsJustShow;
    const LeaderboardUserProfile& leader = players.front();
    auto trophy = Panel()->Need<UIComponent>("Trophy");
    trophy->SelectPage("PlayerNamePlate", isOver ? "Show" : "Hide");
    Handle<UIText> name = trophy->Need<UIText>("NameText");
    TextFieldUitls::CheckSetPlayerGoldName(name, &leader, GTextFieldProfile(name));
    if (isOver) {
        Handle<CommonAvatarItem> avatar = CommonAvatarItem::CreateInstance();
        avatar->SetParent(trophy->Need("Avatar"));
        avatar->SetAvatarFrame(leader.AvatarFrame, true);
        avatar->SetAvatar(leader.UserId, leader.AvatarUrl).Detach();
    }
    auto self = std::ranges::find(players, LoginUtils::GetBackendId(), &LeaderboardUserProfile::UserId);
    // The place follows from the order of the list, counted from 1; 0 means that the player isn't
    // in it.
    const int rank = self == players.end() ? 0 : static_cast<int>(self - players.begin()) + 1;
    Root()->Need("Report/TextReport")
        ->SetText(StringUtils::GetLocalizedString(std::string("CHAMPION_RANKS_REPORT_") + Report(rank)));
}

// Ends the key of Marlo's line, and the first case that fits wins. So a leader without a win still
// hears START, and a second who has just lost a place hears PASSED, not NEAR.
const char* ChampionRankWindow::Report(int rank) const {
    const bool hasPrize = !_championProfile->GetRankRewards(rank).empty();
    if (_championProfile->GetStatus() != ActivityStatus::IsActive && !hasPrize) return "BEATEN";
    if (_championProfile->Score == 0) return "START";
    if (rank == 1) return "GOLD";
    if (_hasFallen) return "PASSED";
    return rank == 2 ? "NEAR" : "STANDING";
}

// What the player does

Task<> ChampionRankWindow::GoOn(bool hadPrize) {
    // Awaited, so that the guide doesn't start before the fire has burnt up.
    if (_championProfile->Score > _winsShown) co_await LightFire(_championProfile->Score);
    if (!hadPrize) TellGuide();
}

void ChampionRankWindow::ShowEnd(bool isOver) {
    if (isOver) Panel()->Need("TimerText")->SetText(StringUtils::GetLocalizedString("ICON_TIPS_RESULTS"));
}

// The profile answers with ClaimRankReward; the window gives out nothing itself.
void ChampionRankWindow::TellPrizeIsTaken() {
    Messages().DispatchMessage(MessageKey::ChampionRank_GetRankReward);
}

void ChampionRankWindow::Play() {
    // GetLevelId may make and save a new level when there is none to offer.
    UIWindowHelper::OpenLevelSelectWindow(_championProfile->GetLevelId(), LevelType::ChampionRank);
}

void ChampionRankWindow::ShowHelp() {
    System().Open<ChampionRankHelpWindow>().Detach();
}

}  // namespace Game
