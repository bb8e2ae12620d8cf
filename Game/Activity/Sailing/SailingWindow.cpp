/*
 * Runs the window of the race. Each time it is shown, ShowRace brings the rivals up to date,
 * reveals the lanes if this is the first time, plays the moves and opens the claim panel if the
 * race is over. While it stays open, a timer refreshes the rivals every minute and score messages
 * lead to further moves. The flags for playing, news and claiming keep these paths from running
 * over each other.
 */
#include "Game/Activity/Sailing/SailingWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Game/Activity/Sailing/HarbourScene.h"
#include "Game/Activity/Sailing/SailingClaimPanel.h"
#include "Game/Activity/Sailing/SailingHelpWindow.h"
#include "Game/Activity/Sailing/SailingMessages.h"
#include "Game/Activity/Sailing/SailingPanel.h"
#include "Game/Activity/Sailing/SailingPreviewWindow.h"
#include "Game/Activity/Sailing/SailingProfile.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/MusicMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainTown/MainTownSceneController.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

UI_CLASS(SailingWindow);

Task<> SailingWindow::Initialize() {
    _race = Profile<SailingProfile>();
    // Comes before the panel is built, so that the panel starts from the settled race.
    _race->CheckIsWin();
    _harbour = Content()->Need<HarbourScene>("Harbour");
    _panel = Content()->Need<SailingPanel>("comp_sailing");
    _claimPanel = Content()->Need<SailingClaimPanel>("comp_claim");
    _claimPanel->SetVisible(false);
    CloseWith(_panel->Need<UIButton>("button_close"));
    _panel->Need("button_help")->OnClick.Add(this, [this](UIEvent&) { ShowHelp(); });
    _panel->Need("button_play")->OnClick.Add(this, [this](UIEvent&) { PlayLevel(); });
    _panel->Need("button_play")->SetEnabled(_race->CheckIsActive());
    return _panel->Init(_harbour);
}

// It is shown again when a window that covered it has closed.
void SailingWindow::OnShown() {
    UIWindowView::OnShown();
    ShowRace().Detach();
}

Task<> SailingWindow::ShowRace() {
    // Once claiming has begun the panel is hidden, and a window closing on top must not start the
    // race again.
    if (_isClaiming) co_return;
    _race->RefreshRivals();
    RefreshPlayButton();
    // Every showing registers a new timer, so the one before has to go or the two would run side
    // by side.
    Timer::Cancel(_refresher);
    _refresher =
        Timer::Register(60, [this] { Refresh(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    BGMSwitcher::FadeIn(Bgm::Sailing);
    {
        TouchHold hold;
        // Marked before the first wait, so the reveal can't start a second time if the window is
        // shown again meanwhile.
        if (!std::exchange(_hasBegun, true)) {
            co_await _panel->PlayFenceAnim();
            co_await _panel->Reveal();
            if (_race->State() == SailingState::Active)
                Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
        }
        co_await _panel->TryPlayBoatAnim();
    }
    // Registered only after the first moves, so that a score change during them doesn't start
    // PlayMoves beside them.
    Messages().RegisterMessage(MessageKey::Sailing_PlayerScoreChange, this, &SailingWindow::OnPlayerScoreChange);
    co_await TryShowClaimPanel();
}

void SailingWindow::Refresh() {
    if (_race->RefreshRivals()) return;
    Timer::Cancel(_refresher);
    RefreshPlayButton();
}

// A change that comes while pans are on their way is shown when they have arrived.
void SailingWindow::OnPlayerScoreChange() {
    _hasNews = true;
    if (!_isPlaying) PlayMoves().Detach();
}

Task<> SailingWindow::PlayMoves() {
    _isPlaying = true;
    // The flag is cleared before the moves play, so a change that arrives during them brings
    // another round. Three changes in one round still cost only one more.
    while (std::exchange(_hasNews, false) && !IsClosing()) {
        TouchHold hold;
        co_await _panel->TryPlayBoatAnim();
    }
    _isPlaying = false;
    co_await TryShowClaimPanel();
}

Task<> SailingWindow::TryShowClaimPanel() {
    // The exchange stands last, so the flag is set only when the claim really begins. ShowRace and
    // PlayMoves both end here, and only the first gets through.
    if (_race->State() != SailingState::WaitClaim || IsClosing() || std::exchange(_isClaiming, true)) co_return;
    Timer::Cancel(_refresher);
    _panel->SetVisible(false);
    co_await _claimPanel->Show(_harbour);
    CloseWindow();
}

void SailingWindow::RefreshPlayButton() {
    if (_race->State() != SailingState::WaitClaim) return;
    Handle<UIObject> play = _panel->Need("button_play");
    const SailingPlayerData* self = _race->OwnBoat();
    // Places 1 to 3 lose the button; any other result keeps it, with the text for going on.
    play->SetVisible(!self || self->Rank < 1 || self->Rank > SailingProfile::Prizes);
    play->SetText(StringUtils::GetLocalizedString("BUTTON_CONTINUE"));
}

void SailingWindow::ShowHelp() {
    if (!_isPlaying) System().Open<SailingHelpWindow>().Detach();
}

void SailingWindow::PlayLevel() {
    // Asked again on the click, since the event may have ended while the window was open.
    if (!_race->CheckIsActive()) return;
    CloseWindow();
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    const int newestCity = Profile<CityProfile>()->GetMaxUnlockedCityId();
    if (progress->CurCityId() == newestCity) return UIWindowHelper::OpenLevelSelectWindow();
    // The level window can open at once only in the newest city. Otherwise the city and the action
    // to take on arrival are set before the scene changes, and the town opens it.
    progress->SetCurCityId(newestCity);
    MainTownSceneController::HomeBackActionType = HomeBackActionType::OpenLevelSelectWindow;
    GoToScene(SharedConsts::SceneNameMainTown);
}

void SailingWindow::CloseWindow() {
    // Several paths lead here; without this check a second call would open the preview twice.
    if (IsClosing()) return;
    Close();
    if (_race->ShowPreviewWindow) System().Open<SailingPreviewWindow>().Detach();
    Messages().DispatchMessage(MessageKey::Sailing_RefreshEntry);
}

void SailingWindow::OnDispose() {
    Window::OnDispose();
    // Done on disposal, so the music that ShowRace faded in ends whichever way the window closes.
    Messages().DispatchMessage(MessageKey::BgMusic_RestoreNormal);
}

}  // namespace Game
