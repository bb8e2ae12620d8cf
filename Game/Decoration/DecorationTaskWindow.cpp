/*
 * Lists the decoration tasks that are active, pays for those that are completed and lets the
 * player spend stars on the next one. Initialize fills the window; OnShown then starts Arrive,
 * which settles completed tasks, asks the reward stage for its gifts and rebuilds the list after
 * either step that returns true. The rows made by RefreshTaskList are shared: the tips depend on
 * whether there are any, and the payout and the entrance animation walk over them. A tap goes
 * through Confirm, either to StartTask, which closes the window and announces the task by message,
 * or to the window about missing stars.
 */
#include "Game/Decoration/DecorationTaskWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Decoration/DecorationMessages.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Decoration/DecorationTaskItem.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Decoration/RewardStage.h"
#include "Game/Decoration/StarLackTipsWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

UI_CLASS(DecorationTaskWindow);

static constexpr float Beat = 0.4f;  // between one row and the next

Task<> DecorationTaskWindow::Initialize() {
    _currencyHud = Content()->Need<CommonCurrencyHudComponent>("HudCurrency");
    _currencyHud->SetData(
        std::vector<int>{CurrencyConfig::DecorateCoin, CurrencyConfig::Gem, Config<CurrencyConfig>().CurrentCityCoin()},
        true);
    _currencyHud->HideAddButton();
    CloseWith(Content()->Need<UIButton>("BaseNode/BtnClose"));
    _rewardStage = Content()->Need<RewardStage>("BaseNode/RewardStage");
    _rewardStage->Refresh();
    RefreshTaskList();
    // Must follow RefreshTaskList, as it decides by _rows whether the tips are visible.
    CheckTips();
    co_await _heroine.ShowIn(Content()->Need<UIGraph>("BaseNode/RudRoot"));
}

void DecorationTaskWindow::OnShown() {
    Window::OnShown();
    // Confirm raises this flag and nothing else lowers it, so without the reset a window shown
    // again would ignore its rows' taps.
    _isClick = false;
    Arrive().Detach();
}

// The list

void DecorationTaskWindow::RefreshTaskList() {
    Handle<DecorationTaskProfile> tasks = Profile<DecorationTaskProfile>();
    tasks->CheckActivatedTask();
    auto list = Content()->Need<UIList>("BaseNode/TaskList");
    // The shown rows and _rows are emptied together; a leftover handle would be paid or animated
    // again and would keep the tips hidden.
    list->ReturnAll();
    _rows.clear();
    for (const TaskRef& task : tasks->CurDecTaskEntry().GetActivatedTasks()) {
        // Stars and rewards are later read from a row's entry without a check, so a task without
        // one gets no row.
        if (!task->Entry()) continue;
        auto row = list->AddItem().As<DecorationTaskItem>();
        row->SetAlpha(1);
        row->Init(task, [this, row] { Confirm(row); });
        _rows.push_back(row);
    }
}

// Where the next home waits for its first task; empty when there is none.
static std::string TownOfNextHome(int city) {
    const int next = Config<CityConfig>().GetNextCityId(city);
    const DecorationTaskEntry* first = Config<DecorationTaskConfig>().GetFirstTaskByCityId(next);
    // A next city without a first task and one whose first task is finished both give an empty
    // name, which CheckTips takes as no home to announce.
    const bool waits = first && !Profile<DecorationTaskProfile>()->CheckTaskFinished(first->Id);
    return waits ? Config<CityConfig>().GetCityNameById(next) : "";
}

// The text is set even while rows hide it. The last room of a city is asked about first: it names
// the next house, or sends the player to a new map when TownOfNextHome is empty. In another room,
// gifts not yet received come next. What is left, including no room at all, keeps COMING_SOON.
void DecorationTaskWindow::CheckTips() {
    auto tips = Content()->Need("BaseNode/TipsText");
    tips->SetVisible(_rows.empty());
    Handle<DecorationTaskProfile> tasks = Profile<DecorationTaskProfile>();
    const StageRewardEntry* room = tasks->GetNeedShowEntry();
    const char* text = "COMING_SOON";
    std::string town;
    if (room && Config<DecorationTaskStageRewardConfig>().IsTheLastRoomThisCity(room->CityId, room->Id)) {
        town = TownOfNextHome(room->CityId);
        text = town.empty() ? "TIPS_GO_TO_NEW_MAP" : "HOME_NEXT_HOUSE";
    } else if (room && !tasks->CheckHasReceivedAllRewardOnRoom(room->Id)) {
        text = "TIPS_CLAIM_REWARD";
    }
    tips->SetText(StringUtils::GetLocalizedString(text, town));
}

// What has been done

Task<> DecorationTaskWindow::Arrive() {
    // Completed tasks are settled and the stage's progress is refreshed before the stage is asked
    // for gifts, so one that was earned just now can still be handed out on this visit.
    if (co_await CheckFinishTask()) co_await ShowNewActivateTask();
    if (co_await _rewardStage->ReceiveGifts()) co_await ShowNewActivateTask();
    // Comes last so that the count of finished tasks includes those that were settled above.
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>(
        {ClassViewName, std::to_string(Profile<DecorationTaskProfile>()->GetFinishedTaskCountOnCity())});
}

// All is paid at once, whatever happens while the coins fly.
Task<bool> DecorationTaskWindow::CheckFinishTask() {
    Handle<DecorationTaskProfile> tasks = Profile<DecorationTaskProfile>();
    // A copy, so that sorting out the unfinished rows leaves _rows whole and the waits below work
    // on handles of their own.
    std::vector<Handle<DecorationTaskItem>> done = _rows;
    std::erase_if(done, [&](const auto& row) { return !tasks->CheckIsCompleted(row->Id()); });
    if (done.empty()) co_return false;
    TouchHold hold;
    // There is no wait in this loop: with three completed tasks, all three are recorded and
    // granted before the first animation begins. The second loop changes just what is displayed.
    for (const auto& row : done) {
        const Reward reward = row->Entry()->TaskReward();
        tasks->FinishedTask(row->Id());
        if (reward.Amount > 0) RewardHelper::Grant({reward}, ViewName());
    }
    for (const auto& row : done) {
        const Reward reward = row->Entry()->TaskReward();
        if (reward.Amount > 0)
            _currencyHud->ChangeDisplayById(reward.Id, reward.Amount, true, row->Need("Completed")->ToRoot(Vec2{}),
                                            true);
        // Awaited, so the rows complete one after the other; a row without a reward plays this
        // too.
        co_await row->Transition("Complete").PlayToEnd();
    }
    co_await _rewardStage->RefreshProgress();
    co_return true;
}

Task<> DecorationTaskWindow::ShowNewActivateTask() {
    TouchHold hold;
    RefreshTaskList();
    CheckTips();
    for (const auto& row : _rows) {
        row->Transition("Activate").Play();
        // The row's transition isn't awaited, so the rows overlap: each starts 0.2 s after the one
        // before.
        co_await Seconds(Beat / 2);
    }
}

// What the player chooses

void DecorationTaskWindow::Confirm(const Handle<DecorationTaskItem>& row) {
    if (_isClick) return;
    // Raised before either branch, so a second tap can't start another task while the stars fly or
    // the window closes.
    _isClick = true;
    if (Profile<CurrencyProfile>()->CheckCurrencyNumById(CurrencyConfig::DecorateCoin, row->Entry()->Stars)) {
        StartTask(row).Detach();
        return;
    }
    Close();
    System().Open<StarLackTipsWindow>().Detach();
}

// The stars fly now; they are spent in the moment in which something changes for them.
Task<> DecorationTaskWindow::StartTask(Handle<DecorationTaskItem> row) {
    // Fetched while the row is still on display, because the message after Close needs it.
    const DecorationTaskEntry* task = row->Entry();
    // A free task skips the flight: with no icon to land there would be nothing to wait for.
    if (task->Stars > 0) {
        TouchHold hold;
        TaskSource<> landed;
        _currencyHud->TemporarySetToValue(CurrencyConfig::DecorateCoin, task->Stars, false, true);
        // At most five icons fly: a task for 3 stars sends 3, one for 12 sends 5. The last to land
        // sets landed, and the wait below ends.
        IconFlyHelper::PlayIconFlyingAnim(_currencyHud->GetAssignCurrencyIconById(CurrencyConfig::DecorateCoin),
                                          row->Need("Btn_Confirm/Star"),
                                          {.IconData = CurrencyConfig::DecorateCoin,
                                           .FlyCount = std::min(task->Stars, 5),
                                           .FlyTime = 0.7f,
                                           .TrailingEffectColor = IconFlyTrailingColor::Gold,
                                           .EveryFlightEndCallBack =
                                               [row] {
                                                   PlaySound(SoundEffect::FlyGold1);
                                                   if (row) row->Transition("Spring").Play();
                                               },
                                           .LastFlightEndCallBack = [landed] { landed.Set(); }});
        co_await std::move(landed).GetTask();
        co_await row->Transition("UseStar").PlayToEnd();
    }
    // The window is told to close before the message goes out, so the home can carry out the task
    // in view.
    Close();
    Messages().DispatchMessage(MessageKey::Decoration_DecorationTaskOnClick, task);
}

}  // namespace Game
