// The styling show. The outfit's score is told part by part, then the audience has its say, and in the end it is enough
// or not. Only the telling can be skipped, also with the back key. It settles nothing: that is the result windows' job,
// under which it stays open.
#pragma once

#include <memory>

#include "Engine/Core/Task.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/DressUpTask/UI/DUTaskScoreItems.h"

namespace Game {

class CharacterDressUpController;
class DUTaskDoubleScoreProgressBar;
class DUTaskLikesPanel;
class DUTaskLivePanel;
class DUTaskScoreBar;
class DUTaskSingleScoreProgressBar;
enum class SoundEffect : int;
struct ClothingEntry;
struct DressUpTaskData;

struct DressUpTaskScoreWindowData {
    std::shared_ptr<CharacterDressUpController> CharacterController;  // dressed, and no longer shown elsewhere
    std::shared_ptr<DressUpTaskData> TaskData;
};
struct DressUpTaskResultWindowData {
    std::shared_ptr<DressUpTaskData> TaskData;  // the save's own
    int Score = 0;
    int Missing = 0;  // points, when it was lost
    const ClothingEntry* Advice = nullptr;  // what would help most, if anything
};

class StylingShowWindow : public Window<DressUpTaskScoreWindowData>, public IClosableWindow {
public:
    Task<> Initialize(DressUpTaskScoreWindowData data) override;
    void CloseWindow() override;
    bool IsWin() const { return MissingScore() <= 0; }

protected:
    void OnShown() override;
    void OnDispose() override;
    void CheckScreenAdaptation() override;

    virtual Task<> InitUI() = 0;
    virtual Task<> PlayAnimation() = 0;
    virtual int MissingScore() const = 0;  // for a win
    virtual void SkipScores() = 0;
    virtual Handle<DUTaskScoreBar> ScoreBar() const = 0;

    // Steps of every show
    Task<> PlayBanner(const char* name, SoundEffect sound);
    void AllowSkip();
    void HideSkipButton();
    Task<> ShowLikesBubble();
    Task<> OpenResult(Handle<UIComponent> light);
    Task<> LoadBackground(const char* usual);  // the task's story may play somewhere else
    Handle<DUTaskLivePanel> LivePanel() const;
    Handle<DUTaskLikesPanel> LikesPanel() const;

    std::shared_ptr<CharacterDressUpController> _character;
    std::shared_ptr<DressUpTaskData> _task;
    int _selfTotalScore = 0;

private:
    Handle<UIObject> SkipButton() const;
    bool _isStarted = false;
    std::string _place;  // the package with the background
};

// Against the task's goal
class DressUpTaskSingleScoreWindow : public StylingShowWindow {
protected:
    int MissingScore() const override;
    Task<> InitUI() override;
    Task<> PlayAnimation() override;
    void SkipScores() override { _scores.Skip(); }
    Handle<DUTaskScoreBar> ScoreBar() const override;

private:
    Task<> PlayExtendScoreAnimation();
    Handle<DUTaskSingleScoreProgressBar> Bar() const;
    DUTaskScoreReveal _scores;

    WINDOW(DressUpTaskSingleScoreWindow)
};

// Against a rival: equal is not enough
class DressUpTaskDoubleScoreWindow : public StylingShowWindow {
protected:
    int MissingScore() const override { return _npcTotalScore + 1 - _selfTotalScore; }
    Task<> InitUI() override;
    Task<> PlayAnimation() override;
    void SkipScores() override;
    void CheckScreenAdaptation() override;
    Handle<DUTaskScoreBar> ScoreBar() const override;

private:
    Task<> PlayExtendScoreAnimation();
    void PlayScoreTextChangeAnim(bool isLeft, int score);
    Handle<DUTaskDoubleScoreProgressBar> Bar() const;
    Handle<DUTaskRoleScorePanel> Side(bool isLeft) const;

    int _npcTotalScore = 0;
    int _told[2] = {-1, -1};  // of the rival and of the player, not yet on the bar
    bool _isSkip = false;

    WINDOW(DressUpTaskDoubleScoreWindow)
};

}  // namespace Game
