// The window's opening and the order of its steps.
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"

#include <algorithm>
#include <map>
#include <set>

#include "Engine/Core/Guard.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Activity/Entity/IActivityScore.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"
#include "Game/Common/Message/LevelPauseMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/PiggyBank/GameWinPiggyBank.h"
#include "Game/Restaurant/LevelLeaveMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/Restaurant/UI/GameWin/GameSettleBoard.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(GameWinWindow);

static constexpr float TabletWidth = 2650;  // narrower ones have no room at the sides
static constexpr float BoardRise = 100;

// Opening

Task<> GameWinWindow::Initialize(Granted data) {
    // The order matters: InitData tests _rewards and both Init steps use the handles that
    // ConstructUI looks up. The returned task is the piggy bank's, so the window is initialized
    // only when that one is.
    _rewards = data.Rows();
    _level = Level();
    ConstructUI();
    InitData();
    InitUI();
    return _piggyBankComp->Initialize(Content()->Width() < TabletWidth);
}

void GameWinWindow::ConstructUI() {
    _compPanel = Content()->Need<UIComponent>("CompPanel");
    _commonCurrencyHud = Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    _energyHud = Content()->Need<CommonEnergyHudComponent>("CompEnergyHud");
    _rewardNode = _compPanel->Need<UIComponent>("RewardNode");
    _listReward = _rewardNode->Need<UIList>("ListReward");
    _compSettle = _compPanel->Need<GameSettleBoard>("CompSettleBoard");
    _piggyBankComp = _compPanel->Need<GameWinPiggyBank>("CompPiggyBank");
    PetPlace = _compPanel->Need<UIGraph>("PetPlace");
}

void GameWinWindow::InitData() {
    std::vector<Handle<IActivityScore>> activities =
        PersistentObjectLocator::Get<ActivityManager>().GetAllShowInGameWinActivity();
    // True when there is neither a reward nor an event to show. ShowWhatWasWon then leaves the
    // board where it is and goes straight to the buttons.
    _isJustCoin = _rewards.empty() && activities.empty();
    if (_level->Rules().HasStars && activities.empty())
        _rewardNode->Need("Caption")->SetText(StringUtils::GetLocalizedString("SETTLE_FOR_STARS"));
    // Has to run before the event points are appended below, or they would be taken for winnings
    // that the bar still has to receive.
    FillCurrencyBar();
    // Points of events have counted already.
    for (const Handle<IActivityScore>& activity : activities)
        for (const Reward& points : activity->InGameReward())
            _rewards.emplace_back(points.Id, points.Amount, RewardDisplayType::Currency);
    ReadEventProgress();
}

// It shows what the player had before, until the icons have flown in.
void GameWinWindow::FillCurrencyBar() {
    const auto& currencies = Config<CurrencyConfig>();
    // Amount won for each currency id; the same id in several rows adds up.
    std::map<int, int> won;
    if (_level->Rules().PaysCityCoins) won[currencies.CurrentCityCoin()] = _level->CoinRewardCount;
    // Starts with the unknown type, so insert fails for rewards that are no known currency and
    // they stay out of the bar. Each other type is taken up by the first id that brings it: if ids
    // A and B share a type, rows of A 5, B 3 and A 2 leave A with 7 and no entry for B.
    std::set<CurrencyType> types{CurrencyType::UnKnown};
    for (const DisplayReward& reward : _rewards) {
        if (reward.TargetId == CurrencyConfig::RestaurantKey) continue;
        if (won.contains(reward.TargetId) || types.insert(currencies.GetCurrencyType(reward.TargetId)).second)
            won[reward.TargetId] += reward.TargetAmount;
    }
    if (!won.empty()) _commonCurrencyHud->SetData(won, true);
    _commonCurrencyHud->HideAddButton();
    // Both bars stay out of sight until GetRewards brings them in.
    _commonCurrencyHud->Hide(HideAnimType::None);
    _energyHud->Hide(HideAnimType::None);
}

// It has counted already; the box shows how it came.
void GameWinWindow::ReadEventProgress() {
    Handle<DizivezuveFunProfile> event = Profile<DizivezuveFunProfile>();
    const std::optional<int> score = event->ScoreBeforeWin();
    // Without an earlier score _eventProgress stays empty, and ShowWhatWasWon passes over the
    // progress box.
    if (!score) return;
    // The score is turned into points within its stage: 37 in a stage from 30 to 50 gives 7 of 20.
    auto [from, to] = event->ScopeOf(*score);
    _eventProgress = EventProgress{.Points = *score - from,
                                   .Whole = to - from,
                                   .IsFinalStage = event->GetRewardsStageOfScore(*score) == event->MaxStage()};
}

void GameWinWindow::InitUI() {
    _rewardNode->SetVisible(false);
    _rewardNode->Controller("DifferentBG")->Select(_level->LevelInfo()->Diff());
    _compPanel->Need("DizivezuveFunProgress")->SetVisible(false);
    _compPanel->Controller("ButtonStatusCtr")->Select("Normal");
    System().ChangeModalLayerAlpha(0.8f);
    // The board gets the next step as a callback, so the chain from the coins to the rewards runs
    // through it and not through the task of ShowResult.
    _compSettle->Initialize(this, [this] { CheckDizivezuveFunProgress(); });
    // Both run beside the opening; nothing here waits for their end.
    BuildRud().Detach();
    BuildPet().Detach();

    // Two objects lead to the same handler. A tap that reaches both does no harm, since
    // SkipAnimation acts only once.
    Content()->OnClick.Add(this, &GameWinWindow::SkipAnimation);
    Content()->Need("TouchPad")->OnClick.Add(this, &GameWinWindow::SkipAnimation);
    _compPanel->Need("BtnContinue")->OnClick.Add(this, &GameWinWindow::CloseWindow);
    _compPanel->Need("BtnReplay")->OnClick.Add(this, [this] { WaitForCloseWindow(true).Detach(); });
    _compPanel->Need("BtnAd")->OnClick.Add(this, &GameWinWindow::OfferAdvert);
}

void GameWinWindow::OnDispose() {
    // Undoes the change that InitUI made to the modal layer, which belongs to the UI system and
    // not to this window.
    System().RestoreModalLayerAlpha();
    UIWindowView::OnDispose();
}

// The steps

void GameWinWindow::SkipAnimation() {
    // Sets the flag and returns its old value, so later taps end here. Duration is asked when a
    // step starts: a tween already under way keeps its length, while those after it take none.
    if (std::exchange(IsSkipAnimation, true)) return;
    _piggyBankComp->ShowEndDiamond();
    // The title plays at its own speed and does not ask Duration, so it is sped up directly. It
    // may not have been created yet.
    if (_title) _title->SetTimeScale(SkippingSpeed);
}

// Runs one part of the sequence and catches what it throws, so that a failed animation can't leave
// the player without buttons. On success it adds nothing, because the steps themselves lead on.
// The task is taken by value and lives as long as this coroutine.
Task<> GameWinWindow::LeadToButtons(Task<> steps) {
    try {
        co_await steps;
        co_return;
    } catch (...) {
        LogError("showing what a level has brought", std::current_exception());
    }
    // DoShowAnimation hides the panel, and a failure may come before it is visible again; the
    // buttons are on it.
    _compPanel->SetVisible(true);
    ShowContinue();
}

void GameWinWindow::DoShowAnimation() {
    if (std::exchange(_hasShowed, true)) return;  // another window has covered it meanwhile
    _compPanel->SetVisible(false);
    if (_level->TargetHud) _level->TargetHud->FadeOut();
    Messages().DispatchMessage(MessageKey::LevelManager_GamePause);
    LeadToButtons(CustomShowAnimation()).Detach();
}

void GameWinWindow::OnShown() {
    UIWindowView::OnShown();
    _piggyBankComp->playShowAni();
    Messages().DispatchMessage(MessageKey::LevelManager_LevelCompleted);
    LeadToButtons(ShowResult()).Detach();
}

// Picks one of three ways to present the win and hands back its task without waiting. Waves are
// asked first, so a level that has both waves and event rewards is shown as a challenge.
Task<> GameWinWindow::ShowResult() {
    if (_level->Rules().HasWaves) return ShowChallengeWin();
    if (_level->Rules().EventRewards) return ShowFishingLevelWin();
    _compSettle->ShowOpen();
    return _compSettle->ShowDishGoldAnimation(_level->LevelStatistics->CurDishGolds());
}

void GameWinWindow::CheckDizivezuveFunProgress() {
    // Wrapped again, because this starts from the board's callback, outside the detached task that
    // OnShown guards.
    LeadToButtons(ShowWhatWasWon()).Detach();
}

// The last stretch: progress box, board, rewards, buttons. Each is awaited, so none begins before
// the one ahead of it has ended.
Task<> GameWinWindow::ShowWhatWasWon() {
    if (_eventProgress) co_await ShowEventProgress();
    if (!_isJustCoin) {
        co_await MoveSettleNode();
        co_await ShowRewards();
    }
    ShowContinue();
}

Task<> GameWinWindow::ShowEventProgress() {
    auto box = _compPanel->Need<UIProgressBar>("DizivezuveFunProgress");
    // A copy, so raising the points below leaves the field as it was. showPoints refers to this
    // copy and therefore prints the new number on its second call.
    EventProgress event = *_eventProgress;
    auto showPoints = [&] {
        box->Need("value")->SetText(std::to_string(event.Points) + "/" + std::to_string(event.Whole));
    };
    auto fade = [&](float from, float to) {
        return Tween::FromTo<float>(box.Life(), from, to, Duration(0.3f), [box](float alpha) { box->SetAlpha(alpha); })
            .WaitForEnd();
    };
    // At least 1, so that a stage without width does not give the bar an empty range.
    box->SetMax(std::max(event.Whole, 1));
    box->SetValue(event.Points);
    box->Controller("BoxType")->Select(event.IsFinalStage ? "Final" : "Normal");
    showPoints();
    box->SetVisible(true);
    co_await fade(0, 1);
    // The win is shown as one point and never beyond the stage: 7/20 becomes 8/20, while 20/20
    // stays.
    event.Points = std::min(event.Points + 1, event.Whole);
    co_await box->TweenTo(event.Points, Duration(0.3f)).WaitForEnd();
    showPoints();
    co_await Seconds(Duration(0.3f));
    co_await fade(1, 0);
    box->SetVisible(false);
}

// The board makes room for the rewards.
Task<> GameWinWindow::MoveSettleNode() {
    // Read once and used for both motions, so the board's own change and its rise last equally
    // long even if a tap comes in between. From a Y of 400 it ends at 300.
    float seconds = Duration(0.3f), from = _compSettle->Y();
    PlaySound(SoundEffect::OpenMenu);
    _compSettle->ShowMove(seconds);
    co_await Tween::FromTo<float>(_compSettle.Life(), from, from - BoardRise, seconds, [board = _compSettle](float y) {
        board->SetY(y);
    }).WaitForEnd();
}

}  // namespace Game
