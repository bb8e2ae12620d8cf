// How a level ends, and what the player gets for it.
#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Ads/AdProfile.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Prop/ItemEntry.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/DailyTasks/TaskMessages.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/PiggyBank/PiggyBankProfile.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Manager/ExpenseManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Manager/TryOpen.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/GameFail/GameFailReasonWindow.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"
#include "Game/Restaurant/UI/Pet/PetSkillMessages.h"
#include "Game/UserData/CurrencyMessages.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

// Decides when a running level is over, settles it and pays for it. CheckResult holds the
// statistics against the limits and answers Normal while there is nothing to settle. Settlement
// takes any other result, moves the level to Finish or Paused and tells the listeners. ShowGameWin
// books rewards, coins, tasks and profiles before its first wait, and only then plays the victory
// and opens the window. LevelScore ties these steps together: IsCompleteGoal works it out from the
// goals, and the rewards are paid by it, so it has to stand before ShowGameWin runs.
static const std::string Channel = "GameWinWindow";  // where the statistics look for what levels pay

// Daily tasks hear of progress through a message, guild tasks through a direct call to their
// profile. Wins add to a count, while a broken streak passes 0 with Equals.
static void ReportTask(DailyTaskType task, int value, SetValueMethod method = SetValueMethod::Add) {
    Messages().DispatchMessage(MessageKey::DailyTaskWindow_CheckTask, task, value, method);
}
static void ReportGuildTask(DailyTaskType task, int value, SetValueMethod method = SetValueMethod::Add) {
    Profile<GuildInformationProfile>()->CheckGuildTask(task, value, method);
}

// For developers: --setting Result=CustomerOverWin, or Burned, ends the level at once, so that what follows can be
// seen.
static LevelResult TakeWantedResult(LevelManager& level) {
    std::string name = Settings::Get("Result");
    // Below 1 on the clock the setting is left in place, so a later frame still finds it.
    if (name.empty() || level.IntervalTime() < 1) return LevelResult::Normal;
    // Cleared before it is used, so one setting ends one level and not the next one too.
    Settings::Set("Result", "");
    // A name that is no LevelResult becomes Normal, which CheckResult takes as no wish at all.
    auto result = EnumValue<LevelResult>(name).value_or(LevelResult::Normal);
    if (result == LevelResult::TimeOverWin || result == LevelResult::CustomerOverWin) {
        LevelStatistics& reached = *level.LevelStatistics;
        // The last goal is the one for full stars. With goals of 10, 20 and 30 a level that counts
        // likes gets 30 of them, and IsCompleteGoal then gives three stars.
        int goal = level.LevelGoalValue().back();
        reached.AddDishGold(static_cast<float>(goal));
        reached.AddTipGolds(12);
        reached.AddComboGolds(7, 0);
        reached.CurLikeCount = reached.CurDishCount = reached.HeartCount = goal;
        // Called for what it writes, not for its answer. A wanted result makes CheckResult return
        // early, so without this call LevelScore would not follow from the numbers filled in
        // above.
        level.IsCompleteGoal();
    }
    return result;
}

// The limits come first. Whatever hears of the end may still pay, so the goal is judged last.
LevelResult LevelManager::CheckResult() {
    // Normal means that there is no result yet. Once Settlement has moved the level out of
    // Running, this also keeps later frames from ending it again.
    if (!IsRunning() || !_levelInfo->LevelEntry()) return LevelResult::Normal;
    // Announces the end and hands the result back. The two limits further down pass Normal and
    // drop what comes back, because their result is known only after the listeners have run.
    auto end = [](LevelResult result) {
        Messages().DispatchMessage(MessageKey::LevelManager_StartSettlement);
        return result;
    };
    if (LevelResult wanted = TakeWantedResult(*this); wanted != LevelResult::Normal) return end(wanted);
    // A broken ban loses the level at once, even with the goal already reached. When two are
    // broken in the same frame, the order here picks the one that is reported.
    if (NoAwayVisitors() && LevelStatistics->CurLostCustomerCount > 0) return end(LevelResult::LostCustomer);
    if (NoTrash() && LevelStatistics->ThrowCount > 0) return end(LevelResult::ThrowAway);
    if (NoBurn() && LevelStatistics->BurntCount > 0) return end(LevelResult::Burned);
    // Here lasting until the time runs out is itself the win, so no count is compared with a goal.
    if (LevelGoal() == Game::LevelGoal::GoalTime)
        return RemainingTime() > 0 ? LevelResult::Normal : end(LevelResult::TimeOverWin);
    // A limit below 1 means that the level isn't timed. It then ends when no customers remain.
    if (LimitTimer() < 1) {
        if (RemainingCustomerCount() > 0) return LevelResult::Normal;
        // The goal may be judged only after both messages. If 100 is needed, 95 is reached and a
        // listener adds 5, the level is won; judged before them, it would be lost.
        end(LevelResult::Normal);
        Messages().DispatchMessage(MessageKey::LevelManager_UnCostCustomerExpire);
        return IsCompleteGoal() ? LevelResult::CustomerOverWin : LevelResult::CustomerOverFail;
    }
    // In a timed level only the clock ends it here, however many customers are left.
    if (RemainingTime() > 0) return LevelResult::Normal;
    end(LevelResult::Normal);
    Messages().DispatchMessage(MessageKey::LevelManager_LimitTimerExpire);
    return IsCompleteGoal() ? LevelResult::TimeOverWin : LevelResult::TimeOverFail;
}

float LevelManager::GetCurLevelGoal() const {
    const Game::LevelStatistics& reached = *LevelStatistics;
    // All counts come back as float, so that one comparison in IsCompleteGoal serves each kind of
    // goal. A kind without a count here gives 0 and so never reaches a positive goal.
    switch (LevelGoal()) {
        case Game::LevelGoal::Gold: return reached.CurGolds;
        case Game::LevelGoal::Like: return static_cast<float>(reached.CurLikeCount);
        case Game::LevelGoal::Dish: return static_cast<float>(reached.CurDishCount);
        case Game::LevelGoal::Heart: return static_cast<float>(reached.HeartCount);
        case Game::LevelGoal::Tips: return static_cast<float>(reached.TipGolds());
        case Game::LevelGoal::Combo: return static_cast<float>(reached.CurComboGolds);
        default: return 0;
    }
}

// Besides answering, it writes LevelScore. The stars are the place of the last goal that is
// reached: with goals of 100, 200 and 300, a count of 250 gives 2. Goals of 0 or less are passed
// over. LevelScore isn't reset first, so stars from an earlier call stay when fewer goals are met
// now.
bool LevelManager::IsCompleteGoal() {
    float reached = GetCurLevelGoal();
    std::vector<int> goals = LevelGoalValue();
    int all = static_cast<int>(goals.size());
    for (int i = 0; i < all; ++i)
        if (goals[i] > 0 && reached >= static_cast<float>(goals[i])) LevelScore = i + 1;
    // Keeps the stars within the number of goals. A level without goals ends up with 0 stars and
    // counts as not completed.
    LevelScore = std::clamp(LevelScore, 0, all);
    if (LevelScore < 1) return false;
    Log::Info(Format("HistoryLevelScore is {0},LevelScore is {1}", HistoryLevelScore, LevelScore));
    return true;
}

void LevelManager::Settlement(LevelResult result) {
    FadeOutSounds();
    switch (result) {
        case LevelResult::TimeOverWin:
            // The status can be refused, and a win is announced only once the level has really
            // been finished.
            if (ChangeStatus(LevelStatus::Finish))
                Messages().DispatchMessage(MessageKey::LevelManager_TimeOverWin);
            else
                Log::Error("The level is won, but can't end while it is " + EnumName(_status));
            break;
        case LevelResult::CustomerOverWin:
            if (ChangeStatus(LevelStatus::Finish)) Messages().DispatchMessage(MessageKey::LevelManager_CustomerOverWin);
            break;
        case LevelResult::TimeOverFail:
        case LevelResult::CustomerOverFail:
        case LevelResult::ThrowAway:
        case LevelResult::Burned:
        case LevelResult::LostCustomer:
            // Paused and not Finish, since a lost level may still go on, through the pet or
            // through the offer to continue.
            ChangeStatus(LevelStatus::Paused);
            // The pet gives more time, and its display lets the level go on.
            if (result == LevelResult::TimeOverFail && CheckReservePetSkill(PetSkillType::AddLimitTime)) {
                // Leaves before anything is told of a loss, so the win streaks below stay as they
                // are. Only a loss by time gets here, because more time would not mend the others.
                Messages().DispatchMessage(MessageKey::PetSkill_AddLimitTime);
                break;
            }
            // The listener receives the offer as a callback and can run it when its own display is
            // done. The callback captures nothing, so it doesn't depend on this level still being
            // there.
            Messages().DispatchMessage(MessageKey::LevelManager_GameSettlementFail, result,
                                       [] { OfferToContinue().Detach(); });
            Messages().DispatchMessage(MessageKey::LevelManager_GameFailTriggered, LevelStatistics, _levelInfo);
            // Wins add 1 to these counts and a loss sets them back to 0, so they count wins in a
            // row.
            ReportTask(DailyTaskType::ETT_Wins, 0, SetValueMethod::Equals);
            for (DailyTaskType streak : {DailyTaskType::GTT_WinsWithNoThrow, DailyTaskType::GTT_WinsWithNoBurn,
                                         DailyTaskType::GTT_WinsWithNoAngry, DailyTaskType::GTT_Win})
                ReportGuildTask(streak, 0, SetValueMethod::Equals);
            break;
        default: break;
    }
    Log::Info("result is " + EnumName(result));
}

void LevelManager::FadeOutSounds() {
    if (SEManager::IsPlaced()) SEManager::Instance()->FadeOut(0.4f);
}

Task<> LevelManager::OfferToContinue() {
    auto offer = co_await TryOpen<GameFailReasonWindow>();
    // The level may have gone during the wait, so it is asked for again through Instance. If it is
    // still there without a window, the player has no way to choose, and giving up is done for
    // them.
    if (!offer && Instance()) GameFailReasonWindow::GiveUp();
}

// Everything is booked in the frame of the win; what comes after the wait is only to be looked at.
Task<> LevelManager::ShowGameWin() {
    EnergyManager::Instance().ExitRestaurant(false);
    Profile<RestaurantProfile>()->SetGameResult(true);
    std::vector<Reward> rewards = GetPassedLevelRewards();
    UploadCustomerHeart();
    CheckDailyTaskProgress();
    // From here on the list holds what was really granted, which can differ from what the level
    // asked for. The window shows this one.
    rewards = GrantRewards(rewards);
    SettlementAdditionalDataProcessing();
    _levelInfo->GameResult = GameResult::Win;
    // The listeners of the next message get the statistics and not the manager, so the stars have
    // to be copied over first.
    LevelStatistics->LevelScore = LevelScore;
    Messages().DispatchMessage(MessageKey::LevelManager_LevelComplete, LevelStatistics, _levelInfo);
    if (Rules().CountsForLevelTasks) ReportTask(DailyTaskType::ETT_ClearLevel, 1);
    // Asked for before the first wait, so that the win doesn't depend on the player staying until
    // the window opens.
    StoreAtFrameEnd();

    // Captures the handle of the payments and not the level. If their manager goes away, the wait
    // ends instead of lasting forever.
    co_await While([payments = ExpenseManager] { return payments && payments->IsClearingExpense; });
    PlayVictory();
    Profile<AdProfile>()->CheckShowInterstitial(AdPlacement::InterstitialAdsForSettlement);
    co_await ShowWinWindow(std::move(rewards));
}

Task<> LevelManager::ShowWinWindow(std::vector<Reward> rewards) {
    auto window = co_await TryOpen<GameWinWindow>(std::move(rewards));
    // Without the window there would be no way out of the finished level.
    if (!window) co_await GoToTown();
}

void LevelManager::PlayVictory() {
    if (BGMManager::IsPlaced()) BGMManager::Instance()->ChangeBaseVolume(0.4f);
    // The music stays lowered until the sound is over, and RestoreMusic brings it back to full
    // volume.
    PlaySound(SoundEffect::Victory, {.AutoPause = false, .OnComplete = RestoreMusic});
}
void LevelManager::RestoreMusic() {
    if (BGMManager::IsPlaced()) BGMManager::Instance()->ChangeBaseVolume(1);
}

std::vector<Reward> LevelManager::GrantRewards(const std::vector<Reward>& rewards) {
    std::vector<Reward> shown;
    std::vector<Reward> granted = RewardHelper::CheckActualRewards(rewards, shown);
    auto keys = std::ranges::find(granted, SharedConsts::RestaurantKeyId, &Reward::Id);
    // Written without keys too, as 0, so that the number from an earlier level doesn't remain.
    Profile<RestaurantProfile>()->SetNewKeyCount(keys == granted.end() ? 0 : keys->Amount);
    // Each reward is guarded by itself, so one that fails doesn't cost the player the rest.
    for (const Reward& reward : granted)
        Guarded("granting the reward of a level", [&] {
            // A currency is announced with its channel in addition; OnRewarded runs for every
            // reward, currency or not.
            if (reward.IsCurrency())
                Messages().DispatchMessage(MessageKey::UserResources_GetCurrency, reward.Id, reward.Amount, Channel);
            reward.ItemEntry()->OnRewarded(reward.Amount);
        });
    return granted;
}

std::vector<Reward> LevelManager::GetPassedLevelRewards() {
    if (Rules().HasStars) return GetNormalLevelRewards();
    // Pays its coins directly and returns nothing, so a drawn level can still get event rewards
    // from the line below.
    if (Rules().IsDrawnForPlayer) GetExtraLevelRewards();
    return Rules().EventRewards ? Rules().EventRewards() : std::vector<Reward>();
}

std::vector<Reward> LevelManager::GetLevelReward() const {
    // Only stars beyond the earlier best are paid. With a best of 1 and 3 stars now, the rewards
    // between 1 and 3 are asked for; with 3 before and 2 now there are none.
    if (!Rules().HasStars || HistoryLevelScore >= LevelScore) return {};
    return Config<LevelConfig>().GetRewardById(_levelInfo->LevelId(), HistoryLevelScore, LevelScore);
}

std::vector<Reward> LevelManager::GetNormalLevelRewards() {
    std::vector<Reward> rewards = GetLevelReward();
    Profile<RestaurantProfile>()->UpdatePassedLevel(_levelInfo->LevelId(), LevelScore, LevelGoalReached(),
                                                    LevelStatistics->CurCombo);
    // Comes before the sum, so that whatever the listeners add to the statistics is counted in it.
    AddPetCoins();
    CoinRewardCountToShow = LevelStatistics->SumGolds();
    // The number to show and the number paid can differ. A replay that earns 120 still has 120 to
    // show, but pays 0 unless IsCanGetCoinReward allows it.
    PayCoins(IsCanGetCoinReward() ? CoinRewardCountToShow : 0);
    return rewards;
}

// It pays a part of the coins, more of them while something can be upgraded with what the player has.
void LevelManager::GetExtraLevelRewards() {
    const auto& levels = Config<ExtraLevelConfig>();
    int level = _levelInfo->LevelId(), region = _levelInfo->Region(), city = levels.GetCityId(level);
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    // Read before anything is paid, so whether an upgrade is affordable is judged by what the
    // player had before this win.
    int64_t coins = Profile<CurrencyProfile>()->GetCurrencyNumById(Config<CurrencyConfig>().CurrentCityCoin());

    // Only a win at the region's present difficulty limit moves its progress on.
    if (levels.GetDiffControl(level) == progress->GetRestaurantEntryByRegionId(region)->CurDiffLimit)
        progress->OnExtraLevelWin(region);
    Profile<CityProfile>()->SetLastPlayExtraTimeOfCity(city);
    progress->ReRandomExtraLevel(region);
    AddPetCoins();
    bool canUpgrade = progress->CheckAnyDeviceOrIngredientCanUpgradeOnCity(
        city, static_cast<int>(std::min<int64_t>(coins, std::numeric_limits<int>::max())));
    float percent = std::max(0.0f, levels.GetGoldTimes(level, canUpgrade));
    // Only the earned coins are scaled, the extra ones are paid in full. With 20 extra, 250 earned
    // and 30 percent it is 20 + 75 = 95. Fractions are dropped.
    CoinRewardCountToShow = LevelStatistics->ExtraGolds + static_cast<int>(percent * LevelStatistics->CurGolds / 100);
    PayCoins(CoinRewardCountToShow);
}

void LevelManager::AddPetCoins() {
    std::vector<float> values;
    // The skill delivers its amount in the first value, so an empty list pays nothing.
    if (CheckReservePetSkill(PetSkillType::GetCoinWhenGameWin, values) && !values.empty())
        Messages().DispatchMessage(MessageKey::LevelManager_GetExtraGolds, static_cast<int>(values[0]));
}

void LevelManager::PayCoins(int coins) {
    CoinRewardCount = coins;
    if (coins > 0) Profile<CurrencyProfile>()->AddCityCoin(coins, Channel);
}

bool LevelManager::IsCanGetCoinReward() const {
    // Coins are paid for the first win, when no stars were held before. The buff lifts this for
    // replays.
    return HistoryLevelScore <= 0 || _levelInfo->LevelBuffs.CheckBuffEnable(EffectType::OrganicFood);
}

void LevelManager::UploadCustomerHeart() {
    Profile<PlayerBehaviorProfile>()->CollectCustomerHeart(LevelStatistics->HeartCount);
}

void LevelManager::CheckDailyTaskProgress() {
    const Game::LevelStatistics& level = *LevelStatistics;
    ReportTask(DailyTaskType::ETT_Wins, 1);
    // Likes are reported only where they are the goal, while hearts and dishes count in each won
    // level.
    if (LevelGoal() == Game::LevelGoal::Like) ReportTask(DailyTaskType::ETT_GetLikes, level.CurLikeCount);
    ReportTask(DailyTaskType::ETT_GetHeart, level.HeartCount);
    ReportTask(DailyTaskType::ETT_CompleteDish, level.CurDishCount);
    if (_levelInfo->Diff() == 2) ReportTask(DailyTaskType::ETT_PassDifficultLevel, 1);
    if (_levelInfo->Diff() == 0) ReportTask(DailyTaskType::ETT_PassNormalLevel, 1);

    ReportGuildTask(DailyTaskType::GTT_Win, 1);
    // A streak grows by 1 for a win without the fault and falls to 0 with it. Two dishes thrown
    // away and none burnt end the first streak and lengthen the second.
    auto reportStreak = [](DailyTaskType task, int faults) {
        if (faults > 0)
            ReportGuildTask(task, 0, SetValueMethod::Equals);
        else
            ReportGuildTask(task, 1);
    };
    reportStreak(DailyTaskType::GTT_WinsWithNoThrow, level.ThrowCount);
    reportStreak(DailyTaskType::GTT_WinsWithNoBurn, level.BurntCount);
    reportStreak(DailyTaskType::GTT_WinsWithNoAngry, level.CurLostCustomerCount);
    // Boosters and props used are added only to see whether there were any. Two boosters and one
    // prop still report 1.
    if (static_cast<int>(_levelInfo->LevelBuffs.Entries.size()) + level.UsePropItem > 0)
        ReportGuildTask(DailyTaskType::GTT_UsePropsPassLevel, 1);
}

void LevelManager::SettlementAdditionalDataProcessing() {
    if (Rules().LiesOnEventMap && _levelInfo->CheckIsMiniMap()) {
        Handle<MiniMapProfile> map = Profile<MiniMapProfile>();
        std::vector<int> restaurants = map->GetFestivalRestaurants();
        // The level must belong to one of the festival's restaurants and the event must still be
        // available, or the win brings no progress on the map.
        if (map->GetStatus() != ActivityStatus::Unavailable &&
            std::ranges::find(restaurants, _levelInfo->Region()) != restaurants.end())
            map->AddProgress(_levelInfo->Region());
    }
    if (Rules().FillsPiggyBank) Profile<PiggyBankProfile>()->OnLevelWon(_levelInfo->Diff(), LevelScore);
}

}  // namespace Game
