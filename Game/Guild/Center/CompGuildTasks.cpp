/*
 * Shows the guild's tasks, lets one be swapped for another and claims all finished ones together.
 * RefreshTaskList builds a row for each task in the guild profile and hands it the page's claim
 * callback, so a tap on one row ends in ClaimTask, which goes through every row. A swap stays
 * inside its row: Change replaces the task, fills the row again and sends a message that makes the
 * page update its free-change count. _isClaiming blocks rebuilding while claimed rows are
 * animated, and a looped one-second timer asks for a rebuild when the next draw is due.
 */
#include "Game/Guild/Center/CompGuildTasks.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guild/Center/CompGuildLevel.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/UserData/CurrencyDisplayMessages.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

UI_CLASS(CompGuildTasks);
UI_CLASS(CompGuildTaskItem);
REGISTER(GuildPageKind{GuildCenterPage::GuildTaskPage, "ui://GuildWindowPackage/CompGuildTasksPage"});

// A task

void CompGuildTaskItem::Initialize(TaskEntryRef task, Handle<CommonCurrencyHudComponent> purse, Callback claim) {
    // Change calls this again on a live row, so the steps here replace what the last task left:
    // handlers go in with Set, and ShowRewards empties its list first.
    _task = std::move(task);
    _purse = std::move(purse);
    _claim = std::move(claim);
    const DailyTaskEntry& row = *Config<DailyTaskConfig>().QueryById(_task->Id);
    std::string words = row.Description();
    if (GuildTaskInfo::IsStreak(static_cast<DailyTaskType>(row.CompleteType)))
        words = StringUtils::GetLocalizedString("GUILD_TASK_COLLECT_FIRST", words);
    Need("TaskDescText")->SetText(words);
    auto bar = Need<UIProgressBar>("TaskProgress");
    bar->SetMax(row.CompleteParam);
    // The bar is capped while the text shows the raw count: progress 12 of 10 fills the bar to 10
    // and reads 12/10.
    bar->SetValue(std::min(_task->Progress, row.CompleteParam));
    bar->SetText(Format("{0}/{1}", _task->Progress, row.CompleteParam));
    ShowRewards();
    const std::vector<int>& levels = Config<GuildConfig>().TaskUnlockLv;
    // Positions count from 1, so position 3 reads levels[2]. Position 0 becomes -1 and wraps to a
    // huge size_t, which fails the range check just as a position past the end does, and the text
    // stays as it was.
    if (const auto place = static_cast<size_t>(row.TaskPositionNum - 1); place < levels.size())
        Need("UnlockText")->SetText(StringUtils::GetLocalizedString("GUILD_INTERFACE_TIPS_62", levels[place]));
    Need("GoBtn")->OnClick.Set(this,
                               [type = static_cast<DailyTaskType>(_task->TaskType)] { GuildManager::ToDoTask(type); });
    Need("ReceiveBtn")->OnClick.Set(this, _claim);
    Need("RefreshBtn")->OnClick.Set(this, [this] { Change().Detach(); });
    SetButtonStatus();
    RefreshItemState();
}

void CompGuildTaskItem::ShowRewards() {
    const DailyTaskEntry& row = *Config<DailyTaskConfig>().QueryById(_task->Id);
    auto list = Need<UIList>("TaskRewardList");
    list->ReturnAll();
    _icons.clear();
    // Guild experience must stay the first entry, since FlyRewards sends the front icon to the
    // level badge. It is there even when the task has no bundle, so _icons is not empty after
    // this.
    std::vector<Reward> rewards{{Boosters::GuildExperience, row.Activity}};
    if (const RewardBundleEntry* bundle = Config<RewardBundleConfig>().QueryById(row.RewardId))
        rewards.insert(rewards.end(), bundle->BundledRewards.begin(), bundle->BundledRewards.end());
    for (const Reward& reward : rewards) {
        auto cell = list->AddItem().As<UIComponent>();
        cell->Need("PropIcon")->SetIcon(reward.ImageUrl());
        cell->Need("PropCount")->SetText(std::to_string(reward.Amount));
        _icons.emplace_back(reward.Id, cell->Need("PropIcon"));
    }
}

void CompGuildTaskItem::SetButtonStatus() {
    auto button = Need<UIComponent>("RefreshBtn");
    const bool isFree = Profile<GuildInformationProfile>()->GetFreeChangeTimes() > 0;
    button->SelectPage("RefreshType", isFree ? 0 : 1);
    button->Need("SpendTxt")->SetText(std::to_string(ChangePrice));
    TextFieldUitls::SetEnoughStyleText(button->Need<UIText>("SpendTxt"), ChangePrice, CurrencyConfig::Gem, 3, 3,
                                       "#FFF9F3");
}

void CompGuildTaskItem::RefreshItemState() {
    // The state's enum name doubles as the page name, so a renamed or added TaskState needs a
    // matching page in the UI.
    SelectPage("TaskState", EnumName(_task->State));
    if (_task->State == TaskState::Receivable) Transition("Receivable").Play();
}

// Payment and change are one step; what flies only tells of it.
Task<> CompGuildTaskItem::Change() {
    Handle<GuildInformationProfile> guild = Profile<GuildInformationProfile>();
    if (_task->State != TaskState::OnGoing) co_return;
    TaskEntryRef changed;
    // Fills changed in whichever branch runs. In the paid branch it travels with the sale as Mark,
    // and a refused sale ends the coroutine before changed is read.
    auto change = [&] { changed = guild->ChangeTask(_task, false); };
    TouchHold hold;
    if (guild->GetFreeChangeTimes() > 0) {
        change();
    } else {
        if (!Sell({.Price = ChangePrice, .Reason = {"GuildRefreshTask"}, .Mark = change})) co_return;
        co_await FlyMoney(CurrencyConfig::Gem, _purse, Need("RefreshBtn/Icon"));
    }
    co_await Transition("Changed").PlayToEnd();
    Initialize(changed, _purse, _claim);
    Messages().DispatchMessage(MessageKey::GuildSystem_ChangeTask);
}

void CompGuildTaskItem::FlyRewards(const Granted& rewards, int count, const Handle<UIObject>& guildLevel) {
    IconFlyHelper::PlayIconFlyingAnim(_icons.front().second, guildLevel,
                                      {.IconData = _icons.front().first, .FlyCount = count, .TweenToScale = 0.6f});
    for (const DisplayReward& row : rewards.Rows()) {
        // A granted reward starts from the icon with its id; one that has no icon in this row
        // starts from the last cell.
        auto from = std::ranges::find(_icons, row.RewardId, &std::pair<int, Handle<UIObject>>::first);
        const Handle<UIObject> icon = from == _icons.end() ? _icons.back().second : from->second;
        if (_purse && _purse->CheckHudHasCurrencyById(row.TargetId))
            _purse->ChangeDisplayById(row.TargetId, count, icon, true, true);
        else
            IconFlyHelper::PlayIconFlyingAnim(icon, IconFlySharedConsts::BagPosition(),
                                              {.IconData = row.TargetId, .FlyCount = count, .TweenToScale = 0.6f});
    }
}

// The page

void CompGuildTasks::Initialize() {
    Messages().RegisterMessage(MessageKey::GuildSystem_ChangeTask, this, &CompGuildTasks::RefreshTasksState);
    Messages().RegisterMessage(MessageKey::UserResources_CurrencyChange, this,
                               [this](CurrencyType, int, bool) { RefreshTasksState(); });
    Timer::Register(1, [this] { CountDown(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    RefreshTaskList();
}

void CompGuildTasks::Open() {
    RefreshTaskList();
    Need<CompGuildLevel>("GuildLevel")->Refresh();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({"CompGuildTask"});
}

void CompGuildTasks::RefreshGuildInfo() {
    RefreshTaskList();  // a higher level opens further ones
    Need<CompGuildLevel>("GuildLevel")->Refresh(true);
}

// A new day brings new tasks, once those that were claimed have gone.
void CompGuildTasks::CountDown() {
    const auto left = static_cast<int64_t>(TimeKit::GetTimeSpanByDate(_nextDraw));
    // A refresh turned away by _isClaiming is tried again on the next tick, since _nextDraw still
    // lies in the past.
    if (left < 1) return RefreshTaskList();
    Need("TimerText")->SetText(TimeKit::GetLeftTimeText(left));
}

void CompGuildTasks::RefreshTasksState() {
    Need("RefreshText")
        ->SetText(
            Format("{0}/{1}", Profile<GuildInformationProfile>()->GetFreeChangeTimes(), GuildTaskInfo::FreeChanges));
    for (const auto& row : _rows) row->SetButtonStatus();
}

void CompGuildTasks::RefreshTaskList() {
    // Rebuilding now would take away rows that are still being animated. ClaimTask calls this
    // again when it is done.
    if (_isClaiming) return;
    Handle<GuildInformationProfile> guild = Profile<GuildInformationProfile>();
    guild->CheckRefreshTasks();
    _nextDraw = DailyTaskConfig::GetNextRefreshTime(RefreshType::GuildTask);
    auto list = Need<UIList>("GuildTaskList/GuildTaskList");
    list->RemoveAll(true);
    _rows.clear();
    for (const TaskEntryRef& task : guild->GetTasks()) {
        auto row = list->AddItem().As<CompGuildTaskItem>();
        row->Initialize(task, Purse, [this] { ClaimTask().Detach(); });
        _rows.push_back(row);
    }
    RefreshTasksState();
    // With less than a second left CountDown calls back into this method, so calling it then could
    // recurse without end if the draw time has not moved on. At 0.5 s the text waits for the
    // timer's next tick.
    if (TimeKit::GetTimeSpanByDate(_nextDraw) >= 1) CountDown();
}

// All is the player's before anything moves.
Task<> CompGuildTasks::ClaimTask() {
    constexpr float FlySeconds = 0.6f, SlideSeconds = 0.6f;
    std::vector<std::pair<Handle<CompGuildTaskItem>, Granted>> claimed;
    for (const auto& row : _rows)
        if (Granted rewards = Profile<GuildInformationProfile>()->FinishedTask(row->TaskEntry()); !rewards.IsEmpty())
            claimed.emplace_back(row, std::move(rewards));
    if (claimed.empty()) co_return;
    _isClaiming = true;
    // Clears the flag also when the coroutine ends early; the handle is checked because the page
    // may be gone by then.
    AtScopeEnd over([page = Handle<CompGuildTasks>(this)] {
        if (page) page->_isClaiming = false;
    });
    TouchHold hold;
    co_await Milliseconds(200);
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_GuildTaskCanComplete);

    const auto count = static_cast<int>(claimed.size());
    // The more rows are claimed, the fewer icons fly for each reward: 4 for one row, 3 for two, 2
    // from three rows on.
    const int icons = count == 1 ? 4 : count == 2 ? 3 : 2;
    for (const auto& [row, rewards] : claimed) {
        row->RefreshItemState();
        PlaySound(SoundEffect::ReceiveAward);
        row->Transition("Received").Play([row, rewards, icons, level = Need("GuildLevel/Lv")] {
            row->FlyRewards(rewards, icons, level);
            // FlySeconds after its rewards set off, the row slides out to the left: one that is
            // 600 wide and rests at 0 ends at -875.
            Tween::Delay(
                FlySeconds,
                [row] {
                    const float rest = row->X();
                    Tween::FromTo<float>(row.Life(), rest, rest - row->Width() - 275, SlideSeconds,
                                         [row](float x) { row->SetX(x); });
                },
                row.Life());
        });
        // Up to six rows start 0.1 s apart. Beyond that the gap shrinks, so twelve rows start 0.05
        // s apart and all the gaps together stay at 0.6 s.
        co_await Seconds(std::min(0.1f, FlySeconds / static_cast<float>(count)));
    }
    // The loop has only started the animations. This waits for the last row's transition, 0.6 s of
    // flight, 0.6 s of sliding and 0.2 s to spare.
    co_await Seconds(claimed.back().first->Transition("Received").Duration() + FlySeconds + SlideSeconds + 0.2f);
    // Must be cleared before the refresh, which would otherwise return at once and leave the
    // claimed rows standing.
    _isClaiming = false;
    RefreshTaskList();
    Messages().DispatchMessage(MessageKey::GuildSystem_RePullGuildInfo);
}

}  // namespace Game
