/*
 * Runs a styling show from the first banner to the result window, for the heroine alone or against
 * a rival. The shared Initialize fills the panels and then lets the subclass work out the totals,
 * so they are known before anything moves. The first OnShown starts PlayAnimation, which counts
 * those totals up on the bar, adds what the likes bring and ends in OpenResult. Skipping is
 * possible just while the scores are being counted. The window stays open under the result and
 * closes when the result window sends its message.
 */
#include "Game/DressUpTask/UI/DressUpTaskScoreWindow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/GLoaderExtensions.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUpTask/DressUpTaskData.h"
#include "Game/DressUpTask/StylingMessages.h"
#include "Game/DressUpTask/UI/DUTaskFigure.h"
#include "Game/DressUpTask/UI/DUTaskLikes.h"
#include "Game/DressUpTask/UI/DUTaskLivePanel.h"
#include "Game/DressUpTask/UI/DUTaskScoreBars.h"
#include "Game/DressUpTask/UI/DressUpTaskResultWindow.h"

namespace Game {

UI_CLASS(DressUpTaskSingleScoreWindow);
UI_CLASS(DressUpTaskDoubleScoreWindow);

// What every show has

Handle<DUTaskLivePanel> StylingShowWindow::LivePanel() const {
    return Content()->Need<DUTaskLivePanel>("CompLivePanel");
}
Handle<DUTaskLikesPanel> StylingShowWindow::LikesPanel() const {
    return Content()->Need<DUTaskLikesPanel>("CompLikesPanel");
}
Handle<UIObject> StylingShowWindow::SkipButton() const {
    return ScoreBar()->Need("BtnSkip");
}

Task<> StylingShowWindow::Initialize(DressUpTaskScoreWindowData data) {
    // Both are taken over before any panel is set up, because the panels and the subclass's InitUI
    // read them.
    _character = std::move(data.CharacterController);
    _task = std::move(data.TaskData);
    Messages().RegisterMessage(MessageKey::DressUpTask_ImmediatelyCloseScoreWindow, *this,
                               [this] { CloseImmediately(); });
    OnSizeChanged.Add(*this, [this] { CheckScreenAdaptation(); });  // a window may become wider in the middle of it
    LikesPanel()->InitUI(_task);
    LikesPanel()->RegisterMessage();
    ScoreBar()->RegisterMessage();
    // Off until AllowSkip, since before the counting there is nothing to skip.
    SkipButton()->SetTouchable(false);
    SkipButton()->OnClick.Add(*this, [this] {
        SkipScores();
        HideSkipButton();
    });
    co_await LivePanel()->InitUI(_task);
    co_await ScoreBar()->InitUI(_task);
    // Comes last, after the shared panels are ready: the show against a rival hides the bar and
    // the live panel again here.
    co_await InitUI();
}
void StylingShowWindow::OnDispose() {
    // Undoes the registrations made in Initialize, before the base class disposes of the window.
    LikesPanel()->UnregisterMessage();
    ScoreBar()->UnregisterMessage();
    Window::OnDispose();
    // The window may close before the background has been loaded, so the package is looked up
    // first.
    if (UIPackage::Find(_place)) ToolkitUtils::UnloadAssets(_place);  // a large picture that nothing else shows
}
void StylingShowWindow::CheckScreenAdaptation() {
    // Called through OnSizeChanged as well, so it has to bear being run again in the middle of a
    // show.
    ScoreBar()->CheckScreenAdaptation();
}
void StylingShowWindow::OnShown() {
    Window::OnShown();
    if (std::exchange(_isStarted, true)) return;  // a story may have covered it
    PlayAnimation().Detach();
    BGMSwitcher::FadeIn(Bgm::DressUpTaskScore, 3);
}
// Closing acts as a press on the skip button and does not end the show. Before and after the
// counting the button is not touchable, and the request is dropped.
void StylingShowWindow::CloseWindow() {
    if (SkipButton()->IsTouchable()) SkipButton()->FireClick();
}

void StylingShowWindow::AllowSkip() {
    SkipButton()->SetTouchable(true);
}
void StylingShowWindow::HideSkipButton() {
    auto button = SkipButton();
    // Both the click and the end of the counting come here. The second call finds the button
    // already off and does not start another fade.
    if (!button->IsTouchable()) return;
    button->SetTouchable(false);
    Tween::FromTo<float>(button.Life(), button->Alpha(), 0, 0.1f, [button](float alpha) { button->SetAlpha(alpha); });
}

Task<> StylingShowWindow::PlayBanner(const char* name, SoundEffect sound) {
    auto banner = Content()->Need<UIComponent>(name);
    banner->SetVisible(true);
    PlaySound(sound);
    co_await banner->Transition("Show").PlayToEnd();
    // Hidden again once its transition has ended, so it does not cover the show; callers await the
    // whole banner before going on.
    banner->SetVisible(false);
}

Task<> StylingShowWindow::ShowLikesBubble() {
    co_await PlayBanner("GiftTime", SoundEffect::DUTaskShowTime);
    co_await LikesPanel()->Show();
}

Task<> StylingShowWindow::LoadBackground(const char* usual) {
    const DressUpTaskEntry* entry = _task->TaskEntry();
    // The entry's own background goes first; the usual one serves if there is no entry or it names
    // none.
    const std::string name = entry && !entry->BackgroundAssetName.empty() ? entry->BackgroundAssetName : usual;
    const size_t cut = name.find('_');
    // The part after the first underscore names the package, the part before it the picture. From
    // "zouxiu_2" come DressUpTaskBackground_2_Package and Background_zouxiu. A name without an
    // underscore uses the Default package and stays whole as the picture's name. The package is
    // remembered so that OnDispose can unload it.
    _place = Format("DressUpTaskBackground_{0}_Package", cut == std::string::npos ? "Default" : name.substr(cut + 1));
    return GLoaderExtensions::SetUrlAsync(Content()->Need<UILoader>("CompBackground/LoaderBackground"),
                                          Format("ui://{0}/Background_{1}", _place, name.substr(0, cut)),
                                          "UI/DressUpTask/");
}

static constexpr float ConfettiUnits = 85;  // it is made for a view of eighteen units

Task<> StylingShowWindow::OpenResult(Handle<UIComponent> light) {
    // Takes the total as it stands now, so the likes must have been added before.
    DressUpTaskResultWindowData result{_task, _selfTotalScore};
    auto play = [this](const char* clip) {  // in no pose: both arms move
        // The character may have no skeletal animation; then no clip is played.
        if (_character->SkeletalAnimation()) _character->SkeletalAnimation()->PlaySkeletonAnim(clip, true);
    };
    if (!IsWin()) {
        play("GameFail");
        // The advice is worked out from what she is wearing now, and just for a defeat. It may be
        // null, which the fail window answers with a general text.
        std::vector<int> worn;
        for (const ClothingItem& item : _character->InUseClothingItems()) worn.push_back(item.Id);
        result.Missing = MissingScore();
        result.Advice = DressUpTaskHelper::QueryMostHelpfulPiece(worn, *_task);
        co_await Windows().Open<DressUpTaskFailWindow>(std::move(result));
        // Ends the defeat here, so that confetti, light and fireworks below belong to a win alone.
        co_return;
    }
    ToolkitUtils::CreateObjectToGGraph("Assets/Game/Effect/RestaurantEffect/prefab/Effect_UI_GameWin.txt",
                                       Content()->Need<UIGraph>("GraphWinEffect"), ConfettiUnits)
        .Detach();
    light->SetVisible(true);
    light->Transition("Show").Play();
    play("GameWin");
    PlaySound(SoundEffect::FireworksSound);
    co_await Windows().Open<DressUpTaskWinWindow>(std::move(result));
}

// Alone

Handle<DUTaskSingleScoreProgressBar> DressUpTaskSingleScoreWindow::Bar() const {
    return Content()->Need<DUTaskSingleScoreProgressBar>("CompScoreProgressBar");
}
Handle<DUTaskScoreBar> DressUpTaskSingleScoreWindow::ScoreBar() const {
    return Bar();
}
int DressUpTaskSingleScoreWindow::MissingScore() const {
    // With 100 needed and 70 reached this gives 30. It uses the current total, so extra points
    // from the likes already count.
    return Bar()->WinScore() - _selfTotalScore;
}

Task<> DressUpTaskSingleScoreWindow::InitUI() {
    std::vector<int> ids;
    for (const ClothingItem& item : _character->InUseClothingItems()) ids.push_back(item.Id);
    // The full total is known before the show begins. The counting merely displays it, so skipping
    // cannot change the result.
    _selfTotalScore =
        DressUpTaskHelper::QueryScore(ids, ScoreExhibitionPartType::All, _task->Styles(), _task->Labels());
    _scores.Init(*Content()->Need<UIComponent>("CompScoreContent"), ids, _task->Styles(), _task->Labels(), true,
                 [](size_t i) { return i < 3 ? ScoreItemDirectionType::Left : ScoreItemDirectionType::Right; });
    co_await LoadBackground("Default_Default");
    DUTaskFigure::PutHeroine(*_character, Content()->Need<UIGraph>("Figure/GraphCharacter"), 86);
}

Task<> DressUpTaskSingleScoreWindow::PlayAnimation() {
    co_await PlayBanner("ShowTime", SoundEffect::DUTaskShowTime);
    LivePanel()->Show();
    co_await Milliseconds(200);
    AllowSkip();
    // The bar follows each partial score while the items are counted; a skip shortens the display.
    co_await _scores.Play([this](int score) { Bar()->PlayScoreAnimation(score, 0.5f); }, true);
    // Sets the exact total without movement, since a skip may have left the bar at a partial
    // score.
    Bar()->PlayScoreAnimation(_selfTotalScore, 0);
    HideSkipButton();

    co_await Milliseconds(1000);
    auto scores = Content()->Need("CompScoreContent");
    // Not awaited; the pause below lasts the same 200 milliseconds, so the scores are gone when
    // the next banner comes.
    Tween::FromTo<float>(scores.Life(), 1, 0, 0.2f, [scores](float alpha) {
        scores->SetAlpha(alpha);
    }).OnComplete([scores] { scores->SetVisible(false); });
    co_await Milliseconds(200);

    co_await ShowLikesBubble();
    co_await PlayExtendScoreAnimation();
    co_await Milliseconds(1000);
    LivePanel()->Hide();
    LikesPanel()->Hide();
    Bar()->SetVisible(false);
    auto figure = Content()->Need("Figure");  // makes room for what the result window says
    // Also not awaited, so the result starts to open while she is still moving aside.
    Tween::FromTo<float>(figure.Life(), figure->X(), figure->X() + DUTaskFigure::BesideResult, 0.3f,
                         [figure](float x) { figure->SetX(x); });
    co_await OpenResult(Content()->Need<UIComponent>("Figure/CompLight"));
}

Task<> DressUpTaskSingleScoreWindow::PlayExtendScoreAnimation() {
    Bar()->PlayExtendScoreFlyAnimation();
    // The extra score is read after this pause, which gives the flight time to arrive before the
    // bar moves.
    co_await Seconds(0.6);
    const int extend = Bar()->ExtendScoreItem()->ExtendScore();
    // Nothing to add, so bar and total stay as they are and no sound is played.
    if (extend == 0) co_return;
    // The extra score may be negative, but the total stops at zero: 20 with an extra of -50
    // becomes 0. OpenResult later uses this value.
    _selfTotalScore = std::max(0, _selfTotalScore + extend);
    Bar()->PlayScoreAnimation(_selfTotalScore, 0.5f);
    PlaySound(SoundEffect::DUTaskScoreIncrease);
    co_await Seconds(0.5);
    // Sets the bar firmly to its end value once the half second of movement is over.
    Bar()->PlayScoreAnimation(_selfTotalScore, 0);
}

// Against a rival

Handle<DUTaskDoubleScoreProgressBar> DressUpTaskDoubleScoreWindow::Bar() const {
    return Content()->Need<DUTaskDoubleScoreProgressBar>("CompProgressBar");
}
Handle<DUTaskScoreBar> DressUpTaskDoubleScoreWindow::ScoreBar() const {
    return Bar();
}
Handle<DUTaskRoleScorePanel> DressUpTaskDoubleScoreWindow::Side(bool isLeft) const {
    return Content()->Need<DUTaskRoleScorePanel>(isLeft ? "CompLeft" : "CompRight");
}

Task<> DressUpTaskDoubleScoreWindow::InitUI() {
    Task<> own = Side(true)->InitUI(_task, true, _character);
    // The rival has no controller, hence the null. Both sides must have been awaited before their
    // totals are read below.
    co_await Side(false)->InitUI(_task, false, nullptr);
    co_await own;
    co_await LoadBackground("zouxiu_2");
    _selfTotalScore = Side(true)->TotalScore();
    _npcTotalScore = Side(false)->TotalScore();
    Side(true)->BuildSelf();
    // Bar and live panel stay out of sight until the Versus banner has passed; PlayAnimation shows
    // them.
    Bar()->SetVisible(false);
    LivePanel()->SetVisible(false);
}
void DressUpTaskDoubleScoreWindow::CheckScreenAdaptation() {
    for (bool isLeft : {true, false}) Side(isLeft)->CheckScreenAdaptation();
    StylingShowWindow::CheckScreenAdaptation();
}
void DressUpTaskDoubleScoreWindow::SkipScores() {
    // Set before the sides are told, so that partial scores they may still report no longer move
    // the bar.
    _isSkip = true;
    for (bool isLeft : {true, false}) Side(isLeft)->SetSkip();
}

// The bar waits for both sides.
void DressUpTaskDoubleScoreWindow::PlayScoreTextChangeAnim(bool isLeft, int score) {
    if (_isSkip) return;
    // The flag is the index: slot 1 is the left side, slot 0 the right, and -1 means nothing told
    // yet. If the left tells 30, the bar waits; when the right tells 20, it moves to 30 against 20
    // and both slots are cleared. A side that tells twice before the other replaces its earlier
    // score.
    _told[isLeft] = score;
    if (_told[0] == -1 || _told[1] == -1) return;
    Bar()->PlayScoreAnimation(_told[1], _told[0], 0.5f);
    _told[0] = _told[1] = -1;
}

// Returns when the slower of the two has finished, whichever that is.
static Task<> Both(Task<> own, Task<> rival) {
    co_await own;
    co_await rival;
}

Task<> DressUpTaskDoubleScoreWindow::PlayAnimation() {
    Handle<DUTaskRoleScorePanel> own = Side(true), rival = Side(false);
    // Zero for the entrance of both figures and the banner; restored below before the counting
    // starts.
    Windows().ChangeModalLayerAlpha(0);
    co_await Milliseconds(100);
    co_await Both(own->PlayCharacterShowAnimation(), rival->PlayCharacterShowAnimation());
    co_await PlayBanner("Versus", SoundEffect::DUTaskVS);
    Content()->Need("GraphPKLightEffect")->SetVisible(true);
    Bar()->SetVisible(true);
    LivePanel()->Show();
    co_await Milliseconds(200);
    Windows().RestoreModalLayerAlpha();

    AllowSkip();
    auto tell = [this](bool isLeft, int score) { PlayScoreTextChangeAnim(isLeft, score); };
    co_await Both(own->PlayScoreAnimation(tell), rival->PlayScoreAnimation(tell));
    // Needed after a skip above all: partial scores are then ignored, so this line brings the bar
    // to the real totals.
    Bar()->PlayScoreAnimation(_selfTotalScore, _npcTotalScore, 0);
    HideSkipButton();
    co_await Milliseconds(1000);
    for (const auto& side : {own, rival}) side->HideScoreContent();
    co_await Milliseconds(200);

    co_await ShowLikesBubble();
    co_await PlayExtendScoreAnimation();
    co_await Milliseconds(1000);
    LivePanel()->Hide();
    LikesPanel()->Hide();
    Bar()->SetVisible(false);
    Content()->Need("GraphPKLightEffect")->SetVisible(false);
    // Both figures finish their movement before the result window opens over them.
    co_await Both(own->PlayResultAnimation(), rival->PlayResultAnimation());
    co_await OpenResult(own->CompLight());
}

Task<> DressUpTaskDoubleScoreWindow::PlayExtendScoreAnimation() {
    Bar()->PlayExtendScoreFlyAnimation();
    co_await Seconds(0.6);
    const int left = Bar()->LeftExtendScoreItem()->ExtendScore(), right = Bar()->RightExtendScoreItem()->ExtendScore();
    // Leaves only if neither side gets anything. With 0 on the left and 5 on the right the bar
    // still has to move.
    if (left == 0 && right == 0) co_return;
    // Each total is held at zero by itself, so a loss on one side never turns negative or touches
    // the other.
    _selfTotalScore = std::max(0, _selfTotalScore + left);
    _npcTotalScore = std::max(0, _npcTotalScore + right);
    Bar()->PlayScoreAnimation(_selfTotalScore, _npcTotalScore, 0.5f);
    PlaySound(SoundEffect::DUTaskScoreIncrease);
    co_await Seconds(0.5);
    Bar()->PlayScoreAnimation(_selfTotalScore, _npcTotalScore, 0);
}

}  // namespace Game
