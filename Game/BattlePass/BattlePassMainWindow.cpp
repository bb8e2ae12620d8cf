/*
 * Puts the season pass on screen and carries out what the player does there: claiming rewards,
 * buying points, reading help. Initialize builds the panel, a column for each stage and the
 * handlers, while the state of the pass is read from BattlePassProfile whenever it is needed.
 * Score is what the player has and LastDisplayScore what has been shown;
 * CheckPlayScoreChangeAnimation closes the gap with the counting bar and a breaking lock. A claim
 * changes the profile first, then redraws the columns, and then shows the rewards.
 */
#include "Game/BattlePass/BattlePassMainWindow.h"

#include <algorithm>
#include <array>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/Bgm.h"
#include "Game/Audio/MusicMessages.h"
#include "Game/BattlePass/BattlePassHelpWindows.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/BattlePass/BattlePassScoreSaleWindow.h"
#include "Game/BattlePass/BattlePassSpecialRewardsWindow.h"
#include "Game/BattlePass/MainStageRewardInfoBubble.h"
#include "Game/BattlePass/MainStageRewardItem.h"
#include "Game/BattlePass/MainStageScoreProgressBar.h"
#include "Game/BattlePass/SeasonLook.h"
#include "Game/BattlePass/SeasonPassMessages.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/GemPayment.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/Shop/ShopMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SuitDisplayWindow/SuitDisplayWindow.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

UI_CLASS(BattlePassMainWindow);

static constexpr const char *SmallGlow = "Assets/Game/Effects/Effect_UI_tongyongguangxiao2.prefab",
                            *LargeGlow = "Assets/Game/Effects/Effect_UI_tongyongguangxiao1.prefab";

static Handle<BattlePassProfile> Pass() {
    return Profile<BattlePassProfile>();
}

// A Bgm value named after the season's asset suffix wins: the suffix "spring" looks for
// BattlePass_spring. If there is none, the event's number decides, and other events share the
// market music.
static Bgm MusicOfSeason() {
    if (auto own = EnumValue<Bgm>("BattlePass_" + Pass()->QueryAssetSuffix())) return *own;
    switch (Pass()->EventId) {
        case 1: return Bgm::BattlePass_Halloween;
        case 2: return Bgm::BattlePass_Christmas;
        default: return Bgm::BattlePass_Market;
    }
}

Task<> BattlePassMainWindow::Initialize() {
    _panel = co_await AddSeasonPanel(Content(), "MainPanel");
    _panel->Need("CompTitle/TextName")->SetText(Pass()->GetActivityNameLanguageText());
    ShowCountdown(_panel->Need("CompTitle/CompTime/TextTimer"), Pass()->EndDateTime());
    _scoreBar = _panel->Need<MainStageScoreProgressBar>("CompStageScore");
    _scoreBar->RefreshUI();
    _rewardTip = _panel->Add(CreateSeasonPart("MainStageRewardInfoBubble")).As<MainStageRewardInfoBubble>();
    _gems = _panel->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    _gems->SetData(std::vector<int>{CurrencyConfig::Gem});
    _gems->HideAddButton();
    // Hidden without an animation, since the gems come into view when a stage is bought.
    _gems->Hide(HideAnimType::None);
    BuildStages();
    ShowOutfits("BtnGolden", BattlePassRewardType::Golden);
    ShowOutfits("BtnSilver", BattlePassRewardType::Silver);

    ToolkitUtils::CreateObjectToGGraph(LargeGlow, _panel->Need<UIGraph>("MainStageUnlockTips/Tip/GraphEffect"), 300)
        .Detach();

    CloseWith(_panel->Need<UIButton>("BtnClose"));
    _panel->Need("BtnHelp")->OnClick.Add(*this, [this] { System().Open<BattlePassRewardHelpWindow>().Detach(); });
    _panel->Need("BtnClaimAll")->OnClick.Add(*this, [this] { ClaimAll().Detach(); });
    for (const Handle<UIObject>& help : {_scoreBar->Need("BtnScoreHelp"), _panel->Need("Tracks/BtnFreeSignboard")})
        help->OnClick.Add(*this, [this] { System().Open<BattlePassScoreHelpWindow>().Detach(); });
    _scoreBar->Need("BtnBuyScore")->OnClick.Add(this, &BattlePassMainWindow::BuyScore);
    // A purchase in the shop can change whether the price of a stage is within reach, so the buy
    // buttons are styled anew.
    Messages().RegisterMessage(MessageKey::Shop_GetRewardComplete, *this, [this] { RefreshStages(); });
    OnTouchBegin.Add(*this, [this] {
        if (!_rewardTip->IsHide()) _rewardTip->Hide();
    });
    BGMSwitcher::FadeIn(MusicOfSeason());  // once: windows that cover this one for a while leave it on
}

// A stall whose presents make up an outfit shows it on the heroine; another one tells what there is.
void BattlePassMainWindow::ShowOutfits(const std::string& signboard, BattlePassRewardType track) {
    auto sign = _panel->Need<UIComponent>("Tracks/" + signboard);
    const std::vector<int> outfits = Pass()->GetOutfitIdsByRewardType(track);
    sign->Need("Outfit")->SetVisible(!outfits.empty());
    ToolkitUtils::CreateObjectToGGraph(SmallGlow, sign->Need<UIGraph>("Outfit/GraphEffect"), 110).Detach();
    // The list of outfits is captured by value because the handler runs long after this method has
    // returned.
    sign->OnClick.Add(*this, [this, outfits] {
        if (outfits.empty())
            System().Open<BattlePassRewardHelpWindow>().Detach();
        else
            System().Open<SuitDisplayWindow>(SuitDisplayParamters{outfits}).Detach();
    });
}

// Ends what Initialize began: the messages follow the call of Close, and BgMusic_RestoreNormal is
// the counterpart of the season music that was faded in.
void BattlePassMainWindow::CloseWindow() {
    _rewardTip->ImmediatelyHide();
    Close();
    Messages().DispatchMessage(MessageKey::BgMusic_RestoreNormal);
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, Pass()->GetActivityName());
    Messages().DispatchMessage(MessageKey::BattlePass_MainWindowClose);
}

// The stages

void BattlePassMainWindow::BuildStages() {
    _listReward = _panel->Need<UIList>("CompRewardContent/ListReward");
    // Columns are added in the order of the season's stages, so an index in _stages is also the
    // index in the list. ScrollToNews and ShowLock scroll by that index and depend on it.
    for (const SeasonPassStage& stage : Pass()->Season().Stages) {
        auto column = _listReward->AddItem().As<MainStageStageRewardItem>();
        column->SetData(stage.Stage, [this](Handle<MainRewardItem> cell) { OnRewardTapped(cell).Detach(); });
        auto buy = column->Lock()->Need("BtnBuyStage");
        // The button is passed along because the gems fly to the icon of the very column that was
        // tapped.
        buy->OnClick.Set(*this, [this, buy] { BuyStage(buy).Detach(); });
        _stages.push_back(column);
    }
    RefreshStages();
    ScrollToNews(false);
}

// The columns are drawn by the points already shown, so new stages stay locked until their
// animation has run. The price and the claim button go by the real score.
void BattlePassMainWindow::RefreshStages() {
    const StageData shown = Pass()->QueryNewestStageData(true);
    for (const auto& stage : _stages) {
        stage->Refresh(shown);
        TextFieldUitls::SetEnoughStyleText(stage->Lock()->Need<UIText>("BtnBuyStage/title"), Pass()->PriceOfStage());
    }
    _panel->Need("BtnClaimAll")->SetEnabled(Pass()->CheckHaveRewardsWaitingToBeClaimed());
}

// The first reward that waits, else the last stage that is complete.
void BattlePassMainWindow::ScrollToNews(bool animated) {
    auto waiting = std::ranges::find_if(_stages, [](const auto& column) {
        using enum BattlePassRewardType;
        return std::ranges::any_of(std::array{Free, Silver, Golden},
                                   [&](auto track) { return Pass()->CanReceiveReward(track, column->Stage()); });
    });
    // If nothing waits, the search ends at the number of columns and the minimum falls back to the
    // reached stage. With 30 columns and 7 reached, a reward waiting at index 4 gives 4, and none
    // gives min(7, 30) = 7. A waiting reward beyond the points shown so far doesn't pull the list
    // past them. The maximum turns a negative reached stage into the first row.
    const int reached = std::max(0, Pass()->QueryNewestStageData(true).ReachedStage());
    _listReward->ScrollToItem(std::min(reached, static_cast<int>(waiting - _stages.begin())), animated, true);
}

// Points that have come since

void BattlePassMainWindow::OnShown() {
    UIWindowView::OnShown();
    Arrive().Detach();
}
Task<> BattlePassMainWindow::Arrive() {
    // The guide is checked after the animation, when scrolling and locks no longer move what it
    // may point at.
    co_await CheckPlayScoreChangeAnimation(0.2);
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
}

Task<> BattlePassMainWindow::CheckPlayScoreChangeAnimation(double delay) {
    if (Pass()->Score == Pass()->LastDisplayScore) co_return;
    TouchHold hold;
    // Both stages are worked out before UpdateLastDisplayScore, which makes the two scores equal.
    // That update is saved ahead of the animation, so a second call in the meantime returns at
    // once and the same points aren't played twice.
    const int reachedBefore = Pass()->Stages().ReachedBy(Pass()->LastDisplayScore),
              reached = Pass()->Stages().ReachedBy(Pass()->Score);
    Pass()->UpdateLastDisplayScore();
    co_await Seconds(delay);
    // Awaited only after the lock, so that the bar can count while the lock breaks.
    const Task<> counting = _scoreBar->PlayScoreChangeAnimation();
    // One lock breaks even if several stages were reached. Going from 4 to 7, the lock of stage 5
    // gives way, RefreshStages opens the others, and Announce puts the next lock at stage 8.
    if (reached > reachedBefore) co_await BreakLock(reachedBefore + 1);
    co_await counting;
    // LastDisplayScore is up to date by now, so this redraw opens the newly reached columns.
    RefreshStages();
    hold.Release();  // the new stages' presents can be taken
    if (reached > reachedBefore) Announce(reached).Detach();
}

// The points' badge flies to the lock, which gives way.
Task<> BattlePassMainWindow::BreakLock(int stage) {
    Handle<UIComponent> lock = ShowLock(stage);
    // Without a column for this stage there is nothing to break, and the caller goes on with the
    // count.
    if (!lock) co_return;
    co_await Milliseconds(200);
    IconFlyHelper::PlayIconFlyingAnim(
        _scoreBar->StageBadge(), lock->Need("Lock"),
        {.FlyTime = 0.5f, .IsCurveMovement = false, .TweenToScale = 0.7f, .IsShowEndEffect = true});
    // As long as the badge's flight of 0.5 seconds, so that the lock opens when the badge lands.
    co_await Milliseconds(500);
    co_await lock->Transition("Hide").PlayToEnd();
}

// The next lock closes behind the rows that are open now.
Task<> BattlePassMainWindow::Announce(int reached) {
    // After the last stage there is no further lock, and only the tip appears.
    if (Handle<UIComponent> lock = ShowLock(reached + 1)) lock->Transition("Show").Play();
    auto tips = _panel->Need<UIComponent>("MainStageUnlockTips");
    tips->Need("Tip/TextStage")->SetText(std::to_string(reached));
    tips->SetVisible(true);
    co_await tips->Transition("Show").PlayToEnd();
    tips->SetVisible(false);
}

// Scrolls to a stage's lock, with some of the rows before it. None behind the last stage.
Handle<UIComponent> BattlePassMainWindow::ShowLock(int stage) {
    constexpr int RowsBefore = 3;
    auto column = std::ranges::find(_stages, stage, [](const auto& one) { return one->Stage(); });
    // A lock at index 8 scrolls to row 5, one at index 2 to row 0. A stage that isn't there has
    // the number of columns as its index, so the list still scrolls near its end before null is
    // returned.
    const int index = static_cast<int>(column - _stages.begin());
    _listReward->ScrollToItem(std::max(0, index - RowsBefore), true, true);
    return column == _stages.end() ? nullptr : (*column)->Lock();
}

// Claiming. The rewards are the player's before anything is shown.

static bool HasSpecials(const SeasonPassReward& reward) {
    return std::ranges::any_of(reward.Rewards, [](const RangedReward& one) { return IsSeasonSpecial(one.Id); });
}

// The season's own one opens in its own way.
static Task<std::string> GrandChest() {
    const std::string address = "Assets/Game/BattlePass/Prefabs/BattlePass_{0}_Box.prefab",
                      own = Format(address, Pass()->QueryAssetSuffix());
    // A season without a chest prefab of its own uses the one of the reusable pass.
    co_return co_await AssetsManager::Instance().CheckAssetExist(own) ? own : Format(address, "Reusable");
}

Task<> BattlePassMainWindow::OnRewardTapped(Handle<MainRewardItem> cell) {
    const BattlePassRewardType track = cell->RewardType();
    if (!Pass()->CanReceiveReward(track, cell->Stage())) {
        // The tip is for rewards still to come. A tap on an empty cell or on a reward already
        // taken does nothing.
        const bool isToCome = !cell->Reward().Rewards.empty() && !Pass()->IsReceivedReward(track, cell->Stage());
        if (isToCome) _rewardTip->ShowBeside(cell);
        co_return;
    }
    // A copy for the steps below, which redraw the columns and wait for windows.
    const SeasonPassReward reward = cell->Reward();
    // The stage is marked as received before the first wait, so a second tap during the show finds
    // nothing to claim.
    const Granted received = Pass()->ReceivedReward(track, cell->Stage(), ClassViewName);
    RefreshStages();
    if (HasSpecials(reward)) co_await ShowSpecials({track, cell->Stage()});
    // Take leaves the season's specials out of what is granted, so a reward made up of them alone
    // has been shown in full by now.
    if (received.IsEmpty()) co_return;
    auto shown = std::make_shared<CommonRewardWindowData>();
    if (reward.Type > 0) {
        shown->IsShowGiftBox = true;
        if (cell->IsGrandChest()) shown->GiftBoxPath = co_await GrandChest();
        shown->BoxSkeletonType = BoxSkeletonType::TreasureBox;
        // Types above 7 share the highest rank: 9 becomes 7. Type 0 never gets here and is shown
        // without a box.
        shown->BoxRank = static_cast<BoxRank>(std::clamp(reward.Type, 1, 7));
    }
    co_await RewardHelper::Show(received, shown);
}

Task<> BattlePassMainWindow::ClaimAll() {
    std::vector<BattlePassSpecialRewardsWindowData> specials;
    // Noted before ReceiveAll, because CanReceiveReward is false for each of them afterwards.
    // Within a stage, golden comes before silver and free.
    for (const SeasonPassStage& stage : Pass()->Season().Stages)
        for (auto track : {BattlePassRewardType::Golden, BattlePassRewardType::Silver, BattlePassRewardType::Free})
            if (Pass()->CanReceiveReward(track, stage.Stage) && HasSpecials(RewardOf(stage, track)))
                specials.push_back({track, stage.Stage});
    const Granted received = Pass()->ReceiveAll(ClassViewName);
    RefreshStages();
    // One window after another, since ShowSpecials waits for each to close; the common rewards
    // come last.
    for (const auto& presents : specials) co_await ShowSpecials(presents);
    if (!received.IsEmpty()) co_await RewardHelper::Show(received);
}

Task<> BattlePassMainWindow::ShowSpecials(BattlePassSpecialRewardsWindowData presents) {
    auto window = co_await System().Open<BattlePassSpecialRewardsWindow>(presents);
    // If the window couldn't be opened there is nothing to wait for, and the caller carries on
    // with the remaining rewards.
    if (window) co_await window->WaitUntilClosed();
}

// Buying

Task<> BattlePassMainWindow::BuyStage(Handle<UIObject> button) {
    const StageData stage = Pass()->QueryNewestStageData(false);
    // Sells just what is missing to the end of the current stage by the real score: with 12 of 30
    // points, that is 18.
    const int price = Pass()->PriceOfStage(), points = stage.MaxStageScore - stage.CurrentStageScore;
    // A price below 1 means that nothing is for sale. It is tested first so that the shop isn't
    // opened in that case.
    if (price < 1 || !HasGemsOrOpensShop(price)) co_return;
    TouchHold hold;
    _gems->Show(ShowAnimType::TopEntry);
    if (!Sell({.Price = price,
               .Reason = {ClassViewName, CurrencyConfig::SeasonPassPoints, points},
               .Goods = {{CurrencyConfig::SeasonPassPoints, points, CurrencyEntry::Paid}}}))
        co_return;
    co_await Milliseconds(220);
    co_await FlyMoney(CurrencyConfig::Gem, _gems, button.As<UIComponent>()->Need("icon"));
    _gems->Hide(HideAnimType::TopExit);
    // The bought points show up as a gap between Score and LastDisplayScore, so they arrive in the
    // same way as points won in levels.
    co_await CheckPlayScoreChangeAnimation(0.2);
}

void BattlePassMainWindow::BuyScore() {
    // With all points reached or no offers in this season, the button explains how points are won
    // instead.
    if (Pass()->ScoreIsFull() || Pass()->Season().ScoreSale.empty())
        return System().Open<BattlePassScoreHelpWindow>().Detach();
    // The sale window calls back later, when this window may be gone, so it holds a handle that is
    // tested first.
    auto arrived = [window = Handle<BattlePassMainWindow>(this)] {
        if (window) window->CheckPlayScoreChangeAnimation(0.5).Detach();
    };
    System().Open<BattlePassScoreSaleWindow>({_scoreBar->LoaderScoreIcon(), arrived}).Detach();
}

}  // namespace Game
