/*
 * Plays back the points a story has earned, from the score last displayed up to the score reached.
 * Each round fills the bar to the next gift, to the end of the stage or to where the points run
 * out, and then records the displayed score, from which the following round or a later showing
 * goes on. Play drives it all once the window is shown. RefreshProgressBar derives the stage, its
 * next gift and the fill from the recorded score, so it has to run before the points to fill can
 * be counted.
 */
#include "Game/Dialogue/DialogueScoreWindow.h"

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Dialogue/DialogueScoreConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Dialogue/DialogueMotion.h"
#include "Game/Guide/GuideManager.h"

namespace Game {

UI_CLASS(DialogueScoreWindow);

static Tween SlideToY(Handle<UIObject> part, float y, float seconds) {
    return Tween::To<float>(
        part.Life(), [part] { return part->Y(); }, [part](float to) { part->SetY(to); }, y, seconds);
}

Task<> DialogueScoreWindow::Initialize() {
    _dialogueProfile = Profile<DialogueProfile>();
    // Comes first, because the parts below are looked up inside the bar that it chooses.
    CheckScoreProgressBar();
    _proBarDialogueScore->SetVisible(true);
    _proBarDialogueScore->EnsureBounds();
    _loaderScoreIcon = _proBarDialogueScore->Need("LoaderScoreIcon");
    _imageTargetProgress = _proBarDialogueScore->Need("ImageTargetProgress");
    _graphGiftBag = _proBarDialogueScore->Need<UIGraph>("GraphGiftBag");
    _imageArrow = _proBarDialogueScore->Need("ImageArrow");
    _graphGuideTarget = Content()->Need("GraphGuideTarget");
    return {};
}

// Beside the town's buttons where there is room, between them on narrower screens.
void DialogueScoreWindow::CheckScoreProgressBar() {
    // 1920 by 1080 gives about 1.78 and takes the centred bar, 2400 by 1080 gives about 2.22 and
    // takes the right one.
    const bool isWide = Width() / Height() >= 1.85546875f;
    const bool isInLevel = Scene::Active().Name().find("GameScene") != std::string::npos;
    _proBarDialogueScore =
        Content()->Need<UIProgressBar>(isWide ? "ProBarDialogueScoreRightAlign" : "ProBarDialogueScoreCenterAlign");
    _progressBarTargetPosY = isWide || isInLevel ? 42 : 185;
}

void DialogueScoreWindow::OnShown() {
    UIWindowView::OnShown();
    Play().Detach();
}

// With a TotalScore of 300 and a StageScore of 200 the stage starts at 100. Needs the entry that
// RefreshProgressBar sets.
int DialogueScoreWindow::StageStart() const {
    return _currentScoreEntry->TotalScore - _currentScoreEntry->StageScore;
}

// Both limits are differences, as Score counts over all stages and _filled within one. In a stage
// from 100 to 300 with 150 displayed, 260 earned and a gift at 120, _filled is 50 and the result
// is min(110, 70) = 70. After that gift the rest is min(40, 80) = 40.
int DialogueScoreWindow::PointsToFill() const {
    const int end = _currentScoreReward ? _currentScoreReward->Score : _currentScoreEntry->StageScore;
    return std::min(_dialogueProfile->Score - _dialogueProfile->DisplayScore, end - _filled);
}

Task<> DialogueScoreWindow::Play() {
    TouchHold hold;
    try {
        co_await Milliseconds(300);
        co_await RefreshProgressBar();
        // Not awaited: the slide takes 0.3 of the 0.5 seconds that follow, so the bar has arrived
        // before the icons aim at it.
        SlideToY(_proBarDialogueScore, _progressBarTargetPosY, 0.3f);
        co_await Milliseconds(500);
        co_await FlyIcons();
        if (DialogueManager::Instance()->IsGetHigherScores() && PointsToFill() > 0) co_await ShowArrow();
        const auto& stages = Config<DialogueScoreConfig>();
        for (;;) {
            if (int points = PointsToFill(); points > 0) {
                _filled += points;
                _proBarDialogueScore->TweenTo(_filled, 0.3f);
                // A little longer than the 0.3 seconds of the tween, so the bar is full before a
                // gift jumps.
                co_await Milliseconds(320);
            }
            // Recorded before the gift is opened, since RefreshProgressBar counts from this value.
            // A gift at exactly this score is then no longer ahead and isn't chosen a second time.
            _dialogueProfile->SetDisplayScore(StageStart() + _filled);
            if (_currentScoreReward && _filled >= _currentScoreReward->Score) {
                Granted gift = RewardHelper::Grant({{_currentScoreReward->RewardId, 1}}, ClassViewName);
                _skeletalAnimation->PlaySkeletonAnim("blue_jump", true);
                co_await Milliseconds(800);
                co_await WaitForGuide(hold, {"DialogueScoreReward"});
                // The reward window needs the player's touch. A new hold follows as soon as it is
                // closed.
                hold.Release();
                co_await OpenGift(std::move(gift));
                hold = TouchHold();
            } else {
                co_await Milliseconds(600);
            }
            if (_dialogueProfile->DisplayScore >= _dialogueProfile->Score ||
                stages.IsMax(_dialogueProfile->DisplayScore))
                break;
            co_await RefreshProgressBar();
        }
        co_await WaitForGuide(hold,
                              {std::to_string(DialogueManager::Instance()->DialogueId()), "DialogueScoreProgressbar"});
        co_await SlideToY(_proBarDialogueScore, -200, 0.3f).WaitForEnd();
    } catch (const std::exception& error) {
        Log::Error(std::string("The points of a story can't be shown: ") + error.what(), "Story");
    }
    // Reached after a failure as well, so an error ends the window instead of leaving it open.
    hold.Release();
    CloseImmediately();
}

// Prepares one round from the displayed score alone. The gift and its marker stay hidden until the
// new ones are in place, because building the box can take a while. Throws when there is no entry,
// which ends Play.
Task<> DialogueScoreWindow::RefreshProgressBar() {
    constexpr float markerStart = 145, markerWay = 504;
    _graphGiftBag->SetVisible(false);
    _imageTargetProgress->SetVisible(false);
    _currentScoreReward = nullptr;
    _currentScoreEntry = Config<DialogueScoreConfig>().QueryByTotalScore(_dialogueProfile->DisplayScore);
    if (!_currentScoreEntry) throw std::runtime_error("there are no stages");
    const int length = _currentScoreEntry->StageScore;
    _filled = std::min(_dialogueProfile->DisplayScore - StageStart(), length);
    _proBarDialogueScore->SetMax(length);
    _proBarDialogueScore->SetValue(_filled);
    // Takes the lowest gift above the fill, so the rewards need no order. With 50 filled and gifts
    // at 120, 40 and 200 it is the one at 120.
    for (const DialogueScoreReward& reward : _currentScoreEntry->BundledRewards)
        if (reward.Score > _filled && (!_currentScoreReward || reward.Score < _currentScoreReward->Score))
            _currentScoreReward = &reward;
    if (!_currentScoreReward) co_return;
    const float share = static_cast<float>(_currentScoreReward->Score) / static_cast<float>(length);
    // A gift at 120 of 200 has a share of 0.6 and stands at 0.6 * 504 + 145 = 447.4.
    _imageTargetProgress->SetX(share * markerWay + markerStart);
    co_await CreateGiftBagObj();
    _graphGiftBag->SetVisible(true);
    // Close to either end of the bar only the marker is left out, the gift itself still shows.
    _imageTargetProgress->SetVisible(share >= 0.05f && share <= 0.95f);
    _skeletalAnimation->PlaySkeletonAnim("blue_idle", true);
}

Task<> DialogueScoreWindow::CreateGiftBagObj() {
    // The box is built for the first gift and serves all later ones of this window.
    if (_skeletalAnimation) co_return;
    Handle<SceneObject> box = co_await ToolkitUtils::CreateObjectToGGraph(
        "Assets/Game/Common/Prefabs/NormalGiftBox.prefab", _graphGiftBag, 22);
    if (box) _skeletalAnimation = box->GetInChildren<Game::SkeletalAnimation>(true);
    if (!_skeletalAnimation) throw std::runtime_error("there is no gift box");
}

Task<> DialogueScoreWindow::FlyIcons() {
    TaskSource<> landed;
    IconFlyConfig config;
    config.IsShowEndEffect = true;
    config.EndEffectScale = 0.6f;
    config.FlyCount = DialogueManager::Instance()->IsGetHigherScores() ? 3 : 1;
    config.EveryFlightEndCallBack = [] { PlaySound(SoundEffect::FlyGold1); };
    config.LastFlightEndCallBack = [landed] { landed.Set(); };
    IconFlyHelper::PlayIconFlyingAnim(UIRoot::Get().Size() / 2, _loaderScoreIcon, std::move(config));
    // From here on only the callback holds the source, and the task ends when the last icon has
    // landed.
    return landed.GetTask();
}

Task<> DialogueScoreWindow::ShowArrow() {
    co_await Milliseconds(250);
    _imageArrow->SetAlpha(0);
    _imageArrow->SetY(55);
    _imageArrow->SetVisible(true);
    FadeTo(_imageArrow, 1, 0.1f);
    SlideToY(_imageArrow, -35, 0.5f);
    // The delay keeps this fade from working against the first one: the arrow appears in 0.1
    // seconds, rises until 0.5 and is gone at 0.6. The method returns after 0.3, so the bar
    // already fills while the arrow is rising.
    FadeTo(_imageArrow, 0, 0.1f).SetDelay(0.5f);
    co_await Milliseconds(300);
}

// Gives the guides a chance to start, and waits only if one did. The target is moved onto the bar
// before the trigger, so that a guide finds it there.
Task<> DialogueScoreWindow::WaitForGuide(TouchHold& hold, std::vector<std::string> parameters) {
    _graphGuideTarget->SetPosition(_proBarDialogueScore->Position());
    Guides().CheckGuideTrigger<TriggerGuideType::InDialogue>(std::move(parameters));
    if (!Guides().IsInGuide()) co_return;
    hold.Release();
    co_await While([] { return Guides().IsInGuide(); });
    hold = TouchHold();
}

Task<> DialogueScoreWindow::OpenGift(Granted gift) {
    _graphGiftBag->SetVisible(false);
    _imageTargetProgress->SetVisible(false);
    // Brings the bar back on every way out, also when showing the reward throws. The bar may be
    // gone by then, hence the check.
    AtScopeEnd taken([bar = _proBarDialogueScore] {
        if (bar) bar->SetVisible(true);
    });
    TaskSource<> closed;
    auto data = std::make_shared<CommonRewardWindowData>();
    data->IsShowGiftBox = true;
    data->GiftType = GiftType::Blue;
    data->IsHaveGiftBoxEnterPos = true;
    data->GiftBoxEnterScale = 0.22f;
    data->GiftBoxEnterPos = _graphGiftBag->ToRoot(Vec2{});
    _proBarDialogueScore->SetVisible(false);  // it would stand behind the title
    data->CloseCallBack = [closed] { closed.Set(); };
    co_await RewardHelper::Show(std::move(gift), std::exchange(data, nullptr));
    Task<> closing = closed.GetTask();
    closed = {};  // a window that never opened can't be waited for
    co_await closing;
}

}  // namespace Game
