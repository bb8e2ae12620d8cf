// The styling tasks: who wants to be styled on the left, the chosen client in the middle, what she says and wants on
// the right. After a show it tells what has changed, and who came meanwhile. May be opened without data.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/DressUpTask/UI/DUTaskRightPanel.h"

namespace Engine {
class UIList;
}

namespace Game {

class DressUpTaskProfile;

struct DressUpTaskMainWindowData {
    std::shared_ptr<DressUpTaskData> DefaultSelectedTask;  // stands first and is selected
    bool IsFirstLookOver = false;                          // its client talks at the slower pace of a first meeting
};

class DUTaskItem : public UIButton {
public:
    void SetData(DUTaskItemRef row);
    Task<> PlayScoreChangeAnimation(TempDataWithGameStart before);
    const DUTaskItemRef& ItemData() const { return _row; }

protected:
    void Constructed() override;

private:
    void RefreshUI();
    void RefreshItemStatus();
    void RefresCompletedStatus(bool playShowAnim);

    DUTaskItemRef _row;
    std::shared_ptr<DressUpTaskData> _task;
    std::vector<int> _completedStages;  // as each mark shows it
};

// The client, as large as life.
class DUTaskCharacterPanel : public UIComponent {
public:
    Task<> SetData(std::shared_ptr<DressUpTaskData> task);

private:
    int _request = 0;  // only the latest client stays
};

class DressUpTaskMainWindow : public Window<DressUpTaskMainWindowData>, public IClosableWindow {
public:
    Task<> Initialize(DressUpTaskMainWindowData data) override;
    void CloseWindow() override;

protected:
    void OnShown() override;
    void OnDispose() override;
    void CheckScreenAdaptation() override;

private:
    void InitTaskItemGlist();
    void OnTaskItemButtonClick(const DUTaskItemRef& row);
    Task<> OnPlayButtonClick(DUTaskItemRef row);
    void RefreshDailyTaskCountDownDisplay(bool ignoreVisible);
    Task<> ShowAgain();
    Task<> CheckPlayWinAnimation();
    void CheckShowNewTask();
    int SelectedIndex() const;  // -1: none
    Handle<DUTaskItem> ItemOf(const DUTaskItemRef& row) const;

    Handle<DressUpTaskProfile> _profile;
    Handle<UIList> _list;
    Handle<DUTaskRightPanel> _rightPanel;
    Handle<DUTaskCharacterPanel> _characterPanel;
    std::vector<DUTaskItemRef> _rows;
    DUTaskItemRef _dailyRow;
    std::unique_ptr<TempDataWithGameStart> _gameStart;
    DressUpTaskMainWindowData _data;
    bool _isFirstShow = true, _isNeedReleasePackage = false;

    WINDOW(DressUpTaskMainWindow)
};

}  // namespace Game
