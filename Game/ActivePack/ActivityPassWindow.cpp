/*
 * Shows the activity pass as a row of stage items and plays in the points earned since the last
 * look. Initialize loads the icons and builds the items from the old ActiveValue. OnShown then
 * starts CountPointsIn, which needs the profile, list and items from Initialize. A tap on a
 * present goes from the stage item through its callback to the window, which claims it in the
 * profile and pays it out. The items keep no claim state of their own and ask the profile each
 * time.
 */
#include "Game/ActivePack/ActivityPassWindow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/ActivePack/ActivityPassProfile.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DailyTasks/DailyTaskProfile.h"
#include "Game/Guide/GuideManager.h"

namespace Game {

UI_CLASS(ActivityPassWindow);
UI_CLASS(ActivityPassHelpWindow);
UI_CLASS(CompPassStageItem);
UI_CLASS(ActivityPassRewardItem);

static constexpr const char* Glow = "Assets/Game/Effects/Effect_UI_tongyongguangxiao1.prefab";

// A reward

void ActivityPassRewardItem::Initialize(const Reward& reward) {
    _icon = Need<CommonRewardIconItem>("CompRewardIcon");
    _icon->InitUI(Need<UIText>("Amount"));
    _icon->SetData(reward).Detach();
}

void ActivityPassRewardItem::Refresh(bool canClaim) {
    Need("EffectSlot")->SetVisible(canClaim);
    // The running tween tells whether the icon already pulses, so repeated calls with the same
    // answer don't restart it.
    if (canClaim == _pulse.IsActive()) return;
    _pulse.Kill();
    // The tween may have been stopped at any size up to 1.1, so the icon is put back to its own.
    _icon->SetScale(1);
    if (!canClaim) return;
    _pulse = Tween::FromTo<float>(_icon.Life(), 1, 1.1f, 0.5f, [icon = _icon](float scale) {
                 icon->SetScale(scale);
             }).SetLoops(-1, true);
}

// A stage

void CompPassStageItem::Initialize(int stagePoint, std::function<void(int, bool)> claim) {
    // Set first, since CheckStageState and the click handlers below read it.
    StagePoint = stagePoint;
    _rewards.clear();
    auto pass = Profile<ActivityPassProfile>();
    // The bar covers the stretch from this stage to the next. With stages at 10 and 30 and 18
    // points its maximum is 20 and its value 8. The last stage gets a number not above 0, so its
    // bar is hidden.
    const int way = pass->GetMaxValueOfStagePoint(stagePoint);
    auto bar = Need<UIProgressBar>("Progress");
    bar->SetVisible(way > 0);
    bar->SetMax(std::max(way, 0));
    bar->SetValue(std::max(pass->ActiveSave.ActiveValue - stagePoint, 0));
    Need("ValueText")->SetText(std::to_string(stagePoint));
    // The result is used without a check, so stagePoint must be one of the profile's stages.
    const auto& stage = *std::ranges::find(pass->Stages(), stagePoint, &ActivityPassStage::Activity);
    for (bool isFree : {true, false}) {
        const std::string track = isFree ? "Free" : "Premium";
        auto list = Need<UIList>(track + "Rewards");
        list->ReturnAll();
        for (const Reward& reward : isFree ? stage.FreeRewards : stage.PremiumRewards) {
            _rewards.push_back(list->AddItem().As<ActivityPassRewardItem>());
            _rewards.back()->Initialize(reward);
        }
        // The area of a track and its button do the same thing.
        for (const std::string& part : {track, track + "Btn"})
            Need(part)->OnClick.Set(*this, [this, claim, isFree] {
                if (Profile<ActivityPassProfile>()->CanClaim(isFree, StagePoint)) claim(StagePoint, isFree);
                // The claim is recorded before the callback returns, so this already reads the new
                // state.
                CheckStageState();
            });
    }
    CheckStageState();
}

void CompPassStageItem::CheckStageState() {
    const PassStageState state = Profile<ActivityPassProfile>()->GetStageState(StagePoint);
    // The pages of the controller bear the names of the enum's values, so the two must be renamed
    // together.
    SelectPage("StageState", EnumName(state));
    for (const auto& reward : _rewards)
        reward->Refresh(state != PassStageState::NotComplete && state != PassStageState::ClaimedBoth);
    RefreshTouchAble();
}

// Each track is switched by itself: after the free present is taken, only the premium side still
// answers touches.
void CompPassStageItem::RefreshTouchAble() {
    for (bool isFree : {true, false}) {
        const bool canClaim = Profile<ActivityPassProfile>()->CanClaim(isFree, StagePoint);
        const std::string track = isFree ? "Free" : "Premium";
        for (const std::string& part : {track, track + "Btn"}) Need(part)->SetTouchable(canClaim);
    }
}

// Fills this stage's part of the way and ends at once when the points don't go beyond the stage or
// the bar is hidden. From a stage at 10 with the next at 30, a total of 25 fills to 15, while 50
// is held to the full 20.
Task<> CompPassStageItem::PlayProgressAnim(int totalPoint) {
    auto bar = Need<UIProgressBar>("Progress");
    if (!bar->IsVisible() || totalPoint <= StagePoint) co_return;
    co_await bar->TweenTo(std::min<double>(totalPoint - StagePoint, bar->Max()), 0.2f).WaitForEnd();
}

// The window

Task<> ActivityPassWindow::Initialize() {
    _pass = Profile<ActivityPassProfile>();
    // Once seen, the window opens by itself only when there is a present to claim, unless the flag
    // is set again.
    _pass->ChangeAutoOpenWindow(false);
    std::vector<Reward> rewards;
    for (const ActivityPassStage& stage : _pass->Stages())
        for (const auto& track : {stage.FreeRewards, stage.PremiumRewards})
            rewards.insert(rewards.end(), track.begin(), track.end());
    // Awaited before InitStageList, whose items set these icons.
    co_await IconLoadHelper::LoadPackage(rewards);

    auto base = Content()->Need<UIComponent>("BaseNode");
    ToolkitUtils::LoadTextComponentToGGraph("ActivityPass/Prefab/ActivityPassWindowTitle.prefab",
                                            base->Need<UIGraph>("TitleHolder"));
    // Shows the old score without the waiting points; CountPointsIn runs it up later.
    base->Need("XpBtn/CurrentScore")->SetText(std::to_string(_pass->ActiveSave.ActiveValue));
    base->Need("XpBtn")->OnClick.Add(*this, [this] { GoToTasks(); });
    base->Need("HelpBtn")->OnClick.Add(*this, [this] { System().Open<ActivityPassHelpWindow>().Detach(); });
    base->Need("BubbleTips")->SetVisible(!Profile<DailyTaskProfile>()->HasCompleteAllTask(RefreshType::DailyTask));
    CloseWith(base->Need<UIButton>("CloseBtn"));
    ShowCountdown(base->Need("TimerText"), _pass->EndDateTime());
    InitStageList();
}

void ActivityPassWindow::InitStageList() {
    _list = Content()->Need<UIList>("BaseNode/PassGList");
    _list->ReturnAll();
    for (const ActivityPassStage& stage : _pass->Stages()) {
        // The items stand in the order of Stages(), which PlayProgressAnim needs to find a stage's
        // item by its index.
        _itemList.push_back(_list->AddItem().As<CompPassStageItem>());
        _itemList.back()->Initialize(stage.Activity,
                                     [this](int stagePoint, bool isFree) { ClaimStageReward(stagePoint, isFree); });
    }
}

// A free function, so nothing in it touches the window, which is already closing while this waits.
static Task<> OpenTasks() {
    co_await Milliseconds(200);
    GoToManager::GoToDailyTask();
}
void ActivityPassWindow::GoToTasks() {
    AutoCheckWindowQueue = false;
    Close();
    OpenTasks().Detach();
}

void ActivityPassWindow::ClaimStageReward(int stagePoint, bool isFree) {
    // The profile marks and saves the claim first and returns the rewards once. An empty answer
    // means that it was refused or held nothing, and then nothing is paid.
    const std::vector<Reward> rewards = _pass->ClaimStageReward(stagePoint, isFree);
    if (rewards.empty()) return;
    RewardHelper::OnRewarded(rewards, nullptr,
                             Format("ActivityWindow_{0}_{1}", isFree ? "FreeRewards" : "PremiumRewards", stagePoint))
        .Detach();
}

// Points that have come

void ActivityPassWindow::OnShown() {
    UIWindowView::OnShown();
    CountPointsIn().Detach();
}

// As the stages ascend, the last one reached has the index of this count minus 1.
int ActivityPassWindow::ReachedStages(int points) const {
    return static_cast<int>(std::ranges::count_if(
        _pass->Stages(), [points](const ActivityPassStage& stage) { return stage.Activity <= points; }));
}

Task<> ActivityPassWindow::CountPointsIn() {
    // Both are read before AfterProgressAnim, which moves the waiting points into ActiveValue.
    // With 20 counted in and 15 waiting they are 20 and 35.
    const int before = _pass->ActiveSave.ActiveValue, target = before + _pass->ActiveSave.TempValue;
    if (target == before) {
        for (const auto& item : _itemList) item->CheckStageState();
        // At least 1, so that an empty list doesn't divide by zero. With 4 of 10 stages reached
        // the list jumps to (4 - 1) / 10 = 0.3; with none reached, -0.1 is clamped to 0.
        const float stages = static_cast<float>(std::max<size_t>(_itemList.size(), 1));
        if (UIScrollPane* pane = _list->Scroll())
            pane->SetShare({std::clamp(static_cast<float>(ReachedStages(target) - 1) / stages, 0.0f, 1.0f), 0});
    } else {
        // Counted in and saved before the animation, so closing the window midway loses nothing.
        // The items also need it, as their CheckStageState reads ActiveValue.
        _pass->AfterProgressAnim();
        co_await PlayProgressAnim(target);
        auto score = Content()->Need("BaseNode/XpBtn/CurrentScore");
        Tween::FromTo<int>(*this, before, target, 0.3f,
                           [score](int points) { score->SetText(std::to_string(points)); });
    }
    // Comes after the bars have run, so a guide doesn't start in the middle of them.
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
}

Task<> ActivityPassWindow::PlayProgressAnim(int target) {
    // Keeps touches off until the last bar is done, because items already become claimable on the
    // way.
    TouchHold hold;
    co_await Milliseconds(200);
    // With no stage reached there is no item at index reached - 1, and the list stays where it is.
    if (const int reached = ReachedStages(target); reached > 0) {
        const auto& last = _itemList[static_cast<size_t>(reached - 1)];
        // Stays 0 without a scroll pane, which skips the scrolling and the division by it.
        const float width = _list->Scroll() ? _list->Scroll()->ContentSize().X : 0;
        // Scrolls to the right edge of the last reached item as a share of the content: an edge at
        // 600 of 2000 gives 0.3. The time grows with the stages, so 3 of them take 0.6 seconds.
        if (width > 0)
            co_await ToolkitUtils::ScrollViewTo(_list, std::clamp((last->X() + last->Width()) / width, 0.0f, 1.0f),
                                                0.2f * static_cast<float>(reached), Ease::Linear)
                .WaitForEnd();
    }
    for (const auto& item : _itemList) {
        // Every item is brought up to date just before its own bar runs, so the stages open one
        // after another. The bars are awaited in turn, and those beyond the target return at once.
        item->CheckStageState();
        co_await item->PlayProgressAnim(target);
    }
}

// How it works

Task<> ActivityPassHelpWindow::Initialize() {
    Content()->Need("TouchPad")->OnClick.Add(*this, [this] { CloseWindow(); });
    UIHolder::Put(Glow, Content()->Need("BaseNode/EffectMountPoint"), {3, 3, 3}).Detach();
    return {};
}

}  // namespace Game
