/*
 * Shows the waiting achievement tiers one at a time. Initialize picks where to begin, and Refresh
 * fills one tip and sets a timer. The timer, a tap and CloseWindow all lead to ShowNext, which
 * moves on until Refresh finds nothing more and closes the window. The list in AchievementsManager
 * must stay as it is until then, because _nextShowIndex points into it.
 */
#include "Game/Achievement/AchievementsTipWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Achievement/AchievementsConfig.h"
#include "Game/Achievement/AchievementsManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"

namespace Game {

UI_CLASS(AchievementsTipWindow);

// Whoever played on and on has reached many. The newest are praised; all wait on the tasks' page.
static constexpr size_t MostAtOnce = 3;
static constexpr float Seconds = 2.2f;  // of each; a touch leads on sooner

Task<> AchievementsTipWindow::Initialize() {
    const size_t waiting = AchievementsManager::Instance().GetWaitTipList().size();
    // With 5 waiting this starts at index 2 and shows 2, 3 and 4; with 3 or fewer it starts at 0.
    _nextShowIndex = waiting > MostAtOnce ? waiting - MostAtOnce : 0;
    OnClick.Add(this, &AchievementsTipWindow::ShowNext);
    Refresh();
    return {};
}

bool AchievementsTipWindow::Refresh() {
    const std::vector<int>& waiting = AchievementsManager::Instance().GetWaitTipList();
    const AchievementsEntry* tier =
        _nextShowIndex < waiting.size() ? Config<AchievementsConfig>().QueryById(waiting[_nextShowIndex]) : nullptr;
    ++_nextShowIndex;
    if (!tier) {
        Close();
        return false;
    }
    auto tip = Content()->Need<UIComponent>(Format("CompTip{0}", _showTipIndex));
    tip->Need("NameTxt")->SetText(tier->Name());
    tip->Need("DescTxt")->SetText(tier->Description());
    tip->Need("Icon")->SetIcon(Format("ui://DailyTasksPackage/icon_{0}", tier->Icon));
    UIHolder::Put("Assets/Game/Effects/AchievementTipEff.prefab", tip->Need("EffRoot")).Detach();
    // A tap can come before the delay is over, and the old timer would then skip the new tip
    // early.
    _next.Kill();
    _next = Tween::Delay(Seconds, [this] { ShowNext(); }, this);
    return true;
}

void AchievementsTipWindow::ShowNext() {
    if (IsClosing()) return;
    // Switched before Refresh, which writes into the place that _showTipIndex names.
    _showTipIndex = 1 - _showTipIndex;
    if (Refresh()) Content()->Transition(_showTipIndex == 0 ? "Show" : "Show1").Play();
}

void AchievementsTipWindow::DoHideAnimation() {
    // Empties the whole list, with the older tiers that were not shown here.
    AchievementsManager::Instance().ClearWaitTipList();
    UIWindowView::DoHideAnimation();
}

}  // namespace Game
