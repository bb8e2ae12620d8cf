/*
 * Presents the end of a styling show as a won or a lost window built on one shared base.
 * Initialize stores the data and fills the view while the buttons are still hidden; the first
 * OnShown then starts Reveal, which plays the subclass's animation. While that plays, _isPlaying
 * makes the continue button skip and the replay button do nothing; afterwards either one collects
 * the rewards and closes the window. The win window settles score and payment before it builds its
 * view, because the view reads the old score, the new stage and the granted rewards.
 */
#include "Game/DressUpTask/UI/DressUpTaskResultWindow.h"

#include <algorithm>
#include <map>

#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Utf8.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Common/CommonRewardUI/CommonRewardItem.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/DUTaskClothingStyleItem.h"
#include "Game/DressUpTask/DressUpTaskHelper.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/DressUpTask/StylingMessages.h"
#include "Game/DressUpTask/StylingResultMessages.h"
#include "Game/DressUpTask/UI/DressUpTaskWardrobeWindow.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(DressUpTaskWinWindow);
UI_CLASS(DressUpTaskFailWindow);

// What both have

void DressUpTaskResultWindow::BeginResult(DressUpTaskResultWindowData data) {
    // Has to come first in both Initialize methods, since all that follows reads _data. TaskData
    // is dereferenced on the next line, so it must not be null.
    _data = std::move(data);
    Profile<DressUpTaskProfile>()->ShowTaskResultWindowHandler(*_data.TaskData);
    Content()->Need("BtnContinue")->OnClick.Add(*this, [this] { OnContinueButtonClick().Detach(); });
    Content()->Need("BtnReplay")->OnClick.Add(*this, [this] { OnReplayButtonClick().Detach(); });
    // The page goes from HideAll to OnlyShowContinue while the animation runs, and to ShowAll once
    // Reveal has finished.
    ShowButtons("HideAll");
    // Stays at zero as long as the window is up; OnHide restores it.
    Windows().ChangeModalLayerAlpha(0);
}
void DressUpTaskResultWindow::ShowButtons(const char* page) {
    Content()->SelectPage("ButtonDisplayStatus", page);
}

void DressUpTaskResultWindow::OnShown() {
    Window::OnShown();
    // OnShown may come more than once, also by way of DoShowAnimation. The exchange returns the
    // old value, so the result is revealed on the first call and not replayed later.
    if (!std::exchange(_isShowed, true)) Reveal().Detach();
}
Task<> DressUpTaskResultWindow::Reveal() {
    // Set before the first await, so that a press during the animation is taken as a skip and not
    // as leaving.
    _isPlaying = true;
    co_await PlayShowAnimation();
    ShowButtons("ShowAll");
    _isPlaying = false;
}
void DressUpTaskResultWindow::OnHide() {
    Window::OnHide();
    Windows().RestoreModalLayerAlpha();
}

// Her rival has something to say about it.
void DressUpTaskResultWindow::TryPlayResultDialogue(int firstStory) {
    // Tasks without a daily rival stay silent. The random offset picks one story from a run that
    // begins at firstStory; the won and the lost window pass starts that lie ten apart.
    if (_data.TaskData->IsDailyPKTask())
        DialogueManager::Instance()->PlayDialogue(firstStory + Random::Shared().Range(0, 10));
}

// CloseWindow ends here too, so closing the window by other means behaves like this button: the
// first press during the animation skips, a later one leaves.
Task<> DressUpTaskResultWindow::OnContinueButtonClick() {
    if (_isPlaying) co_return Skip();
    // Collect takes time, and a second press meanwhile would collect and close again. The old
    // value true stops it here.
    if (std::exchange(_isLeaving, true)) co_return;
    co_await Collect();
    Leave(false);
}
Task<> DressUpTaskResultWindow::OnReplayButtonClick() {
    // The order of the two tests matters: during the animation the first one ends the check, so
    // _isLeaving stays false and the buttons still work afterwards.
    if (_isPlaying || std::exchange(_isLeaving, true)) co_return;
    co_await Collect();
    // Lives until the coroutine ends, and so spans both the wardrobe's reset and the closing.
    TouchHold hold;
    // The wardrobe is reset before this window goes, so it is ready when it comes into view. If
    // none is open, there is nothing to reset.
    if (auto wardrobe = Windows().FindUIView<DressUpTaskWardrobeWindow>()) co_await wardrobe->ResetUI();
    Leave(true);
}
// The score window beneath closes itself on the first message. The wardrobe is told to close only
// when she goes on; for a replay it stays open and is what she returns to.
void DressUpTaskResultWindow::Leave(bool replay) {
    CloseImmediately();
    Messages().DispatchMessage(MessageKey::DressUpTask_ImmediatelyCloseScoreWindow);
    if (!replay) Messages().DispatchMessage(MessageKey::DressUpTask_ImmediatelyCloseWardobeWindow);
    BGMSwitcher::FadeIn(Bgm::DressUpTask, 3);
}

// Won

Task<> DressUpTaskWinWindow::Initialize(DressUpTaskResultWindowData data) {
    BeginResult(std::move(data));
    // Must run before InitUI, which shows the stage, the new best and the currencies that are
    // worked out here.
    Settle();
    InitUI();
    return {};
}

void DressUpTaskWinWindow::Settle() {
    DressUpTaskData& task = *_data.TaskData;
    // The old score and stage are read before UpdateScore stores the new one. Later steps compare
    // old with new to show the new best and to find the goals reached for the first time.
    _oldScore = task.Score;
    _oldStage = task.QueryStageByScore(_oldScore);
    _newStage = task.QueryStageByScore(_data.Score);
    const std::vector<Reward> rewards = task.QueryWinReward(_oldScore, _data.Score);
    task.UpdateScore(_data.Score, true);
    Profile<DressUpTaskProfile>()->SaveToCache();  // reaches the disk together with what is paid
    // The payment happens here. The rows that come back are kept for display, so the later flights
    // into the bag are pictures of something already paid.
    _rewards = RewardHelper::Grant(rewards, ClassViewName).Rows();
    // Sent after the score is updated and the rewards are granted, so listeners find the new
    // state. Daily tasks report style, difficulty and type, the others their id and the stage
    // reached.
    if (const DressUpDailyTaskData* daily = task.AsDressUpDailyTaskData())
        Messages().DispatchMessage(MessageKey::DressUpTask_DailyTaskComplete, daily->FirstStyle(),
                                   EnumName(daily->Difficulty), _data.Score, EnumName(daily->Type()));
    else
        Messages().DispatchMessage(MessageKey::DressUpTask_SystemTaskCompleted, task.Id, _data.Score, _newStage);
}

void DressUpTaskWinWindow::InitUI() {
    auto money = Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    // Amounts are added up for each currency id, so two rewards of 50 and 30 in the same currency
    // become one entry of 80. Rewards whose entry is no CurrencyEntry are left out.
    std::map<int, int> won;
    for (const DisplayReward& reward : _rewards)
        if (dynamic_cast<const CurrencyEntry*>(reward.TargetEntry())) won[reward.TargetId] += reward.TargetAmount;
    _hasCurrencyReward = !won.empty();
    if (_hasCurrencyReward) money->SetData(won, true);
    money->HideAddButton();
    // Both displays wait out of sight; Collect brings them in when there is something to fly to
    // them.
    money->Hide(HideAnimType::TopExit, true, 0);
    auto hearts = Content()->Need<CommonEnergyHudComponent>("CompEnergyHud");
    hearts->HideAddButton();
    hearts->Hide(HideAnimType::TopExit, true, 0);

    auto result = Content()->Need<UIComponent>("CompResult");
    result->Need("CompScore/TextScore")->SetText(std::to_string(_data.Score));
    // A strict comparison: reaching the old score again is no new best.
    result->Need("CompScore/CompNewBest")->SetVisible(_oldScore < _data.Score);
    const int stages = _data.TaskData->MaxStage();
    // With three stages, stage 3 is perfect, stage 1 is plain and stage 2 gets the ordinary text.
    // A task with fewer than two stages has no grades and also gets the ordinary text.
    const bool isPerfect = stages >= 2 && _newStage == stages, isPlain = stages >= 2 && _newStage == 1;
    result->Need("Word")->SetText(StringUtils::GetLocalizedString(isPerfect ? "DRESSUP_TASK_PERFECT"
                                                                  : isPlain ? "DRESSUP_TASK_PLEASED"
                                                                            : "DRESSUP_TASK_WON"));
    Content()->Need<UIComponent>("Thrown")->SelectPage("Look", isPerfect ? "perfect" : isPlain ? "plain" : "good");
    // Runs until a number has no diamond in the view. With two stages the first two are shown and
    // any further ones hidden; below two stages all are hidden.
    for (int i = 1; auto diamond = result->Find<UIComponent>(Format("GraphDiamondPos_{0}", i)); ++i)
        diamond->SetVisible(stages >= 2 && i <= stages);
    // Without diamonds the score takes the middle, 20 above the exact centre, and grows. In a
    // result 600 high, a score 200 high lands at (600 - 200) / 2 - 20 = 180.
    if (stages < 2) {
        auto score = result->Need("CompScore");
        score->SetY((result->Height() - score->Height()) / 2 - 20);
        score->SetScale(1.3f);
    }
    Content()->Need("CompReward")->SetVisible(false);
}

static Task<> ThrowFlowers(Handle<UIComponent> place) {
    for (const auto& flower : place->ChildrenOf<UIComponent>()) {
        // Hidden flowers are passed over before the pause, so they leave no gap in the rhythm.
        // Each fall is started without waiting for its end; the next follows after 150
        // milliseconds.
        if (!flower || !flower->IsVisible()) continue;
        flower->Transition("Fall").Play();
        co_await Milliseconds(150);
    }
}

Task<> DressUpTaskWinWindow::PlayShowAnimation() {
    auto result = Content()->Need<UIComponent>("CompResult");
    FadeFrame(1);
    // Attached before the transition is played, so that the light goes out when the label is
    // reached.
    result->Transition("Show").OnLabel("HideWinImage", [this] { FadeFrame(0); });
    result->SetVisible(false);
    co_await Milliseconds(800);
    result->SetVisible(true);
    ThrowFlowers(Content()->Need<UIComponent>("Thrown")).Detach();
    // The continue button is still hidden during the pause above, but CloseWindow can already
    // skip. In that case the banner's transition and sound are left out altogether. The flag is
    // tested again before later steps because a skip may come during any wait.
    if (!_isSkipAnimation) {
        ShowButtons("OnlyShowContinue");
        PlaySound(SoundEffect::DUTaskShowWin);
        co_await result->Transition("Show").PlayToEnd();
    }
    co_await ShowDiamonds();
    auto score = result->Need<UIComponent>("CompScore");
    // InitUI has set this visibility from the scores, so it serves here as the record of a new
    // best.
    const bool isBest = score->Need("CompNewBest")->IsVisible();
    if (!_isSkipAnimation) co_await score->Transition(isBest ? "ShowWithBest" : "Show").PlayToEnd();
    co_await PlayRewardsAnimation();
    TryPlayResultDialogue(3780001);
}

// Light round the place where the banner comes.
void DressUpTaskWinWindow::FadeFrame(float alpha) {
    auto frame = Content()->Need("ImageYellowFrame");
    // A fade may still be running when the next one begins. It is ended first, as two tweens would
    // both write the alpha; the new one starts from whatever alpha is shown at that moment.
    Tween::KillAllOf(frame.Life());
    Tween::FromTo<float>(frame.Life(), frame->Alpha(), alpha, _isSkipAnimation ? 0 : 0.2f,
                         [frame](float shown) { frame->SetAlpha(shown); });
}

Task<> DressUpTaskWinWindow::ShowDiamonds() {
    constexpr SoundEffect Sounds[] = {SoundEffect::DUTaskWinDiamond1, SoundEffect::DUTaskWinDiamond2,
                                      SoundEffect::DUTaskWinDiamond3};
    // Tasks with fewer than two stages show no diamonds, so there is nothing to light.
    if (_data.TaskData->MaxStage() < 2) co_return;
    auto result = Content()->Need<UIComponent>("CompResult");
    for (int i = 1; i <= _newStage; ++i) {
        auto diamond = result->Find<UIComponent>(Format("GraphDiamondPos_{0}", i));
        if (!diamond) break;
        // Set before the skip test, so that a skipped show still ends with each reached diamond
        // lit; just the movement, the sound and the pause fall away.
        diamond->SelectPage("Status", "done");
        if (_isSkipAnimation) continue;
        diamond->Transition("show").Play();
        // There are three sounds. A fourth diamond would be animated without one, and the index
        // stays inside the array.
        if (static_cast<size_t>(i) <= std::size(Sounds)) PlaySound(Sounds[i - 1]);
        co_await Milliseconds(300);
    }
}

void DressUpTaskWinWindow::Skip() {
    // The flag is set before FadeFrame is called, which reads it and then fades in no time. A
    // second skip changes nothing.
    if (std::exchange(_isSkipAnimation, true)) return;
    FadeFrame(0);
    auto result = Content()->Need<UIComponent>("CompResult");
    auto score = result->Need<UIComponent>("CompScore");
    // Which of the two is running depends on whether there is a new best, so both are stopped.
    for (const char* name : {"Show", "ShowWithBest"}) score->Transition(name).Stop();
    result->Transition("Show").Stop();
}

Task<> DressUpTaskWinWindow::PlayRewardsAnimation() {
    if (_rewards.empty()) co_return;
    auto panel = Content()->Need("CompReward"), result = Content()->Need("CompResult");
    // More than eight rewards need two lines: the panel becomes 420 high instead of 260 and moves
    // up by 20, and the result rises by 80 to make room.
    const bool isTall = _rewards.size() > 8;
    panel->SetHeight(isTall ? 420 : 260);
    if (isTall) panel->SetY(panel->Y() - 20);
    panel->SetVisible(true);
    const float rise = isTall ? 80 : 0, seconds = _isSkipAnimation ? 0 : 0.3f;
    // Not awaited itself. It takes as long as the panel's unfolding below, which is awaited.
    Tween::FromTo<float>(result.Life(), result->Y(), result->Y() - rise, seconds,
                         [result](float y) { result->SetY(y); });
    co_await Tween::FromTo<float>(panel.Life(), 0, 1, seconds, [panel](float height) {
        panel->SetScale({1, height});
    }).WaitForEnd();
    // The cells are made after the panel has unfolded, and RewardItemList, which the loop below
    // and Collect use, is filled here.
    AddRewardCells();
    for (const auto& cell : RewardItemList) {
        // Asked again for each cell, so a skip in the middle lets the remaining ones appear
        // together without waiting. Otherwise each cell waits for its flight and its own animation
        // before the next begins.
        if (_isSkipAnimation) {
            cell->PlayAnimation(false).Detach();
        } else {
            co_await FlyFromNewDiamonds(cell);
            co_await cell->PlayAnimation();
        }
    }
}

// The size of RewardItemList is also the index of the next reward across both lines, so the list
// must be empty on entry. Nine rewards give the first line an end of 4 and the second an end of 9,
// which makes four cells above and five below.
void DressUpTaskWinWindow::AddRewardCells() {
    auto lines = Content()->Need<UIList>("CompReward/ListReward");
    lines->ReturnAll();
    const size_t count = _rewards.size(), lineCount = count > 8 ? 2 : 1;
    for (size_t line = 0; line < lineCount; ++line) {
        auto cells = lines->AddItem().As<UIComponent>()->Need<UIList>("RewardList");
        cells->ReturnAll();
        // An odd one goes below.
        for (size_t end = line + 1 == lineCount ? count : count / 2; RewardItemList.size() < end;) {
            auto cell = cells->AddItem().As<CommonRewardItem>();
            cell->Init(_rewards[RewardItemList.size()], 150);
            RewardItemList.push_back(cell);
        }
    }
}

// What a new goal has paid comes out of its diamond.
Task<> DressUpTaskWinWindow::FlyFromNewDiamonds(Handle<CommonRewardItem> cell) {
    const DressUpTaskEntry* entry = _data.TaskData->TaskEntry();
    // Tasks without an entry have no goal rewards to look up, and those with fewer than two stages
    // show no diamond to fly from.
    if (!entry || _data.TaskData->MaxStage() < 2) co_return;
    int item = cell->Id();
    // City coins are looked up under the id of gold in the goals' lists. The flying picture still
    // uses the cell's own id.
    if (Config<CurrencyConfig>().GetCurrencyType(item) == CurrencyType::CityCoin) item = CurrencyConfig::Gold;
    // Shared with the callbacks, so the count still exists for a flight that ends after this
    // coroutine has gone.
    auto inTheAir = std::make_shared<int>(0);
    // Covers just the goals newly reached. From old stage 1 to new stage 3 it visits entries 1 and
    // 2, which belong to diamonds 2 and 3. The size test protects against fewer reward lists than
    // stages.
    for (int stage = _oldStage; stage < _newStage && stage < static_cast<int>(entry->GoalRewards.size()); ++stage) {
        const std::vector<int>& ids = entry->GoalRewards[static_cast<size_t>(stage)].Ids;
        auto diamond = Content()->Need<UIComponent>("CompResult")->Find(Format("GraphDiamondPos_{0}", stage + 1));
        if (!diamond || std::ranges::find(ids, item) == ids.end()) continue;
        ++*inTheAir;
        constexpr float Size = 220;
        // Half the icon's size is taken off the diamond's centre, which gives the corner from
        // which the icon lies centred on the diamond.
        IconFlyHelper::PlayIconFlyingAnim(diamond->ToRoot(diamond->Size() / 2) - Vec2{Size, Size} / 2,
                                          Handle<UIObject>(cell->IconLoader()),
                                          {.IconData = cell->Id(),
                                           .FlyObjSize = Vec2{Size, Size},
                                           .FlyTime = 0.2f,
                                           .IsTweenToTargetSize = true,
                                           .LastFlightEndCallBack = [inTheAir] { --*inTheAir; }});
    }
    // Waits until the last flight has landed, so the cell appears afterwards. If no diamond paid
    // this item, the count is zero and there is no wait.
    co_await While([inTheAir] { return *inTheAir > 0; });
}

Task<> DressUpTaskWinWindow::Collect() {
    // Without cells nothing can fly, so she leaves at once and the displays stay hidden.
    if (RewardItemList.empty()) co_return;
    TouchHold hold;
    auto money = Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    auto hearts = Content()->Need<CommonEnergyHudComponent>("CompEnergyHud");
    if (_hasCurrencyReward) money->Show(ShowAnimType::TopEntry, false);
    // The hearts come in only if one of the rewards gives infinite energy.
    if (std::ranges::any_of(_rewards, [](const DisplayReward& reward) {
            return Config<ConsumablesConfig>().GetEffectType(reward.TargetId) == EffectType::InfiniteEnergy;
        }))
        hearts->Show(ShowAnimType::TopEntry, false);
    co_await Milliseconds(300);
    float seconds = 0;
    // The flights all start together, so the longest decides the wait: with 0.6 and 0.9 seconds it
    // is 0.9 + 0.2 = 1.1. Closing earlier would cut them off.
    for (const auto& cell : RewardItemList)
        seconds = std::max(seconds,
                           cell->PlayFlyInBagAnimation(
                               {.CurrencyHud = money, .EnergyHud = hearts, .HideSelfInTheBeginningOfFlying = false}));
    co_await Seconds(seconds + 0.2f);
}

// Lost

Task<> DressUpTaskFailWindow::Initialize(DressUpTaskResultWindowData data) {
    BeginResult(std::move(data));
    const DressUpTaskData& task = *_data.TaskData;
    if (const DressUpDailyTaskData* daily = task.AsDressUpDailyTaskData())
        Messages().DispatchMessage(MessageKey::DressUpTask_DailyTaskFail, daily->FirstStyle(),
                                   EnumName(daily->Difficulty), _data.Score, EnumName(daily->Type()));
    else
        Messages().DispatchMessage(MessageKey::DressUpTask_SystemTaskFail, task.Id, _data.Score);
    auto result = Content()->Need<UIComponent>("CompResult");
    result->Need("CompScore/TextScore")->SetText(std::to_string(_data.Score));
    // Near means that the score is at least as large as what is missing. A score of 60 with 40
    // missing is near, 40 with 60 missing is far.
    const bool isNear = _data.Score >= _data.Missing;
    Content()->SelectPage("Look", isNear ? "near" : "far");
    result->Need("Word")->SetText(
        StringUtils::GetLocalizedString(isNear ? "DRESSUP_TASK_LOST" : "DRESSUP_TASK_FAR", _data.Missing));
    const ClothingEntry* piece = _data.Advice;
    result->SelectPage("Advised", piece ? "yes" : "no");
    // Without a piece to recommend a general text is shown, and the return keeps the lines below
    // from reading a null piece.
    if (!piece) {
        result->Need("Advice")->SetText(StringUtils::GetLocalizedString("DRESSUP_TASK_ADVICE_ALL"));
        co_return;
    }
    // The upper-case category completes the text key, and the text found by it is put into the
    // sentence, which differs for a piece she owns and one she would have to buy.
    const std::string name = ToUpper(DressUpTaskHelper::CategoryConversion(piece->Category));
    result->Need("Advice")->SetText(StringUtils::GetLocalizedString(
        piece->CheckIsOwned() ? "DRESSUP_TASK_ADVICE_OWNED" : "DRESSUP_TASK_ADVICE_SHOP",
        StringUtils::GetLocalizedString("DRESSUP_TASK_" + name)));
    result->Need<DUTaskClothingStyleItem>("Piece/CompStyleItem")->SetData(piece->MainStyle());
    result->Need("Piece/LoaderBackground")->SetIcon(piece->BackgroundIconUrl());
    // The package is awaited before the icon is set from it. Initialize therefore ends only when
    // the picture can be shown.
    co_await IconLoadHelper::LoadPackage(piece->Id);
    result->Need("Piece/LoaderIcon")->SetIcon(piece->IconUrl());
}
void DressUpTaskFailWindow::LowerMusic(bool isLow) {
    // The volume is touched only when the state really changes, so calls may be repeated. The
    // manager is asked for only if it is placed.
    if (std::exchange(_isMusicLow, isLow) != isLow && BGMManager::IsPlaced())
        BGMManager::Instance()->FadeChangeBaseVolume(isLow ? 0.4f : 1);
}
Task<> DressUpTaskFailWindow::PlayShowAnimation() {
    LowerMusic(true);
    _failSound.Play(SoundEffect::DUTaskFail, {.IsLoop = false});
    ShowButtons("OnlyShowContinue");
    co_await Content()->Transition("Show").PlayToEnd();
    // The music comes back before the rival speaks.
    LowerMusic(false);
    TryPlayResultDialogue(3780011);
}
void DressUpTaskFailWindow::Skip() {
    Content()->Transition("Show").Stop();
}
void DressUpTaskFailWindow::OnDispose() {
    // The window may go while the animation is still running; without this the music would stay at
    // 0.4. After a finished animation it does nothing.
    LowerMusic(false);
    DressUpTaskResultWindow::OnDispose();
}

}  // namespace Game
