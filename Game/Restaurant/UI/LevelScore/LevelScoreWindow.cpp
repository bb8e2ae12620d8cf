/*
 * Lists a restaurant's levels with their stars, followed by the extra level, and opens the level
 * that is tapped or explains why it is locked. Initialize builds the progress bar, then the
 * levels, then the extra button; this order puts the extra button at the end of the list. Two
 * tips, for locked levels and for the extra level, share _shownTip and _tweener, so one of them is
 * open at a time. The reward tip is separate and opens through a message. A touch folds away
 * whatever tip is open.
 */
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/CompRewardProgressBar.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreEntity.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

UI_CLASS(LevelScoreWindow);

Task<> LevelScoreWindow::Initialize(LevelScoreWindowData data) {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    _regionId = data.RegionId ? data.RegionId : progress->CurRegionId();
    _data = progress->GetRestaurantEntryByRegionId(_regionId);
    _extraLevelUnlock = progress->IsPassedAllLevelOnRegion(_regionId);

    _rootNode = Content()->Need<UIComponent>("Root");
    _listLevels = _rootNode->Need<UIList>("Levels");
    _progressBar = _rootNode->Need<CompRewardProgressBar>("ProgressBar");
    _rewardTip = _rootNode->Need<CommonRewardTip>("CompRewardTip");
    _levelTip = _rootNode->Need<UIComponent>("LevelTip");
    _rootNode->Need("TextTitle")->SetText(Config<RestaurantConfig>().GetNameByRegionId(_regionId));
    _progressBar->Initialize(_data);
    // The levels must be added before the extra button, because the scrolling below takes the last
    // child for the extra level.
    InitLevels();
    InitExtraPlayBtn();
    CloseWith(_rootNode->Need<UIButton>("BtnClose"));
    OnTouchBegin.Add(this, &LevelScoreWindow::HideTips);
    Messages().RegisterMessage(MessageKey::Reward_ShowRewardTip, this, &LevelScoreWindow::ShowRewardTips);
    // Whoever has every star comes for the extra level, which is below the others.
    const bool hasAll =
        std::ranges::all_of(Config<LevelConfig>().GetLevelsByRegion(_regionId),
                            [this](const auto* level) { return _data->GetLevelScore(level->RegionLvl) >= 3; });
    // With 20 levels the list has 21 children, so whoever has three stars everywhere is taken to
    // index 20. Others start at index 1.
    _listLevels->ScrollToItem(hasAll ? static_cast<int>(_listLevels->ChildCount()) - 1 : 1);
    return {};
}

void LevelScoreWindow::OnShown() {
    UIWindowView::OnShown();
    _progressBar->CheckGetStageReward();
}

void LevelScoreWindow::CloseWindow() {
    _rewardTip->ImmediatelyHide();
    Close();
}

// The levels.

void LevelScoreWindow::InitLevels() {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    for (const LevelEntry* level : Config<LevelConfig>().GetLevelsByRegion(_regionId)) {
        auto item = _listLevels->AddItem().As<LevelScoreEntity>();
        if (!item) return;
        item->Init(*level, _data->GetLevelScore(level->RegionLvl), progress->CheckLevelUnLocked(level->Id));
        // The id is captured by value, and the lock is checked again on the tap, so the answer
        // follows the progress at that moment and not at the time the list was built.
        item->OnClick.Set(this, [this, id = level->Id, item] { LevelEntityOnClick(id, item); });
    }
}

// Names the levels between the player's next one and the tapped one. If the next is 5, a tap on 9
// gives "5 to 8"; a tap on 6 gives last = 5, which is not above first, so the text for a single
// level is used.
static std::string WhatToWinFirst(int levelId) {
    const auto& levels = Config<LevelConfig>();
    int first = levels.GetCityLvlById(Profile<RestaurantProfile>()->GetNextLevelId(true));
    int last = levels.GetCityLvlById(levelId) - 1;
    return last > first ? StringUtils::GetLocalizedString("LEVEL_LIST_WIN_THESE_FIRST", first, last)
                        : StringUtils::GetLocalizedString("LEVEL_LIST_WIN_FIRST", first);
}

void LevelScoreWindow::LevelEntityOnClick(int levelId, Handle<UIObject> item) {
    if (IsClosing()) return;
    if (Profile<RestaurantProfile>()->CheckLevelUnLocked(levelId))
        return UIWindowHelper::OpenLevelSelectWindow(levelId);
    // The text is set before PutAbove, which reads the tip's size.
    _levelTip->Need("Text")->SetText(WhatToWinFirst(levelId));
    PutAbove(item, _levelTip);
    ShowTip(_levelTip);
}

// The extra level.

void LevelScoreWindow::InitExtraPlayBtn() {
    auto extra = UIPackage::Create<UIComponent>("ui://GameLevelPackage/BtnExtraPlayComp");
    _listLevels->Add(extra);
    _btnExtraPlay = extra->Need<UIButton>("BtnPlay");
    _btnExtraPlay->OnClick.Add(this, &LevelScoreWindow::ExtraPlayBtnOnClick);
    _btnExtraPlay->SetGreyed(!_extraLevelUnlock);
    extra->Need("Lock")->SetVisible(!_extraLevelUnlock);
    _compExtraPlayTip = extra->Need<UIComponent>("ExtraPlayTip");
    float room = _listLevels->Width() - extra->X();  // the list would cut off what stands out of it
    // The tip's x is relative to the extra entry. With 200 units of room, a tip 260 wide moves to
    // -60, and one 150 wide stays at 0.
    _compExtraPlayTip->SetX(std::min(0.0f, room - _compExtraPlayTip->Width()));
    // A locked extra level needs no countdown; a tap on it shows _compExtraPlayTip instead.
    if (!_extraLevelUnlock) return;
    int64_t seconds =
        Profile<CityProfile>()->GetLeftTimeOfLastPlayExtr(Config<RestaurantConfig>().GetCityIdByRegionId(_regionId));
    if (seconds > 0) RestExtraLevel(seconds);
}

// Blocks the button and counts down on it. The end callback undoes these steps, so a change to one
// side needs the same on the other.
void LevelScoreWindow::RestExtraLevel(int64_t seconds) {
    _btnExtraPlay->SetTouchable(false);
    _btnExtraPlay->SelectPage("OnCd", "True");
    ShowRestingTime(seconds);
    auto end = [this] {
        _btnExtraPlay->SelectPage("OnCd", "False");
        _btnExtraPlay->SetText(StringUtils::GetLocalizedString("LEVEL_EXTRA"));
        _btnExtraPlay->SetTouchable(true);
    };
    auto update = [this](float left) { ShowRestingTime(static_cast<int64_t>(left)); };
    // The callbacks use a plain this, which is why the timer is linked to the window.
    _extraLevelTimer = Timer::Register(static_cast<double>(seconds), end,
                                       {.OnUpdate = update, .UsesRealTime = true, .LinkedObject = this});
}

void LevelScoreWindow::ShowRestingTime(int64_t seconds) {
    // Runs on each update of the timer but sets the text when the whole second changes: 12.9 and
    // 12.1 both become 12. The initial -1 lets the first value through.
    if (std::exchange(_shownSeconds, seconds) == seconds || seconds < 0) return;
    _btnExtraPlay->SetText(StringUtils::GetLocalizedString("LEVEL_EXTRA") + "  " + TimeKit::GetLeftTimeText(seconds));
}

void LevelScoreWindow::ExtraPlayBtnOnClick() {
    if (IsClosing()) return;
    if (!_extraLevelUnlock) return ShowTip(_compExtraPlayTip);
    int level = Profile<RestaurantProfile>()->GetExtraLevelOnRegion(_regionId);
    // Without an extra level for this region the window stays open and a notice appears.
    if (level <= 0) return UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("COMING_SOON"));
    CloseWindow();
    UIWindowHelper::OpenLevelSelectWindow(level, LevelType::Extra);
}

// Tips.

static Tween Unfold(const Handle<UIObject>& tip, float to) {
    return Tween::FromTo<float>(tip.Life(), tip->Scale().Y, to, 0.1f, [tip](float share) {
        tip->SetScale(Vec2{1, share});
    });
}

void LevelScoreWindow::ShowTip(Handle<UIComponent> tip) {
    constexpr float ReadingTime = 2;
    // Stops a pending HideTip, which would otherwise fold the tip that is about to be shown.
    _tweener.Kill();
    // A different tip replaces the old one at once and unfolds from nothing. The same tip keeps
    // its height and gets its full reading time again.
    if (_shownTip != tip) {
        if (_shownTip) _shownTip->SetVisible(false);
        tip->SetScale(Vec2{1, 0});
    }
    _shownTip = tip;
    tip->SetVisible(true);
    _tweener = Unfold(tip, 1).OnComplete([this] { HideTip(ReadingTime); });
}

// Needs a tip in _shownTip. The callback can read the member at the end because ShowTip kills this
// tween before it puts another tip there.
void LevelScoreWindow::HideTip(float delay) {
    _tweener.Kill();
    _tweener = Unfold(_shownTip, 0).SetDelay(delay).OnComplete([this] {
        _shownTip->SetVisible(false);
        _shownTip = nullptr;
    });
}

// Runs when a touch begins, before the click that may follow. A click on a locked level then
// reaches ShowTip, which stops the folding.
void LevelScoreWindow::HideTips() {
    if (_shownTip) HideTip(0);
    if (!_rewardTip->IsHide()) _rewardTip->Hide(false);
}

void LevelScoreWindow::PutAbove(const Handle<UIObject>& target, const Handle<UIObject>& tip) {
    // In the coordinates of _rootNode, so a tip placed here has to be its direct child.
    Vec2 place = target->ToOther({}, *_rootNode);
    // Where a phone keeps a strip for its own swipe, the presents on the bar are too near to the screen's top.
    constexpr float Frame = 12;
    // With the root at 0 and a tip 90 high, the target has to be at y 102 or lower down; at 100
    // the tip goes below it instead.
    const bool hasRoom = _rootNode->Y() + place.Y >= tip->Height() + Frame;
    // Centres the tip: 300 wide over a target of 100, it starts 100 units left of the target.
    tip->SetPosition({place.X - (tip->Width() - target->Width()) / 2,
                      hasRoom ? place.Y - tip->Height() : place.Y + target->Height()});
}

void LevelScoreWindow::ShowRewardTips(const std::vector<Reward>& rewards, Handle<UIObject> target) {
    if (_rewardTip->IsShow() || !target) return;
    // Filled before it is placed, since PutAbove reads the width and height.
    _rewardTip->Show(rewards);
    PutAbove(target, _rewardTip);
}

}  // namespace Game
