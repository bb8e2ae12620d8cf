// Tasks and gifts for a player who has come back: a page for each day, and below them the way to the pet who waited.
#pragma once

#include <array>
#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIList;
}

namespace Game {

class CommonGift;
class CommonRewardTip;
class ReturnTaskProfile;
class SkeletalAnimation;
struct DayTaskEntry;
struct Reward;

// The points, and a gift for each stage. What they reach is paid out at once, one gift after the other.
class ReturnTaskProgress : public UIComponent {
public:
    void Initialize();
    Task<> CheckProgress();
    Handle<UIObject> ExpObj() const { return Need("Icon"); }
    static double FillOf(int score);  // in percent: the gifts stand in equal distances, whatever they take

private:
    struct Gift {
        int Stage = 0, Requirement = 0;
        Handle<CommonGift> Box;
    };
    void AddGifts();
    Task<> RunTo(int score);
    void ShowScore(int score);

    std::vector<Gift> _gifts;
    int _shownScore = 0;
    bool _isPaying = false;
};

class ReturnTaskItem : public UIComponent {
public:
    void Initialize(std::shared_ptr<DayTaskEntry> task, Handle<ReturnTaskProgress> progress);

private:
    Task<> Claim();
    std::shared_ptr<DayTaskEntry> _task;
    Handle<ReturnTaskProgress> _progress;
};

class ReturnTaskWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(ReturnTaskWindow)

private:
    void InitDays();
    void TellShownTasks();
    int GetShowDay() const;
    void RefreshTaskList(int day);
    Task<> InitLoginGift();
    void ClaimLoginGift();
    Task<> InitPet();
    void ShowRewardTips(const std::vector<Reward>& rewards, Handle<UIObject> anchor);

    Handle<ReturnTaskProfile> _profile;
    Handle<UIComponent> _base;
    Handle<UIList> _days;
    Handle<ReturnTaskProgress> _progress;
    Handle<CommonRewardTip> _rewardTip;
    Handle<SkeletalAnimation> _loginGift;
};

}  // namespace Game
