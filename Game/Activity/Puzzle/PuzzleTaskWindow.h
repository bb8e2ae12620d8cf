// What uncovers a piece or opens a box, how far that is, and what it brings.
#pragma once

#include <memory>
#include <vector>

#include "Game/Common/Prop/Reward.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIProgressBar;
}

namespace Game {

class PuzzleActivityProfile;
struct PuzzleTaskItem;
struct TaskMessage;

struct PuzzleTaskWindowParams {  // one of them
    std::shared_ptr<PuzzleTaskItem> TaskItem;
    std::shared_ptr<TaskMessage> TaskMessageItem;
};

class PuzzleTaskWindow : public Window<PuzzleTaskWindowParams>, public IClosableWindow {
public:
    Task<> Initialize(PuzzleTaskWindowParams params) override;
    void CloseWindow() override;
    WINDOW(PuzzleTaskWindow)

protected:
    void OnShown() override;

private:
    void InitUI();
    void InitMessageUI(const TaskMessage& message);
    void SetRewardList(const std::vector<Reward>& rewards);
    Task<> ShowProgressAnim();
    Task<> ClaimBtnOnClick();
    void ToDoTask();

    Handle<PuzzleActivityProfile> _profile;
    std::shared_ptr<PuzzleTaskItem> _taskItem;  // none for a box
    Handle<UIComponent> _page;
    Handle<UIProgressBar> _taskProgress;
};

// The whole thing in one picture.
class PuzzleHelpWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(PuzzleHelpWindow)
};

}  // namespace Game
