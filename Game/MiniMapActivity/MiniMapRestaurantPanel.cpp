/*
 * Builds the ladder of level steps for one region and keeps the buttons around it in line with the
 * player's progress. Show stores the region, which the other methods and the click handlers read
 * later, so they depend on it having run. InitLevelList then adds the steps, lets Begin hand out
 * the first presents and start the guide on its own, scrolls to the player's place and waits until
 * the steps have grown. Progress isn't kept here: it is read afresh from the map profile whenever
 * it is needed.
 */
#include "Game/MiniMapActivity/MiniMapRestaurantPanel.h"

#include <algorithm>

#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Common/CommonRewardUI/ShowUntilClosed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MiniMapActivity/FeastLook.h"
#include "Game/MiniMapActivity/LadderNodes.h"
#include "Game/MiniMapActivity/MiniMapHelpWindows.h"
#include "Game/MiniMapActivity/MiniMapMessages.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelType.h"

namespace Game {

UI_CLASS(CompMiniMapRestaurantPanel);

static Handle<MiniMapProfile> Map() {
    return Profile<MiniMapProfile>();
}

void CompMiniMapRestaurantPanel::Constructed() {
    _ladder = Need<UIList>("LevelList");
    Need("BtnLevel")->OnClick.Add(this, [this] { PlayNext(); });
    Need("BtnClaimAll")->OnClick.Add(this, [this] { ClaimAll(); });
    Need("BackBtn")->OnClick.Add(this, [this] { BackToMainWindow(); });
    Need("HelpBtn")->OnClick.Add(this, [this] {
        Windows().Open<MiniMapHowToPlayWindow>({FeastLook::KeyUrlOf(_region), _region}).Detach();
    });
    // Lets code outside the panel have the claim button brought up to date; the panel's own
    // methods call RefreshClaimAll directly.
    Messages().RegisterMessage(MessageKey::MiniMap_RefershBtnClaimAll, this,
                               &CompMiniMapRestaurantPanel::RefreshClaimAll);
}

Task<> CompMiniMapRestaurantPanel::Show(int region) {
    _region = region;
    const std::vector<const LevelEntry*> levels = MiniMapProfile::LevelsOf(region);
    const int count = static_cast<int>(levels.size()), progress = Map()->GetProgress(region);
    auto next = Need<UIComponent>("BtnLevel");
    // Progress doubles as the zero-based index of the next level, so the number shown is one
    // higher, capped at the count. With 10 levels, progress 3 shows 4; progress 10 shows 10 and
    // the button is disabled.
    next->Need("TextLevel")->SetText(std::to_string(std::min(progress + 1, count)));
    next->SetEnabled(progress < count);
    // Once progress has reached the count there is no next entry, and reading one would run past
    // the end of the vector.
    if (progress < count) next->SelectPage("DiffBtn", levels[static_cast<size_t>(progress)]->Diff);
    Need("Key/TicketLoader")->SetIcon(FeastLook::Item("ticket"));
    Need("Key/KeyLoader")->SetIcon(FeastLook::KeyUrlOf(region));
    Need("Key/KeyText")->SetText(FeastLook::KeyNameOf(region));
    Messages().DispatchMessage(MessageKey::MiniMap_ChangeTitleText, FeastLook::TitleOf(region));
    co_await InitLevelList();
}

Task<> CompMiniMapRestaurantPanel::InitLevelList() {
    const std::vector<const LevelEntry*> levels = MiniMapProfile::LevelsOf(_region);
    if (levels.empty()) co_return;
    // _rewardLevels holds handles to steps of this ladder, so the two must be emptied together.
    _ladder->RemoveAll(true);
    _rewardLevels.clear();
    // Level 0 has no entry in levels, yet it gets a step with the reward look at the start of the
    // ladder.
    auto addStep = [this](int level) {
        const bool isReward = level == 0 || Map()->CheckIsRewardLevel(_region, level);
        auto step = _ladder->AddItem(FeastLook::Item(isReward ? "CompRewardLevelItem" : "CompNormalLevelItem"))
                        .As<CompRestaurantLevel>();
        step->SetData(_region, level);
        // The cast yields a handle only for steps of the reward kind, so ClaimAll can later
        // refresh these without going through the whole ladder.
        if (auto reward = step.As<CompRestaurantRewardLevel>()) _rewardLevels.push_back(reward);
        return step;
    };
    const std::string margin = "ui://MiniMapPackage_Common/HolderItem";
    // The margin takes child index 0 and the step of level 0 index 1. ScrollToLastWin counts on
    // this order.
    _ladder->AddItem(margin);
    addStep(0);
    // Relies on addStep(0) having put its step into _rewardLevels, as front() of an empty vector
    // is undefined. Detached, so the ladder is completed without waiting for presents or guide.
    Begin(_rewardLevels.front()).Detach();
    std::vector<Task<>> growing;
    for (const LevelEntry* level : levels) {
        Handle<CompRestaurantLevel> step = addStep(level->RegionLvl);
        step->Need("LevelBtn")->OnClick.Set(this, [this, id = level->Id] { Play(id); });
        // Collected instead of awaited here, so that the whole ladder stands, scrolled into place,
        // before the first wait.
        growing.push_back(step->ShowLevelGrow());
        // No step follows the last level, so it has no progress to show towards one.
        if (level == levels.back()) step->HideProgress();
    }
    _ladder->AddItem(margin);

    ScrollToLastWin(false);
    RefreshClaimAll();
    for (Task<>& step : growing) co_await std::move(step);
}

// First presents, then the lesson, which may show what waits at the other end.
Task<> CompMiniMapRestaurantPanel::Begin(Handle<CompRestaurantRewardLevel> first) {
    co_await first->GiveFirstRewards();
    if (!IsVisible()) co_return;  // the player is back on the map
    const EventRegion* region = Map()->FindRegion(_region);
    // A region that isn't found counts as one without clothes, and gets the second guide.
    const bool hasClothes = region && !region->ClothingRewards.empty();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>(
        {hasClothes ? "MiniMapRestaurantWindow1" : "MiniMapRestaurantWindow2"});
    // Without a running guide there is no second scroll. Otherwise the ladder glides back to the
    // player's place when the guide is over.
    if (!Guides().IsInGuide()) co_return;
    co_await While([] { return Guides().IsInGuide(); });
    ScrollToLastWin(true);
}

// Level 0 sits at child index 1, so the nth entry of levels sits at n + 1: progress 3 picks child
// 4, the third level. The cap keeps the index inside the list.
void CompMiniMapRestaurantPanel::ScrollToLastWin(bool animated) {
    const Handle<UIObject> last =
        _ladder->ChildAt(std::min(_ladder->ChildCount() - 1, Map()->GetProgress(_region) + 1));
    // Brings the middle of the step to the middle of the view. A step at 1000 that is 200 wide, in
    // a view 800 wide, gives 1000 + 100 - 400 = 700.
    _ladder->Scroll()->SetX(last->X() + last->Width() / 2 - _ladder->Scroll()->ViewSize().X / 2, animated);
}

// Clicks on a step and on the level button both end up here, so this one check of the region's
// state covers both.
void CompMiniMapRestaurantPanel::Play(int levelId) {
    if (Map()->GetRegionState(_region) != RegionState::Opening) return BackToMainWindow();  // it has ended meanwhile
    UIWindowHelper::OpenLevelSelectWindow(levelId, LevelType::Activity);
}

void CompMiniMapRestaurantPanel::PlayNext() {
    const std::vector<const LevelEntry*> levels = MiniMapProfile::LevelsOf(_region);
    // Read at the moment of the click, not remembered from Show. Past the last level the click
    // does nothing.
    const auto next = static_cast<size_t>(Map()->GetProgress(_region));
    if (next < levels.size()) Play(levels[next]->Id);
}

void CompMiniMapRestaurantPanel::ClaimAll() {
    // The claim comes first, because the steps and the button are refreshed from the state it
    // leaves behind.
    const Granted presents = Map()->ClaimAllGold(_region, "MiniMapGoldReward");
    for (const auto& step : _rewardLevels) step->Refresh();
    RefreshClaimAll();
    if (!presents.IsEmpty()) ShowUntilClosed(presents).Detach();
}

void CompMiniMapRestaurantPanel::RefreshClaimAll() {
    Need("BtnClaimAll")->SetEnabled(Map()->CheckHaveReward(_region));
}

void CompMiniMapRestaurantPanel::BackToMainWindow() {
    Messages().DispatchMessage(MessageKey::MiniMap_ShowMiniMapMainPanel);
    Messages().DispatchMessage(MessageKey::MiniMap_ChangeTitleText, std::string());
}

}  // namespace Game
