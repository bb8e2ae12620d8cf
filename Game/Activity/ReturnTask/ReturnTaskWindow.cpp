/*
 * Shows the points, gifts and tasks of a returned player and pays what he claims. The window sets
 * up the bar first, then the present and the pet, then the day tabs, and they share one profile. A
 * claimed task is booked in the profile at once; then its icons fly to the bar, which runs up to
 * the new score and stops at each gift it reaches to pay it. Tips about a gift travel as messages
 * to the window, which holds the one tip box.
 */
#include "Game/Activity/ReturnTask/ReturnTaskWindow.h"

#include <algorithm>

#include "Engine/Core/Answered.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Activity/ReturnTask/ReturnTaskMessages.h"
#include "Game/Activity/ReturnTask/ReturnTaskProfile.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/RewardTips/CommonGift.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DailyTasks/TaskWindowMessages.h"
#include "Game/PetHome/PetConfig.h"

namespace Game {

UI_CLASS(ReturnTaskWindow);
UI_CLASS(ReturnTaskProgress);
UI_CLASS(ReturnTaskItem);

static constexpr int PetBox = 1700158, LoginGift = 1700151;

// The entries must stand in rising order of their requirement: FillOf and CheckProgress stop at
// the first one out of reach, and ShowScore takes the last for the goal.
static const std::vector<ReturnStageEntry>& Stages() {
    return Config<ReturnTaskConfig>().AllEntries();
}

// The points

double ReturnTaskProgress::FillOf(int score) {
    // Each stage takes an equal part of the bar, filled in proportion. With requirements of 20 and
    // 50, a score of 35 has the first stage whole and 15 of the 30 points of the second, so 100 *
    // 1.5 / 2 gives 75.
    const auto& stages = Stages();
    double reached = 0;
    int from = 0;
    for (const ReturnStageEntry& stage : stages) {
        if (score < stage.Requirement) {
            // A score that comes here is below this requirement but not below the one before, so
            // with a score of 0 or more the divisor is above 0.
            reached += static_cast<double>(score - from) / (stage.Requirement - from);
            break;
        }
        from = stage.Requirement;
        ++reached;
    }
    return stages.empty() ? 0 : 100 * reached / static_cast<double>(stages.size());
}

// No tween here: the bar opens at the saved score, and later runs start from it.
void ReturnTaskProgress::Initialize() {
    AddGifts();
    Need<UIProgressBar>("ProgressBar")->SetMax(100);
    Need<UIProgressBar>("ProgressBar")->SetValue(FillOf(Profile<ReturnTaskProfile>()->Score));
    ShowScore(Profile<ReturnTaskProfile>()->Score);
}

// The number is kept because RunTo counts on from what is on the screen, not from the profile,
// which is already ahead by then.
void ReturnTaskProgress::ShowScore(int score) {
    _shownScore = score;
    Need("CurValue")->SetText(Format("{0}/{1}", score, Stages().empty() ? 0 : Stages().back().Requirement));
}

// Centres each box where FillOf puts its requirement. Of four stages the first stands at 0.25 *
// 1443 + 37 = 397.75 and the last at 1480. Stages above the fourth share its look. If a box can't
// be created, it and those after it are left out of _gifts too, so CheckProgress won't reach them.
void ReturnTaskProgress::AddGifts() {
    constexpr float MinX = 37, MaxX = 1480, GiftPosY = 51, LargeGift = 1.4f;
    auto profile = Profile<ReturnTaskProfile>();
    const int last = static_cast<int>(Stages().size());
    for (const ReturnStageEntry& stage : Stages()) {
        auto box = UIPackage::Create<CommonGift>("ui://CommonResUIPackage/CompGift");
        if (!box) return;
        Add(box);
        const bool isClaimed = stage.Stage <= profile->StageRewardsClaimed;
        box->Initialized({.GiftType = static_cast<GiftType>(std::min(stage.Stage, 4)),
                          .GiftState = isClaimed                             ? GiftState::Claimed
                                       : profile->Score >= stage.Requirement ? GiftState::WaitClaim
                                                                             : GiftState::Idle,
                          .CanClickClaim = false,  // they are paid in their order
                          .Channel = "ReturnTask",
                          .GiftScale = stage.Stage == last ? LargeGift : 1,
                          .Value = stage.Requirement,
                          .Rewards = stage.RewardsList,
                          .Callback = [profile] {
                              // One step up, not a jump to this stage, which is right because
                              // CheckProgress opens the gifts in order. It is saved at once, so
                              // that a gift already paid stays marked.
                              ++profile->StageRewardsClaimed;
                              profile->SaveToCache();
                          }});
        // A tap on a gift that is due doesn't open that one directly but starts the round from the
        // lowest unpaid one.
        box->OnClick.Add(*this, [this, box] {
            if (box->IsCanClaim()) CheckProgress().Detach();
        });
        const float share = static_cast<float>(stage.Stage) / static_cast<float>(last);
        box->SetPosition({share * (MaxX - MinX) + MinX - box->Width() / 2, GiftPosY});
        _gifts.push_back({stage.Stage, stage.Requirement, box});
    }
}

// The time depends on the way to go: from 25 to 75 percent takes 50 * 0.03 = 1.5 seconds, and a
// bar that is already there or beyond takes none. Number and bar run side by side, but the wait is
// for the bar, so the number is set once more at the end to be exact.
Task<> ReturnTaskProgress::RunTo(int score) {
    constexpr float SecondsForPercent = 0.03f;
    auto bar = Need<UIProgressBar>("ProgressBar");
    const float seconds = SecondsForPercent * static_cast<float>(std::max(0.0, FillOf(score) - bar->Value()));
    Tween::FromTo<int>(*this, _shownScore, score, seconds, [this](int shown) { ShowScore(shown); });
    co_await bar->TweenTo(FillOf(score), seconds).WaitForEnd();
    ShowScore(score);
}

Task<> ReturnTaskProgress::CheckProgress() {
    // One round at a time: a second call leaves at once, or two rounds could open the same gift
    // before its claim is counted.
    if (std::exchange(_isPaying, true)) co_return;
    auto profile = Profile<ReturnTaskProfile>();
    TouchHold hold;
    // The profile is read anew for each gift, so points that came in while one was being paid
    // count for the next. Paid stages are passed over, and the first one out of reach ends the
    // search.
    for (const Gift& gift : _gifts) {
        if (gift.Stage <= profile->StageRewardsClaimed) continue;
        if (gift.Requirement > profile->Score) break;
        co_await RunTo(gift.Requirement);
        // Touches are let through while the reward is open, because the player has to close it,
        // and held again before the bar moves on.
        hold.Release();
        gift.Box->ChangeState(GiftState::WaitClaim);
        // Turns the callback into something to wait for: the next gift comes when this reward has
        // closed.
        co_await Answered([&](TaskSource<> closed) { gift.Box->ReceiveReward([closed] { closed.Set(); }); });
        hold = TouchHold();
    }
    co_await RunTo(profile->Score);
    _isPaying = false;
}

// A task

void ReturnTaskItem::Initialize(std::shared_ptr<DayTaskEntry> task, Handle<ReturnTaskProgress> progress) {
    _task = std::move(task);
    _progress = progress;
    const DailyTaskEntry& row = *Config<DailyTaskConfig>().QueryById(_task->Id);
    Need("DescriptionText")->SetText(row.Description());
    auto bar = Need<UIProgressBar>("ProgressSlider");
    bar->SetMax(row.CompleteParam);
    // Progress can pass the goal, so 12 of 10 is shown as 10.
    bar->SetValue(std::min(_task->Progress, row.CompleteParam));
    Need("CompExp/Text")->SetText(std::to_string(row.Activity));
    // Set and not Add: the list hands out its rows again after ReturnAll, and a row must not keep
    // the handler of the task it showed before.
    Need("BtnGo")->OnClick.Set(
        *this, [type = static_cast<DailyTaskType>(_task->TaskType)] { DailyTaskConfig::ToDoTask(type); });
    Need("BtnClaim")->OnClick.Set(*this, [this] { Claim().Detach(); });
    // The pages of ItemState have to bear the names of the task states.
    SelectPage("ItemState", EnumName(_task->State));
}

// ClaimTask decides, so a second tap on the same task ends here. What follows is for show: the
// message already carries the new score, while the bar waits until the icons have landed.
Task<> ReturnTaskItem::Claim() {
    if (!Profile<ReturnTaskProfile>()->ClaimTask(*_task)) co_return;
    Messages().DispatchMessage(MessageKey::ReturnTask_Completed, _task->Id, Profile<ReturnTaskProfile>()->Score);
    SelectPage("ItemState", EnumName(_task->State));
    co_await Answered([&](TaskSource<> landed) {
        IconFlyHelper::PlayIconFlyingAnim(
            Need("CompExp/Icon"), _progress->ExpObj(),
            {.FlyCount = 3, .IsTweenToTargetSize = true, .LastFlightEndCallBack = [landed] { landed.Set(); }});
    });
    if (_progress) _progress->CheckProgress().Detach();
}

// The window

Task<> ReturnTaskWindow::Initialize() {
    _profile = Profile<ReturnTaskProfile>();
    // CanAutoOpenWindow asks for this flag; once seen, the window no longer opens by itself.
    _profile->ChangeAutoOpenWindow(false);
    _base = Content()->Need<UIComponent>("BaseNode");
    _days = _base->Need<UIList>("SwitchBtnList");
    _progress = _base->Need<ReturnTaskProgress>("RewardProgressBar");
    _rewardTip = _base->Need<CommonRewardTip>("CompRewardTip");
    CloseWith(_base->Need<UIButton>("BtnClose"));
    _progress->Initialize();
    // Not awaited yet, so that present and pet needn't load one after the other. Both are done
    // before the days are set up.
    Task<> gift = InitLoginGift();
    co_await InitPet();
    co_await gift;
    ShowCountdown(_base->Need("CountDown/Text"), _profile->EndDateTime());
    InitDays();
    OnTouchBegin.Add(*this, [this] {
        if (!_rewardTip->IsHide()) _rewardTip->Hide();
    });
    // Registered last, when the tip box and the profile that the handlers use have been found.
    Messages().RegisterMessage(MessageKey::Reward_ShowRewardTip, this, &ReturnTaskWindow::ShowRewardTips);
    Messages().RegisterMessage(MessageKey::Task_ToDoTask, this, &ReturnTaskWindow::CloseWindow);
}

// The messages go before the window does, so that no tip is asked of one that is closing.
void ReturnTaskWindow::CloseWindow() {
    _rewardTip->ImmediatelyHide();
    Messages().RemoveMessage(this);
    Close();
}

void ReturnTaskWindow::InitDays() {
    for (int day = 1; day <= ReturnTaskProfile::MaxDay; ++day) {
        auto tab = _days->ItemAt(day - 1).As<UIComponent>();
        tab->Need("Text")->SetText(StringUtils::GetLocalizedString("WELCOME_BACK_QUESTS_DAY", day));
        tab->OnClick.Add(*this, [this, day] {
            // A day still to come keeps the present page and tells how long it will take to open.
            if (day <= _profile->GetCurDay()) return RefreshTaskList(day);
            const std::string left = TimeKit::GetLeftTimeText(static_cast<int64_t>(_profile->SecondsUntil(day)));
            UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("EVENT_TIPS_OPEN_IN", left));
        });
        if (auto point = RedPointEventSystem::Instance().Init(RedPointEventType::ReturnTaskDayPage, tab,
                                                              RedPointType::Normal, -90, 10, day))
            point->Notify();
    }
    RefreshTaskList(GetShowDay());
    TellShownTasks();
}

// Catches up on days the player missed: with 2 told and day 4 reached, the tasks of days 3 and 4
// are reported. A day without tasks ends the loop, which also stops it when the present day lies
// beyond the last one with tasks. Such a day isn't counted as told.
void ReturnTaskWindow::TellShownTasks() {
    while (_profile->LastTaskShownDay < _profile->GetCurDay()) {
        const auto tasks = _profile->GetTasksByDay(_profile->LastTaskShownDay + 1);
        if (tasks.empty()) break;
        for (const auto& task : tasks) Messages().DispatchMessage(MessageKey::ReturnTask_Shown, task->Id);
        ++_profile->LastTaskShownDay;
    }
}

// The last day that something was claimed of, else one with something to do.
int ReturnTaskWindow::GetShowDay() const {
    const DayTaskEntry* shown = nullptr;
    // Pairs compare by state first and by day second: the furthest state wins, and among equals
    // the latest day. With the same state on days 2 and 4, day 4 is shown. Days not yet open don't
    // take part, and without a candidate it is day 1.
    auto turn = [](const DayTaskEntry& task) { return std::pair(task.State, task.Day); };
    for (const auto& task : _profile->Tasks)
        if (task->Day <= _profile->GetCurDay() && (!shown || turn(*task) > turn(*shown))) shown = task.get();
    return shown ? std::clamp(shown->Day, 1, ReturnTaskProfile::MaxDay) : 1;
}

void ReturnTaskWindow::RefreshTaskList(int day) {
    // The lock is tested first, so a day to come never looks chosen. On day 3 with page 2 open,
    // tabs 1 and 3 are up, 2 is down and 4 to 7 are locked.
    for (int i = 1; i <= ReturnTaskProfile::MaxDay; ++i)
        _days->ItemAt(i - 1).As<UIComponent>()->SelectPage("ButtonStatus", i > _profile->GetCurDay() ? "Lock"
                                                                           : i == day                ? "Down"
                                                                                                     : "Up");
    auto list = _base->Need<UIList>("TaskList");
    list->ReturnAll();
    for (const auto& task : _profile->GetTasksByDay(day))
        list->AddItem().As<ReturnTaskItem>()->Initialize(task, _progress);
}

// The present of the day

Task<> ReturnTaskWindow::InitLoginGift() {
    auto button = _base->Need<UIComponent>("LoginBonus/BtnGift");
    // Set before the model is loaded, so the present can be claimed even if the model is late or
    // fails to load.
    button->OnClick.Set(*this, [this] { ClaimLoginGift(); });
    auto box = co_await ToolkitUtils::CreateObjectToGGraph("Assets/Game/Common/Prefabs/NormalGiftBox.prefab",
                                                           button->Need<UIGraph>("Root"), 80);
    if (box) _loginGift = box->GetInChildren<SkeletalAnimation>();
    // Asked after the wait, so a present claimed in the meantime is shown at rest.
    if (_loginGift) _loginGift->PlaySkeletonAnim(_profile->CanClaimLoginReward() ? "red_jump" : "red_idle", true);
}

void ReturnTaskWindow::ClaimLoginGift() {
    if (!_profile->CanClaimLoginReward()) return;
    // Booked before anything is shown, so that a quick second tap fails the test above.
    _profile->ClaimLoginReward();
    if (_loginGift) _loginGift->PlaySkeletonAnim("red_idle", true);
    auto look = std::make_shared<CommonRewardWindowData>();
    look->GiftType = GiftType::Red;
    RewardHelper::OnRewarded(Reward(LoginGift, 1), look, _profile->GetActivityName()).Detach();
    Messages().DispatchMessage(MessageKey::ReturnTask_DailyRewards, _profile->GetCurDay());
}

// The greatest prize

Task<> ReturnTaskWindow::InitPet() {
    auto place = _base->Need<UIGraph>("PetNode/Graph");
    // The anchor is the graph and not a gift box; by that ShowRewardTips knows that the pet was
    // tapped and answers.
    _base->Need("PetNode")->OnClick.Add(*this, [place] {
        if (!Stages().empty())
            Messages().DispatchMessage(MessageKey::Reward_ShowRewardTip, Stages().back().RewardsList,
                                       Handle<UIObject>(place));
    });
    UIHolder::Put("Assets/Game/Effects/Effect_UI_tongyongguangxiao1.prefab", _base->Need("PetEffect"), {2, 2, 0})
        .Detach();
    const PetEntry* row = Config<PetConfig>().QueryById(Pets::Siamese);
    // Without a row or a model the window opens all the same, just without the pet.
    if (!row) co_return;
    auto pet = co_await ToolkitUtils::CreateObjectToGGraph(row->QueryAssetPath(), place, 125);
    if (!pet) co_return;
    if (auto shadow = pet->Find("Shadow")) shadow->SetActive(false);
    if (auto body = pet->GetInChildren<SkeletalAnimation>(true)) body->TryPlaySkeletonAnim("idle", true);
}

// The pet itself tells what the last gift holds.
void ReturnTaskWindow::ShowRewardTips(const std::vector<Reward>& rewards, Handle<UIObject> anchor) {
    if (_rewardTip->IsShow() || !anchor || rewards.empty()) return;
    auto gift = anchor.As<CommonGift>();
    const bool isPet = rewards.front().Id == PetBox;
    // A box that can be claimed pays on a tap instead of explaining itself.
    if (gift && (isPet || gift->IsCanClaim())) return;
    _rewardTip->Show(rewards.front().Id, 1);
    const Vec2 place =
        isPet ? anchor->ToOther({0, -anchor->Height()}, *_base) : anchor->ToOther({anchor->Width() / 2, 0}, *_base);
    // Keeps the tip inside the window. With a tip 300 wide in a base of 1000 its centre stays
    // between 150 and 850, so an anchor at 950 puts its left edge at 700. The inner max keeps the
    // upper bound from falling below the lower when the base is narrower than the tip, which clamp
    // doesn't allow.
    const float half = _rewardTip->Width() / 2;
    _rewardTip->SetPosition(
        {std::clamp(place.X, half, std::max(half, _base->Width() - half)) - half, place.Y - _rewardTip->Height()});
}

}  // namespace Game
