// The buttons below: more coins for an advert, the same level again, and the way back.
#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIController.h"
#include "Game/Ads/AdConfig.h"
#include "Game/Ads/AdProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PiggyBank/GameWinPiggyBank.h"
#include "Game/Restaurant/Manager/LevelExit.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/UI/Common/LateButtons.h"
#include "Game/Restaurant/UI/GameWin/GameSettleBoard.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

static constexpr double LongestWait = 3;  // seconds
static constexpr AdPlacement DoubleCoins = AdPlacement::RewardedVideoDoubleCoins;

void GameWinWindow::ShowContinue() {
    // Only the first call acts. Setting the flag also releases WaitForCloseWindow, so it happens
    // even when the player is leaving and no buttons are wanted.
    if (std::exchange(_showedAllRewards, true)) return;
    _isPlayingAnimation = false;
    Content()->OnClick.Clear();
    Content()->Need("TouchPad")->OnClick.Clear();
    if (_isLeaving) return;
    bool hasAdvert = CheckShowAD();
    if (hasAdvert) {
        int limit = Config<AdConfig>().GetLimitByAdsType(AdLocation::ResultWinDoubleAd);
        // With a limit of 5 and 2 watched, the button reads 3/5.
        int left = limit - Profile<AdProfile>()->GetWatchCount(AdLocation::ResultWinDoubleAd);
        _compPanel->Need("BtnAd/TextRemainingTimes")
            ->SetText(StringUtils::GetLocalizedString("GUILD_DONATE_REMAINING_TIMES", Format("{0}/{1}", left, limit)));
        AdsProvider::TellOffered(DoubleCoins);
    }
    WakeLater(*_compPanel, {"BtnAd", "BtnReplay", "BtnContinue"}, 0.35f);
    ShowButtons(hasAdvert);
}

void GameWinWindow::ShowButtons(bool hasAdvert) {
    if (_isLeaving) return;
    const LevelInfo& level = *_level->LevelInfo();
    if (level.LevelType == LevelType::ChampionRank)  // a champion doesn't play the same level again
        _compPanel->Need("BtnReplay")->SetText(level.Rules().Title(level));
    // The page names are put together in this fixed order, such as "ContinueAndADAndReplay", so
    // the controller needs a page for each combination.
    _compPanel->Controller("ButtonStatusCtr")
        ->Select(std::string("Continue") + (hasAdvert ? "AndAD" : "") + (CheckShowReplayButton() ? "AndReplay" : ""));
}

bool GameWinWindow::CheckShowReplayButton() const {
    // The first level is never offered again, whatever its rules say.
    if (_level->LevelInfo()->LevelId() == Levels::First) return false;
    return _level->Rules().CanBeReplayed;
}

// The advert

bool GameWinWindow::CheckShowAD() const {
    // The level's own conditions come first; the provider is asked only when coins were earned and
    // the placement still allows an advert.
    return _level->Rules().PaysCityCoins && _level->CoinRewardCount > 0 &&
           Profile<AdProfile>()->CanShowAdsByLocation(AdLocation::ResultWinDoubleAd) &&
           AdsProvider::Instance().IsRewardedAdReady(DoubleCoins);
}

void GameWinWindow::OfferAdvert() {
    _compPanel->Need("BtnAd")->SetTouchable(false);  // a second press would pay twice
    // Holds a handle and not a bare pointer, because the advert may outlast the window; then
    // neither answer does anything.
    auto whileOpen = [window = Handle<GameWinWindow>(this)](void (GameWinWindow::*call)()) {
        return [window, call] {
            if (window) (window.Get()->*call)();
        };
    };
    AdsProvider::Instance().ShowRewardedAd(DoubleCoins, whileOpen(&GameWinWindow::PlayVideo),
                                           whileOpen(&GameWinWindow::SkipVideo));
}

void GameWinWindow::SkipVideo() {
    // No coins were paid, so the offer may be pressed again.
    _compPanel->Need("BtnAd")->SetTouchable(true);
    SkipAnimation();
}

void GameWinWindow::PlayVideo() {
    // The flag is set while the doubling runs, so an answer during that time neither counts a view
    // nor pays.
    if (_isPlayingAnimation) return;
    Profile<AdProfile>()->WatchAdByLocation(AdLocation::ResultWinDoubleAd);
    ShowAdDoubleGoldAnimation().Detach();
    ShowButtons(false);
}

Task<> GameWinWindow::ShowAdDoubleGoldAnimation() {
    const auto& currencies = Config<CurrencyConfig>();
    int coin = currencies.CurrentCityCoin(), amount = _level->CoinRewardCountToShow;
    // Granted before the motion, so closing the window halfway costs the player nothing. The
    // amount is the board's total, which is why the board counts to exactly twice that.
    RewardHelper::Grant({{coin, amount}}, std::string(ClassViewName) + "_" + EnumName(_level->LevelType()));
    _isPlayingAnimation = true;
    co_await _compSettle->ShowAdDoubleGoldAnimation();
    _isPlayingAnimation = false;
}

// The way back

void GameWinWindow::CloseWindow() {
    WaitForCloseWindow(false).Detach();
}

Task<> GameWinWindow::WaitForCloseWindow(bool isReplay) {
    // Both ways out end here, and only the first press counts.
    if (std::exchange(_isLeaving, true)) co_return;
    TouchHold hold;
    _compPanel->SelectPage("ButtonStatusCtr", "Normal");
    if (!_showedAllRewards) SkipAnimation();
    // What wasn't seen yet shows first, so that it can fly to the player; but nothing may hold him.
    co_await While([this, end = Clock::UnscaledTime() + LongestWait] {
        return !_showedAllRewards && Clock::UnscaledTime() < end;
    });
    try {
        co_await GetRewards();
        if (!IsSkipAnimation) co_await _piggyBankComp->CheckShowPiggyBank(_compSettle, !_isJustCoin);
    } catch (...) {
        // Rewards that fail to fly must not keep the player here; leaving goes on below.
        LogError("sending rewards to the player", std::current_exception());
    }
    // Given back before OnClose opens whatever follows, not at the end of the coroutine.
    hold.Release();
    OnClose(isReplay);
}

// The start window opens over the restaurant that was just played. When something else comes in its place, nothing is
// left to do here.
static Task<> PlayAgain(int levelId, LevelType type) {
    // Runs on after the result has closed, so it takes plain values and nothing of the window.
    // Touches stay held until the start window is open or the way back is chosen.
    TouchHold hold;
    co_await Frames(2);  // the result has gone
    UIWindowHelper::OpenLevelSelectWindow(levelId, type, true);
    co_await While([] { return Windows().IsOpening(); });
    if (!Windows().GetTopWindow() && !DialogueManager::Instance()->InDialogue())
        ReturnFromLevel(PersistentObjectLocator::Get<LevelInfo>());
}

void GameWinWindow::OnClose(bool isReplay) {
    LevelInfo& level = *_level->LevelInfo();
    level.LevelBuffs.Reset();
    EnergyManager::Instance().CheckUseCacheEnergy();
    System().RestoreModalLayerAlpha();

    int id = level.LevelId();
    // May run after a dialogue, when this window is gone. It therefore captures only values and
    // looks the level up again.
    auto jumpScene = [isReplay, id, type = level.LevelType] {
        if (isReplay) return PlayAgain(id, type).Detach();
        ReturnFromLevel(PersistentObjectLocator::Get<LevelInfo>());
    };
    // When a dialogue is triggered, the jump is handed to it and must not run here too. Levels
    // that don't follow the town never ask.
    if (level.Rules().FollowsTown &&
        DialogueManager::Instance()->CheckDialogueTrigger<TriggerDialogueType::GameWinWindowClose>(id, jumpScene))
        return Close();
    // The start window is to open over the restaurant, so the result goes at once, without waiting
    // for a closing motion.
    if (isReplay) CloseImmediately();
    jumpScene();
}

}  // namespace Game
