/*
 * Runs the window with the pages for daily tasks, weekly tasks and achievements. Initialize renews
 * the lists, fills the panels, picks the first page and then subscribes to messages. From there
 * on, a change of page or the closing of a reward window leads to RefreshPage, which renews just
 * the page in view. Panels ask for reward tips and payouts by message, and CloseWindow ends the
 * subscriptions before it closes.
 */
#include "Game/DailyTasks/DailyTasksWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Achievement/AchievementProfile.h"
#include "Game/Achievement/CompAchievementPanel.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/DailyTasks/CompTaskPanel.h"
#include "Game/DailyTasks/DailyTaskProfile.h"
#include "Game/DailyTasks/TaskWindowMessages.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(DailyTasksWindow);

static bool HasSomethingToClaim(RefreshType type) {
    Handle<DailyTaskProfile> tasks = Profile<DailyTaskProfile>();
    return tasks->AnyGiftReceivable(type) || tasks->AnyTaskCanComplete(type);
}

static PageType FirstPage() {
    // The order is the priority: a running guide, a player who hasn't passed the given level and
    // anything to claim for the day lead to the daily page. Then come the week and the
    // achievements, and with nothing to claim it is the daily page again.
    if (Guides().CheckGuideIsPlayingById(Lessons::Tasks) ||
        !Profile<RestaurantProfile>()->CheckLevelPassed(Levels::Numbered(1, 11)) ||
        HasSomethingToClaim(RefreshType::DailyTask))
        return PageType::DailyTaskPage;
    if (HasSomethingToClaim(RefreshType::WeeklyTask)) return PageType::WeeklyTaskPage;
    return Profile<AchievementProfile>()->AnyAchievementClaimable() ? PageType::AchievementPage
                                                                    : PageType::DailyTaskPage;
}

Task<> DailyTasksWindow::Initialize(DailyTasksWindowParameter data) {
    // Has to come first, since the panels and FirstPage read the lists that this may replace.
    Profile<DailyTaskProfile>()->CheckRefreshTask();
    Content()->Need<CommonEnergyHudComponent>("EnergyHud")->HideAddButton();
    _currencyHud = Content()->Need<CommonCurrencyHudComponent>("CurrencyHud");
    _currencyHud->SetData(std::vector<int>{Config<CurrencyConfig>().MaxUnlockedCityCoin(), CurrencyConfig::Gem}, true);
    _currencyHud->HideAddButton();

    auto base = Content()->Need<UIComponent>("BaseNode");
    CloseWith(base->Need<UIButton>("BtnClose"));
    _rewardTip = base->Need<CommonRewardTip>("CompRewardTip");
    base->Need<CompTaskPanel>("CompDailyTaskPanel")->Initialize(RefreshType::DailyTask);
    base->Need<CompTaskPanel>("CompWeeklyTaskPanel")->Initialize(RefreshType::WeeklyTask);
    base->Need<CompAchievementPanel>("CompAchievementPanel")->Initialize();
    // A page asked for by the caller wins over FirstPage. It is selected by name, so the names of
    // PageType must be those of the controller's pages.
    base->SelectPage("PageControl", EnumName(data.DefaultPage ? *data.DefaultPage : FirstPage()));

    // Added after the first page is selected, so that this choice doesn't refresh a panel that was
    // filled just now.
    base->Controller("PageControl")->OnChanged.Add(this, &DailyTasksWindow::RefreshPage);

    OnTouchBegin.Add(this, &DailyTasksWindow::HideRewardTips);
    Messages().RegisterMessage(MessageKey::CommonRewardWindow_Close, this, &DailyTasksWindow::RefreshPage);
    Messages().RegisterMessage(MessageKey::DailyTaskWindow_Close, this, &DailyTasksWindow::CloseWindow);
    Messages().RegisterMessage(MessageKey::DailyTaskWindow_GetReward, this, &DailyTasksWindow::OnGetReward);
    Messages().RegisterMessage(MessageKey::Reward_ShowRewardTip, this, &DailyTasksWindow::ShowRewardTips);
    return {};
}

// What was claimed, here or on another page, may have finished something on this one.
void DailyTasksWindow::RefreshPage() {
    auto base = Content()->Need<UIComponent>("BaseNode");
    // Here the page is found by its index, so the controller's pages must also stand in the order
    // of PageType's values.
    switch (static_cast<PageType>(base->Controller("PageControl")->Index())) {
        case PageType::DailyTaskPage: return base->Need<CompTaskPanel>("CompDailyTaskPanel")->RefreshTaskList();
        case PageType::WeeklyTaskPage: return base->Need<CompTaskPanel>("CompWeeklyTaskPanel")->RefreshTaskList();
        case PageType::AchievementPage: return base->Need<CompAchievementPanel>("CompAchievementPanel")->RefreshList();
    }
}

void DailyTasksWindow::OnShown() {
    UIWindowView::OnShown();
    auto tabs = Content()->Need<UIList>("BaseNode/ListPageSwitch");
    int index = 0;
    // The badges go by position, so this order must be that of the tabs in ListPageSwitch.
    for (RedPointEventType badge :
         {RedPointEventType::DailyTasksBtn, RedPointEventType::WeeklyTasksBtn, RedPointEventType::AchievementsBtn}) {
        auto tab = tabs->ItemAt(index++).As<UIComponent>();
        // A tab that already has its red point is only notified, so showing the window again
        // doesn't add a second one. Init may give nothing, hence the test.
        if (auto point = tab->ChildrenOf<RedPointNodeBase>(); !point.empty())
            point.front()->Notify();
        else if (auto added = RedPointEventSystem::Instance().Init(badge, tab, RedPointType::Normal, -90, 10))
            added->Notify();
    }
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
}

void DailyTasksWindow::CloseWindow() {
    _rewardTip->ImmediatelyHide();
    // Unsubscribes before closing, so that no message reaches a window that is going away.
    Messages().RemoveMessage(this);
    Close();
}

void DailyTasksWindow::ShowRewardTips(const std::vector<Reward>& rewards, Handle<UIObject> anchor) {
    // A tip in view stays as it is until it is hidden; a second request doesn't replace it.
    if (_rewardTip->IsShow() || !anchor) return;
    _rewardTip->Show(rewards);
    auto base = Content()->Need("BaseNode");
    const Vec2 place = anchor->ToOther({anchor->Width() / 2, 0}, *base);
    // Keeps the tip within the base from side to side. With a base of 1000 and a tip of 300, half
    // is 150 and an anchor at 950 is moved to 850, so the tip spans 700 to 1000. The max keeps the
    // upper bound from falling below the lower one, which std::clamp doesn't allow; a tip wider
    // than the base starts at its left edge.
    const float half = _rewardTip->Width() / 2, x = std::clamp(place.X, half, std::max(half, base->Width() - half));
    _rewardTip->SetPosition({x - half, place.Y - _rewardTip->Height()});
}
void DailyTasksWindow::HideRewardTips() {
    if (!_rewardTip->IsHide()) _rewardTip->Hide();
}

// Achievements pay without a window of their own: money flies into its bar, the rest into the bag.
void DailyTasksWindow::OnGetReward(const std::vector<Reward>& rewards, const std::string& channel,
                                   const Value& source) {
    const auto* icon = source.As<Handle<UIObject>>();
    // Granted before the icon is looked at: without one the player still gets the rewards, and
    // just the animation is left out.
    const Granted granted = RewardHelper::Grant(rewards, channel);
    if (!icon || !*icon) return;
    // What the currency bar doesn't show flies to the bag as 1 to 5 icons: an amount of 3 sends 3,
    // an amount of 12 sends 5.
    for (const DisplayReward& row : granted.Rows())
        if (_currencyHud->CheckHudHasCurrencyById(row.TargetId))
            _currencyHud->ChangeDisplayById(row.TargetId, row.TargetAmount, *icon, true, true);
        else
            IconFlyHelper::PlayIconFlyingAnim(
                *icon, IconFlySharedConsts::BagPosition(),
                {.IconData = row.TargetId, .FlyCount = std::clamp(row.TargetAmount, 1, 5), .TweenToScale = 0.6f});
}

}  // namespace Game
