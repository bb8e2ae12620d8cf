/*
 * Runs the search for an opponent as a small state machine: None, then Matching, then Success or
 * Fail. Initialize subscribes to the session's messages and fills both cards, and the first
 * OnShown starts the request along with two loops, one for the clock and one for the spoken lines.
 * From there messages drive the window: MatchmakingSuccess shows the opponent, and
 * ReceivedLevelData shows the region and changes the scene. Cancelling and closing the error tips
 * both end in StopMatching. The status is shared by all these paths, so a change of it ends the
 * loops and turns away late messages.
 */
#include "Game/RestaurantPK/Lobby/RestaurantPKMatchmakingWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/MusicMessages.h"
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/Lobby/MatchmakingInfo.h"
#include "Game/RestaurantPK/Lobby/MatchmakingPlayerInfo.h"
#include "Game/RestaurantPK/RestaurantPKEvent.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"

namespace Game {

UI_CLASS(RestaurantPKMatchmakingWindow);

using StringUtils::GetLocalizedString;

static RestaurantPKEvent& Session() {
    return RestaurantPKManager::Instance().ResPKEvent();
}

Task<> RestaurantPKMatchmakingWindow::Initialize() {
    RegisterMessages();
    _selfInfo = Content()->Need<MatchmakingPlayerInfo>("CompLeft");
    _opponentInfo = Content()->Need<MatchmakingPlayerInfo>("CompRight");
    _matchmakingInfo = Content()->Need<MatchmakingInfo>("CompMatchmakingInfo");
    _emotes.Begin(Content());
    Task<> selfComes = _selfInfo->ShowSelf();
    // Both cards have to be finished before the music fades in.
    co_await _opponentInfo->ShowUnknown();
    co_await selfComes;
    BGMSwitcher::FadeIn(Bgm::RestaurantPK_Matchmaking);
}

void RestaurantPKMatchmakingWindow::RegisterMessages() {
    using namespace MessageKey;
    using Self = RestaurantPKMatchmakingWindow;
    Messages().RegisterMessage(RestaurantPK_StopMatchingButtonClick, this, &Self::OnStopMatchingButtonClick);
    Messages().RegisterMessage(RestaurantPK_MatchmakingSuccess, this, &Self::MatchmakingSuccess);
    // This handler is a coroutine, so a lambda starts and detaches it; the others return nothing
    // and are registered directly.
    Messages().RegisterMessage(RestaurantPK_ReceivedLevelData, LifeId(*this), [this] { ReceivedLevelData().Detach(); });
    // One broken connection may be reported by several of these messages. They share a handler
    // that reacts to the first only.
    Messages().RegisterMessage(RestaurantPK_OnLoginFailedEvent, this, &Self::ShowMatchmakingError);
    Messages().RegisterMessage(RestaurantPK_OnCloseEvent, this, &Self::ShowMatchmakingError);
    Messages().RegisterMessage(RestaurantPK_OnConnectionErrorEvent, this, &Self::ShowMatchmakingError);
    Messages().RegisterMessage(RestaurantPK_ReceivedSessionEnd, this, &Self::ShowMatchmakingError);
}

// The search

void RestaurantPKMatchmakingWindow::OnShown() {
    Window::OnShown();
    // The status never returns to None, so a window searches once. An error that came before the
    // first showing has already set Fail, and then no search starts either.
    if (_matchmakingStatus != MatchmakingStatus::None) return;  // it was covered for a while
    _matchmakingInfo->ShowSearch();
    // Must be set before the two coroutines below, since their loops test it at the top and would
    // end without a single pass.
    _matchmakingStatus = MatchmakingStatus::Matching;
    Encourage().Detach();
    StartMatchmaking().Detach();
    _emotes.Allow();
}

Task<> RestaurantPKMatchmakingWindow::StartMatchmaking() {
    _startMatchmakingTime = TimeKit::GetServerTimeUtc();
    _matchmakingInfo->SetCancelButtonVisibleStatus(true);
    // Detached, so the clock starts counting at 0 at once instead of waiting for the answer.
    SendMatchmakingRequest().Detach();
    // Counts passes for the display only; the time that is reported comes from WaitedSeconds. The
    // status is looked at after each wait, so the loop may outlive a change by up to a second.
    for (int seconds = 0; _matchmakingStatus == MatchmakingStatus::Matching; ++seconds) {
        _matchmakingInfo->SetMatchmakingTime(seconds);
        co_await Seconds(1);
    }
}

Task<> RestaurantPKMatchmakingWindow::SendMatchmakingRequest() {
    // A true answer needs nothing here, as the messages carry the search on. If the player has
    // cancelled meanwhile, the status is Fail and a false answer opens no tips.
    if (!co_await Session().StartMatchmaking()) ShowMatchmakingError();
}

// Marlo can't wait.
Task<> RestaurantPKMatchmakingWindow::Encourage() {
    constexpr int Lines = 5;
    constexpr double Breath = 4;
    // The status stays Matching from MatchmakingSuccess until the level data comes. Without
    // _isFound the next line would replace the words about the opponent.
    for (int line = 0; !_isFound && _matchmakingStatus == MatchmakingStatus::Matching; ++line) {
        // Passes 0 to 4 give keys 1 to 5, and pass 5 begins again with 1.
        Say(Format("DUEL_SEARCH_{0}", line % Lines + 1).c_str());
        co_await Seconds(Breath);
    }
}
void RestaurantPKMatchmakingWindow::Say(const char* key) {
    Content()->Need("Report/TextReport")->SetText(GetLocalizedString(key));
    ToolkitUtils::DOShakeScale(Content()->Need("Report"), 1.08f, 0.25f);
}

int RestaurantPKMatchmakingWindow::WaitedSeconds() const {
    // The span to a moment in the past is negative, hence the minus. Halves go to the even number:
    // 12.5 seconds become 12, 13.5 become 14.
    return HalfToEven(-TimeKit::GetTimeSpanByDate(_startMatchmakingTime));
}

// Somebody is found

void RestaurantPKMatchmakingWindow::MatchmakingSuccess() {
    _isFound = true;
    // The status remains Matching, so a failure after this point is still reported and the level
    // data is still accepted.
    _matchmakingInfo->SetCancelButtonVisibleStatus(false);
    const MatchmakingPlayer* opponent = Session().RuntimeData->QueryOpponentData();
    // Without data the card stays unknown and the last line stays on the screen, but the search
    // goes on.
    if (!opponent) return;
    const bool isOfTown = opponent->UserId.starts_with("neighbour-");
    Say(isOfTown ? "DUEL_FOUND_NEIGHBOUR" : "DUEL_FOUND");
    _opponentInfo->UpdateOpponent(*opponent).Detach();
    // The windows to come show his picture, unless it is one of the game's own.
    if (!opponent->AvatarUrl.empty() && !ReadInt(opponent->AvatarUrl))
        AvatarHelper::CheckDownloadAvatar(opponent->UserId, opponent->AvatarUrl).Detach();
}

Task<> RestaurantPKMatchmakingWindow::ReceivedLevelData() {
    // Drops level data that comes after a cancel or an error, and also a second message, because
    // the first one has set Success.
    if (_matchmakingStatus != MatchmakingStatus::Matching) co_return;
    const auto match = Session().RuntimeData;
    match->SetMatckmakingTime(WaitedSeconds());
    // Set before the wait below, so that the stop button and repeated level data have no effect
    // while the region is shown.
    _matchmakingStatus = MatchmakingStatus::Success;
    co_await _matchmakingInfo->SetMatchmakingData(match->LevelEntry->Region);
    JumpGameScene();
}

void RestaurantPKMatchmakingWindow::JumpGameScene() {
    // The connection may have been lost while the region was shown.
    if (!Session().IsConnectedToServer()) return ShowMatchmakingError();
    const auto match = Session().RuntimeData;
    LevelInfo& level = ChosenLevel();
    level.LevelType = LevelType::RestaurantPK;  // first: it says where the level is taken from
    level.SetLevelId(match->LevelEntry->Id);
    level.PetId = match->PetId;
    // Cleared first, so that only the boosters used for this duel count.
    level.LevelBuffs.Reset();
    for (int booster : match->UsedProps) level.LevelBuffs.AddBuff(booster, false);
    _emotes.HideBubbles();
    // From here a closing connection no longer opens the error tips over the change of scene.
    Messages().RemoveMessage(this);
    GoToScene(SharedConsts::SceneNameGameScene);
}

// Turning back, and what goes wrong

void RestaurantPKMatchmakingWindow::CloseWindow() {
    // A request to close counts as a press of the cancel button and is ignored when that button
    // cannot be clicked.
    if (_matchmakingInfo->IsCanClickCancelButton()) OnStopMatchingButtonClick();
}

void RestaurantPKMatchmakingWindow::OnStopMatchingButtonClick() {
    if (_matchmakingStatus != MatchmakingStatus::Matching) return;
    StopMatching();
    Messages().DispatchMessage(MessageKey::RestaurantPK_StopMatching, WaitedSeconds());
}

void RestaurantPKMatchmakingWindow::StopMatching() {
    // Set before the session is stopped: if stopping it raises a close or error message,
    // ShowMatchmakingError finds Fail and stays silent.
    _matchmakingStatus = MatchmakingStatus::Fail;
    _matchmakingInfo->SetCancelButtonVisibleStatus(false);
    Session().StopMatchmaking();
    _emotes.HideBubbles();
    Close();
    Messages().DispatchMessage(MessageKey::BgMusic_RestoreNormal);
}

void RestaurantPKMatchmakingWindow::DoHideAnimation() {
    Window::DoHideAnimation();
    _matchmakingInfo->HideSearch();
}

void RestaurantPKMatchmakingWindow::ShowMatchmakingError() {
    // The exchange lets only the first failure through. After a cancel the status is Fail as well,
    // so nothing is shown, whereas a failure during Success is still reported.
    if (std::exchange(_matchmakingStatus, MatchmakingStatus::Fail) == MatchmakingStatus::Fail) return;
    _matchmakingInfo->SetCancelButtonVisibleStatus(false);
    // The window stays open beneath the tips and stops when they are closed. It may be gone by
    // then, so the callback tests its handle first.
    System()
        .Open<CommonTipsWindow>({.Title = GetLocalizedString("RESTAURANT_PVP_ACTIVITY_MATCH_FAILED"),
                                 .Tips = GetLocalizedString("RESTAURANT_PVP_ACTIVITY_CONNECTION_LOST"),
                                 .CloseCallback =
                                     [window = Handle<RestaurantPKMatchmakingWindow>(this)] {
                                         if (window) window->StopMatching();
                                     },
                                 .ShowConfirmButton = true})
        .Detach();
}

}  // namespace Game
