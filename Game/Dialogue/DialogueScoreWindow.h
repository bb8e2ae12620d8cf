// Shows what a story has earned: icons fly into the bar of the present stage, it fills, and each gift that it reaches
// is opened. It ends by itself, and goes on another time where it was interrupted.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIGraph;
class UIProgressBar;
}  // namespace Engine

namespace Game {

class DialogueProfile;
class Granted;
class SkeletalAnimation;
class TouchHold;
struct DialogueScoreEntry;
struct DialogueScoreReward;

class DialogueScoreWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override {}  // nobody cuts it short

protected:
    void OnShown() override;

private:
    void CheckScoreProgressBar();
    Task<> Play();
    Task<> RefreshProgressBar();  // the stage of what has been shown, with its next gift
    Task<> CreateGiftBagObj();
    Task<> FlyIcons();
    Task<> ShowArrow();
    Task<> OpenGift(Granted gift);
    Task<> WaitForGuide(TouchHold& hold, std::vector<std::string> parameters);
    int PointsToFill() const;  // to the end of the stage, or to its next gift
    int StageStart() const;

    Handle<UIProgressBar> _proBarDialogueScore;
    Handle<UIObject> _loaderScoreIcon, _imageTargetProgress, _imageArrow, _graphGuideTarget;
    Handle<UIGraph> _graphGiftBag;
    Handle<Game::SkeletalAnimation> _skeletalAnimation;
    Handle<DialogueProfile> _dialogueProfile;
    const DialogueScoreEntry* _currentScoreEntry = nullptr;
    const DialogueScoreReward* _currentScoreReward = nullptr;
    int _filled = 0;  // points of the stage that the bar shows, or is on its way to
    float _progressBarTargetPosY = 42;

    WINDOW(DialogueScoreWindow)
};

}  // namespace Game
