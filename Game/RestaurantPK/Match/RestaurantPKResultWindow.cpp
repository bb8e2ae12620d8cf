/*
 * Plays the end of a duel step by step and then lets the player leave. PlayAnimation runs
 * PlaySteps, which looks at _isSkip between its steps; SkipAnimation sets that flag, pushes the
 * parts to their final state and calls Finish itself. _isPlayingAnimation guards the way out: it
 * is set when the show begins and cleared by Finish alone, and until then the continue and revenge
 * buttons do nothing. After that either button goes through JumpScene.
 */
#include "Game/RestaurantPK/Match/RestaurantPKResultWindow.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/RestaurantPK/Match/ResPKResultPanel.h"
#include "Game/RestaurantPK/Match/ResPKResultPlayerInfo.h"
#include "Game/RestaurantPK/Match/ResPKResultPlayerRole.h"
#include "Game/RestaurantPK/Match/ResultScore.h"
#include "Game/RestaurantPK/RestaurantPKEvent.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"

namespace Game {

UI_CLASS(RestaurantPKResultWindow);

static std::string AgainWords(RestaurantPKResult result) {
    // Indexed by the number of the result, so the order here has to follow that of
    // RestaurantPKResult.
    static constexpr const char* Keys[] = {"DUEL_AGAIN_WIN", "DUEL_AGAIN_FAIL", "DUEL_AGAIN_TIE"};
    return StringUtils::GetLocalizedString(Keys[static_cast<size_t>(result)]);
}

Task<> RestaurantPKResultWindow::Initialize() {
    _match = RestaurantPKManager::Instance().RuntimeData();
    // From here on _match is used without a null check.
    if (!_match) _match = std::make_shared<RestaurantPKRuntimeData>();
    _panel = Content()->Need<UIComponent>("CompPanel");
    _scoreProgressBar = _panel->Need<ResPKResultScoreProgressBar>("CompScoreProgressBar");
    _resultPanel = _panel->Need<ResPKResultPanel>("CompResult");
    _selfPlayerInfo = _panel->Need<ResPKResultPlayerInfo>("CompSelfInfo");
    _opponentPlayerInfo = _panel->Need<ResPKResultPlayerInfo>("CompOpponentInfo");
    _selfPlayerRole = _panel->Need<ResPKResultPlayerRole>("CompSelfRole");
    _opponentPlayerRole = _panel->Need<ResPKResultPlayerRole>("CompOpponentRole");
    Content()->OnSizeChanged.Set(*this, [this](UIEvent&) { FitScreen(); });
    // Called once by hand, since the handler above runs only when the size changes.
    FitScreen();
    _emotes.Begin(_panel);
    _panel->Need("TouchPad")->OnClick.Set(*this, [this](UIEvent&) { OnContinueButtonClick(); });
    _panel->Need("BtnRevenge")->OnClick.Set(*this, [this](UIEvent&) { OnRevengeButtonClick(); });
    const bool isSeason = Profile<RestaurantPKProfile>()->IsActiveStatus();
    _panel->Need("BtnRevenge")
        ->SetText(isSeason ? AgainWords(_match->PKResult) : StringUtils::GetLocalizedString("DUEL_SEASON_OVER"));
    _panel->Need("BtnRevenge")->SetEnabled(isSeason);
    Content()->Need("BtnSkip")->OnClick.Set(*this, [this](UIEvent&) { SkipAnimation(); });

    _selfPlayerInfo->InitializeUI(true);
    _opponentPlayerInfo->InitializeUI(false);
    Task<> comes[] = {_scoreProgressBar->InitializeUI(),
                      _resultPanel->InitializeUI(_panel->Need<UIComponent>("CompResultLight")),
                      _selfPlayerRole->InitializeUI(true),
                      _opponentPlayerRole->InitializeUI(false),
                      CreateVSEffect(),
                      CreateWinEffect()};
    for (const Task<>& part : comes) co_await part;
    BGMSwitcher::FadeIn(Bgm::RestaurantPK_Matchmaking);
}

bool RestaurantPKResultWindow::HasWon() const {
    return _match->PKResult == RestaurantPKResult::Win;
}

Task<> RestaurantPKResultWindow::CreateVSEffect() {
    Handle<SceneObject> effect = co_await ToolkitUtils::CreateObjectToGGraph(
        "Assets/Game/RestaurantPK/Effects/ResPK_ResultVS.prefab", _panel->Need<UIGraph>("GraphVS"), 100);
    // _versus stays empty when the effect or its skeleton is missing, which is why SkipAnimation
    // tests it.
    if (effect) _versus = effect->GetInChildren<SkeletalAnimation>();
    if (_versus) _versus->PlaySkeletonAnim("animation", false);
}

Task<> RestaurantPKResultWindow::CreateWinEffect() {
    if (HasWon())
        co_await ToolkitUtils::CreateObjectToGGraph("Assets/Game/RestaurantPK/Effects/Effect_UI_GameWin.prefab",
                                                    _panel->Need<UIGraph>("GraphWinEffect"), 1);
}

// On narrow screens everything is smaller, and there is more room above and below.
void RestaurantPKResultWindow::FitScreen() {
    // A content width of 2160 gives a scale of 0.8. The size is divided by that scale, so the
    // panel is laid out 2700 wide and, once shrunk, fills the screen again; a height of 1000
    // becomes 1250, which makes the extra room. From 2700 on the scale stays at 1.
    constexpr float Wide = 2700;
    const float scale = std::min(1.0f, Content()->Width() / Wide);
    _panel->SetScale(scale);
    _panel->SetSize(Content()->Size() / scale, true);
}

// The sequence. A step that comes up after a skip is passed over.

void RestaurantPKResultWindow::OnShown() {
    Window::OnShown();
    if (!std::exchange(_isBegun, true)) PlayAnimation().Detach();  // it may have been covered for a while
}

// Whatever goes wrong with the show, the way home opens.
Task<> RestaurantPKResultWindow::PlayAnimation() {
    _isPlayingAnimation = true;
    try {
        co_await PlaySteps();
    } catch (...) {
        LogError("showing how the duel has ended", std::current_exception());
    }
    // After a skip Finish has already run, so it is called here only for a show that reached its
    // end or failed.
    if (!_isSkip) Finish();
}

// A skip does not cancel this coroutine. When it resumes from the wait it was in, it finds _isSkip
// set and returns; a new step needs the same check after its co_await, or it would play over the
// final state.
Task<> RestaurantPKResultWindow::PlaySteps() {
    co_await Seconds(0.1);
    if (_isSkip) co_return;
    co_await _panel->Transition("ShowRole").PlayToEnd();
    // Detached, because the scores need not wait for the emotes. These are allowed when their
    // panel is in, or by Finish if that comes first.
    ShowEmojiSelectPanel().Detach();
    co_await Seconds(0.3);
    Content()->Need("BtnSkip")->SetTouchable(true);  // not before: fingers are still busy in the kitchen
    if (_isSkip) co_return;
    co_await _scoreProgressBar->PlayAnimation();
    if (_isSkip) co_return;
    _selfPlayerRole->PlayAnimation();
    _opponentPlayerRole->PlayAnimation();
    PlaySound(HasWon() ? SoundEffect::ResPKWinVoice : SoundEffect::ResPKFailVoice);
    co_await _panel->Transition("MoveProgressBae").PlayToEnd();
    if (_isSkip) co_return;
    if (HasWon()) ShowWinEffect().Detach();
    PlayResultSound();
    co_await _resultPanel->PlayAnimation();
    if (_isSkip) co_return;
    PlaySound(SoundEffect::ResPKResultInfoEnter);
    co_await _panel->Transition("ShowPlayerInfo").PlayToEnd();
    co_await Seconds(0.8);
    if (_isSkip) co_return;
    Task<> selfMoves = _selfPlayerInfo->PlayerScoreAndRankAnimation();
    co_await _opponentPlayerInfo->PlayerScoreAndRankAnimation();
    // Both cards must be done before the last transition, whichever takes longer.
    co_await selfMoves;
    if (_isSkip) co_return;
    co_await _panel->Transition("ShowContione").PlayToEnd();
}

Task<> RestaurantPKResultWindow::ShowWinEffect() {
    co_await Seconds(0.2);
    // The skip may have come during the 0.2 seconds, when the final state is already on the
    // screen.
    if (!_isSkip) _panel->Need("GraphWinEffect")->SetVisible(true);
}

Task<> RestaurantPKResultWindow::ShowEmojiSelectPanel() {
    co_await _panel->Need<UIComponent>("CompEmojiSelectPanel")->Transition("Show").PlayToEnd();
    _emotes.Allow();
}

void RestaurantPKResultWindow::Finish() {
    // Ends the normal course and the skipped one alike. After it the buttons work and a further
    // skip is ignored.
    _panel->Transition("ImmediatelyShow").Play();
    _isPlayingAnimation = false;
    _emotes.Allow();
}

void RestaurantPKResultWindow::SkipAnimation() {
    if (!_isPlayingAnimation) return;
    // Set first, so that PlaySteps cannot go on to another step once its transition is stopped.
    _isSkip = true;
    _scoreProgressBar->SetSkip();
    for (const auto& card : {_selfPlayerInfo, _opponentPlayerInfo}) card->SetSkip();
    for (const auto& role : {_selfPlayerRole, _opponentPlayerRole}) role->SetSkip();
    _resultPanel->SetSkip();
    if (_versus) _versus->PlaySkeletonAnim("idle", false);
    // These are the transitions that PlaySteps starts on the panel; one that is added there has to
    // be stopped here too, or it could run on beside ImmediatelyShow.
    for (const char* step : {"ShowRole", "MoveProgressBae", "ShowPlayerInfo", "ShowContione"})
        _panel->Transition(step).Stop();
    _panel->Need<UIComponent>("CompEmojiSelectPanel")->Transition("Show").Stop();
    Finish();
    PlayResultSound();
}

void RestaurantPKResultWindow::PlayResultSound() {
    // PlaySteps and SkipAnimation both come here; the exchange lets the sound play once, also when
    // the skip comes after it.
    if (!std::exchange(_isPlayedResultSound, true))
        PlaySound(HasWon() ? SoundEffect::ResPKWin : SoundEffect::ResPKFail);
}

// Where the player goes from here

void RestaurantPKResultWindow::OnContinueButtonClick() {
    // CloseWindow takes this way as well, so closing is ignored too while the show runs.
    if (!_isPlayingAnimation) JumpScene();
}

void RestaurantPKResultWindow::OnRevengeButtonClick() {
    if (_isPlayingAnimation) return;
    RestaurantPKManager::Instance().WantsRevenge = true;
    JumpScene();
}

void RestaurantPKResultWindow::JumpScene() {
    _emotes.HideBubbles();
    // With the town already loaded the window merely closes: the session, the level's buffs and
    // the scene are left as they are.
    if (Scene::FindLoaded(SharedConsts::SceneNameMainTown)) return Close();  // developers look at it there
    RestaurantPKManager::Instance().ResPKEvent().DisconnectFromServer();
    ChosenLevel().LevelBuffs.Reset();
    GoToScene(SharedConsts::SceneNameMainTown);
}

}  // namespace Game
